#pragma once
#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Character.h"
#include "login/characters/UICharacterSelectPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/lobby/Lobby.h"
#include "ui/panel/UIMgr.h"

// A PlayTest from the lobby's first screen on.
class LobbyPlay : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToLobby([this] { walker.Step(); }));
    }

    // The place of that character in the list; without a name the first free one.
    static ui::Node* Slot(std::string_view name) {
        UICharacterSelectPanel* panel = UIMgr::GetPanel<UICharacterSelectPanel>();
        ui::Node* slot = nullptr;
        if (panel)
            panel->slotGrid.ForEachShown([&](UICharacterListSlot& row) {
                const bool isFree = row.emptyText.IsVisible();
                if (!slot && ui::test::CoverOf(row.btn).empty() &&
                    (name.empty() ? isFree : !isFree && row.nickName.Value() == name))
                    slot = &row.btn;
            });
        return slot;
    }
    void Choose(std::string_view name = {}) {
        ui::test::Press(Await(name, [&] { return Slot(name); }));
        practice.world.Frame();
    }
    void Create(std::string_view name) {
        Press("decisionButton");
        EXPECT_EQ(ui::Screen::Main()->Focused(), &Await("inputField")) << "whoever types, types a name";
        Type("inputField", name);
        Press("okButton");
        EXPECT_TRUE(Arrives(name));
    }
    // Another character of the account, which the list shows from the next visit on.
    Character& AddTwin(std::string_view name, uint32_t classTid = 201) {
        Account& account = *practice.server->accounts.Find(kAccount);
        auto twin = std::make_unique<Character>();
        twin->server = account.characters[0]->server;
        twin->state.CharInfo.Ensure().NickName = name;
        FillNewCharacter(*practice.server, *twin, account, *GameCoreGroupLowData::GetCharacterByTid(classTid));
        Character& added = *twin;
        practice.server->accounts.AddCharacter(account, std::move(twin));
        return added;
    }
    // Until the list shows that somebody is to be deleted, or that nobody is.
    void AwaitDeletion(bool isPending) {
        EXPECT_TRUE(practice.Until([=] { return bool(Reach("deleteTimeText")) == isPending; }, kFrame));
    }
    static bool IsInTown() { return platform::Scenes::Active()->Name() == "Brookvale"; }
    bool Arrives(std::string_view name) {
        return practice.Until(IsInTown, kFrame) && NetData::GetCharInfoNickName() == name;
    }
};
