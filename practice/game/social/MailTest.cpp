// Mail from the game and notes between players, pressed on the real screens.
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/social/Mail.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Ports.h"
#include "features/social/mail/Letters.h"
#include "features/social/mail/UIMailPopupWrite.h"
#include "platform/time/Clock.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Mails.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIMgr.h"

class UIMailPanel;

using namespace practice;

namespace {

// Works on two sides at once: Mine() is the character as the practice server keeps it, NetData is
// what the client has been told. Most tests compare the two, so a change made straight in Mine()
// stays unseen by the client until a notice or a login carries it over.
struct MailTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    void OpenTab(MailTab tab) {
        Wait();
        // The tab's index is the enum's own number, so the order of MailTab has to match the order
        // of the tabs on screen. The cast to a reference throws if the node is no Tabs.
        dynamic_cast<ui::Tabs&>(Await("mailTab")).Select(int(tab));
    }
    // Another player's, or a neighbour's.
    uint64_t Bring(int64_t after) {
        // Copies the first note the server holds, so the list must not be empty. The copy gets its
        // own serial and a CreateDT shifted by `after` milliseconds, is stored, and is then sent
        // as a notice. Returning only once NetData knows the serial lets a test go on with the
        // screens at once.
        projectvosk_messages::NotiNote notice;
        notice.note_info = protocol::Shared<razevazurov_urediv::NoteInfo>(
            new razevazurov_urediv::NoteInfo(*Mine().state.listNoteInfo[0]));
        const uint64_t gsn = practice.server->accounts.NewSerial();
        notice.note_info->Gsn = gsn;
        // The note copied from may be locked, and a locked copy would outlive deleteAllBtn.
        notice.note_info->LockType = 0;
        notice.note_info->CreateDT = notice.note_info->CreateDT + after;
        Mine().state.listNoteInfo.push_back(notice.note_info);
        Me().Send(notice);
        EXPECT_TRUE(Comes([=] { return NetData::GetNoteData(gsn); }));
        Wait();
        return gsn;
    }
    void Write(std::string_view to, std::string_view title, std::string_view text) {
        Type("recipientInput", to);
        Type("subjectInput", title);
        Type("bodyInput", text);
    }
    static constexpr uint32_t kGold = 2, kPotion = 220101, kSword = 101002, kRune = 501001;
};

}  // namespace

TEST_F(MailTest, BringsPotionsASwordAndARune) {
    for (const uint32_t tid : {kSword, kRune}) SendMail(Me(), {.mail = 1, .item = tid});
    const uint64_t potions = NetData::GetStackableItemCount(kPotion);
    // Counted after SendMail, which already puts the rune among the owned ones, marked as lying in
    // the mail. Taking it changes its position and not the number, so the size has to stay the
    // same.
    const size_t runes = Mine().state.listRuneInfo.size();
    Press("menuListBtn");
    Press("mailBtn");
    Await("receiveAllBtn");
    Look("mail");
    Press("receiveAllBtn");
    // The two letters sent above hold a sword and a rune; the 30 potions come from the welcome
    // letter that a new character gets.
    EXPECT_TRUE(Comes([=] { return NetData::GetStackableItemCount(kPotion) == potions + 30; }));
    const auto isSword = [](const auto& item) { return item->Tid == kSword; };
    EXPECT_TRUE(std::ranges::any_of(NetData::GetEquipmentInfos(), isSword));
    EXPECT_EQ(Mine().state.listRuneInfo.size(), runes);
    EXPECT_TRUE(Comes([] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Mail).empty(); }));
    Look("mail-taken");
}

TEST_F(MailTest, IsTakenOnceWhateverGoesWrong) {
    ForEachFault({"res_RecvMail"}, [this] {
        SendMail(Me(), {.mail = 1, .item = kPotion, .count = 7});
        // A reference to the server's live list, so the condition below sees it become empty.
        const auto& waiting = Mine().state.listUnitMailInfo;
        uint64_t expected = CountOf(Mine(), kPotion);
        // Everything in the character's letters is counted as potions. With the welcome letter
        // still waiting, that is what is owned + 30 + 7; in a later round just the 7 are added.
        for (const auto& mail : waiting) expected += mail->ContentsCnt;
        double next = 0;
        EXPECT_TRUE(Comes([&] {
            // Tries again at most once a second, as a player would, since the answer may be lost
            // or the screen thrown back to the start. The panel is reopened whenever the menu can
            // be reached.
            if (platform::Clock::Time() >= next) {
                next = platform::Clock::Time() + 1;
                if (Reach("menuListBtn")) UIMgr::OpenPanel<UIMailPanel>();
                if (ui::Node* button = Reach("receiveAllBtn")) ui::test::Press(*button);
            }
            return waiting.empty() && NetData::GetStackableItemCount(kPotion) == expected && Reach("mailTab");
        }));
        // The loop compared the client's number; this one is the server's, where a letter paid out
        // twice would show as a surplus.
        EXPECT_EQ(CountOf(Mine(), kPotion), expected);
    });
}

TEST_F(MailTest, ANoteCostsIsAnsweredAndStaysWhenItIsLocked) {
    UIMgr::OpenPanel<UIMailPanel>();
    OpenTab(MailTab::PERSONAL_MSG);
    Press("writeBtn");
    Write("Rowan", "The brook", "Are you there this evening?");
    Look("note-write");
    const uint64_t gold = NetData::GetStackableItemCount(kGold);
    practice.server->game.faults.Misbehave("res_SendNote", Fault::Fail);
    Press("sendBtn");
    Wait(3);
    // A failed answer must leave the popup open with the words in it, so that the next press can
    // send them unchanged.
    EXPECT_EQ(dynamic_cast<ui::InputField&>(Await("bodyInput")).Value(), "Are you there this evening?");
    Press("sendBtn");
    Press("onBtnComp");
    // sendBtn was pressed twice, but the failed try is neither paid nor counted: 20 less, and one
    // note for today.
    EXPECT_EQ(NetData::GetStackableItemCount(kGold), gold - 20);
    EXPECT_EQ(NetData::GetNoteLimitData().TodaySendCnt, 1u);
    dynamic_cast<ui::Tabs&>(Await("kindTab")).Select(1);
    Wait(2);
    Look("note-write-guild");
    // Waits for the neighbour's "Thank you", which is delivered some time after the note was sent.
    ASSERT_TRUE(Comes([] { return NetData::GetNoteInfos().size() == 1; }));
    UIMgr::CloseLastPanel();

    Press("lockBtn");
    Press("onBtnComp");
    const uint64_t locked = NetData::GetNoteInfos()[0]->Gsn;
    // Beside the locked note there is now an unlocked copy, so deleting all has one to remove and
    // one to leave.
    Bring(1000);
    Look("notes");
    Press("deleteAllBtn");
    Press("twoBtnYesComp");
    Press("onBtnComp");
    ASSERT_EQ(NetData::GetNoteInfos().size(), 1u);
    EXPECT_EQ(uint64_t(NetData::GetNoteInfos()[0]->Gsn), locked);

    Press("rowBtn");
    Await("answerBtn");
    Look("note-read");
    Press("answerBtn");
    // The subject is built from the title of the note being answered, here the neighbour's "Thank
    // you".
    EXPECT_EQ(dynamic_cast<ui::InputField&>(Await("subjectInput")).Value(), "re : [Thank you]");
    for (int i = 0; i < 2; ++i) UIMgr::CloseLastPanel();

    // Another comes while the question is open: the one that was pressed goes.
    Press("lockBtn");
    Press("onBtnComp");
    // The note has been locked since the first lockBtn, and the press just made unlocks it.
    // Without that the server would refuse the deletion with Note_Locked.
    Press("deleteBtn");
    const uint64_t later = Bring(2000);
    Press("twoBtnYesComp");
    ASSERT_TRUE(Comes([] { return NetData::GetNoteInfos().size() == 1; }));
    EXPECT_EQ(uint64_t(NetData::GetNoteInfos()[0]->Gsn), later);
}

TEST_F(MailTest, NotesCountUntilTheGamesDayEnds) {
    auto& limits = Mine().state.NoteLimitInfo.Ensure();
    // Ten notes are already counted under today's date. Coming back a quarter of a day later
    // crosses the daily reset, so the next note makes the count 1; without the reset it would be
    // 11, or the note would be refused.
    limits.TodaySendCnt = 10;
    limits.LastUpdateDT = Accounts::Now();  // soon after midnight
    practice.server->accounts.MarkChanged();
    ComeBackAfter(0.25);
    UIMgr::OpenPanel<UIMailPopupWrite>(NoteDraft{MailTab::PERSONAL_MSG, "Rowan", "The brook"});
    Type("bodyInput", "Are you there this morning?");
    Press("sendBtn");
    Press("onBtnComp");
    EXPECT_EQ(Mine().state.NoteLimitInfo->TodaySendCnt, 1u);
}

TEST_F(MailTest, WhatHasExpiredIsForgotten) {
    constexpr int64_t kTwoWeeks = 14 * 86'400'000ll;
    for (int i = 0; i < 10; ++i) {
        auto& note = protocol::Add(Mine().state.listNoteInfo);
        note.Gsn = practice.server->accounts.NewSerial();
        note.msg_type = projectvosk_enum::eNoteType::NoteType_Character;
        note.LockType = 1;
        // The end of day 14 lies between the two returns: on day 13 all ten notes are there, after
        // the second return none. Being locked guards a note against deletion, not against its
        // expiry.
        note.ExpireDT = Accounts::Now() + kTwoWeeks;
    }
    // Taken before the letter is sent, because SendMail creates the sword right away. Equal
    // numbers at the end show that it vanished with its letter.
    const size_t swords = Mine().state.EquipmentInfos.size();
    SendMail(Me(), {.mail = 1, .item = kSword});
    ComeBackAfter(13);
    EXPECT_EQ(Letters::LockedNotes(MailTab::PERSONAL_MSG), 10);
    ComeBackAfter(18);
    EXPECT_EQ(Letters::LockedNotes(MailTab::PERSONAL_MSG), 0);
    EXPECT_TRUE(Mine().state.listNoteInfo.empty() && Mine().state.listUnitMailInfo.empty());
    EXPECT_EQ(Mine().state.EquipmentInfos.size(), swords);
}

TEST_F(MailTest, BegunWordsStayUntilOneDropsThem) {
    const auto open = [](const char* recipient) {
        UIMgr::OpenPanel<UIMailPopupWrite>(NoteDraft{MailTab::PERSONAL_MSG, recipient, {}});
    };
    const auto recipient = [this] { return dynamic_cast<ui::InputField&>(Await("recipientInput")).Value(); };
    // A draft without typed words gives way to the next one unasked. Once the body has text, an
    // empty recipient brings the begun note back, and another name raises a question: no keeps
    // Hedda, yes starts anew with Rowan.
    open("Rowan");
    open("Hedda");
    EXPECT_EQ(recipient(), "Hedda") << "nothing was written yet";
    Type("bodyInput", "Meet me at the mill.");
    open("");
    EXPECT_EQ(recipient(), "Hedda");
    open("Rowan");
    Press("twoBtnNoComp");
    EXPECT_EQ(recipient(), "Hedda");
    open("Rowan");
    Press("twoBtnYesComp");
    EXPECT_EQ(recipient(), "Rowan");
}

TEST_F(MailTest, ANoteIsPaidOnceWhateverGoesWrong) {
    ForEachFault({"res_SendNote"}, [this] {
        // Each fault costs at least one note, so the daily count is cleared to keep the rounds
        // from running into the limit.
        Mine().state.NoteLimitInfo.Ensure().TodaySendCnt = 0;
        const uint64_t gold = CountOf(Mine(), kGold);
        // Settled means that the server has taken gold, the client shows the same sum, and the
        // game is running again after whatever the fault did.
        const auto isSettled = [&] {
            return CountOf(Mine(), kGold) < gold && NetData::GetStackableItemCount(kGold) == CountOf(Mine(), kGold) &&
                   ports::IsInGameActive();
        };
        double next = 0;
        EXPECT_TRUE(Comes([&] {
            if (isSettled()) return true;
            if (platform::Clock::Time() < next) return false;
            next = platform::Clock::Time() + 1;
            // Whatever message is open is confirmed first, since it lies in front of the other
            // buttons. The comma presses it and then returns false, leaving the rest to the next
            // try.
            if (ui::Node* button = Reach("onBtnComp")) return ui::test::Press(*button), false;
            if (!Reach("bodyInput") && Reach("menuListBtn"))
                UIMgr::OpenPanel<UIMailPopupWrite>(NoteDraft{MailTab::PERSONAL_MSG, "Rowan", "The brook"});
            if (!Reach("bodyInput") || !Reach("sendBtn")) return false;
            Type("bodyInput", "Are you there?");
            Press("sendBtn");
            return false;
        }));
        // A repeated try may send a second note, so 20 or 40 less both pass, while 30 would mean a
        // price taken in part.
        EXPECT_EQ((gold - CountOf(Mine(), kGold)) % 20, 0u);
        // A popup left open would carry its text into the next fault's round.
        UIMgr::PanelsAllClose();
    });
}
