#pragma once
#include "client/settings/ControlKeySetData.h"
#include "platform/ui/Text.h"

// The key of an action, small in the corner of its button, while the player wants to see keys.
//
//     ControlKeySet attackKey{attackBtn, eControlKeySet::panel_attackbtn};
class ControlKeySet : public ui::Text {
public:
    ControlKeySet(Node& button, eControlKeySet action = eControlKeySet::none);
    void SetAction(eControlKeySet to);

private:
    void Show();
    eControlKeySet action;
};
