/*
 * Declares the benefit page of the rankings, with its tabs, column heads and list of slots. The
 * constructor only connects the help button; Init must follow to build the tabs, whose selection
 * then fills the list through Show.
 */
#pragma once
#include "ui/kit/Item.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UIDynamicTab.h"

struct RankingRewardTable;

// What a range of ranks brings: in a city things, elsewhere strength.
struct UIRankingBenefitSlot : ui::View {
    void Init(const RankingRewardTable& row);

    ui::Text rankText{this, "rankText"}, benefitText{this, "benefitText"};
    RondoHorizontalRect<ui::Item> rewardItemScroll{this, "rewardItemScroll"};
};

struct BenefitHeads : ui::View {
    using View::View;
    ui::Text rank{this, "rank", "CommonUI_0002"}, benefit{this, "benefit", "Ranking_Category_0007"};
};

class BenefitPage : public ui::View {
public:
    BenefitPage(Node* parent, const char* name);
    BenefitPage(Node& parent, const char* name) : BenefitPage(&parent, name) {}
    void Init();

    // Stands before the tab bar and the button, which take it as parent while being constructed.
    ui::Group top{this, "top"};
    UIDynamicTab categoryTab{top, "categoryTab"};
    ui::Button infoButton{top, "helpBtn"};
    BenefitHeads heads{this, "heads"};
    RondoVerticalRect<UIRankingBenefitSlot> benefitScroll{this, "benefitScroll"};

private:
    void Show(uint32_t mainCategory);
};
