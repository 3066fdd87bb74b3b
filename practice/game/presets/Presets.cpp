// Changing and naming presets. An index that is in use already is answered like any other: the client may have missed
// the last answer.
#include "practice/game/presets/Presets.h"

#include <algorithm>

#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// The common end of a change of gear or crests. It is called once the new index is in the state,
// so that what is remembered and the stats that are told belong to the new preset.
void TellChange(Player& player) {
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
}

On<ReqChangePresetIndex> change{[](Player& player, auto& request, auto& answer) {
    RequirePreset(request.PresetIndex);
    auto& presets = player.State().Preset.Ensure();
    presets.CurrentIndex = request.PresetIndex;
    answer.PresetIndex = request.PresetIndex;
    answer.PresetInfo = player.State().Preset;
    TellChange(player);
    RefreshLook(player);
}};

// Crests have an index apart from the gear's, and changing it does not refresh the look.
On<ReqCrestPresetChange> changeCrests{[](Player& player, auto& request, auto& answer) {
    RequirePreset(request.preset_index);
    player.State().Preset.Ensure().CrestCurrentIndex = request.preset_index;
    answer.preset_infos = player.State().Preset;
    TellChange(player);
}};

// A name belongs to a pair of type and index. Naming the pair (Equip, 1) twice overwrites one
// entry, while the same index under another type gets an entry of its own.
On<ReqPresetName> rename{[](Player& player, auto& request, auto& answer) {
    RequirePreset(request.preset_index);
    // A name can be replaced but not cleared, as an empty one is refused before the list is
    // touched.
    Require(!std::string_view(request.preset_name).empty(), eServerErrorCode::LoginError_InvalidParameter);
    auto& names = player.State().Preset.Ensure().PresetNames;
    auto found = std::ranges::find_if(names, [&](const auto& name) {
        return name->PresetType == request.preset_type && name->PresetIndex == request.preset_index;
    });
    // A new entry knows neither its type nor its index, so both are written along with the name.
    // For one that was found this changes nothing.
    auto& name = found == names.end() ? protocol::Add(names) : **found;
    name.PresetType = answer.preset_type = request.preset_type;
    name.PresetIndex = answer.preset_index = request.preset_index;
    name.PresetName = answer.preset_name = request.preset_name;
    player.Remember();
}};

}  // namespace

// Lets 0, 1 and 2 pass and refuses from 3 on. The index is unsigned, so there is no lower bound to
// check.
void practice::RequirePreset(uint32_t index) {
    constexpr uint32_t kPresets = 3;
    Require(index < kPresets, eServerErrorCode::Preset_IndexOutOfBound);
}
