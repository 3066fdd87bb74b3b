#pragma once
#include "login/characters/UINickNameSetPanel.h"
#include "ui/doors/Character.h"

// Another name for the character, which costs an item.
class NickNameChangePanel : public UINickNameSetPanel {
public:
    void LateInit(uint32_t itemTid, platform::Bound<void(const std::string&)> chosen);
    void Refresh() override;

    ui::Icon ItemIcon{this, "costItemIcon"};
    ui::Text ItemCntText{this, "costText"};

private:
    uint32_t itemTid = 0;
};
