/*
 * Declares the popup that holds one item and two numbers, its amount and its grade, which share a
 * single keypad. Since target says which of them the keys change, Value and SetValue work on
 * either without their callers knowing which. InitPanel gives the popup its item and resets the
 * numbers.
 */
#pragma once
#include "client/requests/Reply.h"
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"

// How many of an item the server shall make, and of which grade.
class GMTool_ItemCreatePopup : public UIBasePanel {
public:
    enum class KeyPadUseSlotType : uint8_t { EnchantGrade, ItemCount };

    GMTool_ItemCreatePopup();
    void AwakeInit() override;
    void InitPanel(uint32_t tid);

private:
    // Both limits depend on itemTid and are looked up anew at each call.
    uint32_t MaxEnchantGrade() const;
    uint64_t MaxCount() const;
    uint64_t Value() const;
    void SetValue(uint64_t to);
    void OnClickInfoSlot(KeyPadUseSlotType target);
    void OnClickKeyPadNumBtn(int digit);
    void OnClickKeyPadRemoveBtn();
    void Step(int by);
    void ShowNumbers();
    void OnClickCreateItemBtn();
    void CreateItemAtMyInventory();
    void CreateItemAtGuildStorage();
    // A template, as the two guild requests may answer with different types; it needs only a reply
    // with an error and an Info.
    template <class Answer>
    void OnGuildStorageAnswer(const Reply<Answer>& reply);

    ui::Button closeBtn{this, "closeBtn"};
    ui::Item invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "itemNameText"};
    ui::Button countBtn{this, "amountBtn"}, gradeBtn{this, "gradeBtn"};
    ui::Button btnMinus{this, "btnMinus"};
    ui::Text keyPadText{this, "keyPadNumText"};
    ui::Button btnPlus{this, "btnPlus"};
    ui::Many<ui::Button, 9> digits{this, "digits"};  // 1 to 9
    ui::Button eraseBtn{this, "eraseDigit"}, zeroBtn{this, "zeroDigit"};
    ui::Button createBtn{this, "createBtn", "=Create"};

    // A tid of 0 stands until InitPanel has been called.
    uint32_t itemTid = 0, itemEnchantGrade = 0;
    uint64_t createItemCount = 1;
    KeyPadUseSlotType target = KeyPadUseSlotType::ItemCount;
    bool isTyping = false;  // the next digit follows those that show, instead of beginning anew
};
