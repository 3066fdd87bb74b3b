#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "ui/actions/GuildLists.h"
#include "ui/doors/Guild.h"
#include "ui/kit/AskAgain.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"

// For whoever has no guild: guilds to join, those that one has asked or was asked by, all by their rank, and the way to
// one's own. It gives way to the guild's window as soon as there is a guild.
class UIGuild_LobbyPanel : public UIBasePanel {
public:
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "CommonUI_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs mainTab{this, "mainTab"};
    ui::InputField searchInput{this, "searchInput", "GuildUI_009"};
    ui::Button searchBtn{this, "searchBtn", "CommonUI_0006"}, clearBtn{this, "searchOff", "CommonUI_0007"};
    WideGuildHeads heads{this, "heads"};
    RondoRect<GuildRow> guilds{this, "guildScroll"};
    AskAgain emptyAgain{this, "emptyAgain"};
    ui::Text emptyText{this, "emptyText", "GuildUI_081"};
    ui::Button benefitBtn{this, "benefitBtn", "GuildUI_008"}, createBtn{this, "createBtn", "GuildUI_007"};

private:
    enum Page { Recommand, Invitation, Ranking };
    UIGuildManager::GuildList Listed() const;
    void SelectPage(int to);
    void ShowOwn();
    void ShowGuilds(std::vector<GuildSummary> list, bool isUnknown = false);
    void Fill(GuildRow& row, const GuildSummary& guild);
    void OnSearch();
    void OnCreate();
    auto Asks(const auto& ask, uint32_t guild);

    OneRequest asking{[this] { Refresh(); }};
    int page = Recommand;
    std::vector<GuildSummary> found;
    bool hasSearched = false;
};
