#pragma once
#include <string_view>
#include <vector>

#include "practice/game/Hooks.h"
#include "practice/game/Player.h"
#include "protocol/record_character.h"

struct CharacterTable;

// The account's characters on the player's server, the last played first.
std::vector<Character*> CharactersOf(const Player& player);
// One of them, or a refusal.
Character& OwnCharacter(const Player& player, uint64_t cuid);
protocol::Shared<razevazurov_urediv::CharSelectionInfo> SelectionInfo(const Character& character);
uint32_t WornWeapon(const Character& character);  // its item; 0 for bare hands
// Whose shape it has taken; null for its own.
const razevazurov_urediv::PolymorphInfo* WornPolymorph(const Character& character);
protocol::Shared<razevazurov_urediv::UserSlotInfo> UserSlots(const Account& account);
bool IsCreationClosed(const Player& player);

// What sign-in and the way back from the world both tell.
template <class Answer>
void ListCharacters(const Player& player, Answer& answer) {
    for (Character* character : CharactersOf(player)) {
        answer.CharSelectionInfos.push_back(SelectionInfo(*character));
        practice::Listing::RunAll(player, *answer.CharSelectionInfos.back());
    }
    answer.UserSlotInfo = UserSlots(*player.account);
    answer.is_limit_char_create = IsCreationClosed(player);
}

void CheckName(const Player& player, std::string_view name);  // refuses one that no character may have now

// Sends a player out of the world and back to the characters, once the request that is in work was answered.
void LeadBack(Player& player);

// Where beginners start: at the first place of the first stage that takes them.
void PlaceAtStart(Character& character);

// Makes a complete beginner of a new character: what the client expects of anybody who logs in, and what the game gives
// each class to start with.
void FillNewCharacter(PracticeServer& server, Character& character, const Account& account, const CharacterTable& row);
