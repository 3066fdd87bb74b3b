/*
 * Declares a panel with a stick, two buttons and lines of text over a GameStageSample, which it
 * looks up at each use instead of keeping a pointer.
 */
#pragma once
#include "tools/scenes/ScenePanel.h"
#include "ui/kit/ThumbStick.h"

class GameStageSample;

// The tester's hand on the figure, and what the boar does meanwhile.
class StageSamplePanel final : public ScenePanel {
public:
    StageSamplePanel();
    void AwakeInit() override;

private:
    void OnFrame() override;
    GameStageSample& Stage() const;

    // The layouts in the .cpp place each piece by its string, so both have to change together.
    UISpotStick joyStick{this, "joyStick"};
    ui::Button attackBtn{this, "attackBtn"};
    ui::Group told{this, "told"};
    ui::Text heading{told, "heading", "=Sample stage"}, boarText{told, "boarText"}, heroText{told, "heroText"},
        walkText{told, "walkText", "=WASD, arrows or the stick: walk"},
        strikeText{told, "strikeText", "=Space or the button: strike"},
        gateText{told, "gateText", "=Violet: leads to the other gate"};
    ui::Button boarBtn{told, "boarBtn", "=Another boar"};
};
