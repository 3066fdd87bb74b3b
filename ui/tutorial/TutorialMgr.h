#pragma once
#include <memory>

#include "core/Immortal.h"
#include "ui/panel/Ports.h"
#include "ui/tutorial/TutorialScript.h"

// Leads the player through one guided tour at a time. Panels and the game report what the player does; what the current
// step waits for leads on. Nothing of it is kept: a tour that is broken off is over.
class TutorialMgr : public Immortal<TutorialMgr> {
public:
    bool IsActive() const { return bool(run); }
    uint32_t CurrentGroup() const { return run ? run->script.group : 0; }
    eTutorialReadyEventType GetCurrentTutorialReadyEventType() const;

    void StartTutorial(uint32_t group);
    void EndTutorial(uint32_t group = 0);  // 0: whichever runs
    void CallTutorialInputData(eTutorialReadyEventType type, ports::TutorialInput input);
    void OnStageLoaded();  // only one that travels goes on in another stage

    // ---- for those who show the person that it leads to
    bool isContainsNPCTalkTutorial(uint32_t npcTid) const { return run && npcTid && run->NpcSelectTid == npcTid; }
    uint32_t GetCurrentNpcShopTid() const { return run ? run->NpcShopItemTid : 0; }

private:
    void Complete(int stepNumber, double delay = 0);
    void NextStep();
    void ShowStep();
    void PreparePanel();
    platform::Routine GoOn(int stepNumber, double delay);
    platform::Routine Act(int stepNumber);
    platform::Routine EndWhenStuck(int stepNumber);

    std::shared_ptr<TutorialRun> run;
    int completed = 0;  // the last step that was; each counts once
};

namespace events {
inline const Event<uint32_t> StartTutorial{"StartTutorial"};  // the group
inline const Event<> TutorialEnded{"TutorialEnded"};          // what waited for it may show
}  // namespace events
