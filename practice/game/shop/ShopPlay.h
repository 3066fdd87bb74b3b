#pragma once
#include "practice/game/items/BagPlay.h"
#include "ui/doors/Shop.h"

// Plays in the shop, with a full purse.
struct ShopPlay : BagPlay {
    static constexpr uint32_t kDiamonds = 1, kGold = 2, kGift = 200101, kTravellersBox = 200201;

    void SetUp() override {
        BagPlay::SetUp();
        Give(kDiamonds, 10'000);
        Give(kGold, 100'000);
    }
    void Buy(uint32_t product) {
        UIMgr::PanelsAllClose();
        UIMgr::OpenPanel<UIShopInfoBuyPopUp>(product, false);
        Press("buyBtn");
        Press("twoBtnYesComp");
    }
};
