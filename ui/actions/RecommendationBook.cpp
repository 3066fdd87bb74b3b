/*
 * Asks the server for the book and opens its panel only when somebody is in it. An empty book gets
 * a toast and a failed request ends quietly; in both cases the HUD's popups stay open.
 */
#include "ui/actions/RecommendationBook.h"

#include "client/requests/Battles.h"
#include "gamedata/lookups/Locale.h"
#include "ui/actions/OpenContent.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

class UIRecommendationRankPanel;

static platform::Routine Open() {
    const auto reply = co_await MClient::OnReqGetGreatManBookInfo();
    if (!reply) co_return;
    if (reply->greatmanbook_info_array.empty()) {
        UIMgr::ShowToastMessage(eToastType::Type_Normal, GameCoreGroupLowData::GetLocaleByTid("GreatManBook_0002"),
                                eMsgPriority::Immediately);
        co_return;
    }
    ports::CloseHudPopups();
    UIMgr::OpenPanel<UIRecommendationRankPanel>();
}

void OpenRecommendationBook() { platform::Routines::Start(Open()); }
