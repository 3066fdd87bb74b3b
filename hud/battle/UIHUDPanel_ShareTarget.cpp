/*
 * Shows the targets that leaders share and lets the player act on them. MyStanding works out the
 * player's role, and both Refresh and the buttons go by it. A leader's press sends the target to
 * the server through ServerTargetShare, while another member's press attacks the shared one or
 * shows a hint. The shared targets themselves are kept behind ShareTargetMgr; this part keeps just
 * the times of the player's own shares.
 */
#include "hud/battle/UIHUDPanel_ShareTarget.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/social/TargetShare.h"
#include "client/requests/World.h"
#include "client/settings/KeyPorts.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "hud/battle/SharedTargets.h"
#include "platform/time/Clock.h"
#include "rules/party/MyParty.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using CharacterMgr::m_MainPlayer;
using GameCoreGroupLowData::GetLocaleByTid;
using enum projectvosk_enum::eTargetShareType;

namespace {

const ui::LayoutFile layout{"UIHUDPanel_ShareTarget", R"(
    size          150x120
    bottom-right  0,0     column 6  guildAttackGroup partyGroup
)"};
const ui::LayoutFile button{"ShareTargetButton", R"(
    size   150x50
    right  0,0     button=target@48
    right  54,0    nameText 96x20
)"};

// Who the player is among those who share targets.
struct Standing {
    // A team in a contest counts as a party here, so these two are set for it as well and isInTeam
    // tells them apart.
    bool isInParty = false, leadsParty = false;
    bool isInRaid = false, leadsRaid = false;
    bool isInTeam = false;
};

// A team follows whoever has most points; of equals the first.
bool LeadsTeam(uint64_t me) {
    // Null until the teams' data have come; then nobody leads.
    const auto& teams = NetData::GetChangeBattleStateData().pvp_mode_load_ui_info;
    const auto leads = [me](const auto& team) {
        // max_element gives the first of equals: with 300, 500 and 500 points the second fighter
        // leads. An empty team gives its end, which mustn't be read.
        const auto first =
            std::ranges::max_element(team, {}, [](const auto& each) { return uint64_t(each->BattlePoint); });
        return first != team.end() && (*first)->cuid == me;
    };
    // Both teams are tried, so the player's side needn't be known.
    return teams && (leads(teams->ateam_cha_info) || leads(teams->bteam_cha_info));
}

// A party goes before a team, and a raid counts only together with a party. In a raid without one
// all flags stay false, and both buttons hide.
Standing MyStanding() {
    const uint64_t me = NetData::GetCharInfoCuid();
    const bool isInRaid = NetData::HaveGuildRaidPary();
    if (UIPartyManager::IsInParty())
        return {.isInParty = true,
                .leadsParty = UIPartyManager::IsLeader(),
                .isInRaid = isInRaid,
                .leadsRaid = isInRaid && NetData::GetGuildRaidMasterCuid() == me};
    if (!isInRaid && NetData::isTeamPVPMode())
        return {.isInParty = true, .leadsParty = LeadsTeam(me), .isInTeam = true};
    return {};
}

}  // namespace

// An empty name means there is nobody to point at: the text hides and the button turns grey. Grey
// is only its look here; the handlers check for themselves whether a press may do something.
void ShareTargetButton::Show(const std::string& target, bool isShared) {
    nameText.SetPlain(target);
    nameText.SetActive(!target.empty());
    button.SetGrey(target.empty());
    button.SetSelected(isShared);
}

void UIHUDPanel_ShareTarget::Wire() {
    partyGroup.button.OnClick(ui::Sound::Press, [this] { OnClickBtn_PartyTarget(); });
    guildAttackGroup.button.OnClick(ui::Sound::Press, [this] { OnClickBtn_GuildTarget(); });
    // The selection is among these events because a leader's button names it. Units that come and
    // go matter since NameOf is empty for those who aren't here.
    RedrawOn(events::TargetShareUpdateEvent, events::UpdateParty, events::GuildRaidUpdateEvent,
             NetData::PartyChangeEvent, events::SetTargetUpdate, events::DeleteUnitEvent, events::UnitReady,
             events::UnitGone);
    Listen(events::DeleteUnitEvent, ShareTargetMgr::Forget);
}

void UIHUDPanel_ShareTarget::Refresh(HUDType) {
    // Runs whatever the player's role, so that leaving a group also takes its marks away.
    ShareTargetMgr::ShowMarks();
    const Standing me = MyStanding();
    const uint64_t selected = m_MainPlayer ? m_MainPlayer->GetTargetSuid() : 0;
    // A leader's button names whom it would share.
    const auto show = [selected](ShareTargetButton& group, uint64_t shared, bool leads) {
        // If 7 is shared and a leader has selected 12, the button names 12 and isn't lit until 12
        // is shared. Other members see the name of 7, lit. With nothing shared it is never lit.
        group.Show(ShareTargetMgr::NameOf(leads ? selected : shared), shared && (!leads || shared == selected));
    };
    partyGroup.SetActive(me.isInParty);
    guildAttackGroup.SetActive(me.isInRaid);
    if (me.isInParty)
        show(partyGroup, me.isInTeam ? ShareTargetMgr::GetBattleTarget() : ShareTargetMgr::GetPartyTarget(),
             me.leadsParty);
    if (me.isInRaid) show(guildAttackGroup, ShareTargetMgr::GetRaidTarget(), me.leadsRaid);
}

void UIHUDPanel_ShareTarget::OnClickBtn_PartyTarget() {
    // Worked out anew at each press, as the role may have changed since the last refresh.
    const Standing me = MyStanding();
    if (!me.isInParty) return;
    // Must come before the plain leader's case, since leadsParty is true for both.
    if (me.leadsParty && me.isInTeam)
        ServerTargetShare(TST_BattleTeam, teamShare, nullptr);
    else if (me.leadsParty)
        ServerTargetShare(me.isInRaid ? TST_GuildRaidParty : TST_Party, partyShare, "ContentsMenu_107");
    else if (me.isInTeam)
        Attack(ShareTargetMgr::GetBattleTarget(), true);
    else
        ShowHint();
}
void UIHUDPanel_ShareTarget::OnClickBtn_GuildTarget() {
    const Standing me = MyStanding();
    if (!me.isInRaid) return;
    if (me.leadsRaid)
        ServerTargetShare(TST_GuildRaid, raidShare, "ContentsMenu_108");
    else
        Attack(ShareTargetMgr::GetRaidTarget(), false);
}

// lastShare is the caller's own field for this kind of target, so a share with the party doesn't
// hold up one with the raid.
void UIHUDPanel_ShareTarget::ServerTargetShare(projectvosk_enum::eTargetShareType type, double& lastShare,
                                               const char* group) {
    constexpr double kPause = 1;
    // Below 0 means nothing has been shared yet. After a share accepted at 12.0, a press at 12.6
    // gets the message and one at 13.0 goes through.
    if (lastShare >= 0 && platform::Clock::Time() < lastShare + kPause)
        return UIMgr::ShowToastMessage(
            eToastType::Type_Normal,
            GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1552", group ? GetLocaleByTid(group) : ""));
    if (!m_MainPlayer || !m_MainPlayer->Usable()) return;
    // Whom the player attacks goes before whom they have merely selected.
    const UnitBase* target = m_MainPlayer->GetAttackTargetUnit();
    if (!target) target = m_MainPlayer->GetTargetUnit();
    if (!target) return ShowHint();
    // TST_Party and TST_GuildRaidParty both end in the last case, as GetPartyTarget covers the
    // player's own party in a raid.
    const uint64_t shared = type == TST_GuildRaid    ? ShareTargetMgr::GetRaidTarget()
                            : type == TST_BattleTeam ? ShareTargetMgr::GetBattleTarget()
                                                     : ShareTargetMgr::GetPartyTarget();
    // The same target isn't sent twice, and the press passes without a message.
    if (shared == target->GetSuid()) return;
    MClient::OnReqTargetShare(type, target->GetSuid(), {Life(), [&lastShare](const auto& reply) {
                                                            // Only an accepted share begins the pause; after a
                                                            // refusal the player may try again at once. The
                                                            // reference is to a field of this part, hence the
                                                            // Life() that goes with the callback.
                                                            if (reply) lastShare = platform::Clock::Time();
                                                        }});
}

void UIHUDPanel_ShareTarget::Attack(uint64_t target, bool saysWhenGone) {
    if (!target) return ShowHint();
    // A leader may mean the player's own unit, which can't be attacked.
    if (!m_MainPlayer || target == m_MainPlayer->GetSuid()) return;
    // Null when the target isn't among the units here. Only the team's button then says so; the
    // raid's does nothing.
    const UnitBase* unit = CharacterMgr::GetUnit(target);
    if (unit && unit->Usable()) {
        if (!CharacterMgr::isAttackTargetRelease(target)) m_MainPlayer->SetAttackTarget(target, false);
    } else if (saysWhenGone) {
        UIMgr::Refuse("CommonUI_1551");
    }
}

// Not at every press.
void UIHUDPanel_ShareTarget::ShowHint() {
    // Seconds become milliseconds: 5 gives 5000. The alarm has a single name, so a hint from one
    // button also holds back that of the other.
    const int64_t pause = int64_t(GameCoreGroupLowData::ConfigNumber(config::SecondsBetweenTargetHints)) * 1000;
    if (!TimeEventAlarm::GetRefreshTime(pause, "Party_TargetShareBtn_CoolTime").isCoolTime)
        UIMgr::Refuse("CommonSMG_0047");
}
