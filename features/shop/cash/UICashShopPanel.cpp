/*
 * Runs the cash shop: a row of tabs over three panels, for summons, for goods by category and for
 * the account's box. LateInit builds the tabs and picks the first one, and MainCategoryTab
 * switches the panels and the currencies shown to match. Refresh, also run by shop and goods
 * events, redraws only what is switched on. Closing marks the summons as seen and may ask for a
 * store review.
 */
#include "features/shop/cash/UICashShopPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "client/time/TimeEventAlarm.h"
#include "features/shop/products/ShopBadges.h"
#include "features/shop/summon/SummonShow.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/storage/StoredSettings.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/shop/Buying.h"
#include "startup/content/Pages.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/Summons.h"
#include "ui/doors/Shop.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eQuestObjectiveType;

static PanelFactory<UICashShopPanel> factory;

void UICashShopPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    // Set when the content is not open to this player; the panel then counts as one to be closed.
    NowClosePanel = !GetContentsIsOpenByContentsType(eContentsType::CashShop, true);
    BtnPercentage.OnClick(ui::Sound::Press,
                          [] { ShowPage(GetConfigValue3ByCountryType(config::SummonChancesAddress)); });
    ui::MarkForTutorial(exchangePanelStateTab, {.tag = "CashShopBtnTab"});
    ui::MarkForTutorial(goodsPanelTab.purchaseItemTypeTab, {.tag = "CashShopBtnTab_Left"});
    ui::MarkForTutorial(goodsPanelTab.shopGrid, {.tag = "CashShopList"});
    RefreshOn(events::ShopRefresh, events::GachaEventRefresh, events::LevelUp, events::NewDay,
              NetData::GoodsChangeEvent);
    Listen(events::GachaEventEnd, [this] { gachaPanelTab.SetSkipToggle(); });
}

void UICashShopPanel::LateInit(uint32_t product, bool isToBuy) {
    // Starts at 0 for each visit, so the review on closing depends on what was summoned in this
    // one.
    SummonShow::bestPolymorph = 0;
    UIQuestHelper::ActivateCurrentQuestPossible(eQuestObjectiveType::QuestObjectiveType_UIOpenCahsShop);
    gachaPanelTab.SetSkipToggle();
    std::vector<std::string> names;
    for (const std::string_view key : GetMainCategoryNameList(ShopHelper::kCashShop))
        names.emplace_back(GetLocaleByTid(key));
    // Taken before the box's own name is added, so it is the index of the last tab: three
    // categories have tabs 0 to 2 and the box has 3.
    boxTab = int(names.size());
    names.emplace_back(GetLocaleByTid("ShopMCName_999999"));
    const Shop_InfoTable* row = GetShopInfoTableByID(product);
    // Categories count from 1 and tabs from 0, so category 3 opens tab 2. An unknown product or a
    // category of 0 opens the first tab.
    const int first = row && row->CategoryNo ? row->CategoryNo - 1 : 0;
    exchangePanelStateTab.OnInit(
        UIDynamicTab::CreateDynamicTapInfoList(names), [this](int tab) { MainCategoryTab(tab); }, first);
    ShowBadges();
    // Comes after the tabs are set up, since the goods panel is to show a product of the category
    // chosen there.
    if (row) goodsPanelTab.ShowProduct(product, isToBuy);
}

// Each tab has a dot for what stands in it.
void UICashShopPanel::ShowBadges() {
    for (int tab = 0; tab <= boxTab; ++tab) {
        std::vector<uint64_t> values;
        // Besides the free products that any category may have, the first tab watches the two
        // summon shops and the last one the box.
        if (tab == 0) values = {NetData::AvatarSummonShopTID(), NetData::ServantSummonShopTID()};
        if (tab == boxTab) values = {ShopBadges::BoxTab()};
        for (const Shop_InfoTable* product : GetShopInfoList(ShopHelper::kCashShop, uint32_t(tab) + 1))
            if (product->BuyType == ShopHelper::kFree) values.push_back(product->TID);
        UIMgr::CreateRedDotObjectsSub(&exchangePanelStateTab[tab], {eReddotContentsType::Shop}, std::move(values));
    }
}

static void ShowOnly(UITopGoods& goods, const std::vector<uint32_t>& items) {
    const auto show = [&](ui::Text& text, uint32_t item) { text.SetActive(std::ranges::count(items, item)); };
    show(goods.goldText, GoodsInfo::CpTid());
    show(goods.diaText, GoodsInfo::DiaTid());
    show(goods.avatarTicketText, NetData::AvatarSummonTicketItemTID());
    show(goods.servantText, NetData::ServantSummonTicketItemTID());
}

void UICashShopPanel::MainCategoryTab(int tab) {
    // Leaving the first tab counts as having looked at the summons. The test needs the old
    // curMainTab, so it stands before the assignment.
    if (tab && !curMainTab) ShopBadges::LookAtSummons();
    curMainTab = tab;
    gachaPanelTab.SetActive(tab == 0);
    goodsPanelTab.SetActive(tab && tab != boxTab);
    diamondPanelTab.SetActive(tab == boxTab);
    // No button where there is nothing to open: on the box's tab, or when the country has no
    // address configured.
    BtnPercentage.SetActive(tab != boxTab && !GetConfigValue3ByCountryType(config::SummonChancesAddress).empty());
    if (goodsPanelTab.IsSwitchedOn()) goodsPanelTab.SetMainCategoryDynamicTap(uint32_t(tab) + 1);
    // The first product's currencies stand for the whole category. Without a product, gold and
    // diamonds are shown.
    const Shop_InfoTable* first = GetShopInfoList(ShopHelper::kCashShop, uint32_t(tab) + 1).First();
    ShowOnly(topGoods, first ? std::vector<uint32_t>(first->CurrencyInfo.begin(), first->CurrencyInfo.end())
                             : std::vector<uint32_t>{GoodsInfo::CpTid(), GoodsInfo::DiaTid()});
    // Refresh passes over hidden panels, so the one just switched on may be out of date until this
    // call.
    Refresh();
}

void UICashShopPanel::Refresh() {
    topGoods.GoodsRefresh();
    if (gachaPanelTab.IsSwitchedOn()) gachaPanelTab.Refresh();
    if (goodsPanelTab.IsSwitchedOn()) goodsPanelTab.Refresh();
    if (diamondPanelTab.IsSwitchedOn()) diamondPanelTab.Refresh();
}

// Who summoned something rare, and knows the game a little, is asked once to review it in the store.
static void AskForReview() {
    constexpr const char* kAsked = "WasShowingReviewPopup";
    const uint32_t grade = ConfigNumber(config::ReviewAfterGrade), quest = ConfigNumber(config::ReviewAfterQuest);
    // A grade or quest of 0 in the config turns the question off altogether.
    if (!grade || SummonShow::bestPolymorph < grade || !quest || !UIQuestHelper::isComplete(quest)) return;
    if (platform::StoredSettings::GetInt(kAsked)) return;
    // Written and saved before the review is shown, so that it is not asked again even if the game
    // ends during it.
    platform::StoredSettings::SetInt(kAsked, 1);
    platform::StoredSettings::Save();
    GameCoreManager::instance()->GetGameCoreNative()->ShowReview();
}

void UICashShopPanel::Close(float delayTime) {
    ShopBadges::LookAtSummons();
    AskForReview();
    UIBasePanel::Close(delayTime);
}
