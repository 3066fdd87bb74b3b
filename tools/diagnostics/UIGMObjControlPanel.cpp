/*
 * Lets a tester switch scene objects, change the drawing interval and texture limit, and free
 * memory from buttons. Six of the buttons go through SetFlag, which hands objects on to
 * SetObjectEnable and steps the two numbers up or down by one. The numbers live in a static wish,
 * so they outlast the panel, while the labels show the values in force. Releasing assets runs as a
 * routine, under a waiting guard.
 */
#include "tools/diagnostics/UIGMObjControlPanel.h"

#include <malloc.h>

#include "platform/display/DrawWish.h"
#include "platform/scene/Object.h"
#include "platform/text/Format.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/Indicator.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using platform::DrawWish;
using platform::Object;

static PanelFactory<UIGMObjControlPanel> factory;
static DrawWish drawing;  // stays when the panel closes

static void Toast(std::string_view text, eMsgPriority priority = eMsgPriority::LastIndex) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, text, priority);
}
static void ToastError(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Error, text); }

UIGMObjControlPanel::UIGMObjControlPanel() : UIBasePanel({.form = Form::Window}) {}

void UIGMObjControlPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    const auto flag = [this](ui::Button& button, bool on, eFlagType type) {
        button.OnClick(ui::Sound::Press, [this, on, type] { SetFlag(on, type); });
    };
    flag(objectOnBtn, true, eFlagType::Object);
    flag(objectOffBtn, false, eFlagType::Object);
    flag(intervalUpBtn, true, eFlagType::RenderFrameInterval);
    flag(intervalDownBtn, false, eFlagType::RenderFrameInterval);
    flag(limitUpBtn, true, eFlagType::MasterTextureLimit);
    flag(limitDownBtn, false, eFlagType::MasterTextureLimit);
    collectBtn.OnClick(ui::Sound::Press, [] {
        // Asks the C library to return free heap pages to the system; it releases nothing that is
        // still allocated.
        malloc_trim(0);
        Toast("Free memory was given back.");
    });
    unloadBtn.OnClick(ui::Sound::Press, [this] { Run(UnloadUnusedAssets(), "UnloadUnusedAssets"); });
    intervalValue.Set(std::to_string(DrawWish::Now().interval));
    limitValue.Set(std::to_string(DrawWish::Now().textureLimit));
}

void UIGMObjControlPanel::SetFlag(bool on, eFlagType type) {
    const int by = on ? 1 : -1;
    switch (type) {
        case eFlagType::Object:
            if (PathInput.IsEmpty()) return ToastError("Enter the whole path.");
            return SetObjectEnable(PathInput.Value(), on);
        case eFlagType::RenderFrameInterval:
            // Steps from the value in force rather than from this wish, and reads it back
            // afterwards, so the label shows what took effect.
            drawing.interval = DrawWish::Now().interval + by;
            intervalValue.Set(std::to_string(DrawWish::Now().interval));
            return Toast("Frames for one picture: " + intervalValue.Value());
        case eFlagType::MasterTextureLimit:
            drawing.textureLimit = DrawWish::Now().textureLimit + by;
            limitValue.Set(std::to_string(DrawWish::Now().textureLimit));
            return Toast("Textures are coarser by " + limitValue.Value());
    }
}

// The object at a path, from a name that is unique in the scene on. Only active ones are found by it.
static Object* FindByPath(std::string_view path) {
    // Without a slash the whole path is the first name. For "A/B", Find gets "A" and slash is 1;
    // the loop then takes "B" from position 2 and stops once at is 3, the length.
    const size_t slash = std::min(path.find('/'), path.size());
    Object* object = Object::Find(path.substr(0, slash));
    for (size_t at = slash; object && at < path.size();) {
        const size_t next = std::min(path.find('/', at + 1), path.size());
        const std::string_view name = path.substr(at + 1, next - at - 1);
        Object* found = nullptr;
        // Among children of the same name the first one wins. If none matches, object becomes null
        // and the loop ends.
        for (Object* child : object->Children())
            if (!found && child->Name() == name) found = child;
        object = found;
        at = next;
    }
    return object;
}

void UIGMObjControlPanel::SetObjectEnable(std::string_view path, bool on) {
    Object* object = FindByPath(path);
    if (!object) return ToastError("There is no object of that path.");
    object->SetActive(on);
    // A bare name is found only while its object is active, so switching it on changes nothing and
    // brings no message.
    if (path.find('/') != path.npos)
        Toast(platform::Format("The object is {0}.", on ? "on" : "off"), eMsgPriority::Immediately);
    else if (!on)
        ToastError("The object is off, and is found no more.");
}

Routine UIGMObjControlPanel::UnloadUnusedAssets() {
    // Lives in the coroutine, so it stays through the wait for the next frame and goes when the
    // routine ends.
    const UIMgr::Waiting whileItRuns;
    co_await platform::NextFrame();
    if (auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle()) assets->ReleaseUnusedAssets();
    Toast("Assets that nothing uses were unloaded.");
}
