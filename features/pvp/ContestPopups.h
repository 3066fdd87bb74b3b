/*
 * Declares the windows around a contest's ranking and the rows they scroll through. The ranking
 * window and the reward result find their contest through CurrentContest, whereas the rewards
 * window is told its content type by whoever opens it. The ranking row serves twice, inside the
 * scroll and as the player's own row below the same headings.
 */
#pragma once
#include "features/pvp/Contests.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RankMark.h"
#include "ui/panel/UIBasePanel.h"

// A place in a contest's ranking.
class UIBattleFieldRankingSlot : public FighterFace {
public:
    using FighterFace::FighterFace;
    // Fills the whole row from one entry, including the change since the previous rank.
    void InitData(const NetData::BattleRankingInfoData& entry);
    void InitMyData();  // who isn't in it

    RankMark rankText{this, "rankText"};
    ui::Text RankNumText{this, "RankNumText"}, ScoreText{this, "ScoreText"};
};

// The ranking of the contest that the player looks at: everybody, friends, or the guild, and always his own place.
class UICartelRankingPopup : public UIBasePanel {
public:
    UICartelRankingPopup() : UIBasePanel({.form = Form::Dialog, .width = 820, .height = 640}) {}
    void AwakeInit() override;
    // Sets the filter back to everybody, chooses the title and marks the rank as seen.
    void LateInit();
    // Picks the entries for the selected tab and fills the player's own row.
    void Refresh() override;

    ui::Text titleText{this, "titleText"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs filter{this, "filter"};
    // A group beside the scroll, not in it, so the headings don't move with the rows.
    ui::Group heads{this, "heads"};
    ui::Text rankLocale{heads, "rankLocale", "CommonUI_0116"},
        characterLocale{heads, "characterLocale", "CommonUI_0249"},
        guildLocale{heads, "guildLocale", "PCCreationUI_0005"},
        combatPowerLocale{heads, "combatPowerLocale", "CommonUI_0485"},
        scoreLocale{heads, "scoreLocale", "CommonUI_0277"};
    // The layout knows it by the string, which differs from the member's name.
    RondoVerticalRect<UIBattleFieldRankingSlot> m_RondoVerticalRect{this, "rankingScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_2015"};
    ui::Group own{this, "own"};
    // Uses InitMyData when the ranking has no entry for the player.
    UIBattleFieldRankingSlot MyRanking{own, "MyRanking"};
    ui::Text infoNotiLocale{this, "infoNotiLocale", "CommonUI_1925"};
};

// What the places of a contest's ranking bring.
struct UIBattleFieldRewardSlot : ui::View {
    ui::Text rankText{this, "rankText"};
    RondoHorizontalRect<InvenObject> rewards{this, "rewards"};
};
class UICartelRewardPopUp : public UIBasePanel {
public:
    UICartelRewardPopUp() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}
    void LateInit(uint32_t contentsType);

    ui::Text titleText{this, "titleText", "CommonUI_0275"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Group heads{this, "heads"};
    ui::Text rankLocale{heads, "rankLocale", "CommonUI_0116"},
        rankingRewardLocale{heads, "rankingRewardLocale", "CommonUI_0278"};
    RondoVerticalRect<UIBattleFieldRewardSlot> rewardScroll{this, "rewardScroll"};
};
// Lets OpenPanel pass one number on to LateInit. It has to be declared before the first call that
// opens this window, so callers need this header.
template <>
struct OpenArgs<UICartelRewardPopUp> : Takes<uint32_t> {};  // the contest's content

// What the last season has brought.
class UICartelRewardResultPopUp : public UIBasePanel {
public:
    UICartelRewardResultPopUp() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // The button's node is named okBtn, unlike the member, and its click is tied to closing
        // here.
        closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    }
    void Refresh() override;

    ui::Text titleText{this, "titleText"};
    ui::Text rankNameText{this, "rankNameText", "CommonUI_1922"}, rankText{this, "rankText"};
    ui::Text scoreNameText{this, "scoreNameText", "CommonUI_1923"}, scoreText{this, "scoreText"};
    ui::Text rankingRewardText{this, "rankingRewardText", "CommonUI_1926"};
    RondoHorizontalRect<InvenObject> rewards{this, "rewards"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};
