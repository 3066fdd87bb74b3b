#pragma once
#include "client/model/contents/MemoryPositions.h"
#include "hud/panel/HudPart.h"

// Saves the place where the player stands, and leads to those that are saved.
class UIHudPlaces : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button MemoryOpenBtn{this, "MemoryOpenBtn"}, MemoryBtn{this, "MemoryBtn"},
        guildMemoryBtn{this, "guildMemoryBtn"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    struct Kind;
    void Ask(const Kind& kind);
    Routine Save(const Kind& kind, std::string name);
    static const Kind kOwn, kGuild;
};
