#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/requests/GMCommands.h"
#include "client/requests/Ports.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/creatures/Kinds.h"
#include "startup/core/GameCoreManager.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/panel/UIMgr.h"
#include "world/people/PetBase.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// Whatever can be done with creatures holds for pets and for polymorphs.
template <class Kind>
struct CreaturesTest : PlayTest {
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    static constexpr bool isPet = std::is_same_v<Kind, creatures::Pets>;
    static constexpr uint32_t kFirst = isPet ? 5001 : 4001, kSecond = kFirst + 1;

    void SetUp() override {
        practice.LetTestersIn();
        ASSERT_TRUE(practice.GoToTown());
    }

    uint64_t Get(uint32_t tid, uint32_t starGrade) {
        EXPECT_TRUE(practice.Until(
            [] { return ports::IsInGameActive() && !GameCoreManager::instance()->IsReconnecting(); }, kFrame));
        const size_t before = Tables::AllOwned().size();
        if (isPet)
            MClient::ReqGMCommandAddPet(tid, starGrade);
        else
            MClient::ReqGMCommandAddPolyMorph(tid, starGrade);
        EXPECT_TRUE(practice.Until([&] { return Tables::AllOwned().size() > before; }, kFrame));
        return Tables::AllOwned().back()->Gsn;
    }
    void Pay(uint32_t tid, uint32_t count) {
        MClient::ReqGMCommandAddStackableItem(tid, count);
        EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(tid) >= count; }, kFrame));
    }
    CreaturePanel<Kind>& Open(CreatureContentType content) {
        UIMgr::OpenPanel<typename View::Panel>(content);
        EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<typename View::Panel>(); }, kFrame));
        practice.world.Play(1, kFrame);
        return *UIMgr::GetPanel<typename View::Panel>();
    }
    void Look(const char* name) {
        pictures.Take(std::string(isPet ? "pets-" : "polymorphs-") + name, 0.5);
        const auto& panel = *UIMgr::GetPanel<typename View::Panel>();
        EXPECT_THAT(ui::test::FaultsIn(panel, panel.GetFrame().form), testing::IsEmpty()) << name;
    }
    Pictures pictures{practice.world};
};
using Kinds = testing::Types<creatures::Pets, creatures::Polymorphs>;
TYPED_TEST_SUITE(CreaturesTest, Kinds);

TYPED_TEST(CreaturesTest, GoWithTheirOwnerAndStayHis) {
    const uint64_t first = this->Get(this->kFirst, 1), second = this->Get(this->kSecond, 1);
    auto& panel = this->Open(CreatureContentType::Info);
    EXPECT_EQ(panel.listCntText.Value(), "2 / 200");
    this->Look("info");

    panel.Select(second);
    this->Press("lockBtn");
    EXPECT_TRUE(this->practice.Until([=] { return bool(TestFixture::Tables::Owned(second)->IsLock); }, this->kFrame));
    this->Press("summonBtn");
    EXPECT_TRUE(this->practice.Until([=] { return TestFixture::Tables::IsInPreset(second, 0); }, this->kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<typename TestFixture::View::Panel>());

    this->practice.Restart();
    EXPECT_TRUE(TestFixture::Tables::Owned(first));
    EXPECT_TRUE(TestFixture::Tables::Owned(second)->IsLock);
    EXPECT_TRUE(TestFixture::Tables::IsInPreset(second, 0));
}

TYPED_TEST(CreaturesTest, EvolveWhateverGoesWrong) {
    constexpr uint32_t kGold = 2;
    this->Pay(kGold, 100'000);
    this->ForEachFault({TestFixture::isPet ? "res_PetStarEnchant" : "res_PolymorphStarEnchant"}, [this] {
        using Tables = typename TestFixture::Tables;
        const uint64_t target = this->Get(this->kFirst, 1), spent = this->Get(this->kSecond, 1);
        const uint64_t gold = practice::CountOf(this->Mine(), kGold);
        this->PressWhatUntil(
            [=, this]() -> ui::Node* {
                if (!UIMgr::isOpenPanel<typename TestFixture::View::Panel>()) {
                    UIMgr::OpenPanel<typename TestFixture::View::Panel>(CreatureContentType::Evolution);
                    return nullptr;
                }
                auto& panel = *UIMgr::GetPanel<typename TestFixture::View::Panel>();
                if (panel.Selected() != target && !panel.evolution.IsBusy()) panel.Select(target);
                return this->Reach("evolutionBtn");
            },
            [=] { return Tables::Owned(target) && Tables::Owned(target)->Grade == 2; });
        EXPECT_FALSE(Tables::Owned(spent));
        EXPECT_EQ(practice::CountOf(this->Mine(), kGold), gold - 200) << "once is enough";
        EXPECT_TRUE(this->practice.Until(
            [=, this] { return NetData::GetStackableItemCount(kGold) == practice::CountOf(this->Mine(), kGold); },
            this->kFrame));
        UIMgr::PanelsAllClose();
        const auto& all = practice::SideOf<TypeParam>::All(this->Mine().state);
        EXPECT_EQ(all.size(), Tables::AllOwned().size());
        practice::SideOf<TypeParam>::All(this->Mine().state).clear();
        for (const auto& creature : Tables::AllOwned()) TestFixture::View::remove(creature->Gsn, false);
    });
}

TYPED_TEST(CreaturesTest, EvolveTogetherWithoutSpendingTwice) {
    this->Pay(2, 100'000);
    for (int i = 0; i < 5; ++i) this->Get(this->kFirst, 1);
    this->Open(CreatureContentType::Evolution);
    this->Look("evolution");
    this->Press("batchEvolutionBtn");
    this->practice.world.Play(1, this->kFrame);
    this->pictures.Take(TestFixture::isPet ? "pets-batch" : "polymorphs-batch", 0.5);
    this->Press("okBtn");
    this->Press("autoOpenBtn");
    this->practice.world.Play(2, this->kFrame);
    this->pictures.Take(TestFixture::isPet ? "pets-result" : "polymorphs-result", 0.5);
    this->Press("confirmBtn");
    const auto all = TestFixture::Tables::AllOwned();
    EXPECT_EQ(std::ranges::count_if(all, [](const auto& one) { return one->Grade == 2; }), 2) << "of five, two paid";
    EXPECT_EQ(all.size(), 3u);
}

TYPED_TEST(CreaturesTest, FallBackToNineStarsForWhatWentIntoThem) {
    this->Pay(2, 100'000);
    this->Get(this->kSecond, 1);  // goes with its owner and can't be taken apart
    const uint64_t gsn = this->Get(this->kFirst, 10);
    this->Open(CreatureContentType::Dismantle);
    this->Look("dismantling");
    this->Press("dismantleBtn");
    this->Press("twoBtnYesComp");
    this->Press("okBtn");
    EXPECT_EQ(TestFixture::Tables::Owned(gsn)->Grade, 9u);
    EXPECT_EQ(NetData::GetStackableItemCount(140101), 30u);
}
