#pragma once
#include <span>
#include <unordered_map>

#include "client/reddot/ReddotTypes.h"
#include "core/Immortal.h"

// Knows where red dots stand: for each place that can carry them, the ids that deserve one. What deserves a dot, and
// which events may change it, is a rule, which stands with its feature. A place without one stays dark.
class ReddotMgr : public Immortal<ReddotMgr> {
public:
    using Ids = std::vector<uint64_t>;
    struct Values {
        Ids main, sub;
        double NextUpdateTime = 0;  // in how many seconds time alone may change it; 0: look again after a minute
    };
    struct Change {
        eEventType event;
        uint64_t value = 0, subValue = 0;
    };

    // Of what the player has or can do now: a function of model, tables and time. It is asked when somebody reads the
    // place, or late in the frame: once, however much has changed.
    //
    //     static ReddotMgr::Rule pray{eReddotContentsType::HallOfGodPray, {eEventType::ItemAdd},
    //                                 [] { return ReddotMgr::Values{Relics()}; }};
    //
    // Of what is new until it is looked at: hears each change, and adds to what is unseen.
    //
    //     static ReddotMgr::Rule friends{eReddotContentsType::Friend, {eEventType::FriendAdd},
    //                                    [](auto& change, auto& unseen) { unseen.main.push_back(change.value); }};
    class Rule {
    public:
        using State = Values (*)();
        using News = void (*)(const Change& change, Values& unseen);
        Rule(eReddotContentsType contents, std::vector<eEventType> events, State state)
            : Rule(contents, std::move(events), state, nullptr) {}
        Rule(eReddotContentsType contents, std::vector<eEventType> events, News news)
            : Rule(contents, std::move(events), nullptr, news) {}

    private:
        friend class ReddotMgr;
        Rule(eReddotContentsType contents, std::vector<eEventType> events, State state, News news);
        eReddotContentsType contents;
        std::vector<eEventType> events;
        State state;
        News news;
        Rule* next;
    };

    // The places with a rule between two numbers: each topic has a range of its own.
    static std::vector<eReddotContentsType> PlacesBetween(eReddotContentsType first, eReddotContentsType last);

    // At each arrival in a stage; the first one looks at everything.
    static void StartCachingData();

    static void CallEvent(const Change& change);                                // to all that follow it
    static void SendEvent(eReddotContentsType contents, const Change& change);  // to one, whatever it follows

    static const Ids& GetContenstUpdateValue(eReddotContentsType contents) { return Read(contents).main; }
    static const Ids& GetContenstUpdateValueSub(eReddotContentsType contents) { return Read(contents).sub; }

    // The player has looked at it, or it is gone.
    static void RemoveReddotContentsValue(eReddotContentsType contents, uint64_t value);
    static void RemoveReddotContentsValueSub(eReddotContentsType contents, uint64_t value);
    static void AllRemoveReddotContentsValue(eReddotContentsType contents);
    static void AllRemoveContentsValueByMainValue(eReddotContentsType contents);
    static void AllRemoveContentsValueBySubValue(eReddotContentsType contents);

    // In test mode: the last evaluations that took long.
    static void ShowTimeStrs();

    void Init() override;
    void OnLate() override;
    void OnDestroy() override;

protected:
    void Listen() override;

private:
    struct Place {
        eReddotContentsType contents;
        const Rule* rule = nullptr;
        Values values{};
        double due = 0;        // when time alone may have changed it
        bool isStale = false;  // its state has to be asked for again
        bool isChanged = false;
    };
    void Build();
    void CallTimeUpdateEvent();
    Place* Find(eReddotContentsType contents);
    static const Values& Read(eReddotContentsType contents);

    static void Hear(Place& place, const Change& change);
    static void Ask(Place& place);
    static void Take(Place& place, Values fresh);
    static void Remove(eReddotContentsType contents, Ids Values::*from, const uint64_t* value);

    std::vector<Place> places;
    std::unordered_map<eReddotContentsType, size_t> indices;
    std::vector<std::vector<size_t>> followers;  // the places that follow an event
};

namespace reddot {
// Takes what the bus tells to the manager; listening again never doubles it.
void Listen(ReddotMgr* mgr);
}  // namespace reddot
