// Prayers and the relics that they brought: a ring of places and a list, which follow each other, and a book of all.
#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Trade.h"
#include "features/relics/RelicPopups.h"
#include "features/relics/RelicRules.h"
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

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

constexpr int kPage = 10;  // places of the ring
constexpr uint32_t kStatRelic = 1, kSkillRelic = 2;

const ui::LayoutFile ringLayout{"UIHallOfGodPanel.ring", R"(
    size     0x250
    centre   0,-100  places:0-0 @48
    centre   59,-81  places:1-1 @48
    centre   95,-31  places:2-2 @48
    centre   95,31  places:3-3 @48
    centre   59,81  places:4-4 @48
    centre   0,100  places:5-5 @48
    centre   -59,81  places:6-6 @48
    centre   -95,31  places:7-7 @48
    centre   -95,-31  places:8-8 @48
    centre   -59,-81  places:9-9 @48
    top-right 0,0      helpBtn@34
    centre   0,-18     levelText~text.name
    centre   0,20      row 6  previousBtn@30 pageText~text.value nextBtn@30
)"};

void Say(eToastType type, std::string_view text) { UIMgr::ShowToastMessage(type, text); }

struct UIHallOfGodListSlot : ui::View {
    UIHallOfGodListSlot() {
        statText.SetRole(ui::Role::Message);
        rowBtn.SetRole(ui::Role::WholeRow);
        rowBtn.OnClick(ui::Sound::Tab, [this] {
            const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
            if (!row) return;
            ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::HallOfGodRelicInfo, relic);
            clicked(relic);
            UIMgr::OpenPanel<UIRelicListPopup>(uint32_t(row->RelicBookGroup));
        });
        lockBtn.OnClick([this] { SwitchLock(); });
    }

    void Init(const NetData::PrayRelicData& data, bool isSelected, platform::Callback<void(uint32_t relic)> onClick) {
        relic = data.relicid;
        isLocked = data.is_lock;
        clicked = std::move(onClick);
        const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
        Show(row);
        selectObj.SetActive(row && isSelected);
        if (!row) return;
        relicIcon.SetSprite(row->RelicGroupIcon);
        relicIcon.SetGrade(row->RelicGrade);
        nameText.Set(GetLocaleByTid(row->RelicName));
        nameText.OnColorChangerByGrade(row->RelicGrade);
        statText.Set(ItemHelper::GetRelicEffectText(relic));
        lockBtn.SetActive(row->RelicLockType);
        lockBtn.SetKey(isLocked ? "Relic_Unlock" : "CommonUI_1600");
        UIMgr::CreateReddotObject(&relicIcon, {eReddotContentsType::HallOfGodRelicInfo}, {relic});
    }
    void InitLocaleGroup() {
        relic = 0;
        clicked = {};
        Show(nullptr);
        nameText.SetKey("HallOfGod_UI_00003");
        nameText.OnColorChangerByGrade(0);
        UIMgr::ClearReddotObject(&relicIcon);
    }

private:
    void Show(const void* row) {
        for (ui::Node* part : {(ui::Node*)&relicIcon, (ui::Node*)&statText, (ui::Node*)&lockBtn, (ui::Node*)&selectObj})
            part->SetActive(row);
    }
    void SwitchLock() {
        if (isLocked) {
            asking.Run([this] { return MClient::OnReqHallOfGodPrayRelicLock(relic, false); });
            return;
        }
        const HallOfGod_InfoTable* level = Relics::Level();
        if (!level) return;
        const uint32_t most = uint32_t(level->MaxRelicCashLockCnt) + level->MaxRelicLockCnt;
        if (!most)
            Say(eToastType::Type_Error, GetLocaleFormatByTid("HallOfGod_UI_00002", GetHallOfGodCanLockMinPrayLv()));
        else if (Relics::LockCount() >= most)
            Say(eToastType::Type_Error, GetLocaleByTid("CommonUI_1596"));
        else
            UIMgr::OpenPanel<UIRelicLockPopup>(uint32_t(relic));
    }

    uint32_t relic = 0;
    bool isLocked = false;
    platform::Callback<void(uint32_t)> clicked;
    ui::Icon relicIcon{this, "relicIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text statText{this, "statText"};
    ui::Button lockBtn{this, "lockBtn", "CommonUI_1600"}, rowBtn{this, "rowBtn"};
    ui::Group selectObj{this, "selectObj"};
    OneRequest asking{[this] { lockBtn.SetInteractable(!asking); }};
};

// A kind of relic: the best way to see what is still missing.
struct UIHallOfGodBookSlot : ui::View {
    UIHallOfGodBookSlot() {
        rowBtn.SetRole(ui::Role::WholeRow);
        rowBtn.OnClick(ui::Sound::Tab, [this] { UIMgr::OpenPanel<UIRelicListPopup>(uint32_t(group)); });
    }
    void Init(uint32_t bookGroup, uint32_t grade) {
        group = bookGroup;
        const auto rows = GetHallOfGodRelicInfosByBookGroup(group);
        if (rows.empty()) return;
        const HallOfGod_RelicTable& first = **rows.begin();
        relicIcon.SetSprite(first.RelicGroupIcon);
        relicIcon.SetGrade(grade);
        nameText.Set(GetLocaleByTid(first.RelicGroupName));
        nameText.OnColorChangerByGrade(grade);
        holdText.SetKey(grade ? "CommonUI_1591" : "CommonUI_1592");
        SetGrey(!grade);
        UIMgr::CreateReddotObject(&relicIcon, {eReddotContentsType::HallOfGodRelicBook}, {group});
    }

private:
    uint32_t group = 0;
    ui::Icon relicIcon{this, "relicIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text holdText{this, "holdText"};
    ui::Button rowBtn{this, "rowBtn"};
};

// The groups of the book with the grade of the first relic that is owned; those first.
std::vector<std::pair<uint32_t, uint32_t>> Book() {
    std::vector<std::pair<uint32_t, uint32_t>> groups;
    for (const auto& relics : GetHallOfGodRelicInfoBookGroupDic()) {
        const auto owned =
            std::ranges::find_if(relics, [](const auto* row) { return NetData::HaveRelicInfo(row->TID); });
        groups.emplace_back((*relics.begin())->RelicBookGroup, owned == relics.end() ? 0 : (*owned)->RelicGrade);
    }
    std::ranges::sort(groups, {}, [](const auto& group) { return std::pair(!group.second, group.first); });
    return groups;
}

}  // namespace

class UIHallOfGodPanel : public UIBasePanel {
public:
    UIHallOfGodPanel() : UIBasePanel({.form = Form::Full}) { totalText.SetRole(Role::Message); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        costGroup.Listen(ui::PointerAct::Click,
                         [this](const auto&) { ports::ShowGetItemContentsLinkPanel(costGroup.Data().costItemTid); });
        tabs.SetKeys({"ContentsMenu_146", "CommonUI_0475"}, [this](int to) {
            showsBook = to == 1;
            Refresh();
        });
        UIMgr::CreateReddotObject(&tabs[0],
                                  {eReddotContentsType::HallOfGodPray, eReddotContentsType::HallOfGodRelicInfo});
        UIMgr::CreateReddotObject(&tabs[1], {eReddotContentsType::HallOfGodRelicBook});
        UIMgr::CreateReddotObject(&prayBtn, {eReddotContentsType::HallOfGodPray});
        helpBtn.OnClick(ui::Sound::Press, [] {
            UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("HallOfGod_Help_001"),
                                                             GetLocaleByTid("HallOfGod_Help_002"));
        });
        prayBtn.OnClick(ui::Sound::Press, [this] { Pray(); });
        resetBtn.OnClick(ui::Sound::Press, [] {
            if (Relics::CanReset())
                UIMgr::OpenPanel<UIRelicResetPopup>();
            else
                Say(eToastType::Type_Normal, GetLocaleByTid("CommonUI_1593"));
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
        Listen(events::RelicAdd, [this](uint32_t relic) {
            Choose(relic);
            relicScroll.ScrollToCell(NetData::GetHallOfGodPrayLv() - 1);
        });
        Listen(events::RelicInit, [this] { Choose(0); });
        RefreshOn(events::RelicUpdate, events::ItemUpdate);
    }
    void LateInit() {
        showsBook = false;
        selected = 0;
        page = 0;
        if (!NetData::GetSelectRelicList().empty()) UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
    }

    void Refresh() override {
        tabs.SelectSilent(showsBook);
        for (ui::Node* side : {(ui::Node*)&praySide, (ui::Node*)&relicSide, (ui::Node*)&resetBtn, (ui::Node*)&prayBtn})
            side->SetActive(!showsBook);
        bookScroll.SetActive(showsBook);
        if (showsBook) {
            auto groups = Book();
            const int count = int(groups.size());
            bookScroll.SetScrollItems(
                count,
                [groups = std::move(groups)](int at, UIHallOfGodBookSlot& slot) {
                    slot.Init(groups[size_t(at)].first, groups[size_t(at)].second);
                },
                false);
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
        if (!level) return;
        const uint32_t candle = ConfigNumber(Relics::kCandle);
        costGroup.Init({candle, level->NeedPrayExp, NetData::GetStackableItemCount(candle), true});
        const bool hasRoom = int(relics.size()) < Relics::Places();
        prayBtn.SetInteractable(!asking && (hasRoom || !NetData::GetSelectRelicList().empty()));
        lockCntText.Set(
            Format("{0}/{1}", Relics::LockCount(), uint32_t(level->MaxRelicCashLockCnt) + level->MaxRelicLockCnt));
    }

private:
    using List = RecordList<NetData::PrayRelicData>;

    void ShowRing(const List& relics) {
        const int last = std::max(0, (Relics::Places() - 1) / kPage);
        page = std::clamp(page, 0, last);
        for (int at = 0; at < kPage; ++at) {
            const int index = page * kPage + at;
            const HallOfGod_RelicTable* row =
                index < int(relics.size()) ? GetHallOfGodRelicInfoByTid(relics[size_t(index)]->relicid) : nullptr;
            places[size_t(at)].SetActive(index < Relics::Places());
            places[size_t(at)].Set(row ? ui::ItemFace{.sprite = std::string(row->RelicGroupIcon),
                                                      .grade = row->RelicGrade,
                                                      .locked = relics[size_t(index)]->is_lock,
                                                      .chosen = row->TID == selected}
                                       : ui::ItemFace{});
        }
        levelText.Set(GetLocaleFormatByTid("CommonUI_0013", int(relics.size())));
        pageText.Set(Format("{0}/{1}", page + 1, last + 1));
        previousBtn.SetInteractable(page > 0);
        nextBtn.SetInteractable(page < last);
    }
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
        resetBtn.SetGrey(!Relics::CanReset());
    }
    void ShowTotals(const List& relics) {
        std::vector<EquipStatPair> stats;
        std::vector<std::string> lines;
        for (const auto& relic : relics) {
            const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic->relicid);
            if (!row) continue;
            if (row->RelicType == kStatRelic)
                for (const auto* option : SkillTableHelper::GetAbilityOptionTableList(
                         SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(row->RelicSkill)))
                    ItemHelper::AddStat(stats, {option->StatType, option->FixValue.Get(0)});
            const Skill_InfoTable* skill = row->RelicType == kSkillRelic ? GetSkillInfoByTid(row->RelicSkill) : nullptr;
            if (skill) lines.emplace_back(GetLocaleByTid(skill->SkillName));
        }
        std::string text;
        for (const EquipStatPair& stat : stats)
            text +=
                Format("{0}{1} +{2}", text.empty() ? "" : " / ", ItemHelper::ConvertStatTypeToStatName(stat.statType),
                       ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        for (const std::string& line : lines) text += (text.empty() ? "" : " / ") + line;
        totalText.Set(text.empty() ? std::string(GetLocaleByTid("CommonUI_1793")) : text);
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
        relicScroll.ScrollToCell(std::min(NetData::GetHallOfGodPrayLv(), page * kPage));
    }
    void Pray() {
        if (!NetData::GetSelectRelicList().empty()) {
            UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
            return;
        }
        if (!Relics::Level()) return;
        if (!Relics::CanPray()) return ports::ShowGetItemContentsLinkPanel(ConfigNumber(Relics::kCandle));
        asking.Run([] { return MClient::OnReqHallOfGodPray(); },
                   [](const auto& reply) {
                       if (reply) UIMgr::OpenPanel<UIHallOfGodSelectPopup>();
                   });
    }

    ui::Text title{this, "title", "ContentsMenu_146"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs tabs{this, "tabs"};
    ui::Section praySide{this, "praySide", "CommonUI_1594"};
    ui::Group ring{praySide, "ring"};
    ui::Many<ui::Item, kPage> places{ring, "places"};
    ui::Text levelText{ring, "levelText"}, pageText{ring, "pageText"};
    ui::Button previousBtn{ring, "previousBtn"}, nextBtn{ring, "nextBtn"}, helpBtn{ring, "helpBtn"};
    UICommonCombatPower combatPower{praySide, "combatPower"};
    ui::Text totalText{praySide, "totalText"};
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
    OneRequest asking{[this] { RefreshLater(); }};
};
static PanelFactory<UIHallOfGodPanel> factory;
