#pragma once
#include "ui/kit/FighterFace.h"

struct ContestTeamSlot : FighterFace {
    using FighterFace::FighterFace;
    void Show(const NetData::BattleCharacterInfoData& who, int turn);
    ui::Text OrderText{this, "OrderText"}, rankText{this, "rankText"}, ScoreText{this, "ScoreText"};
};

// Who is about to fight whom, for the time until they do.
class ContestTeams : public ui::View {
public:
    ContestTeams(ui::Node* parent, const char* name);
    void Show();  // nothing outside of contests

private:
    ui::Many<ContestTeamSlot, 5> teamA{this, "teamA"}, teamB{this, "teamB"};
    ui::Text versusText{this, "versusText"}, loadingNotiText{this, "loadingNotiText", "CommonUI_1860"};
};
