// What a unit does around the player: people who offer something, areas, pets, names, and marks over hunted monsters.
#include "client/model/character/ActorInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Contents.h"
#include "client/requests/World.h"
#include "client/settings/KeyPorts.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/render/Views.h"
#include "platform/ui/Screen.h"
#include "rules/quest/QuestMonsters.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Ranking.h"
#include "ui/doors/Restoration.h"
#include "ui/doors/Shop.h"
#include "ui/doors/Stages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/PetBase.h"
#include "world/play/AutoPlay.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

using enum eNpcUnitEventType;
using platform::Vector3;

// ---- people

static constexpr uint32_t kCoachman = 5;  // an NpcType: sends the player somewhere

// From afar the main player goes there first.
void UnitBase::OnFindNPCEvent(UnitBase& person) {
    // The stopping point at 3 lies within the 5 that count as near, so a player who has walked
    // there can deal with the person directly.
    constexpr float kNear = 5, kStandsAt = 3;
    const Npc_InfoTable* row = person.GetNpcData();
    if (!row) return;
    // A new choice replaces the old one; otherwise arriving here could still set off what was
    // reserved with someone else.
    OnClearReservationNPCEvent();
    // Tours are about what people offer.
    const bool talks =
        row->NpcType != kCoachman && !ports::IsTutorialActive() && UIQuestHelper::GetCurrentQuestNpcInfo(row->TID);
    // Decided now and kept in the reservation. A coachman gets OpenPanel even with a quest,
    // because TravelWith reports that quest's objective itself.
    const eNpcUnitEventType event = talks ? Talk : OpenPanel;
    // Points from the person to the player, so the goals below lie on the player's side of the
    // person.
    const Vector3 way = Position() - person.Position();
    const float away = way.Length();
    if (away > kNear) {
        CharacterMgr::FinishAutoMove();
        // The event waits here until OnActivateReservationNPCEvent. From 12 units away the player
        // is sent to the point 3 units before the person.
        reserved = {&person, event};
        MClient::ReqSetMovePosition(person.Position() + way.Normalized() * kStandsAt);
        return;
    }
    LookAtPosition(person.Position(), 180);
    person.ActivateNpcEvent(event);
    // A player still walking gets a new, close goal. At 4 units that is the point 3 units from the
    // person; at 2 the min gives 2, the player's own place, so nobody has to step back.
    if (state != eUnitState::Move) return;
    MClient::ReqSetMovePosition(person.Position() + way.Normalized() * std::min(kStandsAt, away));
    CharacterMgr::FinishAutoMove();
}

void UnitBase::OnActivateReservationNPCEvent() {
    // Emptied before the event runs, so a second call does nothing and a reservation made during
    // the event isn't wiped afterwards.
    const auto due = std::exchange(reserved, {});
    if (due.person && due.event != None) due.person->ActivateNpcEvent(due.event);
}
void UnitBase::OnClearReservationNPCEvent() { reserved = {}; }

static void TravelWith(const Npc_InfoTable& coachman) {
    using projectvosk_enum::eQuestObjectiveType;
    // The first value names where the journey goes; without one there is neither a teleport nor a
    // quest report.
    if (coachman.NpcFunctionValue.empty()) return;
    UITeleportHelper::OnUseTeleport(coachman.NpcFunctionValue[0], true, true, eUITeleportMoveType::Teleport);
    const auto* talk = UIQuestHelper::GetCurrentQuestNpcInfo(coachman.TID);
    const auto* line = talk ? UIQuestHelper::GetRecordOfQuest(talk->QuestTid) : nullptr;
    // The objective counts only if the player has a record of this quest line, it isn't finished,
    // and it stands at the very quest this person is part of.
    if (line && !line->isClear && line->CurrentQuestTid() == talk->QuestTid)
        MClient::QuestObjectiveDone(eQuestObjectiveType::QuestObjectiveType_NpcTeleport, talk->value1, talk->value2);
}

// The numbers are NpcType values from the table. Keeper comes to 4, so kCoachman's 5 fits between
// it and Citizens without a clash in the switch.
static void OpenWhatTheyOffer(const Npc_InfoTable& person) {
    enum : uint32_t { Nothing, Shop, Buyer, Healer, Keeper, Citizens = 12, Repeats = 17 };
    // Closed before the switch, so the last panel also goes for types that open nothing, such as
    // an unlisted number or a shop without a value. Type 0 leaves it open.
    if (person.NpcType != Nothing) UIMgr::CloseLastPanel();
    switch (person.NpcType) {
        case Shop:
            if (!person.NpcFunctionValue.empty())
                UIMgr::OpenPanel<NpcShopPanelNew>(person.NpcFunctionValue[0], std::string(person.NpcTitle));
            return;
        case Buyer:
            return void(UIMgr::OpenPanel<NpcSellPanelNew>());
        case Healer:
            return void(UIMgr::OpenPanel<UIRestorationPanel>());
        case Keeper:
            return void(UIMgr::OpenPanel<NpcStoragePanelNew>());
        case kCoachman:
            return TravelWith(person);
        case Citizens:
            return void(UIMgr::OpenPanel<UICitizenshipPanel>());
        case Repeats:
            // 0 means there is no repeat quest to offer, and no window opens.
            if (const uint32_t quest = UIQuestHelper::GetRepeatQuestNPCQuestTid(person.TID))
                UIMgr::OpenPanel<UIQuestAcceptPopUp>(quest);
            return;
        default:
            return;
    }
}

// Runs on the person, not on the player: npc and cid are those of the one addressed. While the
// game is active the HUD menu closes whatever the event, even if this unit has no NPC row.
void UnitBase::ActivateNpcEvent(eNpcUnitEventType event) {
    if (!GameInfoBase::InGameActive()) return;
    if (npc && event == OpenPanel) OpenWhatTheyOffer(*npc);
    if (npc && event == Talk) UIQuestHelper::TalkToQuestNpc(cid);
    ports::CloseHudMenu();
}

// ---- where it is

void UnitBase::WatchSurroundings() {
    // The view timer stands for both: if it runs, the area timer isn't started a second time
    // either.
    if (IsRunning("view")) return;
    Every(0.2, "view", [this] {
        const platform::CameraView* camera = InGameCameraMgr::GetCurrentCamera();
        // Without a camera or screen nothing can be measured, so the last isInView stays.
        if (!camera || !ui::Screen::Main()) return;
        const bool is = InGameCameraMgr::IsNearScreen(camera->ToScreen(Position()));
        // The pet is switched only when the answer changes, not at every check.
        if (std::exchange(isInView, is) != is && pet) pet->EnablePet(is);
    });
    if (mainPlayer)
        Every(0, 1.5, "area", [this] {
            // Reading the flag also clears it, so a player who stands still causes no further area
            // lookups.
            if (std::exchange(isPlayerMove, false)) UpdateAreaData();
        });
}

// The title shows once for each new area, also across stages.
void UnitBase::UpdateAreaData() {
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    // An open photo setting leaves currentAreaId as it was, so a check after a later move can
    // still notice the new area.
    if (!area || area->TID == currentAreaId || ports::IsPhotoSettingOpen()) return;
    SoundMgr::instance()->PlayAudio(area->AreaBGM);
    // PvP gets the area's music but no title, and neither of the two remembered ids changes.
    if (NetData::isPVPMode()) return;
    currentAreaId = area->TID;
    // currentAreaId belongs to this unit, LastAreaId to the session's data. A new unit in the same
    // area thus starts the music again, but the title stays away.
    if (std::exchange(NetClientData::LastAreaId, area->TID) != area->TID)
        UIMgr::OpenPanel<TitleDongunePanel>(area->StageTID, area->TID);
}

void UnitBase::BattlewaitVisible(bool on) {
    if (model) model->PvPModelShow(on);
}
// In 5vs5 units show at once; in the 3vs3 relay only those with isVisibleWaiting set do. Other PvP
// modes change nothing here.
void UnitBase::OnPVPUnitViewSetting() {
    using enum projectvosk_enum::eContentsType;
    const auto mode = NetData::CurrentStageModeType();
    if (!NetData::isPVPMode()) return;
    if (mode == eContentsType_5vs5) {
        EventListner::TriggerEvent(events::Init5vs5PVPUnitLoadCompleteEvent, cuid);
        BattlewaitVisible(true);
        OnRefreshUnitNameUI(eUnitNameRefreshType::InitPVPContents);
    } else if (mode == eContentsType_3vs3Relay) {
        BattlewaitVisible(isVisibleWaiting);
        EventListner::TriggerEvent(events::Init5vs5PVPUnitLoadCompleteEvent, cuid);
    }
}

// ---- pets, as far as the player wants to see them

void UnitBase::ShowPet() {
    // Called again after a change of pet or option, it brings the pet in line: shown if there is
    // one and the option for one's own or others' pets allows it, cleared otherwise.
    if (type != eUnitType::Player) return;
    const auto& options = SettingDataSet::GetSettingPanelData().gameData.character;
    const bool isWanted = mainPlayer ? options.showMyPet : options.showOtherPet;
    if (!info->PetTid || !isWanted) return ShowOffPet();
    if (!pet) pet = std::make_unique<PetBase>();
    pet->ShowPet(*this, info->PetTid, info->PetStarGrade);
}
void UnitBase::ShowOffPet() {
    // Clears the body but keeps the PetBase, which the next ShowPet uses again.
    if (pet) pet->Clear();
}
void UnitBase::SetViewPet(bool on) {
    if (pet) pet->EnablePet(on);
}

// ---- names and marks

void UnitBase::SetShowNaming(bool on) {
    isNamed = on;
    on ? OnRefreshUnitNameUI() : ports::WithDrawName(suid);
}
// The reason for the refresh is ignored; each one leads to the same call.
void UnitBase::OnRefreshUnitNameUI(eUnitNameRefreshType) { ports::RefreshUnitName(*this); }

void UnitBase::ShowBuffEffect() {
    for (const auto& ability : info->AddAbilitys)
        if (ability) buffs.AddBuff(ability->AbilityOID, ability->SkillAbilityTid, ability->DurationMilliSec, 0, false);
}

// Takes the smaller of the two quest types that the monster's grade and its TID give, where 0
// means none: 3 and 1 give 1, the main mark, while 0 and 2 give 2, the other one. A dying monster
// keeps quest at 0 and so loses its mark.
void UnitBase::SetQuestMonsterFxEffect() {
    constexpr uint32_t kMain = 1;
    uint32_t quest = 0;
    if (monster && state != eUnitState::Dying)
        for (const uint32_t each :
             {UIQuestHelper::GetQuestMonsterRecord().GetQuestType_InMonsterGrade(monster->MonsterGrade),
              UIQuestHelper::GetQuestMonsterRecord().GetQuestType_InMonsterTid(monster->TID)})
            if (each && (!quest || each < quest)) quest = each;
    if (!quest) return ReleaseFxQuestEffect();
    // A mark that is already up stays, so repeated calls don't pile up effects.
    if (questMark != EffectManager::kNone) return;
    questMark = EffectManager::Spawn_Normal(
        {.name = quest == kMain ? "Fx_QuestMark_Main" : "Fx_QuestMark_Sub", .seconds = 1e9}, Owner(),
        {this, [this](platform::Object& sign) {
             // Kept so that the sign can be moved later, when the name or number above the monster
             // comes or goes.
             questSign = &sign;
             sign.SetLocalPosition({0, monster->BoxColliderSize.Get(1) + questSignAbove, 0});
         }});
}
void UnitBase::SetFxQuestEffectPosition(bool hasName, bool hasNumber) {
    constexpr float kAlone = 0.8f, kName = 1.3f, kNumber = 0.5f;
    // A name alone gives 1.3, a number alone 0.5, both 1.8, and neither 0.8. The value is stored
    // even without a sign, so one that appears later starts at the right height.
    questSignAbove = hasName || hasNumber ? (hasName ? kName : 0) + (hasNumber ? kNumber : 0) : kAlone;
    if (questSign && monster) questSign->SetLocalPosition({0, monster->BoxColliderSize.Get(1) + questSignAbove, 0});
}
void UnitBase::ReleaseFxQuestEffect() {
    questSign = nullptr;  // another's from now on
    // Back at kNone, a second release has no old handle to remove, and SetQuestMonsterFxEffect can
    // put up a new mark.
    EffectManager::RemoveEffect(std::exchange(questMark, EffectManager::kNone));
}
