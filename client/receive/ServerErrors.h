#pragma once

namespace projectvosk_messages {
struct ResError;
}

namespace RecvHandler {

// Some errors mean more than a failed request: a target that can't be attacked is let go, with the reason.
void TreatServerError(const projectvosk_messages::ResError& error);

}  // namespace RecvHandler
