/*
 * Plays equipment enhancement through the client's panels against the practice server: grades,
 * series, groups, attributes, magic options and artefacts. A test usually gives a piece and its
 * material, opens a tab, picks the material, presses enchantBtn and polls until the result has
 * arrived and the panel is idle. NetData shows what the client believes and Mine().state what the
 * server holds. The later tests disturb the server's answers and require both sides to agree in
 * the end.
 */
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Items.h"
#include "features/character/UICharacterInfoPanel.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/results/EnchantResults.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "practice/game/enhancement/EnhanceTest.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/enum.h"

using enum eEnchantContentsType;

namespace {

constexpr uint32_t kSword = 101001, kGlassSword = 101091, kHelmet = 201001, kIdol = 700001;
constexpr uint32_t kWeaponScroll = 110101, kArmourScroll = 110201, kCurseScroll = 112101, kMagicScroll = 113101,
                   kFireStone = 114101, kChangeScroll = 115101;

struct EquipmentTest : EnhanceTest {
    void Open(eEnchantContentsType tab, uint64_t gsn = 0) { UIMgr::OpenPanel<EquipEnchantPanelNew>(tab, 0u, gsn); }
    // Dereferences at once, so it needs a piece the client still holds. Tests that cut the line or
    // break a piece check GetEquipmentInfo first.
    static const NetData::EquipmentData& Item(uint64_t gsn) { return *NetData::GetEquipmentInfo(gsn); }
    // A missing piece gives the largest number, which equals no real grade but does pass a check
    // with >=. Follow such a check with an exact one.
    static uint32_t Grade(uint64_t gsn) {
        return NetData::GetEquipmentInfo(gsn) ? uint32_t(Item(gsn).EnchantGrade) : ~0u;
    }
    // Explained by the first press, taken by the second.
    void Take(uint32_t tid) {
        PressCell(tid);
        Wait();
        PressCell(tid);
        Wait();
    }
    // The button is out of reach while an attempt runs, so waiting for it keeps the next press
    // from being lost.
    bool IsIdle() { return Reach("enchantBtn"); }
};

}  // namespace

TEST_F(EquipmentTest, GrowsOnceOrUntilTheChosenGrade) {
    const uint64_t sword = Give(kSword);
    Give(kWeaponScroll, 30);
    Open(Single, sword);
    Look("enchant-equipment");
    Take(kWeaponScroll);
    Look("enchant-pair");
    // Counted after the material was picked and before the press, so that the difference is the
    // cost of this one attempt.
    const uint64_t scrolls = Owned(kWeaponScroll), gold = Owned(kGold);
    Press("enchantBtn");
    ASSERT_TRUE(practice.Until([&] { return Grade(sword) == 1 && IsIdle(); }));
    EXPECT_EQ(Owned(kWeaponScroll), scrolls - 1);
    EXPECT_LT(Owned(kGold), gold);
    EXPECT_EQ(Owned(kGold), Theirs(kGold));
    Look("enchant-after");

    ui::test::Press(*UIMgr::GetPanel<EquipEnchantPanelNew>()->gradePage.targets.btns.Children()[2]);  // 3
    Wait();
    Press("autoEnchantBtn");
    Wait(1.2);
    Look("enchant-series");
    // Looking around in the bag meanwhile doesn't lead it past its target.
    ui::Tabs& menu = UIMgr::GetPanel<EquipEnchantPanelNew>()->bagMenu;
    // Every tenth frame clicks a bag tab, in turn: frame 10 the second, frame 20 the first. The
    // wait also ends when the series overshoots, so that the exact check after it can report that.
    ASSERT_TRUE(practice.Until([&, frame = 0]() mutable {
        if (++frame % 10 == 0) menu[frame / 10 % 2].Click();
        return Grade(sword) >= 3 && IsIdle();
    }));
    EXPECT_EQ(Grade(sword), 3u);
    Press("infoBtn");
    Look("enchant-info");
    UIMgr::Close<UIEquipEnchantInfoPanel>();

    // Beyond the safe grade it waits for a touch, then tells.
    Press("enchantBtn");
    Await("okBtn");
    Look("enchant-touch");
    Press("okBtn");
    Look("enchant-outcome");
    Press("okBtn");
    // The outcome is over only when the panel can be closed again and the notice of combat power
    // is no longer held back.
    EXPECT_TRUE(practice.Until([&] { return Reach("closeBtn") && !NetClientData::NotShowCombatPowerNoti; }));
}

TEST_F(EquipmentTest, ASeriesEndsWithItsHero) {
    const uint64_t sword = Give(kSword);
    Give(kWeaponScroll, 30);
    Open(Single, sword);
    Take(kWeaponScroll);
    ui::test::Press(*UIMgr::GetPanel<EquipEnchantPanelNew>()->gradePage.targets.btns.Children()[2]);
    Press("autoEnchantBtn");
    // Grade 1 shows that the series is running, and its target of 3 is still ahead when the hero
    // falls.
    ASSERT_TRUE(practice.Until([&] { return Grade(sword) == 1; }));
    // Done on the server's own actor, so the client learns of the death as it would in play.
    practice::ChangeHealth(*practice::StageOf(Me()), *practice::ActorOf(Me()), -1'000'000, 0, 0);
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<EquipEnchantPanelNew>(); }));
    EXPECT_FALSE(NetClientData::NotShowCombatPowerNoti);
    // One more attempt may have been under way already, so 2 is allowed; 3 would mean that the
    // series went on.
    EXPECT_LE(Grade(sword), 2u);
}

TEST_F(EquipmentTest, IsReachedFromTheBagByAPieceAndByAScroll) {
    // Only the scrolls are given; the sword pressed below has to be one the player already owns.
    Give(kWeaponScroll, 5);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    PressCell(kSword);
    Look("bag-sword");
    Press("enhanceBtn");
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<EquipEnchantPanelNew>(); }));
    // The panel must open with the piece from the bag already chosen, not empty.
    EXPECT_TRUE(UIMgr::GetPanel<EquipEnchantPanelNew>()->gradePage.Target());
    UIMgr::Close<EquipEnchantPanelNew>();
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    PressCell(kWeaponScroll);
    Wait();
    Look("bag-scroll");
    PressCell(kWeaponScroll);
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<EquipEnchantPanelNew>(); }));
}

TEST_F(EquipmentTest, LosesAllTracesOfWhatBreaks) {
    const uint64_t glass = Give(kGlassSword);
    Give(kWeaponScroll, 5);
    // Worn on purpose: breaking it then has to clear the preset and change the stats, not just
    // empty a place in the bag.
    MClient::OnReqEquipment(glass, projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon, 0);
    ASSERT_TRUE(practice.Until([&] { return NetData::HasMatchedPresetByTidNGsn(0, kGlassSword, glass); }));
    // Given only so that its absence from the list below proves something: the scroll is owned,
    // but not offered for a piece at grade 0.
    Give(kCurseScroll);
    Open(Single, glass);
    EXPECT_FALSE(CellOf(kCurseScroll));  // it has no grade to lose
    Take(kWeaponScroll);
    // The break is expected to give two of these, so they are counted beforehand.
    const uint64_t ore = Owned(140007);
    const auto shownPower = [] {
        return static_cast<ui::Text*>(ui::Screen::Main()->Find("battlePointNumText"))->Value();
    };
    // Copied, because the text on the screen changes during the test.
    const std::string power(shownPower());
    // Joins all shown values into one string, so a change in any line is noticed without naming
    // the stat.
    const auto shownStats = [] {
        std::string stats;
        for (const StatLine* line : UIMgr::GetPanel<UICharacterInfoPanel>()->stats.statDetailScroll.GetItemList())
            stats += line->valueText.Value();
        return stats;
    };
    UIMgr::OpenPanel<UICharacterInfoPanel>(CharInfoPanelShortCutType::Stat);
    UIMgr::GetPanel<UICharacterInfoPanel>()->stats.SelectPage(1);
    Wait();
    const std::string stats = shownStats();
    Press("enchantBtn");
    Await("okBtn");
    // The outcome still waits for a touch, so power, stats and preset must look as before. They
    // may change only after okBtn.
    EXPECT_EQ(shownPower(), power);  // it was worn
    EXPECT_EQ(shownStats(), stats);
    EXPECT_TRUE(NetData::HasMatchedPresetByTidNGsn(0, kGlassSword, glass)) << "no other window tells it before";
    Press("okBtn");
    Look("enchant-broken");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return !NetData::GetEquipmentInfo(glass) && shownPower() != power; }));
    EXPECT_TRUE(practice.Until([&] { return shownStats() != stats; }));
    // Looks through every preset, where the checks before it looked at the first one alone.
    EXPECT_FALSE(NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, kGlassSword, glass));
    EXPECT_EQ(Owned(140007), ore + 2);
    // The server's side of the same question: its record of worn pieces must have let go too.
    EXPECT_FALSE(practice::IsWorn(Mine(), glass));
    Look("enchant-empty");
}

TEST_F(EquipmentTest, OfSeveralTakesThoseThatStandLowest) {
    // The third argument is the grade, so the group starts at 1, 1 and 3.
    const uint64_t first = Give(kHelmet, 1, 1), second = Give(kHelmet, 1, 1), third = Give(kHelmet, 1, 3);
    Give(kArmourScroll, 20);
    Open(Multi);
    auto window = UIMgr::GetPanel<EquipEnchantPanelNew>();
    for (const uint64_t gsn : {first, second, third}) {
        window->groupPage.Toggle(*NetData::GetEquipmentInfoByInvenSlotData(gsn));
        // Adding a piece may raise a question. The wait comes first to give it time to open, and
        // the answer is no.
        if (ui::Node* no = (Wait(), Reach("twoBtnNoComp"))) ui::test::Press(*no);
        Wait();
    }
    window->ShowMenu(true);
    Take(kArmourScroll);
    Look("enchant-group");
    const uint64_t scrolls = Owned(kArmourScroll);
    Press("enchantBtn");
    Press("twoBtnYesComp");  // the third isn't safe any more
    ASSERT_TRUE(practice.Until([&] { return Grade(first) == 2 && Grade(second) == 2 && IsIdle(); }));
    // Only the two lowest rise, from 1 to 2. The third keeps its 3, and two scrolls are gone, not
    // three.
    EXPECT_EQ(Grade(third), 3u);
    EXPECT_EQ(Owned(kArmourScroll), scrolls - 2);
    Press("settingBtn");
    Look("enchant-settings");
}

TEST_F(EquipmentTest, GetsAnAttributeAndKeepsItsStrengthWithAnother) {
    const uint64_t sword = Give(kSword);
    Give(kFireStone, 10);
    Give(kChangeScroll, 2);
    Open(Attr, sword);
    Take(kFireStone);
    Look("attribute-pair");
    Press("enchantBtn");
    // One press is made for each grade, so the test counts on the first two steps succeeding.
    ASSERT_TRUE(practice.Until([&] { return Item(sword).AttributeEnchantGrade == 1u; }));
    Look("attribute-result");
    ASSERT_TRUE(practice.Until([&] { return IsIdle(); }));
    Press("enchantBtn");
    ASSERT_TRUE(practice.Until([&] { return Item(sword).AttributeEnchantGrade == 2u && IsIdle(); }));
    PressCell(kFireStone);  // let go, so that others are offered
    Wait();
    PressCell(kFireStone);
    Wait();
    Take(kChangeScroll);
    Press("pickList");
    Look("attribute-picks");
    ui::test::Press(*UIMgr::GetPanel<EquipEnchantPanelNew>()->attributePage.pickList.Row(1));
    Press("enchantBtn");
    ASSERT_TRUE(
        practice.Until([&] { return uint32_t(projectvosk_enum::eAttributeType(Item(sword).AttributeType)) == 3; }));
    // The change scroll swaps the type only; the strength gained with the stone must survive it.
    EXPECT_EQ(Item(sword).AttributeEnchantGrade, 2u);
}

TEST_F(EquipmentTest, GetsMagicOptionsOnceTheyAreConfirmed) {
    const uint64_t sword = Give(kSword);
    Give(kMagicScroll, 10);
    Open(Magic, sword);
    Take(kMagicScroll);
    Press("enchantBtn");
    Await("confirmBtn");
    Look("magic-rolled");
    // The server keeps the roll beside the piece, so the piece itself has no option before the
    // confirmation.
    EXPECT_FALSE(Item(sword).MagicOpitonId1);
    Press("closeBtn");
    Press("twoBtnNoComp");  // what was rolled isn't to be lost
    // Opening the panel for another sword would also drop the roll, so it asks as closing does.
    // Both times the answer is no, and the roll must still be there to confirm.
    Open(Single, Give(kSword));
    Press("twoBtnNoComp");
    Press("confirmBtn");
    ASSERT_TRUE(practice.Until([&] { return Item(sword).MagicOpitonId1 && IsIdle(); }));
    Look("magic-confirmed");
    Press("closeBtn");
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<EquipEnchantPanelNew>(); }));
}

TEST_F(EquipmentTest, KeepsWhatWasRolledThroughACutLine) {
    const uint64_t sword = Give(kSword);
    Give(kMagicScroll, 10);
    Open(Magic, sword);
    Take(kMagicScroll);
    Press("enchantBtn");
    Await("confirmBtn");
    practice.server->game.faults.Misbehave("", Fault::Cut);
    // Polls until the fault has struck; otherwise the confirmation could go out before the line is
    // cut.
    ASSERT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver(); }, kFrame));
    Wait(2);
    // Pressed repeatedly, since a press during the reconnection may come to nothing. The piece is
    // checked first because the client may not hold it at that time.
    PressUntil("confirmBtn", [&] { return NetData::GetEquipmentInfo(sword) && Item(sword).MagicOpitonId1; });
    EXPECT_EQ(practice::Owned(Mine().state.EquipmentInfos, sword).MagicOpitonId1, Item(sword).MagicOpitonId1);
}

TEST_F(EquipmentTest, AnArtefactUsesUpOthersOfItsKind) {
    // Two of a kind: the first grows, the second is its material and must be gone afterwards.
    const uint64_t idol = Give(kIdol), other = Give(kIdol);
    Open(Arte, idol);
    Look("artefact");
    Press("enchantBtn");
    Press("okBtn");
    Look("artefact-outcome");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return Grade(idol) == 1; }));
    EXPECT_FALSE(NetData::GetEquipmentInfo(other));
}

TEST_F(EquipmentTest, GetsAttributesAndOptionsWhateverGoesWrong) {
    const uint64_t sword = Give(kSword);
    // Takes the last piece in the server's list, so give no other equipment after the sword.
    // Scrolls and stones are stacks and don't matter here.
    const auto theirs = [this]() -> auto& { return *Mine().state.EquipmentInfos.back(); };
    Give(kFireStone, 100);
    Give(kMagicScroll, 100);
    const auto press = [&](eEnchantContentsType tab, uint32_t material, auto isReached) {
        // Each round starts with a closed panel, so the node finder below has to open the right
        // tab and pick the material itself.
        UIMgr::Close<EquipEnchantPanelNew>();
        PressWhatUntil(
            [&]() -> ui::Node* {
                if (!UIMgr::isOpenPanel<EquipEnchantPanelNew>() && Reach("menuListBtn")) {
                    Open(tab, sword);
                    Wait();
                    PressCell(material);
                    Wait();
                    PressCell(material);
                    Wait();
                }
                // The confirmation goes first: a roll that waits is to be taken, not paid for
                // again.
                ui::Node* confirm = Reach("confirmBtn");
                return confirm ? confirm : Reach("enchantBtn");
            },
            [&] { return NetData::GetEquipmentInfo(sword) && isReached() && IsIdle(); }, "enchantBtn");
    };
    ForEachFault({"res_AttributeEnchantEquip"}, [&] {
        const uint32_t before = theirs().AttributeEnchantGrade;
        press(Attr, kFireStone, [&] {
            return theirs().AttributeEnchantGrade > before &&
                   Item(sword).AttributeEnchantGrade == theirs().AttributeEnchantGrade;
        });
        // Keeps the grade low, so that many rounds don't run into the highest one. Both sides get
        // the same value, or the comparison above could never hold.
        if (theirs().AttributeEnchantGrade > 2)
            theirs().AttributeEnchantGrade = NetData::GetEquipmentInfo(sword)->AttributeEnchantGrade = 1;
    });
    ForEachFault({"res_MagicEnchantEquip", "res_MagicEnchantEquipConfirm"}, [&] {
        // Cleared on both sides, so that an option seen afterwards must come from this round's
        // confirmation.
        theirs().MagicOpitonId1 = NetData::GetEquipmentInfo(sword)->MagicOpitonId1 = 0;
        press(Magic, kMagicScroll,
              [&] { return theirs().MagicOpitonId1 && Item(sword).MagicOpitonId1 == theirs().MagicOpitonId1; });
    });
}

TEST_F(EquipmentTest, ARollWhoseAnswerIsLostIsStillThere) {
    const uint64_t sword = Give(kSword);
    const auto theirs = [this]() -> auto& { return *Mine().state.EquipmentInfos.back(); };
    Give(kMagicScroll, 100);
    for (const Fault fault : {Fault::Drop, Fault::Cut, Fault::Damage}) {
        SCOPED_TRACE(int(fault));
        theirs().MagicOpitonId1 = NetData::GetEquipmentInfo(sword)->MagicOpitonId1 = 0;
        Open(Magic, sword);
        Take(kMagicScroll);
        const uint64_t scrolls = Theirs(kMagicScroll);
        practice.server->game.faults.Misbehave("res_MagicEnchantEquip", fault);
        Press("enchantBtn");
        // The options must show up although the answer was disturbed. The server can tell a
        // waiting roll again without payment, when asked without a scroll.
        Await("confirmBtn");
        // Measured instead of assumed, so the test holds whatever the tables ask for one roll.
        const uint64_t paid = scrolls - Theirs(kMagicScroll);
        EXPECT_GT(paid, 0u);
        Press("enchantBtn");
        Wait();
        if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);  // what waits is better
        // Two rolls must cost exactly two prices: if one takes a single scroll, 100 go down to 98.
        // A lost answer that was paid for again would leave fewer.
        EXPECT_TRUE(Comes([&] { return Theirs(kMagicScroll) == scrolls - 2 * paid && IsIdle(); }));

        // The server may have applied and emptied the roll before its answer is lost, and a second
        // confirmation would then be refused. The client still has to end up with the same option.
        practice.server->game.faults.Misbehave("res_MagicEnchantEquipConfirm", fault);
        Press("confirmBtn");
        Wait();
        if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);
        EXPECT_TRUE(Comes([&] { return theirs().MagicOpitonId1 && IsIdle() && !Reach("confirmBtn"); }));
        EXPECT_EQ(Item(sword).MagicOpitonId1, theirs().MagicOpitonId1);
        UIMgr::Close<EquipEnchantPanelNew>();
    }
}

TEST_F(EquipmentTest, AgreesWithTheServerWhateverGoesWrong) {
    const uint64_t sword = Give(kSword);
    const auto theirs = [this]() -> auto& { return *Mine().state.EquipmentInfos.back(); };
    Give(kWeaponScroll, 100);
    ForEachFault({"res_EnchantEquip"}, [&] {
        // Serves twice below: an unchanged count allows another press, and a lower one shows that
        // the attempt was paid for.
        const uint64_t scrolls = Owned(kWeaponScroll);
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // The condition is polled each frame, but buttons are pressed at most once a
                // second, which leaves the client time to respond.
                if (platform::Clock::Time() >= next) {
                    next = platform::Clock::Time() + 1;
                    for (const char* button : {"onBtnComp", "okBtn"})
                        if (ui::Node* found = Reach(button)) ui::test::Press(*found);
                    if (Reach("menuListBtn") && !UIMgr::isOpenPanel<EquipEnchantPanelNew>()) {
                        Open(Single, sword);
                        // Puts the scroll in directly instead of through the bag's cells, so no
                        // waits are needed inside the polled condition.
                        UIMgr::GetPanel<EquipEnchantPanelNew>()->gradePage.Toggle(
                            InvenSlotData(eInvenItemType::Item, kWeaponScroll, 1));
                        UIMgr::GetPanel<EquipEnchantPanelNew>()->UpdateList();
                    }
                    if (ui::Node* button = Reach("enchantBtn"))
                        if (Owned(kWeaponScroll) == scrolls) ui::test::Press(*button);
                }
                // Doesn't ask for a higher grade, as an attempt may also fail; what matters is
                // that it was paid for and that both sides show the same grade.
                return Owned(kWeaponScroll) < scrolls && Grade(sword) == theirs().EnchantGrade &&
                       !NetClientData::NotShowCombatPowerNoti && Reach("closeBtn");
            },
            kFrame));
        // Back to 0 on both sides, so that each fault meets the same step. The client's copy is
        // checked because it may be missing after a fault.
        theirs().EnchantGrade = 0;
        if (auto* mine = NetData::GetEquipmentInfo(sword)) mine->EnchantGrade = 0;
        UIMgr::Close<EquipEnchantPanelNew>();
        Wait();
    });
}
