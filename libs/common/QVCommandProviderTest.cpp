/*
 * Runs tables of lines through the provider in both modes. The fixture registers handlers that
 * return text, for replacement, and handlers that write to a shared string, for shell commands, so
 * each mode is judged by its own kind of effect.
 */
#include "libs/common/QVCommandProvider.h"

#include <gtest/gtest.h>

#include "platform/text/Text.h"

namespace {

struct CommandTest : testing::Test {
    CommandTest() {
        provider.AddCommandHandler(
            "wrap", "x", [](const QVCommandSet& command) { return "[" + std::string(command.textParam) + "]"; });
        // Ignores its parameter, so "bare" proves that the empty option was chosen.
        provider.AddCommandHandler("wrap", "", [](const QVCommandSet&) { return std::string("bare"); });
        provider.AddCommandHandler("up", "all", [](const QVCommandSet& command) {
            return platform::UpperCase(std::string(command.textParam));
        });
        for (const char* option : {"tid", "equip"})
            provider.AddCommandHandler("item", option, [this](const QVCommandSet& command) {
                // Records option and parameter, since the shell pass gives no handler result back.
                ran += std::string(command.textOption) + "(" + std::string(command.textParam) + ")";
                return std::string("ignored");
            });
    }
    QVCommandProvider provider;
    std::string ran;
};

}  // namespace

TEST_F(CommandTest, ReplacesBlocksFromTheInsideOut) {
    // An unknown option leaves its block's text, which the next one in the chain still wraps. In
    // the malformed lines even the sound first block stays unreplaced.
    const struct {
        const char *line, *result;
    } cases[] = {
        {"", ""},
        {"plain", "plain"},
        {"Hi {wrap:x}a{up:all}b{/up}c{/wrap} end", "Hi [aBc] end"},
        {"{wrap:x,x}q{/wrap}", "[[q]]"},
        {"a{wrap:x}q{/wrap}{wrap:x}r{/wrap}b", "a[q][r]b"},
        {"{wrap:x}{up:all}a{/up}{up:all}a{/up}{/wrap}", "[AA]"},
        {"{wrap}q{/wrap}", "bare"},
        {"{wrap:y}q{/wrap}", "{wrap:y}q{/wrap}"},
        {"{wrap:x,y,x}q{/wrap}", "[{wrap:x,y,x}q{/wrap}]"},
        {"{wrap:x}q{/up}", "{wrap:x}q{/up}"},
        {"{wrap:x}a{/wrap}{wrap:x}b", "{wrap:x}a{/wrap}{wrap:x}b"},
        {"{/wrap}a{wrap:x}", "{/wrap}a{wrap:x}"},
        {"{wrap:x", "{wrap:x"},
    };
    for (const auto& [line, result] : cases) EXPECT_EQ(provider.Interpret(line, Type_Replace), result);
}

TEST_F(CommandTest, RunsWhatTheWordsName) {
    // Two spaces make an empty word, for which "item" has no handler, so nothing runs. Keys are
    // matched with their case.
    const struct {
        const char *line, *ran;
    } cases[] = {
        {"item tid 5 10", "tid(5 10)"},
        {"item tid equip 5", "tid(5)equip(5)"},
        {"item tid tid", "tid()tid()"},
        {"item 5", ""},
        {"item  tid 5", ""},
        {"give tid 5", ""},
        {"ITEM tid 5", ""},
        {"{up:all}a{/up} item", ""},
    };
    for (const auto& [line, expected] : cases) {
        // The record grows with each handler, so it has to be emptied before the next line.
        ran.clear();
        // Running a command doesn't alter the line that comes back.
        EXPECT_EQ(provider.Interpret(line, Type_Shell), line);
        EXPECT_EQ(ran, expected) << line;
    }
    EXPECT_EQ(provider.Interpret("item tid {wrap:x}5{/wrap}", Type_Shell | Type_Replace), "item tid [5]");
    EXPECT_EQ(ran, "tid([5])");
}

TEST_F(CommandTest, KeepsTheFirstOfTwoHandlers) {
    EXPECT_THROW(provider.AddCommandHandler("wrap", "x", [](const auto&) { return std::string(); }), std::out_of_range);
    // The refused handler would have returned an empty text.
    EXPECT_EQ(provider.Interpret("{wrap:x}a{/wrap}", Type_Replace), "[a]");
}
