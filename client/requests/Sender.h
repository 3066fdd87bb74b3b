#pragma once
#include <tuple>

#include "client/requests/MClient.h"

namespace MClient {

namespace detail {

// How a member's value is handed over.
template <class Member>
struct ArgumentFor {
    using Type = Member;
};
template <class T, int32_t otherwise>
struct ArgumentFor<protocol::Optional<T, otherwise>> {
    using Type = T;
};
template <>
struct ArgumentFor<protocol::Text> {
    using Type = std::string_view;
};
template <class Member>
using Argument = typename ArgumentFor<Member>::Type;

}  // namespace detail

// Most senders only fill a message. They are declared by its members, in the order of the arguments:
//
//     inline constexpr auto OnReqUnEquipment = Queued(&ReqUnEquip::Gsn, &ReqUnEquip::SlotType);
//
// and called like a function: OnReqUnEquipment(gsn, slotType, callBack, showIndicator), the last two if wanted.
template <class Message, class... Member>
class Sender {
public:
    constexpr explicit Sender(Manner manner, Member Message::*... members) : manner(manner), members(members...) {}

    Sent<AnswerTo<Message>> operator()(detail::Argument<Member>... values, OnReply<AnswerTo<Message>> callBack = {},
                                       bool showIndicator = false) const {
        auto message = protocol::New<Message>();
        std::apply([&](auto... member) { (((*message).*member = std::move(values)), ...); }, members);
        Manner asked = manner;
        asked.showIndicator |= showIndicator;
        return OnSendMessage(std::move(message), std::move(callBack), asked);
    }

private:
    Manner manner;
    std::tuple<Member Message::*...> members;
};

template <class Message, class... Member>
constexpr auto Queued(Member Message::*... members) {
    return Sender<Message, Member...>(Manner{}, members...);
}
// For what changes the player's things.
template <class Message, class... Member>
constexpr auto Owning(Member Message::*... members) {
    return Sender<Message, Member...>(Manner{.changesOwned = true}, members...);
}
template <class Message, class... Member>
constexpr auto OwningIndicated(Member Message::*... members) {
    return Sender<Message, Member...>(Manner{.showIndicator = true, .changesOwned = true}, members...);
}
template <class Message, class... Member>
constexpr auto AtOnce(Member Message::*... members) {
    return Sender<Message, Member...>(kAtOnce, members...);
}
template <class Message, class... Member>
constexpr auto Indicated(Member Message::*... members) {
    return Sender<Message, Member...>(Manner{.showIndicator = true}, members...);
}
template <class Message, class... Member>
constexpr auto Blocking(Member Message::*... members) {
    return Sender<Message, Member...>(Manner{.blockInput = true}, members...);
}

}  // namespace MClient
