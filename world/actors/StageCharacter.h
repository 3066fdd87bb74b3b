#pragma once
#include "world/actors/QVActor.h"

// The body of a unit. Beside its movements plays what is its own ("Mon_Wolf_Attack"), else what belongs to its weapon
// ("1hand_Attack"), else what is for everybody ("Attack").
class StageCharacter : public QVActor {
protected:
    platform::AssetRef<platform::Timeline> OnLoadDirectorAsset(const std::string& clip) override;
};
