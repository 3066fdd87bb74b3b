/*
 * Plays through the windows for saved places by pressing their buttons, with client and practice
 * server in one process. That lets a test compare what the client believes, through NetData, with
 * the server's own record in Mine().state. The first test walks through each action once, the
 * second repeats them while answers go wrong, and the third does the same for a guild's places and
 * for the ranks that may change them.
 */
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/MemoryPositions.h"
#include "client/model/guild/Guild.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "features/places/UIPlaceMemoryPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/People.h"
#include "protocol/message_guild.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;

namespace {

constexpr uint32_t kGold = 2;

struct PlacesTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    // A slot without a place and one with a nameless place look the same here. Both count as
    // empty, which suits the nameless answer the server gives for an emptied slot.
    static std::string_view NameAt(uint32_t slot) {
        const auto* place = NetData::GetMemoryPositionData(slot);
        return place ? std::string_view(place->place_name) : std::string_view();
    }
    // The window has to be open already. The index counts the rows of the page on show, not the
    // slots.
    static UIPlaceMemorySlot& Row(int index) { return *UIMgr::GetPanel<UIPlaceMemoryPanel>()->slotArray.At(index); }
    void PressRow(int index) {
        Wait();
        ui::test::Press(Row(index).slotButton);
    }
};

}  // namespace

TEST_F(PlacesTest, AreSavedMovedAndReturnedTo) {
    // The place is saved here, so this is also where the return has to end.
    const platform::Vector3 home = MyUnit().Position();
    Press("MemoryBtn");
    Type("inputText", "Market");
    Look("place-name");
    Press("notiButton");
    ASSERT_TRUE(practice.Until([] { return NameAt(0) == "Market"; }));
    Look("places");
    EXPECT_FALSE(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::PlaceMemory).empty());

    Press("moveBtn");
    // In move mode the first row pressed is the one to move and the second is where it goes.
    PressRow(0);
    const platform::Ref<UIPlaceMemoryPanel> window = UIMgr::GetPanel<UIPlaceMemoryPanel>();
    ui::test::Press(window->pageTab[1]);
    PressRow(4);
    // Row 4 of the second page is slot 14, as each page has ten rows: 1 * 10 + 4.
    ASSERT_TRUE(practice.Until([] { return NameAt(14) == "Market" && NameAt(0).empty(); }));
    // A second press leaves move mode, so that the next row pressed is merely selected.
    Press("moveBtn");
    PressRow(4);
    Press("renameBtn");
    Type("inputText", "Well");
    // A hurried double press must count once.
    EXPECT_EQ(PressTwice("notiButton"), 1);
    ASSERT_TRUE(practice.Until([] { return NameAt(14) == "Well"; }));
    Look("places-page");
    Press("closeBtn");
    Wait();
    // The mark that the new place set is gone after the window has been looked at and closed.
    EXPECT_TRUE(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::PlaceMemory).empty());

    ports::StartAutoMove(home + platform::Vector3{12, 0, 0});
    // More than 6 away, so that being within 2 of home later on can't be true without the return.
    ASSERT_TRUE(practice.Until([&] { return Distance(MyUnit().Position(), home) > 6; }, kFrame));
    const uint64_t gold = NetData::GetStackableItemCount(2);
    Press("MemoryOpenBtn");
    Wait();
    // The reopened window has to be turned to the second page again to reach slot 14.
    ui::test::Press(UIMgr::GetPanel<UIPlaceMemoryPanel>()->pageTab[1]);
    Wait();
    ui::test::Press(Row(4).teleportButton);
    Look("places-teleport");
    Press("twoBtnYesComp");
    // The main player can be missing during the journey, so he is checked before his position is
    // read.
    ASSERT_TRUE(
        practice.Until([&] { return CharacterMgr::m_MainPlayer && Distance(MyUnit().Position(), home) < 2; }, kFrame));
    // The return costs 20 gold, and the client has to know it.
    EXPECT_EQ(NetData::GetStackableItemCount(2), gold - 20);

    Press("MemoryOpenBtn");
    Wait();
    ui::test::Press(UIMgr::GetPanel<UIPlaceMemoryPanel>()->pageTab[1]);
    PressRow(4);
    Press("deleteBtn");
    Press("twoBtnYesComp");
    // First the client's list is empty, then the server's.
    EXPECT_TRUE(practice.Until([] { return !NetData::GetMemoryPositionInfosCnt(); }));
    EXPECT_TRUE(Mine().state.listMemoryPositionInfo.empty());
}

// Whatever stands in the way is answered; each second one more step is taken, until both sides agree.
TEST_F(PlacesTest, AgreeWithTheServerWhateverGoesWrong) {
    // A reference, not a copy, so each look sees the server's list as it is at that moment.
    const auto& theirs = Mine().state.listMemoryPositionInfo;
    // Looks each frame whether the goal is reached, but acts at most once in half a second, so
    // that an answer has time to arrive. The first step comes at once, since next begins at 0. A
    // step must cope with any window that happens to be open, because it may follow a failure.
    const auto until = [&](auto isDone, auto step) {
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                if (isDone()) return true;
                if (platform::Clock::Time() < next) return false;
                next = platform::Clock::Time() + 0.5;
                step();
                return false;
            },
            kFrame));
    };
    // The order of the names is their priority: the first one in reach is pressed and the rest are
    // left for a later step.
    const auto press = [](std::initializer_list<const char*> buttons) {
        for (const char* name : buttons)
            if (ui::Node* button = Reach(name)) return ui::test::Press(*button), true;
        return false;
    };
    // With the window closed or the row covered it does nothing, and a later step tries again.
    const auto pressRow = [](int index) {
        const platform::Ref<UIPlaceMemoryPanel> window = UIMgr::GetPanel<UIPlaceMemoryPanel>();
        UIPlaceMemorySlot* row = window ? window->slotArray.At(index) : nullptr;
        if (row && ui::test::CoverOf(row->slotButton).empty()) ui::test::Press(row->slotButton);
    };
    const auto isThere = [&](uint32_t slot, std::string_view name) {
        // Both sides must hold exactly one place, with the same slot and name. The size is checked
        // before theirs[0] is read.
        return NetData::GetMemoryPositionInfosCnt() == 1 && NameAt(slot) == name && theirs.size() == 1 &&
               theirs[0]->memory_slot == slot && std::string_view(theirs[0]->place_name) == name;
    };

    // The body runs again for the next fault, so it has to end as it began: no place saved and the
    // windows closed.
    ForEachFault({"res_AddMemoryPosition", "res_MemoryPositionRemove"}, [&] {
        until([&] { return NetData::GetMemoryPositionInfosCnt() == 1 && theirs.size() == 1; },
              [&] {
                  // Confirms the name if it is being asked for, else closes what is open, else
                  // asks to save a place.
                  press({"notiButton", "closeBtn", "MemoryBtn"});
              });
        until([&] { return !NetData::GetMemoryPositionInfosCnt() && theirs.empty(); },
              [&] {
                  // A question already on the screen is confirmed before anything else. Without a
                  // delete button in reach, the window has to be opened first.
                  if (press({"twoBtnYesComp"}) || !Reach("deleteBtn")) return void(press({"MemoryOpenBtn"}));
                  pressRow(0);
                  press({"deleteBtn"});
              });
        until([] { return Reach("MemoryBtn"); }, [&] { press({"closeBtn"}); });
    });

    // Leaves one saved place and an open window for the rounds that follow.
    until([&] { return theirs.size() == 1 && Reach("deleteBtn"); }, [&] { press({"notiButton", "MemoryBtn"}); });
    const std::string name(theirs[0]->place_name);
    uint32_t slot = 0;
    ForEachFault({"res_MemoryPositionSlotChange"}, [&] {
        const uint32_t from = slot;
        // Alternates between slots 0 and 1, so each round asks for a real move.
        slot = 1 - slot;
        until([&] { return isThere(slot, name); },
              [&] {
                  const ui::Node* mode = Reach("moveBtn");
                  if (!mode) return void(press({"MemoryOpenBtn"}));
                  // The button is a switch: pressing it while it is selected would end move mode.
                  if (!static_cast<const ui::Button*>(mode)->State().selected) press({"moveBtn"});
                  pressRow(int(from));
                  pressRow(int(slot));
              });
    });
    int turn = 0;
    ForEachFault({"res_MemoryPositionNameChange"}, [&] {
        // A new name for each round, "Place 1", then "Place 2". With the same one the goal would
        // be met before anything was sent.
        const std::string wanted = "Place " + std::to_string(++turn);
        until([&] { return isThere(slot, wanted); },
              [&] {
                  // Works from the innermost window outwards: an open name field is filled in,
                  // else the window is opened, else the row is chosen and its renaming begun.
                  if (ui::Node* field = Reach("inputText")) {
                      ui::test::Type(static_cast<ui::InputField&>(*field), wanted);
                      return void(press({"notiButton"}));
                  }
                  if (!Reach("renameBtn")) return void(press({"MemoryOpenBtn"}));
                  pressRow(int(slot));
                  press({"renameBtn"});
              });
    });
    // At 20 gold a return this pays for 50, which leaves room for repeated attempts.
    practice::GiveStack({*practice.server, Mine()}, kGold, 1000);
    ForEachFault({"res_MemoryPositionTeleport"}, [&] {
        const uint64_t before = practice::CountOf(Mine(), kGold);
        until(
            [&] {
                // Less gold on the server shows that the request got there. The rest waits until
                // the client is back in the game and agrees on the amount.
                return practice::CountOf(Mine(), kGold) < before && ports::IsInGameActive() &&
                       CharacterMgr::m_MainPlayer &&
                       NetData::GetStackableItemCount(kGold) == practice::CountOf(Mine(), kGold) && Reach("MemoryBtn");
            },
            [&] {
                if (!press({"twoBtnYesComp", "teleportButton"})) press({"MemoryOpenBtn"});
            });
    });
}

// ---- the guild's

namespace {

// The same as NameAt, but for the places that a guild shares.
std::string_view GuildNameAt(uint32_t slot) {
    const auto* place = NetData::GetGuildMemoryPositionData(slot);
    return place ? std::string_view(place->place_name) : std::string_view();
}

}  // namespace

TEST_F(PlacesTest, OfTheGuildAreChangedByThoseWhoMay) {
    using enum projectvosk_enum::eGuildPosition;
    EXPECT_FALSE(Reach("guildMemoryBtn"));
    practice::Guild& guild = *practice::Guilds::Of(*practice.server).FindByName("Lantern Watch");
    // Changes the rank in the server's record first and then sends the guild that same entry, so
    // that both sides know the new rank before the test goes on.
    const auto become = [&](auto position) {
        guild.Find(Mine().Cuid())->GuildPosition = position;
        NotiGuildMemberUpdate notice;
        for (const auto& member : guild.members)
            if (member->Cuid == Mine().Cuid()) notice.GuildMemberInfo = member;
        practice::TellGuild(*practice.server, guild, notice);
        Wait();
    };
    practice::Admit(*practice.server, guild, {&Mine()});
    Wait();
    // Joining isn't enough: a new member doesn't get the button, and the rank given next does.
    EXPECT_FALSE(Reach("guildMemoryBtn"));
    become(GuildPosition_SubMaster);
    Press("guildMemoryBtn");
    Type("inputText", "Hall");
    Press("notiButton");
    ASSERT_TRUE(practice.Until([] { return GuildNameAt(0) == "Hall"; }));
    EXPECT_FALSE(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::PlaceMemory_Guild).empty());
    Look("places-guild");

    Press("moveBtn");
    PressRow(0);
    PressRow(3);
    // These rows are on the first page, so row and slot have the same number.
    ASSERT_TRUE(practice.Until([] { return GuildNameAt(3) == "Hall" && GuildNameAt(0).empty(); }));
    Press("moveBtn");
    PressRow(3);
    Press("renameBtn");
    Type("inputText", "Yard");
    Press("notiButton");
    ASSERT_TRUE(practice.Until([] { return GuildNameAt(3) == "Yard"; }));
    Press("deleteBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return GuildNameAt(3).empty(); }));

    become(GuildPosition_Member);
    // Losing the rank takes the delete button away again.
    EXPECT_FALSE(Reach("deleteBtn"));
}
