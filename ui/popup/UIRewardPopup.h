#pragma once
#include "protocol/enum.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/UIBasePanel.h"

enum class RewardType : int32_t {
    Quest,
    CityzenRank,
    Recommend,
    ContentOpenReward,
    DailyReward,
    EventReward,
    MissionReward
};

// What the player has just received. A tap closes it, but not in its first half second.
class UIRewardPopup : public UIBasePanel {
public:
    UIRewardPopup();
    void AwakeInit() override;
    void LateInit();
    void Close(float delayTime = 0) override;

    void InitPopup(std::string_view title, std::string_view desc, std::vector<ui::ItemFace> rewards);
    // Ranks 1 to 3 have a medal. A city's ranking says so.
    void InitRankRewardPopup(projectvosk_enum::eRankingType type, int rank, std::vector<ui::ItemFace> rewards);
    void SetRewardIcon(RewardType type);
    void SetRewardIconQuest(RewardType type, uint32_t questTid);
    void AddCloseCallBack(uint32_t id, platform::Callback<void(uint32_t id)> callback);

    // Puts one into the queue of messages, where it waits for its turn.
    static void Show(std::string title, std::string desc, std::vector<ui::ItemFace> rewards, RewardType type,
                     uint32_t questTid = 0, platform::Bound<void(uint32_t questTid)> closed = {});

    ui::Text titleText{this, "titleText", "CommonUI_1714"}, rankTypeLocaleText{this, "rankTypeLocaleText"};
    ui::Icon rewardIcon{this, "rewardIcon"}, rankIcon{this, "rankIcon"};
    ui::Text descText{this, "descText"}, rankText{this, "rankText"};
    ui::Text GetRewardText{this, "GetRewardText", "CommonUI_0023"};
    RondoHorizontalRect<ui::Item> horizontalScroll{this, "horizontalScroll"};
    ui::Text touchScreenLocaleText{this, "touchInfoText", "CommonUI_0024"};

private:
    void OnClickClose();
    void SetItemList(std::vector<ui::ItemFace> rewards);
    void ShowRank(bool instead);

    std::vector<ui::ItemFace> rewards;
    platform::Callback<void(uint32_t)> CloseEventCB;
    uint32_t CloseEventId = 0;
    double CloseCoolTime = 0;
    bool isCertificationPassQuestEvent = false;
};
