/*
 * Gives the text names of looks to C++ code as constants, so that a slip in a name fails to
 * compile instead of ending in the log. The constants are the keys of kLooks in LookTable.cpp,
 * where FindLook turns a name into style, padding, least size and painter. Layouts can use the
 * same texts directly, so changing one here also means changing the layouts that spell it out. The
 * groups below are for the reader only; the search knows nothing of them.
 */
#pragma once
#include <string_view>

// The names of the looks that layouts give to widgets and boxes. What each is like stands in the theme's tables.
// "hud.round:sale" is the look "hud.round" with the sign "sale" in place of the one that the widget's name calls for.
namespace ui::look {

// The only constant here without a row in kLooks. Any other name added below needs one, or
// FindLook logs an error and gives the plain row. Its text must be unique, as a second row with
// the same text is never found, and must hold no colon, as the search stops there. A dot has no
// meaning to the search: "dim.grey" takes nothing over from "dim". Constant and text do not always
// match: kHudButton is "hud.round", while kRoundButton is "button.round". The views point at
// literals, so they can be kept without a copy.
inline constexpr std::string_view kNone = "";

// frames
inline constexpr std::string_view kFullFrame = "frame.full", kDialogFrame = "frame.dialog",
                                  kWindowFrame = "frame.window", kFullHeader = "header.full",
                                  kDialogHeader = "header.dialog", kWindowHeader = "header.window",
                                  kHeroHeader = "header.hero", kFullFooter = "footer.full", kSection = "section",
                                  kFacts = "facts", kPairs = "pairs", kHeads = "heads", kSegments = "segments",
                                  kThing = "thing", kBill = "bill", kPrice = "price", kPower = "power",
                                  kFormRow = "formrow", kPairRow = "pair", kDim = "dim", kGreyDim = "dim.grey",
                                  kClearDim = "dim.clear", kCard = "card", kCardFrame = "card.frame",
                                  kTabLine = "tabs.line", kPlate = "plate", kLine = "line", kSelected = "selected";

// texts
inline constexpr std::string_view kFullTitle = "title.full", kWindowTitle = "title.window",
                                  kDialogTitle = "title.dialog", kHeading = "heading", kHero = "text.hero",
                                  kThingName = "text.thing", kCardTitle = "text.card", kName = "text.name",
                                  kMessage = "text.message", kBody = "text.body", kParagraph = "text.paragraph",
                                  kCaption = "text.caption", kSmallCaption = "text.small", kValue = "text.value",
                                  kLineText = "text.line", kMuted = "text.muted", kMutedCentre = "text.muted.centre",
                                  kLockText = "text.lock", kCell = "text.cell", kColumnHead = "text.head",
                                  kAmount = "text.amount", kNumber = "number", kFact = "fact", kBadge = "badge",
                                  kDarkBadge = "badge.dark", kChip = "chip", kNote = "note";

// signs and pictures
inline constexpr std::string_view kEmblem = "emblem", kMedal = "medal", kMark = "mark", kSymbol = "symbol",
                                  kBigSymbol = "symbol.big", kLockMark = "lockmark", kCover = "cover",
                                  kArtwork = "picture", kItem = "item", kFigure = "figure", kStars = "stars",
                                  kMarked = "marked";

// controls
inline constexpr std::string_view kGold = "button.gold", kBlue = "button.blue", kRed = "button.red",
                                  kSmallButton = "button.small", kSignButton = "button.sign",
                                  kMiniButton = "button.mini", kRoundButton = "button.round", kTile = "button.tile",
                                  kCloseButton = "close", kSegment = "segment", kFullTabs = "tabs.full", kTabs = "tabs",
                                  kSmallTabs = "tabs.small", kChoice = "choice", kSlider = "slider", kSwitch = "switch",
                                  kCheck = "check", kInput = "input", kGauge = "gauge", kThinGauge = "gauge.thin",
                                  kList = "list", kFullTab = "tab.full", kTab = "tab", kSmallTab = "tab.small",
                                  kOption = "option", kDot = "dot", kScrollBar = "scrollbar", kDropDown = "dropdown",
                                  kDropFrame = "dropdown.frame", kDropRow = "dropdown.row";

// messages
inline constexpr std::string_view kToast = "toast", kToastText = "toast.text", kErrorToast = "toast.error",
                                  kBroadCast = "broadcast", kBanner = "banner", kBannerTitle = "banner.title",
                                  kBannerText = "banner.text", kWheel = "wheel";

// over the world
inline constexpr std::string_view kHudPlate = "hud.plate", kHudGroup = "hud.group", kHudButton = "hud.round",
                                  kHudText = "hud.text", kHudLine = "hud.line", kHudHead = "hud.head",
                                  kHudLevel = "hud.level", kHudList = "hud.list", kHudMap = "hud.map",
                                  kHudAmount = "hud.amount", kStick = "hud.stick", kStickHandle = "hud.stick.handle",
                                  kSides = "sides", kHudEdge = "hud.edge", kBubble = "hud.bubble";

// while the game loads
inline constexpr std::string_view kFadeUp = "fade.up", kSpark = "spark", kLogo = "logo", kCurtain = "curtain";

}  // namespace ui::look
