/*
 * Opens, closes and stacks five small panels in a test world. They bear names from the panel
 * table, so each takes on what its row says, such as being cached or full. The fixture puts up a
 * main screen for each test and takes it down afterwards. Some effects show at once, others only
 * after time has passed, so tests call world.Frame() or world.Play() before they look. The guild
 * panel's flags are static and outlive a test, so whoever changes them sets them back.
 */
#include "ui/panel/UIMgr.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "client/model/Model.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemEvents.h"
#include "client/requests/Ports.h"
#include "client/settings/ControlKeySetData.h"
#include "platform/draw/DrawList.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "startup/sound/SoundMgr.h"
#include "ui/panel/Events.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/Ports.h"
#include "ui/theme/Looks.h"

// Panels of the table's names, each with another row there.
class UIMailPanel;
// Names the types that OpenPanel packs for LateInit. It must stand before the first OpenPanel of
// this class, since a specialization has to be declared before it is used.
template <>
struct OpenArgs<UIMailPanel> : Takes<int, std::string> {};

class UIMailPanel : public UIBasePanel {
public:
    ui::Text titleText{this, "titleText", "Mail"};
    ui::Button closeBtn{this, "closeBtn"};
    // The tab is -1 until LateInit has run. The two counters tell a panel that is used again from
    // one that is built anew.
    int tab = -1, awake = 0, refreshed = 0;
    bool takesKey = false;
    std::string note;

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        ++awake;
        closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    }
    void LateInit(int toTab, std::string withNote) {
        tab = toTab;
        note = withNote;
    }
    void Refresh() override { ++refreshed; }
    bool OnBackKey() override { return takesKey; }
};

class UIFriendApplicationPanel : public UIBasePanel {};  // cached

class UIGuild_GuildPanel : public UIBasePanel {  // full
public:
    // Static, because a test sets them before there is a panel, and LateInit may read them while
    // OpenPanel is still running.
    static inline bool ready = true, isEmpty = false;
    // With ready already true this runs through within OpenPanel. Otherwise it waits, and the
    // panel counts as still opening.
    Routine LateInit() {
        co_await platform::Until([] { return ready; });
        if (isEmpty) Close();
    }
};

class UIWorldMapPanel : public UIBasePanel {};  // cached, full, holds off the sleep mode

class UIRuneAllInfoPopup : public UIBasePanel {
public:
    void AwakeInit() override {
        DimmedType = eDimmedType::Normal;
        CloseOnDimClick();
    }
};

namespace {

// OpenRaw finds a panel's factory by class name. Without one it logs a warning and gives null.
PanelFactory<UIMailPanel> mail;
PanelFactory<UIFriendApplicationPanel> friends;
PanelFactory<UIGuild_GuildPanel> guild;
PanelFactory<UIWorldMapPanel> map;
PanelFactory<UIRuneAllInfoPopup> runes;

// What the sleep mode ports were asked, in order. It outlives the tests, so the fixture empties
// it.
std::vector<std::string> heard;

struct Panels : testing::Test {
    Panels() {
        // The members are built before this body runs, so the screen is ready to be handed over.
        ui::Screen::Main(&screen);
        heard.clear();
        ports::StopSleepModeTimeUpdate.SetFunction([] { heard.push_back("sleep off"); });
        ports::StartSleepModeTimeUpdate.SetFunction([] { heard.push_back("sleep on"); });
    }
    ~Panels() override {
        // This body runs before the members are destroyed, so the main screen is unset while it
        // still exists.
        ui::Screen::Main(nullptr);
        ports::StopSleepModeTimeUpdate.SetFunction(nullptr);
        ports::StartSleepModeTimeUpdate.SetFunction(nullptr);
        // Just one test sets this port, but clearing it here also works when that test ends early.
        ports::FoldLatestOnHud.SetFunction(nullptr);
    }
    ui::Screen screen;
    platform::TestWorld world;
};

TEST_F(Panels, HearWhichThingsCantBeChosenAnyMore) {
    auto sword = protocol::New<NetData::EquipmentData>();
    sword->Gsn = 100;
    sword->Tid = 7;
    NetData::AddEquipmentData(sword);
    auto shield = protocol::New<NetData::EquipmentData>();
    shield->Gsn = 101;
    shield->Tid = 8;
    NetData::AddEquipmentData(shield);
    auto ring = protocol::New<NetData::AccessoryInfoData>();
    ring->Gsn = 102;
    ring->Tid = 9;
    NetData::AddAccessoryInfoData(ring);
    std::vector<std::pair<uint32_t, uint64_t>> gone;
    UIBasePanel* panel = UIMgr::OpenPanel<UIFriendApplicationPanel>().Base();
    // Added twice, the callback must still be heard once: each check below expects a single entry.
    for (int times = 0; times < 2; ++times)
        panel->AddDeleteItemEventCB([&gone](const InvenSlotData& item) { gone.emplace_back(item.tid, item.gsn); });
    NetData::SetEquipmentLock(100, true);
    // The exchange empties the list while it is compared, so the next check sees only what came
    // after.
    EXPECT_EQ(std::exchange(gone, {}), (decltype(gone){{7, 100}}));
    NetData::SetAccessoryLock(102, true);
    EXPECT_EQ(std::exchange(gone, {}), (decltype(gone){{9, 102}}));
    // Unlocking makes an item available again, so nothing is reported.
    NetData::SetEquipmentLock(100, false);
    EXPECT_TRUE(gone.empty());
    // This event carries only the item's tid, so the gsn arrives as 0.
    EventListner::TriggerEvent(events::ItemUpdate, 5u);
    EXPECT_EQ(std::exchange(gone, {}), (decltype(gone){{5, 0}}));
    NetData::DeleteEquipmentInfo(101);
    EXPECT_EQ(std::exchange(gone, {}), (decltype(gone){{8, 101}}));
    panel->Close();
    // The sword still exists here, but the closed panel no longer hears of it.
    NetData::DeleteEquipmentInfo(100);
    EXPECT_TRUE(gone.empty());
    NetData::DestroyGameObject();
}

TEST_F(Panels, OpenWithTheirArgumentsAndCloseForGood) {
    platform::Ref<UIMailPanel> panel = UIMgr::OpenPanel<UIMailPanel>(2, "hello");
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->tab, 2);
    EXPECT_EQ(panel->note, "hello");
    EXPECT_EQ(panel->Owner()->Name(), "MailPanel_Last");
    world.Frame();
    EXPECT_EQ(panel->refreshed, 1);

    // Open again: the same one, with other arguments.
    EXPECT_EQ(UIMgr::OpenPanel<UIMailPanel>(3).Base(), panel.Get());
    EXPECT_EQ(panel->tab, 3);
    // An argument left out doesn't keep its earlier value: "hello" gives way to an empty note.
    EXPECT_EQ(panel->note, "");
    EXPECT_EQ(panel->awake, 1);

    int closed = 0;
    panel->AddCloseCB([&] { ++closed; });
    world.Frame();
    ui::test::Press(panel->closeBtn);
    EXPECT_EQ(closed, 1);
    // The manager forgets the panel at once, while the object itself may last until the next
    // frame. That is why the reference is checked only after it.
    EXPECT_FALSE(UIMgr::GetPanel<UIMailPanel>());
    world.Frame();
    EXPECT_FALSE(panel);
}

TEST_F(Panels, OneThatOpensLateInAFrameIsLaidOutBeforeItIsSeen) {
    platform::Routines::Start([]() -> Routine {
        co_await platform::NextFrame();
        UIMgr::OpenPanel<UIMailPanel>(1, std::string());
    }());
    // This one frame has to resume the routine, open the panel and lay it out.
    world.Frame();
    auto panel = UIMgr::GetPanel<UIMailPanel>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->refreshed, 1);
    EXPECT_LT(panel->closeBtn.Size().x, ui::Screen::kReference.x);
}

TEST_F(Panels, CachedOnesAreUsedAgain) {
    UIBasePanel* panel = UIMgr::OpenPanel<UIFriendApplicationPanel>().Base();
    UIMgr::Close<UIFriendApplicationPanel>();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIFriendApplicationPanel>());
    // Gives a closed panel the time to be destroyed, as happens to the mail panel. This one is
    // cached, so the same object must come back.
    world.Frame();
    EXPECT_EQ(UIMgr::OpenPanel<UIFriendApplicationPanel>().Base(), panel);
}

TEST_F(Panels, ADelayedCloseDoesNotShutAPanelThatWasOpenedAgain) {
    auto panel = UIMgr::OpenPanel<UIFriendApplicationPanel>();
    int closed = 0;
    panel.Base()->AddCloseCB([&] { ++closed; });
    panel.Base()->Close(1);
    world.Play(0.5);
    UIMgr::OpenPanel<UIFriendApplicationPanel>();
    // The close was due at 1 second and the panel was opened again at 0.5. This plays on to 2.5,
    // well past it.
    world.Play(2);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIFriendApplicationPanel>());
    EXPECT_EQ(closed, 0) << "it waits for the real close";
    panel.Base()->Close();
    // A second close of a panel that is already closed must not call the callback again.
    panel.Base()->Close();
    EXPECT_EQ(closed, 1);
}

TEST_F(Panels, WhileItsLateInitRunsAPanelStays) {
    auto panel = UIMgr::OpenPanel<UIGuild_GuildPanel>();
    // The first LateInit has finished by now, so the flag holds up only the one that the next
    // opening starts.
    panel->ready = false;
    UIMgr::OpenPanel<UIGuild_GuildPanel>();
    UIMgr::Close<UIGuild_GuildPanel>();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
    panel->ready = true;
    // The frames let the waiting LateInit see the flag and end. After that a close takes effect.
    world.Frame();
    world.Frame();
    UIMgr::Close<UIGuild_GuildPanel>();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
}

TEST_F(Panels, WithNothingToShowAPanelClosesInItsLateInit) {
    UIGuild_GuildPanel::isEmpty = true;
    // Nothing to wait for, so the panel has closed again before OpenPanel returns.
    UIMgr::OpenPanel<UIGuild_GuildPanel>();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
    UIGuild_GuildPanel::ready = false;
    // Now LateInit waits, so the panel shows until the flag turns and a frame passes.
    UIMgr::OpenPanel<UIGuild_GuildPanel>();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
    UIGuild_GuildPanel::ready = true;
    world.Frame();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
    UIGuild_GuildPanel::isEmpty = false;
}

TEST_F(Panels, FullOnesCoverTheWorldAndRestoreItsSound) {
    int opened = 0, closed = 0;
    EventListner::RegisterListner(events::FullPanelOpen, {screen.world.Life(), [&] { ++opened; }});
    EventListner::RegisterListner(events::FullPanelClose, {screen.world.Life(), [&] { ++closed; }});
    UIMgr::OpenPanel<UIWorldMapPanel>();
    EXPECT_TRUE(UIMgr::GetFullPanelActiveCheck());
    // Opening may tell of it more than once, but the close below must do so exactly once.
    EXPECT_GE(opened, 1);
    EXPECT_FALSE(SoundMgr::instance()->ContainsLayer(eSoundLayer::Ingame));
    UIMgr::Close<UIWorldMapPanel>();
    EXPECT_FALSE(UIMgr::GetFullPanelActiveCheck());
    EXPECT_EQ(closed, 1);
    // The world's sound needn't be back at the moment of closing, so a little time passes first.
    world.Play(0.1);
    EXPECT_TRUE(SoundMgr::instance()->ContainsLayer(eSoundLayer::Ingame));
}

TEST_F(Panels, OpenedTwiceAPanelHoldsOffTheSleepModeOnce) {
    UIMgr::OpenPanel<UIWorldMapPanel>();
    UIMgr::OpenPanel<UIWorldMapPanel>();
    UIMgr::GetPanel<UIWorldMapPanel>().Base()->Close();
    // The second opening adds no second "sleep off", and a single close is enough to let the sleep
    // mode run again.
    EXPECT_EQ(heard, (std::vector<std::string>{"sleep off", "sleep on"}));
}

TEST_F(Panels, AKeyOpensAndClosesItsPanel) {
    ControlKeySetData& keys = NetClientData::g_ControlKeySetData;
    keys.SetIsPossibleInputKey(true);
    keys.SendKeyDownEvent(eControlKeySet::panel_worldmap, true);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIWorldMapPanel>());
    // The same key again closes the panel that it opened.
    keys.SendKeyDownEvent(eControlKeySet::panel_worldmap, true);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapPanel>());
}

TEST_F(Panels, TheBackKeyClosesTheTopmostAndThenTheMenu) {
    UIMgr::OpenPanel<UIMailPanel>();
    UIMgr::OpenPanel<UIFriendApplicationPanel>();
    // The friend panel was opened last, so it goes first and the mail panel stays.
    EXPECT_TRUE(UIMgr::CloseLastPanel());
    EXPECT_FALSE(UIMgr::isOpenPanel<UIFriendApplicationPanel>());
    UIMgr::GetPanel<UIMailPanel>()->isBlockPrevBtn = true;
    // A panel that blocks the key stays open, and the answer is that the key isn't done with.
    EXPECT_FALSE(UIMgr::CloseLastPanel());
    EXPECT_TRUE(UIMgr::isOpenPanel<UIMailPanel>());
    // A muting panel is passed over, so its block no longer matters. None is left to close, and
    // the port for the HUD is asked.
    UIMgr::GetPanel<UIMailPanel>()->isMutePrevButton = true;
    ports::FoldLatestOnHud.SetFunction([] { return true; });
    EXPECT_TRUE(UIMgr::CloseLastPanel()) << "the menu closed, so nobody asks whether to quit";
}

TEST_F(Panels, TheBackKeyIsOfferedDownToWhatItWouldClose) {
    UIMailPanel& mail = *UIMgr::OpenPanel<UIMailPanel>();
    UIBasePanel& above = *UIMgr::OpenPanel<UIFriendApplicationPanel>().Base();
    mail.takesKey = true;
    // The upper panel neither takes the key nor mutes it, so the offer ends there and the mail
    // panel is never asked.
    EXPECT_FALSE(UIMgr::OfferBackKey()) << "it is the upper one's";
    above.isMutePrevButton = true;
    EXPECT_TRUE(UIMgr::OfferBackKey());
    above.isMutePrevButton = false;
}

TEST_F(Panels, TheDimLiesUnderTheTopmostThatWantsOne) {
    UIMgr::OpenPanel<UIMailPanel>();
    world.Frame();
    ui::InputField note{UIMgr::GetPanel<UIMailPanel>().Base(), "note"};
    screen.SetFocus(&note);
    UIMgr::OpenPanel<UIRuneAllInfoPopup>();
    world.Frame();
    // Opening a popup with a dim takes the focus from the input field beneath it.
    EXPECT_FALSE(note.IsFocused());
    // An empty cover means that nothing lies over the button.
    EXPECT_NE(ui::test::CoverOf(UIMgr::GetPanel<UIMailPanel>()->closeBtn), "");
    auto tapBeside = [&] {
        screen.PointerDown(0, {5, 5});
        screen.PointerUp(0, {5, 5});
    };
    tapBeside();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIRuneAllInfoPopup>()) << "the second of two quick taps closed it at once";
    // Lets the short time pass in which a tap on the new dim doesn't count.
    world.Play(0.4);
    tapBeside();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIRuneAllInfoPopup>()) << "a tap on the dim closes it";
    EXPECT_EQ(ui::test::CoverOf(UIMgr::GetPanel<UIMailPanel>()->closeBtn), "");

    // Two ask: the stronger look counts, and the dim lies under the upper one.
    auto paintsDim = [&] {
        // A missing dim and a hidden one both give an empty look, so the checks needn't tell them
        // apart.
        ui::Node* dim = screen.Find("dim");
        return dim && dim->IsVisible() ? std::string_view(dim->Look()) : std::string_view();
    };
    auto lower = UIMgr::OpenPanel<UIRuneAllInfoPopup>();
    // The type is set on a panel that is already open, so the next line opens it again for the dim
    // to follow.
    UIMgr::OpenPanel<UIFriendApplicationPanel>().Base()->DimmedType = eDimmedType::Gray;
    auto upper = UIMgr::OpenPanel<UIFriendApplicationPanel>();
    // The normal dim wins over the grey one, although the grey one belongs to the upper panel.
    EXPECT_EQ(paintsDim(), ui::look::kDim);
    // The dim lies directly beneath the upper panel: if that is child 4, the dim is child 3.
    EXPECT_EQ(screen.Find("dim")->SiblingIndex() + 1, upper.Base()->SiblingIndex());
    lower.Base()->Close();
    // With the lower panel gone, only the wish for grey is left.
    EXPECT_EQ(paintsDim(), ui::look::kGreyDim);
    upper.Base()->Close();
    EXPECT_EQ(paintsDim(), "");

    // One that vanishes by itself leaves no dim behind either.
    UIMgr::OpenPanel<UIRuneAllInfoPopup>().Base()->Owner()->DestroyNow();
    EXPECT_EQ(ui::test::CoverOf(UIMgr::GetPanel<UIMailPanel>()->closeBtn), "");
}

TEST_F(Panels, WhatLiesBehindTheTopmostIsBlurredWhenItAsks) {
    auto blurs = [&] {
        // Draws the screen anew at each call and counts the commands that blur.
        return std::ranges::count_if(screen.Draw().commands, [](const auto& command) { return command.blur > 0; });
    };
    auto panel = UIMgr::OpenPanel<UIFriendApplicationPanel>();
    EXPECT_EQ(blurs(), 0);
    panel.Base()->m_ShowBlur = true;
    // Opened again, so that the flag set just before is taken up.
    UIMgr::OpenPanel<UIFriendApplicationPanel>();
    EXPECT_EQ(blurs(), 1);
    UIMgr::Close<UIFriendApplicationPanel>();
    EXPECT_EQ(blurs(), 0);
}

TEST_F(Panels, QueuedPopupsTakeTurns) {
    ports::IsInGameActive.SetFunction([] { return true; });
    UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen<UIMailPanel>(1);
    UIMgr::Open_AddPopupPanelReady<UIFriendApplicationPanel>();
    // The second mail replaces the arguments of the first but keeps its place, so it still comes
    // before the friend panel.
    UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen<UIMailPanel>(2);
    UIMgr::PopupPanelReadyInit();
    world.Play(1);
    ASSERT_TRUE(UIMgr::isOpenPanel<UIMailPanel>());
    EXPECT_EQ(UIMgr::GetPanel<UIMailPanel>()->tab, 2) << "one entry, with what came last";
    EXPECT_FALSE(UIMgr::isOpenPanel<UIFriendApplicationPanel>());
    // This also takes the popup out of the queue, which lets the next one have its turn.
    UIMgr::CloseLastPanel();
    world.Play(2);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIFriendApplicationPanel>());
    UIMgr::CloseLastPanel();

    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_InfinityTower;
    UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen<UIMailPanel>(3);
    // In this mode a popup queued by the NotSingleContents call stays shut, even after three
    // seconds.
    world.Play(3);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIMailPanel>());
    // The fixture doesn't clear this port, so the test does.
    ports::IsInGameActive.SetFunction(nullptr);
    NetData::DestroyGameObject();
}

TEST(PanelPaths, EachHasItsOwnRow) {
    std::set<std::pair<ePanelLoadPathType, std::string_view>> paths;
    for (const UIPathBase& row : UIPathRecord::All()) paths.emplace(row.PanelLoadPathType, row.Path);
    // The set drops duplicates, so the sizes match only if no two rows share both load type and
    // path.
    EXPECT_EQ(paths.size(), UIPathRecord::All().size());
    EXPECT_EQ(UIPathRecord::GetUIPathBase("UIGuild_GuildPanel")->PrefabName(), "GuildPanel_Last");
}

}  // namespace
