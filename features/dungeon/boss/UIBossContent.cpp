/*
 * Fills the view of a boss content that is entered with a party, its mission rows, and the popup
 * with the first party to win. Show picks the dungeon, step and stage from the tables, and
 * RefreshUI draws from them; ShowTime renews just the hours and the state of the buttons, so it
 * can run on a timer. The party and enter buttons both pass MayGoNow before handing over to
 * UIPartyManager. Contents with first-clear missions get missions, winners and a way in; the
 * others show rewards and hours.
 */
#include "features/dungeon/boss/UIBossContent.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/boss/FirstClears.h"
#include "features/dungeon/boss/UIDungeonCommonBossInfoPopup.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/dungeons/FirstClears.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/party/MyParty.h"
#include "rules/quest/QuestRecords.h"
#include "rules/time/OpenHours.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/theme/Colours.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;
using platform::Format;

static PanelFactory<UIBossClearPartyPopup> clearPartyFactory;

// lockText lies where the row of partyBtn and enterBtn begins, so RefreshUI must not show both.
// That row ends at 330 + 240 + 16 + 240 = 826, which leaves 16 before winnersBtn at 842.
static const ui::LayoutFile layout{"UIBossContent", R"(
    size       1184x430
    topleft    0,0      bossImage~picture 300x196
    topleft    0,204    titleText~text.muted.centre 300x24
    topleft    0,228    nameText~text.card 300x34
    topleft    0,270    row 8  powerTitle~text.caption 180x26  powerText~text.value 110x26
    topleft    0,300    row 8  timeTitle~text.caption 90x26    timeText~text.value 200x26
    topleft    0,382    bossInfoBtn~button.blue 300x48
    topleft    330,0    column 8  missionTitle~heading 800x30  missions~none 850x172  rewardTitle~heading 800x30  rewards~none 850x76
    topleft    1144,0   helpBtn~button.sign:help @32
    topleft    330,342  rewardText~text.body 850x28
    topleft    330,388  lockText~text.lock 490x30
    topleft    330,382  row 16  partyBtn~button.blue 240x48  enterBtn~button.gold 240x48
    topleft    842,382  winnersBtn~button.blue 240x48
)"};
// completeText and rewardBtn share the right edge; SetData shows one of them at a time.
static const ui::LayoutFile missionLayout{"UIBossMissionSlot", R"(
    size       840x80  plate
    left       12,0    invenObj@58
    topleft    84,12   titleText~text.name 540x26
    topleft    84,42   descText~text.muted 540x26
    right      12,0    completeText~text.value 170x30
    right      12,0    rewardBtn~button.gold 170x44
)"};
// The heads stand over the columns of the party slot below: 90, 266 and 446 are left edges there
// too, and 568 is where the power icon begins (700 - 110 - 22). Move a column in both layouts
// together.
static const ui::LayoutFile headLayout{"UIBossClearPartyPopup.heads", R"(
    size   700x28
    left   90,0    head0~text.caption 170x24
    left   266,0   head1~text.caption 170x24
    left   446,0   head2~text.caption 116x24
    left   568,0   head3~text.caption 130x24
)"};
static const ui::LayoutFile partyLayout{"UIBossClearPartySlot", R"(
    size       700x64  plate
    left       12,0    classImage@40
    left       62,0    leaderIcon~symbol @20
    left       90,0    nameText~text.name 170x26
    left       266,0   guildMark@30
    left       302,0   guildNameText~text.muted 140x26
    left       446,0   severText~text.muted 116x26
    right      110,0   power@22
    right      12,0    battlePowerText~text.value 92x26
)"};

// ---- a mission

void UIBossMissionSlot::SetData(uint32_t questTid) {
    const Record_NetQuestData* record = UIQuestHelper::GetRecordOfQuest(questTid);
    // With a record the row shows the quest that the record stands at, which may differ from the
    // one asked for; without one it shows the table row.
    const Quest_InfoTable* quest = record ? record->CurrentQuestInfo : GetQuestInfo(questTid);
    // Nothing is written in this case, so the slot keeps its former content.
    if (!quest) return;
    txtMissionTitle.Set(GetLocaleByTid(quest->Title));
    txtMissionDes.Set(GetLocaleByTid(quest->Des));
    const auto rewards = GetQuestRewardInfos(quest->Reward);
    invenObj.Clear();
    if (!rewards.empty()) invenObj.Explain((*rewards.begin())->RewardItem, (*rewards.begin())->Value);
    const bool isTaken = record && record->isClear;
    objComplete.SetActive(isTaken);
    btnRewardGet.SetActive(!isTaken);
    // An unfinished mission keeps its button in sight but dead; without a record there is nothing
    // to claim either.
    btnRewardGet.SetInteractable(record && record->isRewardPossible());
    const bool hasObjectives = record && !record->Objectives.empty();
    // Just the first objective is counted: 3 of 10 gives "(3/10)". Without a record or objectives
    // the text is emptied, which wipes the count of an earlier quest.
    btnRewardGet.SetCountText(hasObjectives ? Format("({0:N0}/{1:N0})", record->Objectives[0].CurrentValue,
                                                     record->Objectives[0].LowObjective->CompleteValue)
                                            : std::string());
    btnRewardGet.OnClick(ui::Sound::Press, [tid = quest->TID] {
        UIQuestHelper::OnShowQuestRewardPanel(tid, {}, RewardType::MissionReward,
                                              std::string(GetLocaleByTid("CommonUI_2028")));
    });
}

// ---- the content

UIBossContent::UIBossContent(Node* parent, const char* name) : View(parent, name) {
    ui::MarkForTutorial(btnParty, {.tag = "pandemouniumcontents_btn_party"});
    ui::MarkForTutorial(imgBoss, {.tag = "pandemouniumcontents_bossinfo"});
    ui::MarkForTutorial(rewards, {.tag = "pandemouniumcontents_canreward"});
    ui::MarkForTutorial(missions, {.tag = "pandemouniumcontents_targetInfo"});
    rewards.SetCell({62, 62});
    rewards.SetColumns(0);
    rewards.SetSpacing(6, 6);
    btnInfo.OnClick(ui::Sound::Press, [this] {
        const auto help = [](const char* title, const char* text) {
            if (UIHelpPanel* panel = UIMgr::OpenPanel<UIHelpPanel>())
                panel->SetContentsText(GetLocaleByTid(title), GetLocaleByTid(text));
        };
        if (contents == eContentsType::GoblinScout) return help("GoblinScout_Help_001", "GoblinScout_Help_002");
        if (contents == eContentsType::Verazidedoru) return help("DevildomRaid_Help_001", "DevildomRaid_Help_002");
        help("Boss_World_Help_001", "Boss_World_Help_002");
    });
    btnBossInfo.OnClick(ui::Sound::Press, [this] {
        // The step is read at the press, so the button follows the latest Show; without a step or
        // boss it gives a refusal message.
        if (step && step->Boss) {
            UIMgr::OpenPanel<UIBossSkillInfoPopup>(uint32_t(step->Boss));
            return;
        }
        UIMgr::Refuse("CommonUI_1509");
    });
    btnParty.OnClick(ui::Sound::Press, [this] { OnClickBtn_Party(); });
    btnEnter.OnClick(ui::Sound::Press, [this] { OnClickBtn_Enter(); });
    btnClearPartyInfo.OnClick(ui::Sound::Press, [this] {
        MClient::OnReqVerazidedoru(step->TID, {Life(), [](const auto& reply) {
                                                   // No reply leaves the screen as it is, while a reply
                                                   // without members means that nobody has won yet.
                                                   if (!reply) return;
                                                   FirstParty party;
                                                   for (const auto& member : reply->party_members)
                                                       party.push_back({{.name = *member->nickname,
                                                                         .characterTid = member->character_tid,
                                                                         .serverId = member->server_id,
                                                                         .guildName = *member->guild_name,
                                                                         .guildBack = member->guild_back_id,
                                                                         .guildMark = member->guild_icon_id,
                                                                         .power = member->combat_power_point},
                                                                        member->is_owner});
                                                   if (party.empty())
                                                       UIMgr::Say("Boss_Unbeaten");
                                                   else
                                                       UIMgr::OpenPanel<UIBossClearPartyPopup>(std::move(party));
                                               }});
    });
}

void UIBossContent::Show(eContentsType of, uint32_t stepTid) {
    contents = of;
    dungeon = FirstClears::DungeonOf(of);
    step = GetStageDungeonSubInfoByTid(stepTid);
    // A stage is set only together with a step, so a check of stage also covers step in the
    // methods below.
    stage = step ? GetStageInfoByTid(step->DungeonStage) : nullptr;
    // Asked before drawing, but RefreshUI does not wait: it shows the records known now, and the
    // panel redraws on OnQuestBossFirstRefresh.
    if (UIBossHelper::IsFirstClearContents(uint32_t(of))) MClient::OnReqVerazidedoru(stepTid);
    RefreshUI();
}

void UIBossContent::RefreshUI() {
    const bool hasMissions = UIBossHelper::IsFirstClearContents(uint32_t(contents));
    txtInfoTitle.Set(GetLocaleByTid(hasMissions ? "CommonUI_1510" : "CommonUI_1722"));
    missions.SetActive(hasMissions);
    txtRewardTitle.SetActive(hasMissions);  // else the upper one tells of them
    btnClearPartyInfo.SetActive(hasMissions);
    const MonsterTable* boss = step ? GetMonsterByTid(step->Boss) : nullptr;
    // A step without a known boss hides its parts, also when the return below leaves the rest
    // untouched.
    for (ui::Node* part : {static_cast<ui::Node*>(&imgBoss), static_cast<ui::Node*>(&txtBossName),
                           static_cast<ui::Node*>(&txtBossSubName), static_cast<ui::Node*>(&btnBossInfo)})
        part->SetActive(boss);
    if (!dungeon || !stage) return;
    ShowTime();
    txtCombatPower.Set(Format("{0:N0}", stage->EncourageFightingPower));
    if (boss) {
        imgBoss.SetSprite(boss->BossPortrait);
        txtBossName.Set(GetLocaleByTid(boss->Name));
        // The tables write "0" for a boss without a title.
        txtBossSubName.Set(boss->Title == "0" ? std::string_view() : GetLocaleByTid(boss->Title));
    }
    // Two entries or more are needed for the first to count as the lowest level: with {45, 60} a
    // character of level 44 sees the lock text and no buttons, while with {45} the limit is 1.
    const uint32_t level = stage->EntranceLevel.size() >= 2 ? stage->EntranceLevel[0] : 1;
    const bool isLocked = NetData::GetCharInfoCurrentLevel() < level;
    btnLockLocale.SetActive(isLocked);
    btnLockLocale.Set(GetLocaleFormatByTid("CommonUI_1636", level));
    btnParty.SetActive(!isLocked && hasMissions);  // nothing leads to the world boss yet
    btnEnter.SetActive(!isLocked && hasMissions);

    std::vector<uint32_t> quests;
    // The server-first mission comes before the step's own clear mission; an id without a quest
    // row is left out, so zero to two rows appear.
    if (hasMissions && GetQuestInfo(step->SeverFirstClearMission)) quests.push_back(step->SeverFirstClearMission);
    if (hasMissions && GetQuestInfo(step->ClearMisson.Get(0))) quests.push_back(step->ClearMisson[0]);
    missions.Fill(int(quests.size()), [quests](int at, UIBossMissionSlot& slot) { slot.SetData(quests[size_t(at)]); });
    std::vector<uint32_t> items;
    // Contents without missions add the reward for joining; the others put group 0 in its place.
    // An item in both groups appears twice.
    for (const uint32_t group : {step->ClearReward, hasMissions ? 0 : step->JoinReward})
        for (const auto* reward : GetRewardsOfDropGroup(group)) items.push_back(reward->DropRewardID);
    rewards.SetScrollItems(int(items.size()),
                           [items](int at, InvenObject& cell) { cell.Explain(items[size_t(at)], 0); });
    txtRewardCnt.SetActive(contents == eContentsType::Verazidedoru);
    const auto left = UILogic::GetDungeonLimitRewardCntInfo(dungeon->TID, step->TID);
    txtRewardCnt.Set(Format("{0}: {1}/{2}", GetLocaleByTid(left.isClearReward ? "CommonUI_0653" : "CommonUI_0652"),
                            left.remaining, left.allowance));
    // The bad colour marks a used-up allowance, say 0 of 3, but not while isClearReward is set.
    txtRewardCnt.SetColor(left.isClearReward || left.remaining > 0 ? ui::colour::kText : ui::colour::kBad);
}

// When it is open, or how long still.
void UIBossContent::ShowTime() {
    const ContentsMenuOpenTable* hours = GetContentsOpenInfoByContentsType(contents);
    // Opening and closing times belong together by index, so lists of unequal length are not read;
    // the texts and buttons stay as they were.
    if (!hours || hours->OpenTime.size() != hours->EndTime.size()) return;
    const auto tell = [this](const char* title, std::string_view text) {
        txtLeftTimeTitle.Set(GetLocaleByTid(title));
        txtLeftTime.Set(text);
    };
    // A single pair of "0" and "0" stands for open all day, which skips the time check.
    const bool isAllDay = hours->OpenTime.size() == 1 && hours->OpenTime[0] == "0" && hours->EndTime[0] == "0";
    const bool isOpen = isAllDay || PvPMgr::IsContentsOpenTimeCheck(contents);
    btnParty.ExternalEvent_SetOnOff(isOpen);
    btnEnter.ExternalEvent_SetOnOff(isOpen);
    if (isAllDay) return tell("CommonUI_0850", GetLocaleByTid("CommonUI_0853"));
    const DateTime now = ServerTime::Now();
    std::string all;
    for (size_t i = 0; i < hours->OpenTime.size(); ++i) {
        const DateTime opens = OpenHours::At(now, hours->OpenTime[i]), ends = OpenHours::At(now, hours->EndTime[i]);
        // While open, the loop ends at the window that holds now and tells what is left of it;
        // while closed it gathers the windows into one text, such as "12:00 ~ 14:00 / 20:00 ~
        // 22:00".
        if (isOpen && OpenHours::IsWithin(now, hours->OpenTime[i], hours->EndTime[i])) {
            constexpr int64_t kDay = 24 * 3600;
            int64_t left = int64_t((ends - now).TotalSeconds());
            // A window past midnight ends before now by today's date: in 22:00 to 02:00 at 23:00
            // the difference is -21 hours, and a day added gives 3.
            if (left < 0) left += kDay;
            // 3725 seconds give 1, 2 and 5 for hours, minutes and seconds; 125 seconds take the
            // short text with 2 and 5.
            return tell("CommonUI_0851",
                        left < 3600 ? GetLocaleFormatByTid("CommonUI_0852", left / 60, left % 60)
                                    : GetLocaleFormatByTid("CommonUI_0854", left / 3600, left / 60 % 60, left % 60));
        }
        all += Format("{0}{1:HH:mm} ~ {2:HH:mm}", all.empty() ? "" : " / ", opens, ends);
    }
    tell("CommonUI_0850", all);
}

bool UIBossContent::MayGoNow() const {
    if (!PvPMgr::IsContentsOpenTimeCheck(contents)) {
        UIMgr::Refuse(said::NotOpenAtThisTime);
        return false;
    }
    // The raid party is asked for again after the popup call, so a player who is still in one is
    // turned back and has to press anew later.
    if (NetData::HaveGuildRaidPary()) UILogic::ShowGuildAttackLeavePopup();
    return !NetData::HaveGuildRaidPary() && stage;
}
void UIBossContent::OnClickBtn_Party() {
    // Told before the check, so that the tutorial hears of the press even outside the hours; the
    // call at the end is reached only once MayGoNow has agreed.
    if (contents == eContentsType::Verazidedoru)
        ports::CallTutorialInputData(ports::kTutorialButton, "VerazidedoruContents_Btn_Party");
    if (!MayGoNow()) return;
    if (UIBossHelper::IsFirstClearContents(uint32_t(contents))) {
        const uint32_t party = GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t(contents), stage->StageFloorStep);
        if (!party) return;
        UIPartyManager::OnClickBtn_Party(party);
    }
    ports::CallTutorialInputData(ports::kTutorialButton, "BossPanel_Btn_Party");
}
void UIBossContent::OnClickBtn_Enter() {
    // MayGoNow comes first for the sake of its messages; a content without first-clear missions
    // then goes nowhere.
    if (MayGoNow() && UIBossHelper::IsFirstClearContents(uint32_t(contents)))
        UIPartyManager::OnClickBtn_Entry({.type = contents,
                                          .dungeonTid = dungeon->TID,
                                          .subTid = step->TID,
                                          .partyMinCnt = dungeon->EnterPartyMinCnt});
}

// ---- who was first

void UIBossClearPartyPopup::LateInit(const FirstParty& members) {
    scrollScroll.SetScrollItems(int(members.size()), [members](int at, UIBossClearPartySlot& slot) {
        const auto& [who, leads] = members[size_t(at)];
        slot.ShowFighter(who);
        slot.objLeader.SetSprite("crown");
        slot.objLeader.SetActive(leads);
        // Comes after ShowFighter, which has to fill the slot first; a member without guild back
        // and mark gets a fixed text in place of the guild name.
        if (!who.guildBack && !who.guildMark) slot.guildNameText.Set(GetLocaleByTid("CommonUI_1564"));
    });
}
