/*
 * Shows two scores summed over the accessory slots, one from grades and one from completions, with
 * the step each has reached and what the next step gives. AccessoryScorePage::Show feeds both
 * AccessoryScore views, and the button on each opens a popup that lists the steps of that score.
 * ShowTotal combines the stats of both reached steps into one list and one combat power. The
 * ScoreType number selects the score throughout, in the table lookups as well as in the popup.
 */
#include "features/enhancement/accessory/AccessoryScorePage.h"

#include <algorithm>

#include "features/enhancement/accessory/AccessorySlots.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_AccessoryTotalScoreTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIAccessoryCompletionAllPopup> factory;

static const ui::LayoutFile layout{"AccessoryScore", R"(
    size      0x232
    topleft   0,0    scoreTitle~text.thing 190x28
    topleft   200,0  scoreValue~text.value 100x28
    topright  0,0    allInfoBtn~button.small 110x32
    topleft   0,36   stepText~text.value 190x26
    topleft   200,36 nextText~text.caption 210x26
    topleft   0,70   statList 414x120
)"};

enum ScoreType : uint8_t { Grades = 1, Completions = 2 };

// A type that is neither of the two scores 0.
static uint32_t ScoreOf(uint8_t type) {
    return type == Grades ? accessories::TotalGrade() : type == Completions ? accessories::TotalCompletion() : 0;
}
// Types and values are parallel lists. Taking the shorter length keeps an index valid in both: 3
// types with 2 values give 2.
static size_t CountOf(const Item_AccessoryTotalScoreTable& step) {
    return std::min(step.StatType.size(), step.StattValue.size());
}
static std::string ValueOf(const Item_AccessoryTotalScoreTable& step, size_t at) {
    return ItemHelper::GetStatPointTypeLocale(step.StatType[at], step.StattValue[at]);
}

void AccessoryScore::Show(uint8_t type, const char* titleKey, uint32_t value) {
    scoreTitle.Set(GetLocaleByTid(titleKey));
    scoreValue.Set(Format("{0:N0}/{1:N0}", value, GetTotalScoreMax(type)));
    // The popup gets the value shown here, so both agree even if the score changes in between.
    allInfoBtn.OnClick(ui::Sound::Press,
                       [type, value] { UIMgr::OpenPanel<UIAccessoryCompletionAllPopup>(type, value); });
    // The first entry is treated as the step reached and the last as the one to come. A single
    // entry means that no further step is left.
    const auto steps = GetAccessoryTotalScoreInfosByStepValue(type, value);
    if (steps.empty()) return statList.Clear();
    // These refer to the table rows, not to the vector, which is gone when this call ends.
    const Item_AccessoryTotalScoreTable &now = *steps[0], &next = *steps.back();
    const bool isLast = steps.size() == 1;
    stepText.Set(GetLocaleFormatByTid("CommonUI_0222", now.TotalScoreStep));
    nextText.Set(isLast ? std::string(GetLocaleByTid("AccessoryEnchant_0006"))
                        : Format("{0} ({1:N0})", GetLocaleFormatByTid("CommonUI_0222", next.TotalScoreStep),
                                 next.NextTotalScoreStepValue));
    // Stats stand in the same order in every step.
    statList.Fill(int(CountOf(next)), [&now, &next, isLast](int at, UIEquipEnchantOptionSlot& row) {
        // Lines follow the next step, which may have more stats than the current one. A stat that
        // the current step lacks shows a dash as its present value.
        const size_t place = size_t(at);
        const bool isKnown = place < CountOf(now) && now.StatType[place];
        row.SetData({std::string(ItemHelper::ConvertStatTypeToStatName(next.StatType[place])),
                     isKnown ? ValueOf(now, place) : std::string("-"),
                     isLast ? std::string() : ValueOf(next, place),
                     {}});
    });
}

void AccessoryScorePage::Show() {
    grades.Show(Grades, "CommonUI_1299", ScoreOf(Grades));
    completions.Show(Completions, "CommonUI_1300", ScoreOf(Completions));
}

// What both give together; each stat counts once.
void AccessoryScorePage::ShowTotal(UICommonCombatPower& power, RondoRect<UINameValuePairSlot>& list) {
    std::vector<EquipStatPair> stats;
    for (const uint8_t type : {Grades, Completions}) {
        const auto steps = GetAccessoryTotalScoreInfosByStepValue(type, ScoreOf(type));
        // Takes the reached step alone, not the ones before it. A score without steps adds
        // nothing.
        for (size_t at = 0; !steps.empty() && at < CountOf(*steps[0]); ++at)
            if (steps[0]->StatType[at])
                ItemHelper::AddStat(
                    stats, {.statType = steps[0]->StatType[at], .statValue = int32_t(steps[0]->StattValue[at])});
    }
    platform::Exact sum;
    for (const EquipStatPair& stat : stats) sum += CombatPowerHelper::GetCombatPower(stat.statType, stat.statValue);
    // Rounded down once, after adding: 1.5 and 1.5 make 3, not 2. A negative sum becomes 0, as the
    // unsigned cast would turn it into a huge number.
    power.Init(uint64_t(std::max<int64_t>(sum.Floor(), 0)), true, true);
    // Read beforehand, because the next call moves stats away and the order in which its arguments
    // are evaluated isn't fixed.
    const int count = int(stats.size());
    list.SetScrollItems(count, [stats = std::move(stats)](int at, UINameValuePairSlot& row) {
        const EquipStatPair& stat = stats[size_t(at)];
        row.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                    "+" + ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
    });
}

void UIAccessoryCompletionAllPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

void UIAccessoryCompletionAllPopup::LateInit(uint8_t type, uint32_t value) {
    // An unknown type has neither a title nor a score, so the popup closes before filling
    // anything.
    if (type != Grades && type != Completions) return Close();
    titleText.SetKey(type == Grades ? "CommonUI_1310" : "CommonUI_1311");
    std::vector<const Item_AccessoryTotalScoreTable*> steps;
    for (const auto* step : GetAccessoryTotalScoreInfoByScoreType(type)) steps.push_back(step);
    if (!steps.empty()) steps.erase(steps.begin());  // where everybody begins
    int reached = -1;
    // Ends as the index of the last step reached, or -1 for none. With steps at 10, 20 and 30 and
    // a value of 25, two count and the index is 1. This relies on the steps being in rising order.
    for (const auto* step : steps) reached += step->NextTotalScoreStepValue <= value;
    // The cells keep their own copy of the pointers, since the local vector doesn't outlive this
    // call.
    stepList.SetScrollItems(int(steps.size()), [steps, value](int at, AccessoryStepSlot& row) {
        const Item_AccessoryTotalScoreTable& step = *steps[size_t(at)];
        row.nameText.Set(GetLocaleFormatByTid("CommonUI_0222", step.TotalScoreStep));
        row.valueText.Set(Format("{0:N0}", step.NextTotalScoreStepValue));
        std::string stats;
        for (size_t each = 0; each < CountOf(step); ++each)
            stats += Format("{0}{1} +{2}", stats.empty() ? "" : ", ",
                            ItemHelper::ConvertStatTypeToStatName(step.StatType[each]), ValueOf(step, each));
        row.statsDesc.Set(stats);
        row.SetGrey(value < step.NextTotalScoreStepValue);
    });
    // Index 0 is at the top of the list anyway, and -1 has no cell to scroll to.
    if (reached > 0) stepList.ScrollToCell(reached);
}
