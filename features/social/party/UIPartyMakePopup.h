/*
 * Declares the popup that searches for parties and the rows it lists them in. The popup holds the
 * parties found, and each row takes what it shows, and the id it signs up with, from one of them
 * through Init. Other panels need just the name of the founding popup to open it with a goal.
 */
#pragma once
#include <vector>

#include "features/social/party/PartyTerms.h"
#include "protocol/record_character.h"
#include "ui/doors/Social.h"
#include "ui/kit/CoolTimeButton.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

// A party that others lead.
struct UIPartyMakeSlot : ui::View {
    UIPartyMakeSlot();
    void Init(const razevazurov_urediv::PartyListBaseInfo& party, int most);

    ui::Icon classIcon{this, "classIcon"};
    ui::Text ownerNameText{this, "ownerNameText"}, serverNameText{this, "serverNameText"};
    ui::Text powerText{this, "powerText"}, memberCntText{this, "memberCntText"};
    ui::Button signupBtn{this, "joinBtn", "CommonUI_1744"};

private:
    int64_t partyOid = 0;
    // While its request runs, the row's own button is off, so one press can't send two. Other rows
    // have their own and stay usable.
    OneRequest asking{[this] { signupBtn.SetInteractable(!asking); }};
};

// Finds a party for a purpose, or leads to founding one.
class UIPartyMakePopup : public UIBasePanel {
public:
    UIPartyMakePopup() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    // Takes the TID of the goal to start with, or 0 for the default one.
    void LateInit(uint32_t partyTid);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text title{this, "title", "PartyUI_005"};
    ui::Button closeBtn{this, "closeBtn"};
    PartyGoalView goal{this, "goal"};
    RondoRect<UIPartyMakeSlot> partyScroll{this, "partyScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_2009"};
    CoolTimeButton refreshBtn{this, "refreshBtn", "CommonUI_0254"},
        totalSignupBtn{this, "totalSignupBtn", "PartyUI_043"};
    ui::Button makeBtn{this, "makeBtn", "PartyUI_005"};

private:
    void Search();
    void SignUpToAll();

    // Search empties it and fills it from the reply; the rows are drawn from it by index.
    std::vector<protocol::Shared<razevazurov_urediv::PartyListBaseInfo>> parties;
    bool isKnown = false;  // without an answer nobody knows whether there are some
    OneRequest looking{[this] { Refresh(); }};
};

// The terms of a new one.
class UIPartyMakeCheckPopup;
// This must be visible wherever the popup is opened, as it says that opening takes the one number
// that LateInit receives.
template <>
struct OpenArgs<UIPartyMakeCheckPopup> : Takes<uint32_t> {};  // its goal
