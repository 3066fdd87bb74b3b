/*
 * Plays the soul slots through the client's own windows against the practice server, once for each
 * kind in the suite. The fixture first brings a level and gold; Slot and Choice then name the next
 * node to press, or null while there is none to reach. One test follows a soul from opening a slot
 * to a change of presets and a new login. The other disturbs the server's answers and compares its
 * slot list with what the client shows.
 */
#include "client/model/character/CharInfo.h"
#include "features/creatures/souls/PotentHelpPopup.h"
#include "features/creatures/souls/SoulEquipPopup.h"
#include "features/creatures/souls/SoulSlotOpenPopup.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/CreaturesFixture.h"
#include "rules/skills/SkillChecks.h"
#include "ui/doors/Skills.h"

class UISkillPanel;

// Slots that open, souls that go in and out of them, and what is left of it the next day.
template <class Kind>
struct SoulsTest : CreaturesTest<Kind> {
    using Popup = typename creatures::SoulViewOf<Kind>::EquipPopup;
    static constexpr uint32_t kGold = 2;

    void SetUp() override {
        CreaturesTest<Kind>::SetUp();
        practice::GiveExp(this->Me(), 100'000);
        this->Pay(kGold, 100'000);
        // The experience is given on the server, so the client has to hear of the new level before
        // the test goes on.
        ASSERT_TRUE(this->practice.Until([] { return NetData::GetCharInfoMaxAchieveLevel() >= 9; }, this->kFrame));
        this->practice.world.Play(4, this->kFrame);
        UIMgr::PanelsAllClose();  // what the new levels opened
    }
    // What the client believes. Zero means an empty slot as well as a closed one; IsOpen tells
    // them apart.
    static uint64_t In(uint32_t slot) {
        const auto* entry = NetData::GetSoulSlotInfo(creatures::TablesOf<Kind>::soulSlot, slot);
        return entry ? uint64_t(entry->equiped_gsn) : 0;
    }
    static bool IsOpen(uint32_t slot) { return NetData::GetSoulSlotInfo(creatures::TablesOf<Kind>::soulSlot, slot); }
    // After a new login, what the client shows has to come from what the server kept.
    void ComeBack() {
        UIMgr::PanelsAllClose();
        this->GoBack();
        this->Press("loginButton");
        this->Await("menuListBtn");
    }
    // The first main or side slot.
    ui::Node* Slot(bool isSide = false) {
        using Panel = typename creatures::ViewOf<Kind>::Panel;
        // The first call only opens the window and gives null. A test that presses the slot at
        // once has to open the window before; PressWhatUntil can simply ask again.
        if (!UIMgr::isOpenPanel<Panel>()) {
            UIMgr::OpenPanel<Panel>(CreatureContentType::Soul);
            return nullptr;
        }
        auto& tab = UIMgr::GetPanel<Panel>()->soul;
        SoulSlotCell* cell = (isSide ? tab.sideSlots : tab.mainSlots).At(0);
        // Null while something covers the card, so that no press lands on another window.
        return cell && ui::test::CoverOf(cell->card).empty() ? &cell->card : nullptr;
    }
    ui::Node* Choice() {
        if (!UIMgr::isOpenPanel<Popup>()) return nullptr;
        auto& popup = *UIMgr::GetPanel<Popup>();
        SoulChoiceRow* row = popup.body.soulList.At(0);
        // The equip button can be used only once a row is chosen, so a first call gives the row's
        // button and a later one the button that equips.
        if (popup.equipBtn.IsInteractable()) return this->Reach("okBtn");
        return row && ui::test::CoverOf(row->selectBtn).empty() ? &row->selectBtn : nullptr;
    }
};
TYPED_TEST_SUITE(SoulsTest, Kinds);

TYPED_TEST(SoulsTest, LendTheirPowersUntilAnotherPresetIsChosen) {
    // Two species, so that neither keeps the other out. The strong one is expected in the first
    // row, the one Choice presses.
    const uint64_t weak = this->Get(this->kSecond, 1), strong = this->Get(this->kFirst, 6);
    this->Open(CreatureContentType::Soul);
    this->Look("souls");
    ui::test::Press(*this->Slot());
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("soul-slot");
    this->Press("okBtn");
    ASSERT_TRUE(this->practice.Until([this] { return this->IsOpen(1) && this->Slot(); }, this->kFrame));
    this->ExpectSameItems({this->kGold});

    // Taken with the slot open but empty, so that the same number must come back when the soul is
    // out again.
    const int64_t before = NetData::GetTotalComBatPower();
    ui::test::Press(*this->Slot());
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("soul-choice");
    for (int i = 0; i < 2; ++i) {  // chosen, then equipped
        ui::test::Press(*this->Choice());
        this->practice.world.Play(0.5, this->kFrame);
        if (!i) this->Look("soul-chosen");
    }
    ASSERT_TRUE(this->practice.Until([=, this] { return this->In(1) == strong; }, this->kFrame)) << "the best is first";
    EXPECT_TRUE(this->practice.Until([=] { return NetData::GetTotalComBatPower() > before; }, this->kFrame));
    this->Look("souls-worn");
    ui::test::Press(*this->Slot());
    this->practice.world.Play(0.5, this->kFrame);
    ui::test::Press(*this->Choice());
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("soul-compared");
    this->Press("helpBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("potentials");
    UIMgr::PanelsAllClose();
    EXPECT_FALSE(SkillLogic::GetEquipSoulSkillList().empty());
    UIMgr::OpenPanel<UISkillPanel>(SkillView{.tab = TestFixture::isPet ? 4 : 3});
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("soul-skills");
    UIMgr::PanelsAllClose();

    auto& tab = this->Open(CreatureContentType::Soul).soul;
    // Nothing was ever put into the second preset, so choosing it empties the slot.
    ui::test::Press(tab.preset.presetBtns[1]);
    ASSERT_TRUE(this->practice.Until([this] { return !this->In(1); }, this->kFrame));
    EXPECT_TRUE(this->practice.Until([=] { return NetData::GetTotalComBatPower() == before; }, this->kFrame));
    this->ComeBack();
    EXPECT_TRUE(this->IsOpen(1));
    EXPECT_FALSE(this->In(1));
    // The soul comes back with the first preset, which shows that emptying the slot left that
    // preset alone.
    this->PressWhatUntil(
        [this]() -> ui::Node* {
            if (!this->Slot()) return nullptr;
            return &UIMgr::GetPanel<typename TestFixture::View::Panel>()->soul.preset.presetBtns[0];
        },
        [=, this] { return this->In(1) == strong; });
    EXPECT_TRUE(TestFixture::Tables::Owned(weak));
}

TYPED_TEST(SoulsTest, AreWhereBothSidesSayWhateverGoesWrong) {
    const uint64_t soul = this->Get(this->kFirst, 3);
    // The server's own list and no copy: the test reads, clears and fills it directly.
    auto& slots = this->Mine().state.listSoulSlotInfo;
    this->ForEachFault({"res_soul_slot_open"}, [&, this] {
        const uint64_t gold = this->Owned(this->kGold);
        this->PressWhatUntil(
            [this] { return UIMgr::isOpenPanel<UISoulSlotOpenPopup>() ? this->Reach("okBtn") : this->Slot(); },
            [this] { return this->IsOpen(1) && this->Slot(); });
        EXPECT_EQ(slots.size(), 1u);
        // However often the button was pressed while answers went astray, the price of 1000 is
        // paid a single time.
        EXPECT_EQ(this->Owned(this->kGold), gold - 1000) << "once is enough";
        this->ExpectSameItems({this->kGold});
        UIMgr::PanelsAllClose();
        // Closes the slot on the server, and the new login brings that to the client, so the next
        // round starts from nothing.
        slots.clear();
        this->ComeBack();
    });
    // Opened by hand, since this part is only about putting souls in and taking them out.
    auto& open = protocol::Add(slots);
    open.soul_slot_type = TestFixture::Tables::soulSlot;
    open.slot_id = 1;
    open.equiped_gsn = 0;
    this->ComeBack();
    this->ForEachFault({"res_soul_equip"}, [&, this] {
        this->PressWhatUntil(
            [this] { return UIMgr::isOpenPanel<typename TestFixture::Popup>() ? this->Choice() : this->Slot(); },
            [=, this] { return this->In(1) == soul && this->Slot(); });
        EXPECT_EQ(slots[0]->equiped_gsn, soul);
        // Takes the soul out again, which is tested too and leaves the slot empty for the next
        // round.
        this->PressWhatUntil(
            [this] {
                return UIMgr::isOpenPanel<typename TestFixture::Popup>() ? this->Reach("cancelBtn") : this->Slot();
            },
            [this] { return !this->In(1) && this->Slot(); });
        EXPECT_FALSE(slots[0]->equiped_gsn);
    });
}
