/*
 * Drives red-dot rules through the event bus and checks what a place carries, how often its rule
 * is asked and how often its badge is told to redraw. The rules below live as long as the program
 * and talk to the tests through the variables beside them. The fixture resets those and lets the
 * first look pass before a test begins, so the counts start at zero. The last test stands apart:
 * it checks what a character has looked at, across two characters, a reload of the stored settings
 * and a daily reset.
 */
#include "client/reddot/ReddotMgr.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/reddot/ReddotState.h"
#include "client/reddot/Seen.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/enum.h"

using At = eReddotContentsType;
using enum eRedDotContentsUpdateType;
using testing::ElementsAre;
using testing::IsEmpty;
using Ids = ReddotMgr::Ids;

namespace {

// What the pray rule answers with. Changing it is not enough: an event has to follow, since
// nothing watches the variable itself.
Ids relics;
// Shared by pray and ranking, so a count of 2 can mean one question to each.
int asked;
double next;
ReddotMgr::Rule pray{
    At::HallOfGodPray, {eEventType::ItemAdd, eEventType::ItemUpdate, eEventType::HallOfGodRelicAdd}, [] {
        ++asked;
        return ReddotMgr::Values{relics, {}, next};
    }};
ReddotMgr::Rule friends{At::Friend, {eEventType::FriendAdd}, [](auto& change, auto& unseen) {
                            // A rule of news has to look at the event: without this check, another
                            // kind of change sent to the place would leave its value here as a
                            // friend.
                            if (change.event == eEventType::FriendAdd) unseen.main.push_back(change.value);
                        }};
// Answers with no ids, so its place stays dark; just the counter and the due time matter.
ReddotMgr::Rule ranking{At::Ranking, {eEventType::TimeUpdate}, [] {
                            ++asked;
                            return ReddotMgr::Values{{}, {}, next};
                        }};

std::vector<std::string> heard;
void Write(auto& change, auto&) {
    heard.push_back(std::to_string(int(change.event)) + " " + std::to_string(change.value) + " " +
                    std::to_string(change.subValue));
}
ReddotMgr::Rule tips{At::ContentsUseAlarm, {}, Write};
std::vector<eEventType> Everything() {
    std::vector<eEventType> all;
    for (int event = 1; event < int(eEventType::None); ++event) all.push_back(eEventType(event));
    return all;
}
// Follows the events from 1 up to, but not including, None and adds nothing to what is unseen.
ReddotMgr::Rule own{At::GuildBenefit, Everything(), [](auto&, auto&) {}};

struct ReddotMgrTest : testing::Test, platform::Entity {
    platform::TestWorld world;
    int redrawn = 0;

    ReddotMgrTest() {
        // Both are reset before StartCachingData, because the first look already reads them.
        relics = {};
        next = 0;
        EventListner::RegisterListner(events::ReddotUpdate, {this, [this](eReddotContentsType contents) {
                                                                 redrawn += contents == At::HallOfGodPray;
                                                             }});
        ReddotMgr::StartCachingData();
        world.Frame();
        // Cleared after the frame, as the first look counts, too.
        asked = redrawn = 0;
        heard.clear();
    }
};

}  // namespace

TEST_F(ReddotMgrTest, ARuleIsAskedOnceHoweverMuchChanges) {
    relics = {7, 5, 7};
    for (uint64_t item = 0; item < 100; ++item) EventListner::TriggerEvent(events::ItemUpdateByRedDot, Add, item);
    EXPECT_EQ(asked, 0);
    // Reading asks the rule at once, and 7, 5, 7 comes out in order and without the second 7. The
    // frame after it need not ask again, but it is what sends the redraw.
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(At::HallOfGodPray), ElementsAre(5, 7))
        << "right as soon as it is read";
    EXPECT_EQ(redrawn, 0);
    world.Frame();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(redrawn, 1);

    // The rule gives 5 and 7 as before, so the answer is the same and no redraw follows.
    EventListner::TriggerEvent(events::ItemUpdateByRedDot, Update, 1u);
    world.Frame();
    EXPECT_EQ(redrawn, 1) << "nothing changed for the badges";
}

TEST_F(ReddotMgrTest, WhatIsNewStaysUntilItIsLookedAt) {
    for (uint64_t cuid : {3, 4, 5}) EventListner::TriggerEvent(events::FriendAddByRedDot, cuid);
    ports::RemoveReddotContentsValue(At::Friend, 4);
    EXPECT_TRUE(ports::HasReddotValue(At::Friend, 3, false));
    EXPECT_FALSE(ports::HasReddotValue(At::Friend, 4, false));
    // The friends are main values, so even asking for any sub value finds none.
    EXPECT_FALSE(ports::HasReddotValue(At::Friend, 0, true));
    EXPECT_EQ(heard.back(), "63 4 0") << "the tips look at everything, also at what was removed";
    ReddotMgr::AllRemoveReddotContentsValue(At::Friend);
    EXPECT_FALSE(ports::HasReddotValue(At::Friend, 0, false));
}

TEST_F(ReddotMgrTest, TimeAsksAgainWhenItMayHaveChanged) {
    next = 100;
    // Has ranking asked anew, so that it takes up the 100 seconds; at the look in the fixture
    // `next` was still 0.
    ReddotMgr::SendEvent(At::Ranking, {eEventType::CachingData});
    world.Frame();
    asked = 0;
    world.Play(99, 0.5);
    // Pray answered 0 in the fixture, but the passing minute doesn't bring it up, since it doesn't
    // follow TimeUpdate.
    EXPECT_EQ(asked, 0);
    // Has to be set before the due moment: the question at about 100 seconds picks up the 0, so
    // the next one comes a minute later, near 160. The clock stops at 103 and then at 165, which
    // makes one question each time.
    next = 0;
    world.Play(4, 0.5);
    EXPECT_EQ(asked, 1);
    world.Play(62, 0.5);
    EXPECT_EQ(asked, 2);
    asked = 0;
    EventListner::TriggerEvent(events::NewDay);
    world.Frame();
    EXPECT_EQ(asked, 2) << "a new day changes all of them, also those that don't follow the time";
}

TEST_F(ReddotMgrTest, TheNextCharacterBeginsAnew) {
    relics = {7};
    EventListner::TriggerEvent(events::FriendAddByRedDot, 3u);
    EventListner::TriggerEvent(events::HallOfGodRelicUpdateByReddot, Add, 7u);
    world.Frame();
    EXPECT_EQ(redrawn, 1);
    ReddotMgr::Drop();
    EXPECT_EQ(redrawn, 2) << "badges that stay open go dark";
    EXPECT_FALSE(ports::HasReddotValue(At::HallOfGodPray, 0, false));
    // Told while there is no manager, so it is lost: friend 9 must not turn up below.
    EventListner::TriggerEvent(events::FriendAddByRedDot, 9u);

    ReddotMgr::StartCachingData();
    // The relics come from a state that can be asked for again, while the unseen friends were kept
    // in the manager that was dropped.
    EXPECT_TRUE(ports::HasReddotValue(At::HallOfGodPray, 7, false)) << "what still waits is back";
    EXPECT_FALSE(ports::HasReddotValue(At::Friend, 0, false));
    ReddotMgr::StartCachingData();
    heard.clear();
    EventListner::TriggerEvent(events::NotiCombatPower);
    EXPECT_EQ(heard.size(), 1u) << "listening again doubles nothing";
}

TEST_F(ReddotMgrTest, TheBusIsUnderstood) {
    // Sends one event and returns what the tips heard of it: event, value and sub value. Several
    // changes would be joined by commas, so a doubled one shows; an empty string means that
    // nothing reached them.
    const auto told = [](const auto& event, const auto&... values) {
        heard.clear();
        EventListner::TriggerEvent(event, values...);
        std::string all;
        for (const std::string& one : heard) all += (all.empty() ? "" : ", ") + one;
        return all;
    };
    using enum projectvosk_enum::eItemCategory;
    EXPECT_EQ(told(events::RuneUpdateByRedDot, Delete, 8u, 2u), "10 8 2");
    EXPECT_EQ(told(events::PartyInviteUpdateByRedDot, Update, 3u), "166 3 0");
    EXPECT_EQ(told(events::MailAddByRedDot, Delete, 1u, 9u), "39 1 9");
    EXPECT_EQ(told(events::MailAddByRedDot, Update, 1u, 9u), "") << "no badge follows that";
    EXPECT_EQ(told(events::CashShopCheckUpdateByRedDot, Delete, 9u), "75 9 0");
    EXPECT_EQ(told(events::ExchangeMarketAddOrUpdateByRedDot, Update, 9u), "85 9 0");
    EXPECT_EQ(told(events::ClassChange, Add, 9u), "");
    EXPECT_EQ(told(events::CrestSlotOpenByRedDot, 4u, 5u), "99 4 5");
    EXPECT_EQ(told(events::GuildJoinByRedDot), "104 0 0");
    EXPECT_EQ(told(events::ChangePreset), "9 0 0");
    EXPECT_EQ(told(events::TimeDungeonUpdateByRedDot), "") << "only for its own badge";
    EXPECT_EQ(told(events::PositionChangeByReddot, Delete, ItemCategory_Accessory, 6u), "143 6 0");
    EXPECT_EQ(told(events::PositionChangeByReddot, Add, ItemCategory_NormalUnique, 6u), "");
}

TEST(Seen, BelongsToACharacterAndOutlivesTheProgram) {
    // Stands before the reload, so that the settings are read from and written to the test's own
    // folder.
    const platform::TemporaryFolders folders;
    const platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}])");
    platform::StoredSettings::Reload();
    ServerTime::InitServerTime(ServerTime::DateTime{2024, 3, 1, 4}.UnixMilliseconds());
    const auto play = [](uint64_t cuid) { NetData::GetCharInfo().Cuid = cuid; };
    {
        // In a block of their own, so that the objects after it begin empty and have just the
        // stored settings to go by.
        SeenIds sales{"Sales_"};
        SeenToday shop{"Shop_"};
        play(1);
        EXPECT_FALSE(shop.IsSeen());
        sales.Add({30, 10});
        shop.Look();
        shop.Look(7);
        play(2);
        EXPECT_THAT(sales.Unseen({10, 20}), ElementsAre(10, 20));
        EXPECT_FALSE(shop.IsSeen());
        EXPECT_FALSE(shop.IsSeen(7));
    }
    platform::StoredSettings::Reload();
    SeenIds sales{"Sales_"};
    SeenToday shop{"Shop_"};
    play(1);
    EXPECT_THAT(sales.Unseen({10, 20, 30}), ElementsAre(20));
    sales.Forget(10);
    EXPECT_THAT(sales.Unseen({10}), ElementsAre(10));
    EXPECT_TRUE(shop.IsSeen());
    EXPECT_TRUE(shop.IsSeen(7));
    EXPECT_FALSE(shop.IsSeen(8));
    // Two hours later on the same date, yet another day for the game: the reset falls between 4
    // and 6.
    ServerTime::InitServerTime(ServerTime::DateTime{2024, 3, 1, 6}.UnixMilliseconds());
    EXPECT_FALSE(shop.IsSeen()) << "until the daily reset";
    EXPECT_FALSE(shop.IsSeen(7));
    NetData::DestroyGameObject();
}
