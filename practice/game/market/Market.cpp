// The players' market: what neighbours offer, and buying it.
#include "practice/game/market/Market.h"

#include <algorithm>
#include <cmath>

#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/market/Market.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/text/Json.h"
#include "platform/time/DateTime.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/quests/Quests.h"
#include "practice/login/Replies.h"
#include "protocol/message_social.h"
#include "rules/items/BagItems.h"
#include "rules/items/EquipEnchant.h"
#include "rules/items/ItemLimits.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using Json = nlohmann::json;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eTradeItemType;
using projectvosk_enum::eTradeType;

namespace {

// kPage is the most offers that one answer of the item list holds.
constexpr uint32_t kPage = 20, kLargePotion = 220102;

using Offer = MarketOffer;

// Lives in the server's parts, so all questions see the same stock. The flag and not an empty list
// tells whether it was filled, so a market that was bought empty isn't stocked again.
struct Market {
    bool isStocked = false;
    std::vector<Offer> offers;
};

// Appends the neighbours' offers of one item. How many there are and how large they are follows
// from its TID and the position alone; only serials, gear power and times differ between runs.
void Stock(PracticeServer& server, const Item_InfoTable& item, std::vector<Offer>& offers) {
    const auto category = item.ItemCategory;
    if (!ItemHelper::ReturnTradePossible(item.TID, category, 0, false)) return;
    const bool isGear = category == eItemCategory::ItemCategory_Equip;
    // Null for items without a row in that table, so it is checked before its function is read.
    const Item_NormalTable* goods = GetItemNormalByTid(item.TID);
    const bool isBook = goods && ItemFunction::Type(goods->ItemFunctionType) ==
                                     ItemFunction::Type::ItemFunctionType_AquireSkill;  // of which one is enough
    // An item gets 0 to 3 offers by the remainder of its TID, so some have none. The large potion
    // would get 2, but gets 2 * 20 + 5 = 45, which makes two full pages and a third with 5.
    const uint32_t count = item.TID == kLargePotion ? 2 * kPage + 5 : item.TID % 4;
    const double least = GetConfigValue1_Tid(config::MarketLeastPrice);
    for (uint32_t at = 0; at < count; ++at) {
        // The first piece of gear is plain, and the next ones have grades 2 and 3. Grade 1 is left
        // out.
        const uint32_t enchantGrade = isGear && at ? at + 1 : 0;
        // Stacks shrink from 20 over 15 and 10 to 5 and then start again at 20.
        const uint64_t pieces = isGear || isBook ? 1 : 5 * (4 - at % 4);  // few enough to carry several lots
        const double price = UsualPrice(item, enchantGrade) * double(pieces);
        // The price is for the whole lot: raised to the least price, rounded up, and then 0 to 3
        // more so that neighbouring lots differ. A third lot worth 12.4, above the least price,
        // costs 13 + 2 = 15. The times go back an hour per lot, so none lies in the future and all
        // can be bought at once.
        offers.push_back({.gsn = server.accounts.NewSerial(),  // histories tell purchases apart by it
                          .tid = item.TID,
                          .enchantGrade = enchantGrade,
                          .power = isGear ? DrawPower(item.TID) : 0,
                          .count = pieces,
                          .price = uint64_t(std::ceil(std::max(price, least))) + at % 4,
                          .from = Accounts::Now() - 3'600'000 * int64_t(at),
                          .isGear = isGear});
    }
}

// Neighbours sell the same things at every start: a few of each item, some enhanced, and potions for many pages.
std::vector<Offer>& Neighbours(PracticeServer& server) {
    Market& market = server.parts.Get<Market>();
    // exchange sets the flag and returns what it was, so the stock is filled at the first call
    // only. Filling it again would bring back what was bought.
    if (!std::exchange(market.isStocked, true))
        for (const auto kind : GetExchangeMarketAllItemKindList())
            for (const Item_InfoTable* item : GetItemInfoByItemKind(kind)) Stock(server, *item, market.offers);
    // A reference to the stock itself, because a purchase erases from it.
    return market.offers;
}
// A copy of both kinds, players' offers first. Changes to it don't reach the market, and changes
// to the market don't reach it.
std::vector<Offer> Offers(PracticeServer& server) {
    std::vector<Offer> all = PlayersOffers(server);
    const auto& neighbours = Neighbours(server);
    all.insert(all.end(), neighbours.begin(), neighbours.end());
    return all;
}

// ---- the trade server

Json Read(const HttpQuestion& question) {
    // Throws on a wrong key before the body is parsed, and parsing throws on a body that isn't
    // JSON. The handlers of the trade server get their question through here, so none of them
    // answers without the key.
    if (question.apiKey != GameCoreSetting::instance()->TradeServerKey) throw std::runtime_error("the key is wrong");
    return Json::parse(question.body);
}

HttpAnswer recommended{
    "/exchange/main/list", [](PracticeServer& server, const HttpQuestion& question) {
        // A bit mask: an item suits when its UseClass shares at least one bit with it.
        const uint32_t classType = Read(question).at("char_class");
        // Not of players: who asks may offer it himself.
        const auto first = [&](bool isGear, uint32_t type) {
            // Takes the first offer in stock order that suits the class. A type of 0 means any
            // type.
            for (const Offer& offer : Neighbours(server))
                if (const Item_InfoTable* item = GetItemInfoByTid(offer.tid);
                    offer.isGear == isGear && (!type || uint32_t(item->ItemType) == type) &&
                    (item->UseClass & classType))
                    return offer.tid;
            // 0 stands for no suitable offer. It has to be unsigned like the tid above, because
            // both returns of the lambda must have the same type.
            return 0u;
        };
        return Success(
            {{"item_id_1", first(true, 100)}, {"item_id_2", first(true, 200)}, {"item_id_3", first(false, 0)}});
    }};

// Of all items, or of one by its enchant grades.
std::string Summary(const std::vector<Offer>& offers, uint32_t onlyItem) {
    struct Line {
        uint64_t count = 0;
        double least = 0;
    };
    // Keyed by item and enchant grade; the map also puts the answer in that order.
    std::map<std::pair<uint32_t, uint32_t>, Line> lines;
    for (const Offer& offer : offers) {
        if (onlyItem && offer.tid != onlyItem) continue;
        // Over all items the grade is counted as 0, so all grades of an item fall into one line.
        // For a single item each grade has its own.
        Line& line = lines[{offer.tid, onlyItem ? offer.enchantGrade : 0}];
        // Lots differ in size, so they are compared by the price of one piece.
        const double each = double(offer.price) / double(offer.count);
        // The count is still 0 at the first offer, which sets the least price; otherwise the
        // initial 0 would stay the minimum. Lots of 20 for 100 and 5 for 30 cost 5 and 6 apiece,
        // which gives a count of 2 and a least price of 5.
        line.least = line.count++ ? std::min(line.least, each) : each;
    }
    Json list = Json::array();
    for (const auto& [item, line] : lines)
        list.push_back({{"item_id", item.first},
                        {"count", line.count},
                        {"min_price", line.least},
                        {"price", 0},
                        {"enchant_grade", item.second}});
    return Success(std::move(list));
}
HttpAnswer all{"/exchange/category/listall", [](PracticeServer& server, const HttpQuestion& question) {
                   // Nothing in the body is used; the call is here for the check of the key.
                   Read(question);
                   return Summary(Offers(server), 0);
               }};
HttpAnswer grades{"/exchange/category/item2", [](PracticeServer& server, const HttpQuestion& question) {
                      // An item_id of 0 would be taken as all items, as in the list above.
                      return Summary(Offers(server), Read(question).at("item_id"));
                  }};

Json Describe(const Offer& offer) {
    const auto date = [](int64_t at) {
        return platform::ToText(platform::DateTime::FromUnixMilliseconds(at), "yyyy-MM-dd HH:mm:ss");
    };
    // Only gear offered by players carries its own record. Neighbours' offers get empty traits,
    // and their power comes from the offer itself.
    const GearTraits traits = offer.gear ? GearTraits(*offer.gear) : GearTraits();
    // An offer whose time hasn't come is listed too, but as Ready instead of Sell. Only gear has
    // an item serial, which is that of the offer.
    Json told{
        {"trade_market_gsn", offer.gsn},
        {"sell_info_item_id", offer.tid},
        {"sell_info_item_type",
         int(offer.isGear ? eTradeItemType::TradeItemType_Equip : eTradeItemType::TradeItemType_StackItem)},
        {"sell_info_item_gsn", offer.isGear ? offer.gsn : 0},
        {"sell_info_item_enchant_grade", offer.enchantGrade},
        {"sell_info_item_cnt", offer.count},
        {"sell_info_purchase_item_id", GetConfigValue1_Tid(config::MarketCurrency)},
        {"sell_info_purchase_price", offer.price},
        {"sell_info_account_gsn", offer.account},
        {"trade_type", int(offer.from > Accounts::Now() ? eTradeType::TradeType_Ready : eTradeType::TradeType_Sell)},
        {"trade_reg_dt", date(offer.from)},
        {"trade_possible_dt", date(offer.from)},
        {"sell_info_item_power_id", offer.gear ? traits.power : offer.power},
        {"sell_info_item_element_type", traits.elementType},
        {"sell_info_item_element_grade", traits.elementGrade}};
    // The field names count from 1, the options from 0.
    for (size_t at = 0; at < traits.options.size(); ++at) {
        told[platform::Format("sell_info_item_option_id_{0}", at + 1)] = traits.options[at].id;
        told[platform::Format("sell_info_item_option_value_{0}", at + 1)] = traits.options[at].value;
    }
    return told;
}
HttpAnswer page{"/exchange/item/dblist", [](PracticeServer& server, const HttpQuestion& question) {
                    const Json asked = Read(question);
                    // Counts offers that match item and grade, not all offers on the market.
                    uint32_t skip = asked.at("offset");
                    Json list = Json::array();
                    for (const Offer& offer : Offers(server)) {
                        if (offer.tid != asked.at("item_id") || offer.enchantGrade != asked.at("enchant_grade"))
                            continue;
                        // First uses up the offset, one matching offer at a time, and then lets
                        // offers through until the page is full. With 45 lots and an offset of 40,
                        // 40 are passed over and the last 5 are listed.
                        if (skip ? skip-- : list.size() >= kPage) continue;
                        list.push_back(Describe(offer));
                    }
                    return Success(std::move(list));
                }};

// ---- the game server

On<ReqTradeBuy> buy{[](Player& player, auto& request, auto& answer) {
    // This copy has to last to the end of the handler: offer points into it and is still read
    // while the original is taken off the market.
    const auto offers = Offers(player.server);
    const auto offer = std::ranges::find(offers, request.TradeMarketGsn, &Offer::gsn);
    // The serial may be gone, sold to somebody else since the list was shown. That is tested
    // first, because the other two conditions read the offer: it must be on sale by now, and
    // nobody buys from his own account.
    Require(offer != offers.end() && offer->from <= Accounts::Now() && offer->account != player.account->auid,
            eServerErrorCode::Tarde_DisableGsn);
    // Asked before the price is taken, so that nobody pays for what he can't carry.
    RequireRoom(*player.character, {{offer->tid, offer->count}});
    const uint32_t currency = ConfigNumber(config::MarketCurrency);
    answer.UseItemInfo = TakeStack(player, currency, offer->price);
    // A player's gear is handed over from its record, with all its traits. A neighbour's is made
    // new from the item, grade and power of the offer, and anything else is a stack.
    if (offer->gear)
        answer.AddEquipmentInfo = GiveEquipment(player, *offer->gear);
    else if (offer->isGear)
        answer.AddEquipmentInfo = GiveEquipment(player, offer->tid, offer->enchantGrade, offer->power);
    else
        answer.AddItemInfo = GiveStack(player, offer->tid, offer->count);

    auto& bought = protocol::Add(player.State().listTradeMarketBuyHistoryInfo);
    bought.trade_market_gsn = offer->gsn;
    bought.item_id = offer->tid;
    bought.item_enchant_grade = offer->enchantGrade;
    bought.ullItemCount = offer->count;
    bought.purchase_item_id = currency;
    bought.ullPurchasePrice = offer->price;
    // The history counts in seconds, Now() in milliseconds.
    bought.list_reg_dt = Accounts::Now() / 1000;
    // Read from the piece that was given and not from the offer, so it holds for neighbours' gear
    // as well. Stacks have no traits and leave these fields alone.
    if (answer.AddEquipmentInfo) GearTraits(*answer.AddEquipmentInfo).Fill(bought);
    // Add appended the record, so it is the last one; it is passed on only after it has been
    // filled.
    answer.TradeMarketBuyHistoryinfo = player.State().listTradeMarketBuyHistoryInfo.back();
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_TradeBuy, offer->tid);
    // Neighbours have no seller and nothing to collect, so their offer is just erased from the
    // stock by its serial. A player's goes through SellOffer, which also sees to his money.
    if (offer->seller)
        SellOffer(player.server, *offer);
    else
        std::erase_if(Neighbours(player.server), [&](const Offer& each) { return each.gsn == offer->gsn; });
    // Comes last, when payment, goods, history and quests are all in the player's state.
    player.Remember();
}};

// Buying only appends to its history, so the lists are cut back at login.
LoginGain trim{[](Player& player) {
    KeepNewest(player.State().listTradeMarketBuyHistoryInfo);
    KeepNewest(player.State().listTradeMarketCalculateHistoryInfo);
}};

// Earlier files have purchases of several days under one serial.
LoginGain tellApart{[](Player& player) {
    // The first purchase with a serial keeps it, and later ones with the same get a new one. Of 7,
    // 9 and 7 only the last changes.
    std::set<uint64_t> known;
    for (const auto& bought : player.State().listTradeMarketBuyHistoryInfo)
        if (!known.insert(bought->trade_market_gsn).second)
            bought->trade_market_gsn = player.server.accounts.NewSerial();
}};

On<ReqTradeBookMarkUpdate> bookmarks{[](Player& player, auto& request, auto&) {
    // Kept as the text that came, without being parsed.
    player.State().strTradeBookMark = request.JsonData;
    player.Remember();
}};

}  // namespace

// Reads the traits from a piece of gear. Together with the Fill methods this carries them from the
// bag to an offer or a history without each place naming the fields.
GearTraits::GearTraits(const razevazurov_urediv::EquipmentInfo& item)
    : power(item.PowerId),
      elementType(uint32_t(projectvosk_enum::eAttributeType(item.AttributeType))),
      elementGrade(item.AttributeEnchantGrade),
      options(NetData::GetMagicOptions(item)) {}
// Reads the same fields that Fill writes into an offer, so the traits survive the way there and
// back. A field added to one belongs in the other, too.
GearTraits::GearTraits(const razevazurov_urediv::TradeMarketInfo& offer)
    : power(offer.sell_info_item_power_id),
      elementType(offer.sell_info_item_element_type),
      elementGrade(offer.sell_info_item_element_grade),
      options(NetData::GetMagicOptions(offer)) {}

static void Set(auto& id, auto& value, const MagicOption& option) {
    id = option.id;
    value = option.value;
}
// The record has numbered members instead of an array, so each of the four options is named.
// Options that the gear lacks must be written as well, or old values would stay in the record.
void GearTraits::Fill(razevazurov_urediv::TradeMarketInfo& offer) const {
    offer.sell_info_item_power_id = power;
    offer.sell_info_item_element_type = elementType;
    offer.sell_info_item_element_grade = elementGrade;
    Set(offer.sell_info_item_option_id_1, offer.sell_info_item_option_value_1, options[0]);
    Set(offer.sell_info_item_option_id_2, offer.sell_info_item_option_value_2, options[1]);
    Set(offer.sell_info_item_option_id_3, offer.sell_info_item_option_value_3, options[2]);
    Set(offer.sell_info_item_option_id_4, offer.sell_info_item_option_value_4, options[3]);
}
// A template, because the two history records are unrelated types with the same names for these
// fields. Only the name of the power differs, so the callers set that themselves.
static void FillHistory(auto& record, const GearTraits& traits) {
    record.item_element_type = traits.elementType;
    record.item_element_grade = traits.elementGrade;
    Set(record.item_option_id_1, record.item_option_value_1, traits.options[0]);
    Set(record.item_option_id_2, record.item_option_value_2, traits.options[1]);
    Set(record.item_option_id_3, record.item_option_value_3, traits.options[2]);
    Set(record.item_option_id_4, record.item_option_value_4, traits.options[3]);
}
void GearTraits::Fill(razevazurov_urediv::TradeMarketBuyHistoryInfo& bought) const {
    bought.item_power_id = power;
    FillHistory(bought, *this);
}
void GearTraits::Fill(razevazurov_urediv::TradeMarketCalculateHistoryInfo& settled) const {
    settled.sell_info_item_power_id = power;
    FillHistory(settled, *this);
}

// What one only finds; gear that is made of common things is worth no more than they are.
static bool IsRare(const Item_InfoTable& item) {
    // Grades above 2 are rare in any case and lower ones never. At grade 2 it depends on whether
    // some recipe results in the item, and only then are the recipes searched.
    const auto makesIt = [&](const MakeItem_InfoTable* recipe) { return recipe->MakeResultItemID == item.TID; };
    return item.ItemGrade > 2 || (item.ItemGrade == 2 && std::ranges::none_of(GetMakeItemInfoList(), makesIt));
}

// Gives the price of one piece, as a fraction that callers round only for the whole lot. Something
// the village pays 4 for is worth 4 * 5 / 400 = 0.05, so 20 of them come to 1; rounded up one by
// one they would come to 20.
double practice::UsualPrice(const Item_InfoTable& item, uint32_t enchantGrade) {
    constexpr double kGoldOfDiamond = 400;  // where one may pay with either
    constexpr double kVillageAsks = 5;      // times what it pays
    const auto category = item.ItemCategory;
    const bool isGear = category == eItemCategory::ItemCategory_Equip;
    const double paid = ItemHelper::ReturnSellpriceItemNCount(item.TID, category, enchantGrade).count;
    // Rare gear is left out although the village pays for it, and is priced by grade below, as is
    // whatever the village pays nothing for.
    if (paid && !(isGear && IsRare(item))) return paid * kVillageAsks / kGoldOfDiamond;
    uint32_t worth = 1;  // safe steps cost but scrolls
    // Adds one for each step up to the grade that isn't safe. If the steps from 0 and 1 are safe
    // and the one from 2 isn't, grade 3 is worth 2. For anything but gear the loop doesn't run and
    // the worth stays 1.
    for (uint32_t grade = 0; isGear && grade < enchantGrade; ++grade)
        worth += !ItemHelper::IsSafeToEnchant(item.TID, grade);
    // What has to be collected in pieces is priced by the piece. At item grade 3 and a worth of 1
    // the whole is 40, so with 20 pieces needed each costs 2. A need of 0 counts as 1, which
    // avoids dividing by zero.
    return 10.0 * (item.ItemGrade + 1) * worth / std::max(1u, ItemHelper::GetPieceNeed(item.TID));
}
