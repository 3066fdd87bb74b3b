#pragma once
#include <cstdint>

namespace projectvosk_messages {
struct ResCharacterLogin;
}

// The answer to a character's login tells its whole state. It is taken over in a fixed order, into a model that was
// just dropped; later answers change single records of it.
namespace NetData {

void SetCharacterInitDataSet(const projectvosk_messages::ResCharacterLogin& answer);
void SetCharacterMaintainDataSet(const projectvosk_messages::ResCharacterLogin& answer);
void InitInven(const projectvosk_messages::ResCharacterLogin& answer);

}  // namespace NetData

// Whoever keeps something of the character besides the model forgets it when another one logs in, and makes it anew
// once the model is filled:
//
//     static LoginHook forget{LoginHook::Before, [](auto&) { UIRankingManager::ClearRankingCooltime(); }};
//     static LoginHook alarm{LoginHook::After, [](auto&) { UIBossHelper::SetBossAlarmTimer(); }};
class LoginHook {
public:
    enum When : uint8_t { Before, After };
    using Run = void (*)(const projectvosk_messages::ResCharacterLogin&);

    LoginHook(When when, Run run);
    // One that fails is logged and stops no other.
    static void RunAll(When when, const projectvosk_messages::ResCharacterLogin& answer);

private:
    When when;
    Run run;
    LoginHook* next;
};
