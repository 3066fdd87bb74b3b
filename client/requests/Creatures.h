/*
 * Offers the requests about pets, polymorphs and souls to the rest of the client. Those made of
 * plain members are constants, built from pointers to the members that a call fills, in the order
 * listed. The four material enchants are functions instead, since their map has to become entries
 * of a nested message. Among the constants, the two Info requests are Queued and the others are
 * Owning.
 */
#pragma once
#include "client/requests/Sender.h"
#include "platform/base/OrderedMap.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"

// Pets and polymorphs, request for request the same, and the souls that they share.
namespace MClient {

using namespace projectvosk_messages;

// The preset index follows the gsn, just as in OnReqSummonPet, so the two calls take their
// arguments alike.
inline constexpr auto OnReqPolymorph = Owning(&ReqPolymorph::Gsn, &ReqPolymorph::PresetIndex);
inline constexpr auto OnReqPolymorphPotentialReset = Owning(&ReqPolymorphInitialPotential::Gsn);
// Asking about a reset leaves things as they are, so this is Queued where the reset itself is
// Owning.
inline constexpr auto OnReqPolymorphPotentialResetInfo = Queued(&ReqPolymorphInitialPotentialInfo::Gsn);
inline constexpr auto OnReqPolymorphDecomposition = Owning(&ReqPolymorphDecomposition::Gsn);
inline constexpr auto OnReqSummonPet = Owning(&ReqPetSummon::Gsn, &ReqPetSummon::PresetIndex);
inline constexpr auto OnReqPetPotentialReset = Owning(&ReqPetInitialPotential::Gsn);
inline constexpr auto OnReqPetPotentialResetInfo = Queued(&ReqPetInitialPotentialInfo::Gsn);
inline constexpr auto OnReqPetDecomposition = Owning(&ReqPetDecomposition::Gsn);
inline constexpr auto OnReqSoulSlotOpen = Owning(&ReqSoulSlotOpen::soul_slot_info);
// The arguments go by type, target and slot, in that order, which isn't the order of the function
// names' words.
inline constexpr auto OnReqSoulEquip =
    Owning(&ReqSoulEquip::soul_slot_type, &ReqSoulEquip::target_gsn, &ReqSoulEquip::slot_id);

// One or several: OnReqPetStarEnchant({enchant}).
inline constexpr auto OnReqPetStarEnchant = Owning(&ReqPetStarEnchant::Requests);
// Takes a list like its pet counterpart, so a single enchant is wrapped in braces here too.
inline constexpr auto OnReqPolymorphStarEnchant = Owning(&ReqPolymorphStarEnchant::Requests);

using MaterialMap = platform::OrderedMap<uint32_t, uint32_t>;  // the item of each material group

// tryCount ends up as Cnt in the nested message; the limit break requests below take no such
// number.
Sent<ResPetEnchantPotential> OnReqPetPotentialEnchant(uint64_t gsn, const MaterialMap& materials, uint32_t tryCount,
                                                      OnReply<ResPetEnchantPotential> callBack = {});
Sent<ResPolymorphEnchantPotential> OnReqPolymorphPotentialEnchant(uint64_t gsn, const MaterialMap& materials,
                                                                  uint32_t tryCount,
                                                                  OnReply<ResPolymorphEnchantPotential> callBack = {});
Sent<ResPetEnchantLimitBreak> OnReqPetLimitBreakEnchant(uint64_t gsn, const MaterialMap& materials,
                                                        OnReply<ResPetEnchantLimitBreak> callBack = {});
Sent<ResPolymorphEnchantLimitBreak> OnReqPolymorphLimitBreakEnchant(
    uint64_t gsn, const MaterialMap& materials, OnReply<ResPolymorphEnchantLimitBreak> callBack = {});

}  // namespace MClient
