/*
 * Decides which shortcut icons the HUD shows and what a press on them does, for the most part from
 * the table kRows. Wire goes through it to give the buttons their sounds and handlers, Refresh to
 * hide those that don't suit the place, aren't wanted or aren't open. Outside the table stand
 * registerBtn with its list of people nearby, and the countdown of the first limited offer, which
 * a routine renews until Stop. Offers live in NetData, and writing the countdown also removes the
 * expired ones there.
 */
#include "hud/menu/UIHudIcons.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/social/Recommendations.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Battles.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "hud/menu/HudBadges.h"
#include "hud/menu/HudPopups.h"
#include "hud/news/ContentRewards.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/TimeTexts.h"
#include "rules/time/OpenHours.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestBatch.h"
#include "ui/actions/RecommendationBook.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Events.h"
#include "ui/doors/Restoration.h"
#include "ui/doors/Shop.h"
#include "ui/doors/Skills.h"
#include "ui/doors/Social.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/popup/UIPopUp.h"
#include "world/HudPorts.h"
#include "world/services/PvPMgr.h"
#include "world/units/Units.h"

class HudUseNoticePanel;
class UICashShopPanel;
class UIChatPanel;
class UIContentRewardPopup;
class UIDailyCheckPanel;
class UIEventPanel_Single;
class UIGuildAttackPanel;
class UIRecommendationRankPanel;
class UIRestorationPanel;
class UISettingQuickModePanel;

using namespace GameCoreGroupLowData;

namespace {

using Icons = UIHudIcons;
constexpr uint32_t kDevildom = uint32_t(eContentsType::Verazidedoru);

// ---- what an icon waits for besides its window

bool Always() { return true; }
// At least one of the two kinds of restoring must have a config row with a value above 0, and
// there must be something to restore.
bool HasRestorable() {
    const auto isSet = [](uint32_t config) { return GetConfigByTid(config) && GetConfigValue1_Tid(config) > 0; };
    // The row is looked up first, so a missing config counts as switched off.
    return (isSet(config::RestoreExp) || isSet(config::RestoreEquipment)) &&
           NetData::GetRestorationData().HasRestorationData();
}
bool HasTips() { return !NetData::isDungeonMode(); }  // as the line beside the chat
bool IsPartyPlay() { return !NetData::isSoloMode(); }
bool IsInGuild() { return ports::IsInGuild(); }
bool IsDevildomOpen() { return PvPMgr::IsContentsOpenTimeCheck(kDevildom); }
bool HasDemonReward() { return ports::GetDemonReward(); }
bool HasChargeEvent() { return GameEvents::GetChargeQuest(); }
// Looks at the first entry of the area's list alone. The people may still turn out to be
// unreachable, in which case ShowRegister hides the list.
bool HasPeopleAround() {
    const Stage_AreaTable* area = GetStageAreaInfo(ports::GetMainPlayer().areaTid);
    return area && area->AppearNPCList.Get(0);
}

// ---- what a press does

bool IsUsable() {
    return UILogic::Passes(ports::GetMainPlayer().isUsable ? Refusal() : Refusal::Hint(said::NotWhileDown));
}
// The arguments are template parameters, so that each use is a plain function without captures and
// fits Row::press.
template <class Panel, auto... arguments>
void Open() {
    UIMgr::OpenPanel<Panel>(arguments...);
}
void OpenDemonReward() { UIMgr::OpenPanel<UIBossPanel>(kDevildom, ports::GetDemonReward()); }
void ShowChargeEvent() {
    DisableHudPopup();
    Open<UIEventPanel_Single>();
}
// What the event's quest gives is taken on the way.
platform::Routine TakeChargeReward(uint32_t quest) {
    // The HUD may have gone while the reward was on its way, so it is asked for again after the
    // wait.
    if (co_await UIQuestHelper::TakeQuestReward(quest) && CurrentHud()) ShowChargeEvent();
}
// A finished quest has its reward taken first, and the event window follows when that succeeded.
// In any other state the window opens directly.
void OpenChargeEvent() {
    const uint32_t quest = GameEvents::GetChargeQuest();
    if (UIQuestHelper::GetQuestState(quest) != eQuestState::RewardReady) return ShowChargeEvent();
    platform::Routines::Start(TakeChargeReward(quest));
}
// Goes from the offer to its row in the limit table and from there to the product. Null if the
// offer has no row.
const Shop_InfoTable* ProductOf(const NetData::ShopLimitProductData& offer) {
    const auto* row = GetShopLimitProductListTableByID(offer.Tid);
    return row ? GetShopInfoTableByID(row->LimitProduct) : nullptr;
}
// Takes the offer at index 0, the same one whose time stands below the icon. Without an offer or a
// product nothing opens.
void OpenOffer() {
    const auto* offer = NetData::GetIndexShopLimitProduct(0);
    if (const Shop_InfoTable* product = offer ? ProductOf(*offer) : nullptr)
        UIMgr::OpenPanel<UIShopInfoBuyPopUp>(product->TID, true);
}

// Not while a boss is still falling: its reward would be lost.
void LeaveDungeon() {
    const bool isTower = uint32_t(*NetData::gameModeType) == uint32_t(eContentsType::InfiniteTower);
    if (isTower && !ports::GetMainPlayer().isUsable) return;
    if (UnitBase* boss = CharacterMgr::GetBossUnitList(); boss && CharacterMgr::MonsterAnimDying(1, *boss)) return;
    if (CharacterMgr::GetMonsterAnimDyingList()) return;
    UIPopUp::SetPopup(GetLocaleByTid(isTower ? "CommonUI_1556" : "CommonUI_1555"), PopUpBtnStyle::YESNO,
                      {CurrentHud(), [] { MClient::ReqExitPveMode(); }});
}

// Bits, tested with & in Refresh. In a dungeon (2) kAnywhere gives 3 & 2 = 2 and the icon may
// stay, kField gives 1 & 2 = 0 and it goes.
enum Where : uint8_t { kField = 1, kDungeon = 2, kAnywhere = 3 };
// One icon: when it is shown, and what a press does. isWanted is asked at each Refresh, passes at
// the press.
struct Row {
    HudMenuButton Icons::*button;
    uint32_t sound;
    std::string_view panel;  // empty: it needs none
    void (*press)();
    Where where = kField;
    bool (*isWanted)() = Always;
    bool (*passes)() = Always;  // asked at the press; says why not
    bool asksFirst = false;     // it may yet lead nowhere, and closes the other windows itself
};
// For icons that just open their window. Rows that need passes or asksFirst are written out in
// full, since this leaves both at their defaults.
template <class Panel, auto... arguments>
constexpr Row To(HudMenuButton Icons::*button, uint32_t sound, Where where = kField, bool (*isWanted)() = Always) {
    return {button, sound, detail::ClassName<Panel>(), Open<Panel, arguments...>, where, isWanted};
}

// Wire's handlers keep references to these rows, so the table has to live as long as the program.
// A button missing here gets neither a handler nor a place check from the loops; registerBtn is
// the one handled apart.
constexpr Row kRows[] = {
    To<UIContentRewardPopup>(&Icons::contentRewardBtn, ui::Sound::Press, kField, ContentRewards::EnableReward),
    {&Icons::recommendationBtn, ui::Sound::Press, detail::ClassName<UIRecommendationRankPanel>(),
     OpenRecommendationBook, kField, Always, Always, true},
    {&Icons::EventBtn, ui::Sound::Shop, detail::ClassName<UIEventPanel>(), Open<UIEventPanel>, kField, Always,
     IsUsable},
    {&Icons::DailyCheckBtn, ui::Sound::Shop, detail::ClassName<UIDailyCheckPanel>(), Open<UIDailyCheckPanel>, kField,
     Always, IsUsable},
    {&Icons::limitedGoodsIconBtn, ui::Sound::Shop, detail::ClassName<UIShopInfoBuyPopUp>(), OpenOffer, kField,
     NetData::isGetShopLimitProductCount},
    {&Icons::shopIcon, ui::Sound::Shop, detail::ClassName<UICashShopPanel>(), OpenCashShop, kField, Always, IsUsable},
    {&Icons::ChargeBtn, ui::Sound::Shop, detail::ClassName<UIEventPanel_Single>(), OpenChargeEvent, kField,
     HasChargeEvent, Always, true},
    To<UIRestorationPanel>(&Icons::restoreBtn, ui::Sound::Press, kAnywhere, HasRestorable),
    To<UIBossPanel, kDevildom>(&Icons::devildomBossBtn, ui::Sound::Press, kField, IsDevildomOpen),
    {&Icons::devildomBossRewardBtn, ui::Sound::Press, detail::ClassName<UIBossPanel>(), OpenDemonReward, kField,
     HasDemonReward},
    {&Icons::guildRaidBtn, ui::Sound::Press, detail::ClassName<UIGuildAttackPanel>(), OpenGuildRaid, kField, IsInGuild},
    {&Icons::partyBtn, ui::Sound::Press, detail::ClassName<UIPartyMakePopup>(), OpenParty, kAnywhere, IsPartyPlay},
    {&Icons::skillIcon, ui::Sound::Press, detail::ClassName<UISkillPanel>(), OpenOwnSkills, kDungeon},
    {&Icons::exitIcon, ui::Sound::Close, {}, LeaveDungeon, kDungeon},
    To<UIChatPanel>(&Icons::chatBtn, ui::Sound::Press, kAnywhere),
    To<HudUseNoticePanel>(&Icons::useNoticeBtn, ui::Sound::Press, kAnywhere, HasTips),
    To<UISettingQuickModePanel>(&Icons::sleepModeBtn, ui::Sound::Press, kAnywhere),
};

// The names are the ones the members get in UIHudIcons.h, and have to change together with them.
const ui::LayoutFile layout{"UIHudIcons", R"(
    size          420x290
    top-right     0,0     row 8  contentRewardBtn recommendationBtn EventBtn DailyCheckBtn limitedGoodsIconBtn=sale shopIcon ChargeBtn=basket skillIcon exitIcon @38
    top-right     0,46    row 8  restoreBtn devildomBossBtn=castle devildomBossRewardBtn=gift guildRaidBtn partyBtn registerBtn=account-search chatBtn useNoticeBtn=bell sleepModeBtn @38
    top-right     0,92    limitedGoodsIconText=sale
    top-right     136,92  registerList 250x190
)"};
const ui::LayoutFile person{"NpcRow", R"(
    size  250x34
    fill  0,0    button~hud.line
    left  8,0    characterIcon@22
    left  38,0   npcNameText 206x20
)"};

}  // namespace

// The handler reads npcTid when it is pressed, not when it is made, because Fill gives the same
// row to other people later.
UIHudIcons::NpcRow::NpcRow() {
    button.SetRole(Role::WholeRow);
    button.OnClick(ui::Sound::Tab, [this] {
        // Folded before the lookups, so the list closes even when no way to the person is found.
        if (auto* icons = FindHudPart<UIHudIcons>()) icons->registerList.SetActive(false);
        const Npc_InfoTable* npc = GetNpcInfoByTid(npcTid);
        const Teleport_InfoTable* way = npc ? GetTeleportInfoByTid(npc->TeleportID) : nullptr;
        if (way) ports::StartAutoMove(GetTeleportPointPosByTid(way->TeleportPoint));
    });
}

// Expects the members to exist and runs through three steps: handlers for the table's icons, red
// dots, then the events after which the icons have to be looked at again.
void UIHudIcons::Wire() {
    for (const Row& row : kRows) {
        (this->*row.button)
            .SetInit(
                row.sound,
                [&row] {
                    // A refused press ends here, before anything on the screen is closed.
                    if (!row.passes()) return;
                    ports::CloseHudMenu();
                    // Windows make room just for icons of the field that open one. A press on
                    // shopIcon clears them, one on chatBtn (kAnywhere) or exitIcon (no panel)
                    // leaves them. ChargeBtn asks first, and ShowChargeEvent does the clearing
                    // later.
                    if (!row.panel.empty() && row.where == kField && !row.asksFirst) DisableHudPopup();
                    row.press();
                },
                row.panel);
    }
    using Dot = eReddotContentsType;
    // A single value makes a range of one, since last starts as first. EventBtn has the one real
    // range here.
    const std::pair<HudMenuButton*, BadgeRange> news[] = {{&contentRewardBtn, {Dot::ContentsOpenReward}},
                                                          {&EventBtn, {Dot::Event, Dot::Event_MissionPass}},
                                                          {&ChargeBtn, {Dot::Event_Firstcharge}},
                                                          {&DailyCheckBtn, {Dot::DailyCheck}},
                                                          {&shopIcon, {Dot::Shop}},
                                                          {&restoreBtn, {Dot::Restore}},
                                                          {&devildomBossRewardBtn, {Dot::Verazidedoru}},
                                                          {&partyBtn, {Dot::Party}},
                                                          {&skillIcon, {Dot::Skill}},
                                                          {&useNoticeBtn, {Dot::ContentsUseAlarm}}};
    for (const auto& [button, badges] : news) ShowBadges(*button, badges);
    constexpr uint64_t kRecommended = 200;
    // Apart from the others because its dot also needs the extra number, which ShowBadges can't
    // pass on.
    UIMgr::CreateReddotObject(&recommendationBtn, {Dot::GreatManBook}, {kRecommended});
    ui::MarkForTutorial(shopIcon, {.tag = "hudpanelBtnCashShop"});
    // The time below the icon acts as part of it: a click there is handed on to the button, with
    // the same checks.
    limitedGoodsIconText.SetCatchesPointer(true);
    limitedGoodsIconText.Listen(ui::PointerAct::Click,
                                [this](const ui::PointerEvent&) { limitedGoodsIconBtn.Click(); });
    registerList.SetActive(false);
    registerBtn.SetInit(ui::Sound::Press, [this] { OnClickBtn_RegisterList(); });
    // Events that can change what the isWanted functions or the content checks answer. An icon
    // with a new condition needs its event here, or it stays as it was until some other redraw.
    RedrawOn(events::LevelUp, events::LevelDown, events::UpdateExp, events::UnitDeathByRedDot,
             NetData::GuildChangeEvent, events::OnResQuestComplete, events::OnResQuestAccept,
             events::RestoreUpdateByRedDot, events::CheckHudIcons);
    RedrawOn(events::BossContentsOpen, events::BossContentsClose, events::OnQuestBossFirstRefresh, events::limitedGoods,
             events::RecommendUpdate);
    // A list that is unfolded follows the player into the next area. One that is folded, or was
    // hidden for being empty, stays so.
    Listen(events::StageAreaUpdateCheck, [this](uint32_t areaTid) {
        RedrawLater();
        if (registerList.IsSwitchedOn()) ShowRegister(areaTid);
    });
}

// Whatever isn't InField counts as a dungeon.
void UIHudIcons::Refresh(HUDType type) {
    const uint8_t here = type == HUDType::InField ? kField : kDungeon;
    for (const Row& row : kRows) {
        HudMenuButton& button = this->*row.button;
        // Has to come before IsOpen is asked below. The loop itself just switches icons off.
        button.CheckContentOpen();
        if (!(row.where & here) || !row.isWanted() || !button.IsOpen()) button.SetActive(false);
    }
    registerBtn.SetActive(here == kField && HasPeopleAround());
    // The list goes with its button, or it would be left hanging without a way to fold it there.
    if (!registerBtn.IsSwitchedOn()) registerList.SetActive(false);
    recommendationBtn.Set(StringHelper::GetCountToString(NetData::GetMyRecommendCount()));
    // The order matters: a hidden icon skips SetShoplimitedGoods, and with it the removal of old
    // offers.
    limitedGoodsIconText.SetActive(limitedGoodsIconBtn.IsSwitchedOn() && SetShoplimitedGoods());
    // Stopped at every redraw and started again only if a time shows, so there is one check at
    // most.
    panel.StopRoutine("SetShoplimitedGoodsCheck");
    if (limitedGoodsIconText.IsSwitchedOn())
        panel.Every(1, "SetShoplimitedGoodsCheck", [this] {
            // False means the last offer has gone. The redraw then asks the row's condition again
            // and stops this check.
            if (!SetShoplimitedGoods()) RedrawLater();
        });
}
// The check runs on the panel and not on this part, so it has to be stopped by name.
void UIHudIcons::Stop() {
    panel.StopRoutine("SetShoplimitedGoodsCheck");
    registerList.SetActive(false);
}

// Only the first offer's time shows. One that is over, or sold out, goes.
bool UIHudIcons::SetShoplimitedGoods() {
    // Index 0 each time, because removing an offer moves the next one up. With 0, -5 and 90
    // seconds left, the first two are removed and the third is shown. The loop relies on the
    // removal to come to an end.
    while (const auto* offer = NetData::GetIndexShopLimitProduct(0)) {
        const platform::TimeSpan rest = ServerTime::ToDatatime(offer->ExpireDt) - ServerTime::Now();
        // Exactly zero counts as over.
        if (rest.ticks > 0) {
            limitedGoodsIconText.Set(StringHelper::GetRemainTimeLocaleDayEx(rest));
            return true;
        }
        NetData::LimitProductRemoveTid(offer->Tid);
    }
    return false;
}

// Folds or unfolds the list of people nearby. The quest is told in both cases, as that comes
// before the return for a folded list.
void UIHudIcons::OnClickBtn_RegisterList() {
    using projectvosk_enum::eQuestObjectiveType;
    registerList.SetActive(!registerList.IsSwitchedOn());
    UIQuestHelper::ActivateCurrentQuestPossible(eQuestObjectiveType::QuestObjectiveType_CheckNpcList);
    if (!registerList.IsSwitchedOn()) return;
    // Lets Escape fold the list. Should ShowRegister hide it right away because nobody is there,
    // FoldLatest passes over the entry.
    CountAsUnfolded(registerList, {Life(), [this] { registerList.SetActive(false); }});
    ShowRegister(ports::GetMainPlayer().areaTid);
}

// Lists the people of an area whom the player can be led to. Somebody counts if the person, the
// teleport and its point are all found and the point has three coordinates. Of five entries, one
// unknown and one with two coordinates, three rows remain.
void UIHudIcons::ShowRegister(uint32_t areaTid) {
    std::vector<const Npc_InfoTable*> people;
    if (const Stage_AreaTable* area = GetStageAreaInfo(areaTid))
        for (const uint32_t tid : area->AppearNPCList) {
            const Npc_InfoTable* npc = GetNpcInfoByTid(tid);
            const auto* way = npc ? GetTeleportInfoByTid(npc->TeleportID) : nullptr;
            const auto* point = way ? GetTeleportPointByTid(way->TeleportPoint) : nullptr;
            if (point && point->TeleportPoint.size() == 3) people.push_back(npc);
        }
    registerList.SetActive(!people.empty());
    // Read before the call, since the handler in the same call takes the vector over and may be
    // built before the other argument.
    const int count = int(people.size());
    // The handler owns the vector, so it stays valid after this function has returned.
    registerList.Fill(count, [people = std::move(people)](int at, NpcRow& row) {
        const Npc_InfoTable& npc = *people[size_t(at)];
        // The press handler of the row works with this number, so it must be set together with the
        // name.
        row.npcTid = npc.TID;
        row.npcNameText.Set(GetLocaleByTid(npc.NpcTitle));
        // "0" in the table means no picture.
        row.characterIcon.SetActive(npc.NpcIcon != "0");
        row.characterIcon.SetSprite(npc.NpcIcon);
    });
}
