// Small views that no window shows yet.
#include "features/creatures/info/UIClassIconTab.h"
#include "features/creatures/info/UIPairSkillSlot.h"
#include "features/creatures/info/UISoulPotentialSlot.h"
#include "features/creatures/info/UIWeaponListSlot.h"
#include "hud/news/UIWealthDetail.h"
#include "login/title/UILoginPopup.h"
#include "practice/PlayTest.h"

using enum ePolymorphType;

// Each test starts in town and builds its views by hand under this group on the main screen, since
// no panel opens them.
struct SpareViewsTest : PlayTest {
    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }
    ui::Group group{ui::Screen::Main(), "group"};
};

TEST_F(SpareViewsTest, OfCreaturesTellWhatIsPressedAndWhatChanges) {
    std::vector<ePolymorphType> heard;
    UIClassIconTab types(group, "types");
    types.Place({0, 0, 200, 40});
    // Orb is asked for but isn't among the types offered, so Bow, the first, is chosen and
    // reported without a click.
    types.OnInit(
        {Bow, Staff}, [&](ePolymorphType type) { heard.push_back(type); }, Orb);
    practice.world.Frame();
    // The second click falls on the tab that is chosen already and must not report Staff again.
    for (int i = 0; i < 2; ++i) types.At(1)->Click();
    EXPECT_EQ(heard, (std::vector{Bow, Staff})) << "the first in place of one that isn't there, and each once";

    int pressed = 0;
    UIWeaponListSlot weapon(group, "weapon");
    weapon.SetData(3, 101);
    weapon.SetButtonEvent([&](int index) { pressed = index; });
    weapon.Click();
    EXPECT_EQ(pressed, 3);

    UIPairSkillSlot skills(&group, "skills");
    // Slots count from zero, so index 2 reads III. Two different skills show the arrow between
    // them; the same skill on both sides stands for the highest step.
    skills.Init({.SlotIdx = 2, .curSkillTid = 731001, .nextSkillTid = 731002});
    EXPECT_EQ(skills.stepText.Value(), "III");
    EXPECT_TRUE(skills.arrow.IsSwitchedOn());
    skills.Init({.curSkillTid = 731005, .nextSkillTid = 731005});
    EXPECT_FALSE(skills.arrow.IsSwitchedOn());
    EXPECT_TRUE(skills.skillSlot.Face().highest);

    UISoulPotentialSlot potential(&group, "potential");
    // From 500 to 450 is a loss of 50.
    potential.SetData(0, 500, 450);
    EXPECT_EQ(potential.changeText.Value(), "(-50)");
}

TEST_F(SpareViewsTest, ExplainMoneyAndLeadToTheTerms) {
    UIWealthDetail wealth(&group, "wealth");
    wealth.Init(2);
    EXPECT_EQ(wealth.itemNameText.Value(), "Gold");
    EXPECT_FALSE(wealth.itemDecText.IsEmpty());
    wealth.btn_Close.Click();
    EXPECT_FALSE(wealth.IsSwitchedOn());

    UILoginPopup popup(&group, "login");
    // Both buttons lead to the same terms. They are closed after each, or the second pass would be
    // content with the panel that the first one opened.
    for (ui::Button* button : {&popup.googleBtn, &popup.guestBtn}) {
        button->Click();
        EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UITermsservicePopUp>(); }, kFrame));
        UIMgr::Close<UITermsservicePopUp>();
    }
}
