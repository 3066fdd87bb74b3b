#pragma once
#include <vector>

#include "platform/base/Ref.h"

namespace platform {
class MeshView;
class Object;
}  // namespace platform

// Lets the player see through what stands between them and the camera. Each time the camera looks:
//
//     helper.AllTransparentDisabled();
//     for (Object* wall : inTheWay) helper.MakeTransparent(wall);
//     helper.CheckTransparentEnabled();  // whoever isn't in the way any more looks as before
class TransparentShaderHelper {
public:
    TransparentShaderHelper();
    ~TransparentShaderHelper();

    void AllTransparentDisabled();
    void MakeTransparent(platform::Object* object);
    void CheckTransparentEnabled();
    void ClearAll();

private:
    struct TransparentObject;
    std::vector<TransparentObject> objects;  // few at a time
};
