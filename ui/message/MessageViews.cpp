/*
 * Builds and places the views that the message queue opens, and the cover shown while the game
 * waits for an answer. The queue opens a view, which sets up its nodes in AwakeInit, and then
 * hands it the text, from which it works out its size and any movement. MessageView keeps the node
 * and its height from the top, and OnLate places it anew, beside docked windows or over their
 * title strip. Texts too long for their line move, and the time this takes goes back to the queue.
 */
#include "ui/message/MessageViews.h"

#include <algorithm>

#include "platform/time/Clock.h"
#include "platform/ui/Motion.h"
#include "platform/ui/Screen.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

using platform::Seconds;

static PanelFactory<UIToastMessage> toast;
static PanelFactory<UIToastErrorMassage> errorToast;
static PanelFactory<UIToastErrorLog> logToast;
static PanelFactory<UIBroadCastMessage> broadCast;
static PanelFactory<UISystemMessagePanel> banner;
static PanelFactory<UIIndicatorPanel> indicator;

// One below the other, so that all can be read when they show at once.
constexpr float kLineHeight = 44, kBannerHeight = 92, kBetween = 12;
// This comes to 96 for the broadcast, 152 for the toast, 208 for the banner and 312 for the log
// line.
constexpr float kBroadCastTop = 96, kToastTop = kBroadCastTop + kLineHeight + kBetween,
                kBannerTop = kToastTop + kLineHeight + kBetween, kLogTop = kBannerTop + kBannerHeight + kBetween;

// Over a window they stand in its title's strip.
constexpr float kBroadCastOverWindow = -4, kToastOverWindow = 26, kBannerOverWindow = -12,
                kBelowBanner = kBannerOverWindow + kBannerHeight;

// Stands in the middle of the screen's width, so far from the top.
static void PlaceBelowTop(ui::Node& node, float fromTop, ui::Vector2 size) {
    node.SetAnchors({0.5f, 1});
    node.SetPivot({0.5f, 1});
    // Anchor and pivot are the top edge and y grows upwards, so a distance down is negative.
    node.SetPosition({0, -fromTop});
    node.SetSizeDelta(size);
}

void MessageView::AwakeInit() {
    UIBasePanel::AwakeInit();
    isDefaultOpenPanel = isMutePrevButton = isLateInitializingClose = true;
    SetPointerBlocked(true);
}

// Narrows the screen's width by each open window, on the side where its centre lies. On a screen
// 1920 wide, a window from 1300 to the right edge leaves 0 to 1300, so the result is (0 + 1300 -
// 1920) / 2 = -310 from the middle. A panel of another form, or a window without children, leaves
// no room at all.
std::optional<float> RoomBesideWindows(float width) {
    const float whole = ui::Screen::Main()->Size().x;
    float left = 0, right = whole;
    for (const UIBasePanel* panel : UIMgr::GetChachedPanel()) {
        const Form form = panel->GetFrame().form;
        if (form == Form::Hud || form == Form::Bare || !panel->isActiveObj() || dynamic_cast<const MessageView*>(panel))
            continue;
        if (form != Form::Window || panel->Children().empty()) return std::nullopt;
        const ui::Rect window = panel->Children().front()->Bounds();
        if (window.Centre().x > whole / 2)
            right = std::min(right, window.x);
        else
            left = std::max(left, window.Right());
    }
    constexpr float kMargin = 24;
    if (right - left < width + kMargin) return std::nullopt;
    return (left + right - whole) / 2;
}

void MessageView::StandsAt(ui::Node& node, float top) {
    line = &node;
    fromTop = top;
    // The banner keeps its own height over a window; while it is open, other lines go below it, at
    // -12 + 92 = 80.
    const float overWindow = top == kBannerTop                            ? kBannerOverWindow
                             : UIMgr::isOpenPanel<UISystemMessagePanel>() ? kBelowBanner
                             : top == kBroadCastTop                       ? kBroadCastOverWindow
                                                                          : kToastOverWindow;
    // Reads the node's size, so callers have to set that before they call StandsAt.
    const auto beside = RoomBesideWindows(node.Size().x);
    node.SetPosition(beside ? ui::Vector2{*beside, -top} : ui::Vector2{0, -overWindow});
}

void MessageView::OnLate() {
    UIBasePanel::OnLate();
    if (line) StandsAt(*line, fromTop);  // windows open and close meanwhile
}

// ---- toasts

constexpr float kToastWidth = 1100;

void UIToastMessage::AwakeInit() {
    MessageView::AwakeInit();
    PlaceBelowTop(window, kToastTop, {kToastWidth, kLineHeight});
    StandsAt(window, kToastTop);
    window.SetLook(ui::look::kToast);
    window.SetClips(true);
    message.SetLook(ui::look::kToastText);
}

void UIToastMessage::ShowText(std::string_view text) {
    constexpr float kPause = 3, kSpeed = 70;  // units a second
    // The view may still be moving an earlier text, whose steps would shift this one and change
    // its time.
    platform::Tween::StopAll(message.Life());
    message.Set(text);
    float width = message.PreferredWidth(), rest = width - kToastWidth;
    constexpr float kBeside = 120;  // no wider than needed: buttons may stand beside it
    window.SetSizeDelta({std::min(kToastWidth, width + kBeside), kLineHeight});
    message.SetAnchors({0.5f, 0}, {0.5f, 1});
    message.SetSizeDelta({width + 2, 0});
    // A text 1380 wide is 280 too wide. Centred at 140 it starts flush with the left edge of the
    // 1100 wide window; moving to -140 brings its end flush with the right one.
    message.SetPosition({std::max(0.f, rest / 2), 0});
    // One second more than the pause, so that the queue doesn't close the toast before the
    // movement asks for its own time.
    leastLifeTime = rest > 0 ? kPause + 1 : 0;
    if (rest <= 0) return;
    // Its time counts from the moment at which it starts to move.
    platform::Tween::Number(message.Life(), 0, 1, 0.01, [](float) {}).After(kPause).Then([rest] {
        // For 280 units too many, 280 / 70 + 3 = 7 seconds from here: four to move and three to
        // read the end.
        UIUpdate::instance()->SetToastMessageLifeTime(rest / kSpeed + kPause);
    });
    ui::MoveTo(&message, {-rest / 2, 0}, rest / kSpeed).With(ui::Ease::Linear).After(kPause);
}

void MessageLine::AwakeInit() {
    MessageView::AwakeInit();
    message.SetLook(look);
    message.SetWrap(true);  // it may name a file
}

void MessageLine::ShowText(std::string_view text) {
    constexpr float kAround = 16;
    message.Set(text);
    // A longer text wraps at this width, and the height then grows with its lines.
    const float width = std::min(message.PreferredWidth() + 2, ui::Screen::kReference.x - 80);
    PlaceBelowTop(message, fromTop, {width, std::max(kLineHeight, message.Preferred(width).y + kAround)});
    // The log line keeps its place below the others even over a window. As StandsAt is never
    // called for it, OnLate leaves it alone too.
    if (fromTop != kLogTop) StandsAt(message, fromTop);
    SetAsLastSibling();
}

UIToastErrorMassage::UIToastErrorMassage() : MessageLine(ui::look::kErrorToast, kToastTop) {}
UIToastErrorLog::UIToastErrorLog() : MessageLine(ui::look::kErrorToast, kLogTop) {}
UIBroadCastMessage::UIBroadCastMessage() : MessageLine(ui::look::kBroadCast, kBroadCastTop) {}

void UIBroadCastMessage::AwakeInit() {
    MessageLine::AwakeInit();
    // Has to follow the base call, which sets it to true.
    isDefaultOpenPanel = false;
}

// ---- the banner

constexpr float kScrollSpeed = 80, kScrollStart = 1, kScrollEnd = 1;

void UISystemMessagePanel::AwakeInit() {
    MessageView::AwakeInit();
    ui::PlaySound(50004);
    PlaceBelowTop(banner, kBannerTop, {760, kBannerHeight});
    StandsAt(banner, kBannerTop);
    banner.SetLook(ui::look::kBanner);
    titleText.SetLook(ui::look::kBannerTitle);
    subTextMask.Place({40, 52, 680, 28});
    subTextMask.SetClips(true);
    subText.SetLook(ui::look::kBannerText);
}

void UISystemMessagePanel::Init(std::string_view text) {
    // A scroll left over from an earlier text would go on moving the new one.
    StopRoutine("Scroll");
    titleText.Set(text);
    titleText.Place({20, 0, 720, kBannerHeight});
    subTextMask.SetActive(false);
}

void UISystemMessagePanel::Init(std::string_view title, std::string_view sub) {
    // Stops the old scroll and resets the layout for one line; what follows makes room for the
    // second.
    Init(title);
    titleText.Place({20, 10, 720, 40});
    subTextMask.SetActive(true);
    subText.Set(sub);
    float width = subText.PreferredWidth() + 2, window = subTextMask.Size().x;
    // A text that fits is centred: 600 in 680 starts at 40. A wider one starts at 0 and scrolls by
    // what sticks out.
    subText.Place({std::max(0.f, (window - width) / 2), 0, width, 28});
    if (width > window) Run(Scroll(width - window), "Scroll");
}

float UISystemMessagePanel::GetScrollLifeTime() const {
    // Must measure the same width as Init, with its 2 units extra, or the time wouldn't match the
    // distance scrolled.
    float rest = subText.PreferredWidth() + 2 - subTextMask.Size().x;
    return subTextMask.IsSwitchedOn() && rest > 0 ? rest / kScrollSpeed + kScrollStart + kScrollEnd : 0;
}

Routine UISystemMessagePanel::Scroll(float distance) {
    co_await Seconds(kScrollStart);
    ui::Rect place = subText.InParent();
    for (float moved = 0; moved < distance;) {
        co_await platform::NextFrame();
        moved = std::min(distance, moved + kScrollSpeed * float(platform::Clock::Delta()));
        // Placed from where it started, not from the last step, so the capped distance ends
        // exactly at the text's end.
        subText.Place(place.Moved(-moved, 0));
    }
}

// ---- waiting

void UIIndicatorPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isDefaultOpenPanel = isMutePrevButton = isLateInitializingClose = true;
    cover.SetLook(ui::look::kClearDim);
    wheel.SetLook(ui::look::kWheel);
    PlaceBelowTop(wheel, 0, {64, 64});
    // Replaces the top anchor and pivot just set; only the size and the zero position remain from
    // that call.
    wheel.SetAnchors({0.5f, 0.5f});
    wheel.SetPivot({0.5f, 0.5f});

    longWait.SetAnchors({0.5f, 0.5f});
    longWait.SetPivot({0.5f, 1});
    // The wheel reaches 32 below the middle, which leaves 24 between it and this box.
    longWait.SetPosition({0, -56});
    longWait.SetLook(ui::look::kDialogFrame);
    longWait.SetLayout({.flow = ui::Flow::Column,
                        .spacing = 18,
                        .padding = {32, 26, 32, 26},
                        .across = ui::Align::Centre,
                        .fitWidth = true,
                        .fitHeight = true});
    sentenceText.SetLook(ui::look::kMessage);
    sentenceText.SetWish({.width = 400});
    leaveBtn.SetLook(ui::look::kBlue);
    leaveBtn.SetWish({.width = 240, .height = 46});
    TakeBackWayOut();
}

Routine UIIndicatorPanel::LateInit(float EnableImgTime, float lifeTime) {
    if (lifeTime <= 0) lifeTime = 60;
    wheel.SetActive(EnableImgTime <= 0);
    if (EnableImgTime > 0) co_await Seconds(EnableImgTime);
    wheel.SetActive(true);
    // Both times count from the opening: with 0.5 and 10 the wheel appears after 0.5 and 9.5 more
    // seconds follow.
    co_await Seconds(lifeTime - EnableImgTime);
    // An offered way out keeps the panel open past its time, until the button or TakeBackWayOut
    // hides it.
    co_await platform::Until([this] { return !longWait.IsSwitchedOn(); });
    Close();
}

void UIIndicatorPanel::OfferWayOut(std::string_view sentence, std::string_view wayOut, platform::Bound<void()> leave) {
    sentenceText.Set(sentence);
    leaveBtn.Set(wayOut);
    leaveBtn.OnClick(ui::Sound::Close, [this, leave = std::move(leave)] {
        // Hidden before leave runs, so LateInit is no longer held back by it.
        TakeBackWayOut();
        leave();
    });
    longWait.SetActive(true);
}

void UIIndicatorPanel::OnLate() {
    UIBasePanel::OnLate();
    SetAsLastSibling();  // above all that opens after it
    // Twelve steps of 30 degrees, one turn a second: at 0.25 seconds it is step 3, or -90 degrees.
    wheel.SetRotation(float(-int(platform::Clock::Time() * 12) % 12 * 30));
}
