#include "client/model/market/Market.h"
#include "practice/game/items/BagPlay.h"
#include "ui/doors/Search.h"

namespace {

constexpr uint32_t kDiamonds = 1, kLargePotion = 220102;

struct MarketTest : BagPlay {
    void SetUp() override {
        BagPlay::SetUp();
        practice::GiveExp(*practice.server->game.FindPlayer(Mine().Cuid()), 12'000);  // to level 8, where it opens
        practice.Until([n = 0]() mutable { return ++n > 200; });                      // the news of it
        UIMgr::PanelsAllClose();
        Give(kDiamonds, 1'000'000);
    }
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
    Open(kSword);
    Await("btn");
    Look("item");
    Press("btn");
    Wait();
    Look("grades");
    Press("btn");
    Wait();
    Look("offers");
    const size_t swords = CountOf(kSword);
    Press("btn");
    Look("question");
    Press("buyBtn");
    EXPECT_TRUE(practice.Until([&] { return CountOf(kSword) == swords + 1; }));
    EXPECT_EQ(NetData::GetTradeMarketBuyHistoryInfos().size(), 1u);
}

TEST_F(MarketTest, BuysOnceWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_TradeBuy"}, [&] {
        const uint64_t potions = Owned(kLargePotion), diamonds = Owned(kDiamonds);
        Open(kLargePotion);
        Await("btn");
        Press("btn");
        Await("nextPageBtn");
        Wait();
        Press("nextPageBtn");
        Wait();
        if (!refused) Look("second page");
        Press("btn");
        Press("buyBtn");
        Wait();
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        const bool isBought = Owned(kLargePotion) != potions;
        refused += !isBought;
        EXPECT_EQ(Owned(kDiamonds) < diamonds, isBought);
    });
    EXPECT_EQ(refused, 1) << "only what the server refused";
}

}  // namespace
