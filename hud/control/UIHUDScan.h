#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"

class UnitBase;

// A place in the list: who stands there, of what kind, and whether the main player means it.
struct UIScanListSlot : ui::View {
    UIScanListSlot(Node* parent, const char* name);
    void Show(UnitBase& unit);
    void ClearData();

    ui::Button slotSelectBtn{this, "slotSelectBtn"};
    ui::Text numberText{this, "numberText"};
    ui::Icon scanUnitImg{this, "scanUnitImg"};
    ui::Text nameText{this, "nameText"};
    ui::Icon AlertUserObj{this, "AlertUserObj"}, AlertGuildObj{this, "AlertGuildObj"},
        UnionGuildObj{this, "UnionGuildObj"};
    ui::Effect select{this, "select"};
    uint64_t actorOid = 0;  // 0 when it is empty
};

// Those whom the last scan found, the most important first. Tapping one selects and attacks it.
class UIHUDScan : public HudPart {
public:
    UIHUDScan(HudPart* group, const char* name) : HudPart(group, name) {}

    ui::Button scanSettingBtn{this, "scanSettingBtn"}, autoScanButton{this, "autoScanButton"},
        deleteBtn{this, "deleteBtn"};
    ui::Text notFoundLocaleText{this, "notFoundLocaleText", "CommonUI_1898"};
    ui::Many<UIScanListSlot, 8> ScanListSlot{this, "ScanListSlot"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void SetScanList();
    void DetachScanUI(uint64_t actorId);
    void SlotSelectView(uint64_t actorId);

private:
    void DisableAllScanList();
    void OnClickBtn_ScanDelete();
    void OnClickBtn_SlotSelect(uint64_t actorId);
    void SwitchAutoScan();
    void ShowNotFound();
};
