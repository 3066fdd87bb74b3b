#pragma once
#include "platform/ui/Node.h"

namespace ui {

// A picture, a colour, or what a camera or a film draws.
class Picture : public Node {
public:
    enum class Filled : uint8_t { No, FromLeft, FromRight, FromBottom, FromTop, Clockwise };

    Picture(Node* parent, const char* name) : Node(parent, name, Kind::Picture) {}
    Picture(Node& parent, const char* name) : Picture(&parent, name) {}

    // By name: the theme finds it, or paints what stands for it. Empty shows the colour alone.
    void SetSprite(std::string_view name);
    const char* Sprite() const { return sprite; }
    // A texture of the renderer, such as a camera's target; 0 for none. The part in 0 to 1 of its size.
    void SetTexture(uint32_t texture, const Rect& part = {0, 0, 1, 1});
    uint32_t Texture() const { return texture; }

    void SetColor(Color to);
    Color GetColor() const { return color; }
    void SetSlices(const Padding& edges);  // the edges keep their size, the middle stretches
    const Padding& Slices() const { return slices; }
    void SetFilled(Filled how, float amount);
    void SetAmount(float amount) { SetFilled(filled, amount); }
    Filled HowFilled() const { return filled; }
    float Amount() const { return amount; }
    void SetKeepsShape(bool to);  // as large as fits without stretching
    bool KeepsShape() const { return keepsShape; }
    // 1 leaves each as it is.
    void SetTone(float brightness, float contrast);
    float Brightness() const { return brightness; }
    float Contrast() const { return contrast; }
    void SetMaterial(uint8_t to);  // of the renderer's 2D materials
    uint8_t Material() const { return material; }

private:
    const char* sprite = "";
    uint32_t texture = 0;
    Rect part{0, 0, 1, 1};
    Color color;
    Padding slices;
    float amount = 1, brightness = 1, contrast = 1;
    Filled filled = Filled::No;
    uint8_t material = 0;
    bool keepsShape = false;

public:
    const Rect& Part() const { return part; }
};

}  // namespace ui
