/*
 * Declares the panel that joins the widgets to a TestUnitCreator, which brings the units, and a
 * DrawWish, which holds the wanted detail. AwakeInit ties the buttons to Create and SetQuality,
 * and Refresh brings the labels up to date afterwards.
 */
#pragma once
#include "platform/display/DrawWish.h"
#include "tools/scenes/ScenePanel.h"
#include "tools/scenes/crowd/TestUnitCreator.h"

// The testers' hand on the crowd: who comes, how it is drawn, and what that costs.
class TestSceneHierachy : public ScenePanel {
public:
    TestSceneHierachy();
    void AwakeInit() override;
    void Refresh() override;

private:
    void Create(TestUnitCreator::eUnitType kind);
    void SetQuality(int level);

    // Members are built in the order they are declared, and a widget is handed its group when it
    // is built, so each group has to stand before its widgets.
    ui::Group controls{this, "controls"};
    ui::Text heading{controls, "heading", "=Crowd"};
    ui::Text modelText{controls, "modelText", "=Model"};
    ui::InputField UnitPrefabnameInput{controls, "model"};
    ui::Text countText{controls, "countText", "=How many"};
    ui::InputField UnitCountCreateInput{controls, "count"};
    ui::Button monsterBtn{controls, "monsterBtn", "=Monsters"}, playerBtn{controls, "playerBtn", "=Players"};
    ui::Toggle random{controls, "random", "=Players in any form"}, animations{controls, "animations", "=Animations"},
        shadows{controls, "shadows", "=Shadows"}, numbers{controls, "numbers", "=Frame rate and memory"};
    ui::Button framesBtn{controls, "framesBtn"}, qualityBtn{controls, "qualityBtn"};

    ui::Group measured{this, "measured"}, settings{this, "settings"};
    ui::Text text{measured, "text"}, text2{settings, "text2"};

    TestUnitCreator Creator;
    platform::DrawWish quality;
};
