/*
 * Finds parties for a goal to sign up to, founds a new one and changes the terms of one's own. The
 * search popup asks the server for the parties of the chosen goal, and signing up goes to one of
 * them or to all at once. Its makeBtn closes it and opens the popup for founding, whose cancelBtn
 * leads back to the search. The popup for changes stands apart: it starts from the party's present
 * goal and terms, and closes when the player no longer leads. Requests that must not overlap go
 * through a OneRequest, which also keeps the buttons up to date.
 */
#include "features/social/party/UIPartyMakePopup.h"

#include "client/model/guild/GuildRaid.h"
#include "client/requests/Party.h"
#include "client/time/ServerTime.h"
#include "features/social/party/Invitations.h"
#include "features/social/party/Signups.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/PartyTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/party/PartyGoals.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/SocialActions.h"
#include "ui/kit/Patiently.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace UIPartyManager;
using platform::Format;

namespace {

PanelFactory<UIPartyMakePopup> factory;

// The remaining time may be below zero once it has run out, and the button is then given 0.
void Rest(CoolTimeButton& button, PartyCooltimeType type) { button.Rest(std::max(0.f, GetPartyCoolTime(type))); }

}  // namespace

// ---- a party

UIPartyMakeSlot::UIPartyMakeSlot() {
    signupBtn.OnClick(ui::Sound::Select, [this] {
        UILogic::ShowMatchingCancelPopup(
            GetLocaleByTid(said::LeaveQueueFirst),
            {Life(), [this] {
                 asking.Run([this] { return Patiently(MClient::OnReqPartySignup({partyOid})); }, TellOfSignup);
             }});
    });
}

// The limit depends on the goal and not on the party, so the popup works it out once and hands it
// to each row. Three members with a limit of four read "3 / 4".
void UIPartyMakeSlot::Init(const razevazurov_urediv::PartyListBaseInfo& party, int most) {
    partyOid = party.party_oid;
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(party.owner_character_tid));
    ownerNameText.SetPlain(GetLocaleByTidByNickName(party.owner_name));
    serverNameText.Set(GetServerNameLocaleByTid(party.owner_server_id));
    powerText.Set(Format("{0:N0}", party.owner_combat_power));
    memberCntText.Set(Format("{0:N0} / {1:N0}", party.cur_member_count, most));
}

// ---- finding one

void UIPartyMakePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    goal.OnChoose([this] { Search(); });
    refreshBtn.OnClick(ui::Sound::Select, [this] {
        // The new time is stored first, because Rest reads it back for the button.
        SetPartyCoolTime(PartyCooltimeType::PartyListRefresh);
        Rest(refreshBtn, PartyCooltimeType::PartyListRefresh);
        Search();
    });
    const auto question = [] { return GetLocaleByTid(said::LeaveQueueFirst); };
    totalSignupBtn.OnClick(ui::Sound::Press, [this, question] {
        UILogic::ShowMatchingCancelPopup(question(), {this, [this] { SignUpToAll(); }});
    });
    makeBtn.OnClick(ui::Sound::Press, [this, question] {
        UILogic::ShowMatchingCancelPopup(question(), {this, [this] {
                                                          // The choice is tested after the question, at the
                                                          // moment when it is needed, since a goal may be
                                                          // missing.
                                                          if (!goal.Goal()) return;
                                                          // The TID is taken while the popup is still open.
                                                          // Close must come before the opening, because it
                                                          // closes UIPartyMakeCheckPopup too and would take
                                                          // the new popup away again.
                                                          const uint32_t tid = goal.Goal()->TID;
                                                          Close();
                                                          UIMgr::OpenPanel<UIPartyMakeCheckPopup>(tid);
                                                      }});
    });
    Listen(events::PartyMakeListUpdate, [this] { Search(); });
    // Someone in a guild raid party has no use for the search, so it closes as soon as the event
    // finds one.
    Listen(events::GuildRaidUpdateEvent, [this] {
        if (NetData::HaveGuildRaidPary()) Close();
    });
}

void UIPartyMakePopup::LateInit(uint32_t partyTid) {
    // A TID of 0 stands for no wish, and the goal for objective 0 and difficulty 0 is shown
    // instead.
    const PartyTable* row =
        GetPartyInfoByTid(partyTid ? partyTid : GetPartyTableTidByPartyObjectiveNDifficultyLv(0, 0));
    goal.Show(row);
    // Both cool times outlast the popup, so the buttons take up what is left of them at each
    // opening.
    Rest(refreshBtn, PartyCooltimeType::PartyListRefresh);
    Rest(totalSignupBtn, PartyCooltimeType::TotalSignUp);
    Search();
}

void UIPartyMakePopup::Close(float delayTime) {
    UIMgr::Close<UIPartyMakeCheckPopup>();
    UIBasePanel::Close(delayTime);
}

// The latest choice's answer counts.
void UIPartyMakePopup::Search() {
    // The old parties go, and the empty list is drawn, before the request starts. Otherwise one
    // could still sign up to a party of the earlier goal.
    parties.clear();
    isKnown = false;
    Refresh();
    if (!goal.Goal()) return;
    looking.Run([this] { return Patiently(MClient::OnReqPartyList(goal.Goal()->TID)); },
                [this, wanted = goal.Goal()](const auto& reply) {
                    // The goal may have changed while the request ran. If A was asked for and B is
                    // chosen by now, the answer for A is dropped and B is asked for. This ends
                    // once the goal stays the same until its answer comes.
                    if (wanted != goal.Goal()) return Search();
                    // Without a reply the list stays empty and isKnown stays false, so the popup
                    // doesn't claim that there are no parties.
                    isKnown = bool(reply);
                    if (reply) parties = reply->party_list;
                });
}

void UIPartyMakePopup::Refresh() {
    makeBtn.SetInteractable(goal.Goal());
    totalSignupBtn.SetUsable(!parties.empty());
    emptyText.SetActive(parties.empty() && isKnown);
    const int most = GetPartyMaxMemberCntByPartyObjective(goal.Goal() ? goal.Goal()->PartyObjective : 0);
    // The rows read from parties itself, not from a copy. Whoever changes it must call Refresh, so
    // that the count fits again.
    partyScroll.SetScrollItems(
        int(parties.size()), [this, most](int at, UIPartyMakeSlot& slot) { slot.Init(*parties[size_t(at)], most); },
        false);
}

void UIPartyMakePopup::SignUpToAll() {
    if (parties.empty()) return;
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1230"), PopUpBtnStyle::YESNO,
                      {this, [this] {
                           SetPartyCoolTime(PartyCooltimeType::TotalSignUp);
                           Rest(totalSignupBtn, PartyCooltimeType::TotalSignUp);
                           // The ids are gathered after the yes, so they come from the list as it
                           // stands by then and not as it was when the question opened.
                           std::vector<int64_t> all;
                           for (const auto& party : parties) all.push_back(party->party_oid);
                           MClient::OnReqPartySignup(std::move(all), {this, TellOfSignupToAll});
                       }});
}

// ---- founding one

class UIPartyMakeCheckPopup : public UIBasePanel {
public:
    UIPartyMakeCheckPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        cancelBtn.OnClick(ui::Sound::Close, [this] {
            Close();
            UIMgr::OpenPanel<UIPartyMakePopup>();
        });
        confirmBtn.OnClick(ui::Sound::Press, [this] {
            UILogic::ShowMatchingCancelPopup(GetLocaleByTid(said::LeaveQueueFirst), {this, [this] { Found(); }});
        });
        Listen(events::GuildRaidUpdateEvent, [this] {
            if (NetData::HaveGuildRaidPary()) Close();
        });
    }
    void LateInit(uint32_t tid) {
        partyTid = tid;
        const PartyTable* row = GetPartyInfoByTid(partyTid);
        goalText.Set(row ? GetLocaleByTid(row->PartyObjectivesName) : "");
        // A new party starts with the widest range of levels and with bots let in, until the
        // player narrows it.
        terms.Show(row, 1, kHighestPartyLevel, true);
    }
    void Refresh() override { confirmBtn.SetInteractable(!asking); }

private:
    void Found() {
        asking.Run(
            [this] { return MClient::OnReqCreateParty(partyTid, terms.minLv, terms.maxLv, terms.botToggle.IsOn()); },
            [this](const auto& reply) {
                // On failure the popup stays open with its terms, so the player can try again.
                if (!reply) return;
                UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid("CommonUI_1238"),
                                        eMsgPriority::Immediately);
                // The new party's panel opens when either of these two is enabled. The loop stops
                // at the first, so it isn't opened twice when both are.
                for (const char* panel : {"UIDungeonPanel", "UIBossPanel"})
                    if (UIMgr::IsEnablePanel(UIMgr::GetRaw(panel))) {
                        UIMgr::OpenPanel<UIPartyInfoPopupPanel>();
                        break;
                    }
                Close();
            });
    }

    ui::Text title{this, "title", "CommonUI_1735"};
    ui::Text goalText{this, "goalText"};
    PartyTermsView terms{this, "terms"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, confirmBtn{this, "confirmBtn", "CommonUI_1743"};
    uint32_t partyTid = 0;
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIPartyMakeCheckPopup> checkFactory;

// ---- changing one's own

class UIPartyInfoChangePopup : public UIBasePanel {
public:
    UIPartyInfoChangePopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        // Only the leader of a normal party may change it. When the party ends or someone else
        // takes the lead, the popup goes.
        const auto follow = [this] {
            if (!hasNormalParty() || !IsLeader()) Close();
        };
        Listen(events::UpdateParty, follow);
        Listen(events::GuildRaidUpdateEvent, follow);
        confirmBtn.OnClick(ui::Sound::Press, [this] {
            asking.Run(
                [this] {
                    // The goal is read without a test here. Refresh keeps confirmBtn off while
                    // there is none, and that condition must stay.
                    return Patiently(MClient::OnReqChangePartyGoal(int32_t(goal.Goal()->TID), terms.minLv, terms.maxLv,
                                                                   terms.botToggle.IsOn()));
                },
                [this](const auto& reply) {
                    if (reply) Close();
                });
        });
        // Another goal may have other terms, so the terms follow it before confirmBtn is judged
        // again.
        goal.OnChoose([this] {
            terms.SetGoal(goal.Goal());
            Refresh();
        });
    }
    void LateInit() {
        const NetData::PartyData* party = NetData::GetPartyData();
        if (!party) return Close();
        goal.Show(GetPartyTableData());
        // The goal must be shown first, since the terms are shown for it. They start from the
        // party's own values, so a confirmation without changes sends the same ones.
        terms.Show(goal.Goal(), party->min_level, party->max_level, party->bot_invite);
    }
    void Refresh() override { confirmBtn.SetInteractable(goal.Goal() && !asking); }

private:
    ui::Text title{this, "title", "CommonUI_1249"};
    PartyGoalView goal{this, "goal"};
    PartyTermsView terms{this, "terms"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, confirmBtn{this, "confirmBtn", "CommonUI_0027"};
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIPartyInfoChangePopup> changeFactory;
