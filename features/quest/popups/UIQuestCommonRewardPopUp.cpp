/*
 * Shows a list of rewards either as received, with a fixed line of text, or under a title and the
 * name of what they belong to. LateInit fills the panel and starts a half-second wait, before
 * which the OK button does nothing. Pressing OK after that sends the two events that tell others
 * the completion and the experience may be shown, then closes.
 */
#include "client/model/character/CharInfo.h"
#include "rules/quest/QuestEvents.h"
#include "ui/doors/Quest.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"

// A few things in a row, under what they are for.
class UIQuestCommonRewardPopUp : public UIBasePanel {
public:
    UIQuestCommonRewardPopUp() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
        TitleNameText.SetRole(Role::Title);
        ContentsNameText.SetRole(Role::Message);
        ItemGetText.SetRole(Role::Message);
        okBtn.OnClick(ui::Sound::Press, [this] {
            if (!isClose) return;
            EventListner::TriggerEvent(events::OnResQuestComplete, 0u);
            EventListner::TriggerEvent(events::UpdateExp);
            Close();
        });
    }

    void LateInit(Record_QuestCommonRewardInfo info) {
        // Nothing to show means no panel, and the events of the OK button are not sent in that
        // case.
        if (info.Rewards.empty()) return Close();
        ItemGetText.SetActive(info.isRewardGet);
        TitleNameText.Set(info.isRewardGet ? std::string() : info.TitleName);
        ContentsNameText.SetActive(!info.isRewardGet);
        ContentsNameText.Set(info.ContentsName);
        // The lambda owns a copy of the rewards, so cells filled after LateInit has returned still
        // find them.
        rewardScroll.Fill(int(info.Rewards.size()), [rewards = info.Rewards](int index, InvenObject& cell) {
            cell.Explain(rewards[size_t(index)].Tid, rewards[size_t(index)].ItemCount);
        });
        // Set back on each opening, or a panel used again would accept a press at once.
        isClose = false;
        After(0.5, "Close", [this] { isClose = true; });  // it is seen, whatever was being pressed
    }

private:
    ui::Text TitleNameText{this, "TitleNameText"}, ContentsNameText{this, "ContentsNameText"};
    ui::Text ItemGetText{this, "ItemGetText", "CommonUI_1128"};
    ui::List<InvenObject> rewardScroll{this, "rewardScroll"};
    ui::Button okBtn{this, "okBtn", "CommonUI_0027"};
    bool isClose = false;
};
static PanelFactory<UIQuestCommonRewardPopUp> factory;
