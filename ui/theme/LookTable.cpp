/*
 * Holds the theme's table of looks and finds a row in it by name. Small constexpr helpers build
 * the text styles, each starting from Words and changing a few fields, and kLooks joins such a
 * style with padding, least size and a painter. FindLook indexes the rows by name on its first
 * call and from then on only reads. It hands out references to static rows, so callers may keep
 * them and have no null to check for, though the painter inside a row can be null.
 */
#include "ui/theme/LookTable.h"

#include <unordered_map>

#include "platform/base/Log.h"
#include "ui/theme/Brush.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

constexpr Face kSans = Face::Sans, kBold = Face::SansBold, kSerif = Face::Serif;
// The light shade is what Words gives by default, for text on panels. The deep one is for text
// over the world, where the ground may have any colour.
constexpr Color kShade = Black(0.55f), kDeepShade = Black(0.95f);

// The root of the styles below: fields not named here keep the defaults of TextStyle, and every
// style starts with kShade. A helper that wants another shadow has to set it after this call.
constexpr TextStyle Words(Face face, float size, Color color, Along along = Along::Left) {
    return {.face = face, .size = size, .color = color, .shadow = kShade, .along = along};
}
// Only the place along the line differs from Words; it neither breaks nor shrinks unless wrapped
// in another helper.
constexpr TextStyle Centred(Face face, float size, Color color) { return Words(face, size, color, Along::Centre); }
// Breaks into lines.
constexpr TextStyle Lines(Face face, float size, Color color, Along along = Along::Left) {
    TextStyle style = Words(face, size, color, along);
    style.wrap = true;
    // Grows with the size, so that larger text keeps the same air between lines: 14 gives 21.7 and
    // 17 gives 26.35.
    style.lineHeight = size * 1.55f;
    return style;
}
// Becomes smaller before it is cut.
constexpr TextStyle Shrinking(TextStyle style, float to) {
    // The lowest size allowed, not a step: a hero's name starts at 24 and may go down to 15. The
    // style comes in by value, so helpers can be nested without touching one another's results.
    style.shrinkTo = to;
    return style;
}
// Breaks before it is cut.
constexpr TextStyle Wrapping(TextStyle style) {
    // Unlike Lines, this leaves lineHeight as it was. It is put around Shrinking for card titles
    // and names, which may thus both break and become smaller.
    style.wrap = true;
    return style;
}
// Of a button.
constexpr TextStyle Caption(float size, Color color, Color shadow = kShade) {
    TextStyle style = Centred(kBold, size, color);
    // Replaces the kShade that came with Centred. Dark letters on the gold button bring a pale
    // shadow instead, as a dark one would blur them.
    style.shadow = shadow;
    // The floor of 12 is fixed for captions, so a button's 16 can give way by 4 when its text is
    // long.
    return Shrinking(style, 12);
}
constexpr TextStyle OverWorld(Face face, float size, Color color, Along along = Along::Left) {
    TextStyle style = Words(face, size, color, along);
    // Has to follow Words, which would otherwise leave the lighter shade in place. Together with
    // the outline it keeps letters readable on bright ground.
    style.shadow = kDeepShade;
    style.outlined = true;
    return style;
}

// Columns follow LookRow: name, text, padding, least size, painter. Empty braces leave the
// defaults, a zero in the least size sets no bound in that direction, and nullptr means that
// nothing is painted under the caption. Mind the prefix: look::kGold is the name of a button,
// while kGold alone is a colour. Looks may share a painter and differ only in size, as the three
// with SignButton do at 34, 24 and 44. The order of rows does not matter to the search, but of two
// rows with one name only the first would be found.
const LookRow kLooks[] = {
    // ---- frames
    {look::kFullFrame, {}, {}, {}, paint::FullFrame},
    {look::kDialogFrame, {}, {}, {}, paint::DialogFrame},
    {look::kWindowFrame, {}, {}, {}, paint::WindowFrame},
    {look::kFullHeader, {}, {}, {}, paint::FullHeader},
    {look::kDialogHeader, {}, {}, {}, paint::DialogHeader},
    {look::kWindowHeader, {}, {}, {}, paint::WindowHeader},
    {look::kHeroHeader, {}, {}, {}, paint::HeroHeader},
    {look::kFullFooter, {}, {}, {}, paint::FullFooter},
    {look::kSection, {}, {}, {}, paint::Section},
    {look::kFacts, {}, {}, {}, paint::Facts},
    {look::kPairs, {}, {}, {}, paint::Pairs},
    {look::kHeads, {}, {}, {}, paint::Heads},
    {look::kSegments, {}, {}, {}, paint::Segments},
    {look::kThing, {}, {}, {}, paint::Thing},
    {look::kBill, {}, {}, {}, paint::Bill},
    {look::kPrice, {}, {}, {}, paint::Price},
    {look::kPower, {}, {}, {}, paint::Power},
    {look::kFormRow, {}, {}, {}, paint::FormRow},
    {look::kPairRow, {}, {}, {}, nullptr},
    {look::kCard, {}, {}, {}, paint::Card},
    {look::kCardFrame, {}, {}, {}, paint::CardFrame},
    {look::kTabLine, {}, {}, {}, paint::TabStrip},
    {look::kPlate, {}, {}, {}, paint::Plate},
    {look::kLine, {}, {}, {}, paint::Line},
    {look::kSelected, {}, {}, {}, paint::Selected},
    {look::kDim, {}, {}, {}, paint::Dim},
    {look::kGreyDim, {}, {}, {}, paint::GreyDim},
    {look::kClearDim, {}, {}, {}, nullptr},
    {look::kList, {}, {}, {}, nullptr},

    // ---- texts
    {look::kFullTitle, Words(kSerif, 34, kGold), {0, 7, 0, 0}, {}, nullptr},
    {look::kWindowTitle, Words(kSerif, 26, kGold), {0, 6, 0, 0}, {}, nullptr},
    {look::kDialogTitle, Centred(kSerif, 26, kGold), {0, 6, 0, 0}, {}, nullptr},
    {look::kHeading, Words(kSerif, 20, kGold), {}, {0, 34}, paint::Heading},
    {look::kHero, Shrinking(Words(kSerif, 24, kText), 15), {}, {}, nullptr},
    {look::kThingName, Shrinking(Words(kSerif, 21, kText), 15), {}, {}, nullptr},
    {look::kCardTitle, Wrapping(Shrinking(Centred(kSerif, 24, kText), 15)), {}, {}, nullptr},
    {look::kName, Wrapping(Shrinking(Words(kBold, 16, kText), 12)), {}, {}, nullptr},
    {look::kMessage, Lines(kSans, 17, kText, Along::Centre), {}, {}, nullptr},
    {look::kBody, Lines(kSans, 15, kText), {}, {}, nullptr},
    {look::kParagraph, Lines(kSans, 14, kSoft), {}, {}, nullptr},
    {look::kCaption, Words(kSans, 15, kSoft), {}, {}, nullptr},
    {look::kSmallCaption, Words(kSans, 12, kMute), {}, {}, nullptr},
    {look::kValue, Words(kBold, 15, kText), {}, {}, nullptr},
    {look::kLineText, Words(kSans, 15, kText), {}, {}, nullptr},
    {look::kMuted, Words(kSans, 13, kMute), {}, {}, nullptr},
    {look::kMutedCentre, Lines(kSans, 13, kSoft, Along::Centre), {}, {}, nullptr},
    {look::kLockText, Words(kSans, 13, kWarn), {}, {}, nullptr},
    {look::kCell, Centred(kSans, 15, kText), {}, {}, nullptr},
    {look::kColumnHead, Words(kSans, 13, kMute), {}, {}, nullptr},
    {look::kAmount, Words(kBold, 20, kText), {}, {}, nullptr},
    {look::kNumber, Shrinking(Centred(kBold, 28, kText), 14), {8, 0}, {80, 52}, paint::Number},
    {look::kFact, Words(kBold, 14, kSoft), {19, 0, 0, 0}, {0, 22}, paint::Fact},
    {look::kBadge, Caption(11, kDark, White(0.25f)), {7, 0}, {0, 18}, paint::Badge},
    {look::kDarkBadge, Caption(11, kText), {7, 0}, {0, 18}, paint::Number},
    {look::kChip, Words(kBold, 15, kText), {38, 0, 14, 0}, {0, 34}, paint::Chip},
    {look::kNote, Lines(kSans, 13, kMute), {24, 0, 0, 0}, {}, paint::Note},

    // ---- signs and pictures
    {look::kEmblem, {}, {}, {44, 44}, paint::Emblem},
    {look::kMedal, {}, {}, {32, 32}, paint::Medal},
    {look::kMark, {}, {}, {10, 10}, paint::MarkDot},
    {look::kSymbol, {}, {}, {22, 22}, paint::Symbol},
    {look::kBigSymbol, {}, {}, {30, 30}, paint::Symbol},
    {look::kLockMark, {}, {}, {20, 20}, paint::LockMark},
    {look::kCover, Centred(kBold, 15, kSoft), {10, 90, 10, 0}, {0, 40}, paint::Cover},
    {look::kArtwork, {}, {}, {0, 160}, paint::Artwork},
    {look::kMarked, {}, {}, {}, paint::Marked},
    {look::kStars, {}, {}, {90, 18}, paint::Stars},
    {look::kFigure, {}, {}, {176, 132}, paint::Figure},
    {look::kItem, {}, {}, {62, 62}, paint::ItemCell},

    // ---- controls
    {look::kGold, Caption(16, kDark, Color::Hex(0xFFF3CF, 0.5f)), {24, 0}, {0, 46}, paint::GoldButton},
    {look::kBlue, Caption(16, kText), {24, 0}, {0, 46}, paint::BlueButton},
    {look::kRed, Caption(16, kText), {24, 0}, {0, 46}, paint::RedButton},
    {look::kSmallButton, Caption(14, kText), {11, 0}, {72, 34}, paint::BlueButton},
    {look::kSignButton, {}, {}, {34, 34}, paint::SignButton},
    {look::kMiniButton, {}, {}, {24, 24}, paint::SignButton},
    {look::kRoundButton, {}, {}, {44, 44}, paint::SignButton},
    {look::kTile, Shrinking(Centred(kSans, 12, kText), 10), {3, 33, 3, 5}, {60, 56}, paint::Tile},
    {look::kCloseButton, {}, {}, {36, 36}, paint::CloseButton},
    {look::kSegment, Centred(kSans, 15, kSoft), {16, 0}, {0, 36}, paint::Segment},
    {look::kFullTabs, {}, {}, {0, 46}, nullptr},
    {look::kTabs, {}, {}, {0, 40}, paint::TabStrip},
    {look::kSmallTabs, {}, {}, {0, 36}, paint::SmallTabStrip},
    {look::kChoice, {}, {}, {0, 34}, paint::OptionStrip},
    {look::kFullTab, Centred(kSans, 17, kSoft), {28, 0}, {0, 46}, paint::BigTab},
    {look::kTab, Shrinking(Centred(kSans, 15, kSoft), 12), {20, 0}, {0, 40}, paint::BigTab},
    {look::kSmallTab, Shrinking(Centred(kSans, 15, kSoft), 13), {11, 0}, {0, 36}, paint::SmallTab},
    {look::kOption, Centred(kSans, 14, kSoft), {4, 0}, {0, 34}, paint::Option},
    {look::kSlider, {}, {}, {120, 30}, paint::SliderBar},
    {look::kSwitch, Words(kSans, 15, kSoft), {}, {54, 28}, paint::Switch},
    {look::kCheck, Words(kSans, 14, kSoft), {28, 0, 0, 0}, {24, 24}, paint::Check},
    {look::kInput, Words(kSans, 16, kText), {14, 5}, {120, 42}, paint::Input},
    {look::kDropDown, Shrinking(Words(kSans, 15, kText), 12), {14, 0, 34, 0}, {110, 38}, paint::DropDown},
    {look::kDropFrame, {}, {}, {}, paint::DropFrame},
    {look::kDropRow, Shrinking(Words(kSans, 15, kSoft), 12), {12, 0}, {0, 34}, paint::SmallTab},
    {look::kFadeUp, {}, {}, {}, paint::FadeUp},
    {look::kSpark, {}, {}, {}, paint::Spark},
    {look::kCurtain, {}, {}, {}, paint::Curtain},
    {look::kLogo, Centred(kSerif, 118, kGold), {}, {}, paint::Logo},
    {look::kGauge, {}, {}, {0, 18}, paint::GaugeBar},
    {look::kThinGauge, {}, {}, {0, 6}, paint::GaugeBar},
    {look::kScrollBar, {}, {}, {4, 4}, paint::ScrollThumb},
    {look::kDot, {}, {}, {}, paint::Dot},

    // ---- messages
    {look::kToast, {}, {}, {}, paint::Toast},
    {look::kToastText, OverWorld(kBold, 17, kText, Along::Centre), {}, {}, nullptr},
    {look::kErrorToast, OverWorld(kBold, 17, kWarn, Along::Centre), {130, 0}, {}, paint::Toast},
    {look::kBroadCast, OverWorld(kBold, 16, kGold, Along::Centre), {130, 0}, {}, paint::Toast},
    {look::kBanner, {}, {}, {}, paint::Banner},
    {look::kBannerTitle, Centred(kSerif, 26, kGold), {0, 6, 0, 0}, {}, nullptr},
    {look::kBannerText, Centred(kSans, 16, kText), {}, {}, nullptr},
    {look::kWheel, {}, {}, {64, 64}, paint::Wheel},

    // ---- over the world
    {look::kHudPlate, {}, {}, {}, paint::HudPlate},
    {look::kHudGroup, {}, {}, {}, paint::HudGroup},
    {look::kHudButton, OverWorld(kBold, 11, kText, Along::Centre), {0, 34, 0, -4}, {44, 44}, paint::HudButton},
    {look::kHudText, OverWorld(kBold, 14, kText), {}, {0, 28}, nullptr},
    {look::kHudLine, OverWorld(kSans, 14, kSoft), {}, {0, 20}, nullptr},
    {look::kHudHead, OverWorld(kBold, 15, kText), {}, {0, 22}, nullptr},
    {look::kHudLevel, OverWorld(kBold, 12, kText, Along::Centre), {}, {26, 26}, paint::HudLevel},
    {look::kHudList, {}, {}, {}, paint::HudGroup},
    {look::kHudMap, OverWorld(kBold, 13, kText, Along::Centre), {}, {176, 132}, paint::HudMap},
    {look::kHudAmount, OverWorld(kBold, 14, kText), {30, 0, 12, 0}, {0, 28}, paint::HudAmount},
    {look::kBubble, Lines(kSans, 14, kText, Along::Centre), {16, 9, 16, 17}, {}, paint::Bubble},
    {look::kSides, {}, {}, {}, paint::Sides},
    {look::kHudEdge, {}, {}, {}, paint::HudEdge},
    {look::kStick, {}, {}, {132, 132}, paint::Stick},
    {look::kStickHandle, {}, {}, {50, 50}, paint::StickHandle},
};

}  // namespace

// Gives the row for the part of the name before the colon, and a plain row when there is none.
const LookRow& FindLook(std::string_view name) {
    // Built once, on the first call. Keys are views of the literals in Looks.h and values point
    // into kLooks, so nothing is copied; both last as long as the program, which the map relies
    // on.
    static const auto table = [] {
        std::unordered_map<std::string_view, const LookRow*> made;
        for (const LookRow& row : kLooks) made.emplace(row.name, &row);
        return made;
    }();
    // Static because it is returned by reference. It stands for both an empty and an unknown name:
    // text of size 15 without padding, least size or painter.
    static const LookRow kPlain{"", Words(kSans, 15, kText), {}, {}, nullptr};
    // Answered before the search, so that a widget without a look writes no error.
    if (name.empty()) return kPlain;
    // Cuts off the sign, which is no part of the key: "hud.edge:warn" is looked up as "hud.edge".
    // Without a colon find gives npos, and substr then keeps the whole name.
    auto found = table.find(name.substr(0, name.find(':')));
    if (found != table.end()) return *found->second;
    // Logs the name as it was given, sign included, and does so on each call, so a wrong name in a
    // layout that asks often fills the log.
    platform::Log::Error("Theme", "there is no look {}", name);
    return kPlain;
}

}  // namespace ui
