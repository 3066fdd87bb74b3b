/*
 * Goes through the settings window from end to end: options that must hold after a new login,
 * keys, language, changing character or server, and deleting an account. Each test starts with the
 * window open in town and compares what the rows show with the client's data, the server's records
 * or the scene that follows. Some tests change values that outlive them, and those put them back
 * at their end.
 */
#include "client/model/contents/GameOptions.h"
#include "client/model/session/Account.h"
#include "client/settings/SettingDataSet.h"
#include "core/UILanguageSettingHelper.h"
#include "features/settings/keys/ControlKeyPopup.h"
#include "platform/display/DrawWish.h"
#include "platform/window/Input.h"
#include "practice/Pictures.h"
#include "practice/game/settings/SettingsPlay.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using enum projectvosk_enum::eGameOptionType;

namespace {

// A fixture of its own, so that only the picture test sets up Pictures.
struct VillagePictures : SettingsTest {
    Pictures pictures{practice.world};
};

}  // namespace

TEST_F(SettingsTest, HoldAtOnceAndNextTime) {
    for (int tab = 0; tab < Panel().tabToggleGroup.Count(); ++tab) {
        Panel().tabToggleGroup.Select(tab);
        Look("settings-" + std::to_string(tab));
        // Scrolls to the last row, for a second picture of what doesn't fit on the first.
        Panel().optionList.ScrollTo(Panel().optionList.Count() - 1);
        Look("settings-" + std::to_string(tab) + "-end");
    }
    constexpr int kGame = 2, kScreen = 3;
    Open(kGame);
    Tap([this]() -> ui::Node& { return Row("My name").toggle; });
    EXPECT_FALSE(SettingDataSet::GetSettingPanelData().gameData.character.showMyName);

    Open(kScreen);
    Tap([this]() -> ui::Node& { return Row("Overall quality").choice[1]; });
    // The overall choice must carry the single ones with it: level 1 sets the textures to 0 and
    // draws the scene below full size.
    EXPECT_EQ(Row("Textures").choice.Selected(), 0);
    EXPECT_LT(platform::DrawWish::Now().sceneScale, 1);
    Tap([this]() -> ui::Node& { return Row("Textures").choice[3]; });
    // Changing one part by hand breaks the preset, and choice 0 stands for such a mixture.
    EXPECT_EQ(Row("Overall quality").choice.Selected(), 0) << "the player's own";
    Press("exitButton");
    Press("onBtnComp");  // some of it needs a new start

    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    // After a new login, so the value comes from what was saved and not from the open window.
    EXPECT_FALSE(SettingDataSet::GetSettingPanelData().gameData.character.showMyName);
    Open(kScreen);
    Tap([this]() -> ui::Node& { return Row("Overall quality").choice[4]; });
    EXPECT_EQ(platform::DrawWish::Now().sceneScale, 1);
}

TEST_F(SettingsTest, GiveAKeyToAnotherWindow) {
    using platform::Key;
    const auto press = [this](Key key) {
        // Down and up each get a frame of their own, so that the game sees a whole key stroke.
        for (const auto kind : {platform::InputEvent::Kind::KeyDown, platform::InputEvent::Kind::KeyUp}) {
            platform::Input::Push({.kind = kind, .key = key});
            practice.world.Frame();
        }
        Wait(0.3);
    };
    // Asks by name, so it also answers for panels that were never opened.
    const auto isOpen = [](const char* panel) { return UIMgr::IsEnablePanel(UIMgr::GetRaw(panel)); };
    ControlKeySetData& keys = NetClientData::g_ControlKeySetData;
    Tap([this]() -> ui::Node& { return Row("Keys").button; });
    Look("keys");
    Press("keyListBtn");
    Await("keyList");
    Look("keys-list");
    const auto chooseBag = [this] {
        ui::test::Press(Await("the bag's key", []() -> ui::Node* {
            auto& list = UIMgr::GetPanel<ControlKeyPopup>()->keyList;
            // The bag's line is the list's row 12; it must be scrolled to before At can return it.
            list.ScrollTo(12);
            ControlKeyRow* row = list.At(12);
            return row && ui::test::CoverOf(row->btn).empty() ? &row->btn : nullptr;
        }));
    };
    chooseBag();
    // Escape would otherwise close the window or ask a question; while a line waits for its key it
    // must only end the waiting.
    press(Key::Escape);
    EXPECT_FALSE(Reach("twoBtnYesComp")) << "it only lets go of the line";
    chooseBag();
    // M belongs to the map, so the first press only warns and both keys stay as they were.
    press(Key::M);
    Look("keys-warning");
    EXPECT_EQ(keys.GetKeyCode(eControlKeySet::panel_inven), Key::I) << "the map has it";
    // The second press confirms: the bag gets M and the map is left without a key, so no key
    // serves two windows.
    press(Key::M);
    EXPECT_EQ(keys.GetKeyCode(eControlKeySet::panel_inven), Key::M);
    EXPECT_EQ(keys.GetKeyCode(eControlKeySet::panel_worldmap), Key::None);
    EXPECT_FALSE(isOpen("InventoryPanelNew") || isOpen("UIWorldMapPanel")) << "it was only chosen";
    Press("Btn_close");
    Press("exitButton");
    // With the windows closed, the same key must now open the bag instead of the map.
    press(Key::M);
    EXPECT_TRUE(practice.Until([&] { return isOpen("InventoryPanelNew"); }, kFrame));

    UIMgr::PanelsAllClose();
    Open();
    Tap([this]() -> ui::Node& { return Row("Keys").button; });
    // Restoring the defaults must give the map its key back as well, not just change the bag's.
    Press("keyResetBtn");
    Press("twoBtnYesComp");
    EXPECT_EQ(keys.GetKeyCode(eControlKeySet::panel_inven), Key::I);
    EXPECT_EQ(keys.GetKeyCode(eControlKeySet::panel_worldmap), Key::M);
}

TEST_F(SettingsTest, LeadToAnotherCharacterAndToAnotherServer) {
    constexpr int kAccount = 5;
    for (const char* way : {"Change character", "Change server"}) {
        SCOPED_TRACE(way);
        Open(kAccount);
        Look("settings-account");
        Tap([=, this]() -> ui::Node& { return Row(way).button; });
        // Pressed only if a question comes up, so both ways can share the loop.
        if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);
        EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }, kFrame));
        // Back into the game, as the next pass opens the window from there.
        PressUntil("loginButton", [] { return Reach("menuListBtn"); });
    }
}

TEST_F(SettingsTest, SayWhomTheScanLooksFor) {
    Press("exitButton");
    UIMgr::OpenRaw("UIScanSettingPopupPanel", typeid(std::tuple<>), nullptr, nullptr, false);
    Await("scanList");
    Look("settings-scan");
    // Set directly, with the listener registered before the popup closes, because closing it is
    // what sends the event.
    SettingDataSet::GetSettingPanelData().scanData.isEnableAutoScan = true;
    bool isScanning = false;
    // Owns the listener, so it has to live until the event has come.
    platform::Entity ear;
    EventListner::RegisterListner(events::HudAutoScanEffectEvent, {&ear, [&](bool on) { isScanning = on; }});
    Press("closeBtn");
    EXPECT_TRUE(isScanning) << "as soon as it is wanted";
}

TEST_F(SettingsTest, SpeakTheLanguageThatIsChosen) {
    constexpr int kAccount = 5;
    GameCoreSetting::instance()->CountryType = eCountryType::Tw;
    Open(kAccount);
    Tap([this]() -> ui::Node& { return Row("Language").button; });
    Await("languageChoice");
    Look("settings-language");
    // The second entry of the list, whose effect is checked by the title further down.
    ui::test::Press(static_cast<ui::Choice&>(Await("languageChoice"))[1]);
    Press("ConfimButton");
    Await("OkButton");
    Press("OkButton");
    // A new language leads back to the lobby, so the window must be opened afresh to show it.
    EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }, kFrame));
    PressUntil("loginButton", [] { return Reach("menuListBtn"); });
    Open(3);
    Look("settings-chinese");
    EXPECT_EQ(Panel().titleText.Value(), "設定");
    // The language is shared by the whole process and would otherwise stay for the tests that
    // follow.
    UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::KR);
}

TEST_F(SettingsTest, DeleteTheAccountOnlyForWhoTypesTheWord) {
    Open(5);
    Tap([this]() -> ui::Node& { return Row("Delete account").button; });
    EXPECT_TRUE(static_cast<ui::InputField&>(Await("inputField")).IsFocused());
    // Capitals matter: the word in small letters must not bring up the button.
    Type("inputField", "delete");
    EXPECT_FALSE(Reach("confirmBtn"));
    Type("inputField", "Delete");
    Look("settings-delete");
    Press("confirmBtn");
    PressUntil("onBtnComp", [] { return platform::Scenes::Active()->Name() == "GameLobby"; });
    // The character must have left the server's world, and not merely the client's screen.
    EXPECT_TRUE(practice.server->game.Players().empty()) << "the deleted one stands nowhere";
    PressUntil("decisionButton", [] { return Reach("inputField"); });  // nobody lives there any more
    // Deleting empties one place only; the account itself remains with its other character.
    EXPECT_EQ(practice.server->accounts.Find(kAccount)->characters.size(), 1u) << "they are another player's";
}

TEST_F(SettingsTest, UnlinkTheProofOfIdentity) {
    Account& account = *practice.server->accounts.Find(kAccount);
    // Both sides are set as if the proof had been given, so that there is something to unlink.
    account.certificationStep = kCertified;
    NetData::CurCertificationStep = CertificationStep::NAVER;
    Open(5);
    Tap([this]() -> ui::Node& { return Row("Identity").button; });
    Press("twoBtnYesComp");
    Await("onBtnComp");  // which ends the game
    Look("settings-unlinked");
    // Read from the server's account, since the client's value alone wouldn't show that the
    // request arrived.
    EXPECT_EQ(account.certificationStep, kOwesCertification);
    // A static value, put back for the tests that follow.
    NetData::CurCertificationStep = CertificationStep::WHITE;
}

TEST_F(SettingsTest, AgreeWithTheServerWhateverGoesWrong) {
    constexpr int kGame = 2;
    bool isOn = false;
    ForEachFault({"res_save_game_option"}, [&] {
        // Turns round for each fault, so that every round needs a real change and can't pass on
        // the value of the one before.
        isOn = !isOn;
        const auto isTaken = [&] {
            // Done only when the server and the client hold the same new value; the client's
            // record is tested before it is read.
            return Theirs(eGameOptionType_NotPartyInvitationGuildExclude) == uint32_t(isOn) &&
                   NetData::GetGameOptionInfo(eGameOptionType_NotPartyInvitationGuildExclude) &&
                   NetData::GetGameOptionInfo(eGameOptionType_NotPartyInvitationGuildExclude)->OptionValue ==
                       uint32_t(isOn);
        };
        PressWhatUntil(
            [&]() -> ui::Node* {
                // Neither in town nor in the window means that the game is still connecting, so
                // there is nothing to press yet.
                if (!Reach("menuListBtn") && !UIMgr::isOpenPanel<UISettingPanel>()) return nullptr;
                try {
                    if (!UIMgr::isOpenPanel<UISettingPanel>()) Open(kGame);
                    Panel().tabToggleGroup.Select(kGame);
                    ui::Toggle& toggle = Row("Refuse party invitations").toggle;
                    // Offered only while it shows the old value: a further press on a switch that
                    // has already turned would undo the choice.
                    return toggle.IsOn() != isOn && ui::test::CoverOf(toggle).empty() ? &toggle : nullptr;
                } catch (const ui::test::Missed&) {
                    return nullptr;  // a new connection has closed the window
                }
            },
            isTaken);
    });
}

TEST_F(VillagePictures, AtEachQuality) {
    // The pictures are for looking at, so without a folder to put them in there is nothing to do.
    if (!Pictures::Folder()) GTEST_SKIP();
    for (int grade : {1, 2, 3, 4}) {
        Open(3);
        Tap([=, this]() -> ui::Node& { return Row("Overall quality").choice[grade]; });
        pictures.Take("village-window-" + std::to_string(grade), 1);
        // The window is closed between the two pictures, so the second shows the village alone at
        // the same quality.
        Panel().Close();
        Press("onBtnComp");
        pictures.Take("village-" + std::to_string(grade), 2);
    }
}
