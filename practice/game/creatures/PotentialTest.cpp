/*
 * Presses through the potential tab against a practice server and compares what client and server
 * hold afterwards. Each test runs once for each kind in Kinds. Most begin with Begin, which gets a
 * creature in a chosen state and keeps its serial for the helpers. Those that run under faults
 * name the answers to be disturbed, press until the creature shows the change, check that the
 * price was taken once, and end with Leave.
 */
#include "client/model/character/CharInfo.h"
#include "features/creatures/potential/PotentialPopups.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/CreaturesFixture.h"

// Tries, breakthroughs and the way back, over real connections. Whatever is lost on the way, one pays once.
template <class Kind>
struct PotentialTest : CreaturesTest<Kind> {
    static constexpr uint32_t kGold = 2, kDust = 140101, kCore = 140103;
    static constexpr bool isPet = CreaturesTest<Kind>::isPet;

    // Gets a creature and puts it at the given number of breakthroughs and potentials. Under
    // ForEachFault it runs inside the callback, so each round starts from the same state whatever
    // the last one did.
    void Begin(uint32_t limitBreaks, uint32_t potentials) {
        gsn = this->Get(this->kFirst, 1);
        this->Enhance(gsn, limitBreaks, potentials);
    }
    // None is there while a connection is made anew.
    bool Has(auto what) {
        const auto* creature = creatures::TablesOf<Kind>::Owned(gsn);
        return creature && what(*creature);
    }

    // On the tab, with that one chosen; whatever lies over it is left alone.
    ui::Node* OnTab(const std::function<ui::Node*(CreaturePotentialTab<Kind>&)>& press) {
        using Panel = typename creatures::ViewOf<Kind>::Panel;
        // Opening takes this whole turn: null means that there is nothing to press yet, and the
        // caller asks again.
        if (!UIMgr::isOpenPanel<Panel>()) {
            UIMgr::OpenPanel<Panel>(CreatureContentType::Potential);
            return nullptr;
        }
        auto& panel = *UIMgr::GetPanel<Panel>();
        // While the tab is busy the choice is left alone, so that a request under way isn't
        // disturbed.
        if (panel.Selected() != gsn && !panel.potential.IsBusy()) panel.Select(gsn);
        return press(panel.potential);
    }
    void Leave() {
        UIMgr::PanelsAllClose();
        // Comparing the encoded records covers all of the creature at once, so a client that
        // missed an answer and never caught up is found out.
        EXPECT_EQ(this->OnServer(gsn).Encode(), creatures::TablesOf<Kind>::Owned(gsn)->Encode());
        this->ExpectSameItems({kGold, kDust, kCore});
        // Takes the enhancement off again, after the comparisons that need it.
        this->Enhance(gsn, 0, 0);
    }
    uint64_t gsn = 0;
};
TYPED_TEST_SUITE(PotentialTest, Kinds);

TYPED_TEST(PotentialTest, RisesTenTriesAtATime) {
    for (const uint32_t tid : {this->kGold, this->kDust}) this->Pay(tid, 50'000);
    this->ForEachFault({this->isPet ? "res_PetEnchantPotential" : "res_PolymorphEnchantPotential"}, [this] {
        this->Begin(0, 0);
        // Read within each round, as earlier rounds have already spent some.
        const uint64_t gold = this->Owned(this->kGold), dust = this->Owned(this->kDust);
        this->PressWhatUntil(
            [this] {
                // Takes two presses: the toggle at index 2 first, and the confirm button once that
                // toggle is the selected one.
                return this->OnTab([this](auto& tab) -> ui::Node* {
                    return tab.cntToggles.Selected() == 2 ? this->Reach("confirmBtn") : &tab.cntToggles[2];
                });
            },
            [this] { return this->Has([](auto& one) { return NetData::isEnchanted(one); }); });
        // Ten tries at 100 gold and 1 dust each. Had a repeated request been charged again, 2000
        // and 20 would be missing.
        EXPECT_EQ(this->Owned(this->kGold), gold - 1000);
        EXPECT_EQ(this->Owned(this->kDust), dust - 10);
        this->Leave();
    });
}

TYPED_TEST(PotentialTest, ARefusedTryTrainsNobody) {
    this->Begin(0, 0);
    // The whole record is kept, not just the potentials, to show that a refused payment leaves
    // nothing behind.
    const std::string before = this->OnServer(this->gsn).Encode();
    // Sends the request directly instead of through the window, and the error in the reply is what
    // counts.
    const auto reply = this->practice.Await((*TestFixture::View::Enhance)(this->gsn, {}, 10, {}).operator co_await());
    ASSERT_TRUE(reply && reply->error) << "there is nothing to pay with";
    EXPECT_EQ(this->OnServer(this->gsn).Encode(), before);
}

// A new connection closes other windows; this one waits for what it tells.
TYPED_TEST(PotentialTest, ItsWindowShowsWhatBecameOfALostAnswer) {
    using View = typename TestFixture::View;
    for (const uint32_t tid : {this->kGold, this->kDust, this->kCore}) this->Pay(tid, 50'000);
    // Server and client each keep this level, so it is set on both sides.
    this->Mine().Info().MaxAchieveLevel = 10;
    NetData::SetCharInfoMaxAchieveLevel(10);
    const auto lose = [this](const char* answer, Fault fault) {
        auto& panel = this->Open(CreatureContentType::Potential);
        panel.Select(this->gsn);
        auto& faults = this->practice.server->game.faults;
        // The fault has to be set before the press, or the answer could get through undisturbed.
        faults.Misbehave(answer, fault);
        this->Press("confirmBtn");
        // Waits for both: the fault has struck, and the tab has finished dealing with it.
        EXPECT_TRUE(this->Comes([&] { return faults.AreOver() && !panel.potential.IsBusy(); }));
        EXPECT_TRUE(UIMgr::isOpenPanel<typename View::Panel>());
    };
    for (const Fault fault : {Fault::Cut, Fault::Drop}) {
        this->Begin(0, 0);
        lose(this->isPet ? "res_PetEnchantPotential" : "res_PolymorphEnchantPotential", fault);
        // The answer was lost, yet the try counted, and the client has to know of it by now.
        EXPECT_TRUE(this->Has([](auto& one) { return NetData::isEnchanted(one); }));
        this->Look("potential-after-a-cut");
        // From here the same button breaks the limit instead of making tries.
        this->Enhance(this->gsn, 1, 40);
        lose(this->isPet ? "res_PetEnchantLimitBreak" : "res_PolymorphEnchantLimitBreak", fault);
        EXPECT_TRUE(UIMgr::isOpenPanel<typename View::LimitPopup>());
        UIMgr::PanelsAllClose();
    }
}

TYPED_TEST(PotentialTest, RaisesItsOwnerWhileItIsASoul) {
    for (const uint32_t tid : {this->kGold, this->kDust}) this->Pay(tid, 50'000);
    this->Begin(0, 12);
    // The soul slot is written straight into the server's state. From then on the creature's
    // potentials should count towards the power of its owner.
    auto& slot = protocol::Add(this->Mine().state.listSoulSlotInfo);
    slot.soul_slot_type = TestFixture::Tables::soulSlot;
    slot.slot_id = 1;
    slot.equiped_gsn = this->gsn;
    auto& tab = this->Open(CreatureContentType::Potential).potential;
    this->Press("confirmBtn");
    EXPECT_TRUE(this->practice.Until([&] { return !tab.IsBusy(); }, this->kFrame));
    // Gives the new stats a second to reach the client before the two totals are compared.
    this->practice.world.Play(1, this->kFrame);
    EXPECT_EQ(NetData::GetTotalComBatPower(), practice::CombatPowerOf(this->Mine()));
}

// By the highest level that the character ever had.
TYPED_TEST(PotentialTest, BreaksItsLimit) {
    for (const uint32_t tid : {this->kGold, this->kCore}) this->Pay(tid, 50'000);
    this->Mine().Info().MaxAchieveLevel = 10;
    NetData::SetCharInfoMaxAchieveLevel(10);
    this->ForEachFault({this->isPet ? "res_PetEnchantLimitBreak" : "res_PolymorphEnchantLimitBreak"}, [this] {
        // One breakthrough is already done, so the next one leads to level 2, which is what the
        // press waits for.
        this->Begin(1, 40);
        const uint64_t gold = this->Owned(this->kGold), core = this->Owned(this->kCore);
        this->PressWhatUntil([this] { return this->OnTab([this](auto&) { return this->Reach("confirmBtn"); }); },
                             [this] { return this->Has([](auto& one) { return one.LimitBreakLevel == 2; }); });
        // The price of the second breakthrough alone. Together with the first, at 2000 gold and 1
        // core, it makes the 6000 and 3 that a reset gives back.
        EXPECT_EQ(this->Owned(this->kGold), gold - 4000);
        EXPECT_EQ(this->Owned(this->kCore), core - 2);
        this->Leave();
    });
}

TYPED_TEST(PotentialTest, GivesBackWhatItsBreakthroughsTook) {
    const auto answers = this->isPet ? std::pair("res_PetInitialPotentialInfo", "res_PetInitialPotential")
                                     : std::pair("res_PolymorphInitialPotentialInfo", "res_PolymorphInitialPotential");
    // Two answers can get lost on this way: the one that tells the returns, and the one to the
    // reset itself.
    this->ForEachFault({answers.first, answers.second}, [this] {
        this->Begin(2, 50);
        const uint64_t gold = this->Owned(this->kGold), core = this->Owned(this->kCore);
        this->PressWhatUntil(
            [this] {
                using Popup = typename TestFixture::View::ResetPopup;
                // Looks anew at each turn for what is open. If the popup was closed by a new
                // connection, the way starts over at the reset button.
                if (UIMgr::isOpenPanel<Popup>()) return this->Reach("okBtn");
                return this->OnTab([this](auto&) { return this->Reach("resetBtn"); });
            },
            [this] { return this->Has([](auto& one) { return !one.LimitBreakLevel; }); });
        // Both breakthroughs come back, 2000 and 4000 gold, 1 and 2 cores. The potentials of 50
        // add nothing to it.
        EXPECT_EQ(this->Owned(this->kGold), gold + 6000);
        EXPECT_EQ(this->Owned(this->kCore), core + 3);
        this->Leave();
    });
}

TYPED_TEST(PotentialTest, ShowsHowFarItIs) {
    using View = typename TestFixture::View;
    for (const uint32_t tid : {this->kGold, this->kDust, this->kCore}) this->Pay(tid, 50'000);
    this->Begin(0, 12);
    auto& tab = this->Open(CreatureContentType::Potential).potential;
    this->Look("potential");
    this->Press("confirmBtn");
    EXPECT_TRUE(this->practice.Until([&] { return !tab.IsBusy(); }, this->kFrame));
    this->Look("potential-raised");

    // At 20 with no breakthrough the first step is full, so the tab offers the next step and hides
    // the choice of how many tries.
    this->Enhance(this->gsn, 0, 20);
    this->practice.world.Play(0.5, this->kFrame);
    EXPECT_EQ(tab.limitBreakText.Value(), "Step 1 > Step 2");
    EXPECT_FALSE(tab.cntToggles.IsSwitchedOn());
    this->Look("potential-breakthrough");
    this->Press("confirmBtn");
    EXPECT_TRUE(this->practice.Until([] { return UIMgr::isOpenPanel<typename View::LimitPopup>(); }, this->kFrame));
    this->practice.world.Play(3, this->kFrame);
    this->Look("potential-limits");
    this->Press("okBtn");

    this->Press("resetBtn");
    EXPECT_TRUE(this->practice.Until([] { return UIMgr::isOpenPanel<typename View::ResetPopup>(); }, this->kFrame));
    this->Look("potential-reset");
    // Cancelled, so that the reset stays undone and only its window is looked at.
    this->Press("cancelBtn");

    // With two breakthroughs and potentials of 60 there is nothing left to raise, so the button
    // must be dead.
    this->Enhance(this->gsn, 2, 60);
    this->practice.world.Play(0.5, this->kFrame);
    EXPECT_TRUE(tab.fullText.IsSwitchedOn());
    EXPECT_FALSE(tab.confirmBtn.IsInteractable());
    this->Look("potential-full");
}
