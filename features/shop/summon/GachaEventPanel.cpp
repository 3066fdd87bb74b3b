/*
 * Draws the stages of a summon: the film, the stone buttons, the cards and the closing row.
 * SummonShow runs the show, and presses here are handed to the one that is running. Each stage
 * switches on the nodes it needs; Clear switches them all off, and ShowCards begins with it.
 * ShowEnd then brings the closing buttons and lets the player go back, and Offer adds the button
 * for another try.
 */
#include "features/shop/summon/GachaEventPanel.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "features/shop/summon/SkipMode.h"
#include "features/shop/summon/SummonShow.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "platform/draw/Canvas.h"
#include "platform/text/Format.h"
#include "platform/ui/Motion.h"
#include "platform/ui/Screen.h"
#include "startup/sound/SoundMgr.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/theme/Looks.h"
#include "ui/video/VideoPanel.h"

using namespace GameCoreGroupLowData;

static PanelFactory<GachaEventPanel> factory;

static const ui::LayoutFile layouts[] = {{"GachaEventPanel", R"(
    fill         0,0     touch~dim.clear
    fill         0,0     cards
    topright     24,16   topGoods 420x34
    bottom       0,104   hintText~toast.text 520x30
    top          0,54    noticeLine~none 640x40
    bottom       0,142   errorLine~none 640x40
    bottom       0,36    row 14  openAllBtn~button.blue 220x52  retryBtn~button.gold 320x52  closeBtn~button.blue 180x52
    bottomleft   24,44   skipToggle~check 240x32
    fill         0,0     film~curtain
    bottomright  24,36   skipBtn~button.small 130x44
)"},
                                         {"GachaEventPanel.topGoods", R"(
    right        0,0     row 12  diaText~hud.amount 130x32 avatarTicketText~hud.amount 110x32 servantTicketText~hud.amount 110x32
)"}};

constexpr float kCardWidth = 120, kCardHeight = 180;

SummonCard::SummonCard(Node* parent, const char* name) : View(parent, name) {
    SetAnchors({0.5f, 0.5f});
    SetSizeDelta({kCardWidth, kCardHeight});
    glow.Place({-15, -15, kCardWidth + 30, kCardWidth + 30});
    portrait.Place({8, 8, kCardWidth - 16, kCardWidth - 16});
    nameText.Place({0, kCardWidth, kCardWidth, kCardHeight - kCardWidth});
    nameText.SetLook(ui::look::kCardTitle);
}

void SummonCard::Glow::Paint(platform::Canvas& canvas) const {
    constexpr float kInset = 26, kRound = 8, kSoft = 24;
    // The node is 150 wide, 15 more than the card on each side, which leaves the soft edge room to
    // spread. Inset by 26, the glow starts from a square of 98 behind the portrait. Grades below 3
    // get none.
    const ui::Rect card = ui::Rect{0, 0, LaidSize().x, LaidSize().y}.Inset(kInset);
    if (grade >= 3) canvas.Glow(card, kRound, kSoft, ui::colour::OfGrade(int(grade)));
}

// Fills the card before showing it, then lets it grow from 0.6 to full size within a quarter of a
// second. A creature without a row in its table gets an empty name.
void SummonCard::Turn(const SummonedCreature& creature) {
    portrait.Init({.cardType = creature.isPolymorph ? PortraitCardType::Polymorph : PortraitCardType::Pet,
                   .tid = creature.tid,
                   .starGrade = creature.grade});
    const auto nameOf = [](const auto* row) { return row ? GetLocaleByTid(row->Name) : std::string_view(); };
    nameText.Set(creature.isPolymorph ? nameOf(GetPolymorphInfoByTid(creature.tid))
                                      : nameOf(GetPetInfoByTid(creature.tid)));
    const uint32_t grade = SummonLooks::GradeOf(creature);
    nameText.OnColorChangerByGrade(int(grade));
    glow.grade = grade;
    glow.Repaint();
    SetActive(true);
    SetScale(0.6f);
    ui::ScaleTo(this, {1, 1}, 0.25).With(platform::Ease::OutBack);
    SoundMgr::instance()->PlayAudio(SummonLooks::ShineOf(grade).card, false);
}

void SummonCards::Lay(size_t count) {
    constexpr size_t kInRow = 10;
    constexpr float kGap = 4;
    // Spreads the cards evenly over as few rows of at most ten as will do: 11 cards make 2 rows of
    // 6 and 5, not 10 and 1. The count must not be zero, as it is divided by the rows.
    const size_t rows = (count + kInRow - 1) / kInRow, inRow = (count + rows - 1) / rows;
    constexpr float kBeside = 190;
    const float aside = count == 1 ? kBeside : 0;
    while (Children().size() < count) Add<SummonCard>("card");
    for (size_t at = 0; at < Children().size(); ++at) {
        // The last row may be shorter and is centred by its own length. The inner min keeps the
        // subtraction from wrapping for cards left over from a larger summon, which stay hidden.
        const size_t row = at / inRow, here = std::min(inRow, count - std::min(count, row * inRow));
        const float column = float(at % inRow) - float(here - 1) / 2, line = float(rows - 1) / 2 - float(row);
        (*this)[at].SetActive(false);
        (*this)[at].SetPosition({column * (kCardWidth + kGap) + aside, line * (kCardHeight + kGap)});
    }
    // The dark band behind the cards is for several only: two rows give 2 * 184 + 24 = 392, a
    // single card gives 0 and no band.
    height = count > 1 ? float(rows) * (kCardHeight + kGap) + 24 : 0;
    Repaint();
}

void SummonCards::Paint(platform::Canvas& canvas) const {
    const ui::Vector2 size = LaidSize();
    if (height > 0) canvas.Fill({0, (size.y - height) / 2, size.x, height}, ui::colour::Black(0.62f));
}

// ---- the panel

void GachaEventPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    topGoods.infoBtn.SetActive(false);
    touch.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent& event) {
        // The show takes its touches in pixels of the screen, not in the units of the layout.
        if (SummonShow* show = SummonShow::Running()) show->Touch(GetScreen()->ToPixels(event.position));
    });
    skipBtn.OnClick(ui::Sound::Press, [] { SummonShow::Running()->Skip(); });
    openAllBtn.OnClick(ui::Sound::Press, [this] {
        SummonShow::Running()->OpenAll();
        ShowStoneButtons(false);
    });
    retryBtn.OnClick(ui::Sound::Press, [] { SummonShow::Running()->Again(); });
    skipToggle.OnChange(ui::Sound::Toggle, SummonSkip::Set);
    Clear();
}

// While a show runs, closing is left to it; the panel closes itself only when there is none.
void GachaEventPanel::Close(float delayTime) {
    if (SummonShow* show = SummonShow::Running())
        show->Leave();
    else
        UIBasePanel::Close(delayTime);
}

void GachaEventPanel::Clear() {
    for (ui::Node* each : std::initializer_list<ui::Node*>{&film, &cards, &hintText, &skipToggle, &skipBtn, &openAllBtn,
                                                           &retryBtn, &closeBtn, &topGoods})
        each->SetActive(false);
    film.Stop();
    // Going back stays blocked from here until ShowEnd allows it.
    isBlockPrevBtn = true;
}

bool GachaEventPanel::PlayFilm() {
    film.SetActive(true);
    const std::string url = VideoPanel::GachaVideoUrl();
    VideoPanel::DownloadVideoStaic(url, {this, [this](bool isHere, const std::string& file) {
                                             // The file may arrive after Clear has switched the
                                             // film off, and must not start playing over a later
                                             // stage.
                                             if (isHere && film.IsSwitchedOn()) film.Play(file);
                                         }});
    return film.IsPlaying();  // one that has to be fetched first is for the next time
}

void GachaEventPanel::ShowHint(const char* textKey) {
    hintText.SetActive(true);
    hintText.Set(GetLocaleByTid(textKey));
}

void GachaEventPanel::ShowStoneButtons(bool on, const char* hintKey) {
    openAllBtn.SetActive(on);
    skipToggle.SetActive(on);
    skipToggle.SetOnSilent(SummonSkip::IsOn());
    // Hidden first, so that a hint from before doesn't stay when no new one is given.
    hintText.SetActive(false);
    if (on && hintKey) ShowHint(hintKey);
}

Routine GachaEventPanel::ShowCards(std::vector<SummonedCreature> creatures) {
    Clear();
    cards.Lay(creatures.size());
    cards.SetActive(true);
    co_await platform::Seconds(0.1);
    for (size_t i = 0; i < creatures.size(); ++i) {
        // Turns the cards from both ends towards the middle: five go 0, 4, 1, 3, 2. The pause
        // follows each second card, so they turn in pairs, and eleven are all turned after about
        // half a second.
        const size_t at = i % 2 ? creatures.size() - (i + 1) / 2 : i / 2;
        cards[at].Turn(creatures[i]);
        if (i % 2) co_await platform::Seconds(0.08);
    }
}

void GachaEventPanel::ShowEnd(bool forPolymorphs) {
    topGoods.SetActive(true);
    topGoods.GachaEventGood(forPolymorphs);
    closeBtn.SetActive(true);
    skipToggle.SetActive(true);
    // Read again each time, since the setting lives in SummonSkip and not in the toggle.
    skipToggle.SetOnSilent(SummonSkip::IsOn());
    isBlockPrevBtn = false;
}

// The price is shown even when it can't be paid, but the button then takes no press and the number
// changes colour. Owning exactly the count is enough.
void GachaEventPanel::Offer(uint32_t costItem, uint64_t count) {
    const bool isPayable = NetData::GetStackableItemCount(costItem) >= count;
    retryBtn.SetActive(true);
    retryBtn.SetInteractable(isPayable);
    retryBtn.SetImage(costItem);
    retryBtn.SetCountText(count);
    retryBtn.SetCountTextColor(isPayable ? 0 : 1);
}
