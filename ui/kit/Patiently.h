#pragma once
#include "client/model/character/CharInfo.h"
#include "client/requests/Reply.h"
#include "gamedata/lookups/Said.h"
#include "ui/message/Messages.h"

// For requests of a `OneRequest` whose lost answer nobody asks after, such as a search: it is told, and one can ask
// again. Who stands on another stage by then has what he asked for.
//
//     asking.Run([&] { return Patiently(MClient::OnReqGuildSearch(name)); }, ...);
template <class Answer>
platform::Task<Reply<Answer>> Patiently(Sent<Answer> sent) {
    constexpr double kSeconds = 10;
    const uint32_t stage = NetData::m_CurrentStageTid;
    auto reply = co_await sent.Within(kSeconds);
    if (reply) co_return std::move(*reply);
    if (NetData::m_CurrentStageTid == stage) UIMgr::Refuse(said::ServerDoesNotAnswer);
    co_return Reply<Answer>();
}
