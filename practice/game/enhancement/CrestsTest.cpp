/*
 * Plays crest wearing, enchanting, smelting and awakening through UICrestPanel against the
 * practice server. The fixture brings the player to level 5 and hands out materials, then each
 * test gives crests, presses buttons and polls until the client's data shows the result. What the
 * client believes comes from NetData, what the server holds from Mine().state, and several tests
 * compare the two.
 */
#include "client/model/items/Inventory.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/enhancement/crest/UICrestPanel.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/EnhanceTest.h"

using enum CrestContentType;
using enum projectvosk_enum::eEquipSlotType;

namespace {

constexpr uint32_t kWolf = 601001, kFox = 601002, kLead = 123101, kInk = 124101, kAmber = 126101;

struct CrestsTest : EnhanceTest {
    void SetUp() override {
        EnhanceTest::SetUp();
        practice::GiveExp(Me(), 2'500);  // to level 5
        Wait();
        for (const uint32_t tid : {kLead, kInk, kAmber}) Give(tid, 100);
    }
    void Open(CrestContentType tab, uint64_t gsn = 0) { UIMgr::OpenPanel<UICrestPanel>(tab, gsn); }
    // Dereferences at once, so call it only while the client holds the crest; the fault test
    // checks the pointer first.
    static const NetData::CrestInfoData& Crest(uint64_t gsn) { return *NetData::GetCrestInfoData(gsn); }
    // Any one of the three buttons is enough, because keepBtn stands for a finished smelt whose
    // options still wait.
    bool IsIdle() {
        for (const char* button : {"enchantBtn", "smeltBtn", "keepBtn"})
            if (Reach(button)) return true;
        return false;
    }
    static uint64_t WornIn(projectvosk_enum::eEquipSlotType slot) { return crests::WornAt(slot, 0); }
};

}  // namespace

TEST_F(CrestsTest, AreWornInSlotsThatOpenOneByOne) {
    const uint64_t fox = Give(kFox);
    Open(Main);
    Look("crests");
    PressCell(kWolf);
    Wait();
    Look("crests-explained");
    // The first press only explained the crest; this second one puts it on.
    PressCell(kWolf);
    ASSERT_TRUE(practice.Until([&] { return WornIn(EquipSlotType_CrestAtk) != 0; }));
    auto window = UIMgr::GetPanel<UICrestPanel>();
    ui::test::Press(*window->mainPage.slotRows[0].slotList.At(1));
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return NetData::GetCrestOpenSlotCnt(EquipSlotType_CrestAtk) == 2; }));
    // Opening the second slot has a price, so the client's gold must have followed the server's.
    EXPECT_EQ(Owned(kGold), Theirs(kGold));
    Look("crests-worn");

    ui::test::Press(window->contentMenuTab[int(Sub)]);
    Wait();
    PressCell(kFox);
    Wait();
    PressCell(kFox);
    EXPECT_TRUE(practice.Until([&] { return WornIn(EquipSlotType_CrestSub) == fox; }));
    Look("crests-sub");
}

TEST_F(CrestsTest, OfOneSetCountWhateverTheirSlots) {
    constexpr uint32_t kBoar = 602001, kSetOption = 9999, kBeasts = 60;
    const std::pair<uint64_t, projectvosk_enum::eEquipSlotType> crests[] = {{Give(kWolf), EquipSlotType_CrestAtk},
                                                                            {Give(kBoar), EquipSlotType_CrestDef}};
    for (const auto& [gsn, slot] : crests) {
        // The same options go to the client's copy and to the server's record, so neither side
        // works with the crest's own options.
        for (NetData::CrestInfoData* crest :
             {NetData::GetCrestInfoData(gsn), &practice::Owned(Mine().state.listCrestInfo, gsn)}) {
            crest->EnchantGrade = 9;
            crest->Options.clear();
            auto& option = protocol::Add(crest->Options);
            option.SubOpitonId = kSetOption;
            option.SubOpitonValue = kBeasts;
        }
        MClient::OnReqEquipment(gsn, slot, 0);
        ASSERT_TRUE(practice.Until([&, slot = slot] { return WornIn(slot) != 0; }));
    }
    Open(Main);
    Look("crests-set");
    // Taken while both crests carry the option. Clearing it on one must change the sum, which
    // shows that the set was counted across an attack and a defence slot.
    const auto together = practice::StatsOf(Mine());
    practice::Owned(Mine().state.listCrestInfo, crests[1].first).Options.clear();
    EXPECT_NE(practice::StatsOf(Mine()), together);
}

TEST_F(CrestsTest, GrowAndAreRefinedWhateverGoesWrong) {
    const uint64_t wolf = Give(kWolf);
    // Takes the last crest in the server's list, so give no other crest after the wolf in this
    // test.
    const auto theirs = [this]() -> auto& { return *Mine().state.listCrestInfo.back(); };
    const auto press = [&](CrestContentType tab, const char* button, auto isReached) {
        PressWhatUntil(
            [&]() -> ui::Node* {
                // A fault can close the panel, so it is opened again as soon as the town's menu is
                // back.
                if (!UIMgr::isOpenPanel<UICrestPanel>() && Reach("menuListBtn")) Open(tab, wolf);
                return Reach(button);
            },
            [&] { return NetData::GetCrestInfoData(wolf) && isReached() && IsIdle(); }, button);
    };
    ForEachFault({"res_EnchantCrest"}, [&] {
        const uint32_t before = theirs().EnchantGrade;
        press(Enchant, "enchantBtn",
              [&] { return theirs().EnchantGrade > before && Crest(wolf).EnchantGrade == theirs().EnchantGrade; });
        EXPECT_EQ(Owned(kLead), Theirs(kLead));
        // Both sides go back to 0 together; otherwise the next round's comparison of grades would
        // start from a difference.
        theirs().EnchantGrade = NetData::GetCrestInfoData(wolf)->EnchantGrade = 0;
        UIMgr::Close<UICrestPanel>();
    });
    // With waits true both sides must hold smelted options, with false both must have none.
    const auto refine = [&](const char* button, bool waits) {
        press(Smelt, button,
              [&] { return Crest(wolf).SmeltOptions.empty() != waits && theirs().SmeltOptions.empty() != waits; });
    };
    ForEachFault({"res_SmeltCrest", "res_SmeltCrestConfirm"}, [&] {
        refine("smeltBtn", true);
        refine("keepBtn", false);
    });
}

TEST_F(CrestsTest, GrowRefineAndAwaken) {
    const uint64_t wolf = Give(kWolf);
    Open(Enchant, wolf);
    Look("crest-enchant");
    Press("enchantBtn");
    ASSERT_TRUE(practice.Until([&] { return Crest(wolf).EnchantGrade == 1 && Reach("enchantBtn"); }));
    EXPECT_EQ(Owned(kLead), Theirs(kLead));
    Press("infoBtn");
    Look("crest-grades");
    UIMgr::Close<UICrestOptionPopup>();

    UIMgr::Close<UICrestPanel>();
    Open(Smelt, wolf);
    Look("crest-asleep");
    UIMgr::Close<UICrestPanel>();
    // The third argument is the grade: this one starts at 10, while the first wolf has only
    // reached 1.
    const uint64_t second = Give(kWolf, 1, 10);
    Open(Smelt, second);
    Press("smeltBtn");
    Await("dropBtn");
    Look("crest-smelting");
    Press("dropBtn");
    // Dropping may ask first or may finish at once, so either ends the wait.
    practice.Until([&] { return Reach("twoBtnYesComp") || Crest(second).SmeltOptions.empty(); });
    if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);  // they were better
    ASSERT_TRUE(practice.Until([&] { return Crest(second).SmeltOptions.empty() && Reach("smeltBtn"); }));

    UIMgr::Close<UICrestPanel>();
    Open(Awake, second);
    Look("crest-awaken");
    Press("awakenBtn");
    EXPECT_TRUE(practice.Until([&] { return Crest(second).AwakeGrade == 1; }));
    Wait(2);
    Look("crest-awakened");
}
