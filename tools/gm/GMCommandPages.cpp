// The pages that ask for more than items.
#include <algorithm>

#include "client/model/character/ActorInfo.h"
#include "client/model/character/CharInfo.h"
#include "client/requests/GMCommands.h"
#include "client/requests/GuildStorage.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "platform/base/Log.h"
#include "platform/math/Random.h"
#include "platform/storage/StoredSettings.h"
#include "tools/gm/GMCommandPanel.h"
#include "tools/gm/Levels.h"
#include "tools/gm/TestModels.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Testers.h"
#include "ui/message/HudNotices.h"
#include "ui/message/Indicator.h"
#include "ui/message/Messages.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

constexpr uint32_t kClick = ui::Sound::Press;

void ToastError(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Error, text); }
void Toast(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Normal, text); }

// Create takes this or Pets as its template argument; both must offer the same static names. Birth
// and Most bound the star grade, kAdd is the request and Answer the type of its reply.
struct Polymorphs {
    static constexpr const char* kUnknown = "No polymorph has this id.";
    static constexpr auto& kAdd = MClient::ReqGMCommandAddPolyMorph;
    using Answer = projectvosk_messages::ResGMCommand_AddPolymorph;
    static const Polymorph_InfoTable* Row(uint32_t tid) { return GetPolymorphInfoByTid(tid); }
    static uint32_t Birth(uint32_t tid) { return GetPolymorphBirthStarGrade(tid); }
    static uint32_t Most(uint32_t tid) { return GetPolymorphMaxStarGradeByPolymorphTid(tid); }
};
struct Pets {
    static constexpr const char* kUnknown = "No pet has this id.";
    static constexpr auto& kAdd = MClient::ReqGMCommandAddPet;
    using Answer = projectvosk_messages::ResGMCommand_AddPet;
    static const Pet_InfoTable* Row(uint32_t tid) { return GetPetInfoByTid(tid); }
    static uint32_t Birth(uint32_t tid) { return GetPetBirthStarGrade(tid); }
    static uint32_t Most(uint32_t tid) { return GetPetMaxStarGradeByPetTid(tid); }
};

// Makes one creature. An unknown id stops here with an error; otherwise the star grade is fitted
// into the creature's own range and the request goes out. The notice waits for the server's reply
// and shows the grade reported there.
template <class Creatures>
void Create(platform::Entity* owner, uint32_t tid, std::optional<uint32_t> stars) {
    if (!Creatures::Row(tid)) return ToastError(Creatures::kUnknown);
    const uint32_t birth = Creatures::Birth(tid);
    // No stars means the birth grade, and other values are pulled into range: with birth 2 and
    // most 5, nothing gives 2, 1 gives 2 and 9 gives 5. The inner max keeps the upper bound from
    // falling below the lower, for which std::clamp has no defined result.
    const uint32_t grade = std::clamp(stars.value_or(birth), birth, std::max(birth, Creatures::Most(tid)));
    Creatures::kAdd(tid, grade, {owner, [tid](const Reply<typename Creatures::Answer>& reply) {
                                     if (const auto* row = reply ? Creatures::Row(tid) : nullptr)
                                         Toast(Format("Made: {0}, {1}-star.", GetLocaleByTid(row->Name),
                                                      uint32_t(reply->Info->Grade)));
                                 }});
}

}  // namespace

void GMCommandPanel::WireCharacter() {
    levelBtn.OnClick(kClick, [this] { Levels::AskFor(this); });
    level10Btn.OnClick(kClick, [] {
        // From level 10 on nothing is sent: 9 goes to 10, 10 stays.
        if (NetData::GetCharInfoCurrentLevel() < 10) Levels::RaiseTo(10);
    });
    level40Btn.OnClick(kClick, [] { Levels::RaiseTo(40); });
    nextLevelBtn.OnClick(kClick, [] {
        if (const uint32_t level = NetData::GetCharInfoCurrentLevel(); level < 100) Levels::RaiseTo(level + 1);
    });
    classUpBtn.OnClick(kClick, [this] {
        // A second press ends the routine still under way, so that two never ask for experience
        // and quests side by side.
        classUp.Stop();
        classUp = Run(LevelUpAndClassUp());
    });

    polymorphStars.button.OnClick(kClick, [this] {
        if (const auto tid = polymorphTid.Number<uint32_t>())
            Create<Polymorphs>(this, *tid, polymorphStars.Number<uint32_t>());
    });
    polymorphs50Btn.OnClick(kClick, [this] {
        constexpr uint32_t kTid = 11101;
        // Tested once before the loop, so that an unknown id brings one error instead of fifty.
        // Create raises the 1 star to the birth grade where that is higher.
        if (!GetPolymorphInfoByTid(kTid)) return ToastError(Polymorphs::kUnknown);
        for (int count = 0; count < 50; ++count) Create<Polymorphs>(this, kTid, 1);
    });
    petStars.button.OnClick(kClick, [this] {
        if (const auto tid = petTid.Number<uint32_t>()) Create<Pets>(this, *tid, petStars.Number<uint32_t>());
    });

    questTid.button.OnClick(kClick, [this] { QuestProgress(); });
    questRewardBtn.OnClick(kClick, [this] { QuestComplete(); });
}

// Brings the quest to the end of its first objective by sending that objective's CompleteValue. An
// unreadable id, an unknown quest or a missing objective ends quietly, since each step passes null
// on to the next.
void GMCommandPanel::QuestProgress() {
    if (questTid.IsBlank()) return platform::Log::Info("GM", kNoNumbers);
    const auto tid = questTid.Number<uint32_t>();
    const Quest_InfoTable* quest = tid ? GetQuestInfo(*tid) : nullptr;
    const Quest_ObjectiveTable* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    if (objective) MClient::OnReqGMCommandSetQuestProgress(*tid, objective->CompleteValue, 1, 1);
}

void GMCommandPanel::QuestComplete() {
    if (questTid.IsBlank()) return ToastError("Enter an id.");
    const auto tid = questTid.Number<uint32_t>();
    if (!tid) return;
    const Quest_InfoTable* quest = GetQuestInfo(*tid);
    if (!quest) return ToastError("There is no such quest.");
    // The callback keeps a pointer into the quest table, not a copy, so the row has to stay loaded
    // until the answer arrives.
    MClient::OnReqGMCommandQuestComplete(
        *tid, {this, [quest](const auto& reply) {
                   if (reply)
                       UIMgr::ShowToastMessage(
                           eToastType::Type_Normal,
                           "\"" + std::string(GetLocaleByTid(quest->Title)) + "\" is done; its reward waits.",
                           eMsgPriority::Immediately, 3);
               }});
}

// As far as the change of class opens, and with its quests done.
Routine GMCommandPanel::LevelUpAndClassUp() {
    constexpr uint32_t kWorldMapQuest = 8004;  // of the configuration
    // A named local of the coroutine, so it lives across each co_await below.
    const UIMgr::Waiting waiting(0);
    const auto classUpQuest = ConfigNumber(config::ClassUpQuest);
    const Quest_InfoTable* quest = GetQuestInfo(classUpQuest);
    // Experience is awaited before the quests are touched. With OpenLv 40, a character of level 35
    // gets what is missing to 40; one of level 40 skips this step.
    if (quest && NetData::GetCharInfoCurrentLevel() < quest->OpenLv)
        co_await MClient::ReqGMCommandAddExp(Levels::MissingExp(quest->OpenLv));
    // One after the other, the world map quest before the change of class; an id without a row is
    // passed over.
    for (const uint32_t tid : {ConfigNumber(kWorldMapQuest), classUpQuest})
        if (GetQuestInfo(tid)) co_await MClient::OnReqGMCommandQuestComplete(tid);
}

// Picks the skills of the character's class that come from a book and asks for one book of each. A
// skill for which no item is found is left out without a notice.
void GMCommandPanel::CreateClassTypeSkillBooks() {
    const CharacterTable* character = GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    if (!character) return;
    for (const Skill_InfoTable* skill : GetSkillInfoList()) {
        constexpr uint32_t kByBook = 2;
        // Rows above level 1 are skipped, so higher levels bring no further books.
        // UseConditionClass is a bit mask that must hold every bit of ClassType: type 4 passes
        // with mask 6, since 6 & 4 is 4, and fails with mask 3, which gives 0.
        if (skill->SkillLevel != 1 || skill->SkillGetType != kByBook ||
            (skill->UseConditionClass & character->ClassType) != character->ClassType)
            continue;
        const auto books = GetItemNormalList();
        // A book is recognised by the skill's id among its function values; the first such item
        // wins.
        const auto book = std::ranges::find_if(books, [&](const Item_NormalTable* item) {
            return std::ranges::find(item->ItemFunctionValue, skill->SkillID) != item->ItemFunctionValue.end();
        });
        if (book != books.end()) MClient::ReqGMCommandAddStackableItem((*book)->TID, 1);
    }
    // Comes once the requests are out, without waiting for their answers.
    UIMgr::ShowSystemMessage("Skill books made.");
}

void GMCommandPanel::WireWorld() {
    damageValue.button.OnClick(kClick, [this] {
        // A blank actor field means the player's own actor. Text that is no number stops the
        // request below instead of falling back to the player.
        const auto actor = damageActor.IsBlank() ? std::optional<uint64_t>(NetData::GetActorBaseInfo()->ActorOID)
                                                 : damageActor.Number<uint64_t>();
        const auto damage = damageValue.Number<int64_t>();
        // Ids 0 and ~0 are refused. Damage is only tested for being there, so a typed 0 is sent as
        // well.
        if (actor && *actor && *actor != ~0ull && damage) MClient::ReqGMCommandTakeDamage(*actor, *damage);
    });
    killAllBtn.OnClick(kClick, [] {
        // Needs the 64-bit type, as it is above the 4,294,967,295 that 32 bits can hold.
        constexpr int64_t kDeadly = 9'999'999'999;
        for (const UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->GetUnitType() == eUnitType::Monster) MClient::ReqGMCommandTakeDamage(unit->GetSuid(), kDeadly);
    });
    monsterAngle.button.OnClick(kClick, [this] {
        const auto tid = monsterTid.Number<uint32_t>();
        if (!tid) return;
        if (!GetMonsterByTid(*tid)) return ToastError("No monster has this id.");
        // A blank angle stands for 180. The test is for a readable number, not for one other than
        // zero, so a typed 0 summons too.
        if (const auto yaw = monsterAngle.IsBlank() ? 180.f : monsterAngle.Number<float>())
            MClient::OnReqGMCommandSummonMonster(*tid, *yaw, monsterDirection.IsOn());
    });
    infinityFloor.button.OnClick(kClick, [this] {
        ClearTower(infinityFloor, eContentsType::InfiniteTower, "Endless tower: floor {0} is cleared.");
    });
    proofFloor.button.OnClick(kClick, [this] {
        ClearTower(proofFloor, eContentsType::TowerOfProof,
                   "Tower of proof: floor {0} is cleared. Its window shows it after the next sign-in.");
    });
    guildDungeon.button.OnClick(kClick, [this] {
        if (guildDungeon.IsBlank()) return platform::Log::Info("GM", kNoNumbers);
        if (const auto tid = guildDungeon.Number<uint32_t>()) MClient::OnReqGMCommandForceGuildDungeonOpen(*tid);
    });
    teleportTid.button.OnClick(kClick, [this] {
        if (const auto tid = teleportTid.Number<uint32_t>())
            UITeleportHelper::StartTeloeportEvent(MClient::OnReqTeleportByInfoTid(*tid));
    });
    tutorialGroup.button.OnClick(kClick, [this] {
        if (const auto group = tutorialGroup.Number<int32_t>()) TutorialStart(uint32_t(*group));
    });
    lastTutorialBtn.OnClick(kClick, [] { LastTutorialStart(); });
}

static constexpr const char* kLastTutorial = "TutorialStartGroup";

// Stores the group before starting it. Zero goes to LastTutorialStart, which calls back with a
// stored group or 202000 and never with zero, so the two cannot call each other without end.
void GMCommandPanel::TutorialStart(uint32_t group) {
    if (!group) return LastTutorialStart();
    platform::StoredSettings::SetInt(kLastTutorial, int(group));
    platform::StoredSettings::Save();
    ports::StartTutorial(group);
}

void GMCommandPanel::LastTutorialStart() {
    constexpr int kFirst = 202000;
    const int group = platform::StoredSettings::GetInt(kLastTutorial, 0);
    TutorialStart(uint32_t(group ? group : kFirst));
}

void GMCommandPanel::WireSamples() {
    copiesBtn.OnClick(kClick, [] { TestModels::CopyPlayer(100); });
    moveBtn.OnClick(kClick, [] { TestModels::MoveCopies(true); });
    standBtn.OnClick(kClick, [] { TestModels::MoveCopies(false); });
    // Wires a button that only raises the ItemFound event inside this program. The amount is drawn
    // in the handler, so each press draws again; tid and the flag are copied because the handler
    // outlives this call.
    const auto find = [](ui::Button& button, uint32_t tid, bool isDismantled) {
        button.OnClick(kClick, [=] {
            const auto count = uint64_t(platform::Random::Range(1, 101));
            EventListner::TriggerEvent(events::ItemFound, InvenSlotData(tid, count), isDismantled);
        });
    };
    constexpr uint32_t kGold = 2, kDiamond = 1;
    find(dismantledBtn, kGold, true);
    find(foundBtn, kDiamond, false);
    storageBtn.OnClick(kClick, [] { MClient::OnReqGuildStorageAddSlot(1); });
    guildRankingDotBtn.OnClick(kClick, [] { ports::ResetGuildRankingReddot(); });
    foundingDotBtn.OnClick(kClick, [] { ports::ResetCreatGuildReddot(); });
    rankingDotsBtn.OnClick(kClick, [] { ports::ClearReddotPlayerPrefs(); });
    marketDotsBtn.OnClick(kClick, [] { ports::RemoveShown(); });
}

// The typed floor is only the key for the lookup; the server is sent the TID of the row found for
// that tower and floor. A field without a number is ignored.
void GMCommandPanel::ClearTower(const Field& field, eContentsType tower, const char* done) {
    const auto floor = field.Number<uint32_t>();
    if (!floor) return;
    const Stage_InfiniteTowerTable* row = GetStageTowerInfoByFloor(tower, *floor);
    if (!row) return ToastError("There is no such floor.");
    // The callback keeps done as a bare pointer until the answer arrives, so callers must pass
    // text that lasts, as the literals in WireWorld do.
    MClient::OnReqGMCommandTowerClear(projectvosk_enum::eContentsType(tower), row->TID,
                                      {this, [done, floor = *floor](const auto& reply) {
                                           if (reply) Toast(Format(done, floor));
                                       }});
}
