#pragma once
#include <string>
#include <string_view>

// The game's pages on the web. One without a host of its own lies where the game's data comes from.
std::string AddressOfPage(std::string_view page, std::string_view information = {});
void ShowPage(std::string_view page, std::string_view information = {});  // in the player's browser, if there is one
std::string WordsOfPage(std::string_view page);                           // of its HTML, a paragraph a line
