/*
 * Draws the strip with level, experience and alignment. Its two updaters are independent: each
 * answers its own event, and Refresh calls both. They read the character's data anew each time
 * instead of taking values from the event.
 */
#include "hud/character/UIHUDLevelInfo.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"

namespace {

// Over the whole width, at the lower edge.
const ui::LayoutFile layout{"UIHUDLevelInfo", R"(
    size          0x26
    fill          0,0    column 0  - expGage 0x7
    bottom-left   12,9   row 10  lvText expText
    bottom-right  12,9   row 4   tendencyIcon@16 amountText
)"};

}  // namespace

void UIHUDLevelInfo::Wire() {
    Listen(events::UpdateExp, [this] { UIUpdataCharExp(); });
    Listen(events::UpdateTendency, [this] { UIUpdataCharTendency(); });
}

void UIHUDLevelInfo::Refresh(HUDType) {
    UIUpdataCharExp();
    UIUpdataCharTendency();
}

void UIHUDLevelInfo::UIUpdataCharExp() {
    const uint64_t total = NetData::GetCharInfoExp();
    const LevelTable* level = GameCoreGroupLowData::GetLevelByLevel(GameCoreGroupLowData::GetLevelByTotalExp(total));
    // Without a row for the level, gauge and texts stay as they were.
    if (!level) return;
    // The numbers are unsigned, so the min keeps the difference from wrapping: a total of 900
    // against a TotalExp of 1000 gives 0.
    const uint64_t gained = total - std::min<uint64_t>(total, level->TotalExp), needed = level->NeedExp;
    expGage.Set(double(gained), double(needed));
    // Cut after the fourth decimal, so that 100 % never shows early.
    const double percent = needed ? double(gained * 1'000'000 / needed) * 0.0001 : 0;
    // With 2 gained of 3 needed, the whole-number division gives 666,666 and so 66.6666 %, not
    // 66.6667 %. A level that needs nothing shows 0.
    expText.Set(platform::Format("EXP <color=#ffff00>{0:0.0000}%</color>", percent));
    lvText.Set(std::to_string(level->Level));
}

void UIHUDLevelInfo::UIUpdataCharTendency() {
    constexpr int32_t kLeast = -200'000;
    // std::clamp requires that the upper bound isn't below the lower one; the max sees to that
    // whatever the table gives.
    const int32_t most = std::max(GameCoreGroupLowData::GetLowfulMaxTendencyPoint(), kLeast);
    const int32_t points = std::clamp(int32_t(NetData::GetCharInfo().Tendency), kLeast, most);
    tendencyIcon.SetSprite(ResourcesLoader::GetTendencyIconByCurTendencyPoint(points));
    amountText.Set(platform::Format("{0:N0}", points));
}
