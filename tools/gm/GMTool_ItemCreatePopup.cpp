/*
 * Asks for an amount and a grade, then sends the requests that have the server make the item.
 * InitPanel has to come first, as the limits and the requests depend on the item it sets. The
 * keypad, erasing and the plus and minus buttons go through SetValue, which keeps the number
 * chosen by target within its limit and redraws. Creating reads the state of the GMTool panel to
 * choose the bag or the guild storage; the guild requests also take a handler for their answers.
 */
#include "tools/gm/GMTool_ItemCreatePopup.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/model/guild/GuildStorage.h"
#include "client/requests/GMCommands.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/Class.h"
#include "protocol/enum.h"
#include "protocol/enum_error.h"
#include "tools/gm/GMTool.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/TypedDigits.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eItemCategory;
using platform::Format;

static PanelFactory<GMTool_ItemCreatePopup> factory;

namespace {

// MaxCount applies this to everything but stacks, so one press of the create button sends at most
// this many requests in a row.
constexpr uint64_t kMostRequests = 1000;  // where each piece takes one of its own

// A tid without a row gives ItemCategory_None, which leads callers to their default case instead
// of a null pointer.
projectvosk_enum::eItemCategory CategoryOf(uint32_t tid) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    return row ? row->ItemCategory : ItemCategory_None;
}
bool IsStack(uint32_t tid) {
    return CategoryOf(tid) == ItemCategory_ServerStack || CategoryOf(tid) == ItemCategory_NormalStack;
}
void ToastError(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Error, text); }

}  // namespace

GMTool_ItemCreatePopup::GMTool_ItemCreatePopup() : UIBasePanel({.form = Form::Dialog, .width = 420}) {
    countBtn.SetRole(Role::Tab);
    gradeBtn.SetRole(Role::Tab);
    createBtn.SetRole(Role::Primary);
}

void GMTool_ItemCreatePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    countBtn.OnClick(ui::Sound::Tab, [this] { OnClickInfoSlot(KeyPadUseSlotType::ItemCount); });
    gradeBtn.OnClick(ui::Sound::Tab, [this] { OnClickInfoSlot(KeyPadUseSlotType::EnchantGrade); });
    // The array holds the keys 1 to 9 at the places 0 to 8, so the key for 7 is digits[6]; zero
    // has a button of its own.
    for (int digit = 0; digit < 10; ++digit) {
        ui::Button& key = digit ? digits[digit - 1] : zeroBtn;
        key.Set(std::to_string(digit));
        key.OnClick(ui::Sound::Press, [this, digit] { OnClickKeyPadNumBtn(digit); });
    }
    eraseBtn.Set("←");
    eraseBtn.OnClick(ui::Sound::Press, [this] { OnClickKeyPadRemoveBtn(); });
    ui::HearDigits(digits, zeroBtn, eraseBtn);
    btnPlus.OnClick(ui::Sound::Up, [this] { Step(1); });
    btnMinus.OnClick(ui::Sound::Down, [this] { Step(-1); });
    createBtn.OnClick(ui::Sound::Press, [this] { OnClickCreateItemBtn(); });
    // Shows the starting values of the fields, so that the buttons have captions before an item is
    // set.
    ShowNumbers();
}

// Sets the item and puts both numbers back, so nothing typed for an earlier item carries over. A
// tid without a row shows an error and closes the panel.
void GMTool_ItemCreatePopup::InitPanel(uint32_t tid) {
    itemTid = tid;
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    if (!row) {
        ToastError("This item has no id.");
        NowClosePanel = true;
        return Close();
    }
    invenObj.Set(ui::FaceOfItem(tid));
    itemNameText.Set(GetLocaleByTid(row->ItemName));
    itemNameText.OnColorChangerByGrade(row->ItemGrade);
    const auto category = CategoryOf(tid);
    // These are the categories for which MaxEnchantGrade looks up a limit; a new one with grades
    // has to be added in both places and in the requests.
    gradeBtn.SetActive(category == ItemCategory_Equip || category == ItemCategory_Rune ||
                       category == ItemCategory_Crest);
    createItemCount = 1;
    itemEnchantGrade = 0;
    // Besides choosing the amount as the target, this ends any typing and redraws, which is why
    // the two numbers can be assigned directly above.
    OnClickInfoSlot(KeyPadUseSlotType::ItemCount);
}

// Gives 0 for a category without grades and also when the equipment or rune row is missing;
// SetValue then holds the grade at 0.
uint32_t GMTool_ItemCreatePopup::MaxEnchantGrade() const {
    switch (CategoryOf(itemTid)) {
        case ItemCategory_Crest:
            return GetCrestMaxEnchantGrade(itemTid, 0);
        case ItemCategory_Rune: {
            const Rune_InfoTable* rune = GetRuneInfoByTid(itemTid);
            return rune ? rune->MaxEnchant : 0;
        }
        case ItemCategory_Equip: {
            const Item_EquipTable* equip = GetItemEquipByTid(itemTid);
            return equip ? equip->MaxEnchantGrade : 0;
        }
        default:
            return 0;
    }
}

// A stack goes out as a single request with a count, so its limit is only the largest signed
// 64-bit number. Other items take the limit on requests.
uint64_t GMTool_ItemCreatePopup::MaxCount() const { return IsStack(itemTid) ? uint64_t(INT64_MAX) : kMostRequests; }

// ---- the number that is being typed

uint64_t GMTool_ItemCreatePopup::Value() const {
    return target == KeyPadUseSlotType::ItemCount ? createItemCount : itemEnchantGrade;
}

// The one place where typed and stepped numbers are limited. Too large an amount is cut silently,
// too high a grade also brings a toast. An amount of 0 is let through, since it occurs while
// erasing; OnClickCreateItemBtn refuses it.
void GMTool_ItemCreatePopup::SetValue(uint64_t to) {
    if (target == KeyPadUseSlotType::ItemCount) {
        createItemCount = std::min(to, MaxCount());
    } else {
        const uint32_t most = MaxEnchantGrade();
        if (to > most) ToastError(Format("Its highest grade is {0}.", most));
        itemEnchantGrade = uint32_t(std::min<uint64_t>(to, most));
    }
    ShowNumbers();
}

// Ending the typing makes the next digit replace the number of the newly chosen slot instead of
// being added to its end.
void GMTool_ItemCreatePopup::OnClickInfoSlot(KeyPadUseSlotType to) {
    target = to;
    isTyping = false;
    ShowNumbers();
}

void GMTool_ItemCreatePopup::OnClickKeyPadNumBtn(int digit) {
    // The first digit starts from 0, later ones shift the number by one place. From an amount of
    // 1, pressing 5 gives 5 and then 2 gives 5 * 10 + 2 = 52.
    uint64_t typed = isTyping ? Value() : 0;
    const bool isTooLarge =
        __builtin_mul_overflow(typed, 10, &typed) || __builtin_add_overflow(typed, uint64_t(digit), &typed);
    isTyping = true;
    // A number that no longer fits in 64 bits becomes the largest one, so SetValue cuts it to the
    // limit instead of storing a wrapped, smaller number.
    SetValue(isTooLarge ? ~0ull : typed);
}

void GMTool_ItemCreatePopup::OnClickKeyPadRemoveBtn() {
    // Worked out before the value changes: with two digits or more something remains to type on,
    // so 52 becomes 5 and a following 7 makes 57. From a single digit the value falls to 0 and
    // typing begins anew.
    isTyping = Value() >= 10;
    SetValue(Value() / 10);
}

void GMTool_ItemCreatePopup::Step(int by) {
    isTyping = false;
    // A step of -1 turns into the largest unsigned number, and adding that wraps round to one
    // less. The test for a value above 0 keeps 0 from wrapping to a huge number. Upwards, SetValue
    // stops at the limit.
    if (by > 0 || Value() > 0) SetValue(Value() + uint64_t(int64_t(by)));
}

void GMTool_ItemCreatePopup::ShowNumbers() {
    countBtn.Set(Format("Amount {0:#,0}", createItemCount));
    gradeBtn.Set(Format("Grade {0:#,0}", itemEnchantGrade));
    countBtn.SetSelected(target == KeyPadUseSlotType::ItemCount);
    gradeBtn.SetSelected(target == KeyPadUseSlotType::EnchantGrade);
    keyPadText.Set(Format("{0:#,0}", Value()));
}

// ---- creating

void GMTool_ItemCreatePopup::OnClickCreateItemBtn() {
    if (!createItemCount) return ToastError("At least one.");
    const GMTool* tool = UIMgr::GetPanel<GMTool>();
    if (!tool) return;
    if (tool->PanelState() == GMTool::GMPanelState::CreateItem) CreateItemAtMyInventory();
    if (tool->PanelState() == GMTool::GMPanelState::CreateGuildStorageItem) CreateItemAtGuildStorage();
}

void GMTool_ItemCreatePopup::CreateItemAtMyInventory() {
    // Sends one request for each piece; it runs at once, so the requests may capture local
    // variables by reference.
    const auto forEachPiece = [this](auto request) {
        for (uint64_t made = 0; made < createItemCount; ++made) request();
    };
    switch (CategoryOf(itemTid)) {
        case ItemCategory_ServerStack:
        case ItemCategory_NormalStack:
            if (!GetItemNormalByTid(itemTid)) return ToastError(Format("Item {0} has no row in its table.", itemTid));
            return void(MClient::ReqGMCommandAddStackableItem(itemTid, createItemCount));
        case ItemCategory_NormalUnique:
            return forEachPiece([this] { MClient::ReqGMCommandAddUniqueItem(itemTid); });
        case ItemCategory_Equip: {
            const Item_EquipTable* equip = GetItemEquipByTid(itemTid);
            // Equipment is asked for with the highest power of its group. If the equipment row or
            // the row for that power is missing, nothing is sent.
            const uint32_t power = equip ? GetItemEquipPowerMaxPowerByPowerGroup(equip->PowerGroup) : 0;
            if (!equip || !GetItemEquipPowerByPowerGroup(equip->PowerGroup, power)) return;
            return forEachPiece([&] { MClient::ReqGMCommandAddEquip(itemTid, itemEnchantGrade, power); });
        }
        case ItemCategory_Rune:
            return forEachPiece([this] { MClient::OnReqGMCommandAddRune(itemTid, itemEnchantGrade); });
        case ItemCategory_Crest:
            return forEachPiece([this] { MClient::OnReqGMCommandAddCrest(itemTid, itemEnchantGrade); });
        case ItemCategory_Accessory:
            return forEachPiece([this] { MClient::OnReqGMCommandAddAccessory(itemTid); });
        default:
            return;
    }
}

// Equipment goes out piece by piece with its grade, everything else as one request with the whole
// count. The generic handler lets both kinds of reply end in OnGuildStorageAnswer.
void GMTool_ItemCreatePopup::CreateItemAtGuildStorage() {
    const auto answered = [this](const auto& reply) { OnGuildStorageAnswer(reply); };
    if (CategoryOf(itemTid) != ItemCategory_Equip)
        return void(MClient::OnReqGmCommand_AddStackableItemToGuildAcquire(itemTid, createItemCount, {this, answered}));
    for (uint64_t made = 0; made < createItemCount; ++made)
        MClient::OnReqGMCommand_AddEquipToGuildAcquire(itemTid, itemEnchantGrade, {this, answered});
}

template <class Answer>
void GMTool_ItemCreatePopup::OnGuildStorageAnswer(const Reply<Answer>& reply) {
    // A reply can fail without carrying an error, and then nothing is shown.
    if (!reply) {
        if (reply.error)
            ToastError(Format("It failed with error {0}.",
                              protocol::NameOf(projectvosk_enum::eServerErrorCode(reply.error->Code))));
        return;
    }
    // The new entry is stored before the event is raised, so that listeners who read the storage
    // find it there.
    if (reply->Info) NetData::AddGuildStorageAcquireInfo(reply->Info);
    NetData::TriggerGlobalEvent(GlobalEventType::GuildStorage);
    if (const Item_InfoTable* row = GetItemInfoByTid(itemTid))
        UIPopUp::SetPopup(
            Format("{0} x{1} waits in the guild storage.", GetLocaleByTid(row->ItemName), createItemCount),
            PopUpBtnStyle::OK);
}
