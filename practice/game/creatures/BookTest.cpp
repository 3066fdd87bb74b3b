/*
 * Plays through the book, its collections and the popups that explain star grades, once for pets
 * and once for polymorphs. Creatures come from the fixture's Get, the windows are worked by
 * pressing their buttons, and the results are read from the client's data, the panels and the
 * server's stats. The first test is one long chain in which the book's entries complete a
 * collection, so its steps depend on their order. The second mostly opens popups to take their
 * pictures.
 */
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/book/BookBonusPopups.h"
#include "features/creatures/book/CreatureBookPopup.h"
#include "features/creatures/collections/CreatureCollectionsPopup.h"
#include "features/creatures/evolution/CandidatesPopup.h"
#include "features/creatures/evolution/EvolutionGradesPopup.h"
#include "features/creatures/info/GradeStatsPopup.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/CreaturesFixture.h"

// What a player ever had stays in the book, and fills collections.
template <class Kind>
struct BookTest : CreaturesTest<Kind> {
    using Base = CreaturesTest<Kind>;
    using View = typename Base::View;
    // Takes the result of opening a panel, so that a failure is reported under the picture's name,
    // and gives the window time to settle before it is pictured.
    void Opens(bool is, const char* name) {
        EXPECT_TRUE(is) << name;
        this->practice.world.Play(1, this->kFrame);
        this->Look(name);
    }
    CreaturePanel<Kind>& Panel() { return *UIMgr::GetPanel<typename View::Panel>(); }
    // Goes through the tab of the panel that is open already, unlike Open, which opens the panel
    // itself.
    void Choose(CreatureContentType content) {
        Panel().contentMenuTab.GetDynamicItemByIndex(int(content))->Click();
        this->practice.world.Play(0.5, this->kFrame);
    }
};
TYPED_TEST_SUITE(BookTest, Kinds);

// Grades 1 and 2 of one species make two entries, the second species completes a collection, and
// both must outlast a restart.
TYPED_TEST(BookTest, KeepsEveryStarGradeAndFillsCollections) {
    using View = typename TestFixture::View;
    using Tables = typename TestFixture::Tables;
    constexpr bool isPet = TestFixture::isPet;
    this->Pay(2, 100'000);
    const uint64_t gsn = this->Get(this->kFirst, 1);
    // A second one of the same species and grade adds no entry. It is there to be spent on the
    // evolution.
    this->Get(this->kFirst, 1);
    auto& panel = this->Open(CreatureContentType::Evolution);
    panel.Select(gsn);
    // Fills in the material, without which there is nothing to evolve with.
    this->Press("autoRegistrationBtn");
    this->Press("evolutionBtn");
    EXPECT_TRUE(this->practice.Until([=] { return NetData::GetSummonBookInfo(TestFixture::kFirst, 2); }, this->kFrame));
    // The book may be told of the new grade before the panel is done, so both are waited for.
    EXPECT_TRUE(this->practice.Until([&] { return !panel.evolution.IsBusy(); }, this->kFrame));

    this->Choose(CreatureContentType::Encyclopedia);
    // One species at grades 1 and 2 counts as two.
    EXPECT_THAT(panel.book.completionValueText.Value(), testing::StartsWith("2 / "));
    this->Look("book");
    this->Press("completionInfoBtn");
    this->practice.world.Play(0.5, this->kFrame);
    // Two entries, yet a single line of stats is expected in their sum.
    EXPECT_EQ(UIMgr::GetPanel<typename View::BookSumPopup>()->statList.Count(), 1);
    this->Look("book-sum");
    this->Press("closeBtn");
    this->Press("card");
    EXPECT_TRUE(this->practice.Until([] { return UIMgr::isOpenPanel<typename View::BookPopup>(); }, this->kFrame));
    this->practice.world.Play(1, this->kFrame);
    this->Look("book-entry");
    this->Press("completionInfoBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("book-grades");
    // Two windows lie on top of each other by now: the grades, and the book entry beneath them.
    for (int i = 0; i < 2; ++i) this->Press("closeBtn");

    // Taken just before the second species arrives, so that the difference comes from its entry
    // and the collection it completes.
    const auto before = practice::StatsOf(this->Mine());
    this->Get(this->kSecond, 1);
    EXPECT_TRUE(this->practice.Until([] { return !Tables::Collections().empty(); }, this->kFrame));
    EXPECT_NE(practice::StatsOf(this->Mine()), before);
    // The mark has to be there before the tab is opened. Further down, after the visit, it has to
    // be gone.
    EXPECT_FALSE(ReddotMgr::GetContenstUpdateValue(View::badges[int(CreatureContentType::Collection)]).empty());
    this->Choose(CreatureContentType::Collection);
    auto& tab = panel.collections;
    EXPECT_EQ(tab.completed.valueText.Value(), "1 / 3");
    EXPECT_EQ(tab.statList.Count(), 1);
    this->Look("collections");
    this->Press("rowBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("collections-open");

    this->Press("card");
    this->practice.world.Play(0.5, this->kFrame);
    EXPECT_TRUE(UIMgr::isOpenPanel<typename View::InfoPopup>());
    this->Look("species");
    this->Press("closeBtn");

    // By a member and by completion.
    this->Press("searchBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("collections-search");
    // A species is searched for, and the list keeps the collections that have it as a member: one
    // of three.
    this->Type("searchInputField", isPet ? "Kit" : "Grey Wolf");
    ui::test::Press(UIMgr::GetPanel<UISearchPanel>()->searchRondo.At(0)->btn);
    this->practice.world.Play(0.5, this->kFrame);
    EXPECT_EQ(tab.collectionList.Count(), 1);
    // Clearing the search brings all three back, so the filter after it starts from the full list.
    this->Press("searchDeleteBtn");
    EXPECT_EQ(tab.collectionList.Count(), 3);
    // One of the three collections is complete, and one is what this filter has to leave.
    ui::test::Press(tab.completeType[2]);
    EXPECT_EQ(tab.collectionList.Count(), 1);

    this->Choose(CreatureContentType::Info);
    EXPECT_TRUE(ReddotMgr::GetContenstUpdateValue(View::badges[int(CreatureContentType::Collection)]).empty());
    this->Press("collectionBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Press("rowBtn");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("collections-of");
    this->Press("card");
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("species-beside");
    this->Press("closeBtn");
    // From here on the client knows only what the server kept and told it at login.
    this->practice.Restart();
    EXPECT_TRUE(NetData::GetSummonBookInfo(this->kFirst, 2));
    EXPECT_EQ(Tables::Collections().size(), 1u);
}

// Needs a creature of a middle grade with potentials, so that the popups have earlier and later
// steps and some values to show.
TYPED_TEST(BookTest, ExplainsEveryStarGrade) {
    using View = typename TestFixture::View;
    constexpr uint32_t kSpecies = TestFixture::kFirst + 2;
    const uint64_t gsn = this->Get(kSpecies, 4);
    // A weaker creature of another species, which serves as the second candidate at the end.
    this->Get(this->kSecond, 1);
    // No limit breaks, and 7 for each potential.
    this->Enhance(gsn, 0, 7);
    this->Open(CreatureContentType::Evolution).Select(gsn);
    this->Press("evolutionInfoBtn");
    this->practice.world.Play(1, this->kFrame);
    this->Look("evolution-grades");
    ui::test::Press(*UIMgr::GetPanel<typename View::GradesPopup>()->skillIconList.At(0));
    this->practice.world.Play(0.5, this->kFrame);
    this->Press("nextBtn");
    this->Look("skill");
    this->Press("closeBtn");
    auto& grades = *UIMgr::GetPanel<typename View::GradesPopup>();
    ui::test::Press(grades.viewTabs[1]);
    this->practice.world.Play(0.5, this->kFrame);
    EXPECT_EQ(grades.steps.At(1)->materials.Count(), 1);
    this->Look("evolution-steps");
    ui::test::Press(grades.steps.At(1)->statInfoBtn);
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("evolution-step-stats");
    // The step's stats lie on top and go first, then the grades popup is closed by its type.
    UIMgr::CloseLastPanel();
    UIMgr::Close<typename View::GradesPopup>();

    // The popups below are opened directly by type instead of through buttons, so their types are
    // picked for the kind under test.
    constexpr bool isPet = TestFixture::isPet;
    using Book = std::conditional_t<isPet, UIPetBookStatInfoPopup, UIPolymorphBookStatInfoPopup>;
    using Evolution = std::conditional_t<isPet, UIPetEvolutionStatInfoPopup, UIPolymorphEvolutionStatInfoPopup>;
    using Pick = std::conditional_t<isPet, UIPetEvolutionPossibleInfoPopup, UIPolymorphEvolutionPossibleInfoPopup>;
    this->Opens(bool(UIMgr::OpenPanel<Book>(kSpecies, 4u)), "grade-stats");
    this->Press("rightArrowBtn");
    ui::test::Press(UIMgr::GetPanel<Book>()->viewType[1]);
    this->practice.world.Play(0.5, this->kFrame);
    this->Look("grade-potentials");
    this->Press("closeBtn");
    this->Opens(bool(UIMgr::OpenPanel<Evolution>(kSpecies, 4u)), "grade-steps");
    this->Press("closeBtn");

    // The callback below writes to chosen by reference, so chosen has to live until okBtn is
    // pressed.
    std::vector<uint64_t> all, chosen;
    for (const auto& creature : TestFixture::Tables::AllOwned()) all.push_back(creature->Gsn);
    platform::Entity owner;
    UIMgr::OpenPanel<Pick>(all, 1u, std::vector<uint64_t>(),
                           platform::Bound<void(const std::vector<uint64_t>&)>{
                               &owner, [&](const std::vector<uint64_t>& picked) { chosen = picked; }});
    this->practice.world.Play(0.5, this->kFrame);
    auto& cards = UIMgr::GetPanel<Pick>()->cards;
    // Each card is pressed twice, the presses ending on card 1, and just one creature may come
    // out: the grade 4 one, although it was obtained first and so stood first in the list handed
    // over.
    for (const int at : {0, 1, 0, 1}) ui::test::Press(*cards.At(at));
    this->Look("candidates");
    this->Press("okBtn");
    EXPECT_EQ(chosen, (std::vector<uint64_t>{gsn})) << "the strongest stands last";
}
