// Tours through what the menu opens, one part after another.
#include "features/quest/tutorial/Steps.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/guild/MyGuild.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Shop.h"

using enum eTutorialReadyEventType;

namespace {

// Turns a content type into a plain function that a script can hold as its start condition. The
// call inside has to name the namespace, as a bare IsOpen would find this template, which can't
// deduce its argument.
template <eContentsType contents>
bool IsOpen(TutorialRun&) {
    return tutorial::IsOpen(contents);
}

// These three steps carry the rows 0, 1 and 2, so a tour that shares them has to put them first
// and in this order, and number its own steps from there on.
constexpr TutorialStep kMenu = tutorial::OpenMenu();
constexpr TutorialStep kDungeons{1, ButtonClk, "HudPanel_Btn_Dungeon", "hudpanel_dungeon"};
constexpr TutorialStep kTower{2, ButtonClk, "DungeonPanel_Btn_InfinityMenu", "dungeonpanel_btn_infinitymenu"};

// Summons, with which the shop begins, have no shelves.
platform::Routine ShowGoods(TutorialRun&) {
    constexpr uint32_t kCashShop = 1, kGoods = 2;
    const auto goods = GameCoreGroupLowData::GetShopInfoList(kCashShop, kGoods);
    // The first of the goods is enough to bring the shop to a page with shelves. The check keeps
    // begin() from being read on an empty list; then the shop stays on the page it shows, and the
    // tour goes on.
    if (!goods.empty()) UIMgr::OpenPanel<UICashShopPanel>((*goods.begin())->TID, false);
    co_await platform::EndOfFrame();
}
// The rows run on from 1 to 2 across the step that shows the goods, because a step made with Do
// has no text of its own.
constexpr TutorialStep kCashShop[] = {
    {0, ButtonClk, "HudPanel_Btn_CashShop", "hudpanelBtnCashShop"},
    {1, SelectMaskClk, "", "CashShopBtnTab"},
    tutorial::Do(ShowGoods),
    {2, SelectMaskClk, "", "CashShopBtnTab_Left", TextSide::Right},
    {3, SelectMaskClk, "", "CashShopList", TextSide::Above},
};
const TutorialScript cashShop{203000, 4, kCashShop};

// Only the ButtonClk steps carry the name of a button. The others leave it empty and have just the
// mark they point at, with the side on which the text stands where the default doesn't suit.
constexpr TutorialStep kMarket[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_Exchange", "hudpanel_exchangemarket"},
    {2, EmptyClk, "", "Exchange_Btn_Main", TextSide::Above},
    {3, ButtonClk, "Exchange_Btn_Sub", "Exchange_Btn_Sub", TextSide::Right},
    {4, EmptyClk, "", "Exchange_Btn_ProductList", TextSide::Above},
    {5, ButtonClk, "Exchange_Btn_SellTab", "Exchange_Btn_SellTab"},
    {6, EmptyClk, "", "Exchange_Btn_SellList", TextSide::Right},
    {7, EmptyClk, "", "Exchange_Btn_SellInventory", TextSide::Left},
};
const TutorialScript market{203010, 8, kMarket, IsOpen<eContentsType::ExchangeMarket>};

constexpr TutorialStep kGuilds[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_Guild", "HudPanel_Btn_Guild"},
    {2, EmptyClk, "", "GuildLobby_Btn_RecommandGuild"},
    {3, SelectMaskClk, "", "GuildLobby_Btn_CreateGuild", TextSide::Left},
    {4, SelectMaskClk, "", "GuildLobby_Btn_GuildBenefit", TextSide::Above},
};
// Asking has a side effect. While guilds are closed the answer is a plain no, and without a guild
// the tour starts. A member gets no tour, but the current quest for opening the guild window is
// activated on the way.
const TutorialScript guilds{203020, 5, kGuilds, [](TutorialRun&) {
                                if (!tutorial::IsOpen(eContentsType::Guild)) return false;
                                if (!UIGuildManager::IsGuildSpecified()) return true;
                                // Whoever is in a guild has seen all this.
                                UIQuestHelper::ActivateCurrentQuestPossible(
                                    projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenGuild);
                                return false;
                            }};

// Opens the crafting window on the recipe for `run.item`, so that the marks after it have a recipe
// to point at. It waits a tenth of a second, longer than the single frame other steps give a
// window.
platform::Routine ShowRecipe(TutorialRun& run) {
    UIMgr::OpenPanel<UIMakingPanel>(uint32_t(run.item));
    co_await platform::Seconds(0.1);
}
// ShowRecipe comes after the tab has been tapped and before the first mark inside the list, so
// rows 3 to 6 all speak of the same recipe.
constexpr TutorialStep kCrafting[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_MakeItem", "hudpanel_making"},
    {2, ButtonClk, "MakingPanel_Btn_EtcTab", "makingpanel_btn_etc"},
    tutorial::Do(ShowRecipe),
    {3, EmptyClk, "", "makingpanel_btn_subtab", TextSide::Right},
    {4, EmptyClk, "", "makingpanel_firstslot", TextSide::Right},
    {5, EmptyClk, "", "makingpanel_recipe", TextSide::Left},
    {6, EmptyClk, "", "makingpanel_btn_making", TextSide::Above},
};
const TutorialScript crafting{203030, 7, kCrafting, [](TutorialRun& run) {
                                  const Quest_TutorialTable* row = run.Row(2030305, 213);
                                  // Only the first value of the row counts: with 5012 and 5013 the
                                  // tour shows 5012. A missing row or an empty list gives 0, and
                                  // then the tour doesn't start, so ShowRecipe never gets a zero.
                                  run.item = row && !row->FunctionValue1.empty() ? row->FunctionValue1[0] : 0;
                                  return run.item != 0;
                              }};

// After the button in the menu nothing has to be pressed here: the remaining rows only point at
// parts of the window that is open.
constexpr TutorialStep kCollections[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_ItemCollection", "hudpanel_collection"},
    {2, EmptyClk, "", "collectionpanel_categories"},
    {3, EmptyClk, "", "collectionpanel_collectionlist", TextSide::Above},
    {4, EmptyClk, "", "collectionpanel_collectioninfo", TextSide::Left},
};
const TutorialScript collections{203040, 5, kCollections};

constexpr TutorialStep kMissions[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_Misson", "hudpanel_mission"},
    {2, EmptyClk, "", "missonpanel_rt_tab"},
    {3, EmptyClk, "", "missonpanel_rt_contents", TextSide::Above},
};
const TutorialScript missions{203050, 4, kMissions};

// Shares the way to the dungeons but not the step into the tower, so its own rows begin at 2.
constexpr TutorialStep kTimeDungeons[] = {
    kMenu,
    kDungeons,
    {2, EmptyClk, "", "dungeonpanel_card_time"},
    {3, EmptyClk, "", "dungeonpanel_lefttime"},
};
const TutorialScript timeDungeons{203060, 4, kTimeDungeons};

// Rows 4 and 6 wait for a tap on a tab. The ranking list in row 5 is explained between the two,
// while the first of these tabs is open.
constexpr TutorialStep kFights[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_PVP", "hudpanel_pvp"},
    {2, EmptyClk, "", "pvppanel_recordlist", TextSide::Above},
    {3, EmptyClk, "", "PVPPanel_Btn_MessageOpen", TextSide::Left},
    {4, ButtonClk, "PVPPanel_Btn_Tap1", "PVPPanel_Btn_Tap1"},
    {5, EmptyClk, "", "pvppanel_rankinglist", TextSide::Above},
    {6, ButtonClk, "PVPPanel_Btn_Tap2", "PVPPanel_Btn_Tap2"},
};
const TutorialScript fights{203070, 7, kFights};

// The mark for the sub-categories comes up twice on purpose: row 3 explains it under the first tab
// and row 5 again after the tap on the second, with another text.
constexpr TutorialStep kRankings[] = {
    kMenu,
    {1, ButtonClk, "HudPanel_Btn_Ranking", "HudPanel_Btn_Ranking"},
    {2, ButtonClk, "Ranking_Btn_Charactor", "Ranking_Btn_Charactor"},
    {3, EmptyClk, "", "Ranking_Btn_SubCategory", TextSide::Above},
    {4, ButtonClk, "Ranking_Btn_Fame", "Ranking_Btn_Fame"},
    {5, EmptyClk, "", "Ranking_Btn_SubCategory", TextSide::Above},
    {6, ButtonClk, "Ranking_Btn_RankingBenefit", "Ranking_Btn_RankingBenefit"},
};
const TutorialScript rankings{203080, 7, kRankings, IsOpen<eContentsType::Ranking>};

// Three tours go through the tower, and rows 0 to 2 are the same in all of them. They differ from
// row 3 on, and in what has to be open before they start.
constexpr TutorialStep kEndlessTower[] = {
    kMenu,
    kDungeons,
    kTower,
    {3, EmptyClk, "", "dungeonpanel_infinityinfo", TextSide::Left},
    {4, EmptyClk, "", "dungeonpanel_infinityinfo_btn_challenge", TextSide::Above},
};
const TutorialScript endlessTower{204000, 5, kEndlessTower, IsOpen<eContentsType::InfiniteTower>};

// The ButtonClk steps move this tour on: row 4 leads to the store, row 7 to the receiving, and row
// 9 confirms. The rows between them explain what the tap before has brought up, so the order can't
// be changed.
constexpr TutorialStep kTowerStore[] = {
    kMenu,
    kDungeons,
    kTower,
    {3, EmptyClk, "", "dungeonpanel_infinitykeepinfo", TextSide::Right},
    {4, ButtonClk, "DungeonPanel_Infinity_Btn_Depository", "dungeonpanel_infinityinfo_btn_depository", TextSide::Above},
    {5, EmptyClk, "", "dungeonpanel_depository_info"},
    {6, EmptyClk, "", "dungeonpanel_receivegroup", TextSide::Above},
    {7, ButtonClk, "DungeonPanel_Infinity_Btn_ImmediatelyRecive", "dungeonpanel_infinityinfo_btn_immediatelyrecive",
     TextSide::Above},
    {8, EmptyClk, "", "dungeonpanel_depository_info2"},
    {9, ButtonClk, "DungeonPanel_Infinity_Btn_Ok", "dungeonpanel_infinityinfo_btn_ok", TextSide::Above},
};
// Rows 0 to 9 make ten. A step added to the list needs its own row, and this number has to grow
// with it.
const TutorialScript towerStore{204030, 10, kTowerStore, IsOpen<eContentsType::ResourceHarvesting>};

// PressLast has to stand right behind the step for the automatic choice. It is the tenth step, so
// it looks at index 8, which is that step. The button in row 9 isn't pressed during the tour but
// after it, and only if the player tapped the mark.
constexpr TutorialStep kExplorations[] = {
    kMenu,
    kDungeons,
    kTower,
    {3, EmptyClk, "", "dungeonpanel_infinityinfo_btn_MaterialGauge", TextSide::Right},
    {4, ButtonClk, "UIEndlessTowerContent_Btn_AbyssExpore", "dungeonpanel_infinityinfo_btn_explore", TextSide::Above},
    {5, EmptyClk, "", "explorepopup_list", TextSide::Right},
    {6, SelectMaskClk, "", "explorepopup_reset", TextSide::Above},
    {7, EmptyClk, "", "explorepopup_conditions"},
    {8, SelectMaskClk, "", "explorepopup_auto"},
    tutorial::Do(tutorial::PressLast),
    {9, SelectMaskClk, "", "explorepopup_set"},
    tutorial::Do(tutorial::PressAtEnd),
};
const TutorialScript explorations{204050, 10, kExplorations};

}  // namespace
