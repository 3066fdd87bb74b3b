/*
 * Declares the guild's dialogs together with the rows they list. Each member names the layout node
 * it binds to and, where its text is fixed, the locale key; the values that change are set in the
 * source file. The donation and alert popups also hold a OneRequest that is given their Refresh,
 * while the other three only show tables.
 */
#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "gamedata/Types.h"
#include "platform/ui/InputField.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"

struct Guild_AttendanceTable;
struct Guild_LvTable;
struct Guild_PointBuffTable;

// One of the three ways to donate, with all that the guild and the giver have from it.
struct GuildDonationRow : ui::View {
    // Fills everything but the click: the popup sets that itself after each call, since only it
    // can send the request. mayDonate decides about the button alone, not about the price.
    void Show(eGuildDonationType type, bool mayDonate);

    ui::Text nameText{this, "nameText"};
    ui::Text guildText{this, "guildText", "GuildUI_ToTheGuild"}, ownText{this, "ownText", "GuildUI_ToYou"};
    ui::List<InvenObject> guildRewards{this, "guildList"}, ownRewards{this, "ownList"};
    // Has two colours in use: 0 when the stock covers the price, 1 when it doesn't.
    FontColor priceText{this, "priceText"};
    ui::Button donateBtn{this, "donateBtn", "CommonUI_0021"};
};

class UIGuild_GuildDonationPopup : public UIBasePanel {
public:
    // No height is given here, unlike for the benefit and alert popups.
    UIGuild_GuildDonationPopup() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void AwakeInit() override;
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "GuildUI_028"};
    ui::Text countInfo{this, "todayText", "CommonUI_1369"}, countText{this, "todayValue"};
    ui::List<GuildDonationRow> rows{this, "donationList"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    void Donate(eGuildDonationType type);
    // Tested as a bool in Refresh, where a running request disables the donation buttons.
    OneRequest asking{[this] { Refresh(); }};
};

// One threshold of members and the rewards that belong to it.
struct GuildAttendanceRow : ui::View {
    ui::Text countText{this, "countText"};
    ui::List<InvenObject> rewards{this, "rewardList"};
};
// What attending brings, by how many members were there the day before.
class UIGuild_AttendanceInfoPopup : public UIBasePanel {
public:
    UIGuild_AttendanceInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;

    ui::Text titleText{this, "title", "GuildUI_024"};
    ui::Text yesterdayText{this, "yesterdayText", "GuildUI_023"}, yesterdayValue{this, "yesterdayValue"};
    RondoRect<GuildAttendanceRow> rows{this, "rowScroll"};
    // The node is called okBtn, yet all it does is close the popup.
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};

struct GuildBenefitRow : ui::View {
    ui::Text levelText{this, "levelText"}, memberText{this, "memberText"}, contentsText{this, "contentsText"};
};
// What each level of a guild brings.
class UIGuild_BenefitPopup : public UIBasePanel {
public:
    UIGuild_BenefitPopup() : UIBasePanel({.form = Form::Dialog, .width = 640, .height = 560}) {}
    void AwakeInit() override;

    ui::Text titleText{this, "title", "GuildUI_008"};
    ui::Group heads{this, "heads"};
    // Their parent is heads, not the popup, so heads has to be declared before them: members are
    // built in the order of their declaration.
    ui::Text headTexts[2] = {{heads, "head0", "CommonUI_0003"}, {heads, "head1", "GuildUI_008"}};
    RondoRect<GuildBenefitRow> rows{this, "rowScroll"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};

// One step of the buff: its icon opens the details, and pointText holds the guild points the step
// needs.
struct GuildBuffRow : ui::View {
    UISlotSkillIcon icon{this, "skillIcon"};
    ui::Text stepText{this, "nameText"}, pointText{this, "pointText"}, effectText{this, "effectText"};
};
// What the members' points together bring all of them.
class UIGuild_GuildPointBuffInfoPopup : public UIBasePanel {
public:
    UIGuild_GuildPointBuffInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    // Overridden to mark the buff's dot as seen and to close the details that a row may have
    // opened.
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "GuildUI_027"};
    ui::Group heads{this, "heads"};
    // Built on heads as well, which therefore must stay above this line.
    ui::Text headTexts[2] = {{heads, "head0", "CommonUI_0593"}, {heads, "head1", "GuildUI_017"}};
    RondoRect<GuildBuffRow> rows{this, "rowScroll"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};

// Guilds to keep an eye on: finding more of them, letting go of some.
class UIGuild_AlertManagementPopup : public UIBasePanel {
public:
    UIGuild_AlertManagementPopup() : UIBasePanel({.form = Form::Dialog, .width = 820, .height = 600}) {}
    void AwakeInit() override;
    // Not an override of the base. It resets the search and the chosen page without redrawing.
    void LateInit();
    void Refresh() override;

    ui::Text titleText{this, "title", "GuildUI_021"};
    ui::Tabs pages{this, "pages"};
    ui::InputField searchInput{this, "searchInput", "GuildUI_009"};
    ui::Button searchBtn{this, "searchBtn", "CommonUI_0006"}, clearBtn{this, "searchOff", "CommonUI_0007"};
    NarrowGuildHeads heads{this, "heads"};
    RondoRect<NarrowGuildRow> guilds{this, "guildScroll"};
    // Has no fixed key, because its words depend on the page.
    ui::Text emptyText{this, "emptyText"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};

private:
    void OnSearch();
    OneRequest asking{[this] { Refresh(); }};
    // The last successful search without one's own guild. It outlives a change of page and is
    // emptied by LateInit.
    std::vector<GuildSummary> found;
    // Tells a search that found nothing from no search at all, as found is empty in both cases.
    bool hasSearched = false;
};
