/*
 * Moves the enchant grade of one piece, up with a normal scroll or down with a curse scroll, one
 * scroll for each attempt. The choice lives in target and material, and goal adds the grade at
 * which a series stops. Show redraws the page from these, MayTry checks them and the price, and
 * Attempt sends the request, stages the outcome and answers whether there is anything to go on
 * with. Ended may then move the goal on by one.
 */
#include "features/enhancement/equipment/GradePage.h"

#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/enhancement/equipment/EquipAnswers.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/results/EnchantResults.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/EquipEnchant.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Attempted.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using ItemHelper::Scroll;
using platform::Format;

GradePage::GradePage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : EnchantPage(window, name, titleKey) {
    for (ui::Node* part : {(ui::Node*)&cautionText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    // Written as this->window because plain window would name the constructor's parameter, which
    // the lambda doesn't capture.
    enchantBtn.OnClick([this] { this->window.Try(false); });
    autoEnchantBtn.OnClick([this] {
        // A series without a goal would have no grade to stop at, so it isn't begun with goal 0.
        if (!goal) return void(Refuse(said::ChooseTarget));
        this->window.Try(true);
    });
    autoStopBtn.OnClick([this] { this->window.StopTrying(); });
    infoBtn.OnClick(ui::Sound::Select, [this] {
        const auto item = NetData::GetEquipmentInfoByInvenSlotData(target);
        if (item && !this->window.IsTrying()) UIMgr::OpenPanel<UIEquipEnchantInfoPanel>(*item);
    });
    ui::MarkForTutorial(enchantBtn,
                        {.button = "EquipEnchant_Btn_Enchant", .tag = "EquipEnchantPanelNewEnchantGroup_Btn_Enchant"});
}

// ---- what fits

bool GradePage::Offers(const NetData::EquipmentData& item) const {
    // A piece with no enchant step at its present grade is left out, whatever the scroll.
    if (ItemHelper::IsArtefact(item.Tid) || !ItemHelper::GetEquipEnchantStep(item.Tid, item.EnchantGrade)) return false;
    if (material) return ItemHelper::FitsEquipment(material, item.Tid, item.EnchantGrade);
    return true;
}

bool GradePage::OffersMaterial(uint32_t itemTid) const {
    const NetData::EquipmentData* item = Target();
    // The mirror of Offers: whichever is chosen first narrows the other. With no piece yet,
    // whatever counts as an enchant scroll is offered.
    return item ? ItemHelper::FitsEquipment(itemTid, item->Tid, item->EnchantGrade)
                : ItemHelper::ScrollOf(itemTid) != Scroll::None;
}

bool GradePage::Toggle(const InvenSlotData& thing) {
    // Only equipment carries a gsn here. Another piece has a grade of its own, so the old goal
    // falls with it, while a change of scroll keeps the goal.
    if (thing.gsn) goal = 0;
    return EnchantPage::Toggle(thing);
}
void GradePage::Clear() {
    EnchantPage::Clear();
    goal = 0;
}

// ---- what it would make

void GradePage::Show() {
    const NetData::EquipmentData* item = Target();
    ShowPair(pair);
    for (ui::Node* part : {(ui::Node*)&combatPower, (ui::Node*)&effectText, (ui::Node*)&infoBtn, (ui::Node*)&optionList,
                           (ui::Node*)&targets, (ui::Node*)&cautionText})
        part->SetActive(item);
    costText.SetActive(item && material);
    costGroup.SetActive(item && material);
    // Emptied first, because ShowStep writes it only when a piece is chosen.
    pair.gradeText.Set("");
    if (item) {
        combatPower.Init(uint64_t(ItemHelper::GetItemCombatPower(*item).Floor()), true, true);
        ShowStep(*item);
    }
    ShowCaution(item);
    ShowButtons(item);
}

void GradePage::ShowStep(const NetData::EquipmentData& item) {
    const uint32_t grade = item.EnchantGrade;
    const bool isCurse = ItemHelper::ScrollOf(material) == Scroll::Curse;
    const bool isPossible = material && !ItemHelper::WhyNotEnchant(item.Tid, grade, ItemHelper::ScrollOf(material));
    // At +5 a normal scroll gives 6 and the text "+5 > +6", a curse scroll gives 4. Without a
    // usable scroll next stays 5, so the stats are compared with themselves and only "+5" is
    // shown. The subtraction is reached only when WhyNotEnchant has no objection to the curse
    // scroll.
    const uint32_t next = !isPossible ? grade : isCurse ? grade - 1 : grade + 1;
    pair.gradeText.Set(isPossible ? Format("+{0} > +{1}", grade, next) : Format("+{0}", grade));
    const auto lines = ItemHelper::SetEquipmentStats(item.Tid, grade, item.PowerId, next, isCurse);
    // Captures by value, so that the rows don't lean on this method's locals if the list fills
    // them later.
    optionList.Fill(int(lines.size()), [lines, isPossible](int at, UIEquipEnchantOptionSlot& row) {
        EquipEnchantOptionData line = lines[size_t(at)];
        if (!isPossible) line.afterStatText.clear(), line.comparsionText.clear();
        row.SetData(line);
    });
    if (material) ShowPrice(costGroup, ItemHelper::GetEquipEnchantPrice(item.Tid, grade));

    const Item_EquipTable* row = GetItemEquipByTid(item.Tid);
    const uint32_t most = row ? row->MaxEnchantGrade : 0;
    // A curse scroll leads downwards and a piece at its highest grade has nothing above it, so
    // neither has a goal to offer.
    targets.SetActive(material && !isCurse && grade < most);
    ShowGoals(targets, grade, most);
}

// The first case that applies wins: curse scroll, highest grade, a step at which the piece may be
// lost, then the plain hint. For the risk the highest step of the run is asked: at +5 with goal 8
// that is max(6, 8) - 1 = 7, the step from 7 to 8. With goal 0 it is 5, the next step alone.
void GradePage::ShowCaution(const NetData::EquipmentData* item) {
    if (!item) return;
    const Item_EquipTable* row = GetItemEquipByTid(item->Tid);
    const uint32_t grade = item->EnchantGrade;
    const bool isLast = row && grade >= row->MaxEnchantGrade;
    // Without a scroll there is something to say only at the highest grade.
    cautionText.SetActive(material || isLast);
    const auto say = [this](const char* key, int colour) {
        cautionText.Set(GetLocaleByTid(key));
        cautionText.OnColorChanger(colour);
    };
    if (ItemHelper::ScrollOf(material) == Scroll::Curse) return say("CommonUI_0459", 3);
    if (isLast) return say("CommonUI_1359", 2);
    // The last step of a series counts.
    if (!ItemHelper::IsSafeToEnchant(item->Tid, std::max(grade + 1, goal) - 1)) return say("CommonUI_0457", 1);
    say(goal ? "EquipEnchantText_0002" : "CommonUI_1360", 0);
}

void GradePage::ShowButtons(const NetData::EquipmentData* item) {
    const Scroll scroll = ItemHelper::ScrollOf(material);
    const bool isPossible =
        item && material && !window.IsTrying() && !ItemHelper::WhyNotEnchant(item->Tid, item->EnchantGrade, scroll);
    ShowTryButton(enchantBtn, isPossible);
    // A series counts upwards to its goal, so a curse scroll can't start one.
    autoEnchantBtn.SetInteractable(isPossible && scroll != Scroll::Curse);
    autoEnchantBtn.SetActive(!window.TriesAgain());
    autoStopBtn.SetActive(window.TriesAgain());
}

// ---- attempts

bool GradePage::MayTry() {
    // Comes before the checks, so that they see only what is left of the choice.
    Prune();
    const NetData::EquipmentData* item = Target();
    // During a series a missing piece or scroll means that it was used up, before one that it was
    // not yet chosen. The message follows that.
    const bool isSeries = window.TriesAgain();
    if (!item) return Refuse(isSeries ? said::EnhancingUsedUp : said::ChooseEquipment);
    if (!material) {
        if (isSeries) ports::ShowGetItemContentsLinkPanel(ranOut);
        return Refuse(isSeries ? said::EnhancingUsedUp : "CommonUI_1357");
    }
    if (const char* why = ItemHelper::WhyNotEnchant(item->Tid, item->EnchantGrade, ItemHelper::ScrollOf(material)))
        return Refuse(why);
    // Reaching the goal is no refusal, so the series ends here without a message: with goal 8, a
    // piece at +8 stops.
    if (isSeries && goal && item->EnchantGrade >= goal) return false;
    return CanPay(ItemHelper::GetEquipEnchantPrice(item->Tid, item->EnchantGrade));
}

platform::Task<bool> GradePage::Attempt() {
    // Piece and scroll are copied before the first wait, since the page's fields can change while
    // the answer is under way.
    const uint64_t gsn = target;
    const uint32_t scroll = material;
    // Notes how the piece stood before the request; Take adds the answer to it below.
    EnchantResult result = EnchantResult::Before(gsn);
    const bool isCertain = result.isSafe || ItemHelper::ScrollOf(scroll) == Scroll::Curse;
    // What can't be lost, and each attempt of a series, is shown on the page itself. Only a single
    // attempt with a risk goes on to the results window.
    const bool isShort = isCertain || window.TriesAgain();
    const QuietPower quiet(!isCertain);
    const Attempted isMade(scroll);
    EquipShownFirst shown;
    const auto reply = co_await MClient::ReqEnchantEquipMent(gsn, scroll).Soon();
    constexpr double kPause = 0.5;
    if (!isMade(reply)) {  // a series goes on all the same
        // Without this wait a series would send its next request at once after one that wasn't
        // made.
        co_await platform::Seconds(kPause);
        co_return true;
    }
    result.Take(reply);
    SendEnchantMilestone(result, false);
    if (isShort) {
        co_await Play(EnchantStagings(), result.outcome, pair.equipSlot);
        if (result.outcome == Outcome::Destroyed) Refuse(said::ItemDestroyed);
    } else {
        // Staged as a success whatever the answer was, so that it gives nothing away before the
        // results are shown.
        co_await Play(BeforeTheOutcome(), Outcome::Success, pair.equipSlot);
        co_await ShowEnchantResults({result}, false);
    }
    // Waits until the staging or the results are over, so that it doesn't run ahead of them.
    shown.Apply();
    if (window.TriesAgain()) co_await platform::Seconds(kPause);
    // A destroyed piece leaves nothing to go on with. A mere failure still returns true, and a
    // series tries again.
    co_return result.outcome != Outcome::Destroyed;
}

// The next grade is offered when the goal was reached.
void GradePage::Ended() {
    const NetData::EquipmentData* item = Target();
    const Item_EquipTable* row = item ? GetItemEquipByTid(item->Tid) : nullptr;
    // A piece that reached goal 7 of at most 10 gets goal 8. At goal 10 it stays, and an unset
    // goal stays 0.
    if (row && goal && goal == item->EnchantGrade && goal < row->MaxEnchantGrade) ++goal;
}
