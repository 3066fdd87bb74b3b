#pragma once
#include <string>
#include <vector>

#include "platform/ui/Button.h"
#include "platform/ui/List.h"
#include "platform/ui/Motion.h"

namespace ui {

// Shows what is chosen; a press opens the list of all that can be.
//
//     ui::DropDown lowestLevel{this, "lowestLevel"};
//     lowestLevel.SetNames({"Lv. 20", "Lv. 30"}, [this](int index) { Refresh(); });
//     lowestLevel.SelectSilent(0);
class DropDown : public Button {
public:
    DropDown(Node* parent, const char* name);
    DropDown(Node& parent, const char* name) : DropDown(&parent, name) {}
    ~DropDown() override;

    void SetNames(std::vector<std::string> names, Callback<void(int index)> onSelect = {});
    void OnSelect(Callback<void(int index)> action) { chosen = std::move(action); }
    int Count() const { return int(names.size()); }
    int Selected() const { return current; }
    void Select(int index);        // tells the listener
    void SelectSilent(int index);  // tells nobody; -1 for none

    bool IsOpen() const { return cover.Parent(); }
    void Open();
    void Close();
    static bool CloseOpen();                                 // for the back key; false when none is open
    Button* Row(int index) const { return rows.At(index); }  // none when it doesn't show

private:
    struct Name : Button {
        Name();
    };
    void PlaceList();
    void Clicked() override;

    // They lie above everything, so that a press anywhere else closes the list and does nothing more.
    Group cover{nullptr, "cover"};
    Group frame{&cover, "frame"};
    List<Name> rows{&frame, "rows"};
    Tween watching;
    std::vector<std::string> names;
    Callback<void(int)> chosen;
    int current = -1;
    static inline DropDown* open = nullptr;  // covers everything, so there is one at most
};

}  // namespace ui
