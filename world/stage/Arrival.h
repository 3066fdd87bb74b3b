#pragma once
#include "platform/base/Bound.h"
#include "platform/scene/Component.h"
#include "platform/ui/Button.h"

// The player's character in the stage that was just entered, with a name and a way back to the other characters.
class Arrival : public platform::Component {
public:
    void WakeUp() override;
    void OnStart() override;
    void OnLate() override;
    void OnDestroy() override;

    platform::Routine TellServer(platform::Bound<void()> done);  // that the stage is loaded
    bool IsReady() const { return isReady; }

private:
    struct Signs : ui::View {
        explicit Signs(ui::Node* parent) : ui::View(parent, "Arrival") {}
        ui::Text nameText{this, "nameText"};
        ui::Text stageText{this, "stageText"};
        ui::Button backBtn{this, "backBtn", "Stage_Back"};
    };
    std::unique_ptr<Signs> signs;
    bool isReady = false;
};
