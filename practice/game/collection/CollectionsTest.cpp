/*
 * Gives pieces of gear into collections, through the windows and by bare requests, and compares
 * the client's picture with the server's state. Most tests put pieces into the bag with Give,
 * drive the collection window and wait until both sides have taken the change in. Row finds a
 * collection on the screen, and Agree compares how many places both sides count as filled. The
 * fault tests repeat this with a disturbed answer, where a piece must leave the bag exactly once.
 * The Look calls mark the views passed on the way.
 */
#include "client/model/collections/Collections.h"
#include "client/model/items/Gear.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Ports.h"
#include "client/requests/Trade.h"
#include "features/collection/CollectionPopups.h"
#include "features/collection/UIItemCollectionPanel.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/ItemCollection.h"
#include "platform/ui/Hand.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "rules/items/Gains.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Inventory.h"
#include "ui/panel/UIMgr.h"

using namespace practice;

namespace {

constexpr uint32_t kSword = 101001, kCap = 201001, kDrill = 1004;  // a sword +3 and a cap +1

struct CollectionsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        GiveExp(Me(), 100);  // level 2; from higher ones on quests are offered
        // The client has to know the new level before it opens collections, so the tests don't
        // start on the server's word alone.
        ASSERT_TRUE(practice.Until(
            [] { return GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::ItemCollection); }));
    }
    static bool HasDot(uint64_t gsn) {
        const auto& dots = ReddotMgr::GetContenstUpdateValue(eReddotContentsType::ItemCollection);
        return std::ranges::count(dots, gsn);
    }
    static ItemCollectionSlotData& Collection(uint32_t tid) {
        return *GameCoreGroupLowData::GetItemCollectionSlotDataByTid(tid);
    }
    static UIItemCollectionPanel& Panel() { return *UIMgr::GetPanel<UIItemCollectionPanel>(); }
    // Searches the rows on show by the collection's name, so the right tab and page must be up. A
    // row that isn't shown throws, which spares callers a null check.
    UIItemCollectionSlot& Row(uint32_t tid) {
        const std::string name = Collection(tid).collectionName;
        UIItemCollectionSlot* found = nullptr;
        Panel().collectionScroll.ForEachShown([&](UIItemCollectionSlot& row) {
            if (row.slotNameText.Value() == name) found = &row;
        });
        if (!found) throw ui::test::Missed(name);
        return *found;
    }
    // Adds up the filled places of all collections on the client and compares the sum with the
    // number of entries on the server. It compares totals, not which places are filled.
    bool Agree() {
        size_t known = 0;
        for (const auto& category : GameCoreGroupLowData::GetDicItemCollectionSlotData())
            for (const auto& collection : category) known += size_t(collection->registerAmount);
        return known == Mine().state.listItemCollectionInfo.size();
    }
};

TEST_F(CollectionsTest, ASwordLeadsToItsCollectionAndCompletesIt) {
    // A sword without enchantment, which the +3 place of the collection doesn't take. It serves to
    // walk through the windows first and must still be owned at the end.
    const uint64_t plain = Give(kSword);
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(InvenSlotData(kSword, 1, plain), OpenInfoPanelType::INVENTORY));
    Press("collectionBtn");
    Wait();
    Look("collection-search");
    ui::test::Press(*Row(kDrill).itemIcons.At(0));
    Wait();
    Look("collection-lower");
    Press("sourceBtn");
    Wait();
    Look("collection-sources");
    Press("enchantBtn");
    Wait();
    Look("collection-enhance");
    UIMgr::CloseLastPanel();
    Wait();
    Look("collection-back");
    // These two fit the two places, so both get a dot at once.
    const uint64_t better = Give(kSword, 1, 3), cap = Give(kCap, 1, 1);
    EXPECT_TRUE(HasDot(better) && HasDot(cap));
    Wait();
    // Noted before anything is registered, to compare with the power once the collection is
    // complete.
    const int64_t power = CombatPowerOf(Mine());

    ui::test::Press(*Row(kDrill).itemIcons.At(0));
    Wait();
    Look("collection-item");
    // This press leads to the choice of a piece. The second registerBtn, after the look at the
    // piece, gives it away.
    Press("registerBtn");
    Wait();
    Look("collection-choice");
    Press("infoButton");
    Wait();
    Look("collection-piece");
    UIMgr::CloseLastPanel();
    Wait();
    Press("registerBtn");
    EXPECT_TRUE(practice.Until([] { return Collection(kDrill).registerAmount == 1; }));
    // The +3 sword has gone and not the plain one, although both have the same tid.
    EXPECT_FALSE(NetData::HaveEquipmentInfo(better));
    EXPECT_TRUE(NetData::HaveEquipmentInfo(plain));
    EXPECT_FALSE(HasDot(better));
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIItemCollectionItemInfo>(); }));

    // The cap belongs to the second place, at index 1 here but slot 2 in the request.
    ui::test::Press(*Row(kDrill).itemIcons.At(1));
    Wait();
    Press("registerBtn");
    Wait();
    Press("registerBtn");
    EXPECT_TRUE(practice.Until([] { return Collection(kDrill).IsComplete(); }));
    Wait(0.5);
    Look("collection-complete");
    // The reward counts only when the collection is full, so the power must have grown by now.
    EXPECT_GT(CombatPowerOf(Mine()), power);
    EXPECT_TRUE(Agree());
}

TEST_F(CollectionsTest, EverythingThatFitsGoesAfterOneQuestion) {
    const uint64_t first = Give(kSword), second = Give(kSword), locked = Give(kSword), cap = Give(kCap);
    // Set on both sides by hand, because no lock request is sent here.
    Owned(Mine().state.EquipmentInfos, locked).IsLock = true;
    NetData::SetEquipmentLock(locked, true);
    // The four pieces given above are taken off the count: with 9 pieces now, 5 were there before.
    const size_t worn = Mine().state.EquipmentInfos.size() - 4;
    UIMgr::OpenPanel<UIItemCollectionPanel>();
    Wait();
    Look("collection-fitting");
    Press("allRegistBtn");
    Look("collection-question");
    // Ticked before the yes, so that the second round below isn't asked again.
    Press("checkBox");
    Press("YesComp");
    EXPECT_TRUE(practice.Until([=] {
        return !NetData::HaveEquipmentInfo(first) && !NetData::HaveEquipmentInfo(second) &&
               !NetData::HaveEquipmentInfo(cap);
    }));
    Wait(0.5);
    Look("collection-summary");
    EXPECT_TRUE(NetData::HaveEquipmentInfo(locked));
    // Of the four pieces just the locked one is left, hence one more than before.
    EXPECT_EQ(Mine().state.EquipmentInfos.size(), worn + 1);
    EXPECT_TRUE(Agree());

    const uint64_t later = Give(kCap);
    constexpr uint32_t kCaps = 2017;
    Panel().categoryTab.Select(1);
    Wait();
    // No YesComp is pressed after this: the cap has to go without a question.
    ui::test::Press(Row(kCaps).btnAllRegist);
    EXPECT_TRUE(practice.Until([=] { return !NetData::HaveEquipmentInfo(later); })) << "it asks once a day";
}

// Sends the request without any window, so the server can be asked for things that the client
// wouldn't offer. A reply without error becomes ErrorNone.
platform::Task<eServerErrorCode> Ask(uint32_t collection, uint32_t slot, uint32_t tid, uint64_t gsn) {
    const auto reply = co_await MClient::OnReqRegItemCollection(collection, slot, tid, gsn);
    co_return reply ? eServerErrorCode::ErrorNone : eServerErrorCode(reply.error->Code);
}

TEST_F(CollectionsTest, TheServerTakesNothingElse) {
    using enum eServerErrorCode;
    const uint64_t plain = Give(kSword), good = Give(kSword, 1, 3), best = Give(kSword, 1, 4),
                   locked = Give(kSword, 1, 3), stored = Give(kSword, 1, 3), other = Give(kSword, 1, 3);
    // Lock and place are changed on the server's side alone, as its checks are what is tested.
    Owned(Mine().state.EquipmentInfos, locked).IsLock = true;
    Owned(Mine().state.EquipmentInfos, stored).ItemPosition = NetData::eItemPosition::ItemPosition_Storage;
    // The order counts. The refused cases come first and must leave the good sword in the bag, the
    // ninth case gives it away, and the last then finds its place filled.
    const struct {
        uint32_t slot, tid;
        uint64_t gsn;
        eServerErrorCode answer;
    } cases[] = {{0, kSword, good, TableError},
                 {3, kSword, good, TableError},
                 {2, kSword, good, ItemCollection_CanNotAddItemType},
                 {1, kCap, good, ItemCollection_CanNotAddItemType},
                 {1, kSword, plain, ItemCollection_MaterialCondition},
                 {1, kSword, best, ItemCollection_MaterialCondition},
                 {1, kSword, locked, IsLocked},
                 {1, kSword, stored, ItemNotFoundInInven},
                 {1, kSword, good, ErrorNone},
                 {1, kSword, other, ItemCollection_NotEmptySlot}};
    for (const auto& each : cases)
        EXPECT_EQ(practice.Await(Ask(kDrill, each.slot, each.tid, each.gsn)), each.answer)
            << "place " << each.slot << ", " << int(each.answer);
    // One entry from ten requests: no refusal has left a trace.
    EXPECT_EQ(Mine().state.listItemCollectionInfo.size(), 1u);
}

TEST_F(CollectionsTest, APieceIsGivenAwayOnceWhateverGoesWrong) {
    uint32_t kind = 0;
    ForEachFault({"res_RegItemCollection"}, [&] {
        const size_t before = Mine().state.listItemCollectionInfo.size();
        // Counted before Give, so after one piece in and one piece out the number must be the same
        // again. A piece taken twice would show as one too few.
        const size_t owned = Mine().state.EquipmentInfos.size();
        UIMgr::PanelsAllClose();
        // Another kind for every round, 101001, then 102001, because a filled place takes nothing
        // more.
        Give(101001 + kind++ * 1000);
        constexpr int kArmoury = 1;
        PressWhatUntil(
            []() -> ui::Node* {
                // Both windows have a registerBtn, so the search stays within one panel at a time.
                for (const char* window : {"UIItemCollectionItemInfo", "UIItemCollectionRegisterPopup"})
                    if (UIBasePanel* panel = UIMgr::GetRaw(window); panel && panel->isActiveObj())
                        if (ui::Node* button = Reach("registerBtn", *panel)) return button;
                // With the choice still open but no button in reach there is nothing to press, and
                // the step waits instead of starting over.
                if (!ports::IsInGameActive() || UIMgr::isOpenPanel<UIItemCollectionRegisterPopup>()) return nullptr;
                // One move per pass: open the window, then choose the tab, then return the first
                // place of the first row.
                if (!UIMgr::isOpenPanel<UIItemCollectionPanel>())
                    UIMgr::OpenPanel<UIItemCollectionPanel>();
                else if (Panel().categoryTab.Selected() != kArmoury)
                    Panel().categoryTab.Select(kArmoury);
                else
                    return Panel().collectionScroll.At(0)->itemIcons.At(0);
                return nullptr;
            },
            [&] { return Mine().state.listItemCollectionInfo.size() == before + 1 && Agree(); });
        EXPECT_EQ(Mine().state.EquipmentInfos.size(), owned);
        EXPECT_EQ(NetData::GetEquipmentInfos().size(), owned);
    });
}

TEST_F(CollectionsTest, NothingIsGivenAwayTwiceWhateverGoesWrong) {
    uint32_t kind = 0;
    ForEachFault({"res_RegItemCollection"}, [&] {
        const size_t before = Mine().state.listItemCollectionInfo.size();
        const size_t owned = Mine().state.EquipmentInfos.size();
        Give(101001 + kind * 1000);
        Give(201001 + kind * 1000);
        // Raised once after both gifts, so sword and cap of a round are of the same kind number.
        ++kind;
        PressWhatUntil(
            []() -> ui::Node* {
                // The question is looked for first, since it has to be answered before
                // allRegistBtn is of use again.
                if (ui::Node* yes = Reach("YesComp")) return yes;
                if (!ports::IsInGameActive() || UIMgr::isOpenPanel<UIItemCollectionPanel>())
                    return Reach("allRegistBtn");
                UIMgr::OpenPanel<UIItemCollectionPanel>();
                return nullptr;
            },
            [&] { return Mine().state.listItemCollectionInfo.size() == before + 2 && Agree(); });
        // Two pieces came and two went, so both sides must own as many as before the round.
        EXPECT_EQ(Mine().state.EquipmentInfos.size(), owned);
        EXPECT_EQ(NetData::GetEquipmentInfos().size(), owned);
    });
}

TEST_F(CollectionsTest, TabsFiltersAndBookmarks) {
    Give(kSword);
    Press("menuListBtn");
    Wait();
    Look("collection-menu");
    Press("collectionBtn");
    Wait();
    Panel().categoryTab.Select(1);
    Wait();
    Look("collection-armoury");
    Press("nextPageBtn");
    Wait();
    Look("collection-page-2");
    EXPECT_EQ(Panel().pages.pageText.Value(), "2/2");
    Panel().categoryTab.Select(2);
    Wait();
    Look("collection-treasures");
    const uint32_t treasure = 3001;
    // Marks the row, which must then show up under the bookmarks tab. The same press there takes
    // the mark away and leaves that list empty.
    ui::test::Press(Row(treasure).bookMarkButton);
    Panel().categoryTab.Select(3);
    Wait();
    Look("collection-bookmarks");
    ui::test::Press(Row(treasure).bookMarkButton);
    Wait();
    EXPECT_TRUE(Panel().collectionListEmpty.IsVisible());
    Look("collection-no-bookmarks");
    Press("statBtn");
    Wait();
    Look("collection-stats");
    UIMgr::CloseLastPanel();
    Wait();
    Press("searchBtn");
    Type("searchInputField", "Sword");
    Wait();
    Look("collection-searching");
    UIMgr::CloseLastPanel();
    Wait();
    // Searching for an item by its tid moves to the tab of its collections, here 2, and narrows
    // the list to three rows.
    Panel().SearchItemAndSaveLog(700001);
    Wait();
    EXPECT_EQ(Panel().categoryTab.Selected(), 2);
    EXPECT_EQ(Panel().collectionScroll.Count(), 3);
}

}  // namespace
