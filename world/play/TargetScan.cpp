/*
 * Decides whom the main player attacks and who appears in the list of units nearby. The search for
 * a target tries those already chosen or listed, and then the groups named in the options, taking
 * the nearest on foot. The list ranks units by kind and way; it is kept for the search only after
 * a caller hands it to AddCachedScanUnitInfos. Both leave out released units and share one memory
 * of attackers, releases and the last list, which ForgetFights empties. The inner helpers use the
 * main player unchecked, so the public functions test for it first.
 */
#include "world/play/TargetScan.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/social/Friends.h"
#include "client/settings/SettingDataSet.h"
#include "core/ExpiringMap.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/nav/NavMesh.h"
#include "rules/quest/QuestMonsters.h"
#include "rules/social/Relation.h"
#include "world/map/InGameMapMgr.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;
using CharacterMgr::m_MainPlayer;

namespace {

constexpr float kNoWay = 999999, kFurthest = 50;  // metres on foot

// What a unit is to the main player, as the options count it. The last one they don't know.
enum MonsterKind : uint32_t { kAims = 1, kNamed = 2, kWarlike = 4, kQuest = 8, kNormal = 16, kBoss = 32, kBites = 256 };
// Bits, since one player can be several of these at once. They are compared directly with
// ScanPlayerTypeValue from the settings, so the numbers must not change.
enum PlayerKind : uint32_t {
    kAimsAtMe = 1,
    kHurtMe = 2,
    kAlert = 4,
    kAlertGuild = 8,
    kOther = 16,
    kGuild = 32,
    kProtected = 64,
    kUnion = 128
};

struct Memory {
    ExpiringMap<uint64_t> attackers, released;
    CharacterMgr::ScanUnits scan;
};
Memory& memory() {
    // Built at the first call, so it doesn't depend on the order in which static objects of the
    // program start.
    static Memory kept;
    return kept;
}

bool IsProtected(UnitBase& unit) { return unit.GetUnitBuffCtrl().HasPvpProtectedMode(); }
bool AimsAtMe(const UnitBase& unit) { return unit.GetAttackTargetSuid() == m_MainPlayer->GetSuid(); }
bool HurtMe(const UnitBase& unit) { return memory().attackers.Has(unit.GetSuid()); }

uint32_t MonsterKinds(const UnitBase& unit) {
    const MonsterTable* row = unit.GetMonsterData();
    // Without a row a monster has no kind. The scan leaves it out, and only the group that asks
    // for no kind can still accept it.
    if (!row) return 0;
    const uint32_t grade = row->MonsterGrade == eMonsterGrade::Normal  ? kNormal
                           : row->MonsterGrade == eMonsterGrade::Elite ? kNamed
                           : row->MonsterGrade == eMonsterGrade::Boss  ? kBoss
                                                                       : 0;
    const Record_QuestMonsterInfo& hunts = UIQuestHelper::GetQuestMonsterRecord();
    const bool isHunted = !hunts.isEmpty() && (hunts.isMonsterTid(row->TID) || hunts.isMonsterGrade(row->MonsterGrade));
    // The bits add up: an elite that aims at the player and has hurt it gives 2 + 1 + 256 = 259.
    return grade | (AimsAtMe(unit) ? kAims : 0) | (unit.IsWarLikeMonster() ? kWarlike : 0) | (isHunted ? kQuest : 0) |
           (HurtMe(unit) ? kBites : 0);
}
uint32_t PlayerKinds(UnitBase& unit) {
    const Relation relation = RelationTo(*unit.GetActorBaseInfo());
    uint32_t kinds = (AimsAtMe(unit) ? kAimsAtMe : 0) | (NetData::isAlertUseInfo(unit.GetCuid()) ? kAlert : 0) |
                     (relation.isAlert ? kAlertGuild : 0) | (relation.isGuild ? kGuild : 0) |
                     (relation.isUnion ? kUnion : 0);
    // Only somebody with none of the ties above is an other. Hurting and protection are added
    // afterwards and don't change that: a stranger who hurt the player is 16 + 2 = 18.
    if (!kinds) kinds = kOther;
    return kinds | (HurtMe(unit) ? kHurtMe : 0) | (IsProtected(unit) ? kProtected : 0);
}

// Monsters that somebody else fights are left to them.
bool IsLeftToOthers(const UnitBase& monster) {
    const SettingBattleTabData& wanted = SettingDataSet::GetSettingPanelData().battleData;
    const UnitBase* hunter = CharacterMgr::GetUnit(monster.GetMannerModeMonsterAttackerSuid());
    // Nobody to be polite to: the mode is off, the hunter is gone or unusable, or it is the main
    // player.
    if (!wanted.isMannerModeOn || !hunter || !hunter->Usable() || hunter->isMainPlayer()) return false;
    const Relation relation = RelationTo(*hunter->GetActorBaseInfo());
    // Each option lifts the politeness towards one circle. With isPartyGruild on, a monster that a
    // guild member fights isn't left alone; with all three off, each hunter is respected.
    return !(wanted.isPartyGruild && (relation.isGuild || relation.isParty)) &&
           !(wanted.isEnemyPartyGuild && (relation.isAlert || NetData::isAlertUseInfo(hunter->GetCuid()))) &&
           !(wanted.isUnionGuild && relation.isUnion);
}

// ---- searches

// On foot, all the way: whoever hunts mustn't stand before an obstacle.
float WayTo(Vector3 at) {
    constexpr float kReach = 100;
    const auto& mesh = NavMesh::Main();
    // The place is first moved to the nearest walkable point within 100, since a unit may stand
    // slightly off the mesh.
    if (!mesh || !mesh->Nearest(at, kReach, at)) return kNoWay;
    const NavMesh::Path path = mesh->FindPath(m_MainPlayer->Position(), at);
    return path.isComplete ? path.Length() : kNoWay;
}

// kNoWay for one that is too far or left alone.
float DistanceTo(const UnitBase& unit, bool isAuto, bool sparesBosses) {
    const Vector3 at = unit.Position();
    // By hand only the way counts, and it must be under 50. The ranges and the spared bosses below
    // are for auto mode.
    if (!isAuto) {
        const float way = WayTo(at);
        return way < kFurthest ? way : kNoWay;
    }
    if (sparesBosses && SettingDataSet::GetSettingPanelData().battleData.isBoss && unit.IsBossMonster() &&
        CharacterMgr::isMainPlayerBossExceptArea)
        return kNoWay;
    const bool isField = NetData::gameModeType == projectvosk_enum::eContentsType::eContentsType_Base;
    // The chosen range holds only in the base mode and where the stage doesn't lift it. Elsewhere
    // only the limit of 50 on foot is left in practice.
    const float range = isField && !CharacterMgr::isMainPlayerUnlimitedDist
                            ? CharacterMgr::GetMainPlayerAutoAttackDistance()
                            : CharacterMgr::kNoDistance;
    // The straight distance is cheap, so it rules out the far ones before a way is searched.
    if (CharacterMgr::GetTargetDistance_MainPlayer(at) > range) return kNoWay;
    const float way = WayTo(at);
    // Detours are allowed up to twice the range. With 15, a unit 14 away behind a wall is taken if
    // the way is 28, but not if it is 32.
    return way < 2 * range && way <= kFurthest ? way : kNoWay;
}

// The nearest on foot of those who pass. A way costs much more than a straight line, which is never longer.
template <class Test>
UnitBase* Nearest(Test test, bool sparesBosses) {
    struct Candidate {
        UnitBase* unit;
        float straight;
    };
    std::vector<Candidate> candidates;
    CharacterMgr::ForEachUnit([&](UnitBase& unit) {
        if (&unit != m_MainPlayer.Get() && unit.Usable() && unit.GetUnitState() != eUnitState::Spawn &&
            !CharacterMgr::isAttackTargetRelease(unit.GetSuid()) && test(unit))
            candidates.push_back({&unit, CharacterMgr::GetTargetDistance_MainPlayer(unit.Position())});
    });
    std::ranges::sort(candidates, {}, &Candidate::straight);
    UnitBase* nearest = nullptr;
    float least = kNoWay;
    for (const Candidate& each : candidates) {
        if (each.straight >= least || each.straight > kFurthest) break;
        const float way = DistanceTo(*each.unit, CharacterMgr::AutoMode(), sparesBosses);
        // Since least starts at kNoWay, somebody without a way is not chosen, and the result is
        // null if nobody has one.
        if (way < least) {
            least = way;
            nearest = each.unit;
        }
    }
    return nearest;
}

bool IsHighEnough(const UnitBase& unit) {
    return int64_t(unit.PlayerLevel()) >= GameCoreGroupLowData::GetConfigValue1_Tid(config::PvpLevel);
}

// Whom the options name, in their order; each is a bit of them.
struct Group {
    // Players and monsters have bits of their own with different meanings, so this must be known
    // before kinds can be read.
    bool isOfPlayers;
    uint32_t kinds;  // all of these
    bool heedsManners = false;
};
// The position of a group is its bit in the rank: 6 has bits 1 and 2, so it looks for monsters
// that hurt the player and then for named ones. The last group asks for no kind and so takes any
// monster that isn't left to others. A monster that hurt the player is attacked even if somebody
// else fights it.
constexpr Group kGroups[] = {
    {true, kHurtMe | kAlert}, {false, kBites},       {false, kNamed, true}, {true, kAlertGuild},
    {false, kWarlike, true},  {false, kQuest, true}, {false, 0, true},
};

UnitBase* SearchGroups(int32_t rank) {
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    for (size_t i = 0; i < std::size(kGroups); ++i) {
        const Group& group = kGroups[i];
        if (!(rank & 1 << i)) continue;
        // While hunting by itself, a player under protection passes over the groups of players; by
        // hand it doesn't.
        if (group.isOfPlayers && CharacterMgr::AutoMode() && IsProtected(*m_MainPlayer)) continue;
        const bool isByGuild = group.kinds == kAlertGuild;
        if (isByGuild && area && area->EnemyGuildTarget == 1) continue;
        const auto belongs = [&](UnitBase& unit) {
            if (unit.GetUnitType() != (group.isOfPlayers ? eUnitType::Player : eUnitType::Monster)) return false;
            if (!group.isOfPlayers)
                return (MonsterKinds(unit) & group.kinds) == group.kinds &&
                       !(group.heedsManners && IsLeftToOthers(unit));
            return (PlayerKinds(unit) & group.kinds) == group.kinds && !IsProtected(unit) &&
                   (!isByGuild || IsHighEnough(unit));
        };
        // The first group with somebody in reach wins, even if a later one has somebody nearer.
        // Bosses may be spared only in groups of monsters.
        if (UnitBase* found = Nearest(belongs, !group.isOfPlayers)) return found;
    }
    return nullptr;
}

UnitBase* SearchFighter() {
    // Everybody but monsters, team members and those waiting for their turn in a relay; the
    // options about groups aren't asked.
    return Nearest(
        [](UnitBase& unit) { return unit.GetUnitType() != eUnitType::Monster && !unit.isTeam && !unit.WaitsInRelay(); },
        false);
}

UnitBase* StillWanted(UnitBase* target, bool alsoArriving) {
    // A unit that is still spawning is refused unless alsoArriving is set. Null is allowed and
    // gives null.
    return target && target->Usable() && m_MainPlayer->CheckAttakableArea(target, false) &&
                   (alsoArriving || target->GetUnitState() != eUnitState::Spawn)
               ? target
               : nullptr;
}

// ---- the scan

struct RankedKinds {
    bool isOfPlayers;
    // In order of preference. Places left empty are 0 and match nobody, because a kind of 0 shares
    // no bit with any unit.
    uint32_t kinds[8];
};
constexpr RankedKinds kMonsters{false, {kAims, kNamed, kWarlike, kQuest, kNormal, kBoss}};
// The index is the bit in immediAttackRank and also the tens of the key in ScanKey, so entries
// can't be moved without changing what stored options mean.
constexpr RankedKinds kRanks[] = {{true, {kAimsAtMe, kHurtMe, kAlert, kAlertGuild, kGuild, kOther, kProtected, kUnion}},
                                  kMonsters,
                                  {true, {kAimsAtMe, kHurtMe, kAlert, kAlertGuild, kProtected, kUnion}},
                                  kMonsters,
                                  kMonsters,
                                  kMonsters};

// Smaller goes first; 0 for whom the player doesn't look for.
int ScanKey(UnitBase& unit) {
    const SettingPanelDataGroup& options = SettingDataSet::GetSettingPanelData();
    const bool isPlayer = unit.GetUnitType() == eUnitType::Player;
    if (!isPlayer && unit.GetUnitType() != eUnitType::Monster) return 0;
    const uint32_t wanted =
        uint32_t(isPlayer ? options.scanData.ScanPlayerTypeValue : options.scanData.ScanMonsterTypeValue);
    const uint32_t all = isPlayer ? PlayerKinds(unit) : MonsterKinds(unit), kinds = all & wanted;
    // A protected player is listed only if protected ones are wanted, even when another wanted
    // kind fits.
    if (!kinds || (isPlayer && all & kProtected && !(wanted & kProtected))) return 0;
    // Everybody wanted gets the same key, so the list is ordered by distance alone.
    if (options.scanData.isDistance) return 1;
    for (size_t rank = 0; rank < std::size(kRanks); ++rank) {
        if (!(options.controlData.immediAttackRank & 1 << rank) || kRanks[rank].isOfPlayers != isPlayer) continue;
        const auto& order = kRanks[rank].kinds;
        const auto first = std::ranges::find_if(order, [=](uint32_t kind) { return kind & kinds; });
        // A monster that is warlike and normal, with rank 1 set and both kinds wanted, matches
        // kWarlike at position 2 and gets 1 * 10 + 2 + 1 = 13. Eight positions at most keep the
        // ranks apart, and the added 1 keeps the best key from being 0, which would mean nobody.
        if (first != std::end(order)) return int(rank) * 10 + int(first - order) + 1;
    }
    return 0;
}

}  // namespace

// ---- distances

float CharacterMgr::GetTargetDistance_MainPlayer(Vector3 to) {
    // Without a player everything is at kNoDistance, so callers need no check of their own.
    return m_MainPlayer ? Distance(m_MainPlayer->Position(), to) : kNoDistance;
}
float CharacterMgr::GetTargetNavDistance_MainPlayer(Vector3 to) {
    return m_MainPlayer ? GetTargetNavDistance(m_MainPlayer->Position(), to) : kNoDistance;
}
// Tables know no heights: what is nearest to a place deep under a hill's side lies beside it, not above.
static bool LiftToGround(const NavMesh& mesh, Vector3& at) {
    constexpr float kReach = 100, kAbove = 0.1f;
    constexpr int kTries = 8;
    Vector3 ground = at;
    for (int i = 0; i < kTries; ++i) {
        // Each try keeps x and z and starts from the height found last, so the search climbs the
        // slope until the point lies within 0.1 of the place seen from above. After eight tries
        // the last point found is taken as it is.
        if (!mesh.Nearest({at.x, ground.y, at.z}, kReach, ground)) return false;
        if (CharacterMgr::DistanceToVec2(ground, at) < kAbove) break;
    }
    at = ground;
    return true;
}
float CharacterMgr::GetTargetNavDistance(Vector3 from, Vector3 to) {
    const auto& mesh = NavMesh::Main();
    if (!mesh || !LiftToGround(*mesh, to)) return kNoWay;
    const NavMesh::Path path = mesh->FindPath(from, to);
    // Unlike WayTo, a path that doesn't reach the goal counts too, with the length it has. Only
    // one without corners is no way.
    return path.corners.empty() ? kNoWay : path.Length();
}

float CharacterMgr::GetMainPlayerAutoAttackDistance() {
    constexpr float kSteps[] = {10, 15, 20}, kUnlimited = 9999;
    const int32_t step = SettingDataSet::GetSettingPanelData().battleData.autoRangeEnumIndex;
    // Index 1 means 15. By hand, in fights between players or with an index outside 0 to 2 there
    // is no limit, and the index isn't used on the table.
    const bool isLimited = AutoMode() && !NetData::isPVPMode() && step >= 0 && step < int(std::size(kSteps));
    return isLimited ? kSteps[step] : kUnlimited;
}

// ---- whom to attack

UnitBase* CharacterMgr::GetMainSearchTarget() {
    if (!m_MainPlayer || !m_MainPlayer->Usable()) return nullptr;
    // If no fighter is found, the search goes on below as in any other mode.
    if (NetData::isPVPMode())
        if (UnitBase* fighter = SearchFighter()) return fighter;
    const SettingPanelDataGroup& options = SettingDataSet::GetSettingPanelData();
    if (AutoMode()) {
        // Auto mode stays with whom it has instead of changing to somebody nearer. The selected
        // unit comes before the attacked one, and only the latter may still be spawning.
        if (UnitBase* target = StillWanted(m_MainPlayer->GetTargetUnit(), false)) return target;
        if (UnitBase* target = StillWanted(m_MainPlayer->GetAttackTargetUnit(), true)) return target;
        return SearchGroups(options.battleData.autoTargetRank);
    }
    // By hand the kept list decides in its own order. Units that have gone or become unusable
    // since the scan are passed over, and the groups are searched only if nobody is left.
    for (const Record_ScanUnit& found : memory().scan)
        if (found.Unit && found.Unit->Usable()) return found.Unit.Get();
    return SearchGroups(options.controlData.immediAttackRank);
}

bool CharacterMgr::isAttackTargetRelease(uint64_t suid) {
    // Releases end by themselves: those whose time is up are dropped before the question is
    // answered.
    memory().released.Expire();
    return memory().released.Has(suid);
}
void CharacterMgr::AddAttackTargetReleaseInfo(uint64_t suid, float seconds) { memory().released.Set(suid, seconds); }
void CharacterMgr::AddMainPlayerAttackUnit(UnitBase* attacker) {
    constexpr double kSeconds = 20;
    constexpr int kMost = 31;
    ExpiringMap<uint64_t>& known = memory().attackers;
    known.Expire();
    // At most 31 attackers are known. When full, a new one is ignored until another runs out,
    // while one already known gets its 20 seconds afresh. That is why old entries expire before
    // the count.
    if (attacker && attacker->Usable() && (known.Count() < kMost || known.Has(attacker->GetSuid())))
        known.Set(attacker->GetSuid(), kSeconds);
}

// ---- the list of who is near

CharacterMgr::ScanUnits CharacterMgr::GetScanTargets() {
    constexpr float kNear = 40;
    struct Candidate {
        int key;
        float away;  // straight on, until the way is known
        UnitBase* unit;
        auto Order() const { return std::pair(key, away); }
    };
    std::vector<Candidate> candidates, nearest;
    if (!m_MainPlayer) return {};
    ForEachUnit([&](UnitBase& unit) {
        const float away = GetTargetDistance_MainPlayer(unit.Position());
        // The straight line is never longer than the way, so whoever is beyond 40 here would also
        // be so on foot.
        if (&unit == m_MainPlayer.Get() || away > kNear || !unit.Usable() || isAttackTargetRelease(unit.GetSuid()))
            return;
        if (const int key = ScanKey(unit)) candidates.push_back({key, away, &unit});
    });
    // Ways are asked for only until nobody further off can come before those found.
    std::ranges::sort(candidates, {}, &Candidate::Order);
    // Each candidate is copied, because its distance is replaced by the way while the sorted list
    // stays as it is.
    for (Candidate each : candidates) {
        // Keys are compared before distances. If the list is full and its last is (1, 20), a
        // candidate at (1, 22) in a straight line ends the loop, as all that follow are no better.
        if (int(nearest.size()) == ScanMaxCount && nearest.back().Order() <= each.Order()) break;
        each.away = GetTargetNavDistance_MainPlayer(each.unit->Position());
        // Somebody without a way has kNoWay and drops out here as well.
        if (each.away > kNear) continue;
        // Inserting behind equals keeps the earlier order, and the list stays sorted, so the one
        // cut off below is always the worst.
        nearest.insert(std::ranges::upper_bound(nearest, each.Order(), {}, &Candidate::Order), each);
        if (int(nearest.size()) > ScanMaxCount) nearest.pop_back();
    }
    ScanUnits found;
    // Numbers start at 1 and follow the order of the list.
    for (const Candidate& each : nearest) found.push_back({int32_t(found.size()) + 1, each.unit});
    return found;
}

void CharacterMgr::AddCachedScanUnitInfos(ScanUnits units) { memory().scan = std::move(units); }
int32_t CharacterMgr::GetScanUnitIndex(uint64_t suid) {
    for (const Record_ScanUnit& found : memory().scan)
        if (found.Unit && found.Unit->GetSuid() == suid) return found.Index;
    // Nobody in the list has this number, since they count from 1.
    return -1;
}
void CharacterMgr::ReturnCachedScanUnitData(uint64_t suid) {
    // Entries whose unit has gone are swept out as well. The others keep their numbers, so gaps
    // can remain until the next list is handed in.
    std::erase_if(memory().scan,
                  [=](const Record_ScanUnit& found) { return !found.Unit || found.Unit->GetSuid() == suid; });
}
// Attackers, releases and the list go together, so nobody from before can still be preferred or
// passed over.
void CharacterMgr::ForgetFights() { memory() = {}; }
