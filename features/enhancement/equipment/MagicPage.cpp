/*
 * Rolls new magic options for a piece and puts them in place of the present ones only once the
 * player confirms. Both buttons end in the window's Try, and confirms tells MayTry and Attempt
 * which of the two is meant. rolled holds what was rolled and not yet confirmed; while it is
 * filled, Show draws it along with the present options and gives the combat power of both. When an
 * answer gets lost, AskWhatWaits finds out what is still pending before anything else is decided.
 */
#include "features/enhancement/equipment/MagicPage.h"

#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/requests/Items.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/results/EnchantResults.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/rows/Item_MagicEnchantTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/EquipEnchant.h"
#include "rules/items/StatRanges.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// Rolling is only ever staged as a success here, so a single entry is enough.
static constexpr Staging kRoll[] = {{Outcome::Success, Shine, 50231, 0.9}};

MagicPage::MagicPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : EnchantPage(window, name, titleKey) {
    selectText.SetRole(ui::Role::Message);
    for (ui::List<UIOptionGaugeSlot>* list : {&currentList, &resultList}) list->SetCell({0, 32});  // three of both fit
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    enchantBtn.OnClick([this] { OnRoll(); });
    confirmBtn.OnClick([this] { OnConfirm(); });
    infoBtn.OnClick(ui::Sound::Select, [this] {
        const auto item = NetData::GetEquipmentInfoByInvenSlotData(target);
        if (item && material && !this->window.IsTrying())
            UIMgr::OpenPanel<UIEquipSpellInfoPanel>(*item, InvenSlotData(eInvenItemType::Item, material, 1));
    });
    ui::MarkForTutorial(*this, {.tag = "EquipEnchantPanelNewSpellEnchantGroup_info"});
    ui::MarkForTutorial(enchantBtn, {.button = "EquipEnchantMagic_Btn_Enchant",
                                     .tag = "EquipEnchantPanelNewSpellEnchantGroup_Btn_Enchant"});
}

bool MagicPage::Offers(const NetData::EquipmentData& item) const {
    return !ItemHelper::IsArtefact(item.Tid) && (!material || ItemHelper::FitsForMagic(material, item.Tid));
}
bool MagicPage::OffersMaterial(uint32_t itemTid) const {
    const NetData::EquipmentData* item = Target();
    return ItemHelper::IsMagicScroll(itemTid) && (!item || ItemHelper::FitsForMagic(itemTid, item->Tid));
}

void MagicPage::Clear() {
    EnchantPage::Clear();
    rolled.clear();
}
void MagicPage::Prune() {
    EnchantPage::Prune();
    // What was rolled belongs to the piece and goes with it. A scroll that is used up doesn't
    // clear it, since confirming needs none.
    if (!target) rolled.clear();
}

// ---- options

static std::vector<MagicOption> OptionsOf(const NetData::EquipmentData& item) {
    // An id of 0 marks an empty place. Leaving those out keeps them from the rows as well as from
    // the power.
    std::vector<MagicOption> options;
    for (const MagicOption& option : NetData::GetMagicOptions(item))
        if (option.id) options.push_back(option);
    return options;
}
static platform::Exact PowerOf(std::span<const MagicOption> options) {
    platform::Exact power;
    for (const MagicOption& option : options)
        power += CombatPowerHelper::GetMagicEnchantCombatPower(option.id, int32_t(option.value));
    return power;
}

int64_t MagicPage::PowerNow() const { return Target() ? ItemHelper::GetItemCombatPower(*Target()).Floor() : 0; }
// Takes the share of the present options out of the piece's power and adds that of the rolled
// ones: 1000 with options worth 120, against rolled ones worth 150, gives 1030. Rounding down
// comes last, so fractions aren't lost on the way.
int64_t MagicPage::PowerThen() const {
    return Target()
               ? (ItemHelper::GetItemCombatPower(*Target()) - PowerOf(OptionsOf(*Target())) + PowerOf(rolled)).Floor()
               : 0;
}

// Reads Target without a test, so it may be called only while a piece is chosen, as Show does.
void MagicPage::ShowOptions(ui::List<UIOptionGaugeSlot>& list, std::vector<MagicOption> options, bool addEffect) {
    const NetData::EquipmentData& item = *Target();
    auto ranges = ItemHelper::GetStatMinMaxsByValue(item.Tid, item.EnchantGrade, options);
    // Read before the call, because options is moved into the lambda there and its size could no
    // longer be relied on among the arguments.
    const int count = int(options.size());
    list.Fill(count,
              [options = std::move(options), ranges = std::move(ranges), addEffect](int at, UIOptionGaugeSlot& row) {
                  const auto* option = GetItemMagicEnchantGroupByTid(options[size_t(at)].id);
                  if (!option) return;
                  // The range found for this piece sets the full length of the bar, and the
                  // option's own MaxValue steps in if there is none. A value of -30 with a most of
                  // 120 fills a quarter; a most of 0 leaves the bar empty instead of dividing by
                  // it.
                  const float most =
                      size_t(at) < ranges.size() ? float(ranges[size_t(at)].maxStatValue) : float(option->MaxValue);
                  const std::string value = ItemHelper::GetStatPointTypeLocale(option->StatType, option->StatValue);
                  row.SetOptionSlot(ItemHelper::ConvertStatTypeToStatName(option->StatType),
                                    option->StatValue > 0 ? "+" + value : value,
                                    most > 0 ? std::abs(float(option->StatValue)) / most : 0, addEffect);
              });
}

void MagicPage::Show() {
    const NetData::EquipmentData* item = Target();
    ShowPair(pair);
    const std::vector<MagicOption> options = item ? OptionsOf(*item) : std::vector<MagicOption>();
    pair.gradeText.Set("");
    currentHeading.SetActive(item);
    currentList.SetActive(!options.empty());
    for (ui::Node* part : {(ui::Node*)&resultHeading, (ui::Node*)&resultList}) part->SetActive(item && !rolled.empty());
    selectText.SetActive(!item || !material);
    enchantText.SetActive(item && material && rolled.empty());
    if (item) {
        currentHeading.power.Init(uint64_t(PowerNow()), true, true);
        // The exchange clears hasChanged, so the effect comes with the first redraw after a
        // confirmation and not with later ones.
        if (!options.empty()) ShowOptions(currentList, options, std::exchange(hasChanged, false));
        if (!rolled.empty()) {
            ShowOptions(resultList, rolled, false);
            // The difference can fall below 0, and the unsigned cast would make a huge number of
            // that.
            resultHeading.power.Init(uint64_t(std::max<int64_t>(PowerThen(), 0)), true, true);
        }
    }

    const Item_InfoTable* scroll = GetItemInfoByTid(material);
    const auto* row = item && scroll ? ItemHelper::GetMagicEnchantRow(item->Tid, scroll->ItemGrade) : nullptr;
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&costGroup}) part->SetActive(row);
    for (ui::Node* part : {(ui::Node*)&countText, (ui::Node*)&countValue, (ui::Node*)&infoBtn})
        part->SetActive(row && rolled.empty());  // what was rolled needs their room
    if (row) {
        const auto& counts = row->MagicEnchantOptionCount;
        // Shows the first and last entry as the range: counts of 1, 2 and 3 become "1 ~ 3".
        countValue.Set(counts.empty() ? std::string() : Format("{0} ~ {1}", counts[0], counts[counts.size() - 1]));
        ShowPrice(costGroup, ItemHelper::GetMagicEnchantPrice(item->Tid, material), material);
    }
    ShowTryButton(enchantBtn, item && material);
    confirmBtn.SetActive(!rolled.empty());
    confirmBtn.SetInteractable(!window.IsTrying());
}

// ---- rolling and confirming

void MagicPage::OnRoll() {
    if (window.IsTrying()) return;
    // Set back because an earlier confirmation leaves it true, and Attempt would then confirm
    // instead of rolling.
    confirms = false;
    // Asks only when a better result would be given up, since the next roll replaces rolled: 1030
    // against 1000 asks, an equal power doesn't.
    if (rolled.empty() || PowerThen() <= PowerNow()) return window.Try(false);
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1350"), PopUpBtnStyle::YESNO, {&window, [this] { window.Try(false); }});
}

void MagicPage::OnConfirm() {
    if (window.IsTrying() || rolled.empty()) return;
    const auto confirm = [this] {
        // Set only once the player has agreed, so saying no to the question changes nothing.
        confirms = true;
        window.Try(false);
    };
    // The opposite case to OnRoll: here the question comes when the rolled options would make the
    // piece weaker.
    if (PowerThen() >= PowerNow()) return confirm();
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1353"), PopUpBtnStyle::YESNO, {&window, confirm});
}

bool MagicPage::MayTry() {
    Prune();
    if (!target) return Refuse(said::ChooseEquipment);
    // Stands before the tests for scroll and price, because confirming needs neither, only
    // something rolled.
    if (confirms) return !rolled.empty();
    if (!material) return Refuse(said::ChooseEquipmentAndScroll);
    return CanPay(ItemHelper::GetMagicEnchantPrice(Target()->Tid, material));
}

void MagicPage::Take(const projectvosk_messages::ResMagicEnchantEquip& answer) {
    // Replaces what was rolled before. Options without a row in the tables are left out, as there
    // would be no name or value to draw for them.
    rolled.clear();
    for (const auto& option : answer.MagicOptions)
        if (GetItemMagicEnchantGroupByTid(option->MagicOptionId))
            rolled.push_back({option->MagicOptionId, option->MagicOptionValue});
}

// After a lost answer: the server keeps what was rolled, and paid, until it is confirmed.
platform::Task<void> MagicPage::AskWhatWaits() {
    constexpr uint32_t kNoScroll = 0;
    rolled.clear();
    for (;;) {
        const auto reply = co_await MClient::ReqMagicEnchant(target, kNoScroll).Soon();
        if (reply) Take(*reply);
        // An answer or an error settles it. With neither, this answer was lost as well and the
        // question is sent again.
        if (reply || reply.error) co_return;
    }
}

platform::Task<bool> MagicPage::Attempt() {
    if (confirms) {
        const auto reply = co_await MClient::ReqMagicEnchantConfirm(target).Soon();
        // Neither answer nor error leaves open whether the confirmation arrived. If options still
        // wait, it didn't, and they stay on the page for another try. If none wait, it is treated
        // as done below.
        if (!reply && !reply.error) {
            co_await AskWhatWaits();
            if (!rolled.empty()) co_return false;
        } else if (!reply) {
            co_return false;
        }
        ui::PlaySound(50232);
        rolled.clear();
        hasChanged = true;
        co_return true;
    }
    const auto reply = co_await MClient::ReqMagicEnchant(target, material).Soon();
    if (!reply && !reply.error) {
        co_await AskWhatWaits();
        // If options came back, the roll had gone through and only its answer was lost.
        co_return !rolled.empty();
    }
    if (!reply) co_return false;
    // Played before Take fills rolled, so that a redraw in the meantime can't show the new options
    // early.
    co_await Play(kRoll, Outcome::Success, pair.equipSlot);
    Take(*reply);
    co_return true;
}
