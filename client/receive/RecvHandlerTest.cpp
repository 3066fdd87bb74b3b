/*
 * Checks how messages and errors pass through RecvHandler to handlers, callbacks and the player.
 * The handlers registered here and the ports bound by the fixture write into one list, so a test
 * compares both what happened and in which order. Most tests send through a test server, and one
 * calls ShowErrorMesseage directly. The fixture empties the list and sets the content mode before
 * each test, and puts the static flags back after it.
 */
#include "client/receive/RecvHandler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/contents/ContentsMode.h"
#include "client/receive/Ports.h"
#include "client/requests/Items.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "protocol/enum_error.h"
#include "protocol/message_gm.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

namespace {

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;
using testing::ElementsAre;
using testing::IsEmpty;

// Global because the handlers are plain functions without captures.
std::vector<std::string> heard;

// Messages that no feature of the game handles.
RecvHandler::On<ResGMCommand_Dmg> plain{[](ResGMCommand_Dmg&) {
    // Noted before the throw, so that the list proves that the handler ran although it failed.
    heard.push_back("handled");
    throw std::runtime_error("a fault in a handler");
}};
RecvHandler::On<ResGMCommand_SummonMoster> withErrors{
    [](const Reply<ResGMCommand_SummonMoster>& reply) { heard.push_back(reply ? "handled" : "told of the error"); }};

struct RecvHandlerTest : testing::Test, platform::Entity, platform::TestBinds {
    RecvHandlerTest() {
        heard.clear();
        Answer(ports::ShowToastMessage, [](bool, std::string_view text) { heard.emplace_back(text); });
        Answer(ports::ReleaseAttackTarget, [] { heard.push_back("released"); });
        // Counts as a fight between players, on which ATargetThatCannotBeAttackedIsLetGo relies.
        NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_1vs1AI;
    }
    ~RecvHandlerTest() override {
        NetData::DestroyGameObject();
        // These are static and would carry over into the next test.
        GameCoreManager::isTestMode = false;
        GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::None;
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
};

TEST_F(RecvHandlerTest, AnErrorIsShownUnlessTheHandlerTakesIt) {
    // In test mode an error without a text is shown with its number in front, then its name and
    // number: "(1000046) " and "NotFoundUser (1000046)".
    GameCoreManager::isTestMode = true;
    server.Refuse("req_GMCommand_Dmg", eServerErrorCode::NotFoundUser);
    server.Refuse("req_GMCommand_SummonMoster", eServerErrorCode::NotFoundUser);
    // An empty name leads to no answer and so to no handler, which is why the list below has two
    // entries for three refusals.
    server.Refuse("", eServerErrorCode::NotFoundUser);
    EXPECT_THAT(heard, ElementsAre("(1000046) NotFoundUser (1000046)", "told of the error"));

    // Nor is one that comes before a lost connection is whole again.
    heard.clear();
    GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::InGameEnter;
    server.Refuse("req_GMCommand_Dmg", eServerErrorCode::EnterWorldERROR_NotCharacterSelect);
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(RecvHandlerTest, SomeRefusalsAreToldWithoutAText) {
    // Only 171 has a text. Raid_NotFound is 170 and has none.
    tables.Set("ServerErrorLocale", R"([{"TID": 171, "Text": "You are in no raid."}])");
    const auto refuse = [](const char* request, eServerErrorCode code) {
        ResError error;
        error.PacketName = request;
        error.Code = code;
        RecvHandler::ShowErrorMesseage(error);
    };
    // This request may fail silently, so a code without a text shows nothing.
    refuse("req_Equip", eServerErrorCode::Raid_NotFound);
    EXPECT_THAT(heard, IsEmpty());
    // Names that begin with one of the prefixes in kNeverSilent; "req_GuildRaid" covers the first
    // two, "req_soul_" the next two.
    for (const char* request :
         {"req_GuildRaiderEnter", "req_GuildRaidInvitation", "req_soul_slot_open", "req_soul_equip",
          "req_CityRegistration", "req_PetInitialPotentialInfo", "req_PolymorphInitialPotential"}) {
        heard.clear();
        // Without a text the name and number are shown; the next refusal has a text, which is
        // shown instead.
        refuse(request, eServerErrorCode::Raid_NotFound);
        refuse(request, eServerErrorCode::Raid_IsNotMember);
        EXPECT_THAT(heard, ElementsAre("Raid_NotFound (170)", "You are in no raid.")) << request;
    }
}

TEST_F(RecvHandlerTest, AFailingHandlerStopsNothing) {
    // The handler for this answer throws, and the request's callback has to run all the same.
    MClient::OnSendMessage<ReqGMCommand_Dmg>(protocol::New<ReqGMCommand_Dmg>(),
                                             {this, [](const auto&) { heard.push_back("called back"); }},
                                             MClient::kAtOnce);
    server.Send<ResGMCommand_Dmg>();
    EXPECT_THAT(heard, ElementsAre("handled", "called back"));
}

TEST_F(RecvHandlerTest, ATargetThatCannotBeAttackedIsLetGo) {
    // The level 30 fills the {0} of the text below, which gives "Not below level 30."
    tables.Set("Config", R"([{"TID": 2000, "ConfigValue_1": "30"}])")
        .Set("Locale", R"([{"TID": "PVP_SMG_0001", "Text": "Not below level {0}."}])");
    for (auto code : {eServerErrorCode::SetAttackTarget_DisableTarget, eServerErrorCode::SetAttackTarget_PvpLevelLimit})
        server.Refuse("req_SetAttackTarget", code);
    EXPECT_THAT(heard, ElementsAre("Not below level 30.", "released")) << "the first not in fights between players";
}

TEST_F(RecvHandlerTest, AnAnswerMayComeUnasked) {
    RecvHandler::AddHandlerCallBack<ResUseUniqueItem>({this, [](const auto&) { heard.push_back("replaced"); }});
    RecvHandler::AddHandlerCallBack<ResUseUniqueItem>({this, [](const auto&) { heard.push_back("unasked"); }});
    MClient::OnReqUseUniqueItem(1, {this, [](const auto&) { heard.push_back("asked"); }});
    // The first answer goes to the request, the second to the callback registered last, and the
    // third finds nobody. The replaced callback never runs.
    for (int i = 0; i < 3; ++i) server.Send<ResUseUniqueItem>();
    EXPECT_THAT(heard, ElementsAre("asked", "unasked"));
}

TEST_F(RecvHandlerTest, NothingIsHeardWhileSigningInAgain) {
    // This stage lies before GameServerConnection, so OnMessage returns before it looks for a
    // handler.
    GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::LoginServerConnection;
    server.Send<ResGMCommand_Dmg>();
    EXPECT_THAT(heard, IsEmpty());
}

}  // namespace
