/*
 * Fills two dialogs about a boss: one lists its skills alone, the other puts skills and rewards on
 * two tabs. The second finds the boss through a dungeon step if there is one, otherwise by the
 * monster's id, then gathers drops from the reward groups into a flat vector of caption and item
 * rows. The scroll lists get a row count and a callback that fills a slot by index. Since the
 * reward callback reads the panel's own vector, that vector has to be complete before the list is
 * set.
 */
#include "features/dungeon/boss/UIDungeonCommonBossInfoPopup.h"

#include <algorithm>

#include "gamedata/Types.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "rules/texts/RichNames.h"
#include "ui/doors/Dungeon.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using Drops = std::vector<LandMonsterDropItemInfo>;

static PanelFactory<UIDungeonCommonBossInfoPopup> factory;
static PanelFactory<UIBossSkillInfoPopup> skillFactory;

static const ui::LayoutFile skillLayout{"UIBossSkillSlot", R"(
    size       680x84  plate
    left       12,0    skillIcon@60
    topleft    88,10   nameText~text.name 570x26
    topleft    88,38   descText~text.muted 570x40
)"};
static const ui::LayoutFile rewardLayout{"UIDungeonCommonBossRewardSlot", R"(
    size       680x64
    left       0,0     titleText~heading 670x30
    left       0,0     leftItem@56
    left       66,0    leftText~text.name 260x28
    left       340,0   rightItem@56
    left       406,0   rightText~text.name 260x28
)"};

// An unknown skill leaves both texts empty instead of keeping those of the skill the slot showed
// before.
void UIBossSkillSlot::SetData(uint32_t skillTid) {
    skillIcon.Init_View(skillTid);
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    txtTitle.Set(skill ? GetLocaleByTid(skill->SkillName) : std::string_view());
    txtDesc.SetWrap(true);
    txtDesc.Set(skill ? GetLocaleByTid(skill->SkillDes) : std::string_view());
}

// Without a boss the list is set to zero rows, which also clears what it held. The callback
// captures the skills by value, because the local variable is gone once this returns.
static void ShowSkills(const MonsterTable* boss, RondoVerticalRect<UIBossSkillSlot>& list) {
    const auto skills = boss ? boss->MonsterRetentionSkill : gamedata::List<uint32_t>();
    list.SetScrollItems(int(skills.size()),
                        [skills](int at, UIBossSkillSlot& slot) { slot.SetData(skills[size_t(at)]); });
}

void UIBossSkillInfoPopup::LateInit(uint32_t monsterTid) { ShowSkills(GetMonsterByTid(monsterTid), scrollSkill); }

// One slot serves for both kinds of row, so this hides the items and SetData hides the caption; a
// slot reused for the other kind would otherwise show both.
void UIDungeonCommonBossRewardSlot::SetTitle(const char* key) {
    // The casts give the braced list a single element type; items and texts are different classes.
    for (ui::Node* part : {static_cast<ui::Node*>(&leftItem), static_cast<ui::Node*>(&leftText),
                           static_cast<ui::Node*>(&rightItem), static_cast<ui::Node*>(&rightText)})
        part->SetActive(false);
    txtTitle.SetActive(true);
    txtTitle.Set(GetLocaleByTid(key));
}
// Unlike the left item, the right one may be null, which hides its icon and name.
void UIDungeonCommonBossRewardSlot::SetData(const LandMonsterDropItemInfo& left, const LandMonsterDropItemInfo* right) {
    txtTitle.SetActive(false);
    const auto show = [](InvenObject& item, ui::Text& name, const LandMonsterDropItemInfo* drop) {
        item.SetActive(drop);
        name.SetActive(drop);
        if (!drop) return;
        item.Explain(drop->itemTid, 0);
        name.Set(UILogic::StrRichItemName(drop->itemTid));
    };
    show(leftItem, leftText, &left);
    show(rightItem, rightText, right);
}

static Drops DropsOf(std::initializer_list<uint32_t> groups) {
    // Rewards are joined in the order of the groups, and repeated ones stay.
    Drops drops;
    for (const uint32_t group : groups)
        for (const auto* reward : GetRewardsOfDropGroup(group))
            drops.push_back({reward->DropRewardID, reward->PowerSelectGroup});
    return drops;
}
// The same item comes with other powers, too.
static Drops Once(const Drops& drops) {
    // Keeps the first of equal drops and their order. An item counts as equal only with the same
    // power group: (7,1), (7,1), (7,2) becomes (7,1), (7,2).
    Drops once;
    for (const auto& drop : drops)
        if (std::ranges::none_of(once, [&](const auto& each) {
                return each.itemTid == drop.itemTid && each.powerSelectGroup == drop.powerSelectGroup;
            }))
            once.push_back(drop);
    return once;
}

// The guild's boss leaves what a boss of the field does, and more.
static constexpr eContentsType kGuildDungeon = eContentsType::GuildRaid;

static const char* TitleOf(eContentsType contents) {
    switch (contents) {
        case eContentsType::AccessoryDungeon:
            return "CommonUI_1469";
        case eContentsType::RuneDungeon:
            return "CommonUI_1470";
        case eContentsType::CrestDungeon:
            return "CommonUI_1471";
        case kGuildDungeon:
            return "CommonUI_1465";
        default:
            return "CommonUI_1495";
    }
}

void UIDungeonCommonBossInfoPopup::Add(const char* title, const Drops& drops) {
    // A caption over nothing is left out, so an empty reward group adds no row at all.
    if (title && !drops.empty()) rewards.push_back({.title = title});
    // Two drops share a row. Five drops give the rows 0+1, 2+3 and 4 alone, whose right side is a
    // default value that LateInit recognises by its zero itemTid.
    for (size_t i = 0; i < drops.size(); i += 2)
        rewards.push_back({.left = drops[i], .right = i + 1 < drops.size() ? drops[i + 1] : LandMonsterDropItemInfo()});
}

void UIDungeonCommonBossInfoPopup::LateInit(const BossView& view) {
    const Stage_DungeonSubTable* step = GetStageDungeonSubInfoByTid(view.step);
    // The boss named by the step takes precedence over the monster in the view; either lookup may
    // find nothing.
    const MonsterTable* boss = GetMonsterByTid(step ? step->Boss : view.monster);
    txtTitle.Set(GetLocaleByTid(TitleOf(eContentsType(view.contents))));
    const bool isGuilds = eContentsType(view.contents) == kGuildDungeon;
    // Add only appends, so rows of an earlier view have to go first.
    rewards.clear();
    // The guild's case is tested before the step, so its boss shows its own drops even when a step
    // was found. Only the step's rewards are captioned and rid of repeats.
    if (isGuilds && boss) {
        Drops drops = DropsOf({boss->ItemDropID});
        for (const auto* extra : GetDropExtrasByGroup(boss->BossExtraDropGroup))
            drops.push_back({extra->ExtraRewardID, extra->PowerSelectGroup});
        Add(nullptr, drops);
    } else if (step) {
        Add("CommonUI_0256", Once(DropsOf({step->ClearReward})));
        Add("CommonUI_1637", Once(DropsOf({step->JoinReward})));
    } else if (boss) {
        Add(nullptr, DropsOf({boss->ItemDropID, boss->EventItemDropGroup1, boss->EventItemDropGroup2}));
    }
    ShowSkills(boss, scrollSkill);
    scrollReward.SetScrollItems(int(rewards.size()), [this](int at, UIDungeonCommonBossRewardSlot& slot) {
        const Row& row = rewards[size_t(at)];
        // A null title marks a row of items.
        row.title ? slot.SetTitle(row.title) : slot.SetData(row.left, row.right.itemTid ? &row.right : nullptr);
    });
    tabs.SetNames({std::string(GetLocaleByTid("CommonUI_1466")),
                   std::string(GetLocaleByTid(step && !isGuilds ? "CommonUI_1468" : "CommonUI_1467"))},
                  [this](int tab) {
                      // Both lists are filled by now, so changing the tab only switches which one
                      // is seen.
                      scrollSkill.SetActive(tab == 0);
                      scrollReward.SetActive(tab == 1);
                  });
    tabs.Select(0);
}
