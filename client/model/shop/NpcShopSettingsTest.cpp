/*
 * Checks that a damaged text leaves the loaded choices alone and that changes reach the server in
 * a single message.
 */
#include "client/model/shop/NpcShopSettings.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/requests/TestServer.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_contents.h"

TEST(NpcShopSettings, AreSentOnceTheyChanged) {
    platform::TestWorld world;
    TestServer server;
    NetData::SetNpcShopItemAutoSetting(R"({"3": [{"tid": 1001, "cnt": 5}]})");
    NetData::SetNpcShopItemAutoSetting(R"({"3": [{"tid": )");  // damaged
    // The brackets match, but they nest 100,000 deep; this text must change nothing either.
    NetData::SetNpcShopItemAutoSetting(R"({"3": )" + std::string(100'000, '[') + std::string(100'000, ']') + "}");
    EXPECT_EQ(NetData::GetNpcShopItemAutoSetting(3, 1001)->cnt, 5u);
    NetData::SaveNpcShopItemAutoSetting();
    world.Frame();
    EXPECT_EQ(server.sent.size(), 0u);

    NetData::AddNpcShopItemAutoSetting(3, 1002, 7);
    // A count of 0 takes 1001 out of group 3 and leaves group 4 without entries, so 1002 with its
    // 7 is all that gets sent.
    NetData::AddNpcShopItemAutoSetting(3, 1001, 0);
    NetData::AddNpcShopItemAutoSetting(4, 1001, 0);
    EXPECT_FALSE(NetData::GetNpcShopItemAutoSettingShopGroup(4));
    // The second round shows that the first save used up the change.
    for (int i = 0; i < 2; ++i) {
        NetData::SaveNpcShopItemAutoSetting();
        world.Play(4);
    }
    ASSERT_EQ(server.sent.size(), 1u);
    EXPECT_EQ(server.Last<projectvosk_messages::ReqSaveClientData>().save_data, R"({"3":[{"tid":1002,"cnt":7}]})");
    NetData::DestroyGameObject();
}
