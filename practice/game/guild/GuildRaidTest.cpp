/*
 * Plays guild raids and guild unions from the side of one player, checking the server's effect
 * through what the client's data and windows show. Tests enter a guild by Join or Found, act by
 * button or by direct request, then poll until the answer has arrived. The long tests are single
 * stories: each stage starts from the parties, members or open windows that the one before it
 * left, so their steps can't be reordered freely.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/guild/Union.h"
#include "client/model/social/Chat.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Social.h"
#include "client/requests/Union.h"
#include "features/guild/raid/UIGuildAttackPanel.h"
#include "features/guild/union/UnionWindows.h"
#include "practice/game/guild/GuildPlay.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Unions.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_guild.h"
#include "rules/party/MyParty.h"

class UIDistributionRulePopup;

using namespace practice;
using enum projectvosk_enum::eChattingType;

namespace {

struct GuildRaidTest : GuildPlay {
    // Sends a line as the player and tells whether it comes back in his own chat. The request
    // counts channels from zero, one less than the enum. An older line with the same words would
    // match too, so each call needs words of its own.
    bool IsHeard(projectvosk_enum::eChattingType among, const char* words) {
        MClient::OnReqSendChat(int32_t(among) - 1, words);
        Wait(2);
        return std::ranges::any_of(NetData::GetChatInfos(true),
                                   [=](const auto& line) { return std::string_view(line->Msg) == words; });
    }
    // Of so many things that the player finds, which stay with him.
    std::vector<bool> KeptFinds(int finds) {
        constexpr uint32_t kPotion = 220101;
        std::vector<bool> kept;
        // The loot handlers set the flag when a find goes to somebody else; it starts false each
        // time, so true in the result means kept. The count must not be negative, and zero gives
        // an empty list, for which "each is true" holds without proving anything.
        while (finds--) {
            bool isTaken = false;
            Loot::RunAll(Me(), kPotion, 1, isTaken);
            kept.push_back(!isTaken);
        }
        return kept;
    }
};

}  // namespace

TEST_F(GuildRaidTest, RaidsInParties) {
    Join("Lantern Watch");
    Press("closeBtn");
    Press("guildRaidBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIGuildAttackPanel>(); }, kFrame));
    Wait();
    const auto panel = UIMgr::GetPanel<UIGuildAttackPanel>();
    // With false, members of the raid's other parties count as well; the exile below, out of the
    // second party, relies on that.
    const auto raiders = [] { return UIPartyManager::GetPartyMember(false).size(); };
    Press("callBtn");
    ASSERT_TRUE(practice.Until([&] { return raiders() >= 3; }, kFrame)) << "its neighbours come";
    // Three is only the least number awaited, so this leaves time for more to arrive before places
    // are picked.
    Wait(3);
    const auto cell = [&](size_t party, int slot) -> ui::Node& {
        return panel->parties.GetItemList().at(party)->cells[slot].pressBtn;
    };
    // A member of the first party and an empty place in the second: the swap then simply moves
    // him, and the second party has one member.
    ui::test::Press(cell(0, 1));
    ui::test::Press(cell(1, 0));
    Look("raid-choice");
    Press("swapBtn");
    const auto second = [] { return NetData::GetGuildRaidPartyInfos().at(1)->ChracterInfos; };
    ASSERT_TRUE(practice.Until([&] { return second().size() == 1; }, kFrame));
    Wait();
    Look("raid-board");
    // Exchanging two members leaves the party's size at one, so the name in the place is what
    // shows that the swap happened. It is copied here because the text itself will change.
    const std::string moved = panel->parties.At(1)->cells[0].nameText.Value();
    ui::test::Press(cell(1, 0));
    ui::test::Press(cell(0, 2));
    Press("swapBtn");  // two members this time
    ASSERT_TRUE(practice.Until([&] { return panel->parties.At(1)->cells[0].nameText.Value() != moved; }, kFrame));

    // Asks the server's fellowship rule whether the player's actor would count this character as
    // one of his own. The other actor is a bare one that carries nothing but the id.
    const auto isHelped = [this](uint64_t cuid) {
        Actor other;
        other.info.ActorOID = cuid;
        bool isOne = false;
        Fellow::RunAll(*ActorOf(Me()), other, isOne);
        return isOne;
    };
    for (const auto& member : UIPartyManager::GetPartyMember()) EXPECT_TRUE(isHelped(member->Cuid)) << "by songs";
    // The same raid isn't enough: the member who was swapped into the second party must not share
    // in the help.
    EXPECT_FALSE(isHelped(second().at(0)->Cuid)) << "another party of the raid";

    using enum NetData::ePartyItemDistributionType;
    EXPECT_THAT(KeptFinds(4), testing::Each(true)) << "freely, as other parties begin";
    for (const auto& party : NetData::GetGuildRaidPartyInfos()) EXPECT_EQ(party->DistributionType, ePIDT_Free);
    UIMgr::OpenPanel<UIDistributionRulePopup>();
    Look("raid-loot");
    MClient::OnReqGuildRaidSetPartyItemDistributionType(0, ePIDT_Sequential);
    ASSERT_TRUE(Comes([] { return UIPartyManager::GetDistributionType() == ePIDT_Sequential; }));
    // With turns, four finds must be split. Whose turn comes first is left open, so the test asks
    // just for at least one kept and one gone.
    EXPECT_THAT(KeptFinds(4), testing::AllOf(testing::Contains(true), testing::Contains(false))) << "by turns";
    Press("tab");  // the last one
    EXPECT_TRUE(Comes([] { return UIPartyManager::GetDistributionType() == ePIDT_Free; }));
    Press("okBtn");

    EXPECT_TRUE(IsHeard(eChattingType_Party, "Stay behind me."));
    EXPECT_THAT(KeptFinds(4), testing::Each(true)) << "freely";
    // The choice on the board decides who is exiled, so it comes before the button, and the count
    // is taken before anything is sent.
    ui::test::Press(cell(1, 0));
    const size_t before = raiders();
    Press("exileBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return raiders() < before; }, kFrame));
    EXPECT_TRUE(IsHeard(eChattingType_Raid, "To the gate!"));
    Press("exitBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !NetData::HaveGuildRaidPary(); }, kFrame));
    // The sender hears himself while he is in a raid, as the line above proved, so silence here
    // means that the channel is closed to him.
    EXPECT_FALSE(IsHeard(eChattingType_Raid, "Is anybody there?")) << "only raiders hear each other";
}

TEST_F(GuildRaidTest, ACutLineCostsNoPlace) {
    Join("Lantern Watch");
    MClient::OnReqGuildRaiderEnter();
    ASSERT_TRUE(Comes([] { return NetData::HaveGuildRaidPary(); }));
    MClient::OnReqGuildRaidInvitation();
    // Both halves matter after the return: the raid must still have its members, and the player
    // must still be its master.
    const auto isLed = [] {
        return UIPartyManager::GetPartyMember(false).size() >= 3 &&
               NetData::GetGuildRaidMasterCuid() == NetData::GetCharInfoCuid();
    };
    ASSERT_TRUE(Comes(isLed));
    practice.server->game.CutConnections();
    // The client has to forget the raid first. Otherwise its old data would satisfy the next wait
    // at once, and nothing would be proved about coming back.
    ASSERT_TRUE(Comes([] { return !NetData::HaveGuildRaidPary(); }));
    PressWhatUntil([] { return Reach("gameStartBtn"); }, isLed, "coming back");
}

TEST_F(GuildRaidTest, AsksOnceHoweverOftenOneIsCalled) {
    Join("Lantern Watch");
    Press("closeBtn");
    // Three invitations in a row, sent straight from the server's side without a raid that calls.
    // One answer has to settle all three, whether it is no or yes.
    const auto call = [this] {
        for (int time = 0; time < 3; ++time) Me().Send(projectvosk_messages::NotiGuildRaidInvitation());
    };
    call();
    Press("twoBtnNoComp");
    Wait();
    EXPECT_FALSE(Reach("twoBtnYesComp"));
    // Having declined before must not silence later calls, so the question is expected again.
    call();
    Press("twoBtnYesComp");
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIGuildAttackPanel>(); }));
    Wait();
    EXPECT_FALSE(Reach("twoBtnYesComp"));
}

// By then the raid may be over, and "Yes" would begin another one.
TEST_F(GuildRaidTest, ACallThatWaitedForLongIsDropped) {
    Join("Lantern Watch");
    // This question stays open and holds the invitation back behind it. Seventy seconds are too
    // long for it to wait, while the fifty further down are still in time.
    Press("leaveBtn");
    Await("twoBtnNoComp");
    Me().Send(projectvosk_messages::NotiGuildRaidInvitation());
    Wait(70);
    Press("twoBtnNoComp");
    Wait();
    EXPECT_FALSE(Reach("twoBtnYesComp"));

    Press("leaveBtn");
    Await("twoBtnNoComp");
    Me().Send(projectvosk_messages::NotiGuildRaidInvitation());
    Wait(50);
    Press("twoBtnNoComp");
    Await("twoBtnYesComp");
    // Eighty seconds have now passed since the call was sent, more than the seventy that dropped
    // the first one. The time to answer therefore runs from when the question is shown.
    Wait(30);
    EXPECT_TRUE(Reach("twoBtnYesComp")) << "there is as long to answer as for any other";
}

// Also those that are full, and of whose members nobody knows anything.
TEST_F(GuildRaidTest, EachGuildThatIsFreeComesIntoAUnion) {
    Found("Ravens");
    Guild& own = *GuildOf(Me());
    DropItem(Me(), 2, 5000);
    const auto has = [](uint32_t guild) {
        return std::ranges::any_of(NetData::GetUnionMemberInfos(),
                                   [=](const auto& member) { return member->GuildGsn == guild; });
    };
    MClient::OnReqCreateUnion("Nightfriends");
    ASSERT_TRUE(Comes([] { return UIGuildManager::IsUnionMaster(); }));
    for (const Guild& each : Guilds::Of(*practice.server).all) {
        // The player's own guild is in already, and one that belongs to another union isn't free
        // to come.
        if (&each == &own || UnionOf(*practice.server, each)) continue;
        const uint32_t guild = uint32_t(each.Id());
        MClient::OnReqUnionInvitation(guild);
        EXPECT_TRUE(Comes([&] { return has(guild); })) << *each.info->Name;
        // Sent away again before the next is invited, so that the union never holds more than two
        // guilds and can't fill up during the loop.
        MClient::OnReqUnionMemberKick(guild);
        EXPECT_TRUE(Comes([&] { return !has(guild); }));
    }
}

TEST_F(GuildRaidTest, StandsWithOthers) {
    Found("Ravens");
    DropItem(Me(), 2, 5000);
    UIMgr::OpenPanel<GuildUnionAdminPopup>();
    Type("searchInput", "pact");
    Press("searchBtn");
    const auto panel = UIMgr::GetPanel<GuildUnionAdminPopup>();
    ASSERT_TRUE(practice.Until([&] { return !panel->rows.GetItemList().empty(); }, kFrame));
    Look("union-search");
    Press("createOkBtn");
    Type("nameInput", "Nightfriends");
    Look("union-founding");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIGuildManager::IsUnionMaster(); }, kFrame));
    EXPECT_TRUE(IsHeard(eChattingType_Union, "Welcome, friends!"));

    Wait();
    // The pages used here are 2 for finding guilds, 0 for letters and 1 for members. The same
    // panel stays open throughout.
    ui::test::Press(panel->pages[2]);
    Type("searchInput", "heron");
    Press("searchBtn");
    Press("firstBtn");
    ASSERT_TRUE(Comes([] {  // it may answer at once
        return NetData::GetUnionInvitationInfos().size() == 1 || NetData::GetUnionMemberInfos().size() == 2;
    }));
    ui::test::Press(panel->pages[0]);
    ASSERT_TRUE(practice.Until([] { return NetData::GetUnionRequireInfos().size() == 1; }, kFrame))
        << "another guild asks by itself";
    Wait();
    Look("union-letters");
    // The list may hold the invitation that was sent as well as the request that came in. A row
    // that can be declined is the request, and its first button accepts it.
    panel->rows.ForEachShown([](UnionRow& row) {
        if (row.secondBtn.IsSwitchedOn()) ui::test::Press(row.firstBtn);  // can also be declined
    });
    Press("twoBtnYesComp");
    ASSERT_TRUE(Comes([] { return NetData::GetUnionMemberInfos().size() == 3; })) << "and the one that was invited";
    ui::test::Press(panel->pages[1]);
    Wait();
    Look("union-members");
    // Mastership is handed to another guild first, and leaving is tried once the client knows that
    // the player is no longer master.
    Press("firstBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return !UIGuildManager::IsUnionMaster(); }, kFrame));
    Press("leaveCancelBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !UIGuildManager::IsUnionSpecified(); }, kFrame));
}
