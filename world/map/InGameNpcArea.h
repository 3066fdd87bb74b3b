#pragma once
#include "core/EventListner.h"
#include "platform/base/Ref.h"
#include "world/map/Zone.h"

class UnitBase;

namespace events {
inline const Event<uint32_t> OnNpcTalkStartQuestEvent{"OnNpcTalkStartQuestEvent"};  // the player has come to that person
}  // namespace events

// Around a person: who comes near is talked to, or sees what it offers.
class InGameNpcArea final : public Zone {
public:
    static constexpr float NpcDefaultDistance = 2;  // at which one has arrived at a person

    InGameNpcArea() : Zone(0) {}
    void Init(UnitBase& person);

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPlayerEnter() override;
    void OnPlayerLeave() override;
    bool OpensByItself() const;
    void TalkIf(uint32_t npcTid);
    void TalkAfterTeleport();

    platform::Ref<UnitBase> unit;
};
