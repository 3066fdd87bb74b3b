// What a death costs a player.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "platform/math/Random.h"
#include "platform/text/Format.h"
#include "platform/time/DateTime.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"

using projectvosk_messages::NotiDeathPenalty;

namespace practice {

namespace {

// Year first and zero-padded, so comparing two of these texts compares the times; Record finds the
// oldest loss that way.
std::string Now() {
    return platform::Format("{0:yyyy-MM-dd HH:mm:ss}", platform::DateTime::FromUnixMilliseconds(Accounts::Now()));
}

// In a free place; without one it takes that of the oldest loss, which is returned.
template <class Loss>
std::pair<Loss&, Shared<Loss>> Record(std::vector<Shared<Loss>>& losses, uint32_t configTid) {
    // At least one place even for a configured 0, so the branch for a full list never meets an
    // empty one and min_element has something to point at.
    const size_t places = size_t(std::max(1, GameCoreGroupLowData::GetConfigValue1_Tid(configTid)));
    Shared<Loss> old;
    uint32_t place = 1;
    // Slots count from 1, and with fewer losses than places one of the numbers up to `places` is
    // free: slots 1 and 3 taken of three give 2.
    if (losses.size() < places) {
        while (std::ranges::any_of(losses, [=](const auto& loss) { return loss->SlotId == place; })) ++place;
    } else {
        const auto oldest =
            std::ranges::min_element(losses, {}, [](const auto& loss) { return std::string(*loss->DeathDT); });
        // Kept before the erase, for the caller still needs the record to drop what it stood for.
        old = *oldest;
        place = old->SlotId;
        losses.erase(oldest);
    }
    Loss& loss = protocol::Add(losses);
    loss.SlotId = place;
    loss.DeathDT = Now();
    return {loss, old};
}

uint64_t LoseExp(Player& player, const TendencyTable& row, NotiDeathPenalty& notice) {
    const uint64_t exp = player.character->Info().Exp;
    const uint32_t level = LevelOf(*player.character);
    // The rate is in ten-thousandths of what the level needs, rounded down, and capped by what the
    // player has: 5000 needed at a rate of 250 costs 125, but only 80 if that is all there is.
    // Nothing is taken here; Punish does that with the returned number.
    const uint64_t lost =
        std::min(exp, GameCoreGroupLowData::GetLevelByLevel(level)->NeedExp * row.DeathPenaltyEXPRate / 10'000);
    notice.Exp = exp - lost;
    if (!lost) return 0;
    auto& loss = Record(player.State().listRestoreExpInfo, config::LossesOfExp).first;
    loss.DeathLevel = level;
    loss.ullLossExp = lost;
    notice.AddRestoreExpInfo = player.State().listRestoreExpInfo.back();
    return lost;
}

// Whoever did too much evil may lose what was worn.
void LoseGear(Player& player, const TendencyTable& row, NotiDeathPenalty& notice) {
    auto& state = player.State();
    auto& worn = state.Preset->Equips;
    // The two lists run in parallel, slot and rate, so the shorter one sets the end.
    for (size_t i = 0; i < std::min(row.EquipDropSeting.size(), row.EquipDropSetingRate.size()); ++i) {
        const auto entry = std::ranges::find_if(worn, [&](const auto& each) {
            return each->PresetIndex == state.Preset->CurrentIndex &&
                   uint32_t(each->SlotType) == row.EquipDropSeting[i];
        });
        // A rate of 2500 loses the item on rolls 0 to 2499, about one time in four; a rate of 0
        // never does.
        if (entry == worn.end() || platform::Random::Range(0, 10'000) >= int(row.EquipDropSetingRate[i])) continue;
        const auto item = std::ranges::find(state.EquipmentInfos, uint64_t((*entry)->Gsn),
                                            [](const auto& each) { return uint64_t(each->Gsn); });
        if (item == state.EquipmentInfos.end() || (*item)->IsLock) continue;
        const Shared<EquipmentInfo> lost = *item;
        auto [loss, old] = Record(state.listRestoreEquipInfo, config::LossesOfEquipment);
        loss.EquipmentGsn = uint32_t(lost->Gsn);
        loss.PresetIndex = (*entry)->PresetIndex;
        loss.SlotType = (*entry)->SlotType;
        loss.SlotIndex = (*entry)->SlotIndex;
        notice.AddRestoreEquipInfo.push_back(state.listRestoreEquipInfo.back());
        // The item stays among the player's equipment, only marked. It is deleted when its record
        // gives up its place to a newer loss.
        lost->ItemPosition = projectvosk_enum::eItemPosition::ItemPosition_Restore;
        notice.listEquipmentInfo.push_back(lost);
        // Without the preset filter used above, so the item leaves the other presets too. `entry`
        // points into this list and must not be read after this.
        std::erase_if(worn, [&](const auto& each) { return each->Gsn == lost->Gsn; });
        if (old) std::erase_if(state.EquipmentInfos, [&](const auto& each) { return each->Gsn == old->EquipmentGsn; });
    }
}

}  // namespace

// The killer may be null, and the notice then names none. Without a row for the player's tendency
// nothing is lost and nothing is sent.
void Punish(Player& player, const Actor* killer) {
    const auto* row = GameCoreGroupLowData::GetTendencyByCurTendencyPoint(player.character->Info().Tendency);
    if (!row) return;
    NotiDeathPenalty notice;
    if (killer) {
        notice.KillerActorType = killer->info.ActorType;
        notice.KillerTid = killer->info.TableID;
        if (killer->Is(eActorType::Player)) {
            notice.KillerNickName = killer->info.NickName;
            notice.KillerGuildName = killer->info.GuildName;
            notice.KillerServerId = killer->info.ServerId;
        }
    }
    const uint64_t lost = LoseExp(player, *row, notice);
    LoseGear(player, *row, notice);
    // Asked before the notice is moved away, since its lists can't be relied on afterwards.
    const bool hasLostGear = !notice.listEquipmentInfo.empty();
    player.Send(std::move(notice));  // first, for the client counts what is lost from what it had
    if (lost) GiveExp(player, -int64_t(lost));
    if (hasLostGear) {
        TellStats(player);
        RefreshLook(player);
    }
}

}  // namespace practice
