/*
 * Shows one number or word over a unit and animates it by its age. Init picks a Style from the
 * kind, sets the text and a slightly random start, and hands the unit to OverUnit. From then on
 * OnFollow works out offset, scale and alpha from `elapsed` in each frame, and calls End when the
 * style's time is up.
 */
#include "hud/units/UIDamage.h"

#include <algorithm>

#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "ui/theme/Colours.h"
#include "ui/theme/Looks.h"
#include "world/units/UnitBase.h"

using namespace ui::colour;
using platform::Random;

namespace {

struct Style {
    float size;
    Color color, ofMainPlayer;
    ui::Vector2 from, spread;
    float rise;  // units, from its beginning to its end
    double seconds;
};
// Indexed by the value of Kind, so the order must be that of the enum.
constexpr Style kStyles[] = {
    {23, kText, kBad, {0, 0}, {12, 8}, 50, 0.7},            // Damage
    {18, kWarn, kWarn, {0, -8}, {6, 0}, 50, 0.7},           // OverTime
    {18, kGood, kGood, {46, -30}, {}, 50, 0.7},             // Health
    {18, kDiamond, kDiamond, {46, -30}, {}, 50, 0.7},       // Mana
    {18, OfGrade(5), OfGrade(5), {-46, 20}, {}, -50, 0.7},  // ManaLost
    {20, kGold, kGold, {0, 26}, {4, 8}, 0, 0.725},          // CriticalMark
    {19, kSilver, kSilver, {-46, 0}, {}, 20, 1},            // Judgement
};
constexpr Style kCritical{29, kGold, kBad, {0, 10}, {15, 4}, 20, 0.725};

// Springs up to its size and back within an eighth of a second.
float SpringAt(double elapsed, float peak) {
    // With a peak of 1.5 it is 1.25 at 0.05 seconds, 1.5 at 0.1, and 1 again from 0.125 on.
    constexpr double kUp = 0.1, kDown = 0.025;
    if (elapsed < kUp) return 1 + (peak - 1) * float(elapsed / kUp);
    return elapsed < kUp + kDown ? peak - (peak - 1) * float((elapsed - kUp) / kDown) : 1;
}

const Style& StyleOf(UIDamage::Kind kind, bool isCritical) {
    return isCritical && kind == UIDamage::Kind::Damage ? kCritical : kStyles[int(kind)];
}

}  // namespace

UIDamage::UIDamage(ui::Node* parent, const char* name) : OverUnit(parent, name) {
    SetLayout({.flow = ui::Flow::Row, .fitWidth = true, .fitHeight = true});
    number.SetLook(ui::look::kHudText);
}

void UIDamage::Init(UnitBase& unit, const Show& what) {
    kind = what.kind;
    isCritical = what.isCritical;
    const Style& style = StyleOf(kind, isCritical);
    number.SetFontSize(style.size);
    number.SetColor(unit.isMainPlayer() ? style.ofMainPlayer : style.color);
    number.SetWish({.height = style.size + 6});
    number.Set(what.text);
    constexpr float kRaised = 30;
    from = style.from + ui::Vector2{Random::Range(-style.spread.x, style.spread.x),
                                    Random::Range(-style.spread.y, style.spread.y) + (what.isRaised ? kRaised : 0)};
    Follow(unit, NameHeight(unit));
    // Sets the first offset, scale and alpha at once, so that it doesn't show unanimated before
    // its first turn in FollowAll.
    OnFollow();
}

bool UIDamage::IsJudgementOf(uint64_t suid) const {
    return kind == Kind::Judgement && Unit() && Unit()->GetSuid() == suid;
}

void UIDamage::OnFollow() {
    const Style& style = StyleOf(kind, isCritical);
    if (elapsed >= style.seconds) return End();
    const bool springs = isCritical || kind == Kind::CriticalMark;
    // Those that spring reach their height in 0.1 seconds and then stand still; a judgement takes
    // 0.4, and the others rise all the time.
    const double rising = springs ? 0.1 : kind == Kind::Judgement ? 0.4 : style.seconds;
    SetOffset(from + ui::Vector2{0, style.rise * float(std::min(1., elapsed / rising))});
    SetScale(springs ? SpringAt(elapsed, 1.5f) : 1);
    constexpr double kFade = 0.15;
    // Full until the last 0.15 seconds: with 0.7 in all, it starts to fade at 0.55 and is at half
    // by 0.625.
    SetAlpha(float(std::min(1., (style.seconds - elapsed) / kFade)));
    elapsed += platform::Clock::Delta();
}
