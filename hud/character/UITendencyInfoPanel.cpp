/*
 * Fills a panel with three scrolling lists, one for each type of alignment. AwakeInit shares the
 * table's rows out among the lists once and sorts them; after that each list fills its slots on
 * demand through SetData, which takes colour and stats from the helpers in TendencyText.
 */
#include <algorithm>
#include <vector>

#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/TendencyTable.h"
#include "hud/character/TendencyText.h"
#include "platform/text/Format.h"
#include "ui/panel/PanelFactory.h"

namespace {

struct UITendencyInfoSlot : ui::View {
    ui::Text textGrade{this, "textGrade"}, textStat{this, "textStat"};

    void SetData(const TendencyTable& row) {
        textGrade.SetColor(ColourOfTendency(row.TendencyType));
        // For grade 3 with points from 100 to 300 this gives "3", the localized word, and "(100 ~
        // 300)".
        textGrade.Set(platform::Format("{0}{1} ({2} ~ {3})", row.TendancyGrade,
                                       GameCoreGroupLowData::GetLocaleByTid("CommonUI_0028"), row.MinTendencyPoint,
                                       row.MaxTendencyPoint));
        textStat.Set(TendencyStats(row, "  "));
    }
};

}  // namespace

// Every grade of alignment with what it gives, the highest first.
class UITendencyInfoPanel : public UIBasePanel {
    ui::Text title{this, "title", "CommonUI_1905"};
    ui::Text lawfulText{this, "lawfulText", "TendencyName_1"};
    RondoRect<UITendencyInfoSlot> lawfulList{this, "lawfulList"};
    ui::Text naturalText{this, "naturalText", "TendencyName_2"};
    RondoRect<UITendencyInfoSlot> naturalList{this, "naturalList"};
    ui::Text chaoticText{this, "chaoticText", "TendencyName_3"};
    RondoRect<UITendencyInfoSlot> chaoticList{this, "chaoticList"};
    ui::Button closeBtn{this, "closeBtn"};

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // The index is the TendencyType of the rows, in the same order as the colours in
        // ColourOfTendency. Rows of a type above 2 appear in no list.
        RondoRect<UITendencyInfoSlot>* lists[] = {&lawfulList, &naturalList, &chaoticList};
        for (uint8_t type = 0; type < std::size(lists); ++type) {
            std::vector<const TendencyTable*> rows;
            for (const TendencyTable* row : GameCoreGroupLowData::GetTendencyList())
                if (row->TendencyType == type) rows.push_back(row);
            // Sorted by the upper end, descending: among the chaotic, a range that ends at -100
            // stands before one that ends at -300.
            std::ranges::sort(rows, std::greater(), &TendencyTable::MaxTendencyPoint);
            // Counted before the call, because the order in which arguments are evaluated isn't
            // fixed: rows could already have been moved from.
            const int count = int(rows.size());
            // The callback owns its vector, which thus outlives the loop, but the vector holds
            // bare pointers: the table's rows have to live as long as the list.
            lists[type]->SetScrollItems(
                count, [rows = std::move(rows)](int at, UITendencyInfoSlot& slot) { slot.SetData(*rows[size_t(at)]); });
        }
    }
};
static PanelFactory<UITendencyInfoPanel> factory;
