/*
 * Declares the panel that shows the samples' states and takes input for them. Its widgets are
 * members that attach themselves to the panel or to its group as they are made, and its references
 * to the samples stay empty until AwakeInit.
 */
#pragma once
#include "tools/scenes/ScenePanel.h"
#include "tools/scenes/samples/OrderSamples.h"
#include "tools/scenes/samples/StateSamples.h"
#include "ui/kit/ThumbStick.h"

class CameraViewAgent_Sample;

// What the samples do at the moment, and a hand on them.
class SamplesPanel final : public ScenePanel {
public:
    SamplesPanel() : ScenePanel({.form = Form::Hud}) {}
    void AwakeInit() override;

private:
    void OnFrame() override;
    void OnStickEvent(ui::Vector2 stickPosition);
    void Tell(const std::string& text);  // in the log too

    UISpotStick stick{this, "stick"};
    // Has to come before the texts and buttons, as members are made in this order and those take
    // it as their parent.
    ui::Group told{this, "told"};
    ui::Text heading{told, "heading", "=Samples"}, statesText{told, "statesText"}, monoText{told, "monoText"},
        viewText{told, "viewText"},
        eventText{told, "eventText", "=The stick moves the cube. A drag turns Orbit, WASD fly Free."};
    ui::Button viewBtn{told, "viewBtn", "=Next view"}, eventBtn{told, "eventBtn", "=Button"};
    ui::Toggle eventToggle{told, "eventToggle", "=Switch"};

    platform::Ref<platform::Object> target;  // that the stick moves
    platform::Ref<QVState_Sample_Object> states;
    platform::Ref<QVState_Sample_Mono> mono;
    platform::Ref<CameraViewAgent_Sample> camera;
};
