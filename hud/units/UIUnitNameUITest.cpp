/*
 * Checks that a rival's plate goes out of sight while the rival waits in a relay match, and
 * returns once it's made visible.
 */
#include "client/model/contents/ContentsMode.h"
#include "hud/panel/TestHud.h"
#include "hud/units/UIUnitNameUI.h"
#include "world/camera/InGameCameraMgr.h"

TEST_F(TestHud, NamesNobodyWhoWaitsForATurn) {
    constexpr uint64_t kRival = 72;
    Open();
    InGameCameraMgr::InitCamera();
    InGameCameraMgr::SetCamera();
    Add({Info(kRival, 2, 101, {2, 0, 0})});
    world.Play(0.2);
    UnitBase& rival = *CharacterMgr::GetUnit(kRival);
    rival.OnRefreshUnitNameUI();
    const auto isNamed = [&] {
        // Time has to pass before looking, because the plate hides or shows itself in OnFollow and
        // not when the mode changes.
        world.Play(0.1);
        return std::ranges::any_of(UIMgr::GetUIUnitNameListParent()->Children(), [&](const ui::Node* each) {
            const auto* plate = dynamic_cast<const UIUnitNameUI*>(each);
            return plate && plate->Unit() == &rival && plate->IsSwitchedOn();
        });
    };
    EXPECT_TRUE(isNamed());
    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_3vs3Relay;
    EXPECT_FALSE(isNamed());
    rival.SetBattlewaitVisible(true);
    EXPECT_TRUE(isNamed());
    InGameCameraMgr::Drop();
}
