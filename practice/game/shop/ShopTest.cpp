#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/pvp/Battles.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/NpcShopSettings.h"
#include "client/model/social/Mail.h"
#include "client/model/storage/Storage.h"
#include "client/requests/Trade.h"
#include "client/time/ServerTime.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "features/pvp/UIBattleFieldPanel.h"
#include "features/shop/npc/NpcShopPanelNew.h"
#include "features/shop/storage/NpcStoragePanelNew.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/shop/ShopPlay.h"
#include "rules/shop/Buying.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Pvp.h"
#include "ui/message/MessageViews.h"
#include "ui/popup/UICountSetPopup.h"

namespace {

constexpr uint32_t kFirstStep = 200102, kLargeMana = 300102, kPotions = 300101, kByMail = 300203, kLargePotion = 220102,
                   kIron = 140007, kScroll = 210201, kGeneralGoods = 1;

struct ShopTest : ShopPlay {
    void ExpectToldAsDone() {
        EXPECT_TRUE(Comes([] {
            EXPECT_FALSE(UIMgr::isOpenPanel<UIToastErrorMassage>());
            return UIMgr::isOpenPanel<UIToastMessage>();
        }));
    }
};

TEST_F(ShopTest, SellsOnceWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_ShopBuy"}, [&] {
        const uint64_t diamonds = Owned(kDiamonds), potions = Owned(kLargePotion);
        Buy(kPotions);
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isBought = Owned(kLargePotion) != potions;
        refused += !isBought;
        EXPECT_EQ(Owned(kLargePotion), potions + (isBought ? 10 : 0));
        EXPECT_EQ(Owned(kDiamonds), diamonds - (isBought ? 10 : 0));
    });
    EXPECT_EQ(refused, 1) << "only what the server refused";
}

TEST_F(ShopTest, GivesTheGiftOnceAndOneStepAfterAnother) {
    UIMgr::OpenPanel<UIShopInfoBuyPopUp>(kGift, false);
    Look("gift");
    const uint64_t potions = Owned(kLargePotion), iron = Owned(kIron);
    Buy(kGift);
    EXPECT_TRUE(practice.Until([&] { return Owned(kLargePotion) == potions + 5; }));
    Look("bought");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIShopInfoBuyPopUp>(kGift, false);
    Press("buyBtn");
    Press("twoBtnYesComp");
    Await("onBtnComp");  // it says why not
    Look("again");
    EXPECT_EQ(Owned(kLargePotion), potions + 5);

    Buy(kFirstStep + 1);
    Await("onBtnComp");
    EXPECT_EQ(Owned(kIron), iron);
    Buy(kFirstStep);
    EXPECT_TRUE(practice.Until([&] { return Owned(kIron) == iron + 10; }));
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIShopInfoBuyPopUp>(kTravellersBox, false);
    Press("plusBtn");
    Look("box");
    Press("detailBtn");
    Wait();
    Look("contents");
}

TEST_F(ShopTest, TheShopLeadsToAProduct) {
    UIMgr::OpenPanel<UICashShopPanel>(0u, false);
    Look("shop");
    UIMgr::OpenPanel<UICashShopPanel>(kGift, false);
    Look("products");
    UIMgr::OpenPanel<UICashShopPanel>(kLargeMana, false);
    Look("hot product");
    UIMgr::OpenPanel<UICashShopPanel>(kLargeMana, true);
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIShopInfoBuyPopUp>(); }));
    Look("hot product to buy");
}

TEST_F(ShopTest, SendsSomeGoodsByMailWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_ShopBuy"}, [&] {
        const size_t letters = NetData::GetAccountMailInfos().size();
        const uint64_t diamonds = Owned(kDiamonds);
        Buy(kByMail);
        if (!refused) Look("by mail");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isBought = NetData::GetAccountMailInfos().size() == letters + 1;
        refused += !isBought;
        EXPECT_EQ(Owned(kDiamonds), isBought ? diamonds - 15 : diamonds);
    });
    EXPECT_EQ(refused, 1);
    const uint64_t scrolls = Owned(kScroll);
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UICashShopPanel>(0u, false);
    PressFirst(GameCoreGroupLowData::GetLocaleByTid("ShopMCName_999999"));
    Look("diamond box");
    Press("receiveAllBtn");
    EXPECT_TRUE(practice.Until([&] { return Owned(kScroll) >= scrolls + 20; }));
}

TEST_F(ShopTest, SellsEntriesToContests) {
    constexpr auto kDuels = projectvosk_enum::eContentsType::eContentsType_1vs1AI;
    const auto entries = [=] {
        const auto* record = NetData::GetDuelModeInfoData(kDuels);
        return record ? int32_t(record->enter_ticket_count) : -1;
    };
    practice::GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(5)->TotalExp));
    ASSERT_TRUE(practice.Until([] { return NetData::GetCharInfoCurrentLevel() >= 5; }));
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
    Press("ticketInfoButton");
    Look("entries");
    const int32_t before = entries();
    const uint64_t diamonds = Owned(kDiamonds);
    PressFirst("btn");
    Press("plusBtn");
    Press("buyBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return entries() == before + 2; }));
    EXPECT_EQ(Owned(kDiamonds), diamonds - 10);
    Look("entries bought");
    Press("okBtn");
    Await("playButton");
    Look("contest with entries");
    EXPECT_EQ(entries(), before + 2);

    constexpr uint32_t kDuelTicket = 240139;
    const Shop_InfoTable& ticket = *GameCoreGroupLowData::GetShopInfoTableByID(kDuelTicket);
    EXPECT_EQ(ShopHelper::UnitsLeft(ticket), 3u);
    for (int i = 0; i < 3; ++i) Buy(kDuelTicket);
    EXPECT_TRUE(practice.Until([&] { return ShopHelper::UnitsLeft(ticket) == 0; }));
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UICashShopPanel>(kDuelTicket, false);
    Look("no tickets left");
}

// ---- the village

// As somebody with another client would.
TEST_F(ShopTest, AddsUpWhatAListAsksFor) {
    Give(kPotion, 30);
    Give(kSword, 1);
    Wait();
    const uint64_t sword = Mine().state.EquipmentInfos.back()->Gsn;
    const auto fill = [](auto items, std::initializer_list<std::array<uint64_t, 3>> lines) {
        for (const auto& [tid, gsn, count] : lines) {
            auto& item = protocol::Add(items);
            item.item_tid = uint32_t(tid);
            item.item_gsn = gsn;
            item.item_count = count;
        }
        return items;
    };
    using Moved = std::vector<protocol::Shared<razevazurov_urediv::StorageItemInfo>>;
    using Sold = std::vector<protocol::Shared<razevazurov_urediv::SellItemInfo>>;
    int answered = 0, refused = 0;
    const auto told = [&](const auto& reply) {
        ++answered;
        refused += !reply;
    };
    const auto ask = [&](auto send, bool isRefused) {
        const int before = answered, refusedBefore = refused;
        send();
        ASSERT_TRUE(practice.Until([&] { return answered > before; }, kFrame));
        EXPECT_EQ(refused - refusedBefore, isRefused);
    };
    const auto store = [&](auto lines, bool isRefused) {
        ask([&] { MClient::OnReqInvenToStorage(fill(Moved(), lines), {this, told}); }, isRefused);
    };
    const auto takeOut = [&](auto lines, bool isRefused) {
        ask([&] { MClient::OnReqStorageToInven(fill(Moved(), lines), {this, told}); }, isRefused);
    };
    const auto sell = [&](auto lines, bool isRefused) {
        ask([&] { MClient::OnReqSellItem(fill(Sold(), lines), {this, told}); }, isRefused);
    };
    using Lines = std::initializer_list<std::array<uint64_t, 3>>;
    const uint64_t potions = Owned(kPotion), gold = Owned(kGold);
    store(Lines{{kPotion, 0, potions}, {kPotion, 0, 1}}, true);
    store(Lines{{kPotion, sword, 1}}, true);
    store(Lines{{kPotion, 0, 6}, {kPotion, 0, 4}}, false);
    takeOut(Lines{{kPotion, 0, 6}, {kPotion, 0, 6}}, true);
    EXPECT_EQ(Owned(kPotion), potions - 10);
    sell(Lines{{kSword, sword, 1}, {kSword, sword, 1}}, true);
    store(Lines{{kSword, sword, 1}}, false);
    sell(Lines{{kSword, sword, 1}}, true);
    takeOut(Lines{{kSword, sword, 1}, {kPotion, 0, 10}}, false);
    EXPECT_EQ(Owned(kPotion), potions);
    EXPECT_LT(Owned(kGold), gold) << "the storage's fee";
    EXPECT_TRUE(Agree());
}

TEST_F(ShopTest, BuysAWholeListAndKnowsWhatIsBoughtEachTime) {
    UIMgr::OpenPanel<NpcShopPanelNew>(uint32_t(kGeneralGoods), std::string("NpcTitle_0002"));
    EXPECT_TRUE(UIMgr::isOpenPanel<InventoryPanelNew>());
    Look("village shop");
    const uint64_t potions = Owned(kPotion), gold = Owned(kGold);
    PressFirst("btnCliCk");
    Wait();
    PressFirst("btnCliCk");
    PressFirst("+10");
    Look("shopping list");
    Press("buyBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([&] { return Owned(kPotion) == potions + 11 && Agree(); }));
    EXPECT_EQ(Owned(kGold), gold - 11 * 20);

    Press("settingBtn");
    PressFirst("autoCountBtn");
    Look("each time");
    Press("btnPlus");
    Press("okBtn");
    Look("settings");
    Press("saveBtn");
    Press("keepBtn");
    Look("filled");
    EXPECT_TRUE(practice.Until([&] { return std::string_view(Mine().state.strClientDataNPCShop).size() > 2; }));
    Press("closeBtn");
    EXPECT_FALSE(UIMgr::isOpenPanel<InventoryPanelNew>());

    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    UIMgr::OpenPanel<NpcShopPanelNew>(uint32_t(kGeneralGoods), std::string("NpcTitle_0002"));
    Wait();
    Press("keepBtn");
    Press("buyBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == potions + 12; }));
}

TEST_F(ShopTest, AListThatWasBoughtIsSaidToBeSoThoughTheLineBreaks) {
    const uint64_t potions = Owned(kPotion);
    UIMgr::OpenPanel<NpcShopPanelNew>(uint32_t(kGeneralGoods), std::string("NpcTitle_0002"));
    Wait();
    PressFirst("btnCliCk");
    Wait();
    PressFirst("btnCliCk");
    practice.server->game.faults.Misbehave("res_ShopBuy", Fault::Cut);
    Press("buyBtn");
    Press("twoBtnYesComp");
    ExpectToldAsDone();
    EXPECT_EQ(Owned(kPotion), potions + 1);
    EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<NpcShopPanelNew>(); }));
}

TEST_F(ShopTest, WhatWasSoldOrStoredIsSaidToBeSoThoughTheLineBreaks) {
    Give(kIron, 30);
    UIMgr::OpenPanel<NpcSellPanelNew>();
    Pick(kIron);
    practice.server->game.faults.Misbehave("res_SellItem", Fault::Cut);
    Press("sellBtn");
    Press("twoBtnYesComp");
    ExpectToldAsDone();
    EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<NpcSellPanelNew>() && !UIMgr::isOpenPanel<UIToastMessage>(); }));
    UIMgr::OpenPanel<NpcStoragePanelNew>();
    Pick(kIron);
    practice.server->game.faults.Misbehave("res_InvenToStorage", Fault::Drop);
    Press("storeBtn");
    ExpectToldAsDone();
    EXPECT_EQ(Owned(kIron), 28u);
}

TEST_F(ShopTest, SellsAsManyAsThePurseHoldsAndKeepsTheCountOfEachTime) {
    const uint64_t scrolls = Owned(kScroll), potions = Owned(kPotion);
    UIMgr::OpenPanel<NpcShopPanelNew>(uint32_t(kGeneralGoods), std::string("NpcTitle_0002"));
    Wait();
    ui::test::Press(UIMgr::GetPanel<NpcShopPanelNew>()->ShopItemScrollRect.At(4)->btnCliCk);
    Wait();
    PressFirst("+1000");
    Press("buyBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([&] { return Owned(kScroll) == scrolls + 1000 && Agree(); }));

    const auto eachTime = [] { return UIMgr::GetPanel<UICountSetPopup>()->CurCnt(); };
    Press("settingBtn");
    for (int i = 0; i < 5; ++i) PressFirst("tenMoreBtn");
    Press("saveBtn");
    Press("settingBtn");
    PressFirst("autoCountBtn");
    Await("btnPlus");
    EXPECT_EQ(eachTime(), 50u);
    Press("okBtn");
    PressFirst("tenMoreBtn");
    Look("each time");
    Press("saveBtn");
    Press("keepBtn");
    Press("buyBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == potions + 60; }));
}

TEST_F(ShopTest, SellsWhatWasPickedWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_SellItem"}, [&] {
        UIMgr::PanelsAllClose();
        Give(kSword, 1);
        Give(kIron, 20);
        const size_t swords = CountOf(kSword);
        const uint64_t iron = Owned(kIron), gold = Owned(kGold);
        UIMgr::OpenPanel<NpcSellPanelNew>();
        Pick(kIron);
        PressFirst("+10");
        Pick(kSword);
        if (!refused) Look("selling");
        Press("sellBtn");
        Press("twoBtnYesComp");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isSold = CountOf(kSword) != swords;
        refused += !isSold;
        EXPECT_EQ(Owned(kIron), isSold ? iron - 11 : iron);
        EXPECT_EQ(Owned(kGold) > gold, isSold);
    });
    EXPECT_EQ(refused, 1);
}

TEST_F(ShopTest, StoresAndTakesOutWhateverGoesWrong) {
    Give(kPotion, 200);
    Give(kSword, 2);
    UIMgr::OpenPanel<NpcStoragePanelNew>();
    Look("storage");
    Pick(kPotion);
    PressFirst("+10");
    PressFirst("Equipment");  // another tab of the bag, where no potion shows
    Pick(kSword);
    Look("storing");
    const uint64_t potions = Owned(kPotion);
    Press("storeBtn");
    EXPECT_TRUE(practice.Until([&] { return Owned(kPotion) == potions - 11 && Agree(); }));
    ASSERT_TRUE(NetData::GetStorageData(kPotion));
    EXPECT_EQ(NetData::GetStorageData(kPotion)->ItemCount, 11u);
    Look("stored");
}

// Chosen things are marked, and another tap or the button of their window takes them back.
TEST_F(ShopTest, WhatWasChosenForTheStorageCanBeTakenBack) {
    Give(kSword, 1);
    UIMgr::OpenPanel<NpcStoragePanelNew>();
    Wait();
    auto& storage = *UIMgr::GetPanel<NpcStoragePanelNew>();
    EXPECT_EQ(UIMgr::GetPanel<InventoryPanelNew>()->mainTab.Count(), 2) << "pieces are never stored";
    const auto chosen = [&] { return storage.SelectItemScrollRect.At(0)->Data().has_value(); };
    Pick(kSword);
    EXPECT_TRUE(chosen());
    Look("chosen to store");
    PressCell(kSword);
    EXPECT_FALSE(chosen());
    PressCell(kSword);
    Press("equipBtn");  // adds it
    EXPECT_TRUE(chosen());
    PressCell(kSword);
    Pick(kSword);
    Press("equipBtn");  // removes it
    EXPECT_FALSE(chosen());
    Pick(kSword);
    for (const bool isIn : {true, false}) {
        ui::test::Press(*storage.SelectItemScrollRect.At(0));
        EXPECT_EQ(chosen(), isIn);
    }
    ui::test::Wheel(UIMgr::GetPanel<InventoryPanelNew>()->scroll, -200);
    PressCell(0);
    Await("btnPlus");  // more room in the bag
}

TEST_F(ShopTest, TakesOutForAFeeWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_StorageToInven"}, [&] {
        UIMgr::PanelsAllClose();
        Give(kPotion, 30);
        UIMgr::OpenPanel<NpcStoragePanelNew>();
        Pick(kPotion);
        PressFirst("Max");
        Press("storeBtn");
        ASSERT_TRUE(practice.Until([&] { return !Owned(kPotion); }, kFrame));
        Wait();
        const uint64_t gold = Owned(kGold);
        Pick(kPotion);
        if (!refused) Look("taking out");
        PressFirst("+10");
        Press("receiveBtn");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isTaken = Owned(kPotion);
        refused += !isTaken;
        EXPECT_EQ(Owned(kPotion), isTaken ? 11u : 0u);
        EXPECT_EQ(Owned(kGold) < gold, isTaken);
    });
    EXPECT_EQ(refused, 1);
}

TEST_F(ShopTest, SellsRoomInTheStorageWhateverGoesWrong) {
    int refused = 0;
    const auto slots = [] { return NetData::GetUserSlotInfo().StorageSlotCount; };
    ForEachFault({"res_StorageSlotOpen"}, [&] {
        UIMgr::PanelsAllClose();
        UIMgr::OpenPanel<NpcStoragePanelNew>();
        Wait();
        const auto before = slots();
        const uint64_t gold = Owned(kGold);
        ui::test::Wheel(UIMgr::GetPanel<NpcStoragePanelNew>()->StorageScrollRect, -200);
        PressCell(0);
        Press("btnPlus");
        if (!refused) Look("storage room");
        Press("okBtn");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isBought = slots() != before;
        refused += !isBought;
        EXPECT_EQ(slots(), before + (isBought ? 2 : 0));
        EXPECT_EQ(Owned(kGold), gold - (isBought ? 40 : 0));
        EXPECT_EQ(uint32_t(slots()), Me().account->storageSlots);
    });
    EXPECT_EQ(refused, 1);
}

TEST_F(ShopTest, KeepsTheKindsThatWereChosen) {
    constexpr uint32_t kTail = 140001;
    Give(kTail, 20);
    UIMgr::OpenPanel<NpcStoragePanelNew>();
    Wait();
    ui::test::Press(UIMgr::GetPanel<InventoryPanelNew>()->mainTab[1]);  // where no tail shows
    Press("settingBtn");
    ui::test::Press(Await("checkBox", [] {
        ui::Node* last = Reach("settingScroll");
        return last ? First("checkBox", *last) : nullptr;
    }));
    Look("storage kinds");
    Press("okBtn");
    Press("keepBtn");
    Look("storage gathered");
    Press("storeBtn");
    EXPECT_TRUE(practice.Until([] { return !Owned(kTail) && NetData::GetStorageData(kTail); }));
}

platform::Task<bool> BuyOne(const Shop_InfoTable& product) {
    const auto reply = co_await MClient::OnReqShopBuy(product.TID, 1, product.BuyCostItem.Get(0), true);
    co_return bool(reply);
}

// Letters, contests and guilds have goods of their own.
TEST_F(ShopTest, EachProductBringsWhatItLists) {
    practice.server->hasOffers = true;
    practice::GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(10)->TotalExp));
    ASSERT_TRUE(Comes([] { return NetData::isGetShopLimitProductCount(); }));
    Mine().state.CharSlotInfo->InvenNormalSlotCount = 200;
    using Amounts = std::map<uint32_t, int64_t>;
    const auto owned = [this](const Amounts& of) {
        Amounts now;
        for (const auto& [tid, count] : of)
            now[tid] =
                int64_t(practice::CountOf(Mine(), tid)) +
                std::ranges::count_if(Mine().state.EquipmentInfos, [=](const auto& one) { return one->Tid == tid; });
        return now;
    };
    int count = 0;
    for (const Shop_InfoTable* product : gamedata::All<Shop_InfoTable>()) {
        if (product->ProductKind || product->MailID || product->BuyLimitGuildLevel.Get(0)) continue;
        SCOPED_TRACE(product->TID);
        ++count;
        Amounts change;
        const uint32_t price = product->BuyCostItem.Get(0);
        if (price) practice::GiveStack(Me(), price, product->BuyCostItemCnt[0]);
        if (price) change[price] -= product->BuyCostItemCnt[0];
        for (const auto* goods : GameCoreGroupLowData::GetShopProductListTablesByGroup(product->ProductListID))
            change[goods->ItemID] += int64_t(goods->ItemCount);
        Amounts after = owned(change);
        for (auto& [tid, has] : after) has += change[tid];
        EXPECT_TRUE(practice.Await(BuyOne(*product)).value_or(false));
        EXPECT_EQ(owned(change), after);
    }
    EXPECT_GT(count, 40);
}

}  // namespace
