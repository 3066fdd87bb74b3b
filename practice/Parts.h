#pragma once
#include <map>
#include <memory>
#include <typeindex>

// What features keep with a server or a player while it lives, besides what is remembered: one of each type, made when
// it is first asked for.
//
//     struct Herd { std::vector<Wolf> wolves; };
//     server.parts.Get<Herd>().wolves.push_back({});
class Parts {
public:
    template <class T>
    T& Get() {
        std::shared_ptr<void>& part = parts[typeid(T)];
        if (!part) part = std::make_shared<T>();
        return *static_cast<T*>(part.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> parts;
};
