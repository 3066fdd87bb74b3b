/*
 * Offers item requests in two forms. Where members map straight to arguments there is a constant,
 * which fills them in the order listed; stackable items have functions, which may refuse, play a
 * sound or choose how to send. Putting on and taking off share a manner of their own, and the
 * improvement steps are Owning or OwningIndicated. A refused use still returns a Sent, so callers
 * get the same type either way.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"

// Using, wearing, taking apart and improving items.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqUseUniqueItem = AtOnce(&ReqUseUniqueItem::Gsn);
// Spelled out by hand to have input blocked together with the mark for owned things. Both putting
// on and taking off use it.
inline constexpr Manner kWearing{.blockInput = true, .changesOwned = true};
inline constexpr Sender OnReqEquipment{kWearing, &ReqEquip::Gsn, &ReqEquip::SlotType, &ReqEquip::SlotIndex};
// Needs no slot index, unlike putting on: the gsn and the slot type are enough.
inline constexpr Sender OnReqUnEquipment{kWearing, &ReqUnEquip::Gsn, &ReqUnEquip::SlotType};
// One request both locks and unlocks, depending on the first argument; the type says how the value
// is to be read.
inline constexpr auto OnReqLock = Queued(&ReqLock::IsLock, &ReqLock::Type, &ReqLock::Value);
inline constexpr auto ReqExtendInvenNormalSlots = OwningIndicated(&ReqExtendInvenNormalSlot::SlotCnt);
inline constexpr auto OnReqExtendInvenRuneSlot = OwningIndicated(&ReqExtendInvenRuneSlot::SlotCnt);
// Takes the same three members in the same order as ReqDeleteEquip, so mixing up the two calls
// still compiles.
inline constexpr auto ReqDisassembleEquip =
    Owning(&ReqDecompositionEquip::Gsn, &ReqDecompositionEquip::SlotType, &ReqDecompositionEquip::ItemCategory);
inline constexpr auto ReqDeleteEquip = Owning(&ReqDelEquip::Gsn, &ReqDelEquip::SlotType, &ReqDelEquip::ItemCategory);
inline constexpr auto ReqDeleteUniqueItem = Owning(&ReqDelUniqueItem::Gsn);
// Takes a list, so several runes can go in one request, while the deletions above name a single
// gsn.
inline constexpr auto OnReqDeleteRune = Owning(&ReqDelRune::Gsns);
// Sends the same message as ReqEnchantArtefact. This one names its material by tid and leaves
// MaterialGsns alone; the other does the reverse, with a list of gsns.
inline constexpr auto ReqEnchantEquipMent = Owning(&ReqEnchantEquip::Gsn, &ReqEnchantEquip::MaterialItemTid);
inline constexpr auto ReqEnchantArtefact = Owning(&ReqEnchantEquip::Gsn, &ReqEnchantEquip::MaterialGsns);
inline constexpr auto ReqAttributeEnchant =
    Owning(&ReqAttributeEnchantEquip::Gsn, &ReqAttributeEnchantEquip::MaterialItemTid);
// Like ReqAttributeEnchant with the attribute type added at the end.
inline constexpr auto ReqAttributeChange =
    Owning(&ReqAttributeEnchantChange::Gsn, &ReqAttributeEnchantChange::MaterialItemTid,
           &ReqAttributeEnchantChange::AttributeType);
inline constexpr auto ReqMagicEnchant = Owning(&ReqMagicEnchantEquip::Gsn, &ReqMagicEnchantEquip::MaterialItemTid);
// Carries the gsn alone, so the result being confirmed isn't sent along and has to be known to the
// server from the enchant before.
inline constexpr auto ReqMagicEnchantConfirm = OwningIndicated(&ReqMagicEnchantEquipConfirm::Gsn);
// Slots are named by type and grade without the gsn of an accessory, so this concerns the slot and
// not what is worn in it.
inline constexpr auto OnReqOpenAccessoryEnchantSlot =
    OwningIndicated(&ReqOpenAccessorySlot::SlotType, &ReqOpenAccessorySlot::EnchantGrade);
inline constexpr auto OnReqEnchantAccessorySlot =
    OwningIndicated(&ReqEnchantAccessorySlot::SlotType, &ReqEnchantAccessorySlot::EnchantGrade);
// Smelting is followed by a confirm or a cancel, which both name the accessory by gsn alone. The
// locked options are given here and not repeated.
inline constexpr auto OnReqSmeltAccessory =
    OwningIndicated(&ReqSmeltAccessory::Gsn, &ReqSmeltAccessory::LockOptionIndexes);
inline constexpr auto OnReqSmeltAccessoryConfirm = OwningIndicated(&ReqSmeltAccessoryConfirm::Gsn);
inline constexpr auto OnReqSmeltAccessoryConfirmCancel = OwningIndicated(&ReqSmeltAccessoryCancel::Gsn);
inline constexpr auto OnReqEnchantCrest = OwningIndicated(&ReqEnchantCrest::Gsn);
// Crests go through the same steps as accessories: smelt with locks, then confirm or cancel by
// gsn.
inline constexpr auto OnReqSmeltCrest = OwningIndicated(&ReqSmeltCrest::Gsn, &ReqSmeltCrest::LockOptionIndexes);
inline constexpr auto OnReqSmeltCrestConfirm = OwningIndicated(&ReqSmeltCrestConfirm::Gsn);
inline constexpr auto OnReqSmeltCrestCancel = OwningIndicated(&ReqSmeltCrestCancel::Gsn);
inline constexpr auto OnReqAwakeCrest = OwningIndicated(&ReqAwakeCrest::Gsn);
inline constexpr auto OnReqExtendCrestSlot = Owning(&ReqExtendCrestSlot::SlotType);
inline constexpr auto OnReqEnchantRune = OwningIndicated(&ReqEnchantRune::Gsn);

// All 64 bits are set, which leaves 0 free to be a real value. Pass this, and not 0, to keep
// TargetOID out of the request.
constexpr uint64_t kNoTarget = ~uint64_t(0);

// Unless it is forced, an item that opens a roulette does that instead, and one that can't be used is refused; the
// reply then has neither answer nor error.
Sent<ResUseStackableItem> OnReqUseStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid, bool isForceReq,
                                                OnReply<ResUseStackableItem> callBack = {},
                                                std::string_view changeNickname = {}, uint32_t changeCharacterTid = 0,
                                                std::vector<uint32_t> extractSkillTids = {});
// Unless forced, a roulette item opens its roulette here too, but the other refusal check isn't
// made. selectionTid is written as given, even when it is 0.
Sent<ResUseStackableItem> OnReqUseBoxStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid,
                                                   bool isForceReq, uint32_t selectionTid,
                                                   OnReply<ResUseStackableItem> callBack = {});
// Can be neither forced nor refused, and takes no target.
Sent<ResUseStackableItem> OnReqPieceItemCompose(uint32_t itemTid, uint64_t count,
                                                OnReply<ResUseStackableItem> callBack = {});
// Has no isForceReq, because no check stands before the sending.
Sent<ResUseWorldStackableItem> OnReqUseWorldStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid,
                                                          OnReply<ResUseWorldStackableItem> callBack = {});

// Stackable items have no gsn here; the tid and the count say what is taken apart, and likewise
// what is deleted below.
Sent<ResDecompositionStackableItem> ReqDisassemStackableItem(uint32_t itemTid, uint64_t count,
                                                             OnReply<ResDecompositionStackableItem> callBack = {});
Sent<ResDelStackableItem> ReqDeleteStackableItem(uint32_t itemTid, uint64_t count,
                                                 OnReply<ResDelStackableItem> callBack = {});

// While a use is being answered: whether it was a composition of pieces, which shows no summoning.
bool GetPieceComposeState();
// Sending a use, a box or a composition sets this by itself, so a call from elsewhere lasts only
// until the next of those.
void SetPieceComposeState(bool to);

}  // namespace MClient
