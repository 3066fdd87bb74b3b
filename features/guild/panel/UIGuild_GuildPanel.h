/*
 * Declares the guild window, a tab strip with six pages, and a small dialog that shows one notice.
 * The window owns its pages as members and keeps one tab as the current one, starting with the
 * info page. The dialog gets its text through LateInit, and its single button closes it.
 */
#pragma once
#include "features/guild/panel/InfoPage.h"
#include "features/guild/panel/MemberPage.h"
#include "features/guild/panel/RankingPage.h"
#include "features/guild/raid/RaidPage.h"
#include "features/guild/skills/SkillPage.h"
#include "features/guild/storage/StoragePage.h"
#include "ui/doors/Guild.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/items/BatchPanel.h"

// The player's guild, a page a tab. It closes as soon as there is none.
class UIGuild_GuildPanel : public BatchPanel {
public:
    void AwakeInit() override;
    void LateInit(eGuildTab tab);
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "CommonUI_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab mainTab{this, "mainTab"};
    GuildInfoPage infoPage{this, "infoPage"};
    GuildMemberPage memberPage{this, "memberPage"};
    GuildSkillPage skillPage{this, "skillPage"};
    GuildStoragePage storagePage{this, "storagePage"};
    GuildRankingPage rankingPage{this, "rankingPage"};
    GuildRaidPage raidPage{this, "raidPage"};

private:
    void Show(eGuildTab tab);
    void LeavePage();
    void AskForAll();
    void ShowNotice();
    Routine SettleAll();
    Routine ReceiveAll();
    Routine FollowTime();
    eGuildTab current = eGuildTab::Info;
};

class UIGuildNoticePopup : public UIBasePanel {
public:
    UIGuildNoticePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closeBtn.OnClick([this] { Close(); });
    }
    void LateInit(std::string notice) { noticeText.SetPlain(notice); }

    ui::Text titleText{this, "title", "CommonUI_1710"}, noticeText{this, "mainText"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};
// Opening the popup takes one std::string, the text that LateInit writes into noticeText. This
// type and LateInit's parameter have to be changed together.
template <>
struct OpenArgs<UIGuildNoticePopup> : Takes<std::string> {};
