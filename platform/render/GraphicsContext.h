#pragma once
#include <memory>

namespace platform {

// Where OpenGL draws. Current on the main thread from its creation to its end.
class GraphicsContext {
public:
    virtual ~GraphicsContext() = default;
    virtual bool IsGles() const = 0;
    virtual bool HasScreen() const = 0;
    virtual void Present() {}

    // Needs neither display nor window. None where the machine can't do that.
    static std::unique_ptr<GraphicsContext> Offscreen(bool gles = false);
};

}  // namespace platform
