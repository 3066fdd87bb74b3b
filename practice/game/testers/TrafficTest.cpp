/*
 * Signs in with communication logging switched on, enters the town, then joins the written log
 * files into one text. That text has to name the steps of the login in their order and must not
 * contain the account's certKey.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "core/GameCoreSetting.h"
#include "platform/storage/File.h"
#include "practice/PlayTest.h"
#include "tools/diagnostics/ServerCommunicationLogger.h"

using testing::HasSubstr;
using testing::Not;

class TrafficLog : public PlayTest {};

TEST_F(TrafficLog, HoldsTheWayIntoTheWorldWithoutItsSecrets) {
    GameCoreSetting::instance()->NeedServerCommnicationLoging = true;
    ServerCommunicationLogger::instance();
    ASSERT_TRUE(practice.GoToTown());
    ServerCommunicationLogger::Drop();

    std::string text;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(practice.folders.Path()))
        if (entry.path().filename().string().starts_with("ServerLog_"))
            text += *platform::ReadFile(entry.path().string());
    // The character is known only from its login on, and has a file of its own.
    for (std::pair<const char*, const char*> steps :
         {std::pair{"/login/gameserver", "req_GameServerLogin"}, {"req_GameServerLogin", "res_GameServerLogin"},
          {"res_GameServerLogin", "req_CharacterLogin"}, {"req_EnterWorld", "res_EnterWorld"}}) {
        // The directory gives its files in no set order, so the character's file may come first in
        // the text. That is why no pair leads from req_CharacterLogin to req_EnterWorld.
        EXPECT_THAT(text, HasSubstr(steps.first));
        EXPECT_LT(text.find(steps.first), text.find(steps.second)) << steps.second;
    }
    EXPECT_THAT(text, Not(HasSubstr(practice.server->accounts.Find(kAccount)->certKey)));
}
