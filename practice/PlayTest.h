#pragma once
#include <gtest/gtest.h>

#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "platform/ui/Hand.h"
#include "practice/TestPractice.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/Walker.h"

// Plays on the real screens against the practice servers: what can't be pressed by a hand can't be pressed here.
//
//     struct MailTest : PlayTest {
//         void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }
//     };
//     TEST_F(MailTest, TakesWhatIsAttached) {
//         UIMgr::OpenPanel<UIMailPanel>();
//         Press("receiveBtn");
//         EXPECT_TRUE(practice.Until([] { return NetData::GetItemCount(220101) == 5; }));
//     }
class PlayTest : public testing::Test {
protected:
    // The topmost widget of that name that a hand can reach now.
    static ui::Node* Reach(std::string_view name, ui::Node& node = *ui::Screen::Main()) {
        if (!node.IsSwitchedOn()) return nullptr;
        const auto children = node.Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (ui::Node* found = Reach(name, **child)) return found;
        if (node.Name() != name || !ui::test::CoverOf(node).empty()) return nullptr;
        auto* button = dynamic_cast<ui::Button*>(&node);
        return !button || button->IsInteractable() ? &node : nullptr;
    }
    // Frames until `find` answers a widget. Throws when it doesn't come.
    template <class Find>
    ui::Node& Await(std::string_view name, Find find) {
        ui::Node* found = nullptr;
        if (!practice.Until([&] { return (found = find()); }, kFrame))
            throw ui::test::Missed(std::string(name) + " can't be pressed");
        return *found;
    }
    ui::Node& Await(std::string_view name) {
        return Await(name, [&] { return Reach(name); });
    }
    void Press(std::string_view name) { ui::test::Press(Await(name)); }
    void Type(std::string_view field, std::string_view text) {
        ui::test::Type(static_cast<ui::InputField&>(Await(field)), text);
    }

    // The cell that shows the item, or a slot to buy for 0, in the topmost list that has one.
    static ui::Node* CellOf(uint32_t tid, ui::Node& node = *ui::Screen::Main()) {
        if (!node.IsSwitchedOn()) return nullptr;
        const auto children = node.Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (ui::Node* found = CellOf(tid, **child)) return found;
        const auto* cell = dynamic_cast<InvenObject*>(&node);
        const bool isIt = cell && std::string_view(node.Name()) != "itemIcon" &&
                          (tid ? cell->Data() && cell->Data()->tid == tid : cell->Face().closed);
        return isIt && ui::test::CoverOf(node).empty() ? &node : nullptr;
    }
    void PressCell(uint32_t tid) {
        ui::test::Press(Await("cell of " + std::to_string(tid), [=] { return CellOf(tid); }));
    }

    // To the account's characters.
    void GoBack() {
        Press("menuListBtn");
        Press("menuListExitBtn");
        Press("twoBtnYesComp");
    }

    // Once a second whatever `find` answers, and before it what stands in the way: a message, or the title after a lost
    // connection.
    template <class Find, class Goal>
    void PressWhatUntil(Find find, Goal isReached, const char* what = "pressing it") {
        double next = 0;
        const auto press = [&] {
            if (isReached()) return true;
            if (platform::Clock::Time() < next) return false;
            next = platform::Clock::Time() + 1;
            for (const char* button : {"onBtnComp", "twoBtnYesComp", "ReLoginBtn", "screenTouchBtn"})
                if (ui::Node* found = Reach(button)) return ui::test::Press(*found), false;
            if (ui::Node* found = find()) ui::test::Press(*found);
            return false;
        };
        if (!practice.Until(press, kFrame)) throw ui::test::Missed(std::string(what) + " doesn't lead on");
    }
    template <class Goal>
    void PressUntil(const char* name, Goal isReached) {
        PressWhatUntil([=] { return Reach(name); }, isReached, name);
    }

    // Once for each answer and each way in which it can go wrong.
    template <class Walk>
    void ForEachFault(std::initializer_list<const char*> answers, Walk walk) {
        platform::Log::SetLevel(platform::LogLevel::Off);
        for (const char* answer : answers)
            for (Fault fault :
                 {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
                const bool isRequested = answer[0] == '/' || std::string_view(answer).starts_with("res_");
                if (fault == Fault::Fail && !isRequested) continue;
                SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
                auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
                faults.Misbehave(answer, fault);
                walk();
                EXPECT_TRUE(faults.AreOver());
                faults.Clear();
            }
        platform::Log::SetLevel(platform::LogLevel::Info);
    }

    // What the server keeps of the only character.
    Character& Mine() { return *practice.server->accounts.Find(kAccount)->characters.at(0); }

    static constexpr double kFrame = 0.05;
    static constexpr uint64_t kAccount = 1001;  // the first that signs in
    TestPractice practice;
    Walker walker;
};
