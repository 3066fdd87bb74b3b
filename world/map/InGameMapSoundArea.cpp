/*
 * Plays a looping sound that grows louder towards the middle of the area, and supplies the row for
 * footsteps in it. WakeUp picks the rows and the clip. When the player enters or leaves,
 * InGameMapMgr sorts the overlapping areas and calls back PlayEnvSound or FadeOutEnvSound for
 * whichever is affected. While isFading is set, the player's movement and changed settings leave
 * the volume to the fade.
 */
#include "world/map/InGameMapSoundArea.h"

#include "gamedata/lookups/Sound.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Sound_InfoTable.h"
#include "gamedata/rows/Stage_DirectionTable.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/sound/SoundMgr.h"
#include "world/map/InGameMapMgr.h"
#include "world/map/MapMarks.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

static constexpr uint32_t kLastInOrder = 9999;
enum SoundDirection { kFootprint = 1, kSurroundings };

// The first fitting row of each kind is kept. Without a clip the area still counts for footsteps
// and keeps its place in the order, but stays silent.
void InGameMapSoundArea::WakeUp() {
    source = Owner()->GetOrAdd<AudioSource>();
    for (const auto* row : GameCoreGroupLowData::GetStageDirectionByGroup(group)) {
        if (row->SoundClassType && !CharacterMgr::isMainPlayerClassType(row->SoundClassType)) continue;
        if (row->SoundDirectionType == kFootprint && !footprint) footprint = row;
        if (row->SoundDirectionType == kSurroundings && !surroundings) surroundings = row;
    }
    const auto* sound =
        surroundings ? GameCoreGroupLowData::GetSound_InfoTable(surroundings->SoundResourceLinkage) : nullptr;
    auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    const auto clip = sound && assets ? assets->AssetBundleLoad<SoundAsset>(sound->SoundResource,
                                                                           SoundMgr::GetBundleName(eSoundType::Amb))
                                      : nullptr;
    if (!clip) return;
    tableVolume = sound->SoundVolume;
    source->SetClip(clip);
    source->SetLoop(true);
    source->SetVolume(0);
}

void InGameMapSoundArea::OnEnable() {
    const auto refresh = [this] {
        if (!isFading) RefreshEnvVolumeDist();
    };
    EventListner::RegisterListner(events::SetEnvVolume, {this, refresh});
    EventListner::RegisterListner(events::MainPlayerMoveEvent, {this, refresh});
}

void InGameMapSoundArea::OnDisable() {
    // Comes before the rest, so that a fade started by the player's leaving would still be stopped
    // below.
    Zone::OnDisable();
    EventListner::RemoveEvent(events::SetEnvVolume, this);
    EventListner::RemoveEvent(events::MainPlayerMoveEvent, this);
    StopRoutine("EnvFadeOut");
    isFading = false;
    if (source) source->Stop();
}

// An area without such a row is sorted as the last.
uint32_t InGameMapSoundArea::FootPrintPriorityIdx() const { return footprint ? footprint->SoundOrder : kLastInOrder; }
uint32_t InGameMapSoundArea::EnvSoundPriorityIdx() const {
    return surroundings ? surroundings->SoundOrder : kLastInOrder;
}

void InGameMapSoundArea::OnPlayerEnter() { InGameMapMgr::EnterSoundArea(*this); }
void InGameMapSoundArea::OnPlayerLeave() { InGameMapMgr::ExitSoundArea(*this); }

void InGameMapSoundArea::PlayEnvSound() {
    // A fade still running would go on lowering the volume and then stop the sound.
    StopRoutine("EnvFadeOut");
    isFading = false;
    if (!source || !source->Clip()) return;
    // Must come before the refresh, which does nothing for a source that isn't playing.
    source->Play();
    RefreshEnvVolumeDist();
}

void InGameMapSoundArea::FadeOutEnvSound() {
    StopRoutine("EnvFadeOut");
    // A routine that was stopped never reaches its last line, so the mark is taken back here.
    isFading = false;
    if (source && source->IsPlaying() && IsObjectActive()) Run(EnvFadeOut(), "EnvFadeOut");
}

// Fades to silence within a second, starting from the volume that fits the player's present
// distance.
Routine InGameMapSoundArea::EnvFadeOut() {
    RefreshEnvVolumeDist();
    isFading = true;
    const float from = source->Volume();
    for (double gone = 0; gone < 1; co_await NextFrame()) {
        // Held at 1, so that a long frame can't make the volume negative: frames of 0.4 s give
        // factors of 0.6, 0.2 and 0.
        gone = std::min(gone + Clock::Delta(), 1.);
        source->SetVolume(from * float(1 - gone));
    }
    source->Stop();
    isFading = false;
}

void InGameMapSoundArea::RefreshEnvVolumeDist() {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!source || !source->IsPlaying() || !player) return;
    const float distance = Distance(player->Position(), Owner()->Position());
    // Falls evenly from the middle to the edge: 5 m away with a radius of 20 gives 0.75, at 20 m
    // or more nothing. Without the Ingame layer it is silent but keeps playing, so it can come
    // back at the next refresh.
    const float near = SoundMgr::instance()->ContainsLayer(eSoundLayer::Ingame) ? Clamp01(1 - distance / Radius()) : 0;
    source->SetVolume(near * SoundMgr::instance()->GetSoundVolume(eSoundType::Amb, tableVolume));
}
