/*
 * Fills and opens the small card with the main player's alignment. Open reads the stored points
 * and the UpdateTendency event brings later ones; both pass through Init, which finds the table
 * row for the points and draws gauge, icon, texts and colour from it. The close button and the
 * callback given to CountAsUnfolded both just hide the card.
 */
#include "hud/character/UICharTendencySlot.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/TendencyTable.h"
#include "hud/character/TendencyText.h"
#include "hud/menu/HudPopups.h"
#include "hud/panel/OpensPanel.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"

class UITendencyInfoPanel;

namespace {

const ui::LayoutFile layout{"UICharTendencySlot", R"(
    size          330x128  card
    top-left      14,14   tendencyIcon@34
    top-left      58,10   tendencyGradeText
    top-left      58,32   tendencyPointText
    top-left      14,60   tendencyGaugeBar 302x8
    top-left      14,76   statText 302x20
    bottom-right  14,8    detailBtn~button.small
    top-right     6,6     outCloseBtn@24
)"};

}  // namespace

void UICharTendencySlot::Wire() {
    OpensPanel<UITendencyInfoPanel>(detailBtn, ui::Sound::Press);
    outCloseBtn.OnClick(ui::Sound::Close, [this] { SetActive(false); });
    Listen(events::UpdateTendency, [this](int32_t points) { Init(points); });
}

void UICharTendencySlot::Open() {
    // Filled before it is shown, so that the card appears with the present values.
    Init(NetData::GetCharInfo().Tendency);
    SetActive(true);
    CountAsUnfolded(*this, {Life(), [this] { SetActive(false); }});
    ReddotMgr::AllRemoveReddotContentsValue(eReddotContentsType::Tendency);
}

void UICharTendencySlot::Init(int32_t points) {
    const TendencyTable* row = GameCoreGroupLowData::GetTendencyByCurTendencyPoint(points);
    // Points without a row leave the card as it was.
    if (!row) return;
    // The worse the name, the fuller the gauge of the chaotic.
    const bool isChaotic = row->TendencyType == uint8_t(TendencyType::CHAOTIC);
    // The ends are swapped for the chaotic: in a row from -300 to -100 the start is -100, so -250
    // gives -150 / -200 = 0.75. In another row from 100 to 300, 250 gives 150 / 200, also 0.75.
    const int32_t start = isChaotic ? row->MaxTendencyPoint : row->MinTendencyPoint;
    const int32_t end = isChaotic ? row->MinTendencyPoint : row->MaxTendencyPoint;
    // A row whose ends are equal would divide by zero; it counts as full.
    tendencyGaugeBar.Set(start == end ? 1.f : float(points - start) / float(end - start));
    tendencyIcon.SetSprite(ResourcesLoader::GetTendencyIconByCurTendencyPoint(points));
    tendencyGradeText.Set(std::string(GameCoreGroupLowData::GetLocaleByTid(row->TendencyName)) + " " +
                          GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0222", row->TendancyGrade));
    tendencyGradeText.SetColor(ColourOfTendency(row->TendencyType));
    tendencyPointText.Set(platform::Format("{0:N0}", points));
    statText.Set(TendencyStats(*row, ", "));
}
