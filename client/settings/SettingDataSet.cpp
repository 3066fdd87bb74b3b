/*
 * Keeps the options in memory and in JSON files, one for each character and one for the machine.
 * The getters read a file at the first look and return a reference into static data, which callers
 * change in place; nothing reaches the disk until one of the saving functions runs or the
 * character changes. A login only sets Cuid, and the next GetSettingPanelData() notices the
 * difference, saves the former owner's changes and reads the new owner's file. The templates walk
 * through the records with ForEachOption, so a new OPTION is stored without any change here.
 */
#include "client/settings/SettingDataSet.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

#include "client/model/Login.h"
#include "client/model/character/Vitals.h"
#include "client/model/guild/Guild.h"
#include "client/receive/Ports.h"
#include "platform/storage/Folders.h"
#include "platform/storage/KeptFile.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/message_character.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundVolumes.h"

using Json = nlohmann::ordered_json;
using platform::StoredSettings;

namespace {

// Writing and finding both go through this, so friend_ is "friend" in the file either way.
std::string_view KeyOf(std::string_view name) { return name.ends_with('_') ? name.substr(0, name.size() - 1) : name; }

template <class Record>
Record First() {
    Record record;
    ForEachOption<Record>([&]<class T>(const T& option) {
        auto& field = record.*option.field;
        // Only an Option has a member first; an OptionRecord has none and is filled by recursion.
        if constexpr (requires { option.first; })
            field = option.first;
        else
            field = First<std::decay_t<decltype(field)>>();
    });
    return record;
}

template <class Record>
Json Write(const Record& record) {
    // The ordered Json keeps the order of declaration, so equal options give equal text.
    // SaveChanges() relies on that.
    Json text = Json::object();
    ForEachOption<Record>([&](const auto& option) {
        const auto& field = record.*option.field;
        if constexpr (requires { option.first; })
            text[KeyOf(option.name)] = field;
        else
            text[KeyOf(option.name)] = Write(field);
    });
    return text;
}

// The result points into the record, so it holds only as long as that Json lives.
const Json* Find(const Json& record, std::string_view name) {
    const auto found = record.find(KeyOf(name));
    return found == record.end() ? nullptr : &*found;
}

// Numbers count as places in lists, so one that can't be is as good as never chosen.
template <class Record, class T>
T Read(const Json& value, const Option<Record, T>& option) {
    if constexpr (std::is_same_v<T, bool>) {
        return value.is_boolean() ? value.get<bool>() : option.first;
    } else {
        // A whole number will do for a fraction, but not the reverse: 1 is a valid volume, while
        // 3.0 is no valid index.
        if (!(std::is_integral_v<T> ? value.is_number_integer() : value.is_number())) return option.first;
        // Compared as a double before the conversion, since 1e300 wouldn't fit into a float.
        const double number = value.get<double>();
        return number >= double(option.lowest) && number <= double(option.highest) ? T(number) : option.first;
    }
}
template <class Record>
void Read(const Json& text, Record& record) {
    ForEachOption<Record>([&](const auto& option) {
        const Json* value = Find(text, option.name);
        // The field keeps its ifMissing value: without an entry, maintain stays true, though a new
        // player begins with false.
        if (!value) return;
        auto& field = record.*option.field;
        if constexpr (requires { option.first; })
            field = Read(*value, option);
        else if (value->is_object())
            Read(*value, field);
    });
}

// Records that the file lacks as a whole are as for a new player.
template <class Group>
Group ReadGroup(const Json& file) {
    Group group = First<Group>();
    ForEachOption<Group>([&](const auto& option) {
        const Json* value = Find(file, option.name);
        if (!value || !value->is_object()) return;
        auto& record = group.*option.field;
        // Back to the ifMissing values, because the group began with those of a new player. So
        // "scanData": {} gives a ScanMonsterTypeValue of 0, and "scanData": null leaves it at 63.
        record = {};
        Read(*value, record);
    });
    return group;
}

std::string Folder() { return platform::DataFolder() + "/SettingData"; }
std::string PathOf(uint64_t cuid) { return Folder() + "/" + std::to_string(cuid) + ".json"; }
std::string DefaultPath() { return Folder() + "/DefaultSetting.json"; }

template <class Group>
struct Kept {
    std::optional<Group> data;
    platform::KeptFile file;  // without a path for options that belong to nobody
    std::string saved;        // as they stand there

    // None when it doesn't exist, or is damaged.
    std::optional<Json> Open(std::string path) {
        // Replaced even if the path is empty, or a later save would go to the former owner's file.
        file = platform::KeptFile(std::move(path));
        Json json;
        const bool isRead = !file.Path().empty() && file.Read([&](const std::string& text) {
            // With false as the last argument, bad text gives a discarded value instead of an
            // exception, and that is no object either.
            json = Json::parse(text, nullptr, false);
            return json.is_object();
        });
        return isRead ? std::optional(std::move(json)) : std::nullopt;
    }
    void Take(Group group) {
        data = std::move(group);
        // Made from the data, not from the file's text, so options that the file lacked don't
        // count as changes.
        saved = Write(*data).dump(4);
    }
    void Save() {
        if (!data || file.Path().empty()) return;
        std::string text = Write(*data).dump(4);
        // If the write fails, saved keeps the old text and the next SaveChanges() tries again.
        if (file.Write(text)) saved = std::move(text);
    }
    void SaveChanges() {
        if (data && Write(*data).dump(4) != saved) Save();
    }
};
Kept<SettingPanelDataGroup> character;
// Differs from Cuid between a login and the next look at the options.
uint64_t owner = 0;  // of the character's
Kept<SettingPanelDefaultGroup> machine;

// ---- what older versions left out

constexpr int32_t kNearestMonster = 64, kUsualTargets = 123;

// True once for each flag. Asking also sets the flag and stores it at once, so call it only where
// the update is then made or isn't needed.
bool IsFirst(const std::string& flag) {
    if (StoredSettings::Has(flag)) return false;
    StoredSettings::SetInt(flag, 1);
    StoredSettings::Save();
    return true;
}
const char kAttackFlag[] = "NewAttackSettingFlag_231130";
std::string UnionFlag(uint64_t cuid) { return "NewUnionAlarmSettingFlag_240129_" + std::to_string(cuid); }

void ReadCharacter(uint64_t cuid) {
    owner = cuid;
    // Without a character the path is empty: nothing is read, and Save() writes nothing.
    const auto file = character.Open(cuid ? PathOf(cuid) : "");
    // The flags are set here too. Otherwise the next start would take the new file for an old one
    // and turn the union notice on again after the player had turned it off.
    const auto beginAnew = [cuid] {  // nothing older is left to be taken over
        IsFirst(kAttackFlag);
        if (cuid) IsFirst(UnionFlag(cuid));
        character.Take(SettingDataSet::GetUserData());
    };
    if (!file) return beginAnew();
    const auto holds = [&](const char* name) {
        const Json* record = Find(*file, name);
        return record && record->is_object();
    };
    // Missing notices are accepted only once this character's union flag is set; ReadGroup then
    // gives them the values of a new player.
    if (!holds("battleData") || !holds("controlData") ||
        (!holds("noticeData") && !StoredSettings::Has(UnionFlag(cuid))))
        return beginAnew();

    // Taken before the updates below, so that these differ from saved and SaveChanges() writes
    // them.
    character.Take(ReadGroup<SettingPanelDataGroup>(*file));
    SettingPanelDataGroup& data = *character.data;
    if (IsFirst(kAttackFlag)) data.battleData.autoTargetRank = data.controlData.immediAttackRank = kUsualTargets;
    if (IsFirst(UnionFlag(cuid))) data.noticeData.isAccessUnionMemberNoticeOn = true;
    // Sets the bit whatever was stored: 0 becomes 64, and 123 stays 123 because it contains 64.
    data.battleData.autoTargetRank |= kNearestMonster;
    data.controlData.immediAttackRank |= kNearestMonster;
}

}  // namespace

SettingPanelDataGroup SettingDataSet::GetUserData() { return First<SettingPanelDataGroup>(); }
SettingPanelDefaultGroup SettingDataSet::GetDefaultInfoData() { return First<SettingPanelDefaultGroup>(); }

SettingPanelDataGroup& SettingDataSet::GetSettingPanelData() {
    if (!character.data || owner != Cuid) {
        // Must come before ReadCharacter(), which replaces both the data and the path. Until then
        // the file is still the former owner's.
        character.SaveChanges();
        ReadCharacter(Cuid);
    }
    return *character.data;
}
SettingPanelDefaultGroup& SettingDataSet::GetDefaultData() {
    // Without a usable file an empty object is read, which gives the values of a new player.
    if (!machine.data)
        machine.Take(ReadGroup<SettingPanelDefaultGroup>(machine.Open(DefaultPath()).value_or(Json::object())));
    return *machine.data;
}

void SettingDataSet::SaveSettingPanelData() {
    SaveSettingDataAtLocal();
    SaveSettingDefaultDataAtLocal();
}
void SettingDataSet::SaveSettingDataAtLocal() { character.Save(); }
void SettingDataSet::SaveSettingDefaultDataAtLocal() { machine.Save(); }
// Unlike the saves above, this leaves a file alone if its options are as they were last read or
// written.
void SettingDataSet::SaveChanges() {
    character.SaveChanges();
    machine.SaveChanges();
}

// Neither saves nor reads. The former owner's data stays with its own path, so a SaveChanges()
// before the next look still writes to the right file.
void SettingDataSet::InitCuid(uint64_t cuid) { Cuid = cuid; }
void SettingDataSet::ReleaseData() {
    character.data.reset();
    machine.data.reset();
}
void SettingDataSet::RemoveSettingData() {
    // Without a character the machine's file stays as well.
    if (!Cuid) return;
    std::error_code ignored;
    std::filesystem::remove(PathOf(Cuid), ignored);
    std::filesystem::remove(DefaultPath(), ignored);
    // Otherwise the next save would write the removed files again from memory.
    ReleaseData();
}

// ---- for those below

static SoundVolumes Volumes() {
    const SettingEnvironmentData& data = SettingDataSet::GetDefaultData().envData;
    // The gauge itself is untouched, so the old volume is back when the sound is turned on again.
    const auto unless = [](bool isOff, float volume) { return isOff ? 0 : volume; };
    return {.total = unless(data.isTotalSoundOff, data.totalSoundGaugeValue),
            .music = unless(data.isBGSoundOff, data.bgSoundGaugeValue),
            .effects = unless(data.isEffectSoundOff, data.effectSoundGaugeValue),
            .surroundings = unless(data.isEnvSoundoff, data.EnvSoundGaugeValue)};
}

static platform::Bind bindings[] = {
    {ports::GetSoundVolumes, Volumes},
    {ports::ReleaseSettings,
     [] {
         // Saving comes first, since ReleaseData() drops whatever isn't written.
         SettingDataSet::SaveChanges();
         SettingDataSet::ReleaseData();
     }},
    {ports::ForgetSettingsOwner, [] { SettingDataSet::InitCuid(0); }},
    {ports::IsHpControlOn, [] { return SettingDataSet::GetSettingPanelData().controlData.isHPControlOn; }},
    {ports::HpAutoRecoveryValue, [] { return SettingDataSet::GetSettingPanelData().controlData.hpAutoRecoveryValue; }},
    {ports::IsGuildMemberNoticeOn,
     [] { return SettingDataSet::GetSettingPanelData().noticeData.isAccessGuildMemberNoticeOn; }},
};

// An answer without CharInfo leaves the owner as it was.
static LoginHook takeOwner{LoginHook::Before, [](const projectvosk_messages::ResCharacterLogin& answer) {
                               if (answer.CharInfo) SettingDataSet::InitCuid(answer.CharInfo->Cuid);
                           }};
