#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "features/inventory/info/UIItemInfoPanel.h"
#include "platform/base/TestBind.h"
#include "platform/ui/Theme.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/framework/doors/Inventory.h"
#include "ui/framework/kit/InvenObject.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/panel/UIMgr.h"

namespace {

constexpr uint32_t kPotion = 220101, kHelmet = 201001, kSword = 101001, kRareSword = 101002, kBox = 310101,
                   kChoiceBox = 320001, kPiece = 711001, kGemPiece = 712001;

struct BagTest : PlayTest, platform::Entity {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        binds.Answer(ports::IsInGameActive, [] { return true; });
        binds.Answer(ports::GetMainPlayer, [] {
            return ports::MainPlayer{.isUsable = true, .cuid = NetData::GetCharInfoCuid(), .actorId = 7};
        });
    }
    void Give(uint32_t tid, uint64_t count) {
        practice::ResultGetItem got;
        practice::GiveItem({*practice.server, Mine()}, tid, count, got);
        RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    }
    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }

    // The cell that shows the item, or a slot to buy for 0, in the topmost list that has one.
    static ui::Node* CellOf(uint32_t tid, ui::Node& node = *ui::Screen::Main()) {
        if (!node.IsSwitchedOn()) return nullptr;
        const auto children = node.Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (ui::Node* found = CellOf(tid, **child)) return found;
        const auto* cell = dynamic_cast<InvenObject*>(&node);
        const bool isIt =
            cell && std::string_view(node.Name()) != "itemIcon" && (tid ? cell->Data() && cell->Data()->tid == tid : cell->Face().closed);
        return isIt && ui::test::CoverOf(node).empty() ? &node : nullptr;
    }
    void PressCell(uint32_t tid) {
        ui::test::Press(Await("cell of " + std::to_string(tid), [=] { return CellOf(tid); }));
    }
    // The first press explains, the second takes.
    void Pick(uint32_t tid) {
        PressCell(tid);
        Wait();
        PressCell(tid);
        Wait();
    }
    static const NetData::EquipmentData& Helmet() {
        for (const auto& item : NetData::GetEquipmentInfos())
            if (item->Tid == kHelmet) return *item;
        throw std::runtime_error("no helmet");
    }
    void Wait() {
        practice.Until([n = 0]() mutable { return ++n > 20; });
    }
    void Look(const char* name) {
        Wait();
        ui::test::SavePicture(*ui::Screen::Main(), name);
    }
    // Both sides know the same things.
    void ExpectAgreement() {
        std::vector<uint64_t> mine, theirs;
        for (const auto& item : NetData::GetEquipmentInfos()) mine.push_back(item->Gsn);
        for (const auto& item : Mine().state.EquipmentInfos) theirs.push_back(item->Gsn);
        EXPECT_THAT(mine, testing::UnorderedElementsAreArray(theirs));
        for (const auto& item : Mine().state.StackableItemInfos)
            EXPECT_EQ(Owned(item->Tid), uint64_t(item->Cnt)) << "of " << uint32_t(item->Tid);
    }
    platform::TestBinds binds;
};

TEST_F(BagTest, SellsRoomAndWears) {
    Give(kHelmet, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    const uint64_t gold = Owned(2);
    const uint32_t slots = NetData::GetcharSlotInfoInvenNormalSlotCount();
    ui::test::Wheel(Await("scroll"), -200);
    PressCell(0);
    for (int more = 0; more < 4; ++more) Press("btnPlus");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetcharSlotInfoInvenNormalSlotCount() == slots + 5; }));
    EXPECT_EQ(Owned(2), gold - 50);
    ui::test::Wheel(Await("scroll"), 200);

    const auto power = NetData::GetTotalComBatPower();
    PressCell(kHelmet);
    for (bool isLocked : {true, false}) {
        Press("lockBtn");
        EXPECT_TRUE(practice.Until([=] { return Helmet().IsLock == isLocked; }));
        Wait();
    }
    Press("equipBtn");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetTotalComBatPower() > power; }));
    ExpectAgreement();
}

TEST_F(BagTest, OpensBoxesAndMakesWholesOfPieces) {
    Give(kChoiceBox, 2);
    const uint64_t boxes = Owned(kChoiceBox);
    UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(uint32_t(kChoiceBox), ~uint64_t(0));
    PressCell(kPotion + 1);
    Look("box-chosen");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kPotion + 1) == 10; }));
    EXPECT_EQ(Owned(kChoiceBox), boxes - 1);
    practice.Until([] { return !Reach("horizontalScroll"); });

    Give(kPiece, 25 - Owned(kPiece));
    Give(kGemPiece, 12 - Owned(kGemPiece));
    using Dots = std::vector<uint64_t>;
    const auto dots = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::InventoryPieceCompose); };
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece));
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }));
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece)) << "they still wait";
    UIMgr::OpenPanel<UIPieceComposeRegisterPopup>(uint32_t(kPiece));
    Look("compose-one");
    Press("maxBtn");
    Press("composeBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kPiece) == 5; }));
    Press("closeBtn");
    EXPECT_EQ(dots(), Dots{kGemPiece});

    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Press("lumpComposeBtn");
    Look("compose-all");
    Press("composeBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kGemPiece) == 2; }));
    Await("itemSlotList");
    Look("composed");
    EXPECT_EQ(dots(), Dots{});
    ExpectAgreement();
}

TEST_F(BagTest, ShowsThingsAsTheyAreNow) {
    Give(kHelmet, 1);
    Give(kPotion, 5);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    const platform::Ref<InventoryPanelNew> bag = UIMgr::GetPanel<InventoryPanelNew>();
    const uint32_t last = bag->GetCurrentInven().back().tid;
    ASSERT_NE(bag->GetCurrentInven().front().tid, last);
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.firstTid = last});
    Wait();
    EXPECT_EQ(bag->GetCurrentInven().front().tid, last);

    PressCell(kHelmet);
    Wait();
    const uint64_t helmet = UIMgr::GetPanel<UIItemInfoPanel>()->Shown().item.gsn;
    NetData::GetEquipmentInfo(helmet)->EnchantGrade = 4;
    EventListner::TriggerEvent(events::EquipmentUpdate, helmet, kHelmet);
    Wait();
    EXPECT_EQ(static_cast<ui::Text&>(Await("itemGradeMainText")).Value(), "+4");
    NetData::DeleteEquipmentInfo(helmet);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemInfoPanel>());

    UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(999u, uint64_t(0));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemPaymentBoxPopUp>()) << "there is no such box";
}

TEST_F(BagTest, Pictures) {
    if (!getenv("VOSK_PICTURES")) GTEST_SKIP() << "for the eye alone";
    Give(kPotion, 20);
    for (uint32_t tid : {301001u, 303002u, 501001u, 501002u, 501003u, 601001u, kRareSword}) Give(tid, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Look("bag");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Rune});
    Look("bag-runes");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Look("bag-pieces");
    UIMgr::Close<InventoryPanelNew>();
    const auto show = [&](const InvenSlotData& item, const char* name) {
        UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::INVENTORY));
        Look(name);
    };
    const auto newest = [](const auto& all) { return InvenSlotData(all.back()->Tid, 1, all.back()->Gsn); };
    show(newest(NetData::GetEquipmentInfos()), "item-sword");
    Press("comparisonBtn");
    Look("item-compare");
    show(newest(NetData::GetRuneInfoList()), "item-rune");
    show(newest(NetData::GetCrestInfos()), "item-crest");
    show(InvenSlotData(kPiece, 12), "item-piece");
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(kSword, 1)});
    Look("item-tooltip");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    Pick(303002);
    Look("dismantle");
    Press("btnAutoSetting");
    Look("dismantle-settings");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<ItemDeletePanelNew>();
    Look("delete");
    UIMgr::OpenPanel<RuneDeletePanel>();
    Look("delete-runes");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(uint32_t(kBox), ~uint64_t(0));
    Look("box");
}

}  // namespace
