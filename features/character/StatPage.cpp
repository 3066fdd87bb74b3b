/*
 * Lets the player put free points on four base stats, or lists the character's stats in detail on
 * the second page. Pending points live in the shared NetData::tempStatArray, not in the page: plus
 * and minus change that array, and Refresh draws from it again. Applying sends a copy of the
 * array. The answer handlers at file scope book the result into NetData, while the request's own
 * callback drops the pending points on success. Stats are indexed 0 to 3 here, but the enum, the
 * name texts and the badge keys count from 1.
 */
#include "features/character/StatPage.h"

#include <algorithm>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Growth.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterStatOrderTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/ConfigTable.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eActorTotalStat;
using enum eEventType;

// Two caption and value pairs to a row: a 142 wide caption, a gap of 2, a 56 wide value, and the
// second pair from 214 on. Four rows of 24 make the height of 96. The names must match those given
// to the texts in StatSources.
static const ui::LayoutFile sources{"StatSources", R"(
    size 0x96
    top-left 0,0 basicText 142x24
    top-left 144,0 basicInfoValue 56x24
    top-left 214,0 divisionText 142x24
    top-left 358,0 divisionInfoValue 56x24
    top-left 0,24 equipText 142x24
    top-left 144,24 equipInfoValue 56x24
    top-left 214,24 runeText 142x24
    top-left 358,24 runeInfoValue 56x24
    top-left 0,48 collectionText 142x24
    top-left 144,48 collectionInfoValue 56x24
    top-left 214,48 polymorphText 142x24
    top-left 358,48 polymorphInfoValue 56x24
    top-left 0,72 petText 142x24
    top-left 144,72 petInfoValue 56x24
    top-left 214,72 buffText 142x24
    top-left 358,72 buffInfoValue 56x24
)"};

// Index 0 to 3 becomes enum value 1 to 4.
static eActorTotalStat TypeOf(int stat) { return eActorTotalStat(stat + 1); }
// May be null, so callers test the row before they read it.
static const CharacterTable* ClassRow() { return GetCharacterByTid(NetData::GetCharInfoCharacterTid()); }

StatPage::StatPage(Node* parent, const char* name) : View(parent, name) {
    pages.SetKeys({"CommonUI_1918", "CommonUI_1915"}, [this](int to) { SelectPage(to); });
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Character_Help_001"), GetLocaleByTid("Character_Help_002"));
    });
    resetButton.OnClick(ui::Sound::Press, [this] { ResetStatSetting(); });
    // Dropping the pending points doesn't redraw the page, hence the Refresh after it.
    cancleButton.OnClick(ui::Sound::Press, [this] {
        CancleStatSetting();
        Refresh();
    });
    decideButton.OnClick(ui::Sound::Press, [this] { SendAddStats(); });
}

void StatPage::SelectPage(int to) {
    page = to;
    Refresh();
}

// Redraws the whole page from NetData, whichever of the two pages shows. Callers change the data
// or the page number first and then come here.
void StatPage::Refresh() {
    // Pending points count as gone already: with 10 free and 3 pending it shows 7. The subtraction
    // is done in 64 bits, signed.
    haveStatNumText.Set(std::to_string(int64_t(NetData::GetCharInfoStatPoint()) - NetData::GetTempStatCount()));
    // Silent, because a selection that reported back would run SelectPage and so this method
    // again.
    pages.SelectSilent(page);
    statSetScroll.SetActive(page == 0);
    for (ui::Node* part : {(ui::Node*)&mainSubjectText, (ui::Node*)&statDetailScroll, (ui::Node*)&subSubjectText,
                           (ui::Node*)&subStatDetailScroll})
        part->SetActive(page == 1);
    page ? ShowDetails() : ShowPoints();
    ShowSources();
    ShowButtons();
}

// Below the four: what the chosen one is made of, else what fights brought.
void StatPage::ShowSources() {
    // The breakdown and the three point totals take turns: on page 0 exactly one of them is
    // active, on page 1 neither.
    const bool isChosen = page == 0 && source >= 0;
    getStatInfo.SetActive(isChosen);
    if (isChosen) getStatInfo.Show(source);
    const uint32_t hunt = NetData::GetCharInfoHunterPoint(), war = NetData::GetCharInfoWarPoint();
    for (const auto& [caption, text, value] :
         {std::tuple(&huntPointText, &huntPoint, hunt), std::tuple(&warPointText, &warPoint, war),
          std::tuple(&totalPointText, &totalPoint, hunt + war)}) {
        caption->SetActive(page == 0 && !isChosen);
        text->SetActive(page == 0 && !isChosen);
        text->Set(platform::Format("{0:N0}", value));
    }
}

// Takes an index from 0 to 3. StatPage calls it only with a chosen stat, as -1 would index outside
// both arrays.
void StatSources::Show(int stat) {
    const CharacterTable* row = ClassRow();
    // Without a class row the base share shows as 0. The order STR, DEX, INT, CON is the one that
    // the index stands for.
    const std::array<int, 4> ofClass =
        row ? std::array<int, 4>{row->STR, row->DEX, row->INT, row->CON} : std::array<int, 4>{};
    const int32_t spent = NetData::GetSpentStatPoints()[size_t(stat)];
    basicInfo.Set(std::to_string(ofClass[size_t(stat)]));
    divisionInfo.Set(spent ? std::to_string(spent) : "-");
    for (ui::Text* unknown : {&equipInfo, &runeInfo, &collectionInfo, &polymorphInfo, &petInfo, &buffInfo})
        unknown->Set("-");
}

// ---- the four

void UICharacterStatInfoSlot::Init(int statType, int64_t value, int64_t maxValue) {
    // Counts from 1, unlike the page's index. A type outside 1 to 4 gets an empty name but still
    // its value and bar.
    const bool isBase = statType >= 1 && statType <= 4;
    statTypeText.Set(isBase ? GetLocaleByTid("StatName_" + std::to_string(statType)) : std::string_view());
    statValueText.SetText(platform::Format("{0:N0}", value));
    sliderImg.Set(double(value), double(maxValue));
}

// The lowest step that all of them fit below, or the highest there is.
static int32_t ScaleOf(int32_t highest) {
    // Relies on the steps rising, since the first that is high enough wins. With steps 100, 200
    // and 500, a highest of 120 gives 200 and one of 700 gives 500. With no steps at all the
    // highest itself is the scale, so its bar is full.
    const ConfigTable* steps = GetConfigByTid(config::StatBarScales);
    int32_t most = 0;
    if (steps)
        for (const int32_t step : steps->ConfigValue_1) {
            if (step >= highest) return step;
            most = std::max(most, step);
        }
    return most ? most : highest;
}

// Tries the spending on a copy with one more point in this stat, so asking changes nothing. While
// a request is under way the answer is no, which keeps the pending points as they were sent.
bool StatPage::MayAdd(int stat) const {
    const CharacterTable* row = ClassRow();
    if (!row || asking) return false;
    BaseStats::Points more = *NetData::tempStatArray;
    ++more[size_t(stat)];
    return BaseStats::MaySpend(*row, NetData::GetSpentStatPoints(), more, NetData::GetCharInfoStatPoint());
}

// What its points do; what pending ones add stands out.
static std::string EffectsOf(uint32_t classType, int stat, int32_t now, int32_t then) {
    // Both lists are read at the same position below, so the two calls must give the same effects
    // in the same order.
    const auto before = BaseStats::EffectsOf(classType, stat, now), after = BaseStats::EffectsOf(classType, stat, then);
    const auto lines = GetCharacterStatOrderList();
    std::string effects;
    for (size_t each = 0; each < after.size(); ++each) {
        const auto line = std::ranges::find(lines, after[each].stat, [](const auto* row) { return row->OutputStat; });
        // An effect without a row in the order table has no caption or format, and is left out.
        if (line == lines.end()) continue;
        const std::string value = ItemHelper::GetCharacterStatOrderTypeLocale((*line)->TID, after[each].value);
        effects += platform::Format("{0}{1} {2}", effects.empty() ? "" : ", ", GetLocaleByTid((*line)->StatLocale),
                                    after[each].value > before[each].value ? FontColor::Coloured(value, 2) : value);
    }
    return effects;
}

// Fills the four slots with the stats as they would be after applying.
void StatPage::ShowPoints() {
    const CharacterTable* row = ClassRow();
    if (!row) return statSetScroll.ClearCells();
    int32_t highest = 0;
    // Pending points are included, and the four bars share one scale, so their lengths can be
    // compared and a raise may rescale them together.
    for (int stat = 0; stat < 4; ++stat) highest = std::max(highest, NetData::GetBaseStatPlusTempStat(TypeOf(stat)));
    statSetScroll.SetScrollItems(
        4,
        [this, type = row->ClassType, scale = ScaleOf(highest)](int stat, UIStatSetSlot& slot) {
            // The first value is the current one, the second has the pending points in it. A
            // difference colours the number and gives minus something to take back.
            const int32_t now = NetData::GetCharacterStatType(TypeOf(stat)),
                          then = NetData::GetBaseStatPlusTempStat(TypeOf(stat));
            slot.Init(stat + 1, then, scale);
            slot.statValueText.OnColorChanger(then > now ? 2 : 0);
            slot.effectsText.Set(EffectsOf(type, stat, now, then));
            slot.plusBtn.SetInteractable(MayAdd(stat));
            slot.minusBtn.SetInteractable(then > now && !asking);
            slot.plusBtn.OnClick(ui::Sound::Down, [this, stat] { Change(stat, 1); });
            slot.minusBtn.OnClick(ui::Sound::Up, [this, stat] { Change(stat, -1); });
            slot.selectEffect.SetActive(stat == source);
            slot.statBtn.OnClick(ui::Sound::Select, [this, stat] {
                // A click on the chosen stat lets go of it, which brings the point totals back in
                // place of its breakdown.
                source = source == stat ? -1 : stat;
                Refresh();
            });
            // The key is the stat counted from 1, the same number that the canSpend rule below
            // puts in its values.
            UIMgr::CreateReddotObject(&slot.plusBtn, {eReddotContentsType::CharacterInfoStat}, {uint64_t(stat) + 1});
        },
        false);
}

// Doesn't check the limits itself. It depends on ShowPoints having disabled plus where MayAdd
// refuses and minus where nothing is pending, so the Refresh after each change is what keeps the
// next click valid.
void StatPage::Change(int stat, int by) {
    NetData::ChangeTempStat(stat, by);
    EventListner::TriggerEvent(events::CharacterStatUpdateByReddot, uint64_t(stat));
    Refresh();
}

// Leaves the redraw to the caller. The panel also calls this when it shows another page and when
// it is disabled.
void StatPage::CancleStatSetting() {
    NetData::ClearTempStatArray();
    EventListner::TriggerEvent(events::CharacterStatUpdateByReddot, uint64_t(0));
}

void StatPage::ShowButtons() {
    // While a request runs, neither undo nor apply can be pressed, so the pending array isn't
    // emptied or sent twice under it.
    const bool hasPending = NetData::GetTempStatCount() > 0 && !asking;
    for (ui::Button* button : {&resetButton, &cancleButton, &decideButton}) button->SetActive(page == 0);
    resetButton.SetInteractable(NetData::GetCharInfoTotalBaseStatPoints() > 0 && !asking);
    cancleButton.SetInteractable(hasPending);
    decideButton.SetInteractable(hasPending);
}

// The answer doesn't tell them, and may come twice, or when the window is closed.
static BaseStats::Points sentPoints{};
// Taking the points out leaves zeros behind. After sending {2, 0, 1, 0} the first answer books
// these, and a repeated one books {0, 0, 0, 0}. Being static, the handler doesn't need a StatPage.
static RecvHandler::On<projectvosk_messages::ResAddStat> added{
    [](projectvosk_messages::ResAddStat&) { NetData::SpendStatPoints(std::exchange(sentPoints, {})); }};
// The server's number of free points replaces the local one, rather than being added to it.
static RecvHandler::On<projectvosk_messages::ResInitialStat> takenBack{
    [](projectvosk_messages::ResInitialStat& answer) {
        NetData::SetCharInfoStatPoint(answer.StatPoint);
        NetData::ResetTotalBaseStats();
    }};

// Nothing pending means no request. If the reply is a failure the pending points stay, and the
// player can apply them again or undo them.
void StatPage::SendAddStats() {
    if (NetData::GetTempStatCount() <= 0) return;
    asking.Run(
        [] {
            // Copied before sending, because a successful reply clears the pending array, and the
            // ResAddStat handler must still find the points whichever of the two runs first.
            sentPoints = *NetData::tempStatArray;
            return MClient::ReqSetAddStat(sentPoints[0], sentPoints[1], sentPoints[2], sentPoints[3]);
        },
        [this](const auto& reply) {
            if (reply) CancleStatSetting();
        });
}

// Asks for confirmation before the request goes out. Only a successful reply drops the pending
// points and shows the toast; after a failure they remain.
void StatPage::ResetStatSetting() {
    const auto done = [this](const auto& reply) {
        if (!reply) return;
        CancleStatSetting();
        UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid("CommonUI_1313"), eMsgPriority::LastIndex, 3);
    };
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1312"), PopUpBtnStyle::YESNO,
                      {Life(), [this, done] { asking.Run([] { return MClient::ReqInitialStat(); }, done); }});
}

// ---- all of them

void StatPage::ShowDetails() {
    constexpr uint32_t kMain = 1, kSub = 2;
    // While the flag is set, lines already shown keep their old values. An empty list is filled
    // all the same, so the page doesn't open blank.
    if (NetClientData::NotShowCombatPowerNoti && statDetailScroll.Count()) return;
    ShowGroup(kMain, mainSubjectText, statDetailScroll);
    ShowGroup(kSub, subSubjectText, subStatDetailScroll);
}

// Those that matter most for the weapon in hand stand first.
void StatPage::ShowGroup(uint32_t group, ui::Text& heading, RondoRect<StatLine>& list) {
    const auto rows = GetCharacterStatOrderByOuputStatGroup(group);
    std::vector<const CharacterStatOrderTable*> lines(rows.begin(), rows.end());
    heading.SetActive(page == 1 && !lines.empty());
    if (!lines.empty()) heading.Set(GetLocaleByTid(lines.front()->OutputStatGroupName));
    // A lower number in the weapon's column comes first, and kinds other than 2 and 3 sort by
    // Melee. The sort is stable, so rows with equal numbers keep the order of the lookup.
    std::ranges::stable_sort(lines, {}, [kind = ItemHelper::GetCurrentAttackKind()](const auto* row) {
        return kind == 2 ? row->Ranged : kind == 3 ? row->Magic : row->Melee;
    });
    // Taken before the call, since the lambda moves the vector away and the order in which
    // arguments are evaluated isn't fixed.
    const int count = int(lines.size());
    list.SetScrollItems(
        count,
        [lines = std::move(lines)](int at, StatLine& line) {
            const CharacterStatOrderTable& row = *lines[size_t(at)];
            line.nameText.Set(GetLocaleByTid(row.StatLocale));
            line.valueText.Set(ItemHelper::GetCharacterStatOrderTypeLocale(
                row.TID, NetData::GetCharacterStatType(eActorTotalStat(row.OutputStat))));
        },
        false);
}

// ---- its badge

static ReddotMgr::Rule canSpend{
    eReddotContentsType::CharacterInfoStat, {LevelUp, CharacterStatUpdate}, [] {
        // Names the stats that could still take a point. None do without a class row or when the
        // pending points use up the free ones: 5 free and 5 pending leave 0. A stat with room for
        // 10, 7 spent and 3 pending is full and left out too.
        ReddotMgr::Values values;
        const CharacterTable* row = ClassRow();
        const int64_t left = int64_t(NetData::GetCharInfoStatPoint()) - NetData::GetTempStatCount();
        if (!row || left <= 0) return values;
        const BaseStats::Points room = BaseStats::RoomOf(*row), spent = NetData::GetSpentStatPoints();
        for (size_t stat = 0; stat < room.size(); ++stat)
            if (spent[stat] + (*NetData::tempStatArray)[stat] < room[stat]) values.main.push_back(stat + 1);
        return values;
    }};
