/*
 * Builds the four enchant requests, whose materials come as a map and so have to be filled in by
 * hand. Enchant makes the message and writes the gsn and the materials; the potential variants
 * then add a try count, while the limit break variants send the result as it is. Each ends in
 * OnSendMessage with kOwning and hands the Sent back to its caller.
 */
#include "client/requests/Creatures.h"

namespace MClient {

template <class Request>
static protocol::Shared<Request> Enchant(uint64_t gsn, const MaterialMap& materials) {
    auto request = protocol::New<Request>();
    // The gsn and the materials live in a nested message, which has to be ensured before it is
    // written to. The potential variants rely on this when they set Cnt through request->Request
    // afterwards.
    auto& enchant = request->Request.Ensure();
    enchant.Gsn = gsn;
    // Each pair becomes an entry of its own: {1: 500, 2: 700} gives key 1 with MaterialTid 500 and
    // key 2 with MaterialTid 700. An empty map adds no entries, and the request is still sent.
    for (const auto& [group, itemTid] : materials) {
        auto& entry = protocol::Add(enchant.Materials);
        entry.key = group;
        entry.value.Ensure().MaterialTid = itemTid;
    }
    return request;
}

Sent<ResPetEnchantPotential> OnReqPetPotentialEnchant(uint64_t gsn, const MaterialMap& materials, uint32_t tryCount,
                                                      OnReply<ResPetEnchantPotential> callBack) {
    auto request = Enchant<ReqPetEnchantPotential>(gsn, materials);
    request->Request->Cnt = tryCount;
    return OnSendMessage(std::move(request), std::move(callBack), kOwning);
}

Sent<ResPolymorphEnchantPotential> OnReqPolymorphPotentialEnchant(uint64_t gsn, const MaterialMap& materials,
                                                                  uint32_t tryCount,
                                                                  OnReply<ResPolymorphEnchantPotential> callBack) {
    auto request = Enchant<ReqPolymorphEnchantPotential>(gsn, materials);
    request->Request->Cnt = tryCount;
    return OnSendMessage(std::move(request), std::move(callBack), kOwning);
}

Sent<ResPetEnchantLimitBreak> OnReqPetLimitBreakEnchant(uint64_t gsn, const MaterialMap& materials,
                                                        OnReply<ResPetEnchantLimitBreak> callBack) {
    return OnSendMessage(Enchant<ReqPetEnchantLimitBreak>(gsn, materials), std::move(callBack), kOwning);
}

Sent<ResPolymorphEnchantLimitBreak> OnReqPolymorphLimitBreakEnchant(uint64_t gsn, const MaterialMap& materials,
                                                                    OnReply<ResPolymorphEnchantLimitBreak> callBack) {
    return OnSendMessage(Enchant<ReqPolymorphEnchantLimitBreak>(gsn, materials), std::move(callBack), kOwning);
}

}  // namespace MClient
