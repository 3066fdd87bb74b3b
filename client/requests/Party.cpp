/*
 * Builds the party signup request, whose single flag follows from the list.
 */
#include "client/requests/Party.h"

namespace MClient {

Sent<ResPartySignup> OnReqPartySignup(std::vector<int64_t> partyOids, OnReply<ResPartySignup> callBack) {
    auto request = protocol::New<ReqPartySignup>();
    // Counted before the move below empties the list.
    request->is_single_signup = partyOids.size() < 2;
    request->party_oid_list = std::move(partyOids);
    return OnSendMessage(std::move(request), std::move(callBack));
}

}  // namespace MClient
