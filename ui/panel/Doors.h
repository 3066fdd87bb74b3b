#pragma once
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <utility>

#include "platform/base/Ref.h"

class UIBasePanel;

// What a panel takes when it opens. It stands in the doors of its feature, so that others can open the panel without
// knowing it:
//
//     class UIMailPanel;
//     template <> struct OpenArgs<UIMailPanel> : Takes<uint32_t> {};  // tab
//
// A panel without such a line takes nothing. Arguments left out at the end are empty.
template <class... A>
struct Takes {
    using Values = std::tuple<A...>;
};
template <class T>
struct OpenArgs : Takes<> {};

namespace detail {

// "UIMailPanel", also for a class that is only declared.
template <class T>
constexpr std::string_view ClassName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    return text.substr(0, text.find_first_of(";]"));
}

template <class Values, class... A, std::size_t... I>
Values PackArguments(std::tuple<A...> given, std::index_sequence<I...>) {
    static_assert(sizeof...(A) <= std::tuple_size_v<Values>, "the panel takes fewer arguments");
    Values values{};
    ((std::get<I>(values) = std::get<I>(std::move(given))), ...);
    return values;
}

}  // namespace detail

// An open panel, or none. Its members can be reached where its header is included.
template <class T>
class PanelOf {
public:
    explicit PanelOf(UIBasePanel* panel) : panel(panel) {}
    explicit operator bool() const { return panel; }
    operator T*() const { return static_cast<T*>(panel); }
    operator platform::Ref<T>() const { return static_cast<T*>(panel); }
    T* operator->() const { return static_cast<T*>(panel); }
    UIBasePanel* Base() const { return panel; }

private:
    UIBasePanel* panel;
};
