#pragma once
#include "core/Immortal.h"
#include "platform/render/Frame.h"

// In the testers' quality mode each unit that comes carries a cube.
class QaMarks : public Immortal<QaMarks> {
public:
    static void SetMode(bool on);

private:
    void Listen() override;

    bool qaMode = false;
    platform::MeshId cube = 0;
};
