/*
 * Gathers points toward the next level of a character's ability, draws options once that level is
 * filled, and stores the progression as JSON in the device's settings. Filling Exp opens the
 * choice, drawing fills the list of offers, and taking one empties both and raises Level. The
 * settings key holds the character's id, so the id must be set before loading or saving.
 */
#include "client/model/character/Ability.h"

#include <nlohmann/json.hpp>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/TestPoint.h"
#include "gamedata/rows/TestPointEXPTable.h"
#include "gamedata/rows/TestPointOptionGachaTable.h"
#include "platform/base/Log.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"

namespace NetData {
// Each field named here must be present when read: a missing one throws. Renaming a member renames
// its JSON key too and makes text stored before unreadable.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(PlayerAbilityInfo, Level, Exp, ChangeCnt, listGetOptionTid, listSelectReadyOptionTid)
}

namespace {

constexpr uint32_t kNewOffers = 3;

uint32_t Needed(const NetData::PlayerAbilityInfo& info) {  // 0 at the last level
    const auto* next = GameCoreGroupLowData::GetTestPointEXPTableByLevel(info.Level + 1);
    return next ? uint32_t(next->PointEXP) : 0;
}
std::string Key() { return "PlayerAbilityInfo_" + std::to_string(NetData::GetCharInfoCuid()); }

}  // namespace

void NetData::PlayerAbilityInfo::AddExp(uint32_t points) {
    const uint32_t needed = Needed(*this);
    if (!needed) return;
    const uint32_t before = Exp;
    // Ten points make one Exp and the rest is dropped: 9 points add nothing, 505 add 50.
    Exp = std::min(needed, Exp + points / 10);
    // Only the gain that fills the level goes on, so later ones don't open the window again.
    if (Exp < needed || before == needed) return;
    Tell(ports::ShowPlayerAbilityGain);
    NetData::SavePlayerAbilityInfo();
    Tell(ports::OpenPlayerAbility);
}
bool NetData::PlayerAbilityInfo::ispossibilitySelect() const {
    const uint32_t needed = Needed(*this);
    return needed && Exp >= needed;
}
const std::vector<uint32_t>& NetData::PlayerAbilityInfo::GetSelectReadyOptionTids(bool drawAnew) {
    if (!ispossibilitySelect() || (drawAnew && ChangeCnt >= kNewOffers)) return listSelectReadyOptionTid;
    if (drawAnew) {
        listSelectReadyOptionTid.clear();
        ++ChangeCnt;
    }
    // A first draw happens even without drawAnew and then doesn't count as a change.
    if (listSelectReadyOptionTid.empty()) {
        for (const auto* option : GameCoreGroupLowData::TestPointOptionGachaTables(listGetOptionTid))
            listSelectReadyOptionTid.push_back(option->TID);
        NetData::SavePlayerAbilityInfo();
    }
    return listSelectReadyOptionTid;
}
void NetData::PlayerAbilityInfo::AddOptionTid(uint32_t tid) {
    listGetOptionTid.push_back(tid);
    // Old offers must go, or the next level would show them instead of drawing.
    listSelectReadyOptionTid.clear();
    Exp = ChangeCnt = 0;
    ++Level;
    NetData::SavePlayerAbilityInfo();
}
std::string NetData::PlayerAbilityInfo::GetLevelStr() const {
    const uint32_t needed = Needed(*this);
    // Behind the last level there is nothing left to gather.
    return platform::Format("Lv.{0}({1}%)", needed ? Level + 1 : Level,
                            needed ? uint32_t(float(Exp) / float(needed) * 100) : 100);
}
std::string NetData::PlayerAbilityInfo::GetChangeStr() const {
    return platform::Format("({0}/{1})", ChangeCnt, kNewOffers);
}

void NetData::LoadPlayerAbilityInfo() {
    const auto stored = nlohmann::json::parse(platform::StoredSettings::GetText(Key()), nullptr, false);
    if (stored.is_discarded()) return;
    // Well-formed JSON can still lack a field or hold a wrong type; the present state then stays.
    try {
        m_PlayerAbilityInfo = stored.get<PlayerAbilityInfo>();
    } catch (const nlohmann::json::exception& error) {
        platform::Log::Warning("NetData", "{} can't be read: {}", Key(), error.what());
    }
}
void NetData::SavePlayerAbilityInfo() {
    platform::StoredSettings::SetText(Key(), nlohmann::json(*m_PlayerAbilityInfo).dump());
    platform::StoredSettings::Save();
}
