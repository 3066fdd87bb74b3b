/*
 * Adds up experience, gold and items as their events arrive, and shows them as two figures and a
 * grid of cells. Wire subscribes to the events and Begin sets the sums and the list back to
 * nothing. After that each event changes its own sum or entry and redraws just the half it
 * touched.
 */
#include "features/settings/sleep/SleepFinds.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/HudNotices.h"
#include "ui/panel/UIMgr.h"

static const ui::LayoutFile layout{"SleepFinds", R"(
    size       660x250  plate
    top-left   18,12    row 8  expNameText~text.caption txtGetExp~text.value
    top-right  18,10    row 6  txtGetCp~text.value cpIcon@22
    top-left   18,46    findsNameText~text.caption
    top-right  18,46    behindText~text.caption
    bottom     0,10     scolllItem 632x166
)"};

void SleepFinds::Wire() {
    ui::ShowItem(cpIcon, GoodsInfo::CpTid());
    Listen(events::ExpCpFound, [this](uint32_t gainedExp, uint32_t gainedGold) {
        exp += gainedExp;
        gold += gainedGold;
        ShowGains();
    });
    Listen(events::ItemFound, [this](const InvenSlotData& item, bool isDisassembled) {
        if (isDisassembled) return;
        // Gold that arrives as an item joins the gold figure and gets no cell.
        if (item.tid != GoodsInfo::CpTid()) return Add(item);
        gold += item.cnt;
        ShowGains();
    });
}

void SleepFinds::Begin() {
    exp = gold = 0;
    finds.clear();
    ShowGains();
    ShowFinds();
}

void SleepFinds::Add(const InvenSlotData& item) {
    // An item with a gsn gets an entry of its own. One without is added to the first entry of its
    // tid, so 3 and then 4 of the same tid make one cell of 7.
    const auto same = item.gsn ? finds.end() : std::ranges::find(finds, item.tid, &InvenSlotData::tid);
    if (same == finds.end())
        finds.push_back(item);
    else
        same->cnt += item.cnt;
    ShowFinds();
}

void SleepFinds::ShowGains() {
    using namespace GameCoreGroupLowData;
    const LevelTable* level = GetLevelByLevel(GetLevelByTotalExp(NetData::GetCharInfoExp()));
    // Measured against the need of the present level: 50 of 20000 reads 0.2500%. A missing row or
    // a need of 0 gives 0 instead of a division by zero.
    const double share = level && level->NeedExp ? double(exp) / double(level->NeedExp) : 0;
    txtGetExp.Set(platform::Format("{0:0.0000}%", share * 100));
    txtGetCp.Set(platform::Format("{0:N0}", gold));
}

void SleepFinds::ShowFinds() {
    const auto fill = [this](int index, InvenObject& cell) {
        const InvenSlotData& item = finds[size_t(index)];
        cell.Init_View(item);
        // The press keeps its own copy of the item, since finds may move its entries as it grows.
        cell.OnClick(ui::Sound::Press, [item] {
            ItemView view{.item = item, .position = PanelOpenPosition::LEFT_MAIN};
            view.isOwned = item.GetEquipmentData();
            UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
        });
    };
    scolllItem.SetScrollItems(int(finds.size()), fill, false);
}
