/*
 * Declares a dialog whose rows pair a monster with an area; LateInit builds the rows, and the two
 * private methods are the two ways a press can go.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/panel/UIBasePanel.h"

struct MonsterTable;
struct Stage_AreaTable;

// The monsters that leave something, each with the land where it lives, and the way there.
class DropMonsterPopup : public UIBasePanel {
public:
    // Points at table rows that it doesn't own. Neither pointer may be null: MonstersOf adds a
    // pair only after finding both, and SetData reads them unchecked.
    struct MonsterDropData {
        const MonsterTable* _MonsterTable;
        const Stage_AreaTable* _Stage_AreaTable;
    };
    struct DropMonsterSlot : ui::View {
        void SetData(const MonsterDropData& data);
        ui::Icon mosterIcon{this, "mosterIcon"};
        ui::Text Text_Name{this, "Text_Name"}, Text_Place{this, "Text_Place"};
        ui::Button button{this, "button"};
    };

    DropMonsterPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    // The type is the number of SourceInfoPanel's way, 6 or 9 for monsters.
    void LateInit(uint8_t locationType, uint32_t dropGroup);

    ui::Text titleText{this, "titleText", "GetLoocationTitle_001"};
    ui::Button Btn_Close{this, "Btn_Close"};
    RondoVerticalRect<DropMonsterSlot> ScrollRect{this, "ScrollRect"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0765"};

private:
    void Travel(uint32_t teleportTid);
    void ShowOnMap(const Stage_AreaTable& area);
};
