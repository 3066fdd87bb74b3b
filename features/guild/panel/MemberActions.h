/*
 * Two dialogs around guild members, and the row that one of them repeats. The member popup is
 * opened with a cuid, which LateInit stores and which Refresh and the buttons then go by. The join
 * popup needs no argument; it fills its rows from one of two lists, depending on the selected
 * page.
 */
#pragma once
#include "client/model/guild/Guild.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"

// All that can be done about another member; what can't be done now is grey.
class UIGuild_GuildMemberManagementPopup : public UIBasePanel {
public:
    UIGuild_GuildMemberManagementPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(uint64_t cuid);
    void Refresh() override;

    ui::Text titleText{this, "title"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text positionText{this, "mainText"}, commentText{this, "commentText"};  // what he says of himself
    ui::Button delegateBtn{this, "delegateBtn", "GuildUI_041"}, appointBtn{this, "appointBtn", "GuildUI_042"},
        releaseBtn{this, "releaseBtn", "GuildUI_043"}, kickBtn{this, "kickBtn", "GuildUI_044"};
    ui::Button whisperBtn{this, "whisperBtn", "CommonUI_0041"}, friendBtn{this, "friendBtn", "CommonUI_0042"},
        partyBtn{this, "partyBtn", "CommonUI_0043"}, teleportBtn{this, "teleportBtn", "CommonUI_0044"};

private:
    void Confirm(const char* question, platform::Callback<void()> action);
    void Visit();
    // Looked up anew at each call and null once he is no longer among the members, so callers test
    // it and don't keep it across a callback.
    const NetData::GuildMemberData* Member() const { return NetData::GetGuildMemberData(cuid); }
    uint64_t cuid = 0;
};
// Makes OpenPanel take one number for this popup, the cuid that LateInit gets.
template <>
struct OpenArgs<UIGuild_GuildMemberManagementPopup> : Takes<uint64_t> {};

// Somebody who wants to join the guild, or was asked to.
struct GuildJoinRow : ui::View {
    template <class Letter>
    void Show(const Letter& letter);

    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, tendencyText{this, "tendencyText"}, stateText{this, "stateText"};
    // declineBtn starts out as refusing a request; for an invitation the popup gives it another
    // text and lets it cancel, while acceptBtn is hidden.
    ui::Button acceptBtn{this, "acceptBtn", "CommonUI_0018"}, declineBtn{this, "declineBtn", "CommonUI_0017"};
};

class UIGuild_JoinManagementPopup : public UIBasePanel {
public:
    UIGuild_JoinManagementPopup() : UIBasePanel({.form = Form::Dialog, .width = 720, .height = 560}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "CommonUI_1378"};
    ui::Tabs pages{this, "pages"};
    ui::Group heads{this, "heads"};
    ui::Text headTexts[2] = {{heads, "head0", "GuildUI_037"}, {heads, "head1", "CommonUI_0034"}};
    RondoRect<GuildJoinRow> letters{this, "letterScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0748"};
    // The nodes are called cancelBtn and okBtn, but the first closes the dialog and the second
    // invites somebody by name.
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, inviteBtn{this, "okBtn", "CommonUI_0048"};

private:
    void Ask(const auto& request, uint64_t cuid);  // about somebody who isn't a member yet
    OneRequest asking{[this] { Refresh(); }};
};
