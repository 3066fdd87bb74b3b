// Answers about saved places, and which of them are new to the player.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "core/PlayerPrefsData.h"
#include "core/Toast.h"
#include "features/places/PlaceSet.h"
#include "gamedata/lookups/Locale.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "protocol/message_contents.h"
#include "protocol/message_guild.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Places.h"
#include "ui/panel/UIMgr.h"

using namespace projectvosk_messages;
using RecvHandler::On;
using enum eEventType;

namespace {

// Ends every answer that changed a set. Callers store the new records first, so that whoever
// redraws on PlacesChanged, such as the panel, reads the set as it is after the change.
void Done(const char* toast) {
    Tell(events::PlacesChanged);
    ports::ShowToast(GameCoreGroupLowData::GetLocaleByTid(toast));
}
constexpr const char *kSaved = "CommonUI_1007", *kRemoved = "CommonUI_1008", *kChanged = "CommonUI_1009";

// Both kinds of teleport end here. The cost comes off the local items only if there is a result
// and it names an item; with a null result or an item id of 0 that step is skipped, and the panel
// closes all the same.
void Leave(const protocol::Shared<razevazurov_urediv::TeleportResultInfo>& result) {
    if (result && result->CostItemTid) NetData::RemoveConsumeItem(result->CostItemTid, result->SetItemCount, true);
    UIMgr::Close<UIPlaceMemoryPanel>();
}

// ---- one's own

On<ResAddMemoryPosition> added{[](ResAddMemoryPosition& answer) {
    NetData::AddMemoryPositionInfo(answer.MemoryPositioninfo);
    Done(kSaved);
    UIQuestHelper::ActivateCurrentQuestPossible(
        projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_MemoryPosition);
    // The record has to be stored before the badges hear of it: FollowNews takes an added slot
    // only if the set already finds a place there.
    Tell(events::PlaceMemoryUpdateByRedDot, eRedDotContentsUpdateType::Add, answer.MemoryPositioninfo->memory_slot);
}};
On<ResMemoryPositionRemove> removed{[](ResMemoryPositionRemove& answer) {
    NetData::RemoveMemoryPositionInfo(answer.Slot);
    Done(kRemoved);
}};
// A move touches two slots. Both records are stored before Done, so that the redraw finds both
// ends of the move.
On<ResMemoryPositionSlotChange> moved{[](ResMemoryPositionSlotChange& answer) {
    NetData::AddMemoryPositionInfo(answer.src_memory_position_info);
    NetData::AddMemoryPositionInfo(answer.dst_memory_position_info);
    Done(kChanged);
}};
On<ResMemoryPositionNameChange> renamed{[](ResMemoryPositionNameChange& answer) {
    NetData::AddMemoryPositionInfo(answer.MemoryPositioninfo);
    Done(kChanged);
}};
On<ResMemoryPositionTeleport> returned{[](ResMemoryPositionTeleport& answer) { Leave(answer.TeleportResultInfo); }};

// ---- the guild's

On<ResGuildMemoryPositionAdd> guildAdded{[](ResGuildMemoryPositionAdd& answer) {
    NetData::AddGuildMemoryPositionData(answer.GuildMemoryPositioninfo);
    Done(kSaved);
    Tell(events::PlaceGuildMemoryUpdateByRedDot, eRedDotContentsUpdateType::Add,
         answer.GuildMemoryPositioninfo->memory_slot);
}};
On<ResGuildMemoryPositionRemove> guildRemoved{[](ResGuildMemoryPositionRemove& answer) {
    NetData::RemoveGuildMemoryPositionData(answer.Slot);
    Done(kRemoved);
}};
On<ResGuildMemoryPositionSlotChange> guildMoved{[](ResGuildMemoryPositionSlotChange& answer) {
    // Unlike the personal answer with its two named records, this one brings a list, so it is
    // stored in a loop and announced once.
    for (const auto& place : answer.GuildMemoryPositioninfos) NetData::AddGuildMemoryPositionData(place);
    Done(kChanged);
}};
On<ResGuildMemoryPositionNameChange> guildRenamed{[](ResGuildMemoryPositionNameChange& answer) {
    NetData::AddGuildMemoryPositionData(answer.GuildMemoryPositioninfo);
    Done(kChanged);
}};
On<ResGuildMemoryPositionTeleport> guildReturned{
    [](ResGuildMemoryPositionTeleport& answer) { Leave(answer.TeleportResultInfo); }};

// Other members change them, too.
On<NotiGuildMemoryPositionUpsert> guildChanged{[](NotiGuildMemoryPositionUpsert& notice) {
    // With no guild known to the client there is no set to change, so a late notice is dropped.
    if (!NetData::GetGuildDataGsn()) return;
    for (const auto& place : notice.GuildMemoryPositionInfos) {
        NetData::AddGuildMemoryPositionData(place);
        // A place that was merely changed is announced as an addition too. FollowNews does not
        // list a slot twice if it is still unseen.
        Tell(events::PlaceGuildMemoryUpdateByRedDot, eRedDotContentsUpdateType::Add, place->memory_slot);
    }
    // Told once after the loop, so a notice with several places asks for one redraw.
    Tell(events::PlacesChanged);
}};
On<NotiGuildMemoryPositionRemove> guildLost{[](NotiGuildMemoryPositionRemove& notice) {
    if (!NetData::GetGuildDataGsn()) return;
    NetData::RemoveGuildMemoryPositionData(notice.Slot);
    Tell(events::PlacesChanged);
}};

// ---- badges: new until the player has seen the panel

// 0 would stand for all.
uint64_t ValueOf(uint64_t slot) { return slot ? slot : INT32_MAX; }

// Keeps the list of unseen slots for one set in step with its events, and writes it to the
// player's preferences each time. The list holds slots as ValueOf gives them: slot 7 as 7, slot 0
// as 2147483647. Whatever is compared with the list must go through ValueOf first.
template <eLocalPlaceTab tab>
void FollowNews(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    const PlaceSet& places = PlaceSet::Of(tab);
    // The character's id and the set are both part of the key, so two characters or the two sets
    // do not overwrite each other's list.
    const std::string key =
        platform::Format(tab == eLocalPlaceTab::GUILD ? "{0}_PlaceGuildMemoryReddot" : "{0}_PlaceMemoryReddot",
                         NetData::GetCharInfoCuid());
    const uint64_t value = ValueOf(change.value);
    switch (change.event) {
        case CachingData: {
            std::vector<uint64_t> stored;
            PlayerPrefsData::GetPrefabUtilityData(key, stored);
            // Emptied first, so that a repeated event rebuilds the list instead of adding to it.
            unseen.main.clear();
            // Walks the places, not the stored values, so a stored slot whose place is gone drops
            // out. With 3 and 7 stored and only 7 still held, the list becomes just 7.
            for (const auto& place : places.all())
                if (std::ranges::find(stored, ValueOf(place->memory_slot)) != stored.end())
                    unseen.main.push_back(ValueOf(place->memory_slot));
            break;
        }
        case PlaceMemoryAdd:
        case GuildPlaceMemoryAdd:
            // The set is asked with the plain slot, since it knows slot 0 as 0, while the list is
            // searched with the converted value. A slot without a place, or one already listed,
            // adds nothing.
            if (places.find(uint32_t(change.value)) && std::ranges::find(unseen.main, value) == unseen.main.end())
                unseen.main.push_back(value);
            break;
        default:
            // Deletion and update both end here and take the slot off the list; a slot that is not
            // listed changes nothing.
            std::erase(unseen.main, value);
    }
    // Also runs after loading, which writes the list back without the slots that dropped out.
    PlayerPrefsData::SetPrefabUtilityData(key, unseen.main);
    platform::StoredSettings::Save();
}
// The badge type must equal the one in the personal row of PlaceSet, because the panel clears the
// badges through that field.
ReddotMgr::Rule news{eReddotContentsType::PlaceMemory,
                     {PlaceMemoryAdd, PlaceMemoryDelete, PlaceMemoryUpdate},
                     FollowNews<eLocalPlaceTab::PERSONAL>};
// The same function for the guild's set; the template argument alone decides which places and
// which key it uses.
ReddotMgr::Rule guildNews{eReddotContentsType::PlaceMemory_Guild,
                          {GuildPlaceMemoryAdd, GuildPlaceMemoryDelete, GuildPlaceMemoryUpdate},
                          FollowNews<eLocalPlaceTab::GUILD>};

}  // namespace
