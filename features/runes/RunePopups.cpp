/*
 * Two small dialogs about one rune, both opened with its serial and both closing at once if the
 * rune can't be found. The first lets the player pick a target grade and passes it to a callback.
 * The second only informs: it turns table rows into name and value lines and shows them in a
 * scroll list. A static PanelFactory stands beside each class.
 */
#include "client/model/items/Gear.h"
#include "features/runes/Runes.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SubOptionGroupTable.h"
#include "platform/text/Format.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// LateInit keeps the callback and sets up the toggles for the rune; the OK button then reports the
// grade under the selected toggle. Cancel closes without calling back, so the opener must not wait
// for an answer.
class UIPopRuneEnchantSelect : public UIBasePanel {
public:
    UIPopRuneEnchantSelect() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        std::vector<std::string> names;
        for (const uint32_t grade : kGrades) names.push_back(Format("+{0}", grade));
        enchantTargetToggle.SetNames(names);
        cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        okBtn.OnClick(ui::Sound::Press, [this] {
            // Callback and grade go into locals first, so that after Close nothing of this panel
            // is needed and whatever the callback opens comes after the dialog has closed.
            const auto tell = std::move(chosen);
            const uint32_t grade = kGrades[enchantTargetToggle.Selected()];
            Close();
            tell(grade);
        });
    }
    void LateInit(uint64_t gsn, platform::Bound<void(uint32_t)> tell) {
        chosen = std::move(tell);
        const NetData::RuneInfoData* rune = NetData::GetRuneInfo(gsn);
        if (!rune) return Close();
        const uint32_t most = GetRuneMaxEnchantGrade(rune->Tid);
        const int last = int(std::size(kGrades)) - 1;
        for (int i = 0; i <= last; ++i) {
            // Grades already reached can't be chosen. A rune at +5 that can reach 9 gets 4
            // disabled, 8 normal and 12 grey but still selectable; 15, the last entry, is never
            // greyed and so stands for going as far as possible.
            enchantTargetToggle[i].SetInteractable(rune->EnchantGrade < kGrades[i]);
            enchantTargetToggle[i].SetGrey(i < last && kGrades[i] > most);  // it stops before
        }
        enchantTargetToggle.SelectSilent(last);
    }

    ui::Text title{this, "title", "CommonUI_0078"};
    ui::Choice enchantTargetToggle{this, "enchantTargetToggle"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    static constexpr uint32_t kGrades[] = {4, 8, 12, 15};
    platform::Bound<void(uint32_t)> chosen;
};
static PanelFactory<UIPopRuneEnchantSelect> choiceFactory;

class UIRuneOptionPanel : public UIBasePanel {
public:
    UIRuneOptionPanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void LateInit(uint64_t gsn, bool isMain) {
        const NetData::RuneInfoData* rune = NetData::GetRuneInfo(gsn);
        const Rune_InfoTable* row = rune ? GetRuneInfoByTid(rune->Tid) : nullptr;
        if (!row) return Close();
        // isMain picks the title, the description and the source of the lines below, so the three
        // have to stay in step.
        txtTitle.SetKey(isMain ? "RuneEnchant_0004" : "RuneEnchant_0005");
        const std::string_view info = isMain ? row->MainOptionInfoText : row->SubOptionInfoText;
        // The table may hold "0" in place of a text key; that counts as no description, just like
        // an empty one.
        txtOptionLocale.SetActive(!info.empty() && info != "0");
        txtOptionLocale.Set(GetLocaleByTid(info));

        std::vector<std::pair<std::string, std::string>> lines;
        if (isMain)
            for (uint32_t grade = 1; grade <= row->MaxEnchant; ++grade)
                for (const EquipStatPair& stat : ItemHelper::GetRuneMainStatList(rune->Tid, grade))
                    lines.emplace_back(Format("+{0}  {1}", grade, ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                                       ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        else
            for (const Rune_SubOptionGroupTable* option : GetRuneSubOptionGroupInfoByGroup(row->SubOptionGroup))
                lines.emplace_back(
                    ItemHelper::ConvertStatTypeToStatName(option->StatType),
                    Format("+{0} ~ +{1}", ItemHelper::GetStatPointTypeLocale(option->StatType, option->MinStatValue),
                           ItemHelper::GetStatPointTypeLocale(option->StatType, option->MaxStatValue)));
        // The lines are captured by value because the local vector ends with LateInit, while the
        // list may ask for rows later as it scrolls.
        scrollContent.SetScrollItems(int(lines.size()), [lines](int index, Row& slot) {
            slot.txtStatName.Set(lines[size_t(index)].first);
            slot.txtStatValue.Set(lines[size_t(index)].second);
        });
    }

    struct Row : ui::View {
        ui::Text txtStatName{this, "nameText"}, txtStatValue{this, "valueText"};
    };
    ui::Text txtTitle{this, "title"};
    ui::Button btnClose{this, "closeBtn"};
    ui::Text txtOptionLocale{this, "descText"};
    RondoRect<Row> scrollContent{this, "scrollContent"};
};
static PanelFactory<UIRuneOptionPanel> optionFactory;
