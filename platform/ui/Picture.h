#pragma once
#include "platform/ui/Node.h"

namespace platform {
enum class Material2D : uint8_t;
}

namespace ui {

// A picture, a colour, or what a camera or a film draws.
class Picture : public Node {
public:
    Picture(Node* parent, const char* name) : Picture(parent, name, Kind::Picture) {}
    Picture(Node& parent, const char* name) : Picture(&parent, name) {}

    // By name: the theme finds it, or paints what stands for it. Without a name, texture or look it is a plain colour.
    void SetSprite(std::string_view name);
    const char* Sprite() const { return sprite; }
    // Of the renderer, such as a camera's target; 0 for none. The part in 0 to 1 of its size.
    void SetTexture(uint32_t texture, const Rect& part = {0, 0, 1, 1});
    uint32_t Texture() const { return texture; }

    void SetColor(Color to);
    void SetTone(float brightness, float contrast);  // 1 leaves each as it is
    void SetMaterial(platform::Material2D to);

protected:
    Picture(Node* parent, const char* name, Kind kind) : Node(parent, name, kind) {}
    void Paint(platform::Canvas& canvas) const override;

private:
    const char* sprite = "";
    uint32_t texture = 0;
    Rect part{0, 0, 1, 1};
    Color color;
    float brightness = 1, contrast = 1;
    platform::Material2D material{};
};

}  // namespace ui
