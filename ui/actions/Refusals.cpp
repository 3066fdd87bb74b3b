/*
 * Shows a refusal as a toast if its `tells` allows that, while the answer rests on IsRefused
 * alone: a silent refusal still gives false.
 */
#include "ui/actions/Refusals.h"

#include "ui/message/Messages.h"

bool UILogic::Passes(const Refusal& refusal, bool isAutoUse) {
    using Tells = Refusal::Tells;
    if (refusal.tells == Tells::AutomaticUseToo || (refusal.tells == Tells::Player && !isAutoUse))
        UIMgr::ShowToastMessage(refusal.isError ? eToastType::Type_Error : eToastType::Type_Normal, refusal.Text(),
                                refusal.isUrgent ? eMsgPriority::Immediately : eMsgPriority::LastIndex);
    return !refusal.IsRefused();
}
