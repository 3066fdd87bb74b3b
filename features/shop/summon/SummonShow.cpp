/*
 * Runs a summon from the start event to the end event: film, stones on the stage, their opening
 * one by one, then the cards and the offer to summon again. Start allows one show at a time and
 * runs Play, which does the steps in order; Touch only leaves an index for its loop to read. A
 * creature has the same index in creatures and things, and opened gathers them in the order they
 * came out. Play clears the last round first, so one stage can serve several summons until End
 * takes it down.
 */
#include "features/shop/summon/SummonShow.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/shop/BuyLimits.h"
#include "client/receive/Ports.h"
#include "core/Immortal.h"
#include "features/shop/summon/GachaEventPanel.h"
#include "features/shop/summon/HoldToOpen.h"
#include "features/shop/summon/SkipMode.h"
#include "features/shop/summon/SummonStage.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/scene/HitShape.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/sound/SoundMgr.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/models/WorldCover.h"
#include "world/effects/EffectManager.h"

using namespace platform;
using SummonLooks::IsHigh;

namespace {

constexpr uint32_t kFilm = 50801, kStage = 50811, kStoneLaid = 50812, kStonesWait = 50813, kToAltar = 50831;
constexpr double kApart = 0.15;  // seconds between two stones

void Sound(uint32_t tid) { SoundMgr::instance()->PlayAudio(tid); }
void SoundAnew(uint32_t tid) { SoundMgr::instance()->PlayAudio(tid, false); }
void Silence(uint32_t tid) { SoundMgr::instance()->OnStopBySoundTid(tid); }

struct Herald : Immortal<Herald> {
    void Listen() override { EventListner::RegisterListner(events::GachaEventStart, {this, SummonShow::Start}); }
};
LoginHook listen{LoginHook::Before, [](auto&) { Herald::instance(); }};

// A show is active until End but playing only until shortly after its last stone is open, so while
// the cards lie there it is the one and not the other.
const Bind binds[] = {
    {ports::IsGachaActive, [] { return SummonShow::Running() != nullptr; }},
    {ports::IsGachaPlaying, [] { return SummonShow::Running() && SummonShow::Running()->IsPlaying(); }},
    {ports::ClickGacha,
     [] {
         if (SummonShow* show = SummonShow::Running()) show->Touch(Input::MousePosition());
     }},
    {ports::EndSummonShow,
     [] {
         if (SummonShow* show = SummonShow::Running()) show->End();
     }},
};

}  // namespace

void SummonShow::Start(uint32_t item, const std::vector<SummonedCreature>& creatures) {
    // A summon that comes while stones are still being opened is dropped; one that comes over the
    // cards runs on the same stage.
    if (creatures.empty() || (running && running->isPlaying)) return;
    if (!running) {
        Scenes::Load(SummonStage::kScene, Scenes::Mode::Additive);
        // WakeUp sets running as the component is added, and the lines below count on it.
        Scenes::FindComponent<SummonStage>()->Owner()->Add<SummonShow>(item);
    }
    for (const SummonedCreature& creature : creatures)
        if (creature.isPolymorph) bestPolymorph = std::max(bestPolymorph, creature.grade);
    running->creatures = creatures;
    running->Run(running->Play(), "Play");
}

// What is taken here End gives back: the cover, the panel and the two sound layers.
void SummonShow::WakeUp() {
    running = this;
    stage = Owner()->Get<SummonStage>();
    WorldCover::Lay(this);
    panel = static_cast<GachaEventPanel*>(UIMgr::OpenPanel<GachaEventPanel>().Base());
    SoundMgr::instance()->RemoveLayers({eSoundLayer::Ingame, eSoundLayer::BGM});
}

void SummonShow::Leave() {
    // Play sets isClosable once the film is over; before that the player can't leave, though End
    // itself still works.
    if (isClosable) End();
}

void SummonShow::End() {
    // Set before anything is taken down, so that a second call, even from within, does nothing.
    if (std::exchange(hasEnded, true)) return;
    running = nullptr;
    // Play works on things across its waits, so it must stop before Clear empties them.
    StopRoutines();
    Clear();
    if (panel) panel->Close();
    for (const uint32_t sound : {kFilm, kStonesWait}) Silence(sound);
    NetData::LastShopBuyProductId = 0;
    WorldCover::Lift(this);
    SoundMgr::instance()->AddLayers({eSoundLayer::Ingame, eSoundLayer::BGM});
    UIMgr::FullPanelInGameSoundUpdate();
    // This component sits on the stage's object in that scene, so no member may be used from here
    // on.
    Scenes::Unload(SummonStage::kScene);
    EventListner::TriggerEvent(events::GachaEventEnd);
}

void SummonShow::Clear() {
    for (const int32_t effect : std::exchange(effects, {})) EffectManager::RemoveEffect(effect);
    for (const Thing& thing : std::exchange(things, {})) {
        if (thing.stone) thing.stone->Destroy();
        if (thing.model) SummonLooks::Drop(*thing.model);
    }
    // Otherwise the wait set up in Ask could bring back the offer in the middle of the next round.
    StopRoutine("Ask");
    opened.clear();
    touched.reset();
    offer.reset();
    isClosable = isSkipped = opensAll = isAsking = false;
}

// ---- its course

Routine SummonShow::Play() {
    Clear();
    isPlaying = true;
    const bool isShort = SummonSkip::IsOn();
    panel->Clear();
    panel->film.SetActive(!isShort);
    for (const SummonedCreature& creature : creatures) {  // so that no stone waits for what is in it
        things.push_back({.model = SummonLooks::MakeModel(creature)});
        co_await NextFrame();
    }
    constexpr double kApproach = 2.4;
    if (!isShort) {
        co_await ShowFilm();
        Sound(kStage);
    }
    stage->Approach(isShort ? 0 : kApproach);
    isClosable = true;
    if (!isShort) co_await Seconds(0.8 * kApproach);
    co_await LayStones();

    const bool hasForms = std::ranges::any_of(creatures, &SummonedCreature::isPolymorph);
    while (ClosedCount()) {
        panel->ShowStoneButtons(!opensAll, hasForms ? "SummonUI_Touch" : "SummonUI_TouchEgg");
        // The loop runs only while something is closed, so this search finds one and the index is
        // in range.
        if (opensAll) touched = size_t(std::ranges::find(things, false, &Thing::isOpen) - things.begin());
        if (touched) {
            co_await Open(*touched);
            // It stays set for as long as Open runs, which keeps Touch from choosing another stone
            // meanwhile.
            touched.reset();
        }
        if (opensAll)
            co_await Seconds(kApart);
        else
            co_await NextFrame();
    }
    panel->ShowStoneButtons(false);
    co_await Seconds(0.5);
    // From here on Start accepts a new summon, even while the cards are still being turned.
    isPlaying = false;
    co_await panel->ShowCards(opened);
    ShowOffer();
    panel->ShowEnd(hasForms);
}

// Without the film it goes on.
Routine SummonShow::ShowFilm() {
    constexpr double kUntilSkipped = 3;
    const double begun = Clock::Time();
    if (panel->PlayFilm()) Sound(kFilm);
    while (panel->film.IsPlaying() && !panel->film.WasSeen() && !isSkipped) {
        panel->skipBtn.SetActive(Clock::Time() >= begun + kUntilSkipped);
        co_await NextFrame();
    }
    Silence(kFilm);
    panel->Clear();
}

Object* SummonShow::PlaceOf(size_t at) const {
    // Ten stones leave out place 0: the third, at 2, stands on place 3, while with any other count
    // it stands on place 2. Beyond the last place the result is null.
    const size_t number = creatures.size() == 10 ? at + 1 : at;
    return number < SummonStage::kPlaces ? stage->Place(int(number)) : nullptr;
}

size_t SummonShow::ClosedCount() const { return size_t(std::ranges::count(things, false, &Thing::isOpen)); }

Routine SummonShow::LayStones() {
    stage->Place(0)->Parent()->SetActive(creatures.size() != 10);
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (size_t at = 0; at < creatures.size(); ++at) {
        Object* place = PlaceOf(at);
        const auto stone =
            ObjectTemplate::AsTemplate(assets->AssetBundleLoad(SummonLooks::StoneOf(creatures[at]), "gacha"));
        if (!place || !stone) {  // more than fit here are seen on their cards
            // Counted as open, or Play would wait for a stone that can't be touched. It also means
            // that a closed thing has a stone, which Open needs.
            things[at].isOpen = true;
            opened.push_back(creatures[at]);
            continue;
        }
        Object* made = stone->Make(place);
        made->SetLocal({});
        made->Add<HitShape>(HitShape::Box{{0, 0.7f, 0}, {1.2f, 1.5f, 1.2f}});
        // Touch casts its ray against this layer only, and knows the stone by the object that
        // bears the shape.
        made->SetLayer(SummonStage::kTouched, true);
        things[at].stone = made;
        Glow(IsHigh(creatures[at]) ? "Fx_Gacha_Stone_Create_High" : "Fx_Gacha_Stone_Create_Low", place);
        SoundAnew(kStoneLaid);
        co_await Seconds(kApart);
    }
    Sound(kStonesWait);
}

void SummonShow::Touch(Vector2 pixel) {
    constexpr float kReach = 50;
    if (!isPlaying || opensAll || touched) return;
    for (const RayHit& hit : HitShape::Along(stage->Eye().FromScreen(pixel), kReach, 1u << SummonStage::kTouched)) {
        const auto thing = std::ranges::find(things, hit.object, &Thing::stone);
        if (thing == things.end()) continue;
        touched = size_t(thing - things.begin());
        return;
    }
}

Routine SummonShow::Open(size_t at) {
    // Both are settled before the waits below and before isOpen is set: ClosedCount still includes
    // this stone, so 1 means that it is the last.
    const bool isLast = ClosedCount() == 1, isAlone = IsHigh(creatures[at]) && !opensAll;
    if (isLast || isAlone) Silence(kStonesWait);
    if (isAlone) co_await OpenOnAltar(at);
    if (isAlone && !isLast) Sound(kStonesWait);
    things[at].stone->Destroy();
    things[at].isOpen = true;
    opened.push_back(creatures[at]);
    const SummonLooks::Shine& shine = SummonLooks::ShineOf(SummonLooks::GradeOf(creatures[at]));
    if (things[at].model) SummonLooks::Show(*things[at].model, creatures[at], PlaceOf(at));
    Glow(shine.effect, PlaceOf(at));
    SoundAnew(shine.opened);
}

// One of high grade has the player's eyes for itself.
Routine SummonShow::OpenOnAltar(size_t at) {
    const Thing thing = things[at];
    panel->Clear();
    panel->ShowHint("SummonUI_Hold");
    thing.stone->SetParent(stage->Altar(), false);
    thing.stone->SetLocal({});
    stage->LookAtAltar();
    // Marks where the altar's effects begin. With ten stones laid and none opened it is 10, the
    // altar adds up to two, and the loop below removes just those.
    const size_t before = effects.size();
    Glow("Fx_Gacha_Start_Open_High", stage->Altar());
    Sound(kToAltar);
    co_await HoldToOpen(*stage, *thing.stone);
    panel->Clear();
    // Only hidden, since Open destroys it afterwards.
    thing.stone->SetActive(false);
    // Without a model there is nothing to present here; the card at the end still comes, as Open
    // adds to opened.
    if (thing.model) {
        co_await Seconds(0.3);
        const SummonLooks::Shine& shine = SummonLooks::ShineOf(SummonLooks::GradeOf(creatures[at]));
        SummonLooks::Show(*thing.model, creatures[at], stage->Altar());
        Glow(shine.effect, stage->Altar());
        Sound(shine.altar);
        co_await Seconds(2.5);
        co_await panel->ShowCards({creatures[at]});
        co_await Seconds(3.5);
        panel->Clear();
    }
    while (effects.size() > before) {
        EffectManager::RemoveEffect(effects.back());
        effects.pop_back();
    }
    stage->LookAtAll();
}

void SummonShow::Glow(const char* effect, Object* where) {
    // Long enough not to run out during a show; an effect ends through its number in effects, by
    // Clear or OpenOnAltar.
    constexpr double kUntilRemoved = 9999;
    effects.push_back(EffectManager::Spawn_Normal({.name = effect, .seconds = kUntilRemoved}, where));
}
