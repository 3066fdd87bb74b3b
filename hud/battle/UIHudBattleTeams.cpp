/*
 * Fills two columns of slots with the fighters of both sides and brings their units into or out of
 * sight. Each slot is reached through `order`, which holds for each side the indexes of the
 * server's list, with the one whose turn it is in front. Most events end in ShowTeams, which
 * refills the slots and calls PlaceOnField for each fighter, and that in turn calls ShowHealth.
 * NextRound changes `order` first and then draws the same way. OnHit keeps `aims`, from which the
 * enemies' counts are taken, and ShowHealth drops the aims at whoever has no health left.
 */
#include "hud/battle/UIHudBattleTeams.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/social/Chat.h"
#include "client/model/social/TargetShare.h"
#include "client/reddot/BadgeEvents.h"
#include "platform/scene/Object.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/models/UnitModelCtrl.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

using namespace NetData;
using enum projectvosk_enum::eContentsType;

static const ui::LayoutFile layout{"UIHudBattleTeams", R"(
    top-left    14,70  column 6  teamA
    top-right   14,70  column 6  teamB
)"};

static bool IsRelay() { return gameModeType == eContentsType_3vs3Relay; }

// Before the battle's lists have come this gives an empty team, so callers may loop over it or ask
// its size without a test. Taking an element needs a check first.
const UIHudBattleTeams::Team& UIHudBattleTeams::TeamOf(int side) const {
    static const Team none;
    const auto& teams = GetChangeBattleStateData().pvp_mode_load_ui_info;
    return !teams ? none : side ? teams->bteam_cha_info : teams->ateam_cha_info;
}
int UIHudBattleTeams::SideOf(uint64_t cuid) const {
    for (const int side : {0, 1})
        if (FindIn<&BattleCharacterInfoData::cuid>(TeamOf(side), cuid)) return side;
    return -1;
}
// The pointer leads to a member of this part. It is null for a fighter without a slot, such as the
// sixth of a side, since a column has five.
BattleFighterSlot* UIHudBattleTeams::SlotOf(uint64_t cuid) {
    for (const int side : {0, 1})
        for (BattleFighterSlot& slot : SlotsOf(side))
            if (slot.IsSwitchedOn() && slot.Cuid() == cuid) return &slot;
    return nullptr;
}

void UIHudBattleTeams::Wire() {
    // The slot is captured by reference, which holds because the slots are members and live as
    // long as this part.
    for (const int side : {0, 1})
        for (BattleFighterSlot& slot : SlotsOf(side)) slot.targetBuffBtn.OnClick([this, &slot] { OnTap(slot); });
    Listen(events::WaitPlayer, [this] { ShowTeams(); });
    Listen(events::WaitPlayData, [this] { ShowTeams(); });
    Listen(events::BattleStart, [this] { ShowTeams(); });
    Listen(events::PlayAniUpdata, [this] { panel.Run(DrawWeapons(), "DrawWeapons"); });
    Listen(events::PlayerStartOrder, [this](const std::vector<uint64_t>& fighters) { NextRound(fighters); });
    // The result decides a relay's last round.
    Listen(events::PvpContentsInfoUpdateByRedDot, [this] { ShowTeams(); });
    // Bodies that come late take the place that their owner has by now.
    Listen(events::Init5vs5PVPUnitLoadCompleteEvent, [this](uint64_t cuid) { PlaceOnField(cuid); });
    Listen(events::InGamePvpUpdateHPMP, [this](const projectvosk_messages::NotiHpMp& notice) {
        ShowHealth(CharacterMgr::GetUnit(uint64_t(int64_t(notice.actor_oid))));
    });
    Listen(events::InGamePvPSlotUpdateHPMP,
           [this](uint64_t cuid, const auto&) { ShowHealth(CharacterMgr::GetUnitByCuid(cuid)); });
    Listen(events::BattleFieldDmgEvent, [this](uint64_t attacker, uint64_t whom) { OnHit(attacker, whom); });
    Listen(events::NotiEmoticon, [this](uint64_t cuid, int32_t tid) { ShowEmoticon(cuid, uint32_t(tid)); });
    const auto marks = [this] { ShowMarks(); };
    Listen(events::SetTargetUpdate, marks);
    Listen(events::TargetShareUpdateEvent, [this](const auto&...) { ShowMarks(); });
}

void UIHudBattleTeams::Refresh(HUDType) {
    TakeOrder();
    ShowTeams();
}

// Puts both sides back into the server's order, so a team of three gets 0, 1, 2. Aims and kill
// counts belong to the battle before and start anew with it.
void UIHudBattleTeams::TakeOrder() {
    aims.clear();
    for (const int side : {0, 1}) {
        order[size_t(side)].resize(TeamOf(side).size());
        std::ranges::generate(order[size_t(side)], [at = 0]() mutable { return at++; });
    }
    if (IsRelay())
        GameInfoBase::Init3vs3RelayKillDic();
    else
        GameInfoBase::InitBattleContentsKillDic();
}

void UIHudBattleTeams::ShowTeams() {
    // The lists can arrive or change in size after the order was taken. Without a new one, the
    // lookup by slot below could read past its end. Lists of the same size keep the order, and
    // with it the turns of a relay.
    if (order[0].size() != TeamOf(0).size() || order[1].size() != TeamOf(1).size()) TakeOrder();
    const int mine = SideOf(GetCharInfoCuid());
    const auto& battle = GetChangeBattleStateData();
    const bool isWaiting = battle.state_id == eBattleState::eBattleState_WaitPlayer;
    for (const int side : {0, 1}) {
        const Team& team = TeamOf(side);
        // For an empty team this is the end iterator. It is read only for a slot that is switched
        // on, which needs at least one fighter. Of several with equal points the first is the
        // leader.
        const auto leader =
            std::ranges::max_element(team, {}, [](const auto& each) { return uint64_t(each->BattlePoint); });
        auto& slots = SlotsOf(side);
        for (int at = 0; at < slots.size(); ++at) {
            BattleFighterSlot& slot = slots[at];
            slot.SetActive(size_t(at) < team.size());
            if (!slot.IsSwitchedOn()) continue;
            // The slot's number and the fighter's place differ once a relay has moved on: with the
            // order 1, 2, 0 the top slot shows the second of the server's list.
            const int place = order[size_t(side)][size_t(at)];
            const auto& who = *team[size_t(place)];
            // `turn` is the place in the server's list and stays with the fighter wherever his
            // slot is, while `waits` goes by the slot: in a relay, everybody below the top one.
            slot.Show(who, {.isOwnSide = side == mine,
                            .isLeader = isTeamPVPMode() && &who == leader->Get(),
                            .turn = IsRelay() ? place : -1,
                            .waits = IsRelay() && at > 0});
            slot.ShowReady(isWaiting, std::ranges::find(battle.ready_player_cuids, uint64_t(who.cuid)) !=
                                          battle.ready_player_cuids.end());
            PlaceOnField(who.cuid);
        }
    }
    // The slots may hold other fighters now, so the marks have to be set again.
    ShowMarks();
}

// Needs both the unit and a slot that shows its owner, and they come in either order. That is why
// both ShowTeams and the event of a loaded unit call it; the call that comes too early does
// nothing.
void UIHudBattleTeams::PlaceOnField(uint64_t cuid) {
    UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid);
    BattleFighterSlot* slot = SlotOf(cuid);
    if (!unit || !slot) return;
    const int side = SideOf(cuid), mine = SideOf(GetCharInfoCuid());
    const auto& turns = order[size_t(side)];
    // In a relay only the one in front of his side's order fights, elsewhere everybody does.
    const bool fights = !IsRelay() || TeamOf(side)[size_t(turns[0])]->cuid == cuid;
    unit->isTeam = side == mine;
    unit->SetBattlewaitVisible(fights);
    unit->BattlewaitVisible(fights);
    unit->SetShowNaming(fights);
    if (IsRelay()) fights ? unit->ShowPet() : unit->ShowOffPet();
    if (fights) unit->OnRefreshUnitNameUI(eUnitNameRefreshType::InitPVPContents);
    // Runs again for the same fighter at each ShowTeams, so both records are looked up before they
    // are made. He enters `loseCuid` when he comes in, not when he is beaten. The camera follows
    // only the fighter of the player's own side.
    if (IsRelay() && fights) {
        Tell(ports::SetRelayPlayer, side == 0, cuid);
        if (std::ranges::find(*loseCuid, cuid) == loseCuid->end()) loseCuid->push_back(cuid);
        if (!GetAddBattleModePlayerResult(cuid)) AddBattleModePlayerResultData(cuid, 0);
        if (side == mine) InGameCameraMgr::SetTargetCamera(unit->Owner());
    }
    ShowHealth(unit);
}

// While everybody is counted in.
Routine UIHudBattleTeams::DrawWeapons() {
    // The wait ends this much before the longest animation does. With lengths of 1.2 and 2.0
    // seconds it lasts 1.75.
    constexpr double kBlend = 0.25;
    double seconds = 0;
    // Units can go away during the wait, so they are kept as Refs and tested again after it.
    std::vector<platform::Ref<UnitBase>> fighters;
    for (const int side : {0, 1})
        for (const auto& who : TeamOf(side)) {
            UnitBase* unit = CharacterMgr::GetUnitByCuid(who->cuid);
            if (!unit) continue;
            fighters.emplace_back(unit);
            unit->AllTargetClear(0);
            UnitModelCtrl* model = unit->GetUnitModelCtrl();
            // Whoever has no model or weapon draws nothing, but is already in `fighters` and takes
            // the battle stance with the others.
            if (!model || !unit->GetActorBaseInfo()->WeaponItemTid) continue;
            model->SetActiveWeaponModels(true);
            const double length = model->GetAniTime(eUnitAni::Weapon_On);
            if (length > 0) unit->PlayAnimation(eUnitAni::Weapon_On, 0.1f, true);
            // Starting from 0, the maximum also keeps the wait from becoming negative when no
            // animation has a length.
            seconds = std::max(seconds, length - kBlend);
        }
    co_await platform::Seconds(seconds);
    for (const auto& unit : fighters)
        if (unit) unit->SetBattleType();
    isPvpStartCount = false;
}

// Whoever isn't named again has lost: the next of his side comes in.
void UIHudBattleTeams::NextRound(const std::vector<uint64_t>& fighters) {
    // Any other number of names leaves the order as it is and only redraws.
    if (fighters.size() == 2)
        for (const int side : {0, 1}) {
            auto& turns = order[size_t(side)];
            if (turns.empty()) continue;
            // The one who has fought for this side until now. If he is named again he stays in
            // front.
            const uint64_t last = TeamOf(side)[size_t(turns[0])]->cuid;
            if (std::ranges::find(fighters, last) != fighters.end()) continue;
            // The beaten one goes to the end: 0, 1, 2 becomes 1, 2, 0. This must come before
            // ShowTeams, which shows and hides the units by the new order.
            std::ranges::rotate(turns, turns.begin() + 1);
            if (const UnitBase* next = CharacterMgr::GetUnitByCuid(TeamOf(side)[size_t(turns[0])]->cuid))
                EffectManager::Spawn_NormalStatic({"Fx_Return_Start", eEffectLimitType::Unlimited, 1},
                                                  next->Position());
        }
    ShowTeams();
}

void UIHudBattleTeams::ShowHealth(const UnitBase* unit) {
    BattleFighterSlot* slot = unit ? SlotOf(unit->GetCuid()) : nullptr;
    if (!slot) return;
    const auto health = unit->GetHPMPInfo();
    // In team battles a unit that is out of sight counts as beaten, whatever health it still
    // reports.
    const bool hasLeft = isTeamPVPMode() && !unit->is_battlewait_visible();
    const uint32_t hp = hasLeft ? 0 : uint32_t(health->CurHp);
    slot->ShowHealth(hp, health->MaxHp, health->CurMp, health->MaxMp);
    // Nobody attacks the beaten any more. The numbers on the slots follow at the next OnHit, which
    // counts anew.
    if (!hp) std::erase_if(aims, [&](const auto& aim) { return aim.second == unit->GetCuid(); });
}

// An enemy is attacked; whoever is beaten may watch his friends.
void UIHudBattleTeams::OnTap(BattleFighterSlot& slot) {
    UnitBase *me = CharacterMgr::m_MainPlayer.Get(), *unit = CharacterMgr::GetUnitByCuid(slot.Cuid());
    // A slot without a unit, or one whose fighter is beaten, does not answer. Neither does an
    // enemy's slot once the player is beaten, nor a friend's while he still fights.
    if (!me || !unit || !slot.IsAlive()) return;
    if (me->Usable() && !slot.IsOwnSide() && !unit->WaitsInRelay()) {
        ui::PlaySound(ui::Sound::Press);
        me->SetTarget(unit->GetSuid());
        me->SetAttackTarget(unit->GetSuid(), true);
    } else if (!me->Usable() && slot.IsOwnSide()) {
        ui::PlaySound(ui::Sound::Tab);
        // Goes through both sides, so that the mark of the one watched before goes out and a
        // single slot has it.
        for (const int side : {0, 1})
            for (BattleFighterSlot& each : SlotsOf(side)) each.WatchImage.SetActive(&each == &slot);
        InGameCameraMgr::SetTargetCamera(unit->Owner());
    }
}

// Only what the player's own side does is shown: whom each attacks, and how many attack each enemy.
void UIHudBattleTeams::OnHit(uint64_t attacker, uint64_t whom) {
    const int mine = SideOf(GetCharInfoCuid());
    if (SideOf(attacker) != mine) return;
    // Each attacker has at most one aim, so the old one goes before the new one is added. If 1 and
    // 2 attack 9 and then 1 hits 8, both 8 and 9 are left with one.
    std::erase_if(aims, [=](const auto& aim) { return aim.first == attacker; });
    const UnitBase* victim = CharacterMgr::GetUnitByCuid(whom);
    const bool isAlive = victim && victim->Usable();
    if (isAlive) aims.emplace_back(attacker, whom);
    if (BattleFighterSlot* slot = SlotOf(attacker)) slot->ShowAim(isAlive ? victim->GetNickName() : std::string());
    // All enemies are counted again, since the attacker's former target has lost one too.
    for (BattleFighterSlot& enemy : SlotsOf(mine ? 0 : 1))
        enemy.ShowHits(int(std::ranges::count(aims, enemy.Cuid(), &std::pair<uint64_t, uint64_t>::second)));
}

// Sets two marks that don't depend on each other: the player's own target, while he can fight, and
// the target shared with his side, until it is released. A slot without a unit loses both.
void UIHudBattleTeams::ShowMarks() {
    const UnitBase* me = CharacterMgr::m_MainPlayer.Get();
    const auto& shared = GetBattleModeShareData();
    for (const int side : {0, 1})
        for (BattleFighterSlot& slot : SlotsOf(side)) {
            const UnitBase* unit = slot.IsSwitchedOn() ? CharacterMgr::GetUnitByCuid(slot.Cuid()) : nullptr;
            slot.targetObj.SetActive(unit && me && me->Usable() && me->GetTargetSuid() == unit->GetSuid());
            slot.leaderTargetObj.SetActive(unit && shared && !shared->IsReleseTarget &&
                                           shared->TargetActorOID == unit->GetSuid());
        }
}

// Over whoever fights; those who wait are out of sight.
void UIHudBattleTeams::ShowEmoticon(uint64_t cuid, uint32_t tid) {
    constexpr double kSeconds = 3;
    const int side = SideOf(cuid);
    // Must come before the lookups below, which use the side as an index.
    if (side < 0) return;
    if (TeamOf(side)[size_t(order[size_t(side)][0])]->cuid == cuid)
        return GameInfoBase::AttachChatEmoticonLabel(cuid, tid);
    BattleFighterSlot* slot = SlotOf(cuid);
    if (!slot) return;
    slot->ShowEmoticon(ResourcesLoader::GetEmoticonSprite(tid));
    // The cuid in the name gives each fighter a delay of his own.
    panel.After(kSeconds, "Emoticon" + std::to_string(cuid), [slot] { slot->ShowEmoticon(""); });
}
