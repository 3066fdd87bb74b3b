#include "hud/news/UIHudChat.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Contents.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

namespace {

const ui::LayoutFile layout{"UIHudChat", R"(
    size         380x118
    bottom-left  0,0     column 4  useNoticeHudSlot scrollHudChat~none 380x88
)"};
const ui::LayoutFile line{"HUDChatSlot", R"(
    size  380x22
    left  0,0    txtType~hud.line 58x20
    left  62,0   txtChat 318x20
)"};

struct Channel {
    const char* name;
    ui::colour::Color color;
};
// By the kind of chat, from 1 on.
constexpr Channel kChannels[] = {{"CommonUI_0620", ui::colour::kText},   {"CommonUI_0621", ui::colour::kGood},
                                 {"CommonUI_0622", ui::colour::kWarn},   {"CommonUI_0623", ui::colour::kDiamond},
                                 {"CommonUI_0624", ui::colour::kGold},   {"CommonUI_0625", ui::colour::kBronze},
                                 {"CommonUI_0626", ui::colour::kSilver}, {"CommonUI_0627", ui::colour::kSoft},
                                 {"Alliance_027", ui::colour::kProgress}};

bool IsSame(const NetData::ChatData& a, const NetData::ChatData& b) { return a.info.Get() == b.info.Get(); }

}  // namespace

void HUDChatSlot::SetData(const NetData::ChatData& line) {
    const size_t kind = size_t(line->eChattingType);
    const Channel& channel = kChannels[kind >= 1 && kind <= std::size(kChannels) ? kind - 1 : 0];
    txtType.SetKey(channel.name);
    txtType.SetColor(channel.color);
    txtChat.SetColor(channel.color);
    const bool isSystem = kind == size_t(eChatToggle::System);
    txtChat.SetPlain(isSystem || line->NickName->empty() ? std::string(line->Msg)
                                                         : platform::Format("{0} : {1}", line->NickName, line->Msg));
}

void HUDChatSlot::InitUseNotice(eContentsTipType tip) {
    txtType.SetKey("Option_0501");
    txtChat.SetPlain(tips::TextOf(tip));
}

void UIHudChat::Wire() {
    SetPointerBlocked(true);
    Listen(events::ChatInfoUpdate, [this] { CheckRefreshHUDChats(); });
    Listen(events::TipsUpdate, [this] { UseNoticeSlotRefresh(); });
}
void UIHudChat::Refresh(HUDType) {
    CheckRefreshHUDChats();
    UseNoticeSlotRefresh();
}

void UIHudChat::CheckRefreshHUDChats() {
    constexpr double kSeconds = 10;
    std::vector<NetData::ChatData> lines = NetData::GetHUDChatInfos();
    const bool isNew = !std::ranges::equal(lines, listHudChatInfos, IsSame);
    if (lines.empty()) scrollHudChat.SetActive(false);
    if (!isNew) return;
    listHudChatInfos = std::move(lines);
    scrollHudChat.SetActive(!listHudChatInfos.empty());
    scrollHudChat.Fill(int(listHudChatInfos.size()),
                       [this](int at, HUDChatSlot& slot) { slot.SetData(listHudChatInfos[size_t(at)]); });
    panel.StopRoutine("DisableHUDChat");
    panel.After(kSeconds, "DisableHUDChat", [this] { scrollHudChat.SetActive(false); });
}

void UIHudChat::UseNoticeSlotRefresh() {
    const eContentsTipType tip = tips::Current();
    const bool isShown = tip != eContentsTipType::None && !NetData::isDungeonMode() &&
                         !SettingDataSet::GetSettingPanelData().useNociceData.IsSimpleMode &&
                         GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::ContentsTipAlarm);
    useNoticeHudSlot.SetActive(isShown);
    if (isShown) useNoticeHudSlot.InitUseNotice(tip);
}
