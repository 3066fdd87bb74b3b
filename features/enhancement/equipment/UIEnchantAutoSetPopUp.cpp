/*
 * Edits the stored rule by which equipment is picked: one item type, a set of grades and a set of
 * enchant levels, the sets held as bit masks. LateInit unpacks the stored setting into the
 * controls, and Save packs the controls again, stores the result and calls back whoever opened the
 * dialog.
 */
#include "features/enhancement/equipment/UIEnchantAutoSetPopUp.h"

#include "platform/text/Format.h"
#include "rules/items/ItemTexts.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIEnchantAutoSetPopUp> factory;

void UIEnchantAutoSetPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    itemType.SetKeys({"MakeItemMainCategory_100", "MakeItemMainCategory_200"});
    // Toggle 0 stands for grade 1, while the enchant toggles below begin at +0.
    for (int at = 0; at < gradeToggles.size(); ++at) gradeToggles[at].Set(ItemHelper::GetGradeName(uint32_t(at) + 1));
    for (int at = 0; at < enchantToggles.size(); ++at) enchantToggles[at].Set(platform::Format("+{0}", at));
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Save(); });
}

void UIEnchantAutoSetPopUp::LateInit(platform::Bound<void()> tell) {
    saved = std::move(tell);
    const MultiEnchantAutoSettingData now = MultiEnchantDataSet::GetSettingData();
    // Index 0 is weapon and 1 is armour, as in the key order above and in Save; -1 leaves nothing
    // chosen.
    itemType.SelectSilent(now.itemType == ItemType::WEAPON ? 0 : now.itemType == ItemType::ARMOR ? 1 : -1);
    // Bit n belongs to toggle n: a mask of 5 switches on toggles 0 and 2, which are grades 1 and
    // 3.
    for (int at = 0; at < gradeToggles.size(); ++at) gradeToggles[at].SetOnSilent(now.itemGrade >> at & 1);
    for (int at = 0; at < enchantToggles.size(); ++at) enchantToggles[at].SetOnSilent(now.enchantGrade >> at & 1);
}

void UIEnchantAutoSetPopUp::Save() {
    const auto flagsOf = [](auto& toggles) {
        int32_t flags = 0;
        for (int at = 0; at < toggles.size(); ++at) flags |= int32_t(toggles[at].IsOn()) << at;
        return flags;
    };
    const MultiEnchantAutoSettingData setting{.itemType = itemType.Selected() < 0 ? ItemType::NONE
                                                          : itemType.Selected()   ? ItemType::ARMOR
                                                                                  : ItemType::WEAPON,
                                              .itemGrade = flagsOf(gradeToggles),
                                              .enchantGrade = flagsOf(enchantToggles)};
    // Each of the three parts needs a choice; otherwise the dialog stays open and nothing is
    // stored.
    if (setting.itemType == ItemType::NONE || !setting.itemGrade || !setting.enchantGrade)
        return UIMgr::Say("CommonSMG_0035");
    MultiEnchantDataSet::SaveData(setting);
    // Moved to a local first, so that the call after Close does not reach into the panel.
    const auto tell = std::move(saved);
    Close();
    tell();
}
