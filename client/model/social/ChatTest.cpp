/*
 * Checks which messages the chat keeps and shows, whom it silences, and which events mail sends
 * when it is told twice. The fixture limits the chat to six messages and answers the toggles from
 * a set that starts with normal and world chat switched on. Messages go in through Say and come
 * out joined by Read, so one short string shows both which lines are there and their order.
 */
#include "client/model/social/Chat.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "client/model/Heard.h"
#include "client/model/social/Mail.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/table/TestTables.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum projectvosk_enum::eChattingType;

namespace {

// Outside the fixture so that the answer, which captures nothing, can read it; the constructor
// fills it afresh for each test.
std::set<eChatToggle> on;

struct ChatTest : testing::Test {
    gamedata::TestTables tables;
    Heard heard;

    ChatTest() {
        tables.Set("Config", R"([{"TID": 90305, "ConfigValue_1": "6"}])");
        on = {eChatToggle(eChattingType_Normal), eChatToggle(eChattingType_World)};
        heard.Answer(ports::IsChatToggleOn, [](eChatToggle toggle) { return on.contains(toggle); });
    }
    ~ChatTest() { NetData::DestroyGameObject(); }

    // Passes false for isRefresh, so no ChatInfoUpdate is sent.
    static void Say(projectvosk_enum::eChattingType type, const char* name, const char* text, uint32_t server = 0) {
        auto info = protocol::New<razevazurov_urediv::ChatInfo>();
        info->eChattingType = type;
        info->NickName = name;
        info->Msg = text;
        info->serverId = server;
        NetData::AddChatInfo(info, false, true);
    }
    static std::string Read(const std::vector<NetData::ChatData>& lines) {
        std::string text;
        for (const auto& line : lines) text += *line->Msg;
        return text;
    }
};

}  // namespace

TEST_F(ChatTest, KeepsTheLastLinesAndShowsTheHudFourOfThem) {
    for (const char* text : {"a", "b", "c", "d", "e", "f", "g"}) Say(eChattingType_Normal, "Mira", text);
    EXPECT_EQ(Read(NetData::GetChatInfos(true)), "bcdefg");
    EXPECT_EQ(Read(NetData::GetHUDChatInfos()), "defg");
    Say(eChattingType_Guild, "Mira", "x");
    Say(eChattingType_System, "", "y");
    Say(eChattingType_System, "", "z", NetData::kPartyRecruitMessage);
    // The three new messages have pushed out b, c and d, leaving e, f, g, x, y and z. Guild and
    // party recruiting are switched off, which hides x and z.
    EXPECT_EQ(Read(NetData::GetChatInfos(false)), "efgy") << "what the system says is always in the panel";
    // The System toggle is off too, and unlike the panel the HUD obeys it for y.
    EXPECT_EQ(Read(NetData::GetHUDChatInfos()), "efg");
}

TEST_F(ChatTest, TheBlockedAreNotHeardNormallyOrWhispering) {
    auto mira = protocol::New<NetData::ChatBlockUserData>();
    mira->NickName = "Mira";
    NetData::ChatBlockUserInfo(mira);
    // Of the three only the world message stays, though the name is written in another case than
    // the blocked one.
    for (auto type : {eChattingType_Normal, eChattingType_Whisper, eChattingType_World}) Say(type, "mIRA", "x");
    EXPECT_EQ(NetData::GetChatInfos(true).size(), 1u);
    NetData::RemoveChatBlockUserInfo(*mira);
    Say(eChattingType_Normal, "Mira", "x");
    EXPECT_EQ(NetData::GetChatInfos(true).size(), 2u);
}

TEST_F(ChatTest, MailToldAgainLosesItsBadge) {
    heard.Event(events::MailUpdate).Event(events::MailAddByRedDot).Event(events::CashShopCheckUpdateByRedDot);
    auto mail = protocol::New<NetData::MailData>();
    mail->MailGsn = 7;
    NetData::AddAccountMailInfo(mail);
    NetData::AddCharacterMailInfo(mail);
    EXPECT_THAT(heard.Take(), ElementsAre("MailAddByRedDot 0 1 7", "CashShopCheckUpdateByRedDot 1 7", "MailUpdate 7",
                                          "MailAddByRedDot 0 2 7"));
    // The same mail with a changed StateType is not new: MailAddByRedDot now starts with 2 instead
    // of 0, and no MailUpdate follows. The number after it, 1 or 2, tells the account's mail from
    // the character's.
    mail->StateType = 1;
    NetData::AddAccountMailInfo(mail);
    NetData::AddCharacterMailInfo(mail);
    EXPECT_THAT(heard.Take(),
                ElementsAre("MailAddByRedDot 2 1 7", "CashShopCheckUpdateByRedDot 2 7", "MailAddByRedDot 2 2 7"));
    EXPECT_THAT(NetData::GetAccountMailInfosStateType(), IsEmpty());
}
