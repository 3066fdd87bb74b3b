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
    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }
    uint64_t Theirs(uint32_t tid) { return practice::CountOf(Mine(), tid); }
};
