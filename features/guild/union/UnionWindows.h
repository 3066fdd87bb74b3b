#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "platform/ui/InputField.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"

// A button's caption, none without a button, and what it does.
struct Deed {
    const char* key = nullptr;
    bool isOn = true;
    platform::Callback<void()> action;
};

// A union or one of its guilds, with up to two things that can be done about it.
struct UnionRow : ui::View {
    void Show(const GuildSummary& guild, std::string_view unionName = {});
    void SetDeeds(Deed first = {}, Deed second = {});

    RankMark rankText{this, "rankText"};
    GuildMark mark{this, "mark"};
    ui::Text nameText{this, "nameText"}, masterText{this, "masterText"}, memberText{this, "memberText"};
    ui::Button secondBtn{this, "secondBtn"}, firstBtn{this, "firstBtn"};
};

// Without a union: finding or founding one. With one: who is in it, who wants to be, and who is asked.
class GuildUnionAdminPopup : public UIBasePanel {
public:
    GuildUnionAdminPopup() : UIBasePanel({.form = Form::Dialog, .width = 860, .height = 620}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    ui::Text titleText{this, "title", "Alliance_003"};
    ui::Tabs pages{this, "pages"};
    ui::InputField searchInput{this, "searchInput", "GuildUI_009"};
    ui::Button searchBtn{this, "searchBtn", "CommonUI_0006"}, clearBtn{this, "searchOff", "CommonUI_0007"};
    NarrowGuildHeads heads{this, "heads"};
    RondoRect<UnionRow> rows{this, "rowScroll"};
    ui::Text emptyText{this, "emptyText"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, leaveBtn{this, "leaveCancelBtn"},
        createBtn{this, "createOkBtn", "Alliance_009"};

private:
    enum class Page { Find, Letters, Members };
    struct Entry {
        GuildSummary guild;
        std::string unionName;
        uint32_t gsn;         // the union's, or the guild's among those of the player's union
        uint32_t guilds = 0;  // in the union
    };
    Page Shown() const;
    void Begin();
    void AskForLists() const;
    void ShowFound();
    void ShowOwnLetters();
    void ShowLetters();
    void ShowMembers();
    template <class Record, class Fill>
    void ShowRows(std::vector<Record> records, Fill fill);
    void ClearSearch();
    void OnSearch();
    void OnLeave();
    void Ask(const auto& request, uint32_t gsn);  // about a guild or an alliance
    Deed After(const char* key, std::string_view question, const auto& request, uint32_t gsn, bool isOn = true);

    OneRequest asking{[this] { Refresh(); }};
    bool isIn = false;  // when the pages were named
    bool hasSearched = false;
    std::vector<Entry> found;
};

class GuildUnionCreatePopup : public UIBasePanel {
public:
    GuildUnionCreatePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit() {
        nameInput.SetSilent("");
        nameInput.Focus();
    }
    void Refresh() override;

    ui::Text titleText{this, "title", "Alliance_009"};
    ui::Text mainText{this, "mainText", "Alliance_010"};
    ui::InputField nameInput{this, "nameInput", "Alliance_001"};
    UISimpleCostGroup cost{this, "costGroup"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, createBtn{this, "okBtn", "CommonUI_0027"};

private:
    OneRequest asking{[this] { Refresh(); }};
};
