#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

struct IBaseEvent {
    virtual ~IBaseEvent() = default;
    int32_t eventID = 0;
};

struct IEventHandler {
    virtual ~IEventHandler() = default;
    virtual void OnEvent(IBaseEvent& evt) = 0;
    bool IsEnabled = false;
};

// Handlers that receive event objects; only their own flags decide.
class EventChannel {
public:
    explicit EventChannel(int32_t id = 0, std::string channelName = "EventChannel")
        : ID(id), Name(std::move(channelName)) {}

    int32_t HandlerCount() const { return int32_t(handlerList.size()); }
    bool Contains(const IEventHandler* handler) const;
    IEventHandler* AddHandler(IEventHandler* handler);  // and enables it
    void RemoveHandler(const IEventHandler* handler);
    void Reset();
    void Send(IEventHandler* to, IBaseEvent& evt) const;
    // To those that stand here when it begins and still do when their turn comes.
    void Broadcast(IBaseEvent& evt) const;

    bool IsEnabled = true;
    const int32_t ID;
    const std::string Name;

private:
    std::vector<IEventHandler*> handlerList;
};

struct Observer {
    virtual ~Observer() = default;
    virtual void UpdateObserver() = 0;
};

// Observers by key, told in the order in which they came.
template <class Tkey>
class Publisher {
public:
    bool AddObserver(Tkey key, Observer* observer) {
        if (Find(key) != DicObservers.end()) return false;
        DicObservers.emplace_back(std::move(key), observer);
        return true;
    }
    bool DeleteObserver(const Tkey& key) { return Erase(Find(key)); }
    bool DeleteObserver(const Observer* observer) {
        return Erase(std::ranges::find(DicObservers, observer, [](const auto& entry) { return entry.second; }));
    }
    // Observers may come and go while they are told.
    void NotifyObserver() {
        auto present = DicObservers;
        for (auto& [key, observer] : present)
            if (auto found = Find(key); found != DicObservers.end() && found->second == observer)
                observer->UpdateObserver();
    }

private:
    using Entries = std::vector<std::pair<Tkey, Observer*>>;
    auto Find(const Tkey& key) { return std::ranges::find(DicObservers, key, &Entries::value_type::first); }
    bool Erase(typename Entries::iterator at) {
        if (at == DicObservers.end()) return false;
        DicObservers.erase(at);
        return true;
    }
    Entries DicObservers;
};
