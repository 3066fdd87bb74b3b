/*
 * Fills one row of the lobby's character list from a slot: the slot's state decides which parts
 * are visible, and the character's own data is read only when there is a character.
 */
#include "login/characters/UICharacterListSlot.h"

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/text/Format.h"
#include "ui/kit/FontColor.h"

UICharacterListSlot::UICharacterListSlot() {}

void UICharacterListSlot::SetSlot(const CharacterSlot& slot, bool isSelected) {
    const bool filled = HasCharacter(slot.state);
    classIcon.SetActive(filled);
    nickName.SetActive(filled);
    levelNumberText.SetActive(filled);
    deleteTimeText.SetActive(slot.state == CharSlotState::DELETING);
    emptyText.SetActive(slot.state == CharSlotState::OPEN);
    lockText.SetActive(slot.state == CharSlotState::LOCK);
    createLimitLocaleText.SetActive(slot.state == CharSlotState::CREATLOCK);
    selectEffect.SetActive(isSelected);
    // The lines below read through slot.character, so a slot without one has to stop here. Icon,
    // name and level may keep their old content, as they were just hidden.
    if (!filled) return;

    const auto& character = slot.character;
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character->CharacterTid);
    classIcon.SetSprite(row ? row->ClassIcon1 : std::string_view());
    nickName.SetPlain(character->NickName);
    levelNumberText.Set(platform::Format("Lv. {0}", GameCoreGroupLowData::GetLevelByTotalExp(character->Exp)));
    // Set for a character in any state, though the text is visible only while the slot is
    // DELETING.
    deleteTimeText.Set(FontColor::Coloured(DeletionTimeText(character->DeleteDT), 1));
}
