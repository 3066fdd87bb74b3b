/*
 * The hands and eyes of the play tests: finds widgets by name on the live screen, waits until they
 * can be pressed and presses them, while the practice world runs on. Reach looks once; Await
 * repeats it each frame until the widget comes or nothing has happened for long, then throws with
 * the reason. Most other helpers are built on these two. Tests also get at the server's side,
 * through the account that PlayAs changes, and a hook reports every refused request that altered
 * the character.
 */
#include "practice/PlayTest.h"

#include <ctime>
#include <set>
#include <typeindex>

#include "client/model/character/CharInfo.h"
#include "client/receive/Traffic.h"
#include "client/requests/MClient.h"
#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/http/Http.h"
#include "platform/ui/List.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "startup/platform/KnownPlayers.h"
#include "ui/kit/InvenObject.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using ui::Node;

// Whatever a refusal leaves changed was taken, or given, for nothing.
static void ExpectSame(std::string_view request, const std::string& before, const std::string& now) {
    // Equal bytes settle it; only a difference is worth decoding into readable text.
    if (before == now) return;
    const auto dump = [](const std::string& bytes) {
        projectvosk_messages::ResCharacterLogin record;
        record.Decode(bytes);
        return record.Dump();
    };
    const std::string old = dump(before), changed = dump(now);
    // Starts up to 80 characters before the first difference: at 200 the excerpt runs from 120 to
    // 279, at 30 it starts at 0. Without the min the unsigned subtraction would wrap and substr
    // would throw.
    const size_t at = size_t(std::ranges::mismatch(old, changed).in1 - old.begin()),
                 from = at - std::min<size_t>(at, 80);
    ADD_FAILURE() << request << " was refused, and changed the character: \"" << old.substr(from, 160) << "\" became \""
                  << changed.substr(from, 160) << '"';
}
// The variable exists only for its initializer, which sets the hook before any test runs.
[[maybe_unused]] static const auto watch = GameServer::afterRefusal = ExpectSame;

static bool IsFree(const Node& node) { return ui::test::CoverOf(node).empty(); }

// The topmost one that fits.
static Node* Find(Node& node, const std::function<bool(Node&)>& fits) {
    // A node that is off hides all below it, so its children aren't searched either.
    if (!node.IsSwitchedOn()) return nullptr;
    const auto children = node.Children();
    // Later children lie above earlier ones, and children above their parent, hence backwards and
    // the node itself last.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Node* found = Find(**child, fits)) return found;
    return fits(node) ? &node : nullptr;
}

// The cache also keeps windows that are closed. The list is a copy, so erasing from it leaves the
// cache alone.
static std::vector<UIBasePanel*> OpenPanels() {
    std::vector<UIBasePanel*> open = UIMgr::GetChachedPanel();
    std::erase_if(open, [](UIBasePanel* panel) { return !panel->isActiveObj(); });
    return open;
}

// A member of that name, whether a layout has placed it or not.
static const Node* Member(const Node& view, std::string_view name) {
    // Follows what a view declares instead of its children on screen, and goes into the rows of
    // lists besides.
    if (view.Name() == name) return &view;
    for (const Node* each : view.Declared())
        if (const Node* found = Member(*each, name)) return found;
    if (const auto* list = dynamic_cast<const ui::ListBase*>(&view))
        for (const Node* row : list->Rows())
            if (const Node* found = Member(*row, name)) return found;
    return nullptr;
}

// Explains a failed Await, from the nearest reason to the farthest: on screen but covered or off,
// in an open window but not shown, or in none of them. A label such as "cell of 5" is no node's
// name and ends at the last.
static std::string WhyNot(std::string_view name) {
    if (const Node* node = Find(*ui::Screen::Main(), [=](Node& each) { return each.Name() == name; })) {
        const std::string cover = ui::test::CoverOf(*node);
        return cover.empty() ? ": it is off" : ": " + cover;
    }
    std::string open;
    for (const UIBasePanel* panel : OpenPanels()) {
        const std::string type = platform::TypeName(typeid(*panel));
        open += " " + type;
        const Node* member = Member(*panel, name);
        if (!member) continue;
        // Climbs from the member outwards, so the innermost part that is switched off gets the
        // blame.
        for (const Node* at = member; at; at = at->DeclaredIn())
            if (!at->IsSwitchedOn()) return ": " + type + " has switched off " + at->Name();
        return ": no layout places it in " + type;
    }
    return ": no window that is open has it. Open are" + open;
}

namespace {

// Whether anything still happens that could bring a widget: a request, a call, a window that wasn't open before. The
// world's own life and its news don't count. Ten minutes of the game have to pass, and work, which a busy machine only
// spreads over more time.
class Stillness {
public:
    Stillness() {
        // Only what the client sends counts, and of that not the Ping. The listener captures this,
        // so it is registered under life, which is a member of the same object.
        Traffic::listeners.Add({&life, [this](Traffic::Way way, Vud::MessageType type, const protocol::Message&) {
                                    if (way == Traffic::Way::Out &&
                                        int32_t(type) != projectvosk_messages::Ping::messageType)
                                        Break();
                                }});
    }
    // Both clocks start anew together, the game's and the processor's.
    void Break() {
        since = platform::Clock::Time();
        spent = std::clock();
    }
    // Has to be asked again and again, as requests over HTTP and new windows are noticed only
    // here. Both limits must be passed: after 700 seconds of the game with 2 seconds of work it is
    // still false.
    bool Lasts() {
        constexpr double kSeconds = 600;
        constexpr std::clock_t kWork = 5 * CLOCKS_PER_SEC;
        if (platform::Http::IsUnderWay()) Break();
        // A type of window counts only the first time. One that opens and closes forever therefore
        // can't keep a test waiting.
        for (const UIBasePanel* panel : OpenPanels())
            if (seen.insert(typeid(*panel)).second) Break();
        return platform::Clock::Time() - since > kSeconds && std::clock() - spent > kWork;
    }

private:
    platform::Entity life;
    std::set<std::type_index> seen;
    double since = platform::Clock::Time();
    std::clock_t spent = std::clock();
};

}  // namespace

Node* PlayTest::Reach(std::string_view name) { return Reach(name, *ui::Screen::Main()); }
Node* PlayTest::Reach(std::string_view name, Node& within) {
    // One that is covered or can't be pressed is passed over, and the search goes on to others of
    // the same name below it. What isn't a button only has to be uncovered.
    return Find(within, [=](Node& node) {
        if (node.Name() != name || !IsFree(node)) return false;
        auto* button = dynamic_cast<ui::Button*>(&node);
        return !button || button->IsInteractable();
    });
}

// The name serves the message alone; find decides what is waited for. The reference is good for
// pressing at once, as a later frame may remove the widget.
Node& PlayTest::Await(std::string_view name, const std::function<Node*()>& find) {
    Node* found = nullptr;
    Stillness stillness;
    practice.Until([&] { return (found = find()) || stillness.Lasts(); }, kFrame);
    if (!found) throw ui::test::Missed(std::string(name) + " can't be pressed" + WhyNot(name));
    return *found;
}
Node& PlayTest::Await(std::string_view name) {
    return Await(name, [=] { return Reach(name); });
}
void PlayTest::Press(std::string_view name) { ui::test::Press(Await(name)); }

int PlayTest::PressTwice(std::string_view name) { return PressTwice(Await(name)); }
// Returns how often the first kind of request was sent: 1 means that the second press did no harm,
// 0 that nothing was asked. Other kinds don't count, so A, B, A gives 2.
int PlayTest::PressTwice(Node& widget) {
    Wait();  // what was asked before has left
    int32_t asked = 0;
    int times = 0;
    platform::Entity hearer;
    Traffic::listeners.Add({&hearer, [&](Traffic::Way way, Vud::MessageType type, const protocol::Message&) {
                                if (way != Traffic::Way::Out ||
                                    int32_t(type) == projectvosk_messages::Ping::messageType)
                                    return;
                                if (!asked) asked = int32_t(type);
                                times += int32_t(type) == asked;
                            }});
    // The first press may destroy the widget, so the second goes through a reference that can
    // tell. It is left out when the widget has gone from the screen or is covered.
    const ui::NodeRef button(&widget);
    ui::test::Press(widget);
    if (Node* still = button.Get(); still && still->GetScreen() && IsFree(*still)) ui::test::Press(*still);
    Wait(MClient::kPatience + 1);  // by then a second one has left the queue, even without an answer to the first
    return times;
}
// The cast isn't checked, so the name has to belong to an input field.
void PlayTest::Type(std::string_view field, std::string_view text) {
    ui::test::Type(static_cast<ui::InputField&>(Await(field)), text);
}

// A tid of 0 looks for a closed cell instead of one that holds an item.
Node* PlayTest::CellOf(uint32_t tid) {
    return Find(*ui::Screen::Main(), [=](Node& node) {
        const auto* cell = dynamic_cast<InvenObject*>(&node);
        // Neither a window's own icon, nor what the HUD suggests to wear.
        return cell && node.Name() != std::string_view("itemIcon") && node.Name() != std::string_view("invenObj") &&
               (tid ? cell->Data() && cell->Data()->tid == tid : cell->Face().closed) && IsFree(node);
    });
}
void PlayTest::PressCell(uint32_t tid) {
    ui::test::Press(Await("cell of " + std::to_string(tid), [=] { return CellOf(tid); }));
}

// Lasts longer than asked while the busy sign is up, unless that sign offers its leaveBtn.
// Meanwhile() runs at every step.
void PlayTest::Wait(double seconds) {
    const double end = platform::Clock::Time() + seconds;
    const auto isOver = [=, this] {
        Meanwhile();
        if (platform::Clock::Time() <= end) return false;
        UIIndicatorPanel* sign = UIMgr::GetPanel<UIIndicatorPanel>();
        return !sign || !sign->isActiveObj() || Reach("leaveBtn", *sign);  // which is all that can be pressed for long
    };
    practice.Until(isOver, kFrame);
}

// Windows below the message frame are left out, as messages come and go.
static std::vector<std::string> FaultsOnScreen() {
    const Node* passing = UIMgr::GetUIMessageFrameParent();
    std::vector<std::string> all;
    for (const UIBasePanel* panel : UIMgr::GetChachedPanel())
        if (panel->isActiveObj() && panel->GetScreen() && !panel->IsBelow(passing))
            for (std::string& fault : ui::test::FaultsIn(*panel, panel->GetFrame().form))
                all.push_back(std::move(fault));
    return all;
}

// Looks twice and keeps what is found both times. Faults are compared as text, so one that reads
// differently the second time, say with another position, counts as passed.
void PlayTest::CheckWindows(std::string_view name) {
    std::vector<std::string> faults = FaultsOnScreen();
    if (faults.empty()) return;
    Wait();  // what only moves by is none
    const std::vector<std::string> later = FaultsOnScreen();
    std::erase_if(faults, [&](const std::string& fault) { return std::ranges::find(later, fault) == later.end(); });
    EXPECT_THAT(faults, testing::IsEmpty()) << name << ", on a screen " << ui::Screen::Main()->Size().y << " high";
}

// Checks a small and a larger window, and leaves the screen at 1280 by 720 for whatever the test
// does next.
void PlayTest::Look(std::string_view name) {
    Wait();
    for (auto [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
        ui::Screen::Main()->SetWindow(width, height);
        Wait(0.2);
        ui::test::SavePicture(*ui::Screen::Main(), name);
        CheckWindows(name);
    }
}

// Each press waits for its button, so the order is the way through the menu to the confirmation.
void PlayTest::GoBack() {
    for (const char* button : {"menuListBtn", "menuListExitBtn", "twoBtnYesComp"}) Press(button);
}

// Logs out and in again under another name. Returns who played before, so that a test can change
// back.
std::string PlayTest::PlayAs(std::string_view player) {
    UIMgr::PanelsAllClose();
    GoBack();
    Press("exitIcon");
    Press("LogoutBtn");
    ui::test::Type(static_cast<ui::InputField&>(Await("inputField")), player);
    // Copied before the login, which may put the new player at the front.
    std::string last = KnownPlayers().front().name;
    Press("okButton");
    if (!practice.WalkIntoTown()) throw ui::test::Missed(std::string(player) + " doesn't get into the town");
    // From here on Me() and Mine() mean the new player. The account is found through the character
    // that the client now plays.
    account = practice.server->game.FindPlayer(NetData::GetCharInfoCuid())->account->auid;
    return last;
}

// Throws instead of returning false, so callers needn't check. The account stays, so Mine() still
// means the same player.
void PlayTest::ComeBackAfter(double days) {
    practice.StartAgainAfter(days);
    if (!practice.GoToTown()) throw ui::test::Missed("the next evening nobody gets into the town");
}

// Gives on the server, then has the client take in a copy of the result as it would from an
// answer, so both agree without a request. Returns the gsn of the last slot changed, or 0 if there
// was none.
uint64_t PlayTest::Give(uint32_t tid, uint64_t count, uint32_t enchantGrade) {
    practice::ResultGetItem got;
    practice::GiveItem({*practice.server, Mine()}, tid, count, got, enchantGrade);
    for (const auto& item : got.recv_equip_array) item->PowerId = 1;  // the least, so that tests know it
    uint64_t gsn = 0;
    for (const InvenSlotData& item :
         RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got))))
        gsn = item.gsn;
    return gsn;
}

// For ways with unforeseen windows between: confirmations and the like are pressed before what
// find brings, one press a second at most. The goal is asked first each time, so nothing is
// pressed once it is reached.
void PlayTest::PressWhatUntil(const std::function<Node*()>& find, const std::function<bool()>& isReached,
                              std::string_view what) {
    double next = 0;
    std::string last = "nothing";
    const auto pressIt = [&last](Node& found) {
        // Noted before the press, which may take the node away.
        last = ui::test::PathOf(&found);
        ui::test::Press(found);
    };
    const auto press = [&] {
        if (isReached()) return true;
        if (platform::Clock::Time() < next) return false;
        next = platform::Clock::Time() + 1;
        ports::StartSleepModeTimeUpdate();  // somebody is there, though no mouse moves
        for (const char* button : {"onBtnComp", "twoBtnYesComp", "ReLoginBtn", "screenTouchBtn"})
            if (Node* found = Reach(button)) return pressIt(*found), false;
        if (Node* found = find()) pressIt(*found);
        return false;
    };
    if (!practice.Until(press, kFrame))
        throw ui::test::Missed(std::string(what) + " doesn't lead on; the last that was pressed is " + last);
}
void PlayTest::PressUntil(std::string_view name, const std::function<bool()>& isReached) {
    PressWhatUntil([=] { return Reach(name); }, isReached, name);
}

// Runs the walk once for each answer and fault, so it has to end where it can begin again. Names
// that start with a slash go to the login server, the rest to the game server.
void PlayTest::ForEachFault(std::initializer_list<const char*> answers, const std::function<void()>& walk) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    for (const char* answer : answers)
        for (Fault fault :
             {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
            const bool isRequested = answer[0] == '/' || std::string_view(answer).starts_with("res_");
            // Only an answer to a request can refuse: a name starting with a slash or res_ gets
            // seven walks, any other six.
            if (fault == Fault::Fail && !isRequested) continue;
            SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
            auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
            faults.Misbehave(answer, fault);
            walk();
            // The fault has to be over when the walk ends; clearing then keeps anything left from
            // the next one.
            EXPECT_TRUE(faults.AreOver());
            faults.Clear();
        }
    platform::Log::SetLevel(platform::LogLevel::Info);
}

// Without a player of this account in the game the first one there is taken; with nobody at all,
// at(0) throws.
Player& PlayTest::Me() {
    const auto players = practice.server->game.Players();
    const auto me = std::ranges::find_if(players, [this](Player* each) { return each->account->auid == account; });
    return me != players.end() ? **me : *players.at(0);
}
// The account's first character, read from the server's accounts and not from those in the game.
// Changes to it are changes on the server, which the client doesn't learn of by itself.
Character& PlayTest::Mine() { return *practice.server->accounts.Find(account)->characters.at(0); }
// Needs the main player to be in the world, which isn't so at every moment of a journey.
UnitBase& PlayTest::MyUnit() { return *CharacterMgr::m_MainPlayer; }
