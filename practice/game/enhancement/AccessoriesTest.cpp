/*
 * Plays the enchanting and smelting of an accessory through the client's panel against the
 * practice server. SetUp has the necklace worn and the materials in the bag, and the tests find
 * the item by the id kept in the fixture. Answers arrive later than the press, so the tests wait
 * with Until for the state that a press brings about. What the client holds is read from NetData
 * and through Owned, what the server holds through Mine and Theirs.
 */
#include "client/model/items/AccessorySlots.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/enhancement/accessory/UIAccessoryEnchantPanel.h"
#include "platform/base/TestBind.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/EnhanceTest.h"
#include "rules/items/StatSheet.h"

using projectvosk_enum::eEquipSlotType;

namespace {

constexpr uint32_t kNecklace = 301001, kSolder = 120101, kSand = 121101, kWax = 122101;
constexpr auto kSlot = eEquipSlotType::EquipSlotType_Necklace;

struct AccessoriesTest : EnhanceTest {
    void SetUp() override {
        EnhanceTest::SetUp();
        practice::GiveExp(Me(), 2'500);  // to level 5
        Wait();
        necklace = Give(kNecklace);
        for (const uint32_t tid : {kSolder, kSand, kWax}) Give(tid, 50);
        MClient::OnReqEquipment(necklace, kSlot, 0);
        // The necklace has to be worn before a test begins, or there would be no stats of it to
        // compare.
        ASSERT_TRUE(practice.Until([&] { return NetData::HasMatchedPresetByTidNGsn(0, kNecklace, necklace); }));
    }
    // A grade that isn't open has no record and reads as 0, like an open one without completions.
    static uint32_t Completion(uint32_t grade) {
        const auto* slot = NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(kSlot, grade);
        return slot ? uint32_t(slot->CompletionGrade) : 0;
    }
    const NetData::AccessoryInfoData& Item() { return *NetData::GetAccessoryInfo(necklace); }
    uint64_t necklace = 0;
};

}  // namespace

TEST_F(AccessoriesTest, AFullerGradeRaisesWhatIsWornAndOpensTheNext) {
    UIMgr::OpenPanel<UIAccessoryEnchantPanel>(AccessoryEnchantContentType::Enchant, necklace);
    Look("accessory");
    const auto attack = [this] {
        return practice::StatsOf(Mine()).at(projectvosk_enum::eActorTotalStat::TotalMeleeMinAttack);
    };
    const int32_t before = attack();
    for (uint32_t done = 1; done <= 5; ++done) {
        Press("enchantBtn");
        // Waits for the button as well as the count, since the next round presses it again at
        // once.
        ASSERT_TRUE(practice.Until([&] { return Completion(1) == done && Reach("enchantBtn"); }));
    }
    // Five completions reach a step of the total score, and the server's stats have to show it.
    EXPECT_EQ(attack(), before + 1) << "the first step of the score";
    EXPECT_FLOAT_EQ(ItemHelper::GetMainOptionRisePerValue(kSlot), 0.1f);
    EXPECT_EQ(Owned(kSolder), Theirs(kSolder));
    auto window = UIMgr::GetPanel<UIAccessoryEnchantPanel>();
    Wait();
    {  // What can't be opened now doesn't wait for the next press, which enhances.
        // Static, so that the lambda below can return it without a capture. The replacement lasts
        // until the end of this block, and the presses after it see the real player again.
        static ports::MainPlayer fallen;
        fallen = ports::GetMainPlayer();
        fallen.isUsable = false;
        platform::TestBind<ports::MainPlayer()> player{ports::GetMainPlayer, [] { return fallen; }};
        // The list counts from 0, so At(1) is grade 2.
        ui::test::Press(window->gradeList.At(1)->slotSelectBtn);
        Wait();
    }
    Press("enchantBtn");
    ASSERT_TRUE(practice.Until([&] { return Completion(1) == 6 && !window->IsTrying(); }));
    // Had the press in the block above been kept for later, grade 2 would be open by now.
    EXPECT_EQ(NetData::GetAccessorySlotEnchantGradeBySlotType(kSlot), 1u);
    ui::test::Press(window->gradeList.At(1)->slotSelectBtn);
    EXPECT_TRUE(practice.Until([] { return NetData::GetAccessorySlotEnchantGradeBySlotType(kSlot) == 2; }));
    Look("accessory-open");
    ui::test::Press(window->contentTab[2]);
    Look("accessory-score");
    Press("allInfoBtn");
    Look("accessory-steps");
}

TEST_F(AccessoriesTest, NewOptionsWaitUntilTheyAreKeptAlsoForAnotherDay) {
    UIMgr::OpenPanel<UIAccessoryEnchantPanel>(AccessoryEnchantContentType::Smelting, necklace);
    Look("smelting");
    // The first option is locked below, so it has to come out of the draw with the same id and
    // value.
    const uint32_t kept = Item().Options[0]->SubOpitonId, value = Item().Options[0]->SubOpitonValue;
    ui::test::Press(UIMgr::GetPanel<UIAccessoryEnchantPanel>()->smeltPage.beforeList.At(0)->lockBtn);
    Press("YesComp");
    const uint64_t wax = Owned(kWax);
    Press("smeltBtn");
    Await("keepBtn");
    Look("smelting-drawn");
    // One locked option costs one wax.
    EXPECT_EQ(Owned(kWax), wax - 1);
    EXPECT_EQ(Item().SmeltOptions.size(), 3u);

    // Leaving and logging in again makes the client fetch the accessory anew, so the drawn options
    // must have been remembered by the server.
    UIMgr::Close<UIAccessoryEnchantPanel>();
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    UIMgr::OpenPanel<UIAccessoryEnchantPanel>(AccessoryEnchantContentType::Smelting, necklace);
    Press("keepBtn");
    // The draw is random: the question appears for weaker options, and otherwise they are taken at
    // once. Either way is right here.
    practice.Until([&] { return Reach("twoBtnYesComp") || Item().SmeltOptions.empty(); });
    if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);  // they are weaker
    ASSERT_TRUE(practice.Until([&] { return Item().SmeltOptions.empty(); }));
    EXPECT_EQ(Item().Options[0]->SubOpitonId, kept);
    EXPECT_EQ(Item().Options[0]->SubOpitonValue, value);
}

TEST_F(AccessoriesTest, AreRefinedAndKeptWhateverGoesWrong) {
    const auto theirs = [this]() -> auto& { return *Mine().state.listAccessoryInfo.back(); };
    // Presses the button until client and server agree. With waits true both must hold drawn
    // options, with false neither may; equal counts of sand show that both sides saw the same
    // payments.
    const auto refine = [&](const char* button, bool waits) {
        PressWhatUntil(
            [&]() -> ui::Node* {
                // A fault can throw the client back to where the panel is closed, so it is opened
                // again before the button is looked for.
                if (!UIMgr::isOpenPanel<UIAccessoryEnchantPanel>() && Reach("menuListBtn"))
                    UIMgr::OpenPanel<UIAccessoryEnchantPanel>(AccessoryEnchantContentType::Smelting, necklace);
                return Reach(button);
            },
            [&] {
                const auto* mine = NetData::GetAccessoryInfo(necklace);
                return mine && mine->SmeltOptions.empty() != waits && theirs().SmeltOptions.empty() != waits &&
                       Owned(kSand) == Theirs(kSand) && Reach("closeBtn");
            },
            button);
    };
    // Each round ends with the options kept, so the next one begins without a waiting draw, which
    // the server would refuse to replace.
    ForEachFault({"res_SmeltAccessory"}, [&] {
        refine("smeltBtn", true);
        refine("keepBtn", false);
    });
    ForEachFault({"res_SmeltAccessoryConfirm"}, [&] {
        refine("smeltBtn", true);
        refine("keepBtn", false);
    });
}
