#pragma once
#include <vector>

#include "ui/panel/UIBasePanel.h"

// Finds one of many things by its name. What was sought before is kept by the one who asks.
//
//     if (auto search = UIMgr::OpenPanel<UISearchPanel>())
//         search->InitPanel({.recent = recent, .all = all, .emptyText = text, .found = {this, [this](auto& one) { ...
//         }}});
class UISearchPanel : public UIBasePanel {
public:
    struct SearchData {
        uint32_t ItemTid = 0;
        std::string LocaleTid;
        std::string_view LocaleText() const;
    };
    struct Question {
        std::vector<SearchData> recent, all;
        std::string emptyText;  // while nothing is found
        platform::Bound<void(const SearchData&)> found;
        platform::Bound<void()> cancelled;
    };

    UISearchPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) { cancelBtn.SetRole(Role::Secondary); }
    void AwakeInit() override;
    void InitPanel(Question to);

    ui::Text titleText{this, "titleText", "CommonUI_0006"};
    ui::InputField searchInputField{this, "searchInputField", "CommonUI_1900"};
    ui::Button searchBtn{this, "searchBtn", "CommonUI_0006"};
    ui::Button deleteBtn{this, "deleteBtn"};
    ui::Text recentSearchText{this, "recentSearchText", "CommonUI_0538"};
    ui::Text emptyText{this, "emptyText"};
    struct UISearchPanelTextSlot : ui::View {
        ui::Text text{this, "text"};
        ui::Button btn{this, "btn"};
    };
    RondoVerticalRect<UISearchPanelTextSlot> searchRondo{this, "searchRondo"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"};

private:
    void Refresh() override;
    void Choose(std::string_view text);

    Question question;
    std::vector<const SearchData*> shown;
};
