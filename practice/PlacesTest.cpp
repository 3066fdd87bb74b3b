/*
 * Walks through the remembered places as a player does: saving one, moving it to another page,
 * renaming it, travelling back to it for gold and deleting it. The first test follows that way
 * once, the second repeats saving and deleting while the server's answers go wrong. What counts in
 * the end is that the client's NetData and the server's character state hold the same places.
 */
#include <gtest/gtest.h>

#include "client/model/contents/MemoryPositions.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "features/places/UIPlaceMemoryPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

struct PlacesTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    // Hides the Wait of PlayTest and counts checks, not seconds: the condition holds at its 21st
    // call.
    void Wait() {
        practice.Until([n = 0]() mutable { return ++n > 20; });
    }
    void Look(const char* name) {
        Wait();
        ui::test::SavePicture(*ui::Screen::Main(), name);
    }
    // Empty both for a free slot and for a place without a name. The view points into the client's
    // record, so compare it at once.
    static std::string_view NameAt(uint32_t slot) {
        const auto* place = NetData::GetMemoryPositionData(slot);
        return place ? std::string_view(place->place_name) : std::string_view();
    }
    // The index is the row on the page shown, not the slot: row 4 of pageTab[1] is slot 14, as
    // there are ten to a page.
    static UIPlaceMemorySlot& Row(int index) { return *UIMgr::GetPanel<UIPlaceMemoryPanel>()->slotArray.At(index); }
    void PressRow(int index) {
        Wait();
        ui::test::Press(Row(index).slotButton);
    }
    static platform::Vector3 Me() { return CharacterMgr::m_MainPlayer->Position(); }
};

}  // namespace

TEST_F(PlacesTest, AreSavedMovedAndReturnedTo) {
    const platform::Vector3 home = Me();
    Press("MemoryBtn");
    Type("inputText", "Market");
    Look("place-name");
    Press("notiButton");
    ASSERT_TRUE(practice.Until([] { return NameAt(0) == "Market"; }));
    Look("places");
    EXPECT_FALSE(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::PlaceMemory).empty());

    Press("moveBtn");
    PressRow(0);
    const platform::Ref<UIPlaceMemoryPanel> window = UIMgr::GetPanel<UIPlaceMemoryPanel>();
    ui::test::Press(window->pageTab[1]);
    PressRow(4);
    // Both ends are asked, as a move that only copied would leave Market in slot 0 too.
    ASSERT_TRUE(practice.Until([] { return NameAt(14) == "Market" && NameAt(0).empty(); }));
    Press("moveBtn");
    PressRow(4);
    Press("renameBtn");
    Type("inputText", "Well");
    Press("notiButton");
    ASSERT_TRUE(practice.Until([] { return NameAt(14) == "Well"; }));
    Look("places-page");
    Press("closeBtn");
    Wait();
    EXPECT_TRUE(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::PlaceMemory).empty());

    ports::StartAutoMove(home + platform::Vector3{12, 0, 0});
    // More than 6 away first, so that being within 2 afterwards can only come from the teleport.
    ASSERT_TRUE(practice.Until([&] { return Distance(Me(), home) > 6; }, kFrame));
    const uint64_t gold = NetData::GetStackableItemCount(2);
    Press("MemoryOpenBtn");
    Wait();
    ui::test::Press(UIMgr::GetPanel<UIPlaceMemoryPanel>()->pageTab[1]);
    Wait();
    ui::test::Press(Row(4).teleportButton);
    Look("places-teleport");
    Press("twoBtnYesComp");
    // The main player can be missing during the journey, so the pointer is asked before the
    // distance.
    ASSERT_TRUE(practice.Until([&] { return CharacterMgr::m_MainPlayer && Distance(Me(), home) < 2; }, kFrame));
    EXPECT_EQ(NetData::GetStackableItemCount(2), gold - 20);

    Press("MemoryOpenBtn");
    Wait();
    ui::test::Press(UIMgr::GetPanel<UIPlaceMemoryPanel>()->pageTab[1]);
    PressRow(4);
    Press("deleteBtn");
    Press("twoBtnYesComp");
    // Gone on the client first, then on the server.
    EXPECT_TRUE(practice.Until([] { return !NetData::GetMemoryPositionInfosCnt(); }));
    EXPECT_TRUE(Mine().state.listMemoryPositionInfo.empty());
}

TEST_F(PlacesTest, AgreeWithTheServerWhateverGoesWrong) {
    // Presses the first of the buttons that can be reached, at most one each half second. Their
    // order is their rank: what answers an open window stands before what opens one, or the walk
    // would never get past it.
    const auto pressUntil = [&](std::initializer_list<const char*> buttons, auto isDone) {
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                if (isDone()) return true;
                if (platform::Clock::Time() < next) return false;
                next = platform::Clock::Time() + 0.5;
                for (const char* name : buttons)
                    if (ui::Node* button = Reach(name)) return ui::test::Press(*button), false;
                return false;
            },
            kFrame));
    };
    // Two answers with seven faults each make 14 walks. Each ends without places and with the
    // windows closed, as the next one needs it.
    ForEachFault({"res_AddMemoryPosition", "res_MemoryPositionRemove"}, [&] {
        const auto& theirs = Mine().state.listMemoryPositionInfo;
        // Both sides have to hold exactly one, so a place saved twice after a lost or doubled
        // answer fails.
        pressUntil({"notiButton", "closeBtn", "MemoryBtn"},
                   [&] { return NetData::GetMemoryPositionInfosCnt() == 1 && theirs.size() == 1; });
        pressUntil({"twoBtnYesComp", "closeBtn", "MemoryOpenBtn"}, [] { return Reach("slotButton"); });
        PressRow(0);
        pressUntil({"twoBtnYesComp", "deleteBtn", "MemoryOpenBtn"},
                   [&] { return !NetData::GetMemoryPositionInfosCnt() && theirs.empty(); });
        pressUntil({"closeBtn"}, [] { return Reach("MemoryBtn"); });
    });
}
