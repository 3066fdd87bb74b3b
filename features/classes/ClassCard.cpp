/*
 * Fills a class card from its table row: picture, name, whether it is the present class and
 * whether it is selected. The card holds no state of its own; the owner passes both flags again at
 * each redraw and sets the press on the card itself.
 */
#include "features/classes/ClassCard.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "login/Doors.h"
#include "rules/texts/IconNames.h"
#include "ui/panel/UIMgr.h"

void UIClassChangeTabSlot::SetData(const CharacterTable& row, bool isSelected, bool isPresent) {
    classImage.Set({.sprite = std::string(ResourcesLoader::GetClassIconName(row.TID))});
    classImage.SetCatchesPointer(false);  // a press on it is one on the card
    classNameText.Set(GameCoreGroupLowData::GetLocaleByTid(row.ClassName));
    classpresentText.SetActive(isPresent);
    classSelect.SetActive(isSelected);
    // The type is captured by value, so the button does not depend on the row reference after this
    // call.
    skillInfoBtn.OnClick(ui::Sound::Press,
                         [type = row.ClassType] { UIMgr::OpenPanel<UISkillInfoPanel>(std::nullopt, type); });
}
