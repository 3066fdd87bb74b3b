#pragma once
#include <string>

#include "platform/stages/StageGround.h"

// The stage from above, north at the top, as a PNG for its maps.
std::string StagePicture(const platform::StagePlan& plan, const std::vector<platform::StagePlan::Thing>& things);
