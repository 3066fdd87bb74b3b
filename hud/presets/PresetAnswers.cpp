// What is worn, when another preset comes into use or the server changes one.
#include <set>

#include "client/model/creatures/Souls.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Locale.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"
#include "rules/texts/RichNames.h"
#include "ui/message/Messages.h"

using namespace projectvosk_messages;
using enum projectvosk_enum::ePresetType;

namespace {

// Copies the server's presets into the client's data and tells nobody; callers fire the events
// afterwards. An empty list of equipment leaves the gear as it is, while the crest index is set
// each time.
void TakeOver(const razevazurov_urediv::PresetInfos& presets) {
    if (!presets.Equips.empty()) NetData::UpdateEquipPresetInfos(presets.Equips);
    for (const auto& preset : presets.Polymorphs) NetData::AddPolymorphPreset(preset);
    for (const auto& preset : presets.Pets) NetData::AddPetPreset(preset);
    NetData::SetCrestPresetIndex(presets.CrestCurrentIndex);
}

void TellSlots() {
    using enum projectvosk_enum::eEquipSlotType;
    constexpr uint32_t kRunes = 6;
    // Counts through the numbers from weapon up to, but without, rune, so a slot type is told here
    // only if its number lies between those two.
    for (int32_t slot = int32_t(EquipSlotType_Weapon); slot < int32_t(EquipSlotType_Rune); ++slot)
        Tell(events::OnSlotTypeUpdate, NetData::eEquipSlotType(slot), 0);
    // Runes share one slot type and are told apart by their index, 0 to 5.
    for (uint32_t index = 0; index < kRunes; ++index) Tell(events::OnSlotTypeUpdate, EquipSlotType_Rune, index);
}

// To be called when the data is already up to date, since those who hear these events may read it
// at once. The kind decides only whose cooldown starts.
void TellChange(projectvosk_enum::ePresetType kind) {
    TellSlots();
    Tell(events::ChangePreset);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    NetClientData::SetPresetCooltimeStartDt(kind);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::RefreshQuickslots);
}

RecvHandler::On<ResChangePresetIndex> changed{[](ResChangePresetIndex& answer) {
    // The index is set even when the answer brings no presets; then only the choice among the
    // known ones changes.
    NetData::SetPresetIndex(answer.PresetIndex);
    if (answer.PresetInfo) TakeOver(*answer.PresetInfo);
    Tell(events::PresetChangeByRedDot, 0);
    TellChange(PresetType_Equip);
}};

RecvHandler::On<ResCrestPresetChange> crestsChanged{[](ResCrestPresetChange& answer) {
    if (answer.preset_infos) TakeOver(*answer.preset_infos);
    // Each crest badge is told separately to work out its state from the new data.
    for (const auto contents :
         {eReddotContentsType::Crest, eReddotContentsType::CrestSub, eReddotContentsType::CrestEnchant,
          eReddotContentsType::CrestSmelt, eReddotContentsType::CrestAwake})
        ReddotMgr::SendEvent(contents, {eEventType::CachingData});
    TellChange(PresetType_Crest);
}};

// ---- what goes with the gear: a form, a companion, souls

RecvHandler::On<ResPolymorph> transformed{[](ResPolymorph& answer) {
    // Stored before the events, so that whoever hears them finds the new form.
    NetData::AddPolymorphPreset(answer.PresetInfo);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::PolymorphChangeByRedDot, answer.PresetInfo->PresetIndex);
}};
RecvHandler::On<ResPetSummon> summoned{[](ResPetSummon& answer) {
    NetData::AddPetPreset(answer.PresetInfo);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::PetChangeByRedDot, answer.PresetInfo->PresetIndex);
}};
RecvHandler::On<ResSoulPresetChange> soulsChanged{[](ResSoulPresetChange& answer) {
    NetData::SetPresetInfos(answer.preset_infos);
    Tell(events::UpdateSoulSlot);
    Tell(events::PolymorphSoulUpdateByRedDot, 0, 0);
    Tell(events::PetSoulUpdateByRedDot, 0, 0);
    // Souls of forms and of companions come in the same answer, so the badges of both are told.
    for (const auto contents : {eReddotContentsType::Polymorph_Soul, eReddotContentsType::Pet_Soul})
        ReddotMgr::SendEvent(contents, {eEventType::CachingData});
}};

// What the server took off, such as a thing that has expired.
void TellTakenOff(const RecordList<NetData::PresetData>& before) {
    // One thing can lie in several presets. If it leaves presets 0 and 1 at once, the second
    // insert of its Gsn fails and only one message appears.
    std::set<uint64_t> told;
    for (const auto& entry : before) {
        // The entry holds no name, so the thing is looked up by its Gsn; one that can't be found
        // gives 0 and is passed over.
        const uint32_t tid = ItemHelper::GetItemTidByEquipSlotTypeAndGsn(entry->SlotType, entry->Gsn);
        // A slot that holds something now is passed over too, so a thing that was merely replaced
        // isn't reported. The insert stands last, so that only things really told are remembered.
        if (!tid || NetData::GetPresetInfo(entry->PresetIndex, entry->SlotType, entry->SlotIndex) ||
            !told.insert(entry->Gsn).second)
            continue;
        const std::string text =
            GameCoreGroupLowData::GetLocaleFormatByTid("Item_TakenOff", UILogic::StrRichItemName(tid));
        UIMgr::ShowToastMessage(eToastType::Type_Normal, text, eMsgPriority::LastIndex, 4);
        UIMgr::AddSystemChatting(text);
    }
}

RecvHandler::On<NotiPresetUpdate> updated{[](NotiPresetUpdate& notice) {
    // Fetched before the update, as TellTakenOff compares these entries with what the data holds
    // afterwards.
    const auto before = NetData::GetEquipPresetInfos();
    if (notice.Preset) NetData::UpdateEquipPresetInfos(notice.Preset->Equips);
    // Without a preset in the notice nothing was changed, so the slots are still filled and no
    // message appears.
    TellTakenOff(before);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::RefreshQuickslots);
}};

// Only stores the name; no event is fired from here.
RecvHandler::On<ResPresetName> named{[](ResPresetName& answer) {
    NetData::AddPresetNameInfo(answer.preset_type, answer.preset_index, answer.preset_name);
}};

}  // namespace
