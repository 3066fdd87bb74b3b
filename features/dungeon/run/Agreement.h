#pragma once
#include "client/model/contents/PartyEntry.h"
#include "client/model/social/Party.h"
#include "core/EventListner.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

namespace events {
inline const Event<> NotiPartyEnterModeAgreeAck{"NotiPartyEnterModeAgreeAck"};  // a member has answered
}

class DungeonRuneEnterAgreementPanel;
template <>
struct OpenArgs<DungeonRuneEnterAgreementPanel> : Takes<PartyEnterModeData> {};

// A member, with the answer. One's own row tells what one may still win, and whether the bag is too heavy.
struct DungeonEnterAgreementSlot : ui::View {
    void Init(const NetData::PartyCharacterData& member, const PartyEnterModeData& to);

    ui::Icon ClassIcon{this, "classIcon"};
    ui::Text NameText{this, "nameText"};
    ui::Icon LeatherIcon{this, "leaderIcon"};
    ui::Text Text_BattlePower{this, "powerText"}, RewardCntText{this, "rewardText"}, WeightText{this, "weightText"};
    FontColor AgreeText{this, "agreeText"};
};

// Before a party enters a content, each member agrees or declines; who does nothing has agreed after 5 seconds, but for
// the leader. He starts once more than half have agreed.
class DungeonRuneEnterAgreementPanel : public UIBasePanel {
public:
    DungeonRuneEnterAgreementPanel() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void LateInit(const PartyEnterModeData& to);
    void Refresh() override;
    bool OnBackKey() override;

    ui::Text textTitle{this, "title", "CommonUI_1911"};
    ui::Button Btn_Close{this, "closeBtn"};
    ui::Text text_title_cnt{this, "countText"};
    RondoVerticalRect<DungeonEnterAgreementSlot> MemberLIst{this, "memberScroll"};
    ui::Text InfoText{this, "infoText"};
    ui::Button Btn_Cancel{this, "declineBtn", "CommonUI_0017"}, Btn_Ok{this, "agreeBtn", "CommonUI_0269"};
    ui::Button Btn_EnterCancel{this, "cancelBtn", "CommonUI_0026"}, Btn_Start{this, "startBtn", "CommonUI_0268"};

private:
    void Follow();
    void ShowTime();
    void Answer(bool agrees);
    void CancelAll();
    void OnClose();

    PartyEnterModeData to;
    int least = 3;
    uint32_t floor = 0;  // of the proving tower
    double openedAt = 0;
    bool isRejected = false, isAnswering = false;
};
