#pragma once
#include <string>

#include "platform/base/Port.h"
#include "platform/ui/Node.h"
#include "platform/ui/TextLayout.h"

namespace ui {

// The text behind a text key, in the player's language. Until it is bound, the key itself shows.
inline platform::Port<std::string(std::string_view key)> TextOfKey{"TextOfKey"};
// A language change: every text with a key is asked for again when it next shows.
void RefreshTextKeys();

// Text with the tags <color=#rrggbb> <size=n> <b> <i> <sub> <sup>, nested as one likes; an unknown tag shows as it is.
class Text : public Node {
public:
    Text(Node* parent, const char* name, const char* textKey = nullptr) : Text(parent, name, Kind::Text, textKey) {}
    Text(Node& parent, const char* name, const char* textKey = nullptr) : Text(&parent, name, textKey) {}

    void Set(std::string_view text);
    void SetPlain(std::string_view text);  // what players wrote: no tag works in it
    void SetKey(const char* textKey);
    const char* Key() const { return key; }
    const std::string& Value() const;
    bool IsEmpty() const { return Value().empty(); }

    void SetColor(Color to);
    void SetFontSize(float to);
    void SetWrap(bool on);
    void SetAlign(Along along, Down down = Down::Middle);
    void ResetStyle();
    const TextStyle& Style() const;

    float PreferredWidth() const { return Preferred().x; }
    bool IsCut() const { return Laid().cut; }  // something had to be left out

protected:
    Text(Node* parent, const char* name, Kind kind, const char* textKey);
    Vector2 Measure(float maxWidth) const override;
    void Paint(platform::Canvas& canvas) const override;
    void PaintText(platform::Canvas& canvas, float alpha = 1) const;
    void StateChanged();             // the theme may draw it differently now
    const TextLayout& Laid() const;  // in the room that it has
    Rect TextBounds() const;         // what stands there, in its own Rect
    void Show(std::string_view text, bool plain);

private:
    enum Own : uint8_t { kColor = 1, kFontSize = 2, kFace = 4, kWrap = 8, kAlign = 16 };
    void StyleChanged(Own part);
    Rect Room() const;

    const char* key;
    mutable std::string text;
    mutable uint32_t keyRound = 0, styleRound = 0;
    bool plain = false;
    uint8_t own = 0;  // which parts of the style the theme doesn't decide
    mutable bool laidKnown = false;
    mutable const char* styledLook = nullptr;  // the look that the style was made for
    mutable TextStyle style;
    mutable Padding padding;
    mutable Vector2 laidRoom;
    mutable TextLayout laid;
};

}  // namespace ui
