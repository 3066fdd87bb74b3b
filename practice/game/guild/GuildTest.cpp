/*
 * Plays the guild features the way a player would, by pressing the client's buttons by name, and
 * checks both what the client then holds in NetData and what the practice server keeps in Guilds.
 * Both sides run inside the test, so a test can also reach into the server's records to apply,
 * invite, admit or remove somebody without a second client. Answers take frames to arrive, so a
 * press is mostly followed by Until, Comes or Await before anything is compared. Look takes the
 * shown state under a name, and ComeBackAfter carries a test over to a later day.
 */
#include "client/model/guild/GuildJoining.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Guild.h"
#include "features/guild/panel/GuildPopups.h"
#include "features/guild/panel/MemberActions.h"
#include "features/guild/skills/SkillPage.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/GuildPlay.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Storage.h"
#include "protocol/message_guild.h"
#include "rules/guild/GuildDays.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;
using enum projectvosk_enum::eGuildPosition;

namespace {

using Dots = eReddotContentsType;

// The item id under which gold is counted and dropped here.
constexpr uint32_t kGold = 2;

struct GuildTest : GuildPlay {
    // The list holds bare ids, and what they stand for depends on the place: the inviting guild
    // for GuildInvitation, the applicant's cuid for GuildJoinRequire, the item for
    // GuildStorageItem.
    static bool IsNews(Dots place, uint64_t id) {
        return std::ranges::count(ReddotMgr::GetContenstUpdateValue(place), id) > 0;
    }
    // Waits for a row whose text contains the name. The text also carries the level, as in "Lv.6",
    // so comparing for equality would find nothing. The tests open the Members tab before they
    // call this, since the rows come from that page.
    GuildMemberRow& Member(std::string_view name) {
        GuildMemberRow* found = nullptr;
        practice.Until(
            [&] {
                // The walk doesn't stop at a match, so of several rows containing the name the
                // last one wins. A name that is part of another member's name would be ambiguous.
                Window().memberPage.members.ForEachShown([&](GuildMemberRow& row) {
                    if (row.nameText.Value().find(name) != std::string::npos) found = &row;
                });
                return found;
            },
            kFrame);
        // Until may also end because time ran out, and then found is still null. Throwing names
        // the member in the test's failure instead of handing out a null row.
        if (!found) throw ui::test::Missed("no member " + std::string(name));
        return *found;
    }
};

}  // namespace

TEST_F(GuildTest, IsJoinedAndLeft) {
    OpenGuild();
    Look("guild-lobby");
    EXPECT_EQ(UIMgr::GetPanel<UIGuild_LobbyPanel>()->guilds.GetItemList().size(), 3u);
    ui::test::Press(RowOf("Lantern Watch").firstBtn);
    // Being in the guild is data and the open panel is a window; they needn't come in the same
    // frame, so both are awaited together.
    ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_LobbyPanel>());
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "Lantern Watch");
    EXPECT_GT(NetData::GetGuildMemberDatasCnt(), 3);
    // Each guild's master has to be known to FindSomebody by the name the guild shows, also where
    // he is an invented neighbour.
    for (const Guild& each : Guilds::Of(*practice.server).all)
        EXPECT_TRUE(FindSomebody(*practice.server, *each.info->MasterNickName))
            << "can't be written to: " << *each.info->MasterNickName;
    Look("guild-info-member");
    Press("leaveBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !IsIn() && !UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "");
}

// Remove keeps a copy of the member's record with the character, and Enter copies the day's
// attendance and donations from it into the new record. So after joining again the attendance
// button stays away and the donation counter still stands at one.
TEST_F(GuildTest, RewardsADayOnceAlsoWhoLeavesAndJoinsAgain) {
    Join("Lantern Watch");
    Press("attendanceBtn");
    Await("touchInfoText");  // of the reward
    PressUntil("touchInfoText", [] { return Reach("leaveBtn"); });
    // Donates on the server without the window. This row counts as a normal donation, which is the
    // counter compared at the end.
    Donate(*practice.server, *GuildOf(Me()), OwnMember(Me()),
           *GameCoreGroupLowData::GetGuildDonationDataByDonationType(1));
    Press("leaveBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(Comes([] { return !IsIn() && !UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }));
    // Remove wrote the time of leaving here. With the map emptied, the second Join on the same day
    // meets no trace of it.
    Guilds::Of(*practice.server).leftDT.clear();
    Join("Lantern Watch");
    // The missing attendance button proves something only once the page is shown, and the leave
    // button tells that it is.
    Await("leaveBtn");
    EXPECT_FALSE(Reach("attendanceBtn"));
    EXPECT_EQ(OwnMember(Me()).NormalDonationCnt, 1u);
}

TEST_F(GuildTest, IsFoundedAndRun) {
    const uint64_t gold = NetData::GetStackableItemCount(2);
    Found("Ravenclad");
    // Nine letters were typed and the last one is cut off.
    EXPECT_EQ(NetData::GetGuildDataName(), "Ravencla") << "eight letters";
    // Founding by way of Found leaves 9,500 more gold than before: 10,000 come in and 500 are
    // paid. Who began with 1,000 would end with 10,500.
    EXPECT_EQ(NetData::GetStackableItemCount(2), gold + 10'000 - 500);
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "Ravencla");
    Look("guild-info-master");

    Press("attendanceBtn");
    ASSERT_TRUE(practice.Until([] { return NetData::GetGuildAttendanceCntData().TodayCnt == 1; }, kFrame));
    // Experience and contribution reach the client apart from the attendance count, so each is
    // awaited for itself instead of being read right after it.
    EXPECT_TRUE(Comes([] { return NetData::GetGuildData().Exp > 0; })) << "which the open window shows";
    EXPECT_TRUE(Comes([&] { return NetData::GetGuildMemberData(Mine().Cuid())->TotalContribution > 0; }));
    Await("touchInfoText");  // of the reward
    // The reward lies over the guild window. It is pressed away until the button beneath can be
    // reached, else the next press would miss.
    PressUntil("touchInfoText", [] { return Reach("noticeBtn"); });
    EXPECT_FALSE(Reach("attendanceBtn")) << "once a day";
    Press("noticeBtn");
    Type("noticeInput", "Bring torches.");
    // The same button first opens the notice for writing and then sends what was typed.
    Press("noticeBtn");
    ASSERT_TRUE(practice.Until([] { return NetData::GetGuildDataNotice() == "Bring torches."; }, kFrame));
    // Goes out to the login screen and in again, so that the notice has to come back from the
    // server and not from a window that stayed open.
    Press("closeBtn");
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    OpenGuild();
    Look("guild-notice");
    EXPECT_EQ(UIMgr::GetPanel<UIGuildNoticePopup>()->noticeText.Value(), "Bring torches.");
}

// The guild that invites newcomers has a master who never comes.
TEST_F(GuildTest, IsTakenOverWhenItsMasterStaysAway) {
    // Nothing in the test sends this invitation; it comes by itself to a new character.
    const auto isInvited = [] { return !NetData::GetGuildInvitationInfoListForCharacters().empty(); };
    ASSERT_TRUE(practice.Until(isInvited, kFrame));
    OpenGuild();
    // The second tab of the lobby holds the invitations; there the first button of a row accepts
    // and the second declines.
    ui::test::Press(UIMgr::GetPanel<UIGuild_LobbyPanel>()->mainTab[1]);
    Wait();
    Look("guild-invited");
    Press("firstBtn");
    ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    // Enter ends whatever was waiting for the newcomer, and EndWaiting tells him so in a notice of
    // its own. The list therefore may empty a little later than the joining itself.
    EXPECT_TRUE(Comes([&] { return !isInvited(); })) << "the server says so after the answer";
    Open(eGuildTab::Members);
    Look("guild-without-master");
    Press("takeOverBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return UIGuildManager::IsGuildMaster(); }, kFrame));
    Wait();
    EXPECT_FALSE(Reach("takeOverBtn"));
}

TEST_F(GuildTest, TakesPromotesAndRemovesMembers) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    // Somebody may have applied to the new guild by himself already. Applying again would put him
    // on the list twice, and the counts below would no longer fit.
    const auto ask = [&](std::string_view name) {
        const Somebody who = FindSomebody(*practice.server, name);
        if (std::ranges::none_of(guild.applicants, [&](const auto& each) { return each->NickName == name; }))
            Apply(*practice.server, guild, who);
    };
    ask("Corvin");
    ask("Elke");
    Open(eGuildTab::Members);
    Press("joinBtn");
    Look("guild-joining");
    // The founder is the first member, so the count is 2 after the first acceptance and 3 after
    // the second.
    for (size_t members = 2; members < 4; ++members) {
        // Two quick presses may send one request only; a second one would ask for somebody who is
        // already accepted.
        EXPECT_EQ(PressTwice("acceptBtn"), 1);
        ASSERT_TRUE(practice.Until([&] { return size_t(NetData::GetGuildMemberDatasCnt()) == members; }, kFrame));
        // Gives the list time to drop the accepted applicant, so that the next press meets the
        // button of the one who is left.
        Wait();
    }
    ClosePopups();
    // Index 0 is the founder, and Enter appends the others in the order they were accepted. Their
    // names are read from the guild because that order needn't be the one in which they asked.
    // They are copied, as the kick below changes the list.
    const std::string first = guild.members[1]->Nickname, second = guild.members[2]->Nickname;

    ui::test::Press(Member(first).pressBtn);
    Look("guild-member");
    Press("appointBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return guild.members[1]->GuildPosition == GuildPosition_SubMaster; }, kFrame));
    ui::test::Press(Member(second).pressBtn);
    Press("kickBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetGuildMemberDatasCnt() == 2; }, kFrame));
    Look("guild-members");
}

// Of most other guilds nobody but the master is known, who never comes.
TEST_F(GuildTest, InvitesNobodyWhoLeadsAnother) {
    Found("Ravens");
    for (const Guild& each : Guilds::Of(*practice.server).all) {
        if (&each == GuildOf(Me())) continue;
        const std::string master = each.info->MasterNickName;
        // Asks the server directly, since the answer's error code is what counts. The name is
        // passed by value because a coroutine keeps its parameters across co_await but not what a
        // lambda captured. Zero stands for no error, so an invitation that went through fails the
        // comparison.
        const auto refusal = practice.Await([](std::string name) -> platform::Task<int> {
            const auto reply = co_await MClient::OnReqGuildInvitation(name);
            co_return reply.error ? int(projectvosk_enum::eServerErrorCode(reply.error->Code)) : 0;
        }(master));
        EXPECT_EQ(refusal, int(projectvosk_enum::eServerErrorCode::Guild_InvitationAlreadyJoined)) << master;
    }
    // A refusal must leave nothing behind on the server either.
    EXPECT_TRUE(GuildOf(Me())->invited.empty());
}

// Sets the guild's points to each step of the table in turn. Each step has to change the stats,
// and none of them may fall below the step before. If one step raises attack and the next only
// defence, attack must still be as high at the next.
TEST_F(GuildTest, EachStepOfItsPointsBringsWhatTheFormerOnesDid) {
    Found("Ravens");
    auto former = StatsOf(Mine());
    for (const auto* step : GameCoreGroupLowData::GetGuildPointBuffDataListAll()) {
        OwnMember(Me()).GuildPoint = step->GuildPoint;
        ASSERT_TRUE(Comes([&] { return StatsOf(Mine()) != former; })) << step->GuildPoint;
        const auto now = StatsOf(Mine());
        for (const auto& [stat, value] : former) EXPECT_GE(now.at(stat), value) << step->GuildPoint << ' ' << int(stat);
        former = now;
    }
}

// PressTwice gives the number of requests that two presses in a row caused. One guild lets
// applicants wait and the other takes them at once, so both kinds of button are covered.
TEST_F(GuildTest, AsksOnceForTwoPresses) {
    OpenGuild();
    EXPECT_EQ(PressTwice(RowOf("Wolves of Crow Wood").firstBtn), 1) << "Apply";
    ASSERT_TRUE(Comes([] { return !NetData::GetGuildRequireInfoListForCharacters().empty(); }));
    EXPECT_EQ(PressTwice(RowOf("Lantern Watch").firstBtn), 1) << "Join";
    ASSERT_TRUE(Comes([] { return IsIn(); }));
}

TEST_F(GuildTest, AnswersByTheNextEvening) {
    const uint64_t first = Mine().Cuid();
    OpenGuild();
    ui::test::Press(RowOf("Wolves of Crow Wood").firstBtn);
    ASSERT_TRUE(Comes([] { return !NetData::GetGuildRequireInfoListForCharacters().empty(); }));
    // Nobody accepts the application here; a day later it must have been answered without anybody
    // doing so.
    ComeBackAfter(1);
    ASSERT_TRUE(Comes([] { return IsIn(); }));

    PlayAs("Anna");
    Guild& guild = *Guilds::Of(*practice.server).FindOf(first);
    Admit(*practice.server, guild, {&Mine()});
    // Leaves the first character marked as playing, which must be put right when the server starts
    // again.
    guild.Find(first)->IsPlay = true;  // the server ends before it knows better
    // Contribution and its date belong together: the date says in which week the 10 were earned.
    // Seven days later it is another week whatever weekday the test runs on, so the count must
    // read 0.
    guild.Find(Mine().Cuid())->WeeklyContribution = 10;
    guild.Find(Mine().Cuid())->LastContributionDT = Accounts::Now();
    const int64_t before = Accounts::Now();
    ComeBackAfter(7);
    ASSERT_TRUE(Comes([] { return IsIn(); }));
    Wait(2);
    EXPECT_FALSE(NetData::GetGuildMemberData(first)->IsPlay);
    // The first character wasn't played after this moment, so his last visit can't be later than
    // it.
    EXPECT_LE(NetData::GetGuildMemberData(first)->LastConnDT, before);
    EXPECT_EQ(NetData::GetGuildMemberData(Mine().Cuid())->WeeklyContribution, 0u) << "another week";
}

// Also who had another name, level and class when he joined.
TEST_F(GuildTest, KnowsItsMembersAsTheyAreNow) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    const uint64_t me = Mine().Cuid();
    Open(eGuildTab::Members);
    GiveExp(Me(), 100'000);
    // Compares the member's record on the client with the character as he is now. Name, level and
    // combat power are copies in that record and have to follow the character.
    const auto isTrue = [this, me] {
        const auto* shown = NetData::GetGuildMemberData(me);
        return shown && shown->Nickname == *Mine().Info().NickName && shown->Level == LevelOf(Mine()) &&
               shown->CombatPower == CombatPowerOf(Mine());
    };
    ASSERT_TRUE(Comes([&] { return LevelOf(Mine()) > 5 && isTrue(); })) << "while the window is open";
    UIMgr::PanelsAllClose();

    // Plants a record that is out of date in level and combat power, and with the line after next
    // also in name. Coming back a day later has to refresh all three, and the master's name, which
    // the guild's info keeps as a copy of its own.
    guild.members[0]->Level = 1;  // as a server kept it that didn't look again
    guild.members[0]->CombatPower = 286;
    Mine().Info().NickName = "Falcon";
    ComeBackAfter(1);
    EXPECT_TRUE(isTrue());
    EXPECT_EQ(NetData::GetGuildData().MasterNickName, "Falcon");
    UIMgr::PanelsAllClose();
    for (const auto& [tab, name] :
         {std::pair{eGuildTab::Info, "info"}, {eGuildTab::Members, "members"}, {eGuildTab::Ranking, "ranking"}}) {
        Open(tab);
        Look(std::string("guild-next-evening-") + name);
    }
    Open(eGuildTab::Members);
    EXPECT_TRUE(Member("Falcon").nameText.Value().find("Lv." + std::to_string(LevelOf(Mine()))) != std::string::npos);
}

// Though the last letter was looked at, and declined.
TEST_F(GuildTest, WhoeverAsksAgainIsNewsAgain) {
    const uint64_t me = Mine().Cuid();
    Guild& inviting = *Guilds::Of(*practice.server).FindByName("Anvil and Oak");
    for (int time = 0; time < 2; ++time) {
        // A new character may hold this guild's invitation already. Only if he has none, as in the
        // second round after declining, is one sent.
        if (!inviting.Takes(me)) Invite(*practice.server, inviting, {&Mine()}, inviting.info->MasterCuid);
        ASSERT_TRUE(practice.Until([&] { return IsNews(Dots::GuildInvitation, inviting.Id()); }, kFrame)) << time;
        UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        Await("searchBtn");
        // Opens the invitations and turns away from them again; that counts as having looked, and
        // the dot goes out although nothing was answered.
        ui::test::Press(UIMgr::GetPanel<UIGuild_LobbyPanel>()->mainTab[1]);
        ui::test::Press(UIMgr::GetPanel<UIGuild_LobbyPanel>()->mainTab[0]);
        ASSERT_TRUE(practice.Until([&] { return !IsNews(Dots::GuildInvitation, inviting.Id()); }, kFrame));
        ui::test::Press(UIMgr::GetPanel<UIGuild_LobbyPanel>()->mainTab[1]);
        Press("secondBtn");
        // The next round may begin only when the server has forgotten the invitation, else Takes
        // would still hold and no new one would be sent.
        ASSERT_TRUE(practice.Until([&] { return !inviting.Takes(me); }, kFrame));
        UIMgr::Close<UIGuild_LobbyPanel>();
        Wait();
    }

    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    const Somebody corvin = FindSomebody(*practice.server, "Corvin");
    const auto isWaiting = [&] {
        return std::ranges::any_of(guild.applicants,
                                   [&](const auto& each) { return each->GuildRequireInfo->Cuid == corvin.Cuid(); });
    };
    // The same from the guild's side: Corvin applies, is looked at, is declined, and applies
    // again. The id is the same both times, so what was seen must be forgotten with the old
    // application.
    for (int time = 0; time < 2; ++time) {
        if (!isWaiting()) Apply(*practice.server, guild, corvin);
        Open(eGuildTab::Members);
        ASSERT_TRUE(practice.Until([&] { return IsNews(Dots::GuildJoinRequire, corvin.Cuid()); }, kFrame)) << time;
        Press("joinBtn");
        Wait();
        ClosePopups();
        EXPECT_FALSE(IsNews(Dots::GuildJoinRequire, corvin.Cuid()));
        Press("joinBtn");
        PressUntil("declineBtn", [&] { return !isWaiting(); });
        ClosePopups();
    }
}

TEST_F(GuildTest, WhatCameWhileOneWasAwayIsNews) {
    constexpr uint32_t kPotion = 220101;
    const uint64_t me = Mine().Cuid();
    Guild& inviting = *Guilds::Of(*practice.server).FindByName("Anvil and Oak");
    ASSERT_TRUE(Comes([&] { return IsNews(Dots::GuildInvitation, inviting.Id()); }));
    UIMgr::OpenPanel<UIGuild_LobbyPanel>();
    Await("searchBtn");
    ui::test::Press(UIMgr::GetPanel<UIGuild_LobbyPanel>()->mainTab[1]);
    Press("closeBtn");
    ASSERT_TRUE(Comes([&] { return !IsNews(Dots::GuildInvitation, inviting.Id()); }));
    // Does something while nobody is in the world. The client then learns of it from the answer to
    // its login and not from a notice, which is the path these cases are about.
    const auto whileAway = [&](const auto& happens) {
        UIMgr::PanelsAllClose();
        GoBack();
        Await("loginButton");
        happens();
        Press("loginButton");
        Await("menuListBtn");
        Wait();
    };
    whileAway([&] {
        // The old invitation has to go first, so that the new one comes from the same guild but
        // isn't the one already looked at. The guild's id alone doesn't tell them apart.
        inviting.invited.clear();
        Invite(*practice.server, inviting, FindSomebody(*practice.server, me), inviting.info->MasterCuid);
    });
    EXPECT_TRUE(Comes([&] { return IsNews(Dots::GuildInvitation, inviting.Id()); })) << "it is another one";

    Join("Lantern Watch");
    Open(eGuildTab::Storage);
    ASSERT_TRUE(Comes([&] { return IsNews(Dots::GuildStorageItem, kPotion); }));
    Press("closeBtn");
    ASSERT_TRUE(Comes([&] { return !IsNews(Dots::GuildStorageItem, kPotion); }));
    whileAway([] {});
    Open(eGuildTab::Storage);
    EXPECT_FALSE(IsNews(Dots::GuildStorageItem, kPotion)) << "seen is seen";
    whileAway([&] {
        // The order matters: FindOf has to see the old guild before the character enters the
        // other. The item's id is the same in both storages, so only the change of guild can make
        // it news again.
        Remove(*practice.server, *Guilds::Of(*practice.server).FindOf(me), me);
        Stock(*practice.server, inviting);
        Admit(*practice.server, inviting, FindSomebody(*practice.server, me));
    });
    Open(eGuildTab::Storage);
    EXPECT_TRUE(Comes([&] { return IsNews(Dots::GuildStorageItem, kPotion); })) << "of another guild";
}

TEST_F(GuildTest, AnInvitationFindsWhoeverIsOnTheWayIntoTheWorld) {
    const uint64_t me = Mine().Cuid();
    Guild& inviting = *Guilds::Of(*practice.server).FindByName("Anvil and Oak");
    GoBack();
    Await("loginButton");
    // Emptied before the login, so that the login's answer has no invitation to bring and the dot
    // below can only come from the one sent on the way.
    inviting.invited.clear();
    Press("loginButton");
    const GameServer& game = practice.server->game;
    // Waits for the stretch in which the character is selected but not yet in the world.
    // FindPlayer without a step finds only who has arrived, so the two calls together mark it.
    ASSERT_TRUE(Comes([&] { return game.FindPlayer(me, Step::CharacterSelected) && !game.FindPlayer(me); }));
    Invite(*practice.server, inviting, FindSomebody(*practice.server, me), inviting.info->MasterCuid);
    Await("menuListBtn");
    EXPECT_TRUE(Comes([&] { return IsNews(Dots::GuildInvitation, inviting.Id()); }));
}

TEST_F(GuildTest, WhatItDoesReachesMembersOnTheWayIntoTheWorld) {
    Join("Lantern Watch");
    const uint64_t me = Mine().Cuid(), corvin = FindSomebody(*practice.server, "Corvin").Cuid();
    UIMgr::PanelsAllClose();
    GoBack();
    Press("loginButton");
    const GameServer& game = practice.server->game;
    ASSERT_TRUE(Comes([&] { return game.FindPlayer(me, Step::CharacterSelected) && !game.FindPlayer(me); }));
    // The newcomer is admitted after the login was asked for, so the notice that Enter sends has
    // to reach members who are still loading. Otherwise the client's list would lack him until the
    // next login.
    Admit(*practice.server, *Guilds::Of(*practice.server).FindOf(me), FindSomebody(*practice.server, corvin));
    Await("menuListBtn");
    EXPECT_TRUE(NetData::GetGuildMemberData(corvin));
}

TEST_F(GuildTest, WhispersToAMemberAndVisitsHim) {
    Join("Lantern Watch");
    DropItem(Me(), kGold, 1000);
    Open(eGuildTab::Members);
    ui::test::Press(Member("Rowan").pressBtn);
    Press("whisperBtn");
    Wait();
    Look("guild-whisper");
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());

    Open(eGuildTab::Members);
    ui::test::Press(Member("Rowan").pressBtn);
    // Read just before the visit, which costs 50. The 1,000 dropped above make sure it can be
    // paid.
    const uint64_t gold = NetData::GetStackableItemCount(kGold);
    Press("teleportBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetStackableItemCount(kGold) == gold - 50; }, kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_GuildPanel>());
    // The client's count was compared above; this one is the server's own.
    EXPECT_EQ(CountOf(Mine(), kGold), gold - 50);
}

// Whoever is removed while he looks at them could only be refused there.
TEST_F(GuildTest, ItsWindowsGoWithIt) {
    Join("Lantern Watch");
    Open(eGuildTab::Storage);
    ui::test::Press(Window().storagePage.views[1]);
    Press("actionBtn");  // to buy something
    Await("buyBtn");
    UIMgr::OpenPanel<UIGuild_SkillActivatePopup>(1u);
    UIMgr::OpenPanel<UIGuild_BenefitPopup>();
    UIMgr::OpenPanel<UIGuild_JoinManagementPopup>();
    // Remove changes the records but sends no notice of a kick, so the test sends it by hand, as
    // the client closes its windows on hearing it.
    Remove(*practice.server, *GuildOf(Me()), Mine().Cuid());
    projectvosk_messages::NotiGuildMemberKick notice;
    notice.Cuid = Mine().Cuid();
    Me().Send(notice);
    EXPECT_TRUE(Comes([] { return !IsIn() && UIMgr::CheckNotOepnPanel(); }));
}

// Its master does whatever there is to do.
TEST_F(GuildTest, ShowsItsWindows) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    // Experience, goods and gold are given first, so that the windows have something to show and
    // the donation below can be paid.
    GiveGuildExp(guild, 9000);
    Stock(*practice.server, guild);
    DropItem(Me(), 2, 100'000);
    Open(eGuildTab::Info);
    for (const char* button : {"donationBtn", "rewardsBtn", "benefitBtn", "buffBtn", "markBtn", "alertBtn"}) {
        Press(button);
        Look(std::string("guild-") + button);
        // An open popup would cover the buttons of the page, so each one is closed before the next
        // press.
        ClosePopups();
    }
    Press("buffBtn");
    Press("skillIcon");
    Look("guild-buff");
    ClosePopups();
    Press("alertBtn");
    Type("searchInput", "r");
    Press("searchBtn");
    Look("guild-enemies");
    ClosePopups();
    Press("donationBtn");
    Press("donateBtn");  // of the last one
    EXPECT_TRUE(practice.Until([&] { return guild.members[0]->SpecialDonationCnt == 1; }, kFrame));
    ClosePopups();

    Open(eGuildTab::Members);
    // Somebody comes to the new guild by himself, and either way will do: as a member already or
    // still as an applicant.
    ASSERT_TRUE(practice.Until([&] { return guild.members.size() > 1 || !guild.applicants.empty(); }, kFrame));
    Wait();
    Look("guild-members");
    Press("joinBtn");
    Look("guild-joining");
    ClosePopups();

    Open(eGuildTab::Skills);
    Look("guild-skills");
    Press("enchantBtn");
    Look("guild-skill-enchant");
    ClosePopups();
    Open(eGuildTab::Storage);
    Look("guild-storage-master");
    Open(eGuildTab::Ranking);
    Look("guild-ranking");
}
