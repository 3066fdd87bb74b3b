#pragma once
#include <cstdint>

#include "client/settings/Option.h"

// What the player chose in the settings. Ask each time and keep nothing, so that a change holds at once:
//
//     if (SettingDataSet::GetSettingPanelData().battleData.maintain) ...

enum class AutoRange : int32_t { FIRST, SECOND, THIRD, UNLIMITED };
enum class DropItems : int32_t { UNLIMITED, UNDERFIFTY, UNDEREIGHTY };
enum class AcquireEquips : int32_t { ALL, HIGHQUAL, RAREQUAL, HEROQUAL };

struct SettingBattleTabData {
    OPTION(int32_t, autoRangeEnumIndex, 3, 0, 0, 3);  // AutoRange
    OPTION(int32_t, autoTargetRank, 123, 127);        // a bit for each group of targets, in automatic play
    OPTION(bool, isBoss, false, false);               // leaves bosses alone in automatic play
    // Monsters that others fight are left to them; not if those are of the party or guild, alert, or of the union.
    OPTION(bool, isMannerModeOn, false, false);
    OPTION(bool, isPartyGruild, true, true);
    OPTION(bool, isEnemyPartyGuild, true, true);
    OPTION(bool, isUnionGuild, true, true);
    OPTION(bool, alwaysUseQuickBuff, false, false);  // quick slots go on while the character stands idle
    OPTION(bool, maintain, false, true);             // walking away only stops the attack; the target stays selected
    // What is picked up; the server keeps these, too.
    OPTION(bool, isDropItemOn, false, false);
    OPTION(int32_t, dropItemEnumIndex, 0, 0, 0, 2);  // DropItems
    OPTION(bool, isAcquireEquipOn, false, false);
    OPTION(int32_t, acquireEquipEnumIndex, 0, 0, 0, 3);  // AcquireEquips
    OPTION(bool, isIngredient, true, true);
    OPTION(bool, isPotion, true, true);
    // What a fight shows: numbers, words such as "miss", and a shaken camera.
    OPTION(bool, isDamage, true, true);
    OPTION(bool, isAvoid, true, true);
    OPTION(bool, isShakeCam, true, true);
};

struct SettingControlTabData {
    OPTION(int32_t, immediAttackRank, 123, 0);  // the same groups, when the player attacks
    OPTION(float, hpAutoRecoveryValue, 0.8f, 0);
    OPTION(bool, isHPControlOn, true, false);
    OPTION(float, mpAutoRecoveryValue, 0.2f, 0);  // skills are no longer used by themselves below this
    OPTION(bool, isMPControlOn, false, false);
    OPTION(bool, isMustBuff, false, false);  // only skills without a target are used by themselves
    OPTION(bool, isInPVP, false, false);
    OPTION(int32_t, savingModeEnumIndex, 1, 0, 0, 3);  // never, or the screen sleeps after 5, 10 or 30 minutes
    OPTION(bool, isEncounterOn, false, false);         // a player's attack wakes it
};

struct GameTabApplyFriend {
    OPTION(bool, autoApplyRefuse, false, false);
    OPTION(bool, exGuild, false, false);  // but not from members of the guild
};
struct GameTabInviteParty {
    OPTION(bool, autoInviteRefuse, false, false);
    OPTION(bool, exFriend, true, false);
    OPTION(bool, exGuild, true, false);
};
struct GameTabInviteGuild {
    OPTION(bool, autoInviteRefuse, true, false);
    OPTION(bool, exFriend, true, false);
};
struct GameTabCharacter {
    OPTION(bool, showCharStat, true, false);
    OPTION(bool, showMyName, true, false);
    OPTION(bool, showMyNameInMsg, false, false);  // the server's option HideNickname, as it is: on hides the name
    OPTION(bool, showOtherName, true, false);
    OPTION(bool, showNPCName, true, false);
    OPTION(bool, showMyPet, true, false);
    OPTION(bool, showOtherPet, true, false);
};
struct SettingGameTabData {
    OPTION_RECORD(GameTabApplyFriend, friend_);
    OPTION_RECORD(GameTabInviteParty, party);
    OPTION_RECORD(GameTabInviteGuild, guild);
    OPTION_RECORD(GameTabCharacter, character);
};

struct SettingNoticeTabData {
    // Who comes and goes is told.
    OPTION(bool, isAccessFriendNoticeOn, true, false);
    OPTION(bool, isAccessAlertCharNoticeOn, true, false);
    OPTION(bool, isAccessGuildMemberNoticeOn, true, false);
    OPTION(bool, isAccessUnionMemberNoticeOn, true, false);
    OPTION(bool, isPushMsgOn, true, false);
    OPTION(bool, isNightPushOn, true, false);
    // The alerts. A flag named Mute turns the sound on.
    OPTION(int32_t, hpPotionCnt, 100, 0);
    OPTION(float, hpPotionWarningValue, 1, 0);
    OPTION(bool, isHpPotionWarningMute, false, false);
    OPTION(bool, isHpPotionVibration, false, false);
    OPTION(float, hpDangerWarningValue, 0.2f, 0);
    OPTION(bool, isHPDangerWarningMute, false, false);
    OPTION(bool, isHPDangerVibration, false, false);
    OPTION(float, weightWarningValue, 1, 0);
    OPTION(bool, isWeightWarningMute, false, false);
    OPTION(bool, isWeightVibration, false, false);
    OPTION(float, encounterGaugeValue, 1, 0);
    OPTION(bool, isEncounterWarningMute, false, false);
    OPTION(bool, isEncounterVibration, false, false);
};

struct SettingScanData {
    OPTION(bool, isDistance, true, true);  // the nearest first, else by rank
    OPTION(int32_t, ScanMonsterTypeValue, 63, 0);
    OPTION(int32_t, ScanPlayerTypeValue, 62, 0);
    OPTION(bool, isEnableAutoScan, false, false);
    OPTION(bool, isEnableAutoScanEffect, true, true);
    OPTION(int32_t, AutoScanTerm, 3, 3, 0, 3);
};

struct SettingUseNoticeData {
    OPTION(bool, IsSimpleMode, false, false);
};

// Of one character.
struct SettingPanelDataGroup {
    OPTION_RECORD(SettingBattleTabData, battleData);
    OPTION_RECORD(SettingControlTabData, controlData);
    OPTION_RECORD(SettingGameTabData, gameData);
    OPTION_RECORD(SettingNoticeTabData, noticeData);
    OPTION_RECORD(SettingScanData, scanData);
    OPTION_RECORD(SettingUseNoticeData, useNociceData);
};

struct SettingEnvironmentData {
    // Grades from 1; a total of 0 means that they were chosen one by one.
    OPTION(int32_t, totalQual, 4, 3, 0, 4);
    OPTION(int32_t, graphicQual, 4, 3, 1, 4);
    OPTION(int32_t, definitionQual, 4, 3, 1, 4);
    OPTION(int32_t, playSpeedQual, 4, 3, 1, 4);
    OPTION(int32_t, textureQual, 4, 3, 1, 4);
    OPTION(int32_t, effectQual, 1, 3, 1, 4);
    OPTION(int32_t, shadowEnable, 15, 15);  // bits: the main player, units, surroundings, grass
    OPTION(float, totalSoundGaugeValue, 1, 0);
    OPTION(bool, isTotalSoundOff, false, false);
    OPTION(float, bgSoundGaugeValue, 1, 0);
    OPTION(bool, isBGSoundOff, false, false);
    OPTION(float, effectSoundGaugeValue, 1, 0);
    OPTION(bool, isEffectSoundOff, false, false);
    OPTION(float, EnvSoundGaugeValue, 1, 0);
    OPTION(bool, isEnvSoundoff, false, false);
};

// Of this machine.
struct SettingPanelDefaultGroup {
    OPTION_RECORD(SettingEnvironmentData, envData);
};

namespace SettingDataSet {

SettingPanelDataGroup& GetSettingPanelData();
SettingPanelDefaultGroup& GetDefaultData();

void SaveSettingPanelData();  // both
void SaveSettingDataAtLocal();
void SaveSettingDefaultDataAtLocal();

inline uint64_t Cuid = 0;  // whose options these are
void InitCuid(uint64_t cuid);
void SaveChanges();        // what nobody saved yet; at the end of a stage and of the program
void ReleaseData();        // the next look reads the files again; what wasn't saved is lost
void RemoveSettingData();  // with the files

// What a new player begins with.
SettingPanelDataGroup GetUserData();
SettingPanelDefaultGroup GetDefaultInfoData();

}  // namespace SettingDataSet
