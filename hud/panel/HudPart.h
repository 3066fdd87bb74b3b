#pragma once
#include "ui/panel/UIBasePanel.h"

// The layout that the stage asks for.
enum class HUDType : int32_t { None, InField, Dungeon };

class HudPart;

// What lies over the world: a panel that only holds parts. The field's HUD is one, others hold the same parts.
class HudPanel : public UIBasePanel {
public:
    HudPanel() : UIBasePanel({.form = Form::Hud}) {}
    HUDType currentHudType = HUDType::InField;
    bool isContest = false;  // between players: its controls obey the battle

    void AwakeInit() override;
    void Refresh() override;
    void OnPanelDisable() override;
    using UIBasePanel::Listen;

    const std::vector<HudPart*>& Parts() const { return parts; }

protected:
    void OnLate() override;

private:
    friend HudPart;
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
    HudPart(HudPart* group, const char* name);  // a part of a part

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
    template <class... Events>
    void RedrawOn(const Events&... all) {
        (Listen(all, [this] { RedrawLater(); }), ...);
    }

    HudPanel& panel;

private:
    friend HudPanel;
    bool redrawDue = false;
};

// A part of the HUD that is in use, the field's or that of contests; null while there is none.
HudPanel* CurrentHud();
template <class Part, class F>
void ForEachHudPart(F call) {
    if (HudPanel* hud = CurrentHud())
        for (HudPart* part : hud->Parts())
            if (auto* found = dynamic_cast<Part*>(part)) call(*found);
}
template <class Part>
Part* FindHudPart() {
    Part* first = nullptr;
    ForEachHudPart<Part>([&](Part& part) { first = first ? first : &part; });
    return first;
}
