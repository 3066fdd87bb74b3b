/*
 * Raises a weapon's attribute with a stone, or swaps the attribute for another with a change item;
 * the chosen material decides which, through IsChange. NextType, NextGrade and IsAtMost answer for
 * the mode in force, and Show draws from them. MayTry checks and Attempt makes a single try, also
 * within a series. Two fields steer this: picked is the attribute wanted from a change, goal the
 * grade at which a series stops. Both return to 0 when the pair changes.
 */
#include "features/enhancement/equipment/AttributePage.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/results/EnchantResults.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/EquipEnchant.h"
#include "startup/core/Popup.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Attempted.h"

using namespace GameCoreGroupLowData;
using ItemHelper::AttributeItem;
using projectvosk_enum::eAttributeType;
using projectvosk_enum::eItemType;

// Attributes are numbered from 1 to this; 0 stands for none.
static constexpr uint32_t kTypes = 7;
static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50222, 0.9},
                                        {Outcome::Great, Shine, 50221, 0.9},  // another attribute
                                        {Outcome::Failure, Shake, 50223, 0.9}};

static uint32_t TypeOf(const NetData::EquipmentData& item) { return uint32_t(eAttributeType(item.AttributeType)); }
// An attribute without a table row gets an empty name, and ShowPicks leaves such attributes out.
static std::string_view NameOf(uint32_t type) {
    const auto rows = GetItemAttributeInfoByAttributeType(type);
    return rows.empty() ? std::string_view() : GetLocaleByTid(rows[0]->AttributeName);
}

AttributePage::AttributePage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : EnchantPage(window, name, titleKey) {
    for (ui::Node* part : {(ui::Node*)&cautionText, (ui::Node*)&costText, (ui::Node*)&enchantBtn})
        part->SetRole(ui::Role::Foot);
    enchantBtn.OnClick([this] { this->window.Try(false); });
    autoEnchantBtn.OnClick([this] {
        // The cast drops the bool from Refuse, so that the handler returns nothing on either path.
        if (!goal) return void(Refuse(said::ChooseTarget));
        this->window.Try(true);
    });
    autoStopBtn.OnClick([this] { this->window.StopTrying(); });
    pickList.OnSelect([this](int at) {
        // Positions in the list match positions in picks, because ShowPicks fills the names and
        // the numbers side by side.
        picked = picks[size_t(at)];
        Show();
    });
    ui::MarkForTutorial(*this, {.tag = "EquipEnchantPanelNewElementEnchantGroup_info"});
    ui::MarkForTutorial(enchantBtn, {.button = "EquipEnchantAttr_Btn_Enchant",
                                     .tag = "EquipEnchantPanelNewElementEnchantGroup_Btn_Enchant"});
}

bool AttributePage::IsChange() const { return ItemHelper::AttributeItemOf(material) == AttributeItem::Change; }

// ---- what fits

bool AttributePage::Offers(const NetData::EquipmentData& item) const {
    const Item_InfoTable* row = GetItemInfoByTid(item.Tid);
    const bool isWeapon = row && row->ItemType == eItemType::ItemType_Weapon;
    // A change item narrows the offer to weapons that already have an attribute, as there is
    // nothing to swap on the others.
    return isWeapon && (!IsChange() || TypeOf(item));
}
bool AttributePage::OffersMaterial(uint32_t itemTid) const {
    const NetData::EquipmentData* item = Target();
    const AttributeItem kind = ItemHelper::AttributeItemOf(itemTid);
    // The same rule from the material's side: a change item fits only a weapon with an attribute
    // grade above 0, or any while no weapon is chosen.
    return kind == AttributeItem::Stone || (kind == AttributeItem::Change && (!item || item->AttributeEnchantGrade));
}
bool AttributePage::Toggle(const InvenSlotData& thing) {
    picked = goal = 0;  // for another pair it would mean something else
    return EnchantPage::Toggle(thing);
}
void AttributePage::Clear() {
    EnchantPage::Clear();
    picked = goal = 0;
}

// ---- what it would make

uint32_t AttributePage::NextType(const NetData::EquipmentData& item) const {
    return IsChange() ? picked : ItemHelper::AttributeOfStone(material);
}
uint32_t AttributePage::NextGrade(const NetData::EquipmentData& item) const {
    // A change keeps the grade, so 3 stays 3. A stone aims one above what AttributeGradeFor gives
    // for this weapon and stone, so 3 becomes 4.
    return IsChange() ? uint32_t(item.AttributeEnchantGrade) : ItemHelper::AttributeGradeFor(item, material) + 1;
}
bool AttributePage::IsAtMost(const NetData::EquipmentData& item) const {
    // A change never counts as being at the most, because it doesn't raise the grade.
    return !IsChange() && ItemHelper::AttributeGradeFor(item, material) >= ItemHelper::GetMostAttributeGrade();
}

void AttributePage::Show() {
    const NetData::EquipmentData* item = Target();
    ShowPair(pair);
    pair.gradeText.Set("");
    // Tested ahead of every use of *item in the conditions below, since item is null without a
    // target.
    const bool isPair = item && material;
    for (ui::Node* part : {(ui::Node*)&combatPower, (ui::Node*)&attributeText, (ui::Node*)&changeText})
        part->SetActive(item);
    for (ui::Node* part : {(ui::Node*)&materialSlot, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(isPair);
    pickText.SetActive(isPair && IsChange());
    pickList.SetActive(isPair && IsChange());
    targets.SetActive(isPair && !IsChange() && !IsAtMost(*item));
    cautionText.SetActive(isPair && IsAtMost(*item));
    cautionText.Set(GetLocaleByTid("CommonUI_0458"));
    cautionText.OnColorChanger(2);
    noticeText.SetActive(!item);
    if (item) {
        combatPower.Init(uint64_t(ItemHelper::GetItemCombatPower(*item).Floor()), true, true);
        // Has to come before the text below: it may correct picked, which NextType reads for a
        // change.
        if (isPair && IsChange()) ShowPicks(*item);
        const std::string now = AttributeText(TypeOf(*item), item->AttributeEnchantGrade);
        changeText.Set(isPair && !IsAtMost(*item)
                           ? platform::Format("{0} > {1}", now, AttributeText(NextType(*item), NextGrade(*item)))
                           : now);
    }
    if (isPair) {
        ShowGoals(targets, ItemHelper::AttributeGradeFor(*item, material), ItemHelper::GetMostAttributeGrade());
        const Price price = ItemHelper::GetAttributePrice(*item, material);
        ShowPrice(costGroup, price, material);
        // The first entry of the price is taken as the amount needed of the material itself; an
        // empty price shows a need of 0.
        materialSlot.SetItemInfoByTid(material, NetData::GetStackableItemCount(material),
                                      price.empty() ? 0 : price[0].count);
    }
    const bool isPossible = isPair && !window.IsTrying() && !IsAtMost(*item);
    ShowTryButton(enchantBtn, isPossible);
    // A series climbs towards a grade, so it is open to stones only.
    autoEnchantBtn.SetInteractable(isPossible && !IsChange());
    autoEnchantBtn.SetActive(!window.TriesAgain());
    autoStopBtn.SetActive(window.TriesAgain());
}

void AttributePage::ShowPicks(const NetData::EquipmentData& item) {
    picks.clear();
    std::vector<std::string> names;
    for (uint32_t type = 1; type <= kTypes; ++type)
        if (type != TypeOf(item) && !NameOf(type).empty()) {
            picks.push_back(type);
            names.emplace_back(NameOf(type));
        }
    // Falls back to the first entry when the pick isn't on offer. For a weapon of attribute 3 with
    // all seven named, picks holds 1, 2, 4, 5, 6 and 7, and a picked of 0 or 3 becomes 1.
    if (!std::ranges::count(picks, picked)) picked = picks.empty() ? 0 : picks[0];
    // An open list keeps its names, so that a refresh doesn't change it under the player's hand.
    if (!pickList.IsOpen()) pickList.SetNames(std::move(names));
    // With no picks at all, the search ends at the beginning and gives position 0.
    pickList.SelectSilent(int(std::ranges::find(picks, picked) - picks.begin()));
}

// ---- attempts

bool AttributePage::MayTry() {
    Prune();
    const NetData::EquipmentData* item = Target();
    if (!item) return Refuse(said::ChooseEquipment);
    // In the middle of a series, a missing material means it has run out, so the player is shown
    // where to get more. Outside a series the text below asks for one.
    if (!material && window.TriesAgain()) return ports::ShowGetItemContentsLinkPanel(ranOut), false;
    if (!material) return Refuse("CommonUI_1361");
    if (IsAtMost(*item)) return Refuse("CommonUI_0458");
    // Ends a series without any message once the goal is reached: with a goal of 5, a weapon at 4
    // goes on and one at 5 stops.
    if (window.TriesAgain() && goal && ItemHelper::AttributeGradeFor(*item, material) >= goal) return false;
    return CanPay(ItemHelper::GetAttributePrice(*item, material));
}

platform::Task<bool> AttributePage::AskBeforeReplacing(const NetData::EquipmentData& item) {
    // Only a stone of another attribute raises the question. A weapon without an attribute, a
    // stone of the same one and a change item all go ahead unasked.
    const bool isOther = !IsChange() && TypeOf(item) && TypeOf(item) != ItemHelper::AttributeOfStone(material);
    co_return !isOther || co_await AskPlayer(GetLocaleByTid("EquipAttributeText_0002"));
}

platform::Task<bool> AttributePage::Attempt() {
    // Kept in a local, as the chosen target can change while the coroutine waits.
    const uint64_t gsn = target;
    // The target is looked up again after the question, since the weapon may be gone by the time
    // the player answers.
    if (!co_await AskBeforeReplacing(*Target()) || !Target()) co_return false;
    AttributeChange change{.typeBefore = TypeOf(*Target()), .gradeBefore = Target()->AttributeEnchantGrade};
    const uint32_t with = material;
    const Attempted isMade(with);
    const bool isAnswered = IsChange()
                                ? isMade(co_await MClient::ReqAttributeChange(gsn, with, eAttributeType(picked)).Soon())
                                : isMade(co_await MClient::ReqAttributeEnchant(gsn, with).Soon());
    // Fetched anew after the reply; a pointer from before the wait might no longer hold.
    const NetData::EquipmentData* item = NetData::GetEquipmentInfo(gsn);
    constexpr double kPause = 0.3;
    if (!isAnswered || !item) {  // a series goes on all the same
        co_await platform::Seconds(kPause);
        co_return true;
    }
    change.type = TypeOf(*item);
    change.grade = item->AttributeEnchantGrade;
    const bool isOther = change.type != change.typeBefore;
    // Replacing an attribute and gaining the first one have different titles: going from 5 to 2
    // takes the first key, from 0 to 2 the second.
    change.titleKey = isOther && change.typeBefore ? "CommonUI_0679" : "CommonUI_0677";
    // The attribute is compared before the grade, so a new attribute counts as Great even if the
    // grade didn't rise.
    const Outcome outcome = isOther                             ? Outcome::Great
                            : change.grade > change.gradeBefore ? Outcome::Success
                                                                : Outcome::Failure;
    if (isOther) UIMgr::OpenPanel<UIElementResultPanel>(change);
    if (outcome == Outcome::Failure) Refuse("CommonUI_0678");
    if (outcome == Outcome::Success) UIMgr::Say("CommonUI_0677");
    co_await Play(kStagings, outcome, pair.equipSlot);
    co_await platform::Seconds(kPause);
    co_return true;
}

void AttributePage::Ended() {
    picked = 0;
    const NetData::EquipmentData* item = Target();
    // Once the goal is reached, the next grade is proposed: a goal of 4 on a weapon now at 4
    // becomes 5. At the highest grade it stays, and a goal that wasn't met is kept for another
    // series.
    if (item && goal && goal == item->AttributeEnchantGrade && goal < ItemHelper::GetMostAttributeGrade()) ++goal;
}
