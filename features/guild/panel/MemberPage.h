#pragma once
#include "client/model/guild/Guild.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"

struct GuildMemberRow : ui::View {
    void Show(const NetData::GuildMemberData& member);

    ui::Button pressBtn{this, "pressBtn"};
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, positionText{this, "positionText"}, powerText{this, "powerText"};
    // Points, and what the member has done and given: in all, and this week.
    ui::Text pointText{this, "pointText"}, workText{this, "workText"}, giftText{this, "giftText"};
    ui::Text attendedText{this, "attendedText", "CommonUI_1377"};
    FontColor stateText{this, "stateText"};
};

// The members, all or those who are there. A press on one tells what can be done.
class GuildMemberPage : public ui::View {
public:
    GuildMemberPage(Node* parent, const char* name);
    void Refresh();
    void Leave();

    ui::Choice who{this, "who"};
    ui::Button joinBtn{this, "joinBtn", "CommonUI_0171"}, takeOverBtn{this, "takeOverBtn", "GuildUI_051"},
        commentBtn{this, "commentBtn", "GuildUI_Comment"};
    ui::Group heads{this, "heads"};
    ui::Text headTexts[6] = {{heads, "head0", "GuildUI_037"},   {heads, "head1", "CommonUI_0485"},
                             {heads, "head2", "GuildUI_017"},   {heads, "head3", "CommonUI_1373"},
                             {heads, "head4", "CommonUI_1375"}, {heads, "head5", "CommonUI_0034"}};
    RondoRect<GuildMemberRow> members{this, "memberScroll"};

private:
    void TakeOver();
    void Introduce();
};
