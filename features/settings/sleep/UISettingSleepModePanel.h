/*
 * Declares the sleep screen, with its texts, buttons and embedded HUD parts as children looked up
 * by name. AwakeInit wires them once, LateInit starts a new sleep, and the Show methods fill them
 * from the clock, the bag and the scrolls.
 */
#pragma once
#include <optional>

#include "features/settings/options/LetGoSlider.h"
#include "features/settings/sleep/SleepFinds.h"
#include "hud/character/UICharTendencySlot.h"
#include "hud/character/UIHUDCharacterInfo.h"
#include "hud/character/UIHUDLevelInfo.h"
#include "hud/quickslots/UIAutoPotionPanel.h"
#include "platform/display/DrawWish.h"
#include "platform/time/DateTime.h"

// Covers the world while the character hunts on, draws little, and tells what came of it. It ends when the player
// slides it away, or at another player's attack.
class UISettingSleepModePanel : public HudPanel {
public:
    void AwakeInit() override;
    // A coroutine: the screen is ready at its first wait, and only the rare drawing follows after
    // it.
    Routine LateInit();
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Picture night{this, "night"};
    ui::Text txtTitle{this, "txtTitle", "Option_0212"}, txtTime{this, "txtTime"}, txtSecond{this, "txtSecond"};
    ui::Text txtPlayerState{this, "txtPlayerState"}, txtArea{this, "txtArea"};
    ui::Text whyText{this, "whyText"};  // he waits
    ui::Text dungeonNameText{this, "dungeonNameText", "CommonUI_0107"}, txtDungeonTimer{this, "txtDungeonTimer"};
    ui::Text moneyText{this, "moneyText"}, weightNameText{this, "weightNameText", "CommonUI_0144"},
        txtInvenWeight{this, "txtInvenWeight"};
    ui::Icon moneyIcon{this, "moneyIcon"};
    ui::Button ownWealthBtn{this, "ownWealthBtn"}, chatBtn{this, "chatBtn"}, tendencyInfoBtn{this, "tendencyInfoBtn"},
        closeBtn{this, "closeBtn"};
    UIHUDCharacterInfo charInfo{this, "charInfo"};
    UIHUDLevelInfo levelInfo{this, "levelInfo"};
    SleepFinds finds{this, "finds"};
    UIAutoPotionPanel autoPotionPanel{this, "autoPotionPanel"};
    // Shows one scroll for all kinds the player may own; a press picks the kind afresh.
    InvenObject btnScroll{this, "btnScroll"};  // the way home
    // Wakes only when let go near its end, not while it is being dragged.
    LetGoSlider sliderClose{this, "sliderClose"};
    ui::Text txtSlideRelease{this, "txtSlideRelease", "CommonUI_1874"};
    UICharTendencySlot tendencyInfoSlot{this, "tendencyInfoSlot"};

private:
    void ShowTime();
    void ShowBag();
    void ShowScroll();
    void UseScroll();
    void Wake();

    // Server time at the start of this sleep; the clock on the screen counts from here.
    platform::DateTime since;
    // Empty until the screen has rested for a moment, and again once it is disabled. The wish
    // lasts as long as the value is held.
    std::optional<platform::DrawWish> rarely;
};
