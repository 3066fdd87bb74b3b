/*
 * Checks on the client what a party button asks for, then sends the request, puts a question or
 * shows why not. Goals are rows of the party table, found by content and difficulty: GoalOf picks
 * one for a new party, IsMeantFor compares the present party's with the content, and Enter ends
 * the path. Answers come later than the click, so their callbacks carry copies of what they need.
 */
#include "ui/actions/PartyActions.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Chat.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Party.h"
#include "client/requests/Ports.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Text.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "ui/actions/SocialActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Social.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Bound;

namespace {

void Ask(std::string_view question, Bound<void()> yes) {
    UIPopUp::SetPopup(question, PopUpBtnStyle::YESNO, std::move(yes));
}
template <class F>
Bound<void()> Then(F action) {  // whatever panel asked
    // Bound to the alarm service and not to the panel that asked, so the answer doesn't depend on
    // that panel still being open.
    return {TimeEventAlarm::instance(), std::move(action)};
}

// The goal that fits a content; 0: none does.
uint32_t GoalOf(const UIPartyManager::Entry& entry) {
    // One goal serves every floor of the tower, kept under difficulty 0.
    if (entry.type == eContentsType::TowerOfProof)
        return GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t(entry.type), 0);
    const auto* step = GetStageDungeonSubInfoByTid(entry.subTid);
    const auto* stage = step ? GetStageInfoByTid(step->DungeonStage) : nullptr;
    if (!stage) return 0;
    // Several dungeons may share a content and its difficulties.
    const PartyTable* own = GetPartyInfoByTid(entry.subTid);
    // A party row numbered like the sub-dungeon is taken only if both its goal and its level
    // agree; otherwise the search by those two decides.
    if (own && own->PartyObjective == uint32_t(entry.type) && own->DifficultyLevel == stage->StageFloorStep)
        return own->TID;
    return GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t(entry.type), stage->StageFloorStep);
}

// Whether the party was founded for this content; none where the tables don't know.
std::optional<bool> IsMeantFor(const UIPartyManager::Entry& entry) {
    const PartyTable* party = UIPartyManager::GetPartyTableData();
    if (!party) return {};
    if (entry.type == eContentsType::TowerOfProof) return party->PartyObjective == uint32_t(entry.type);
    const uint32_t own = GetPartyTableTidByPartyObjectiveNDifficultyLv(party->PartyObjective, party->DifficultyLevel);
    if (entry.type == eContentsType::RuneDungeon &&
        CheckRunePartyTableByPartyObjectiveNDifficultyLv(party->PartyObjective, party->DifficultyLevel, entry.subTid))
        return true;
    // Apart from the two bosses, the party's goal is compared with the sub-dungeon by number, so
    // both tables must number them alike.
    if (entry.type != eContentsType::GoblinScout && entry.type != eContentsType::Verazidedoru)
        return own == entry.subTid;
    // For a boss subTid is a stage, whose floor step first leads to the goal wanted. Without such
    // a goal the result is empty rather than false, and the button then does nothing.
    const auto* stage = GetStageInfoByTid(entry.subTid);
    const uint32_t wanted =
        stage ? GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t(entry.type), stage->StageFloorStep) : 0;
    return wanted ? std::optional(wanted == own) : std::nullopt;
}

// The tower has its floor chosen in a popup first; other contents go on to PartyEnterModeAgree at
// once.
void Enter(const UIPartyManager::Entry& entry) {
    if (entry.type == eContentsType::TowerOfProof)
        UIMgr::OpenPanel<UIProveFloorSelectPopup>(entry.orderValue);
    else
        UILogic::PartyEnterModeAgree(projectvosk_enum::eContentsType(entry.type), entry.dungeonTid, entry.subTid);
}

void FoundGeneralParty() {
    constexpr uint32_t kGeneral = 100;
    constexpr int32_t kHighest = 99;
    const auto* opens = GetContentsOpenInfoByContentsType(eContentsType::Party);
    // The row for goal 0 and difficulty 0, or 100 if the table has none. The lowest level comes
    // from the row that opens parties, or is 1 without it; the highest is 99.
    const uint32_t goal = GetPartyTableTidByPartyObjectiveNDifficultyLv(0, 0);
    MClient::OnReqCreateParty(goal ? goal : kGeneral, opens ? int32_t(opens->OpenCoditionValue) : 1, kHighest, false,
                              {TimeEventAlarm::instance(), [](const auto& reply) {
                                   if (reply)
                                       UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid("CommonUI_1224"),
                                                               eMsgPriority::Immediately);
                               }});
}

}  // namespace

void UIPartyManager::OnClickBtn_Entry(const Entry& entry) {
    // Each test ends the click, so the first obstacle is the one told: raid party, no party, not
    // the leader, too few members, another goal.
    if (NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
    if (!hasNormalParty())
        return Ask(GetLocaleByTid("CommonUI_1226"), Then([entry] {
                       // The entry is captured by value, since the answer comes after this call is
                       // over; the goal is sought only on a yes.
                       if (const uint32_t goal = GoalOf(entry))
                           UIMgr::OpenPanel<UIPartyMakePopup>(goal);
                       else
                           UIMgr::Refuse(said::NotAtTheMoment);
                   }));
    if (!IsLeader()) {
        UIPopUp::SetPopup(GetLocaleByTid("TowerUI_029"), PopUpBtnStyle::OK);
        return;
    }
    // With a minimum of 3, a party of 2 gets the question and one of 3 goes on. A yes opens the
    // party's window and doesn't enter.
    if (GetMemberCount() < entry.partyMinCnt)
        return Ask(GetLocaleFormatByTid("CommonUI_1225", entry.partyMinCnt),
                   Then([] { UIMgr::OpenPanel<UIPartyInfoPopupPanel>(); }));
    const auto isMeant = IsMeantFor(entry);
    // Unknown isn't the same as no: without rows to compare, no question is put either.
    if (!isMeant) return;
    if (*isMeant) return Enter(entry);
    Ask(GetLocaleByTid("TowerUI_032"), Then([entry] { Enter(entry); }));
}

void UIPartyManager::OnClickBtn_Party(uint32_t partyTid) {
    if (!NetData::HaveGuildRaidPary() && !hasNormalParty()) {
        UIMgr::OpenPanel<UIPartyMakePopup>(partyTid);
        return;
    }
    for (const char* panel : {"UIDungeonAccessoryDungeonPopup", "UIDungeonRuneDungeonPopup"}) UIMgr::CloseRaw(panel, 0);
    if (NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
    UIMgr::OpenPanel<UIPartyInfoPopupPanel>();
}

void UIPartyManager::DoRequestInvitePartyMember(std::string_view nickName, bool checkHasParty, Bound<void()> invited) {
    if (nickName == std::string_view(NetData::GetCharInfoNickName())) return UIMgr::Refuse("CommonUI_1222");
    // Upper case is for the block list alone; the request carries the name as it was given.
    if (NetData::CheckBlockUserNickName(platform::UpperCase(nickName))) return UIMgr::Refuse("CommonUI_1223");
    if (checkHasParty && NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
    // A yes only founds the party: this invitation is dropped together with its callback.
    if (checkHasParty && !hasNormalParty()) return Ask(GetLocaleByTid("PartyUI_036"), Then(FoundGeneralParty));
    MClient::OnReqInviteParty(nickName, {TimeEventAlarm::instance(), [invited = std::move(invited)](const auto& reply) {
                                             if (reply) invited();
                                         }});
}

// The text is made now and kept in the callback, because the view of the name may no longer be
// valid when it runs.
Bound<void()> UIPartyManager::TellInvited(std::string_view nickName) {
    return Then([text = GetLocaleFormatByTid("PartyUI_037", StringHelper::WithoutTags(nickName))] {
        UIMgr::ShowToastMessage(eToastType::Type_Normal, text);
    });
}

void UIPartyManager::DoRequestPartyLeave() {
    // The dungeon is tested before the head count, so a lone member in a dungeon that isn't solo
    // still gets the dungeon's question.
    const char* question = NetData::isDungeonMode() && !NetData::isSoloMode() ? "TowerUI_039"
                           : GetMemberCount() == 1                            ? "PartyUI_022"
                                                                              : "PartyUI_019";
    Ask(GetLocaleByTid(question), Then([] { MClient::OnReqLeaveParty(); }));
}

void UIPartyManager::OnOpenTeleportPopup(uint64_t cuid, PartyType type, uint32_t guildRaidPartyIndex) {
    const auto* member = GetPartyCharacterData(cuid);
    if (!member) return;
    // Both arrays hold the item's key first and the amount's second; the popup reads them by that
    // position.
    constexpr uint32_t kNormal[] = {config::PartyTeleportCostItem, config::PartyTeleportCostCount},
                       kRaid[] = {config::RaidTeleportCostItem, config::RaidTeleportCostCount};
    const auto& price = type == PartyType::Raid_Party ? kRaid : kNormal;
    UIPopUp::SetCostPopup(
        GetLocaleFormatByTid("CommonUI_0417", StringHelper::WithoutTags(GetLocaleByTidByNickName(member->NickName))),
        {.itemTid = ConfigNumber(price[0]),
         .itemCnt = ConfigNumber(price[1]),
         .isNotEnoughItemCountMsg = true,
         .isShowMyCostItem = true},
        {TimeEventAlarm::instance(), [=](bool isEnough) {
             // Nothing is sent unless the popup reports that the cost can be paid.
             if (!isEnough) return;
             if (type == PartyType::Raid_Party)
                 UITeleportHelper::StartTeloeportEvent(
                     MClient::OnReqGuildRaidMemberTeleport(guildRaidPartyIndex, cuid));
             else
                 UITeleportHelper::StartTeloeportEvent(MClient::OnReqTeleportToPartyMember(cuid));
         }});
}

void UIPartyManager::MoveToPartyMember(uint64_t cuid) {
    if (cuid != NetData::GetCharInfoCuid()) MClient::OnReqWalkToUser(cuid);
}

void UIPartyManager::CheckHasPartyNChangeBotInvite() {
    const NetData::PartyData* party = NetData::GetPartyData();
    // The pointer is used last on purpose: hasNormalParty must hold before it is read. With
    // bot_invite off already there is nothing to send.
    if (NetData::HaveGuildRaidPary() || !hasNormalParty() || !IsLeader() || !party->bot_invite) return;
    // Goal and levels go back as they are; only the last argument, false, changes something.
    MClient::OnReqChangePartyGoal(int32_t(uint32_t(party->party_tid)), party->min_level, party->max_level, false);
}
