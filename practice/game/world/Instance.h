#pragma once
#include "practice/PracticeServer.h"
#include "practice/game/world/Stage.h"

namespace practice {

// A stage of its own for a party, a guild or the sides of a battle, with a clock and an end:
//
//     struct Run : Instance {
//         Run(PracticeServer& server, uint32_t stage) : Instance(server, stage) { playSeconds = 300; }
//         void Describe(Player& to) override { to.Send(StateOf(phase)); }
//         bool IsDecided() override { return !stage->Find(boss); }
//         void Finish() override { for (Player* player : Players()) Reward(*player); }
//     };
//     Start(std::make_shared<Run>(server, 5001), {player.character->Cuid()});
//
// Its members' records keep the place where they came from: whoever leaves, or signs in when it is over, is there. As
// long as it lasts, they are led into it whenever they enter the world, so a cut line takes nobody out.
class Instance : public std::enable_shared_from_this<Instance> {
public:
    enum class Phase : int32_t { Wait = 2, Count, Play, Result, Over };  // as clients number them
    struct Member {
        uint64_t cuid = 0;
        int side = 0;  // of a battle, from 1 on; it begins where the stage's text has a spawn of that number
        platform::Vector3 place{};
        bool hasArrived = false;
    };

    Instance(PracticeServer& server, uint32_t stageTid);  // throws std::runtime_error as a stage does
    virtual ~Instance() = default;

    PracticeServer& server;
    const std::shared_ptr<Stage> stage;
    Phase phase = Phase::Wait;

    const std::vector<Member>& Members() const { return members; }
    const Member* Find(uint64_t cuid) const;
    std::vector<Player*> Players() const;  // its members in the world, also those whose clients still load the stage
    template <class Notice>
    void Tell(const Notice& notice) const {
        for (Player* player : Players()) player->Send(notice);
    }
    double SecondsLeft() const;  // of the phase; 0 when it has no end
    void GoOn(Phase to);
    void LeadBack();  // all that are in it, and ends it

    void Step();
    // With the machine, whose sleep counts for nobody in it.
    virtual void Wake(double slept);
    void Arrive(Player& player);  // its client has loaded the stage
    void Remove(uint64_t cuid);
    void BeginAnew(Player& player);  // where its side began, such as after a death
    void MoveTo(Player& player, platform::Vector3 place);

protected:
    double waitSeconds = 30, countSeconds = 3;
    double playSeconds = 0;     // 0: until it is decided
    double resultSeconds = 60;  // to look at what came of it
    bool isLostWithTheLine = false;

    virtual void Describe(Player& to) = 0;  // how it goes: at each new phase, and to whoever comes in the midst of one
    virtual bool IsDecided() { return false; }  // asked while it is played
    virtual void Finish() {}                    // it is decided, or its time is over
    virtual void OnLeave(uint64_t) {}

private:
    friend void Start(std::shared_ptr<Instance> instance, const std::vector<Member>& members);
    friend void Join(Instance& instance, Player& player);
    void Add(Player& player, Member member);
    std::vector<Member> members;
    double ends = 0, emptySince = 0;
};

// Takes the members there, out of wherever they are. Who isn't in the world stays out.
void Start(std::shared_ptr<Instance> instance, const std::vector<Instance::Member>& members);
void Join(Instance& instance, Player& player);  // in the midst of it
// The one that the player belongs to; null for none.
Instance* InstanceOf(const Player& player);
Instance* InstanceOf(PracticeServer& server, uint64_t cuid);  // also while its line is cut
// Out of it and back to where it came from. False when the player is in none.
bool GoBack(Player& player);

}  // namespace practice
