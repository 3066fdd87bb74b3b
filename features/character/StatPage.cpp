#include "features/character/StatPage.h"

#include <algorithm>
#include <numeric>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Growth.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterStatOrderTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "rules/texts/StatTexts.h"
#include "ui/framework/kit/ReddotObject.h"
#include "ui/framework/message/Messages.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eActorTotalStat;

static eActorTotalStat TypeOf(int stat) { return eActorTotalStat(stat + 1); }
static const CharacterTable* ClassRow() { return GetCharacterByTid(NetData::GetCharInfoCharacterTid()); }

StatPage::StatPage(Node* parent, const char* name) : View(parent, name) {
    pages.SetKeys({"CommonUI_1918", "CommonUI_1915"}, [this](int to) { SelectPage(to); });
    resetButton.OnClick(40003, [this] { ResetStatSetting(); });
    cancleButton.OnClick(40003, [this] {
        CancleStatSetting();
        Refresh();
    });
    decideButton.OnClick(40003, [this] { SendAddStats(); });
}

void StatPage::SelectPage(int to) {
    if (std::exchange(page, to) != to) CancleStatSetting();
    Refresh();
}

void StatPage::Refresh() {
    haveStatNumText.Set(std::to_string(int64_t(NetData::GetCharInfoStatPoint()) - NetData::GetTempStatCount()));
    pages.SelectSilent(page);
    statSetScroll.SetActive(page == 0);
    statDetailScroll.SetActive(page == 1);
    page ? ShowDetails() : ShowPoints();
    ShowButtons();
}

// ---- the four

bool StatPage::MayAdd(int stat) const {
    const CharacterTable* row = ClassRow();
    if (!row || isAsking) return false;
    BaseStats::Points more = *NetData::tempStatArray;
    ++more[size_t(stat)];
    return BaseStats::MaySpend(*row, NetData::GetSpentStatPoints(), more, NetData::GetCharInfoStatPoint());
}

void StatPage::ShowPoints() {
    const CharacterTable* row = ClassRow();
    if (!row) return statSetScroll.ClearCells();
    statSetScroll.SetScrollItems(
        4,
        [this, type = row->ClassType](int stat, UIStatSetSlot& slot) {
            const int32_t now = NetData::GetCharacterStatType(TypeOf(stat)), then = NetData::GetBaseStatPlusTempStat(TypeOf(stat));
            slot.statNameText.SetText(GetLocaleByTid(BaseStats::NameOf(type, stat)));
            slot.statValueText.SetText(std::to_string(then));
            slot.statValueText.OnColorChanger(then > now ? 2 : 0);
            const auto before = BaseStats::EffectsOf(type, stat, now), after = BaseStats::EffectsOf(type, stat, then);
            std::string effects;
            for (size_t each = 0; each < after.size(); ++each) {
                const auto lines = GetCharacterStatOrderList();
                const auto line =
                    std::ranges::find(lines, after[each].stat, [](const auto* row) { return row->OutputStat; });
                if (line == lines.end()) continue;
                const std::string value = ItemHelper::GetCharacterStatOrderTypeLocale((*line)->TID, after[each].value);
                effects += platform::Format("{0}{1} {2}", effects.empty() ? "" : ", ", GetLocaleByTid((*line)->StatLocale),
                                            after[each].value > before[each].value ? FontColor::Coloured(value, 2) : value);
            }
            slot.effectsText.Set(effects);
            slot.plusBtn.SetInteractable(MayAdd(stat));
            slot.minusBtn.SetInteractable(then > now && !isAsking);
            slot.plusBtn.OnClick(40012, [this, stat] { Change(stat, 1); });
            slot.minusBtn.OnClick(40011, [this, stat] { Change(stat, -1); });
            UIMgr::CreateReddotObject(&slot.plusBtn, {eReddotContentsType::CharacterInfoStat}, {uint64_t(stat) + 1});
        },
        false);
}

void StatPage::Change(int stat, int by) {
    NetData::ChangeTempStat(stat, by);
    EventListner::TriggerEvent(events::CharacterStatUpdateByReddot, uint64_t(stat));
    Refresh();
}

void StatPage::CancleStatSetting() {
    NetData::ClearTempStatArray();
    EventListner::TriggerEvent(events::CharacterStatUpdateByReddot, uint64_t(0));
}

void StatPage::ShowButtons() {
    const bool hasPending = NetData::GetTempStatCount() > 0 && !isAsking;
    for (ui::Button* button : {&resetButton, &cancleButton, &decideButton}) button->SetActive(page == 0);
    resetButton.SetInteractable(NetData::GetCharInfoTotalBaseStatPoints() > 0 && !isAsking);
    cancleButton.SetInteractable(hasPending);
    decideButton.SetInteractable(hasPending);
}

void StatPage::SendAddStats() {
    if (isAsking || NetData::GetTempStatCount() <= 0) return;
    isAsking = true;
    Refresh();
    const BaseStats::Points sent = *NetData::tempStatArray;
    MClient::ReqSetAddStat(sent[0], sent[1], sent[2], sent[3], {Life(), [this, sent](const auto& reply) {
                                                                    isAsking = false;
                                                                    if (reply) {
                                                                        NetData::SpendStatPoints(sent);
                                                                        CancleStatSetting();
                                                                    }
                                                                    Refresh();
                                                                }});
}

void StatPage::ResetStatSetting() {
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1312"), PopUpBtnStyle::YESNO, {Life(), [this] {
        isAsking = true;
        Refresh();
        MClient::ReqInitialStat({Life(), [this](const auto& reply) {
                                     isAsking = false;
                                     if (reply) {
                                         NetData::SetCharInfoStatPoint(reply->StatPoint);
                                         NetData::ResetTotalBaseStats();
                                         CancleStatSetting();
                                         UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid("CommonUI_1313"),
                                                                 eMsgPriority::LastIndex, 3);
                                     }
                                     Refresh();
                                 }},
                                true);
    }});
}

// ---- all of them

// Those that matter most for the weapon in hand stand first.
void StatPage::ShowDetails() {
    constexpr uint32_t kGroups[] = {1, 2};
    const uint32_t kind = ItemHelper::GetCurrentAttackKind();
    std::vector<const CharacterStatOrderTable*> lines;
    for (const uint32_t group : kGroups) {
        const size_t first = lines.size();
        for (const CharacterStatOrderTable* row : GetCharacterStatOrderByOuputStatGroup(group)) lines.push_back(row);
        std::stable_sort(lines.begin() + ptrdiff_t(first), lines.end(), [kind](const auto* a, const auto* b) {
            const auto order = [kind](const auto* row) { return kind == 2 ? row->Ranged : kind == 3 ? row->Magic : row->Melee; };
            return order(a) < order(b);
        });
    }
    const int count = int(lines.size());
    statDetailScroll.SetScrollItems(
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

static ReddotMgr::Rule canSpend{eReddotContentsType::CharacterInfoStat, [] {
                                    ReddotMgr::Values values;
                                    const CharacterTable* row = ClassRow();
                                    const int64_t left = int64_t(NetData::GetCharInfoStatPoint()) - NetData::GetTempStatCount();
                                    if (!row || left <= 0) return values;
                                    const BaseStats::Points room = BaseStats::RoomOf(*row), spent = NetData::GetSpentStatPoints();
                                    for (size_t stat = 0; stat < room.size(); ++stat)
                                        if (spent[stat] + (*NetData::tempStatArray)[stat] < room[stat])
                                            values.main.push_back(stat + 1);
                                    return values;
                                }};
