/*
 * Lets the player pick a city and become its citizen, or move there from another. Choose only
 * keeps the pick, and Refresh draws tiles and buttons from that pick, the character's own city and
 * the state of the request. Register checks the pick and has a change confirmed, then Ask sends it
 * and closes the panel on success. Whatever alters one of these states has to lead to Refresh, or
 * the tiles and buttons go stale.
 */
#include "client/model/character/CharInfo.h"
#include "client/requests/Battles.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/CitizenShipListTable.h"
#include "rules/ranking/Rankings.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Ranking.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eRankingType;

static const ui::LayoutFile tile{"UICitizenshipSlot", R"(
    size     180x200  card
    fill     0,0      clickBtn~none
    fill     0,0      selectObj~selected
    top      0,24     citizenIcon@72~medal
    top      0,112    CityNameText~text.card 170x28
    top      0,146    checkText~text.muted.centre 170x24
    top      0,146    lockLocaleText~text.lock 170x24
)"};

// A city whose citizen one may become.
struct UICitizenshipSlot : ui::View {
    // Fills the whole tile, so a press anywhere on it picks the city. Refresh sets its handler
    // anew whenever it fills the slot.
    ui::Button clickBtn{this, "clickBtn"};
    ui::Effect selectObj{this, "selectObj"};
    ui::Icon citizenIcon{this, "citizenIcon"};
    ui::Text CityNameText{this, "CityNameText"}, checkText{this, "checkText", "Ranking_City_0012"},
        lockLocaleText{this, "lockLocaleText"};
};

// Makes the character a citizen, or one of another city. It then stands in that city's ranking.
class UICitizenshipPanel : public UIBasePanel {
public:
    UICitizenshipPanel() : UIBasePanel({.form = Form::Dialog, .width = 800}) {}
    void AwakeInit() override;
    void Refresh() override;

private:
    void Choose(eRankingType city);
    void Register(bool isChange);
    void Ask(eRankingType city, bool isFirst);

    ui::Text titleText{this, "titleText", "Ranking_City_0010"}, infoText{this, "infoText", "Ranking_City_0011"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoHorizontalRect<UICitizenshipSlot> citizenSlotGrid{this, "citizenSlotGrid"};
    ButtonComponent rankingBtn{this, "rankingBtn", "CommonUI_0002"};
    ButtonComponent issuedBtn{this, "issuedBtn", "Ranking_City_0013"};
    ButtonComponent changeBtn{this, "changeBtn", "Ranking_City_0014"};

    // The picked city, not yet asked for. RankingType_None means that nothing is picked.
    eRankingType chosen{};
    // Calls Refresh so that the buttons follow the request, as mayAsk depends on it.
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UICitizenshipPanel> factory;

// RankingType_None for a character that isn't a citizen anywhere.
static eRankingType OwnCity() { return eRankingType(NetData::GetCharInfoCityId()); }

void UICitizenshipPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    rankingBtn.OnClick(ui::Sound::Press, [this] {
        // The main category the ranking panel opens with, not a ranking type.
        constexpr uint32_t kCharacters = 1;
        // Tested before anything is opened, so that after a refusal this panel stays where it is.
        if (!UILogic::Passes(UILogic::MayOpen(eContentsType::Ranking))) return;
        UIMgr::OpenPanel<UIRankingPanel>(kCharacters);
        Close();
    });
    issuedBtn.SetRole(Role::Primary);
    changeBtn.SetRole(Role::Primary);
    issuedBtn.OnClick(ui::Sound::Press, [this] { Register(false); });
    changeBtn.OnClick(ui::Sound::Press, [this] { Register(true); });
    // A city opens at a certain level, so a change of level can lock or unlock tiles while the
    // panel is open.
    RefreshOn(events::LevelUp, events::LevelDown);
}

void UICitizenshipPanel::Refresh() {
    std::vector<const CitizenShipListTable*> cities;
    // Hidden cities are left out altogether. Dimmed ones stay in the list, locked, with the level
    // at which they open.
    for (const CitizenShipListTable* row : GetCitizenShipList())
        if (GetContentsStateByContentsType(Rankings::ContentOf(row->RankingType)) != eContentsOpenState::Hide)
            cities.push_back(row);
    // Counted before cities is moved into the handler. The handler keeps the list, because it
    // needs it whenever a slot is filled.
    const int count = int(cities.size());
    citizenSlotGrid.SetScrollItems(
        count,
        [this, cities = std::move(cities)](int at, UICitizenshipSlot& slot) {
            const CitizenShipListTable& row = *cities[size_t(at)];
            const auto city = eRankingType(row.RankingType);
            const eContentsType content = Rankings::ContentOf(row.RankingType);
            const bool isLocked = GetContentsStateByContentsType(content) == eContentsOpenState::Dim;
            slot.CityNameText.Set(GetLocaleByTid(row.CitizenShipName));
            slot.citizenIcon.SetSprite("castle");
            // Two separate marks: selectObj is for the pick, checkText for the city the character
            // already belongs to.
            slot.selectObj.SetActive(city == chosen);
            slot.checkText.SetActive(city == OwnCity());
            slot.lockLocaleText.SetActive(isLocked);
            slot.lockLocaleText.Set(GetLocaleFormatByTid("CommonUI_1125", GetContentsOpenLvByContentsType(content)));
            slot.clickBtn.SetInteractable(!isLocked);
            // Captures the city by value, since row and slot are references that end with this
            // call.
            slot.clickBtn.OnClick(ui::Sound::Select, [this, city] { Choose(city); });
        },
        false);
    // Just one of the two buttons is visible: issuedBtn for a first citizenship, changeBtn for
    // another.
    const bool isCitizen = OwnCity() != eRankingType::RankingType_None;
    issuedBtn.SetActive(!isCitizen);
    changeBtn.SetActive(isCitizen);
    // Off without a pick, for the own city and while a request runs. Register checks the pick
    // again and gives a reason for each refusal.
    const bool mayAsk = chosen != eRankingType::RankingType_None && chosen != OwnCity() && !asking;
    for (ButtonComponent* button : {&issuedBtn, &changeBtn}) button->ExternalEvent_SetOnOff(mayAsk);
}

void UICitizenshipPanel::Choose(eRankingType city) {
    // A second press on the same city takes the pick back.
    chosen = chosen == city ? eRankingType::RankingType_None : city;
    Refresh();
}

void UICitizenshipPanel::Register(bool isChange) {
    // Has to come first. Without a citizenship OwnCity is RankingType_None too, so an empty pick
    // would match the next test and get the wrong message.
    if (chosen == eRankingType::RankingType_None) return UIMgr::Refuse("Ranking_City_0019");
    if (chosen == OwnCity()) return UIMgr::Refuse("Ranking_City_0015");
    if (!Rankings::IsOfCity(chosen)) return UIMgr::Refuse("Ranking_City_0018");
    // A first registration is sent at once. Only leaving a city for another needs a yes.
    if (!isChange) return Ask(chosen, true);
    UIPopUp::SetPopup(GetLocaleByTid("Ranking_City_0016"), PopUpBtnStyle::YESNO,
                      {this, [this, city = chosen] { Ask(city, false); }});
}

void UICitizenshipPanel::Ask(eRankingType city, bool isFirst) {
    asking.Run([city] { return MClient::OnReqCityRegistration(city); },
               [this, isFirst](const auto& reply) {
                   // On failure the panel stays open with its pick, so the player can try again.
                   if (!reply) return;
                   // The quest step is for the first registration only; moving to another city
                   // doesn't trigger it.
                   if (isFirst)
                       UIQuestHelper::ActivateCurrentQuestPossible(
                           projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_CityReg);
                   UIMgr::Say("Ranking_City_0017");
                   Close();
               });
}
