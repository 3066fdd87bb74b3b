/*
 * Shows one invitation at a time from the shared list and counts down the time left to answer it.
 * ShowNext picks the first in the list, remembers its party in current and starts Count, which
 * looks that party up again on each frame. An answer, or the end of the time, sends a reply to the
 * server. A refusal or a failed acceptance then drops the invitation from the list and comes back
 * to ShowNext, which closes the panel once the list is empty.
 */
#include "client/model/guild/GuildRaid.h"
#include "client/requests/Party.h"
#include "features/social/party/Invitations.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Social.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PopupQueue.h"
#include "ui/popup/UIPopUp.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;
using namespace UIPartyManager;
using platform::Format;

// Invitations into parties, the oldest first. Each that isn't answered in its time is refused.
class UIPartyInvitePanel : public UIBasePanel {
public:
    UIPartyInvitePanel() : UIBasePanel({.form = Form::Message, .width = 460}) { inviteText.SetRole(Role::Message); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        DimmedType = eDimmedType::None;
        isLateInitializingClose = true;
        refuseBtn.OnClick(ui::Sound::Close, [this] { Refuse(); });
        acceptBtn.OnClick(ui::Sound::Press, [this] {
            // The party is copied at the press. One or two questions may follow, and by the time
            // they are answered another invitation may be showing.
            const auto accept = [this, party = current] {
                UILogic::ShowMatchingCancelPopup(GetLocaleByTid(said::LeaveQueueFirst),
                                                 {this, [this, party] { Accept(party); }});
            };
            // Someone in a guild raid party is asked about that first, and a yes goes on to the
            // same steps that others start with.
            if (!NetData::HaveGuildRaidPary()) return accept();
            UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaidFirst), PopUpBtnStyle::YESNO, {this, accept});
        });
    }
    void LateInit() { ShowNext(); }
    // A tutorial closes it: the queue mustn't open it again over that. When it has ended, the invitations come back.
    void Close(float delayTime = 0) override {
        if (TutorialMgr::instance()->IsActive()) UIMgr::DeletePopupPanelReady(GetPathBaseInfo());
        UIBasePanel::Close(delayTime);
    }

private:
    // Whatever became of the one that showed.
    void ShowNext() {
        // The old countdown must end before current changes, or it would go on with the next
        // invitation beside the new one.
        StopRoutine("Count");
        const InvitePartyMessage* next = GetFirstNotiInvitePartyMessage();
        current = next ? int64_t(next->inviteMsg->party_oid) : 0;
        if (!next) {
            // With nothing left to show, the panel also leaves the popup queue, so it isn't opened
            // again empty.
            UIMgr::DeletePopupPanelReady(GetPathBaseInfo());
            return Close();
        }
        // Accept turns both buttons off, and after a failed acceptance the panel goes on with the
        // next invitation, so they are turned on here.
        acceptBtn.SetInteractable(true);
        refuseBtn.SetInteractable(true);
        Show(*next->inviteMsg);
        // Count finds its invitation through current, so it can start only when that is set.
        Run(Count(), "Count");
    }

    void Show(const projectvosk_messages::NotiInvitePartyMessage& invitation) {
        // Without a row for the goal the invitation still shows, with no goal and no power, and
        // with the member limit of objective 0.
        const PartyTable* row = GetPartyInfoByTid(invitation.party_tid);
        std::string goal(row ? GetLocaleByTid(row->PartyObjectivesName) : "");
        if (row && row->DifficultyLevel)
            goal += Format("({0} : {1})", GetLocaleByTid("CommonUI_1239"), GetLocaleByTid(row->DifficultyLevelName));
        const Stage_InfoTable* stage = row ? GetStageInfoByTid(row->PartyDifficultyLevelListOpen) : nullptr;
        // The line brings its own line break, so that no empty line is left in the text when there
        // is no recommended power.
        const std::string power =
            stage && stage->EncourageFightingPower
                ? Format("{0} : {1:N0}\n", GetLocaleByTid("CommonUI_1240"), stage->EncourageFightingPower)
                : std::string();
        const std::string terms =
            GetLocaleFormatByTid("CommonUI_1241", invitation.min_level, invitation.max_level, invitation.member_count,
                                 GetPartyMaxMemberCntByPartyObjective(row ? row->PartyObjective : 0));
        // Tags are removed from the name before the colour is put around it. The other way round
        // the colour would be lost, and a name left as it is could bring tags of its own into the
        // text.
        const std::string name = StringHelper::WithoutTags(GetLocaleByTidByNickName(invitation.owner_name));
        inviteText.Set(GetLocaleFormatByTid("CommonUI_1242",
                                            StringHelper::GetColorStringByColorHashCode("ebcc7d", name), goal, power,
                                            StringHelper::GetColorStringByColorHashCode("ffc445", terms)));
    }

    // The newest from that party, which may ask again meanwhile.
    const InvitePartyMessage* Shown() const {
        for (const InvitePartyMessage& each : *invitePartyMessageList)
            if (each.inviteMsg->party_oid == current) return &each;
        return nullptr;
    }
    Routine Count() {
        // The count ends half a second early, so that the refusal is sent while the invitation
        // still has time left.
        constexpr double kAnswerNeeds = 0.5;
        const double life = double(partyInviteCloseDelayTime());
        for (;;) {
            // The list may change between two frames, so the pointer is fetched anew after each
            // wait and not kept.
            const InvitePartyMessage* shown = Shown();
            if (!shown) co_return;  // whoever dropped it closes the window, too
            const double left = SecondsLeft(*shown) - kAnswerNeeds;
            if (left <= 0) break;
            // With a life of 30 and 12.5 seconds left, left is 12: the text gets 18 as the time
            // gone by, and the gauge stands at 0.6. It fills up and doesn't run down.
            timeText.Set(GetLocaleFormatByTid("PartyUI_035", life, std::to_string(int(life - left))));
            timeGauge.Set(float(1 - left / life));
            co_await platform::NextFrame();
        }
        Refuse();
    }

    void Refuse() {
        MClient::OnReqInvitePartyAccept(false, current);
        // The invitation must be gone from the list before ShowNext runs, or the same one would
        // come first again.
        RemoveNotiInvitePartyMessage(current);
        ShowNext();
    }
    // From now on the time doesn't matter: whoever accepted mustn't refuse, too.
    void Accept(int64_t party) {
        // The questions may have outlasted the invitation. If 7 was pressed but 9 shows by now,
        // the yes for 7 does nothing.
        if (party != current) return;
        StopRoutine("Count");
        acceptBtn.SetInteractable(false);
        refuseBtn.SetInteractable(false);
        // A reply without AcceptPartyInfo, or none at all, drops this invitation and moves on to
        // the next.
        MClient::OnReqInvitePartyAccept(true, party, {this, [this, party](const auto& reply) {
                                                          if (reply && reply->AcceptPartyInfo) return;  // all go
                                                          RemoveNotiInvitePartyMessage(party);
                                                          ShowNext();
                                                      }});
    }

    ui::Text inviteText{this, "inviteText"};
    ui::Gauge timeGauge{this, "timeGauge"};
    ui::Text timeText{this, "timeText"};
    ui::Button refuseBtn{this, "declineBtn", "CommonUI_0017"}, acceptBtn{this, "acceptBtn", "CommonUI_0018"};
    int64_t current = 0;  // 0: none
};
static PanelFactory<UIPartyInvitePanel> factory;
