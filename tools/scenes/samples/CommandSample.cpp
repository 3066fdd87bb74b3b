/*
 * Fills a command provider with handlers, each under a key and an option, and has it interpret two
 * fixed texts. The constructor registers them all, so both Process methods find the same set and
 * return what Interpret makes of their text.
 */
#include "tools/scenes/samples/CommandSample.h"

#include "platform/base/Log.h"
#include "platform/text/Format.h"

static std::string Told(const QVCommandSet& command) {
    return platform::Format("{0}, {1}, {2}", command.textKey, command.textOption, command.textParam);
}
// Answers the same text as Told, and logs it as well.
static std::string DebugTest(const QVCommandSet& command) {
    const std::string text = Told(command);
    platform::Log::Info("Samples", "{}", text);
    return text;
}

CommandText_Example::CommandText_Example() {
    for (const char* option : {"0", "1", "2", "3", "-a", "-b"}) commandProb.AddCommandHandler("0", option, Told);
    commandProb.AddCommandHandler("1", "0", Told);
    for (const char* option : {"0", "-a", "-b"}) commandProb.AddCommandHandler("print", option, DebugTest);
    commandProb.AddCommandHandler("GetInfo", "all", DebugTest);
}

std::string CommandText_Example::Process_Replace() {
    return commandProb.Interpret(
        "Comment_Head{0:0}abc{0:3}{0:-a,-b}based{/0}{1:0}Param_1{/1}{/0}ghi{/0}Comment_Middle{0:2}{/0}Comment_Middle2"
        "{0:2}{/0}Comment_Tail",
        Type_Replace);
}
// Both flags are given, as the line has a shell command and also a piece in braces.
std::string CommandText_Example::Process_Shell() {
    return commandProb.Interpret("print -a -b -c status {0:1}abc{/0}", Type_Shell | Type_Replace);
}
