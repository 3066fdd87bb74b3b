/*
 * Draws the latest chat lines and the current suggestion over the HUD. Every event it redraws on
 * leads through Refresh to both halves, so the chat half compares the lines with those it drew
 * last and leaves list and timer alone when nothing changed. That keeps a new suggestion from
 * bringing old chat back.
 */
#include "hud/news/UIHudChat.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/settings/ControlKeySetData.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Contents.h"
#include "ui/kit/ChatLook.h"
#include "ui/layout/LayoutFile.h"

namespace {

const ui::LayoutFile layout{"UIHudChat", R"(
    size         424x136
    bottom-left  0,0     column 4  useNoticeHudSlot scrollHudChat~none 424x0
)"};
// The two texts and the gap fill the width: 58 + 4 + 362 = 424.
const ui::LayoutFile line{"HUDChatSlot", R"(
    size  424x0
    fill  0,0    row 4  txtType~hud.line 58x20 txtChat 362x0
)"};

// Compares which message object it is, not the text, so the same words said twice count as two
// lines.
bool IsSame(const NetData::ChatData& a, const NetData::ChatData& b) { return a.info.Get() == b.info.Get(); }

}  // namespace

void HUDChatSlot::SetData(const NetData::ChatData& line) {
    const ChatLook look = LookOf(line);
    txtType.Set(look.channel);
    txtType.SetColor(look.color);
    ShowChatText(txtChat, line, true);
}

void HUDChatSlot::InitUseNotice(eContentsTipType tip) {
    txtType.SetKey("Option_0501");
    txtChat.SetPlain(tips::TextOf(tip));
}

void UIHudChat::Wire() {
    SetPointerBlocked(true);
    scrollHudChat.SetVarying(true);
    RedrawOn(events::ChatInfoUpdate, events::TipsUpdate, events::ChatWindowUpdate);
}
void UIHudChat::Refresh(HUDType) {
    SetActive(!NetClientData::g_ControlKeySetData.isChattingPanelOpen);  // its ends would stick out of the window
    CheckRefreshHUDChats();
    UseNoticeSlotRefresh();
}

void UIHudChat::CheckRefreshHUDChats() {
    constexpr double kSeconds = 10;
    std::vector<NetData::ChatData> lines = NetData::GetHUDChatInfos();
    const bool isNew = !std::ranges::equal(lines, listHudChatInfos, IsSame);
    // Stands before the early return, so an empty chat is hidden even when nothing is new.
    if (lines.empty()) scrollHudChat.SetActive(false);
    if (!isNew) return;
    // Replaced before the list is filled, because the callback below reads the lines from this
    // member.
    listHudChatInfos = std::move(lines);
    scrollHudChat.SetActive(!listHudChatInfos.empty());
    scrollHudChat.Fill(int(listHudChatInfos.size()),
                       [this](int at, HUDChatSlot& slot) { slot.SetData(listHudChatInfos[size_t(at)]); });
    // The earlier countdown is stopped, so each change gives the lines a full ten seconds.
    panel.StopRoutine("DisableHUDChat");
    panel.After(kSeconds, "DisableHUDChat", [this] { scrollHudChat.SetActive(false); });
}

void UIHudChat::UseNoticeSlotRefresh() {
    const eContentsTipType tip = tips::Current();
    // All four must hold: there is a suggestion, no dungeon is being played, the simple mode is
    // off and the contents type for tips is open.
    const bool isShown = tip != eContentsTipType::None && !NetData::isDungeonMode() &&
                         !SettingDataSet::GetSettingPanelData().useNociceData.IsSimpleMode &&
                         GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::ContentsTipAlarm);
    useNoticeHudSlot.SetActive(isShown);
    if (isShown) useNoticeHudSlot.InitUseNotice(tip);
}
