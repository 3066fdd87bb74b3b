#pragma once
#include "world/actors/QVActor.h"

// The body of a unit. What plays beside its movements are the files of the bundle `timeline`: its own ones first
// ("Mon_Wolf_Attack"), then those of the weapon ("1hand_Attack"), then those for everybody ("Attack").
class StageCharacter : public QVActor {
protected:
    platform::AssetRef<platform::Timeline> OnLoadDirectorAsset(const std::string& clip) override;
};
