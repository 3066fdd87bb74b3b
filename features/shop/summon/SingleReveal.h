#pragma once
#include "features/shop/summon/SummonLooks.h"
#include "platform/scene/Component.h"

// A creature alone on the altar, in a show of its own. Nothing is seen until it is started; a second start ends the
// first.
class SingleReveal : public platform::Component {
public:
    bool IsActive() const { return bool(model); }

protected:
    void OnDestroy() override { Clear(); }
    void Begin(platform::Routine show);
    void Show(const SummonedCreature& creature);
    void Glow(const char* effect, double seconds);  // in place of the last
    void EndGlow();
    void Clear();

private:
    platform::Ref<platform::Object> model;
    int32_t glow = 0;
};

// Comes out under a hand that stays on it for 3 seconds.
class GachaEventGradeOpen final : public SingleReveal {
public:
    void StartEvent(const SummonedCreature& creature, platform::Callback<void()> done);

private:
    void WakeUp() override;
    bool IsTouched() const;
    platform::Routine Open(SummonedCreature creature, platform::Callback<void()> done);
};

// Is presented for 11 seconds.
class GachaEventGradeEnd final : public SingleReveal {
public:
    void StartEvent(const SummonedCreature& creature, platform::Callback<void()> done);

private:
    platform::Routine Present(SummonedCreature creature, platform::Callback<void()> done);
};
