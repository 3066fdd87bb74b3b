#pragma once
#include <string>
#include <vector>

#include "client/model/items/InventorySort.h"
#include "core/EventListner.h"
#include "platform/base/Bound.h"
#include "platform/base/Port.h"
#include "ui/panel/Doors.h"

// The panels around what the player owns, for whoever opens them.
class UIItemInfoPanel;
class InventoryPanelNew;
class UIItemPaymentBoxPopUp;
class UIItemPaymentBoxListPopUp;
class UIItemPaymentBoxRewardPopUp;
class DisassemblePanelNew;
class UIDisassembleSettintPopup;
class UIRuneDisassembleSettintPopup;
class ItemDeletePanelNew;
class RuneDeletePanel;
class UIPeaceComposePopup;
class UIPieceComposeRegisterPopup;
class SourceInfoPanel;
class DropMonsterPopup;
class NpcListPopup;
class UIStatSortPopupPanel;
namespace projectvosk_enum {
enum class eActorStat : int32_t;
}

// ---- the item window

// Who shows the item: it decides the buttons.
enum class OpenInfoPanelType : int32_t {
    NONE,
    TOOLTIP,
    INVENTORY,
    ENCHANT,
    DELETE,
    DISASSEMBLE,
    SHOP,
    Storage,
    GuildStorage,
    GuildStorageDisassemble,
    GuildStorageCalculate,
    GuildStorageAcquire,
    ExchangeMarket,
};
enum class PanelOpenPosition : int32_t { RIGHT_MAIN, RIGHT_SUB, CENTER_MAIN, CENTER_SUB, LEFT_MAIN };

// An item in its window. As it stands it is a tooltip of something that is only known from tables:
//
//     UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(tid, count)});
//     UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(record, OpenInfoPanelType::INVENTORY));
struct ItemView {
    InvenSlotData item;
    OpenInfoPanelType opener = OpenInfoPanelType::TOOLTIP;
    PanelOpenPosition position = PanelOpenPosition::CENTER_MAIN;
    bool isOwned = false;  // its options are those of the player's own, by its serial

    // What is known of one that somebody else owns, or that is for sale.
    std::vector<MagicOption> magicOptions{};
    uint32_t elementType = 0, elementGrade = 0;
    uint32_t powerSelectGroup = 0;  // the powers that it may have

    // The main button. Without an action it only shows its text.
    std::string buttonText{};
    platform::Bound<void()> button{};
    platform::Bound<void()> closed{};
    bool showSources = false;  // opens with the places where one gets it

    static ItemView Owned(const InvenSlotData& item, OpenInfoPanelType opener,
                          PanelOpenPosition position = PanelOpenPosition::RIGHT_MAIN) {
        return {.item = item, .opener = opener, .position = position, .isOwned = true};
    }
};
template <>
struct OpenArgs<UIItemInfoPanel> : Takes<ItemView> {};
namespace events {
inline const Event<uint32_t> BoxOpened{"BoxOpened"};  // its table id; a window that shows it goes
}

// ---- the bag

enum class eInvenOpenType : int32_t {
    MyInven,
    Shop,     // choosing what to sell
    ShopBuy,  // beside a shop
    Storage,  // choosing what to store
};

struct BagView {
    eInvenOpenType mode = eInvenOpenType::MyInven;
    eInvenMenuType menu = eInvenMenuType::Normal;
    // Of the sale or storage beside it: an item was tapped, or chosen at once by its window's button.
    platform::Bound<void(const InvenSlotData& item, bool isAtOnce)> chosen{};
    uint32_t firstTid = 0;  // stands first in its list
};
template <>
struct OpenArgs<InventoryPanelNew> : Takes<BagView> {};

namespace events {
// What the shop or storage beside the bag has chosen from it by now.
inline const Event<std::vector<InvenSlotData>> BagSelection{"InventoryPanelNew::DeleteItemListCaching"};
// Something worn was chosen elsewhere, so nothing in the bag is any more.
inline const Event<> ReleaseBagSelect{"InventoryPanelNew::ReleaseSelect"};
inline const Event<> InventoryPanelClose{"InventoryPanelClose"};        // the windows beside it go with it
inline const Event<uint32_t> ChangeInventoryTab{"ChangeInventoryTab"};  // the page of the character that fits
inline const Event<> ItemDisassemble{"ItemDisassemble"};
inline const Event<> ItemDelete{"ItemDelete"};
}  // namespace events

namespace ports {
// Of things and runes what the bag lists now, whichever of the two shows.
inline platform::Port<std::vector<InvenSlotData>()> ListedInBag{"ListedInBag"};
}  // namespace ports

// ---- using, taking apart, deleting, composing

// A box, and whom it is used on.
template <>
struct OpenArgs<UIItemPaymentBoxPopUp> : Takes<uint32_t, uint64_t> {};
template <>
struct OpenArgs<UIItemPaymentBoxListPopUp> : Takes<uint32_t, uint64_t> {};
// What came, and for how many seconds it shows.
template <>
struct OpenArgs<UIItemPaymentBoxRewardPopUp> : Takes<std::vector<InvenSlotData>, float> {};

template <>
struct OpenArgs<DisassemblePanelNew> : Takes<eInvenMenuType> {};  // items or runes
template <>
struct OpenArgs<UIPeaceComposePopup> : Takes<std::vector<InvenSlotData>> {};
template <>
struct OpenArgs<UIPieceComposeRegisterPopup> : Takes<uint32_t> {};  // the piece

// ---- where things come from

// The places of a location group, and what follows when it closes.
template <>
struct OpenArgs<SourceInfoPanel> : Takes<uint32_t, platform::Bound<void()>> {};
// A location's type and its value.
template <>
struct OpenArgs<DropMonsterPopup> : Takes<uint8_t, uint32_t> {};
template <>
struct OpenArgs<NpcListPopup> : Takes<uint8_t, uint32_t> {};

// ---- sorting by a stat

// Tells the chosen one; 0 stands for all. Then the one that is chosen now.
template <>
struct OpenArgs<UIStatSortPopupPanel>
    : Takes<platform::Bound<void(projectvosk_enum::eActorStat)>, projectvosk_enum::eActorStat> {};

namespace events {
// A tutorial has them begin with one kind of items, 0 for runes, and one grade.
inline const Event<int32_t, int32_t> OnTutorialDataSetting{"OnTutorialDataSetting"};
}  // namespace events
