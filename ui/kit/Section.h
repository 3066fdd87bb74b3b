#pragma once
#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"

namespace ui {

// A group with a heading and a frame: ui::Section sound{this, "sound", "SettingUI_0012"};
class Section : public Node {
public:
    Section(Node* parent, const char* name, const char* textKey) : Node(parent, name, kSection) {
        heading.SetKey(textKey);
    }
    Section(Node& parent, const char* name, const char* textKey) : Section(&parent, name, textKey) {}

    Text heading{nullptr, "heading"};
};

}  // namespace ui
