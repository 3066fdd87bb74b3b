#pragma once
#include "ui/kit/Kinds.h"

namespace ui {

// A creature's star grade: up to five stars, of another colour for each tier.
class Stars : public Node {
public:
    Stars(Node* parent, const char* name) : Node(parent, name, kStars) {}
    Stars(Node& parent, const char* name) : Stars(&parent, name) {}

    void Set(uint32_t starGrade);
    uint32_t StarGrade() const { return starGrade; }

private:
    uint32_t starGrade = 0;
};

}  // namespace ui
