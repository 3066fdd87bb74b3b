#pragma once
#include <gmock/gmock.h>

#include "client/requests/Ports.h"
#include "platform/ui/Hand.h"
#include "practice/TestPractice.h"
#include "ui/panel/Walker.h"

class UnitBase;

// Plays on the real screens against the practice servers: what can't be pressed by a hand can't be pressed here.
//
//     struct MailTest : PlayTest {
//         void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }
//     };
//     TEST_F(MailTest, TakesWhatIsAttached) {
//         UIMgr::OpenPanel<UIMailPanel>();
//         Look("mail");
//         Press("receiveBtn");
//         EXPECT_TRUE(practice.Until([] { return NetData::GetItemCount(220101) == 5; }));
//     }
class PlayTest : public testing::Test {
protected:
    // The topmost widget of that name that a hand can reach now.
    static ui::Node* Reach(std::string_view name);
    static ui::Node* Reach(std::string_view name, ui::Node& within);
    // Frames until `find` answers a widget, or one of that name can be reached. Throws when it doesn't come.
    ui::Node& Await(std::string_view name, const std::function<ui::Node*()>& find);
    ui::Node& Await(std::string_view name);
    void Press(std::string_view name);
    // Two presses within a frame, as an impatient hand does. Answers how often the first of them asked for what it asks
    // for; the second counts for nothing where the button is off or covered by then.
    int PressTwice(std::string_view name);
    int PressTwice(ui::Node& widget);
    void Type(std::string_view field, std::string_view text);

    // The cell that shows the item, or a slot to buy for 0, in the topmost list that has one.
    static ui::Node* CellOf(uint32_t tid);
    void PressCell(uint32_t tid);

    // Both sides go on; to see that nothing happens, or that something has settled: not while the sign that the game
    // waits for an answer covers everything. What must come has Until.
    void Wait(double seconds = 1);
    virtual void Meanwhile() {}  // in each of its frames
    // Frames until something holds; false when it never does.
    bool Comes(const std::function<bool()>& holds) { return practice.Until(holds, kFrame); }
    // Fails for each text that is cut and each widget that is covered or out of reach, in a narrow window and in a wide
    // one. For the eye, pictures of both go into the folder that VOSK_PICTURES names.
    void Look(std::string_view name);
    void CheckWindows(std::string_view name);  // as they stand now

    // To the account's characters.
    void GoBack();
    // Back to the title, and into the town as another player, whom Me() and Mine() mean from then on. Answers who
    // played before, so that he can come back:
    //
    //     const std::string first = PlayAs("Anna");
    //     ...
    //     PlayAs(first);
    std::string PlayAs(std::string_view player);

    // The game and its server end, and so many days later the same player comes into the town again: what isn't kept is
    // gone.
    void ComeBackAfter(double days);

    // To the character, with the news of it. Answers the serial of what has one.
    uint64_t Give(uint32_t tid, uint64_t count = 1, uint32_t enchantGrade = 0);

    // Once a second whatever `find` answers, and before it what stands in the way: a message, or the title after a lost
    // connection.
    void PressWhatUntil(const std::function<ui::Node*()>& find, const std::function<bool()>& isReached,
                        std::string_view what = "pressing it");
    void PressUntil(std::string_view name, const std::function<bool()>& isReached);

    // Once for each answer and each way in which it can go wrong.
    void ForEachFault(std::initializer_list<const char*> answers, const std::function<void()>& walk);

    // Who plays as the server has him, what it keeps of the character, and its unit in the client's world.
    Player& Me();
    Character& Mine();
    static UnitBase& MyUnit();

    static constexpr double kFrame = 0.05;
    static constexpr uint64_t kAccount = 1001;  // the first that signs in
    uint64_t account = kAccount;                // who plays
    TestPractice practice;
    Walker walker;
};
