/*
 * Dialog that opens a slot for souls once its conditions are met and its cost can be paid.
 * LateInit stores the kind and the slot; Refresh works out from them the conditions, the cost and
 * the two flags that Open later checks. Item and level events run Refresh again, which keeps those
 * flags current while the dialog is up.
 */
#include "features/creatures/souls/SoulSlotOpenPopup.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Creatures.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "rules/creatures/KindTables.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using creatures::OfKind;
using creatures::TablesOf;
using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static PanelFactory<UISoulSlotOpenPopup> factory;

void UISoulSlotOpenPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    openBtn.OnClick(ui::Sound::Press, [this] { Open(); });
    RefreshOn(events::ItemUpdate, events::LevelUp);
}

// The tutorial name of the button depends on the kind, so it is set here and not in AwakeInit,
// where the kind is not known yet.
void UISoulSlotOpenPopup::LateInit(PortraitCardType of, uint32_t id) {
    kind = of;
    slot = id;
    const bool isPet = kind == PortraitCardType::Pet;
    ui::MarkForTutorial(
        openBtn, {.button = isPet ? "SoulSlotOpenPopup_Btn_PetSlotOpen" : "SoulSlotOpenPopup_Btn_PolymorphSlotOpen",
                  .tag = "soulslotopenpopup_open"});
}

void UISoulSlotOpenPopup::Refresh() {
    OfKind(kind, [this]<class Kind>(Kind) {
        const auto* row = gamedata::Find<typename TablesOf<Kind>::Soul>(slot);
        // Leaves only the lambda: the button state below is still set, while texts and flags stay
        // as they were.
        if (!row) return;
        slotText.Set(Format("{0} {1}",
                            GetLocaleByTid(SoulRules<Kind>::PotentialOf(slot) < 0 ? "CommonUI_0554" : "CommonUI_0555"),
                            GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0556", row->SlotTypeIndex)));
        const auto conditions = SoulRules<Kind>::ConditionsOf(slot);
        // A slot without conditions counts as ready, since all_of is true for an empty list.
        isReady = std::ranges::all_of(conditions, &SoulSlotConditionData::IsMet);
        canPay = SoulRules<Kind>::CanPay(slot);
        costItem = row->SlotOpenCostItem;
        costGroup.Init({costItem, row->SlotOpenCostValue, NetData::GetStackableItemCount(costItem)});
        conditionList.Fill(int(conditions.size()), [conditions](int at, SoulConditionSlot& line) {
            const SoulSlotConditionData& condition = conditions[size_t(at)];
            line.conditionText.SetText(condition.text);
            // Progress is capped for display only: 12 of 10 reads (10/10). IsMet works on the
            // condition itself.
            line.countText.SetText(
                Format("({0:N0}/{1:N0})", std::clamp<int64_t>(condition.now, 0, condition.goal), condition.goal));
            for (FontColor* text : {&line.conditionText, &line.countText})
                text->OnColorChanger(condition.IsMet() ? 2 : 1);
        });
    });
    // Blocked only while a request is running. It stays clickable when the cost or a condition is
    // lacking, so that Open can tell the player what is missing.
    openBtn.SetInteractable(!opening);
}

void UISoulSlotOpenPopup::Open() {
    // The cost comes first: a player who lacks both is led to the item, not told of the
    // conditions.
    if (!canPay) return ports::ShowGetItemContentsLinkPanel(costItem);
    if (!isReady) return UIMgr::Refuse(said::SlotConditionsNotMet);
    auto wanted = protocol::New<NetData::SoulSlotData>();
    wanted->soul_slot_type = OfKind(kind, []<class Kind>(Kind) { return TablesOf<Kind>::soulSlot; });
    wanted->slot_id = slot;
    wanted->equiped_gsn = 0;
    // The lambda refers to the local variable wanted, so the request has to be sent before Run
    // returns.
    opening.Run([&] { return MClient::OnReqSoulSlotOpen(wanted); },
                [this](const auto& reply) {
                    // After a refusal the dialog stays open and the player can try again.
                    if (reply) Close();
                });
}
