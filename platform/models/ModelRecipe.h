#pragma once
#include <string_view>

#include "platform/assets/ModelAsset.h"

namespace platform {

// A model described in a few lines, for whoever has no modelling program at hand. Its file ends in .recipe:
//
//     figure                    beast                 prop Oak
//     head   Helmet             head   Wolf           seed 3
//     held   SwordAndShield     fur    7A7468
//     cloth  9C3A34             height 0.9
//     cape                      (weapon: only what a figure holds)
//
// The words are the members of FigureStyle and BeastStyle, the names those of their enumerations. A word that it
// doesn't know is an error that says so.
std::shared_ptr<ModelAsset> MakeFromRecipe(std::string_view text);

}  // namespace platform
