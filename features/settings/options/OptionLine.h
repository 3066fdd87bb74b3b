#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/EventListner.h"
#include "protocol/enum.h"

// A line of the settings: what it is called, what it reads and changes, and what follows at once. It keeps nothing: a
// row draws itself from the record each time it shows.
//
//     Switch("Option_0118", []() -> bool& { return Battle().maintain; })
//     Share("Option_0417", []() -> float& { return Screen().bgSoundGaugeValue; }).Then(SoundMgr::RefreshVolume)
struct OptionLine {
    enum class Kind : uint8_t { Heading, Switch, Choice, Share, Button, Fact };

    Kind kind{};
    const char* caption = "";      // text keys, as the names are
    std::function<float()> get{};  // a switch is 0 or 1, a choice the index of its name
    std::function<void(float)> set{};
    std::vector<std::string> names{};  // of a choice, or of the button; after "=" stands the text itself
    std::function<bool()> isOpen{};    // otherwise it is grey
    std::function<bool()> isOn{};      // of a share: its switch
    std::function<void(bool)> turn{};
    const char* format = "Option_0015";   // of a share's number
    std::function<std::string()> text{};  // of a fact, or of a share that isn't told in hundredths
    std::function<uint32_t()> item{};     // whose picture stands beside the caption
    int shownOnly = 0;                    // so many of the first names tell what is so, but can't be chosen
    bool isSilent = false;                // a share that makes no sound
    bool isPart = false;                  // of the line above

    OptionLine Then(std::function<void()> follow) &&;  // after each change
    OptionLine If(std::function<bool()> open) && {
        isOpen = std::move(open);
        return std::move(*this);
    }
    OptionLine Part() && {
        isPart = true;
        return std::move(*this);
    }
};

namespace option {

using Line = OptionLine;
template <class T>
using Field = T& (*)();
using ServerOption = projectvosk_enum::eGameOptionType;

Line Heading(const char* caption);
Line Switch(const char* caption, Field<bool> field);
Line Flag(const char* caption, Field<int32_t> bits, int bit);
Line Choice(const char* caption, std::vector<std::string> names, Field<int32_t> field, int first = 0);
Line Share(const char* caption, Field<float> field);
Line Share(const char* caption, Field<float> field, Field<bool> on,
           bool isReversed = false);  // with a switch of its own
Line Fact(const char* caption, std::function<std::string()> text);
Line Fact(const char* caption, std::function<std::string()> text, const char* name,
          std::function<void()> press);  // with a button beside it
Line Button(const char* caption, const char* name, std::function<void()> press);

// What the server keeps, too: shown as it has it, else from the record. It is asked first; `then` stores what it took.
// The parts of a refusal are set with it, one after the other, and what one of them refuses ends the chain.
struct Following {
    ServerOption type;
    Field<bool> field;
    bool isCleared = false;  // instead of going along
};
Line ServerSwitch(const char* caption, ServerOption type, Field<bool> field, std::vector<Following> parts = {});
Line ServerChoice(const char* caption, std::vector<std::string> names, ServerOption type, Field<int32_t> field);
bool IsOn(ServerOption type, bool otherwise);
// Of a refusal that the server knows: it tells the exceptions, too, unless they are off.
Line ServerException(const char* caption, ServerOption type, Field<bool> field, ServerOption refusal);

}  // namespace option

namespace events {
inline const Event<> OptionChanged{"SettingOptionChanged"};  // the server has answered
}
