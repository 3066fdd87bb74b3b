#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/scene/Object.h"

// What the libraries ask of lists and scenes.
struct QVCommon {
    // Nothing unless all of them are there.
    template <class T>
    static std::optional<std::span<const T>> GetValuesFromList(const std::vector<T>& objects, int begin, int count) {
        if (begin < 0 || count < 0 || size_t(begin) + size_t(count) > objects.size()) return std::nullopt;
        return std::span(objects).subspan(size_t(begin), size_t(count));
    }
    template <class T>
    static const T* GetValueFromList(const std::vector<T>& objects, int index) {
        const auto found = GetValuesFromList(objects, index, 1);
        return found ? found->data() : nullptr;
    }

    // The first active one of that name, from the root down.
    static platform::Object* FindNode(platform::Object* nodeRoot, std::string_view nodeName) {
        if (!nodeRoot || !nodeRoot->IsActive()) return nullptr;
        if (nodeRoot->Name() == nodeName) return nodeRoot;
        for (platform::Object* child : nodeRoot->Children())
            if (platform::Object* found = FindNode(child, nodeName)) return found;
        return nullptr;
    }
};
