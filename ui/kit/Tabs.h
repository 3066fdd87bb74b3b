#pragma once
#include <initializer_list>
#include <string>

#include "platform/ui/Button.h"
#include "ui/kit/Kinds.h"

namespace ui {

// A row of tabs, or of choices, of which one is on.
//
//     ui::Tabs mailTab{this, "mailTab"};
//     mailTab.SetKeys({"MailUI_0001", "MailUI_0002"}, [this](int tab) { Refresh(); });
class Tabs : public Node {
public:
    Tabs(Node* parent, const char* name) : Tabs(parent, name, kTabs) {}
    Tabs(Node& parent, const char* name) : Tabs(&parent, name) {}

    // Makes or takes again as many tabs as there are names, and tells which one a tap opens; the open one tells nobody.
    void SetKeys(std::initializer_list<const char*> textKeys, Callback<void(int tab)> onSelect = {});
    void SetNames(const std::vector<std::string>& names, Callback<void(int tab)> onSelect = {});
    void OnSelect(Callback<void(int tab)> action) { selected = std::move(action); }

    int Count() const { return int(Children().size()); }
    Button& operator[](int tab) { return static_cast<Button&>(*Children()[size_t(tab)]); }
    void Select(int tab);        // tells the listener, also of the one that is on
    void SelectSilent(int tab);  // tells nobody; -1 for none
    int Selected() const { return current; }
    void SetSpread(bool to);  // over the whole width; otherwise each takes what it needs
    void SetSound(uint32_t to) { sound = to; }

protected:
    Tabs(Node* parent, const char* name, Kind kind);

private:
    void Resize(int count);

    Callback<void(int)> selected;
    int current = -1;
    uint32_t sound = ui::Sound::Tab;
    bool spread = true;
};

// The same among the controls of a form: ui::Choice textureToggles{this, "textureToggles"};
class Choice : public Tabs {
public:
    Choice(Node* parent, const char* name) : Tabs(parent, name, kChoice) {}
    Choice(Node& parent, const char* name) : Choice(&parent, name) {}
};

}  // namespace ui
