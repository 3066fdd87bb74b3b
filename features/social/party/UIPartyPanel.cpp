// The party on the HUD: how its members are, and ways to them.
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "hud/panel/HudPart.h"
#include "rules/party/MyParty.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/PartyActions.h"
#include "ui/doors/Social.h"
#include "ui/kit/Icon.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIDistributionRulePopup;
class UIGuildAttackPanel;

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleByTidByNickName;

namespace {

const ui::LayoutFile layout{"UIPartyPanel", R"(
    size      236x0
    top-left  352,128 column 4  head partyScroll
)"};
const ui::LayoutFile head{"UIPartyPanel.head", R"(
    size    236x26
    left    6,0    titleText 136x20
    right   0,0    row 2  buffBtn=arrow-up-bold raidTeamBtn=account-multiple partySetBtn=settings leaveBtn=exit-to-app @26
)"};
const ui::LayoutFile row{"UIPartySlot", R"(
    size         232x38
    fill         0,0     memberBtn~hud.plate
    left         6,0     classIcon@22
    top-left     34,2    row 4  leaderIcon=crown@14 raidLeaderIcon=star@14 nameText 120x18
    bottom-left  34,9    hpGauge~gauge.thin 136x5
    bottom-left  34,3    mpGauge~gauge.thin 136x4
    bottom-left  34,1    buffText 136x15
    right        6,0     row 4  watchIcon=eye@20 teleportBtn@26
)"};

// In a dungeon of this kind the dead watch the others.
bool IsWatched() {
    constexpr uint32_t kWatching = 3;
    // A stage with no row in the table counts as one where nobody watches, so a click on a member
    // then means walking to it.
    const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
    return stage && stage->HUDType == kWatching;
}

// One member's row. The click handlers are bound once, in the constructor, and read cuid at the
// moment of the click, so they act for the member that the latest SetData brought. The row keeps
// no other data of the member and looks it up again when it needs more.
struct UIPartySlot : ui::View {
    UIPartySlot() {
        memberBtn.SetRole(ui::Role::WholeRow);
        memberBtn.OnClick([this] { GoOrWatch(); });
        teleportBtn.OnClick(ui::Sound::Press, [this] {
            // A dying player gets a message in place of the teleport popup.
            if (ports::GetMainPlayer().isDying) return UIMgr::Say(said::NotWhileDown);
            const bool isRaid = NetData::HaveGuildRaidPary();
            const auto* raidParty = NetData::GetMyRaidPatyInfo();
            using enum UIPartyManager::PartyType;
            // The popup has to know which kind of party it serves. Without raid data the index
            // falls back to 0.
            UIPartyManager::OnOpenTeleportPopup(cuid, isRaid ? Raid_Party : Normal_Party,
                                                raidParty ? uint32_t(raidParty->GuildRaidPartyIndex) : 0);
        });
    }

    // Fills the whole row from one member. Both the panel's Refresh and its health event come
    // through here, so a row looks the same whichever of them drew it last.
    void SetData(const NetData::PartyCharacterData& member, bool showsBuffs, uint64_t watched) {
        cuid = member.Cuid;
        // The mark needs a player who can't act as well as a matching cuid. Once the player is
        // usable again the next SetData hides it, even while the panel still remembers whom it
        // watched.
        watchIcon.SetActive(cuid == watched && !ports::GetMainPlayer().isUsable);
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
        leaderIcon.SetActive(cuid == UIPartyManager::partyMasterCuid());
        raidLeaderIcon.SetActive(NetData::HaveGuildRaidPary() && cuid == NetData::GetGuildRaidMasterCuid());
        nameText.SetPlain(GetLocaleByTidByNickName(member.NickName));
        // There is no teleport to oneself or to a member played by the computer.
        teleportBtn.SetActive(cuid != NetData::GetCharInfoCuid() && !member.is_ai);
        // Gauges and buff text take up the same corner of the row, so one has to hide the other.
        // Health data may also be absent, and then the gauges stay hidden in either view.
        const bool hasHealth = member.HpInfo && !showsBuffs;
        hpGauge.SetActive(hasHealth);
        mpGauge.SetActive(hasHealth);
        if (hasHealth) {
            const auto& health = *member.HpInfo;
            // The casts keep the fraction: 50 of 200 gives 0.25, where whole numbers would give 0.
            // A maximum of 0 shows an empty gauge and avoids the division.
            hpGauge.Set(health.MaxHp ? float(health.CurHp) / float(health.MaxHp) : 0);
            mpGauge.Set(health.MaxMp ? float(health.CurMp) / float(health.MaxMp) : 0);
            SetGrey(!health.CurHp);
        }
        buffText.SetActive(showsBuffs);
        // The row tells how many buffs the member has, not which.
        if (showsBuffs)
            buffText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("PartyUI_042", int(member.BuffInfos.size())));
    }
    uint64_t Cuid() const { return cuid; }
    // Has to be set before the row can be clicked in a stage with watching, because GoOrWatch
    // calls it without a test. The panel sets it right after SetData.
    void OnWatch(platform::Callback<void(uint64_t cuid)> action) { watch = std::move(action); }

private:
    // A click means one of two things. In ordinary stages a usable player moves to the member; in
    // a stage for watching the camera of a player who can't act goes to the member instead.
    void GoOrWatch() {
        const bool isUsable = ports::GetMainPlayer().isUsable;
        if (!IsWatched()) {
            if (isUsable) UIPartyManager::MoveToPartyMember(cuid);
            return;
        }
        // The old choice is dropped first, so each early return below leaves nobody marked as
        // watched.
        watch(0);
        const auto* member = UIPartyManager::GetPartyCharacterData(cuid);
        UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid);
        // Only a living member with a unit in the world can be followed, and only by a player who
        // can't act. Both lookups may come back empty, so they are tested before the health is
        // read.
        if (isUsable || !unit || !member || !member->HpInfo || !member->HpInfo->CurHp) return;
        InGameCameraMgr::SetTargetCamera(unit->Owner());
        InGameCameraMgr::StartGame();
        watch(cuid);
    }

    uint64_t cuid = 0;
    platform::Callback<void(uint64_t)> watch;
    ui::Icon classIcon{this, "classIcon"}, leaderIcon{this, "leaderIcon"}, raidLeaderIcon{this, "raidLeaderIcon"},
        watchIcon{this, "watchIcon"};
    ui::Text nameText{this, "nameText"};
    ui::Gauge hpGauge{this, "hpGauge"}, mpGauge{this, "mpGauge"};
    ui::Text buffText{this, "buffText"};
    ui::Button memberBtn{this, "memberBtn"}, teleportBtn{this, "teleportBtn"};
};

}  // namespace

// Keeps no list of members: Refresh reads the party anew each time, and only the chosen view and
// the watched member are remembered here. Changes to the party redraw the whole list, while a
// change of health redraws just the row it concerns.
class UIPartyPanel : public UIBasePanel {
public:
    UIPartyPanel() : UIBasePanel({.form = Form::Hud}) { m_UIPanelRootType = eUIPanelRootType::Main; }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isDefaultOpenPanel = isLateInitializingClose = true;
        buffBtn.OnClick(ui::Sound::Tab, [this] {
            showsBuffs = !showsBuffs;
            Refresh();
        });
        raidTeamBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIGuildAttackPanel>(); });
        // Whether this is a raid is asked at the click, since a party can become part of one after
        // the button was bound.
        partySetBtn.OnClick(ui::Sound::Press, [] {
            if (NetData::HaveGuildRaidPary())
                UIMgr::OpenPanel<UIDistributionRulePopup>();
            else
                UIMgr::OpenPanel<UIPartyInfoPopupPanel>();
        });
        leaveBtn.OnClick(ui::Sound::Close, [this] { Leave(); });
        Listen(events::UpdateParty, [this](ePartyEvent event) {
            using enum ePartyEvent;
            // These three events end the player's own membership, so the question about entering a
            // dungeon is closed along with the panel. Other party events only change what is
            // listed.
            if (event == OnLeaveParty || event == OnNotiDestroyParty || event == OnNotiPartyMemberKick_Me) {
                UIMgr::DungeonAgreeInitClose();
                return Close();
            }
            RefreshLater();
        });
        RefreshOn(events::CreateParty, events::GuildRaidUpdateEvent, events::PartyMemberBuffUpdate,
                  NetData::PartyChangeEvent);
        // Health changes often, so the list isn't filled again for it. A cuid that the party no
        // longer knows finds no member and changes nothing.
        Listen(events::PartyMemberHpUpdate, [this](uint64_t cuid) {
            const auto* member = UIPartyManager::GetPartyCharacterData(cuid);
            partyScroll.ForEachShown([&](UIPartySlot& slot) {
                if (member && slot.Cuid() == cuid) slot.SetData(*member, showsBuffs, watched);
            });
        });
    }
    // Every way out of the panel passes here, be it the leave button, a party event or an empty
    // party, so the division popup goes with it.
    void Close(float delayTime = 0) override {
        UIMgr::CloseRaw("UIPartyDivisionPopUpPanel", 0);
        UIBasePanel::Close(delayTime);
    }
    void LateInit() {
        // Each opening starts with the gauges, whatever view was chosen last.
        showsBuffs = false;
        SetFirstSibling();
    }

    void Refresh() override {
        const auto members = UIPartyManager::GetPartyMember();
        // An empty party closes the panel, so the code below has at least one member to show.
        if (members.empty()) return Close();
        const bool isRaid = NetData::HaveGuildRaidPary();
        const auto* raidParty = NetData::GetMyRaidPatyInfo();
        const PartyTable* goal = UIPartyManager::GetPartyTableData();
        // The index counts from 0 and the title from 1: index 0 reads as party 1. In a raid
        // without party data the title gets 0. Outside raids it is the party's goal, or blank
        // without one.
        titleText.Set(isRaid ? GameCoreGroupLowData::GetLocaleFormatByTid(
                                   "CommonUI_1209", raidParty ? raidParty->GuildRaidPartyIndex + 1 : 0)
                             : std::string(goal ? GetLocaleByTid(goal->PartyObjectivesName) : ""));
        raidTeamBtn.SetActive(isRaid);
        // The same button opens different windows in a raid and in a party, and the red dot
        // belongs to the party window, so it is taken off again when a raid begins.
        if (isRaid)
            UIMgr::ClearReddotObject(&partySetBtn);
        else
            UIMgr::CreateReddotObject(&partySetBtn, {eReddotContentsType::Party});
        const int count = int(members.size());
        partyScroll.SetActive(true);
        // The callback gets its own copy of members, because the local one ends with this call.
        partyScroll.Fill(count, [this, members](int at, UIPartySlot& slot) {
            slot.SetData(*members[size_t(at)], showsBuffs, watched);
            // The choice is kept in the panel, as at most one row may carry the mark. The refresh
            // is put off because the call comes from within a row's click, and GoOrWatch may
            // report twice: 0 first, then the new cuid.
            slot.OnWatch([this](uint64_t cuid) {
                watched = cuid;
                RefreshLater();
            });
        });
    }

private:
    void Leave() {
        if (!NetData::HaveGuildRaidPary()) {
            // The panel stays open after the request; the OnLeaveParty event closes it. With
            // neither raid nor party there is nothing to ask for, and it closes at once.
            if (UIPartyManager::hasNormalParty()) return UIPartyManager::DoRequestPartyLeave();
            return Close();
        }
        UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaid), PopUpBtnStyle::YESNO,
                          {this, [this] {
                               // Leaving a raid is confirmed first, and the panel closes only if
                               // the answer says that it worked.
                               ports::LeaveGuildRaid({this, [this](bool hasLeft) {
                                                          if (hasLeft) Close();
                                                      }});
                           }});
    }

    ui::Group head{this, "head"};
    ui::Text titleText{head, "titleText"};
    ui::Button buffBtn{head, "buffBtn"}, raidTeamBtn{head, "raidTeamBtn"}, partySetBtn{head, "partySetBtn"},
        leaveBtn{head, "leaveBtn"};
    ui::List<UIPartySlot> partyScroll{this, "partyScroll"};
    // Chooses between the number of buffs and the gauges, for all rows at once.
    bool showsBuffs = false;
    uint64_t watched = 0;  // the member whom the camera follows while the player is dead
};
static PanelFactory<UIPartyPanel> factory;
