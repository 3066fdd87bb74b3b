/*
 * Shows the guild's skills by tier with the details of the chosen one, and runs the two dialogs
 * that raise a skill's step or start its effect. The page keeps only the chosen group and passes
 * it to a dialog as it opens; levels, costs and remaining time are read again from GuildSkills and
 * the storage at each refresh. The enchant panel supplies MayTry and Attempt to its base class,
 * and while a run is busy its listeners leave the redrawing to Attempt. The activation popup sends
 * its request and closes without waiting for the answer.
 */
#include "features/guild/skills/SkillPage.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildStorage.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Guild.h"
#include "client/time/ServerTime.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/storage/GuildSales.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"
#include "rules/texts/TimeTexts.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Skills.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;
using May = GuildAuthorityType;
using platform::Format;

static PanelFactory<UIGuildSkillEnchantPanel> enchantFactory;
static PanelFactory<UIGuild_SkillActivatePopup> activateFactory;

static const ui::LayoutFile buttonLayout{"GuildSkillButton", R"(
    size   102x104
    fill   0,0     pressBtn~plate
    fill   0,0     selectFrame~selected
    top    0,6     skillIcon@46
    top    0,54    nameText~text.muted.centre 98x22
    top    0,78    stateText~text.muted.centre 98x20
)"};
static const ui::LayoutFile tierLayout{"GuildSkillTier", R"(
    size   540x112
    left   6,-28   tierText~text.name 106x26
    left   6,10    needText~text.caption 108x44
    left   116,0   row 4 skills:0~none 102x104 skills:1~none 102x104 skills:2~none 102x104 skills:3~none 102x104
)"};

// Takes null and returns null, so the result of Now or Next can be passed in unchecked.
static const Skill_InfoTable* SkillOf(const Guild_SkillTable* step) {
    return step ? GetSkillInfoByTid(step->GuildSkill) : nullptr;
}
// The level is added only above 1: level 1 gives the bare name, level 3 gives the name with +3.
// Without a skill row the name is empty.
static std::string NameOf(uint32_t group) {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    const Skill_InfoTable* skill = SkillOf(now);
    if (!skill) return {};
    return Format(skill->SkillLevel > 1 ? "{0} +{1}" : "{0}", GetLocaleByTid(skill->SkillName),
                  uint32_t(skill->SkillLevel));
}

// The level of the group's last step, which bounds the levels offered in the enchant panel; 0 if
// there is no such skill.
static uint32_t LastLevel(uint32_t group) {
    const Skill_InfoTable* skill = SkillOf(GetGuildSkillByGroupAndStep(group, GetGuildSkillMaxStepByGroup(group)));
    return skill ? uint32_t(skill->SkillLevel) : 0;
}

// The amounts owned are read from the guild's storage at this moment, so the list has to be filled
// again after the storage changes.
template <class Costs>
static void ShowCosts(ui::List<GuildCost>& list, const Costs& items, const Costs& counts) {
    std::vector<UISimpleCostGroup::Record_SimpleCostGroup> prices;
    for (size_t i = 0; i < items.size(); ++i)
        prices.push_back({.costItemTid = items[i],
                          .cost = counts.Get(i),
                          .haveCnt = NetData::GetGuildStorageStackableItemCnt(items[i]),
                          .needHaveCnt = true});
    // Counted before the call below: arguments are evaluated in no fixed order, and the move into
    // the callback could empty the vector first.
    const int count = int(prices.size());
    list.Fill(count, [prices = std::move(prices)](int at, GuildCost& cost) { cost.Init(prices[size_t(at)]); });
}

// A tile with a price opens the item with the priced amount, one without a price with the amount
// owned. A tile without an item does nothing.
void GuildCost::Explain() {
    const auto& [tid, cost, owned, needsOwned] = Data();
    if (!tid) return;
    ui::PlaySound(ui::Sound::Item);
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(tid, cost ? cost : owned)});
}

// ---- the page

void GuildSkillButton::Show(uint32_t group, bool isSelected) {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    const Skill_InfoTable* skill = SkillOf(now);
    // A place without a skill is hidden here, which is how a tier with fewer than four skills gets
    // its gaps.
    SetActive(skill);
    if (!skill) return;
    icon.InitSlot(now->GuildSkill, {.withGrade = true, .withLevel = true});
    icon.SetCatchesPointer(false);  // a press on it is one on the tile
    nameText.Set(GetLocaleByTid(skill->SkillName));
    stateText.SetActive(GuildSkills::EndOf(group));
    stateText.SetText(GetLocaleByTid("GuildUI_Works"));
    stateText.OnColorChanger(2);
    selectFrame.SetActive(isSelected);
    // Both badge types are tied to this one group, so a tile is marked only for its own skill.
    UIMgr::CreateReddotObject(&pressBtn, {Dots::GuildSkillActivate, Dots::GuildSkillEnchant}, {group});
}

// The handlers read the chosen group when pressed, not when they are set, so setting them once is
// enough for later choices.
GuildSkillPage::GuildSkillPage(Node* parent, const char* name) : View(parent, name) {
    activateBtn.SetRole(ui::Role::Primary);
    enchantBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIGuildSkillEnchantPanel>(selected); });
    activateBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIGuild_SkillActivatePopup>(selected); });
}

// With the choice back at 0, the next Refresh falls back to the first skill of the list.
void GuildSkillPage::Leave() {
    selected = 0;
    LookedAt(Dots::GuildSkillEnchant);
    LookedAt(Dots::GuildSkillActivate);
}

static size_t CountWorking() {
    return size_t(std::ranges::count_if(GetGuildSkillDefaultDataAll(),
                                        [](const auto* first) { return GuildSkills::EndOf(first->Group); }));
}
// A skill that runs out lowers the count, and only then is the page drawn again. Refresh stores
// the new count, so one change leads to one redraw.
void GuildSkillPage::FollowTime() {
    if (CountWorking() != working) Refresh();
}

void GuildSkillPage::Refresh() {
    working = CountWorking();
    const uint32_t points = UIGuildManager::MyGuildPoint();
    pointText.Set(Format("{0:N0}", points));
    const auto order = GetGuildSkillTierList();
    // An existing choice is kept; only an empty one is replaced by the first default row's group.
    if (const auto steps = GetGuildSkillDefaultDataAll(); !selected && !steps.empty()) selected = steps[0]->Group;
    const int count = int(order.size());
    tiers.SetScrollItems(
        count,
        [this, order, points](int at, GuildSkillTier& tier) {
            const auto skills = GetGuildSkillInfosByTier(order[size_t(at)]);
            // The points needed are read from the tier's first skill and shown for the whole tier.
            // A tier that needs 0 points shows no such text.
            const uint32_t need = skills.empty() ? 0 : skills[0]->OpenSkillGuildPoint;
            tier.tierText.Set(GetLocaleFormatByTid("CommonUI_0222", at + 1));
            tier.needText.SetActive(need);
            tier.needText.SetText(Format("{0}\n{1}", GetLocaleByTid("GuildUI_017"),
                                         GetLocaleFormatByTid("CommonUI_1367", Format("{0:N0}", need))));
            tier.needText.OnColorChanger(points < need ? 1 : 0);
            // Goes over all four places and not just the tier's skills, so a tile left from an
            // earlier drawing is hidden as well.
            for (int place = 0; place < GuildSkillTier::kMost; ++place) {
                GuildSkillButton& button = tier.skills[place];
                // Places past the tier's last skill get group 0: with two skills in the tier,
                // places 2 and 3 do.
                const uint32_t group = size_t(place) < skills.size() ? skills[size_t(place)]->GuildSkillGoup : 0;
                button.Show(group, group == selected);
                // The handler is set anew at each drawing, because the same tile may now stand for
                // another group.
                button.pressBtn.OnClick(ui::Sound::Tab, [this, group] {
                    selected = group;
                    Refresh();
                });
            }
        },
        false);
    ShowChosen();
}

// Fills the section for the chosen skill, or hides it if the choice has no skill row. Refresh
// calls this last, after it has settled the choice.
void GuildSkillPage::ShowChosen() {
    const Guild_SkillTable* now = GuildSkills::Now(selected);
    const Skill_InfoTable* skill = SkillOf(now);
    chosen.SetActive(skill);
    if (!skill) return;
    // The config row names the items that skills are paid with. Places whose item is 0 are hidden.
    const ConfigTable* row = GetConfigByTid(config::GuildSkillCostItems);
    const auto items = row ? row->ConfigValue_1 : gamedata::List<int32_t>();
    for (int at = 0; at < kMostStock; ++at) {
        const uint32_t item = uint32_t(items.Get(size_t(at)));
        stock[at].SetActive(item);
        stock[at].InitHave(item, NetData::GetGuildStorageStackableItemCnt(item));
    }
    skillIcon.InitSlot(now->GuildSkill, {.withLevel = true});
    nameText.SetText(NameOf(selected));
    nameText.OnColorChangerByGrade(skill->SkillGrade);
    typeText.Set(GetLocaleBySkillType(skill->SkillType));
    // The table holds milliseconds. Dividing by a floating-point number keeps fractions: 1500
    // becomes 1.5 seconds.
    durationText.Set(StringHelper::GetSkillDurationTimeText(now->GuildSkillDurationTime / 1000., true));
    words.Fill(2, [skill](int at, UISimpleTextGroup& line) {
        if (!at) return line.Init(GetLocaleByTid("CommonUI_1382"), GetLocaleByTid(skill->SkillDes));
        line.Init(GetLocaleByTid("CommonUI_1383"),
                  platform::Trimmed(StringHelper::GetSkillAbilityValueDescText(
                      SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill->TID))));
    });
    const int64_t end = GuildSkills::EndOf(selected);
    restInfo.SetActive(end);
    restText.SetActive(end);
    // The remaining time and the price exclude each other: a skill that works shows its rest, any
    // other what starting it costs.
    costInfo.SetActive(!end);
    cost.SetActive(!end);
    // The countdown must be stopped when the skill doesn't work, or one begun for a skill chosen
    // earlier would go on writing its time.
    if (end)
        rest.Run(ServerTime::Now(), ServerTime::ToDatatime(end));
    else
        rest.Stop();
    // Only the first cost is shown here; the popup lists all of them.
    const uint32_t item = now->ActiveCostID.Get(0);
    cost.Init({.costItemTid = item,
               .cost = now->ActiveCostCnt.Get(0),
               .haveCnt = NetData::GetGuildStorageStackableItemCnt(item)});
    const bool isOpen = GuildSkills::IsOpen(selected);
    // The button leaves out whether the storage can pay, so the panel can be opened to see the
    // costs. The panel itself checks that through CanEnchant.
    enchantBtn.SetInteractable(isOpen && GuildSkills::Next(selected) &&
                               UIGuildManager::GetAuthority(May::GuildSkillEnchant));
    // Payment is left out here too; the popup's own button asks CanActive.
    activateBtn.SetInteractable(isOpen && !end && UIGuildManager::GetAuthority(May::GuildSkillActive));
    UIMgr::CreateReddotObject(&enchantBtn, {Dots::GuildSkillEnchant}, {selected});
    UIMgr::CreateReddotObject(&activateBtn, {Dots::GuildSkillActivate}, {selected});
}

// ---- the next step

static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50901, 1.5}, {Outcome::Failure, Shake, 50902, 1.5}};

// Sets up the buttons once. A single press makes one attempt, autoBtn goes on until the goal, and
// stopBtn ends such a run.
void UIGuildSkillEnchantPanel::AwakeInit() {
    EnhancePanel::AwakeInit();
    enchantBtn.OnClick(ui::Sound::Press, [this] { Enhance(false); });
    autoBtn.OnClick(ui::Sound::Press, [this] {
        const Skill_InfoTable* skill = SkillOf(GuildSkills::Now(group));
        if (!skill || IsBusy()) return;
        // The goal is at least one level above the present one. At level 3 a target of 7 gives
        // goal 7 and a repeated run; no target gives goal 4 and a single attempt.
        goal = std::max(target, uint32_t(skill->SkillLevel) + 1);
        Enhance(target > skill->SkillLevel);  // without a level there is nothing to go on for
    });
    stopBtn.OnClick(ui::Sound::Press, [this] {
        EnhanceNoMore();
        ShowButtons();
    });
    // Changes during a run are skipped, since the attempt itself changes the storage and Attempt
    // refreshes the panel after showing the outcome.
    Listen(NetData::GuildStorageChangeEvent, [this] {
        if (!IsBusy()) RefreshLater();
    });
    // Losing the guild is handled even during a run: the batch is stopped before the panel closes.
    // Other changes wait as those of the storage do.
    Listen(NetData::GuildChangeEvent, [this] {
        if (!UIGuildManager::IsGuildSpecified()) {
            StopBatch();
            Close();
        } else if (!IsBusy()) {
            RefreshLater();
        }
    });
}

// Clears the target and the last result, which would otherwise carry over from the skill shown
// before.
void UIGuildSkillEnchantPanel::LateInit(uint32_t of) {
    group = of;
    target = 0;
    resultText.SetActive(false);
}

void UIGuildSkillEnchantPanel::Refresh() {
    const Guild_SkillTable *now = GuildSkills::Now(group), *next = GuildSkills::Next(group);
    const Skill_InfoTable *skill = SkillOf(now), *then = SkillOf(next);
    // Without a row for the present step there is nothing to show or raise.
    if (!skill) return Close();
    skillIcon.InitSlot(now->GuildSkill, {.withLevel = true});
    nameText.SetText(GetLocaleByTid(skill->SkillName));
    nameText.OnColorChangerByGrade(skill->SkillGrade);
    const uint32_t level = skill->SkillLevel;
    // Gives for example "+3 > +4", and "+5 > -" at the last step.
    levelText.Set(then ? Format("+{0} > +{1}", level, uint32_t(then->SkillLevel)) : Format("+{0} > -", level));
    ShowEffects(skill->TID, then ? uint32_t(then->TID) : 0);
    // While a run is busy the target stays as it is, and the selection is set back to it, which
    // undoes the press.
    levels.Init(level, LastLevel(group), [this](uint32_t to) {
        if (!IsBusy()) target = to;
        levels.SetSelect(target);
    });
    // A target already reached is no longer shown as selected: at level 5 a target of 5 becomes 0,
    // one of 7 stays.
    levels.SetSelect(target > level ? target : 0);
    costs.SetActive(next);
    if (next) ShowCosts(costs, now->EnchantCostID, now->EnchantCostCnt);
    ShowButtons();
}

// Shows for each ability of the next step what the skill has now and what it gains. A stat that
// goes from 100 to 120 shows 100 and a gain of 20.
void UIGuildSkillEnchantPanel::ShowEffects(uint32_t now, uint32_t next) {
    const auto optionsOf = [](uint32_t skill) {
        return SkillTableHelper::GetAbilityOptionTableList(SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill));
    };
    // At the last step both lists are the same, so each line shows its value without a gain.
    const auto before = optionsOf(now), after = next ? optionsOf(next) : before;
    effects.Fill(int(after.size()), [=](int at, UINameValuePairSlot& line) {
        const auto [stat, value] = std::pair(after[size_t(at)]->StatType, after[size_t(at)]->FixValue.Get(0));
        // Options are matched by stat and not by position, since the next step may list others. A
        // stat the present step lacks starts from zero, so its whole value is the gain.
        const auto known = std::ranges::find_if(before, [&](const auto* option) { return option->StatType == stat; });
        const auto owned = known == before.end() ? decltype(value)() : (*known)->FixValue.Get(0);
        line.SetData(
            ItemHelper::ConvertStatTypeToStatName(stat), ItemHelper::GetStatPointTypeLocale(stat, owned),
            value == owned ? std::string() : Format("+{0}", ItemHelper::GetStatPointTypeLocale(stat, value - owned)));
    });
}

// autoBtn and stopBtn take turns: the second is seen only during a repeated run. The two enchant
// buttons are locked while an attempt is under way or CanEnchant says no.
void UIGuildSkillEnchantPanel::ShowButtons() {
    const bool mayGrow = GuildSkills::CanEnchant(group) && !IsBusy();
    enchantBtn.SetInteractable(mayGrow);
    autoBtn.SetInteractable(mayGrow);
    autoBtn.SetActive(!Repeats());
    stopBtn.SetActive(Repeats());
}

// Decides whether an attempt may start, and tells the player why not where that isn't plain
// already.
bool UIGuildSkillEnchantPanel::MayTry() {
    const Skill_InfoTable* skill = SkillOf(GuildSkills::Now(group));
    // The goal counts only for a repeated run, which ends here without a message once the level is
    // reached.
    if (Repeats() && skill && skill->SkillLevel >= goal) return false;
    if (GuildSkills::CanEnchant(group)) return true;
    // A repeated run that arrives at the last step ends silently. Otherwise the message depends on
    // whether there is still a next step that can't be raised now, or none at all.
    if (!Repeats() || GuildSkills::Next(group))
        UIMgr::Refuse(GuildSkills::Next(group) ? "CommonUI_1711" : "CommonUI_1712");
    return false;
}

// Makes one attempt. True means that it was carried out, even if the skill didn't grow; false
// means that there was no good reply or no row to compare with.
platform::Task<bool> UIGuildSkillEnchantPanel::Attempt() {
    // Taken before the request, because afterwards Now gives the row of the new step.
    const Guild_SkillTable* before = GuildSkills::Now(group);
    ShowButtons();
    const auto reply = co_await MClient::OnReqGuildSkillEnchant(group).Soon();
    GuildSales::OrAskAnew(reply);
    if (!reply || !before) co_return false;
    const Guild_SkillTable* after = GuildSkills::Now(group);
    // The outcome is read from the step and not from the reply: 4 to 5 is a success, 4 to 4 a
    // failure.
    const bool hasGrown = after && after->Step > before->Step;
    co_await Play(kStagings, hasGrown ? Outcome::Success : Outcome::Failure, skillIcon);
    resultText.SetActive(true);
    resultText.SetText(GetLocaleByTid(hasGrown ? "GuildSysMsg_021" : "GuildSysMsg_022"));
    resultText.OnColorChanger(hasGrown ? 2 : 1);
    // Needed here because the listeners skip changes while the panel is busy.
    Refresh();
    // Keeps the result in view for a second before a repeated run goes on.
    if (Repeats()) co_await platform::Seconds(1);
    co_return true;
}

// ---- its time

void UIGuild_SkillActivatePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    questionText.Set(GetLocaleByTid("GuildUI_054"));
    okBtn.OnClick(ui::Sound::Press, [this] {
        // The reply is bound to GameCoreManager and not to this popup, which closes on the next
        // line.
        MClient::OnReqGuildSkillActivate(group, {GameCoreManager::instance(), GuildSales::OrAskAnew});
        Close();
    });
    // Both events matter: the first can change the rights, points or time of the skill, the second
    // whether it can be paid.
    RefreshOn(NetData::GuildChangeEvent, NetData::GuildStorageChangeEvent);
}
void UIGuild_SkillActivatePopup::LateInit(uint32_t of) { group = of; }
// Closes by itself when the guild or the skill's row is gone; otherwise okBtn follows CanActive at
// every refresh.
void UIGuild_SkillActivatePopup::Refresh() {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    if (!now || !UIGuildManager::IsGuildSpecified()) return Close();
    titleText.Set(NameOf(group));
    // The skill's id is copied into the handler, so a later press doesn't depend on the row looked
    // up here.
    skillIcon.InitSlot(now->GuildSkill, {.withLevel = true}, [skill = uint32_t(now->GuildSkill)] {
        ui::PlaySound(ui::Sound::Item);
        UIMgr::OpenPanel<UISkillDetailedInfoPanel>(skill);
    });
    ShowCosts(costs, now->ActiveCostID, now->ActiveCostCnt);
    okBtn.SetInteractable(GuildSkills::CanActive(group));
}
