/*
 * Declares the view of a boss content with its mission rows, and the popup that lists a winning
 * party. The view has to be given a content and step through Show before its buttons or RefreshUI
 * have something to work on; the popup gets its members when it is opened, through OpenArgs.
 */
#pragma once
#include "gamedata/Types.h"
#include "platform/ui/Picture.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

struct MonsterTable;
struct Stage_DungeonSubTable;
struct Stage_DungeonTable;
struct Stage_InfoTable;

// A mission of a step, and its reward.
struct UIBossMissionSlot : ui::View {
    // Can be called again on a used slot; an id that leads to no quest changes nothing.
    void SetData(uint32_t questTid);

    ui::Text txtMissionTitle{this, "titleText"}, txtMissionDes{this, "descText"};
    InvenObject invenObj{this, "invenObj"};
    ui::Text objComplete{this, "completeText", "CommonUI_1142"};
    ButtonComponent btnRewardGet{this, "rewardBtn", "CommonUI_0108"};
};

// A boss that parties go to: the step's boss, the hours, the missions and rewards, and the way in.
class UIBossContent : public ui::View {
public:
    UIBossContent(Node* parent, const char* name);
    UIBossContent(Node& parent, const char* name) : UIBossContent(&parent, name) {}
    // Looks the rows up anew and draws them; RefreshUI and ShowTime alone go on with the rows
    // found here.
    void Show(eContentsType contents, uint32_t step);
    void RefreshUI();
    void ShowTime();

    ui::Picture imgBoss{this, "bossImage"};
    ui::Text txtBossSubName{this, "titleText"}, txtBossName{this, "nameText"};
    ui::Text txtCombatPowerTitle{this, "powerTitle", "CommonUI_1240"}, txtCombatPower{this, "powerText"};
    ui::Text txtLeftTimeTitle{this, "timeTitle"}, txtLeftTime{this, "timeText"};
    ui::Button btnInfo{this, "helpBtn"}, btnBossInfo{this, "bossInfoBtn", "CommonUI_1495"};
    ui::Text txtInfoTitle{this, "missionTitle"};
    ui::List<UIBossMissionSlot> missions{this, "missions"};
    ui::Text txtRewardTitle{this, "rewardTitle", "CommonUI_1745"}, txtRewardCnt{this, "rewardText"};
    RondoRect<InvenObject> rewards{this, "rewards"};
    ui::Button btnClearPartyInfo{this, "winnersBtn", "CommonUI_1746"};
    ButtonComponent btnParty{this, "partyBtn", "CommonUI_0401"}, btnEnter{this, "enterBtn", "CommonUI_0297"};
    ui::Text btnLockLocale{this, "lockText"};

private:
    bool MayGoNow() const;  // says why not
    void OnClickBtn_Party();
    void OnClickBtn_Enter();

    eContentsType contents{};
    // Table rows, not owned; null until Show finds them, and stage stays null without a step.
    const Stage_DungeonTable* dungeon = nullptr;
    const Stage_DungeonSubTable* step = nullptr;
    const Stage_InfoTable* stage = nullptr;
};

// Who cleared a step first on this server.
struct UIBossClearPartySlot : FighterFace {
    UIBossClearPartySlot() : FighterFace(nullptr, "slot") {}
    ui::Icon objLeader{this, "leaderIcon"};
};
using FirstParty = std::vector<std::pair<Fighter, bool /* leads */>>;
class UIBossClearPartyPopup;
// Lets OpenPanel take a FirstParty; it must be declared before its first use for this popup, hence
// the class name announced above.
template <>
struct OpenArgs<UIBossClearPartyPopup> : Takes<FirstParty> {};
class UIBossClearPartyPopup : public UIBasePanel {
public:
    UIBossClearPartyPopup() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void LateInit(const FirstParty& members);

    ui::Text txtTitle{this, "title", "CommonUI_1508"};
    ui::Button btnClose{this, "closeBtn"};
    ui::Group heads{this, "heads"};
    // Built with heads as parent, so heads must stay declared before it: members are made in that
    // order.
    ui::Text headTexts[4] = {{heads, "head0", "CommonUI_0249"},
                             {heads, "head1", "CommonUI_0001"},
                             {heads, "head2", "CommonUI_0396"},
                             {heads, "head3", "CommonUI_0485"}};
    RondoVerticalRect<UIBossClearPartySlot> scrollScroll{this, "scrollScroll"};
};
