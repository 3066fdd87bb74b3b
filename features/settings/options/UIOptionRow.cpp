#include "features/settings/options/UIOptionRow.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "startup/sound/SoundMgr.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static const ui::LayoutFile layout{"UIOptionRow", R"(
    size   0x44
    left   4,6    heading~heading 420x26
    left   14,0   caption~text.line 250x24
    left   34,0   part~text.line 250x24
    right  318,0  icon@30
    right  14,0   toggle~switch 52x26
    right  14,0   choice~choice 330x32
    right  14,0   list~dropdown 220x34
    right  130,0  slider~slider 180x24
    right  76,0   value~text.value 48x24
    right  14,0   button~button.blue 180x34
    right  16,0   fact~text.value 330x24
    right  208,0  known~text.value 240x24
)"};

void UIOptionRow::Show(const OptionLine& line) {
    using enum OptionLine::Kind;
    constexpr size_t kMostSideBySide = 40;  // letters
    const bool isOpen = !line.isOpen || line.isOpen(), isChoice = line.kind == Choice;
    std::vector<std::string> names;
    size_t letters = 0;
    for (const std::string& name : line.names)
        letters += names.emplace_back(name.starts_with('=') ? name.substr(1) : GetLocaleByTid(name)).size();
    icon.SetActive(bool(line.item));
    if (line.item) ui::ShowItem(icon, line.item());
    const bool isLong = letters > kMostSideBySide;
    heading.SetActive(line.kind == Heading);
    caption.SetActive(line.kind != Heading && !line.isPart);
    part.SetActive(line.kind != Heading && line.isPart);
    for (ui::Text* text : {&heading, &caption, &part})
        text->Set(*line.caption ? GetLocaleByTid(line.caption) : std::string_view());

    constexpr float kClosed = 0.45f;
    SetAlpha(isOpen || isChoice ? 1 : kClosed);  // a choice shows it itself
    toggle.SetActive(line.kind == Switch || line.turn);
    toggle.SetInteractable(isOpen);
    choice.SetActive(isChoice && !isLong);
    list.SetActive(isChoice && isLong);
    slider.SetActive(line.kind == Share);
    value.SetActive(line.kind == Share);
    const bool hasButton = line.kind == Button || (line.kind == Fact && line.set);
    button.SetActive(hasButton);
    ui::Text& told = hasButton ? known : fact;
    for (ui::Text* text : {&fact, &known}) text->SetActive(line.kind == Fact && text == &told);
    told.SetAlign(ui::Along::Right);
    if (line.kind == Fact) told.SetPlain(line.text());

    if (line.kind == Switch) {
        toggle.SetOnSilent(line.get() != 0);
        toggle.OnChange(ui::Sound::Toggle, [set = line.set](bool on) { set(on); });
    } else if (line.turn) {
        toggle.SetOnSilent(line.isOn());
        toggle.OnChange(ui::Sound::Toggle, line.turn);
    }
    if (isChoice) {
        const auto choose = [set = line.set](int index) { set(float(index)); };
        if (isLong) {
            list.SetNames(names, choose);
            list.SelectSilent(int(line.get()));
            list.SetInteractable(isOpen);
        } else {
            choice.SetNames(names, choose);
            choice.SelectSilent(int(line.get()));
            for (int index = 0; index < choice.Count(); ++index)
                choice[index].SetInteractable(isOpen && index >= line.shownOnly);
        }
    }
    if (line.kind == Share) {
        const auto tell = [this, format = line.format, text = line.text](float share) {
            value.Set(GetLocaleFormatByTid(format, text ? text() : platform::Format("{0:N0}", share * 100)));
        };
        slider.SetValueSilent(line.get());
        slider.SetInteractable(isOpen);
        slider.OnChange([tell, set = line.set, isSilent = line.isSilent](float share) {
            constexpr uint32_t kGauge = 40019;
            set(share);
            tell(share);
            if (!isSilent) SoundMgr::instance()->PlayAudio(kGauge);
        });
        tell(line.get());
    }
    if (hasButton) {
        button.Set(names.front());
        button.OnClick(ui::Sound::Press, [set = line.set] { set(1); });
    }
}
