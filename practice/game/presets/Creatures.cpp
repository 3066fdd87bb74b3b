// What goes with each preset of gear: a form, a companion, and souls. Serial 0 stands for none.
#include <algorithm>

#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Souls.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/presets/Presets.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;
using razevazurov_urediv::PresetInfos;

namespace {

// Tells whether a preset has an entry in the list. An entry stands only for a real creature, since
// Choose stores nothing for serial 0, so no entry means that the preset goes without one.
template <class Worn>
bool Has(const std::vector<Shared<Worn>>& worn, uint32_t preset) {
    return std::ranges::any_of(worn, [=](const auto& each) { return each->PresetIndex == preset; });
}

// The part that forms and companions share. Both checks come before the first change, so a refused
// request leaves the list as it was. Owned is called here for its check alone, and its result is
// dropped.
template <class Worn, class Creature>
void Choose(Player& player, uint64_t gsn, uint32_t preset, const std::vector<Shared<Creature>>& owned,
            std::vector<Shared<Worn>>& worn, Shared<Worn>& answer) {
    RequirePreset(preset);
    if (gsn) Owned(owned, gsn);
    // The old entry goes before the new one comes, which keeps at most one for each preset. With
    // serial 0 nothing is put back, yet the answer still names the preset and 0.
    std::erase_if(worn, [=](const auto& each) { return each->PresetIndex == preset; });
    answer = protocol::New<Worn>();
    answer->Gsn = gsn;
    answer->PresetIndex = preset;
    if (gsn) worn.push_back(answer);
    player.Remember();
    RefreshLook(player);
    TellStats(player);
}

// Forms need one step more than companions: TakeOffUnfit runs last, when the new form is already
// in the list.
void Choose(Player& player, uint64_t gsn, uint32_t preset, ResPolymorph& answer) {
    auto& state = player.State();
    Choose(player, gsn, preset, state.listPolymorphInfo, state.Preset->Polymorphs, answer.PresetInfo);
    TakeOffUnfit(player);
}
void Choose(Player& player, uint64_t gsn, uint32_t preset, ResPetSummon& answer) {
    auto& state = player.State();
    Choose(player, gsn, preset, state.listPetInfo, state.Preset->Pets, answer.PresetInfo);
}

On<ReqPolymorph> transform{[](Player& player, auto& request, auto& answer) {
    Choose(player, request.Gsn, request.PresetIndex, answer);
    if (request.Gsn)
        CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_Polymorph,
                       Owned(player.State().listPolymorphInfo, request.Gsn).Tid);
}};
On<ReqPetSummon> summon{[](Player& player, auto& request, auto& answer) {
    Choose(player, request.Gsn, request.PresetIndex, answer);
    if (request.Gsn)
        CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_SummonPet,
                       Owned(player.State().listPetInfo, request.Gsn).Tid);
}};

// Souls keep an index for each of two kinds, apart from CurrentIndex, so this leaves the gear as
// it is.
On<ReqSoulPresetChange> changeSouls{[](Player& player, auto& request, auto& answer) {
    RequirePreset(request.preset_index);
    PresetInfos& presets = *player.State().Preset;
    // A slot type other than Pet is taken for the souls of forms.
    const bool isPet = request.soul_slot_type == projectvosk_enum::eSoulSlotType::SoulSlotType_Pet;
    (isPet ? presets.PetSoulPresets : presets.PolymorphSoulPresets).Ensure().active_preset_index = request.preset_index;
    BringSouls(player, request.soul_slot_type);
    answer.preset_infos = player.State().Preset;
    player.Remember();
    TellStats(player);
}};

// Nobody asked, so there is no answer to fill: one is made here and sent. Quests count nothing on
// this path, because the counting is in the request handlers and not in Choose.
template <class Answer>
void ChooseFirst(Player& player, uint64_t gsn, const auto& worn) {
    const uint32_t preset = player.State().Preset->CurrentIndex;
    // Without this the creature already chosen would be lost, since Choose replaces the entry of
    // its preset.
    if (Has(worn, preset)) return;
    Answer answer;
    Choose(player, gsn, preset, answer);
    player.Send(std::move(answer));
}

}  // namespace

void practice::WearFirstForm(Player& player, uint64_t gsn) {
    ChooseFirst<ResPolymorph>(player, gsn, player.State().Preset->Polymorphs);
}
void practice::SummonFirstPet(Player& player, uint64_t gsn) {
    ChooseFirst<ResPetSummon>(player, gsn, player.State().Preset->Pets);
}
