/*
 * Checks the cards that offer the player what was just found: gear to put on and boxes to open.
 * Find() gives the items on the server and then reports them to the client in one result, as a
 * find would be. The test presses through the cards and compares them with what is worn. It is one
 * long play whose steps build on each other, with a new login in the middle.
 */
#include <gmock/gmock.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "hud/alarms/ItemUseAlarm.h"
#include "hud/alarms/NewEquipmentAlarm.h"
#include "hud/tips/HudUseNoticePanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

namespace {

using enum projectvosk_enum::eEquipSlotType;

constexpr uint32_t kHelmet = 201001, kBelt = 205001, kGloves = 203001, kCloak = 207001, kBox = 310101;

struct ProposalsTest : PlayTest {
    // All the items go into one result, so the client learns of them at once and has to put its
    // cards in order itself.
    void Find(std::initializer_list<uint32_t> tids) {
        practice::ResultGetItem got;
        for (const uint32_t tid : tids) practice::GiveItem({*practice.server, Mine()}, tid, 1, got);
        RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    }
    static uint32_t WornAs(projectvosk_enum::eEquipSlotType slot) {
        const auto* worn = NetData::GetCurrentPresetBySlotType(slot);
        const auto* item = worn ? NetData::GetEquipmentInfo(worn->Gsn) : nullptr;
        return item ? item->Tid : 0;
    }
    // The item on the open card, or 0 without a card, so that 0 can be awaited like any item.
    static uint32_t Proposed() {
        return UIMgr::isOpenPanel<NewEquipmentAlarm>() ? UIMgr::GetPanel<NewEquipmentAlarm>()->invenObj.Data()->tid : 0;
    }
};

TEST_F(ProposalsTest, WhatWasFoundIsWornAtAPressAndOldGearStaysInTheBag) {
    ASSERT_TRUE(practice.GoToTown());
    ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    Find({kGloves, kHelmet});
    // The helmet was found last but is offered first; the gloves follow once it is worn.
    ASSERT_TRUE(practice.Until([] { return Proposed() == kHelmet; }));
    ui::test::SavePicture(*ui::Screen::Main(), "Proposal");
    Press("equipBtn");
    EXPECT_TRUE(practice.Until([] { return WornAs(EquipSlotType_Helmet) == kHelmet; }));
    ASSERT_TRUE(practice.Until([] { return Proposed() == kGloves; }));
    Press("equipBtn");
    EXPECT_TRUE(practice.Until([] { return WornAs(EquipSlotType_Gloves) == kGloves && !Proposed(); }));

    Find({kBelt, kBox});
    ASSERT_TRUE(practice.Until([] { return Proposed() == kBelt; }));
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<ItemUseAlarm>(); }));
    // That no card comes can only be seen by waiting. For three seconds after the login the belt,
    // now old gear, must not be offered again.
    const double soon = platform::Clock::Time() + 3;
    EXPECT_TRUE(practice.Until([=] { return platform::Clock::Time() > soon; }));
    EXPECT_EQ(Proposed(), 0u);
    ui::test::SavePicture(*ui::Screen::Main(), "BoxToOpen");
    EXPECT_THAT(tips::Listed(), testing::Contains(eContentsTipType::EmptyEquipSlot));
    UIMgr::OpenPanel<HudUseNoticePanel>();
    practice.world.Play(0.5);
    ui::test::SavePicture(*ui::Screen::Main(), "Tips");
    UIMgr::Close<HudUseNoticePanel>();

    Find({kCloak});  // its card takes the place of the box's, which comes back afterwards
    ASSERT_TRUE(practice.Until([] { return Proposed() == kCloak; }));
    EXPECT_FALSE(UIMgr::isOpenPanel<ItemUseAlarm>());
    Press("equipBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<ItemUseAlarm>() && !Proposed(); }));
    Press("confirmBtn");
    PressUntil("confirmBtn", [] { return !NetData::GetStackableItemCount(kBox); });
    EXPECT_FALSE(UIMgr::isOpenPanel<ItemUseAlarm>());
}

}  // namespace
