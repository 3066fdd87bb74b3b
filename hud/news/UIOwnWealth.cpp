/*
 * Lists the items named in one config row, each with the amount the player has, and opens the
 * item's details on a click. The amounts are read anew whenever items change, as the panel then
 * refreshes and fills its rows again.
 */
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/ConfigTable.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/CostGroup.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

namespace {

const ui::LayoutFile row{"UIOwnMoneySlot", R"(
    size   388x52  plate
    fill   0,0     infoBtn~dim.clear
    fill   0,0     costGroup
)"};
// The icon ends at 10 + 34 = 44, so the name at 56 starts 12 units after it.
const ui::LayoutFile money{"UIOwnMoneySlot.costGroup", R"(
    size   388x52
    left   10,0    costItemIcon@34
    left   56,0    costItemNameText 200x24
    right  14,0    costText
)"};

struct UIOwnMoneySlot : ui::View {
    UIOwnMoneySlot() {
        infoBtn.SetRole(Role::WholeRow);
        // The handler is set once and reads targetItemTid at the click, so it follows whichever
        // item Init gave last, with the amount of that moment.
        infoBtn.OnClick(ui::Sound::Press, [this] {
            UIMgr::OpenPanel<UIItemInfoPanel>(
                ItemView{.item = InvenSlotData(targetItemTid, NetData::GetStackableItemCount(targetItemTid)),
                         .position = PanelOpenPosition::RIGHT_MAIN});
        });
    }
    void Init(uint32_t itemTid) {
        targetItemTid = itemTid;
        costGroup.InitHave(itemTid, NetData::GetStackableItemCount(itemTid));
    }
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button infoBtn{this, "infoBtn"};
    uint32_t targetItemTid = 0;
};

}  // namespace

// How much one has of everything that is as good as money.
class UIOwnWealth : public UIBasePanel {
public:
    UIOwnWealth() : UIBasePanel({.form = Form::Window, .width = 440, .dock = ui::Dock::Right}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        RefreshOn(events::ItemUpdate);
    }
    void Refresh() override {
        const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(config::WealthItems);
        // Without the config row there is nothing to list, and the panel closes itself.
        if (!row) return Close();
        // Rows follow the order of ConfigValue_1, one for each entry, and each value is taken as
        // an item id.
        scrollRect.SetScrollItems(
            int(row->ConfigValue_1.size()),
            [row](int at, UIOwnMoneySlot& slot) { slot.Init(uint32_t(row->ConfigValue_1[size_t(at)])); }, false);
    }

private:
    ui::Text TitleText{this, "TitleText", "CommonUI_1899"};
    RondoVerticalRect<UIOwnMoneySlot> scrollRect{this, "scrollRect"};
    ui::Button closeBtn{this, "closeBtn"};
};
static PanelFactory<UIOwnWealth> factory;
