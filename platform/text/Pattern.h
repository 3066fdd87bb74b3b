#pragma once
#include <memory>
#include <string>

namespace platform {

// A regular expression. One that is wrong matches nothing; one that takes longer than its time limit gives up, which is
// logged. Patterns come from game data, texts from other players, so neither may hang the client.
class Pattern {
public:
    enum Options { None = 0, IgnoreCase = 1, DotMatchesNewLine = 2 };

    explicit Pattern(std::string_view expression, int options = None);
    ~Pattern();
    Pattern(Pattern&&) noexcept;
    Pattern& operator=(Pattern&&) noexcept;

    bool IsValid() const { return compiled != nullptr; }
    bool Matches(std::string_view wholeText) const;
    bool FoundIn(std::string_view text) const;
    // In the replacement, $1 stands for the first group. The text comes back unchanged when nothing matches.
    std::string Replace(std::string_view text, std::string_view with) const;

private:
    struct Compiled;
    std::unique_ptr<Compiled> compiled;
};

}  // namespace platform
