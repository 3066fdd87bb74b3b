/*
 * Shows what is worn in one accessory slot, lists the grades of that slot and runs the attempts to
 * open or enchant them. Choose sets the slot and starts at its top grade; a tap on a row goes
 * through Take, which either selects an open grade or starts opening the next one. The fields
 * grade and opens carry that choice into MayTry and Attempt, and Ended puts them back in order.
 * Completion is read from NetData, so an attempt is judged by comparing the record before and
 * after the reply.
 */
#include "features/enhancement/accessory/AccessoryGradePage.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Common_StatOptionTable.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Attempted.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using accessories::CompletionOf;
using accessories::RowOf;
using platform::Format;

// Both outcomes belong to requests that went through. They differ in whether the completion rose.
static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50301, 1.2}, {Outcome::Failure, Shake, 50204, 1}};

// One that is quick would otherwise read long afterwards how each attempt went.
static void Say(const std::string& text) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, text, eMsgPriority::Immediately);
}

AccessoryGradePage::AccessoryGradePage(EnhanceWindow* window, const char* name, const char* titleKey)
    : Section(window, name, titleKey), window(*window) {
    emptyText.SetRole(ui::Role::Message);
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    // Needs this-> because the constructor's parameter of the same name, a pointer, hides the
    // member reference.
    enchantBtn.OnClick([this] { this->window.Try(false); });
    ui::MarkForTutorial(enchantBtn, {.button = "AccessoryPanel_Enchant", .tag = "AccessoryPanel_Enchant"});
    ui::MarkForTutorial(*this, {.tag = "AccessoryPanel_TargetEnchantInfo"});
}

// Drops a grade selected earlier, so a change of slot starts at the top grade of the new one. Show
// and ShowGrades read both fields and need this call first.
void AccessoryGradePage::Choose(accessories::eEquipSlotType to) {
    slot = to;
    grade = accessories::TopGrade(slot);
}

// A grade without a row counts as complete. That hides the price and makes MayTry refuse, so
// Attempt can use the row without a check.
bool AccessoryGradePage::IsComplete() const {
    const Item_AccessoryEnchantTable* row = RowOf(slot, grade);
    return !row || CompletionOf(slot, grade) >= row->MAXCompletionGrade;
}

// ---- what is worn, and what the slot makes of it

void AccessoryGradePage::Show() {
    const uint64_t gsn = ItemHelper::GetAccessoryGsnBySlotType(slot);
    const auto item = NetData::GetAccessoryInfoByInvenSlotData(gsn);
    const Item_InfoTable* info = item ? item->GetItemTableData() : nullptr;
    const Item_AccessoryEnchantTable* row = RowOf(slot, grade);
    // The casts give the differing member types one common pointer type, which the braced list
    // needs.
    for (ui::Node* part :
         {(ui::Node*)&combatPower, (ui::Node*)&riseText, (ui::Node*)&riseValue, (ui::Node*)&optionList})
        part->SetActive(info);
    emptyText.SetActive(!info);
    // The price shows only while there is something to pay for: a worn item, a row for the grade
    // and completion left to gain.
    for (ui::Node* part : {(ui::Node*)&materialSlot, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(info && row && !IsComplete());
    targetNameText.Set(info ? GetLocaleByTid(info->ItemName) : std::string_view());
    targetNameText.OnColorChangerByGrade(info ? info->ItemGrade : 0);
    // On or off tells whether enchanting makes sense, interactable only whether an attempt is
    // running. MayTry checks the first again when the button is pressed.
    enchantBtn.ExternalEvent_SetOnOff(info && !IsComplete());
    enchantBtn.SetInteractable(!window.IsTrying());
    // Everything below needs the worn item, and the parts it would fill were hidden above.
    if (!info) return targetSlot.Clear();
    targetSlot.Init(*item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    targetSlot.OnClickViewTooltipSetting();
    combatPower.Init(
        uint64_t(ItemHelper::GetItemCombatPower(projectvosk_enum::eItemCategory::ItemCategory_Accessory, gsn).Floor()),
        true, true);
    // The rise is a fraction, so 0.25 reads as +25%.
    riseValue.Set(Format("+{0:#,0.#}%", ItemHelper::GetMainOptionRisePerValue(slot) * 100));
    ShowOptions(info->TID);
    if (!row) return;
    materialSlot.SetItemInfoByTid(row->MaterialItem, NetData::GetStackableItemCount(row->MaterialItem),
                                  row->MaterialItemValue);
    costGroup.Init({row->CostItem, row->CostItemValue, NetData::GetStackableItemCount(row->CostItem)});
}

void AccessoryGradePage::ShowOptions(uint32_t accessoryTid) {
    const Item_AccessoryTable* accessory = GetAccessoryInfoByTid(accessoryTid);
    const auto* option = accessory ? GetCommonStatOptionByTid(accessory->AccessoryMainOption) : nullptr;
    std::vector<EquipStatPair> stats;
    // Keeps the main stats that have a type. If the accessory or its option isn't found, stats
    // stays empty and the list gets no lines.
    if (option)
        for (const EquipStatPair& stat : ItemHelper::StatColumnsOf(*option))
            if (stat.statType && stat.isMainOption) stats.push_back(stat);
    const float rise = ItemHelper::GetMainOptionRisePerValue(slot);
    optionList.Fill(int(stats.size()), [stats, rise](int at, UINameValuePairSlot& line) {
        const EquipStatPair& stat = stats[size_t(at)];
        // The cast cuts the fraction off: a rise of 0.25 on 50 gives 12, on 3 it gives 0 and the
        // line shows no bracket.
        const int more = int(rise * float(stat.statValue));
        line.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                     ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue),
                     more ? Format("(+{0})", ItemHelper::GetStatPointTypeLocale(stat.statType, more)) : "");
    });
}

// ---- its grades

std::string AccessoryGradePage::Condition(uint32_t at) const {
    // The kinds of condition whose progress can be counted here. Another kind still shows its
    // text, with 0 as progress.
    enum { CharLv = 1, PrvSlotCompletion = 11, CurSlotTypeTotalCompletion = 12, AllSlotTypeTotalCompletion = 13 };
    // The row is used without a check, so callers must make sure that the grade has one. ShowGrade
    // does so through data.
    const Item_AccessoryEnchantTable* row = RowOf(slot, at);
    const uint32_t level = NetData::GetCharInfoCurrentLevel(), needed = GetAccessorySlotLvLimitBySlotType(slot);
    // The level limit of the slot goes first and hides the grade's own condition until it is
    // reached.
    if (level < needed) return GetLocaleFormatByTid("CommonUI_1308", needed);
    uint32_t reached = 0;
    switch (row->EnchantGradeOpenCoditonType) {
        case CharLv:
            reached = level;
            break;
        case PrvSlotCompletion:
            // Looks at the grade below: opening grade 5 depends on the completion of grade 4.
            reached = CompletionOf(slot, at - 1);
            break;
        case CurSlotTypeTotalCompletion:
            // Adds up all grades of this slot, so records with 10, 10 and 3 give 23.
            for (const auto& record : NetData::GetAccessorySlotInfosBySlotType(slot))
                reached += record->CompletionGrade;
            break;
        case AllSlotTypeTotalCompletion:
            reached = accessories::TotalCompletion();
    }
    // Progress follows the condition in brackets, such as (7/10).
    return Format("{0} ({1}/{2})",
                  GetLocaleFormatByTid(row->EnchantGradeOpenCoditonLocale, row->EnchantGradeOpenCoditonValue), reached,
                  row->EnchantGradeOpenCoditonValue);
}

void AccessoryGradePage::ShowGrades(RondoRect<AccessoryGradeSlot>& list) {
    // The list counts from 0 and grades from 1, hence the + 1 below.
    list.SetScrollItems(
        int(accessories::MostGrade(slot)),
        [this](int at, AccessoryGradeSlot& row) { ShowGrade(uint32_t(at) + 1, row); }, false);
}

void AccessoryGradePage::ShowGrade(uint32_t at, AccessoryGradeSlot& row) {
    const uint32_t top = accessories::TopGrade(slot);
    const Item_AccessoryEnchantTable* data = RowOf(slot, at);
    const uint32_t most = data ? data->MAXCompletionGrade : 0, now = CompletionOf(slot, at);
    // Grades open one after another: with top 3 only grade 4 can be next, and it must also pass
    // the check for opening.
    const bool isNext = at == top + 1, mayOpen = isNext && ItemHelper::CheckAccessorySlotCanOpen(slot, at);
    row.gradeText.Set(Format("+{0}", at));
    row.gauge.Set(double(now), double(most));
    row.completionText.Set(Format("{0} {1}/{2}", GetLocaleByTid("CommonUI_1260"), now, most));
    // An openable grade shows the hint to open it, a blocked next one shows what it waits for, and
    // the others stay blank.
    row.stateText.Set(mayOpen          ? std::string(GetLocaleByTid("CommonUI_1307"))
                      : isNext && data ? Condition(at)
                                       : std::string());
    row.stateText.SetColor(mayOpen ? ui::colour::kGood : ui::colour::kWarn);
    // Open grades and the one that may be opened keep their colour.
    row.SetGrey(at > top && !mayOpen);
    row.SlotSelect.SetActive(at == grade);
    row.slotSelectBtn.OnClick(ui::Sound::Tab, [this, at] { Take(at); });
    if (at == 1)
        ui::MarkForTutorial(row.slotSelectBtn, {.button = "AccessoryPanel_EnchantInfo_Grade1",
                                                .tag = "AccessoryPanel_EnchantInfo_Grade1"});
    // The key has to equal the value that the enchant badge rule produces for this slot and grade.
    UIMgr::CreateReddotObject(&row.slotSelectBtn, {eReddotContentsType::AccessoryEnchant},
                              {uint64_t(slot) * 1000 + at});
}

// With top 3, a tap on 2 selects it, a tap on 4 opens it at once if its condition is met, and a
// tap on 5 does nothing. Taps during an attempt are ignored, so the grade isn't switched under it.
void AccessoryGradePage::Take(uint32_t at) {
    if (window.IsTrying()) return;
    const uint32_t top = accessories::TopGrade(slot);
    if (at > top) {
        if (at != top + 1 || !ItemHelper::CheckAccessorySlotCanOpen(slot, at)) return;
        opens = true;
    }
    // Set before Try, as Attempt sends this grade. If it isn't opened after all, Ended brings the
    // selection back to the top grade.
    grade = at;
    opens ? window.Try(false) : window.Refresh();
}

// ---- attempts

bool AccessoryGradePage::MayTry() {
    // Opening needs no worn accessory and no enchant price. Take has already checked its
    // condition.
    if (opens) return true;
    if (!ItemHelper::GetAccessoryGsnBySlotType(slot)) return Refuse("CommonSMG_0073");
    if (IsComplete()) return Refuse("AccessoryEnchant_Complete");
    // Names the first part of the price that is short and leads to where it can be had instead of
    // just refusing.
    const auto missing = ItemHelper::FirstMissing(accessories::PriceOf(slot, grade));
    if (missing) ports::ShowGetItemContentsLinkPanel(missing->tid);
    return !missing;
}

platform::Task<bool> AccessoryGradePage::Attempt() {
    // A copy, so that every step after a wait speaks of the same grade.
    const uint32_t at = grade;
    // Reads the wish and clears it in one go, so it can't carry over into a later attempt.
    const bool onlyOpens = std::exchange(opens, false);
    // Grades that need nothing are open without a record.
    if (onlyOpens || !NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(slot, at)) {
        // An enchant on a grade without a record opens it first and then goes on below. A wish to
        // open ends after this request.
        if (!co_await MClient::OnReqOpenAccessoryEnchantSlot(slot, at).Soon()) co_return false;
        if (onlyOpens) {
            Say(GetLocaleFormatByTid("CommonSMG_0031", at));
            co_return true;
        }
    }
    // Must be read before the request, since the handler of the answer replaces the record in
    // NetData.
    const uint32_t before = CompletionOf(slot, at);
    const Attempted isMade(RowOf(slot, at)->MaterialItem);
    const auto reply = co_await MClient::OnReqEnchantAccessorySlot(slot, at).Soon();
    if (!isMade(reply)) co_return false;
    const uint32_t after = CompletionOf(slot, at);
    // A rise from 4 to 5 plays as a success, while 4 and still 4 plays as a failure. Either way
    // the attempt took place and returns true.
    co_await Play(kStagings, after > before ? Outcome::Success : Outcome::Failure, targetSlot);
    Say(after > before ? GetLocaleFormatByTid("CommonSMG_0029", before, after)
                       : std::string(GetLocaleByTid("CommonSMG_0030")));
    co_return true;
}

// Nothing waits for the next press: neither a grade that wasn't opened nor the wish to open one.
void AccessoryGradePage::Ended() {
    opens = false;
    // If grade 4 was tapped and top is still 3, the selection falls back to 3. Once opened, top is
    // 4 and it stays.
    grade = std::min(grade, accessories::TopGrade(slot));
}
