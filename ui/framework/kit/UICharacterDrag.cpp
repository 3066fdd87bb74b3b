/*
 * Turns sideways drags into degrees for a callback, a model or both, as long as no more than one
 * touch is down.
 */
#include "ui/framework/kit/UICharacterDrag.h"

#include <algorithm>

#include "ui/framework/kit/Kinds.h"

using ui::PointerAct;

UICharacterDrag::UICharacterDrag(Node* parent, const char* name) : Node(parent, name, ui::kEffect) {
    SetCatchesPointer(true);
}

bool UICharacterDrag::Hears(PointerAct act) const {
    return act == PointerAct::Down || act == PointerAct::Up || act == PointerAct::Drag || Node::Hears(act);
}

void UICharacterDrag::OnPointer(PointerAct act, const ui::PointerEvent& event) {
    Node::OnPointer(act, event);
    // Pointer 0 starts the count afresh, so an Up that never came can't block later drags.
    if (act == PointerAct::Down) touches = event.pointer == 0 ? 1 : touches + 1;
    if (act == PointerAct::Up) touches = std::max(0, touches - 1);
    if (act != PointerAct::Drag || touches > 1) return;
    // A delta.x of 20 gives -12 degrees.
    const float degrees = -event.delta.x / kUnit * rotationValue;
    if (deleAction) deleAction(degrees);
    if (modelTr) modelTr->SetRotation(platform::Quaternion::Euler({0, degrees, 0}) * modelTr->Rotation());
}
