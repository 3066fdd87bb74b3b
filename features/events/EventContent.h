#pragma once
#include "gamedata/rows/Event_InfoTable.h"
#include "platform/scene/Routine.h"
#include "platform/ui/Button.h"
#include "platform/ui/Picture.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/theme/Colours.h"

// What one kind of event shows in the window of events, beside its picture.
class UIEventContentBase : public ui::View {
public:
    using View::View;
    virtual void Open(const Event_InfoTable& event) { Show(event); }  // its tab was chosen
    virtual void Show(const Event_InfoTable& event) = 0;              // also after each change
    virtual void Hide(const Event_InfoTable&) {}                      // another tab comes, or the window goes

    // Several requests one after another; the window stays until they are done.
    void OnRun(platform::Callback<void(platform::Routine)> action) { run = std::move(action); }

protected:
    platform::Callback<void(platform::Routine)> run;
};
