/*
 * Builds the character-select requests that need more than plain field copies, hands each to
 * OnSendMessage, and lets another layer clear the Naver sign-in through a bound port.
 */
#include "client/requests/Lobby.h"

#include "client/requests/Ports.h"
#include "startup/platform/Ports.h"

namespace MClient {

Sent<ResCharacterLogin> OnReqLoginCharacter(uint64_t cuid, OnReply<ResCharacterLogin> callBack) {
    auto request = protocol::New<ReqCharacterLogin>();
    request->Cuid = cuid;
    request->IsPcClient = false;
    return OnSendMessage(std::move(request), std::move(callBack));
}

Sent<ResEnterWorld> OnEnterWorld(OnReply<ResEnterWorld> callBack) {
    auto request = protocol::New<ReqEnterWorld>();
    // Both values are read at the call, so a request that waits in the queue keeps those of this
    // moment.
    request->Auid = ports::RecentAccountId();
    request->SessionID = ports::ContentsSessionID();
    return OnSendMessage(std::move(request), std::move(callBack));
}

Sent<ResLogOutCharacterSelect> OnReqCharacterLogout(OnReply<ResLogOutCharacterSelect> callBack) {
    ports::EnableIndicatorByServer(true, "LogOutCharacterSelect", 0);
    return OnSendMessage(protocol::New<ReqLogOutCharacterSelect>(), std::move(callBack), kOwning);
}

static platform::Bind naverAuthClear{
    ports::ReqNaverAuthClear, [](platform::Bound<void(bool isError)> answered) {
        // The owner is read first, because the capture in the next line moves answered away.
        platform::Entity* owner = answered.Owner();
        ReqNaverAuthClear({owner, [answered = std::move(answered)](const auto& reply) { answered(!reply); }});
    }};

}  // namespace MClient
