/*
 * Turns rows of the sound table into audio sources on the manager's own object. PlayAudio is the
 * gate: it finds the row, checks its layer, loads the clip from the bundle of its type and hands
 * it to the shared one-shot source or to the row's channel. AudioChannelDic holds what each
 * channel plays or is about to play, and the coroutine Change carries out the swap from that
 * entry. Channel volumes are worked out anew by VolumeOf, so RefreshVolume can bring a changed
 * setting or layer to sounds that are already running.
 */
#include "startup/sound/SoundMgr.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Sound_InfoTable.h"
#include "platform/assets/Assets.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

using platform::AssetRef;
using platform::AudioSource;
using platform::Clock;
using platform::SoundAsset;

namespace {

constexpr uint32_t kTitleMusicChannel = 100;

struct TypeRules {
    eSoundLayer layer;
    const char* bundle;
    // The whole time of a change in seconds, half for each direction: 3 means 1.5 out and 1.5 in.
    double fade;
};
// By eSoundType.
constexpr TypeRules kTypes[] = {
    {eSoundLayer::None, "", 0},
    {eSoundLayer::BGM, "sound/bgm", 3},
    {eSoundLayer::Ingame, "sound/effect", 0},
    {eSoundLayer::Ingame, "sound/amb", 0},
    {eSoundLayer::Ingame, "sound/voice", 0},
    {eSoundLayer::UI, "sound/ui_system", 0},
};

// A type beyond the table gets entry 0, whose layer None isn't among those that LayerFirstInit
// switches on.
const TypeRules& RulesOf(eSoundType type) { return kTypes[type <= eSoundType::UI_System ? int(type) : 0]; }
eSoundType TypeOf(const Sound_InfoTable& row) {
    // A number past the last type, such as 6, becomes None, so the cast can't make a type that the
    // table lacks.
    return row.SoundType <= int(eSoundType::UI_System) ? eSoundType(row.SoundType) : eSoundType::None;
}
bool IsOneShotChannel(uint32_t channel) { return channel == 0 || channel == 200; }

// Finishes what it plays, then goes.
platform::Routine EndWhenSilent(platform::Ref<AudioSource> source) {
    // The routine holds its own reference, because the caller forgets the source at once. The
    // source may also vanish during the wait, hence the test here and again afterwards.
    co_await platform::Until([source] { return !source || !source->IsPlaying(); });
    if (source) source->Destroy();
}

}  // namespace

void SoundMgr::Init() {
    Immortal::Init();
    LayerFirstInit();
}

// ---- volumes

float SoundMgr::GetSoundVolume(eSoundType type, float DefaultVolume) const {
    const SoundVolumes volumes = ports::GetSoundVolumes();
    float volume = 0;
    switch (type) {
        case eSoundType::Bgm:
            volume = volumes.music;
            break;
        case eSoundType::Amb:
            volume = volumes.surroundings;
            break;
        case eSoundType::Effect:
        case eSoundType::Voice:
        case eSoundType::UI_System:
            volume = volumes.effects;
            break;
        default:
            break;
    }
    // With total 0.5, music 0.5 and a table volume of 0.3, music comes out at 0.075. A type
    // without a setting keeps volume 0.
    return std::clamp(volumes.total * volume * DefaultVolume, 0.f, 1.f);
}

float SoundMgr::VolumeOf(const AudioSourceInfo& info) const {
    // A layer that is off silences its sounds but doesn't stop them.
    return ContainsLayer(info.SoundLayer) ? GetSoundVolume(info.SoundType, info.TableVolume) : 0;
}

void SoundMgr::RefreshVolume() {
    for (auto& [channel, info] : AudioChannelDic) {
        if (!info.Source) continue;
        const float volume = VolumeOf(info);
        const double left = info.heardFrom - Clock::Time();
        // During the fade the source still plays the old clip while the entry describes the new
        // one, so setting the volume here would make the old sound jump to the new one's level. A
        // volume of 0 isn't held back and silences the old sound at once.
        if (volume > 0 && info.fade.IsRunning()) continue;  // the sound before goes on fading
        // The new sound is still rising: it goes on to the changed volume in the time that is
        // left, instead of jumping there.
        if (volume > 0 && left > 0)
            info.Source->FadeTo(volume, left);
        else
            info.Source->SetVolume(volume);
    }
    EventListner::TriggerEvent(events::SetEnvVolume);
}

std::string_view SoundMgr::GetBundleName(eSoundType type) { return RulesOf(type).bundle; }

// ---- layers

void SoundMgr::LayerFirstInit() {
    InitLayers(ports::IsGachaActive() ? Layers{eSoundLayer::UI}
                                      : Layers{eSoundLayer::Ingame, eSoundLayer::BGM, eSoundLayer::UI});
}

void SoundMgr::InitLayers(const Layers& LayerList) {
    // Emptied without a refresh, so a layer that is in both the old and the new list isn't
    // silenced in between.
    layers.clear();
    AddLayers(LayerList);
}

void SoundMgr::AddLayers(const Layers& LayerList) {
    for (eSoundLayer layer : LayerList)
        if (!ContainsLayer(layer)) layers.push_back(layer);
    RefreshVolume();
}

void SoundMgr::RemoveLayers(const Layers& LayerList) {
    for (eSoundLayer layer : LayerList) std::erase(layers, layer);
    RefreshVolume();
}

bool SoundMgr::ContainsLayer(eSoundLayer layer) const { return std::ranges::find(layers, layer) != layers.end(); }

// ---- playing

void SoundMgr::PlayAudio(uint32_t SoundLowDataTid, bool isEqualSoundCheck) {
    const Sound_InfoTable* row = SoundLowDataTid ? GameCoreGroupLowData::GetSound_InfoTable(SoundLowDataTid) : nullptr;
    // While a layer is off its sounds aren't even started, unlike those already on a channel,
    // which run on silently. The test comes before the load, so a refused sound costs no loading.
    if (!row || !ContainsLayer(RulesOf(TypeOf(*row)).layer)) return;
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    if (!assets) return;
    auto clip = assets->AssetBundleLoad<SoundAsset>(row->SoundResource, GetBundleName(TypeOf(*row)));
    if (!clip) return;
    if (IsOneShotChannel(row->SoundChannel))
        PlayOneShot(*row, clip);
    else
        PlayOnChannel(*row, clip, isEqualSoundCheck);
}

void SoundMgr::PlayOneShot(const Sound_InfoTable& row, const AssetRef<SoundAsset>& clip) {
    // Made on first use, and again after OnEmptyStateClear has given the old one away.
    if (!PlayOneShotAudio) PlayOneShotAudio = Owner()->Add<AudioSource>();
    float volume = row.SoundVolume;
    // Each one-shot channel has its own damping, so a burst on channel 0 doesn't lower channel
    // 200. UI sounds keep their full volume however fast they repeat.
    if (TypeOf(row) != eSoundType::UI_System)
        volume = SoundCallDelayTime[row.SoundChannel].Volume(row.TID, volume, Clock::RealSeconds());
    PlayOneShotAudio->PlayOneShot(clip, GetSoundVolume(TypeOf(row), volume));
}

void SoundMgr::PlayOnChannel(const Sound_InfoTable& row, const AssetRef<SoundAsset>& clip, bool check) {
    // Looked up without creating an entry: a new one starts with SoundLevel 0 and would turn away
    // every row with a higher number.
    AudioSourceInfo* known = AudioChannelDic.Find(row.SoundChannel);
    // With level 2 on the channel, a row of level 3 is refused, while 2 or 1 replaces it. The
    // level outlasts Stop, so this holds on a silent channel too.
    if (known && known->SoundLevel < row.SoundLevel) return;  // a lower number is more important
    AudioSourceInfo& info = known ? *known : AudioChannelDic[row.SoundChannel];
    if (!info.Source) info.Source = Owner()->Add<AudioSource>();
    // During a fade the entry's clip is the one still to come, so asking for it again doesn't
    // start the fade afresh.
    if (check && info.clip == clip && (info.fade.IsRunning() || info.Source->IsPlaying())) {
        info.Source->SetLoop(row.Loop == 1);
        return;
    }
    info.clip = clip;
    info.TableVolume = row.SoundVolume;
    info.SoundType = TypeOf(row);
    info.SoundLayer = RulesOf(info.SoundType).layer;
    info.SoundLevel = row.SoundLevel;
    // The earlier change must end first, or it would wake later and act on this channel as well.
    // The entry is filled before Change runs, because Change takes clip and volume from it.
    info.fade.Stop();
    info.fade = Run(Change(row.SoundChannel, row.Loop == 1, RulesOf(info.SoundType).fade));
}

// The old sound fades out in the first half of the time, the new one fades in during the second. A layer that is
// switched off meanwhile is silent, but its new sound plays, to be heard when the layer comes back.
platform::Routine SoundMgr::Change(uint32_t channel, bool loop, double seconds) {
    AudioSourceInfo* info = AudioChannelDic.Find(channel);
    if (seconds > 0 && info->Source->IsPlaying()) {
        info->Source->FadeTo(0, seconds / 2);
        co_await platform::Seconds(seconds / 2);
    }
    // Looked up again, since the entry may have been removed during the wait and the old pointer
    // may no longer hold.
    info = AudioChannelDic.Find(channel);
    if (!info || !info->Source) co_return;
    info->Source->SetClip(info->clip);
    info->Source->SetLoop(loop);
    if (seconds > 0) {
        // Silent before Play, so that the new sound isn't heard at the level left over from the
        // old one.
        info->Source->SetVolume(0);
        info->Source->Play();
        info->Source->FadeTo(VolumeOf(*info), seconds / 2);
        // Started at time 10, music has its whole volume at 11.5; until then RefreshVolume
        // continues the rise.
        info->heardFrom = Clock::Time() + seconds / 2;
    } else {
        info->Source->SetVolume(VolumeOf(*info));
        info->Source->Play();
    }
}

void SoundMgr::PlayAudioDistance(uint32_t SoundLowDataTid, float sqrtMagnitudeDist) {
    const Sound_InfoTable* row = GameCoreGroupLowData::GetSound_InfoTable(SoundLowDataTid);
    if (!row) return;
    const float radius = row->EffectSoundRadius ? float(row->EffectSoundRadius) : 15;
    // The distance comes in squared and is compared with the squared radius: without a radius in
    // the row, effects are heard up to 15, which is 225 here. Other types play at any distance.
    if (TypeOf(*row) != eSoundType::Effect || sqrtMagnitudeDist <= radius * radius) PlayAudio(SoundLowDataTid);
}

void SoundMgr::PlayAudioByItemTid(uint32_t Tid) {
    if (const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(Tid)) PlayAudio(item->EffectSound);
}

void SoundMgr::PlayEquipGsnSound(bool isEquipOn, uint64_t gsn) {
    // Without the check for an equal sound, so that equipping twice in a row starts the sound
    // afresh.
    if (gsn) PlayAudio(ports::EquipSoundOf(gsn, isEquipOn), false);
}

void SoundMgr::PlayStartStateBGM() {
    auto clip = platform::Assets::Load<SoundAsset>("Sound/BGM_MainTheme");
    if (!clip) return;
    // Sharing a channel number with the table lets a music row on channel 100 take over from the
    // title music with the usual fade.
    AudioSourceInfo& info = AudioChannelDic[kTitleMusicChannel];
    if (!info.Source) info.Source = Owner()->Add<AudioSource>();
    info.TableVolume = 0.3f;
    info.SoundLayer = eSoundLayer::BGM;
    info.SoundType = eSoundType::Bgm;
    info.SoundLevel = 255;  // any sound of the table may follow it
    info.clip = clip;
    info.Source->SetClip(clip);
    info.Source->SetLoop(true);
    info.Source->SetVolume(VolumeOf(info));
    info.Source->Play();
}

// ---- stopping

void SoundMgr::Stop(AudioSourceInfo& info) {
    // The fade ends first, or Change would wake after the stop and start the new clip.
    info.fade.Stop();
    if (info.Source) info.Source->Stop();
}

void SoundMgr::OnStop(uint32_t Channel) {
    if (AudioSourceInfo* info = AudioChannelDic.Find(Channel)) Stop(*info);
}

void SoundMgr::OnStop(eSoundLayer layer) {
    for (auto& [channel, info] : AudioChannelDic)
        if (info.SoundLayer == layer) Stop(info);
}

void SoundMgr::OnStop(eSoundType type) {
    for (auto& [channel, info] : AudioChannelDic)
        if (info.SoundType == type) Stop(info);
}

void SoundMgr::OnStopAll() {
    // Covers the channels only; one-shots are stopped by OnStopByOneShot.
    for (auto& [channel, info] : AudioChannelDic) Stop(info);
}

void SoundMgr::OnStopByOneShot() {
    if (PlayOneShotAudio) PlayOneShotAudio->Stop();
}

void SoundMgr::OnStopBySoundTid(uint32_t SoundTid) {
    // Stops whatever is on the row's channel, even if another row is playing there.
    if (const Sound_InfoTable* row = GameCoreGroupLowData::GetSound_InfoTable(SoundTid)) OnStop(row->SoundChannel);
}

bool SoundMgr::isPlaying(uint32_t Channel) const {
    const AudioSourceInfo* info = AudioChannelDic.Find(Channel);
    return info && info->Source && info->Source->IsPlaying();
}

void SoundMgr::OnEmptyStateClear() {
    // The source is left to finish by itself, and the next one-shot gets a new one.
    if (PlayOneShotAudio) platform::Routines::Start(EndWhenSilent(PlayOneShotAudio));
    PlayOneShotAudio = {};
    for (auto& [channel, info] : AudioChannelDic) {
        if (info.SoundType == eSoundType::Bgm) continue;
        info.fade.Stop();
        if (info.Source) info.Source->DestroyNow();
        // With the entry its SoundLevel goes too, so the next scene can start a sound of any level
        // on this channel.
        AudioChannelDic.Remove(channel);
    }
    SoundCallDelayTime.Clear();
}
