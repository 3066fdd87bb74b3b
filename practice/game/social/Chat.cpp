// What players say, and to whom it goes. Neighbours answer when they are spoken to.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "platform/math/Random.h"
#include "platform/text/Text.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;
using namespace practice;
using GameCoreGroupLowData::ConfigNumber;
using projectvosk_enum::eChattingType;
using enum eServerErrorCode;

namespace {

// Checks nothing, so it also serves for what neighbours say. Words of a player come through
// LineOf.
NotiChatMsg Line(std::string_view name, uint64_t actor, std::string_view words, eChattingType type) {
    NotiChatMsg notice;
    auto& chat = notice.ChatInfo.Ensure();
    chat.eChattingType = type;
    chat.NickName = name;
    chat.Msg = words;
    chat.SenderActorOid = actor;
    return notice;
}
// Refuses blank and overlong words, both with ChatLengthOver. Spaces alone count as blank, but the
// length is taken from the untrimmed words, so spaces around them count too.
NotiChatMsg LineOf(const Player& player, std::string_view words, eChattingType type) {
    Require(!platform::Trimmed(words).empty() &&
                platform::TextLength(words) <= int(ConfigNumber(config::MostLettersOfChat)),
            ChatLengthOver);
    NotiChatMsg notice = Line(player.character->Info().NickName, player.character->Cuid(), words, type);
    notice.ChatInfo->serverId = uint32_t(player.serverId);
    return notice;
}

// The player here is the one who would hear it, and the name is the speaker's. Upper and lower
// case make no difference.
bool HasBlocked(const Player& player, std::string_view name) {
    return std::ranges::any_of(player.State().listChatBlockUserInfo, [&](const auto& user) {
        return platform::LowerCase(user->NickName) == platform::LowerCase(name);
    });
}

constexpr const char* kReplies[] = {"Hello!", "Good to see you.", "Well said.", "Ha! Tell me more.",
                                    "Off to the wood?"};
// This needs a Range that leaves out its upper end: with five replies the index runs from 0 to 4.
const char* Reply() { return kReplies[platform::Random::Range(0, int(std::size(kReplies)))]; }

// The nearest neighbour who heard it.
void AnswerNearby(Player& player) {
    // Neither pointer is checked here; the caller has already made sure that the player has an
    // actor.
    const Stage& stage = *StageOf(player);
    const Actor& speaker = *ActorOf(player);
    const Actor* nearest = nullptr;
    // Starts as the limit of hearing and shrinks to the closest found so far. With neighbours at
    // 30 and 12 the second one answers; one at exactly 40 hears nothing. Height is left out of the
    // distance.
    float best = 40;
    for (const auto& [id, actor] : stage.All()) {
        const auto way = actor->position - speaker.position;
        const float away = std::hypot(way.x, way.z);
        if (!FindNeighbour(id) || actor->IsDead() || away >= best) continue;
        best = away;
        nearest = actor.get();
    }
    if (!nearest) return;
    // Keeps the id and not the actor, which may be gone in two seconds. It is looked up again
    // then, and if it isn't found nobody answers.
    Later(player.server, 2, [id = nearest->Id()](PracticeServer& server) {
        if (const auto [actor, stage] = WhereIs(server, id); actor) Say(*stage, *actor, Reply());
    });
}

On<ReqSendNormalChat> say{[](Player& player, auto& request) {
    const Actor* actor = ActorOf(player);
    // Without an actor there is no place to speak from, so the words are dropped without a
    // refusal.
    if (!actor) return;
    StageOf(player)->Tell(*actor, LineOf(player, request.Msg, eChattingType::eChattingType_Normal));
    AnswerNearby(player);
}};

// Neighbours are looked up before players, so a name that fits both goes to the neighbour. The
// sender gets the line back as well, but only after the checks, so a refused whisper doesn't show
// up as said.
void Whisper(Player& player, std::string_view to, std::string_view words) {
    const NotiChatMsg line = LineOf(player, words, eChattingType::eChattingType_Whisper);
    if (const Neighbour* neighbour = FindNeighbour(to)) {
        Require(IsSignedIn(player.server, *neighbour), Party_NotFoundUser);
        player.Send(line);
        return Later(player.server, 2, [neighbour, cuid = player.character->Cuid()](PracticeServer& server) {
            // Looked up by id, because the player may have left before the answer comes.
            if (Player* reader = server.game.FindPlayer(cuid))
                reader->Send(Line(neighbour->name, neighbour->id, Reply(), eChattingType::eChattingType_Whisper));
        });
    }
    for (Player* other : player.server.game.Players()) {
        if (platform::LowerCase(other->character->Info().NickName) != platform::LowerCase(to)) continue;
        Require(!HasBlocked(*other, player.character->Info().NickName), ChatBlockUser);
        player.Send(line);
        return other->Send(line);
    }
    // Reached when nobody who is here has that name.
    throw Refused{Party_NotFoundUser};
}

On<ReqSendChat> send{[](Player& player, auto& request, auto& answer) {
    using enum eChattingType;
    const eChattingType type = request.Type;
    if (type == eChattingType_Whisper) return Whisper(player, request.TargetNickName, request.Msg);
    // Made before anything is paid, so a blank or overlong line costs nothing.
    const NotiChatMsg line = LineOf(player, request.Msg, type);
    if (type == eChattingType_Party) {
        const Company company = CompanyOf(player.server, player.character->Cuid());
        Require(!company.members.empty(), Party_PartyNotFound);
        TellParty(player.server, company, line);
        // Only the first neighbour among the members answers, since the return ends the search.
        for (const uint64_t cuid : company.members)
            if (const Neighbour* neighbour = FindNeighbour(cuid))
                return Later(player.server, 2, [neighbour](PracticeServer& server) {
                    // The party is looked up anew, so the reply goes to whichever one the
                    // neighbour belongs to by then.
                    TellParty(server, CompanyOf(server, neighbour->id),
                              Line(neighbour->name, neighbour->id, Reply(), eChattingType_Party));
                });
        return;
    }
    std::vector<Player*> listeners = player.server.game.Players();
    // World and Server reach everyone. Any other type needs a HeardBy entry that names its
    // listeners, or it is refused.
    if (type != eChattingType_World && type != eChattingType_Server) {
        const auto heardBy = HeardBy::Find(type);
        Require(heardBy, GameServerError);
        listeners = heardBy(player);
    }
    if (type == eChattingType_World) {
        answer.usedItemTid = ConfigNumber(config::WorldChatCostItem);
        answer.itemCount =
            TakeStack(player, ConfigNumber(config::WorldChatCostItem), ConfigNumber(config::WorldChatCostCount))->Cnt;
    }
    for (Player* listener : listeners) listener->Send(line);
}};

On<ReqChatMacro> macro{[](Player& player, auto& request, auto& answer) {
    // Slots count from 0, so with a limit of 10 the last one is 9.
    Require(request.Slot < ConfigNumber(config::ChatMacros), ChatMacro_CountOver);
    Require(platform::TextLength(request.Msg) <= int(ConfigNumber(config::MostLettersOfMacro)), ChatMacro_LegthOver);
    auto& macros = player.State().listChatMacroInfo;
    // What the slot held goes first, so a slot never has two macros. The new one lands at the end,
    // so the list isn't sorted by slot.
    std::erase_if(macros, [&](const auto& each) { return each->Slot == request.Slot; });
    auto& kept = protocol::Add(macros);
    kept.Slot = request.Slot;
    kept.Msg = request.Msg;
    answer.ChatMacroInfo = macros.back();
    player.Remember();
}};

On<ReqChatBlockUser> block{[](Player& player, auto& request, auto& answer) {
    auto& blocked = player.State().listChatBlockUserInfo;
    const std::string name = platform::LowerCase(request.NickName);
    const auto isIt = [&](const auto& user) { return platform::LowerCase(user->NickName) == name; };
    answer.IsDelete = request.IsDelete;
    auto& user = answer.ChatBlockUserinfo.Ensure();
    if (request.IsDelete) {
        const auto found = std::ranges::find_if(blocked, isIt);
        Require(found != blocked.end(), Party_NotFoundUser);
        // Copied before the erase, which ends the life of the iterator.
        user = **found;
        blocked.erase(found);
    } else {
        const Neighbour* neighbour = FindNeighbour(request.NickName);
        const Character* character = neighbour ? nullptr : player.server.accounts.FindCharacter(request.NickName);
        Require(neighbour || character, Party_NotFoundUser);
        // A full list and a name that is already on it get the same refusal.
        Require(blocked.size() < ConfigNumber(config::MostBlockedUsers) && std::ranges::none_of(blocked, isIt),
                AlertAdd_Full);
        // Keeps the name as its owner writes it, not as it was typed in the request.
        user.NickName = neighbour ? std::string(neighbour->name) : std::string(character->Info().NickName);
        user.CharacterTid = neighbour ? neighbour->character : uint32_t(character->Info().CharacterTid);
        blocked.push_back(answer.ChatBlockUserinfo);
    }
    player.Remember();
}};

}  // namespace
