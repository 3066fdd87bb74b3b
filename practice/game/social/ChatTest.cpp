// What players say, pressed on the real screens: who hears it, and what one does with whoever said something.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/reddot/ReddotMgr.h"
#include "client/settings/ChatFilters.h"
#include "features/social/chat/UIChatPanel.h"
#include "hud/panel/HudPart.h"
#include "platform/display/ScreenInput.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_world.h"
#include "rules/party/MyParty.h"
#include "ui/actions/UseItem.h"
#include "ui/kit/Tabs.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

class UIFriendPanel;

using namespace practice;

namespace {

struct ChatTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        // Tests use the stage and the actor without checking them, so the character has to stand
        // in the world first.
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    platform::ScreenInput keyboard;  // what is typed goes into fields, too
    void PressKey(platform::Key key) {
        // Down and up are pushed separately with a pause after each, so the game gets to see the
        // key held before it is let go.
        for (const auto kind : {platform::InputEvent::Kind::KeyDown, platform::InputEvent::Kind::KeyUp}) {
            platform::Input::Push({.kind = kind, .key = key});
            Wait(0.1);
        }
    }
    // The chat input has to be on the screen already; this doesn't open the window.
    void Say(std::string_view words) {
        Type("chatInput", words);
        PressKey(platform::Key::Return);
    }
    // Somewhere on the screen below that node.
    static bool IsWritten(std::string_view words, const ui::Node* under) {
        // A hidden node ends its whole branch, so text below it doesn't count even if it is
        // visible itself. Null counts as not written, which lets callers ask about a window that
        // may not be open.
        if (!under || !under->IsVisible()) return false;
        if (const auto* text = dynamic_cast<const ui::Text*>(under);
            text && text->Value().find(words) != std::string::npos)
            return true;
        return std::ranges::any_of(under->Children(), [=](const auto& child) { return IsWritten(words, &*child); });
    }
    // Needs the window to be open, unlike IsInWindow, which just says no.
    static UIChatPanel& Window() { return *UIMgr::GetPanel<UIChatPanel>(); }
    static bool IsInWindow(std::string_view words) { return IsWritten(words, UIMgr::GetRaw("UIChatPanel")); }
};

}  // namespace

TEST_F(ChatTest, IsHeardEverywhereAndSilentAfterTooMuch) {
    PressKey(platform::Key::C);
    // Return moves into the field, and from then on C is typed instead of closing the window.
    PressKey(platform::Key::Return);
    EXPECT_TRUE(Window().chat.chatInput.IsFocused());
    PressKey(platform::Key::C);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIChatPanel>()) << "it is a letter now";
    Say("hello");
    EXPECT_FALSE(Window().chat.chatInput.IsFocused()) << "the press that sends doesn't lead back";
    // The window puts the name in brackets before the words. Looking for the bracket too keeps
    // bare words in the input field from counting as a line that was heard.
    EXPECT_TRUE(Comes([] { return IsInWindow("] hello"); }));
    PressKey(platform::Key::C);
    EXPECT_TRUE(Comes([] { return IsWritten(" : hello", CurrentHud()); }));
    PressKey(platform::Key::C);
    EXPECT_TRUE(Comes([] { return IsWritten("hello", UIMgr::GetUIUnitChatListParent()); })) << "over the head";
    const auto isOthers = [](const NetData::ChatData& line) {
        return line->eChattingType == projectvosk_enum::eChattingType::eChattingType_Normal &&
               line->NickName != NetData::GetCharInfoNickName();
    };
    EXPECT_TRUE(Comes([&] { return std::ranges::any_of(NetData::GetChatInfos(true), isOthers); })) << "an answer";
    Wait(6);

    for (const char* words : {"one", "two", "three", "four"}) Say(words);
    EXPECT_TRUE(Comes([] { return IsInWindow("] three"); }));
    // The fourth line in a row brings the silence. "five" comes about 100 seconds later and is
    // still swallowed; "six" comes some 32 seconds after that and is heard, so trying in between
    // doesn't start the silence over.
    Wait(100);
    Say("five");
    // A line that stays away can't be waited for, so it gets two seconds to turn up before the
    // check.
    Wait(2);
    EXPECT_FALSE(IsInWindow("] four") || IsInWindow("] five"));
    Wait(30);
    Say("six");
    EXPECT_TRUE(Comes([] { return IsInWindow("] six"); }));
    Look("chat");
}

TEST_F(ChatTest, OnesOwnWordsFindAPlaceBesideWhatTheHudSays) {
    GiveExp(Me(), 1'000'000);
    // Goes on only when the HUD has something to say, so that both have to find room at the same
    // time.
    ASSERT_TRUE(Comes([] { return IsWritten("Now open", CurrentHud()); })) << "contests, all day long";
    UIMgr::PanelsAllClose();  // the new levels' quests
    PressKey(platform::Key::C);
    Say("hello, whoever waits for company to Crow Wood");
    PressKey(platform::Key::C);
    EXPECT_TRUE(Comes([] { return IsWritten("hello, whoever", UIMgr::GetUIUnitChatListParent()); }));
    Look("own-words");
}

TEST_F(ChatTest, ShowsWhatTheSwitchesLetThrough) {
    UIMgr::OpenPanel<UIChatPanel>();
    Say("hello");
    ASSERT_TRUE(Comes([] { return IsInWindow("] hello"); }));
    Press("settingsBtn");
    Look("chat-filters");
    // Each press turns the switch over. The three presses below leave it off, then on, then off
    // again, and that last state is what the login has to keep.
    const auto press = [] { ui::test::Press(Window().chat.filters.switches[0]); };
    press();
    EXPECT_TRUE(Comes([] { return !IsInWindow("] hello"); }));
    Say("meanwhile");
    Wait(2);
    EXPECT_FALSE(IsInWindow("] meanwhile"));
    press();
    // The line said while the switch was off appears as well: the switch hides lines but doesn't
    // lose them.
    EXPECT_TRUE(Comes([] { return IsInWindow("] hello") && IsInWindow("] meanwhile"); }));
    press();
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_FALSE(ChatFilters::IsOn(eChatToggle::Normal));
}

TEST_F(ChatTest, ALineLeadsToWhoSaidIt) {
    const Neighbour& rowan = *FindNeighbour("Rowan");
    // Stands him beside the player, so that what he says is heard.
    Bring(*StageOf(Me()), rowan, ActorOf(Me())->position);
    Wait();
    UIMgr::OpenPanel<UIChatPanel>();
    // He speaks anew each time, so there is a fresh row to press even after other lines have come.
    // The row must match exactly and its button must be uncovered; until then the null keeps Await
    // looking.
    const auto pressHisLine = [&] {
        practice::Say(*StageOf(Me()), *StageOf(Me())->Find(rowan.id), "Who comes along?");
        ui::test::Press(Await("his line", []() -> ui::Node* {
            for (UIChatSlot* row : Window().chat.chatScroll.GetItemList())
                if (row->chatText.Value() == "[Rowan] Who comes along?" && ui::test::CoverOf(row->lineBtn).empty())
                    return &row->lineBtn;
            return nullptr;
        }));
    };
    pressHisLine();
    Look("chat-menu");
    Press("whisperBtn");
    Say("psst");
    // The player's own whisper carries the player's name, so only Rowan's answer fits.
    const auto isWhispered = [](const NetData::ChatData& line) {
        return line->eChattingType == projectvosk_enum::eChattingType::eChattingType_Whisper &&
               line->NickName == std::string_view("Rowan");
    };
    EXPECT_TRUE(Comes([&] { return std::ranges::any_of(NetData::GetChatInfos(false), isWhispered); }));
    Look("chat-whisper");

    pressHisLine();
    Press("friendBtn");
    // Neighbours think for three seconds before they accept, and only while signed in, so this
    // takes longer than a plain answer. The capitals show that case doesn't matter in names.
    ASSERT_TRUE(Comes([] { return NetData::HaveFriendDataMsgs("ROWAN"); }));
    UIMgr::CloseLastPanel();

    UIMgr::OpenPanel<UIFriendPanel>();
    // Fenja's request, which each new character receives, isn't a friendship yet, so Rowan is the
    // only one counted.
    EXPECT_TRUE(Comes([] { return IsWritten("(1/50)", UIMgr::GetRaw("UIFriendPanel")); }));
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Friend), testing::ElementsAre(rowan.id));
}

TEST_F(ChatTest, KeepsWhatIsBeingWrittenAndSaysItAtAPress) {
    UIMgr::OpenPanel<UIChatPanel>();
    // Tab 1 holds the macros, tab 2 the blocked names, and tab 0 the talk itself.
    Window().pageTab.Select(1);
    auto& field = dynamic_cast<ui::InputField&>(Await("macroInput"));
    const std::string_view words = "Is anybody at the brook?";
    ui::test::Type(field, words);
    // A line that arrives while somebody is typing may refresh the window, and the half-written
    // macro has to survive that.
    UIMgr::AddSystemChatting("Somebody came.", true);
    Wait();
    EXPECT_EQ(field.Value(), words) << "a line mustn't take it away";
    Look("chat-macros");
    Press("sendBtn");  // of the last one that shows: it is saved, then said
    const auto isSaved = [=](const auto& macro) { return macro->Msg == words; };
    ASSERT_TRUE(Comes([&] { return std::ranges::any_of(NetData::GetDicChatMacroInfo(), isSaved); }));
    Wait();
    Press("sendBtn");
    // Back to the talk before looking, because the macro page shows the same words in its own
    // field.
    Window().pageTab.Select(0);
    EXPECT_TRUE(Comes([=] { return IsInWindow(words); }));
    Window().pageTab.Select(2);
    // Has to be the name of a neighbour or of a character, or the server refuses to block it.
    Type("blockInput", "Tilda");
    Press("blockBtn");
    EXPECT_TRUE(Comes([] { return NetData::CheckBlockUserNickName("TILDA"); }));
    Look("chat-blocks");
    Press("deleteBtn");
    EXPECT_TRUE(Comes([] { return !NetData::CheckBlockUserNickName("TILDA"); }));
}

TEST_F(ChatTest, AHornReachesTheWholeWorld) {
    constexpr uint32_t kHorn = 239101;
    DropItem(Me(), kHorn, 3);
    ASSERT_TRUE(Comes([] { return NetData::GetStackableItemCount(kHorn) == 3; }));
    // Using the horn only opens the window. The price is taken when a line is said: three horns
    // become two after the first line and one after the second.
    UILogic::UseStackItem(kHorn, 1, 0);
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIChatPanel>(); }));
    EXPECT_TRUE(Comes([] { return !Window().chat.lock.text.Value().empty(); })) << "from level 3 on";
    Look("chat-world-locked");
    GiveExp(Me(), 5000);
    ASSERT_TRUE(Comes([] { return Window().chat.chatInput.IsVisible(); }));
    // The popup may come at any moment after the new level, so it is closed again on each try
    // until the field can be reached.
    ASSERT_TRUE(Comes([] {
        UIMgr::CloseRaw("UIQuestAcceptPopUp", 0);  // the new level's quests aren't wanted now
        return Reach("chatInput");
    }));
    Look("chat-world");
    Say("Who sees the comet?");
    EXPECT_TRUE(Comes([] { return IsInWindow("Who sees the comet?"); }));
    EXPECT_TRUE(Comes([] { return NetData::GetStackableItemCount(kHorn) == 2; }));
    Type("chatInput", "And who the moon?");
    // Pressing the price asks first, and the yes sends the words that are waiting in the field.
    ui::test::Press(Window().chat.price.costText);
    Look("chat-world-price");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([] { return NetData::GetStackableItemCount(kHorn) == 1; }));
    EXPECT_TRUE(Window().chat.chatInput.IsEmpty());
}

TEST_F(ChatTest, APartyCallsForMembers) {
    UIMgr::OpenPanel<UIChatPanel>();
    // The practice world forms its parties by itself, so the first one has to be waited for.
    ASSERT_TRUE(Comes([this] { return !practice.server->parts.Get<Parties>().all.empty(); }));
    CallForMembers(*practice.server, practice.server->parts.Get<Parties>().all.front());
    Await("joinBtn");
    Look("chat-recruits");
    Press("joinBtn");
    EXPECT_TRUE(Comes([] { return UIPartyManager::hasNormalParty(); }));
}

TEST_F(ChatTest, StaysWhereOneReadsWhileOldLinesDropOut) {
    int said = 0;
    // The numbers run on from call to call, so no two lines are alike and a line can be recognised
    // by its text. The end is fixed beforehand, because said grows in the loop.
    const auto say = [&](int lines) {
        for (const int end = said + lines; said < end; ++said)
            UIMgr::AddSystemChatting("Line " + std::to_string(said), false);
        Wait(0.5);
    };
    const auto first = [] { return Window().chat.chatScroll.GetViewFirstItem()->chatText.Value(); };
    UIMgr::OpenPanel<UIChatPanel>();
    say(NetData::ChatListMaxCnt());
    EXPECT_TRUE(IsInWindow("Line " + std::to_string(said - 1))) << "the newest shows";
    Window().chat.chatScroll.ScrollTo(said * 2 / 3);
    Wait(0.5);
    const std::string read = first();
    say(said / 3);
    EXPECT_EQ(first(), read);
    Look("chat-busy");
    Window().chat.chatScroll.ScrollTo(0);
    Wait(0.5);
    // Doubles what was said so far: 400 lines become 800, of which the last 300 stay. Everything
    // that was in view is gone, and the view has to show some other line instead of an empty row.
    say(said);
    EXPECT_FALSE(first().empty()) << "what was read is gone";
}
