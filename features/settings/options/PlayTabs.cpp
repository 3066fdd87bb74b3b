// How the character fights, is steered and meets others.
#include <algorithm>

#include "client/model/presets/QuickSlots.h"
#include "client/settings/ControlKeySetData.h"
#include "client/settings/SettingDataSet.h"
#include "features/settings/options/SettingTabs.h"
#include "gamedata/lookups/Config.h"
#include "hud/character/UIHUDCharacterInfo.h"
#include "ui/doors/Settings.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace option;
using enum projectvosk_enum::eGameOptionType;

namespace {

SettingBattleTabData& Battle() { return SettingDataSet::GetSettingPanelData().battleData; }
SettingControlTabData& Control() { return SettingDataSet::GetSettingPanelData().controlData; }
SettingGameTabData& Game() { return SettingDataSet::GetSettingPanelData().gameData; }

// Whom one attacks, a bit each. The nearest monster always counts.
void AddTargets(std::vector<OptionLine>& lines, Field<int32_t> bits, std::initializer_list<const char*> names) {
    int bit = 0;
    for (const char* name : names) lines.push_back(Flag(name, bits, bit++));
    lines.back().isOpen = [] { return false; };
}

// Monsters that others fight.
std::vector<OptionLine> MannerOptions() {
    const auto leavesOthers = [] { return Battle().isMannerModeOn; };
    return {
        Switch("Option_0114", []() -> bool& { return Battle().isMannerModeOn; }),
        Switch("Option_0115", []() -> bool& { return Battle().isPartyGruild; }).Part().If(leavesOthers),
        Switch("Option_0116", []() -> bool& { return Battle().isEnemyPartyGuild; }).Part().If(leavesOthers),
        Switch("CommonUI_2026", []() -> bool& { return Battle().isUnionGuild; }).Part().If(leavesOthers),
    };
}

OptionLine QuickSlotOption() {
    return {.kind = OptionLine::Kind::Choice,
            .caption = "Option_0117",
            .get = [] { return float(Battle().alwaysUseQuickBuff); },
            .set = [](float to) { Battle().alwaysUseQuickBuff = to != 0; },
            .names = {"Option_0011", "Option_0012"}};
}

// The one that is drunk by itself, else the first that could be.
uint32_t HealingPotion() {
    const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(NetData::eQuickSlotPosType::QuickSlotPosType_Left, 0);
    return slot && slot->AutoType ? uint32_t(slot->IDData) : GameCoreGroupLowData::ConfigNumber(config::AutoPotions);
}

// What is drunk and kept by itself, and when the screen sleeps.
std::vector<OptionLine> CareOptions() {
    const auto keepsMana = [] { return Control().isMPControlOn; };
    std::vector<OptionLine> lines{
        Share(
            "Option_0208", []() -> float& { return Control().hpAutoRecoveryValue; },
            []() -> bool& { return Control().isHPControlOn; }),
        Share(
            "Option_0209", []() -> float& { return Control().mpAutoRecoveryValue; },
            []() -> bool& { return Control().isMPControlOn; }),
        Switch("Option_0210", []() -> bool& { return Control().isMustBuff; }).Part().If(keepsMana),
        Switch("Option_0211", []() -> bool& { return Control().isInPVP; }).Part().If(keepsMana),
        Choice("Option_0212", {"Option_0213", "Option_0214", "Option_0215", "Option_0216"},
               []() -> int32_t& { return Control().savingModeEnumIndex; }),
        Switch("Option_0217", []() -> bool& { return Control().isEncounterOn; }).Part(),
    };
    lines.front().item = HealingPotion;
    return lines;
}

void Append(std::vector<OptionLine>& lines, const std::vector<OptionLine>& more) {
    lines.insert(lines.end(), more.begin(), more.end());
}

void ShowNames() { EventListner::TriggerEvent(events::OnUnitNameSettingPanelGame); }

}  // namespace

std::vector<OptionLine> BattleOptions() {
    std::vector<OptionLine> lines{
        Choice("Option_0101", {"Option_0102", "Option_0103", "Option_0104", "Option_0105"},
               []() -> int32_t& { return Battle().autoRangeEnumIndex; }),
        Heading("Option_0106"),
    };
    AddTargets(
        lines, []() -> int32_t& { return Battle().autoTargetRank; },
        {"Option_0107", "Option_0108", "HudUI_Scan_0007", "Option_0109", "Option_0110", "Option_0111", "Option_0112"});
    lines.push_back(Heading("Option_0133"));
    lines.push_back(Switch("HudUI_Scan_0011", []() -> bool& { return Battle().isBoss; }));
    Append(lines, MannerOptions());
    const std::vector<OptionLine> rest{
        Heading("Option_0113"),
        QuickSlotOption(),
        Switch("Option_0118", []() -> bool& { return Battle().maintain; }),
        ServerSwitch("Option_0119", eGameOptionType_DropItemLimitWeight,
                     []() -> bool& { return Battle().isDropItemOn; }),
        ServerChoice("", {"Option_0120", "Option_0121", "Option_0122"}, eGameOptionType_DropItemLimitWeightValue,
                     []() -> int32_t& { return Battle().dropItemEnumIndex; })
            .If([] { return IsOn(eGameOptionType_DropItemLimitWeight, Battle().isDropItemOn); }),
        ServerSwitch("Option_0123", eGameOptionType_EquipmentAcquisitionOnOff,
                     []() -> bool& { return Battle().isAcquireEquipOn; }),
        ServerChoice("", {"Option_0124", "Option_0125", "Option_0126", "Option_0127"},
                     eGameOptionType_EquipmentAcquisitionGrade,
                     []() -> int32_t& { return Battle().acquireEquipEnumIndex; })
            .If([] { return IsOn(eGameOptionType_EquipmentAcquisitionOnOff, Battle().isAcquireEquipOn); }),
        ServerSwitch("Option_0128", eGameOptionType_DropItemTakeMakingMaterial,
                     []() -> bool& { return Battle().isIngredient; }),
        ServerSwitch("Option_0129", eGameOptionType_DropItemTakeRecover, []() -> bool& { return Battle().isPotion; }),
        Heading("Option_0309"),
        Switch("Option_0130", []() -> bool& { return Battle().isDamage; }),
        Switch("Option_0131", []() -> bool& { return Battle().isAvoid; }),
        Switch("Option_0132", []() -> bool& { return Battle().isShakeCam; }),
        {.kind = OptionLine::Kind::Switch,
         .caption = "Option_0661",
         .get = [] { return float(NetClientData::g_ControlKeySetData.ShowKeyValue()); },
         .set = [](float to) { NetClientData::g_ControlKeySetData.SetShowKeyValue(to != 0); }},
    };
    Append(lines, rest);
    lines.push_back(Button("Option_0619", "Option_0621", [] { UIMgr::OpenPanel<ControlKeySettingPopup>(); }));
    return lines;
}

std::vector<OptionLine> ControlOptions() {
    std::vector<OptionLine> lines{Heading("Option_0201")};
    AddTargets(
        lines, []() -> int32_t& { return Control().immediAttackRank; },
        {"Option_0202", "Option_0203", "HudUI_Scan_0007", "Option_0204", "Option_0205", "Option_0206", "Option_0207"});
    lines.push_back(Heading("Option_0113"));
    Append(lines, CareOptions());
    return lines;
}

std::vector<OptionLine> QuickOptions() {
    std::vector<OptionLine> lines = CareOptions(), manner = MannerOptions();
    manner.front() = std::move(manner.front()).Then([] {
        if (Battle().isMannerModeOn) Battle().isPartyGruild = Battle().isEnemyPartyGuild = Battle().isUnionGuild = true;
    });
    lines.push_back(QuickSlotOption());
    Append(lines, manner);
    return lines;
}

std::vector<OptionLine> GameOptions() {
    const auto friends = [] { return IsOn(eGameOptionType_NotFriendInvitation, Game().friend_.autoApplyRefuse); };
    const auto party = [] { return IsOn(eGameOptionType_NotPartyInvitation, Game().party.autoInviteRefuse); };
    const auto guild = [] { return IsOn(eGameOptionType_NotGuildInvitation, Game().guild.autoInviteRefuse); };
    constexpr Field<bool> friendsOfGuild = []() -> bool & { return Game().friend_.exGuild; },
                          partyOfFriends = []() -> bool & { return Game().party.exFriend; },
                          partyOfGuild = []() -> bool & { return Game().party.exGuild; },
                          guildOfFriends = []() -> bool & { return Game().guild.exFriend; };
    const auto showPet = [] {
        if (UnitBase* me = CharacterMgr::m_MainPlayer.Get())
            Game().character.showMyPet ? me->ShowPet() : me->ShowOffPet();
    };
    const auto showStats = [] {
        if (auto* info = FindHudPart<UIHUDCharacterInfo>()) info->UpdateSettingPanelOption();
    };
    return {
        Heading("Option_0301"),
        ServerSwitch("Option_0302", eGameOptionType_NotFriendInvitation,
                     []() -> bool& { return Game().friend_.autoApplyRefuse; },
                     {{eGameOptionType_NotFriendInvitationGuildExclude, friendsOfGuild, true}}),
        ServerException("Option_0308", eGameOptionType_NotFriendInvitationGuildExclude, friendsOfGuild,
                        eGameOptionType_NotFriendInvitation)
            .If(friends),
        Heading("Option_0303"),
        ServerSwitch("Option_0304", eGameOptionType_NotPartyInvitation,
                     []() -> bool& { return Game().party.autoInviteRefuse; },
                     {{eGameOptionType_NotPartyInvitationFriendExclude, partyOfFriends},
                      {eGameOptionType_NotPartyInvitationGuildExclude, partyOfGuild}}),
        ServerException("Option_0307", eGameOptionType_NotPartyInvitationFriendExclude, partyOfFriends,
                        eGameOptionType_NotPartyInvitation)
            .If(party),
        ServerException("Option_0308", eGameOptionType_NotPartyInvitationGuildExclude, partyOfGuild,
                        eGameOptionType_NotPartyInvitation)
            .If(party),
        Heading("Option_0305"),
        ServerSwitch("Option_0306", eGameOptionType_NotGuildInvitation,
                     []() -> bool& { return Game().guild.autoInviteRefuse; },
                     {{eGameOptionType_NotGuildInvitationFriendExclude, guildOfFriends}}),
        ServerException("Option_0307", eGameOptionType_NotGuildInvitationFriendExclude, guildOfFriends,
                        eGameOptionType_NotGuildInvitation)
            .If(guild),
        Heading("Option_0309"),
        Switch("Option_0310", []() -> bool& { return Game().character.showCharStat; }).Then(showStats),
        Switch("Option_0311", []() -> bool& { return Game().character.showMyName; }).Then(ShowNames),
        ServerSwitch("Option_0312", eGameOptionType_HideNickname,
                     []() -> bool& { return Game().character.showMyNameInMsg; }),
        Switch("Option_0313", []() -> bool& { return Game().character.showOtherName; }).Then(ShowNames),
        Switch("Option_0314", []() -> bool& { return Game().character.showNPCName; }).Then(ShowNames),
        Switch("Option_0315", []() -> bool& { return Game().character.showMyPet; }).Then(showPet),
        Switch("Option_0316", []() -> bool& { return Game().character.showOtherPet; }).Then([] {
            CharacterMgr::OnEnableUnitsPet(Game().character.showOtherPet);
        }),
    };
}
