/*
 * Keeps the main player's plate up to date: life, mana, class icon, attack and defence, combat
 * power and the badges for effects. Wire ties events to the single updaters and Refresh runs them
 * together. Life, mana, stats and combat power first ask IsToldLater, which holds them back while
 * NotShowCombatPowerNoti is set and has the part redrawn once it is cleared. Apart from the
 * drawing, the event for a change of class puts granted weapons in hand.
 */
#include "hud/character/UIHUDCharacterInfo.h"

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "hud/menu/HudBadges.h"
#include "hud/panel/OpensPanel.h"
#include "platform/text/Format.h"
#include "platform/ui/Motion.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemUse.h"
#include "rules/quest/QuestEvents.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Buffs.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

using platform::Format;
using projectvosk_enum::eActorTotalStat;
using projectvosk_enum::eEquipSlotType;

class UICharacterInfoPanel;

namespace {

// By the kind of attack, from 1 on.
struct AttackKind {
    eActorTotalStat stat;
    const char* icon;
};
// The order is the meaning: kind 1 is at index 0, kind 3 at index 2. A new kind has to be added at
// the end.
constexpr AttackKind kAttackKinds[] = {{eActorTotalStat::TotalMeleeMaxAttack, "sword"},
                                       {eActorTotalStat::TotalRangedMaxAttack, "bow"},
                                       {eActorTotalStat::TotalMagicMaxAttack, "staff"}};

void ShowShare(ui::Gauge& bar, ui::Text& text, uint32_t now, uint32_t most) {
    bar.Set(now, most);
    text.Set(Format("{0:N0}/{1:N0}", now, most));
}

// What a change of class gives; only the weapons go where weapons belong.
void WearGranted(const protocol::Shared<razevazurov_urediv::ResultGetItem>& granted) {
    if (!granted) return;
    for (const auto& gear : granted->recv_equip_array) {
        const Item_EquipTable* row = GameCoreGroupLowData::GetItemEquipByTid(gear->Tid);
        // A piece is put on if it is a weapon, the character isn't refused its use and the
        // comparison of grades speaks for it. The cheap look at the row comes first and also
        // guards against a missing one. If several pieces pass, each sends its own request for the
        // same place, 0.
        if (row && row->EquipSlotType == eEquipSlotType::EquipSlotType_Weapon &&
            !ItemHelper::ReturnItemUseable(gear->Tid).IsRefused() && ItemHelper::ItemGradeComparison(gear->Tid))
            UILogic::OnEquipment(gear->Gsn, eEquipSlotType::EquipSlotType_Weapon, 0);
    }
}

// These names are the strings given to the members in the header, so a renaming has to be made in
// both. levelUpFlash has no entry here.
const ui::LayoutFile layout{"UIHUDCharacterInfo", R"(
    size          350x114  hud.plate
    left          8,-14   classIcon@68
    top-left      86,10   column 5  hpBar 246x18 mpBar 246x14
    centre        34,-38  hpText
    centre        34,-17  mpText
    bottom-left   86,29   row 4   atkIcon@16 atkText defIcon@16 defText mDefIcon@16 mDefText
    bottom-left   86,8    row 6   battlePointLocaleText battlePointNumText
    top-left      0,0     charInfoBtn~dim.clear 82x114
    left          8,77    row 4   buffIconBtn@34 buffCountText deBuffIconBtn@34 deBuffCountText
)"};

}  // namespace

void UIHUDCharacterInfo::Wire() {
    OpensPanel<UICharacterInfoPanel>(charInfoBtn, ui::Sound::Press);
    ShowBadges(charInfoBtn, {eReddotContentsType::CharacterInfoEquip, eReddotContentsType::ChangeClass});
    OpensPanel<UIBuffPanel>(buffIconBtn, ui::Sound::Press);
    // The same panel as for the buffs, but with DEBUFF as an argument.
    OpensPanel<UIBuffPanel>(deBuffIconBtn, ui::Sound::Press, BuffTap::DEBUFF);
    Listen(events::MainPlayerHpMpChanged, [this] {
        UIUpdataCharHP();
        UIUpdataCharMP();
    });
    Listen(events::NotiChangeClassItem, WearGranted);
    Listen(events::NotiCombatPower, [this] { CombatPowerUpdate(); });
    Listen(events::NotiCharacterClassChange, [this] { SetClassIcon(); });
    Listen(events::RefreshCharacterInfoPanel, [this] { SetSimpleStats(); });
    Listen(events::BuffAddEventName, [this] { CheckBuffData(); });
}

void UIHUDCharacterInfo::Refresh(HUDType) {
    UIUpdataCharHP();
    UIUpdataCharMP();
    SetClassIcon();
    SetSimpleStats();
    CombatPowerUpdate();
    CheckBuffData();
    UpdateSettingPanelOption();
}

void UIHUDCharacterInfo::UIUpdataCharHP() {
    const ports::MainPlayer player = ports::GetMainPlayer();
    // The order of the two tests matters: in battle IsToldLater isn't even called, so the bar is
    // drawn at once and no waiting routine is started from here.
    if (!player.isInBattle && IsToldLater()) return;
    ShowShare(hpBar, hpText, player.hp, player.maxHp);
}
void UIHUDCharacterInfo::UIUpdataCharMP() {
    const ports::MainPlayer player = ports::GetMainPlayer();
    if (!player.isInBattle && IsToldLater()) return;
    ShowShare(mpBar, mpText, player.mp, player.maxMp);
}

// Nothing here tells how an enhancement ends before its window does; but in battle one has to see one's life.
bool UIHUDCharacterInfo::IsToldLater() {
    // The answer true means that the caller must draw nothing now. It isn't a mere question: the
    // lines below also see to it that the drawing is made up for.
    if (!NetClientData::NotShowCombatPowerNoti) return false;
    // The part is handed over as a parameter, not captured: a coroutine keeps its parameters in
    // its own frame, while captures would live in the lambda, which is gone when this method
    // returns.
    const auto wait = [](UIHUDCharacterInfo& self) -> platform::Routine {
        co_await platform::Until([] { return !NetClientData::NotShowCombatPowerNoti; });
        // The whole part is redrawn, since the routine doesn't know which of the updaters were
        // held back.
        self.Redraw();
    };
    // One routine under this name serves all who were held back. A Refresh out of battle asks four
    // times, for life, mana, stats and combat power, but starts it once.
    if (!panel.IsRunning("TellPower")) panel.Run(wait(*this), "TellPower");
    return true;
}

void UIHUDCharacterInfo::SetSimpleStats() {
    if (IsToldLater()) return;
    const uint32_t kind = ItemHelper::GetCurrentAttackKind();
    // Kinds 1 to 3 become indices 0 to 2. Anything else, such as 0 or 4, takes index 0, so icon
    // and number still belong together.
    const AttackKind& attack = kAttackKinds[kind >= 1 && kind <= std::size(kAttackKinds) ? kind - 1 : 0];
    atkIcon.SetSprite(attack.icon);
    atkText.Set(std::to_string(NetData::GetCharacterStatType(attack.stat)));
    defText.Set(std::to_string(NetData::GetCharacterStatType(eActorTotalStat::TotalPhysicalDefense)));
    mDefText.Set(std::to_string(NetData::GetCharacterStatType(eActorTotalStat::TotalMagicDefense)));
}

void UIHUDCharacterInfo::SetClassIcon() {
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(NetData::GetCharInfoCharacterTid()));
}

void UIHUDCharacterInfo::CombatPowerUpdate() {
    if (IsToldLater()) return;
    battlePointNumText.Set(Format("{0:N0}", NetData::GetTotalComBatPower()));
}

// Passive effects make the badge show without a number.
void UIHUDCharacterInfo::CheckBuffData() {
    const auto show = [](ui::Button& badge, ui::Text& text, bool on, int count) {
        badge.SetActive(on);
        text.SetActive(on && count > 0);
        text.Set(std::to_string(count));
    };
    show(buffIconBtn, buffCountText, SkillTableHelper::HasBuffData(), SkillTableHelper::BuffSkillCount());
    // For harmful effects the count alone decides about the badge, whereas the buffs above ask
    // HasBuffData separately and can show with a count of 0.
    const int bad = SkillTableHelper::DeBuffSkillCount();
    show(deBuffIconBtn, deBuffCountText, bad > 0, bad);
}

void UIHUDCharacterInfo::UpdateSettingPanelOption() {
    const bool on = SettingDataSet::GetSettingPanelData().gameData.character.showCharStat;
    // Only these numbers obey the setting; bars, icons and combat power stay visible.
    for (ui::Text* text : {&hpText, &mpText, &atkText, &defText, &mDefText}) text->SetActive(on);
}

void UIHUDCharacterInfo::ShowHudLevelUpAnimation() {
    // Made opaque first, so that a second rise in level during the fade flashes in full again.
    levelUpFlash.SetAlpha(1);
    ui::FadeTo(&levelUpFlash, 0, 1.2);
}
