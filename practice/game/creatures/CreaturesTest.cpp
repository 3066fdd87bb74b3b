/*
 * Follows creatures through summoning, locking, evolution and dismantling, once for pets and once
 * for polymorphs. The tests press the buttons a player would and then compare the client's tables
 * with the server's state. Several make the server's answers misbehave through game.faults, to
 * prove that a request which is repeated or whose answer is lost takes effect once and that the
 * windows recover. Evolution tests need materials, and most obtain gold first, so the Get and Pay
 * calls at their start determine the numbers expected later.
 */
#include "client/reddot/ReddotMgr.h"
#include "features/character/UICharacterInfoPanel.h"
#include "features/creatures/evolution/CreatureMaterialPopup.h"
#include "features/creatures/evolution/EvolutionBatchPopup.h"
#include "practice/game/creatures/CreaturesFixture.h"
#include "ui/doors/Inventory.h"
#include "world/units/UnitBase.h"

TYPED_TEST_SUITE(CreaturesTest, Kinds);

TYPED_TEST(CreaturesTest, GoWithTheirOwnerAndStayHis) {
    using View = typename TestFixture::View;
    using Tables = typename TestFixture::Tables;
    constexpr bool isPet = TestFixture::isPet;
    // The first is never summoned or locked. The second goes through everything, and both are
    // looked for after the restart.
    const uint64_t first = this->Get(this->kFirst, 1), second = this->Get(this->kSecond, 1);
    this->Press("menuListBtn");
    this->Press(isPet ? "petBtn" : "polymorphBtn");
    EXPECT_TRUE(this->practice.Until([] { return UIMgr::isOpenPanel<typename View::Panel>(); }, this->kFrame));
    this->practice.world.Play(1, this->kFrame);
    auto& panel = *UIMgr::GetPanel<typename View::Panel>();
    EXPECT_EQ(panel.listCntText.Value(), "2 / 200");
    this->Look("info");

    // Reads the mark on the evolution tab, which is shown while the value behind it isn't empty.
    const auto mayEvolve = [] {
        return !ReddotMgr::GetContenstUpdateValue(View::badges[int(CreatureContentType::Evolution)]).empty();
    };
    // With two creatures, one could be spent on the other. Locking one of them has to take the
    // mark away.
    EXPECT_TRUE(this->practice.Until(mayEvolve, this->kFrame));
    panel.Select(second);
    this->Press("lockBtn");
    EXPECT_TRUE(this->practice.Until([=] { return bool(Tables::Owned(second)->IsLock); }, this->kFrame));
    EXPECT_TRUE(this->practice.Until([=] { return !mayEvolve(); }, this->kFrame)) << "nothing is left to spend";
    // Polymorphs alone have stats that depend on the weapon. For pets that condition is constant.
    if constexpr (!isPet) {
        const auto stats = [&] { return std::string(panel.info.statList.At(0)->valueText.Value()); };
        this->practice.world.Play(1, this->kFrame);
        this->Look("info-weapon");
        const std::string before = stats();
        ui::test::Press(*panel.info.itemKindTab.At(2));
        this->practice.world.Play(1, this->kFrame);
        EXPECT_NE(stats(), before) << "another group of weapons, other stats";
        this->Look("info-other-weapon");
        // Going to another tab and back has to reset the chosen group of weapons to the one that
        // is worn.
        for (const auto tab : {CreatureContentType::Evolution, CreatureContentType::Info})
            ui::test::Press(panel.contentMenuTab[int(tab)]);
        this->practice.world.Play(1, this->kFrame);
        EXPECT_EQ(stats(), before) << "for the weapon that is worn, whoever was chosen meanwhile";
    }
    // The species that the player's unit shows in the world, or 0 if there is none.
    const auto inWorld = [] {
        const auto& info = *PlayTest::MyUnit().GetActorBaseInfo();
        return uint32_t(isPet ? info.PetTid : info.PolymorphTid);
    };
    this->Press("summonBtn");
    // Summoning closes the panel at once, without waiting for the answer, which is why it is
    // opened again below.
    EXPECT_FALSE(UIMgr::isOpenPanel<typename View::Panel>());
    EXPECT_TRUE(this->practice.Until([=] { return inWorld() == TestFixture::kSecond; }, this->kFrame));
    this->Open(CreatureContentType::Info).Select(second);
    this->Press("unSummonBtn");
    EXPECT_TRUE(this->practice.Until([=] { return !inWorld(); }, this->kFrame));

    // Ownership and the lock have to come back from the server, and the creature must still be out
    // of the preset.
    this->practice.Restart();
    EXPECT_TRUE(Tables::Owned(first));
    EXPECT_TRUE(Tables::Owned(second)->IsLock);
    EXPECT_FALSE(Tables::IsInPreset(second, 0));
}

TYPED_TEST(CreaturesTest, AreCalledAndLockedWhateverGoesWrong) {
    using Panel = typename TestFixture::View::Panel;
    using Tables = typename TestFixture::Tables;
    this->Get(this->kFirst, 1);
    const uint64_t gsn = this->Get(this->kSecond, 1);
    // Each call of the first lambda takes one step towards the button and returns it once it can
    // be pressed, or null if there is nothing to press yet. It always starts from what is there,
    // so it also finds its way back after a fault has closed the panel or emptied the tables.
    const auto pressUntil = [=, this](const char* button, const std::function<bool()>& isReached) {
        this->PressWhatUntil(
            [=, this]() -> ui::Node* {
                // After a reconnect the client may not have its creatures yet.
                if (!Tables::Owned(gsn)) return nullptr;
                if (!UIMgr::isOpenPanel<Panel>()) return UIMgr::OpenPanel<Panel>(CreatureContentType::Info), nullptr;
                auto& panel = *UIMgr::GetPanel<Panel>();
                if (panel.Selected() == gsn) return this->Reach(button);
                // Selecting is a step of its own. The button is reached for on a later call, when
                // the panel shows this creature.
                return panel.Select(gsn), nullptr;
            },
            isReached);
    };
    // The steps run again for further faults, so they end where they began: unlocked and not
    // summoned.
    this->ForEachFault({TestFixture::isPet ? "res_PetSummon" : "res_Polymorph", "res_Lock"}, [&] {
        pressUntil("summonBtn", [=] { return Tables::IsInPreset(gsn, 0); });
        // Owned is checked before IsLock is read, since it may be null while the tables are loaded
        // again.
        pressUntil("lockBtn", [=] { return Tables::Owned(gsn) && Tables::Owned(gsn)->IsLock; });
        // The client shows the lock by now, so the server must have it as well. Were the two to
        // differ, the next press would toggle from the wrong state.
        EXPECT_TRUE(this->OnServer(gsn).IsLock);
        pressUntil("lockBtn", [=] { return Tables::Owned(gsn) && !Tables::Owned(gsn)->IsLock; });
        pressUntil("unSummonBtn", [=] { return Tables::Owned(gsn) && !Tables::IsInPreset(gsn, 0); });
        EXPECT_FALSE(this->OnServer(gsn).IsLock);
        // Asked of the server, as the client's preset was covered by the condition above.
        EXPECT_FALSE(practice::IsWorn(this->Mine(), gsn));
    });
}

TYPED_TEST(CreaturesTest, HideTheWindowThatLedToThem) {
    this->Get(this->kFirst, 1);
    UIMgr::OpenPanel<UICharacterInfoPanel>(CharInfoPanelShortCutType::Equip_PolyMorphNPet);
    this->practice.world.Play(1, this->kFrame);
    // This reference is used until the end of the test. The window is hidden meanwhile, not
    // closed.
    auto& character = *UIMgr::GetPanel<UICharacterInfoPanel>();
    auto& creatures = character.creatures;
    ui::test::Press(TestFixture::isPet ? creatures.petSlot.openBtn : creatures.polymorphsSlot.openBtn);
    this->practice.world.Play(1, this->kFrame);
    EXPECT_TRUE(UIMgr::isOpenPanel<typename TestFixture::View::Panel>());
    EXPECT_EQ(character.Alpha(), 0) << "it would be seen beside the model";
    this->Press("closeBtn");
    // Closing the creature panel has to bring the window that led to it back.
    this->practice.world.Play(1, this->kFrame);
    EXPECT_EQ(character.Alpha(), 1);
}

TYPED_TEST(CreaturesTest, EvolveWhateverGoesWrong) {
    constexpr uint32_t kGold = 2;
    // Enough for all rounds, as each evolution costs 200.
    this->Pay(kGold, 100'000);
    this->ForEachFault({TestFixture::isPet ? "res_PetStarEnchant" : "res_PolymorphStarEnchant"}, [this] {
        using Tables = typename TestFixture::Tables;
        // A fresh pair for each round: one to evolve from grade 1 to 2, and one to be spent on it.
        const uint64_t target = this->Get(this->kFirst, 1), spent = this->Get(this->kSecond, 1);
        const uint64_t gold = practice::CountOf(this->Mine(), kGold);
        this->PressWhatUntil(
            [=, this]() -> ui::Node* {
                if (!UIMgr::isOpenPanel<typename TestFixture::View::Panel>()) {
                    UIMgr::OpenPanel<typename TestFixture::View::Panel>(CreatureContentType::Evolution);
                    return nullptr;
                }
                auto& panel = *UIMgr::GetPanel<typename TestFixture::View::Panel>();
                // Reselects the target after the panel was opened anew, but keeps its hands off
                // while an evolution is under way.
                if (panel.Selected() != target && !panel.evolution.IsBusy()) panel.Select(target);
                ui::Node* evolve = this->Reach("evolutionBtn");
                // Until the evolution can be started, the material has to be registered. After a
                // reopened panel this happens again by itself on the next call.
                return evolve ? evolve : this->Reach("autoRegistrationBtn");
            },
            [=] { return Tables::Owned(target) && Tables::Owned(target)->Grade == 2; });
        // Which creature was consumed matters as much as the new grade.
        EXPECT_FALSE(Tables::Owned(spent));
        // The look in the world has to match only if the target is in the preset. Otherwise there
        // is nothing to see and the check passes.
        EXPECT_TRUE(this->Comes([=] {
            const auto& look = *PlayTest::MyUnit().GetActorBaseInfo();
            return !Tables::IsInPreset(target, 0) ||
                   (TestFixture::isPet ? look.PetStarGrade : look.PolymorphStarGrade) == 2;
        })) << "all see how it looks now";
        // The button may have been pressed several times. From 100,000 it has to come to 99,800,
        // not 99,600.
        EXPECT_EQ(practice::CountOf(this->Mine(), kGold), gold - 200) << "once is enough";
        // The server's count was right above; the client may need a moment longer to hear of it.
        EXPECT_TRUE(this->practice.Until(
            [=, this] { return NetData::GetStackableItemCount(kGold) == practice::CountOf(this->Mine(), kGold); },
            this->kFrame));
        UIMgr::PanelsAllClose();
        this->Wait(5);  // an answer that comes twice would mean the next creature of that number
        const auto& all = practice::SideOf<TypeParam>::All(this->Mine().state);
        // A creature consumed or added on one side alone would show here as a difference in size.
        EXPECT_EQ(all.size(), Tables::AllOwned().size());
        // Both sides are emptied by hand, so the next round starts without this round's target,
        // which is at grade 2 by now.
        practice::SideOf<TypeParam>::All(this->Mine().state).clear();
        for (const auto& creature : Tables::AllOwned()) TestFixture::View::remove(creature->Gsn, false);
    });
}

TYPED_TEST(CreaturesTest, TheirWindowShowsWhatBecameOfALostEvolution) {
    using View = typename TestFixture::View;
    this->Pay(2, 100'000);
    auto& faults = this->practice.server->game.faults;
    const char* answer = TestFixture::isPet ? "res_PetStarEnchant" : "res_PolymorphStarEnchant";
    const uint64_t target = this->Get(this->kFirst, 1);
    this->Get(this->kSecond, 1);
    auto& panel = this->Open(CreatureContentType::Evolution);
    panel.Select(target);
    this->Press("autoRegistrationBtn");
    // Set right before the press, so that the fault hits the answer to this evolution.
    faults.Misbehave(answer, Fault::Cut);
    this->Press("evolutionBtn");
    // Both are needed: the fault has to have happened, and the panel must have stopped waiting for
    // an answer.
    EXPECT_TRUE(this->Comes([&] { return faults.AreOver() && !panel.evolution.IsBusy(); }));
    EXPECT_TRUE(UIMgr::isOpenPanel<typename View::Panel>());
    // The server evolved the creature although its answer was lost, and the client has to find
    // that out.
    EXPECT_EQ(TestFixture::Tables::Owned(target)->Grade, 2u);
    this->Look("evolution-after-a-cut");
    ui::test::Press(panel.contentMenuTab[int(CreatureContentType::Info)]);
    this->practice.world.Play(1, this->kFrame);
    this->Look("info-after-a-cut");

    // The first evolution used up its material, so the batch needs new creatures.
    this->Get(this->kFirst, 1);
    this->Get(this->kSecond, 1);
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<typename View::BatchPopup>();
    // The earlier fault is over by now and has to be ordered again.
    faults.Misbehave(answer, Fault::Cut);
    this->Press("okBtn");
    // The result has to be shown even though the answer that would have led to it was cut.
    EXPECT_TRUE(this->Comes([] { return UIMgr::isOpenPanel<typename View::ResultPanel>(); }));
}

TYPED_TEST(CreaturesTest, EvolveWithWhatWasChosenByHand) {
    using Popup = typename TestFixture::View::MaterialPopup;
    using Tables = typename TestFixture::Tables;
    constexpr uint32_t kGold = 2, kItem = 140102;
    this->Pay(kGold, 100'000);
    this->Pay(kItem, 10);
    // Two candidates for one place: one of the target's own species and one of another.
    const uint64_t target = this->Get(this->kFirst, 1), weak = this->Get(this->kFirst, 1),
                   other = this->Get(this->kFirst + 3, 1);
    auto& panel = this->Open(CreatureContentType::Evolution);
    panel.Select(target);
    // Opens the choice of materials by pressing the first material card. The pauses let the panel
    // and the popup settle.
    const auto pick = [&]() -> Popup& {
        this->practice.world.Play(0.5, this->kFrame);
        ui::test::Press(*panel.evolution.matCardList.At(0));
        this->practice.world.Play(0.5, this->kFrame);
        return *UIMgr::GetPanel<Popup>();
    };
    const auto evolve = [&](uint32_t to) {
        this->practice.world.Play(0.5, this->kFrame);
        this->Press("evolutionBtn");
        // The grade alone is not enough, because the next pick needs a panel that is idle again.
        EXPECT_TRUE(this->practice.Until(
            [&] { return Tables::Owned(target)->Grade == to && !panel.evolution.IsBusy(); }, this->kFrame));
    };

    Popup& popup = pick();
    this->Look("materials");
    // The first card takes the place, the second is refused, the first gives it back and the
    // second gets it. One creature is chosen at the end.
    for (const int at : {0, 1, 0, 1}) ui::test::Press(*popup.cardList.At(at));  // the second one finds no room at first
    this->Press("okBtn");
    evolve(2);
    // One of the two is gone and the other left, whichever of them stood second in the list.
    EXPECT_EQ(bool(Tables::Owned(weak)) + bool(Tables::Owned(other)), 1);
    // A creature has paid, so none of the items may be missing.
    EXPECT_EQ(this->Owned(kItem), 10u);

    // The other tab offers items in place of creatures.
    ui::test::Press(pick().typeTabs[1]);
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("materials-items");
    this->Press("okBtn");
    evolve(3);
    // Going from grade 2 to 3 took four of the ten items and no creature.
    EXPECT_EQ(this->Owned(kItem), 6u);
    // The target and the candidate that wasn't spent.
    EXPECT_EQ(Tables::AllOwned().size(), 2u);
}

TYPED_TEST(CreaturesTest, SpendOnlyWhoWasPicked) {
    using Tables = typename TestFixture::Tables;
    constexpr uint32_t kGold = 2, kDust = 140101;
    this->Pay(kDust, 9);
    const uint64_t target = this->Get(this->kFirst, 3);
    for (int i = 0; i < 2; ++i) this->Get(this->kSecond, 3);
    const uint64_t gold = this->Owned(kGold);
    // Too much gold would let the first evolution succeed. The server is brought down to 500 and
    // the client is told the same figure, as the two are changed separately here.
    if (gold > 500) {
        practice::TakeStack(this->Me(), kGold, gold - 500);
        NetData::AddItemData(kGold, 500, false);
    }
    auto& panel = this->Open(CreatureContentType::Evolution);
    panel.Select(target);
    // Counts the cards that carry the notice of being picked. The pause lets the list be drawn
    // again first.
    const auto chosen = [&] {
        this->practice.world.Play(0.5, this->kFrame);
        int count = 0;
        panel.cardListScrollRect.ForEachShown([&](const UIPortraitCard& card) {
            count += card.Data().noticeText == GameCoreGroupLowData::GetLocaleByTid("CommonUI_0578");
        });
        return count;
    };
    // Nothing is picked on the player's behalf, and without a pick the button stays dead.
    EXPECT_EQ(chosen(), 0);
    EXPECT_FALSE(panel.evolution.evolutionBtn.IsInteractable());
    this->Press("autoRegistrationBtn");
    EXPECT_EQ(chosen(), 2);
    this->Look("evolution-poor");
    // Pressing the target's own card selects it again, which must not drop the materials picked
    // for it.
    panel.cardListScrollRect.ForEachShown([&](UIPortraitCard& card) {
        if (card.Data().gsn == target) ui::test::Press(card);
    });
    EXPECT_EQ(chosen(), 2) << "it was the chosen one already";
    // With so little gold the press must not evolve anything, and leads to the item's window
    // instead.
    this->Press("evolutionBtn");
    EXPECT_TRUE(this->practice.Until([] { return UIMgr::isOpenPanel<UIItemInfoPanel>(); }, this->kFrame))
        << "where gold comes from";
    UIMgr::Close<UIItemInfoPanel>();

    this->Give(kGold, 10'000);
    this->practice.server->game.faults.Misbehave(TestFixture::isPet ? "res_PetStarEnchant" : "res_PolymorphStarEnchant",
                                                 Fault::Fail);
    this->Press("evolutionBtn");
    // Waits until the refusal has arrived and the panel is free, so that the next press isn't
    // lost.
    ASSERT_TRUE(this->practice.Until(
        [&] { return this->practice.server->game.faults.AreOver() && !panel.evolution.IsBusy(); }, this->kFrame));
    // A refusal spends nothing, so the picks stay and the second press can succeed without
    // registering again.
    EXPECT_EQ(chosen(), 2) << "after a refusal";
    this->Press("evolutionBtn");
    ASSERT_TRUE(this->practice.Until([=] { return Tables::Owned(target)->Grade == 4; }, this->kFrame));
    // Of three creatures, both materials are gone.
    EXPECT_EQ(Tables::AllOwned().size(), 1u);
}

TYPED_TEST(CreaturesTest, EvolveTogetherWithoutSpendingTwice) {
    this->Pay(2, 100'000);
    // Each evolution uses one to evolve and one to pay: five allow two evolutions, with one
    // creature left over.
    for (int i = 0; i < 5; ++i) this->Get(this->kFirst, 1);
    this->Open(CreatureContentType::Evolution);
    this->Look("evolution");
    this->Press("batchEvolutionBtn");
    this->practice.world.Play(1, this->kFrame);
    this->Look("batch");
    auto& rows = UIMgr::GetPanel<typename TestFixture::View::BatchPopup>()->rondo;
    const auto ticked = [&] {
        return std::vector{rows.At(0)->check.IsOn(), rows.At(1)->check.IsOn(), rows.At(2)->check.IsOn()};
    };
    // The first two rows take four of the five, so the third has nothing to pay with.
    EXPECT_EQ(ticked(), (std::vector{true, true, false}));
    ui::test::Press(rows.At(0)->check);
    // Unticking the first row frees its two creatures. Without that the third one couldn't be
    // ticked.
    ui::test::Press(rows.At(2)->check);
    EXPECT_EQ(ticked(), (std::vector{false, true, true})) << "it takes what the first one gave back";
    this->Press("okBtn");
    this->Press("autoOpenBtn");
    this->practice.world.Play(2, this->kFrame);
    this->Look("result");
    this->Press("confirmBtn");
    const auto all = TestFixture::Tables::AllOwned();
    // Five less the two that paid leaves three: two at grade 2, and one untouched.
    EXPECT_EQ(std::ranges::count_if(all, [](const auto& one) { return one->Grade == 2; }), 2) << "of five, two paid";
    EXPECT_EQ(all.size(), 3u);
}

TYPED_TEST(CreaturesTest, AreMarkedAsReadyToEvolveUntilTheTabWasVisited) {
    using View = typename TestFixture::View;
    const auto isMarked = [] {
        return !ReddotMgr::GetContenstUpdateValue(View::badges[int(CreatureContentType::Evolution)]).empty();
    };
    this->Pay(2, 100'000);
    for (int i = 0; i < 3; ++i) this->Get(this->kFirst, 1);
    // Three of a species and enough gold make an evolution possible, and no window was opened yet.
    EXPECT_TRUE(isMarked());
    this->Open(CreatureContentType::Evolution);
    // One visit to the tab is enough. The mark has to stay away although the evolution is still
    // possible.
    UIMgr::Close<typename View::Panel>();
    this->practice.world.Play(1, this->kFrame);
    EXPECT_FALSE(isMarked());
    // More gold alone must not bring the mark back; the creature obtained below has to.
    this->Pay(2, 300'000);
    EXPECT_FALSE(isMarked()) << "no news of a creature";
    this->Get(this->kFirst, 1);
    EXPECT_TRUE(isMarked());
}

TYPED_TEST(CreaturesTest, FallBackToNineStarsForWhatWentIntoThem) {
    this->Pay(2, 100'000);
    this->Get(this->kSecond, 1);  // goes with its owner and can't be taken apart
    // Obtained at grade 10, one above the grade it has to fall back to.
    const uint64_t gsn = this->Get(this->kFirst, 10);
    this->Open(CreatureContentType::Dismantle);
    this->Look("dismantling");
    this->Press("dismantleBtn");
    // First the question whether to go on, then the window with what was gained.
    this->Press("twoBtnYesComp");
    this->Press("okBtn");
    EXPECT_EQ(TestFixture::Tables::Owned(gsn)->Grade, 9u);
    // What the tenth star gives back.
    EXPECT_EQ(NetData::GetStackableItemCount(140101), 30u);
    this->practice.Restart();
    // The lower grade must have been kept by the server, not just shown by the client.
    EXPECT_EQ(TestFixture::Tables::Owned(gsn)->Grade, 9u);
}
