/*
 * Walks through the title, the making of characters, the list, the search and the proof of
 * identity, and saves a picture at each stop. Nothing is compared; the tests run only if
 * VOSK_PICTURES names a folder, and then once for each of three window sizes. Look does the
 * saving, and Add puts finished characters into the account without going through the screens.
 */
#include <cstdlib>

#include "client/model/session/Account.h"
#include "gamedata/lookups/Character.h"
#include "login/characters/UICharacterCreatePanel.h"
#include "login/characters/UISkillInfoPanel.h"
#include "platform/display/Display.h"
#include "platform/display/DrawWish.h"
#include "platform/text/Format.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/video/VideoPanel.h"

// For the eye alone: the lobby as it is drawn, in several shapes of the window.
class LobbyPicturesTest : public LobbyPlay, public testing::WithParamInterface<std::pair<int, int>> {
protected:
    // The display opens before the walk to the lobby, so that the screens are laid out for this
    // size from the start. The skip returns at once, and nothing is opened.
    void SetUp() override {
        if (!std::getenv("VOSK_PICTURES")) GTEST_SKIP();
        const auto [width, height] = GetParam();
        platform::Display::Open({.width = width, .height = height, .offscreen = true});
        LobbyPlay::SetUp();
    }
    void TearDown() override { platform::Display::Close(); }

    // While the wish lives, frames are to be drawn rarely, since just the last one is wanted; that
    // one is drawn by hand. With the name title and the first size, the file is
    // lobby-title-1280x720.png.
    void Look(const std::string& name, double after = 2) {
        platform::DrawWish rarely;
        rarely.interval = 1000;
        practice.world.Play(after, 0.05);
        platform::Display::Draw();
        const auto [width, height] = GetParam();
        platform::Display::Picture().SavePng(
            platform::Format("{0}/lobby-{1}-{2}x{3}.png", std::getenv("VOSK_PICTURES"), name, width, height));
    }

    // Needs a character in the account already, because it takes the server from the first one.
    // That is why OwnCharacters creates Wren before it adds the others.
    void Add(const char* name, uint32_t type, uint32_t weapon, bool isWolf = false) {
        Account& account = *practice.server->accounts.Find(kAccount);
        auto character = std::make_unique<Character>();
        character->server = account.characters[0]->server;
        character->state.CharInfo.Ensure().NickName = name;
        FillNewCharacter(*practice.server, *character, account, *GameCoreGroupLowData::GetCharacterByTid(type));
        for (const auto& item : character->state.EquipmentInfos)
            if (item->Tid / 10000 == 10) item->Tid = weapon;
        if (isWolf) {
            auto& wolf = protocol::Add(character->state.listPolymorphInfo);
            // The same 77 goes into the preset below, which is how WornPolymorph gets from the one
            // to the other.
            wolf.Gsn = 77;
            wolf.Tid = 4001;
            wolf.Grade = 1;
            protocol::Add(character->state.Preset->Polymorphs).Gsn = 77;
        }
        practice.server->accounts.AddCharacter(account, std::move(character));
    }
};
INSTANTIATE_TEST_SUITE_P(Windows, LobbyPicturesTest,
                         testing::Values(std::pair(1280, 720), std::pair(1720, 720), std::pair(1024, 768)));

TEST_P(LobbyPicturesTest, NewCharacters) {
    Press("allConfirmBtn");
    Look("title");
    Press("screenTouchBtn");
    Await("decisionButton");
    const auto panel = UIMgr::GetPanel<UICharacterCreatePanel>();
    for (int type = 0; type < 4; ++type) {
        ui::test::Press(panel->classSelectSlotList.At(type)->btn);
        Look("create-far-" + std::to_string(type), 2.6);
        // The wheel brings the figure near, so the picture from afar has to be taken first.
        ui::test::Wheel(panel->characterDragBox, 1);
        Look("create-near-" + std::to_string(type));
    }
    Press("changeClassInfoButton");
    Look("skills");
    ui::test::Press(UIMgr::GetPanel<UISkillInfoPanel>()->classTabs[2].btn);
    Look("skills-later");
}

TEST_P(LobbyPicturesTest, OwnCharacters) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Wren");
    Add("Otter", 101, 101001);
    Add("Heron", 301, 105001);
    Add("Lynx", 201, 104001, true);
    // Signs in anew, as the client doesn't know yet of characters that were added on the server.
    FSM_SceneState::instance()->ActionLoginState();
    Await("screenTouchBtn");
    Press("CharacterSearch");
    Look("search");
    UIMgr::CloseLastPanel();
    Press("screenTouchBtn");
    for (const char* name : {"Otter", "Heron", "Lynx"}) {
        Choose(name);
        Look(std::string("select-") + name);
    }
    const auto panel = UIMgr::GetPanel<UICharacterSelectPanel>();
    // Index 4 is the fifth place, behind the four characters made above.
    ui::test::Press(panel->slotGrid.At(4)->btn);
    Look("select-locked");
}

TEST_P(LobbyPicturesTest, Certification) {
    practice.server->login.asksWhoNewPlayersAre = true;
    Press("allConfirmBtn");
    Type("NameInput", "Isolde");
    Look("certify");
    UIMgr::DestroyAllPanels();
    UIMgr::OpenPanelUnder<VideoPanel>(UIMgr::GetUIMainFrame())->PlayVideo("practice/world/videos/VOSK_Intro_Op.mp4");
    const double start = platform::Clock::Time();
    practice.Until([&] { return platform::Clock::Time() > start + 3; });  // as fast as the film's thread can follow
    // The film has had its three seconds, so no more time is to pass before the picture.
    Look("film", 0);
}
