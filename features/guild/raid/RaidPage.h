/*
 * Declares the page of guild raids and the row it repeats for each. The page owns the one
 * OneRequest and lends it to the rows through Show, and that request's callback leads back to the
 * page's Refresh.
 */
#pragma once
#include "platform/ui/Button.h"
#include "platform/ui/Picture.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"

// A dungeon that a guild opens for its members.
struct GuildRaidRow : ui::View {
    void Show(uint32_t dungeonTid, OneRequest& asking);

    ui::Picture bossImage{this, "bossImage"};
    FontColor nameText{this, "nameText"};
    ui::Button infoBtn{this, "infoBtn"};
    ui::Text bossText{this, "bossText"}, stateText{this, "stateText"}, timeText{this, "timeText"};
    FontColor priceText{this, "priceText"};
    // The key given to enterBtn is only a start: Show sets another according to the raid's state.
    ui::Button openBtn{this, "openBtn", "CommonUI_0735"}, enterBtn{this, "enterBtn", "CommonUI_0733"};
};

class GuildRaidPage : public ui::View {
public:
    GuildRaidPage(Node* parent, const char* name);
    void Refresh();  // also as time goes by

    RondoRect<GuildRaidRow> raids{this, "raidScroll"};
    ui::Text noticeText{this, "mainText", "CommonUI_0724"};
    ui::Button helpBtn{this, "infoBtn"}, boardBtn{this, "boardBtn", "ContentsMenu_108"};

private:
    OneRequest asking{[this] { Refresh(); }};
};
