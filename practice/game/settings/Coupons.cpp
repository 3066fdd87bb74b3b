// Gifts for codes that players type on the coupon page.
#include <algorithm>
#include <set>

#include "practice/PracticeServer.h"
#include "practice/content/Pages.h"
#include "practice/game/Hooks.h"
#include "practice/game/social/Mails.h"

namespace practice {

namespace {

constexpr uint32_t kMail = 2060001;

struct Gift {
    const char* code;
    uint32_t item;
    uint64_t count;
};
// Codes are compared exactly, capitals included.
constexpr Gift kGifts[] = {{"WELCOME", 220101, 30}};

// Kept with the account, so a code used by one character is used up for the others of that
// account, too.
struct UsedCodes {
    static constexpr std::string_view kName = "coupons";
    std::set<std::string> codes;
    void Keep(Keeper& keep) { keep("codes", codes); }
};

Tick send{
    1, [](PracticeServer& server, double) {
        for (const TypedCode& typed : TakeTypedCodes()) {
            Character* character = server.accounts.FindCharacter(typed.character);
            Account* account = character ? server.accounts.Find(character->Info().Auid) : nullptr;
            const auto gift = std::ranges::find(kGifts, typed.code, &Gift::code);
            // The insertion stands last, so only a known code from an existing account is written
            // down; it fails for a code used before, and no second mail goes out.
            if (!account || gift == std::end(kGifts) || !account->kept.Get<UsedCodes>().codes.insert(typed.code).second)
                continue;
            // Someone who isn't playing gets the mail as well, through the stored character.
            Player* player = server.game.FindPlayer(typed.character, Step::CharacterSelected);
            SendMail(player ? Owner(*player) : Owner(server, *character),
                     {.mail = kMail, .item = gift->item, .count = gift->count});
        }
    }};

}  // namespace

}  // namespace practice
