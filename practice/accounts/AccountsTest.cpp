#include "practice/accounts/Accounts.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/storage/Folders.h"
#include "practice/accounts/Troubles.h"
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

struct Mailbox {
    static constexpr std::string_view kName = "mail";
    struct Letter {
        uint64_t from = 0;
        std::string text;
        void Keep(Keeper& keep) { keep("from", from), keep("text", text); }
    };
    std::vector<Letter> letters;
    std::map<uint32_t, double> counts;
    protocol::Shared<razevazurov_urediv::CharInfo> sender;
    void Keep(Keeper& keep) { keep("letters", letters), keep("counts", counts), keep("sender", sender); }
};

// What a later version makes of the same name.
struct OtherMailbox {
    static constexpr std::string_view kName = "mail";
    std::string letters = "none";
    void Keep(Keeper& keep) { keep("letters", letters); }
};

}  // namespace

TEST_F(AccountsTest, FeaturesKeepTheirOwnThingsInIt) {
    constexpr uint64_t kWhole = ~0ull;
    const auto fill = [](Kept& kept) {
        auto& mail = kept.Get<Mailbox>();
        mail.letters = {{kWhole, "Dear \"Otter\""}, {2, ""}};
        mail.counts = {{7, 0.5}};
        mail.sender.Ensure().NickName = "Heron";
    };
    {
        Accounts accounts(path);
        Create(accounts, "Otter");
        fill(accounts.shared);
        fill(accounts.SignIn(1, "7").kept);
        fill(accounts.SignIn(1, "7").characters[0]->kept);
        accounts.MarkChanged();
    }
    Accounts(path).MarkChanged();  // saved by a server that nobody asked for them
    {
        Accounts accounts(path);
        Account& account = accounts.SignIn(1, "7");
        for (Kept* kept : {&accounts.shared, &account.kept, &account.characters[0]->kept}) {
            const auto& mail = kept->Get<Mailbox>();
            ASSERT_EQ(mail.letters.size(), 2u);
            EXPECT_EQ(mail.letters[0].from, kWhole);
            EXPECT_EQ(mail.letters[0].text, "Dear \"Otter\"");
            EXPECT_EQ(mail.counts.at(7), 0.5);
            EXPECT_EQ(*mail.sender->NickName, "Heron");
        }
    }
    {
        Accounts accounts(path);
        EXPECT_EQ(accounts.shared.Get<OtherMailbox>().letters, "none");
        accounts.MarkChanged();
    }
    EXPECT_THAT(*platform::ReadFile(path), HasSubstr("mail (damaged)"));
}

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
    TakeAccountTroubles();  // of others
    EXPECT_THROW(Create(accounts, "Otter"), DiskRefuses);
    EXPECT_THROW(Create(accounts, "Otter"), DiskRefuses);
    EXPECT_EQ(TakeAccountTroubles().size(), 1u) << "players hear of it once";
    EXPECT_TRUE(accounts.SignIn(1, "7").characters.empty());
    std::filesystem::remove_all(path);
    Create(accounts, "Otter");
    EXPECT_TRUE(std::filesystem::is_regular_file(path));
}

TEST_F(AccountsTest, WhatTheDiskRefusedIsWrittenLater) {
    {
        Accounts accounts(path);
        std::filesystem::create_directories(path + "/in the way");
        accounts.SignIn(1, "8");
        accounts.Update();
        EXPECT_THROW(Create(accounts, "Otter"), std::runtime_error);
        std::filesystem::remove_all(path);
    }
    EXPECT_TRUE(Accounts(path).FindGuest("8"));
}
