/*
 * Lets the player pick items or runes to dismantle, shows the total cost and gain, and sends the
 * requests. It builds on PickPanel, whose hooks it fills: Offers says what may be picked,
 * ChosenChanged adds up the choice, and DoAll works through the list. LateInit fixes whether runes
 * or other items are meant, and nearly everything after it branches on that, including which
 * stored settings are read and written. The total kept in sum is shared by the display and by the
 * check before confirming.
 */
#include "features/inventory/disposal/DisassemblePanelNew.h"

#include <algorithm>
#include <map>

#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "client/settings/StoredSets.h"
#include "features/inventory/disposal/Doors.h"
#include "gamedata/lookups/Locale.h"
#include "rules/items/Gains.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemUse.h"
#include "rules/items/UIAutoDisassembleHelper.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace InGameHelper;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<DisassemblePanelNew> factory;

void DisassemblePanelNew::AwakeInit() {
    PickPanel::AwakeInit();
    filter.possible = ItemHelper::ReturnDisassemblePossible;
    busyKey = "CommonUI_1408";
    btnAutoSetting.SetRole(Role::Secondary);
    btnAutoRegist.SetRole(Role::Secondary);
    DisassembleButton.SetRole(Role::Primary);
    btnAutoRegist.OnClick(ui::Sound::Press, [this] { OnAutoRegist(); });
    DisassembleButton.OnClick(ui::Sound::Press, [this] { OnDisassemble(); });
    AutoDisassembleToggle.OnChange(ui::Sound::Toggle, [this](bool on) { OnAutoToggle(on); });
    ui::MarkForTutorial(btnAutoRegist,
                        {.button = "DisassemblePanel_Btn_AutoReg", .tag = "disassemblepanel_btnautoreg"});
    ui::MarkForTutorial(btnAutoSetting, {.tag = "disassemblepanel_btnsetting"});
    ui::MarkForTutorial(DisassembleButton, {.tag = "disassemblepanel_btndsmb"});
    btnAutoSetting.OnClick(ui::Sound::Close, [this] {
        // Tested first, so that while busy neither the tutorial hears of the press nor a settings
        // window opens.
        if (RefuseWhileBusy()) return;
        ports::CallTutorialInputData(ports::kTutorialButton, IsRune() ? "DisassemblePanel_Rune_Btn_Setting"
                                                                      : "DisassemblePanel_Normal_Btn_Setting");
        if (IsRune())
            UIMgr::OpenPanel<UIRuneDisassembleSettintPopup>();
        else
            UIMgr::OpenPanel<UIDisassembleSettintPopup>();
        SettingsSeen(IsRune());
    });
}

void DisassemblePanelNew::LateInit(eInvenMenuType menu) {
    filter.menu = menu;
    UIMgr::CreateReddotObject(&btnAutoSetting, {IsRune() ? eReddotContentsType::RuneDecompositionSetting
                                                         : eReddotContentsType::DecompositionSetting});
    // Set silently, because a normal change would run OnAutoToggle and ask the player to confirm a
    // setting that is merely being shown.
    AutoDisassembleToggle.SetOnSilent(IsRune() ? RuneDisassembleSettintDataSet::GetData().isAutoDisassemble
                                               : DisassembleSettintDataSet::GetData().isAutoDisassemble);
}

// Runes are offered without a further test. Anything else must not be unique and must yield at
// least one part.
bool DisassemblePanelNew::Offers(const InvenSlotData& item) const {
    return IsRune() || (item.item_type != eInvenItemType::Unique && !ItemHelper::GetMelting(item).parts.empty());
}

// Runes need at least one grade in the settings, other items a grade and a type as well.
bool DisassemblePanelNew::IsAutoSettingPossible() const {
    const DisassembleSettintData& items = DisassembleSettintDataSet::GetData();
    return IsRune() ? !RuneDisassembleSettintDataSet::GetData().listIdxGrade.empty()
                    : !items.listIdxGrade.empty() && !items.listIdxItemType.empty();
}

void DisassemblePanelNew::RefreshUI() { btnAutoRegist.ExternalEvent_SetOnOff(IsAutoSettingPossible()); }

// What it costs and gives altogether.
void DisassemblePanelNew::ChosenChanged() {
    // Begins with a currency even when nothing is chosen, so the button has an image and a balance
    // to check against.
    sum = {.costItem = GoodsInfo::CpTid()};
    for (const InvenSlotData& item : chosen) {
        const Melting one = ItemHelper::GetMelting(item);
        // An item that costs nothing must not replace the cost item set by one that does.
        if (one.costCount) sum.costItem = one.costItem;
        sum.costCount += one.costCount;
        for (const Melting::Part& part : one.parts) {
            // Adds equal parts together: A 2 and B 1, followed by A 3, become A 5 and B 1. The
            // cast to void gives both branches of the conditional the same type.
            const auto known = std::ranges::find(sum.parts, part.tid, &Melting::Part::tid);
            known == sum.parts.end() ? sum.parts.push_back(part) : void(known->count += part.count);
        }
    }
    InvenMeltingScrollRect.SetScrollItems(int(sum.parts.size()), [this](int at, InvenObject& cell) {
        cell.Explain(sum.parts[size_t(at)].tid, sum.parts[size_t(at)].count, PanelOpenPosition::LEFT_MAIN);
    });
    const bool isAffordable = NetData::GetStackableItemCount(sum.costItem) >= sum.costCount;
    DisassembleButton.SetCountText(sum.costCount);
    DisassembleButton.SetImage(sum.costItem);
    // An empty choice costs 0 and so counts as affordable, which is why it is tested separately.
    DisassembleButton.ExternalEvent_SetOnOff(!chosen.empty() && isAffordable);
    DisassembleButton.Refresh_CountTextFontColor(isAffordable ? 0 : 1);
    RefreshUI();
}

// Tests the same two conditions that set the button's look, but tells the player which one failed.
// When the cost can't be paid, the panel showing where to get it opens as well.
void DisassemblePanelNew::OnDisassemble() {
    if (chosen.empty()) return UIMgr::Refuse("CommonUI_1411");
    if (NetData::GetStackableItemCount(sum.costItem) < sum.costCount) {
        UIMgr::Refuse("CommonUI_1412");
        return ports::ShowGetItemContentsLinkPanel(sum.costItem);
    }
    if (!RefuseWhileBusy()) Confirm();
}

void DisassemblePanelNew::OnAutoRegist() {
    if (RefuseWhileBusy()) return;
    // A running tutorial may go on even with empty settings.
    if (!ports::IsTutorialActive() && !IsAutoSettingPossible()) return UIMgr::Refuse("CommonUI_1413");
    TakeAll([](const InvenSlotData& item) { return UIAutoDisassembleHelper::isContains(false, item); });
}

void DisassemblePanelNew::OnAutoToggle(bool on) {
    constexpr bool kYes = true;
    constexpr uint32_t kAboutDismantling = 104000;
    const TutorialMgr* tutorial = TutorialMgr::Existing();
    // During this tutorial group the setting is switched on whichever way the toggle was pressed,
    // and no question is asked, so the tutorial can't be led astray.
    if (tutorial && tutorial->CurrentGroup() == kAboutDismantling) {
        AutoDisassembleToggle.SetOnSilent(kYes);
        SetAuto(kYes);
        ports::CallTutorialInputData(ports::kTutorialButton, "DisassemblePanel_Btn_AutoDisassemble");
        return;
    }
    // The toggle has already moved when the question appears. Yes stores the new state; No stores
    // nothing and turns the toggle back, so after switching on it returns to off.
    UIPopUp::SetPopup(GetLocaleByTid(on ? "CommonUI_1409" : "CommonUI_1410"), PopUpBtnStyle::YESNO,
                      {this, [this, on] { SetAuto(on); }},
                      {this, [this, on] { AutoDisassembleToggle.SetOnSilent(!on); }});
}

void DisassemblePanelNew::SetAuto(bool on) {
    // Works on a copy of the settings and stores it whole, so the chosen grades and types survive
    // the change of this one flag. It is generic because runes and other items have settings of
    // different types.
    const auto set = [on](auto settings, auto store) {
        settings.isAutoDisassemble = on;
        store(std::move(settings));
    };
    if (IsRune())
        set(RuneDisassembleSettintDataSet::GetData(), RuneDisassembleSettintDataSet::SetData);
    else
        set(DisassembleSettintDataSet::GetData(), DisassembleSettintDataSet::SetData);
}

// Sends one request after another and waits for each answer. The list is taken by value, because
// the coroutine goes on after its caller has moved on.
Routine DisassemblePanelNew::DoAll(std::vector<InvenSlotData> items) {
    size_t done = 0;
    bool isGainKnown = true;
    std::vector<InvenSlotData> gained;
    // Counts the item as done even if the answer holds no rewards, and sums up the gains by tid.
    // isTold adds the chat message where the answer doesn't bring one by itself.
    const auto add = [&](const auto& rewards, bool isTold) {
        ++done;
        for (const auto& reward : rewards) {
            if (isTold) UILogic::ShowItemGetChatMsg(reward->Tid, reward->Cnt);
            const auto known = std::ranges::find(gained, uint32_t(reward->Tid), &InvenSlotData::tid);
            if (known != gained.end())
                known->cnt += reward->Cnt;
            else
                gained.emplace_back(reward->Tid, reward->Cnt);
        }
    };
    for (const InvenSlotData& item : items) {
        // Taken before the request; it is the one way to tell afterwards whether an unanswered
        // request took effect.
        const uint64_t before = CountNow(item);
        const size_t doneBefore = done;
        if (!item.gsn) {
            // Its answer is told in the chat by itself.
            if (auto reply = co_await MClient::ReqDisassemStackableItem(item.tid, item.cnt).Soon())
                add(reply->RewardItems, false);
        } else {
            const auto [slot, category] = ItemHelper::GetItemInfoSendReqData(item.tid);
            if (auto reply = co_await MClient::ReqDisassembleEquip(item.gsn, slot, category).Soon())
                add(reply->RewardItems, true);
        }
        // Without an answer, a smaller count shows that the item went. It counts as done, but what
        // it gave is unknown, so the result popup would be incomplete and is given up for a toast.
        if (done == doneBefore && CountNow(item) < before) {  // without an answer the bag tells
            ++done;
            isGainKnown = false;
        }
    }
    // The popup needs all items done and all gains known. Otherwise the toast names the numbers,
    // such as 3 of 5, or 5 of 5 when just a gain is missing.
    if (done == items.size() && isGainKnown)
        UIMgr::OpenPanel<UIDisassembleResultPopup>(std::move(gained));
    else
        UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleFormatByTid("CommonUI_1414", done, items.size()));
    // Sent after partial success or failure too; the bag panel rebuilds its list on it.
    EventListner::TriggerEvent(events::ItemDisassemble);
}
