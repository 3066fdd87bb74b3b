/*
 * Checks purchase limits and timed offers from the client's side, against the practice server. The
 * tests buy, let time pass or break the line, then compare what the client shows with what the
 * account should remember. ComeBackAfter takes its time in days and returns the player to the
 * game, which is how resets, deletions and expiries are reached. Offers stay off until a test sets
 * hasOffers, so each test chooses the moment they begin.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/shop/BuyLimits.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Trade.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/base/TestBind.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/shop/ShopPlay.h"
#include "rules/shop/Buying.h"
#include "startup/core/Ports.h"
#include "ui/message/MessageViews.h"

namespace {

constexpr uint32_t kWatchPass = 400102;

struct LimitsTest : ShopPlay {
    // Asks the client's own shop rules, so it shows whether the server's records have reached the
    // client.
    static uint32_t Left(uint32_t product) {
        return ShopHelper::UnitsLeft(*GameCoreGroupLowData::GetShopInfoTableByID(product));
    }
    // Puts a second character on the same account and server. It is filled in completely before
    // the account takes it over, as the local pointer is empty after the move.
    void AddCharacter(std::string_view name) {
        auto other = std::make_unique<Character>();
        other->server = Mine().server;
        other->state.CharInfo.Ensure().NickName = name;
        FillNewCharacter(*practice.server, *other, *Me().account, *GameCoreGroupLowData::GetCharacterByTid(201));
        practice.server->accounts.AddCharacter(*Me().account, std::move(other));
    }
};

TEST_F(LimitsTest, TheGiftComesAnewEachDay) {
    // The shop's red dot is lit for the gift while the gift's id is among the shop's updated
    // contents.
    const auto isLit = [] {
        return std::ranges::count(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Shop), kGift) != 0;
    };
    EXPECT_TRUE(Comes(isLit));
    Buy(kGift);
    EXPECT_TRUE(Comes([&] { return !isLit(); }));
    ComeBackAfter(1);
    EXPECT_TRUE(Comes(isLit));
}

TEST_F(LimitsTest, WhatTheAccountBoughtStaysBoughtWithoutItsBuyer) {
    Buy(kTravellersBox);
    ASSERT_TRUE(Comes([] { return Left(kTravellersBox) == 4; }));
    // Stands in the character's own list, so it tests that reading the account carries such
    // records over.
    auto& older = protocol::Add(Mine().state.listShopBuylimitInfo);  // as earlier files have it
    older.product_id = kWatchPass;
    older.buy_cnt = 1;
    older.account_gsn = kAccount;
    older.unit_gsn = Mine().Cuid();
    older.last_buy_dt = Accounts::Now();
    AddCharacter("Bruno");
    // Due for deletion in 600 seconds, while 0.01 of a day is 864, so the character is gone on
    // return.
    Mine().deleteDT = Accounts::Now() + 600'000;
    ComeBackAfter(0.01);
    // Makes sure that the other character is playing; otherwise the limits below would prove
    // nothing about a missing buyer.
    ASSERT_EQ(NetData::GetCharInfoNickName(), "Bruno");
    EXPECT_EQ(Left(kTravellersBox), 4u);
    EXPECT_EQ(Left(kWatchPass), 0u);
}

TEST_F(LimitsTest, AnOfferForATimeOpensOnceAndStaysWithinReach) {
    practice.server->hasOffers = true;
    // The whole experience that level 3 asks for, given at once to reach the level at which the
    // offer comes.
    practice::GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(3)->TotalExp));
    const auto isOpen = [] { return UIMgr::isOpenPanel<UIShopInfoBuyPopUp>(); };
    // Other panels may open on the way up, so each try closes them until the offer itself appears.
    ASSERT_TRUE(practice.Until([&] {
        if (isOpen()) return true;
        UIMgr::PanelsAllClose();  // the news of what is open now comes first
        return false;
    }));
    Look("offer");
    UIMgr::PanelsAllClose();
    GoBack();
    Press("loginButton");
    Await("limitedGoodsIconBtn");
    // Time enough for the panel to open by mistake: after a new login only the icon may remind of
    // the offer.
    Wait(5);
    EXPECT_FALSE(isOpen());
    // The same must hold when the line is lost and the player agrees to connect again.
    practice.server->game.CutConnections();
    ASSERT_TRUE(Comes([] { return GameCoreManager::instance()->IsReconnecting(); }));
    ASSERT_TRUE(Comes([this] { return Agree(); }));
    Wait(5);
    EXPECT_FALSE(isOpen());
    Press("limitedGoodsIconBtn");
    const uint64_t diamonds = Owned(kDiamonds);
    Press("buyBtn");
    Press("twoBtnYesComp");
    // The exact difference shows that the offer was paid once, at its price of 25.
    EXPECT_TRUE(Comes([&] { return Owned(kDiamonds) == diamonds - 25; }));
    EXPECT_FALSE(NetData::isGetShopLimitProductCount());
}

TEST_F(LimitsTest, AnOfferShowsThoughItCameBeforeTheCurtainRose) {
    // The level is reached while offers are still off, so the panels it brings are over before the
    // offer arrives.
    practice::GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(3)->TotalExp));
    ASSERT_TRUE(Comes([] { return NetData::GetPlayerLevel() == 3; }));
    Wait(6);  // the new contents are shown
    UIMgr::PanelsAllClose();
    // Holds until the test ends, so the client is told throughout that the game isn't active yet.
    const platform::TestBind rising{ports::IsInGameActive, [] { return false; }};
    ports::OpenLoadingPanel();
    practice.server->hasOffers = true;
    // The offer has reached the client here, but with the loading panel up it must not open its
    // own.
    ASSERT_TRUE(Comes([] { return NetData::isGetShopLimitProductCount(); }));
    Wait();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIShopInfoBuyPopUp>());
    ports::CloseLoadingPanel();
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIShopInfoBuyPopUp>(); }));
    Press("closeBtn");
    Await("limitedGoodsIconBtn");
}

TEST_F(LimitsTest, AnOfferForATimeIsSoldNoLonger) {
    constexpr uint32_t kOffer = 900001;
    practice.server->hasOffers = true;
    practice::GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(3)->TotalExp));
    ASSERT_TRUE(Comes([] { return NetData::isGetShopLimitProductCount(); }));
    ComeBackAfter(0.1);
    const uint64_t diamonds = Owned(kDiamonds);
    // Sends the request directly rather than through the shop's panels, so the server has to
    // refuse it. The unchanged diamonds show that the refusal came before payment.
    MClient::OnReqShopBuy(kOffer, 1, kDiamonds, true);
    EXPECT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    EXPECT_EQ(Owned(kDiamonds), diamonds);
}

}  // namespace
