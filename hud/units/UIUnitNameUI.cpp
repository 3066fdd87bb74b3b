/*
 * Draws the plate over a unit and keeps it in step with the unit. Init ties the plate to its unit,
 * and Refresh rebuilds what changes seldom: it first switches the marks and the title off, then
 * lets the part for players, monsters or NPCs switch on what applies, and finally sets brackets
 * and scan number. OnFollow does what changes constantly: hiding who waits in a relay, the main
 * player's bars, and the figure that a tutorial points at. Refresh does nothing without a unit, so
 * Follow has to come first.
 */
#include "hud/units/UIUnitNameUI.h"

#include <algorithm>
#include <cmath>

#include "client/model/contents/ContentsMode.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "platform/render/Views.h"
#include "platform/text/Format.h"
#include "platform/ui/Screen.h"
#include "rules/quest/QuestPeople.h"
#include "rules/social/Relation.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/TutorialMark.h"
#include "ui/theme/Brush.h"
#include "ui/theme/Looks.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using GameCoreGroupLowData::GetLocaleByTid;
using ui::Color;

namespace {

using namespace ui::colour;

constexpr Color kWhite = White(1);

// The wished height leaves 5 above the font size, so a size of 14 asks for a row of 19.
void Style(ui::Text& text, float size, ui::Along along = ui::Along::Centre) {
    text.SetLook(ui::look::kHudText);
    text.SetFontSize(size);
    text.SetAlign(along);
    text.SetWish({.height = size + 5});
}

bool IsTeamMatch() {
    using enum projectvosk_enum::eContentsType;
    const auto mode = NetData::CurrentStageModeType();
    return mode == eContentsType_3vs3 || mode == eContentsType_5vs5;
}

// The first match wins: in a team match only the side counts, and neither self-defence nor
// alignment shows.
Color ColourOf(const UnitBase& player) {
    if (IsTeamMatch()) return player.isTeam ? kTeam : kOpponent;
    if (player.GetActorBaseInfo()->SelfDefenseTarget) return kAggressor;
    return ColourOfAlignment(player.GetCurrentTendency());
}

// Of what this person has to say; 0 for nothing.
gamedata::Number QuestTypeOf(uint32_t npcTid) {
    // A current quest goes before a repeat quest, which is only looked up when the first has
    // nothing.
    if (const auto* talk = UIQuestHelper::GetCurrentQuestNpcInfo(npcTid)) return talk->QuestType;
    const auto* quest = GameCoreGroupLowData::GetQuestInfo(UIQuestHelper::GetRepeatQuestNPCQuestTid(npcTid));
    return quest ? quest->QuestType : 0;
}

}  // namespace

// The weight is the share of the way from 0 to the end on the same side. With an end of 1000, 250
// points give 1 - 750/1000 = 0.25, a quarter of the way from white to kDiamond. With an end of
// -2000, -500 points give the same quarter towards kBad, as both signs cancel out.
Color ColourOfAlignment(int32_t points) {
    const int32_t end = points < 0 ? GameCoreGroupLowData::GetChaoticMinTendencyPoint()
                                   : GameCoreGroupLowData::GetLowfulMaxTendencyPoint();
    // An end of 0 would be divided by below.
    if (!end) return kWhite;
    const float weight = std::clamp(1 - std::abs(float(end - points) / float(end)), 0.f, 1.f);
    return Lerp(kWhite, points < 0 ? kBad : kDiamond, weight);
}

UIUnitNameUI::UIUnitNameUI(ui::Node* parent, const char* name) : OverUnit(parent, name) {
    const auto row = [](float spacing) {
        return ui::Layout{.flow = ui::Flow::Row,
                          .spacing = spacing,
                          .across = ui::Align::Centre,
                          .fitWidth = true,
                          .fitHeight = true};
    };
    SetLayout({.flow = ui::Flow::Column, .across = ui::Align::Centre, .fitWidth = true, .fitHeight = true});
    titleRow.SetLayout(row(4));
    nameRow.SetLayout(row(5));
    HPMPGroup.SetLayout({.flow = ui::Flow::Column, .spacing = 1, .fitWidth = true, .fitHeight = true});
    for (ui::Icon* mark : {&guildBGImage, &unionMarkImage, &enemyMarkImage, &bossMarkImage}) {
        mark->SetLook(ui::look::kSymbol);
        mark->SetWish({.width = 17, .height = 17});
    }
    // Has to come after the loop, which gave this one 17 like the other marks.
    guildBGImage.SetWish({.width = 22, .height = 22});
    guildMarkImage.SetLook(ui::look::kSymbol);
    guildMarkImage.Fill(5);
    // Kept out of the column's layout, since PlaceFigure puts it over the unit's body.
    figure.SetWish({.ignored = true});
    for (ui::Gauge* bar : {&hpBar, &mpBar}) {
        bar->SetLook(ui::look::kThinGauge);
        bar->SetWish({.width = 74, .height = 5});
    }
    Style(scanNumText, 15);
    Style(titleNameText, 12);
    Style(mainNameText, 14);
    Style(leftBracket, 17);
    Style(rightBracket, 17);
    unionMarkImage.SetSprite("icon_link");
    enemyMarkImage.SetSprite("icon_battle");
    leftBracket.Set("❮");
    rightBracket.Set("❯");
    scanNumText.SetColor(kGold);
    npcBtn.SetWish({.width = 34, .height = 34});
    npcBtn.OnClick(ui::Sound::Press, [this] {
        // Both are looked up at the click, as either may be gone by then.
        if (UnitBase* player = CharacterMgr::m_MainPlayer.Get(); player && Unit()) player->OnFindNPCEvent(*Unit());
    });
}

void UIUnitNameUI::Init(UnitBase& unit) {
    constexpr float kCloser = 16;  // the farther the camera, the higher it would float
    // Ties the plate to the unit, without which Refresh would return at once. The height of 0 is
    // provisional: Refresh follows again with the real one.
    Follow(unit, 0);
    SetOffset({0, -kCloser});
    Refresh();
    // Ends here for all but NPCs, so only they move to the end of the siblings and get a tutorial
    // mark.
    if (!unit.GetNpcData()) return SetFirstSibling();
    SetLastSibling();
    ui::MarkForTutorial(*this, {.tag = ui::TagOfPerson(unit.GetNpcData()->TID), .last = &figure});
}

void UIUnitNameUI::Refresh() {
    if (!Unit()) return;
    const UnitBase& unit = *Unit();
    Follow(*Unit(), NameHeight(unit));  // it may have become a wolf
    // The parts below mostly switch things on and may return early, so a mark left from an earlier
    // state, such as a guild since left, would stay if it weren't cleared here. The title is
    // emptied for the same reason.
    for (ui::Node* each : {(ui::Node*)&npcBtn, (ui::Node*)&guildBGImage, (ui::Node*)&unionMarkImage,
                           (ui::Node*)&enemyMarkImage, (ui::Node*)&bossMarkImage})
        each->SetActive(false);
    SetTitle({}, kTitle);
    if (unit.GetUnitType() == eUnitType::Player) ShowPlayer(unit);
    if (unit.GetUnitType() == eUnitType::Monster) ShowMonster(unit);
    if (unit.GetUnitType() == eUnitType::Npc) ShowPerson(unit);

    const bool isAttacked = CharacterMgr::isMainPlayerAttackTarget(unit.GetSuid());
    // An attacked unit counts as a target too, so it gets the brackets, only in kBad and not in
    // kGlow.
    const bool isTarget = isAttacked || CharacterMgr::isMainPlayerTarget(unit.GetSuid());
    for (ui::Text* bracket : {&leftBracket, &rightBracket}) {
        bracket->SetActive(isTarget);
        bracket->SetColor(isAttacked ? kBad : kGlow);
    }
    const int32_t number = CharacterMgr::GetScanUnitIndex(unit.GetSuid());
    // -1 stands for a unit that the scan didn't number. The text below is then "-1", but switched
    // off.
    scanNumText.SetActive(number != -1);
    scanNumText.Set(std::to_string(number));
    HPMPGroup.SetActive(unit.isMainPlayer());
    // Has to come last: it reads whether name and number ended up switched on.
    Unit()->SetFxQuestEffectPosition(mainNameText.IsSwitchedOn(), scanNumText.IsSwitchedOn());
}

void UIUnitNameUI::OnFollow() {
    const UnitBase& unit = *Unit();
    // Equal values mean that the state is wrong: waiting and shown, or not waiting and hidden.
    // Either way the flip puts it right, and in the other two cases nothing is touched.
    if (unit.WaitsInRelay() == IsShown()) Show(!IsShown());  // who waits isn't seen
    // Only an NPC that a talk tutorial names needs the figure, and that is just who doesn't give
    // way.
    if (!GivesWay()) PlaceFigure();
    if (!unit.isMainPlayer()) return;
    hpBar.Set(unit.GetCurrentHp(), unit.GetCurrentMaxHp());
    mpBar.Set(unit.GetCurrentMp(), unit.GetCurrentMaxMp());
}

void UIUnitNameUI::PlaceFigure() {
    const auto* camera = InGameCameraMgr::GetCurrentCamera();
    const ui::Screen* screen = GetScreen();
    if (!camera || !screen) return;
    constexpr float kBreadth = 0.45f;  // of the height
    const auto onScreen = [&](float metresAbove) {
        const auto pixels = camera->ToScreen(Unit()->Position() + platform::Vector3{0, metresAbove, 0});
        const ui::Vector2 at = screen->FromPixels({pixels.x, pixels.y});
        // Turns the vertical axis over, so that y grows downwards: on a screen 720 high, a point
        // at 200 becomes 520.
        return ui::Vector2{at.x, screen->Size().y - at.y};
    };
    const ui::Vector2 feet = onScreen(0);
    // The feet have the greater y, so the difference is positive. Feet at (640, 500) and a head at
    // y 300 give a height of 200 and a breadth of 90.
    const float height = feet.y - onScreen(NameHeight(*Unit())).y, breadth = height * kBreadth;
    const ui::Rect name = Bounds();
    // The figure is a child of the plate, so the plate's own corner is taken off. With the numbers
    // above, its left edge is at 595 and its top at 300 on the screen before that.
    figure.Place({feet.x - breadth / 2 - name.x, feet.y - height - name.y, breadth, height});
}

// Who is pointed at has to be seen.
bool UIUnitNameUI::GivesWay() const {
    // Units without NPC data give way in any case; an NPC does unless a talk tutorial contains it.
    const Npc_InfoTable* person = Unit()->GetNpcData();
    return !person || !TutorialMgr::instance()->isContainsNPCTalkTutorial(person->TID);
}

// An empty text is never switched on, whatever the caller asks for.
void UIUnitNameUI::SetName(std::string_view text, Color color, bool shown) {
    mainNameText.SetPlain(text);
    mainNameText.SetColor(color);
    mainNameText.SetActive(shown && !text.empty());
}
void UIUnitNameUI::SetTitle(std::string_view text, Color color) {
    titleNameText.SetPlain(text);
    titleNameText.SetColor(color);
    titleNameText.SetActive(!text.empty());
}

void UIUnitNameUI::ShowPlayer(const UnitBase& unit) {
    const auto& options = SettingDataSet::GetSettingPanelData().gameData.character;
    // One's own name depends on its option alone. The condition after the colon is taken as a
    // whole, so being a target matters only for others.
    const bool isShown =
        unit.isMainPlayer() ? options.showMyName : options.showOtherName || CharacterMgr::isMainPlayerTargets(unit);
    SetName(unit.GetNickName(), ColourOf(unit), isShown);
    ShowGuild(unit);
}

// The guild's name shows on those whom it concerns: one's own, an enemy's, a target's.
void UIUnitNameUI::ShowGuild(const UnitBase& unit) {
    const auto& info = *unit.GetActorBaseInfo();
    const Relation relation = RelationTo(info);
    const bool concerns =
        unit.isMainPlayer() || relation.isGuild || relation.isAlert || CharacterMgr::isMainPlayerTargets(unit);
    // Returning here leaves title and marks off, as Refresh cleared them.
    if (info.GuildName->empty() || (!concerns && !relation.isUnion)) return;
    SetTitle(*info.GuildName, kTitle);
    // Exactly one of the three marks goes on: the union's if there is a union, else the enemy's
    // for somebody else on alert, else the guild's emblem. A guild both in union and on alert thus
    // shows only the union's. The emblem's line reads the enemy mark, so it has to follow it.
    unionMarkImage.SetActive(relation.isUnion);
    enemyMarkImage.SetActive(relation.isAlert && !relation.isUnion && !unit.isMainPlayer());
    guildBGImage.SetActive(!relation.isUnion && !enemyMarkImage.IsSwitchedOn());
    guildBGImage.SetSprite(ResourcesLoader::GetGuildMarkSprite(info.GuildBackId));
    guildBGImage.SetGrade(ResourcesLoader::GetGuildMarkTint(info.GuildBackId));
    guildMarkImage.SetSprite(ResourcesLoader::GetGuildMarkSprite(info.GuildIconId));
}

void UIUnitNameUI::ShowMonster(const UnitBase& unit) {
    const MonsterTable* row = unit.GetMonsterData();
    if (!row) return;
    bossMarkImage.SetActive(unit.IsBossMonster());
    // "0" in the table means that there is no title.
    if (row->Title != "0") SetTitle(GetLocaleByTid(row->Title), kTitle);
    SetName(unit.GetMonsterName(), kWhite);
}

void UIUnitNameUI::ShowPerson(const UnitBase& unit) {
    const Npc_InfoTable* row = unit.GetNpcData();
    if (!row) return;
    // The plate may be there for another reason, such as a scan, while the option is off. Name and
    // title then stay hidden, but the button below can still show.
    const bool isShown = SettingDataSet::GetSettingPanelData().gameData.character.showNPCName ||
                         TutorialMgr::instance()->isContainsNPCTalkTutorial(row->TID);
    SetName(unit.GetNpcName(), kPerson, isShown);
    if (isShown) SetTitle(GetLocaleByTid(row->NpcTitle), kPerson);
    const gamedata::Number quest = QuestTypeOf(row->TID);
    // A quest's icon goes before the NPC's own. If the chosen one is empty, the button stays off.
    const std::string_view icon =
        quest ? UIQuestHelper::GetNpcTalkIconName(quest) : std::string_view(row->NpcModelIcon);
    npcBtn.SetLook(platform::Format("{0}:{1}", ui::look::kHudButton, ui::SignOfSprite(icon)));
    npcBtn.SetActive(!icon.empty());
}
