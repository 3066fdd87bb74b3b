/*
 * A page that keeps a search text and shows the guilds matching it in a scroll list, with a way to
 * ask again if the ranking is missing.
 */
#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "platform/ui/InputField.h"
#include "ui/kit/AskAgain.h"
#include "ui/kit/RondoRect.h"

// All guilds by their rank, or those with a word in their name.
class GuildRankingPage : public ui::View {
public:
    GuildRankingPage(Node* parent, const char* name);
    void Refresh();

    ui::InputField searchInput{this, "searchInput", "GuildUI_009"};
    ui::Button searchBtn{this, "searchBtn", "CommonUI_0006"}, clearBtn{this, "searchOff", "CommonUI_0007"};
    WideGuildHeads heads{this, "heads"};
    RondoRect<GuildRow> guilds{this, "guildScroll"};
    AskAgain emptyAgain{this, "emptyAgain"};
    ui::Text emptyText{this, "emptyText", "GuildUI_081"}, noticeText{this, "noticeText", "GuildUI_076"};

private:
    void Search(std::string_view text);
    // Empty means no filter; Search sets it and Refresh reads it.
    std::string wanted;
};
