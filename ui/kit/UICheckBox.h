#pragma once
#include "platform/ui/Button.h"

// A box to tick that shows that it was ticked.
class UICheckBox : public ui::Toggle {
public:
    using Toggle::Toggle;
    void PlayAni(bool isOn);

protected:
    void Clicked() override;
};
