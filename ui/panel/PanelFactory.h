#pragma once
#include "platform/scene/Object.h"
#include "ui/panel/Doors.h"
#include "ui/panel/UIBasePanel.h"

// Makes panels of one class and hands them what they are opened with. Each panel registers itself in its .cpp file:
//
//     static PanelFactory<UIMailPanel> factory;
class PanelFactoryBase {
public:
    static const PanelFactoryBase* Find(std::string_view panelClass);
    static const PanelFactoryBase* First() { return all; }
    const PanelFactoryBase* Next() const { return next; }

    const std::string_view panelClass;
    const std::type_info& arguments;
    UIBasePanel* (*const make)(platform::Object& on);
    // Runs its late initialisation. Without values all arguments are empty.
    platform::Routine (*const lateInit)(UIBasePanel& panel, const void* values);

protected:
    PanelFactoryBase(std::string_view panelClass, const std::type_info& arguments,
                     UIBasePanel* (*make)(platform::Object&), platform::Routine (*lateInit)(UIBasePanel&, const void*));

private:
    PanelFactoryBase* next;
    static inline PanelFactoryBase* all = nullptr;
};

template <class T>
class PanelFactory : public PanelFactoryBase {
public:
    PanelFactory() : PanelFactoryBase(detail::ClassName<T>(), typeid(Values), Make, LateInit) {}

private:
    using Values = typename OpenArgs<T>::Values;

    static UIBasePanel* Make(platform::Object& on) { return on.Add<T>(); }

    static platform::Routine LateInit(UIBasePanel& panel, const void* given) {
        // Nobody else needs them.
        Values values = given ? std::move(*static_cast<Values*>(const_cast<void*>(given))) : Values{};
        T& self = static_cast<T&>(panel);
        auto call = [&self](auto&&... arguments) { return self.LateInit(std::move(arguments)...); };
        if constexpr (std::is_void_v<decltype(std::apply(call, std::move(values)))>)
            std::apply(call, std::move(values));
        else
            co_await std::apply(call, std::move(values));
        co_return;
    }
};
