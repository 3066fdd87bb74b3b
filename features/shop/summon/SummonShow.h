#pragma once
#include <optional>

#include "features/shop/summon/SummonLooks.h"
#include "platform/math/Vector.h"
#include "platform/scene/Component.h"
#include "ui/kit/OneRequest.h"

class GachaEventPanel;
class SummonStage;

// One summon and those that follow it at once, from the film to the cards. It lives on its stage: whatever ends that,
// ends all of it and brings the world back as it was.
class SummonShow final : public platform::Component {
public:
    static SummonShow* Running() { return running.Get(); }
    // Ignored while another one isn't over yet: what it brought is the player's all the same.
    static void Start(uint32_t item, const std::vector<SummonedCreature>& creatures);

    explicit SummonShow(uint32_t item) : item(item) {}
    SummonShow(const SummonShow&) = delete;

    bool IsPlaying() const { return isPlaying; }  // not all has come out yet
    size_t OpenCount() const { return opened.size(); }
    void Touch(platform::Vector2 pixel);
    void Skip() { isSkipped = true; }
    void OpenAll() { opensAll = true; }
    void Again();
    void Leave();  // once the film is over
    void End();

    // The highest star grade among polymorphs, since somebody set it back.
    static inline uint32_t bestPolymorph = 0;

private:
    struct Thing {  // of each creature
        platform::Ref<platform::Object> model, stone;
        bool isOpen = false;
    };
    struct Offer {
        uint32_t product = 0;  // to buy again; 0: the item is used again
        uint32_t costItem = 0;
        uint64_t count = 0;
    };

    void WakeUp() override;
    void OnDestroy() override { End(); }
    platform::Routine Play();
    platform::Routine ShowFilm();
    platform::Routine LayStones();
    platform::Routine Open(size_t at);
    platform::Routine OpenOnAltar(size_t at);
    void Glow(const char* effect, platform::Object* where);
    void Clear();
    platform::Object* PlaceOf(size_t at) const;
    size_t ClosedCount() const;
    std::optional<Offer> FindOffer() const;
    void ShowOffer();
    void Ask();

    static inline platform::Ref<SummonShow> running;
    const uint32_t item;  // that was used first
    platform::Ref<SummonStage> stage;
    platform::Ref<GachaEventPanel> panel;
    std::vector<SummonedCreature> creatures, opened;
    std::vector<Thing> things;
    std::vector<int32_t> effects;
    std::optional<size_t> touched;
    std::optional<Offer> offer;
    bool isPlaying = false, isClosable = false, isSkipped = false, opensAll = false;
    bool isAsking = false, mayPayDiamonds = false, hasEnded = false;
    OneRequest buying{[] {}};
};
