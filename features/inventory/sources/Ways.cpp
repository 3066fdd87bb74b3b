/*
 * Holds the questions that stand between a list of places and the journey. AskHow shows the price
 * of a teleport and hands the choice to a callback; PartOfWorld finds a stage among those of the
 * world map; MayVisit takes that result, null included, and tells the player the first thing that
 * is in the way.
 */
#include "features/inventory/sources/Ways.h"

#include <algorithm>
#include <memory>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "rules/dungeons/StageGate.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/Refusals.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

void Ways::AskHow(uint32_t teleportTid, platform::Bound<void(eUITeleportMoveType how)> go) {
    const Teleport_InfoTable* teleport = GetTeleportInfoByTid(teleportTid);
    // An unknown teleport ends silently, and go is not called.
    if (!teleport) return;
    const UIPopUp::Cost cost{.itemTid = teleport->PriceItemID,
                             .itemCnt = teleport->PriceItemCount,
                             .isNotEnoughItemCountMsg = true,
                             .show_cancel_btn = true,
                             .isEnoughCntBtnActive = false,
                             .confirm_btn_str = std::string(GetLocaleByTid("CommonUI_0044")),
                             .cancel_btn_str = std::string(GetLocaleByTid("CommonUI_0193"))};
    // Read before go is moved away on the next line. Both button callbacks are bound to this
    // owner.
    platform::Entity* owner = go.Owner();
    const auto told = std::make_shared<decltype(go)>(std::move(go));  // one of both buttons uses it
    UIPopUp::SetCostPopup(GetLocaleByTid("CommonUI_1407"), cost,
                          {owner,
                           [told](bool isEnough) {
                               // If the player can't pay, this button calls nothing; walking is
                               // still open to him.
                               if (isEnough) (*told)(eUITeleportMoveType::Teleport);
                           }},
                          {owner, [told] { (*told)(eUITeleportMoveType::AutoMove); }});
}

const Stage_InfoTable* Ways::PartOfWorld(uint32_t stageTid) {
    const auto parts = GetStageInfoWorldStages();
    const auto found = std::ranges::find(parts, stageTid, &Stage_InfoTable::TID);
    // The range holds pointers to table rows, so the result doesn't point into the local range.
    return found == parts.end() ? nullptr : *found;
}

bool Ways::MayVisit(const Stage_InfoTable* part) {
    if (!part) return UILogic::Passes(Refusal::With("CommonUI_1398"));
    // A quest number of 0 means that no quest is needed.
    if (const uint32_t quest = part->OpenQuestLinkage; quest && !UIQuestHelper::isComplete(quest)) {
        const Quest_InfoTable* row = GetQuestInfo(quest);
        // Without a quest row there is no title to put in, so a general text is shown.
        UIMgr::ShowToastMessage(eToastType::Type_Error,
                                row ? GetLocaleFormatByTid("CommonUI_1397", GetLocaleByTid(row->Title))
                                    : std::string(GetLocaleByTid("CommonSMG_0068")));
        return false;
    }
    return UILogic::Passes(RefusalOfLand(part->EntranceType, part->EntranceFightingPower, part->EntranceLevel));
}
