#pragma once
#include "platform/ui/Button.h"

// Stands in for a list that wasn't told: the answer was lost, or a refusal. A press asks again.
//
//     RondoRect<GuildRow> guilds{this, "guildScroll"};
//     AskAgain emptyAgain{this, "emptyAgain"};  // a name with "empty" puts it in the list's place
//
//     emptyAgain.againBtn.OnClick(ui::Sound::Press, [this] { Load(); });
//     emptyAgain.SetActive(hasFailed);
struct AskAgain : ui::View {
    AskAgain(Node* parent, const char* name) : View(parent, name) { SetActive(false); }
    AskAgain(Node& parent, const char* name) : AskAgain(&parent, name) {}

    ui::Text text{this, "againText", "CommonUI_NoList"};
    ui::Button againBtn{this, "againBtn", "CommonUI_0265"};
};
