// A new level: what it brings, and what became of the stats, line by line.
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "ui/doors/Levelup.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

// One layout for the panel, one for each nested group and one for a stat line. The card's width of
// 460 appears again in StandBeside, so both must change together.
const ui::LayoutFile layouts[] = {{"UILevelUpPanel", R"(
    top       0,96    card
    top       0,8     line~toast 200x44
    top       0,8     shortText~toast.text 200x44
)"},
                                  {"UILevelUpPanel.card", R"(
    size      460x0   frame.dialog
    fill      34,26   column 8  levelText~text.card points traits emptyStatText~text.message ClassUpText~text.message statList~none
)"},
                                  {"UILevelUpPanel.points", R"(
    size      0x26
    left      0,0     pointDivisionLocaleText~text.caption
    right     0,0     pointDivisionValueText~text.value
)"},
                                  {"UILevelUpPanel.traits", R"(
    size      0x26
    left      0,0     characteristicLocaleText~text.caption
    right     0,0     characteristicValueText~text.value
)"},
                                  {"UILevelUpStatSlot", R"(
    size      0x26
    left      0,0     statName~text.line 170x24
    right     150,0   beforStatName~text.muted
    right     76,0    afterStatName~text.value
    right     0,0     addStatName~text.value
)"}};

struct UILevelUpStatSlot : ui::View {
    void SetData(const LevelUpStateSlotData& data) {
        // The stat's number written as text is the key of its name: stat 12 is looked up as "12".
        statName.Set(GetLocaleByTid(Format("{0}", int32_t(data.statType))));
        beforStatName.Set(Format("{0:N0}", data.beforStat));
        afterStatName.Set(Format("{0:N0}", data.afterStat));
        // From 120 to 125 gives "(+5)" in the good colour; an unchanged value gives "(+0)" in the
        // muted one.
        addStatName.Set(Format("(+{0:N0})", data.afterStat - data.beforStat));
        addStatName.SetColor(data.afterStat > data.beforStat ? ui::colour::kGood : ui::colour::kMute);
    }
    ui::Text statName{this, "statName"}, beforStatName{this, "beforStatName"}, afterStatName{this, "afterStatName"},
        addStatName{this, "addStatName"};
};

}  // namespace

// Shows the new level for three seconds, as a card with points and stat lines or, where there is
// no room, as a short line. LateInit sets the texts from its data, but the stat lines come from
// levelUpStats, which lives outside the panel and may be filled later; the event then starts the
// lines anew.
class UILevelUpPanel : public UIBasePanel {
public:
    UILevelUpPanel() : UIBasePanel({.form = Form::Hud}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        SetPointerBlocked(true);
        Listen(events::LevelUpStats, [this] { ShowStats(); });
    }

    void LateInit(LevelUpPanelData data) {
        constexpr double kShown = 3;
        ui::PlaySound(50002);
        // A second level may come while the first is still shown; its three seconds start afresh,
        // or the old timer would close the panel too soon.
        StopRoutine("Close");
        After(kShown, "Close", [this] { Close(); });
        StandBeside();
        shortText.Set(GetLocaleFormatByTid("CommonUI_0013", data.newLevel));
        const auto isReached = [&](uint32_t level) {
            // Both sides are widened to 64 bits, so signed and unsigned levels compare correctly.
            // From 9 to 12 the levels 10, 11 and 12 count as reached, 9 doesn't.
            return int64_t(level) > data.levelBefore && int64_t(level) <= data.newLevel;
        };
        uint32_t traitPoints = 0;
        // Several levels can be gained at once, so the points of each are added up: from 9 to 12
        // the rows 10, 11 and 12. A level without a row adds nothing, and a restore skips the
        // loop.
        for (int32_t level = data.levelBefore + 1; level <= data.newLevel && !data.isRestore; ++level)
            if (const LevelTable* row = GetLevelByLevel(uint32_t(level))) traitPoints += row->GetTraitPoint;
        const int32_t statPoints = data.isRestore ? 0 : data.divisionStatPoint;
        levelText.Set(GetLocaleFormatByTid("CommonUI_0013", data.newLevel));
        points.SetActive(statPoints > 0);
        pointDivisionValueText.Set(Format("+{0:N0}", statPoints));
        traits.SetActive(traitPoints);
        characteristicValueText.Set(Format("+{0:N0}", traitPoints));
        // Stands in when both rows of points are hidden, as they are after a restore.
        emptyStatText.SetActive(statPoints <= 0 && !traitPoints);
        ClassUpText.SetActive(isReached(UIQuestHelper::GetClassUpPossibleLevel()));
        if (data.isRestore) levelUpStats->clear();  // those of a level that nobody saw
        // Follows the clearing above, since the routine takes its own copy of the stats when it
        // runs.
        ShowStats();
    }

    void OnLate() override {
        UIBasePanel::OnLate();
        StandBeside();  // windows open meanwhile
    }

    void OnPanelDisable() override {
        // Otherwise the next level would begin with the lines of this one.
        levelUpStats->clear();
        UIBasePanel::OnPanelDisable();
    }

private:
    // Over a window or a lesson only a line, in the strip of its title.
    void StandBeside() {
        // During a tutorial there is no room by decision, otherwise the windows decide. With room
        // the card shows at that position; without it the panel goes to 0 and shows the line and
        // the short text.
        const auto room = ports::IsTutorialActive() ? std::nullopt : RoomBesideWindows(460);
        SetPosition({room.value_or(0), 0});
        card.SetActive(room.has_value());
        line.SetActive(!room);
        shortText.SetActive(!room);
    }
    void ShowStats() {
        // An earlier run would go on filling the same list with its own stats.
        StopRoutine("Stats");
        Run(ShowEach(), "Stats");
    }
    Routine ShowEach() {
        constexpr double kEach = 0.3;
        // A copy, because levelUpStats can be refilled or cleared during the waits.
        const auto stats = *levelUpStats;
        // The round with count 0 hides the list and waits for no time; each later round fills in
        // one line more. With five stats the first line comes at once and the fifth after about
        // 1.2 seconds, and up to ten fit into the three seconds.
        for (int count = 0; count <= int(stats.size()); ++count) {
            statList.SetActive(count);
            statList.Fill(count, [stats](int at, UILevelUpStatSlot& slot) { slot.SetData(stats[size_t(at)]); });
            co_await platform::Seconds(count ? kEach : 0);
        }
    }

    ui::Effect line{this, "line"};
    // Hangs on the panel rather than the card, so it can show while the card is hidden.
    ui::Text shortText{this, "shortText"};
    // Has to be declared before the members below that take it as their parent, since members are
    // built in the order of declaration. The same holds for points and traits.
    ui::Group card{this, "card"};
    ui::Text levelText{card, "levelText"};
    ui::Group points{card, "points"};
    ui::Text pointDivisionLocaleText{points, "pointDivisionLocaleText", "CommonUI_1749"},
        pointDivisionValueText{points, "pointDivisionValueText"};
    ui::Group traits{card, "traits"};
    ui::Text characteristicLocaleText{traits, "characteristicLocaleText", "MakeItemSubCategory_7006"},
        characteristicValueText{traits, "characteristicValueText"};
    ui::Text emptyStatText{card, "emptyStatText", "CommonUI_1750"}, ClassUpText{card, "ClassUpText", "Quest_008"};
    ui::List<UILevelUpStatSlot> statList{card, "statList"};
};
static PanelFactory<UILevelUpPanel> factory;
