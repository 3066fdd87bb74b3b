#pragma once
#include "platform/ui/List.h"
#include "ui/kit/Item.h"

struct Polymorph_StarGradeTable;

// The kinds of weapons that a form can fight with, as signs, of which one is chosen: its stats depend on it. Kinds that
// share their stats have the same letter.
class UIItemKindTab : public ui::List<ui::Item> {
public:
    UIItemKindTab(Node* parent, const char* name);
    UIItemKindTab(Node& parent, const char* name) : UIItemKindTab(&parent, name) {}

    // The kind that was chosen before stays, if the form has it; otherwise that of the player's own weapon is marked
    // and chosen for his own forms, and the first for others.
    void Init(const Polymorph_StarGradeTable* starGrade, bool isMine, ui::Callback<void()> chosen);
    void Forget() { itemKind = 0; }                 // what was chosen, as another creature is shown
    uint32_t ItemKind() const { return itemKind; }  // 0 without any
    int Condition() const;                          // which of the form's skills it calls for

private:
    void Show();
    const Polymorph_StarGradeTable* row = nullptr;
    uint32_t itemKind = 0;
    bool isMine = false;
    ui::Callback<void()> chosen;
};

// The weapon that such a form shows: the player's own of that kind, unless the form's is of a higher grade; 0 for none.
uint32_t WeaponOf(const Polymorph_StarGradeTable& starGrade, uint32_t itemKind);
float WeaponScaleOf(const Polymorph_StarGradeTable& starGrade, uint32_t itemKind);
