/*
 * Shows both currencies and how full the bag is, and opens the bag, the shop and the list of owned
 * wealth. Events about goods lead to InvenGold, those about the inventory, equipment or stats to
 * InvenWeight, and ItemUpdate and Refresh to both. InvenWeight also sets off the notices about a
 * full bag, so these follow from any change of weight. TellOfLeftFinds remembers whom it has told,
 * as it is called far more often than it should speak.
 */
#include "hud/character/UIHudWealth.h"

#include <cmath>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/settings/SettingPanelFunction.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "hud/menu/HudBadges.h"
#include "hud/menu/HudPopups.h"
#include "platform/text/Format.h"
#include "rules/items/LootLimit.h"
#include "rules/texts/CountTexts.h"
#include "ui/actions/Sleep.h"
#include "ui/doors/Character.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

class UICashShopPanel;
class UICharacterInfoPanel;
class UIOwnWealth;

namespace {

const ui::LayoutFile layout{"UIHudWealth", R"(
    size          360x70
    top-right     48,8    moneyInfoGroup
    top-right     0,0     invenIcon@42
    top-right     0,42    invenWeightGauge 42x4
    top-right     6,42    invenWeightText
    top-right     0,0     invenSlotOverIcon@14
)"};
// The inside of the group that the layout above places as a whole.
const ui::LayoutFile money{"UIHudWealth.moneyInfoGroup", R"(
    size          300x30
    right         0,0     row 6  diaText diaIcon=plus@22 moneyText moneyIcon=plus@22 ownWealthBtn@28
)"};

}  // namespace

// Once when it begins: a load that swings about the limit, with each potion drunk and found, is no other beginning.
static void TellOfLeftFinds() {
    // With a limit of 0.8 the toast comes at 0.8, and it can come again only after the ratio was
    // below 0.75. Going down to 0.78 and up to 0.82 stays silent.
    constexpr double kSwing = 0.05;
    // Holds the Cuid of the character told last, 0 for nobody. Another character therefore gets
    // the toast even if the load never fell in between. Being static, it outlasts the HUD part.
    static uint64_t told = 0;                      // to that character
    if (NetData::InvenTotalWeight() <= 0) return;  // a new connection tells it last
    const double above = NetData::InventoryWeightRatio() - ItemHelper::LootWeightLimit();
    if (above < -kSwing) told = 0;
    // While asleep it returns without noting anything, so the toast is merely put off until a
    // later call finds the player awake and still over the limit.
    if (above < 0 || told == NetData::GetCharInfoCuid() || UILogic::IsAsleep()) return;
    told = NetData::GetCharInfoCuid();
    UIMgr::ShowToastMessage(eToastType::Type_Normal, GameCoreGroupLowData::GetLocaleByTid("Loot_StaysBehind"),
                            eMsgPriority::LastIndex, 4);
}

// The bag and what is worn, side by side.
static void OpenBag() {
    DisableHudPopup();
    ports::CloseHudMenu();
    UIMgr::OpenPanel<UICharacterInfoPanel>();
    UIMgr::OpenPanel<InventoryPanelNew>();
    ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_Inventory");
}

void UIHudWealth::Wire() {
    invenIcon.OnClick(ui::Sound::Bag, OpenBag);
    ShowBadges(invenIcon, {eReddotContentsType::InventoryItem, eReddotContentsType::InventoryPieceCompose});
    ui::MarkForTutorial(invenIcon, {.tag = "hudpanel_inventory"});
    for (ui::Button* button : {&diaIcon, &moneyIcon}) {
        // Without a shop panel in the program, the buttons that would open it are hidden.
        button->SetActive(UIMgr::HasPanel<UICashShopPanel>());
        button->OnClick(ui::Sound::Shop, OpenCashShop);
    }
    ownWealthBtn.OnClick([] {
        // Read once, before anything is opened or closed, so that the sound and the action go by
        // the same state.
        const bool isOpen = UIMgr::isOpenPanel<UIOwnWealth>();
        ui::PlaySound(isOpen ? ui::Sound::Close : ui::Sound::Press);
        if (isOpen)
            UIMgr::Close<UIOwnWealth>();
        else
            UIMgr::OpenPanel<UIOwnWealth>();
        ports::CloseHudMenu();
    });
    Listen(NetData::GoodsChangeEvent, [this] { InvenGold(); });
    Listen(NetData::InventoryChangeEvent, [this] { InvenWeight(); });
    Listen(events::ItemUpdate, [this] {
        InvenGold();
        InvenWeight();
    });
    Listen(events::EquipmentUpdate, [this] { InvenWeight(); });
    Listen(events::UniqueItemUpdate, [this] { InvenWeight(); });
    Listen(events::RefreshCharacterInfoPanel, [this] { InvenWeight(); });  // what can be carried may have changed
}

void UIHudWealth::Refresh(HUDType type) {
    // Only the group is hidden outside the field; its texts are still filled below, so they are
    // right when it comes back.
    moneyInfoGroup.SetActive(type == HUDType::InField);
    InvenGold();
    InvenWeight();
}

void UIHudWealth::InvenGold() {
    diaText.Set(StringHelper::GetCountToString(GoodsInfo::DIA()));
    moneyText.Set(StringHelper::GetCountToString(GoodsInfo::CP()));
}

void UIHudWealth::InvenWeight() {
    const double ratio = NetData::InventoryWeightRatio();
    // A capacity of zero could make the ratio infinite or not a number, and converting that to int
    // is undefined. The old display stays, and the notices at the end are left out as well.
    if (!std::isfinite(ratio)) return;
    // Cut, not rounded: 0.999 shows as 99%, so 100% appears no earlier than the full load.
    invenWeightText.Set(platform::Format("{0}%", int(ratio * 100)));
    invenWeightGauge.Set(float(ratio));
    const uint8_t penalty = GameCoreGroupLowData::GetWeightPenaltyGradeByWeightPer(ratio * 100);
    constexpr ui::colour::Color kPenalties[] = {ui::colour::kText, ui::colour::kWarn, ui::colour::kBad};
    // A penalty of 2 or more takes the last colour, which keeps the index inside the array.
    invenWeightText.SetColor(kPenalties[std::min<size_t>(penalty, 2)]);
    // Slots are counted apart from weight: a light bag can still have no room.
    invenSlotOverIcon.SetActive(NetData::GetRemainItemSlotCnt() == 0);
    SettingPanelFunction::InvenAlarmNotice();
    TellOfLeftFinds();
}
