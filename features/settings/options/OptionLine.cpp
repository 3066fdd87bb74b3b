#include "features/settings/options/OptionLine.h"

#include <map>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/GameOptions.h"
#include "ui/actions/SocialActions.h"

OptionLine OptionLine::Then(std::function<void()> follow) && {
    if (set)
        set = [set = std::move(set), follow](float to) {
            set(to);
            follow();
        };
    if (turn)
        turn = [turn = std::move(turn), follow](bool on) {
            turn(on);
            follow();
        };
    return std::move(*this);
}

namespace option {

Line Heading(const char* caption) { return {.kind = OptionLine::Kind::Heading, .caption = caption}; }

Line Switch(const char* caption, Field<bool> field) {
    return {.kind = OptionLine::Kind::Switch,
            .caption = caption,
            .get = [=] { return float(field()); },
            .set = [=](float to) { field() = to != 0; }};
}
Line Flag(const char* caption, Field<int32_t> bits, int bit) {
    return {.kind = OptionLine::Kind::Switch,
            .caption = caption,
            .get = [=] { return float(bits() >> bit & 1); },
            .set = [=](float to) { bits() = to != 0 ? bits() | 1 << bit : bits() & ~(1 << bit); },
            .isPart = true};
}
Line Choice(const char* caption, std::vector<std::string> names, Field<int32_t> field, int first) {
    return {.kind = OptionLine::Kind::Choice,
            .caption = caption,
            .get = [=] { return float(field() - first); },
            .set = [=](float to) { field() = int32_t(to) + first; },
            .names = std::move(names)};
}
Line Share(const char* caption, Field<float> field) {
    return {.kind = OptionLine::Kind::Share,
            .caption = caption,
            .get = [=] { return field(); },
            .set = [=](float to) { field() = to; }};
}
Line Share(const char* caption, Field<float> field, Field<bool> on, bool isReversed) {
    Line line = Share(caption, field);
    line.isOn = [=] { return on() != isReversed; };
    line.turn = [=](bool to) {
        on() = to != isReversed;
        EventListner::TriggerEvent(events::OptionChanged);  // other lines may depend on it
    };
    return line;
}
Line Fact(const char* caption, std::function<std::string()> text) {
    return {.kind = OptionLine::Kind::Fact, .caption = caption, .text = std::move(text)};
}
Line Fact(const char* caption, std::function<std::string()> text, const char* name, std::function<void()> press) {
    Line line = Button(caption, name, std::move(press));
    line.kind = OptionLine::Kind::Fact;
    line.text = std::move(text);
    return line;
}
Line Button(const char* caption, const char* name, std::function<void()> press) {
    return {.kind = OptionLine::Kind::Button,
            .caption = caption,
            .set = [press = std::move(press)](float) { press(); },
            .names = {name}};
}

// ---- with the server

namespace {

// What was pressed last shows until the server has answered all presses.
struct Wanted {
    bool isOn = false;
    int answersToCome = 0;
};
std::map<ServerOption, Wanted> wanted;
bool isAsking = false;  // one chain at a time; the next waits

// Answers whether it holds now: a lost answer is no refusal.
platform::Task<bool> Save(ServerOption type, uint32_t value) {
    const auto reply = co_await UILogic::OnReqSaveGameOption(type, value).Soon();
    const auto* now = NetData::GetGameOptionInfo(type);
    co_return !reply.error && now && now->OptionValue == value;
}

platform::Routine Ask(ServerOption type, bool to, Field<bool> field, std::vector<Following> parts) {
    struct Waiting {
        ServerOption type;
        ~Waiting() {
            if (!--wanted[type].answersToCome) wanted.erase(type);
            EventListner::TriggerEvent(events::OptionChanged);
        }
    } waiting{type};
    const uint64_t character = NetData::GetCharInfoCuid();
    while (isAsking) co_await platform::NextFrame();
    if (NetData::GetCharInfoCuid() != character) co_return;
    struct Asking {
        Asking() { isAsking = true; }
        ~Asking() { isAsking = false; }
    } asking;
    parts.insert(parts.begin(), {type, field});
    const auto becomes = [=](const Following& part) { return to && !part.isCleared; };
    std::vector<std::pair<ServerOption, bool>> before;
    const bool isKnown = NetData::GetGameOptionInfo(type);
    const auto isAnother = [=] { return NetData::GetCharInfoCuid() != character; };  // after a lost line
    for (const Following& part : parts) {
        const bool was = IsOn(part.type, !isKnown && part.field()), isSaved = co_await Save(part.type, becomes(part));
        if (isAnother()) co_return;
        if (!isSaved) {  // all or nothing
            for (const auto& [changed, value] : before) {
                co_await Save(changed, value);
                if (isAnother()) co_return;
            }
            co_return;
        }
        before.emplace_back(part.type, was);
    }
    for (const Following& part : parts) part.field() = becomes(part);
}

}  // namespace

bool IsOn(ServerOption type, bool otherwise) { return NetData::IsGameOptionOn(type, otherwise); }

static float Shown(ServerOption type, bool otherwise) {
    const auto pressed = wanted.find(type);
    return pressed != wanted.end() ? pressed->second.isOn : IsOn(type, otherwise);
}

Line ServerSwitch(const char* caption, ServerOption type, Field<bool> field, std::vector<Following> parts) {
    return {.kind = OptionLine::Kind::Switch,
            .caption = caption,
            .get = [=] { return Shown(type, field()); },
            .set =
                [=](float to) {
                    wanted[type] = {to != 0, wanted[type].answersToCome + 1};
                    platform::Routines::Start(Ask(type, to != 0, field, parts));
                }};
}

Line ServerException(const char* caption, ServerOption type, Field<bool> field, ServerOption refusal) {
    Line line = ServerSwitch(caption, type, field);
    line.get = [=] { return Shown(type, !NetData::GetGameOptionInfo(refusal) && field()); };
    return std::move(line).Part();
}

Line ServerChoice(const char* caption, std::vector<std::string> names, ServerOption type, Field<int32_t> field) {
    const auto current = [=] {
        const auto* known = NetData::GetGameOptionInfo(type);
        return known ? int32_t(known->OptionValue) : field();
    };
    return {.kind = OptionLine::Kind::Choice,
            .caption = caption,
            .get = [=] { return float(current()); },
            .set =
                [=](float to) {
                    if (int32_t(to) == current()) return;
                    platform::Routines::Start([](ServerOption type, uint32_t to) -> platform::Routine {
                        co_await Save(type, to);
                        EventListner::TriggerEvent(events::OptionChanged);
                    }(type, uint32_t(to)));
                },
            .names = std::move(names)};
}

}  // namespace option
