/*
 * Holds a testers' panel whose nodes are built as members, with one common method behind its on,
 * off, plus and minus buttons.
 */
#pragma once
#include "ui/kit/Section.h"
#include "ui/panel/UIBasePanel.h"

// Experiments with memory and drawing while the game runs.
class UIGMObjControlPanel : public UIBasePanel {
public:
    UIGMObjControlPanel();
    void AwakeInit() override;

private:
    enum class eFlagType : uint8_t { Object, RenderFrameInterval, MasterTextureLimit };
    // For the two numeric types, on adds one and off takes one away.
    void SetFlag(bool on, eFlagType type);
    static void SetObjectEnable(std::string_view path, bool on);
    Routine UnloadUnusedAssets();

    ui::Text title{this, "title", "=Scene"};
    ui::Button closeBtn{this, "closeBtn"};
    // Members are built in the order of declaration, so each section must stand before the nodes
    // that take it as parent.
    ui::Section object{this, "object", "=Object of the scene"};
    ui::InputField PathInput{object, "path", "=Parent/Child"};
    ui::Button objectOnBtn{object, "objectOnBtn", "=On"}, objectOffBtn{object, "objectOffBtn", "=Off"};
    ui::Section interval{this, "interval", "=Frames for one picture"};
    ui::Button intervalDownBtn{interval, "btnMinus"};
    ui::Text intervalValue{interval, "intervalCount"};
    ui::Button intervalUpBtn{interval, "btnPlus"};
    ui::Section limit{this, "limit", "=Coarser textures"};
    ui::Button limitDownBtn{limit, "btnMinus"};
    ui::Text limitValue{limit, "limitCount"};
    ui::Button limitUpBtn{limit, "btnPlus"};
    ui::Section memory{this, "memory", "=Memory"};
    ui::Button collectBtn{memory, "collectBtn", "=Give it back"}, unloadBtn{memory, "unloadBtn", "=Unload assets"};
};
