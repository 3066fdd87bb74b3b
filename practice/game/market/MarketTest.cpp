/*
 * Plays the market from both ends against a practice server: it presses buttons in the exchange
 * panel or sends the client's requests straight, then compares what the client holds in NetData
 * with the server's record of the player. The fixture first raises the player's level and gives
 * diamonds. Answers come later, so outcomes are waited for with Until, Comes or Await before they
 * are checked. Tests that need an old or a sold offer change the server's record directly.
 * ForEachFault repeats a scene under different faults, so its body has to leave a state from which
 * the next round can start.
 */
#include "client/model/market/Market.h"
#include "client/requests/Trade.h"
#include "client/settings/SettingDataSet.h"
#include "features/market/TradeServer.h"
#include "features/market/UIExchangePanel.h"
#include "features/market/selling/UIExchange_SellSignUpPopUp.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/items/BagPlay.h"
#include "practice/game/market/Market.h"
#include "rules/items/ItemLimits.h"
#include "rules/market/Wares.h"
#include "ui/doors/Market.h"

using namespace GameCoreGroupLowData;

namespace {

constexpr uint32_t kDiamonds = 1, kLargePotion = 220102, kSeal = 140009, kYewBow = 105002;

struct MarketTest : BagPlay {
    void SetUp() override {
        BagPlay::SetUp();
        GrowUp();
    }
    // Stands apart from SetUp because a second player, brought in with PlayAs in the middle of a
    // test, has to go through the same before the market opens for him.
    void GrowUp() {
        practice::GiveExp(*practice.server->game.FindPlayer(Mine().Cuid()), 12'000);  // to level 8, where it opens
        // The counter is true at the 201st check, so this passes time and waits for no event in
        // particular.
        practice.Until([n = 0]() mutable { return ++n > 200; });                      // the news of it
        UIMgr::PanelsAllClose();
        Give(kDiamonds, 1'000'000);
        SettingDataSet::GetSettingPanelData().controlData.savingModeEnumIndex = 0;  // nobody falls asleep at the market
    }
    // Closing everything first means that the panel starts anew with this item, even if it was
    // open already. With 0 it opens without an item.
    void Open(uint32_t item) {
        UIMgr::PanelsAllClose();
        UIMgr::OpenPanel<UIExchangePanel>(item);
    }
};

TEST_F(MarketTest, LeadsFromACategoryToAnOffer) {
    Open(0);
    Wait();
    Look("market");
    EXPECT_FALSE(Reach("nextPageBtn")) << "there is nothing to turn";
    Press("bookMarkToggle");
    Wait();
    EXPECT_EQ(NetData::bookMarkTidList->size(), 1u);
    Look("bookmark");
    PressFirst("Weapons");
    Look("weapons");
    Press("searchBtn");
    Wait();
    Look("search");
    // From here the same button name leads through three lists: the item, its grades, its offers.
    // The third press brings up the question, and it takes "buyBtn" to buy. The waits between them
    // matter, since "btn" would otherwise still be found in the list before.
    Open(kSword);
    Await("btn");
    Look("item");
    Press("btn");
    Wait();
    Look("grades");
    Press("btn");
    Wait();
    Look("offers");
    // Counted before the question appears, so that the comparison below sees exactly one sword
    // more.
    const size_t swords = CountOf(kSword);
    Press("btn");
    Look("question");
    Press("buyBtn");
    EXPECT_TRUE(practice.Until([&] { return CountOf(kSword) == swords + 1; }));
    EXPECT_EQ(NetData::GetTradeMarketBuyHistoryInfos().size(), 1u);
}

TEST_F(MarketTest, BuysOnceWhateverGoesWrong) {
    int refused = 0;
    // Each round spoils the answer to the purchase in another way. Potions and diamonds must
    // change together or not at all: a lost answer may not cost diamonds without potions, nor
    // bring potions for nothing.
    ForEachFault({"res_TradeBuy"}, [&] {
        const uint64_t potions = Owned(kLargePotion), diamonds = Owned(kDiamonds);
        Open(kLargePotion);
        Press("btn");
        Press("nextPageBtn");
        Await("btn");
        if (!refused) Look("second page");
        Press("btn");
        Press("buyBtn");
        // Both are needed: while a fault is still going on, the two sides could agree for a moment
        // and then change again.
        EXPECT_TRUE(Comes([&] { return practice.server->game.faults.AreOver() && Agree(); }));
        const bool isBought = Owned(kLargePotion) != potions;
        // After a refusal the question has to be there still, or come back, with its button in
        // reach.
        if (!isBought) EXPECT_TRUE(Comes([] { return Reach("buyBtn"); })) << "one can try again";
        refused += !isBought;
        EXPECT_EQ(Owned(kDiamonds) < diamonds, isBought);
    });
    EXPECT_EQ(refused, 1) << "only what the server refused";
}

TEST_F(MarketTest, TheHistoryHasThePurchasesOfEachEvening) {
    // A failed ASSERT_TRUE leaves this lambda and not the test. The count that is awaited after
    // each call is what shows that a purchase really happened.
    const auto buy = [this] {
        const auto page = practice.Await(UIExchangeMarketMgr::GetDetailItemDatas(kSword, 0, 0));
        ASSERT_TRUE(page && *page && !(*page)->empty());
        MClient::OnReqTradeBuy((*page)->front().trade_market_gsn);
    };
    const auto bought = [] { return NetData::GetTradeMarketBuyHistoryInfos().size(); };
    buy();
    ASSERT_TRUE(Comes([&] { return bought() == 1; }));
    // The first purchase has to survive the absence: the count of 2 afterwards is the old one and
    // the new one together.
    ComeBackAfter(1);
    buy();
    EXPECT_TRUE(Comes([&] { return bought() == 2; }));
}

// The "somebody else" is the same player, whose direct request goes past the open question. That
// is why one more sword arrives before the button is pressed, and why none may follow.
TEST_F(MarketTest, TheQuestionGoesWithAnOfferThatSomebodyElseHasTaken) {
    Open(kSword);
    Press("btn");
    Wait();
    Press("btn");
    Wait();
    Press("btn");
    Await("buyBtn");
    const auto offers = practice.Await(UIExchangeMarketMgr::GetDetailItemDatas(kSword, 0, 0));
    // A single offer proves that the request below takes the very one the question is about.
    ASSERT_TRUE(offers && *offers && (*offers)->size() == 1);
    const size_t swords = CountOf(kSword);
    MClient::OnReqTradeBuy((*offers)->front().trade_market_gsn);
    ASSERT_TRUE(Comes([&] { return CountOf(kSword) == swords + 1; }));
    Press("buyBtn");
    EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UIExchange_ItemBuyPopUp>(); }));
    EXPECT_EQ(CountOf(kSword), swords + 1);
}

// Nine seals are offered for 70 in all. The offer costs 3 gold at once, and after the sale 63
// diamonds are collected, which is the price without the market's share.
TEST_F(MarketTest, SellsToANeighbour) {
    Give(kSeal, 10);
    Open(0);
    PressFirst("Sell");
    Look("sell");
    // The first press on a cell explains the thing, the second asks for number and price.
    PressCell(kSeal);
    Look("sell explained");
    PressCell(kSeal);
    Look("sell question");
    const uint64_t seals = Owned(kSeal), gold = Owned(2);
    Press("itemCntBtn");
    PressFirst("9");
    Press("priceBtn");
    // The pad is read directly, since its value is corrected to the lowest price while digits are
    // still being typed. Erasing from 19 therefore shows 10 and not 0.
    const NumberPad& pad = UIMgr::GetPanel<UIExchange_SellSignUpPopUp>()->offer.pad;
    PressFirst("8");
    EXPECT_EQ(pad.Value(), 18u) << "the lowest price is 10, until more digits come";
    Press("btnPlus");
    EXPECT_EQ(pad.Value(), 19u);
    Press("eraseDigit");
    EXPECT_EQ(pad.Value(), 10u);
    for (const char* digit : {"7", "0"}) PressFirst(digit);
    Look("sell price");
    Press("registBtn");
    ASSERT_TRUE(practice.Until([&] { return Owned(kSeal) == seals - 9; }));
    EXPECT_EQ(Owned(2), gold - 3);
    Look("offered");
    // Nothing is pressed for this: the neighbours on the server buy the seals once the offer has
    // stood long enough.
    ASSERT_TRUE(practice.Until([] { return !NetData::GetTradeMarketChargeInfos().empty(); }));
    Look("sold");
    const uint64_t diamonds = Owned(kDiamonds);
    PressFirst("Collect");
    Look("collect");
    Press("chargeBtn");
    EXPECT_TRUE(practice.Until([&] { return Owned(kDiamonds) == diamonds + 63; }));
    Look("collected");
    PressFirst("History");
    Look("history");
    // Pressed as an element and not by its name; the second tab has the sales, the first the
    // purchases.
    ui::test::Press(UIMgr::GetPanel<UIExchangePanel>()->exchangeHistoryTap.dynamicTab[1]);
    Look("history of sales");
    EXPECT_EQ(NetData::GetTradeMarketCalculateHistoryInfos().size(), 1u);
}

// One has been there for too long, one is too dear, and one is fairly priced.
TEST_F(MarketTest, WhatNobodyBuysIsTakenBack) {
    Give(2, 10'000);
    practice::ResultGetItem got;
    // This changes the server's side. The result is then handed to RecvHandler as if it had come
    // in an answer, so that the client knows the bow too before it is offered.
    practice::GiveItem({*practice.server, Mine()}, kYewBow, 1, got, 1);
    const uint64_t sword = got.recv_equip_array.at(0)->Gsn;
    RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    const auto offer = [](uint64_t gsn, uint32_t tid, uint64_t price) { MClient::OnReqTradeAdd(gsn, tid, 1, price); };
    offer(0, kPotion, 50'000);
    offer(0, kPotion, 25);  // the village has them for little gold
    offer(sword, kYewBow, 25);
    const auto offers = [] { return NetData::GetValidTradeMarketSellInfos(); };
    ASSERT_TRUE(practice.Until([&] { return offers().size() == 3; }));
    // The client and the server each have their own copy of the offer, and both must be aged or
    // they would disagree about it. The step is three days in milliseconds. Since
    // trade_possible_dt lies ten seconds after the registration, the age at first falls short of
    // three days by what is left of these.
    for (const auto& each : {offers()[0], Mine().state.listTradeMarketInfo[0]})
        each->trade_possible_dt = each->trade_possible_dt - 259'200'000;
    Open(0);
    Wait(12);
    Look("unsold badge");
    PressFirst("Sell");
    Wait();
    Look("unsold");
    const uint64_t potions = Owned(kPotion);
    PressFirst("Take back");
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == potions + 1; })) << "there is no question";
    // Of three offers one has been taken back and one is sold, which leaves one.
    EXPECT_TRUE(practice.Until([&] { return offers().size() == 1; })) << "a neighbour buys the sword";
    Look("unsold taken back");
    // A sold piece has to leave the client's list as well, not just the server's.
    EXPECT_FALSE(NetData::HaveEquipmentInfo(sword));
    PressFirst("Collect");
    Look("sold sword");
}

// Its options, its element and its power, for whoever buys it.
TEST_F(MarketTest, SellsAPieceAsItIs) {
    constexpr MagicOptions kOptions{{{101, 7}, {102, 5}, {}, {}}};
    Give(2, 10'000);
    const uint64_t sword = Give(kSword, 1, 3);
    // Only the server's record gets these traits. The request carries no more than the Gsn, the
    // tid, the number and the price, so the offer can have them from nowhere else.
    auto& item = practice::Owned(Mine().state.EquipmentInfos, sword);
    item.MagicOpitonId1 = kOptions[0].id, item.MagicOpitonValue1 = kOptions[0].value;
    item.MagicOpitonId2 = kOptions[1].id, item.MagicOpitonValue2 = kOptions[1].value;
    item.AttributeType = projectvosk_enum::eAttributeType::AttributeType_Fire;
    item.AttributeEnchantGrade = 2;
    MClient::OnReqTradeAdd(sword, kSword, 1, 9'000);
    ASSERT_TRUE(Comes([] { return NetData::GetValidTradeMarketSellInfos().size() == 1; }));
    // Held past PlayAs, after which Mine() means Anna and no longer the seller.
    const auto offer = Mine().state.listTradeMarketInfo.at(0);
    EXPECT_EQ(NetData::GetMagicOptions(*offer), kOptions);
    // The offer was to go on sale 10 seconds after its registration; 20 seconds less puts that
    // about 10 seconds into the past. It can be found at once, and the neighbours, who wait for 15
    // seconds, don't come before Anna.
    offer->trade_possible_dt = offer->trade_possible_dt - 20'000;

    PlayAs("Anna");
    GrowUp();
    // The 3 is the grade the sword was given with; under grade 0 it wouldn't be found.
    const auto page = practice.Await(UIExchangeMarketMgr::GetDetailItemDatas(kSword, 3, 0));
    ASSERT_TRUE(page && *page && (*page)->size() == 1);
    EXPECT_EQ((*page)->at(0).Offer().magicOptions, kOptions);
    EXPECT_EQ((*page)->at(0).Offer().elementGrade, 2u);
    MClient::OnReqTradeBuy(offer->trade_market_gsn);
    // Null until the piece has arrived, so it serves both as the condition to wait for and as the
    // way to the piece.
    const auto bought = []() -> const NetData::EquipmentData* {
        for (const auto& each : NetData::GetEquipmentInfos())
            if (each->Tid == kSword && each->EnchantGrade == 3) return each.Get();
        return nullptr;
    };
    ASSERT_TRUE(Comes([&] { return bought(); }));
    // The buyer gets a new piece with a Gsn of its own; what makes it the same is its traits.
    EXPECT_NE(bought()->Gsn, sword);
    EXPECT_EQ(NetData::GetMagicOptions(*bought()), kOptions);
    EXPECT_EQ(bought()->AttributeEnchantGrade, 2u);
    EXPECT_EQ(NetData::GetMagicOptions(*NetData::GetTradeMarketBuyHistoryInfos().at(0)), kOptions);
}

TEST_F(MarketTest, CollectsAllThoughOneLeaves) {
    Give(2, 10'000);
    for (int i = 0; i < 3; ++i) MClient::OnReqTradeAdd(0, kPotion, 1, 5'000);
    ASSERT_TRUE(Comes([&] { return NetData::GetValidTradeMarketSellInfos().size() == 3; }));
    // Sells at once instead of waiting for the neighbours. PlayersOffers gives a list of its own,
    // so selling doesn't disturb the loop.
    for (const auto& offer : practice::PlayersOffers(*practice.server)) practice::SellOffer(*practice.server, offer);
    ASSERT_TRUE(Comes([] { return NetData::GetTradeMarketChargeInfos().size() == 3; }));
    Open(0);
    PressFirst("Collect");
    Press("chargeBtn");
    // Closes right after the press, before all three answers can be there. What collects the rest
    // may not depend on the panel being open.
    UIMgr::GetPanel<UIExchangePanel>()->Close();
    EXPECT_TRUE(Comes([] { return NetData::GetTradeMarketChargeInfos().empty(); }));
}

TEST_F(MarketTest, OffersAndTakesBackWhateverGoesWrong) {
    Give(2, 10'000);
    Give(kSword, 1);
    const auto offers = [] { return NetData::GetValidTradeMarketSellInfos().size(); };
    // Comparing the number of offers on both sides also catches an offer that one side has and the
    // other never heard of.
    const auto settled = [&] {
        return practice.server->game.faults.AreOver() && Agree() && offers() == Mine().state.listTradeMarketInfo.size();
    };
    const auto open = [&] {
        Open(0);
        PressFirst("Sell");
        Wait();
    };
    const auto offer = [&] {
        Pick(kSword);
        Press("priceBtn");
        for (int digit = 0; digit < 4; ++digit) PressFirst("9");  // too dear for the neighbours
        Press("registBtn");
    };
    ForEachFault({"res_TradeAdd"}, [&] {
        open();
        offer();
        Wait();
        EXPECT_TRUE(practice.Until(settled, kFrame));
        open();
        // A refused offer has nothing to take back. Otherwise the round ends with the sword in the
        // bag again, ready for the next one.
        if (!offers()) return;  // it was refused
        EXPECT_FALSE(CellOf(kSword));
        Press("actionBtn");
        Press("twoBtnYesComp");
        EXPECT_TRUE(practice.Until([&] { return !offers() && CellOf(kSword); }, kFrame));
    });
    ForEachFault({"res_TradeCancel"}, [&] {
        open();
        // A refused return leaves its offer standing, and the next round goes on with it. A new
        // one is made just when the last round really took it back.
        if (!offers()) {
            offer();
            EXPECT_TRUE(practice.Until([&] { return offers() == 1; }, kFrame));
            Await("actionBtn");
        }
        Press("actionBtn");
        Press("twoBtnYesComp");
        Wait();
        EXPECT_TRUE(practice.Until(settled, kFrame));
    });
}

TEST_F(MarketTest, CollectsOnceWhateverGoesWrong) {
    Give(2, 10'000);
    // One bow is sold in each round, so there must be as many as there are faults, or more.
    Give(kYewBow, 10);
    ForEachFault({"res_TradeCalculate"}, [&] {
        Open(0);
        PressFirst("Sell");
        Wait();
        Pick(kYewBow);
        // No price is typed, so the bow goes for the lowest, 10, of which 9 diamonds are paid out.
        Press("registBtn");
        EXPECT_TRUE(practice.Until([] { return !NetData::GetTradeMarketChargeInfos().empty(); }, kFrame));
        const uint64_t diamonds = Owned(kDiamonds);
        Open(0);
        PressFirst("Collect");
        Press("chargeBtn");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const size_t left = Mine().state.listTradeMarketInfo.size();
        EXPECT_EQ(NetData::GetTradeMarketChargeInfos().size(), left);
        // With left at 0 the offer is settled and 9 diamonds have come; with 1 it was refused and
        // nothing may have come. More than one offer would make 1 - left wrap around, so each
        // round has to end with none.
        EXPECT_EQ(Owned(kDiamonds), diamonds + 9 * (1 - left));
        // Collects what the refusal left, so that the next round starts empty.
        if (left) Press("chargeBtn");
        EXPECT_TRUE(practice.Until([] { return NetData::GetTradeMarketChargeInfos().empty(); }, kFrame));
    });
}

TEST_F(MarketTest, WhateverIsSoldCanBeOffered) {
    std::set<uint32_t> sold, offered;
    for (const auto kind : GetExchangeMarketAllItemKindList())
        for (const Item_InfoTable* item : GetItemInfoByItemKind(kind)) {
            // Asks about an unlocked piece of grade 0, which is how Give hands it over.
            if (!ItemHelper::ReturnTradePossible(item->TID, ItemHelper::eItemCategory(item->ItemCategory), 0, false))
                continue;
            Give(item->TID);
            sold.insert(item->TID);
        }
    for (const uint8_t part : {1, 2, 3})
        for (const InvenSlotData& thing : MarketWares::InBag(part)) offered.insert(thing.tid);
    // Equal sets check both directions: nothing that may be traded is missing from the bag's
    // wares, and nothing stands there that the market wouldn't take. A thing found in two parts
    // counts once.
    EXPECT_EQ(offered, sold);
}

TEST_F(MarketTest, RecommendsWhatTheClassUsesAndNobodysOwnOffer) {
    MClient::OnReqTradeAdd(Give(kRareSword), kRareSword, 1, 9'000);
    ASSERT_TRUE(Comes([] { return NetData::GetValidTradeMarketSellInfos().size() == 1; }));
    for (const CharacterTable* row : gamedata::All<CharacterTable>()) {
        const auto items = practice.Await(UIExchangeMarketMgr::GetMainItemData(row->ClassType));
        ASSERT_TRUE(items && *items && (*items)->size() == 3);
        for (const uint32_t tid : **items) {
            // UseClass holds one bit for each class, so a thing that several classes can use
            // passes for each of them.
            EXPECT_TRUE(GetItemInfoByTid(tid)->UseClass & row->ClassType) << tid << " for " << row->TID;
            EXPECT_NE(tid, kRareSword);
        }
    }
}

}  // namespace
