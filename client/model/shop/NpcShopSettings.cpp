/*
 * Keeps a list of item ids with counts for each shop group and turns it to and from the JSON text
 * that the server stores. Two sets of groups stand side by side: saved is loaded from that text
 * and written back to it, while edited is changed by the "local" functions and is not itself sent.
 * Changes raise isChanged, and saving sends the text of saved if the flag is up and lowers it, so
 * repeated saves cost nothing.
 */
#include "client/model/shop/NpcShopSettings.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "client/requests/Growth.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/text/Json.h"

using NetData::NpcShopAutoSettingData;
using NetData::NpcShopAutoSettings;

namespace {

using Groups = platform::OrderedMap<uint32_t, NpcShopAutoSettings>;

struct State {
    Groups saved, edited;
    bool isChanged = false;
};
ModelPart<State> model;

// Looks the group up without creating it. One shared empty list stands in for an absent group, so
// the returned reference can be used without a check.
const NpcShopAutoSettings& Of(const Groups& groups, uint32_t shopGroup) {
    static const NpcShopAutoSettings none;
    const NpcShopAutoSettings* settings = groups.Find(shopGroup);
    return settings ? *settings : none;
}
// The result points into the group's vector, so adding to that group or erasing from it can leave
// the pointer dangling.
const NpcShopAutoSettingData* Find(const Groups& groups, uint32_t shopGroup, uint32_t tid) {
    const NpcShopAutoSettings& settings = Of(groups, shopGroup);
    auto found = std::ranges::find(settings, tid, &NpcShopAutoSettingData::tid);
    return found == settings.end() ? nullptr : &*found;
}
// Creates the group if need be and keeps one entry per tid: a second call for the same tid
// overwrites the count.
void Set(Groups& groups, uint32_t shopGroup, uint32_t tid, uint32_t cnt) {
    NpcShopAutoSettings& settings = groups[shopGroup];
    auto found = std::ranges::find(settings, tid, &NpcShopAutoSettingData::tid);
    found == settings.end() ? void(settings.push_back({tid, cnt})) : void(found->cnt = cnt);
}

// {"3": [{"tid": 1001, "cnt": 5}]}
std::string Write(const Groups& groups) {
    // ordered_json keeps the order of insertion, so each entry is written with tid ahead of cnt.
    nlohmann::ordered_json text = nlohmann::ordered_json::object();
    for (const auto& [shopGroup, settings] : groups) {
        auto& list = text[std::to_string(shopGroup)] = nlohmann::ordered_json::array();
        for (const auto& one : settings) list.push_back({{"tid", one.tid}, {"cnt", one.cnt}});
    }
    return text.dump();
}
Groups Read(std::string_view saved) {  // throws
    Groups groups;
    for (const auto& [name, settings] : platform::ReadJson(saved).get<std::map<std::string, nlohmann::json>>()) {
        uint32_t shopGroup = 0;
        std::from_chars(name.data(), name.data() + name.size(), shopGroup);
        for (const auto& one : settings)
            groups[shopGroup].push_back({one.at("tid").get<uint32_t>(), one.at("cnt").get<uint32_t>()});
    }
    return groups;
}

}  // namespace

void NetData::SetNpcShopItemAutoSetting(std::string_view saved) try {
    // Read builds complete new groups before the assignment, so an exception halfway through
    // leaves saved as it was. Loading doesn't raise isChanged, since the server already has this
    // text.
    model->saved = saved.empty() || saved == "null" ? Groups() : Read(saved);
} catch (const nlohmann::json::exception& error) {
    platform::Log::Warning("NetData", "the choices for NPC shops can't be read: {}", error.what());
}
void NetData::SaveNpcShopItemAutoSetting() {
    if (std::exchange(model->isChanged, false))
        MClient::OnReqShopAutoSaveData(projectvosk_enum::eClientSaveData::ClientSaveData_NpcShop, Write(model->saved));
}

const NpcShopAutoSettings& NetData::GetNpcShopItemAutoSetting(uint32_t shopGroup) {
    return Of(model->saved, shopGroup);
}
const NpcShopAutoSettingData* NetData::GetNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid) {
    return Find(model->saved, shopGroup, tid);
}
bool NetData::GetNpcShopItemAutoSettingShopGroup(uint32_t shopGroup) {
    return !GetNpcShopItemAutoSetting(shopGroup).empty();
}
void NetData::AddNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid, uint32_t cnt) {
    // A count of 0 is stored first and then swept out by the next call, together with its group if
    // nothing else is left there.
    Set(model->saved, shopGroup, tid, cnt);
    ShopItemClearSetting();
    model->isChanged = true;
}
void NetData::ShopItemClearSetting() {
    model->saved.RemoveIf([](uint32_t, NpcShopAutoSettings& settings) {
        std::erase_if(settings, [](auto& one) { return one.cnt == 0; });
        return settings.empty();
    });
}
void NetData::GetNpcShopItemAutoSettingRemove(uint32_t shopGroup) {
    model->saved.Remove(shopGroup);
    model->isChanged = true;
}

const NpcShopAutoSettings& NetData::GetlocalNpcShopItemAutoSetting(uint32_t shopGroup) {
    return Of(model->edited, shopGroup);
}
const NpcShopAutoSettingData* NetData::GetlocalNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid) {
    return Find(model->edited, shopGroup, tid);
}
// Here a count of 0 stays in the list, because the sweep covers saved alone.
void NetData::AddlocalNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid, uint32_t cnt) {
    Set(model->edited, shopGroup, tid, cnt);
}
void NetData::GetloclNpcShopItemAutoSettingRemove(uint32_t shopGroup) {
    model->edited.Remove(shopGroup);
    model->isChanged = true;
}
void NetData::localNpcShopItemAutoSettingClear() { model->edited.Clear(); }
