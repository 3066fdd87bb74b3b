/*
 * Puts the server's answers about prayers and relics into NetData and sends an event through the
 * native layer for some of them. Values are stored before anything is counted or told, so that
 * listeners find the new state.
 */
#include "client/model/collections/Relics.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "platform/text/Format.h"
#include "protocol/message_contents.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

void Report(std::string_view what) {
    GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(std::string(what));
}

On<ResHallOfGodPray> prayed{[](ResHallOfGodPray& answer) {
    NetData::SetSelectRelicList(answer.listSelectedRelicId);
    // A prayer's answer may come without a used item.
    if (answer.used_item) NetData::AddStackItemInfo(answer.used_item);
}};

On<ResHallOfGodPrayRelicSelect> chosen{[](ResHallOfGodPrayRelicSelect& answer) {
    NetData::SetSelectRelicList(answer.listSelectedRelicId);
    NetData::AddPrayRelicInfo(answer.prayrelic_info, true);
    const int count = NetData::GetHallOfGodPrayLv();
    // Reports at 5 and at 10, 20, 30, 40 and 50; other levels send nothing. The level is read
    // after the chosen relic is stored.
    if (count == 5 || (count > 0 && count <= 50 && count % 10 == 0)) Report(platform::Format("pray_stack_{0}", count));
}};

On<ResHallOfGodPrayRelicLock> locked{
    [](ResHallOfGodPrayRelicLock& answer) { NetData::AddPrayRelicInfo(answer.prayrelic_info, true); }};

On<ResHallOfGodPrayRelicInit> wasReset{[](ResHallOfGodPrayRelicInit& answer) {
    // Removal goes first and the remaining relics are added last, so one named in both lists ends
    // up kept.
    for (const auto& relic : answer.list_prayrelic_info) NetData::RemovePrayRelicInfo(relic->relicid);
    for (const auto& item : answer.list_used_item) NetData::AddStackItemInfo(item);
    for (const auto& relic : answer.list_remain_paryrelic_info) NetData::AddPrayRelicInfo(relic, false);
    Tell(events::RelicInit);
    Report("hall_reset_click");
}};

}  // namespace
