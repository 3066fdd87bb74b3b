#pragma once
#include "client/requests/Reply.h"
#include "ui/message/Indicator.h"

// One request at a time, for what pays, takes or joins: while one is out, another is refused, and the sign for waiting
// shows. It is free again when the first ends, however that is, and also when the window was closed meanwhile. Redraws
// before and after. What the answer changes belongs into its `RecvHandler::On`: `done` is left out when the window
// isn't there any more.
//
//     OneRequest asking{[this] { Refresh(); }};
//
//     restoreBtn.OnClick([this] {
//         asking.Run([this] { return MClient::OnReqRestoreExp(selected, true); },
//                    [this](const auto& reply) { if (reply) selected = 0; });
//     });
//     void Refresh() override { restoreBtn.SetInteractable(selected && !asking); }
//
// It takes whatever can be awaited, also `OnReqRestoreExp(...).Soon()` or a Task<bool>, but no routine of the window
// itself: that would go on after the window is gone.
class OneRequest : public platform::Entity {
public:
    enum class Sign : bool { Shown, None };
    explicit OneRequest(platform::Callback<void()> redraw, Sign sign = Sign::Shown)
        : redraw(std::move(redraw)), sign(sign) {}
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
    class Out {
    public:
        explicit Out(OneRequest* of) : of(of), showsSign(of->sign == Sign::Shown) { Show(true); }
        ~Out() { End(); }
        Out(const Out&) = delete;
        void End() {
            if (of) of->isOut = false;
            of = nullptr;
            Show(false);
            showsSign = false;
        }

    private:
        void Show(bool on) const {
            if (showsSign) UIMgr::EnableIndicatorByServer(on, "OneRequest");
        }
        platform::Ref<OneRequest> of;
        bool showsSign;
    };

    template <class Awaited, class Done>
    static platform::Routine Wait(platform::Ref<OneRequest> self, Awaited awaited, Done done) {
        Out out(self.Get());
        const auto reply = co_await awaited;
        if (!self) co_return;
        out.End();
        done(reply);
        if (self) self->redraw();
    }

    platform::Callback<void()> redraw;
    Sign sign;
    bool isOut = false;
};
