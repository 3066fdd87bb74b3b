/*
 * Brings the model up to date after the server has answered a registration, then wakes the views.
 * The collection and the spent item change first, so whoever listens to the inventory event
 * already finds the new state.
 */
#include "client/model/collections/Collections.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "features/collection/RegisterAll.h"
#include "protocol/message_contents.h"
#include "ui/actions/ItemCollections.h"
#include "ui/message/Messages.h"

using projectvosk_messages::ResRegItemCollection;

// What is given away: equipment, or so many of what stacks. Either may be missing, or name nothing.
static RecvHandler::On<ResRegItemCollection> registered{[](ResRegItemCollection& answer) {
    constexpr uint32_t kNoItem = ~0u;
    constexpr uint64_t kNoPiece = ~0ull;
    const auto& stack = answer.delete_iteminfo;
    const auto& piece = answer.delete_equipinfo;
    // A field that is present can still hold the all-ones id, which means nothing was taken, so
    // presence and value are both tested before anything is removed.
    const bool takesStack = stack && stack->Tid != kNoItem, takesPiece = piece && piece->Gsn != kNoPiece;
    NetData::AddItemCollectionInfo(answer.collection_info);
    if (takesStack) NetData::RemoveConsumeItem(stack->Tid, stack->Cnt, true);
    if (takesPiece) NetData::DeleteEquipmentInfo(piece->Gsn);
    UILogic::UpdateItemCollectionComplete(*answer.collection_info);
    if (takesStack || takesPiece) NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    if (!Collections::IsRegisteringAll()) UIMgr::Say("CommonUI_1012");
}};
