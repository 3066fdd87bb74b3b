/*
 * Keeps the letters that bring goods to a character or to a whole account, and hands the goods
 * over. SendMail creates equipment and runes at once, places them in the mail and lets ContentsGsn
 * name the record; for stacks ContentsGsn is the item's id, and nothing is given until the letter
 * is opened. The receive handler opens the letters asked for one by one, reports them and then
 * deletes them. At login, expired letters are dropped together with the equipment or rune inside.
 * Character letters live in the character's state and account letters in AccountMail, and both
 * lists go through the same steps.
 */
#include "practice/game/social/Mails.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MailTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemPosition;
using razevazurov_urediv::MailInfo;
using razevazurov_urediv::StackableItemCountInfo;

namespace practice {

namespace {

constexpr uint32_t kWaits = 0, kTaken = 1;

// What belongs to all characters of an account.
struct AccountMail {
    static constexpr std::string_view kName = "mail";
    std::vector<Shared<MailInfo>> letters;
    // Set once the account's welcome letter has gone out, so that a second character doesn't bring
    // another.
    bool isWelcome = false;
    void Keep(Keeper& keep) {
        keep("letters", letters);
        keep("isWelcome", isWelcome);
    }
};

// Who reads it next learns of it, too.
LoginAnswer mailbox{[](Player& player, ResCharacterLogin& answer) {
    answer.listAccountMailInfo = player.account->kept.Get<AccountMail>().letters;
}};

// T is deduced from the field, so the same call fits equipment and runes even where they store the
// position in different types.
template <class T>
void Put(T& position, eItemPosition to) {
    position = T(to);
}

// Moves a piece out of the mail without creating anything: the record already stands among the
// owned ones, just its position changes, and the answer shares the same record. If it is gone, the
// letter is refused before anything is changed.
template <class T>
void Take(const std::vector<Shared<T>>& owned, uint64_t gsn, std::vector<Shared<T>>& received) {
    const auto item = std::ranges::find_if(owned, [=](const auto& each) { return each->Gsn == gsn; });
    Require(item != owned.end(), eServerErrorCode::ItemNotFoundInInven);
    Put((*item)->ItemPosition, eItemPosition::ItemPosition_Inventory);
    received.push_back(*item);
}

// Gives the item's table id, which RequireRoom needs. For equipment and runes the letter holds a
// record's serial, so the Tid is looked up, with 0 if there is no such record. For a stack
// ContentsGsn is the id itself, such as 220101.
uint32_t ItemOf(const Player& player, const MailInfo& letter) {
    const auto tidOf = [&](const auto& records) {
        const auto item =
            std::ranges::find_if(records, [&](const auto& each) { return each->Gsn == letter.ContentsGsn; });
        return item == records.end() ? 0 : uint32_t((*item)->Tid);
    };
    if (eItemCategory(uint32_t(letter.ContentsType)) == eItemCategory::ItemCategory_Equip)
        return tidOf(player.State().EquipmentInfos);
    if (eItemCategory(uint32_t(letter.ContentsType)) == eItemCategory::ItemCategory_Rune)
        return tidOf(player.State().listRuneInfo);
    return uint32_t(letter.ContentsGsn);
}

void Open(Player& player, MailInfo& letter, ResRecvMail& answer) {
    const auto kind = eItemCategory(uint32_t(letter.ContentsType));
    // Comes before any change, so a letter there is no room for stays whole and can be opened
    // later.
    RequireRoom(*player.character, {{ItemOf(player, letter), letter.ContentsCnt}});
    if (kind == eItemCategory::ItemCategory_Equip) {
        Take(player.State().EquipmentInfos, letter.ContentsGsn, answer.recv_equip_array);
    } else if (kind == eItemCategory::ItemCategory_Rune) {
        Take(player.State().listRuneInfo, letter.ContentsGsn, answer.recv_rune_array);
    } else {
        const uint32_t tid = uint32_t(letter.ContentsGsn);
        const uint64_t now = GiveStack(player, tid, letter.ContentsCnt)->Cnt;
        // The answer carries totals, not gains, and one entry per item. With no potions owned,
        // letters of 30 and 7 first give an entry of 30, which is then replaced by one of 37.
        std::erase_if(answer.recv_stack_array, [=](const auto& other) { return other->Tid == tid; });
        auto& stack = protocol::Add(answer.recv_stack_array);
        stack.Tid = tid;
        stack.Cnt = now;
    }
    // Marked last, after everything that can refuse, so a refused letter still waits.
    letter.StateType = kTaken;
    letter.LastUpdateDT = Accounts::Now();
}

// What there is no room for stays.
On<ReqRecvMail> receive{[](Player& player, auto& request, auto& answer) {
    // The reason given if not a single letter opens. It starts as "nothing to receive" and is
    // overwritten by the latest refusal, such as a lack of room.
    auto full = eServerErrorCode::Mail_CanRecvMailEmpty;
    const auto open = [&](std::vector<Shared<MailInfo>>& letters, std::vector<Shared<MailInfo>>& opened) {
        for (const auto& letter : letters) {
            const bool isAsked =
                std::ranges::find(request.gsn_array, uint64_t(letter->MailGsn)) != request.gsn_array.end();
            // Serials that are unknown, expired or already taken are passed over without an error,
            // so a repeated request can't pay twice.
            if (!isAsked || IsOver(letter->ExpireDT) || letter->StateType != kWaits) continue;
            // Caught for each letter, so that one refusal doesn't stop those after it.
            try {
                Open(player, *letter, answer);
                opened.push_back(letter);
            } catch (const Refused& refusal) {
                full = refusal.code;
            }
        }
    };
    // The character's own letters come first and so have the first claim on the room left.
    open(player.State().listUnitMailInfo, answer.character_mail_array);
    open(player.account->kept.Get<AccountMail>().letters, answer.account_mail_array);
    // One opened letter is enough for success; refusals of the others then go unreported, and
    // those letters simply remain.
    Require(!answer.character_mail_array.empty() || !answer.account_mail_array.empty(), full);
    // They are told once more, and then forgotten.
    const auto isTaken = [](const auto& letter) { return letter->StateType == kTaken; };
    // The answer holds its own shared pointers, so the letters can leave the stored lists and
    // still be sent.
    std::erase_if(player.State().listUnitMailInfo, isTaken);
    std::erase_if(player.account->kept.Get<AccountMail>().letters, isTaken);
    player.Remember();
}};

// With what nobody took out of it in time.
LoginGain dropExpired{[](Player& player) {
    const auto drop = [&](std::vector<Shared<MailInfo>>& letters) {
        std::erase_if(letters, [&](const auto& letter) {
            if (!IsOver(letter->ExpireDT)) return false;
            const auto isInIt = [&](const auto& item) { return item->Gsn == letter->ContentsGsn; };
            const auto kind = eItemCategory(uint32_t(letter->ContentsType));
            // Equipment and runes exist from the moment a letter is sent, so they must go with it,
            // or they would stay owned with a position in a letter that is gone. A stack was never
            // given, so there is nothing to take back.
            if (kind == eItemCategory::ItemCategory_Equip) std::erase_if(player.State().EquipmentInfos, isInIt);
            if (kind == eItemCategory::ItemCategory_Rune) std::erase_if(player.State().listRuneInfo, isInIt);
            player.Remember();
            return true;
        });
    };
    drop(player.State().listUnitMailInfo);
    drop(player.account->kept.Get<AccountMail>().letters);
}};

}  // namespace

// Everything that can be wrong with the row or the category is checked before the piece is made,
// so a refused call leaves no equipment or rune without a letter.
Shared<MailInfo> SendMail(Owner to, const Letter& letter) {
    const MailTable* row = GameCoreGroupLowData::GetMailInfoByTid(letter.mail);
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(letter.item);
    Require(row && item, eServerErrorCode::Mail_TDataNotFound);
    constexpr uint8_t kOfCharacter = 1;
    const auto kind = item->ItemCategory;
    auto mail = protocol::New<MailInfo>();
    mail->ContentsGsn = letter.item;
    if (kind == eItemCategory::ItemCategory_Equip || kind == eItemCategory::ItemCategory_Rune) {
        // Such a record belongs to one character's state, where the other characters of the
        // account couldn't find it.
        Require(row->MailType == kOfCharacter, eServerErrorCode::WrongItemCategory);
        // From here on the letter refers to the one record by its serial, replacing the item id
        // set above.
        const auto wrap = [&](auto& record) {
            Put(record.ItemPosition, eItemPosition::ItemPosition_Mail);
            mail->ContentsGsn = record.Gsn;
        };
        if (kind == eItemCategory::ItemCategory_Equip)
            wrap(*GiveEquipment(to, letter.item, letter.enchantGrade));
        else
            wrap(*GiveRune(to, letter.item, letter.enchantGrade));
    } else {
        Require(kind == eItemCategory::ItemCategory_ServerStack || kind == eItemCategory::ItemCategory_NormalStack,
                eServerErrorCode::WrongItemCategory);
    }
    mail->MailGsn = to.server.accounts.NewSerial();
    mail->MailId = row->TID;
    mail->ContentsType = uint32_t(kind);
    mail->ContentsCnt = letter.count;
    mail->ContentsExpireDT = kNoDate;
    mail->CreateDT = mail->LastUpdateDT = Accounts::Now();
    // LifeTime is in seconds and dates are in milliseconds: 604,800 becomes 604,800,000, a week.
    // It is widened before multiplying so that long times don't overflow. A LifeTime of 0 means
    // the letter never expires.
    mail->ExpireDT = row->LifeTime ? Accounts::Now() + int64_t(row->LifeTime) * 1000 : kNoDate;
    if (row->MailType == kOfCharacter)
        to.State().listUnitMailInfo.push_back(mail);
    else if (Account* account = to.server.accounts.Find(to.character.Info().Auid))
        account->kept.Get<AccountMail>().letters.push_back(mail);
    to.server.accounts.MarkChanged();
    NotiAddMailUpdate notice;
    notice.listMailInfo.push_back(mail);
    // A character can get a letter with no player attached, as the welcome below does; it is then
    // found in the stored list later.
    if (to.player) to.player->Send(notice);
    return mail;
}

// For the first days.
static NewCharacter welcome{[](PracticeServer& server, Character& character) {
    constexpr uint32_t kFromVillage = 1, kToAccount = 2;
    constexpr uint32_t kPotion = 220101, kHorn = 239101;
    SendMail({server, character}, {.mail = kFromVillage, .item = kPotion, .count = 30});
    Account* account = server.accounts.Find(character.Info().Auid);
    // std::exchange sets the flag and returns its old value, so the first character of an account
    // triggers the letter and later ones don't. Without an account the flag isn't touched.
    if (account && !std::exchange(account->kept.Get<AccountMail>().isWelcome, true))
        SendMail({server, character}, {.mail = kToAccount, .item = kHorn, .count = 5});
}};

}  // namespace practice
