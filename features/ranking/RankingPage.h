#pragma once
#include "client/model/pvp/Rankings.h"
#include "ui/kit/AskAgain.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RankMark.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UIDynamicTab.h"

struct RankingRewardTable;

// A line of a ranking, also the player's own. In a city's it leads to whoever stands there.
struct UIRankingPanelSlot : FighterFace {
    using FighterFace::FighterFace;
    void SetData(NetData::eRankingType type, const NetData::RankingData& line, bool isLastSeason);
    void InitMyRankingInfo(NetData::eRankingType type, bool isLastSeason);  // the player has no rank

    RankMark rankText{this, "rankText"};
    ui::Text rankChangeText{this, "rankChangeText"}, scoreText{this, "scoreText"};
    ui::Button teleportBtn{this, "teleportBtn", "Ranking_City_0003"};

private:
    void SetPrevRankingInfo(uint32_t rank, uint32_t before, uint32_t newUpTo);
    void ShowPower(NetData::eRankingType type, bool isLastSeason);
    void ShowBenefit(std::string_view key);
};

struct RankingHeads : ui::View {
    using View::View;
    ui::Text rank{this, "rank", "Ranking_Category_6001"}, character{this, "character", "Ranking_Category_6002"},
        guild{this, "guild", "Ranking_Category_6003"}, server{this, "server", "Ranking_Category_6004"},
        power{this, "power", "Ranking_Category_6006"}, score{this, "score", "Ranking_Category_6005"};
};

// The rankings of a main tab: those of characters and fame, or a city's, which has seasons and rewards.
class RankingPage : public ui::View {
public:
    RankingPage(Node* parent, const char* name);
    RankingPage(Node& parent, const char* name) : RankingPage(&parent, name) {}
    void Init(uint32_t mainCategory);
    void ShowReward();  // which a new season may bring at any time

    UIDynamicTab subCategoryTab{this, "subCategoryTab"};
    ui::Group controls{this, "controls"};
    ui::Choice sortTab{controls, "sortTab"};
    ui::Toggle prevRankingToggle{controls, "prevRankingToggle", "Ranking_City_0001"};
    ui::Button getRewardBtn{controls, "getRewardBtn", "CommonUI_0276"}, infoButton{controls, "helpBtn"};
    RankingHeads heads{this, "heads"};
    ui::Group listed{this, "listed"};
    RondoVerticalRect<UIRankingPanelSlot> rankingScroll{listed, "rankingScroll"};
    ui::Text emptyText{listed, "emptyText"};
    AskAgain emptyAgain{listed, "emptyAgain"};
    UIRankingPanelSlot myRanking{this, "myRanking"};

private:
    void ChooseRanking(const RankingRewardTable& row);
    void Load();
    void ShowList();
    void Claim();

    NetData::eRankingType curRankType{};
    uint32_t curSubCategory = 0;
    bool isLoaded = false;
    OneRequest asking{[this] { ShowReward(); }};
};
