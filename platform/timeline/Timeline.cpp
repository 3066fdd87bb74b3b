/*
 * Turns the text of a timeline into clips. ReadClip takes the moments and the word of a line and
 * hands the rest to the kind registered under that word. Read adds the group last named and
 * stretches the timeline to its latest end; an error is thrown again with its line.
 */
#include "platform/timeline/Timeline.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

// Null before constructors run, so kinds in other sources can chain themselves in during static
// initialization, in whatever order that comes.
static TimelineClip::Kind* kinds = nullptr;

TimelineClip::Kind::Kind(const char* word, Read read) : word(word), read(read), next(std::exchange(kinds, this)) {}

static std::unique_ptr<TimelineClip> ReadClip(std::istream& words) {
    float from = 0, to = 0;
    if (!(words >> from >> to) || from < 0 || to < from) throw std::runtime_error("a clip begins with its two moments");
    std::string word;
    words >> word;
    const bool always = word == "always";
    if (always) words >> word;
    for (const auto* kind = kinds; kind; kind = kind->next) {
        if (kind->word != word) continue;
        auto clip = kind->read(words);
        clip->from = from;
        clip->to = to;
        clip->always = always;
        return clip;
    }
    throw std::runtime_error("there is no clip \"" + word + "\"");
}

std::shared_ptr<Timeline> Timeline::Read(const std::string& text) {
    auto timeline = std::make_shared<Timeline>();
    std::istringstream lines(text);
    std::string line, group;
    while (std::getline(lines, line)) {
        std::istringstream words(line);
        std::string first;
        if (!(words >> first)) continue;
        if (first == "group") {
            words >> group;
            continue;
        }
        // The first word was already the clip's first moment, so the line is read again from its
        // beginning.
        words.seekg(0);
        try {
            auto clip = ReadClip(words);
            clip->group = group;
            timeline->seconds = std::max(timeline->seconds, clip->to);
            timeline->clips.push_back(std::move(clip));
        } catch (const std::exception& error) {
            throw std::runtime_error(std::string(error.what()) + ": " + line);
        }
    }
    return timeline;
}

}  // namespace platform
