#pragma once
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/panel/UIMgr.h"

// A player in the town with money and whatever a test gives.
struct EnhanceTest : PlayTest {
    static constexpr uint32_t kGold = 2;

    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        Give(kGold, 1'000'000);
    }
    // Answers the serial, if it has one.
    uint64_t Give(uint32_t tid, uint64_t count = 1, uint32_t grade = 0) {
        practice::ResultGetItem got;
        practice::GiveItem({*practice.server, Mine()}, tid, count, got, grade);
        uint64_t gsn = 0;
        for (const auto& item : got.recv_equip_array) gsn = item->Gsn;
        for (const auto& item : got.recv_accessory_array) gsn = item->Gsn;
        for (const auto& item : got.recv_crest_array) gsn = item->Gsn;
        RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
        return gsn;
    }
    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }
    uint64_t Theirs(uint32_t tid) { return practice::CountOf(Mine(), tid); }
};
