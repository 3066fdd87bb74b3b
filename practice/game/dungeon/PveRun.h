#pragma once
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Instance.h"
#include "protocol/message_contents.h"

namespace practice {

// A run against monsters: its players hear how it goes, and what they have from it at its end.
class PveRun : public Instance {
public:
    using Instance::Instance;
    void TellResult(Owner to);  // once, with what it brings; who is away only has it
    void Wake(double slept) override;

protected:
    bool AreAllDead() const;  // its players; who lost the line comes back
    bool isWon = false;

private:
    // What a victory brings, besides the experience that is already in the notice.
    virtual void Reward(Owner to, projectvosk_messages::NotiPveResult& notice) = 0;
    virtual uint32_t Exp() const = 0;
    void Describe(Player& to) override;
    void Finish() override;
};

// Before its members get their rewards. Some may be away.
struct Victory : Hook<Victory, PveRun&> {
    using Hook::Hook;
};

}  // namespace practice
