#pragma once
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"

// Texts and signs that change their look by the number of a preset: 0 is the usual one, 1 warns of something missing or
// off, 2 is good, 3 is dim. An item's grade has a colour of its own.
class FontColor : public ui::Text {
public:
    using Text::Text;
    void OnColorChanger(int preset);
    void OnColorChanger(bool isOn) { OnColorChanger(isOn ? 0 : 1); }
    void OnColorChangerByGrade(int grade);
    void SetText(std::string_view text) { Set(text); }
    static std::string Coloured(std::string_view text, int preset);  // for a part of a text
};

// A text with two colours of its own: TextLabelAddon state{this, "state", ui::colour::kGood, ui::colour::kMute};
class TextLabelAddon : public ui::Text {
public:
    enum class ColorNum : uint8_t { None, Color1, Color2, End };

    TextLabelAddon(Node* parent, const char* name, ui::Color changeColor1, ui::Color changeColor2)
        : Text(parent, name), changeColor1(changeColor1), changeColor2(changeColor2) {
        OnColorChanger(ColorNum::Color1);
    }
    TextLabelAddon(Node& parent, const char* name, ui::Color changeColor1, ui::Color changeColor2)
        : TextLabelAddon(&parent, name, changeColor1, changeColor2) {}
    void OnColorChanger(ColorNum to) {
        if (to == ColorNum::Color1 || to == ColorNum::Color2)
            SetColor(to == ColorNum::Color1 ? changeColor1 : changeColor2);
    }
    void ColorChangerToggle(bool isFirst) { OnColorChanger(isFirst ? ColorNum::Color1 : ColorNum::Color2); }

private:
    ui::Color changeColor1, changeColor2;
};

class ImageColor : public ui::Icon {
public:
    using Icon::Icon;
    void OnColorChanger(int preset);
    void OnColorChanger(bool isOn) { OnColorChanger(isOn ? 0 : 1); }
    void OnColorChangerByGrade(int grade) { SetGrade(grade); }
    void ChangeImageSprite(std::string_view sprite) { SetSprite(sprite); }
};
