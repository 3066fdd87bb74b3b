#include "practice/accounts/Accounts.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/storage/Folders.h"
#include "protocol/record_character.h"

using testing::HasSubstr;

namespace {

class AccountsTest : public testing::Test {
protected:
    AccountsTest() { platform::Log::SetLevel(platform::LogLevel::Off); }
    ~AccountsTest() override { platform::Log::SetLevel(platform::LogLevel::Info); }

    std::string WhyNot() const {
        try {
            const Accounts accounts(path);
            return "it starts";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    }
    static void Create(Accounts& accounts, std::string_view name) {
        auto character = std::make_unique<Character>();
        character->state.CharInfo.Ensure().NickName = name;
        accounts.AddCharacter(accounts.SignIn(1, "7"), std::move(character));
    }

    platform::TemporaryFolders folders;
    std::string path = folders.Path() + "/practice.json";
};

}  // namespace

TEST_F(AccountsTest, OneServerAtATimeKeepsThem) {
    {
        Accounts first(path);
        Create(first, "Otter");
        EXPECT_THAT(WhyNot(), HasSubstr("Another practice server"));
        Create(first, "Heron");
    }
    EXPECT_EQ(Accounts(path).SignIn(1, "7").characters.size(), 2u);
}

TEST_F(AccountsTest, NothingIsWrittenOverWhatCantBeRead) {
    std::filesystem::create_symlink("practice.json", path);  // leads nowhere
    EXPECT_THAT(WhyNot(), HasSubstr("left alone"));
    EXPECT_TRUE(std::filesystem::is_symlink(path));
}

TEST_F(AccountsTest, ACharacterThatCantBeKeptIsntCreated) {
    Accounts accounts(path);
    std::filesystem::create_directories(path + "/in the way");
    EXPECT_THROW(Create(accounts, "Otter"), std::runtime_error);
    EXPECT_TRUE(accounts.SignIn(1, "7").characters.empty());
    std::filesystem::remove_all(path);
    Create(accounts, "Otter");
    EXPECT_TRUE(std::filesystem::is_regular_file(path));
}
