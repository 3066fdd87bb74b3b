#pragma once
#include <memory>

#include "platform/scene/Component.h"
#include "platform/ui/Button.h"

// The stage's name, that of the player, and the way back to the other characters, as long as the HUD doesn't show them.
class StageSigns : public platform::Component {
public:
    void WakeUp() override;
    void OnLate() override;
    void OnDestroy() override { signs.reset(); }

private:
    struct Signs : ui::View {
        explicit Signs(ui::Node* parent) : ui::View(parent, "StageSigns") {}
        ui::Text nameText{this, "nameText"};
        ui::Text stageText{this, "stageText"};
        ui::Button backBtn{this, "backBtn", "Stage_Back"};
    };
    std::unique_ptr<Signs> signs;
};
