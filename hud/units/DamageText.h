#pragma once
#include <string>

#include "platform/scene/Component.h"
#include "platform/ui/Node.h"

// A text at a place in the world: it rises, fades, and is gone by itself.
//
//     Object* loss = Object::Create("loss");
//     loss->SetPosition(place);
//     loss->Add<DamageText>()->damagestr = "-12";
class DamageText : public platform::Component {
public:
    std::string damagestr;                                     // before it starts
    float moveSpeed = 0.25f, alphaSpeed = 1, destroyTime = 1;  // metres a second, share a second, seconds

private:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    ui::NodeRef text;
};
