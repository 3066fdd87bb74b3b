#pragma once
#include "client/requests/Reply.h"

// One request at a time, for what pays, takes or joins: while one is out, another is refused. It is free again when the
// first ends, however that is, and also when the window was closed meanwhile. Redraws before and after. What the answer
// changes belongs into its `RecvHandler::On`: `done` is left out when the window isn't there any more.
//
//     OneRequest asking{[this] { Refresh(); }};
//
//     restoreBtn.OnClick([this] {
//         asking.Run([this] { return MClient::OnReqRestoreExp(selected, true); },
//                    [this](const auto& reply) { if (reply) selected = 0; });
//     });
//     void Refresh() override { restoreBtn.SetInteractable(selected && !asking); }
class OneRequest : public platform::Entity {
public:
    explicit OneRequest(platform::Callback<void()> redraw) : redraw(std::move(redraw)) {}
    explicit operator bool() const { return isOut; }

    // Answers whether it was sent. `done` takes the reply.
    template <class Ask, class Done>
    bool Run(Ask ask, Done done) {
        if (isOut) return false;
        isOut = true;
        platform::Routines::Start(Wait(this, ask(), std::move(done)));
        redraw();
        return true;
    }
    template <class Ask>
    bool Run(Ask ask) {
        return Run(std::move(ask), [](const auto&) {});
    }

private:
    template <class Answer, class Done>
    static platform::Routine Wait(platform::Ref<OneRequest> self, Sent<Answer> sent, Done done) {
        struct Out {
            platform::Ref<OneRequest> of;
            void End() {
                if (of) of->isOut = false;
                of = nullptr;
            }
            ~Out() { End(); }
        } out{self};
        const Reply<Answer> reply = co_await sent;
        if (!self) co_return;
        out.End();
        done(reply);
        if (self) self->redraw();
    }

    platform::Callback<void()> redraw;
    bool isOut = false;
};
