/*
 * Checks how a player looks to the client after forms, companions, presets and alignment change.
 * The client and the practice server run in one process, so a test can act by a client request or
 * straight on the server's player, then wait until the drawn model, the name plate or the client's
 * data follows. Answers take frames to arrive, which is why nearly each expectation on the client
 * is wrapped in Until. Creatures belong to a gear preset, while the two kinds of souls have
 * indexes of their own.
 */
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Souls.h"
#include "client/requests/Creatures.h"
#include "client/requests/GMCommands.h"
#include "client/requests/PresetKinds.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/table/Table.h"
#include "hud/units/OverUnit.h"
#include "platform/models/ModelView.h"
#include "platform/render/Views.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Combat.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;
using platform::Vector3;
using enum projectvosk_enum::ePresetType;

namespace {

constexpr uint32_t kWolf = 4001, kPet = 5001;

// What all see of a player.
class LooksTest : public PlayTest {
protected:
    // Testers are let in before the character enters, as the tests get their creatures by GM
    // commands. The last wait wants a live body that is no monster, so a test begins in the plain
    // form.
    void SetUp() override {
        practice.LetTestersIn();
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        ASSERT_TRUE(practice.Until([] { return Body() && !Body()->name.starts_with("Mon_"); }));
    }
    void Look(const char* name) { pictures.Take(name, 2); }
    Pictures pictures{practice.world};

    // Null while there is no view or its model is not live yet. After a change of form that can
    // last some frames, so callers test for null before they read the name.
    static const platform::ModelAsset* Body() {
        const auto* view = MyUnit().Owner()->GetBelow<platform::ModelView>();
        return view && view->IsLive() ? view->Model().get() : nullptr;
    }
    // Counts the live pets of everybody in the scenes, by the prefix of the model's name, and not
    // just the player's own.
    static int Pets() {
        const auto views = platform::Scenes::FindComponents<platform::ModelView>();
        return int(std::ranges::count_if(views, [](const auto* view) {
            return view->IsLive() && view->Model() && view->Model()->name.starts_with("Pet_");
        }));
    }
    static bool IsWolf() { return Body() && Body()->name == "Mon_Wolf"; }
    // In metres over the feet, as it looks.
    static bool IsNameBetween(float low, float high) {
        // Projects a point so many metres over the feet through the camera and turns it into the
        // units of the interface. The plate's own height can then be compared with it, wherever
        // the camera stands.
        const auto at = [](float metres) {
            const auto pixels =
                InGameCameraMgr::GetCurrentCamera()->ToScreen(MyUnit().Position() + Vector3{0, metres, 0});
            return ui::Screen::Main()->FromPixels({pixels.x, pixels.y}).y;
        };
        return std::ranges::any_of(UIMgr::GetUIUnitNameListParent()->Children(), [&](const ui::Node* each) {
            const auto* plate = dynamic_cast<const OverUnit*>(each);
            const bool isMine = plate && plate->IsSwitchedOn() && plate->Unit() == &MyUnit();
            return isMine && plate->Position().y > at(low) && plate->Position().y < at(high);
        });
    }
    // Each kind of preset has its own pause between changes. It has to run out before Change, and
    // after the change it must be running again.
    void ChangeTo(projectvosk_enum::ePresetType kind, uint32_t index) {
        const PresetKind& presets = *PresetKind::Find(kind);
        ASSERT_TRUE(practice.Until([&] { return presets.Rest() <= 0; }, kFrame));
        presets.Change(index);
        EXPECT_TRUE(practice.Until([&] { return presets.current() == index; }));
        EXPECT_GT(presets.Rest(), 0);
    }
};

}  // namespace

TEST_F(LooksTest, AFormAndACompanionGoWithTheirPreset) {
    EXPECT_TRUE(practice.Until([] { return IsNameBetween(1.8f, 2.5f); }));
    MClient::ReqGMCommandAddPolyMorph(kWolf, 1);
    MClient::ReqGMCommandAddPet(kPet, 1);
    EXPECT_TRUE(practice.Until([] { return IsWolf() && MyUnit().GetPet(); }));
    // The plate comes down with the body: between 1.8 and 2.5 metres for the plain form, between 1
    // and 1.7 for the wolf.
    EXPECT_TRUE(practice.Until([] { return IsNameBetween(1, 1.7f); }));
    const uint64_t wolf = Mine().state.listPolymorphInfo.at(0)->Gsn;
    EXPECT_TRUE(NetData::IsPolymorph(wolf, 0));
    Look("looks-wolf");

    // Nothing was chosen for preset 1, so both the form and the companion have to go.
    ChangeTo(PresetType_Equip, 1);
    EXPECT_TRUE(practice.Until([] { return Body() && !IsWolf() && !MyUnit().GetActorBaseInfo()->PetTid; }));
    MClient::OnReqPolymorph(wolf, 1);
    EXPECT_TRUE(practice.Until([] { return IsWolf(); }));
    // Serial 0 takes the form off preset 1 only. The return to preset 0 below shows that its wolf
    // and its pet were left alone.
    MClient::OnReqPolymorph(0, 1);
    EXPECT_TRUE(practice.Until([] { return Body() && !IsWolf(); }));
    EXPECT_FALSE(NetData::IsPolymorph(wolf, 1));
    ChangeTo(PresetType_Equip, 0);
    EXPECT_TRUE(practice.Until([] { return IsWolf() && MyUnit().GetActorBaseInfo()->PetTid == kPet; }));
}

TEST_F(LooksTest, WhoHidesThePetsOfOthersKeepsTheirOwn) {
    MClient::ReqGMCommandAddPet(kPet, 1);
    ASSERT_TRUE(practice.Until([] { return MyUnit().GetPet() && Pets() > 0; }));
    auto& isOthersShown = SettingDataSet::GetSettingPanelData().gameData.character.showOtherPet;
    isOthersShown = false;
    CharacterMgr::OnEnableUnitsPet(false);
    // Exactly one must be left: none would mean that the player's own pet was hidden too.
    EXPECT_TRUE(practice.Until([] { return Pets() == 1; }));
    // Set back by hand. Nothing between the change and this line leaves the test early, even when
    // the expectation fails.
    isOthersShown = true;
}

TEST_F(LooksTest, SoulsHavePresetsOfTheirOwn) {
    ChangeTo(PresetType_PetSoul, 2);
    ChangeTo(PresetType_PolymorphSoul, 1);  // without waiting for the other kind
    EXPECT_EQ(NetData::petSoulPresetIdx, 2u);
    EXPECT_EQ(Mine().state.Preset->PetSoulPresets->active_preset_index, 2u);
    EXPECT_EQ(Mine().state.Preset->PolymorphSoulPresets->active_preset_index, 1u);
}

// Starts at -20'000, and killing a thief raises it a little. Another -20'000 would then lead well
// below -30'000, where it has to stop: from -19'000, say, the plain sum would be -39'000.
TEST_F(LooksTest, AlignmentFollowsWhatOneDoes) {
    Player& player = *practice.server->game.Players().at(0);
    GiveTendency(player, -20'000);
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetCurrentTendency() == -20'000; }));
    EXPECT_EQ(NetData::GetCharInfo().Tendency, -20'000);
    Kill::RunAll(player, *gamedata::Find<MonsterTable>(1005));  // a thief
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetCurrentTendency() > -20'000; }));
    GiveTendency(player, -20'000);
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetCurrentTendency() == -30'000; })) << "and no further";

    // Taken at the lowest alignment. Adding 50'000 to -30'000 leads above zero, and the stats must
    // differ from these.
    const auto ofAnOutlaw = StatsOf(*player.character);
    GiveTendency(player, 50'000);
    EXPECT_NE(StatsOf(*player.character), ofAnOutlaw) << "a good name strengthens";
}
