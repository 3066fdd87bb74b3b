// What players see of each other, pressed on the real screens.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/model/social/Mail.h"
#include "client/model/social/Party.h"
#include "client/settings/ChatFilters.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Mails.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "rules/party/MyParty.h"
#include "ui/doors/Chat.h"
#include "ui/doors/Party.h"
#include "ui/kit/Tabs.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

class UIFriendPanel;
class UIMailPanel;

using namespace practice;

namespace {

struct SocialWindowsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        GiveStack(Me(), kGold, 5000);
    }
    bool Comes(const std::function<bool()>& what) { return practice.Until(what, kFrame); }
    static constexpr uint32_t kGold = 2, kPotion = 220101, kSword = 101002, kRune = 501001;
};

bool IsSaid(std::string_view words) {
    const auto lines = NetData::GetChatInfos(false);
    return std::ranges::any_of(lines, [=](const auto& line) { return std::string_view(line->Msg) == words; });
}

}  // namespace

TEST_F(SocialWindowsTest, FoundsAPartyThatNeighboursJoinAndRunsIt) {
    UIMgr::OpenPanel<UIPartyMakePopup>();
    Await("joinBtn");
    Look("party-find");
    Press("makeBtn");
    Await("confirmBtn");
    Look("party-terms");
    Press("confirmBtn");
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
    Press("kickBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([] { return UIPartyManager::GetMemberCount() == 2; }));
}

TEST_F(SocialWindowsTest, RefusesOneInvitationAndAcceptsTheNext) {
    auto& parties = practice.server->parts.Get<Parties>().all;
    ASSERT_TRUE(Comes([&] { return parties.size() >= 3; }));
    auto first = parties.begin();
    Invite(*practice.server, *first, Me());
    Invite(*practice.server, *std::next(first), Me());
    Await("acceptBtn");
    Look("party-invitation");
    Press("declineBtn");
    Press("acceptBtn");
    EXPECT_TRUE(Comes([] { return UIPartyManager::hasNormalParty(); }));
    EXPECT_EQ(PartyOf(*practice.server, NetData::GetCharInfoCuid()), &*std::next(first));
}

TEST_F(SocialWindowsTest, AcceptsAFriendAndAsksForAnother) {
    UIMgr::OpenPanel<UIFriendPanel>();
    Await("applicationsBtn");
    Look("friends-none");
    Press("applicationsBtn");
    Await("acceptBtn");
    Look("friends-requests");
    Press("acceptBtn");
    EXPECT_TRUE(Comes([] { return NetData::HaveFriendDataMsgs("FENJA"); }));
    UIMgr::CloseLastPanel();
    Press("addFriendBtn");
    Type("inputText", "Rowan");
    Press("notiButton");
    EXPECT_TRUE(Comes([] { return NetData::HaveFriendDataMsgs("ROWAN"); }));
    Wait(2);
    Look("friends");
}
