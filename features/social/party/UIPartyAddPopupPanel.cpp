// The leader fills the party: with those who ask, friends, the guild, or anybody by name.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/social/Friends.h"
#include "client/requests/Party.h"
#include "features/social/party/Invitations.h"
#include "features/social/party/Signups.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "protocol/record_guild.h"
#include "rules/guild/MyGuild.h"
#include "rules/party/MyParty.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/PartyActions.h"
#include "ui/doors/Social.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/UICheckBox.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using namespace UIPartyManager;

namespace {

// The order must match the keys given to the tabs, since their index is cast straight to this type
// and back.
enum class PartyInviteTab : uint8_t { RecvApply, Friends, GuildMembers };

// One row for all three tabs, so that a single slot type can show applicants, friends and guild
// members. inviteTab decides which buttons it gets.
struct PartyAddPopupData {
    PartyInviteTab inviteTab{};
    uint64_t Cuid = 0;
    std::string nickName, note;  // the server, or the position in the guild
    uint32_t characterTid = 0;
    uint64_t combatPower = 0;
};

struct UIPartyAddSlot : ui::View {
    UIPartyAddSlot() {
        // The handlers are set once and read data at the click, so they act on whichever row Init
        // put in last.
        acceptBtn.OnClick(ui::Sound::Select, [this] { Answer(true); });
        declineBtn.OnClick(ui::Sound::Select, [this] { Answer(false); });
        inviteBtn.OnClick(ui::Sound::Select,
                          [this] { DoRequestInvitePartyMember(data.nickName, false, TellInvited(data.nickName)); });
    }
    void Init(const PartyAddPopupData& to) {
        // A copy, because the buttons need the row long after the call that filled the slot.
        data = to;
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(data.characterTid));
        nameText.SetPlain(data.nickName);
        // Friends come with an empty note, which hides the field.
        noteText.SetActive(!data.note.empty());
        noteText.Set(data.note);
        powerText.Set(platform::Format("{0:N0}", data.combatPower));
        const bool asks = data.inviteTab == PartyInviteTab::RecvApply;
        // Each button is switched both ways, as the slot may have shown a row of another tab
        // before.
        acceptBtn.SetActive(asks);
        declineBtn.SetActive(asks);
        inviteBtn.SetActive(!asks);
        if (asks)
            UIMgr::CreateReddotObject(&classIcon, {eReddotContentsType::Party}, {data.Cuid});
        else
            UIMgr::ClearReddotObject(&classIcon);
    }

private:
    void Answer(bool isAccepted) {
        // The row isn't removed here: an answered applicant disappears when the signup list
        // changes and the panel refreshes.
        asking.Run([&] { return Patiently(MClient::OnReqPartySignupAccept(data.Cuid, isAccepted)); });
    }

    PartyAddPopupData data;
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, noteText{this, "noteText"};
    ui::Text powerText{this, "powerText"};
    ui::Button declineBtn{this, "declineBtn", "CommonUI_0017"}, acceptBtn{this, "acceptBtn", "CommonUI_0018"},
        inviteBtn{this, "inviteBtn", "CommonUI_0409"};
    // Both buttons are locked while an answer is under way, so accepting and declining can't be
    // sent one on top of the other.
    OneRequest asking{[this] {
        acceptBtn.SetInteractable(!asking);
        declineBtn.SetInteractable(!asking);
    }};
};

std::vector<PartyAddPopupData> Applicants() {
    // A copy, so sorting leaves the order of the model's list alone.
    auto signups = NetData::GetPartySignupList();
    // Newest first, and equal times keep their order. The top row is thus the one that the
    // automatic acceptance would take next.
    std::ranges::stable_sort(signups, std::greater(), [](const auto& each) { return int64_t(each->signup_dt); });
    std::vector<PartyAddPopupData> rows;
    for (const auto& each : signups)
        rows.push_back({PartyInviteTab::RecvApply, each->cuid, each->name, GetServerNameLocaleByTid(each->server_id),
                        each->character_tid, each->combat_power});
    return rows;
}
std::vector<PartyAddPopupData> Friends() {
    std::vector<PartyAddPopupData> rows;
    // Only friends who are playing now are offered.
    for (const auto& each : NetData::GetGamePlayingFriendDataMsgs())
        rows.push_back({PartyInviteTab::Friends,
                        each->Cuid,
                        each->NickName,
                        {},
                        each->CharacterTid,
                        uint64_t(int64_t(each->CombatPower))});
    return rows;
}
std::vector<PartyAddPopupData> GuildMembers() {
    std::vector<PartyAddPopupData> rows;
    // Also limited to those playing. The player himself is in his guild's list and is skipped, as
    // he can't invite himself.
    for (const auto& each : UIGuildManager::GetPlayingGuildMembers())
        if (each->Cuid != NetData::GetCharInfoCuid())
            rows.push_back({PartyInviteTab::GuildMembers, each->Cuid, each->Nickname,
                            std::string(UIGuildManager::GetGuildPositionLocale(each->GuildPosition)),
                            each->CharacterTid, uint64_t(each->CombatPower)});
    return rows;
}

}  // namespace

class UIPartyAddPopupPanel : public UIBasePanel {
public:
    UIPartyAddPopupPanel() : UIBasePanel({.form = Form::Dialog, .width = 660}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // Chosen by hand, a tab goes through Select, which may turn the choice down; Refresh sets
        // the highlight silently instead.
        tabs.SetKeys({"CommonUI_0045", "CommonUI_0164", "CommonUI_0625"},
                     [this](int to) { Select(PartyInviteTab(to)); });
        nameInput.OnChange([this] { ShowInvite(); });
        // The enter key presses the button rather than sending by itself, so both ways share one
        // handler.
        nameInput.OnSubmit([this] { inviteBtn.Click(); });
        inviteBtn.OnClick(ui::Sound::Select, [this] {
            // Held by value, because the text in the field can change before the answer comes.
            const std::string name(platform::Trimmed(nameInput.Value()));
            // The field is emptied only in this callback, so the name stays there for another try
            // until then.
            DoRequestInvitePartyMember(name, false, {this, [this, name] {
                                                         TellInvited(name)();
                                                         nameInput.Set("");
                                                     }});
        });
        autoAccept.OnChange(ui::Sound::Toggle, [this](bool on) {
            // Only a leader changes the shared value, which the clerk reads at its next turn.
            if (IsLeader())
                partyInviteAutoAccept = on;
            else
                UIMgr::Say(said::OnlyLeaderChanges);
            // Puts the box back to the stored value, which undoes the click of somebody who
            // doesn't lead. Silent, or this handler would be called again.
            autoAccept.SetOnSilent(partyInviteAutoAccept);
        });
        // Covers the sources of all three tabs: signups, friends and guild.
        RefreshOn(events::PartyAddPopupListUpdate, events::FriendsUpdate, NetData::GuildChangeEvent);
    }
    void LateInit() {
        tab = PartyInviteTab::RecvApply;
        nameInput.Set("");
    }
    void Close(float delayTime = 0) override {
        // Applicants count as seen on closing, not on opening, so their badges stay visible while
        // the player looks at them.
        LookAtPartySignups();
        UIBasePanel::Close(delayTime);
    }

    void Refresh() override {
        tabs.SelectSilent(int(tab));
        autoAccept.SetOnSilent(partyInviteAutoAccept);
        ShowInvite();
        // The rows are built from the model at each refresh; nothing is carried over from the last
        // one.
        const auto rows = tab == PartyInviteTab::RecvApply ? Applicants()
                          : tab == PartyInviteTab::Friends ? Friends()
                                                           : GuildMembers();
        emptyText.SetActive(rows.empty());
        const int count = int(rows.size());
        // The rows are captured by value, since slots can be filled after Refresh has returned.
        addScroll.SetScrollItems(
            count, [rows](int at, UIPartyAddSlot& slot) { slot.Init(rows[size_t(at)]); }, false);
    }

private:
    void Select(PartyInviteTab to) {
        // A player without a guild is told so, and tab keeps its old value.
        if (to == PartyInviteTab::GuildMembers && !UIGuildManager::IsGuildSpecified())
            UIMgr::Refuse("CommonUI_1253");
        else
            tab = to;
        // Switching away from the applicants marks them as seen, just as closing does.
        if (tab != PartyInviteTab::RecvApply) LookAtPartySignups();
        // Needed after a refusal too: SelectSilent in it moves the highlight back to the tab that
        // is really shown.
        Refresh();
    }
    // A name of nothing but spaces counts as empty and keeps the button locked.
    void ShowInvite() { inviteBtn.SetInteractable(!platform::Trimmed(nameInput.Value()).empty()); }

    ui::Text title{this, "title", "CommonUI_0043"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs tabs{this, "partyTab"};
    RondoRect<UIPartyAddSlot> addScroll{this, "addScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0748"};
    ui::InputField nameInput{this, "nameInput", "CommonUI_1252"};
    ui::Button inviteBtn{this, "nameBtn", "CommonUI_0409"};
    UICheckBox autoAccept{this, "autoAcceptToggle", "CommonUI_1730"};
    PartyInviteTab tab = PartyInviteTab::RecvApply;
};
static PanelFactory<UIPartyAddPopupPanel> factory;
