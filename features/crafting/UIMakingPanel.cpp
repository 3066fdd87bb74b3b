/*
 * Lets the player find a recipe through two levels of tabs and a list, and shows what making it
 * takes. Choice runs downwards: ShowMain fills the sub tabs, ShowSub gathers and sorts the
 * recipes, Select drops what belonged to the earlier recipe, and Refresh counts the owned items
 * anew and redraws. Refresh hands the greatest possible count to the stepper, whose change handler
 * ShowCount draws materials, cost and buttons for the count set. While a request is out, tabs,
 * recipes and closing are refused, so recipe and count still match what was asked for.
 */
#include "features/crafting/UIMakingPanel.h"

#include <algorithm>
#include <tuple>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/time/TimeEventAlarm.h"
#include "features/crafting/CraftingBadges.h"
#include "features/crafting/MakingDoors.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "platform/text/Format.h"
#include "protocol/enum.h"
#include "rules/time/Expiry.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIMakingPanel> factory;
static const ui::LayoutFile layout{"UIMakingPanel.progress", R"(
    size 0x52
    fill 0,16 progressBar
)"};

namespace {

constexpr const char* kOthers = "MakeItemMainCategory_7000";

// The categories of what is offered, in the order of the table, each once.
template <auto name, class Condition>
std::vector<std::string> CategoriesOf(Condition isWanted) {
    // The cheap tests come first, so IsOffered is asked just for recipes whose category is still
    // missing. A recipe that isn't offered doesn't use up its category: a later one can still add
    // it. Offered recipes of A, B, A give A, B.
    std::vector<std::string> names;
    for (const MakeItem_InfoTable* recipe : GetMakeItemInfoList())
        if (isWanted(*recipe) && std::ranges::find(names, std::string_view(recipe->*name)) == names.end() &&
            Crafting::IsOffered(*recipe))
            names.emplace_back(recipe->*name);
    return names;
}

void ShowTabs(ui::Tabs& tabs, const std::vector<std::string>& keys,
              Rows<MakeItem_InfoTable> (*recipesOf)(std::string_view key)) {
    std::vector<std::string> names;
    for (const std::string& key : keys) names.emplace_back(GetLocaleByTid(key));
    tabs.SetNames(names);
    for (size_t at = 0; at < keys.size(); ++at) {
        // The badge is tied to the TIDs of the whole category as the lookup gives them, without
        // asking IsOffered.
        std::vector<uint64_t> ids;
        for (const MakeItem_InfoTable* recipe : recipesOf(keys[at])) ids.push_back(recipe->TID);
        UIMgr::CreateReddotObject(&tabs[int(at)], {eReddotContentsType::ItemMake}, ids);
    }
}

}  // namespace

UIMakingPanel::UIMakingPanel() : UIBasePanel({.form = Form::Full}) {
    makingLimit.SetRole(Role::Message);
    resourceTitleText.SetRole(Role::Heading);
    makingButton.SetRole(Role::Primary);
}

void UIMakingPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    NowClosePanel = !GetContentsIsOpenByContentsType(eContentsType::Making, true);
    // A refused press puts the highlight back on the tab held in main. It has to be SelectSilent,
    // as in ShowMain: a selection that called this handler again would go round in circles.
    mainCategoryButtons.OnSelect(
        [this](int tab) { RefuseWhileAsking() ? mainCategoryButtons.SelectSilent(main) : ShowMain(tab); });
    subCategoryButtons.OnSelect(
        [this](int tab) { RefuseWhileAsking() ? subCategoryButtons.SelectSilent(sub) : ShowSub(tab); });
    makingFailNoticeButton.OnClick(ui::Sound::Item, [this] {
        if (recipe) UIMgr::OpenPanel<UIMakingFailItemPopup>(uint32_t(recipe->TID));
    });
    makingAmount.OnChange([this] { ShowCount(); });
    // One make at a time: a second press would overwrite the handle in making and start another
    // routine on the same fields.
    makingButton.OnClick(ui::Sound::Press, [this] {
        if (!ports::IsTutorialActive() && !making.IsRunning() && !fetching && !asking) making = Run(Make());
    });
    makingCancelButton.OnClick(ui::Sound::Erase, [this] {
        if (!RefuseWhileAsking()) StopMaking();
    });

    ui::MarkForTutorial(makingButton, {.tag = "makingpanel_btn_making"});
    ui::MarkForTutorial(subCategoryButtons, {.tag = "makingpanel_btn_subtab"});
    ui::MarkForTutorial(resourceSlots, {.tag = "makingpanel_recipe"});
    // Brings a recipe of the open list to its top and selects it. A TID from another tab is
    // ignored, and so is the event while a request is out, without a message.
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) {
        if (!asking && std::ranges::find(recipes, tid, &Recipe::TID) != recipes.end()) ShowSub(sub, uint32_t(tid));
    });
    RefreshOn(events::ItemUpdate, events::EquipmentUpdate, events::UniqueItemUpdate, events::PresetEvent,
              events::LevelUp, events::NewDay, NetData::InventoryChangeEvent, NetData::GoodsChangeEvent,
              NetData::GuildChangeEvent);
}

void UIMakingPanel::LateInit(uint32_t recipeTid) {
    if (RefuseWhileAsking()) return;
    mains = CategoriesOf<&Recipe::MainCategoryName>([](Recipe&) { return true; });
    ShowTabs(mainCategoryButtons, mains, GetMakeItemInfoByMainCategoryName);
    for (int at = 0; at < mainCategoryButtons.Count(); ++at)  // the open one shows its first page again
        mainCategoryButtons[at].OnClick(ui::Sound::Tab, [this, at] { mainCategoryButtons.Select(at); });
    for (size_t at = 0; at < mains.size(); ++at)
        if (mains[at] == kOthers)
            ui::MarkForTutorial(mainCategoryButtons[int(at)],
                                {.button = "MakingPanel_Btn_EtcTab", .tag = "makingpanel_btn_etc"});
    // A TID that isn't found, or whose category has nothing on offer, falls back to the first tab.
    // With mains A, B, C and a recipe of C, tab 2 opens and the recipe is passed on to be listed
    // first.
    Recipe* wanted = GetMakeItemInfoByTid(recipeTid);
    const auto tab = wanted ? std::ranges::find(mains, std::string_view(wanted->MainCategoryName)) : mains.end();
    tab == mains.end() ? ShowMain(0) : ShowMain(int(tab - mains.begin()), wanted);
    UIQuestHelper::ActivateCurrentQuestPossible(
        projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenMakeItem);
}

// ---- choosing

void UIMakingPanel::ShowMain(int tab, Recipe* wanted) {
    main = tab;
    mainCategoryButtons.SelectSilent(main);
    // With no category on offer there is no element 0 to read, so the key stays empty.
    const std::string_view key = mains.empty() ? std::string_view() : mains[size_t(main)];
    subs = CategoriesOf<&Recipe::SubCategoryName>([=](Recipe& each) { return each.MainCategoryName == key; });
    ShowTabs(subCategoryButtons, subs, GetMakeItemInfoBySubCategoryName);
    const auto first = wanted ? std::ranges::find(subs, std::string_view(wanted->SubCategoryName)) : subs.end();
    first == subs.end() ? ShowSub(0) : ShowSub(int(first - subs.begin()), wanted->TID);
}

void UIMakingPanel::ShowSub(int tab, uint32_t firstTid) {
    sub = tab;
    subCategoryButtons.SelectSilent(sub);
    using Key = std::tuple<bool, bool, bool, uint32_t, uint32_t>;
    // False sorts before true, so the key puts firstTid first, then what can be made now, then
    // what has some of its limit left, then the table's order. A recipe without a limit has no
    // value to equal 0 and counts as not used up. A possible recipe of order 5 thus stands before
    // an impossible one of order 1. TID ends the key so that equal orders aren't settled by
    // comparing pointers.
    std::vector<std::pair<Key, Recipe*>> found;
    // One count of the items serves the whole sort. The member spare can't be used yet, as Refresh
    // renews it later.
    const SpareItems now;
    if (!subs.empty())
        for (Recipe* each : GetMakeItemInfoBySubCategoryName(subs[size_t(sub)]))
            if (Crafting::IsOffered(*each))
                found.emplace_back(Key(each->TID != firstTid, !Crafting::IsPossible(*each, now),
                                       Crafting::LeftOfLimit(*each) == 0u, each->MakeItemListOrder, each->TID),
                                   each);
    std::ranges::sort(found);
    recipes.clear();
    for (const auto& [key, each] : found) recipes.push_back(each);
    // Select goes before the scrolling because its Refresh puts the new list into the view. An
    // empty list selects null, which hides the right side.
    Select(recipes.empty() ? nullptr : recipes.front());
    itemSlotScrollRect.ScrollToStart();
}

void UIMakingPanel::Select(Recipe* to) {
    // Stopped before recipe changes, so that a running gauge can't go on with another recipe.
    // Callers have to rule out a request on its way first, as they do by looking at asking.
    StopMaking();
    UIMgr::Close<UIMakingFailItemPopup>();
    UIMgr::Close<UIItemInfoPanel>();
    recipe = to;
    // Hands the choice of materials back to Refresh: a substitute picked for the earlier recipe
    // means nothing here.
    isReplaced = false;
    makingAmount.Set(1);
    if (recipe) Crafting::LookAt(recipe->TID);
    Refresh();
}

void UIMakingPanel::Replace(size_t at) {
    UIMgr::OpenPanel<UIMakingReplacePopUp>(
        uint32_t(materials[at]->TID), platform::Bound<void(const MakeItem_MaterialTable&)>{
                                          this, [this, at, from = materials[at]](const MakeItem_MaterialTable& chosen) {
                                              if (IsBusy() || at >= materials.size() || materials[at] != from) return;
                                              materials[at] = &chosen;
                                              // From here on Refresh keeps these materials instead
                                              // of picking its own. The count goes back to 1, as
                                              // the substitute may suffice for fewer.
                                              isReplaced = true;
                                              makingAmount.Set(1);
                                              Refresh();
                                          }});
}

// ---- showing

void UIMakingPanel::Refresh() {
    // Comes first, since the materials, the list and the greatest count below are all worked out
    // from it.
    spare = SpareItems();
    if (!isReplaced && !isFilling) materials = recipe ? Crafting::MaterialsOf(*recipe, spare) : Crafting::Materials();
    goodsText.Set(Format("{0:N0}", GoodsInfo::CP()));
    itemSlotScrollRect.SetScrollItems(
        int(recipes.size()),
        [this](int at, UIMakingItemSlot& slot) {
            // Refers to the table's row and not to the entry in recipes, so the click handler
            // still has its recipe after ShowSub has refilled the list.
            Recipe& each = *recipes[size_t(at)];
            const bool isChosen = &each == recipe;
            slot.SetData(each,
                         isChosen && isReplaced ? Crafting::TimesOf(materials, spare) : Crafting::TimesOf(each, spare),
                         isChosen);
            slot.itemSlotButton.OnClick(ui::Sound::Tab, [this, &each] {
                if (!RefuseWhileAsking()) Select(&each);
            });
            if (!at) ui::MarkForTutorial(slot, {.tag = "makingpanel_firstslot"});
        },
        false);
    makeSide.SetActive(recipe);
    if (!recipe) return;
    selectedItem.Explain(
        InvenSlotData(recipe->MakeResultItemID, recipe->MakeResultCount, 0, recipe->MakeResultItemEnchantGrade));
    itemNameText.Set(Crafting::NameOf(recipe->MakeResultItemID, recipe->MakeResultItemEnchantGrade));
    itemNameText.OnColorChangerByGrade(Crafting::GradeOf(recipe->MakeResultItemID));
    makingLimit.Set(Crafting::LimitsOf(*recipe));
    makingLimit.SetActive(!makingLimit.Value().empty());
    makingFailNoticeButton.SetActive(Crafting::CanFail(*recipe) && !Crafting::LeftByFailure(*recipe).empty());

    // Outside its time a recipe can be made 0 times. Otherwise the smaller of materials and limit
    // counts: enough for 7 with 3 left gives 3, and without a limit value_or leaves the 7.
    uint32_t most = UILogic::CheckMakeAvailableTime(recipe->TID) ? Crafting::TimesOf(materials, spare) : 0;
    most = std::min(most, Crafting::LeftOfLimit(*recipe).value_or(most));
    // The price is left out here because it depends on the count; ShowCount checks it.
    isPossible = most && Crafting::FitsLevel(*recipe) && Crafting::FitsGuild(*recipe);
    // Passes the present count along, so that a refresh from an event doesn't throw the player's
    // choice back to 1.
    makingAmount.Init(most, makingAmount.Count());
}

// So many of them: what they take, and whether that is there.
void UIMakingPanel::ShowCount() {
    if (!recipe) return;
    const uint32_t times = uint32_t(makingAmount.Count());
    resourceSlots.SetScrollItems(
        int(materials.size()),
        [this, times](int at, UIMakingResourceSlot& slot) {
            const MakeItem_MaterialTable& material = *materials[size_t(at)];
            slot.SetResourceData(material, spare.Count(material.MaterialItemID, material.ConditionEnchant), times);
            const auto others = Crafting::SubstitutesOf(material);
            // Suffices isn't given the count, so this hint doesn't change with the stepper.
            slot.SetActiveReplaceBtn(!others.empty(), std::ranges::any_of(others, [this](const auto* other) {
                return Crafting::Suffices(*other, spare);
            }));
            slot.resourceReplaceButton.SetInteractable(!IsBusy());
            slot.resourceReplaceButton.OnClick(ui::Sound::Press, [this, at] { Replace(size_t(at)); });
        },
        false);
    // Widened before multiplying: 3,000,000 times 2,000 is 6,000,000,000, more than 32 bits hold.
    const uint64_t cost = uint64_t(recipe->CostItemCount) * times;
    makingCost.Init({recipe->CostItemID, cost, GoodsInfo::CP()});
    // After Init, which would otherwise put the number 0 in place of these words.
    if (!cost) makingCost.costText.SetKey("CommonUI_0183");
    makingAmount.SetActive(!IsBusy());
    progress.SetActive(IsBusy());
    makingButton.SetInteractable(!IsBusy() && isPossible && GoodsInfo::HasCountCp(cost));
    // Narrower than IsBusy: while items are still being fetched the make button keeps its place,
    // though it can't be pressed.
    const bool isMaking = isFilling || asking;
    makingButton.SetActive(!isMaking);
    makingCancelButton.SetActive(isMaking);
}

void UIMakingPanel::Close(float delayTime) {
    if (!asking) return UIBasePanel::Close(delayTime);
    if (!GameCoreManager::IsComingBack()) RefuseWhileAsking();  // a new connection closes all, not the player
}

void UIMakingPanel::OnPanelDisable() {
    // Runs however the panel goes away, so no gauge fills behind a closed panel. The replace popup
    // holds a callback into this panel and is closed with it.
    StopMaking();
    Crafting::LookAtAll();
    UIMgr::Close<UIMakingFailItemPopup>();
    UIMgr::Close<UIMakingReplacePopUp>();
    UIBasePanel::OnPanelDisable();
}
