/*
 * Declares the two boss dialogs and the slots their scroll lists repeat. Both dialogs use the same
 * skill slot; the larger one adds a list of rewards, whose rows it prepares in LateInit and keeps
 * for as long as the list asks for them.
 */
#pragma once
#include "rules/dungeons/Lands.h"
#include "ui/doors/Dungeon.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"

struct UIBossSkillSlot : ui::View {
    void SetData(uint32_t skillTid);

    UISkillIcon skillIcon{this, "skillIcon"};
    ui::Text txtTitle{this, "nameText"}, txtDesc{this, "descText"};
};

// A boss's skills alone.
class UIBossSkillInfoPopup;
// A specialisation has to be declared before anything makes use of it, hence the forward
// declaration of the class above.
template <>
struct OpenArgs<UIBossSkillInfoPopup> : Takes<uint32_t> {};  // the monster
class UIBossSkillInfoPopup : public UIBasePanel {
public:
    UIBossSkillInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 740}) {}
    void LateInit(uint32_t monsterTid);

    ui::Text txtTitle{this, "title", "CommonUI_1495"};
    ui::Button btnClose{this, "closeBtn"};
    RondoVerticalRect<UIBossSkillSlot> scrollSkill{this, "scrollSkill"};
};

// A caption, or one or two items.
struct UIDungeonCommonBossRewardSlot : ui::View {
    // Takes a locale key, not the text itself.
    void SetTitle(const char* key);
    void SetData(const LandMonsterDropItemInfo& left, const LandMonsterDropItemInfo* right);

    ui::Text txtTitle{this, "titleText"};
    InvenObject leftItem{this, "leftItem"}, rightItem{this, "rightItem"};
    ui::Text leftText{this, "leftText"}, rightText{this, "rightText"};
};

// What a boss can do, and what it leaves: one of the field, or that of a dungeon's step with the step's rewards.
class UIDungeonCommonBossInfoPopup : public UIBasePanel {
public:
    UIDungeonCommonBossInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 740}) {}
    void LateInit(const BossView& view);

    // Has no fixed key, as the caption depends on the kind of contents.
    ui::Text txtTitle{this, "title"};
    ui::Button btnClose{this, "closeBtn"};
    ui::Tabs tabs{this, "tabs"};
    RondoVerticalRect<UIBossSkillSlot> scrollSkill{this, "scrollSkill"};
    RondoVerticalRect<UIDungeonCommonBossRewardSlot> scrollReward{this, "scrollReward"};

private:
    // Either a caption, when title is set, or a pair of items, when it is null. A zero itemTid on
    // the right means there is no second item.
    struct Row {
        // Not owned; it points to string literals.
        const char* title = nullptr;
        LandMonsterDropItemInfo left, right;
    };
    // Appends drops in pairs, below a caption unless title is null.
    void Add(const char* title, const std::vector<LandMonsterDropItemInfo>& drops);
    // The list's callback indexes into this, so changing it calls for setting the list's items
    // again.
    std::vector<Row> rewards;
};
