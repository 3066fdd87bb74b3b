#pragma once
#include <exception>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/scene/Object.h"
#include "platform/text/Format.h"
#include "platform/text/Number.h"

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

    // A number or a text as another one. Throws std::bad_cast for a text that isn't one, and for a number that doesn't
    // fit.
    template <class T, class Source>
    static T ConvertClass(const Source& source) {
        constexpr bool isText = std::is_convertible_v<const Source&, std::string_view>;
        if constexpr (std::is_constructible_v<T, std::string_view>) {
            if constexpr (isText)
                return T(std::string_view(source));
            else
                return T(platform::ToText(source));
        } else if constexpr (isText) {
            const auto number = platform::ReadNumber<T>(std::string_view(source));
            return number ? *number : throw std::bad_cast();
        } else {
            if constexpr (std::is_integral_v<T> && std::is_integral_v<Source>)
                if (!std::in_range<T>(source)) throw std::bad_cast();
            return T(source);
        }
    }
    // Null when it can't be made.
    template <class T, class... A>
    static std::unique_ptr<T> CreateInstance(A&&... parameters) {
        try {
            return std::make_unique<T>(std::forward<A>(parameters)...);
        } catch (const std::exception&) {
            return nullptr;
        }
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
