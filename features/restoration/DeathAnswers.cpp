// A death: what it cost, rising again, and getting back what was lost.
#include "features/restoration/Death.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/MonsterTable.h"
#include "protocol/enum_error.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;

class UIRestorationPanel;

namespace {

// ---- what it cost

// Points that grew meanwhile weren't lost.
template <class T>
T Lost(T before, int64_t left) {
    // What is left below zero counts as zero: 500 before and 420 left is a loss of 80, 600 left is
    // 0, and -50 left is the whole 500. The sum is done in 64 bits so that an unsigned type can't
    // wrap around.
    return T(std::max<int64_t>(0, int64_t(before) - std::max<int64_t>(0, left)));
}

// Each loss is measured against the stored value, so it has to be worked out before the new value
// is written. The same goes for the level, which is read once before and once after.
void TakePoints(const NotiDeathPenalty& notice, DeathPanelData& death) {
    death.lostExp = Lost(NetData::GetCharInfoExp(), int64_t(notice.Exp));
    // The notice gives this one as the amount taken, unlike the others, which come as what is
    // left.
    death.lostCityPoint = std::max<int32_t>(0, notice.dec_city_point);
    const uint32_t level = NetData::GetCharInfoCurrentLevel();
    NetData::SetCharInfoExp(notice.Exp);
    // A kind of points that the notice doesn't specify stays untouched, and its loss keeps the
    // default.
    if (notice.HunterPoint.Specified()) {
        death.lostHunterPoint = Lost(NetData::GetCharInfoHunterPoint(), notice.HunterPoint);
        NetData::SetCharInfoHunterPoint(uint32_t(std::max<int32_t>(0, notice.HunterPoint)));
    }
    if (notice.WarPoint.Specified()) {
        death.lostWarPoint = Lost(NetData::GetCharInfoWarPoint(), notice.WarPoint);
        NetData::SetCharInfoWarPoint(uint32_t(std::max<int32_t>(0, notice.WarPoint)));
    }
    Tell(events::UpdateExp);
    Tell(events::LevelDown);
    const uint32_t now = NetData::GetCharInfoCurrentLevel();
    // Only this event depends on a changed level; the two before it go out after every penalty.
    if (GameCoreManager::isNewContentsActive && now != level) Tell(events::LevelUpByRedDot, now);
}

// A lost piece is also taken out of every preset and out of the sort order, found by both Tid and
// Gsn, so that neither points to something the character no longer has.
void TakeItems(const NotiDeathPenalty& notice, DeathPanelData& death) {
    for (const auto& item : notice.listEquipmentInfo) {
        if (!item) continue;
        NetData::AddEquipmentInfo(item, true);
        NetData::RemoveEquipPresetAtAllPresetIdx(item->Tid, item->Gsn);
        NetData::RemoveSortItem(item->Tid, item->Gsn);
        death.lostItemList.push_back(item);
    }
    // Stands outside the loop, so the list for restoring is set even when no piece was lost.
    NetData::GetRestorationData().SetRestoreEquipItemListInfo(notice.AddRestoreEquipInfo);
}

void NameKiller(const NotiDeathPenalty& notice, DeathPanelData& death) {
    death.killerActorType = notice.KillerActorType;
    death.killerServerTid = notice.KillerServerId;
    // The type is tested as a bit, not compared. Without the player's bit the name comes from the
    // monster table; if that has no such row, the name keeps its default and the panel still gets
    // the Tid.
    if (!(notice.KillerActorType & uint64_t(projectvosk_enum::eActorType::Player))) {
        death.killerTid = notice.KillerTid;
        if (const MonsterTable* monster = GameCoreGroupLowData::GetMonsterByTid(notice.KillerTid))
            death.killerNickName = GameCoreGroupLowData::GetLocaleByTid(monster->Name);
        return;
    }
    const std::string_view name = notice.KillerNickName, guild = notice.KillerGuildName;
    death.killerNickName = name.empty() ? "None Name" : name;
    death.isKillerGuild = !guild.empty();
    // The guild's icons are filled in only with a guild name, so isKillerGuild has to be asked
    // before they are used.
    if (!death.isKillerGuild) return;
    death.killerGuildName = guild;
    death.killerGuildIconId = notice.KillerGuildIconId;
    death.killerGuildBackId = notice.KillerGuildBackId;
}

// The losses are taken while the argument is worked out, so the stored values are already the new
// ones when the panel opens.
void Suffer(const protocol::Shared<NotiDeathPenalty>& notice) {
    UIMgr::OpenPanel<UIDeathPanel>(TakeLosses(*notice));
    Tell(events::UnitDeathByRedDot);
}

// A second way in for a notice that is already held, with the same effects as one that has just
// arrived.
platform::Bind told{ports::OnNotiDeathPenalty, Suffer};

RecvHandler::On<NotiDeathPenalty> died{[](NotiDeathPenalty& notice) {
    const protocol::Shared<NotiDeathPenalty> kept(&notice);
    // In this mode the notice is only put aside: no points or items are taken and no panel opens
    // until it is passed on to Suffer.
    if (NetData::CurrentStageModeType() == projectvosk_enum::eContentsType::eContentsType_InfinityTower)
        NetData::SaveKeepNotiDeathPenalty(kept);
    else
        Suffer(kept);
}};

// ---- rising

void LeaveDeath() {
    // The panel is closed even if the curtain couldn't be opened.
    if (auto curtain = UIMgr::OpenPanel<FadeInOut>()) curtain->StartFadeOut(0.5f, platform::Ease::InOutQuint);
    UIMgr::Close<UIDeathPanel>();
}

RecvHandler::On<ResResurrect> risen{[](const Reply<ResResurrect>& reply) {
    if (!reply) {
        RecvHandler::ShowErrorMesseage(*reply.error);
        // The server says that the character isn't dead, so the death panel has nothing left to
        // wait for. On other errors it stays, and the player can try again.
        if (reply.error->Code == eServerErrorCode::ResurrectERROR_NotDeath) LeaveDeath();
        return;
    }
    UnitBase* unit = CharacterMgr::GetUnit(reply->ActorOID);
    if (!unit) return;
    // The answer can be about another unit, which gets only its new health; the panel and the
    // curtain are the main player's affair.
    if (unit->isMainPlayer()) {
        LeaveDeath();
        NetData::SetisDeath(true);
    }
    if (reply->HpInfo) unit->SetHPMPInfo(*reply->HpInfo);
}};

// ---- getting it back

void ShowRestored() {  // an open window stays as it is
    if (!UIMgr::isOpenPanel<UIRestorationPanel>()) UIMgr::OpenPanel<UIRestorationPanel>();
}

RecvHandler::On<ResRestoreExp> expRestored{[](ResRestoreExp& answer) {
    constexpr uint32_t kNoItem = ~0u;
    NetData::SetCharInfoExp(answer.ullExp);
    Tell(events::UpdateExp);
    // Both 0 and the highest number mean that no item was used up.
    if (answer.UseItemId && answer.UseItemId != kNoItem)
        NetData::RemoveConsumeItem(answer.UseItemId, answer.UseItemCnt, true);
    NetData::GetRestorationData().SetRestoreExp(answer.RestoreExpCountinfo);
    NetData::GetRestorationData().SetRemoveExpInfo(answer.RemoveRestoreExpInfo);
    ShowRestored();
}};

RecvHandler::On<ResRestoreEquipment> equipmentRestored{[](ResRestoreEquipment& answer) {
    if (answer.UseItemId.Specified() && answer.ullUseItemCnt.Specified())
        NetData::RemoveConsumeItem(answer.UseItemId, answer.ullUseItemCnt, true);
    if (const auto& item = answer.Equipmentinfo) {
        // Asked before AddEquipmentData, so it is about what was held before this answer.
        if (NetData::HaveEquipmentInfo(item->Gsn)) NetData::AddSortItem(item->Tid, item->Gsn);
        NetData::AddEquipmentData(item, true);
    }
    NetData::GetRestorationData().SetRemoveEquipItemInfo(answer.RemoveRestoreEquipInfo);
    ShowRestored();
}};

}  // namespace

// Changes the stored character, so a notice must go through it once: after 500 exp has become 420,
// a second call would find 420 on both sides and report no exp lost.
DeathPanelData TakeLosses(const NotiDeathPenalty& notice) {
    if (notice.AddRestoreExpInfo) NetData::GetRestorationData().SetRestoreExpSlotInfo(notice.AddRestoreExpInfo);
    DeathPanelData death;
    TakePoints(notice, death);
    NameKiller(notice, death);
    TakeItems(notice, death);
    return death;
}
