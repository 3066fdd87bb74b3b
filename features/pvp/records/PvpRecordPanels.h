/*
 * Declares the views around fights in the field: the panel with record, ranking and benefits, the
 * details of a fight, the popup for going to the winner, the message settings and the taunt
 * notices. List rows are slot types that take their data through SetData. Panels that ask the
 * server keep a OneRequest; its callback redraws them or, in the message settings, sets the save
 * button. Members are constructed in the order they are declared, so a group must stand before the
 * views that lie in it.
 */
#pragma once
#include <deque>

#include "client/model/pvp/PvpRecords.h"
#include "ui/kit/AskAgain.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RankMark.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// How a fight ended: a word, a sign and a colour.
namespace UIPVPCommon {
std::string_view GetScoreWord(PvPResultType result);
void Show(PvPResultType result, ui::Icon& icon, ui::Text& text);
// Its answer is the type the two functions above take, so a record goes through here before its
// word or sign can be shown.
PvPResultType ResultOf(const PvPDataSet::PvpListInfo& record);
}  // namespace UIPVPCommon

// A fight in the field, and against whom.
struct UIPVPRecordSlot : FighterFace {
    void SetData(const pvpRecordData& record);

    ui::Button opponentInfoButton{this, "selectBtn"};
    ui::Icon resultImage{this, "resultImage"};
    ui::Text resultText{this, "resultText"}, date{this, "date"};
};

// A place in the ranking of those who fight.
struct UIPVPRankingSlot : FighterFace {
    using FighterFace::FighterFace;
    // Takes a reference, so the caller must have a line at hand; EmptyMyRankSetting takes a
    // pointer instead.
    void SetData(const PvPDataSet::PvpRankingInfo& line);
    void EmptyMyRankSetting(const PvPDataSet::PvpRankingInfo* counts);

    ui::Effect myRank{this, "myRank"};
    RankMark rankText{this, "rankText"};
    ui::Text scoreText{this, "scoreText"}, countsText{this, "countsText"};

private:
    void ShowCounts(const PvPDataSet::PvpRankingInfo* line);
};

// What ranks are good for.
struct UIPVPBenefitSlot : ui::View {
    // The word struct declares the row type right here if it isn't known yet. A reference needs no
    // more than that, so the header does without the table's definition.
    void SetData(const struct RankingRewardTable& row);

    RankMark rankMark{this, "rankMark"};
    ui::Text rankText{this, "rankText"}, benefitText{this, "benefitText"};
};

// What stands over the columns of the three lists.
struct PvpRecordHeads : ui::View {
    using View::View;
    // Heads have fixed texts: the third argument is the text key, so no code has to fill them
    // later.
    ui::Text result{this, "result", "Pvp_Record_0001"}, date{this, "date", "Pvp_Record_0000"},
        opponent{this, "opponent", "Pvp_Record_0002"}, server{this, "server", "Pvp_Record_0003"},
        guild{this, "guild", "Pvp_Record_0004"}, power{this, "power", "Pvp_Record_0005"};
};
struct PvpRankingHeads : ui::View {
    using View::View;
    // Server, guild and power use the same keys as the heads of the record list; a change to one
    // of those texts shows in both lists.
    ui::Text rank{this, "rank", "Pvp_Rank_0000"}, name{this, "name", "Pvp_Rank_0001"},
        server{this, "server", "Pvp_Record_0003"}, guild{this, "guild", "Pvp_Record_0004"},
        power{this, "power", "Pvp_Record_0005"}, points{this, "points", "Pvp_Rank_0002"},
        fights{this, "fights", "Pvp_Rank_0003"};
};
struct PvpBenefitHeads : ui::View {
    using View::View;
    ui::Text rank{this, "rank", "CommonUI_0116"}, benefit{this, "benefit", "Pvp_RankReward_0000"};
};

// The player's fights with others in the field: the last hundred, the ranking, and what a rank brings.
class UIPVPPanel : public UIBasePanel {
public:
    UIPVPPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text exitText{this, "titleText", "ContentsMenu_139"};
    ui::Button cancelBtn{this, "closeBtn"};
    UIDynamicTab contentMenuTab{this, "contentMenuTab"};

    // Parent of the bar and of the three tab groups below, so it has to be declared before them.
    ui::Group page{this, "page"};
    ui::Group bar{page, "bar"};
    ui::Toggle showVictory{bar, "showVictory", "Pvp_Record_0006"};
    ui::Toggle showAssistance{bar, "showAssistance", "Pvp_Record_0007"};
    ui::Toggle showDefeat{bar, "showDefeat", "Pvp_Record_0008"};
    ui::Button messageSetBtnComp{bar, "messageSetBtn", "Pvp_Record_0009"}, btnInfo{bar, "helpBtn"};

    ui::Group record{page, "record"};
    PvpRecordHeads recordHeads{record, "recordHeads"};
    RondoVerticalRect<UIPVPRecordSlot> loopRecordScroll{record, "recordScroll"};
    ui::Text rcrdEmptyText{record, "recordNone", "CommonUI_1807"};

    ui::Group ranking{page, "ranking"};
    PvpRankingHeads rankingHeads{ranking, "rankingHeads"};
    RondoVerticalRect<UIPVPRankingSlot> loopRankingScroll{ranking, "rankingScroll"};
    ui::Text rankEmptyText{ranking, "rankingNone", "CommonUI_2015"};
    AskAgain emptyAgain{ranking, "emptyAgain"};
    // The same type as a row of the ranking list, but built by name outside it. That works because
    // UIPVPRankingSlot takes over the constructors of its base.
    UIPVPRankingSlot myRangkInfo{ranking, "myRangkInfo"};
    ui::Text rankBottomText{ranking, "footText", "Pvp_Rank_0004"};

    ui::Group benefit{page, "benefit"};
    PvpBenefitHeads benefitHeads{benefit, "benefitHeads"};
    RondoVerticalRect<UIPVPBenefitSlot> loopBenefitScroll{benefit, "benefitScroll"};

private:
    void ShowTab(int tab);
    void LookedAt(int tab);
    void RefreshRecord_Record(bool toStart);
    void RefreshRecord_Rank(bool toStart);
    void AskForRanking();
    // No tab has the index -1, so before the first choice none counts as shown.
    int shown = -1;
    bool hasFailed = false;  // the ranking wasn't told
    // The callback uses the panel's views, so it belongs to this panel alone and must not outlive
    // it.
    OneRequest asking{[this] { Refresh(); }};
};

// One who fought on the winner's side.
struct UIPVPRecordPopUpSlot : FighterFace {
    void SetData(const pvpDetailedPanelSlotData& line);

    ui::Icon resultImage{this, "resultImage"};
    ui::Text resultText{this, "resultText"}, totalDamage{this, "totalDamage"}, rankScore{this, "rankScore"};
};

// A fight in detail. Whoever won may taunt the loser once; whoever lost may go to the winner for revenge.
class UIPVPRecordDetailInfo : public UIBasePanel {
public:
    UIPVPRecordDetailInfo() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void AwakeInit() override;
    void Refresh() override;
    void OnPanelEnable() override;

    ui::Text panelTitle{this, "titleText", "Pvp_Record_0010"};
    ui::Button cancelBtn{this, "closeBtn"};
    ui::List<UIPVPRecordPopUpSlot> scrollList{this, "scrollList"};
    ui::Group points{this, "points"};
    ui::Text defeatUserName{points, "defeatUserName"}, pvpResult{points, "pvpResult"};
    // The label gets its text from the key, while the number beside it has no key and starts
    // without a text. The two pairs below are built the same way.
    ui::Text huntText{points, "huntText", "Pvp_Record_0018"}, huntPoint_Num{points, "huntPoint"};
    ui::Text warText{points, "warText", "Pvp_Record_0019"}, warPoint_Num{points, "warPoint"};
    ui::Text citizenText{points, "citizenText", "Pvp_Record_0020"}, citizenPoint_Num{points, "citizenPoint"};
    ui::Text actionLimitTime{points, "actionLimitTime"};
    ButtonComponent ridiculeBtn{points, "ridiculeBtn"}, revengeBtn{points, "revengeBtn"};

private:
    void ShowPoints();
    void ShowActions();
    void Taunt();
    OneRequest asking{[this] { Refresh(); }};
};

// Whether somebody wants to go to the winner, how often he may, and for how much.
class UIPopUPMoneyPVP : public UIBasePanel {
public:
    // The role is set in the body, when the members have been constructed; in the initializer list
    // textMessage wouldn't exist yet.
    UIPopUPMoneyPVP() : UIBasePanel({.form = Form::Dialog, .width = 480}) { textMessage.SetRole(Role::Message); }
    void AwakeInit() override;
    void Refresh() override;

    ui::Text titleText{this, "titleText", "Pvp_Record_0023"};
    ui::Text textMessage{this, "messageText"};
    ui::Text usesText{this, "usesText", "Pvp_Record_0024"}, textCount{this, "usesValue"};
    UISimpleCostGroup cost{this, "cost"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "Pvp_Record_0023"};

private:
    void Go();
    OneRequest asking{[this] { Refresh(); }};
};

// What one says after a fight, and whether.
class UIPopUPMessagePVP : public UIBasePanel {
public:
    UIPopUPMessagePVP() : UIBasePanel({.form = Form::Dialog, .width = 680}) {}
    void AwakeInit() override;
    void LateInit();

    ui::Text titleText{this, "titleText", "Pvp_Record_0009"};
    ui::Text textTitle_Victory{this, "victoryTitle", "CommonUI_0319"};
    ui::InputField victoryInput{this, "victoryInput"};
    ui::Toggle checkToggle_Victory{this, "victoryToggle", "Pvp_Record_0026"};
    ui::Text textTitle_Defeat{this, "defeatTitle", "CommonUI_0320"};
    ui::InputField defeatInput{this, "defeatInput"};
    ui::Toggle checkToggle_Defeat{this, "defeatToggle", "Pvp_Record_0027"};
    ui::Text textTitle_Ridicule{this, "ridiculeTitle", "Pvp_Record_0022"};
    ui::InputField ridiculeInput{this, "ridiculeInput"};
    ui::Button btn_Cancle{this, "cancelBtn", "CommonUI_0026"}, btn_Save{this, "okBtn", "CommonUI_0684"};

private:
    // Returns the text now valid for that place, which is the earlier one if the typed text was
    // refused. The index runs from 0 to 2.
    std::string Checked(int at);  // takes back what isn't allowed, and says why
    void Save();
    // Points at the fields of this very object, in the order win, lose, taunt. A copied panel
    // would still point at the fields of the first one.
    ui::InputField* inputs[3] = {&victoryInput, &defeatInput, &ridiculeInput};
    // The texts accepted last, by the same index as inputs. LateInit fills them, Checked alone
    // replaces them, and Save sends them, never the raw fields.
    std::string values[3];
    // Greys the save button while a request is under way, so the texts aren't sent twice by a
    // second press.
    OneRequest asking{[this] { btn_Save.SetInteractable(!asking); }};
};

// Taunts, one after another, for all who hear them.
struct pvpHudMessage {
    // A text that is empty or only blanks is allowed; the notice then shows a default line.
    std::string senderName, targetName, text;
};
class UIPVPHUDMessagePanel : public UIBasePanel {
public:
    UIPVPHUDMessagePanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    // Can be called at any time, also while a notice is on show; the message then waits its turn.
    void Add(pvpHudMessage message);

    ui::Group notice{this, "notice"};
    ui::Icon iconImage{notice, "icon_skull"};
    ui::Text senderText{notice, "senderText"}, contentText{notice, "contentText"};

private:
    Routine ShowAll();
    // The front is the message on show; it stays in the queue until its time is up.
    std::deque<pvpHudMessage> messageQueue;
    // True while ShowAll runs. It keeps a second loop from starting and taking messages from the
    // same queue.
    bool isShowTime = false;
};
