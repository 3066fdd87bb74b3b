/*
 * Turns the count popup into one for slots, which have a price, or for items to delete or take
 * apart, which have none. The type given to Init or InitShop decides this, and with it which of
 * the two actions the confirm button calls. The popup itself neither pays nor opens anything.
 */
#include "ui/popup/UIInventoryExpandPopup.h"

#include <utility>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "ui/panel/PanelFactory.h"

using enum ExpandType;

static PanelFactory<UIInventoryExpandPopup> factory;

static std::string_view TitleOf(ExpandType type) {
    return GameCoreGroupLowData::GetLocaleByTid(type == DELETE_PANEL        ? "GuildUI_064"
                                                : type == DISASSEMBLE_PANEL ? "CommonUI_1392"
                                                : type == STORAGE           ? "CommonUI_1391"
                                                                            : "CommonUI_1340");
}

bool UIInventoryExpandPopup::HasPrice() const {
    return expandType == NORMAL_INVENTORY || expandType == RUNE_INVENTORY || expandType == STORAGE;
}

void UIInventoryExpandPopup::AwakeInit() {
    UICountSetPopup::AwakeInit();
    // Has to follow the base's AwakeInit, which wires the same button to OnClick_Ok.
    okBtn.OnClick(ui::Sound::Press, [this] { OnCallbackAction(); });
}

void UIInventoryExpandPopup::Init(ExpandType type, uint64_t most, uint64_t money, uint32_t item) {
    // Sets the type that HasPrice reads next. For a type without a price the work ends here, with
    // a count of 1.
    InitShop(type, most, 1, item);
    if (!HasPrice()) return;
    const uint32_t first = type == STORAGE
                               ? config::StorageSlotCostItem
                               : config::InventorySlotCostItem;  // of the configuration: what pays, then the price
    currentMoney = money;
    predictMoney = GameCoreGroupLowData::ConfigNumber(first + 1);
    // Replaces the free range from InitShop by one with a cost, counted against the money passed
    // in.
    UICountSetPopup::Init(TitleOf(type),
                          {.maxCnt = most,
                           .costItemTid = GameCoreGroupLowData::ConfigNumber(first),
                           .EACost = predictMoney,
                           .haveCntFuc = [money] { return money; }},
                          {});
}

void UIInventoryExpandPopup::InitShop(ExpandType type, uint64_t most, uint64_t count, uint32_t item) {
    expandType = type;
    itemTid = item;
    UICountSetPopup::Init(TitleOf(type), {.maxCnt = most, .defaultCnt = count}, {});
}

// Whether all can be paid is looked at by who opens the slots.
void UIInventoryExpandPopup::OnCallbackAction() {
    const uint64_t count = CurCnt();
    // Needs the price of one and a living action. With a price of 500, 499 does nothing, while 500
    // passes even for a count of 2.
    if (HasPrice() ? currentMoney < predictMoney || !slotExpandAction.IsAlive() : !countAction.IsAlive()) return;
    // Both are moved out first because Close empties them.
    const auto expand = std::move(slotExpandAction);
    const auto choose = std::move(countAction);
    Close();
    HasPrice() ? expand(int32_t(count), predictMoney) : choose(itemTid, count);
}

void UIInventoryExpandPopup::Close(float delayTime) {
    // An action lasts for one opening, so set it after the panel is opened.
    slotExpandAction = {};
    countAction = {};
    UICountSetPopup::Close(delayTime);
}
