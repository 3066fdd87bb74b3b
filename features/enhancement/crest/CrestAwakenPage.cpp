/*
 * Shows and carries out the awakening of one chosen crest. The window's Try leads to MayTry, which
 * checks the crest and its price, and to Attempt, which sends the request and plays the result.
 * The crest stays chosen after a success, so Show turns from the price to the finished state until
 * the player closes it with unEquipWindow. Show reads everything anew from the stored crest by its
 * gsn.
 */
#include "features/enhancement/crest/CrestAwakenPage.h"

#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "features/enhancement/crest/UICrestPanel.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/Ports.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// Awakening is only ever staged as a success; Attempt plays nothing when the request fails.
static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50623, 1.5}};

CrestAwakenPage::CrestAwakenPage(UICrestPanel* window, const char* name, const char* titleKey)
    : Section(window, name, titleKey), window(*window) {
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&awakenBtn, (ui::Node*)&unEquipWindow})
        part->SetRole(ui::Role::Foot);
    awakenBtn.OnClick([this] { this->window.Try(false); });
    unEquipWindow.OnClick(ui::Sound::Press, [this] {
        Clear();
        this->window.Refresh();
    });
    ui::MarkForTutorial(awakenBtn, {.tag = "CrestPanel_Btn_CrestAwake"});
    ui::MarkForTutorial(targetSlot, {.tag = "CrestPanel_CrestAwakeInfo"});
}

bool CrestAwakenPage::Lists(const NetData::CrestInfoData& crest) const {
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    // The crest must be of a kind that can awaken, not awakened yet, and at its first limit. With
    // a limit of 10, a crest at +10 is listed, one at +9 is not, and an awakened one never comes
    // back.
    return row && row->AwakenType && !crest.AwakeGrade && crest.EnchantGrade >= row->MaxEnchantGrade;
}

void CrestAwakenPage::Show() {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
    const auto item = NetData::GetCrestInfoByInvenSlotData(chosen);
    const Item_InfoTable* info = item ? item->GetItemTableData() : nullptr;
    // Three states follow from these two: nothing chosen makes both false, a crest to awaken is
    // ready, and an awakened one is done.
    const bool isDone = crest && crest->AwakeGrade, isReady = crest && !isDone;
    resultText.SetActive(isDone);
    gradeText.SetActive(crest);
    noticeText.Set(GetLocaleByTid(isDone ? "CommonUI_1196" : "CommonUI_1195"));
    for (ui::Node* part : {(ui::Node*)&materialSlot, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(isReady);
    // Stays visible, though disabled, while nothing is chosen, and gives way to unEquipWindow only
    // when the crest is done.
    awakenBtn.SetActive(!isDone);
    unEquipWindow.SetActive(isDone);
    awakenBtn.SetInteractable(isReady && !window.IsTrying());
    unEquipWindow.SetInteractable(!window.IsTrying());
    targetNameText.Set(info ? GetLocaleByTid(info->ItemName) : std::string_view());
    targetNameText.OnColorChangerByGrade(info ? info->ItemGrade : 1);
    if (!crest || !item) return targetSlot.Clear();
    targetSlot.Init(*item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    targetSlot.OnClick([this, item] { window.Tap(*item); });
    // With limits of 10 and 15 the text is "MAX +10 > MAX +15" before the awakening and "MAX +15"
    // after it.
    const std::string after = Format("MAX +{0}", GetCrestMaxEnchantGrade(crest->Tid, 1));
    gradeText.Set(isDone ? after : Format("MAX +{0} > {1}", GetCrestMaxEnchantGrade(crest->Tid, 0), after));
    const Price price = ItemHelper::GetCrestAwakenPrice(crest->Tid);
    // The price is read by place, first the material and then the cost, so a shorter list can't be
    // shown.
    if (isDone || price.size() < 2) return;
    materialSlot.SetItemInfoByTid(price[0].tid, NetData::GetStackableItemCount(price[0].tid), price[0].count);
    costGroup.Init({price[1].tid, price[1].count, NetData::GetStackableItemCount(price[1].tid)});
}

// Lists is asked again here, because the chosen crest may have been awakened already. When
// something is missing, the panel that tells where to get it opens for the first missing item.
bool CrestAwakenPage::MayTry() {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
    if (!crest || !Lists(*crest)) return false;
    const auto missing = ItemHelper::FirstMissing(ItemHelper::GetCrestAwakenPrice(crest->Tid));
    if (missing) ports::ShowGetItemContentsLinkPanel(missing->tid);
    return !missing;
}

platform::Task<bool> CrestAwakenPage::Attempt() {
    const auto reply = co_await MClient::OnReqAwakeCrest(chosen).Soon();
    if (reply) co_await Play(kStagings, Outcome::Success, targetSlot);
    co_return bool(reply);
}
