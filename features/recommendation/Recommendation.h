#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "client/model/social/Recommendations.h"
#include "platform/ui/Button.h"
#include "platform/ui/Motion.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RankMark.h"

namespace Recommendation {

constexpr uint64_t kMayRecommend = 100, kHasPageReward = 200;  // values of the badge

// What the last reward really was: the server tells new totals.
inline ModelValue<std::vector<InvenSlotData>> lastGains;

}  // namespace Recommendation

// A reward that flies up from a card.
struct UIRecommendationRewardSlot : ui::View {
    UIRecommendationRewardSlot(ui::Node*, const char* name);
    void SetData(uint32_t itemTid, uint64_t count);
    void UpdatePosition(int step);  // 0 is the newest

    ui::Icon imageItem{this, "imageItem"};
    ui::Text textGetLocale{this, "textGetLocale", "Pvp_Record_0016"}, textCount{this, "textCount"};

private:
    platform::Sequence fadeSequence{Life()};
    platform::Tween moveTween;
};

// Somebody who stands high in a ranking, and whom one may recommend once a day.
class UIRecommendationSlot : public FighterFace {
public:
    // All cards ask one after another.
    UIRecommendationSlot(ui::Node& parent, const char* name, OneRequest& asking);
    void Init(const protocol::Shared<NetData::GreatManInfoData>& entry, uint32_t page, uint32_t rankType);
    void Init_EmptySlot(uint32_t rank);

    RankMark rankText{this, "rankText"};
    ui::Picture portrait{this, "portrait"};
    ui::Text emptyText{this, "emptyText", "Ranking_Book_0001"};
    ui::Text recommendCountName{this, "recommendCountName", "Ranking_Category_6007"};
    ui::Text recommendCountText{this, "recommendCountText"};
    ui::Text commentText{this, "commentText"};
    ui::Button recommendBtn{this, "recommendBtn", "Ranking_Book_0002"};
    ui::Effect stage{this, "stage"};  // of the rewards

private:
    void Clear(uint32_t rank);
    void UpdateData();
    void Recommend();
    void OnAddItem(const InvenSlotData& item);
    void ShowComment();

    protocol::Shared<NetData::GreatManInfoData> greatManInfoData;
    uint32_t page = 0, rankType = 0;
    UIRecommendationRewardSlot* slotList[3];
    std::vector<UIRecommendationRewardSlot*> currentViewSlotList;  // the oldest first
    size_t currentNum = 0;
    platform::Sequence comment{Life()};
    OneRequest& asking;
};
