/*
 * Raises one chosen crest grade by grade, by single attempts or again and again up to a goal. The
 * window runs the attempts: MayTry decides whether one may start, and Attempt sends the request,
 * plays the result and only then applies the new crest. Show reads the stored crest anew and drops
 * a goal that has been reached, and ShowStep and ShowCaution fill in the next step and the
 * warning. The popup at the end lists what each grade of a crest gives.
 */
#include "features/enhancement/crest/CrestGradePage.h"

#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "features/enhancement/crest/CrestAnswers.h"
#include "features/enhancement/crest/UICrestPanel.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemTexts.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Attempted.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UICrestOptionPopup> factory;
static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50603, 1.2},
                                        {Outcome::Failure, Shake, 50604, 1},
                                        {Outcome::Lowered, Shake, 50605, 1},
                                        {Outcome::Destroyed, Shake, 50606, 1.5}};
// The goal choices in Show and the extra effect in Attempt both use this distance, so changing it
// moves both.
constexpr uint32_t kMilestone = 5;  // goals and feats are as far apart

// The server's result number is the place in this table, so the order must follow the enum. The
// remainder keeps other numbers inside the table: a 4 would count as a failure.
static Outcome OutcomeIn(projectvosk_enum::eEnchantResultType result) {
    constexpr Outcome kOutcomes[] = {Outcome::Failure, Outcome::Success, Outcome::Lowered, Outcome::Destroyed};
    return kOutcomes[size_t(result) % std::size(kOutcomes)];
}

CrestGradePage::CrestGradePage(UICrestPanel* window, const char* name, const char* titleKey)
    : Section(window, name, titleKey), window(*window) {
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    // False asks for a single attempt; the automatic button passes true, which makes the window go
    // on trying.
    enchantBtn.OnClick([this] { this->window.Try(false); });
    autoEnchantBtn.OnClick([this] { this->window.Try(true); });
    autoStopBtn.OnClick([this] {
        // The notice appears only while an attempt is still running, since that one is finished
        // before the stop takes hold.
        if (this->window.IsTrying()) UIMgr::Say("CommonUI_1187");
        this->window.StopTrying();
    });
    infoBtn.OnClick(ui::Sound::Press, [this] {
        const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
        if (crest && !this->window.IsTrying()) UIMgr::OpenPanel<UICrestOptionPopup>(uint32_t(crest->Tid));
    });
    ui::MarkForTutorial(enchantBtn, {.button = "CrestPanel_Btn_Enchant", .tag = "CrestPanel_Btn_Enchant"});
    ui::MarkForTutorial(optionList, {.tag = "CrestPanel_TargetEnchantInfo"});
}

void CrestGradePage::Take(uint64_t gsn) {
    chosen = gsn == chosen ? 0 : gsn;
    // A goal belongs to the crest it was set for and must not carry over to the next one.
    goal = 0;
}

void CrestGradePage::SetGoal(uint32_t grade) {
    // The goal is fixed while attempts run, because MayTry compares against it before each of
    // them.
    if (window.IsTrying()) return;
    // Choosing the same goal again takes it back; 0 means that there is none.
    goal = grade == goal ? 0 : grade;
    Show();
}

void CrestGradePage::Show() {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
    const auto item = NetData::GetCrestInfoByInvenSlotData(chosen);
    const Item_InfoTable* info = item ? item->GetItemTableData() : nullptr;
    // The limit depends on the awakening too, so an awakened crest can rise past its first limit.
    const uint32_t most = crest ? GetCrestMaxEnchantGrade(crest->Tid, crest->AwakeGrade) : 0;
    // canRise decides whether a price is shown, and isFree whether the buttons work. During an
    // attempt the price stays visible while the buttons are off.
    const bool canRise = crest && crest->EnchantGrade < most, isFree = canRise && !window.IsTrying();
    for (ui::Node* part : {(ui::Node*)&gradeText, (ui::Node*)&combatPower, (ui::Node*)&effectText,
                           (ui::Node*)&optionList, (ui::Node*)&infoBtn, (ui::Node*)&cautionText, (ui::Node*)&targets})
        part->SetActive(crest);
    for (ui::Node* part : {(ui::Node*)&materialSlot, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(canRise);
    enchantBtn.SetInteractable(isFree);
    autoEnchantBtn.SetInteractable(isFree && goal);
    // The start and stop buttons take turns, depending on whether the window is trying again and
    // again.
    autoEnchantBtn.SetActive(!window.TriesAgain());
    autoStopBtn.SetActive(window.TriesAgain());
    targetNameText.Set(GetLocaleByTid(info ? info->ItemName : "CrestSmelting_007_1"));
    info ? targetNameText.OnColorChangerByGrade(info->ItemGrade) : targetNameText.OnColorChanger(3);
    if (!crest || !item) return targetSlot.Clear();
    targetSlot.Init(*item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    targetSlot.OnClick([this, item] { window.Tap(*item); });
    combatPower.Init(uint64_t(ItemHelper::GetItemCombatPower(*crest).Floor()), true, true);
    // A goal of 5 is dropped once the crest is at +5. During a series this still ends it, since
    // MayTry stops when the grade is at least the goal, and any grade is at least 0. A crest that
    // was lowered keeps its goal.
    if (goal <= crest->EnchantGrade) goal = 0;
    targets.Init(
        crest->EnchantGrade, most, [this](uint32_t grade) { SetGoal(grade); }, kMilestone);
    targets.SetSelect(goal);
    ShowStep(*crest, most);
    ShowCaution(*crest, most);
}

void CrestGradePage::ShowStep(const NetData::CrestInfoData& crest, uint32_t most) {
    const uint32_t grade = crest.EnchantGrade;
    const bool isLast = grade >= most;
    gradeText.Set(isLast ? Format("+{0}", grade) : Format("+{0} > +{1}", grade, grade + 1));
    const auto now = ItemHelper::GetCrestEquipOption(crest.Tid, grade).value_or(EquipmentStats());
    // At the limit the stats are compared with themselves, so the lines still list what the crest
    // gives now.
    const auto next = isLast ? now : ItemHelper::GetCrestEquipOption(crest.Tid, grade + 1).value_or(EquipmentStats());
    const auto lines = ItemHelper::CompareStats(now, next);
    optionList.Fill(int(lines.size()), [lines, isLast](int at, UIEquipEnchantOptionSlot& row) {
        EquipEnchantOptionData line = lines[size_t(at)];
        // Without a next grade there is nothing to compare, so only the present value is left in
        // each line.
        if (isLast) line.afterStatText.clear(), line.comparsionText.clear();
        row.SetData(line);
    });
    // The step is stored under the grade it starts from: going from +3 to +4 is paid by the row of
    // grade 3. At the limit there may be no such row, and the price parts are hidden then.
    const auto* step = GetCrestEnchantInfoByCrestTidNEnchantGrade(crest.Tid, grade);
    if (!step) return;
    materialSlot.SetItemInfoByTid(step->MaterialItem, NetData::GetStackableItemCount(step->MaterialItem),
                                  step->MaterialItemValue);
    costGroup.Init({step->CostItem, step->CostItemValue, NetData::GetStackableItemCount(step->CostItem)});
}

void CrestGradePage::ShowCaution(const NetData::CrestInfoData& crest, uint32_t most) {
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    // Without a row the threshold is the highest number, so no warning can be due except the
    // notice at the limit.
    const uint32_t warnsFrom = row ? GetCrestMinWarningEnchantGradeByEnchantGroup(row->CrestEnchantGroup) : ~0u;
    const bool isLast = crest.EnchantGrade >= most;
    // With a goal, the goal is what counts and not the present grade: if warnings start at 6, a
    // crest at +3 with a goal of 7 is already warned about.
    cautionText.SetActive(isLast || (goal ? goal : crest.EnchantGrade) >= warnsFrom);
    // Three texts: the limit is reached, the goal leads into the range where warnings start, or
    // the crest is in it already.
    cautionText.Set(isLast ? std::string(GetLocaleByTid("CommonUI_1189"))
                    : goal ? GetLocaleFormatByTid("CrestEnchant_022", warnsFrom)
                           : std::string(GetLocaleByTid("CrestEnchant_021")));
    cautionText.OnColorChanger(1);
}

// ---- attempts

bool CrestGradePage::MayTry() {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
    // Nothing is said here, as the button is disabled in these cases.
    if (!crest || crest->EnchantGrade >= GetCrestMaxEnchantGrade(crest->Tid, crest->AwakeGrade)) return false;
    // Comes before the price, so a series that used up its last material on reaching the goal ends
    // with the good news and not with what is missing.
    if (window.TriesAgain() && crest->EnchantGrade >= goal) {
        UIMgr::Say(said::EnhancedAsWanted);
        return false;
    }
    const auto missing = ItemHelper::FirstMissing(ItemHelper::GetCrestEnchantPrice(crest->Tid, crest->EnchantGrade));
    if (!missing) return true;
    ports::ShowGetItemContentsLinkPanel(missing->tid);
    return Refuse(said::NotEnhancedFurther);
}

// Relies on MayTry having just accepted the crest, as the crest and its enchant step are used
// without another check.
platform::Task<bool> CrestGradePage::Attempt() {
    constexpr double kPause = 0.3;
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(chosen);
    const uint32_t before = crest->EnchantGrade;
    // Takes the step's material before the request goes out and judges the reply afterwards. An
    // attempt can count as made even without a reply, which is why the code below handles a
    // missing one.
    const Attempted isMade(GetCrestEnchantInfoByCrestTidNEnchantGrade(crest->Tid, before)->MaterialItem);
    // Must exist before the request is sent, because the answer's handler hands the new crest over
    // as soon as it arrives.
    CrestEnchantShownFirst shown;
    const auto reply = co_await MClient::OnReqEnchantCrest(chosen).Soon();
    if (!isMade(reply)) co_return false;
    // Looked up again, since the crest may have been replaced or removed during the wait.
    crest = NetData::GetCrestInfoData(chosen);
    // Without a reply the outcome is worked out from the stored crest: its grade against the one
    // before, or destroyed if it is gone.
    const Outcome outcome = reply   ? OutcomeIn(reply->EnchantResultType)
                            : crest ? OutcomeOf(before, crest->EnchantGrade)
                                    : Outcome::Destroyed;
    // Taken from the reply, because the stored crest still has its old grade until Apply. Without
    // a crest in the reply it equals the old grade, and the extra effect is left out.
    const uint32_t after = reply && reply->Crest ? uint32_t(reply->Crest->EnchantGrade) : before;
    // Only a rise onto a multiple of five shines: reaching +10 gives strength 2, reaching +7 gives
    // nothing.
    if (after > before && after % kMilestone == 0) Radiate(targetSlot, int(after / kMilestone));
    co_await Play(kStagings, outcome, targetSlot);
    // Not before the staging has ended, or the window could show the result early; and not after
    // the refresh below, which has to read the new grade.
    shown.Apply();
    if (outcome == Outcome::Destroyed) {
        // The crest no longer exists, so the choice and its goal go, and a series can't continue.
        Clear();
        co_return Refuse("CommonUI_1193");
    }
    if (window.TriesAgain()) {
        // In a series the new grade is shown between two attempts, with a short pause to read it.
        // This refresh also drops a goal that was reached, which the next MayTry relies on.
        window.Refresh();
        co_await platform::Seconds(kPause);
    }
    co_return true;
}

// ---- all grades

void UICrestOptionPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

// Builds the list from the table alone, so it is the same for every crest of this tid, whatever
// its grade. An unknown tid leaves the list unfilled.
void UICrestOptionPopup::LateInit(uint32_t crestTid) {
    const Item_CrestTable* row = GetCrestInfoByTid(crestTid);
    if (!row) return;
    struct Line {
        std::string name, value;
    };
    std::vector<Line> lines;
    // A crest that can awaken is listed up to its awakened limit, even before it is awakened.
    const uint32_t most = row->AwakenType ? row->MaxEnchantGradeAwaken : row->MaxEnchantGrade;
    for (const auto* step : GetCrestEncahntInfosByEnchantGroup(row->CrestEnchantGroup)) {
        // Grade 0 has nothing to list, and an enchant group may hold more grades than this crest
        // can reach.
        if (!step->EnchantGrade || step->EnchantGrade > most) continue;
        const auto stats = ItemHelper::GetCrestEquipOption(crestTid, step->EnchantGrade);
        if (!stats) continue;
        // A coloured heading with no value opens each grade, followed by one line per stat: a
        // grade with two stats takes three lines.
        lines.push_back(
            {FontColor::Coloured(Format("+{0} {1}", uint32_t(step->EnchantGrade), GetLocaleByTid("CommonUI_1184")), 2),
             {}});
        for (const EquipStatPair& stat : stats->statPairList)
            lines.push_back({std::string(ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                             ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)});
    }
    // Counted before the lines are moved into the callback; within one call the move could come
    // first and leave a size of 0.
    const int count = int(lines.size());
    gradeList.SetScrollItems(count, [lines = std::move(lines)](int at, UINameValuePairSlot& slot) {
        slot.SetData(lines[size_t(at)].name, lines[size_t(at)].value);
    });
}
