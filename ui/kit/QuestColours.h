#pragma once
#include "gamedata/Types.h"
#include "ui/theme/Colours.h"

namespace ui {

// By which one tells the types of quests apart.
inline colour::Color ColourOfQuest(uint8_t questType) {
    switch (eQuestType(questType)) {
        case eQuestType::Main:
            return colour::kGold;
        case eQuestType::Sub:
            return colour::kText;
        case eQuestType::ClassChange:
            return colour::kAggressor;
        default:
            return colour::kDiamond;
    }
}

}  // namespace ui
