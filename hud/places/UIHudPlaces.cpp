/*
 * Saves the player's position under a name, for the player or for the guild. Both buttons take the
 * same path: Ask proposes the name of the area in a popup, Save looks for a free slot and sends
 * the request, and the panel of saved places opens on success. What differs between the two sorts
 * lies in a Kind, so the path itself has no branches for them.
 */
#include "hud/places/UIHudPlaces.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/model/guild/Guild.h"
#include "client/requests/Growth.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "hud/panel/OpensPanel.h"
#include "rules/guild/MyGuild.h"
#include "ui/doors/Places.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"
#include "world/map/InGameMapMgr.h"

using namespace GameCoreGroupLowData;

namespace {

const ui::LayoutFile layout{"UIHudPlaces", R"(
    size          110x32
    right         0,0     row 6  guildMemoryBtn=flag-variant@30 MemoryBtn=map-marker-plus@30 MemoryOpenBtn=map-marker-multiple@30
)"};

}  // namespace

// The functions are plain pointers, so a Kind can be a constant that lives as long as the program.
struct UIHudPlaces::Kind {
    eLocalPlaceTab tab;
    const char* question;
    uint32_t most;  // a row of the configuration
    RecordList<NetData::MemoryPositionData> (*all)();
    platform::Task<bool> (*save)(uint32_t slot, std::string name);
};

// Awaits either request and reduces its reply to a yes or no, which gives both the one signature
// that Kind::save needs.
template <auto& request>
static platform::Task<bool> SaveAt(uint32_t slot, std::string name) {
    const auto reply = co_await request(slot, name);
    co_return bool(reply);
}

const UIHudPlaces::Kind UIHudPlaces::kOwn{eLocalPlaceTab::PERSONAL, "MemoryUI_0003", config::MostSavedPlaces,
                                          NetData::GetMemoryPositionDatas, SaveAt<MClient::OnReqAddMemoryPosition>};
const UIHudPlaces::Kind UIHudPlaces::kGuild{eLocalPlaceTab::GUILD, "MemoryUI_0004", config::MostGuildPlaces,
                                            NetData::GetGuildMemoryPositionDatas,
                                            SaveAt<MClient::OnReqGuildMemoryPositionAdd>};

void UIHudPlaces::Wire() {
    OpensPanel<UIPlaceMemoryPanel>(MemoryOpenBtn, ui::Sound::Press);
    MemoryBtn.OnClick(ui::Sound::Press, [this] { Ask(kOwn); });
    guildMemoryBtn.OnClick(ui::Sound::Press, [this] { Ask(kGuild); });
    // The right to set guild places can change with the guild, and Refresh asks for it again.
    Listen(NetData::GuildChangeEvent, [this] { Redraw(); });
}

void UIHudPlaces::Refresh(HUDType type) {
    SetActive(type == HUDType::InField);
    guildMemoryBtn.SetActive(UIGuildManager::GetAuthority(GuildAuthorityType::GuildMemoyPositionSet));
}

void UIHudPlaces::Ask(const Kind& kind) {
    // Outside any known area the name stays empty, and the popup proposes nothing.
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    const std::string name(area ? GetLocaleByTid(area->AreaName) : std::string_view());
    // The answer comes later; holding the kind by reference is fine because both kinds are static.
    UIPopUp::SetInputPopup(GetLocaleFormatByTid(kind.question, name), name,
                           {&panel, [this, &kind](std::string called) { Save(kind, called); }}, !name.empty());
}

void UIHudPlaces::Save(const Kind& kind, const std::string& name) {
    const auto places = kind.all();
    const uint32_t most = ConfigNumber(kind.most);
    // Checked before the search: with fewer places than the limit, each in its own slot, the
    // lowest free slot lies below the limit.
    if (places.size() >= most) return UIMgr::Refuse("CommonUI_1553");
    // Finds the lowest free slot, so gaps are filled first: with 0, 1 and 3 taken, the new place
    // gets 2.
    uint32_t slot = 0;
    while (FindIn<&NetData::MemoryPositionData::memory_slot>(places, slot)) ++slot;
    asking.Run([&] { return kind.save(slot, name); },
               [tab = kind.tab](bool isSaved) {
                   if (isSaved) UIMgr::OpenPanel<UIPlaceMemoryPanel>(tab);
               });
}
