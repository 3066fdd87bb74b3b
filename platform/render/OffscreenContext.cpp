/*
 * Gives the renderer a context without any window, through EGL's surfaceless platform. The first
 * use opens one display that the contexts share; the constructor then creates its context and
 * makes it current on the calling thread. Any step that fails leaves isOpen false, and the factory
 * turns that into a warning and null.
 */
#include <epoxy/egl.h>

#include "platform/base/Log.h"
#include "platform/render/GraphicsContext.h"

namespace platform {

namespace {

// Stays open to the program's end: drivers don't take being started again and again well.
EGLDisplay Display() {
    static const EGLDisplay display = []() -> EGLDisplay {
        if (!epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless")) return EGL_NO_DISPLAY;
        EGLDisplay made = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        return made && eglInitialize(made, nullptr, nullptr) ? made : EGL_NO_DISPLAY;
    }();
    return display;
}

class OffscreenContext final : public GraphicsContext {
public:
    explicit OffscreenContext(bool gles) : gles(gles) {
        if (!Display()) return;
        eglBindAPI(gles ? EGL_OPENGL_ES_API : EGL_OPENGL_API);
        const EGLint wanted[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, gles ? 0 : 3, EGL_NONE};
        // Goes without a config, as there is no surface whose format it would have to match.
        // Drawing therefore needs a framebuffer object of its own.
        context = eglCreateContext(Display(), EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wanted);
        isOpen = context && eglMakeCurrent(Display(), EGL_NO_SURFACE, EGL_NO_SURFACE, context);
    }
    ~OffscreenContext() override {
        if (!context) return;
        // Let go first: EGL puts off the destruction of a context for as long as it is current.
        eglMakeCurrent(Display(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(Display(), context);
    }

    bool IsOpen() const { return isOpen; }
    bool IsGles() const override { return gles; }
    bool HasScreen() const override { return false; }

private:
    bool gles, isOpen = false;
    EGLContext context = nullptr;
};

}  // namespace

std::unique_ptr<GraphicsContext> GraphicsContext::Offscreen(bool gles) {
    auto made = std::make_unique<OffscreenContext>(gles);
    if (made->IsOpen()) return made;
    Log::Warning("Renderer", "this machine can't draw without a display: nothing will be drawn");
    return nullptr;
}

}  // namespace platform
