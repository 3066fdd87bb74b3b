/*
 * Gives features the state of the character in play, a way to send a client off, and the table in
 * which an answerer registers itself on construction and is later found by its request type.
 */
#include "practice/game/Player.h"

#include <map>
#include <stdexcept>

#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "protocol/message_contents.h"

projectvosk_messages::ResCharacterLogin& Player::State() const {
    if (!character) throw std::logic_error("no character is in play");
    return character->state;
}

void Player::Remember() const { server.accounts.MarkChanged(); }

// Queues the reason first and then only sets a flag, so the caller goes on with a player that
// still exists.
void Player::Kick(projectvosk_enum::eKickType why) {
    projectvosk_messages::NotiSeverKick notice;
    notice.kick_type = why;
    Send(std::move(notice));
    isToGo = true;
}

namespace practice {

static std::map<int32_t, const Answerer*>& Answerers() {
    static std::map<int32_t, const Answerer*> answerers;
    return answerers;
}

Answerer::Answerer(int32_t requestType, Step needs) : needs(needs) {
    // emplace keeps an existing entry and reports false, so a second answerer for a type throws
    // rather than replacing the first.
    if (!Answerers().emplace(requestType, this).second)
        throw std::logic_error("two functions answer message " + std::to_string(requestType));
}

const Answerer* Answerer::Find(int32_t requestType) {
    const auto found = Answerers().find(requestType);
    return found == Answerers().end() ? nullptr : found->second;
}

}  // namespace practice
