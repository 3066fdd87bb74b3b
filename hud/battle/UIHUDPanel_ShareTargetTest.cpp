/*
 * Checks the marks, names and buttons of shared targets against a played server. The helpers put
 * the player into a party or raid and deliver the leader's choice as a notice. Tests then look at
 * the marks over units, at the name on the button, at the player's attack target or at the
 * requests sent. Each helper lets a little game time pass, so that the HUD has redrawn before a
 * test looks.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "hud/panel/TestHud.h"
#include "protocol/message_social.h"

namespace {

using projectvosk_enum::eTargetShareType;
using projectvosk_messages::ReqTargetShare;
using enum eTargetShareType;

// Somebody other than the player, who is kMe.
constexpr uint64_t kLeader = 71;

struct ShareTargetTest : TestHud {
    ShareTargetTest() {
        // The wolf's name is a key into the locale table, so the button should read "Grey Wolf".
        // Both tables are filled before the HUD opens.
        tables.Set("Monster", R"([{"TID": 5, "Name": "Wolf", "MonsterStat": "65", "MonsterStatValue": "80"}])");
        tables.Set("Locale", R"([{"TID": "Wolf", "Text": "Grey Wolf"}])");
        hud = &Open();
    }
    // A leader of 0 stands for no party, and the tests use it to leave one.
    void JoinParty(uint64_t leader) {
        auto party = protocol::New<NetData::PartyData>();
        party->OwnerCuid = leader;
        NetData::AddPartyInfo(party);
        Told();
    }
    // Builds a raid of a single party with the player in it. The two leaders are given apart, so
    // that each role can be tried alone.
    void JoinRaid(uint64_t raidLeader, uint64_t partyLeader) {
        auto raid = protocol::New<NetData::GuildRaidData>();
        raid->MasterCuid = raidLeader;
        auto& party = protocol::Add(raid->GuildRaidPartyInfos);
        party.PartyMasterCuid = partyLeader;
        auto& me = protocol::Add(party.ChracterInfos);
        // The id stands both in the member's entry and in the character info inside it, which
        // Ensure creates.
        me.Cuid = me.ChracterInfo.Ensure().Cuid = kMe;
        NetData::SetGuildRaidData(raid);
        Told();
    }
    void Told() {
        EventListner::TriggerEvent(events::UpdateParty, ePartyEvent::OnNotiEnterParty);
        world.Play(0.1);
    }
    void Share(eTargetShareType type, uint64_t target) {
        projectvosk_messages::NotiTargetShare notice;
        notice.eTargetShareType = type;
        notice.TargetActorOID = target;
        // A target of 0 takes the shared one back.
        notice.IsReleseTarget = !target;
        server.Send(notice);
        world.Play(0.1);
    }
    size_t Marks() const { return UIMgr::GetUIUnitTargetShareParent()->Children().size(); }
    std::string NameOnButton() const { return hud->hudShareTarget.partyGroup.nameText.Value(); }

    UIHUDPanel* hud = nullptr;
};

}  // namespace

TEST_F(ShareTargetTest, MarksWhomTheLeaderMeansWhereverItIsSeen) {
    Wolf();
    JoinParty(kLeader);
    Share(TST_Party, kWolf);
    EXPECT_EQ(Marks(), 1u);
    EXPECT_EQ(NameOnButton(), "Grey Wolf");
    Share(TST_Party, 0);
    EXPECT_EQ(Marks(), 0u);
    Share(TST_Party, kWolf);
    // Going out of sight removes mark and name but not the choice itself, so the wolf is marked
    // again on its return without a new notice.
    Remove(kWolf);
    world.Play(0.1);
    EXPECT_EQ(Marks(), 0u);
    EXPECT_EQ(NameOnButton(), "");
    Wolf();
    world.Play(0.1);
    EXPECT_EQ(Marks(), 1u) << "it is back";
    // Unlike going out of sight, death clears the stored target as well.
    Tell(kWolf, eActorState::eDeath);
    world.Play(0.1);
    EXPECT_EQ(Marks(), 0u);
    EXPECT_EQ(NetData::GetPartyInfoTargetShareSuid(), 0u) << "who dies is nobody's target any more";
}

// The wolf stays in sight and nobody takes the target back, so only leaving the party can remove
// the mark.
TEST_F(ShareTargetTest, NobodyIsMarkedForThoseWhoLeft) {
    Wolf();
    JoinParty(kLeader);
    Share(TST_Party, kWolf);
    ASSERT_EQ(Marks(), 1u);
    JoinParty(0);
    EXPECT_EQ(Marks(), 0u);
    EXPECT_FALSE(hud->hudShareTarget.partyGroup.IsVisible());
}

// Leaders mean whom they selected; the others go for the raid's target.
TEST_F(ShareTargetTest, ItsButtonsDoWhatTheRoleAllows) {
    // Means that a press sent no request; otherwise the number is that of the type sent.
    static constexpr int kNothing = -1;
    struct {
        bool isRaid;
        uint64_t raidLeader, partyLeader;
        int party, raid;  // the kind of target that each button shares
    } roles[] = {
        {false, 0, kMe, int(TST_Party), kNothing},
        {false, 0, kLeader, kNothing, kNothing},
        {true, kMe, kMe, int(TST_GuildRaidParty), int(TST_GuildRaid)},
        {true, kMe, kLeader, kNothing, int(TST_GuildRaid)},
        {true, kLeader, kMe, int(TST_GuildRaidParty), kNothing},
        {true, kLeader, kLeader, kNothing, kNothing},
    };
    Wolf();
    UIHUDPanel_ShareTarget& target = hud->hudShareTarget;
    for (const auto& role : roles) {
        SCOPED_TRACE(&role - roles);
        // Raid and party are both cleared first, or a case without a raid would inherit that of
        // the case before.
        NetData::SetGuildRaidData({});
        JoinParty(0);
        role.isRaid ? JoinRaid(role.raidLeader, role.partyLeader) : JoinParty(role.partyLeader);
        CharacterMgr::m_MainPlayer->SetTarget(kWolf);
        const auto shared = [this](auto press) {
            // Emptied before each press, so that a request found afterwards belongs to this one.
            server.sent.clear();
            press();
            const auto sent = Sent<ReqTargetShare>();
            return sent.empty() ? kNothing : int(sent[0]->Type);
        };
        EXPECT_EQ(shared([&] { target.OnClickBtn_PartyTarget(); }), role.party);
        EXPECT_EQ(shared([&] { target.OnClickBtn_GuildTarget(); }), role.raid);
        // What follows is for raid members who don't lead it; a press of theirs attacks instead of
        // sharing.
        if (!role.isRaid || role.raidLeader == kMe) continue;
        // With the targets cleared, the attack target below can only come from the shared one.
        CharacterMgr::m_MainPlayer->AllTargetClear(0);
        Share(TST_GuildRaid, kWolf);
        target.OnClickBtn_GuildTarget();
        EXPECT_EQ(CharacterMgr::m_MainPlayer->GetAttackTargetSuid(), kWolf);
        // The next role must begin without an attack target, which a share would prefer to the
        // selection.
        CharacterMgr::m_MainPlayer->AllTargetClear(0);
    }
}

// The party and the raid each have a pause of their own, which only what the server took begins.
TEST_F(ShareTargetTest, SharesOnceASecond) {
    Wolf();
    // A second unit to share, so that a press can differ from the one before in its target.
    Add({Info(902, 8, 5, {1, 0, 1})});
    world.Play(0.1);
    JoinRaid(kMe, kMe);
    UIHUDPanel_ShareTarget& target = hud->hudShareTarget;
    const auto sent = [this](uint64_t at, auto press) {
        // An old attack target would go before the new selection, so all are cleared first.
        CharacterMgr::m_MainPlayer->AllTargetClear(0);
        CharacterMgr::m_MainPlayer->SetTarget(at);
        // Compares the number of requests before and after the press, as earlier ones stay in the
        // list.
        const size_t before = Sent<ReqTargetShare>().size();
        press();
        return Sent<ReqTargetShare>().size() > before;
    };
    const auto party = [&] { target.OnClickBtn_PartyTarget(); };
    const auto raid = [&] { target.OnClickBtn_GuildTarget(); };
    EXPECT_TRUE(sent(kWolf, party));
    // Answers the first request with an error, which must leave the time of the last share
    // untouched.
    server.Refuse("req_TargetShare", projectvosk_enum::eServerErrorCode::GameServerError);
    EXPECT_TRUE(sent(kWolf, party)) << "refused: at once again";
    server.Send(projectvosk_messages::ResTargetShare());
    // The accepted reply has just begun the party's pause, so the press sends nothing though the
    // target is new.
    EXPECT_FALSE(sent(902, party));
    EXPECT_TRUE(sent(902, raid));
    // Just over the pause of one second.
    world.Play(1.1);
    EXPECT_TRUE(sent(902, party));
    server.Send(projectvosk_messages::ResTargetShare());
}
