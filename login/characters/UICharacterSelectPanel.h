/*
 * Declares the lobby's character selection, whose own state is just the array of slots and the
 * chosen index. The widgets hold no decisions: Refresh sets them again from that state. A change
 * therefore goes into the state first and is followed by a refresh.
 */
#pragma once
#include "login/characters/UICharacterListSlot.h"
#include "ui/kit/UICharacterDrag.h"
#include "ui/panel/UIBasePanel.h"

// The account's characters on this server: to enter the world with one, to make another, to delete one or to keep it
// after all.
class UICharacterSelectPanel : public UIBasePanel {
public:
    UICharacterSelectPanel();
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    // The characters have changed: the first one is chosen.
    void RefreshCharacterSlot();

    UICharacterDrag characterDragBox{this, "characterDragBox"};
    ui::Button exitIcon{this, "exitIcon", "PCCreationUI_0001"};

    // Has to stay above its children, as the groups below do: members are built in the order of
    // their declaration, and the children take the group as their parent.
    ui::Group charSlots{this, "charSlots"};
    ui::Text settingCharText{charSlots, "settingCharText", "CommonUI_1927"};
    ui::Text settingCharNumText{charSlots, "settingCharNumText"};
    ui::List<UICharacterListSlot> slotGrid{charSlots, "slotGrid"};

    ui::Group characterInfo{this, "characterInfo"};
    ui::Icon infoClassIcon{characterInfo, "infoClassIcon"};
    ui::Text nickName{characterInfo, "nickName"};
    ui::Text levelNumText{characterInfo, "levelNumText"};
    ui::Text deleteLocaleText{characterInfo, "deleteLocaleText", "CommonUI_0744"};
    ui::Text classText{characterInfo, "classText", "PCCreationUI_0006"};
    ui::Text classNameText{characterInfo, "classNameText"};
    ui::Text guildText{characterInfo, "guildText", "PCCreationUI_0005"};
    ui::Text guildNameText{characterInfo, "guildNameText"};
    ui::Text tendencyText{characterInfo, "tendencyText", "PCCreationUI_0007"};
    ui::Text tendencyNameText{characterInfo, "tendencyNameText"};
    ui::Text recentlyPlaceText{characterInfo, "recentlyPlaceText", "PCCreationUI_0010"};
    ui::Text recentlyPlaceDetailText{characterInfo, "recentlyPlaceDetailText"};
    ui::Text createDayText{characterInfo, "createDayText", "PCCreationUI_0008"};
    ui::Text createDayDetailText{characterInfo, "createDayDetailText"};
    ui::Text recentlyLoginText{characterInfo, "recentlyLoginText", "PCCreationUI_0009"};
    ui::Text recentlyLoginDetailText{characterInfo, "recentlyLoginDetailText"};
    ui::Button deleteBtn{characterInfo, "deleteBtn", "CommonUI_0745"};

    ui::Group characterSlotPlus{this, "characterSlotPlus"};
    ui::Text characterSlotPlusTitleText{characterSlotPlus, "characterSlotPlusTitleText", "PCCreationUI_0027"};
    ui::Text characterSlotPlusDetailText{characterSlotPlus, "characterSlotPlusDetailText", "PCCreationUI_0028"};

    ui::Button createButton{this, "createButton", "PCCreationUI_0002"};
    // Has no text key here because Refresh sets one that fits the state of the chosen slot.
    ui::Button loginButton{this, "loginButton"};

    // The lowest level at which DeleteBtn goes on to its question. It comes from the config table
    // and needs no open panel.
    static uint32_t PCDeleteConditionLevel();

private:
    const CharacterSlot& Selected() const;
    void CurrentSelectSlotView(int index);
    void SetCharacterDetailInfo(const CharacterSlot& slot);
    void ShowModels();
    void CountDown();

    void CreateButton();
    void DeleteBtn();
    void AccessOrRestore();

    // Replaced as a whole by RefreshCharacterSlot, which ends the references that Selected() gave
    // out.
    std::vector<CharacterSlot> slots;
    // Counts slots and not characters, so it may stand on a locked or an open slot.
    int currentSelectSlotIndex = 0;
};
