/*
 * Checks that options survive a restart, stay with their character and get the right default when
 * a file lacks them or holds nonsense. The tests go the way of the program: they log in through
 * the LoginHook, change options through the returned references, save, and drop everything from
 * memory before they look again. Files are also written by hand and read back as text, to pin down
 * the format and what happens to damaged ones.
 */
#include "client/settings/SettingDataSet.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Login.h"
#include "client/receive/Ports.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/storage/KeptFile.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/message_character.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundVolumes.h"

using SettingDataSet::GetSettingPanelData;
using testing::HasSubstr;

namespace {

struct SettingDataSetTest : testing::Test {
    // A member, so it is there before the constructor's body calls Restart() and outlives the
    // destructor's body.
    platform::TemporaryFolders folders;

    SettingDataSetTest() { Restart(); }
    // Options and owner are global and would otherwise reach into the next test.
    ~SettingDataSetTest() {
        SettingDataSet::InitCuid(0);
        SettingDataSet::ReleaseData();
        platform::StoredSettings::DeleteAll();
    }
    // Doesn't save, so afterwards only what was written before can be found. The stored settings
    // are reloaded too, as the flags for one-time updates are among them.
    static void Restart() {
        SettingDataSet::InitCuid(0);
        SettingDataSet::ReleaseData();
        platform::StoredSettings::Reload();
    }
    static void LogIn(uint64_t cuid) {
        projectvosk_messages::ResCharacterLogin answer;
        answer.CharInfo.Ensure().Cuid = cuid;
        // Runs the registered hooks instead of calling InitCuid(), so the hook that takes the
        // owner is tested as well.
        LoginHook::RunAll(LoginHook::Before, answer);
    }
    std::string Path(std::string_view name) {
        return platform::DataFolder() + "/SettingData/" + std::string(name) + ".json";
    }
    // Always the file of character 7, so log in as 7 to have it read.
    void Store(std::string_view text) { platform::WriteFile(Path("7"), text); }
};

TEST_F(SettingDataSetTest, EachCharacterFindsItsOwnOptionsAgain) {
    // Without an owner there is no path, so this change is lost at the login.
    GetSettingPanelData().battleData.isBoss = true;  // before anybody is there
    LogIn(7);
    EXPECT_FALSE(GetSettingPanelData().battleData.isBoss);
    GetSettingPanelData().battleData.maintain = true;
    GetSettingPanelData().gameData.friend_.exGuild = true;
    SettingDataSet::GetDefaultData().envData.bgSoundGaugeValue = 0.5f;
    ports::ForgetSettingsOwner();
    // This look finds another owner than before, and thereby writes the file of character 7.
    EXPECT_FALSE(GetSettingPanelData().battleData.maintain);
    // The changed volume belongs to the machine and is only written here.
    ports::ReleaseSettings();

    LogIn(8);
    EXPECT_FALSE(GetSettingPanelData().battleData.maintain);
    GetSettingPanelData().controlData.isMustBuff = true;
    SettingDataSet::SaveChanges();  // the program ends

    Restart();
    LogIn(7);
    EXPECT_TRUE(GetSettingPanelData().battleData.maintain);
    EXPECT_TRUE(GetSettingPanelData().gameData.friend_.exGuild);
    EXPECT_FALSE(GetSettingPanelData().controlData.isMustBuff);
    EXPECT_EQ(ports::GetSoundVolumes().music, 0.5f);
    // The field is called friend_, but the underscore must not get into the file.
    EXPECT_THAT(*platform::ReadFile(Path("7")), HasSubstr("\"friend\": {"));
}

// Each option becomes another than it was.
template <class Record>
void Turn(Record& record) {
    // A number goes to its lowest value, or one above if it is there already: autoRangeEnumIndex
    // from 3 to 0, dropItemEnumIndex from 0 to 1. Both stay within the limits, or reading would
    // refuse them.
    ForEachOption<Record>([&](const auto& option) {
        auto& field = record.*option.field;
        using T = std::decay_t<decltype(field)>;
        if constexpr (!requires { option.first; })
            Turn(field);
        else if constexpr (std::is_same_v<T, bool>)
            field = !field;
        else
            field = field > option.lowest ? option.lowest : T(option.lowest + 1);
    });
}
template <class Record>
void ExpectSame(const Record& found, const Record& chosen) {
    ForEachOption<Record>([&](const auto& option) {
        if constexpr (requires { option.first; })
            EXPECT_EQ(found.*option.field, chosen.*option.field) << option.name;
        else
            ExpectSame(found.*option.field, chosen.*option.field);
    });
}

TEST_F(SettingDataSetTest, WhatWasTurnedStaysSoAtTheNextStarts) {
    // Once with no file and once with a file whose battle record is unusable. Either way the
    // character begins anew.
    for (const char* before : {"", R"({"battleData": null})"}) {
        if (*before) Store(before);
        Restart();
        LogIn(7);
        SettingPanelDataGroup chosen = GetSettingPanelData();
        Turn(chosen);
        constexpr int32_t kNearestMonster = 64;  // always counts
        // Reading adds this bit, so a rank turned to 0 comes back as 64.
        chosen.battleData.autoTargetRank |= kNearestMonster;
        chosen.controlData.immediAttackRank |= kNearestMonster;
        GetSettingPanelData() = chosen;
        SettingDataSet::SaveChanges();
        // Two starts, because reading can set flags and so affect the next one. The union notice,
        // turned off here, would come back on if its one-time update were still to run.
        for (int start = 0; start < 2; ++start) {
            Restart();
            LogIn(7);
            ExpectSame(GetSettingPanelData(), chosen);
        }
        // The second round shall also begin without any flags.
        platform::StoredSettings::DeleteAll();
    }
}

TEST_F(SettingDataSetTest, WhatAFileLacksHasADefaultOfItsOwn) {
    // The battle, control and notice records are all there, if partly empty, so the file is read
    // and not begun anew.
    Store(R"({"battleData": {"isShakeCam": false, "autoTargetRank": 1}, "controlData": {}, "noticeData": {},
              "scanData": null, "gameData": {"party": {"exGuild": true}}})");
    LogIn(7);
    const SettingPanelDataGroup& data = GetSettingPanelData();
    EXPECT_FALSE(data.battleData.isShakeCam);
    // A new player has false here; true is the value for a file without the field.
    EXPECT_TRUE(data.battleData.maintain);
    // The whole record is null, so it is as for a new player; an empty record would give 0.
    EXPECT_EQ(data.scanData.ScanMonsterTypeValue, 63);
    EXPECT_TRUE(data.gameData.party.exGuild);
    EXPECT_FALSE(data.gameData.party.exFriend);
    EXPECT_EQ(data.battleData.autoTargetRank, 123) << "as older files are brought up to date once";
    EXPECT_TRUE(data.noticeData.isAccessUnionMemberNoticeOn);

    // The flags are set by now, so these choices must outlast the next start.
    GetSettingPanelData().battleData.autoTargetRank = 0;
    GetSettingPanelData().noticeData.isAccessUnionMemberNoticeOn = false;
    SettingDataSet::SaveSettingPanelData();
    Restart();
    LogIn(7);
    EXPECT_EQ(GetSettingPanelData().battleData.autoTargetRank, 64) << "the nearest monster always counts";
    EXPECT_FALSE(data.noticeData.isAccessUnionMemberNoticeOn);
}

TEST_F(SettingDataSetTest, ValuesThatCannotBeAreAsNeverChosen) {
    // Each wrong value falls back to what a new player has, not to the default for a missing
    // field: 99 gives 3 rather than 0, and a maintain of 3 gives false rather than true.
    Store(R"({"battleData": {"autoRangeEnumIndex": 99, "maintain": 3, "isBoss": true},
              "controlData": {"savingModeEnumIndex": -1, "mpAutoRecoveryValue": 1e300, "hpAutoRecoveryValue": 1},
              "noticeData": {"hpPotionCnt": 99999999999999999999}})");
    LogIn(7);
    const SettingPanelDataGroup& data = GetSettingPanelData();
    EXPECT_EQ(data.battleData.autoRangeEnumIndex, 3);
    EXPECT_FALSE(data.battleData.maintain);
    EXPECT_TRUE(data.battleData.isBoss);
    EXPECT_EQ(data.controlData.savingModeEnumIndex, 1);
    EXPECT_EQ(data.controlData.mpAutoRecoveryValue, 0.2f);
    // A whole number is accepted for a fraction, and the upper limit itself still counts.
    EXPECT_EQ(data.controlData.hpAutoRecoveryValue, 1);
    // Twenty digits don't fit into 64 bits, so the parser makes a floating-point number of them,
    // which is refused for an integer option.
    EXPECT_EQ(data.noticeData.hpPotionCnt, 100);
}

TEST_F(SettingDataSetTest, AFileThatCannotBeUsedIsKept) {
    const char kNoRecord[] = R"({"battleData": null, "controlData": {"isMustBuff": true}})";
    // The numbers go up because the files kept earlier stay in the folder. The last text is a
    // proper object, so it isn't set aside, though its null battle record makes the character
    // begin anew.
    const std::pair<const char*, const char*> files[] = {{".damaged", ""},
                                                         {".damaged-2", "{\"battleData\": "},
                                                         {".damaged-3", "[]"},
                                                         {"", kNoRecord}};  // until the player saves
    platform::KeptFile::TakeTroubles();  // of others
    for (const auto& [keptAs, text] : files) {
        Store(text);
        Restart();
        LogIn(7);
        EXPECT_FALSE(GetSettingPanelData().controlData.isMustBuff) << text;
        EXPECT_EQ(GetSettingPanelData().battleData.autoRangeEnumIndex, 3) << text;
        // Nothing was changed since the options were read, so this writes no file over the stored
        // one.
        ports::ReleaseSettings();
        EXPECT_EQ(platform::ReadFile(Path("7") + keptAs), text);
        const auto troubles = platform::KeptFile::TakeTroubles();
        if (*keptAs) EXPECT_EQ(troubles.at(0).keptAs, Path("7") + keptAs);
    }
    // The options were released, so there is nothing in memory to save.
    SettingDataSet::SaveSettingPanelData();
    EXPECT_EQ(*platform::ReadFile(Path("7")), kNoRecord) << "nothing was read since";
    GetSettingPanelData();
    // Writes even unchanged options, unlike SaveChanges(), and so replaces the unusable text.
    SettingDataSet::SaveSettingPanelData();
    EXPECT_THAT(*platform::ReadFile(Path("7")), HasSubstr("useNociceData"));
    SettingDataSet::RemoveSettingData();
    EXPECT_FALSE(platform::ReadFile(Path("7")));
}

}  // namespace
