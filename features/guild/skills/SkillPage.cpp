#include "features/guild/skills/SkillPage.h"

#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildStorage.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Guild.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/TimeTexts.h"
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

static const ui::LayoutFile rowLayout{"GuildSkillRow", R"(
    size   540x64
    fill   0,0     pressBtn~plate
    fill   0,0     selectFrame~selected
    left   10,0    skillIcon@46
    left   68,-12  nameText~text.name 280x24
    left   68,13   needText~text.caption 280x20
    right  14,0    stateText~text.value 160x24
)"};

static const Skill_InfoTable* SkillOf(const Guild_SkillTable* step) {
    return step ? GetSkillInfoByTid(step->GuildSkill) : nullptr;
}
static std::string NameOf(uint32_t group) {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    const Skill_InfoTable* skill = SkillOf(now);
    return skill ? Format("{0} +{1}", GetLocaleByTid(skill->SkillName), now->Step) : std::string();
}

template <class Costs>
static void ShowCosts(ui::List<UISimpleCostGroup>& list, const Costs& items, const Costs& counts) {
    std::vector<UISimpleCostGroup::Record_SimpleCostGroup> prices;
    for (size_t i = 0; i < items.size(); ++i)
        prices.push_back({.costItemTid = items[i],
                          .cost = counts.Get(i),
                          .haveCnt = NetData::GetGuildStorageStackableItemCnt(items[i]),
                          .needHaveCnt = true});
    const int count = int(prices.size());
    list.Fill(count, [prices = std::move(prices)](int at, UISimpleCostGroup& cost) { cost.Init(prices[size_t(at)]); });
}

// ---- the page

void GuildSkillRow::Show(uint32_t group, bool isSelected) {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    const Guild_SkillInfoTable* row = GetGuildSkillInfoByGuildSkillGroup(group);
    if (!now || !row) return;
    icon.InitSlot(now->GuildSkill, {.withGrade = true, .withLevel = true});
    nameText.Set(NameOf(group));
    needText.SetActive(!GuildSkills::IsOpen(group));
    needText.Set(GetLocaleFormatByTid("CommonUI_1367", Format("{0:N0}", row->OpenSkillGuildPoint)));
    stateText.SetActive(GuildSkills::EndOf(group));
    stateText.SetKey("GuildUI_Works");
    selectFrame.SetActive(isSelected);
    UIMgr::CreateReddotObject(&pressBtn, {Dots::GuildSkillActivate, Dots::GuildSkillEnchant}, {group});
}

GuildSkillPage::GuildSkillPage(Node* parent, const char* name) : View(parent, name) {
    activateBtn.SetRole(ui::Role::Primary);
    enchantBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIGuildSkillEnchantPanel>(selected); });
    activateBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIGuild_SkillActivatePopup>(selected); });
}

void GuildSkillPage::Refresh() {
    pointText.Set(Format("{0:N0}", UIGuildManager::MyGuildPoint()));
    std::vector<uint32_t> groups;
    for (const uint8_t tier : GetGuildSkillTierList())
        for (const Guild_SkillInfoTable* row : GetGuildSkillInfosByTier(tier)) groups.push_back(row->GuildSkillGoup);
    if (!selected && !groups.empty()) selected = groups[0];
    const int count = int(groups.size());
    skills.SetScrollItems(
        count,
        [this, groups = std::move(groups)](int at, GuildSkillRow& row) {
            const uint32_t group = groups[size_t(at)];
            row.Show(group, group == selected);
            row.pressBtn.OnClick(ui::Sound::Tab, [this, group] {
                selected = group;
                Refresh();
            });
        },
        false);
    ShowChosen();
}

void GuildSkillPage::ShowChosen() {
    const Guild_SkillTable* now = GuildSkills::Now(selected);
    const Skill_InfoTable* skill = SkillOf(now);
    chosen.SetActive(skill);
    if (!skill) return;
    skillIcon.InitSlot(now->GuildSkill, {.withLevel = true});
    nameText.SetText(NameOf(selected));
    nameText.OnColorChangerByGrade(skill->SkillGrade);
    typeText.Set(GetLocaleByTid(skill->SkillDes));
    durationText.Set(StringHelper::GetSkillDurationTimeText(now->GuildSkillDurationTime / 1000., true));
    const int64_t end = GuildSkills::EndOf(selected);
    restInfo.SetActive(end);
    restText.SetActive(end);
    costInfo.SetActive(!end);
    cost.SetActive(!end);
    if (end)
        rest.Run(ServerTime::Now(), ServerTime::ToDatatime(end));
    else
        rest.Stop();
    const uint32_t item = now->ActiveCostID.Get(0);
    cost.Init({.costItemTid = item,
               .cost = now->ActiveCostCnt.Get(0),
               .haveCnt = NetData::GetGuildStorageStackableItemCnt(item)});
    const bool isOpen = GuildSkills::IsOpen(selected);
    enchantBtn.SetInteractable(isOpen && GuildSkills::Next(selected) &&
                               UIGuildManager::GetAuthority(May::GuildSkillEnchant));
    activateBtn.SetInteractable(isOpen && !end && UIGuildManager::GetAuthority(May::GuildSkillActive));
    UIMgr::CreateReddotObject(&enchantBtn, {Dots::GuildSkillEnchant}, {selected});
    UIMgr::CreateReddotObject(&activateBtn, {Dots::GuildSkillActivate}, {selected});
}

// ---- the next step

static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50101, 1.5}, {Outcome::Failure, Shake, 50102, 1.5}};

void UIGuildSkillEnchantPanel::AwakeInit() {
    EnhancePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    enchantBtn.OnClick(ui::Sound::Press, [this] { Enhance(false); });
    autoBtn.OnClick(ui::Sound::Press, [this] { Enhance(true); });
    stopBtn.OnClick(ui::Sound::Press, [this] {
        EnhanceNoMore();
        ShowButtons();
    });
    Listen(NetData::GuildStorageChangeEvent, [this] {
        if (!IsBusy()) RefreshLater();
    });
    Listen(NetData::GuildChangeEvent, [this] {
        if (!UIGuildManager::IsGuildSpecified()) {
            StopBatch();
            Close();
        } else if (!IsBusy()) {
            RefreshLater();
        }
    });
}

void UIGuildSkillEnchantPanel::LateInit(uint32_t of) {
    group = of;
    resultText.SetActive(false);
}

void UIGuildSkillEnchantPanel::Refresh() {
    const Guild_SkillTable *now = GuildSkills::Now(group), *next = GuildSkills::Next(group);
    const Skill_InfoTable *skill = SkillOf(now), *then = SkillOf(next);
    if (!skill) return Close();
    skillIcon.InitSlot(now->GuildSkill, {.withLevel = true});
    nameText.SetText(GetLocaleByTid(skill->SkillName));
    nameText.OnColorChangerByGrade(skill->SkillGrade);
    levelText.Set(next ? Format("+{0} > +{1}", now->Step, next->Step) : Format("+{0}", now->Step));
    nowText.Set(GetLocaleByTid(skill->SkillDes));
    nextInfo.SetActive(then);
    nextText.SetActive(then);
    if (then) nextText.Set(GetLocaleByTid(then->SkillDes));
    costs.SetActive(next);
    if (next) ShowCosts(costs, now->EnchantCostID, now->EnchantCostCnt);
    ShowButtons();
}

void UIGuildSkillEnchantPanel::ShowButtons() {
    const bool mayGrow = GuildSkills::CanEnchant(group) && !IsBusy();
    enchantBtn.SetInteractable(mayGrow);
    autoBtn.SetInteractable(mayGrow);
    autoBtn.SetActive(!Repeats());
    stopBtn.SetActive(Repeats());
}

bool UIGuildSkillEnchantPanel::MayTry() {
    if (GuildSkills::CanEnchant(group)) return true;
    if (!Repeats() || GuildSkills::Next(group))
        UIMgr::ShowToastMessage(eToastType::Type_Error,
                                GetLocaleByTid(GuildSkills::Next(group) ? "CommonUI_1711" : "CommonUI_1712"));
    return false;
}

platform::Task<bool> UIGuildSkillEnchantPanel::Attempt() {
    const Guild_SkillTable* before = GuildSkills::Now(group);
    ShowButtons();
    const auto reply = co_await MClient::OnReqGuildSkillEnchant(group).Soon();
    if (!reply || !before) co_return false;
    const Guild_SkillTable* after = GuildSkills::Now(group);
    const bool hasGrown = after && after->Step > before->Step;
    co_await Play(kStagings, hasGrown ? Outcome::Success : Outcome::Failure, skillIcon);
    resultText.SetActive(true);
    resultText.SetText(GetLocaleByTid(hasGrown ? "GuildSysMsg_021" : "GuildSysMsg_022"));
    resultText.OnColorChanger(hasGrown ? 2 : 1);
    Refresh();
    if (Repeats()) co_await platform::Seconds(1);
    co_return true;
}

// ---- its time

void UIGuild_SkillActivatePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        MClient::OnReqGuildSkillActivate(group, {}, true);
        Close();
    });
    RefreshOn(NetData::GuildChangeEvent, NetData::GuildStorageChangeEvent);
}
void UIGuild_SkillActivatePopup::LateInit(uint32_t of) { group = of; }
void UIGuild_SkillActivatePopup::Refresh() {
    const Guild_SkillTable* now = GuildSkills::Now(group);
    if (!now) return Close();
    titleText.Set(NameOf(group));
    ShowCosts(costs, now->ActiveCostID, now->ActiveCostCnt);
    okBtn.SetInteractable(GuildSkills::CanActive(group));
}
