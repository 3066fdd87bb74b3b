/*
 * Keeps a character's quest lines: for each quest group a saved record holds the current quest,
 * three progress numbers and the date it was completed. Client requests accept a quest, tell what
 * only the client sees and claim the reward, while other game code reports deeds through
 * CountForQuests, ReachForQuests and CountKill. These reports meet in ForEachObjective, which
 * offers the objectives of running quests to a callback and saves what changed. Begin starts a
 * quest with what the character already has, and BeginLines does so for quests that need no
 * accepting.
 */
#include "practice/game/quests/Quests.h"

#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Polymorph_SoulTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Roulet_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Draw.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/world/Combat.h"
#include "protocol/message_contents.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;
using namespace practice;
using namespace projectvosk_messages;
using platform::DateTime;
using enum eQuestObjectiveType;

namespace {

using Progress = std::array<uint32_t, 3>;

// Class types are bit masks, and one shared bit is enough: a character of type 2 passes a mask of
// 6 but not one of 5. A mask of 0 lets nobody through.
bool IsForClass(const Character& character, uint32_t classTypes) {
    const CharacterTable* row = GetCharacterByTid(character.Info().CharacterTid);
    return row && row->ClassType & classTypes;
}

// A death may take a level, but no quest with it.
uint32_t HighestLevel(const Character& character) { return character.Info().MaxAchieveLevel; }

// The result points to the record in the character's own list, so writing through it changes the
// character's state. It is null while nothing of that group was begun.
QuestNormalInfo* FindLine(const Character& character, uint32_t group) {
    const auto& quests = character.state.listQuestNormalInfo;
    const auto found = std::ranges::find_if(quests, [=](const auto& quest) { return quest->quest_group == group; });
    return found == quests.end() ? nullptr : found->Get();
}

// The line's day, week or month is over, and it begins anew.
bool IsPast(const QuestNormalInfo& quest, const Quest_InfoTable& row) {
    // The period of an accepted quest runs from the day it was accepted, that of one which began
    // by itself from its last progress.
    return HasReset(eResetTimeType(row.ResetType), row.AcceptType ? quest.quest_reg_dt : quest.progress_upd_dt);
}

// A line remembers only where it stands, so what lies before is told by order. With the line at
// order 3, quests 1 and 2 are behind, and 3 itself only once it has a completion date. An unknown
// quest or a line not begun counts as not behind.
bool IsBehind(const Character& character, uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const QuestNormalInfo* line = quest ? FindLine(character, quest->Group) : nullptr;
    const Quest_InfoTable* at = line ? GetQuestInfo(line->quest_tid) : nullptr;
    return at && (at == quest ? line->quest_complete_dt != kNoDate : at->Order > quest->Order);
}

// A wanted 0 fits any record, but an empty list fits none, unlike in CountForQuests. To own the
// thing isn't enough, it has to be worn.
bool Wears(const Character& character, const auto& records, gamedata::List<uint32_t> wanted) {
    return std::ranges::any_of(records, [&](const auto& record) {
        const auto isIt = [&](uint32_t tid) { return !tid || tid == record->Tid; };
        return std::ranges::any_of(wanted, isIt) && IsWorn(character, record->Gsn);
    });
}

// Of gear and books one is enough; of what is used up one buys more.
bool HasBought(const Character& character, uint32_t productTid) {
    const Shop_InfoTable* product = GetShopInfoTableByID(productTid);
    const Shop_ProductListTable* goods = product ? GetShopProductTableByID(product->ProductListID) : nullptr;
    // A product for another class counts as not bought, even if the character has the item.
    if (!goods || !IsForClass(character, product->BuyClass)) return false;
    const auto isIt = [=](const auto& item) { return item->Tid == goods->ItemID; };
    if (std::ranges::any_of(character.state.EquipmentInfos, isIt)) return true;
    const Item_NormalTable* book = GetItemNormalByTid(goods->ItemID);
    // Whatever is neither owned gear nor a skill book ends here as not bought, so potions and the
    // like have to be bought while the quest runs.
    if (!book || ItemFunction::Type(book->ItemFunctionType) != ItemFunction::Type::ItemFunctionType_AquireSkill)
        return false;
    const auto isLearned = [&](const auto& skill) { return skill->SkillTid == book->ItemFunctionValue.Get(0); };
    // A book is gone once it is read, so the skill it taught is as good a proof as the book
    // itself.
    return CountOf(character, goods->ItemID) || std::ranges::any_of(character.state.listSkillInfo, isLearned);
}

// Nobody has another errand of that kind before tomorrow.
bool HasRunErrands(const Character& character, uint32_t questType) {
    return UIQuestHelper::IsSummonQuest(questType) &&
           std::ranges::any_of(character.state.listQuestNormalInfo, [=](const auto& line) {
               const Quest_InfoTable* last = GetQuestInfo(line->quest_tid);
               // The line must stand at its last quest, with that one completed and its period
               // still running. With an errand left, or a new period begun, there is still
               // something to do.
               return last && last->QuestType == questType && line->quest_complete_dt != kNoDate &&
                      !GetNextQuestInfo(last->TID) && !IsPast(*line, *last);
           });
}

// What was done before somebody asked for it, and needn't be done again.
uint32_t Has(const Character& character, const Quest_ObjectiveTable& objective) {
    // The result is in the measure of the objective's CompleteValue: a level, a number of things,
    // or 1 for yes. It may exceed that value, which just means done.
    const auto& state = character.state;
    switch (eQuestObjectiveType(objective.ObjectiveType)) {
        case QuestObjectiveType_Level:
            return HighestLevel(character);
        case QuestObjectiveType_CharacterCombatPower:
            return uint32_t(CombatPowerOf(character));
        case QuestObjectiveType_ClassChange: {
            const CharacterTable* row = GetCharacterByTid(character.Info().CharacterTid);
            return row && row->ClassGrade > 1;
        }
        // Counts how many of the listed quests are behind: with three listed and two of them done,
        // the objective begins at 2.
        case QuestObjectiveType_QuestCompleteTarget:
            return uint32_t(
                std::ranges::count_if(objective.Value1, [&](uint32_t tid) { return IsBehind(character, tid); }));
        case QuestObjectiveType_QuestComplete:
            return HasRunErrands(character, objective.Value1.Get(0));
        case QuestObjectiveType_Equip:
            return Wears(character, state.EquipmentInfos, objective.Value1) ||
                   Wears(character, state.listAccessoryInfo, objective.Value1) ||
                   Wears(character, state.listRuneInfo, objective.Value1);
        case QuestObjectiveType_NPCShopBuy:
            return std::ranges::any_of(objective.Value1, [&](uint32_t tid) { return HasBought(character, tid); });
        case QuestObjectiveType_EquipCrest:
            return Wears(character, state.listCrestInfo, objective.Value1);
        case QuestObjectiveType_Polymorph:
            return Wears(character, state.listPolymorphInfo, objective.Value1);
        case QuestObjectiveType_SummonPet:
            return Wears(character, state.listPetInfo, objective.Value1);
        case QuestObjectiveType_PolymorphMainSlotOpen:
            // Only polymorph slots whose table row is of the main type count; a slot without a row
            // is passed over.
            return uint32_t(std::ranges::count_if(state.listSoulSlotInfo, [](const auto& slot) {
                constexpr uint8_t kMain = 1;
                const auto* row = gamedata::Find<Polymorph_SoulTable>(slot->slot_id);
                return slot->soul_slot_type == projectvosk_enum::eSoulSlotType::SoulSlotType_Polymorph && row &&
                       row->SlotType == kMain;
            }));
        // Kills and other deeds begin at 0, for they count only while the quest runs.
        default:
            return 0;
    }
}

Shared<QuestNormalInfo> Begin(Owner of, const Quest_InfoTable& quest) {
    // With the id cleared, even the same quest begun again differs from what its record holds when
    // SetQuestProgress gets to it.
    if (QuestNormalInfo* line = FindLine(of.character, quest.Group)) line->quest_tid = 0;  // with a new date
    Progress progress{};
    size_t index = 0;
    for (const Quest_ObjectiveTable* objective : GetQuestObjectiveInfosByGroup(quest.Objective)) {
        // A record has room for three numbers, and a fourth objective would go untracked. The
        // place in the group decides which number belongs to which objective, so ForEachObjective
        // has to walk the group in the same order.
        if (index == progress.size()) break;
        progress[index++] = Has(of.character, *objective);
    }
    return SetQuestProgress(of, quest.TID, progress);
}

// Quests that nobody has to accept, once what comes before them is done.
void BeginLines(Owner of) {
    for (const Quest_InfoTable* quest : gamedata::All<Quest_InfoTable>()) {
        if (quest->AcceptType || quest->Hide || quest->OpenLv > HighestLevel(of.character) ||
            !IsForClass(of.character, quest->ClassType))
            continue;
        const QuestNormalInfo* line = FindLine(of.character, quest->Group);
        // A line that was begun goes on only from a completed quest to the very next one; a line
        // without a record starts at order 1. A running quest is thus left alone, however often
        // this is called.
        if (line ? line->quest_complete_dt != kNoDate && GetNextQuestInfo(line->quest_tid) == quest : quest->Order == 1)
            Begin(of, *quest);
    }
}
// A quest may stand in another line than when it was saved. Of two that meet there the further one goes on.
void FindLines(Character& character) {
    auto& quests = character.state.listQuestNormalInfo;
    for (const auto& quest : quests)
        if (const Quest_InfoTable* row = GetQuestInfo(quest->quest_tid)) {
            // The tables decide where a quest stands now. A record whose quest they no longer know
            // keeps its saved group and level.
            quest->quest_group = row->Group;
            quest->quest_level = row->Order;
        }
    // Compares with a copy, because erase_if moves the records about while it asks. Of two in one
    // group with orders 2 and 3 the first goes; two of the same order both stay.
    std::erase_if(quests, [all = quests](const auto& quest) {
        return std::ranges::any_of(all, [&](const auto& other) {
            return other->quest_group == quest->quest_group && other->quest_level > quest->quest_level;
        });
    });
}
NewCharacter first{[](PracticeServer& server, Character& character) { BeginLines({server, character}); }};
// What is new since the last login.
LoginAnswer news{[](Player& player, ResCharacterLogin& answer) {
    // Has to come before BeginLines, which looks records up by group. Under an outdated group it
    // would find none and start the line from its first quest again.
    FindLines(*player.character);
    BeginLines({player.server, *player.character});
    answer.listQuestNormalInfo = player.State().listQuestNormalInfo;
}};

// Changes what running quests have of their objectives.
template <class Change>
void ForEachObjective(Owner of, Change change) {
    // The callback gets the objective, its present number and whether all objectives before it
    // were done already; it returns the new number, or the present one to change nothing.
    const uint32_t level = HighestLevel(of.character);
    // Walks a copy of the list, since beginning a quest or setting its progress may change the
    // list itself.
    for (const auto& quest : std::vector(of.State().listQuestNormalInfo)) {
        const Quest_InfoTable* row = GetQuestInfo(quest->quest_tid);
        if (!row || row->OpenLv > level) continue;
        if (IsPast(*quest, *row)) {
            // A quest that has to be accepted waits for that. Any other line goes back to its
            // first quest here, and the deed being reported already counts for it.
            const Quest_InfoTable* again = row->AcceptType ? nullptr : GetFirstQuestInfo(row->TID);
            if (!again) continue;
            // Close compares this count with the repeats allowed, so a new period has to start
            // from 0.
            quest->complete_cnt = 0;
            Begin(of, *again);
            row = again;
        }
        if (quest->quest_complete_dt != kNoDate) continue;
        const Progress before{quest->quest_progress_1, quest->quest_progress_2, quest->quest_progress_3};
        Progress after = before;
        size_t index = 0;
        bool isCurrent = true;
        for (const Quest_ObjectiveTable* objective : GetQuestObjectiveInfosByGroup(row->Objective)) {
            if (index == after.size()) break;
            uint32_t& has = after[index++];
            const bool isOpen = has < objective->CompleteValue;
            // Progress neither falls nor passes its goal. With 3 of 10, a callback returning 2
            // leaves 3, and one returning 12 gives 10.
            if (isOpen) has = std::min(objective->CompleteValue, std::max(has, change(*objective, has, isCurrent)));
            // Uses how the objective stood before this change. If a talk finishes the first, the
            // second is still not current, so one message can't finish two in a row.
            isCurrent &= !isOpen;
        }
        if (after != before) SetQuestProgress(of, row->TID, after);
    }
}

Kill count{[](Player& player, const MonsterTable& monster) { CountKill(player, monster.TID); }};

// ---- requests

On<ReqQuestAccept> accept{[](Player& player, auto& request, auto& answer) {
    const Character& character = *player.character;
    const Quest_InfoTable* quest = GetQuestInfo(request.quest_tid);
    Require(quest, eServerErrorCode::NotFoundQuestTData);
    Require(IsForClass(character, quest->ClassType), eServerErrorCode::Quest_AcceptFailed);
    Require(quest->OpenLv <= HighestLevel(character), eServerErrorCode::Quest_AcceptLevelError);
    const QuestNormalInfo* line = FindLine(character, quest->Group);
    const Quest_InfoTable* at = line ? GetQuestInfo(line->quest_tid) : nullptr;
    // With no line yet, or its period over, only the first quest can be accepted. Otherwise the
    // current one must be completed and this one must follow it, which also refuses a quest that
    // is running or was done today.
    const bool isNext = !at || IsPast(*line, *at)
                            ? quest->Order == 1
                            : line->quest_complete_dt != kNoDate && GetNextQuestInfo(at->TID) == quest;
    Require(isNext, eServerErrorCode::Quest_AcceptFailed);
    answer.quest_info = Begin(player, *quest);
}};

// What only the client knows: whom the player talked to, which window was opened.
bool IsToldByClient(eQuestObjectiveType type) {
    // Kills, purchases and the like are missing on purpose of the rule: the server sees those
    // itself and doesn't take the client's word for them.
    constexpr eQuestObjectiveType kTold[] = {QuestObjectiveType_NpcTalk,        QuestObjectiveType_NpcTeleport,
                                             QuestObjectiveType_Serch,          QuestObjectiveType_CheckNpcList,
                                             QuestObjectiveType_MemoryPosition, QuestObjectiveType_CityReg};
    return std::ranges::find(kTold, type) != std::end(kTold) ||
           (type >= QuestObjectiveType_UIOpenBoss && type <= QuestObjectiveType_UIOpenRanking);
}
// What no quest asks for is no error.
On<ReqQuestObjectiveDone> objectiveDone{[](Player& player, auto& request, auto&) {
    if (!IsToldByClient(request.objective_type)) return;
    const auto isSame = [](const auto& list, int64_t told) { return int64_t(list.Get(0)) == told; };
    ForEachObjective(player, [&](const Quest_ObjectiveTable& objective, uint32_t has, bool isCurrent) {
        // Told objectives have to be done in their order, and only the first entry of each value
        // list is compared.
        const bool isIt = isCurrent && objective.ObjectiveType == uint32_t(request.objective_type) &&
                          isSame(objective.Value1, request.type_value1) &&
                          isSame(objective.Value2, request.type_value2);
        // One message finishes the objective at once, whatever its CompleteValue.
        return isIt ? objective.CompleteValue : has;
    });
}};

// Such as a pass counts; nobody carries it.
bool IsPoint(uint32_t itemTid) {
    constexpr auto kPoint = projectvosk_enum::eItemCategory::ItemCategory_MissionPass;
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    return item && item->ItemCategory == kPoint;
}

// Makes one draw by DropRate from the roulette's prizes. An unknown roulette and a draw without a
// prize are refused with the same error, so callers needn't check the result.
const Gacha_ResultTable& Spin(uint32_t roulette) {
    const Roulet_InfoTable* row = GetRouletInfoByTid(roulette);
    Require(row, eServerErrorCode::UseItem_GachaResultGroup);
    const auto* prize = Draw<&Gacha_ResultTable::DropRate>(GetGachaResultListByGroup(row->RouletReward));
    Require(prize, eServerErrorCode::UseItem_GachaResultGroup);
    return *prize;
}

// One that repeats begins again by itself, as often as its period allows.
void Close(QuestNormalInfo& line, const Quest_InfoTable& quest) {
    constexpr uint8_t kRepeats = 1;
    line.complete_cnt = line.complete_cnt + 1;
    line.last_upd_dt = Accounts::Now();
    // A RepeatCnt of 0 sets no limit. With 3, the first two completions only clear the progress,
    // and the third sets the date that closes the quest.
    if (quest.RepeatType == kRepeats && (!quest.RepeatCnt || line.complete_cnt < quest.RepeatCnt))
        line.quest_progress_1 = line.quest_progress_2 = line.quest_progress_3 = 0;
    else
        line.quest_complete_dt = line.last_upd_dt;
}

On<ReqQuestComplete> complete{[](Player& player, auto& request, auto& answer) {
    Character& character = *player.character;
    const Quest_InfoTable* quest = GetQuestInfo(request.quest_tid);
    Require(quest, eServerErrorCode::NotFoundQuestTData);
    QuestNormalInfo* line = FindLine(character, quest->Group);
    Require(line && line->quest_tid == quest->TID, eServerErrorCode::Quest_NotFoundSaveQuestData);
    // A closed quest still stands in its line until the next one begins; this keeps a second
    // request from being rewarded again.
    Require(line->quest_complete_dt == kNoDate, eServerErrorCode::Quest_CompleteCountOver);
    Require(IsQuestDone(*line), eServerErrorCode::QuestNotComplete);

    const Quest_InfoTable* next = GetNextQuestInfo(quest->TID);
    // Only the last quest of a line spins its roulette. The draw comes before Close, so one that
    // is refused leaves the quest open.
    if (quest->RouletReward && !next) {
        const Gacha_ResultTable& prize = Spin(quest->RouletReward);
        GiveItem(player, prize.RewardID, prize.RewardCount, answer.gacha_item.Ensure());
        answer.gacha_reulst_tid = prize.TID;
    }
    Close(*line, *quest);
    // The answer needs its own copy: BeginLines below may put the next quest into this very
    // record, while the client is to hear of the completed one.
    answer.normal_quest_info = Shared<QuestNormalInfo>(new QuestNormalInfo(*line));
    for (const Quest_RewardTable* reward : GetQuestRewardInfos(quest->Reward))
        if (reward->RewardItem && !IsPoint(reward->RewardItem) && IsForClass(character, reward->ClassType))
            GiveItem(player, reward->RewardItem, reward->Value, answer.reward_item.Ensure());
    GiveExp(player, int64_t(quest->Exp));
    answer.reward_exp = quest->Exp;
    // Read after GiveExp, so that it includes the reward.
    answer.result_exp = uint64_t(character.Info().Exp);
    QuestDone::RunAll(player, *quest, answer);
    // Other lines may ask for a quest of this kind or for this very quest, so both are counted.
    // Close has run by then, so a closed quest can't count towards itself.
    CountForQuests(player, QuestObjectiveType_QuestComplete, quest->QuestType);
    CountForQuests(player, QuestObjectiveType_QuestCompleteTarget, quest->TID);
    if (next) BeginLines(player);
    player.Remember();
}};

ItemFunction roulette{ItemFunction::Type(5011), [](ItemUse& use) {
                          // Each item used draws anew: three at once bring three prizes, added up
                          // in one result, and three entries in the list of draws.
                          for (uint64_t time = 0; time < use.count; ++time) {
                              const Gacha_ResultTable& prize = Spin(use.row.ItemFunctionValue.Get(0));
                              GiveItem(use.player, prize.RewardID, prize.RewardCount,
                                       use.answer.ResultGetItem.Ensure());
                              use.answer.gacha_result_tid_list.push_back(prize.TID);
                          }
                      }};

}  // namespace

namespace practice {

// Counts for each unfinished objective of the type in the running quests, even if an earlier
// objective is still open.
void CountForQuests(Owner of, eQuestObjectiveType type, uint32_t what, uint32_t count) {
    ForEachObjective(of, [=](const Quest_ObjectiveTable& objective, uint32_t has, bool) {
        const auto& wanted = objective.Value1;
        // Naming nothing, or 0, is to want any.
        const bool isIt =
            objective.ObjectiveType == uint32_t(type) &&
            (wanted.empty() || std::ranges::any_of(wanted, [=](uint32_t each) { return !each || each == what; }));
        // Adds in 64 bits, so that a large count can't wrap round to a small number. With 8 of 10,
        // a count of 5 gives 10.
        return isIt ? uint32_t(std::min<uint64_t>(uint64_t(has) + count, objective.CompleteValue)) : has;
    });
}

bool HasDone(const Character& character, uint32_t questTid) { return IsBehind(character, questTid); }

void ReachForQuests(Owner of, eQuestObjectiveType type, uint64_t value) {
    // A new level may open lines. They begin first, and take the level they start with from the
    // character.
    if (type == QuestObjectiveType_Level) BeginLines(of);
    ForEachObjective(of, [=](const Quest_ObjectiveTable& objective, uint32_t has, bool) {
        // The value is a total and isn't added up; ForEachObjective keeps the greater of old and
        // new. Capping it keeps a value beyond 32 bits from being cut to a small one.
        return objective.ObjectiveType == uint32_t(type) ? uint32_t(std::min<uint64_t>(value, UINT32_MAX)) : has;
    });
}

// One kill is reported in five ways, as quests may ask for the monster, its grade or the stage. A
// monster without a row counts for nothing.
void CountKill(Owner of, uint32_t monsterTid) {
    const MonsterTable* monster = GetMonsterByTid(monsterTid);
    if (!monster) return;
    CountForQuests(of, QuestObjectiveType_MonsterKill, monsterTid);
    CountForQuests(of, QuestObjectiveType_MonsterKillGrade, uint32_t(monster->MonsterGrade));
    CountForQuests(of, QuestObjectiveType_MonsterKillStage, of.character.Info().LastStageId);
    // Quest items are merely counted: a kill of the right monster is one item found, and nothing
    // goes into the bag here.
    CountForQuests(of, QuestObjectiveType_QuestItemGet, monsterTid);
    CountForQuests(of, QuestObjectiveType_QuestItemGetGrade, uint32_t(monster->MonsterGrade));
}

}  // namespace practice
