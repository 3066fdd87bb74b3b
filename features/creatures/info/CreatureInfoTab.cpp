#include "features/creatures/info/CreatureInfoTab.h"

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/info/CreatureSkillPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "gamedata/lookups/Contents.h"
#include "platform/models/ModelView.h"
#include "rules/items/ItemTexts.h"
#include "rules/units/CharacterHelper.h"
#include "rules/units/Weapons.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Skills.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "world/effects/CreatureAuras.h"

using GameCoreGroupLowData::GetLocaleByTid;

static constexpr char kLayout[] = R"(
    size      330x616
    topleft   0,0    classIcon~medal 44x44
    topleft   54,0   nameText~text.hero 200x28
    topleft   54,28  gradeText~text.caption 80x20
    topleft   134,29 stars 100x18
    topright  0,4    row 6  helpBtn~button.sign:help lockBtn @34
    topleft   0,56   combatPower~none 330x44
    topleft   0,108  evolutionTitle~text.caption 220x24
    topright  0,108  evolutionText~text.value 60x24
    topleft   0,138  itemKindTab~none 330x42
    topleft   0,186  statTitle~heading 330x30
    topleft   0,220  statList~none 330x130
    topleft   0,356  skillTitle~heading 330x30
    topleft   0,394  skillList~none 330x66
    bottom    0,62   getPlaceBtn~button.blue 330x42
    bottom    0,6    row 10  unSummonBtn~button.blue summonBtn~button.gold 330x48
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.infoTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.infoTab", kLayout};

template <class Kind>
CreatureInfoTab<Kind>::CreatureInfoTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    skillList.SetHorizontal(true);
    skillList.SetCell({60, 60});
    skillList.SetSpacing(8);
    evolutionText.SetAlign(ui::Along::Right);
    lockBtn.OnClick(ui::Sound::Select, [this] { Lock(); });
    helpButton.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(
                platform::Format("{0} {1}", GetLocaleByTid(View::info), GetLocaleByTid("CommonUI_0576")),
                GetLocaleByTid(View::help));
    });
    getPlaceButton.OnClick(ui::Sound::Select, [this] {
        const auto* creature = this->Creature();
        const auto* row = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
        if (row) UIMgr::OpenPanel<SourceInfoPanel>(row->GetLocation);
    });
    summonBtn.OnClick(View::useSound, [this] { Use(this->Selected()); });
    unSummonBtn.OnClick(View::stopSound, [this] { Use(0); });
    constexpr bool isPet = std::is_same_v<Kind, creatures::Pets>;
    ui::MarkForTutorial(summonBtn, {.tag = isPet ? "Pet_Btn_Pet" : "Polymorph_Btn_Polymorph"});
    ui::MarkForTutorial(statList, {.tag = isPet ? "Pet_StatInfo" : "Polymorph_StatInfo"});
}

template <class Kind>
std::vector<PortraitCardData> CreatureInfoTab<Kind>::Cards() const {
    std::vector<PortraitCardData> cards;
    for (const auto& creature : Tables::AllOwned()) {
        PortraitCardData& card =
            cards.emplace_back(PortraitCardData{.cardType = Tables::cardType, .gsn = creature->Gsn});
        if (card.isEquip()) card.noticeText = GetLocaleByTid(View::inUse);
    }
    return PortraitCards::GetSortedCardDataList(std::move(cards));
}

template <class Kind>
void CreatureInfoTab<Kind>::Chosen() {
    ReddotMgr::RemoveReddotContentsValue(View::badges[0], this->Selected());
}

template <class Kind>
void CreatureInfoTab<Kind>::Refresh() {
    const auto* creature = this->Creature();
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    const auto* row = creatures::RowOf<Kind>(creature);
    this->SetActive(row && info);
    ShowModel(row);
    if (!row || !info) return;

    classIcon.SetSprite(info->*Tables::kindIcon);
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    gradeText.SetText(ItemHelper::GetGradeName(info->Grade));
    gradeText.OnColorChangerByGrade(info->Grade);
    stars.Set(creature->Grade);
    evolutionText.Set(platform::Format("{0:N0}", creature->LimitBreakLevel + 1));
    lockBtn.SetLook(creature->IsLock ? "button.sign:lock" : "button.sign:lock-open");
    lockBtn.SetInteractable(!isAsking);
    const bool isUsed = Tables::IsInPreset(creature->Gsn, NetData::GetPresetIndex());
    summonBtn.SetActive(!isUsed);
    unSummonBtn.SetActive(isUsed);
    getPlaceButton.SetActive(info->GetLocation && UIMgr::HasPanel<SourceInfoPanel>());
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
        itemKindTab.Init(row, true, [this] {
            ShowStats();
            Dress();
        });
    else
        itemKindTab.SetActive(false);
    ShowStats();
    ShowSkills(*row);
    Dress();
}

template <class Kind>
void CreatureInfoTab<Kind>::ShowStats() {
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    if (!row) return;
    using enum PolymorphAndPetStatGroupType;
    const int condition = itemKindTab.Condition();
    const auto* born = BirthRow<Kind>(creature->Tid);
    auto lines = StatTexts<Kind>(Main, condition, born, row);
    for (StatLineText& line : StatTexts<Kind>(Sub, condition, born, row)) lines.push_back(std::move(line));
    ShowLines(statList, std::move(lines));
    combatPower.Init(uint64_t(CreaturePower<Kind>::GetPassiveCombatPower(creature->Gsn, condition).Floor()), true,
                     true);
}

template <class Kind>
void CreatureInfoTab<Kind>::ShowSkills(const typename Kind::StarGrade& row) {
    const auto skills = GetQualitySkills(row);
    skillList.Fill(int(skills.size()), [this, skills](int at, UISkillIcon& icon) {
        icon.Init_View(skills[size_t(at)]);
        icon.OnClick(ui::Sound::Select, [this, skill = skills[size_t(at)]] {
            if (const auto* creature = this->Creature())
                UIMgr::OpenPanel<typename View::SkillPopup>(skill, uint32_t(creature->Tid), uint32_t(creature->Grade));
        });
    });
}

template <class Kind>
void CreatureInfoTab<Kind>::Use(uint64_t gsn) {
    View::Use(gsn);
    this->panel.Close();
}

template <class Kind>
void CreatureInfoTab<Kind>::Lock() {
    const auto* creature = this->Creature();
    if (!creature || isAsking) return;
    isAsking = true;
    lockBtn.SetInteractable(false);
    MClient::OnReqLock(!creature->IsLock, View::lock, this->Selected(), {&this->panel, [this](const auto&) {
                                                                             isAsking = false;
                                                                             this->panel.Refresh();
                                                                         }});
}

// ---- the model behind the window

template <class Kind>
void CreatureInfoTab<Kind>::ShowModel(const typename Kind::StarGrade* row) {
    if (std::exchange(shownModel, row) == row) return;
    if (body) Weapons::Drop(*body);
    body = nullptr;
    weapon = 0;
    this->panel.StopRoutine("BringModel");
    if (row)
        this->panel.Run(BringModel(), "BringModel");
    else
        WorldModelingHelper::UnloadCurModel();
}

template <class Kind>
Routine CreatureInfoTab<Kind>::BringModel() {
    while (!WorldModelingHelper::IsModelReadyToShow()) co_await platform::NextFrame();
    WorldModelingHelper::AsyncSetModel(View::model, shownModel->*View::resource,
                                       {&this->panel, [this, row = shownModel](platform::Object& model) {
                                            if (row != shownModel) return;
                                            const float size = row->UIScale > 0 ? row->UIScale / 100 : 1;
                                            model.SetScale({size, size, size});
                                            body = &model;
                                            if constexpr (std::is_same_v<Kind, creatures::Pets>)
                                                CreatureAuras::CreatePetStarGradeAuraEffect(row, model);
                                            else
                                                CreatureAuras::CreatePolymorphStarGradeAura(row, model);
                                            Dress();
                                        }});
}

// With the weapon of the chosen kind, and as one stands with it.
template <class Kind>
void CreatureInfoTab<Kind>::Dress() {
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>) {
        const uint32_t wanted = shownModel ? WeaponOf(*shownModel, itemKindTab.ItemKind()) : 0;
        if (!body || std::exchange(weapon, wanted) == wanted) return;
        Weapons::Hold(*body, wanted, 1);
        if (auto* view = body->GetBelow<platform::ModelView>()) view->Play(CharacterHelper::StanceWith(wanted));
    }
}

template <class Kind>
void CreatureInfoTab<Kind>::Leave() {
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[0]);
    ShowModel(nullptr);
}

// ---- badges: those that rose to another star grade since they were looked at

template <class Kind>
static void Rose(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    if (change.event != creatures::ViewOf<Kind>::evolved || !creatures::TablesOf<Kind>::Owned(change.value)) return;
    if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(creatures::ViewOf<Kind>::content))
        unseen.main.push_back(change.value);
}
static ReddotMgr::Rule pets{eReddotContentsType::Pet, Rose<creatures::Pets>};
static ReddotMgr::Rule polymorphs{eReddotContentsType::Polymorph, Rose<creatures::Polymorphs>};

template class CreatureInfoTab<creatures::Pets>;
template class CreatureInfoTab<creatures::Polymorphs>;
