/*
 * Turns pieces of one item into wholes, as many at once as the player picks. LateInit fixes the
 * item and the number of pieces for one whole; after that, changes of the stepper run ShowNeed,
 * which sets the stock against the demand. A press on the compose button checks the stock again
 * and starts a routine that waits for the work and then opens the result panel.
 */
#include "features/inventory/pieces/UIPieceComposeRegisterPopup.h"

#include "client/model/items/Items.h"
#include "features/inventory/pieces/Composing.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/BagItems.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPieceComposeRegisterPopup> factory;

void UIPieceComposeRegisterPopup::AwakeInit() {
    BatchPanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    positiveBtn.OnClick(ui::Sound::Press, [this] { OnCompose(); });
    count.OnChange([this] { ShowNeed(); });
    ui::MarkForTutorial(positiveBtn,
                        {.button = "PieceRegisterPopup_Btn_Regist", .tag = "pieceRegisterPopup_btnRegist"});
    ui::MarkForTutorial(*this, {.tag = "pieceRegisterPopup_info"});
}

void UIPieceComposeRegisterPopup::LateInit(uint32_t pieceTid) {
    targetTid = pieceTid;
    needPieceCntAtOnce = ItemHelper::GetPieceNeed(pieceTid);
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(pieceTid);
    // A missing row or a need of zero ends here, before the division below could divide by zero.
    if (!row || !needPieceCntAtOnce) return Close();
    const uint64_t owned = NetData::GetStackableItemCount(pieceTid);
    pieceObj.Init(InvenSlotData(pieceTid, owned), eInvenViewType::MyItem);
    itemNameText.Set(GetLocaleByTid(row->ItemName));
    itemDescText.Set(GetLocaleByTid(row->ItemDes));
    // Division drops the rest: with 37 pieces owned and 10 needed for one whole, the limit is 3
    // and 7 pieces stay over.
    count.Init(owned / needPieceCntAtOnce, 1);
}

void UIPieceComposeRegisterPopup::ShowNeed() {
    const uint64_t owned = NetData::GetStackableItemCount(targetTid), need = count.Count() * needPieceCntAtOnce;
    // With 37 owned, 10 needed and a count of 3 this reads "37 / 30" in the good colour; a count
    // of 4 would give "37 / 40" in the bad one.
    cntText.Set(platform::Format("{0:N0} / {1:N0}", owned, need));
    cntText.SetColor(owned < need ? ui::colour::kBad : ui::colour::kGood);
}

// Takes copies of the tid and the count and uses nothing of the popup. The work object lives in
// the coroutine's frame, so it is still there after the wait, when Done() is read.
static Routine Compose(uint32_t pieceTid, uint64_t wholes) {
    Composing work;
    co_await work.Compose(pieceTid, wholes, Composing::Refused::GoOn);
    UIMgr::OpenPanel<UIPeaceComposeResultPanel>(work.Done());
}

void UIPieceComposeRegisterPopup::OnCompose() {
    if (ports::IsTutorialActive()) return;  // it only shows the way
    // The stock is read afresh, because it may have changed since LateInit set the limit.
    if (NetData::GetStackableItemCount(targetTid) < count.Count() * needPieceCntAtOnce)
        return UIMgr::Refuse("CommonUI_1415");
    RunToTheEnd(Compose(targetTid, count.Count()));
}

void UIPieceComposeRegisterPopup::OnPanelDisable() {
    UIMgr::Close<class UIKeyPadPopup>();
    BatchPanel::OnPanelDisable();
}
