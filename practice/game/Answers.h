#pragma once
#include "practice/game/Player.h"
#include "protocol/enum_error.h"

// Answers one kind of request. Each stands with its feature and registers itself:
//
//     On<ReqUnEquip> unEquip{[](Player& player, auto& request, auto& answer) {
//         Require(IsEquipped(player, request.Gsn), eServerErrorCode::NotEquipped);
//         ...
//     }};
//
// The player has to be in the world, unless a step is named: On<ReqCreateCharacter, Step::SignedIn>. A request that has
// no answer takes a function of two arguments.
namespace practice {

using projectvosk_enum::eServerErrorCode;

class Answerer {
public:
    struct Answer {
        int32_t type = 0;  // 0: there is none
        protocol::Shared<protocol::Message> message;
    };
    virtual Answer Run(Player& player, protocol::Message& request) const = 0;
    const Step needs;

    static const Answerer* Find(int32_t requestType);

protected:
    Answerer(int32_t requestType, Step needs);
    ~Answerer() = default;
};

template <class Request, Step from = Step::InWorld>
class On final : Answerer {
    template <class T>
    struct Call {
        using Type = void (*)(Player&, Request&);
    };
    template <class T>
    requires requires { typename T::Answer; }
    struct Call<T> {
        using Type = void (*)(Player&, Request&, typename T::Answer&);
    };
    using Function = typename Call<Request>::Type;

public:
    explicit On(Function function) : Answerer(Request::messageType, from), function(function) {}

private:
    Answer Run(Player& player, protocol::Message& message) const override {
        Request& request = static_cast<Request&>(message);
        if constexpr (requires { typename Request::Answer; }) {
            auto answer = protocol::New<typename Request::Answer>();
            function(player, request, *answer);
            return {Request::Answer::messageType, answer};
        } else {
            function(player, request);
            return {};
        }
    }
    const Function function;
};

}  // namespace practice
