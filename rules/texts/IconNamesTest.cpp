/*
 * Checks that icon names lead to signs that exist and differ within their group. Each list is
 * walked over its own range of codes, so a new code needs its range extended here.
 */
#include "rules/texts/IconNames.h"

#include <gtest/gtest.h>

#include <set>

#include "platform/draw/Canvas.h"
#include "platform/draw/NamedPictures.h"

using namespace ResourcesLoader;

// No art exists for them, so each needs a sign, and another one than its neighbours.
TEST(IconNames, HaveSignsThatTellThemApart) {
    const auto expectSigns = [](uint32_t first, uint32_t last, auto nameOf) {
        // Starts empty for every group, so signs may repeat between groups but not within one.
        std::set<std::string> signs;
        for (uint32_t code = first; code <= last; ++code) {
            const std::string name(nameOf(code)), sign(platform::SignFor(name));
            EXPECT_TRUE(platform::HasSign(sign)) << name;
            EXPECT_TRUE(signs.insert(sign).second) << name << " looks like another";
        }
    };
    expectSigns(0, 2, GetTendencyIcon);
    expectSigns(1, 2, GetPartyBackGroundImageByPartyType);
    expectSigns(1, 3, GetGuildPositionSprite);
    expectSigns(101, 108, GetItemKindSprite);
    expectSigns(1, 16, GetEquipSlotIcon);
    expectSigns(17, 19, GetCrestTypeIcon);
    expectSigns(17, 20, GetCrestTypeFrame);
    // Starts at 19 because slots 17 to 19 share one sprite.
    expectSigns(19, 20, GetEquipIconByType);
    expectSigns(1, 3, GetQuestSlotDecoIconSprite);
    // 0 stands for the default; these only need some sign.
    for (uint32_t weapon : {4, 8, 16, 31, 0}) EXPECT_FALSE(platform::SignFor(GetPolymorphTypeIcon(weapon)).empty());
}
