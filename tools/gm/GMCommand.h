#pragma once
#include <vector>

#include "libs/common/QVCommandProvider.h"

// The testers' command line: "item tid 220101 5" asks the server for five potions. For equipment the number is its
// enchant grade; letters in capitals are no command.
class GMCommand {
public:
    GMCommand();
    // Answers the line in small letters if it names something that can be asked for, else nothing.
    std::string SetCommand(std::string_view command);

private:
    void AddCommand(const std::string& key, const std::string& option, QVCommandProvider::Handler handler);
    static void CheatCreateItem(std::string_view param);

    QVCommandProvider commandProb;
    std::vector<std::string> keyList;
};
