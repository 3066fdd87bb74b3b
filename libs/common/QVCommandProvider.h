#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "libs/common/QVMultipleKeyDictionary.h"

// What the handler of a text command learns.
struct QVCommandSet {
    std::string_view textLine;  // the whole command, or the whole block with its tags
    std::string_view textKey, textOption;
    std::string_view textParam;
};

enum CommandType : uint32_t { Type_Shell = 1, Type_Replace = 2 };

// Runs typed commands by their key and option words:
//
//     provider.AddCommandHandler("item", "tid", [](const QVCommandSet& command) { ...; return std::string(); });
//     provider.Interpret("item tid 5 10", Type_Shell);  // runs it with "5 10"
//
// Type_Replace puts what handlers return in the place of blocks, the inner ones first:
// "{string:lower}{check:cheat}Text{/check}{/string}". Several options, separated by commas, form a chain. A line that
// is no sound nest of blocks stays as it is and runs nothing.
class QVCommandProvider {
public:
    using Handler = std::function<std::string(const QVCommandSet&)>;

    // Throws std::out_of_range when the pair has a handler.
    void AddCommandHandler(std::string textKey, std::string textOption, Handler handler);
    // Answers the line after replacement, which is also the one that runs.
    std::string Interpret(std::string_view commandLine, uint32_t commandType);
    void ShowDebugInfo(bool show) { showDebug = show; }

private:
    struct Block;
    std::string ProcessReplace(std::string_view line);
    std::string Process(const Block& block);
    void ProcessShell(std::string_view line);

    QVMultipleKeyDictionary<std::string, std::string, Handler> commandRegistry;
    bool showDebug = false;
};
