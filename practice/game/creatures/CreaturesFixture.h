/*
 * The common ground of the creature tests: a player in town, and helpers that obtain, strengthen
 * and show creatures of either kind. Kind selects the tables and windows, so one test body serves
 * pets and polymorphs. Most helpers work on the client and wait until it has heard back, while
 * OnServer and Owned read the server's side directly, so that a test can compare the two.
 */
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/items/Items.h"
#include "client/requests/GMCommands.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/creatures/Kinds.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/UIMgr.h"

// Whatever can be done with creatures holds for pets and for polymorphs.
template <class Kind>
struct CreaturesTest : PlayTest {
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    static constexpr bool isPet = std::is_same_v<Kind, creatures::Pets>;
    // Two neighbouring species of the kind: 5001 and 5002 for pets, 4001 and 4002 for polymorphs.
    static constexpr uint32_t kFirst = isPet ? 5001 : 4001, kSecond = kFirst + 1;

    void SetUp() override {
        practice.LetTestersIn();
        ASSERT_TRUE(practice.GoToTown());
    }

    uint64_t Get(uint32_t tid, uint32_t starGrade) {
        // A test may have cut the connection just before, and the command is to be sent only once
        // the game is running again.
        EXPECT_TRUE(practice.Until(
            [] { return ports::IsInGameActive() && !GameCoreManager::instance()->IsReconnecting(); }, kFrame));
        const size_t before = Tables::AllOwned().size();
        if (isPet)
            MClient::ReqGMCommandAddPet(tid, starGrade);
        else
            MClient::ReqGMCommandAddPolyMorph(tid, starGrade);
        // The list has to grow before its last element is read, or the Gsn of an older creature
        // would be returned.
        EXPECT_TRUE(practice.Until([&] { return Tables::AllOwned().size() > before; }, kFrame));
        return Tables::AllOwned().back()->Gsn;
    }
    void Pay(uint32_t tid, uint32_t count) {
        MClient::ReqGMCommandAddStackableItem(tid, count);
        // Waits for the client's total, so what was there before counts towards it too.
        EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(tid) >= count; }, kFrame));
    }
    CreaturePanel<Kind>& Open(CreatureContentType content) {
        UIMgr::OpenPanel<typename View::Panel>(content);
        EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<typename View::Panel>(); }, kFrame));
        practice.world.Play(1, kFrame);
        return *UIMgr::GetPanel<typename View::Panel>();
    }
    // The topmost window.
    void Look(std::string_view name) {
        // The kind goes into the name, or the pictures of pets and polymorphs would share one.
        pictures.TakeInTwoSizes(std::string(isPet ? "pets-" : "polymorphs-") + std::string(name), 0.5);
        CheckWindows(name);
    }
    // What both sides know of one.
    typename Kind::Record& OnServer(uint64_t gsn) {
        // The creature must exist on the server, since the result of the search is used unchecked.
        auto& all = practice::SideOf<Kind>::All(Mine().state);
        return **std::ranges::find_if(all, [=](const auto& one) { return one->Gsn == gsn; });
    }
    // Changes the server's record directly, without a request, and then hands the client the same
    // state. Potentials from before are replaced.
    void Enhance(uint64_t gsn, uint32_t limitBreaks, uint32_t potentials) {
        auto& creature = OnServer(gsn);
        creature.LimitBreakLevel = limitBreaks;
        creature.PotentialValues.clear();
        for (size_t type = 0; type < std::size(Tables::caps); ++type) {
            auto& potential = protocol::Add(creature.PotentialValues);
            potential.Type = typename Kind::PotentialType(type);
            potential.value = potentials;
        }
        // Encoding and decoding gives the client a record of its own, as if it had been sent. With
        // a shared one, differences between the sides could not show.
        auto told = protocol::New<typename Kind::Record>();
        told->Decode(creature.Encode());
        View::add(told, true);
    }
    uint64_t Owned(uint32_t tid) { return practice::CountOf(Mine(), tid); }
    void ExpectSameItems(std::initializer_list<uint32_t> tids) {
        for (const uint32_t tid : tids)
            EXPECT_TRUE(practice.Until([=, this] { return NetData::GetStackableItemCount(tid) == Owned(tid); }, kFrame))
                << tid;
    }

    Pictures pictures{practice.world};
};

using Kinds = testing::Types<creatures::Pets, creatures::Polymorphs>;
