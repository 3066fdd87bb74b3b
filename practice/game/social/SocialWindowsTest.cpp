// What players see of each other, pressed on the real screens.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/social/Friends.h"
#include "client/model/social/Party.h"
#include "client/receive/Traffic.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/World.h"
#include "features/social/party/Invitations.h"
#include "gamedata/rows/PartyTable.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "rules/party/MyParty.h"
#include "ui/actions/PartyActions.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Social.h"
#include "ui/kit/Tabs.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIFriendPanel;

using namespace practice;

namespace {

struct SocialWindowsTest : PlayTest {
    // Needs the actor as well as the town, because tests read its stage and position unchecked.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    // The item whose count must fall when a teleport is paid for.
    static constexpr uint32_t kGold = 2;
};

}  // namespace

TEST_F(SocialWindowsTest, FoundsAPartyThatNeighboursJoinAndRunsIt) {
    GiveExp(Me(), 200);  // parties open at level 2
    ASSERT_TRUE(Comes([] {
        // Closed on each look, since the popup may open some time after the level was reached and
        // would cover the button.
        UIMgr::CloseRaw("UIQuestAcceptPopUp", 0);  // the new level's quests aren't wanted now
        return NetData::GetPlayerLevel() == 2 && Reach("partyBtn");
    }));
    Press("partyBtn");
    Await("joinBtn");
    Look("party-find");
    Press("makeBtn");
    Await("confirmBtn");
    Look("party-terms");
    Press("confirmBtn");
    // The founder and the two neighbours who come after 2 and 5 seconds.
    ASSERT_TRUE(Comes([] { return UIPartyManager::GetMemberCount() == 3; }));
    Wait(3);
    Look("party-hud");
    Press("partySetBtn");
    Await("recruitBtn");
    Look("party-own");
    Press("inviteBtn");
    Await("nameInput");
    Look("party-add");
    Type("nameInput", "Hedda");
    UIMgr::CloseLastPanel();
    Press("settingsBtn");
    Look("party-settings");
    Press("cancelBtn");
    // Picks the first entry of the choice, which must arrive as the sequential distribution.
    ui::test::Press(dynamic_cast<ui::Choice&>(Await("distribution"))[0]);
    using enum NetData::ePartyItemDistributionType;
    EXPECT_TRUE(Comes([] { return UIPartyManager::GetDistributionType() == ePIDT_Sequential; }));
    Press("kickBtn");
    Press("twoBtnYesComp");
    // Three less the one who was kicked.
    EXPECT_TRUE(Comes([] { return UIPartyManager::GetMemberCount() == 2; }));
    Press("closeBtn");

    // A member's cuid is also the id of his actor, so it can serve as a target. He must be alive
    // on the leader's stage, or CheckTarget would release the target again.
    const uint64_t other = NetData::GetPartyInfoCharacters().back()->Cuid;
    MClient::OnReqTargetShare(projectvosk_enum::eTargetShareType::TST_Party, other);
    EXPECT_TRUE(Comes([=] { return NetData::GetPartyInfoTargetShareSuid() == other; }));
    Press("buffBtn");
    Look("party-buffs");
    Press("teleportBtn");
    Look("party-teleport");
    // Counted before the confirmation, because that is the press that pays.
    const uint64_t owned = NetData::GetStackableItemCount(kGold);
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([=] { return NetData::GetStackableItemCount(kGold) < owned; }));
    Press("leaveBtn");
    Press("twoBtnYesComp");
    // Leaving must end the party and also close its window.
    EXPECT_TRUE(Comes([] { return !UIPartyManager::hasNormalParty() && !UIMgr::isOpenPanel<UIPartyPanel>(); }));
}

TEST_F(SocialWindowsTest, APartyIsForTheVeryGardenThatOneWantedToEnter) {
    // The goal must become the step and not the dungeon above it: 5201, not 5200.
    constexpr uint32_t kFrost = 5200, kFirstStep = 5201;  // on Tuesdays and Fridays; today is Monday
    UIPartyManager::OnClickBtn_Entry({.type = eContentsType::RuneDungeon, .dungeonTid = kFrost, .subTid = kFirstStep});
    for (const char* button : {"twoBtnYesComp", "makeBtn", "confirmBtn"}) Press(button);
    // More than one member shows that a neighbour accepted this goal too; the exact number doesn't
    // matter here.
    ASSERT_TRUE(Comes([] { return UIPartyManager::GetMemberCount() > 1; }));
    EXPECT_EQ(uint32_t(UIPartyManager::GetPartyTableData()->TID), kFirstStep);
    UIMgr::OpenPanel<UIPartyInfoPopupPanel>();
    // Founding a party for a closed dungeon is allowed; entering is what must be refused, with a
    // toast that gives the reason.
    Press("enterBtn");
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    // The cast relies on the first declared node of the toast being its text.
    const ui::Node* toast = UIMgr::GetPanel<UIToastErrorMassage>()->Declared()[0];
    EXPECT_EQ(static_cast<const ui::Text*>(toast)->Value(), "This dungeon is closed today.");
}

// Whatever they were when they became friends.
TEST_F(SocialWindowsTest, FriendsAndTheWatchedAreKnownAsTheyAreNow) {
    const std::string first = PlayAs("Anna");
    const uint64_t anna = Mine().Cuid();
    // Renamed on the server while nobody has her as a friend yet, so the old name used below is
    // outdated from the start.
    Mine().Info().NickName = "Falcon";
    // Read while she is the one being played; after the switch Mine() is somebody else.
    const int64_t power = CombatPowerOf(Mine());
    PlayAs(first);
    // Taken after switching back, so these lists belong to the first character.
    auto& state = Mine().state;
    auto& friendThen = protocol::Add(state.listFriendDataMsg);
    auto& watchedThen = protocol::Add(state.listAlertUserInfo);
    auto& askedThen = protocol::Add(state.listFriendReadyDataMsg);
    // The three references point into three different lists, so adding to one doesn't invalidate
    // another.
    friendThen.Cuid = watchedThen.Cuid = askedThen.Cuid = anna;
    friendThen.NickName = watchedThen.NickName = askedThen.NickName = "Anna";
    friendThen.CharacterTid = watchedThen.Cid = 101;
    // Old name and a power of 1 are what was saved at the time; neither may reach the client.
    friendThen.CombatPower = 1;
    // The lists are sent anew at sign-in, which is where the current values have to be filled in.
    ComeBackAfter(1);
    const auto* known = NetData::GetFriendDataMsg(anna);
    const auto* watched = NetData::GetAlertData(anna);
    const auto* asked = NetData::GetFriendReadyByCuid(anna);
    ASSERT_TRUE(known && watched && asked);
    EXPECT_EQ(known->NickName, "Falcon");
    EXPECT_EQ(watched->NickName, "Falcon");
    EXPECT_EQ(asked->NickName, "Falcon");
    EXPECT_EQ(known->CombatPower, power);
}

TEST_F(SocialWindowsTest, InvitationsWaitForTutorialsAndEachHasItsTime) {
    auto& parties = practice.server->parts.Get<Parties>().all;
    // The first three are those that neighbours found by themselves soon after the start.
    ASSERT_TRUE(Comes([&] { return parties.size() >= 3; }));
    // The iterators are used again after two more parties were founded, so the container must keep
    // them valid as it grows.
    const auto first = parties.begin(), second = std::next(first), third = std::next(second);
    const auto waiting = [] { return UIPartyManager::invitePartyMessageList->size(); };
    constexpr uint32_t kOfPotions = 202010;
    TutorialMgr::instance()->StartTutorial(kOfPotions);
    ASSERT_TRUE(TutorialMgr::instance()->IsActive());
    std::vector<int64_t> answered;
    platform::Entity hearer;
    Traffic::listeners.Add({&hearer, [&](Traffic::Way, Vud::MessageType type, const protocol::Message& message) {
                                using Answer = projectvosk_messages::ReqInvitePartyAccept;
                                // The type is checked before the cast, which is unchecked. The ids
                                // are noted in the order in which the answers pass.
                                if (int32_t(type) == Answer::messageType)
                                    answered.push_back(static_cast<const Answer&>(message).party_oid);
                            }});
    Invite(*practice.server, *first, Me());
    // Long enough for an invitation to show if the tutorial didn't hold it back. Its own time
    // mustn't run meanwhile: the first still has to be among the three counted below.
    Wait(12);
    EXPECT_FALSE(Reach("declineBtn"));
    TutorialMgr::instance()->EndTutorial();
    Await("declineBtn");
    Invite(*practice.server, *second, Me());
    Invite(*practice.server, *third, Me());
    ASSERT_TRUE(Comes([=] { return waiting() == 3; }));
    Look("party-invitation");
    // Nothing is pressed here. The first leaves on its own, and the list at the end shows that
    // this too sends an answer.
    ASSERT_TRUE(Comes([=] { return waiting() == 2; })) << "the first runs out";
    // Declines the second, which leaves the third alone; with the two new ones below there are
    // three again.
    Press("declineBtn");
    for (const char* name : {"Rowan", "Hedda"})
        Invite(*practice.server, Found(*practice.server, FindNeighbour(name)->id, first->goal, 1, 99), Me());
    ASSERT_TRUE(Comes([=] { return waiting() == 3; }));
    // The oldest one waiting is on show, so this accepts the third.
    Press("acceptBtn");
    ASSERT_TRUE(Comes([] { return UIPartyManager::hasNormalParty(); }));
    EXPECT_EQ(PartyOf(*practice.server, NetData::GetCharInfoCuid()), &*third);
    // Having a party makes the remaining two pointless, so the count goes from 3 to 0.
    EXPECT_TRUE(Comes([=] { return !waiting(); }));
    // Gives an unwanted answer for those two the time to turn up before the list is compared.
    Wait(1);
    EXPECT_THAT(answered, testing::ElementsAre(first->id, second->id, third->id)) << "the others just go";
}

TEST_F(SocialWindowsTest, APlayerInSightIsInvitedWatchedAndAskedForFriendship) {
    const Neighbour& rowan = *FindNeighbour("Rowan");
    // Placed where the player stands, so that the client gets to see the unit and can target it.
    practice::Bring(*StageOf(Me()), rowan, ActorOf(Me())->position);
    ASSERT_TRUE(Comes([&] { return CharacterMgr::GetUnit(rowan.id); }));
    GiveExp(Me(), 200);  // parties open at level 2
    ASSERT_TRUE(Comes([] { return NetData::GetPlayerLevel() == 2; }));
    // Who wanders off is let go.
    const auto press = [&](const char* button) {
        ui::test::Press(Await(button, [&]() -> ui::Node* {
            UIMgr::CloseRaw("UIQuestAcceptPopUp", 0);  // the new level's quests aren't wanted now
            if (MyUnit().GetTargetSuid() != rowan.id) MyUnit().SetTarget(rowan.id);
            return Reach(button);
        }));
    };
    press("partyInviteBtn");
    Look("player-in-sight");
    Press("twoBtnYesComp");  // founds one first
    ASSERT_TRUE(Comes([] { return UIPartyManager::hasNormalParty(); }));
    press("partyInviteBtn");
    // The neighbour answers the invitation after 2 seconds, so the second member is waited for.
    EXPECT_TRUE(Comes([] { return UIPartyManager::GetMemberCount() == 2; }));
    press("alterAddBtn");
    // Asked for in capitals, which shows that the case of a name doesn't matter in the search.
    EXPECT_TRUE(Comes([] { return NetData::HaveAlertData("ROWAN"); }));
    press("whisperBtn");
    // The name is expected to be filled in already; nothing was typed.
    EXPECT_EQ(dynamic_cast<ui::InputField&>(Await("whisperInput")).Value(), "Rowan");
    UIMgr::CloseLastPanel();
    Press("menuListBtn");
    Press("friendBtn");
    Wait();
    dynamic_cast<ui::Tabs&>(Await("friendTab")).Select(1);
    Look("friends-watched");
}

TEST_F(SocialWindowsTest, WhoWasDeclinedIsNewsWhenHeAsksAgain) {
    const auto isNews = [] { return !ReddotMgr::GetContenstUpdateValue(eReddotContentsType::FriendInvited).empty(); };
    // The character starts with a request that he hasn't looked at.
    ASSERT_TRUE(Comes(isNews));
    projectvosk_messages::NotiFriendRequireAdd again;
    // A copy, made before declining, since the list it comes from is empty afterwards.
    again.FriendReadyDataMsg.Ensure() = *NetData::GetFriendReadyDataMsgs()[0];
    UIMgr::OpenPanel<UIFriendPanel>();
    Press("applicationsBtn");
    Press("rowBtn");
    // Looking at the row is enough to make it old news, before an answer is given.
    EXPECT_TRUE(Comes([&] { return !isNews(); }));
    Press("declineBtn");
    EXPECT_TRUE(Comes([] { return NetData::GetFriendReadyDataMsgs().empty(); }));
    // The same request once more. It must count as new although it was seen before.
    Me().Send(again);
    EXPECT_TRUE(Comes(isNews));
}

TEST_F(SocialWindowsTest, WhoWasDeletedSinceCanBeDeclined) {
    auto& requests = Mine().state.listFriendReadyDataMsg;
    // Leaves exactly one request, from a cuid that belongs to no character. It is called a second
    // time below, because declining empties the list.
    const auto byNobody = [&] {
        requests.resize(1);
        requests[0].Ensure().Cuid = 987'654;
        requests[0]->NickName = "Gone";
    };
    byNobody();
    projectvosk_messages::NotiFriendRequireAdd notice;
    notice.FriendReadyDataMsg = requests[0];
    // The server's list was changed directly, so the client has to be told separately.
    Me().Send(notice);
    UIMgr::OpenPanel<UIFriendPanel>();
    Press("applicationsBtn");
    Press("acceptBtn");
    Wait();
    // Accepting can't work without a character, and the failed attempt must leave the request
    // there to be declined.
    EXPECT_TRUE(NetData::GetFriendReadyByCuid(987'654));
    Press("declineBtn");
    EXPECT_TRUE(Comes([] { return !NetData::GetFriendReadyByCuid(987'654); }));
    // The client's list was checked above; this is the one the server keeps.
    EXPECT_TRUE(requests.empty());

    byNobody();
    ComeBackAfter(1);
    // Put back into the saved state, such a request must be dropped at the next sign-in and not
    // shown.
    EXPECT_TRUE(NetData::GetFriendReadyDataMsgs().empty());
}

TEST_F(SocialWindowsTest, AcceptsAFriendAndAsksForAnotherWhoAnswersLater) {
    UIMgr::OpenPanel<UIFriendPanel>();
    Await("applicationsBtn");
    Look("friends-none");
    Press("applicationsBtn");
    Await("acceptBtn");
    Look("friends-requests");
    // Two quick presses must count as one.
    EXPECT_EQ(PressTwice("acceptBtn"), 1);
    // Found in capitals as well, like the name of the watched.
    EXPECT_TRUE(Comes([] { return NetData::HaveFriendDataMsgs("FENJA"); }));
    UIMgr::CloseLastPanel();
    Press("addFriendBtn");
    Type("inputText", "Rowan");
    Press("notiButton");
    // The open request has to be on record before signing out, or there would be nothing to answer
    // meanwhile.
    ASSERT_TRUE(Comes([] { return !NetData::GetFriendReadyDataMsgs().empty(); }));
    // The answer isn't waited for while playing; it must have been given by the time the player
    // signs in again.
    ComeBackAfter(1);
    EXPECT_TRUE(Comes([] { return NetData::HaveFriendDataMsgs("ROWAN"); })) << "he had no time to answer";
    UIMgr::OpenPanel<UIFriendPanel>();
    Wait(2);
    Look("friends");
}
