#pragma once
#include "platform/scene/Object.h"
#include "platform/ui/Node.h"

// An area over a model that turns it as it is dragged sideways, by one finger.
class UICharacterDrag : public ui::Node {
public:
    UICharacterDrag(Node* parent, const char* name);

    platform::Ref<platform::Object> modelTr;  // turned by the area itself
    // For an owner who turns the model.
    platform::Callback<void(float degrees)> deleAction;

    static constexpr float rotationValue = 12;  // degrees for a drag of kUnit
    static constexpr float kUnit = 20;

    bool Hears(ui::PointerAct act) const override;
    void OnPointer(ui::PointerAct act, const ui::PointerEvent& event) override;

private:
    int touches = 0;
};
