/*
 * Fills the cells that show relics: the bare icon, the row with a description, the player's row
 * with its lock, the group in the book, and the light in the ring's middle. Each Init takes an id,
 * looks up the table row and sets the parts, and it can be called again on the same cell for
 * another relic. Presses go back through stored callbacks or open a popup, while a change of lock
 * starts in the player's row. The lock rules themselves are asked of Relics.
 */
#include "features/relics/RelicSlots.h"

#include "client/reddot/ReddotMgr.h"
#include "client/requests/Trade.h"
#include "features/relics/RelicPopups.h"
#include "features/relics/RelicRules.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemTexts.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile originLayout{"UIHallOfGodOrigin", R"(
    size    44x44
    fill    0,0   light~symbol.big
    fill    0,0   mainImg~symbol.big
)"};

void UIRelicObject::Init(uint32_t relic) {
    const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
    // An unknown relic gets an empty face, which wipes what the cell showed before.
    Set(row ? ui::ItemFace{.sprite = std::string(row->RelicGroupIcon), .grade = row->RelicGrade} : ui::ItemFace{});
}
void UIRelicObject::SetClickAction(platform::Callback<void()> action) {
    // Must be read before the move, after which action can no longer be relied on. Hears() uses
    // the flag: with an empty action the icon lets the press through to the row.
    hasAction = bool(action);
    OnClick(ui::Sound::Press, std::move(action));
}

// ---- a relic and what it does

UIRelicInfoSlot::UIRelicInfoSlot() {
    relicBtn.SetRole(ui::Role::WholeRow);
    descText.SetRole(ui::Role::Message);
    // The button is given no sound of its own, so a row without a callback stays silent.
    relicBtn.OnClick([this] {
        if (!clicked) return;
        ui::PlaySound(ui::Sound::Tab);
        clicked(relicTid);
    });
    SetHold(false);
    SetSelect(false);
}
void UIRelicInfoSlot::Init(uint32_t relic) {
    relicTid = relic;
    const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
    if (!row) return;
    relicObj.Init(relic);
    relicNameText.Set(GetLocaleByTid(row->RelicName));
    relicNameText.OnColorChangerByGrade(row->RelicGrade);
    const Skill_InfoTable* skill = Relics::SkillOf(*row);
    // A relic of stats has only its effect text; one that is a skill gets the skill's description
    // after the dot.
    descText.Set(ItemHelper::GetRelicEffectText(relic) +
                 (skill ? Format(" · {0}", GetLocaleByTid(skill->SkillDes)) : ""));
    powerText.Set(Format("{0:N0}", Relics::PowerOf(relic)));
}

// ---- the player's

UIHallOfGodListSlot::UIHallOfGodListSlot() {
    statText.SetRole(ui::Role::Message);
    rowBtn.SetRole(ui::Role::WholeRow);
    // The row is looked up before clicked runs, because the panel's callback refreshes the list
    // and may fill this cell with another relic. A cell without a relic row stops here, before it
    // could call an empty callback.
    rowBtn.OnClick(ui::Sound::Tab, [this] {
        const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
        if (!row) return;
        ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::HallOfGodRelicInfo, relic);
        clicked(relic);
        UIMgr::OpenPanel<UIRelicListPopup>(uint32_t(row->RelicBookGroup));
    });
    lockBtn.OnClick([this] { SwitchLock(); });
}

void UIHallOfGodListSlot::Init(const NetData::PrayRelicData& data, bool isSelected,
                               platform::Callback<void(uint32_t relic)> onClick) {
    relic = data.relicid;
    isLocked = data.is_lock;
    clicked = std::move(onClick);
    const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
    // Show switches all four parts together, so it has to come first; the select frame and the
    // lock button are then narrowed by their own conditions.
    Show(row);
    selectObj.SetActive(row && isSelected);
    if (!row) return;
    relicObj.Init(relic);
    nameText.Set(GetLocaleByTid(row->RelicName));
    nameText.OnColorChangerByGrade(row->RelicGrade);
    statText.Set(ItemHelper::GetRelicEffectText(relic));
    lockBtn.SetActive(row->RelicLockType);
    // The button names what a press will do, not the present state.
    lockBtn.SetKey(isLocked ? "Relic_Unlock" : "CommonUI_1600");
    UIMgr::CreateReddotObject(&relicObj, {eReddotContentsType::HallOfGodRelicInfo}, {relic});
}
// Turns the cell into the empty place after the last relic. The cell may have shown a relic
// before, so its id, callback, grade colour and red dot are all taken back.
void UIHallOfGodListSlot::InitLocaleGroup() {
    relic = 0;
    clicked = {};
    Show(false);
    nameText.SetKey("HallOfGod_UI_00003");
    nameText.OnColorChangerByGrade(0);
    UIMgr::ClearReddotObject(&relicObj);
}
void UIHallOfGodListSlot::Show(bool isRelic) {
    for (ui::Node* part : std::initializer_list<ui::Node*>{&relicObj, &statText, &lockBtn, &selectObj})
        part->SetActive(isRelic);
}

// Unlocking is requested at once, while locking goes through a popup and only after the limit has
// been checked.
void UIHallOfGodListSlot::SwitchLock() {
    ui::PlaySound(isLocked ? ui::Sound::Unlock : ui::Sound::Lock);
    if (isLocked) {
        asking.Run([this] { return MClient::OnReqHallOfGodPrayRelicLock(relic, false); });
        return;
    }
    const uint32_t most = Relics::MostLocks();
    // MostLocks is 0 without a level row too; leaving here keeps that case from being told as a
    // level too low for locks.
    if (!Relics::Level()) return;
    // No locks at this level: the message names the lowest level of prayer that has them. With a
    // limit of 3, a third lock still gets the popup and a fourth is refused.
    if (!most)
        UIMgr::ShowToastMessage(eToastType::Type_Error,
                                GetLocaleFormatByTid("HallOfGod_UI_00002", GetHallOfGodCanLockMinPrayLv()));
    else if (Relics::LockCount() >= most)
        UIMgr::Refuse("CommonUI_1596");
    else
        UIMgr::OpenPanel<UIRelicLockPopup>(uint32_t(relic));
}

// ---- the book

UIHallOfGodBookSlot::UIHallOfGodBookSlot() {
    rowBtn.SetRole(ui::Role::WholeRow);
    rowBtn.OnClick(ui::Sound::Tab, [this] { UIMgr::OpenPanel<UIRelicListPopup>(uint32_t(group)); });
}
// A grade of 0 stands for a group of which nothing is owned: the cell turns grey and holdText
// takes its other key.
void UIHallOfGodBookSlot::Init(uint32_t bookGroup, uint32_t grade) {
    group = bookGroup;
    const auto rows = GetHallOfGodRelicInfosByBookGroup(group);
    if (rows.empty()) return;
    // Icon and name are the group's, so any of its rows would do; the check above makes sure that
    // there is a first one.
    const HallOfGod_RelicTable& first = **rows.begin();
    relicIcon.SetSprite(first.RelicGroupIcon);
    relicIcon.SetGrade(grade);
    nameText.Set(GetLocaleByTid(first.RelicGroupName));
    nameText.OnColorChangerByGrade(grade);
    holdText.SetKey(grade ? "CommonUI_1591" : "CommonUI_1592");
    SetGrey(!grade);
    UIMgr::CreateReddotObject(&relicIcon, {eReddotContentsType::HallOfGodRelicBook}, {group});
}

// ---- the middle of the ring

UIHallOfGodOrigin::UIHallOfGodOrigin(Node* parent, const char* name) : View(parent, name) {
    mainImg.SetActive(false);
    light.SetActive(false);
    light.SetSprite("holy_light");
}

void UIHallOfGodOrigin::Init(uint32_t grade, bool needEffect, bool needRemoveEffect) {
    mainImg.SetActive(grade);
    mainImg.SetSprite(Format("hall_origin_{0}", grade));
    mainImg.SetGrade(int(grade));
    if (!needEffect && !needRemoveEffect) return;
    constexpr float kSmall = 0.4f, kWide = 3;
    constexpr double kSeconds = 0.8;
    light.SetActive(true);
    light.SetGrade(int(grade));
    light.SetScale(needEffect ? kSmall : kWide);
    light.SetAlpha(1);
    // Both old tweens have to stop first, or they would go on changing the scale and alpha that
    // the new ones drive.
    spreading.Stop();
    fading.Stop();
    const float end = needEffect ? kWide : kSmall;
    spreading = ui::ScaleTo(&light, {end, end}, kSeconds);
    fading = ui::FadeTo(&light, 0, kSeconds);
}
