#pragma once
#include "client/model/items/InvenSlotData.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"

// What one press gathers from the bag: all of some kinds and a grade, or a single thing. A row of a table.
struct GatheredKind {
    enum Type : uint8_t { Kinds = 1, Single };

    uint32_t tid = 0;
    uint8_t type = 0;
    gamedata::List<uint32_t> kinds{};
    uint32_t grade = 0, itemTid = 0;
    std::string name, icon;
};
// In the order in which the kinds were chosen.
std::vector<InvenSlotData> Gather(const std::vector<GatheredKind>& kinds, const std::vector<uint32_t>& chosen,
                                  const std::vector<InvenSlotData>& from);

// Lets the player choose among such rows.
class KindSettings : public UIBasePanel {
public:
    KindSettings() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit();

    struct Slot : ui::View {
        ui::Icon itemIcon{this, "itemIcon"};
        FontColor nameText{this, "nameText"};
        ui::Toggle checkBox{this, "checkBox"};
    };
    ui::Text titleText{this, "title", "Option_0113"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text notiText{this, "notiText", "CommonUI_1814"};
    RondoRect<Slot> settingScroll{this, "settingScroll"};
    ButtonComponent clearBtn{this, "clearBtn", "CommonUI_0007"}, saveBtn{this, "okBtn", "CommonUI_0684"};

protected:
    virtual std::vector<GatheredKind> Rows() const = 0;
    virtual std::vector<uint32_t> Saved() const = 0;
    virtual void Save(const std::vector<uint32_t>& tids) = 0;
    virtual void Cleared() {}

private:
    std::vector<GatheredKind> rows;
    std::vector<uint32_t> chosen;
};
