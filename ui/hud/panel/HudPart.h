#pragma once
#include "ui/framework/panel/UIBasePanel.h"

// The layout that the stage asks for.
enum class HUDType : int32_t { None, InField, Dungeon };

class HudPart;

// What lies over the world: a panel that only holds parts. The field's HUD is one, others hold the same parts.
class HudPanel : public UIBasePanel {
public:
    HudPanel() : UIBasePanel({.form = Form::Hud}) {}
    HUDType currentHudType = HUDType::InField;

    void AwakeInit() override;
    void Refresh() override;
    void OnPanelDisable() override;
    using UIBasePanel::Listen;

protected:
    void OnLate() override;

private:
    friend HudPart;
    template <class Part>
    friend Part* FindHudPart();
    std::vector<HudPart*> parts;
};

// A piece of a HUD, with its own widgets and whatever keeps them true. It is a member of its panel:
//
//     struct UIHudClock : HudPart {
//         using HudPart::HudPart;
//         ui::Text timeText{this, "timeText"};
//         void Wire() override { Listen(events::MinutePassed, [this] { Refresh(panel.currentHudType); }); }
//         void Refresh(HUDType) override { timeText.Set(Now()); }
//     };
class HudPart : public ui::View {
public:
    HudPart(HudPanel* panel, const char* name);

    virtual void Wire() {}                 // once
    virtual void Refresh(HUDType type) {}  // draws everything; each time the HUD appears or the stage is another
    virtual void Stop() {}                 // the HUD is switched off, and its routines with it

protected:
    // While the HUD shows.
    template <class... A, class F>
    void Listen(const Event<A...>& event, F action) {
        panel.Listen(event, std::move(action));
    }
    void Redraw() { Refresh(panel.currentHudType); }
    void RedrawLater() { redrawDue = true; }  // once, late in this frame, however often this was called

    HudPanel& panel;

private:
    friend HudPanel;
    bool redrawDue = false;
};

// A part of the field's HUD; null while there is no HUD.
HudPanel* FieldHud();
template <class Part>
Part* FindHudPart() {
    if (HudPanel* hud = FieldHud())
        for (HudPart* part : hud->parts)
            if (auto* found = dynamic_cast<Part*>(part)) return found;
    return nullptr;
}
