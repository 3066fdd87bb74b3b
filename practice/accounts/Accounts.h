#pragma once
#include <future>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/storage/File.h"
#include "practice/accounts/Kept.h"
#include "protocol/message_character.h"
#include "protocol/record_character.h"

// How the game's records say that there is no date.
constexpr int64_t kNoDate = 32'401'000;

// Steps of the proof of identity: still owed, given, and not asked for.
constexpr int32_t kOwesCertification = 2, kCertified = 3, kNoCertification = 6;

// An ability that works on somebody for a time.
struct Effect {
    uint64_t id = 0, provider = 0;
    uint32_t ability = 0;
    double ends = 0;  // real seconds
};

struct Character {
    int32_t server = 0;  // the game server that it lives on
    int64_t createDT = 0, deleteDT = kNoDate, lastConnDT = 0;
    razevazurov_urediv::VectorMsg position;  // on the stage that its record names
    razevazurov_urediv::HpInfo health;
    std::vector<Effect> effects;  // forgotten when the server ends

    // All that the client learns when the character logs in, kept in that very form: what an answer changes here is
    // there again next time.
    projectvosk_messages::ResCharacterLogin state;
    Kept kept;  // what features remember besides

    uint64_t Cuid() const { return state.Cuid; }
    razevazurov_urediv::CharInfo& Info() const { return *state.CharInfo; }
};

struct Account {
    uint64_t auid = 0;
    int32_t platformType = 0;
    std::string platformId, joinDT;
    uint32_t characterSlots = 0, storageSlots = 0;
    int32_t certificationStep = kNoCertification;  // how far they have proved who they are
    std::vector<std::unique_ptr<Character>> characters;
    Kept kept;  // what all its characters share, such as mail, attendances and limits

    // Good until the next sign-in.
    std::string certKey;
    int64_t ticketEnds = 0;  // of the place at the game server, in milliseconds since 1970; 0: none was drawn

    Character* Find(uint64_t cuid) const;
};

// The disk takes nothing.
struct DiskRefuses : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Everybody who ever signed in, with their characters, and what belongs to all of them, in one file.
class Accounts {
public:
    // Of a damaged file it takes what is sound, and keeps the file under another name. Without a path nothing is kept.
    // Throws std::runtime_error when the file can't be read, when another server uses it, or another version wrote it:
    // what it holds must not be written over.
    explicit Accounts(std::string path);
    ~Accounts();

    Account& SignIn(int32_t platformType, std::string_view platformId);  // makes the account when it is new
    Account* Find(uint64_t auid) const;
    Account* FindGuest(std::string_view platformId) const;  // on whatever platform
    // Throws when the disk refuses it: then there is none.
    Character& AddCharacter(Account& account, std::unique_ptr<Character> character);
    Character* FindCharacter(uint64_t cuid) const;  // anybody's
    Character* FindCharacter(std::string_view name) const;
    bool IsNameTaken(std::string_view name, int32_t server) const;
    // Those whose waiting time is over go for good.
    void RemoveDeleted();

    // What an answer changed reaches the file soon, and at the latest when the server ends.
    void MarkChanged() { isChanged = true; }
    void Update();
    // What players should know: that the disk takes nothing now, and what was lost with a damaged file. Empty when all
    // is well. The second is forgotten once somebody was told.
    const std::string& WhyNotKept() const { return whyNotKept; }
    std::string loss;

    Kept shared;  // what belongs to nobody alone, such as guilds and offers

    uint64_t NewSerial() { return ++lastSerial; }  // for characters and what they own

    // The time by which this server lives, in milliseconds since 1970.
    static int64_t Now();

private:
    void Load(const std::string& text);
    std::vector<std::string> Read(const nlohmann::json& file);
    nlohmann::json ToJson() const;
    bool Save();       // now; answers whether it is on the disk
    bool BeginSave();  // without waiting for the disk
    bool EndSave();    // waits for what was begun, and answers whether it was written

    std::string path;
    std::optional<platform::FileLock> lock;
    std::vector<std::unique_ptr<Account>> accounts;
    uint64_t lastSerial = 0;
    std::future<int> saving;  // 0, or why the disk refused
    std::string whyNotKept;
    bool isChanged = false;
    int64_t savedAt = 0;
};
