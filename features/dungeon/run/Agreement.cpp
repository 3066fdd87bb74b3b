/*
 * Asks the members of a party whether they will enter a dungeon together, and follows their
 * answers. The server's notices drive it: one opens the panel, others record an answer in a map
 * shared through NetData and raise an event, on which the panel checks the party and redraws.
 * Buttons and timers only send requests, so an answer counts once its notice has arrived. The
 * leader's client starts the run, or cancels for all after a refusal or when too few members are
 * left.
 */
#include "features/dungeon/run/Agreement.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Inventory.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/party/MyParty.h"
#include "rules/texts/IconNames.h"
#include "ui/doors/Restoration.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PopupQueue.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using platform::Format;
using enum projectvosk_enum::eContentsType;
using projectvosk_enum::eServerErrorCode;

static PanelFactory<DungeonRuneEnterAgreementPanel> factory;

namespace {

const ui::LayoutFile layout{"DungeonEnterAgreementSlot", R"(
    size       660x72  plate
    left       12,0    classIcon~medal @44
    topleft    68,10   row 6  leaderIcon~symbol @20  nameText~text.name 192x26
    topleft    68,38   powerText~text.muted 220x24
    topright   112,10  rewardText~text.muted 260x26
    topright   112,38  weightText~text.muted 260x24
    right      12,0    agreeText~text.value 92x30
)"};

// The time to answer, counted on the server's clock from dungeonAgreeOpenTime.
constexpr int kSeconds = 30;
// A member who does nothing agrees after the first; the leader's client waits the second before it
// cancels.
constexpr double kAgreesAfter = 5, kCancelledAfter = 3;

auto& Answers() { return *NetData::dicNotiPartyEnterModeAgreeAck; }
// Has three outcomes: null for no answer yet, otherwise a pointer to yes or no. Testing the
// pointer alone tells only that there is an answer.
const bool* AnswerOf(uint64_t cuid) { return Answers().Find(cuid); }
int CountOf(bool answer) {
    int count = 0;
    for (const auto& [cuid, agrees] : Answers()) count += agrees == answer;
    return count;
}

// Gives 0 for contents other than the tower and for missing rows; ShowTime takes 0 as having no
// floor to name.
uint32_t FloorOf(const PartyEnterModeData& to) {
    const auto* row = to.mode_type == eContentsType_ProofTower ? GetStageTowerInfoByTid(to.tid) : nullptr;
    const auto* stage = row ? GetStageInfoByTid(row->Stage) : nullptr;
    return stage ? stage->StageFloorStep : 0;
}

// The tower's minimum comes from the configuration, that of three dungeon kinds from their own
// row. A missing row or another kind falls back to three.
int LeastMembers(const PartyEnterModeData& to) {
    constexpr int kUsual = 3;
    const auto* dungeon = GetStageDungeonInfoByTid(to.tid);
    switch (to.mode_type) {
        case eContentsType_ProofTower:
            return GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower);
        case eContentsType_Accessory_Dungeon:
        case eContentsType_Rune_Dungeon:
        case eContentsType_Verazidedoru:
            return dungeon ? dungeon->EnterPartyMinCnt : kUsual;
        default:
            return kUsual;
    }
}

std::string RewardText(const PartyEnterModeData& to) {
    const auto line = [](std::string_view title, int64_t left, int64_t most) {
        // A count that is used up is shown in red.
        return Format(left > 0 ? "{0}: {1}/{2}" : "<color=red>{0}: {1}/{2}</color>", title, left, most);
    };
    if (to.mode_type == eContentsType_ProofTower) {
        const auto* row = GetStageTowerInfoByTid(to.tid);
        if (!row) return {};
        const uint32_t floor = FloorOf(to);
        const auto left = CharacterMgr::GetTotalTowerProofRewardInfo(floor);
        // Clear rewards are shown while there are some; at zero the line turns to the join
        // rewards. A negative count is shown as the full limit: with a limit of 3, -1 reads 3/3
        // and 2 reads 2/3.
        if (left.special) {
            const int64_t count = left.special < 0 ? int64_t(row->ClearRewardLimit) : left.special;
            return line(GetLocaleFormatByTid("CommonUI_0657", floor), count, row->ClearRewardLimit);
        }
        return line(GetLocaleFormatByTid("CommonUI_0658", floor), left.join, row->JoinRewardLimit);
    }
    const auto left = UILogic::GetDungeonLimitRewardCntInfo(to.tid, to.sub_tid);
    const bool isDemon = to.mode_type == eContentsType_Verazidedoru;
    return line(GetLocaleByTid(left.isClearReward ? (isDemon ? "CommonUI_0681" : "CommonUI_0653")
                                                  : (isDemon ? "CommonUI_0682" : "CommonUI_0652")),
                left.remaining, left.allowance);
}

// ---- what the server says

// Somebody's level is too low: that is told in words of its own.
template <class Message>
bool IsPassed(const Reply<Message>& reply) {
    // The error is read only after a failed reply.
    if (reply) return true;
    if (reply.error->Code == eServerErrorCode::ContensOpenCondition_Level)
        UIPopUp::SetPopup(GetLocaleByTid("TowerUI_031"), PopUpBtnStyle::OK);
    else
        RecvHandler::ShowErrorMesseage(*reply.error);
    return false;
}

using RecvHandler::On;
// Success needs nothing here, since the panel opens with the server's notice below.
On<ResPartyEnterModeAgree> asked{[](const Reply<ResPartyEnterModeAgree>& reply) { IsPassed(reply); }};
On<NotiPartyEnterModeAgree> question{[](NotiPartyEnterModeAgree& notice) {
    // Nobody may have ended the one before. Who leads forgot it as he asked, and may have answers already.
    if (!UIPartyManager::IsLeader()) UIMgr::DungeonAgreeInitClose();
    if (UIPartyManager::IsInParty())
        UIMgr::Open_AddPopupPanelReady<DungeonRuneEnterAgreementPanel>(
            PartyEnterModeData{notice.mode_type, notice.tid, notice.sub_tid});
}};
On<NotiPartyEnterModeAgreeAck> answered{[](NotiPartyEnterModeAgreeAck& notice) {
    // Stored before the event is raised, because the listening panel reads the map at once.
    Answers().Set(notice.cuid, notice.is_agree);
    Tell(events::NotiPartyEnterModeAgreeAck);
}};
On<NotiPartyEnterModeAgreeCancel> cancelled{[](NotiPartyEnterModeAgreeCancel&) {
    // Has to be asked before the closing below, or the message would not appear.
    if (UIMgr::isOpenPanel<DungeonRuneEnterAgreementPanel>()) UIMgr::Refuse("CommonUI_0683");
    UIMgr::DungeonAgreeInitClose();
}};
// The reply is not looked at: the question ends whether or not the entry succeeded.
On<ResPartyEnterMode> entered{[](const Reply<ResPartyEnterMode>&) { UIMgr::DungeonAgreeInitClose(); }};
// Between two runs this was the question whether to try again.
On<ResPartyEnterModeAgreeCancel> ownCancel{[](const Reply<ResPartyEnterModeAgreeCancel>&) {
    UIMgr::DungeonAgreeInitClose();
    const Stage_InfoTable* stage = GetStageInfoByTid(NetData::m_CurrentStageTid);
    // Inside a dungeon, cancelling means not going on, so the leader also asks to leave. Only
    // stages with a dungeon group or a tower entry do this.
    if (NetData::isDungeonMode() && UIPartyManager::IsLeader() && stage &&
        (stage->UseDungeonGroup || stage->TowerInfoTID))
        MClient::ReqExitPveMode();
}};

}  // namespace

// ---- a member

void DungeonEnterAgreementSlot::Init(const NetData::PartyCharacterData& member, const PartyEnterModeData& to) {
    ClassIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
    const std::string name(GetLocaleByTidByNickName(member.NickName));
    // A server_id of zero leaves the name without a server.
    NameText.SetPlain(member.server_id ? Format("{0} (S{1})", name, uint32_t(member.server_id)) : name);
    LeatherIcon.SetSprite("crown");
    LeatherIcon.SetActive(member.Cuid == UIPartyManager::partyMasterCuid());
    Text_BattlePower.Set(Format("{0} {1:N0}", GetLocaleByTid("CommonUI_0485"), uint64_t(member.combat_power)));
    // Rewards and weight are read from this client's own data, so both stay blank in the rows of
    // other members.
    const bool isMe = member.Cuid == NetData::GetCharInfoCuid();
    RewardCntText.Set(isMe ? RewardText(to) : "");
    // The weight warning starts at 90 percent of the limit.
    constexpr float kHeavy = 0.9f;
    WeightText.Set(isMe && NetData::InventoryWeightRatio() >= kHeavy ? GetLocaleByTid("CommonUI_0662") : "");
    // Null leaves the text blank, so a member who is still thinking differs from one who declined.
    const bool* agrees = AnswerOf(member.Cuid);
    AgreeText.Set(agrees ? GetLocaleByTid(*agrees ? "CommonUI_0269" : "CommonUI_0017") : "");
    AgreeText.OnColorChanger(agrees && *agrees ? 2 : 1);
}

// ---- the question

void DungeonRuneEnterAgreementPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    isLateInitializingClose = isMutePrevButton = true;  // nobody gets around an answer
    Btn_Close.OnClick(ui::Sound::Close, [this] { OnClose(); });
    Btn_Ok.OnClick(ui::Sound::Press, [this] { Answer(true); });
    Btn_Cancel.OnClick(ui::Sound::Close, [this] { Answer(false); });
    Btn_Start.OnClick(ui::Sound::Press, [] { MClient::ReqPartyEnterMode(); });
    Btn_EnterCancel.OnClick(ui::Sound::Close, [this] { CancelAll(); });
    // Members leaving matter as much as answers, as the party may drop below the least number.
    Listen(events::UpdateParty, [this] { Follow(); });
    Listen(events::NotiPartyEnterModeAgreeAck, [this] { Follow(); });
}

// Takes up one question. The panel may still hold flags and timers of an earlier one, so they are
// reset before anything new is scheduled.
void DungeonRuneEnterAgreementPanel::LateInit(const PartyEnterModeData& asked) {
    if (!UIPartyManager::IsInParty()) return UIMgr::DungeonAgreeInitClose();
    if (UIBasePanel* death = UIMgr::GetPanel<UIDeathPanel>().Base()) death->SetAsLastSibling();
    to = NetClientData::partyEnterModeData = asked;
    floor = FloorOf(to);
    least = LeastMembers(to);
    isRejected = isAnswering = false;
    // Taken from the local clock, apart from the server time of the countdown; ShowTime uses it to
    // give up when the server stays silent.
    openedAt = platform::Clock::Time();
    // Set only while it is empty, so opening the panel again during the same question does not
    // restart the countdown.
    if (*NetData::dungeonAgreeOpenTime == platform::DateTime()) NetData::dungeonAgreeOpenTime = ServerTime::Now();
    for (const char* timer : {"Agree", "Cancel", "Time"}) StopRoutine(timer);  // of the question before
    // The leader is left out and has to answer by hand.
    if (!UIPartyManager::IsLeader() && !AnswerOf(NetData::GetCharInfoCuid()))
        After(kAgreesAfter, "Agree", [this] { Answer(true); });
    // Five times a second, so that the shown seconds lag little behind the clock.
    Every(0, 0.2, "Time", [this] { ShowTime(); });
    Follow();
}

void DungeonRuneEnterAgreementPanel::Refresh() {
    auto members = UIPartyManager::GetPartyMember();
    // Puts the leader first and keeps the others in their order.
    std::ranges::stable_partition(members,
                                  [](const auto& each) { return each->Cuid == UIPartyManager::partyMasterCuid(); });
    const int count = int(members.size()), agreed = CountOf(true);
    text_title_cnt.Set(Format("{0}/{1}", agreed, count));
    MemberLIst.SetScrollItems(
        count, [this, members](int at, DungeonEnterAgreementSlot& slot) { slot.Init(*members[size_t(at)], to); },
        false);
    // The pointer becomes a bool here, so this is true after a refusal as well.
    const bool hasAnswered = AnswerOf(NetData::GetCharInfoCuid()), isLeader = UIPartyManager::IsLeader();
    Btn_Ok.SetInteractable(!hasAnswered && !isAnswering && !isRejected);
    Btn_Cancel.SetInteractable(!hasAnswered && !isAnswering && !isRejected);
    Btn_Start.SetActive(isLeader);
    Btn_EnterCancel.SetActive(isLeader);
    // Needs more than half of the party and no refusal; members yet to answer do not block it. Of
    // four members three have to agree (4 / 2 = 2), of five also three.
    Btn_Start.SetInteractable(!isRejected && count >= least && !CountOf(false) && agreed > count / 2);
}

// Whoever leads ends it a moment after somebody declined, so that all see who it was.
void DungeonRuneEnterAgreementPanel::Follow() {
    if (!UIPartyManager::IsInParty()) return UIMgr::DungeonAgreeInitClose();
    // isRejected lets the cancel be scheduled only once, though this runs again with each answer
    // or change of the party.
    if (UIPartyManager::IsLeader() && !isRejected && (CountOf(false) || UIPartyManager::GetMemberCount() < least)) {
        isRejected = true;
        After(kCancelledAfter, "Cancel", [this] { CancelAll(); });
    }
    Refresh();
}

void DungeonRuneEnterAgreementPanel::ShowTime() {
    const double asked = (ServerTime::Now() - *NetData::dungeonAgreeOpenTime).TotalSeconds();
    // Limited while still a double, since a huge span would not fit an int. After 12.7 seconds 18
    // are left; from 31 seconds on it is -1, which counts as run out.
    const int left = kSeconds - int(std::min<double>(asked, kSeconds + 1));  // long ago: none was asked
    const bool hasAnswered = AnswerOf(NetData::GetCharInfoCuid());
    // The server takes no answer any more: it has no such question, or the end of it got lost.
    constexpr double kGrace = 3;
    // Three seconds past the time, by the local clock, the panel closes without an answer; the
    // leader cancels for all first.
    if (!hasAnswered && platform::Clock::Time() > openedAt + kSeconds + kGrace) {
        if (UIPartyManager::IsLeader()) CancelAll();
        return UIMgr::DungeonAgreeInitClose();
    }
    // Silence to the end is a no. This mostly concerns the leader, as the others agree by
    // themselves much earlier. isAnswering keeps the following ticks from sending it again while
    // the reply is due.
    if (left < 0 && !hasAnswered && !isAnswering && !isRejected) Answer(false);
    // The countdown disappears once nothing is left to wait for: time is up, somebody declined or
    // all have answered.
    const bool isOver =
        left < 0 || isRejected || CountOf(false) || int(Answers().Count()) >= UIPartyManager::GetMemberCount();
    if (isOver)
        InfoText.Set("");
    else if (hasAnswered)
        InfoText.Set(GetLocaleFormatByTid("CommonUI_1642", left));
    else if (floor)
        InfoText.Set(Format("{0} ({1})", GetLocaleFormatByTid("PartyUI_030", floor),
                            GetLocaleFormatByTid("CommonUI_0259", left)));
    else
        InfoText.Set(GetLocaleFormatByTid("CommonUI_1641", left));
}

// Sends this player's answer at most once at a time. It is not recorded here: the map changes with
// the server's notice, and until the reply isAnswering keeps the buttons off.
void DungeonRuneEnterAgreementPanel::Answer(bool agrees) {
    if (isAnswering || isRejected || AnswerOf(NetData::GetCharInfoCuid())) return;
    // Otherwise the automatic yes could follow a no whose notice is still on its way.
    StopRoutine("Agree");
    isAnswering = true;
    Refresh();
    MClient::ReqPartyEnterModeAgreeAck(agrees, {this, [this](const auto&) {
                                                    isAnswering = false;
                                                    Refresh();
                                                }});
}
void DungeonRuneEnterAgreementPanel::CancelAll() {
    // Cancelling by hand must not be followed by the scheduled cancel. The panel stays open here
    // and is closed by the handlers of the server's reply or notice.
    StopRoutine("Cancel");
    MClient::ReqPartyEnterModeAgreeCancel();
}
bool DungeonRuneEnterAgreementPanel::OnBackKey() {
    OnClose();
    return true;
}
void DungeonRuneEnterAgreementPanel::OnClose() {
    // Closing is refused while this player owes an answer and nobody has declined. After that the
    // leader's closing cancels for all, whereas another member closes only their own window and
    // the question goes on.
    if (!CountOf(false) && !AnswerOf(NetData::GetCharInfoCuid())) return UIMgr::Say("CommonUI_1640");
    if (UIPartyManager::IsLeader()) return CancelAll();
    UIMgr::DeletePopupPanelReady(GetPathBaseInfo());  // or it would come again
    Close();
}
