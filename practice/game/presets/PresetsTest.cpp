/*
 * Plays with gear presets through the buttons of the HUD and the list window, and checks that
 * client and server agree. NetData gives the client's view and Theirs the server's. One test
 * follows changes, a new name and a second login; the other repeats a change under each fault of
 * the answer. Changes are limited by a pause, so a press that comes too early must have no effect
 * on either side.
 */
#include <gmock/gmock.h>

#include "client/model/character/Stats.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "hud/panel/UIHUDPanel.h"
#include "hud/presets/UIPresetListPopup.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "ui/doors/Presets.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

namespace {

using enum projectvosk_enum::ePresetType;
using enum projectvosk_enum::eEquipSlotType;

struct PresetsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    static UIHUDPanel& Hud() { return *UIMgr::GetPanel<UIHUDPanel>(); }
    // Waits until nothing covers the button, since a press on a covered one would land on whatever
    // lies over it.
    void PressPreset(int index) {
        ui::Button& button = Hud().preset.commonPreset.presetBtns[index];
        ui::test::Press(
            Await("preset", [&]() -> ui::Node* { return ui::test::CoverOf(button).empty() ? &button : nullptr; }));
    }
    // The index in the server's own record, to hold against what the client believes.
    uint32_t Theirs() { return Mine().state.Preset->CurrentIndex; }
};

}  // namespace

TEST_F(PresetsTest, ChangeWhatIsWornAndAgreeEverywhere) {
    ASSERT_TRUE(NetData::GetCurrentPresetBySlotType(EquipSlotType_Weapon));
    const int64_t power = NetData::GetTotalComBatPower();
    PressPreset(1);
    // Pressed at once after the first. The index must settle at 1, so this press may not count.
    PressPreset(2);  // before the first is answered
    ASSERT_TRUE(
        practice.Until([&] { return NetData::GetPresetIndex() == 1 && NetData::GetTotalComBatPower() < power; }));
    // Preset 1 holds no weapon, which is also why the power has to fall below what was noted at
    // the start.
    EXPECT_FALSE(NetData::GetCurrentPresetBySlotType(EquipSlotType_Weapon));
    Look("preset-hud");
    PressPreset(0);  // too early
    Wait();
    // Asked of the server after a wait: the early press must not have reached its record either.
    EXPECT_EQ(Theirs(), 1);

    Press("presetListBtn");
    Await("scrollRect");
    Look("preset-list");
    ui::test::Press(
        UIMgr::GetPanel<UIPresetListPopup>()->scrollRect.GetItemList()[0]->commonPreset.presetNameChangeBtn);
    // The spaces around the word are typed on purpose. The name expected below has none.
    Type("inputField", "  Hunting ");
    Look("preset-name");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return NetData::GetPresetName(PresetType_Equip, 1) == "Hunting"; }));
    Press("closeBtn");
    practice.Until([] { return !ports::GetMainPlayer().isInBattle; });  // as after every change of weapons
    // Leaves and logs in again, so the name and the index checked next have to come back from the
    // server.
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_EQ(NetData::GetPresetName(PresetType_Equip, 1), "Hunting");
    EXPECT_EQ(NetData::GetPresetIndex(), 1) << "and no pause is left over";
    PressPreset(0);
    EXPECT_TRUE(practice.Until([&] { return NetData::GetTotalComBatPower() == power; }));
}

TEST_F(PresetsTest, AgreeWithTheServerWhateverGoesWrong) {
    ForEachFault({"res_ChangePresetIndex"}, [&] {
        // Steps through the presets in a circle: 0 leads to 1, 1 to 2, and 2 to 0. Each fault thus
        // asks for a real change.
        const uint32_t next = (Theirs() + 1) % 3;
        double last = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // The answer may be lost or the client thrown out, so the button is pressed again,
                // at most once a second and only while the HUD can be reached.
                if (platform::Clock::Time() > last + 1 && Reach("menuListBtn")) {
                    last = platform::Clock::Time();
                    ui::Button& button = Hud().preset.commonPreset.presetBtns[int(next)];
                    if (ui::test::CoverOf(button).empty()) ui::test::Press(button);
                }
                // Both sides are asked, as the server may have changed already while its answer
                // never arrived.
                return NetData::GetPresetIndex() == next && Theirs() == next;
            },
            kFrame));
    });
}
