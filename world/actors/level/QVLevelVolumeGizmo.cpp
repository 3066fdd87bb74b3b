/*
 * Walks a fixed table of volume types and their colours each frame and draws the attributes which
 * the current level stores for them. It reads the level's data anew each time and keeps nothing of
 * it between frames. A type without data, or with drawGizmo off, is passed over.
 */
#include "world/actors/level/QVLevelVolumeGizmo.h"

#include "libs/common/QVGizmoUtility.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVLevel.h"

static void Draw(platform::Color color, const QVLevelVolumeShape& shape) {
    constexpr float kSpot = 0.2f;
    switch (shape.shapeType) {
        case QVLevelVolumeShape::ShapeType::Type_Point:
            return QVGizmoUtility::OnDrawSphere(color, shape.position, kSpot);
        case QVLevelVolumeShape::ShapeType::Type_Sphere:
            // The scale is a diameter: a scale.x of 4 gives a radius of 2, and y and z don't
            // count.
            return QVGizmoUtility::OnDrawWireSphere(color, shape.position, shape.scale.x / 2);
        default:
            return QVGizmoUtility::OnDrawWireCube(color, shape.position, shape.scale);
    }
}

void QVLevelVolumeGizmo::OnFrame() {
    using enum QVLevelVolumeType;
    static const std::pair<QVLevelVolumeType, platform::Color> kColors[] = {
        {Type_SectionArea, {90, 220, 110}},
        {Type_DistributionArea, {90, 160, 255}},
        {Type_SpawnSpot, {255, 210, 70}},
        {Type_TeleportSpot, {200, 110, 255}},
    };
    const QVLevel* level = QVGameAgent::currentLevel();
    if (!level) return;
    for (const auto& [type, color] : kColors) {
        const QVLevelVolumeData* data = level->levelVolumeAgent.GetVolumeData(type);
        if (!data || !data->drawGizmo) continue;
        int number = 0;
        for (const QVLevelVolumeAttribute& each : data->GetAttributes()) {
            Draw(color, each.volumeShape);
            const platform::Vector3 above{0, each.volumeShape.scale.y / 2 + 0.5f, 0};
            // Numbers begin again with each type and keep their last digit: the tenth volume shows
            // 0.png, the eleventh 1.png.
            QVGizmoUtility::OnDrawIcon(each.volumeShape.position + above, std::to_string(++number % 10) + ".png", true);
        }
    }
}
