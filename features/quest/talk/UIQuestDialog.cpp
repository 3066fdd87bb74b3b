/*
 * Plays the pages of a talk, letter by letter with sound, and then passes on to what follows it.
 * LateInit picks the quest and pages and starts the Talk routine; clicks only set isTapped, which
 * Talk reads to complete a page or turn it. The last page and the skip button both lead to End,
 * which closes the panel and goes on to a reward, a tutorial or the TutorialEnded event. Close
 * stops the routine, so no page is typed into a closed panel.
 */
#include "features/quest/talk/UIQuestDialog.h"

#include "client/settings/KeyPorts.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_DirectTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/QuestActions.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PopupQueue.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;
using platform::Clock;

namespace {

constexpr uint32_t kTyping = 1, kVoice = 2, kVoiceChannel = 400;
constexpr double kLetterDelay = 0.03, kLineDelay = 0.2;

const ui::LayoutFile layout{"UIQuestDialog", R"(
    bottom  0,40  talk
)"};
const ui::LayoutFile talkLayout{"UIQuestDialog.talk", R"(
    size          880x190  frame.dialog
    left          18,0     ActorImage 150x154
    top-left      190,18   ActorNameText~text.thing 480x28
    top-left      190,54   ActorTalkText 650x84
    bottom-right  10,66    ArrowObj=chevron-double-right@28
    top-right     16,14    SkipButton 110x36
)"};

PanelFactory<UIQuestDialog> factory;

const platform::Bind binds[] = {{ports::SkipTalk, [] {
                                     if (UIQuestDialog* talk = UIMgr::GetPanel<UIQuestDialog>()) talk->OnClickScreen();
                                 }}};

// All of it is laid out from the start, so that no word jumps to the next line while it appears.
std::string Typed(std::string_view text, size_t shown) {
    // The rest of the text follows in a fully transparent colour. With 3 of "Hello" shown, "Hel"
    // is visible and "lo" takes up its space unseen.
    return std::string(text.substr(0, shown)) + "<color=#00000000>" + std::string(text.substr(shown)) + "</color>";
}
// Finds the end of the UTF-8 character at from by passing over continuation bytes, which have the
// form 10xxxxxx. A letter of three bytes at 0 gives 3, so Typed never cuts one in half. It moves
// on by at least one byte, and from must lie inside the text.
size_t LetterEnd(std::string_view text, size_t from) {
    do ++from;
    while (from < text.size() && (text[from] & 0xC0) == 0x80);
    return from;
}

// A quick reader is done before the server has heard of the talk.
Routine TakeReward(uint32_t questTid) {
    // Waits up to five seconds, a frame at a time, for the person to talk to to change. With
    // nobody to talk to, whom is 0 and there is no wait.
    const uint32_t whom = UIQuestHelper::GetCurrentQuestTalkNpcInfo(questTid);
    for (const double late = Clock::Time() + 5; whom && Clock::Time() < late;) {
        if (UIQuestHelper::GetCurrentQuestTalkNpcInfo(questTid) != whom) break;
        co_await platform::NextFrame();
    }
    // Looked up after the wait, since the state may have changed meanwhile. A quest that still
    // isn't ready ends this without a message.
    if (UIQuestHelper::GetQuestState(questTid) != eQuestState::RewardReady) co_return;
    // End has closed the dialog by now, so the callback is tied to TutorialMgr instead of the
    // panel.
    UIQuestHelper::OnShowQuestRewardPanel(questTid, {TutorialMgr::instance(), [](bool isTaken) {
                                                         if (!isTaken) UIMgr::Refuse("CommonUI_1127");
                                                     }});
}

}  // namespace

void UIQuestDialog::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Transparent;
    isMutePrevButton = isLateInitializingClose = true;
    OnDimClick([this] { OnClickScreen(); });
    ActorTalkText.SetWrap(true);
    ActorTalkText.SetAlign(ui::Along::Left, ui::Down::Top);
    talk.SetCatchesPointer(true);
    talk.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { OnClickScreen(); });
    SkipButton.SetRole(Role::Secondary);
    SkipButton.OnClick(ui::Sound::Press, [this] { End(); });
}

void UIQuestDialog::LateInit(uint32_t questTid, uint32_t pageGroup, eQuestDialogOpenType type) {
    openType = type;
    hasEnded = false;
    quest = GetQuestInfo(questTid);
    // The first greeting belongs to no quest and takes its pages from the configuration, whatever
    // was passed in. That is why a missing quest is accepted for this type alone.
    if (type == eQuestDialogOpenType::TalkFirstConnect) pageGroup = ConfigNumber(config::FirstTalk);
    if ((!quest && type != eQuestDialogOpenType::TalkFirstConnect) || GetQuestDirectList(pageGroup).empty())
        return Close();
    StopRoutine("Talk");
    Run(Talk(pageGroup), "Talk");
}

void UIQuestDialog::OnClickScreen() {
    // Taps in the first 0.3 seconds after Talk starts are dropped, so a click meant for something
    // else doesn't complete the first page.
    if (Clock::Time() >= tapsCountFrom) isTapped = true;
}

Routine UIQuestDialog::Talk(uint32_t pageGroup) {
    const platform::Pattern silent(GetConfigValue3ByCountryType(config::SilentLetters));
    tapsCountFrom = Clock::Time() + 0.3;
    for (const Quest_DirectTable* page : GetQuestDirectList(pageGroup)) {
        ArrowObj.SetActive(false);
        ActorImage.SetActive(!page->PortraitFile.empty() && page->PortraitFile != "0");
        ActorImage.SetSprite(page->PortraitFile);
        ActorNameText.Set(GetLocaleByTid(page->Name));
        const std::string text(GetLocaleByTid(page->Speech));
        double delay = kLetterDelay, lineDelay = kLineDelay;
        if (page->SoundType == kVoice) {
            SoundMgr::instance()->PlayAudio(page->Sound, false);
            if (page->LocalePlayTime) {  // it is typed as long as the voice speaks
                // A line's last letter waits kLine times as long as another, 0.2 / 0.03 or about
                // 6.67. For "abc\nde", 6 characters in 2 lines, there are 6 + 1 - 4 = 3 ordinary
                // letters and 2 last ones, together 16.33 delays. A voice of 4.9 seconds gives a
                // delay of 0.3 and a line delay of 2. The max keeps texts with empty lines from
                // counting below zero.
                constexpr double kLine = kLineDelay / kLetterDelay;
                const auto lines = double(std::ranges::count(text, '\n') + 1);
                delay =
                    page->LocalePlayTime / (kLine * lines + std::max(0., platform::TextLength(text) + 1 - 2 * lines));
                lineDelay = delay * kLine;
            }
        }
        isTapped = false;
        for (size_t shown = 0; shown < text.size() && !isTapped;) {
            const size_t from = std::exchange(shown, LetterEnd(text, shown));
            // A line break brings no pause or sound of its own, because the letter before it has
            // already waited lineDelay.
            if (text[from] == '\n') continue;
            ActorTalkText.Set(Typed(text, shown));
            if (page->SoundType == kTyping && !silent.Matches(std::string_view(text).substr(from, shown - from)))
                SoundMgr::instance()->PlayAudio(page->Sound);
            co_await platform::Seconds(shown == text.size() || text[shown] == '\n' ? lineDelay : delay);
        }
        ActorTalkText.Set(text);
        ArrowObj.SetActive(true);
        // The tap that completed the typing is used up here, so it doesn't turn the page as well.
        // One made during the half second that follows is kept and turns the page when that is
        // over.
        isTapped = false;
        co_await platform::Seconds(0.5);  // it stands for a moment, however fast one taps
        while (!isTapped) co_await platform::NextFrame();
    }
    End();
}

// Once: whoever skips the talk has ended it.
void UIQuestDialog::End() {
    if (std::exchange(hasEnded, true)) return;
    const uint32_t questTid = quest ? quest->TID : 0;
    // The first greeting takes its tutorial from the configuration, a talk before a tutorial takes
    // the one linked to its quest, and others have none, which is 0.
    const uint32_t tutorial = openType == eQuestDialogOpenType::TalkFirstConnect ? ConfigNumber(config::FirstTutorial)
                              : openType == eQuestDialogOpenType::TalkNextTutorialStart ? quest->LinkTutorial
                                                                                        : 0;
    Close();
    if (tutorial) TutorialMgr::instance()->StartTutorial(tutorial);
    // A normal talk goes on to its reward in a routine of its own, which doesn't depend on the
    // closed panel. After the other types, TutorialEnded is sent at once if no tutorial is
    // running. QuestOffers listens for it to mark the character as greeted and to forget the
    // lesson, so without it the greeting would come again.
    if (openType == eQuestDialogOpenType::TalkNormal)
        platform::Routines::Start(TakeReward(questTid));
    else if (!TutorialMgr::instance()->IsActive())
        EventListner::TriggerEvent(events::TutorialEnded);  // there is none
}

void UIQuestDialog::Close(float delayTime) {
    StopRoutine("Talk");
    // Takes the dialog out of the popup queue as well, in whatever way it was closed.
    UIMgr::DeletePopupPanelReady(GetPathBaseInfo());
    UIBasePanel::Close(delayTime);
}
void UIQuestDialog::OnPanelDisable() {
    // A voice may be longer than the player stays, so it is cut off when the panel goes away.
    SoundMgr::instance()->OnStop(kVoiceChannel);
    UIBasePanel::OnPanelDisable();
}
