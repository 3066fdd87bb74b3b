/*
 * Holds a fixed table with one row for each kind of preset and lets callers walk it, look a row up
 * by type, learn the time left until a change and ask for one. What differs between kinds sits in
 * each row's function pointers, so Rest and Change need no cases. All kinds share isAsking: Change
 * raises it, the reply's callback lowers it, and until then changes of every kind are dropped.
 */
#include "client/requests/PresetKinds.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/creatures/Souls.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Growth.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "startup/core/GameCoreManager.h"

namespace {

using enum projectvosk_enum::ePresetType;

ModelValue<bool> isAsking{false};

template <uint32_t tid>
double FromConfig() {
    return GameCoreGroupLowData::ConfigNumber(tid);
}
double CoolTimeOfTraits() { return GameCoreGroupLowData::ConfigNumber("SkillTraitPresetCoolTime"); }

// The sender is a template argument, so nothing needs capturing and each instance is a plain
// function that fits PresetKind::change.
template <auto& request>
void Ask(const PresetKind&, uint32_t index) {
    request(index, {GameCoreManager::instance(), [](const auto&) { isAsking = false; }});
}
// Their answers concern more than the change, so the pause begins here.
void AskForSouls(const PresetKind& kind, uint32_t index) {
    using enum projectvosk_enum::eSoulSlotType;
    const auto slotType = kind.type == PresetType_PolymorphSoul ? SoulSlotType_Polymorph : SoulSlotType_Pet;
    MClient::OnReqSoulPresetChange(slotType, index,
                                   {GameCoreManager::instance(), [type = kind.type](const auto& reply) {
                                        isAsking = false;
                                        // An error in place of the answer leaves the old start
                                        // time as it was.
                                        if (reply) NetClientData::SetPresetCooltimeStartDt(type);
                                    }});
}

constexpr PresetKind kKinds[] = {
    {PresetType_Trait, eContentsType::Characteristic, NetData::GetSkillTraitPresetIdx, CoolTimeOfTraits,
     Ask<MClient::ReqSkillTraitPresetIndexChnage>},
    {PresetType_PolymorphSoul, eContentsType::PolymorphSoul, [] { return uint32_t(NetData::polymorphSoulPresetIdx); },
     FromConfig<config::PolymorphSoulPresetCoolTime>, AskForSouls},
    {PresetType_PetSoul, eContentsType::PetSoul, [] { return uint32_t(NetData::petSoulPresetIdx); },
     FromConfig<config::PetSoulPresetCoolTime>, AskForSouls},
    {PresetType_Equip, eContentsType::None, NetData::GetPresetIndex, FromConfig<config::EquipPresetCoolTime>,
     Ask<MClient::OnReqChangePresetIndex>},
    {PresetType_Crest, eContentsType::Crest, NetData::GetCrestPresetIndex, FromConfig<config::CrestPresetCoolTime>,
     Ask<MClient::OnReqCrestPresetChange>},
};

}  // namespace

std::span<const PresetKind> PresetKind::All() { return kKinds; }
const PresetKind* PresetKind::Find(projectvosk_enum::ePresetType type) {
    const auto found = std::ranges::find(kKinds, type, &PresetKind::type);
    return found == std::end(kKinds) ? nullptr : found;
}

double PresetKind::Rest() const {
    const auto start = NetClientData::GetPresetCooltimeStartDt(type);
    // With a cool time of 10 seconds, 4 seconds after the start give 6, and 15 give 0 rather than
    // -5.
    return std::max(0., coolTime() - (ServerTime::Now() - start).TotalSeconds());
}
void PresetKind::Change(uint32_t index) const {
    if (isAsking) return;
    // Raised before the request leaves, so a callback that ran at once would still have the last
    // word.
    isAsking = true;
    change(*this, index);
}
