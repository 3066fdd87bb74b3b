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
#include "practice/accounts/Troubles.h"
#include "practice/game/Hooks.h"

using Json = nlohmann::json;
using platform::Log;

namespace {

constexpr int kVersion = 1;
constexpr int64_t kSaveEvery = 1000;  // milliseconds

std::vector<std::string> troubles;
int fault = 0;  // of the last attempt to write, as the thread left it that made it

void TellWhetherKept(bool isWritten) {
    static bool isRefused = false;  // as players know
    if (!isWritten && !isRefused)
        troubles.push_back(std::string("What you do here can't be kept: ") + std::strerror(fault) + ".");
    isRefused = !isWritten;
}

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

std::vector<std::string> TakeAccountTroubles() { return std::exchange(troubles, {}); }

Character* Account::Find(uint64_t cuid) const {
    const auto found = std::ranges::find(characters, cuid, &Character::Cuid);
    return found == characters.end() ? nullptr : found->get();
}

Accounts::Accounts(std::string path) : path(std::move(path)) {
    if (this->path.empty()) return;
    lock.emplace(this->path + ".lock");
    if (lock->IsTaken())
        throw std::runtime_error("Another practice server uses " + this->path +
                                 ": end that game first, or set VOSK_DATA to another folder for a second one.");
    const auto text = platform::ReadFile(this->path);
    if (!text && !platform::IsAbsent(this->path))
        throw std::runtime_error(this->path + " can't be read. It holds your characters, so it was left alone.");
    try {
        if (text) Load(*text);
    } catch (const std::exception& error) {
        accounts.clear();
        shared = {};
        lastSerial = 0;
        const auto aside = platform::PutAside(this->path);
        if (!aside) throw std::runtime_error(this->path + " is damaged and can't be put aside.");
        Log::Error("Practice", "{} is damaged and was put aside as {}: {}", this->path, *aside, error.what());
        troubles.push_back("All characters were lost: their file was damaged. It is kept as " + *aside + ".");
    }
}
Accounts::~Accounts() { Save(); }

void Accounts::Load(const std::string& text) {
    const Json file = Json::parse(text);
    if (file.at("version") != kVersion) throw std::runtime_error("another version wrote it");
    lastSerial = file.at("lastSerial");
    for (const Json& from : file.at("accounts")) {
        auto account = std::make_unique<Account>();
        account->auid = from.at("auid");
        account->platformType = from.at("platformType");
        account->platformId = from.at("platformId");
        account->joinDT = from.at("joined");
        account->characterSlots = from.at("characterSlots");
        account->storageSlots = from.at("storageSlots");
        account->certificationStep = from.value("certificationStep", kNoCertification);
        for (const Json& character : from.at("characters")) account->characters.push_back(ReadCharacter(character));
        account->kept.Load(from.value("kept", Json::object()));
        practice::AccountRead::RunAll(*account);
        accounts.push_back(std::move(account));
    }
    shared.Load(file.value("shared", Json::object()));
}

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
        saving = std::async(std::launch::async, [path = path, text = ToJson().dump(1)] {
            const bool isWritten = platform::WriteFile(path, text);
            fault = errno;
            return isWritten;
        });
        isChanged = false;
        return true;
    } catch (const std::exception& error) {  // the file stays as it was
        Log::Error("Practice", "what players have can't be written: {}", error.what());
        return false;
    }
}
bool Accounts::EndSave() {
    if (!saving.valid()) return true;
    const bool isWritten = saving.get();
    isChanged |= !isWritten;
    TellWhetherKept(isWritten);
    return isWritten;
}

bool Accounts::Save() {
    EndSave();
    return !isChanged || path.empty() || (BeginSave() && EndSave());
}

void Accounts::Update() {
    constexpr int64_t kToFreeTheDisk = 10'000;
    const int64_t now = platform::Clock::RealTicks() / 10'000;
    if (saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    if (!EndSave()) savedAt = now + kToFreeTheDisk;
    if (!isChanged || path.empty() || now - savedAt < kSaveEvery) return;
    savedAt = BeginSave() ? now : now + kToFreeTheDisk;
}

int64_t Accounts::Now() { return platform::DateTime(platform::Clock::UtcTicks()).UnixMilliseconds(); }

Account& Accounts::SignIn(int32_t platformType, std::string_view platformId) {
    for (const auto& account : accounts)
        if (account->platformType == platformType && account->platformId == platformId) return *account;
    Account& account = *accounts.emplace_back(std::make_unique<Account>());
    account.auid = 1000 + accounts.size();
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
    const auto found = std::ranges::find(accounts, platformId, &Account::platformId);
    return found == accounts.end() ? nullptr : found->get();
}

Character& Accounts::AddCharacter(Account& account, std::unique_ptr<Character> character) {
    character->createDT = character->lastConnDT = Now();
    character->state.Cuid = character->Info().Cuid = NewSerial();
    MarkChanged();
    Character& added = *account.characters.emplace_back(std::move(character));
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
    const std::string wanted = platform::LowerCase(name);
    for (const auto& account : accounts)
        for (const auto& character : account->characters)
            if (platform::LowerCase(character->Info().NickName) == wanted) return character.get();
    return nullptr;
}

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
                return character->deleteDT != kNoDate && character->deleteDT <= now;
            }))
            MarkChanged();
}
