#pragma once
#include "platform/ui/Picture.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"

struct Stage_DungeonTable;

// A dungeon in the list. One with a time limit tells how much is left: free time first, then what was bought.
struct UIDungeonListSlot : ui::View {
    UIDungeonListSlot();
    void SetData(const Stage_DungeonTable& row);
    void ShowTime();  // what is left now; it may be running

    ui::Picture imgDungeon{this, "imgDungeon"};
    ui::Text txtTitle{this, "txtTitle"}, txtRefreshTime{this, "txtRefreshTime"};
    ui::Text txtLeftTimeTitle{this, "txtLeftTimeTitle", "CommonUI_0107"}, txtLeftTime{this, "txtLeftTime"};
    ui::Text txtChargeTimeTitle{this, "txtChargeTimeTitle", "CommonUI_1656"}, txtChargeTime{this, "txtChargeTime"};
    ui::Text txtLock{this, "txtLock"};
    ui::Button btnInfo{this, "btnInfo"}, btnRuneInfo{this, "btnRuneInfo", "CommonUI_1909"};
    ButtonComponent btnCharge{this, "btnCharge", "CommonUI_1638"}, btnEnter{this, "btnEnter", "CommonUI_0297"};

private:
    void MarkCard();
    void OnClickBtn_Info() const;
    bool isLocked = false;
    const Stage_DungeonTable* dungeon = nullptr;
};
