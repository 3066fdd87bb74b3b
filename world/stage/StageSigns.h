#pragma once
#include <memory>

#include "platform/scene/Component.h"
#include "platform/ui/Text.h"

// The player's name, as long as no plate shows it.
class StageSigns : public platform::Component {
public:
    void WakeUp() override;
    void OnLate() override;
    void OnDestroy() override { signs.reset(); }

private:
    struct Signs : ui::View {
        explicit Signs(ui::Node* parent) : ui::View(parent, "StageSigns") {}
        ui::Text nameText{this, "nameText"};
    };
    std::unique_ptr<Signs> signs;
};
