/*
 * Keeps accounts and their characters in memory and mirrors them to one JSON file. The constructor
 * locks and reads the file; from then on changes only set a mark, and Update turns the mark into a
 * write on another thread, with one write under way at a time. Adding a character and the
 * destructor wait for the disk instead. Accounts and characters are held by pointer, so references
 * to them outlast a growing list, but not the removal of a deleted character.
 */
#include "practice/accounts/Accounts.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <nlohmann/json.hpp>

#include "platform/base/Log.h"
#include "platform/crypto/Base64.h"
#include "platform/storage/File.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"
#include "platform/time/DateTime.h"
#include "practice/accounts/Salvage.h"
#include "practice/game/Hooks.h"

using Json = nlohmann::json;
using platform::Log;

namespace {

// Load throws when a whole file bears any other number.
constexpr int kVersion = 1;
constexpr int64_t kSaveEvery = 1000;  // milliseconds

// The state is binary and so goes in as Base64. ReadCharacter takes the name from that state; the
// nickname beside it lets NameOf name a character whose state can't be read.
Json ToJson(const Character& character) {
    const auto& position = character.position;
    const auto& health = character.health;
    return {
        {"nickname", *character.Info().NickName},  // for people who look into the file
        {"server", character.server},
        {"created", character.createDT},
        {"deleted", character.deleteDT},
        {"last", character.lastConnDT},
        {"position", {float(position.x), float(position.y), float(position.z)}},
        {"health", {uint32_t(health.CurHp), uint32_t(health.MaxHp), uint32_t(health.CurMp), uint32_t(health.MaxMp)}},
        {"kept", character.kept.Save()},
        {"state", platform::ToBase64(character.state.Encode())}};
}

// Throws when a field is absent or of the wrong type, and Read then gives up this one character.
// Only "kept" may be missing.
std::unique_ptr<Character> ReadCharacter(const Json& from) {
    auto character = std::make_unique<Character>();
    character->server = from.at("server");
    character->createDT = from.at("created");
    character->deleteDT = from.at("deleted");
    character->lastConnDT = from.at("last");
    const Json& position = from.at("position");
    character->position.x = position.at(0).get<float>();
    character->position.y = position.at(1).get<float>();
    character->position.z = position.at(2).get<float>();
    const Json& health = from.at("health");
    character->health.CurHp = health.at(0).get<uint32_t>();
    character->health.MaxHp = health.at(1).get<uint32_t>();
    character->health.CurMp = health.at(2).get<uint32_t>();
    character->health.MaxMp = health.at(3).get<uint32_t>();
    const auto state = platform::FromBase64(from.at("state").get<std::string>());
    if (!state) throw std::runtime_error("a character is damaged");
    character->state.Decode(*state);
    character->Info();  // throws when it is absent
    character->kept.Load(from.value("kept", Json::object()));
    return character;
}

}  // namespace

Character* Account::Find(uint64_t cuid) const {
    const auto found = std::ranges::find(characters, cuid, &Character::Cuid);
    return found == characters.end() ? nullptr : found->get();
}

Accounts::Accounts(std::string path) : path(std::move(path)) {
    // Without a path there is no lock and no reading, and Save and Update write nothing.
    if (this->path.empty()) return;
    // The lock comes before the reading, so that no other server can write between the two.
    lock.emplace(this->path + ".lock");
    if (lock->IsTaken())
        throw std::runtime_error("Another practice server uses " + this->path +
                                 ": end that game first, or set VOSK_DATA to another folder for a second one.");
    const auto text = platform::ReadFile(this->path);
    if (!text && !platform::IsAbsent(this->path))
        throw std::runtime_error(this->path + " can't be read. It holds your characters, so it was left alone.");
    if (text) Load(*text);
    MarkChanged();  // so that a disk that takes nothing is known at once
}
Accounts::~Accounts() { Save(); }

void Accounts::Load(const std::string& text) {
    // Parsing without exceptions gives a value that is no object when the text is broken, so it
    // falls through to Salvage. The version is compared only in a whole file.
    Json file = Json::parse(text, nullptr, false);
    const bool isWhole = file.is_object() && file.contains("version") && file["accounts"].is_array() &&
                         file["lastSerial"].is_number_unsigned();
    if (isWhole && file["version"] != kVersion)
        throw std::runtime_error(path +
                                 " was written by another version of the game, and was left alone. Set VOSK_DATA "
                                 "to another folder to play with this one.");
    if (!isWhole) file = Salvage(text);
    const std::vector<std::string> lost = Read(file);
    if (isWhole && lost.empty()) return;

    // The damaged file must be moved before anything is saved, as the next save writes to the same
    // path. If it can't be moved, the exception keeps this server from starting.
    const auto aside = platform::PutAside(path);
    if (!aside) throw std::runtime_error(path + " is damaged and can't be put aside.");
    std::string names;
    for (const std::string& name : lost) names += (names.empty() ? "" : ", ") + name;
    loss = "The file of your characters was damaged. ";
    if (accounts.empty())
        loss += "All of them are lost.";
    else
        loss += names.empty() ? "They are all there, but may have lost something." : "Lost: " + names + ".";
    loss += " The old file is " + *aside + ".";
    Log::Error("Practice", "{}", loss);
}

// Finds a name for any shape of damage, even where the character is no object, so that each loss
// can be reported.
static std::string NameOf(const Json& character) {
    const auto name = character.is_object() ? character.find("nickname") : character.end();
    return character.is_object() && name != character.end() && name->is_string() ? name->get<std::string>()
                                                                                 : "somebody without a name";
}

// Takes over whoever is sound, and answers the names of the others.
std::vector<std::string> Accounts::Read(const Json& file) {
    // listOf answers a reference, so the empty list has to outlive the call.
    static const Json none = Json::array();
    const auto listOf = [](const Json& from, const char* name) -> const Json& {
        const auto list = from.find(name);
        return list != from.end() && list->is_array() ? *list : none;
    };
    std::vector<std::string> lost;
    for (const Json& from : listOf(file, "accounts")) {
        if (!from.is_object()) continue;
        const Json& characters = listOf(from, "characters");
        // Two nets: a damaged character is lost alone, while damage to the account's own fields
        // loses it with all its characters.
        try {
            auto account = std::make_unique<Account>();
            account->auid = from.at("auid");
            account->platformType = from.at("platformType");
            account->platformId = from.at("platformId");
            account->joinDT = from.at("joined");
            account->characterSlots = from.at("characterSlots");
            account->storageSlots = from.at("storageSlots");
            account->certificationStep = from.value("certificationStep", kNoCertification);
            account->kept.Load(from.value("kept", Json::object()));
            for (const Json& character : characters) try {
                    account->characters.push_back(ReadCharacter(character));
                } catch (const std::exception& error) {
                    lost.push_back(NameOf(character));
                    Log::Error("Practice", "{} can't be read: {}", lost.back(), error.what());
                }
            // The hooks see the account with its characters, before it joins the list; one that
            // throws makes the whole account count as lost.
            practice::AccountRead::RunAll(*account);
            accounts.push_back(std::move(account));
        } catch (const std::exception& error) {
            std::ranges::transform(characters, std::back_inserter(lost), NameOf);
            Log::Error("Practice", "an account can't be read: {}", error.what());
        }
    }
    shared.Load(file.value("shared", Json::object()));

    const auto serial = file.find("lastSerial");
    if (serial != file.end() && serial->is_number_unsigned()) {
        lastSerial = *serial;
        return lost;
    }
    // Belongings draw their serials from the same counter, so the highest character alone doesn't
    // tell what is in use. If that is 5,000, the counter becomes 10,005,000 and the next serial is
    // 10,005,001.
    constexpr uint64_t kMoreThanAnybodyOwns = 10'000'000;
    for (const auto& account : accounts)
        for (const auto& character : account->characters) lastSerial = std::max(lastSerial, character->Cuid());
    lastSerial += kMoreThanAnybodyOwns;
    return lost;
}

// The sign-in key, the ticket's end and running effects are left out, so they don't outlive the
// server.
Json Accounts::ToJson() const {
    Json list = Json::array();
    for (const auto& account : accounts) {
        Json characters = Json::array();
        for (const auto& character : account->characters) characters.push_back(::ToJson(*character));
        list.push_back({{"auid", account->auid},
                        {"platformType", account->platformType},
                        {"platformId", account->platformId},
                        {"joined", account->joinDT},
                        {"characterSlots", account->characterSlots},
                        {"storageSlots", account->storageSlots},
                        {"certificationStep", account->certificationStep},
                        {"kept", account->kept.Save()},
                        {"characters", std::move(characters)}});
    }
    return {
        {"version", kVersion}, {"lastSerial", lastSerial}, {"shared", shared.Save()}, {"accounts", std::move(list)}};
}

// The disk may take long, and nobody in the world shall wait for it.
bool Accounts::BeginSave() {
    try {
        // The text is made here, on the caller's thread, and the writing thread owns its copies of
        // path and text. The world may therefore change while the disk works.
        saving = std::async(std::launch::async, [path = path, text = ToJson().dump(1)] {
            return platform::WriteFile(path, text) ? 0 : errno ? errno : EIO;
        });
        // Cleared as soon as the text is taken: a change during the write sets it again and goes
        // into the next one. If making the text or starting the thread throws, the mark stays.
        isChanged = false;
        return true;
    } catch (const std::exception& error) {  // the file stays as it was
        Log::Error("Practice", "what players have can't be written: {}", error.what());
        return false;
    }
}
bool Accounts::EndSave() {
    if (!saving.valid()) return true;
    // Taking the result empties the future, so another call answers true at once. A failed write
    // sets the mark again, and a change that came meanwhile is never cleared.
    const int fault = saving.get();
    isChanged |= fault != 0;
    whyNotKept = fault ? std::string("Nothing you do is kept: ") + std::strerror(fault) +
                             ". Once the disk takes files again, all of it is saved."
                       : "";
    return !fault;
}

bool Accounts::Save() {
    // An earlier write must end first, as both go to the same file. Its failure needs no check
    // here, because it marks the data as changed and so leads to a new attempt.
    EndSave();
    return !isChanged || path.empty() || (BeginSave() && EndSave());
}

void Accounts::Update() {
    constexpr int64_t kToFreeTheDisk = 10'000;
    const int64_t now = platform::Clock::RealTicks() / 10'000;
    // Returns while the disk is still busy, so that EndSave below never blocks a frame.
    if (saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    // Setting the time of saving into the future delays the next attempt: after a failure at
    // 50,000 it becomes 60,000, and with kSaveEvery on top the next write starts at 61,000 at the
    // earliest.
    if (!EndSave()) savedAt = now + kToFreeTheDisk;
    if (!isChanged || path.empty() || now - savedAt < kSaveEvery) return;
    savedAt = BeginSave() ? now : now + kToFreeTheDisk;
}

int64_t Accounts::Now() { return platform::DateTime(platform::Clock::UtcTicks()).UnixMilliseconds(); }

Account& Accounts::SignIn(int32_t platformType, std::string_view platformId) {
    for (const auto& account : accounts)
        if (account->platformType == platformType && account->platformId == platformId) return *account;
    // Numbers start at 1001 and go on from the highest: after 1001 and 1005 comes 1006.
    uint64_t last = 1000;
    for (const auto& account : accounts) last = std::max(last, account->auid);
    Account& account = *accounts.emplace_back(std::make_unique<Account>());
    account.auid = last + 1;
    account.platformType = platformType;
    account.platformId = platformId;
    MarkChanged();
    return account;
}

Account* Accounts::Find(uint64_t auid) const {
    const auto found = std::ranges::find(accounts, auid, &Account::auid);
    return found == accounts.end() ? nullptr : found->get();
}

Account* Accounts::FindGuest(std::string_view platformId) const {
    // The platform isn't compared, so the first account with this id is answered.
    const auto found = std::ranges::find(accounts, platformId, &Account::platformId);
    return found == accounts.end() ? nullptr : found->get();
}

Character& Accounts::AddCharacter(Account& account, std::unique_ptr<Character> character) {
    character->createDT = character->lastConnDT = Now();
    // Both records carry the serial and must agree, since lookups go by the state's.
    character->state.Cuid = character->Info().Cuid = NewSerial();
    MarkChanged();
    Character& added = *account.characters.emplace_back(std::move(character));
    // Waits for the disk, so that nobody gets a character that isn't kept. On failure it is taken
    // out again, and its serial is not used a second time.
    if (Save()) return added;
    account.characters.pop_back();
    throw DiskRefuses("a new character can't be kept on the disk");
}

Character* Accounts::FindCharacter(uint64_t cuid) const {
    for (const auto& account : accounts)
        if (Character* character = account->Find(cuid)) return character;
    return nullptr;
}
Character* Accounts::FindCharacter(std::string_view name) const {
    // Names are compared without regard to case, on all servers; the first match is answered.
    const std::string wanted = platform::LowerCase(name);
    for (const auto& account : accounts)
        for (const auto& character : account->characters)
            if (platform::LowerCase(character->Info().NickName) == wanted) return character.get();
    return nullptr;
}

// "Anna" and "ANNA" clash on one server but not on two. A character that waits for its deletion
// still holds its name.
bool Accounts::IsNameTaken(std::string_view name, int32_t server) const {
    const std::string wanted = platform::LowerCase(name);
    for (const auto& account : accounts)
        for (const auto& character : account->characters)
            if (character->server == server && platform::LowerCase(character->Info().NickName) == wanted) return true;
    return false;
}

void Accounts::RemoveDeleted() {
    for (const auto& account : accounts)
        if (std::erase_if(account->characters, [now = Now()](const auto& character) {
                // kNoDate must be excluded by itself: as a time it lies nine hours and a second
                // into 1970, so every character without a date would seem overdue.
                return character->deleteDT != kNoDate && character->deleteDT <= now;
            }))
            MarkChanged();
}
