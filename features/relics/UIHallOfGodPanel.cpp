// Prayers and the relics that they brought: a ring of places and a list, which follow each other, and a book of all.
#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Trade.h"
#include "features/relics/RelicPopups.h"
#include "features/relics/RelicRules.h"
#include "features/relics/RelicSlots.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemTexts.h"
#include "rules/items/StatSheet.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

constexpr int kPage = 10;  // places of the ring
constexpr uint32_t kStatRelic = 1;

// The ten places lie on a circle of radius 100 around -148,0, clockwise from the top in steps of
// 36 degrees. Place 1, for example, is 59 to the right and 81 up. Their number has to match kPage.
const ui::LayoutFile ringLayout{"UIHallOfGodPanel.ring", R"(
    size      0x250
    centre    -148,-100  places:0-0 @48
    centre    -89,-81  places:1-1 @48
    centre    -53,-31  places:2-2 @48
    centre    -53,31  places:3-3 @48
    centre    -89,81  places:4-4 @48
    centre    -148,100  places:5-5 @48
    centre    -207,81  places:6-6 @48
    centre    -243,31  places:7-7 @48
    centre    -243,-31  places:8-8 @48
    centre    -207,-81  places:9-9 @48
    topleft   0,0      helpBtn@34
    centre    -148,-42   origin@44
    centre    -148,-6    levelText~text.name
    centre    -148,26    row 6  previousBtn@30 pageText~text.value nextBtn@30
    topright  0,0      combatPower~none 292x38
    topright  0,48     statTitle~heading 292x28
    topright  0,80     statScroll~none 292x166
)"};

const ui::LayoutFile skillLayout{"RelicSkillRow", R"(
    size      0x46
    topleft   0,0      nameText~text.value 530x22
    topleft   0,21     descText~text.caption 530x22
)"};
struct RelicSkillRow : ui::View {
    ui::Text nameText{this, "nameText"}, descText{this, "descText"};
};

// The groups of the book with the grade of the first relic that is owned; those first.
std::vector<std::pair<uint32_t, uint32_t>> Book() {
    std::vector<std::pair<uint32_t, uint32_t>> groups;
    for (const auto& relics : GetHallOfGodRelicInfoBookGroupDic()) {
        // The first owned row in the table's order gives the grade, even if a later one in the
        // group is higher. The group's number is read from its first row, so a group must not be
        // empty.
        const auto owned =
            std::ranges::find_if(relics, [](const auto* row) { return NetData::HaveRelicInfo(row->TID); });
        groups.emplace_back((*relics.begin())->RelicBookGroup, owned == relics.end() ? 0 : (*owned)->RelicGrade);
    }
    // The negated grade sorts owned groups to the front, as false comes before true, and the group
    // number decides among equals. Groups 3 and 1 unowned and 5 owned come out as 5, 1, 3.
    std::ranges::sort(groups, {}, [](const auto& group) { return std::pair(!group.second, group.first); });
    return groups;
}

}  // namespace

// Three fields decide what is seen: showsBook, selected and page. Handlers change them and then
// call Refresh, which redraws everything from NetData; no relic list is kept between calls. Ring
// and list are cut from the same Relics::InOrder(), so an index means the same relic in both as
// long as the order comes from there.
class UIHallOfGodPanel : public UIBasePanel {
public:
    UIHallOfGodPanel() : UIBasePanel({.form = Form::Full}) {
        prayBtn.SetRole(Role::Primary);
        resetBtn.SetRole(Role::Secondary);
    }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // Reads the item from the group at the time of the press, so it is the one that the last
        // Refresh put there.
        costGroup.Listen(ui::PointerAct::Click,
                         [this](const auto&) { ports::ShowGetItemContentsLinkPanel(costGroup.Data().costItemTid); });
        tabs.SetKeys({"ContentsMenu_146", "CommonUI_0475"}, [this](int to) {
            showsBook = to == 1;
            Refresh();
        });
        // The first tab gathers the dots of prayer and of new relics, so that they can be seen
        // from the book as well.
        UIMgr::CreateReddotObject(&tabs[0],
                                  {eReddotContentsType::HallOfGodPray, eReddotContentsType::HallOfGodRelicInfo});
        UIMgr::CreateReddotObject(&tabs[1], {eReddotContentsType::HallOfGodRelicBook});
        UIMgr::CreateReddotObject(&prayBtn, {eReddotContentsType::HallOfGodPray});
        helpBtn.OnClick(ui::Sound::Press, [] {
            UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("HallOfGod_Help_001"),
                                                             GetLocaleByTid("HallOfGod_Help_002"));
        });
        prayBtn.OnClick(ui::Sound::Press, [this] { Pray(); });
        // The button is only greyed when a reset isn't possible, not switched off, so a press
        // still comes here and is told the reason. Too few relics is said before all of them being
        // locked.
        resetBtn.OnClick(ui::Sound::Press, [] {
            if (!Relics::CanReset()) return UIMgr::Say("CommonUI_1593");
            if (!Relics::HasUnlocked()) return UIMgr::Say("HallOfGod_AllLocked");
            UIMgr::OpenPanel<UIRelicResetPopup>();
        });
        previousBtn.OnClick([this] { Turn(-1); });
        nextBtn.OnClick([this] { Turn(1); });
        for (int at = 0; at < kPage; ++at)
            places[size_t(at)].OnClick([this, at] {
                const auto relics = Relics::InOrder();
                if (const int index = page * kPage + at; index < int(relics.size())) {
                    Choose(relics[size_t(index)]->relicid);
                    relicScroll.ScrollToCell(index);
                }
            });
        // Choose comes first because its Refresh sets the middle without light; the second Init
        // then starts the spreading. The list is scrolled after it has been given the new relic,
        // which is the last one by time.
        Listen(events::RelicAdd, [this](uint32_t relic) {
            Choose(relic);
            origin.Init(GradeOf(relic), true);
            relicScroll.ScrollToCell(NetData::GetHallOfGodPrayLv() - 1);
        });
        // After a reset nothing is chosen. Grade 0 hides the middle icon, and the light is drawn
        // inwards.
        Listen(events::RelicInit, [this] {
            Choose(0);
            origin.Init(0, false, true);
        });
        RefreshOn(events::RelicUpdate, events::ItemUpdate);
    }
    // Brings the panel back to its first tab and page. Relics that a prayer brought and that still
    // wait for a choice are offered at once.
    void LateInit() {
        showsBook = false;
        selected = 0;
        page = 0;
        if (!NetData::GetSelectRelicList().empty()) UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
    }

    void Refresh() override {
        // The callback of the tabs itself calls Refresh, so the tab is set without telling it.
        tabs.SelectSilent(showsBook);
        for (ui::Node* side : {(ui::Node*)&praySide, (ui::Node*)&relicSide, (ui::Node*)&resetBtn, (ui::Node*)&prayBtn})
            side->SetActive(!showsBook);
        bookScroll.SetActive(showsBook);
        if (showsBook) {
            auto groups = Book();
            // Counted before the call, as the vector is moved into the callback within the same
            // argument list and might be empty by the time its size is read.
            const int count = int(groups.size());
            bookScroll.SetScrollItems(
                count,
                [groups = std::move(groups)](int at, UIHallOfGodBookSlot& slot) {
                    slot.Init(groups[size_t(at)].first, groups[size_t(at)].second);
                },
                false);
            // The prayer side is hidden now and is left as it was; going back to its tab calls
            // Refresh again.
            return;
        }
        const auto relics = Relics::InOrder();
        ShowRing(relics);
        ShowRelics(relics);
        ShowTotals(relics);
        uint64_t power = 0;
        for (const auto& relic : relics) power += Relics::PowerOf(relic->relicid);
        combatPower.Init(power, true, true);
        const HallOfGod_InfoTable* level = Relics::Level();
        costGroup.SetActive(level);
        // Without a row there is no price to show, so the prayer button and the lock count keep
        // what they had.
        if (!level) return;
        const uint32_t candle = ConfigNumber(config::PrayerItem);
        costGroup.Init({candle, level->NeedPrayExp, NetData::GetStackableItemCount(candle), true});
        const bool hasRoom = int(relics.size()) < Relics::Places();
        // Too few items don't switch the button off: Pray then leads to where they can be got. A
        // choice still open keeps it usable even when all places are taken, because the press
        // leads back to that choice.
        prayBtn.SetInteractable(!asking && (hasRoom || !NetData::GetSelectRelicList().empty()));
        // A reset leaves locks that a lower level wouldn't allow.
        const uint32_t locked = Relics::LockCount();
        // With 5 locks and a limit of 3 this shows 5/5 rather than 5/3.
        lockCntText.Set(Format("{0}/{1}", locked, std::max(locked, Relics::MostLocks())));
    }

private:
    using List = RecordList<NetData::PrayRelicData>;

    void ShowRing(const List& relics) {
        // 25 places give pages 0 to 2, and 20 give 0 and 1. One is taken off first so that a full
        // last page doesn't bring an empty one after it.
        const int last = std::max(0, (Relics::Places() - 1) / kPage);
        // Turn and Choose set the page without knowing the limit; it is held here, so the page is
        // to be trusted only after a Refresh.
        page = std::clamp(page, 0, last);
        for (int at = 0; at < kPage; ++at) {
            const int index = page * kPage + at;
            const HallOfGod_RelicTable* row =
                index < int(relics.size()) ? GetHallOfGodRelicInfoByTid(relics[size_t(index)]->relicid) : nullptr;
            // A place that the player has but hasn't filled is shown with an empty face; one
            // beyond Places() is hidden.
            places[size_t(at)].SetActive(index < Relics::Places());
            places[size_t(at)].Set(row ? ui::ItemFace{.sprite = std::string(row->RelicGroupIcon),
                                                      .grade = row->RelicGrade,
                                                      .locked = relics[size_t(index)]->is_lock,
                                                      .chosen = row->TID == selected}
                                       : ui::ItemFace{});
        }
        // No flags, so a light that is under way goes on.
        origin.Init(GradeOf(selected));
        levelText.Set(GetLocaleFormatByTid("CommonUI_0013", int(relics.size())));
        pageText.Set(Format("{0}/{1}", page + 1, last + 1));
        previousBtn.SetInteractable(page > 0);
        nextBtn.SetInteractable(page < last);
    }
    // One cell more than there are relics is shown while there is room: 7 relics of 20 places make
    // 8 cells, 20 make 20. The extra one is the place for the next.
    void ShowRelics(const List& relics) {
        const int count = int(relics.size());
        countText.Set(Format("{0}/{1}", count, Relics::Places()));
        relicScroll.SetScrollItems(
            count + (count < Relics::Places()),
            [this, relics](int at, UIHallOfGodListSlot& slot) {
                if (at >= int(relics.size())) return slot.InitLocaleGroup();
                const auto& relic = *relics[size_t(at)];
                slot.Init(relic, relic.relicid == selected, [this](uint32_t pressed) { Choose(pressed); });
            },
            false);
        // The same two conditions as in the button's handler; they have to change together.
        resetBtn.SetGrey(!Relics::CanReset() || !Relics::HasUnlocked());
    }
    // Sorts the relics into two lists by type. Stat relics reach their numbers through the ability
    // options of their skill, while skill relics are listed by name and description. A relic
    // without a table row is left out of both.
    void ShowTotals(const List& relics) {
        std::vector<EquipStatPair> stats;
        std::vector<const Skill_InfoTable*> skills;
        for (const auto& relic : relics) {
            const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic->relicid);
            if (row && row->RelicType == kStatRelic)
                for (const auto* option : SkillTableHelper::GetAbilityOptionTableList(
                         SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(row->RelicSkill)))
                    ItemHelper::AddStat(stats, {option->StatType, option->FixValue.Get(0)});
            if (const Skill_InfoTable* skill = row ? Relics::SkillOf(*row) : nullptr) skills.push_back(skill);
        }
        const std::string_view none = GetLocaleByTid("CommonUI_1793");
        // At least one line is asked for, so an empty list still has a cell to say that there is
        // nothing. The callback has to test for this before it takes an index.
        statScroll.Fill(int(std::max<size_t>(stats.size(), 1)), [stats, none](int at, UINameValuePairSlot& line) {
            if (stats.empty()) return line.SetData(none, {});
            const EquipStatPair& stat = stats[size_t(at)];
            line.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                         "+" + ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        });
        skillScroll.Fill(int(std::max<size_t>(skills.size(), 1)), [skills, none](int at, RelicSkillRow& row) {
            const Skill_InfoTable* skill = skills.empty() ? nullptr : skills[size_t(at)];
            row.nameText.Set(skill ? GetLocaleByTid(skill->SkillName) : none);
            row.descText.Set(skill ? GetLocaleByTid(skill->SkillDes) : std::string_view());
        });
    }
    // Gives 0 for no relic or an unknown one, on which the middle of the ring hides its icon.
    static uint32_t GradeOf(uint32_t relic) {
        const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
        return row ? row->RelicGrade : 0;
    }

    // The ring turns to the page on which it stands.
    void Choose(uint32_t relic) {
        selected = relic;
        const auto relics = Relics::InOrder();
        const auto at = std::ranges::find(relics, relic, [](const auto& each) { return uint32_t(each->relicid); });
        page = at == relics.end() ? 0 : int(at - relics.begin()) / kPage;
        Refresh();
    }
    void Turn(int by) {
        page += by;
        Refresh();
        // Scrolls after Refresh, when the page is within its limits. A page past the relics stops
        // at the empty place: with 7 relics, page 1 scrolls to cell 7 and not to 10.
        relicScroll.ScrollToCell(std::min(NetData::GetHallOfGodPrayLv(), page * kPage));
    }
    void Pray() {
        // An open choice goes before everything else, so no new prayer is asked for while one
        // still waits for its answer.
        if (!NetData::GetSelectRelicList().empty()) {
            UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
            return;
        }
        // CanPray is false without a row too; this keeps that case from opening the item panel.
        if (!Relics::Level()) return;
        if (!Relics::CanPray()) return ports::ShowGetItemContentsLinkPanel(ConfigNumber(config::PrayerItem));
        // The popup opens only on a good reply. While the request runs, asking keeps the button
        // switched off through Refresh.
        asking.Run([] { return MClient::OnReqHallOfGodPray(); },
                   [](const auto& reply) {
                       if (reply) UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
                   });
    }

    ui::Text title{this, "title", "ContentsMenu_146"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs tabs{this, "tabs"};
    // Members are built in the order of declaration, so a section or group has to stand above the
    // parts that name it as their parent.
    ui::Section praySide{this, "praySide", "CommonUI_1594"};
    ui::Group ring{praySide, "ring"};
    ui::Many<ui::Item, kPage> places{ring, "places"};
    UIHallOfGodOrigin origin{ring, "origin"};
    ui::Text levelText{ring, "levelText"}, pageText{ring, "pageText"};
    ui::Button previousBtn{ring, "previousBtn"}, nextBtn{ring, "nextBtn"}, helpBtn{ring, "helpBtn"};
    UICommonCombatPower combatPower{ring, "combatPower"};
    ui::Text statTitle{ring, "statTitle", "HallOfGod_UI_00005"};
    ui::List<UINameValuePairSlot> statScroll{ring, "statScroll"};
    ui::Text skillTitle{praySide, "skillTitle", "HallOfGod_UI_00006"};
    ui::List<RelicSkillRow> skillScroll{praySide, "skillScroll"};
    UISimpleCostGroup costGroup{praySide, "costGroup"};
    ui::Section relicSide{this, "relicSide", "HallOfGod_UI_00007"};
    ui::Text countTitle{relicSide, "countTitle", "CommonUI_1591"}, countText{relicSide, "countText"};
    ui::Text lockCntTitle{relicSide, "lockCntTitle", "CommonUI_1595"}, lockCntText{relicSide, "lockCntText"};
    RondoRect<UIHallOfGodListSlot> relicScroll{relicSide, "relicScroll"};
    RondoRect<UIHallOfGodBookSlot> bookScroll{this, "bookScroll"};
    ui::Button resetBtn{this, "resetBtn", "CommonUI_0007"}, prayBtn{this, "prayBtn", "CommonUI_1594"};
    bool showsBook = false;
    uint32_t selected = 0;
    int page = 0;
    // Refresh reads asking for the prayer button, so the panel has to be drawn again when a
    // request starts or ends.
    OneRequest asking{[this] { RefreshLater(); }};
};
static PanelFactory<UIHallOfGodPanel> factory;
