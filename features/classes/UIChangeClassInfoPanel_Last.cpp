/*
 * Shows the second classes of the character's group, with model, stats, skills and rewards, and
 * lets the player become one of them. LateInit gathers the classes, and characterTid holds the one
 * being looked at; a press on a card changes it, swaps the model and calls Refresh. OnClass asks
 * through UIClassChangeConfirm, and its answer leads to ChangeClass, which sends the request. The
 * window closes when NotiCharacterClassChange arrives, not with the reply itself. The model lives
 * in a file-wide reference that Undress must release before the modeling mode ends.
 */
#include "features/classes/UIChangeClassInfoPanel_Last.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Lobby.h"
#include "client/requests/Ports.h"
#include "features/classes/ClassNotices.h"
#include "features/classes/ClassQuests.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "login/Doors.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "rules/quest/ClassUp.h"
#include "rules/quest/QuestEvents.h"
#include "rules/units/ClipSets.h"
#include "rules/units/Weapons.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Skills.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/models/WorldModelingHelper.h"
#include "world/effects/EffectManager.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using UILogic::Ask;

static PanelFactory<UIChangeClassInfoPanel_Last> factory;
static PanelFactory<UIClassChangeConfirm> confirmFactory;

// The entries choice and info are containers. Their contents are laid out by the two layouts below
// whose names end in .choice and .info.
static const ui::LayoutFile layout{"UIChangeClassInfoPanel_Last", R"(
    size      0x0    sides
    fill      0,0    characterDragBox~none
    topright  24,20  closeBtn@44
    left      32,0   choice~none
    right     32,0   info~none
    bottom    0,32   classFixBtn~button.gold 300x58
)"};
static const ui::LayoutFile choiceLayout{"UIChangeClassInfoPanel_Last.choice", R"(
    size      390x420
    topleft   0,0    titleText~heading 390x34
    topleft   0,46   classScroll~none 390x200
    topleft   0,262  questText~text.paragraph 390x52
    topleft   0,324  classQuestBtn~button.blue 200x46
)"};
static const ui::LayoutFile infoLayout{"UIChangeClassInfoPanel_Last.info", R"(
    size      340x600
    topleft   0,0    classNameText~text.hero 340x34
    topleft   0,40   classDescText~text.paragraph 340x72
    topleft   0,124  statTitleText~heading 340x30
    topleft   0,160  statList~none 340x132
    topleft   0,296  skillTitleText~heading 340x30
    topleft   0,332  skillList~none 340x68
    topleft   0,412  rewardTitleText~heading 220x30
    topright  0,412  rewardStateText~text.caption 120x30
    topleft   0,448  rewardList~none 340x68
)"};

static const ui::LayoutFile statLayout{"ClassStatRow", R"(
    size      340x26
    left      0,0    nameText~text.caption 112x24
    left      118,0  gauge~gauge.thin 110x6
    left      240,0  valueText~text.value 90x24
)"};

// There is one for the whole file, not one for each panel. It stays empty from Undress until the
// next model has loaded.
static platform::Ref<platform::Object> body;  // the model that shows, with its weapon

// Effects and weapon are removed while body still points to the model, since both calls need it.
// Without a model this does nothing, so it may be called at any time.
static void Undress() {
    if (body) {
        EffectManager::RemoveEffectsOf(*body);
        Weapons::Drop(*body);
    }
    body = nullptr;
}

void UIChangeClassInfoPanel_Last::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    classFixBtn.SetRole(Role::Primary);
    rewards.SetColumns(5);
    classFixBtn.OnClick(ui::Sound::Press, [this] { OnClass(); });
    characterDragBox.deleAction = WorldModelingHelper::TurnModel;
    classQuestBtn.OnClick(ui::Sound::Select, [this] { OpenQuests(); });
    UIMgr::CreateReddotObject(&classFixBtn, {eReddotContentsType::ChangeClass}, {ClassQuests::kMayChoose});
    RefreshOn(events::QuestNetRecordUpdate);
    // This closes the question and the window whenever the character's class changes, also if the
    // change was not asked for here.
    Listen(events::NotiCharacterClassChange, [this] {
        UIMgr::Close<UIClassChangeConfirm>();
        Close();
    });
}

// Shows the class given in of, or the character's own if that is 0.
void UIChangeClassInfoPanel_Last::LateInit(uint32_t of) {
    classes.clear();
    const CharacterTable* row = GetCharacterByTid(of ? of : NetData::GetCharInfoCharacterTid());
    if (row)
        for (const CharacterTable* each : GetCharacterByClassGroup(row->ClassGroup))
            if (each->ClassGrade == 2) classes.push_back(each);
    if (classes.empty()) return Close();
    // A second class starts out selected itself; from a first class the selection starts at the
    // first entry. The row cannot be null here, as classes would then be empty.
    characterTid = row->ClassGrade == 2 ? row->TID : classes[0]->TID;
    OnOpenClassUpPanel();
    ShowModel();
}

const CharacterTable* UIChangeClassInfoPanel_Last::Chosen() const { return GetCharacterByTid(characterTid); }

void UIChangeClassInfoPanel_Last::Refresh() {
    const CharacterTable* row = Chosen();
    if (!row) return;
    classChangeTabs.SetScrollItems(
        int(classes.size()),
        [this](int at, UIClassChangeTabSlot& slot) {
            const CharacterTable& each = *classes[size_t(at)];
            slot.SetData(each, each.TID == characterTid, each.TID == NetData::GetCharInfoCharacterTid());
            slot.button.OnClick(ui::Sound::Tab, [this, tid = each.TID] {
                // A press on the card that is already selected ends here, so its model is not
                // loaded again. Otherwise characterTid already holds the new tid when ShowModel
                // and Refresh read it.
                if (std::exchange(characterTid, tid) == tid) return;
                ShowModel();
                Refresh();
            });
        },
        false);
    classNameText.Set(GetLocaleByTid(row->ClassName));
    classDescText.Set(GetLocaleByTid(row->ClassDes));
    skillIcons.SetScrollItems(int(row->MainSkill.size()), [row](int at, UISkillIcon& icon) {
        const uint32_t skill = row->MainSkill[size_t(at)];
        icon.Init_View(skill);
        icon.OnClick(ui::Sound::Press, [skill] { UIMgr::OpenPanel<UISkillDetailedInfoPanel>(skill); });
    });
    ShowStats();
    ShowRewards();
    ShowWay();
}

void UIChangeClassInfoPanel_Last::ShowModel() {
    // The old model goes first, so that it does not remain visible while the new one loads.
    Undress();
    Run(BringModel(), "BringModel");
}
Routine UIChangeClassInfoPanel_Last::BringModel() {
    while (!WorldModelingHelper::IsModelReadyToShow()) co_await platform::NextFrame();
    // Read after the wait, so a class chosen in the meantime is the one that gets loaded.
    const CharacterTable* row = Chosen();
    WorldModelingHelper::AsyncSetModel(
        WorldModelingHelper::ModelingType::ClassChange, row->Prefabs,
        {this, [this, row](platform::Object& model) {
             // Kept before anything is attached, so that Undress can find the weapon and the
             // effects again.
             body = &model;
             // WeaponScale is in percent: 100 becomes 1.0 and 85 becomes 0.85.
             Weapons::Hold(model, row->Weapon, float(row->WeaponScale) * 0.01f);
             if (auto* view = model.GetBelow<platform::ModelView>()) Run(ClipSets::Greet(view, row->Weapon), "Pose");
             EffectManager::Spawn_Normal({.name = "Fx_Character_Creating", .seconds = 3}, &model);
             // Not every class has this effect. Its 999 seconds outlast an ordinary look at the
             // window, and Undress removes it earlier.
             if (!row->PolymorphGradeEffect.empty())
                 EffectManager::Spawn_Normal({.name = row->PolymorphGradeEffect, .seconds = 999}, &model);
         }});
}

// Beside what the character is now.
void UIChangeClassInfoPanel_Last::ShowStats() {
    const CharacterTable *row = Chosen(), *now = ClassQuests::MyClass();
    constexpr int kHighest = 60;
    // The four lines are STR, DEX, INT and CON. The array of values and the array of name keys
    // must keep the same order, as both are read with the same index.
    stats.Fill(4, [row, now](int stat, ClassStatRow& line) {
        const auto of = [stat](const CharacterTable& of) {
            return int(std::array{of.STR, of.DEX, of.INT, of.CON}[size_t(stat)]);
        };
        // Without a row for the present class the gain is 0, and the line reads as unchanged.
        const int value = of(*row), gain = now ? value - of(*now) : 0;
        line.nameText.SetKey(std::array{"StatName_1", "StatName_2", "StatName_3", "StatName_4"}[size_t(stat)]);
        // With 15 now, a class with 18 shows "18 (+3)", one with 12 shows "12 (-3)" and one with
        // 15 shows "15 (-)". The minus comes from the number itself, so only the gain needs a sign
        // in its format.
        line.valueText.SetText(gain > 0   ? Format("{0} (+{1})", value, gain)
                               : gain < 0 ? Format("{0} ({1})", value, gain)
                                          : Format("{0} (-)", value));
        // The gauge is full at 60.
        line.stateGage.Set(value, kHighest);
        line.valueText.OnColorChanger(gain > 0 ? 2 : gain < 0 ? 1 : 0);
    });
}

void UIChangeClassInfoPanel_Last::ShowRewards() {
    const auto rows = ClassQuests::RewardsFor(Chosen()->ClassType);
    const bool isReceived = ClassQuests::StateOfReward() == ClassQuests::Reward::Received;
    // Ready means two things. For a beginner it is that a second class may now be chosen;
    // afterwards it is that the reward waits, and then only on the card of the character's own
    // class.
    const bool isReady = ClassQuests::IsBeginner() ? ClassQuests::MayChoose()
                                                   : ClassQuests::StateOfReward() == ClassQuests::Reward::Waiting &&
                                                         characterTid == NetData::GetCharInfoCharacterTid();
    rewardTitleText.SetActive(!rows.empty());
    rewardNotiText.SetActive(!rows.empty() && (isReceived || isReady));
    // Received comes first if both hold. With neither, the text is hidden, so its key does not
    // matter.
    rewardNotiText.SetKey(isReceived ? "ClassUp_0011" : "ClassUp_0014");
    rewards.SetScrollItems(int(rows.size()), [this, rows](int at, InvenObject& cell) {
        cell.Init_View(rows[size_t(at)]->RewardItem, uint64_t(rows[size_t(at)]->Value));
        // The class is read when the cell is pressed, so the popup shows whichever class is
        // selected then.
        cell.OnClick(ui::Sound::Press,
                     [this] { UIMgr::OpenPanel<UIClassChangeRewardPopup>(uint32_t(Chosen()->ClassType)); });
        UIMgr::CreateReddotObject(&cell, {eReddotContentsType::ChangeClass}, {ClassQuests::kRewardWaits});
    });
}

void UIChangeClassInfoPanel_Last::ShowWay() {
    const bool isBeginner = ClassQuests::IsBeginner(), mayChoose = ClassQuests::MayChoose();
    questNotiText.SetActive(isBeginner);
    questNotiText.SetText(GetLocaleByTid(mayChoose ? "ClassUp_0009" : "ClassUp_0008"));
    questNotiText.OnColorChanger(mayChoose ? 2 : 0);
    const ClassQuests::Price price = ClassQuests::PriceOfChange();
    const bool isMine = characterTid == NetData::GetCharInfoCharacterTid();
    // The present class cannot be chosen again, so its button is hidden.
    classFixBtn.SetActive(!isMine);
    classFixBtn.SetNameText(GetLocaleByTid("CommonUI_0196"));
    // The first change is free: a beginner sees neither item nor count. From one second class to
    // another, the button shows the price.
    classFixBtn.SetImage(isBeginner ? 0 : price.itemTid);
    classFixBtn.SetCountText(isBeginner ? std::string() : Format("{0:N0}", price.count));
    // A beginner needs the finished quest line and others need the price. While a request is under
    // way, the button is disabled for both.
    classFixBtn.SetInteractable(!asking && (isBeginner ? mayChoose : ClassQuests::CanPay()));
}

void UIChangeClassInfoPanel_Last::OpenQuests() {
    if (!UILogic::Passes(UILogic::MayOpen(0, {Ask::FieldStage}))) return;
    const uint32_t from = ClassQuests::LevelOfQuests();
    // A character on the limit passes: with a limit of 30, level 29 gets the message and level 30
    // goes on.
    if (NetData::GetCharInfoCurrentLevel() < from)
        return UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleFormatByTid("CommonSMG_0078", from));
    // This window closes only if the quest window did open, so the player is not left with
    // neither.
    if (UIMgr::OpenPanel<UIQuestPanel>(0u, eQuestTab::ClassLvUp)) Close();
}

// ---- becoming it

void UIChangeClassInfoPanel_Last::OnClass() {
    // Checked before the question is asked, so a player in battle never sees the confirmation.
    if (ports::GetMainPlayer().isInBattle) return UIMgr::Refuse("CommonUI_1272");
    UIMgr::OpenPanel<UIClassChangeConfirm>(characterTid, platform::Bound<void()>{this, [this] { ChangeClass(); }});
}

void UIChangeClassInfoPanel_Last::ChangeClass() {
    // A second confirmation during a running request ends here, so one change is not asked for
    // twice. Being alive is checked now because the question may have stood open for a while.
    if (asking || !UILogic::Passes(UILogic::MayOpen(0, {Ask::Alive}))) return;
    asking.Run([this] { return MClient::OnReqCharacterClassChange(characterTid); },
               [](const auto& reply) {
                   // The question closes on any reply, also on an error. The main window stays, so
                   // the player can try again.
                   UIMgr::Close<UIClassChangeConfirm>();
                   if (reply.error && reply.error->Code == projectvosk_enum::eServerErrorCode::CoolTime)
                       UIMgr::Refuse("ClassUp_0018");
                   // Triggered on success only; the new class itself is stored by the handler of
                   // ResCharacterClassChange.
                   if (reply) EventListner::TriggerEvent(events::ClassChange, eRedDotContentsUpdateType::Delete, 0);
               });
}

// ---- its life

void UIChangeClassInfoPanel_Last::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // The mode spans the time the panel is enabled, and OnPanelDisable ends it.
    WorldModelingHelper::EnableWorldModelingMode();
}
void UIChangeClassInfoPanel_Last::OnPanelDisable() {
    // The skill windows were opened from here, from an icon or a card, and must not outlive this
    // panel.
    UIMgr::Close<UISkillDetailedInfoPanel>();
    UIMgr::Close<UISkillInfoPanel>();
    // The model is released while the modeling mode is still on; the mode ends after it.
    Undress();
    WorldModelingHelper::DisableWorldModelingMode();
    UIBasePanel::OnPanelDisable();
}

// ---- the question

void UIClassChangeConfirm::AwakeInit() {
    UIBasePanel::AwakeInit();
    canelButton.OnClick(ui::Sound::Close, [this] { Close(); });
    // The window stays open after the press. The reply to the request closes it, or the news of
    // the changed class.
    Btn_Change.OnClick(ui::Sound::Press, [this] { confirmed(); });
}

void UIClassChangeConfirm::LateInit(uint32_t characterTid, platform::Bound<void()> to) {
    confirmed = std::move(to);
    const CharacterTable* row = GetCharacterByTid(characterTid);
    classNameText.Set(row ? GetLocaleByTid(row->ClassName) : std::string_view());
    classDescText.Set(row ? GetLocaleByTid(row->ClassDes) : std::string_view());
    // The note on traits and the cost concern a change from a second class. Skill traits are
    // cleared only then, and the first change costs nothing.
    traitsText.SetActive(!ClassQuests::IsBeginner());
    cost.SetActive(!ClassQuests::IsBeginner());
    const ClassQuests::Price price = ClassQuests::PriceOfChange();
    cost.Init(
        {.costItemTid = price.itemTid, .cost = price.count, .haveCnt = NetData::GetStackableItemCount(price.itemTid)});
    // For a beginner the quest line is not checked here, because the button that leads to this
    // question already requires it.
    Btn_Change.SetInteractable(ClassQuests::IsBeginner() || ClassQuests::CanPay());
}
