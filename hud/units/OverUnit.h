#pragma once
#include "platform/base/Ref.h"
#include "platform/math/Vector.h"
#include "platform/ui/Node.h"

class UnitBase;

// Stands over somebody in the world, wherever they are on the screen: a name plate, a number, a bubble. It is made in
// one of the frames below the HUD, and ends by itself once its unit is gone.
class OverUnit : public ui::View {
public:
    OverUnit(ui::Node* parent, const char* name);
    ~OverUnit() override;

    UnitBase* Unit() const { return unit.Get(); }
    // Late in each frame: what moved with its unit, or with the camera, is placed anew.
    static void FollowAll();

protected:
    void Follow(UnitBase& to, float metresAbove);
    void SetOffset(ui::Vector2 to);  // on the screen, in the canvas' units
    void Show(bool on);              // as far as its unit can be seen
    bool IsShown() const { return isWanted; }
    void End();  // at the end of this frame

    virtual void OnFollow() {}                         // each frame, while its unit is there
    virtual bool GivesWay() const { return true; }     // to what the HUD says in the same place
    virtual bool StepsAside() const { return false; }  // to a free place near it, rather than not to be seen

private:
    void Place(bool hasCameraMoved);
    static void MakeRoom();

    platform::Ref<UnitBase> unit;
    float above = 0;
    platform::Vector3 last;
    ui::Vector2 offset;
    bool isWanted = true, isStale = true, hasEnded = false;
};

// Where a name stands over somebody, in metres over their feet.
float NameHeight(const UnitBase& unit);
