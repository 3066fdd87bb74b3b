/*
 * Describes the skeleton of a figure as a table of joints, with an enum whose values serve as row
 * numbers and parent links.
 */
#pragma once
#include "platform/models/Rig.h"

namespace platform::figure {

// Left is -x. Only for this folder.
enum Joint {
    Hips,
    Spine,
    Head,
    ArmLeft,
    ForearmLeft,
    HandLeft,
    ArmRight,
    ForearmRight,
    HandRight,
    ThighLeft,
    ShinLeft,
    ThighRight,
    ShinRight,
    Cape,
    JointCount,
};

// Rows must keep the order of Joint, and each parent stands before its children. Positions count
// from the figure's origin, not from the parent: the forearm at 1.12 hangs below its arm at 1.385.
inline constexpr RigJoint kJoints[JointCount] = {
    {"Hips", -1, {0, 0.95f, 0}},
    {"Spine", Hips, {0, 1.04f, 0}},
    {"Head", Spine, {0, 1.48f, 0}},
    {"ArmLeft", Spine, {-0.17f, 1.385f, 0}},
    {"ForearmLeft", ArmLeft, {-0.215f, 1.12f, 0}},
    {"HandLeft", ForearmLeft, {-0.235f, 0.88f, 0}},
    {"ArmRight", Spine, {0.17f, 1.385f, 0}},
    {"ForearmRight", ArmRight, {0.215f, 1.12f, 0}},
    {"HandRight", ForearmRight, {0.235f, 0.88f, 0}},
    {"ThighLeft", Hips, {-0.095f, 0.9f, 0}},
    {"ShinLeft", ThighLeft, {-0.1f, 0.49f, 0}},
    {"ThighRight", Hips, {0.095f, 0.9f, 0}},
    {"ShinRight", ThighRight, {0.1f, 0.49f, 0}},
    {"Cape", Spine, {0, 1.43f, -0.1f}},
};

void AddClips(RigBuilder& rig);

}  // namespace platform::figure
