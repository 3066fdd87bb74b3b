/*
 * Interprets a line in up to two passes: block replacement, then a run of the resulting line as a
 * command. Replacement first parses the line into a tree of blocks and then evaluates it from the
 * inside out, so a malformed line is given back before a handler has run. Both passes look
 * handlers up in the same registry by key and option.
 */
#include "libs/common/QVCommandProvider.h"

#include <vector>

#include "platform/base/Log.h"

// {key:option}param{/key}
struct QVCommandProvider::Block {
    // The views point into the line being interpreted, so a block mustn't outlive that text.
    size_t begin = 0, bodyBegin = 0;
    std::string_view textLine, key, option, param;
    std::vector<Block> inner;
    bool isPlain = false;
};

void QVCommandProvider::AddCommandHandler(std::string textKey, std::string textOption, Handler handler) {
    if (!commandRegistry.Add(textKey, textOption, std::move(handler)))
        throw std::out_of_range("HalcyCommandHash::AddCommand - Duplicate options in key.");
}

std::string QVCommandProvider::Interpret(std::string_view commandLine, uint32_t commandType) {
    // Replacement comes first so that the command sees the finished text: "item tid
    // {wrap:x}5{/wrap}" can run as "item tid [5]".
    std::string line = commandType & Type_Replace ? ProcessReplace(commandLine) : std::string(commandLine);
    if (commandType & Type_Shell) ProcessShell(line);
    return line;
}

// Reads the whole line before any handler runs.
std::string QVCommandProvider::ProcessReplace(std::string_view line) {
    // A stack of blocks still waiting for their closing tag, and the finished outermost pieces in
    // reading order.
    std::vector<Block> open, top;
    size_t plainFrom = 0;
    for (size_t at = line.find('{'); at != line.npos; at = line.find('{', at + 1)) {
        const size_t end = line.find('}', at);
        if (end == line.npos) return std::string(line);
        const std::string_view tag = line.substr(at + 1, end - at - 1);
        // Plain text is kept as a piece of its own outside blocks; inside one it's already part of
        // the parameter.
        if (open.empty()) top.push_back({.textLine = line.substr(plainFrom, at - plainFrom), .isPlain = true});
        if (!tag.starts_with('/')) {
            // Without a colon the whole tag is the key and the option is empty. What follows a
            // second colon is dropped.
            const size_t colon = std::min(tag.find(':'), tag.size());
            const std::string_view option = tag.substr(std::min(colon + 1, tag.size()));
            open.push_back({.begin = at,
                            .bodyBegin = end + 1,
                            .key = tag.substr(0, colon),
                            .option = option.substr(0, option.find(':'))});
            continue;
        }
        // A closing tag has to name the innermost open block, so crossed blocks leave the line as
        // it is.
        if (open.empty() || open.back().key != tag.substr(1)) return std::string(line);
        Block block = std::move(open.back());
        open.pop_back();
        block.textLine = line.substr(block.begin, end + 1 - block.begin);
        block.param = line.substr(block.bodyBegin, at - block.bodyBegin);
        (open.empty() ? top : open.back().inner).push_back(std::move(block));
        plainFrom = end + 1;
    }
    if (!open.empty()) return std::string(line);

    std::string result;
    for (const Block& block : top) result += block.isPlain ? std::string(block.textLine) : Process(block);
    return result.append(line.substr(plainFrom));
}

std::string QVCommandProvider::Process(const Block& block) {
    std::string param(block.param);
    // Inner blocks go from left to right, each replacing the first match of its text. Of two equal
    // ones, the first is gone by the time the second is searched for.
    for (const Block& inner : block.inner) {
        const std::string result = Process(inner);
        if (const size_t at = param.find(inner.textLine); at != param.npos)
            param.replace(at, inner.textLine.size(), result);
    }
    // The comparison includes the size so that an empty option still gets its one lookup.
    for (size_t from = 0; from <= block.option.size();) {
        const size_t to = std::min(block.option.find(',', from), block.option.size());
        const std::string_view option = block.option.substr(from, to - from);
        from = to + 1;
        const Handler* handler = commandRegistry.Find(std::string(block.key), std::string(option));
        std::string result =
            handler ? (*handler)({block.textLine, block.key, option, param}) : std::string(block.textLine);
        if (showDebug && handler)
            platform::Log::Info("Command", "{}:{} of \"{}\" got \"{}\" and returned \"{}\"", block.key, option,
                                block.textLine, param, result);
        // The result feeds the next option: "x,x" on q gives [q], then [[q]]. An unknown option
        // passes on the whole block's source text instead.
        param = std::move(result);
    }
    return param;
}

void QVCommandProvider::ProcessShell(std::string_view line) {
    size_t end = std::min(line.find(' '), line.size());
    const std::string key(line.substr(0, end));
    if (!commandRegistry.ContainsKey(key)) return;

    std::vector<std::pair<std::string, const Handler*>> options;
    // Words count as options until one has no handler. In "item tid 5 10" the loop stops at "5"
    // with end on the space before it, so the parameter is "5 10".
    while (end < line.size()) {
        const size_t next = std::min(line.find(' ', end + 1), line.size());
        std::string word(line.substr(end + 1, next - end - 1));
        const Handler* handler = commandRegistry.Find(key, word);
        if (!handler) break;
        options.emplace_back(std::move(word), handler);
        end = next;
    }
    const std::string_view param = options.empty() ? "" : line.substr(std::min(end + 1, line.size()));
    // Without an option word the handler of the empty option runs, and its parameter is empty: the
    // rest of the line is reachable through textLine.
    if (options.empty())
        if (const Handler* handler = commandRegistry.Find(key, "")) options.emplace_back("", handler);
    // Each handler gets the same parameter, and what it returns is dropped.
    for (const auto& [option, handler] : options) (*handler)({line, key, option, param});
}
