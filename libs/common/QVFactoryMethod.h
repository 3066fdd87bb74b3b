#pragma once
#include <map>
#include <string>
#include <string_view>

#include "platform/base/TypeName.h"

template <class Signature>
class QVFactoryMethod;

// Makes things whose class somebody names, be it in a file, with its namespaces if it has any. Classes register
// themselves in their .cpp file:
//
//     using Shapes = QVFactoryMethod<std::unique_ptr<Shape>(float size)>;
//     static const bool known = Shapes::RegisterClasses<Ball>([](float size) -> std::unique_ptr<Shape> { ... });
//     Shapes::CreateClass("Ball", 3);
template <class Made, class... A>
class QVFactoryMethod<Made(A...)> {
public:
    using Constructor = Made (*)(A...);

    // False for one that is known: it keeps its first constructor.
    template <class T>
    static bool RegisterClasses(Constructor factoryConstructor) {
        return Constructors().emplace(platform::TypeName<T>(), factoryConstructor).second;
    }
    // Nothing for a class that nobody registered.
    static Made CreateClass(std::string_view name, A... parameters) {
        const auto found = Constructors().find(name);
        return found == Constructors().end() ? Made{} : found->second(std::forward<A>(parameters)...);
    }
    template <class T>
    static Made CreateClass(A... parameters) {
        return CreateClass(platform::TypeName<T>(), std::forward<A>(parameters)...);
    }

private:
    static auto& Constructors() {
        static std::map<std::string, Constructor, std::less<>> constructors;
        return constructors;
    }
};
