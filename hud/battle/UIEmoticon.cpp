/*
 * Offers a row of emoticons behind a button and sends the one chosen to the server. Refresh
 * decides whether the part shows and fills the row from the table, while Wire lets the button fold
 * it out and in. A choice sends the emoticon's TID and folds the row up.
 */
#include "hud/battle/UIEmoticon.h"

#include "client/model/contents/ContentsMode.h"
#include "client/requests/World.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/rows/EmoticonTable.h"
#include "hud/menu/HudPopups.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"UIEmoticon", R"(
    size   400x56
    left   0,0     emoticonBtn=emoticon@44
    left   56,0    emoticonPopup~none 344x56
)"};
static const ui::LayoutFile slot{"UIEmoticonSlot", R"(
    size    52x52
    fill    0,0   EmoticonBtn~plate
    centre  0,0   emoticon@34
)"};

void UIEmoticon::Wire() {
    emoticonBtn.OnClick(ui::Sound::Press, [this] {
        emoticonPopup.SetActive(!emoticonPopup.IsSwitchedOn());
        if (emoticonPopup.IsSwitchedOn())
            CountAsUnfolded(emoticonPopup, {Life(), [this] { emoticonPopup.SetActive(false); }});
    });
}

// Those who wait for their turn have little else to do.
void UIEmoticon::Refresh(HUDType) {
    const auto rows = GameCoreGroupLowData::GetEmoticonTableDataList();
    SetActive(NetData::gameModeType == projectvosk_enum::eContentsType::eContentsType_3vs3Relay && !rows.empty());
    // A refresh folds up a row that was open.
    emoticonPopup.SetActive(false);
    // The list keeps this function beyond the call, so it holds its own copy of the rows.
    emoticonPopup.SetScrollItems(int(rows.size()), [this, rows](int at, UIEmoticonSlot& slot) {
        const uint32_t tid = rows[size_t(at)]->TID;
        slot.emoticon.SetSprite(ResourcesLoader::GetEmoticonSprite(tid));
        // The click captures the TID by value, as slot and row number may have changed by the time
        // of the press.
        slot.EmoticonBtn.OnClick(ui::Sound::Press, [this, tid] {
            MClient::OnReqEmoticon(int32_t(tid));
            emoticonPopup.SetActive(false);
        });
    });
}
