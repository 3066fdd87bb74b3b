// The page of test functions.
#include "client/requests/GMCommands.h"
#include "client/requests/Items.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/TestUnitSetting.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/BagItems.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemUse.h"
#include "tools/gm/GMTool.h"
#include "tools/gm/Levels.h"
#include "tools/gm/TestModels.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

// Numbers that have no row in the table of normal items are skipped when the button is pressed, so
// an outdated entry does no harm here.
static constexpr uint32_t kBuffPotions[] = {1230100140, 1230100150, 1230100160, 1230199810,
                                            1230199820, 1230199900, 1230199910, 1230199920};

// Deletes what may be deleted and isn't worn. The queue sends it one by one.
void GMTool::RemoveDeletePossibleItems() {
    // Runes are gathered and go out in one request at the end, while every other item gets a
    // request of its own.
    std::vector<uint64_t> runes;
    for (eInvenMenuType menu : {eInvenMenuType::Normal, eInvenMenuType::Rune, eInvenMenuType::Piece})
        for (const InvenSlotData& item :
             ItemHelper::GetBagItems({.menu = menu, .possible = ItemHelper::ReturnDeletePossible, .withWorn = false})) {
            const auto [slotType, category] = ItemHelper::GetItemInfoSendReqData(item.tid);
            // The order of the tests matters. A rune is picked out first, or one with a gsn would
            // be sent as equipment. What has no gsn is a stack, deleted by its tid with its whole
            // count. A Unique item that has a gsn matches no branch and stays in the bag.
            if (item.item_type == eInvenItemType::Rune)
                runes.push_back(item.gsn);
            else if (!item.gsn)
                MClient::ReqDeleteStackableItem(item.tid, item.cnt);
            else if (item.item_type != eInvenItemType::Unique)
                MClient::ReqDeleteEquip(item.gsn, slotType, category);
        }
    // Without a rune in the bag no request is sent.
    if (!runes.empty()) MClient::OnReqDeleteRune(std::move(runes));
}

// Asks two questions in turn: the second popup opens from the answer to the first, and the models
// are summoned from the answer to the second.
void GMTool::MultySummonTestModel() {
    UIPopUp::SetCountPopup("How far away may they stand?", 50, 1,
                           {this, [this](uint64_t distance) {
                                // Counted when the distance has been answered, so the second popup
                                // offers just the room that is left: with 280 models standing and
                                // a limit of 300 it would offer 20. A distance of 0, or no room,
                                // ends it without a message.
                                const int free = TestModels::kMost - TestModels::Count();
                                if (!distance || free <= 0) return;
                                // The 300 in the text is written by hand and has to follow
                                // TestModels::kMost. The distance is captured by value, because
                                // the first handler has returned by the time this one is answered.
                                UIPopUp::SetCountPopup(
                                    "How many models?\n(300 at most; many slow the game down.)", uint64_t(free), 1,
                                    {this, [distance](uint64_t count) {
                                         if (!count) return;
                                         TestModels::Summon(int(count), float(distance));
                                         UIMgr::ShowToastMessage(
                                             eToastType::Type_Normal,
                                             platform::Format("{0} models are on their way.", count));
                                     }});
                            }});
}

// Handlers capture the panel only where they need it as an owner or call one of its methods; the
// others work on shared state or send requests.
void GMTool::WireFunctions() {
    constexpr uint32_t kClick = ui::Sound::Press;
    levelBtn.OnClick(kClick, [this] { Levels::AskFor(this); });
    forgetOptionsBtn.OnClick(kClick, [] {
        SettingDataSet::RemoveSettingData();
        UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                "The options are as they were at first. Open the settings to apply them.");
    });
    cleanUpBtn.OnClick(kClick, [] { RemoveDeletePossibleItems(); });
    // One request for each row of the table, with the star grade that the form has at birth. The
    // pets below work alike.
    polymorphsBtn.OnClick(kClick, [] {
        for (const Polymorph_InfoTable* row : GetPolymorphInfoList())
            MClient::ReqGMCommandAddPolyMorph(row->TID, GetPolymorphBirthStarGrade(row->TID));
    });
    petsBtn.OnClick(kClick, [] {
        for (const Pet_InfoTable* row : GetPetInfoList())
            MClient::ReqGMCommandAddPet(row->TID, GetPetBirthStarGrade(row->TID));
    });
    potionsBtn.OnClick(kClick, [] {
        for (uint32_t tid : kBuffPotions)
            if (GetItemNormalByTid(tid)) MClient::ReqGMCommandAddStackableItem(tid, 100);
    });
    renewBtn.OnClick(kClick, [] { UIMgr::RefreshUICanvasScreen(); });
    summonBtn.OnClick(kClick, [this] { MultySummonTestModel(); });
    // The removal happens while the toast's text is being chosen: RemoveAll does the work, and its
    // result picks the message.
    removeModelsBtn.OnClick(kClick, [] {
        UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                TestModels::RemoveAll() ? "They are gone." : "There are no test models.");
    });
    animationBtn.OnClick(kClick, [] {
        // The flag is static, so it holds for the test models as a whole. It is flipped before the
        // toast, which therefore shows the new state.
        TestUnitSetting::isPlayAnimation = !TestUnitSetting::isPlayAnimation;
        UIMgr::ShowToastMessage(eToastType::Type_Error,
                                platform::Format("All test models move: {0}", TestUnitSetting::isPlayAnimation));
    });
    moveModelsBtn.OnClick(kClick, [] { UIPopUp::SetReadyPopup(); });
}
