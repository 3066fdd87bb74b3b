#pragma once
#include "ui/kit/ThumbStick.h"
#include "ui/panel/UIBasePanel.h"
#include "world/actors/level/QVLevelVolumes.h"

class QVController;
class SampleHero;

// The tester's hand on the figure, and what the boar does meanwhile.
class StageSamplePanel final : public UIBasePanel {
public:
    StageSamplePanel();
    void AwakeInit() override;

private:
    void OnFrame() override;
    void BringBoar();  // in place of the one before
    void PassGates();

    UISpotStick joyStick{this, "joyStick"};
    ui::Button attackBtn{this, "attackBtn"};
    ui::Group told{this, "told"};
    ui::Text heading{told, "heading", "=Boar"}, boarText{told, "boarText"}, heroText{told, "heroText"},
        walkText{told, "walkText", "=Walk: WASD, arrows, stick"},
        strikeText{told, "strikeText", "=Strike: space. Violet: to the other gate"};
    ui::Button boarBtn{told, "boarBtn", "=Another boar"};

    platform::Ref<SampleHero> hero;
    platform::Ref<QVController> boar;
    const QVLevelVolume* lastGate = nullptr;  // on which the figure stands
};
