/*
 * Turns the graphics options into a DrawWish and answers what the chosen quality allows.
 * SetEnvSettingData takes one option at a time, while GraphicQualityChangeUpdate sets several at
 * once according to the current mode: fixed values outside the game, the player's own inside it.
 * Init has to run first, since the mode is None until then and updates do nothing.
 */
#include "client/settings/InGameEnvironmentMgr.h"

#include <algorithm>
#include <iterator>

#include "client/settings/SettingDataSet.h"
#include "platform/display/DrawWish.h"
#include "platform/window/Input.h"
#include "platform/window/Window.h"
#include "startup/platform/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"

using enum ports::eGraphicQAChangeType;

namespace InGameEnvironmentMgr {

namespace {

// All shadow bits start as set, so the first SetShadows raises events just for the kinds that are
// switched off.
int quality = 0, effects = 0, shadows = -1;  // the quality from 0 on, the effects from 1, a bit for each kind of shadow
auto mode = ports::eGraphicQAChangeType::None;
platform::DrawWish wish;

void SetLevel(int level) { wish.detail = DetailOf(level); }

void SetGraphicQuality(int to) {
    quality = to;
    SetLevel(to);
    EventListner::TriggerEvent(events::OnENVGraphicQualitySetting);
}

// The scene alone: what is written over it stays sharp. Large windows have pixels to spare, small ones don't.
void SetScreen(int choice) {
    constexpr float kShares[] = {0.6f, 0.7f, 0.8f}, kMoreWhenSmall = 0.1f;
    constexpr int kSmall = 1280, kLarge = 1600;
    // An option of 0 arrives here as -1 and leaves the scale as it was.
    if (choice < 0) return;
    const platform::Window* window = platform::Window::Main();
    const int width = window ? window->Width() : kSmall;
    // Choice 0 in a window 1280 wide gives 0.6 + 0.1 = 0.7. Without a window the small width is
    // assumed. From choice 3 on the scene is drawn in full.
    const float share = choice < 3 ? kShares[choice] + (width <= kSmall ? kMoreWhenSmall : 0) : 1;
    // Above 1600 the share refers to a width of 1600, so the drawn width stops growing: choice 0
    // at 3200 gives 0.6 * 1600 / 3200 = 0.3, or 960 pixels.
    wish.sceneScale = choice < 3 && width > kLarge ? share * kLarge / float(width) : share;
}

void SetFrameRate(int choice) {
    constexpr struct { int perSecond, interval; } kRates[] = {{60, 3}, {60, 2}, {50, 1}, {60, 1}};
    if (choice < 0 || choice >= int(std::size(kRates))) return;
    wish.perSecond = kRates[choice].perSecond;
    wish.interval = kRates[choice].interval;
}

void SetTexture(int choice) {
    constexpr int kLeftOut[] = {3, 1, 0, 0};
    if (choice >= 0 && choice < int(std::size(kLeftOut))) wish.textureLimit = kLeftOut[choice];
}

void SetShadows(int to) {
    // The exclusive or leaves the bits that differ: from 3 to 6 it is 5, so kinds 0 and 2 are
    // told. The new value is already in place when the events go out, so isShadowEnableValue
    // agrees with them.
    const int changed = std::exchange(shadows, to) ^ to;
    for (int kind = 0; kind < int(eEnvShadowEnableType::Max); ++kind)
        if (changed >> kind & 1) EventListner::TriggerEvent(events::OnENVShadowEnable, eEnvShadowEnableType(kind));
}

const platform::Bind binds[] = {
    {ports::GraphicQualityChange, GraphicQualityChange},
    {ports::RestoreScreen, [] { GraphicQualityChangeUpdate(true); }},
};

}  // namespace

// Each level adds to the one before: near shadows, lamps, far shadows.
const platform::SceneDetail& DetailOf(int level) {
    static constexpr platform::SceneDetail kLevels[] = {{0, 0}, {0.5f, 0}, {0.75f, 2}, {1, 4}, {1, 4}};
    return kLevels[std::clamp(level, 0, 4)];
}

void Init() {
    const SettingEnvironmentData& options = SettingDataSet::GetDefaultData().envData;
    SetEnvSettingData(eSettingEnvironmentType::Effect, options.effectQual);
    SetEnvSettingData(eSettingEnvironmentType::ShadowEnable, options.shadowEnable);
    // Set directly, without an event; the change of mode at the end of Init applies it. An option
    // of 0 counts as the lowest quality.
    quality = std::max(0, options.graphicQual - 1);
    static std::unique_ptr<platform::Entity> ear;
    ear = std::make_unique<platform::Entity>();
    platform::Input::Listen({ear.get(), [](const platform::InputEvent& event) {
                                 // The scale of the scene depends on the window's width, so it has
                                 // to be worked out again.
                                 if (event.kind == platform::InputEvent::Kind::Resize) GraphicQualityChangeUpdate(true);
                             }});
    const bool isOnItsWay = FSM_SceneState::instance()->GetNextAction() == _ACTION::GO_STAGE;
    GraphicQualityChange(isOnItsWay ? InGame : OutGame);
}

// The first four options count from 1 and are shifted to indexes from 0. The effects keep their
// number and the shadows are a set of bits, so both pass unchanged.
void SetEnvSettingData(eSettingEnvironmentType kind, int32_t value) {
    switch (kind) {
        case eSettingEnvironmentType::GraphicQuality:
            return SetGraphicQuality(value - 1);
        case eSettingEnvironmentType::Screen:
            return SetScreen(value - 1);
        case eSettingEnvironmentType::FrameRate:
            return SetFrameRate(value - 1);
        case eSettingEnvironmentType::Texture:
            return SetTexture(value - 1);
        case eSettingEnvironmentType::Effect:
            effects = value;
            return;
        case eSettingEnvironmentType::ShadowEnable:
            return SetShadows(value);
    }
}

void GraphicQualityChange(ports::eGraphicQAChangeType to) {
    // Asking for the current mode again does nothing; RestoreScreen is the way to apply it once
    // more.
    if (std::exchange(mode, to) != to) GraphicQualityChangeUpdate(false);
}

void GraphicQualityChangeUpdate(bool) {
    constexpr int kBest = 4;
    switch (mode) {
        case None:
            return;
        case OutGame:
            SetLevel(kBest);
            SetScreen(3);
            SetFrameRate(1);
            return SetTexture(3);
        case InGame: {
            const SettingEnvironmentData& options = SettingDataSet::GetDefaultData().envData;
            // The level comes from `quality`, which SetGraphicQuality may have changed since Init;
            // the other three are read from the options each time.
            SetLevel(quality);
            SetScreen(options.definitionQual - 1);
            SetFrameRate(options.playSpeedQual - 1);
            return SetTexture(options.textureQual - 1);
        }
        case PolymorphPanel:
        case PetPanel:
        case ChangeClass:
            // The panels raise the detail only: qualities 0 and 1 become 2, higher ones become 4.
            // Scale, frame rate and textures stay as the mode before left them.
            return SetLevel(quality < 2 ? 2 : kBest);
    }
}

bool isShadowEnableValue(eEnvShadowEnableType whose) { return shadows >> int(whose) & 1; }
bool isMapModelLoadPossible(int32_t detailLevel) {
    // Levels outside 0 to 3 are refused at any quality; at quality 1 the levels 0 and 1 may load.
    return detailLevel >= 0 && detailLevel <= 3 && quality >= detailLevel;
}
bool isMapFastLoadProcess() { return quality > 2; }
bool isPossibleUsePointLight() { return quality >= 2; }
bool isPossiblePetShadow() { return quality >= 2; }
bool isHighQualityEffect() { return effects == 1; }
// Effects 1 gives the full share and each step takes 0.22 away: 2 gives 0.78, and 4 gives 0.34.
// Values outside 1 to 4 count as the nearest end.
float ShareOfSparks() { return 1 - 0.22f * float(std::clamp(effects, 1, 4) - 1); }

}  // namespace InGameEnvironmentMgr
