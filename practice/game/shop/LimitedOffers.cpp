// Offers that come at a level, for a limited time. Each comes once; who logs in again hears of what still stands.
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/Player.h"
#include "practice/game/Stats.h"
#include "practice/game/shop/Purchase.h"
#include "protocol/enum_error.h"
#include "protocol/message_contents.h"

using namespace practice;

namespace {

// Kept with the character, so it outlasts a login. A row found here has already come once,
// whatever its end.
struct Offered {
    static constexpr std::string_view kName = "limitedOffers";
    std::map<uint32_t, int64_t> ends;  // by their rows; 0 once bought
    void Keep(Keeper& keep) { keep("ends", ends); }
};
// Belongs to the session rather than the character, and is emptied at login so that standing
// offers are announced again.
struct Told {
    std::set<uint32_t> offers;
};
LoginAnswer tellAgain{[](Player& player, auto&) { player.parts.Get<Told>() = {}; }};

void Offer(Player& player) {
    constexpr uint8_t kAtLevel = 1;
    const int64_t now = Accounts::Now();
    auto& ends = player.character->kept.Get<Offered>().ends;
    for (const Shop_LimitProductTable* row : gamedata::All<Shop_LimitProductTable>()) {
        if (row->OpenConditionType != kAtLevel || LevelOf(*player.character) < row->OpenConditionValue1.Get(0))
            continue;
        // An existing entry keeps its end, so the time runs on from the first offer and a bought
        // one stays at 0. The clock counts milliseconds and the duration seconds: 600 adds
        // 600,000.
        const auto [offer, isNew] = ends.try_emplace(row->TID, now + int64_t(row->DurationTime) * 1000);
        if (isNew) player.Remember();
        // Bought offers drop out here too, since 0 lies before now. The insertion both asks and
        // notes whether this session has heard of the offer.
        if (offer->second <= now || !player.parts.Get<Told>().offers.insert(row->TID).second) continue;
        projectvosk_messages::NotiLimitProduct notice;
        notice.Product.Ensure().Tid = row->TID;
        notice.Product->ExpireDt = offer->second;
        player.Send(notice);
    }
}

Tick offer{1, [](PracticeServer& server, double) {
               if (!server.hasOffers) return;
               // Players still on their way into the world are passed over until a later tick.
               for (Player* player : server.game.Players())
                   if (player->step == Step::InWorld) Offer(*player);
           }};

// Products without a row among the limited ones pass untouched. For the others the offer must have
// come to this character and not yet have ended, and the 0 of a bought one counts as ended.
BeforePurchase stillStands{[](Player& player, const Shop_InfoTable& product) {
    const auto& ends = player.character->kept.Get<Offered>().ends;
    for (const Shop_LimitProductTable* row : gamedata::All<Shop_LimitProductTable>()) {
        const auto offer = ends.find(row->TID);
        Require(row->LimitProduct != product.TID || (offer != ends.end() && offer->second > Accounts::Now()),
                projectvosk_enum::eServerErrorCode::Shop_LimitProduct);
    }
}};

// The entry is set to 0 rather than erased, as an erased one would let Offer start the time anew.
Purchase taken{[](Player& player, const Shop_InfoTable& product, uint32_t, projectvosk_messages::ResShopBuy&) {
    for (const Shop_LimitProductTable* row : gamedata::All<Shop_LimitProductTable>())
        if (row->LimitProduct == product.TID) player.character->kept.Get<Offered>().ends[row->TID] = 0;
}};

}  // namespace
