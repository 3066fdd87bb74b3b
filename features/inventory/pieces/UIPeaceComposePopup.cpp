/*
 * Lists the pieces that can be composed, sorted by what they become, and composes them all at one
 * press. LateInit sorts the list once, and that order serves both the cells and the batch. The
 * batch runs through a single Composing object and then opens the result panel with everything
 * gained.
 */
#include "features/inventory/pieces/UIPeaceComposePopup.h"

#include <algorithm>
#include <tuple>

#include "features/inventory/pieces/Composing.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "protocol/enum.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemFunctionType;

static PanelFactory<UIPeaceComposePopup> factory;

// Polymorphs stand first, then pets, then things; the most valuable of each first.
static auto Rank(const InvenSlotData& piece) {
    // Reward type 2 gets place 0, type 3 place 1, type 1 place 2; type 0 and anything beyond the
    // table go last.
    constexpr uint32_t kItem = 1, kNoKind = 3, kOrder[] = {kNoKind, 2, 0, 1};  // by the kind of reward
    uint32_t order = kNoKind, grade = 0;
    if (const Item_NormalTable* row = GetItemNormalByTid(piece.tid)) {
        const uint32_t group = row->ItemFunctionValue.Get(1);
        if (row->ItemFunctionType == eItemFunctionType::ItemFunctionType_PieceGacha) {
            if (const auto results = GetGachaResultListByGroup(group); !results.empty()) {
                const Gacha_ResultTable& first = *results[0];
                order = first.RewardType < std::size(kOrder) ? kOrder[first.RewardType] : kNoKind;
                grade = first.RewardType == kItem ? uint32_t(first.EnchantGrade) : uint32_t(first.StarGrade);
            }
        } else if (const auto products = GetShopProductListTablesByGroup(group); !products.empty()) {
            order = kOrder[kItem];
            grade = products[0]->EnchanteGrade;
        }
    }
    // Sorting is ascending, so grades are negated to put high ones first: 5 becomes -5 and
    // precedes -3. They are made signed before that, as an unsigned negation would wrap. The id
    // settles ties.
    return std::tuple(order, -int64_t(piece.GetItemGrade()), -int64_t(grade), piece.tid);
}

static Routine ComposeAll(std::vector<InvenSlotData> pieces) {
    Composing work;
    // The highest number means as many as possible, since Compose cuts it to what is owned.
    // Sharing one object joins the gains of all kinds, and a kind the server refuses is left
    // without stopping the next.
    for (const InvenSlotData& piece : pieces) co_await work.Compose(piece.tid, ~uint64_t(0), Composing::Refused::Leave);
    UIMgr::OpenPanel<UIPeaceComposeResultPanel>(work.Done());
}

void UIPeaceComposePopup::AwakeInit() {
    BatchPanel::AwakeInit();
    btnCancle.OnClick(ui::Sound::Close, [this] { Close(); });
    // The routine gets its own copy of the list, so it doesn't depend on the member while it waits
    // for answers.
    btnLumpCompose.OnClick(ui::Sound::Press, [this] { RunToTheEnd(ComposeAll(listItems)); });
}

void UIPeaceComposePopup::LateInit(std::vector<InvenSlotData> pieces) {
    listItems = std::move(pieces);
    std::ranges::stable_sort(listItems, {}, Rank);
    btnLumpCompose.SetInteractable(!listItems.empty());
    scrollRect.SetScrollItems(int(listItems.size()), [this](int at, InvenObject& cell) {
        // Copied so that the click handler keeps its own item, whatever happens to the list later.
        const InvenSlotData item = listItems[size_t(at)];
        cell.Init(item, eInvenViewType::MyItem);
        cell.OnClick([item] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::TOOLTIP)); });
    });
}
