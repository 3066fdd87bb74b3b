#pragma once
#include "platform/math/Vector.h"
#include "platform/nav/NavMesh.h"
#include "world/actors/controllers/QVController.h"

// The figure that a tester leads through a scene, by the keys or a stick. It hurts whom its blow meets, and can't die.
class SampleHero final : public QVPlayerController {
public:
    platform::Vector2 stick;  // right and up
    void Strike();
    void TakeDamage(const QVDamage& damage, std::span<const std::any> parameters) override;
    int WoundsTaken() const { return wounds; }

private:
    void WakeUp() override;
    void OnFrame() override;
    platform::ModelView& View() const;
    void Act(std::string_view clip);  // once; until it is over the figure stands
    void Walk(platform::Vector2 push);

    platform::NavMesh::Spot ground;
    bool isActing = false;
    int wounds = 0;
};
