/*
 * Leads from a content's number to the window that shows it. kTargets holds a row for each known
 * number with an opener, the panel's class name and, for some, a HUD button; FindTarget is how the
 * functions below reach it. MayOpen and OpenContent are apart: the first runs the checks it is
 * given and returns the first refusal, the second opens without consulting them, so a caller asks
 * first. OpenUIPanelType joins the two and then tells the tutorial.
 */
#include "ui/actions/OpenContent.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/Guild.h"
#include "client/requests/Battles.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/RecommendationBook.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Character.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Creatures.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Guild.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/doors/Missions.h"
#include "ui/doors/Pvp.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Ranking.h"
#include "ui/doors/Runes.h"
#include "ui/doors/Shop.h"
#include "ui/doors/Skills.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

// For these windows a declaration is enough, as they are used here only as template arguments.
class CharacteristicPanel;
class UIContentRewardPopup;
class UIDailyCheckPanel;
class UIGuild_LobbyPanel;
class UIHallOfGodPanel;
class UIMailPanel;
class UIPVPPanel;
class UIPlaceMemoryPanel;
class UIRecommendationRankPanel;
class UIRuneEnchant;

namespace {

using enum eContentsType;

// One row of the table. Openers are plain function pointers, so a fixed argument has to be part of
// the opener's type.
struct Target {
    uint32_t number;
    std::string_view panel;
    bool (*open)(uint32_t value);
    std::string_view button;  // of the HUD, which leads there too; tutorials wait for it

    // Gives a copy with the button's name, so that a row can be written as one expression.
    constexpr Target By(std::string_view name) const { return {number, panel, open, name}; }

    // With what the window always opens on.
    template <class Panel, auto... arguments>
    static constexpr Target To(gamedata::Number number) {
        // The lambda captures nothing and so converts to a function pointer; the arguments are
        // template parameters, and the caller's value is dropped.
        return {number,
                detail::ClassName<Panel>(),
                [](uint32_t) { return bool(UIMgr::OpenPanel<Panel>(arguments...)); },
                {}};
    }
    // On what the value names.
    template <class Panel>
    static constexpr Target On(gamedata::Number number) {
        return {number,
                detail::ClassName<Panel>(),
                [](uint32_t value) { return bool(UIMgr::OpenPanel<Panel>(value)); },
                {}};
    }
};

// These shorthands name the function To with its arguments fixed; a row still calls them with its
// number.
template <CreatureContentType tab>
constexpr auto Polymorphs = Target::To<UIPolymorphNewPanel, tab>;
template <CreatureContentType tab>
constexpr auto Pets = Target::To<UIPetNewPanel, tab>;
template <eEnchantContentsType tab>
constexpr auto Equipment = Target::To<EquipEnchantPanelNew, tab>;
template <AccessoryEnchantContentType tab>
constexpr auto Accessories = Target::To<UIAccessoryEnchantPanel, tab>;
template <CrestContentType tab>
constexpr auto Crests = Target::To<UICrestPanel, tab>;
template <BattleFieldContentType tab>
constexpr auto Contests = Target::To<UIBattleFieldPanel, tab>;
template <eQuestTab tab>
constexpr auto Quests = Target::To<UIQuestPanel, 0u, tab>;

template <CharInfoPanelShortCutType place>
constexpr auto Character = Target::To<UICharacterInfoPanel, place>;
// A finished row, not a function as above: the kind is both the row's number and an argument of
// the window, so the table adds no number.
template <eContentsType kind>
constexpr Target Dungeons =
    Target::To<UIDungeonPanel, eDungeonTab::Time, uint32_t(kind)>(kind).By("HudPanel_Btn_Dungeon");

// Returns false so that an opener can end with it and OpenContent reports that nothing opened.
bool Refuse(const char* textKey, eToastType type = eToastType::Type_Error) {
    UIMgr::ShowToastMessage(type, GameCoreGroupLowData::GetLocaleByTid(textKey), eMsgPriority::Immediately);
    return false;
}

bool OpenGuildRaid(uint32_t) {
    // Membership is asked first, so a player without a guild hears of that even while the raid is
    // closed as well.
    if (!NetData::GetGuildDataGsn()) return Refuse("CommonSMG_0066");
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(GuildRaid)) return Refuse(said::NotOpenYet);
    return bool(UIMgr::OpenPanel<UIGuild_GuildPanel>(eGuildTab::GuildRaid));
}
bool OpenRecommended(uint32_t) {
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(RecommendationRank)) return Refuse(said::NotOpenYet);
    OpenRecommendationBook();
    // No result of OpenRecommendationBook is used, so true means no more than that it was called.
    return true;
}
bool TellNoEvent(uint32_t) { return Refuse("CommonSMG_0065", eToastType::Type_Normal); }

// The table names the lobby for this row, though members get the guild's own window; HasContent
// therefore looks for the lobby in both cases.
bool OpenGuild(uint32_t) {
    return NetData::GetGuildDataGsn() ? bool(UIMgr::OpenPanel<UIGuild_GuildPanel>())
                                      : bool(UIMgr::OpenPanel<UIGuild_LobbyPanel>());
}
template <uint8_t questType>
bool OpenWheel(uint32_t) {
    UIQuestHelper::FreeUsePossibleRoulettePanelOpen(questType);
    // The call above yields nothing that is used, so the popup itself is asked; one that stood
    // open before counts too.
    return UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>();
}
template <eInvenMenuType menu>
bool OpenBag(uint32_t) {
    return bool(UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = menu}));
}

// FindTarget takes the first row with a number, so numbers must not repeat. Two numbers may share
// a window, as Skill and SkillEnchant do. Where the button is left empty, OpenUIPanelType tells
// the tutorial nothing.
constexpr Target kTargets[] = {
    Target::To<UIDungeonPanel, eDungeonTab::InfiniteTower>(InfiniteTower),
    Target::To<UIDungeonPanel, eDungeonTab::TowerOfProof>(TowerOfProof),
    Contests<BattleFieldContentType::Cartel>(DuelPit),
    Contests<BattleFieldContentType::BattleArena>(BattleArena),
    Contests<BattleFieldContentType::Arena>(Arena),
    Contests<BattleFieldContentType::Honor>(BattlefieldOfHonor),
    Contests<BattleFieldContentType::Strongest>(ClassDuelPit),
    Contests<BattleFieldContentType::HallOfWarriors>(BattlefieldOfHero),
    Dungeons<AccessoryDungeon>,
    Dungeons<RuneDungeon>,
    Dungeons<CrestDungeon>,
    {uint32_t(GuildRaid), detail::ClassName<UIGuild_GuildPanel>(), OpenGuildRaid, {}},
    Dungeons<TreasureDungeon>,
    Dungeons<Dungeon>,
    {uint32_t(RecommendationRank), detail::ClassName<UIRecommendationRankPanel>(), OpenRecommended, {}},
    {uint32_t(Event), {}, TellNoEvent, {}},
    Target::To<UIDailyCheckPanel>(Attendance),
    Target::To<UICashShopPanel>(CashShop).By("HudPanel_Btn_CashShop"),
    Target::To<UIPlaceMemoryPanel>(Memory),
    Target::To<UISkillPanel>(Skill).By("HudPanel_Btn_Skill"),
    Target::To<UISkillPanel>(SkillEnchant).By("HudPanel_Btn_Skill"),
    Polymorphs<CreatureContentType::Info>(Polymorph).By("HudPanel_Btn_Polymorph"),
    Polymorphs<CreatureContentType::Soul>(PolymorphSoul),
    Polymorphs<CreatureContentType::Evolution>(PolymorphEvolution),
    Polymorphs<CreatureContentType::Potential>(PolymorphPotential),
    Pets<CreatureContentType::Info>(Pet).By("HudPanel_Btn_Pet"),
    Pets<CreatureContentType::Soul>(PetSoul),
    Pets<CreatureContentType::Evolution>(PetEvolution),
    Pets<CreatureContentType::Potential>(PetPotential),
    Target::To<UIMissionPanel>(Mission).By("HudPanel_Btn_Misson"),
    Equipment<eEnchantContentsType::Single>(EquipEnchant).By("HudPanel_Btn_EquipmentEnchant"),
    Equipment<eEnchantContentsType::Attr>(EquipElementEnchant),
    Equipment<eEnchantContentsType::Magic>(EquipMagicEnchant),
    Equipment<eEnchantContentsType::Arte>(ArtefactEnchant),
    Accessories<AccessoryEnchantContentType::Enchant>(AccessoryEnchant).By("HudPanel_Btn_Accessory"),
    Accessories<AccessoryEnchantContentType::Smelting>(AccessorySmelting),
    Target::To<UIRuneEnchant>(RuneEnchant).By("HudPanel_Btn_RuneEnchant"),
    Crests<CrestContentType::Main>(Crest),
    Crests<CrestContentType::Enchant>(CrestEnchant),
    Crests<CrestContentType::Smelt>(CrestSmelting),
    Crests<CrestContentType::Awake>(CrestAwaken),
    Target::To<UIItemCollectionPanel>(ItemCollection).By("HudPanel_Btn_ItemCollection"),
    Target::To<UIBossPanel>(Boss),
    Target::To<UIBossPanel>(GoblinScout),
    Target::To<UIBossPanel, uint32_t(Verazidedoru)>(Verazidedoru),
    Target::To<UIBossPanel>(WorldBoss),
    Target::To<UIPVPPanel>(PvPRecord).By("HudPanel_Btn_PVP"),
    {uint32_t(Guild), detail::ClassName<UIGuild_LobbyPanel>(), OpenGuild, "HudPanel_Btn_Guild"},
    Target::To<UIExchangePanel>(ExchangeMarket).By("HudPanel_Btn_Exchange"),
    Target::On<UIMakingPanel>(Making).By("HudPanel_Btn_MakeItem"),
    Target::To<UIRankingPanel>(Ranking).By("HudPanel_Btn_Ranking"),
    Target::To<UIHallOfGodPanel>(HallOfGod),
    Target::To<CharacteristicPanel>(Characteristic),
    Target::To<UIRankingPanel, 3u>(CityRanking),
    Character<CharInfoPanelShortCutType::Equip>(150),
    Character<CharInfoPanelShortCutType::Equip_PolyMorphNPet>(151),
    Character<CharInfoPanelShortCutType::Rune>(152),
    Character<CharInfoPanelShortCutType::Rune_TotalInfo>(153),
    Character<CharInfoPanelShortCutType::Stat_StatDecide>(154),
    {160, detail::ClassName<InventoryPanelNew>(), OpenBag<eInvenMenuType::Normal>, {}},
    {161, detail::ClassName<InventoryPanelNew>(), OpenBag<eInvenMenuType::Rune>, {}},
    Quests<eQuestTab::Main>(170),
    Quests<eQuestTab::Sub>(171),
    Quests<eQuestTab::ClassLvUp>(172),
    Quests<eQuestTab::Achievement>(173),
    {180, detail::ClassName<UIQuestSummonsRoulettePopUp>(), OpenWheel<51>, {}},
    {181, detail::ClassName<UIQuestSummonsRoulettePopUp>(), OpenWheel<52>, {}},
    Target::To<UIMailPanel>(200),
    Target::To<DisassemblePanelNew, eInvenMenuType::Normal>(251),
    Target::To<DisassemblePanelNew, eInvenMenuType::Rune>(252),
    Target::To<UIContentRewardPopup>(253),
};

// Points into the static table, so the result stays valid; null for a number without a row.
const Target* FindTarget(uint32_t number) {
    const auto found = std::ranges::find(kTargets, number, &Target::number);
    return found == std::end(kTargets) ? nullptr : found;
}

// Some pages have no level of their own: they open with their window.
eContentsType WindowOf(eContentsType page) {
    switch (page) {
        case AccessorySmelting:
            return AccessoryEnchant;
        case CrestEnchant:
        case CrestSmelting:
        case CrestAwaken:
            return Crest;
        default:
            return page;
    }
}

// An empty Refusal means that the check holds. The content matters to Ask::Content alone; the
// others look at the player's present state.
Refusal Check(UILogic::Ask ask, uint32_t content) {
    using enum UILogic::Ask;
    const auto isOpen = [](gamedata::Number type) {
        return GameCoreGroupLowData::GetContentsIsOpenByContentsType(type, true);
    };
    switch (ask) {
        case Content:
            // CrestSmelting, say, needs Crest open and then itself. This order keeps a closed
            // window from being followed by a word on its page. The refusal is silent because the
            // lookup has spoken already.
            return isOpen(WindowOf(eContentsType(content))) && isOpen(content) ? Refusal() : Refusal::Silent();
        case Alive:
            return ports::GetMainPlayer().isDying ? Refusal::Hint(said::NotWhileDown) : Refusal();
        case NotInTower:
            return NetData::isTowerMode() ? Refusal::With("CommonSMG_0052") : Refusal();
        case FieldStage:
            return UILogic::CheckCurrentStageFieldHud() ? Refusal() : Refusal::Hint(said::NotHere);
        // Fills the rest of an Asks: {Ask::Content} is Content and three times Nothing, as a value
        // left out becomes 0.
        case Nothing:
            break;
    }
    return {};
}

}  // namespace

Refusal UILogic::MayOpen(gamedata::Number content, Asks asks) {
    // Stops at the first refusal, so the player hears one reason and later checks aren't run.
    for (Ask ask : asks)
        if (Refusal refusal = Check(ask, content); refusal.IsRefused()) return refusal;
    return {};
}

bool UILogic::OpenContent(gamedata::Number target, uint32_t value) {
    const Target* found = FindTarget(target);
    // MayOpen isn't consulted here, though some openers, like OpenGuildRaid, still refuse by
    // themselves. A number without a row gives false.
    return found && found->open(value);
}
bool UILogic::HasContent(gamedata::Number target) {
    const Target* found = FindTarget(target);
    // A row alone isn't enough: the factory must know its window under that class name.
    return found && PanelFactoryBase::Find(found->panel);
}

void UIQuestHelper::OpenUIPanelType(gamedata::Number target, uint32_t value) {
    // A target of 0 ends here without a message.
    if (!target || !UILogic::Passes(UILogic::MayOpen(target))) return;
    // OpenContent has to come first: its true proves that the row exists, so that FindTarget's
    // result can be dereferenced. The tutorial hears of the button only when the window did open.
    if (UILogic::OpenContent(target, value) && !FindTarget(target)->button.empty())
        ports::CallTutorialInputData(ports::kTutorialButton, FindTarget(target)->button);
}

bool UILogic::CheckCurrentStageFieldHud() {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
    // A stage that the table doesn't know counts as field, so Ask::FieldStage refuses only where a
    // row has a HUDType other than 0.
    return !stage || stage->HUDType == 0;
}
