/*
 * Finds where a line starts, and which line lies at a place, in steps that grow with the logarithm
 * of the count. Reset gives count and guess and must come before Set. The Fenwick tree holds only
 * differences from the guess and is built at the first length that differs.
 */
#include "platform/ui/Extents.h"

#include <algorithm>

namespace ui {

void Extents::Reset(int lines, float each) {
    count = lines;
    guess = each;
    known.clear();
    tree.clear();
}

bool Extents::Set(int line, float length) {
    float change = length - Length(line);
    if (known.empty()) {
        if (change > -0.01f && change < 0.01f) return false;
        known.assign(size_t(count), -1.f);
        tree.assign(size_t(count) + 1, 0.0);
    }
    known[size_t(line)] = length;
    if (change > -0.01f && change < 0.01f) return false;
    for (int at = line + 1; at <= count; at += at & -at) tree[size_t(at)] += change;
    return true;
}

double Extents::Start(int line) const {
    double sum = double(line) * guess;
    if (!tree.empty())
        for (int at = line; at > 0; at -= at & -at) sum += tree[size_t(at)];
    return sum;
}

int Extents::At(double place) const {
    if (count <= 0 || guess <= 0 || place <= 0) return 0;
    int line = 0;
    if (tree.empty()) {
        line = int(std::min(place / guess, double(count)));
    } else {
        int step = 1;
        while (step * 2 <= count) step *= 2;
        for (; step; step /= 2) {
            if (line + step > count) continue;
            double length = double(step) * guess + tree[size_t(line + step)];
            if (length > place) continue;
            line += step;
            place -= length;
        }
    }
    return std::min(line, count - 1);
}

}  // namespace ui
