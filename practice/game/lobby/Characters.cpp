// The way from the front end to the list of characters, and what can be done there.
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Words.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/NameFilterTable.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/world/Travel.h"
#include "practice/login/Servers.h"
#include "protocol/message_contents.h"
#include "protocol/record_character.h"

using namespace projectvosk_messages;
using practice::eServerErrorCode;
using practice::On;
using projectvosk_enum::eKickType;

namespace {

// 600,000 in all, ten minutes, added to the time of the first request.
constexpr int64_t kDeletionWaits = 10 * 60'000;  // milliseconds
// The stat limit applies to the class's base value and the chosen points together.
constexpr int kLongestName = 12, kHighestStat = 60;

On<ReqSelectContentsServer, Step::Connected> selectServer{[](Player& player, auto& request, auto&) {
    const auto state = FindServer(player.server, request.server_id);
    Require(state && state->isOpen, eServerErrorCode::LoginError_InvalidServer);
    // Kept for login, which refuses a request that names another server. The step set next is the
    // one login is registered for.
    player.serverId = request.server_id;
    player.step = Step::ServerSelected;
    player.Move();
}};

On<ReqGameServerLogin, Step::ServerSelected> login{[](Player& player, auto& request, auto& answer) {
    Account* account = player.server.accounts.Find(request.Auid);
    // An account with an empty key is refused outright. Otherwise a request with an empty key
    // would match it.
    Require(account && !account->certKey.empty() && request.CertKey == account->certKey,
            eServerErrorCode::LoginError_InvalidCertification);
    Require(int32_t(request.ServerId) == player.serverId, eServerErrorCode::NotMatchServerId);
    // A ticket that ends exactly now is already too late.
    Require(account->ticketEnds > Accounts::Now(), eServerErrorCode::LoginError_TooLate);
    // Set only after all checks, so a refused login leaves the player without an account and at
    // the old step.
    player.account = account;
    player.step = Step::SignedIn;
    player.server.accounts.loss.clear();  // the title has told it
    player.server.game.KickOthers(player, eKickType::eKickType_DuplicateLogin);
    ListCharacters(player, answer);
    answer.IsTestMode = false;
    answer.ServerDt = Accounts::Now();
}};

void LeaveWorld(Player& player, ResLogOutCharacterSelect& answer) {
    // The stage is left while the character is still set, and the time is written before Remember
    // so that it is part of what is kept. Only then is the character let go. There may be none,
    // when the request is repeated from the list; the list is then simply sent again.
    practice::LeaveStage(player);
    if (player.character) player.character->lastConnDT = Accounts::Now();
    player.Remember();
    player.character = nullptr;
    player.step = Step::SignedIn;
    ListCharacters(player, answer);
}

// Whoever missed the answer asks again.
On<ReqLogOutCharacterSelect, Step::SignedIn> logout{
    [](Player& player, auto&, auto& answer) { LeaveWorld(player, answer); }};

// A mark on the player that LeadBack sets and the tick below clears. The leaving is put off until
// then, so whoever calls LeadBack can go on using the character.
struct WayBack {
    bool isDue = false;
};
practice::Tick lead{0.1, [](PracticeServer& server, double) {
                        // The exchange reads and clears the mark in one go. However often LeadBack
                        // was called since the last tick, the player is led back once and gets one
                        // message.
                        for (Player* player : server.game.Players())
                            if (std::exchange(player->parts.Get<WayBack>().isDue, false)) {
                                ResLogOutCharacterSelect answer;
                                LeaveWorld(*player, answer);
                                player->Send(std::move(answer));
                            }
                    }};

On<ReqCreateCharacter, Step::SignedIn> create{[](Player& player, auto& request, auto& answer) {
    const auto state = FindServer(player.server, player.serverId);
    Require(state && state->takesNewCharacters, eServerErrorCode::LockCharacterCreate);
    // With 4 slots, the fourth character can still be made and the fifth is refused.
    Require(CharactersOf(player).size() < player.account->characterSlots, eServerErrorCode::ExtendCharacterSlot_Max);
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(request.CharacterId);
    Require(row && row->CreateOpen, eServerErrorCode::ClassNotAllowed);
    // The first term is widened, so the whole sum is done in 64 bits and huge numbers cannot wrap
    // round to the right total. The points must be spent exactly: with 10 to give, 4 + 3 + 2 + 1
    // passes and a sum of 9 does not. A base of 55 takes 5 more, not 6.
    const uint64_t spent = uint64_t(request.StrStat) + request.DexStat + request.IntStat + request.ConStat;
    Require(spent == row->UserSettingGetStatPoint && row->STR + request.StrStat <= kHighestStat &&
                row->DEX + request.DexStat <= kHighestStat && row->INT + request.IntStat <= kHighestStat &&
                row->CON + request.ConStat <= kHighestStat,
            eServerErrorCode::NotUsedStatPoint);
    CheckName(player, request.NickName);

    auto character = std::make_unique<Character>();
    character->server = player.serverId;
    auto& info = character->state.CharInfo.Ensure();
    info.NickName = request.NickName;
    // These are the chosen points alone; the class's base values are not added here.
    info.StrStat = request.StrStat;
    info.DexStat = request.DexStat;
    info.IntStat = request.IntStat;
    info.ConStat = request.ConStat;
    FillNewCharacter(player.server, *character, *player.account, *row);
    // AddCharacter runs before push_back, so if the disk refuses, no entry gets into the answer
    // and the client is told DBError.
    try {
        answer.CharSelectionInfos.push_back(
            SelectionInfo(player.server.accounts.AddCharacter(*player.account, std::move(character))));
    } catch (const DiskRefuses&) {
        throw Refused{eServerErrorCode::DBError};
    }
}};

On<ReqDeleteCharacter, Step::SignedIn> remove{[](Player& player, auto& request, auto& answer) {
    Character& character = OwnCharacter(player, request.Cuid);
    Require(int64_t(character.Info().MaxAchieveLevel) >=
                GameCoreGroupLowData::GetConfigValue1_Tid(config::CharacterDeleteLevel),
            eServerErrorCode::LevelNotAllowed);
    // Nobody could take a master's place.
    Require(!practice::Guilds::Of(player.server).FindOf(character.Cuid()), eServerErrorCode::DeleteCharacter_Guild);
    // A second request does not start the wait anew. Asked at 0 and again at 60,000, both answers
    // say 600,000.
    if (character.deleteDT == kNoDate) character.deleteDT = Accounts::Now() + kDeletionWaits;
    player.Remember();
    answer.Cuid = request.Cuid;
    answer.DeleteDT = character.deleteDT;
}};

On<ReqDeleteCharacterCancel, Step::SignedIn> restore{[](Player& player, auto& request, auto& answer) {
    // Restoring a character that was not due for deletion changes nothing and is no error.
    OwnCharacter(player, request.Cuid).deleteDT = kNoDate;
    player.Remember();
    answer.Cuid = request.Cuid;
}};

}  // namespace

void CheckName(const Player& player, std::string_view name) {
    const int length = platform::TextLength(name);
    // Trimming serves only to refuse names made of blanks. The length is that of the name as
    // typed, outer spaces included.
    Require(!platform::Trimmed(name).empty() && length <= kLongestName, eServerErrorCode::LoginError_InvalidParameter);
    const platform::Pattern forbidden(
        GameCoreGroupLowData::GetConfigValue3ByCountryType(config::NicknameForbidden, true));
    Require(!forbidden.FoundIn(name), eServerErrorCode::LoginError_InvalidParameter);
    // Spaces and capitals cannot hide a word: "B a D" is searched as "bad". The filter words are
    // compared as they stand, so one with a capital or a space in it would never be found.
    const std::string plain = platform::LowerCase(platform::Replaced(name, " ", ""));
    for (const auto* word : GameCoreGroupLowData::GetNameFilter())
        Require(plain.find(word->TextFilter) == plain.npos, eServerErrorCode::LoginError_InvalidParameter);
    // Characters are compared within the player's server, neighbours without regard to it. Both
    // get the name as typed, not the plain form.
    Require(!player.server.accounts.IsNameTaken(name, player.serverId) && !practice::FindNeighbour(name),
            eServerErrorCode::Message_Duplicated);
}
void LeadBack(Player& player) { player.parts.Get<WayBack>().isDue = true; }
