/*
 * Drives the scan list and checks that a slot's select effect follows the main player's target,
 * whether that came from a click or from SetAttackTarget. The steps build on one another: each
 * clear empties the frame before the next way of choosing is tried.
 */
#include "hud/control/UIHUDScan.h"

#include "hud/panel/TestHud.h"

// The frame lies around whom the player means, and around nobody once that is over.
TEST_F(TestHud, FramesInTheScanWhomThePlayerMeans) {
    UIHUDPanel& hud = Open();
    auto& slots = hud.quests.HudScan.ScanListSlot;
    UnitBase& wolf = Wolf();
    slots[1].Show(wolf);
    const auto framed = [&] {
        std::vector<int> at;
        for (int i = 0; i < slots.size(); ++i)
            if (slots[i].select.IsSwitchedOn()) at.push_back(i);
        return at;
    };
    slots[1].slotSelectBtn.Click();
    EXPECT_THAT(framed(), testing::ElementsAre(1));
    CharacterMgr::m_MainPlayer->AllTargetClear(0);
    EXPECT_THAT(framed(), testing::IsEmpty());
    CharacterMgr::m_MainPlayer->SetAttackTarget(kWolf, false);
    EXPECT_THAT(framed(), testing::ElementsAre(1));
    CharacterMgr::m_MainPlayer->AllTargetClear(0);
    // Slot 0 was never shown a unit, so its actorOid is still 0.
    slots[0].slotSelectBtn.Click();
    EXPECT_THAT(framed(), testing::IsEmpty()) << "nobody stands there";
}
