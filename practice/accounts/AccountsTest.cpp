/*
 * Starts Accounts on a temporary file, changes what it holds, ends it, and starts it again to see
 * what came back. The braces matter: a second Accounts on the same path is refused while the first
 * lives, so a block has to close before the next start. Between starts the tests damage, relabel
 * or block the file and check what is saved, refused or reported. Mailbox and OtherMailbox play
 * the part of features and share one name, so that the second finds data of the first one's shape.
 */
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

    // Turns the refusal of another start into text. When nothing is thrown it gives "it starts",
    // so a failed match shows plainly what happened instead.
    std::string WhyNot() const {
        try {
            const Accounts accounts(path);
            return "it starts";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    }
    // The accounts take the character over, and the reference leads to the one they keep. Calls
    // with the same player land in the same account, because SignIn finds it again.
    static Character& Create(Accounts& accounts, std::string_view name, std::string_view player = "7") {
        auto character = std::make_unique<Character>();
        character->state.CharInfo.Ensure().NickName = name;
        return accounts.AddCharacter(accounts.SignIn(1, player), std::move(character));
    }

    // Has to stay above path, whose initializer asks it for the folder: members are made in the
    // order of their declaration.
    platform::TemporaryFolders folders;
    std::string path = folders.Path() + "/practice.json";
};

// Its fields lead Keeper through a list of structs, a map with numbers as keys and a record that
// may be absent.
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
    // All 64 bits are set. Keeper carries this through int64_t as -1, and the cast back gives 2^64
    // - 1 again.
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
    // Nobody calls Get during this start, so Kept has nothing but the stored JSON, and Save must
    // pass it on as it is.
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
        // The file has a list under "letters" where OtherMailbox reads a text. Kept::Read
        // therefore fails and puts the old value aside, and Get begins anew with "none".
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
        // The refused start must not have disturbed the first one, which still has to write a
        // second character.
        Create(first, "Heron");
    }
    EXPECT_EQ(Accounts(path).SignIn(1, "7").characters.size(), 2u);
}

TEST_F(AccountsTest, NothingIsWrittenOverWhatCantBeRead) {
    // A relative target is looked up from the link's own folder, so the link points at itself.
    // Opening it fails although something stands at the path.
    std::filesystem::create_symlink("practice.json", path);  // leads nowhere
    EXPECT_THAT(WhyNot(), HasSubstr("left alone"));
    EXPECT_TRUE(std::filesystem::is_symlink(path));
}

// Whatever is damaged, all others are there, the old file is kept, and the player reads what is gone.
TEST_F(AccountsTest, OneThatIsDamagedLeavesTheOthers) {
    {
        Accounts accounts(path);
        Create(accounts, "Otter");
        Create(accounts, "Heron");
        Create(accounts, "Lynx", "8");
        accounts.shared.Get<OtherMailbox>().letters = "shared";
        accounts.MarkChanged();
    }
    const std::string whole = *platform::ReadFile(path);
    // "created" strikes the first character, Otter, who goes whether the value is unreadable or
    // the key is merely unknown. An unclosed platformId costs account "8" and Lynx with it. The
    // minus leaves lastSerial a number that parses, but a negative one.
    struct {
        const char *what, *by;
        std::vector<std::string> left;
        const char* told;
    } const cases[] = {
        {"\"nickname\": \"Heron\"", "\"nickname\": \"Her\"on\"", {"Otter", "Heron", "Lynx"}, "all there"},
        {"\"created\": ", "\"created\": x", {"Heron", "Lynx"}, "Otter"},
        {"\"created\": ", "\"creates\": ", {"Heron", "Lynx"}, "Otter"},
        {"\"platformId\": \"8\"", "\"platformId\": \"8", {"Otter", "Heron"}, "Lynx"},
        {"\"lastSerial\": ", "\"lastSerial\": -", {"Otter", "Heron", "Lynx"}, "all there"},
        {"\"version\"", "\"v", {"Otter", "Heron", "Lynx"}, "all there"},
        {"{", "", {"Otter", "Heron", "Lynx"}, "all there"},
        {whole.c_str(), "nonsense", {}, "All of them"},
    };
    for (const auto& [what, by, left, told] : cases) {
        SCOPED_TRACE(by);
        std::string damaged = whole;
        // Strikes the first occurrence and no other, so the order of the characters in the file
        // decides who is hit.
        damaged.replace(damaged.find(what), std::string_view(what).size(), by);
        platform::WriteFile(path, damaged);
        // The first start salvages and reports; the second must find a file already put right.
        // HasSubstr("") matches anything, so for the second start the check of empty() is the one
        // that counts.
        for (int start = 0; start < 2; ++start) {
            Accounts accounts(path);
            std::vector<std::string> there;
            for (const char* name : {"Otter", "Heron", "Lynx"})
                if (accounts.FindCharacter(std::string_view(name))) there.push_back(name);
            EXPECT_EQ(there, left);
            EXPECT_THAT(accounts.loss, HasSubstr(start ? "" : told));
            EXPECT_EQ(accounts.loss.empty(), start == 1);
            if (left.empty()) continue;
            EXPECT_EQ(accounts.shared.Get<OtherMailbox>().letters, "shared");
            // New serials must stay above those in use, even where the stored counter has turned
            // negative.
            const uint64_t next = accounts.NewSerial();
            for (const std::string& name : left)
                EXPECT_GT(next, accounts.FindCharacter(std::string_view(name))->Cuid());
        }
        // Compared after both starts, so the second one must not have replaced the copy either.
        EXPECT_EQ(platform::ReadFile(path + ".damaged"), damaged);
        std::filesystem::remove(path + ".damaged");
    }
}

TEST_F(AccountsTest, AFileOfAnotherVersionIsLeftAlone) {
    { Accounts accounts(path); }
    std::string text = *platform::ReadFile(path);
    // 12 is the length of "version": 1 with its quotes. If the text were written differently, find
    // would give npos and replace would throw.
    text.replace(text.find("\"version\": 1"), 12, "\"version\": 2");
    platform::WriteFile(path, text);
    EXPECT_THAT(WhyNot(), HasSubstr("another version"));
    EXPECT_EQ(platform::ReadFile(path), text);
}

TEST_F(AccountsTest, ACharacterThatCantBeKeptIsntCreated) {
    Accounts accounts(path);
    // Starting has not written the file yet, or this would throw. A folder with something in it
    // now stands where the file should go.
    std::filesystem::create_directories(path + "/in the way");
    EXPECT_THROW(Create(accounts, "Otter"), DiskRefuses);
    // Trying again must fail in the same way, so the first failure may not leave a character
    // behind.
    EXPECT_THROW(Create(accounts, "Otter"), DiskRefuses);
    EXPECT_THAT(accounts.WhyNotKept(), HasSubstr("directory"));
    EXPECT_TRUE(accounts.SignIn(1, "7").characters.empty());
    std::filesystem::remove_all(path);
    Create(accounts, "Otter");
    EXPECT_EQ(accounts.WhyNotKept(), "");
    EXPECT_TRUE(std::filesystem::is_regular_file(path));
}

TEST_F(AccountsTest, WhatTheDiskRefusedIsWrittenLater) {
    {
        Accounts accounts(path);
        std::filesystem::create_directories(path + "/in the way");
        accounts.SignIn(1, "8");
        accounts.Update();
        EXPECT_THROW(Create(accounts, "Otter"), std::runtime_error);
        // Nothing asks for a write after this, so guest "8" reaches the disk when accounts ends.
        std::filesystem::remove_all(path);
    }
    EXPECT_TRUE(Accounts(path).FindGuest("8"));
}
