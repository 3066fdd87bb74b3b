#pragma once
#include <string>

#include "platform/base/Port.h"
#include "platform/ui/Node.h"

namespace ui {

struct TextLayout;

// The text behind a text key, in the player's language. Until it is bound, the key itself shows.
inline platform::Port<std::string(std::string_view key)> TextOfKey{"ui::TextOfKey"};
// A language change: every text with a key is asked for again when it next shows.
void RefreshTextKeys();

enum class Along : uint8_t { Left, Centre, Right };
enum class Down : uint8_t { Top, Middle, Bottom };

// A theme gives one to each look; a text may change parts of it for itself.
struct TextStyle {
    uint8_t face = 0;  // of the theme's fonts
    float size = 16;
    Color color;
    Color shadow = Color::Clear();
    Along along = Along::Left;
    Down down = Down::Middle;
    bool wrap = false;
    float shrinkTo = 0;    // may shrink to this size before it is cut with an ellipsis
    float lineHeight = 0;  // as the font says when 0
    bool operator==(const TextStyle&) const = default;
};

// Text with the tags <color=#rrggbb> <size=n> <b> <i> <sub> <sup>, nested as one likes; an unknown tag shows as it is.
class Text : public Node {
public:
    Text(Node* parent, const char* name, const char* textKey = nullptr) : Text(parent, name, Kind::Text, textKey) {}
    Text(Node& parent, const char* name, const char* textKey = nullptr) : Text(&parent, name, textKey) {}
    ~Text() override;

    void Set(std::string_view text);
    void SetPlain(std::string_view text);  // what players wrote: no tag works in it
    void SetKey(const char* textKey);
    const char* Key() const { return key; }
    const std::string& Value() const;
    bool IsEmpty() const { return Value().empty(); }

    void SetColor(Color to);
    void SetFontSize(float to);
    void SetFace(int face);
    void SetWrap(bool on);
    void SetAlign(Along along, Down down = Down::Middle);
    void ResetStyle();
    const TextStyle& Style() const;

    float PreferredWidth() const { return Preferred().x; }
    float PreferredHeight() const { return Preferred(Size().x).y; }
    int LineCount() const;
    bool IsCut() const;  // something had to be left out

    // Where text stands within the node; a theme that paints a control may move it.
    void SetTextInset(const Padding& to);

protected:
    Text(Node* parent, const char* name, Kind kind, const char* textKey);
    Vector2 Measure(float maxWidth) const override;
    void Paint(Painter& painter) const override;
    void OnResized() override;
    void StateChanged();  // the theme may draw it differently now
    void PaintText(Painter& painter) const;
    const TextLayout& Laid() const;

    Padding inset;

private:
    struct Overrides;
    void TextChanged();

    const char* key;
    mutable std::string text;
    mutable uint32_t keyRound = 0;
    bool plain = false;
    mutable bool styleKnown = false;
    uint8_t overridden = 0;  // which parts of the style are the text's own
    mutable TextStyle style;
    mutable std::unique_ptr<TextLayout> laid;
};

}  // namespace ui
