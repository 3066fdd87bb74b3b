/*
 * Keeps views such as name plates and numbers over their units on the screen. Each view enters
 * itself in `all`, and a hook late in the frame runs FollowAll over them: it updates the camera's
 * state in `eye`, lets each view do its own work, places it, and removes those that have ended.
 * MakeRoom comes last, as it needs the final places: it shifts or hides views that would cover the
 * HUD's words. To save work, a view is placed anew only when its unit or the camera moved or when
 * isStale is set, so whatever else changes its place must set that flag.
 */
#include "hud/units/OverUnit.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Text.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/CameraHelper.h"
#include "world/camera/CameraView.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"

using platform::Vector3;

namespace {

// Doesn't own them: the constructor adds a view and the destructor takes it out.
std::vector<OverUnit*> all;

// The field's camera in this frame.
struct Eye {
    const platform::CameraView* camera = nullptr;
    platform::Placement placement;
    float lift = 0;  // the farther away, the higher over their heads
    ui::Vector2 window;

    bool Update() {
        camera = InGameCameraMgr::GetCurrentCamera();
        const QVCameraView* view = InGameCameraMgr::GetCurrentCameraView();
        if (!camera || !view) return std::exchange(camera, nullptr);
        // A twentieth of the distance, counted as 4 metres at least: 0.5 metres of lift at a
        // distance of 10, and 0.2 at 4 or nearer.
        const float wanted = std::max(view->curDistance, 4.f) * 0.05f;
        const float now = QVCameraHelper::Lerp(lift, wanted, view->sensitiveLoc * float(platform::Clock::Delta()));
        const platform::Placement place{camera->Owner()->Position(), camera->Owner()->Rotation()};
        const ui::Vector2 size = ui::Screen::Main()->Size();
        // Compared before the new values are stored below; the other way round nothing would ever
        // seem to move. While the lift still eases towards its goal this stays true, even with a
        // camera at rest.
        const bool hasMoved = now != lift || place.position != placement.position ||
                              place.rotation != placement.rotation || size != window;
        window = size;
        lift = now;
        placement = place;
        return hasMoved;
    }
} eye;

// Where the HUD says something; what stands over units makes room for it.
std::vector<ui::Rect> words;
double wordsUntil = 0;

void FindWords(const ui::Node& node) {
    // Leaves out all that is below such a node too.
    if (!node.IsSwitchedOn() || node.Alpha() == 0) return;
    if (const auto* text = dynamic_cast<const ui::Text*>(&node); text && !text->IsEmpty()) {
        ui::Rect at = node.Bounds();
        // Only the part with letters counts: a text 60 wide in a box of 200 blocks 60, shifted to
        // where its alignment puts it. A text wider than its box counts as the box.
        const float width = std::min(at.width, text->PreferredWidth());
        at.x += ui::AlongOffset(text->Style().along, at.width, width);
        at.width = width;
        words.push_back(at);
    }
    for (const ui::Node* child : node.Children()) FindWords(*child);
}
void FindWords() {
    constexpr double kOften = 0.3;
    // Walking through whole panels is costly, so the rectangles are kept for 0.3 seconds and may
    // be that much out of date.
    if (platform::Clock::RealSeconds() < wordsUntil) return;
    wordsUntil = platform::Clock::RealSeconds() + kOften;
    words.clear();
    // What shows for a moment only, such as a place's name, may be covered.
    for (const char* name : {"UIHUDPanel", "UIBattleInGameHudPanel", "UIMinimapPanel"})
        if (const UIBasePanel* panel = UIMgr::GetRaw(name); panel && panel->IsVisible()) FindWords(*panel);
}

bool IsCovered(const ui::Rect& place) {
    return std::ranges::any_of(words, [&](const ui::Rect& text) { return !Meet(text, place).IsEmpty(); });
}

// The shortest way above all that the HUD says there, or beside it; none when it would leave the screen.
std::optional<ui::Vector2> WayOut(const ui::Rect& from) {
    // A step leaves 10 units to the text, but only what is nearer than 9 counts as covered.
    // Without that difference, rounding could find the text just passed again and the loop might
    // not end.
    constexpr float kBetween = 10, kLeast = kBetween - 1;
    std::optional<ui::Vector2> shortest;
    for (const ui::Vector2 way : {ui::Vector2{0, -1}, ui::Vector2{-1, 0}, ui::Vector2{1, 0}}) {
        ui::Rect to = from;
        const auto covers = [&](const ui::Rect& text) { return !Meet(text, to.Inset(-kLeast)).IsEmpty(); };
        // Each step can run into the next text, so it goes on in the same direction until none is
        // near. Going up from y 100 with height 20, a text at y 90 gives 90 - 20 - 10 = 60, a way
        // of 40.
        for (auto text = std::ranges::find_if(words, covers); text != words.end();
             text = std::ranges::find_if(words, covers)) {
            if (way.y) to.y = text->y - to.height - kBetween;
            if (way.x) to.x = way.x < 0 ? text->x - to.width - kBetween : text->Right() + kBetween;
        }
        const ui::Vector2 moved{to.x - from.x, to.y - from.y};
        const auto length = [](ui::Vector2 by) { return std::abs(by.x) + std::abs(by.y); };
        // On a tie the earlier direction wins: up, then left, then right.
        if (ui::Rect{0, 0, eye.window.x, eye.window.y}.Contains(to) && (!shortest || length(moved) < length(*shortest)))
            shortest = moved;
    }
    return shortest;
}

platform::FrameHook follow{platform::Phase::Late, "OverUnits", OverUnit::FollowAll};

}  // namespace

OverUnit::OverUnit(ui::Node* parent, const char* name) : View(parent, name) {
    SetAnchors({0, 0});
    SetPivot({0.5f, 0});
    View::SetActive(false);  // until it has its place
    all.push_back(this);
}
OverUnit::~OverUnit() { std::erase(all, this); }

void OverUnit::Follow(UnitBase& to, float metresAbove) {
    unit = &to;
    above = metresAbove;
    isStale = true;
    hasEnded = false;
}
void OverUnit::SetOffset(ui::Vector2 to) {
    offset = to;
    isStale = true;
}
void OverUnit::Show(bool on) {
    isWanted = on;
    isStale = true;
    if (!on) SetActive(false);
}
// Only hides and marks it. FollowAll removes it later, so a view can end itself from its own
// OnFollow.
void OverUnit::End() {
    hasEnded = true;
    SetActive(false);
}

void OverUnit::Place(bool hasCameraMoved) {
    const Vector3 at = unit->Position();
    // Spares the projection for a unit at rest under a camera at rest.
    if (!isStale && !hasCameraMoved && at == last) return;
    isStale = false;
    last = at;
    if (!isWanted || !eye.camera) return SetActive(false);
    const Vector3 pixels = eye.camera->ToScreen(at + Vector3{0, above + eye.lift, 0});
    const bool isSeen = InGameCameraMgr::IsNearScreen(pixels);
    SetActive(isSeen);
    if (isSeen) SetPosition(GetScreen()->FromPixels({pixels.x, pixels.y}) + offset);
}

void OverUnit::FollowAll() {
    if (all.empty()) return;
    const bool hasCameraMoved = eye.Update();
    // Goes by index, since OnFollow may make new views and `all` may then move in memory.
    for (size_t i = 0; i < all.size(); ++i) {
        OverUnit& each = *all[i];
        if (!each.unit && !each.hasEnded) each.End();
        if (!each.hasEnded) each.OnFollow();
        // Asked again because OnFollow may have called End.
        if (!each.hasEnded) each.Place(hasCameraMoved);
    }
    // From the back, as a destroyed view leaves `all` and those behind it move up.
    for (size_t i = all.size(); i-- > 0;)
        if (all[i]->hasEnded) Remove(all[i]);
    MakeRoom();
}

// Starts each time from the place over the unit: isStale has Place undo the last shift or hiding
// in the next frame, before the words are checked again.
void OverUnit::MakeRoom() {
    FindWords();
    std::vector<OverUnit*> hidden;
    for (OverUnit* each : all) {
        if (!each->IsVisible() || !each->GivesWay()) continue;
        const ui::Rect place = each->Bounds();
        if (!IsCovered(place)) continue;
        if (const auto way = each->StepsAside() ? WayOut(place) : std::nullopt) {
            each->SetPosition(each->Position() + ui::Vector2{way->x, -way->y});  // which counts upwards
            each->isStale = true;                                                // it goes back when it can
        } else {
            hidden.push_back(each);
        }
    }
    for (OverUnit* each : hidden) {
        each->SetActive(false);
        each->isStale = true;  // it may have room again
    }
}

// Monsters and NPCs use the height of their collider. Others need their base info: the star grade
// of their polymorph comes first, then their character's row, and 0 if neither is found.
float NameHeight(const UnitBase& unit) {
    using namespace GameCoreGroupLowData;
    if (unit.GetMonsterData()) return unit.GetMonsterData()->BoxColliderSize.Get(1);
    if (unit.GetNpcData()) return unit.GetNpcData()->BoxColliderSize.Get(1);
    const auto& info = *unit.GetActorBaseInfo();
    const auto* form = GetPolymorphInfoByTid(info.PolymorphTid);
    if (const auto* grade =
            form ? GetPolymorphStarGradeByGroupNStarGrade(form->StarGradeGroup, info.PolymorphStarGrade) : nullptr)
        return grade->NameDummyYValue;
    const auto* row = GetCharacterByTid(unit.GetCid());
    return row ? row->NameDummyYValue : 0;
}
