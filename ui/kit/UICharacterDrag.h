#pragma once
#include "platform/scene/Object.h"
#include "platform/ui/Node.h"

// An area over a model that turns it as it is dragged sideways by one finger. The wheel and two fingers zoom.
class UICharacterDrag : public ui::Node {
public:
    UICharacterDrag(Node* parent, const char* name);

    platform::Ref<platform::Object> modelTr;  // turned by the area itself
    // For an owner who turns the model.
    platform::Callback<void(float degrees)> deleAction;

    platform::Callback<void(float by)> zoomAction;  // nearer below 0; 1 is all the way

    static constexpr float rotationValue = 12;  // degrees for a drag of kUnit
    static constexpr float kUnit = 20;

    bool Hears(ui::PointerAct act) const override;
    void OnPointer(ui::PointerAct act, const ui::PointerEvent& event) override;

private:
    void Pinch(const ui::PointerEvent& event);

    struct Finger {
        int pointer;
        ui::Vector2 at;
    };
    std::vector<Finger> fingers;
    float apart = 0;  // the first two, as last seen; 0 while there are fewer
};
