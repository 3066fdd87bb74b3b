#pragma once
#include <vector>

namespace ui {

// The lengths of a list's lines: one guess for all, and the true ones of those that were seen. Places are found without
// walking the list, and lines of one length cost nothing.
class Extents {
public:
    void Reset(int lines, float each);
    int Count() const { return count; }
    float Guess() const { return guess; }
    float Length(int line) const { return known.empty() || known[line] < 0 ? guess : known[line]; }
    bool Set(int line, float length);  // answers whether it changed
    double Start(int line) const;      // of all before it
    double Total() const { return Start(count); }
    int At(double place) const;  // the line that lies there

private:
    std::vector<float> known;  // below 0: not seen
    std::vector<double> tree;  // sums of the differences from the guess, by the lowest bit of their end
    int count = 0;
    float guess = 0;
};

}  // namespace ui
