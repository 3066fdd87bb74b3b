// Stairs and gates between stages.
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Travel.h"

// Five times a second, living players outside instances are compared with the gates of their
// stage. Standing inside one is enough to travel; the client doesn't have to ask.
static practice::Tick gates{0.2, [](PracticeServer& server, double) {
                                for (Player* player : server.game.Players()) {
                                    const practice::Actor* actor = practice::ActorOf(*player);
                                    // Nobody leaves a run by the stairs that its scene has elsewhere.
                                    if (!actor || actor->IsDead() || practice::StageOf(*player)->isInstance) continue;
                                    for (const auto& gate : practice::StageOf(*player)->plan.gates)
                                        if (gate.Holds(actor->position.x, actor->position.z)) {
                                            practice::TravelToPoint(*player, gate.id);
                                            // The journey may have changed the player's stage, so
                                            // the remaining gates of the old one no longer concern
                                            // him.
                                            break;
                                        }
                                }
                            }};
