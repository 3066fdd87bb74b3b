/*
 * Holds the four dialogs for relics: choosing one that a prayer offered, locking one, resetting
 * them, and looking through all of a kind. They are filled in LateInit from NetData and the game
 * tables. The choice and the lock send one request and close on its reply, whatever it says, while
 * the reset runs as a batch and closes when that ends. The lock and the reset read prices from the
 * same lock rows: the first shows what one more lock would add, the second sums up those already
 * in force.
 */
#include "features/relics/RelicPopups.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Trade.h"
#include "features/relics/RelicRules.h"
#include "features/relics/RelicSlots.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_LockTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "platform/text/Format.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/items/BatchPanel.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

constexpr float kWidth = 820;  // a relic's row with all that its skill does

// The stock is counted at this moment and kept beside the price. The reset later compares the two
// without counting again.
UISimpleCostGroup::Record_SimpleCostGroup Price(uint32_t item, uint64_t count) {
    return {item, count, NetData::GetStackableItemCount(item)};
}

}  // namespace

// ---- the choice; there is no way around it

class UIHallOfGodSelectPopup : public UIBasePanel {
public:
    UIHallOfGodSelectPopup() : UIBasePanel({.form = Form::Dialog, .width = kWidth}) { isBlockPrevBtn = true; }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        DimmedType = eDimmedType::Normal;  // no other prayer before the choice
        acceptBtn.OnClick(ui::Sound::Press, [this] {
            // Zero stands for no choice, both here and in the state of the button.
            if (selected)
                asking.Run([this] { return MClient::OnReqHallOfGodPrayRelicSelect(selected); },
                           [this](const auto&) { Close(); });
        });
    }
    void LateInit() {
        // The rows index into this copy. The answer to the choice replaces the list in NetData
        // before the dialog closes, which must not change the rows under it.
        offered = NetData::GetSelectRelicList();
        selected = 0;
    }
    void Refresh() override {
        // Reads (0/1) until a relic is pressed and (1/1) afterwards.
        acceptBtn.Set(Format("{0} ({1}/1)", GetLocaleByTid("CommonUI_1351"), selected ? 1 : 0));
        acceptBtn.SetInteractable(selected && !asking);
        relicScroll.SetScrollItems(
            int(offered.size()),
            [this](int at, UIRelicInfoSlot& slot) {
                const uint32_t relic = offered[size_t(at)];
                slot.Init(relic);
                slot.SetSelect(relic == selected);
                // One relic at most is selected: a new press replaces the old one, and Refresh
                // redraws the rows so that the former mark goes away.
                slot.SetClickCb([this](uint32_t pressed) {
                    selected = pressed;
                    Refresh();
                });
            },
            false);
    }

private:
    ui::Text title{this, "title", "HallOfGod_UI_00008"};
    ui::Text noticeText{this, "noticeText", "HallOfGod_UI_00009"};
    RondoRect<UIRelicInfoSlot> relicScroll{this, "relicScroll"};
    ui::Button acceptBtn{this, "acceptBtn", "CommonUI_1351"};
    std::vector<uint32_t> offered;
    uint32_t selected = 0;
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIHallOfGodSelectPopup> selectFactory;

// ---- a lock, and what it adds to the price of a reset

class UIRelicLockPopup : public UIBasePanel {
public:
    UIRelicLockPopup() : UIBasePanel({.form = Form::Dialog, .width = kWidth}) { notiText.SetRole(Role::Message); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        confirmBtn.OnClick(ui::Sound::Press, [this] {
            asking.Run([this] { return MClient::OnReqHallOfGodPrayRelicLock(relicTid, true); },
                       [this](const auto&) { Close(); });
        });
    }
    void LateInit(uint32_t relic) {
        relicTid = relic;
        // A relic without a row cannot be shown, so the dialog closes before any request can name
        // it.
        if (!GetHallOfGodRelicInfoByTid(relic)) return Close();
        relicList.SetScrollItems(1, [relic](int, UIRelicInfoSlot& slot) { slot.Init(relic); });
        const HallOfGod_InfoTable* level = Relics::Level();
        // Prices go by the number of the lock and not by the relic: with 2 locks in force this
        // reads row 3. If there is no such row, the cost and its caption are hidden, but the lock
        // can still be confirmed.
        const HallOfGod_LockTable* lock = level ? GetHallOfGodLock(*level, Relics::LockCount() + 1) : nullptr;
        costLocaleText.SetActive(lock);
        costGroup.SetActive(lock);
        if (lock) costGroup.Init(Price(lock->LockCntResetCostItem, lock->LockCntResetCost));
    }

private:
    ui::Text title{this, "title", "CommonUI_1600"};
    RondoRect<UIRelicInfoSlot> relicList{this, "relicList"};
    ui::Text notiText{this, "notiText", "HallOfGod_UI_00014"},
        costLocaleText{this, "costLocaleText", "HallOfGod_UI_00015"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, confirmBtn{this, "confirmBtn", "CommonUI_1600"};
    uint32_t relicTid = 0;
    OneRequest asking{[this] { confirmBtn.SetInteractable(!asking); }};
};
static PanelFactory<UIRelicLockPopup> lockFactory;

// ---- the reset

class UIRelicResetPopup : public BatchPanel {
public:
    UIRelicResetPopup() : BatchPanel({.form = Form::Dialog, .width = 520}) { resetValueText.SetRole(Role::Message); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        negativeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        positiveBtn.OnClick(ui::Sound::Press, [this] { Confirm(); });
    }
    void LateInit() {
        const HallOfGod_InfoTable* level = Relics::Level();
        if (!level) return Close();
        const uint32_t locked = Relics::LockCount();
        // With a prayer level of 12 and 3 locks this shows 9 and 3. The subtraction is unsigned
        // and relies on there being no more locks than levels.
        resetValueText.Set(Format("{0} {1} / {2} {3}", GetLocaleByTid("HallOfGod_UI_00012"),
                                  uint32_t(NetData::GetHallOfGodPrayLv()) - locked,
                                  GetLocaleByTid("HallOfGod_UI_00013"), locked));
        // The list is built anew at each opening, as Add would otherwise raise the sums of the
        // last one.
        costs.clear();
        Add(level->ResetCostItem, level->ResetCost);
        // Every lock adds its own row and not just the highest: a base of 100 with rows of 10 and
        // 20 in the same item makes 130. A number without a row adds nothing.
        for (uint32_t number = 1; number <= locked; ++number)
            if (const auto* lock = GetHallOfGodLock(*level, number))
                Add(lock->LockCntResetCostItem, lock->LockCntResetCost);
        for (size_t at = 0; at < kCosts; ++at) {
            costGroups[at].SetActive(at < costs.size());
            if (at < costs.size()) costGroups[at].Init(costs[at]);
        }
    }

private:
    // Costs in the same item become one entry, so that Confirm holds the whole sum against the
    // stock. With 120 in stock, costs of 100 and 50 would each pass alone, but 150 does not.
    void Add(uint32_t item, uint64_t count) {
        const auto cost = std::ranges::find(costs, item, &UISimpleCostGroup::Record_SimpleCostGroup::costItemTid);
        if (cost == costs.end())
            costs.push_back(Price(item, count));
        else
            cost->cost += count;
    }
    void Confirm() {
        // Finds the first item the player has too little of. The dialog then gives way to the
        // panel that shows where to get it, and no reset is sent.
        const auto missing = std::ranges::find_if(costs, [](const auto& cost) { return cost.haveCnt < cost.cost; });
        if (missing == costs.end()) return RunBatch(Reset());
        ports::ShowGetItemContentsLinkPanel(missing->costItemTid);
        Close();
    }
    // Static, so the routine keeps no pointer to the dialog while it waits for the answer.
    static Routine Reset() { co_await MClient::OnReqHallOfGodPrayRelicInit(); }
    void BatchEnded() override { Close(); }

    static constexpr size_t kCosts = 3;
    ui::Text title{this, "title", "HallOfGod_UI_00011"}, resetValueText{this, "resetValueText"};
    ui::Many<UISimpleCostGroup, kCosts> costGroups{this, "costGroups"};
    ui::Button negativeBtn{this, "negativeBtn", "CommonUI_0026"}, positiveBtn{this, "positiveBtn", "CommonUI_0027"};
    std::vector<UISimpleCostGroup::Record_SimpleCostGroup> costs;
};
static PanelFactory<UIRelicResetPopup> resetFactory;

// ---- all relics of a kind

class UIRelicListPopup : public UIBasePanel {
public:
    UIRelicListPopup() : UIBasePanel({.form = Form::Dialog, .width = kWidth}) {}

    void LateInit(uint32_t bookGroup) {
        // Opening the list counts as having seen it, so the badge for this group goes at once.
        ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::HallOfGodRelicBook, bookGroup);
        std::vector<uint32_t> relics;
        for (const HallOfGod_RelicTable* row : GetHallOfGodRelicInfosByBookGroup(bookGroup)) relics.push_back(row->TID);
        // Relics the player has come first, and within both parts the order of the table is kept.
        std::ranges::stable_partition(relics, NetData::HaveRelicInfo);
        // Taken on a line of its own because the vector is moved into the callback below. Within
        // one call the order of arguments is not fixed, and the size could be read from the
        // emptied vector.
        const int count = int(relics.size());
        // The callback owns the list, so rows can still be filled after LateInit has returned.
        relicScroll.SetScrollItems(count, [relics = std::move(relics)](int at, UIRelicInfoSlot& slot) {
            slot.Init(relics[size_t(at)]);
            slot.SetHold(NetData::HaveRelicInfo(relics[size_t(at)]));
        });
    }

private:
    ui::Text title{this, "title", "HallOfGod_UI_00010"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<UIRelicInfoSlot> relicScroll{this, "relicScroll"};
};
static PanelFactory<UIRelicListPopup> listFactory;
