#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "client/time/ServerTime.h"

struct SeenBy {
    uint64_t cuid = 0;
    std::string folder;  // where it is remembered: tests have one each
};

// What the character has looked at, remembered on this machine, for badges of what is new:
//
//     static SeenIds seenSales{"Exchange_SellHistory_"};
//     static ReddotMgr::Rule sales{eReddotContentsType::ExchangeMarketSellHistory,
//                                  [] { return ReddotMgr::Values{seenSales.Unseen(SaleSerials())}; }};
class SeenIds {
public:
    explicit SeenIds(const char* keyword) : keyword(keyword) {}

    bool IsSeen(uint64_t id);
    std::vector<uint64_t> Unseen(std::vector<uint64_t> ids);  // those of them that are new
    void Add(const std::vector<uint64_t>& ids);
    void Forget(uint64_t id);                      // it is gone, or new again
    void ForgetOthers(std::vector<uint64_t> ids);  // all but these are gone
    void ForgetAll();

    // What to remember of a letter or a thing after which another may come with the same id.
    static uint64_t Dated(uint64_t id, int64_t milliseconds) { return id ^ (uint64_t(milliseconds) << 20); }

private:
    std::vector<uint64_t>& Ids();
    const char* keyword;
    SeenBy owner;
    std::vector<uint64_t> ids;  // in order
};

// Whether something was looked at since the last daily reset; or which things were, by their ids:
//
//     static SeenToday seenSales{"Sale_"};
//     if (!seenSales.IsSeen(sale->TID)) ...
//     seenSales.Look(sale->TID);
class SeenToday {
public:
    explicit SeenToday(const char* keyword) : idsKeyword(std::string(keyword) + "Ids_"), keyword(keyword) {}

    bool IsSeen() { return ServerTime::IsTodayByResetTime(LastLook()); }
    ServerTime::DateTime LastLook();  // ServerTime::MinValue: never
    void Look() { Set(ServerTime::Now()); }
    void Forget();  // the things, too

    bool IsSeen(uint64_t id);
    void Look(uint64_t id);
    void Forget(uint64_t first, uint64_t last);  // they are gone, and new when they return

private:
    // The day's ids, after the moment at which the first of them was looked at.
    std::vector<uint64_t>& OfToday();
    std::string idsKeyword;
    SeenBy idsOwner;
    std::vector<uint64_t> ids;

    void Set(ServerTime::DateTime to);
    const char* keyword;
    SeenBy owner;
    ServerTime::DateTime last;
};
