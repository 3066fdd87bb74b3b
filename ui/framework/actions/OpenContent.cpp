/*
 * Opens windows by a number instead of by their class, and tells whether the player may go there
 * now. A constant table joins each number to a panel's name and to a function that opens it, and
 * both OpenContent and HasContent look there. MayOpen is separate: it runs the checks that the
 * caller lists, and OpenContent does not call it, so a caller that wants the checks has to ask
 * first.
 */
#include "ui/framework/actions/OpenContent.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "ui/framework/doors/Creatures.h"
#include "ui/framework/doors/Enchant.h"
#include "ui/framework/doors/Search.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/UIMgr.h"

class CharacteristicPanel;
class UICashShopPanel;
class UIHallOfGodPanel;
class UIMailPanel;
class UIMissionPanel;
class UIPVPPanel;
class UIPlaceMemoryPanel;
class UISkillEnchantPanel;

namespace {

using enum eContentsType;

// One row of the table. The lambda that To makes captures nothing, so it turns into a plain
// function pointer and the whole table can be constexpr.
struct Target {
    uint32_t number;
    // The key by which HasContent asks the factory for the panel without opening it.
    std::string_view panel;
    bool (*open)(uint32_t value);

    // With what the window always opens on.
    template <class Panel, auto... arguments>
    static constexpr Target To(gamedata::Number number) {
        // The arguments are template parameters, so they are built into the function:
        // Polymorphs<CreatureContentType::Soul>(PolymorphSoul) makes a row that calls
        // OpenPanel<UIPolymorphNewPanel>(CreatureContentType::Soul).
        return {number, detail::ClassName<Panel>(),
                [](uint32_t) { return bool(UIMgr::OpenPanel<Panel>(arguments...)); }};
    }
};

// This and the four templates below fix the panel and leave the tab open. Each is a pointer to one
// instance of To, which the table calls with the number.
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

// Each number should stand here once, because the search stops at the first match.
constexpr Target kTargets[] = {
    Target::To<UICashShopPanel>(CashShop),
    Target::To<UIPlaceMemoryPanel>(Memory),
    Target::To<UISkillEnchantPanel>(SkillEnchant),
    Polymorphs<CreatureContentType::Info>(Polymorph),
    Polymorphs<CreatureContentType::Soul>(PolymorphSoul),
    Polymorphs<CreatureContentType::Evolution>(PolymorphEvolution),
    Polymorphs<CreatureContentType::Potential>(PolymorphPotential),
    Pets<CreatureContentType::Info>(Pet),
    Pets<CreatureContentType::Soul>(PetSoul),
    Pets<CreatureContentType::Evolution>(PetEvolution),
    Pets<CreatureContentType::Potential>(PetPotential),
    Target::To<UIMissionPanel>(Mission),
    Equipment<eEnchantContentsType::Single>(EquipEnchant),
    Equipment<eEnchantContentsType::Attr>(EquipElementEnchant),
    Equipment<eEnchantContentsType::Magic>(EquipMagicEnchant),
    Equipment<eEnchantContentsType::Arte>(ArtefactEnchant),
    Accessories<AccessoryEnchantContentType::Enchant>(AccessoryEnchant),
    Accessories<AccessoryEnchantContentType::Smelting>(AccessorySmelting),
    Target::To<UIRuneEnchant>(RuneEnchant),
    Crests<CrestContentType::Main>(Crest),
    Crests<CrestContentType::Enchant>(CrestEnchant),
    Crests<CrestContentType::Smelt>(CrestSmelting),
    Crests<CrestContentType::Awake>(CrestAwaken),
    Target::To<UIItemCollectionPanel>(ItemCollection),
    Target::To<UIPVPPanel>(PvPRecord),
    Target::To<UIExchangePanel>(ExchangeMarket),
    Target::To<UIHallOfGodPanel>(HallOfGod),
    Target::To<CharacteristicPanel>(Characteristic),
    Target::To<UIMailPanel>(200),
};

const Target* FindTarget(uint32_t number) {
    const auto found = std::ranges::find(kTargets, number, &Target::number);
    // An unknown number becomes null, which both callers test before they use the row.
    return found == std::end(kTargets) ? nullptr : found;
}

// An empty Refusal means that nothing stands in the way; MayOpen reads it as false and goes on.
Refusal Check(UILogic::Ask ask, uint32_t content) {
    using enum UILogic::Ask;
    switch (ask) {
        case Content:
            return GameCoreGroupLowData::GetContentsIsOpenByContentsType(content, true) ? Refusal() : Refusal::Silent();
        case Alive:
            return ports::GetMainPlayer().isDying ? Refusal::Hint("Death_003") : Refusal();
        case NotInTower:
            return NetData::isTowerMode() ? Refusal::With("CommonSMG_0052") : Refusal();
        case FieldStage:
            return UILogic::CheckCurrentStageFieldHud() ? Refusal() : Refusal::Hint("CommonSMG_0083");
        // Refuses nothing: it leaves the switch for the empty Refusal below.
        case Nothing:
            break;
    }
    return {};
}

}  // namespace

Refusal UILogic::MayOpen(gamedata::Number content, Asks asks) {
    // The first refusal ends the loop, so the order decides what the player is told. If Alive
    // comes before NotInTower, a dying player in a tower gets Death_003 and the tower is not
    // looked at.
    for (Ask ask : asks)
        if (Refusal refusal = Check(ask, content)) return refusal;
    return {};
}

bool UILogic::OpenContent(gamedata::Number target, uint32_t value) {
    const Target* found = FindTarget(target);
    // False both for an unknown number and for a window that did not open.
    return found && found->open(value);
}
bool UILogic::HasContent(gamedata::Number target) {
    const Target* found = FindTarget(target);
    // A row alone is not enough: the factory has to know the panel too.
    return found && PanelFactoryBase::Find(found->panel);
}

bool UILogic::CheckCurrentStageFieldHud() {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
    // A stage without a row counts as a field, so FieldStage does not refuse there.
    return !stage || stage->HUDType == 0;
}
