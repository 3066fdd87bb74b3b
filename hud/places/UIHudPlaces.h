#pragma once
#include "client/model/contents/MemoryPositions.h"
#include "hud/panel/HudPart.h"
#include "ui/kit/OneRequest.h"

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
    void Save(const Kind& kind, const std::string& name);
    static const Kind kOwn, kGuild;
    OneRequest asking{[] {}};
};
