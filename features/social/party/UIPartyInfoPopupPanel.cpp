// One's own party: who belongs to it, and how its leader runs it.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/requests/Party.h"
#include "features/social/party/Invitations.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/IconNames.h"
#include "rules/time/OpenHours.h"
#include "ui/actions/PartyActions.h"
#include "ui/doors/Social.h"
#include "ui/kit/CoolTimeButton.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

// The class is defined beside the popups for founding a party. ChangeGoal needs no more than its
// name to open it.
class UIPartyInfoChangePopup;

using namespace GameCoreGroupLowData;
using namespace UIPartyManager;
using NetData::ePartyItemDistributionType;
using platform::Format;

namespace {

// Two enumerations are compared by their numbers, hence the casts. Inviting, recruiting, entering
// and changing the goal all depend on this.
bool IsInField() {
    return uint32_t(*NetData::gameModeType) == uint32_t(projectvosk_enum::eContentsType::eContentsType_Base);
}

// The names are the ones that the fields of UIPartyInfoSlot pass on, so a renamed part must change
// in both places. The columns leave small gaps: nameText starts at 82 and is 118 wide, so it ends
// at 200, and serverNameText starts at 204. powerText ends at 478, and the buttons share what
// remains on the right.
const ui::LayoutFile row{"UIPartyInfoSlot", R"(
    size   692x50 plate
    left   14,0   classIcon@34~medal
    left   58,0   leaderIcon=crown@18
    left   82,0   nameText~text.name 118x24
    left   204,0  serverNameText~fact 118x24
    left   324,0  levelText~fact 66x24
    left   394,0  powerText~fact 84x24
    right  12,0   row 8  delegateBtn~button.small kickBtn~button.small leaveBtn~button.small
)"};

// One member's row, with everything that the player may do to that member. Delegating and kicking
// ask first through Ask, while leaving goes straight to DoRequestPartyLeave.
struct UIPartyInfoSlot : ui::View {
    UIPartyInfoSlot() {
        delegateBtn.OnClick(ui::Sound::Select, [this] { Ask("PartyUI_017", MClient::OnReqChangePartyOwner); });
        kickBtn.OnClick(ui::Sound::Select, [this] { Ask("PartyUI_014", MClient::OnReqKickPartyMember); });
        leaveBtn.OnClick(ui::Sound::Select, DoRequestPartyLeave);
    }

    void SetData(const NetData::PartyCharacterData& member) {
        cuid = member.Cuid;
        name = GetLocaleByTidByNickName(member.NickName);
        const bool isMe = cuid == NetData::GetCharInfoCuid();
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
        leaderIcon.SetActive(cuid == partyMasterCuid());
        nameText.SetPlain(name);
        serverNameText.Set(GetServerNameLocaleByTid(member.server_id));
        levelText.Set(Format("Lv.{0}", member.level));
        powerText.Set(Format("{0:N0}", member.combat_power));
        // A bot can't be made leader, but it can be kicked. A leader with one bot and one other
        // player sees kickBtn alone on the bot's row, both buttons on the player's row, and
        // leaveBtn on their own.
        delegateBtn.SetActive(IsLeader() && !isMe && !member.is_ai);
        kickBtn.SetActive(IsLeader() && !isMe);
        leaveBtn.SetActive(isMe);
        // Whoever is alone in the party gets another label, as no one would stay behind.
        leaveBtn.SetKey(GetMemberCount() == 1 ? "CommonUI_0019" : "CommonUI_0020");
    }

private:
    void Ask(const char* question, auto request) {
        // The popup keeps its own copy of the cuid, because a Refresh may fill this row with
        // somebody else while the question is still open.
        UIPopUp::SetPopup(GetLocaleFormatByTid(question, StringHelper::WithoutTags(name)), PopUpBtnStyle::YESNO,
                          {Life(), [request, who = cuid] { request(who); }});
    }

    uint64_t cuid = 0;
    std::string name;
    ui::Icon classIcon{this, "classIcon"}, leaderIcon{this, "leaderIcon"};
    ui::Text nameText{this, "nameText"}, serverNameText{this, "serverNameText"}, levelText{this, "levelText"},
        powerText{this, "powerText"};
    ui::Button delegateBtn{this, "delegateBtn", "CommonUI_0406"}, kickBtn{this, "kickBtn", "CommonUI_0407"},
        leaveBtn{this, "leaveBtn", "CommonUI_0020"};
};

}  // namespace

class UIPartyInfoPopupPanel : public UIBasePanel {
public:
    UIPartyInfoPopupPanel() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        distribution.SetKeys({"PartyUI_011", "PartyUI_012"}, [this](int choice) { Distribute(choice); });
        inviteBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPartyAddPopupPanel>(); });
        recruitBtn.OnClick(ui::Sound::Press, [this] { Recruit(); });
        settingsBtn.OnClick(ui::Sound::Select, [] { ChangeGoal(); });
        enterBtn.OnClick(ui::Sound::Press, Enter);
        UIMgr::CreateReddotObject(&inviteBtn, {eReddotContentsType::Party});
        // These three events mean that the player has no place in the party any longer, so the
        // panel closes and returns before the refresh. Other party events lead to a redraw.
        Listen(events::UpdateParty, [this](ePartyEvent event) {
            using enum ePartyEvent;
            if (event == OnLeaveParty || event == OnNotiDestroyParty || event == OnNotiPartyMemberKick_Me) {
                UIMgr::DungeonAgreeInitClose();
                return Close();
            }
            RefreshLater();
        });
        RefreshOn(events::GuildRaidUpdateEvent);
    }
    // The cool time is kept outside the panel, so closing and reopening it doesn't shorten the
    // wait. A time that has run out may be negative: -3 becomes 0, while 12 stays 12.
    void LateInit() { recruitBtn.Rest(std::max(0.f, GetPartyCoolTime(PartyCooltimeType::PartyMemberRecruit))); }
    // The invitation panel is opened from here and goes with this one, so it can't stay open for a
    // party that the player has left.
    void Close(float delayTime = 0) override {
        UIMgr::Close<UIPartyAddPopupPanel>();
        UIBasePanel::Close(delayTime);
    }

    void Refresh() override {
        const NetData::PartyData* party = NetData::GetPartyData();
        // The party's data is read only after this check. It also closes the panel when an event
        // other than the three in AwakeInit has ended the normal party.
        if (!hasNormalParty()) return Close();
        // It may be null, so each use below tests it first: the text stays empty, the difficulty
        // is hidden and enterBtn doesn't show.
        const PartyTable* goal = GetPartyTableData();
        const bool hasRoom = GetMemberCount() < PartyMemberMaxCount();
        goalText.Set(goal ? GetLocaleByTid(goal->PartyObjectivesName) : "");
        // A difficulty level of 0 counts as none, and then the label goes together with the name.
        const bool hasDifficulty = goal && goal->DifficultyLevel;
        difficultyText.SetActive(hasDifficulty);
        difficultyNameText.SetActive(hasDifficulty);
        if (hasDifficulty) difficultyNameText.Set(GetLocaleByTid(goal->DifficultyLevelName));
        // With levels 10 to 60 and two of four places taken it reads "Lv.10 ~ Lv.60  2/4".
        termsText.Set(Format("Lv.{0} ~ Lv.{1}  {2}/{3}", party->min_level, party->max_level, GetMemberCount(),
                             PartyMemberMaxCount()));
        // The comparison serves as the index: 1 for the free rule, 0 for the other. Distribute
        // maps it back the same way, so the two must change together.
        distribution.SelectSilent(GetDistributionType() == ePartyItemDistributionType::ePIDT_Free);
        settingsBtn.SetInteractable(IsLeader());
        inviteBtn.SetInteractable(IsLeader() && hasRoom && IsInField());
        recruitBtn.SetUsable(IsLeader() && hasRoom && IsInField());
        enterBtn.SetActive(goal && goal->PartyObjective);
        // The test for a goal must stand before its TID is read. If the goal needs three members,
        // a leader with two sees the button but can't press it.
        enterBtn.SetInteractable(IsLeader() && IsInField() && goal &&
                                 GetMemberCount() >= GetEnterPartyMinCnt(goal->TID));

        auto members = NetData::GetPartyInfoCharacters();
        // Rows follow the party slots: 3, 1, 2 become 1, 2, 3. Members with equal slots keep the
        // order in which they came.
        std::ranges::stable_sort(members, {}, [](const auto& member) { return uint32_t(member->PartySlot); });
        const int count = int(members.size());
        // The count comes from the same list that the lambda holds, so an index from 0 to count -
        // 1 fits it.
        memberScroll.SetScrollItems(
            count, [members](int at, UIPartyInfoSlot& slot) { slot.SetData(*members[size_t(at)]); }, false);
    }

private:
    // It shows the rule that holds until the server has taken another.
    void Distribute(int choice) {
        const auto wanted =
            choice ? ePartyItemDistributionType::ePIDT_Free : ePartyItemDistributionType::ePIDT_Sequential;
        // A player who doesn't lead gets a message and sends nothing, and neither does a choice of
        // the rule that already holds. In each case the Refresh at the end puts the selection
        // back.
        if (!IsLeader())
            UIMgr::Say(said::OnlyLeaderChanges);
        else if (wanted != GetDistributionType())
            asking.Run([wanted] { return MClient::OnReqChangePartyDistribution(wanted); });
        Refresh();
    }
    void Recruit() {
        // The cool time must be set before it is read back for the button, or the button would
        // rest for the old time. The wait begins with the press and not with the reply.
        SetPartyCoolTime(PartyCooltimeType::PartyMemberRecruit);
        recruitBtn.Rest(GetPartyCoolTime(PartyCooltimeType::PartyMemberRecruit));
        MClient::OnReqPartyRecruit({this, [](const auto& reply) {
                                        if (reply) UIMgr::Say("CommonUI_1243");
                                    }});
    }
    static void ChangeGoal() {
        const PartyTable* goal = GetPartyTableData();
        if (!IsLeader()) return UIMgr::Refuse(said::OnlyLeaderChanges);
        if (!goal) return;
        // The goal can be changed in the field alone. Elsewhere the player is told so, with a text
        // of its own for Conquest.
        if (IsInField())
            UIMgr::OpenPanel<UIPartyInfoChangePopup>();
        else
            UIMgr::Say(goal->PartyObjective == uint32_t(eContentsType::Conquest) ? "CommonUI_1247" : "CommonUI_1248");
    }

    // The checks run from the general to the particular: place, goal, opening hours, then what the
    // kind of contents needs. The first that fails ends it with a message, except for a missing
    // goal, which ends it silently.
    static void Enter() {
        const PartyTable* goal = GetPartyTableData();
        if (!IsInField()) return UIMgr::Say("CommonUI_1244");
        if (!goal) return;
        const auto type = eContentsType(goal->PartyObjective);
        if (!PvPMgr::IsContentsOpenTimeCheck(goal->PartyObjective)) return UIMgr::Refuse(said::NotOpenAtThisTime);
        if (type == eContentsType::TowerOfProof) {
            const auto* own = NetData::GetPartyCharacterData(NetData::GetCharInfoCuid());
            const uint32_t last = GetStageTowerInfoByLastFloor(type);
            // The player's own floor is held between 1 and the last one. If the last is 50, then 0
            // gives 1, 7 gives 7 and 60 gives 50. The signed cast turns a wrapped value such as
            // 4294967295 into -1, which becomes 1 as well. Without own data there is no floor, and
            // the entry is refused.
            const auto* floor = own ? GetStageTowerInfoByFloor(
                                          type, std::min(last, uint32_t(std::max(1, int32_t(own->tower_proof_floor)))))
                                    : nullptr;
            if (!floor) return UIMgr::Refuse(said::NotAtTheMoment);
            // The tower has no dungeon row, so its place holds 0 and the floor stands where a
            // dungeon's step would.
            return OnClickBtn_Entry({type, 0, floor->TID, GetEnterPartyMinCnt(goal->TID)});
        }
        const auto* step = GetStageDungeonSubInfoByDungeonStage(goal->PartyDifficultyLevelListOpen);
        const auto* dungeon = GetStageDungeonInfoByPartyTid(goal->TID);
        // The two rows come from separate lookups, one by the goal's stage and one by its TID.
        // Both are read below, so one missing is enough to refuse.
        if (!step || !dungeon) return UIMgr::Refuse(said::NotAtTheMoment);
        if (!CheckStageDungeonInfoTodayUse(dungeon->TID)) return UIMgr::Refuse(said::DungeonClosedToday);
        OnClickBtn_Entry({type, dungeon->TID, step->TID, int(dungeon->EnterPartyMinCnt)});
    }

    ui::Text title{this, "title", "CommonUI_1245"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text partyText{this, "partyText", "CommonUI_0401"}, goalText{this, "goalText"};
    ui::Text difficultyText{this, "difficultyText", "CommonUI_1239"}, difficultyNameText{this, "difficultyNameText"};
    ui::Text termsText{this, "termsText"};
    RondoRect<UIPartyInfoSlot> memberScroll{this, "memberScroll"};
    ui::Text distributionText{this, "distributionText", "PartyUI_010"};
    ui::Choice distribution{this, "distribution"};
    ui::Button settingsBtn{this, "settingsBtn", "CommonUI_0022"}, inviteBtn{this, "inviteBtn", "CommonUI_0409"};
    CoolTimeButton recruitBtn{this, "recruitBtn", "CommonUI_0410"};
    ui::Button enterBtn{this, "enterBtn", "CommonUI_0297"};
    // Its callback is Refresh, so the choice again shows the rule that holds by then, whether or
    // not the server took the new one.
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIPartyInfoPopupPanel> factory;
