// What the machine shows, plays and tells.
#include "client/model/session/NetClientData.h"
#include "client/settings/DisplayData.h"
#include "client/settings/InGameEnvironmentMgr.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/SettingPanelFunction.h"
#include "features/settings/options/SettingTabs.h"
#include "gamedata/lookups/Locale.h"
#include "hud/states/UIHudConditions.h"
#include "platform/text/Format.h"
#include "platform/window/Window.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/sound/SoundMgr.h"
#include "ui/message/Messages.h"

using namespace option;
using GameCoreGroupLowData::GetLocaleByTid;

namespace {

// The machine's options and the notices lie in two separate records: this one comes from
// GetDefaultData, the one below from GetSettingPanelData.
SettingEnvironmentData& Machine() { return SettingDataSet::GetDefaultData().envData; }
SettingNoticeTabData& Notices() { return SettingDataSet::GetSettingPanelData().noticeData; }

// Shared by the grade rows and the effect row. The effect row also counts with the size of this
// list, so adding a name changes its arithmetic.
const std::vector<std::string> kGrades{"Option_0422", "Option_0423", "Option_0424", "Option_0425"};

// One that differs from the others makes the whole the player's own.
template <eSettingEnvironmentType kind>
OptionLine Grade(const char* caption, Field<int32_t> field) {
    // Grades are counted from 1, hence the last argument. That matches totalQual, where 0 is the
    // player's own mix and 1 to 4 are the four names.
    return Choice(caption, kGrades, field, 1).Part().Then([field] {
        // With totalQual at 3, setting one part to 2 makes it 0, and setting that part to 3 leaves
        // it alone. Once it is 0 it stays so, even if all parts happen to agree again, until the
        // player picks a common grade.
        if (Machine().totalQual != field()) Machine().totalQual = 0;
        InGameEnvironmentMgr::SetEnvSettingData(kind, field());
    });
}

void SetAllGrades() {
    SettingEnvironmentData& screen = Machine();
    // 0 is the player's own mix, so there is no grade to hand out and the parts keep what they
    // have.
    if (!screen.totalQual) return;
    // Four parts follow the common grade. The effects and the shadows are not among them and keep
    // their own values.
    screen.graphicQual = screen.definitionQual = screen.playSpeedQual = screen.textureQual = screen.totalQual;
    // Writing the record does not apply it, so each of the four parts is also passed on to the
    // environment manager.
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, screen.graphicQual);
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::Screen, screen.definitionQual);
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::FrameRate, screen.playSpeedQual);
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::Texture, screen.textureQual);
}

void RefreshVolume() {
    SoundMgr::instance()->RefreshVolume();
    EventListner::TriggerEvent(events::SetEnvVolume);
}
OptionLine Volume(const char* caption, Field<float> volume, Field<bool> isOff) {
    return Share(caption, volume, isOff, true).Then(RefreshVolume);
}
// One layer. While all is muted, so is each.
OptionLine Layer(const char* caption, Field<float> volume, Field<bool> isOff) {
    // The condition is a function, so it reads the mute switch at the time it is asked, not when
    // the list is built.
    return Volume(caption, volume, isOff).If([] { return !Machine().isTotalSoundOff; });
}
// Changes the three flags and nothing else: it neither refreshes the volume nor sends an event.
void MuteLayers(bool isOff) { Machine().isBGSoundOff = Machine().isEffectSoundOff = Machine().isEnvSoundoff = isOff; }

void ShowDanger() {
    // Without this part of the HUD there is nothing to update, and the call does nothing.
    if (auto* conditions = FindHudPart<UIHudConditions>()) conditions->HPDyingEffectUpdate();
}
// The switch of an alert is its sound; below stands whether the machine trembles.
void AddAlert(std::vector<OptionLine>& lines, const char* caption, Field<float> share, Field<bool> sounds,
              Field<bool> trembles) {
    // Adds exactly three lines: the share, its sound, its trembling. NoticeOptions finds them
    // again by counting back from the end, the share at size - 3, so another line here would break
    // those places.
    lines.push_back(Share(caption, share));
    lines.push_back(Switch("Option_0013", sounds).Part());
    lines.push_back(Switch("Option_0014", trembles).Part().Then([trembles] {
        // Runs just when the switch goes on; switching it off stays still.
        if (trembles()) SettingPanelFunction::VibrationNotice();  // this is what it is like
    }));
}

// The publisher's consent holds. It is told, as it can be changed elsewhere, too.
OptionLine Push(const char* caption, bool isAtNight) {
    const auto tell = [=](bool isTaken) {
        // If the request did not go through, nothing is said and no event is sent.
        if (!isTaken) return;
        // Reads the consent as it now stands, not what the player asked for, so the toast tells
        // the real outcome.
        const bool isOn = isAtNight ? NetClientData::PushNightActive : NetClientData::PushActive;
        UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                std::string(GetLocaleByTid(caption)) + ": " +
                                    std::string(GetLocaleByTid(isOn ? "Option_0009" : "Option_0010")));
        EventListner::TriggerEvent(events::OptionChanged);
    };
    return {.kind = OptionLine::Kind::Switch,
            .caption = caption,
            .get =
                [=] {
                    // Reading either row copies both consents into the notices, so the record
                    // follows NetClientData and not the other way round.
                    Notices().isPushMsgOn = NetClientData::PushActive;
                    Notices().isNightPushOn = NetClientData::PushNightActive;
                    return float(isAtNight ? NetClientData::PushNightActive : NetClientData::PushActive);
                },
            .set =
                [=](float to) {
                    // Both consents go out in one call, so the one that this row does not change
                    // is sent as it stands. Switching the night row on sends PushActive unchanged
                    // and true for the night; switching the other row off sends false and
                    // PushNightActive unchanged.
                    const bool push = isAtNight ? NetClientData::PushActive : to != 0,
                               atNight = isAtNight ? to != 0 : NetClientData::PushNightActive;
                    // Nothing is set here. The consent is read from NetClientData again when tell
                    // sends OptionChanged, on which the settings panel refreshes.
                    GameCoreManager::instance()->GetGameCoreNative()->SetPushData(push, atNight,
                                                                                  {GameCoreManager::instance(), tell});
                }};
}

}  // namespace

std::vector<OptionLine> EnvironmentOptions() {
    std::vector<OptionLine> lines{
        Heading("Option_0401"),
        Choice("Option_0402", {"Option_0403", "Option_0422", "Option_0423", "Option_0424", "Option_0425"},
               []() -> int32_t& { return Machine().totalQual; })
            .Then(SetAllGrades),
        Grade<eSettingEnvironmentType::GraphicQuality>("Option_0404",
                                                       []() -> int32_t& { return Machine().graphicQual; }),
        Grade<eSettingEnvironmentType::Screen>("Option_0405", []() -> int32_t& { return Machine().definitionQual; }),
        Grade<eSettingEnvironmentType::FrameRate>("Option_0406", []() -> int32_t& { return Machine().playSpeedQual; }),
        Grade<eSettingEnvironmentType::Texture>("Option_0407", []() -> int32_t& { return Machine().textureQual; }),
        // The record counts these from the best on; they stand as the others do.
        OptionLine{.kind = OptionLine::Kind::Choice,
                   .caption = "Option_0408",
                   .get = [] { return float(int(kGrades.size()) - Machine().effectQual); },
                   .set =
                       [](float to) {
                           // The count is turned round with the four names: choice 0 is stored as
                           // 4 and choice 3 as 1. The getter does the same sum, so a stored 4 is
                           // shown as choice 0 again.
                           Machine().effectQual = int(kGrades.size()) - int(to);
                           InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::Effect,
                                                                   Machine().effectQual);
                       },
                   .names = kGrades,
                   .isPart = true},
        Heading("Option_0409"),
    };
    // This is the row of totalQual, right behind the heading. A line put before it would move the
    // mark to the wrong row.
    lines[1].shownOnly = 1;  // the player's own is what the rows below make of it
    // The four shadow rows share one number, shadowEnable, and get the bits 0 to 3 in the order of
    // their names. Whichever is switched, the whole number is passed on.
    int bit = 0;
    for (const char* name : {"Option_0410", "Option_0411", "Option_0412", "Option_0413"})
        lines.push_back(Flag(
                            name, []() -> int32_t& { return Machine().shadowEnable; }, bit++)
                            .Then([] {
                                InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::ShadowEnable,
                                                                        Machine().shadowEnable);
                            }));
    // Brings the record in line before the rows are made: if the whole is muted, each layer is
    // marked as muted, too. This writes to the record although the player has changed nothing yet.
    if (Machine().isTotalSoundOff) MuteLayers(true);
    // Who mutes all mutes each, and the other way round.
    OptionLine all = Volume(
        "Option_0416", []() -> float& { return Machine().totalSoundGaugeValue; },
        []() -> bool& { return Machine().isTotalSoundOff; });
    // The former turn is copied into the lambda before all.turn is replaced; calling all.turn from
    // inside would call itself without end. The layers are set first, so whatever turn sets off
    // already finds them right. Switching the whole on also unmutes each layer, even one that was
    // muted by itself before.
    all.turn = [turn = all.turn](bool on) {
        MuteLayers(!on);
        turn(on);
    };
    // Copies all, so its turn has to be replaced before this point.
    const std::vector<OptionLine> sound{
        Heading("Option_0415"),
        all,
        Layer(
            "Option_0417", []() -> float& { return Machine().bgSoundGaugeValue; },
            []() -> bool& { return Machine().isBGSoundOff; }),
        Layer(
            "Option_0418", []() -> float& { return Machine().effectSoundGaugeValue; },
            []() -> bool& { return Machine().isEffectSoundOff; }),
        Layer(
            "Option_0419", []() -> float& { return Machine().EnvSoundGaugeValue; },
            []() -> bool& { return Machine().isEnvSoundoff; }),
    };
    lines.insert(lines.end(), sound.begin(), sound.end());
    lines.push_back(Heading("CommonUI_1880"));
    // Given to the display calls below as their callback. The settings panel refreshes on this
    // event, so the rows then show what the display has really become.
    const auto redraw = [] { EventListner::TriggerEvent(events::OptionChanged); };
    NetClientData::g_DisplayData.Follow();
    lines.push_back({.kind = OptionLine::Kind::Switch,
                     .caption = "Option_0664",
                     .get = [] { return float(NetClientData::g_DisplayData.FullMode); },
                     .set =
                         [=](float to) {
                             NetClientData::g_DisplayData.SetFullMode(to != 0, {GameCoreManager::instance(), redraw});
                         }});
    std::vector<std::string> sizes{"Option_0667", "Option_0678", "Option_0677", "Option_0679",
                                   "Option_0680", "Option_0675", "Option_0681", "Option_0684",
                                   "Option_0685", "Option_0683", "Option_0682"};
    const auto [width, height] = NetClientData::g_DisplayData.ownSize;
    // The width alone tells whether there is a size of its own. If so, it goes in front of the
    // fixed ones as a finished text marked with "=", and moves them back by one place.
    if (width) sizes.insert(sizes.begin(), platform::Format("={0} x {1}", width, height));
    // Turns a place in the list into a display type and back: the setter adds it, the getter takes
    // it away. The fixed sizes keep their types in both cases only if Own is one below the first
    // of them, that is -1: type 2 then stands at place 2 without an own size and at place 3 with
    // one.
    const int first = width ? int(eDisplayType::Own) : 0;
    // Open only outside full mode. The switch above sends the redraw event, so this row opens or
    // closes with it.
    lines.push_back({.kind = OptionLine::Kind::Choice,
                     .caption = "Option_0669",
                     .get = [=] { return float(int(NetClientData::g_DisplayData.DisplayType) - first); },
                     .set =
                         [=](float to) {
                             NetClientData::g_DisplayData.SetDisplayType(eDisplayType(int(to) + first),
                                                                         {GameCoreManager::instance(), redraw});
                         },
                     .names = std::move(sizes),
                     .isOpen = [] { return !NetClientData::g_DisplayData.FullMode; }});
    return lines;
}

std::vector<OptionLine> NoticeOptions() {
    std::vector<OptionLine> lines{
        Heading("Option_0501"),
        Switch("Option_0502", []() -> bool& { return Notices().isAccessFriendNoticeOn; }),
        Switch("Option_0503", []() -> bool& { return Notices().isAccessAlertCharNoticeOn; }),
        Switch("Option_0504", []() -> bool& { return Notices().isAccessGuildMemberNoticeOn; }),
        Switch("Option_0505", []() -> bool& { return Notices().isAccessUnionMemberNoticeOn; }),
        Push("Option_0506", false),
        Push("Option_0507", true),
    };
    AddAlert(
        lines, "Option_0508", []() -> float& { return Notices().hpPotionWarningValue; },
        []() -> bool& { return Notices().isHpPotionWarningMute; },
        []() -> bool& { return Notices().isHpPotionVibration; });
    // Seven lines stand before the first alert, which adds three, so this is lines[7], the potion
    // share. The next AddAlert may move the vector's memory, so the reference must not be used
    // after it.
    OptionLine& potions = lines[lines.size() - 3];
    potions.format = "Option_0016";
    // The row shows the count, not the share itself, so the count has to be renewed at each
    // change, as the step below does.
    potions.text = [] { return platform::Format("{0:N0}", Notices().hpPotionCnt); };
    potions =
        std::move(potions).Then([] { Notices().hpPotionCnt = int32_t(Notices().hpPotionWarningValue * 100 + 0.001f); });
    AddAlert(
        lines, "Option_0509", []() -> float& { return Notices().hpDangerWarningValue; },
        []() -> bool& { return Notices().isHPDangerWarningMute; },
        []() -> bool& { return Notices().isHPDangerVibration; });
    // Takes the three lines just added, share, sound and trembling, so a change to whichever of
    // them updates the effect on the HUD.
    for (size_t back : {3, 2, 1}) lines[lines.size() - back] = std::move(lines[lines.size() - back]).Then(ShowDanger);
    AddAlert(
        lines, "Option_0510", []() -> float& { return Notices().weightWarningValue; },
        []() -> bool& { return Notices().isWeightWarningMute; }, []() -> bool& { return Notices().isWeightVibration; });
    AddAlert(
        lines, "Option_0511", []() -> float& { return Notices().encounterGaugeValue; },
        []() -> bool& { return Notices().isEncounterWarningMute; },
        []() -> bool& { return Notices().isEncounterVibration; });
    // The share of the last alert: of 19 lines it is lines[16]. An alert added behind it would
    // take over this place, so the mark must stay right after its own AddAlert.
    lines[lines.size() - 3].isSilent = true;
    return lines;
}
