/*
 * Reads JSON that may be damaged. If the whole text doesn't parse, the indentation shows where the
 * values of an object or list begin, and each is parsed alone. One that fails is split again if it
 * opens with a bracket, and is dropped otherwise.
 */
#include "practice/accounts/Salvage.h"

#include <nlohmann/json.hpp>
#include <vector>

using Json = nlohmann::json;

namespace {

size_t Indent(std::string_view line) { return std::min(line.find_first_not_of(' '), line.size()); }

// The values that a list or an object holds: each begins on a line of its own, and ends before the next one.
std::vector<std::string_view> Parts(std::string_view text, size_t depth) {
    std::vector<std::string_view> parts;
    // The first line holds the opening bracket and is skipped. Without a line break, npos + 1 is 0
    // and the loop doesn't start.
    for (size_t at = text.find('\n') + 1; at && at < text.size();) {
        const size_t end = std::min(text.find('\n', at), text.size());
        const std::string_view line = text.substr(at, end - at);
        const char first = line.substr(Indent(line), 1).empty() ? ' ' : line[Indent(line)];
        if (Indent(line) < depth) break;  // its end
        // A closing bracket at this depth ends the latest value, so it is joined to that one like
        // the deeper lines.
        if (Indent(line) == depth && first != '}' && first != ']')
            parts.push_back(line);
        else if (!parts.empty())
            parts.back() = {parts.back().data(), size_t(line.data() + line.size() - parts.back().data())};
        at = end + 1;
    }
    for (std::string_view& part : parts) {
        part.remove_prefix(depth);
        if (part.ends_with(',')) part.remove_suffix(1);
    }
    return parts;
}

Json Read(std::string_view text, size_t depth);

Json Sound(std::string_view text, size_t depth, bool isList) {
    Json sound = isList ? Json::array() : Json::object();
    for (std::string_view part : Parts(text, depth + 1)) {
        std::string name;
        if (!isList) {
            // For "version": 1 the colon variable is 8, the name is the 7 characters after the
            // first quote, and dropping 11 leaves 1.
            const size_t colon = part.find("\": ");
            if (!part.starts_with('"') || colon == part.npos) continue;
            name = part.substr(1, colon - 1);
            part.remove_prefix(colon + 3);
        }
        Json value = Read(part, depth + 1);
        if (value.is_discarded()) continue;
        if (isList)
            sound.push_back(std::move(value));
        else
            sound[name] = std::move(value);
    }
    return sound;
}

Json Read(std::string_view text, size_t depth) {
    Json whole = Json::parse(text, nullptr, false);
    if (!whole.is_discarded() || !(text.starts_with('[') || text.starts_with('{'))) return whole;
    return Sound(text, depth, text.starts_with('['));
}

}  // namespace

Json Salvage(std::string_view text) {
    Json whole = Json::parse(text, nullptr, false);
    return whole.is_object() ? whole : Sound(text, 0, false);
}
