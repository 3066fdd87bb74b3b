/*
 * Writes the movements of the figure rig as functions that set a pose for a moment between 0 and 1
 * of a clip. AddClips names them and hands them to the RigBuilder. Walking and running share Step,
 * fighting clips start from Guard and add to it, and intros and weapon poses are tables of moments
 * that Present blends. Joint turns are in degrees, and shift moves the whole body.
 */
#include <algorithm>
#include <cmath>
#include <span>

#include "platform/models/FigureRig.h"

// How people move. Limbs hang down at rest, so a negative turn about x takes them forward.
namespace platform::figure {

namespace {

// A full circle in radians, as std::sin and std::cos expect.
constexpr float kTurn = 6.2831853f;

// A sine counted in whole turns. A shift of 0.25 makes it start at its peak, and 0.5 turns it
// upside down.
float Wave(float at, float shift = 0) { return std::sin((at + shift) * kTurn); }
// 0 to 1 between two moments, slow at both ends.
float Ease(float at, float from, float to) {
    // The clamp holds the result at 0 before `from` and at 1 after `to`, which lets several eases
    // be combined over one clip. `from` must lie below `to`, else this divides by zero or runs
    // backwards. Ease(0.08, 0, 0.32) has t = 0.25 and gives about 0.16.
    float t = Clamp01((at - from) / (to - from));
    return t * t * (3 - 2 * t);
}

// What tells one way of going from another. The first five are degrees, and bounce is a length.
// The tables in AddClips fill them by position, so the order counts.
struct Gait {
    float stride, knee, armSwing, elbow, lean, bounce;
};

// One cycle is two steps. The legs swing against each other, and each arm against the leg on its
// own side.
void Step(RigPose& pose, float at, const Gait& gait) {
    const float swing = Wave(at);
    // The extra 0.15 of the knee takes the thigh forward by the same angle that the shin below is
    // bent at the least, so the leg does not trail behind the body.
    pose[ThighLeft].x = -gait.stride * swing - gait.knee * 0.15f;
    pose[ThighRight].x = gait.stride * swing - gait.knee * 0.15f;
    // The knee folds while its thigh swings forward and never straightens beyond 0.15 of its bend.
    // When walking, that is between 5.1 and 34 degrees. The right shin is half a cycle later.
    pose[ShinLeft].x = gait.knee * std::max(0.15f, Wave(at, 0.25f));
    pose[ShinRight].x = gait.knee * std::max(0.15f, Wave(at, 0.75f));
    pose[ArmLeft] = {gait.armSwing * swing, 0, -6};
    pose[ArmRight] = {-gait.armSwing * swing, 0, 6};
    pose[ForearmLeft].x = -gait.elbow - gait.armSwing * 0.3f * swing;
    pose[ForearmRight].x = -gait.elbow + gait.armSwing * 0.3f * swing;
    pose[Spine] = {gait.lean, gait.stride * 0.25f * swing, 0};
    // Takes back most of the spine's lean and twist, so the face keeps looking ahead.
    pose[Head] = {-gait.lean * 0.7f, -gait.stride * 0.2f * swing, 0};
    // The cape flies higher the more the body leans: about 10.6 degrees when walking and 32.6 when
    // running, with a flutter of 4 for each step.
    pose[Cape].x = gait.lean * 2.2f + 4 + 4 * Wave(at * 2);
    // Taking the absolute value gives two rises in a cycle, one for each step. A run moves between
    // -0.042 and 0.028.
    pose.shift.y = gait.bounce * (std::fabs(swing) - 0.6f);
}

// Assigns its values outright, so it must be called before anything is added on top. Strike,
// Flinch, Cast and Battle_Idle all begin with it.
void Guard(RigPose& pose) {  // ready to fight
    pose[Spine] = {6, -18, 0};
    pose[Head] = {-4, 16, 0};
    pose[ArmRight] = {-38, -10, 14};
    pose[ForearmRight].x = -62;
    pose[ArmLeft] = {-46, 12, -10};
    pose[ForearmLeft].x = -70;
    pose[ThighLeft] = {-22, 0, -5};
    pose[ShinLeft].x = 26;
    pose[ThighRight] = {12, 0, 7};
    pose[ShinRight].x = 18;
    pose.shift.y = -0.05f;
}

// Draws back, strikes, returns.
void Strike(RigPose& pose, float at, Vector3 back, Vector3 through, float twist) {
    Guard(pose);
    // Drawn back by 0.32, struck by 0.5, held until 0.62, then back to the guard. The three parts
    // do not overlap, so at most one of them is moving at a time.
    const float draw = Ease(at, 0, 0.32f), hit = Ease(at, 0.34f, 0.5f), rest = Ease(at, 0.62f, 1);
    // The outer blends win as their share reaches 1, so the arm goes from guard to `back` to
    // `through` and home again. In Attack_01 its x runs from -38 to -165, to -35 and back to -38.
    auto between = [&](Vector3 guard) { return Lerp(Lerp(Lerp(guard, back, draw), through, hit), guard, rest); };
    pose[ArmRight] = between(pose[ArmRight]);
    // The -62 at both ends is Guard's own value for this joint. If Guard changes, this must too,
    // or the forearm jumps at the start of an attack.
    pose[ForearmRight].x = Lerp(Lerp(Lerp(-62, -85, draw), -12, hit), -62, rest);
    // Winds up one way and unwinds as far the other. A twist of 28 takes the spine from -18 to 10,
    // then to -46 and back.
    const float turned = Lerp(Lerp(Lerp(0, twist, draw), -twist, hit), 0, rest);
    pose[Spine].y += turned;
    pose[Spine].x += 14 * (hit - rest);
    // The head turns against the body by most of the twist, so the eyes stay on the target.
    pose[Head].y -= turned * 0.8f;
    // hit - rest is 1 just while the blow is held, so the step forward fades out with it.
    pose.shift.z = 0.14f * (hit - rest);
    pose[ThighLeft].x -= 14 * (hit - rest);
}

void Flinch(RigPose& pose, float at, Vector3 spine) {
    Guard(pose);
    // Full from 0.2 to 0.3 of the clip: the blow lands fast and the recovery is slow. At both ends
    // it is 0, which leaves the plain guard.
    const float hit = Ease(at, 0, 0.2f) - Ease(at, 0.3f, 1);
    pose[Spine] += spine * hit;
    pose[Head] += spine * (0.6f * hit);
    pose.shift.y -= 0.04f * hit;
}

void Fall(RigPose& pose, float at) {
    // The knees give way first, and the body starts to tip shortly before they are done, so the
    // two run into one another.
    const float kneel = Ease(at, 0, 0.35f), fall = Ease(at, 0.3f, 0.8f);
    pose[Hips].x = -84 * fall;
    // Follows a quarter circle: halfway through the fall the body has sunk by about 0.29 of the
    // way, not by half.
    const float sunk = 1 - std::cos(fall * kTurn / 4);  // as the legs tip over
    // The factor 1 - fall takes the kneeling depth away again as the body tips, so at the end the
    // drop is 0.8 and not 1.06.
    pose.shift = {0, -0.26f * kneel * (1 - fall) - 0.8f * sunk, -0.3f * fall};
    // Here and below, the second term undoes most of the kneeling, which leaves the legs nearly
    // stretched: this thigh ends at -8 and its shin at 12.
    pose[ThighLeft].x = -50 * kneel + 42 * fall;
    pose[ThighRight].x = -40 * kneel + 24 * fall;
    pose[ShinLeft].x = 90 * kneel - 78 * fall;
    pose[ShinRight].x = 80 * kneel - 40 * fall;
    pose[Spine].x = 20 * kneel - 24 * fall;
    pose[ArmLeft].z = -55 * fall;
    pose[ArmRight].z = 48 * fall;
    pose[Head] = {10 * kneel, 25 * fall, 0};
}

// ---- how they present themselves, with each weapon in two ways

// A moment of such a piece. Between two of them the limbs go their way slowly at both ends.
struct Moment {
    float at;  // share of the clip
    Vector3 spine, armRight, armLeft;
    // Written as positive bends; Present turns the sign, since a forearm bends forward with a
    // negative turn.
    float elbowRight, elbowLeft;
    float sunk = 0, turned = 0;  // knees bent; degrees around
};

// Needs at least two moments, in rising order of time, with no two at the same time, because their
// distance goes into Ease. Two neighbours with the same values make a pause.
void Present(RigPose& pose, float at, std::span<const Moment> moments) {
    // Finds the moment that ends the current stretch and stops at the last one. In kSwordSalute,
    // 0.5 lies past 0.22 and 0.48, so the blend runs from the third moment to the fourth and is
    // about 0.06 of the way.
    size_t next = 1;
    while (next + 1 < moments.size() && at > moments[next].at) ++next;
    const Moment &a = moments[next - 1], &b = moments[next];
    const float way = Ease(at, a.at, b.at), sunk = Lerp(a.sunk, b.sunk, way);
    pose[Hips].y = Lerp(a.turned, b.turned, way);
    pose[Spine] = Lerp(a.spine, b.spine, way);
    // Turns against the spine by 0.6 of it, so the tables need no values for the head.
    pose[Head] = pose[Spine] * -0.6f;
    pose[ArmRight] = Lerp(a.armRight, b.armRight, way);
    pose[ArmLeft] = Lerp(a.armLeft, b.armLeft, way);
    pose[ForearmRight].x = -Lerp(a.elbowRight, b.elbowRight, way);
    pose[ForearmLeft].x = -Lerp(a.elbowLeft, b.elbowLeft, way);
    // The legs depend on `sunk` alone: the left goes forward and the right back, with the knees
    // bending to match. The 3 degrees keep the feet apart when standing straight.
    pose[ThighLeft] = {-44 * sunk, 0, -6 * sunk - 3};
    pose[ThighRight] = {14 * sunk, 0, 8 * sunk + 3};
    pose[ShinLeft].x = 48 * sunk;
    pose[ShinRight].x = 34 * sunk;
    // While a stretch turns the body, the cape is lifted as well; a full turn of 360 adds 14.4
    // degrees.
    pose[Cape].x = 4 + 14 * sunk + std::fabs(b.turned - a.turned) * 0.04f;
    pose.shift.y = -0.13f * sunk;
}

constexpr Moment kRest{0, {}, {0, 0, 7}, {0, 0, -7}, 12, 12};
// The resting stance at another time, to close a table. After a full turn it must be given the
// same 360 or -360: the blend works on plain numbers, and an end at 0 would spin the figure back
// again.
constexpr Moment RestAt(float at, float turned = 0) {
    Moment rest = kRest;
    rest.at = at;
    rest.turned = turned;
    return rest;
}

// Salutes with the blade upright, then sweeps it down to the side.
constexpr Moment kSwordSalute[] = {kRest,
                                   {0.22f, {-2, 8, 0}, {-52, -22, 6}, {4, 0, -10}, 96, 20},
                                   {0.48f, {-2, 8, 0}, {-52, -22, 6}, {4, 0, -10}, 96, 20},
                                   {0.62f, {8, -20, 0}, {-24, 0, 62}, {-20, 0, -26}, 6, 50, 0.5f},
                                   {0.84f, {8, -20, 0}, {-24, 0, 62}, {-20, 0, -26}, 6, 50, 0.5f},
                                   RestAt(1)};
// Two cuts, and the point forward.
constexpr Moment kSwordCuts[] = {kRest,
                                 {0.14f, {-4, 30, 0}, {-150, 0, 24}, {-30, 0, -20}, 60, 60},
                                 {0.26f, {14, -26, 0}, {-40, 0, -24}, {20, 0, -30}, 8, 40, 0.6f},
                                 {0.4f, {4, 34, 0}, {-92, 30, 74}, {-30, 0, -20}, 40, 60, 0.3f},
                                 {0.52f, {10, -20, 0}, {-88, 0, -4}, {26, 0, -34}, 0, 30, 0.8f},
                                 {0.82f, {10, -20, 0}, {-88, 0, -4}, {26, 0, -34}, 0, 30, 0.8f},
                                 RestAt(1)};
// Lifts the great blade high and brings it down before the feet.
constexpr Moment kGreatLift[] = {kRest,
                                 {0.25f, {-12, 0, 0}, {-164, 0, -10}, {-164, 0, 10}, 24, 24},
                                 {0.45f, {-14, 0, 0}, {-168, 0, -10}, {-168, 0, 10}, 30, 30},
                                 {0.55f, {26, 0, 0}, {-52, 0, -16}, {-52, 0, 16}, 6, 6, 0.9f},
                                 {0.82f, {26, 0, 0}, {-52, 0, -16}, {-52, 0, 16}, 6, 6, 0.9f},
                                 RestAt(1)};
// Once around with it.
constexpr Moment kGreatTurn[] = {kRest,
                                 {0.2f, {6, 40, 0}, {-70, 30, 20}, {-80, -30, 16}, 20, 40, 0.4f},
                                 {0.6f, {8, -30, 0}, {-84, -20, 40}, {-80, -10, 30}, 4, 30, 0.6f, -360},
                                 {0.82f, {4, -26, 0}, {-96, -20, 30}, {-86, -10, 26}, 10, 30, 0.5f, -360},
                                 RestAt(1, -360)};
// Crosses the daggers, then throws them apart.
constexpr Moment kKnifeCross[] = {kRest,
                                  {0.2f, {16, 0, 0}, {-62, 0, -34}, {-62, 0, 34}, 70, 70, 0.9f},
                                  {0.46f, {18, 0, 0}, {-62, 0, -36}, {-62, 0, 36}, 74, 74, 1},
                                  {0.56f, {-4, 0, 0}, {-60, 0, 70}, {-60, 0, -70}, 10, 10, 0.4f},
                                  {0.82f, {-4, 0, 0}, {-56, 0, 68}, {-56, 0, -68}, 14, 14, 0.4f},
                                  RestAt(1)};
// A whirl, and a low stand behind it.
constexpr Moment kKnifeWhirl[] = {kRest,
                                  {0.14f, {10, -30, 0}, {-40, 0, 40}, {-70, 0, 20}, 40, 80, 0.6f},
                                  {0.5f, {4, 20, 0}, {-80, 0, 60}, {-80, 0, -60}, 8, 8, 0.2f, 360},
                                  {0.62f, {22, 16, 0}, {-96, 0, 10}, {30, 0, -30}, 30, 20, 1.1f, 360},
                                  {0.84f, {22, 16, 0}, {-96, 0, 10}, {30, 0, -30}, 30, 20, 1.1f, 360},
                                  RestAt(1, 360)};
// Raises the staff to the sky.
constexpr Moment kStaffRaise[] = {kRest,
                                  {0.25f, {8, 0, 0}, {-46, 0, -8}, {-46, 0, 20}, 60, 60, 0.4f},
                                  {0.42f, {-12, 0, 0}, {-158, 0, 10}, {-128, 0, -36}, 8, 14},
                                  {0.78f, {-14, 0, 0}, {-162, 0, 12}, {-134, 0, -38}, 8, 14},
                                  RestAt(1)};
// Draws a circle with it, and sends something off.
constexpr Moment kStaffSend[] = {kRest,
                                 {0.18f, {0, 26, 0}, {-60, 20, 60}, {-20, 0, -20}, 30, 50},
                                 {0.34f, {-8, 0, 0}, {-170, 0, 20}, {-40, 0, -30}, 20, 50},
                                 {0.5f, {4, -24, 0}, {-70, -20, -20}, {-60, 0, -20}, 60, 60, 0.3f},
                                 {0.6f, {12, 4, 0}, {-88, 0, 2}, {-92, 0, -8}, 4, 8, 0.7f},
                                 {0.84f, {12, 4, 0}, {-88, 0, 2}, {-92, 0, -8}, 4, 8, 0.7f},
                                 RestAt(1)};

// Raises the bow high, then bends over a hand on the chest.
constexpr Moment kBowRaise[] = {kRest,
                                {0.22f, {-8, 0, 0}, {4, 0, 24}, {-166, 0, -8}, 64, 6},
                                {0.42f, {-8, 0, 0}, {4, 0, 24}, {-168, 0, -8}, 66, 6},
                                {0.62f, {28, 0, 0}, {-34, 0, -18}, {24, 0, -46}, 112, 10, 0.3f},
                                {0.78f, {28, 0, 0}, {-34, 0, -18}, {24, 0, -46}, 112, 10, 0.3f},
                                RestAt(1)};

void AddIntros(RigBuilder& rig) {
    // Weapons may share a table: the hammers use those of the swords, and the orb that of the
    // staff. A change to such a table shows in each clip that uses it.
    const struct {
        const char* name;
        float seconds;
        std::span<const Moment> moments;
    } intros[] = {{"Sword_1hand_Intro_001", 2.8f, kSwordSalute},
                  {"Sword_1hand_Intro_002", 3, kSwordCuts},
                  {"Sword_2hand_Intro_001", 2.8f, kGreatLift},
                  {"Sword_2hand_Intro_002", 2.8f, kGreatTurn},
                  {"Intro_Knife_001", 2.6f, kKnifeCross},
                  {"Intro_Knife_002", 2.8f, kKnifeWhirl},
                  {"Intro_Staff_001", 2.8f, kStaffRaise},
                  {"Intro_Staff_002", 3, kStaffSend},
                  {"Bow_Intro_001", 2.8f, kBowRaise},
                  {"Hammer_1hand_Intro_001", 3, kSwordCuts},
                  {"Hammer_2hand_Intro_001", 2.8f, kGreatLift},
                  {"Orb_Intro_001", 2.8f, kStaffRaise}};
    // The function keeps its own copy of the span. The tables it points to live as long as the
    // program, so it does not depend on the local list.
    for (const auto& [name, seconds, moments] : intros)
        rig.AddClip(
            name, seconds, [moments = moments](float at, RigPose& pose) { Present(pose, at, moments); }, 24);
}

// How they stand with a weapon while somebody looks at them.
constexpr struct {
    const char* name;
    // Its time must be 0, since AddPoses uses it as the first moment and adds the later ones
    // itself.
    Moment stance;
} kPoses[] = {
    {"Sword_1hand_Pose_01", {0, {-2, 12, 0}, {2, 0, 16}, {12, 0, -26}, 116, 68}},  // on the shoulder
    {"Sword_1hand_Pose_02", {0, {2, -22, 0}, {-18, 35, 20}, {-30, 0, -14}, 24, 74, 0.3f}},
    {"Sword_2hand_Pose_01", {0, {-2, 10, 0}, {-4, 0, 14}, {12, 0, -26}, 118, 68}},
    {"Sword_2hand_Pose_02", {0, {4, -12, 0}, {-44, 0, -16}, {-44, 0, 16}, 34, 34, 0.4f}},
    {"Hammer_1hand_Pose", {0, {-2, 12, 0}, {2, 0, 16}, {12, 0, -26}, 112, 68}},
    {"Hammer_2hand_Pose", {0, {-2, 10, 0}, {-4, 0, 14}, {12, 0, -26}, 116, 68}},
    {"Bow_Pose", {0, {0, 24, 0}, {10, 0, 22}, {-38, 0, -12}, 62, 24, 0.2f}},
    {"Knife_Pose", {0, {4, -14, 0}, {-28, 0, 26}, {-34, 0, -20}, 62, 58, 0.3f}},
    {"Staff_Pose", {0, {0, -8, 0}, {-24, 0, 20}, {10, 0, -24}, 8, 64}},
    {"Orb_Pose", {0, {-2, 14, 0}, {-16, 0, 14}, {8, 0, -22}, 78, 60}},
};

// Makes each stance breathe: halfway through, the spine and the right elbow are 2 degrees further,
// and at the end they are back, so the clip can repeat without a jump. Staff_Pose bends its elbow
// from 8 to 10 and back to 8.
void AddPoses(RigBuilder& rig) {
    for (const auto& [name, stance] : kPoses) {
        Moment breath = stance, end = stance;
        breath.at = 0.5f;
        breath.spine.x += 2;
        breath.elbowRight += 2;
        end.at = 1;
        const Moment moments[] = {stance, breath, end};
        // The moments are borrowed from this turn of the loop, so the function must not be called
        // after it.
        rig.AddClip(
            name, 4, [&](float at, RigPose& pose) { Present(pose, at, moments); }, 8);
    }
}

}  // namespace

void AddClips(RigBuilder& rig) {
    // The charge takes nearly the stride of the run, but its arms swing 16 instead of 42 and stay
    // more bent, which keeps the weapon in front of the body.
    constexpr Gait kWalk{24, 34, 20, 14, 3, 0.03f}, kRun{46, 78, 42, 70, 13, 0.07f}, kCharge{44, 74, 16, 78, 17, 0.06f};
    rig.AddClip("Idle", 3.2f, [](float at, RigPose& pose) {
        pose[Spine].x = 1.5f * Wave(at);
        // The shifts let head and arms lag behind or run ahead of the breathing spine, so the body
        // does not move as one block.
        pose[Head] = {-1.5f * Wave(at, 0.1f), 5 * Wave(at, 0.3f), 0};
        pose[ArmLeft] = {2 * Wave(at, 0.2f), 0, -7 - Wave(at)};
        pose[ArmRight] = {2 * Wave(at, 0.4f), 0, 7 + Wave(at)};
        pose[ForearmLeft].x = pose[ForearmRight].x = -12;
        pose[ThighLeft].z = -3;
        pose[ThighRight].z = 3;
        pose[Cape].x = 3 + 2 * Wave(at);
        pose.shift.y = 0.004f * Wave(at);
    });
    rig.AddClip("Battle_Idle", 1.6f, [](float at, RigPose& pose) {
        Guard(pose);
        // Adds to the guard instead of replacing it, so changes in Guard carry over to this clip.
        pose[Spine].x += 2 * Wave(at);
        pose[ForearmRight].x += 4 * Wave(at, 0.2f);
        pose.shift.y += 0.012f * Wave(at);
    });
    rig.AddClip("Walk", 1.05f, [&](float at, RigPose& pose) { Step(pose, at, kWalk); });
    rig.AddClip("Run", 0.68f, [&](float at, RigPose& pose) { Step(pose, at, kRun); });
    rig.AddClip("Battle_Run", 0.64f, [&](float at, RigPose& pose) { Step(pose, at, kCharge); });
    rig.AddClip(
        "Attack_01", 0.8f,
        [](float at, RigPose& pose) {
            // From above downwards: the arm goes up to -165 and comes down to -35.
            Strike(pose, at, {-165, 0, 20}, {-35, 0, -15}, 28);
        },
        24);
    rig.AddClip(
        "Attack_02", 0.8f,
        [](float at, RigPose& pose) {
            // A cut across: mainly the turns about y and z change sides, with the widest twist of
            // the three.
            Strike(pose, at, {-80, 40, 70}, {-75, -35, -30}, 45);
        },
        24);
    rig.AddClip(
        "Attack_03", 0.9f,
        [](float at, RigPose& pose) {
            // A thrust: the arm is pulled behind the body at 20 and then shot forward to -95.
            Strike(pose, at, {20, 0, 12}, {-95, 0, -8}, 38);
        },
        24);
    rig.AddClip("Cast", 1.2f, [](float at, RigPose& pose) {
        // Rises until 0.35, holds the arms up to 0.75 and is 0 again at the end, so the clip
        // starts and ends near the guard.
        const float up = Ease(at, 0, 0.35f) - Ease(at, 0.75f, 1);
        Guard(pose);
        pose[ArmRight] = Lerp(pose[ArmRight], {-150, 0, 16}, up);
        pose[ArmLeft] = Lerp(pose[ArmLeft], {-120, 0, -34}, up);
        // One value serves both forearms, so they start at -66, midway between Guard's -62 and
        // -70.
        pose[ForearmLeft].x = pose[ForearmRight].x = Lerp(-66, -14, up);
        pose[Spine].x -= 12 * up;
        pose.shift.y += 0.05f * up;
    });
    rig.AddClip("Stun", 1.8f, [](float at, RigPose& pose) {
        pose[Spine] = {16 + 4 * Wave(at), 0, 8 * Wave(at)};
        pose[Head] = {22, 10 * Wave(at, 0.25f), 10 * Wave(at)};
        pose[ArmLeft].z = -10;
        pose[ArmRight].z = 10;
        pose[ThighLeft].x = pose[ThighRight].x = -14;
        pose[ShinLeft].x = pose[ShinRight].x = 24;
        pose.shift = {0.02f * Wave(at), -0.03f, 0};
    });
    rig.AddClip("Damage_Up", 0.45f, [](float at, RigPose& pose) { Flinch(pose, at, {-24, 0, 0}); });
    rig.AddClip("Damage_Down", 0.45f, [](float at, RigPose& pose) { Flinch(pose, at, {24, 0, 0}); });
    // The last two are mirror images, with both the turn and the sideways bend reversed.
    rig.AddClip("Damage_Left", 0.45f, [](float at, RigPose& pose) { Flinch(pose, at, {0, -20, 14}); });
    rig.AddClip("Damage_Right", 0.45f, [](float at, RigPose& pose) { Flinch(pose, at, {0, 20, -14}); });
    rig.AddClip(
        "Die", 1.3f, [](float at, RigPose& pose) { Fall(pose, at); }, 24);
    AddIntros(rig);
    AddPoses(rig);
}

}  // namespace platform::figure
