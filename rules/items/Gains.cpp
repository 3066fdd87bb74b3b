#include "rules/items/Gains.h"

#include "client/model/social/Chat.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/texts/RichNames.h"

std::vector<InvenSlotData> RecvHandler::AddResultItems(const protocol::Shared<ResultGetItem>&, bool) { return {}; }
void RecvHandler::DeleteResultItems(const protocol::Shared<ResultDelItem>&) {}

void UILogic::ShowItemGetChatMsg(uint32_t itemTid, uint64_t count) {
    constexpr uint8_t kMissionPass = 11;  // of which the player is told elsewhere
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    if (!row || row->ItemCategory == kMissionPass) return;
    auto line = protocol::New<razevazurov_urediv::ChatInfo>();
    line->eChattingType = projectvosk_enum::eChattingType::eChattingType_System;
    line->NickName = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0627");
    line->Msg = GameCoreGroupLowData::GetLocaleFormatByTid("CommonSMG_0090", StrRichItemName(itemTid),
                                                           platform::Format("<color=white>{0:N0}</color>", count));
    NetData::AddChatInfo(line, true, true);
}
