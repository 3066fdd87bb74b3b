// What the chosen rune is worth, what the next step makes of it, and what that costs.
#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "features/runes/UIRuneEnchant.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_EnchantTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/RuneEnchant.h"
#include "rules/items/StatSheet.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

void UIRuneEnchant::ShowTarget() {
    const NetData::RuneInfoData* rune = NetData::GetRuneInfo(target);
    const Item_InfoTable* item = rune ? GetItemInfoByTid(rune->Tid) : nullptr;
    // Resetting the serial here lets the other methods rely on a plain test of target.
    if (!item) target = 0;
    for (ui::Node* part : {(ui::Node*)&gradeText, (ui::Node*)&mainHeaderText, (ui::Node*)&mainInfoBtn,
                           (ui::Node*)&mainStatList, (ui::Node*)&subHeaderText, (ui::Node*)&subInfoBtn,
                           (ui::Node*)&subStatList, (ui::Node*)&subEmptyText, (ui::Node*)&combatPower})
        part->SetActive(item);
    if (!item) {
        targetSlot.Clear();
        targetNameText.Set(GetLocaleByTid("RuneEnchant_0001"));
        targetNameText.OnColorChanger(3);
        // These parts are only hidden here. With a rune, ShowStats and ShowPrice decide for each
        // of them whether it appears.
        for (ui::Node* part : {(ui::Node*)&mainNoticeText, (ui::Node*)&subNoticeText, (ui::Node*)&costText,
                               (ui::Node*)&costGroup, (ui::Node*)&materialSlot})
            part->SetActive(false);
        // The buttons need updating without a target too, since enchantBtn must then be disabled.
        return ShowButtons();
    }
    if (const auto shown = NetData::GetRuneInfoByInvenSlotData(target))
        targetSlot.Init(*shown, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    // Sets the press handler again after the slot has been filled, so a press on it still leads to
    // TapTarget.
    targetSlot.OnClick([this] { TapTarget(); });
    targetNameText.Set(GetLocaleByTid(item->ItemName));
    targetNameText.OnColorChangerByGrade(item->ItemGrade);
    combatPower.Init(uint64_t(ItemHelper::GetItemCombatPower(*rune).Floor()), true, true);
    ShowStats(*rune);
    ShowPrice(*rune);
    ShowButtons();
}

void UIRuneEnchant::ShowStats(const NetData::RuneInfoData& rune) {
    const uint32_t grade = rune.EnchantGrade;
    const bool isDone = grade >= GetRuneMaxEnchantGrade(rune.Tid);
    // A rune at +7 with a maximum of 15 shows "+7 > +8"; at +15 it shows just "+15".
    gradeText.Set(isDone ? Format("+{0}", grade) : Format("+{0} > +{1}", grade, grade + 1));

    const auto now = ItemHelper::GetRuneMainStatList(rune.Tid, grade);
    // At the maximum there is no next grade to look up, so the current stats stand in for it and
    // the gap is hidden below.
    const auto next = isDone ? now : ItemHelper::GetRuneMainStatList(rune.Tid, grade + 1);
    std::vector<RuneStatSlotData> main, sub;
    // Pairs the stats by type, not by position. One that only the next grade has gets no row, but
    // it makes the two lists differ in size, which brings up the notice further down.
    for (const EquipStatPair& stat : now)
        if (const auto then = std::ranges::find(next, stat.statType, &EquipStatPair::statType); then != next.end())
            main.push_back({true, stat.statType, stat.statValue, then->statValue});
    const auto fill = [](ui::List<UIRuneStatSlot>& list, const std::vector<RuneStatSlotData>& stats, bool hideGap) {
        list.Fill(int(stats.size()),
                  [=](int index, UIRuneStatSlot& row) { row.SetData(stats[size_t(index)], hideGap); });
    };
    fill(mainStatList, main, isDone);

    const Rune_EnchantTable* step = ItemHelper::GetRuneEnchantStep(rune.Tid, grade);
    for (const auto& option : rune.Options)
        if (option->SubOpitonId)
            sub.push_back({false, uint32_t(option->SubOpitonId), option->SubOpitonValue,
                           GetRuneInfoByTid(rune.Tid)->SubOptionGroup});
    // The step must update sub-options and the rune must have enough of them. If the step asks for
    // 4, a rune with 3 gets false: the gap stays hidden and the other notice text is chosen.
    const bool isRaised = step && step->SubOptionUpdate && sub.size() >= step->SubOptionCountCheck;
    fill(subStatList, sub, !isRaised);
    subStatList.SetActive(!sub.empty());
    subEmptyText.SetActive(sub.empty());

    mainNoticeText.SetActive(isDone || now.size() != next.size());
    mainNoticeText.SetKey(isDone ? "CommonUI_1189" : "CommonUI_1605");
    subNoticeText.SetActive(step && step->SubOptionUpdate);
    subNoticeText.SetKey(isRaised ? "CommonUI_1609" : "CommonUI_1610");
}

void UIRuneEnchant::ShowPrice(const NetData::RuneInfoData& rune) {
    const Price price = ItemHelper::GetRuneEnchantPrice(rune.Tid, rune.EnchantGrade);
    costText.SetActive(!price.empty());
    costGroup.SetActive(!price.empty());
    // The last price entry goes to the cost group and the first to the material slot. With 3 of
    // item A followed by 1000 of item B, the group shows B and the slot shows A.
    if (!price.empty())
        costGroup.Init({price.back().tid, price.back().count, NetData::GetStackableItemCount(price.back().tid)});
    // With a single entry, or the same item in the first two, the cost group is enough and the
    // slot stays hidden.
    const bool hasMaterial = price.size() > 1 && price[0].tid != price[1].tid;
    materialSlot.SetActive(hasMaterial);
    if (hasMaterial)
        materialSlot.SetItemInfoByTid(price[0].tid, NetData::GetStackableItemCount(price[0].tid), price[0].count);
}

void UIRuneEnchant::ShowButtons() {
    const NetData::RuneInfoData* rune = NetData::GetRuneInfo(target);
    // No rune also counts as able to begin, so autoEnchantBtn stays usable and OnAutoEnchant can
    // tell the player to choose one. enchantBtn asks for the rune in addition.
    const bool mayBegin = !IsBusy() && (!rune || rune->EnchantGrade < GetRuneMaxEnchantGrade(rune->Tid));
    enchantBtn.SetInteractable(mayBegin && rune);
    autoEnchantBtn.SetInteractable(mayBegin);
    // The start and stop buttons take turns: exactly one of them is active, depending on
    // Repeats().
    autoEnchantBtn.SetActive(!Repeats());
    autoStopBtn.SetActive(Repeats());
}

void UIRuneEnchant::ShowOptions(bool isMain) {
    if (IsBusy()) return;
    ui::PlaySound(ui::Sound::Press);
    // The info buttons are hidden without a target, and this check also covers a call that comes
    // without one.
    if (!target) return UIMgr::Refuse("CommonUI_1608");
    UIMgr::OpenPanel<UIRuneOptionPanel>(target, isMain);
}
