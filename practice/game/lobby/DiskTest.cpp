/*
 * Plays with an accounts' file that can't be written, was damaged or names things that don't
 * exist, and checks what the player sees of it. Two tests put a folder where the file belongs and
 * follow the notice through town, characters, quitting and being thrown out. The others change the
 * file or the character between two visits and look at how the next entry ends.
 */
#include <filesystem>

#include "hud/states/UIHudNotice.h"
#include "platform/storage/File.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "protocol/record_character.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/platform/KnownPlayers.h"

using platform::FrameLoop;

namespace {

struct DiskTest : PlayTest {
    // A folder takes the file's place, and the one inside it keeps it from being removed as an
    // empty folder would be. If a file is there, creating fails, the file goes and the loop tries
    // again. Call TakeAgain before a second Refuse, as the loop ends only when it creates the
    // folder itself.
    void Refuse() const {
        std::error_code isBusy;  // it may be written just now
        while (!std::filesystem::create_directories(path + "/in the way", isBusy))
            std::filesystem::remove(path, isBusy);
        practice.server->accounts.MarkChanged();
    }
    void TakeAgain() const { std::filesystem::remove_all(path); }
    // Without a HUD, as in the lobby, this is false rather than an error, so it can be polled
    // across a change of scene.
    static bool IsTold() {
        const auto* notice = FindHudPart<UIHudNotice>();
        return notice && notice->noticeText.IsVisible() && !notice->noticeText.Value().empty();
    }

    // The base class is built before these members, so practice can be used here.
    std::string path = practice.folders.Path() + "/practice.json";
    Pictures pictures{practice.world};
};

}  // namespace

// It stands on the HUD as long as it lasts, also for the next character, and nobody leaves without reading it.
TEST_F(DiskTest, NobodyPlaysWithoutKnowingThatNothingIsKept) {
    ASSERT_TRUE(practice.GoToTown());
    Await("menuListBtn");
    Refuse();
    ASSERT_TRUE(Comes(IsTold));
    pictures.TakeInTwoSizes("disk-refuses", 0.5);
    GoBack();
    Await("loginButton");
    ASSERT_TRUE(practice.WalkIntoTown());
    ASSERT_TRUE(Comes(IsTold));

    FrameLoop::AskToQuit();  // as the window's own button does
    // One frame is enough for the game to take the request back and ask first.
    practice.world.Frame();
    EXPECT_FALSE(FrameLoop::IsAskedToQuit());
    Await("twoBtnNoComp");
    pictures.TakeInTwoSizes("disk-refuses-leaving", 0.5);
    Press("twoBtnNoComp");
    EXPECT_FALSE(FrameLoop::IsAskedToQuit());

    // Nor does the menu sign out anybody who stays.
    for (const char* button : {"menuListBtn", "menuQuitBtn", "twoBtnYesComp", "twoBtnNoComp"}) Press(button);
    // Time for a sign-out to show itself, if one of those buttons had set it off.
    Wait();
    EXPECT_FALSE(FrameLoop::IsAskedToQuit());
    EXPECT_TRUE(GameCoreNative::PrevPaxoLoginData);
    EXPECT_TRUE(KnownPlayers().empty()) << "who signs out is remembered";
    FrameLoop::AskToQuit();
    Press("twoBtnYesComp");
    practice.world.Frame();
    EXPECT_TRUE(FrameLoop::IsAskedToQuit());

    TakeAgain();
    // A regular file at that path proves that the folder is gone and that the accounts were
    // written again, not just that the notice went away.
    EXPECT_TRUE(Comes([this] { return !IsTold() && std::filesystem::is_regular_file(path); }));
}

// Such as when somebody else signs in to the same account.
TEST_F(DiskTest, WhoIsThrownOutAndStaysComesToTheTitle) {
    ASSERT_TRUE(practice.GoToTown());
    Refuse();
    ASSERT_TRUE(Comes(IsTold));
    Me().Kick(projectvosk_enum::eKickType::eKickType_DuplicateLogin);
    for (const char* button : {"onBtnComp", "twoBtnNoComp", "playBtn"}) Press(button);
    EXPECT_TRUE(practice.WalkIntoTown());
}

// The title says what a damaged file has cost.
TEST_F(DiskTest, TheTitleNamesWhoWasLost) {
    ASSERT_TRUE(practice.GoToTown());
    const std::string name = Mine().Info().NickName;
    practice.StartAgainAfter(0);
    // The server has to be gone before the file is changed, or it could write its own state over
    // the damage.
    practice.server.reset();
    std::string text = *platform::ReadFile(path);
    // The 11 characters are replaced by themselves and an x, so a value 5 would read x5, which is
    // no number. Only the first entry is hit. If there were none, replace would throw and the test
    // would fail.
    text.replace(text.find("\"created\": "), 11, "\"created\": x");
    platform::WriteFile(path, text);
    practice.Restart();
    ASSERT_TRUE(practice.GoToLobby());
    Await("onBtnComp");
    pictures.TakeInTwoSizes("disk-damaged", 0.5);
    EXPECT_THAT(practice.server->accounts.loss, testing::HasSubstr(name));
    Press("onBtnComp");
    ASSERT_TRUE(practice.WalkIntoTown());
    EXPECT_EQ(practice.server->accounts.loss, "") << "it is told once";
}

// Files of another version may name what isn't there.
TEST_F(DiskTest, WhoStoodOnAStageThatIsGoneComesIntoTheVillage) {
    ASSERT_TRUE(practice.GoToTown());
    const uint32_t village = Mine().Info().LastStageId;
    GoBack();
    Await("loginButton");
    // Changed while the character is out of the world, so that the next entry has to deal with it.
    Mine().Info().LastStageId = 99'999;
    ASSERT_TRUE(practice.WalkIntoTown());
    EXPECT_EQ(Mine().Info().LastStageId, village);

    GoBack();
    Await("loginButton");
    Mine().Info().CharacterTid = 99'999;
    Press("loginButton");
    Wait(3);
    EXPECT_TRUE(practice.server->game.Players().empty()) << "nobody knows that class";
}
