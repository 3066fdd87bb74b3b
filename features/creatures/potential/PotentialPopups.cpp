/*
 * Runs two dialogs for both kinds of creature: one asks whether to reset and lists what comes
 * back, the other reveals the new limits after a breakthrough. Their arguments arrive in LateInit,
 * which keeps the gsn for later lookups. The first sends its request from Reset and closes on the
 * answer; the second raises revealed in a coroutine and redraws through Refresh.
 */
#include "features/creatures/potential/PotentialPopups.h"

#include "client/model/items/Inventory.h"
#include "features/creatures/info/StatLines.h"
#include "gamedata/lookups/Said.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UIPetPotentialResetPopup> petReset;
static PanelFactory<UIPolymorphPotentialResetPopup> polymorphReset;
static PanelFactory<UIPetPotentialDetailPopup> petLimits;
static PanelFactory<UIPolymorphPotentialDetailPopup> polymorphLimits;

std::string StepsText(uint32_t from, uint32_t to) {
    return platform::Format("{0} > {1}", GetLocaleFormatByTid("CommonUI_0524", from),
                            GetLocaleFormatByTid("CommonUI_0524", to));
}

template <class Kind>
static std::string NameOf(const typename Kind::Record* creature) {
    // A creature that isn't there, or whose Tid has no data, yields an empty name, so callers
    // needn't check.
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    return std::string(info ? GetLocaleByTid(info->Name) : "");
}

template <class Kind>
void PotentialResetPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    returnItemList.SetHorizontal(true);
    for (ui::Button* button : {&closeBtn, &cancelBtn}) button->OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(50724, [this] { Reset(); });
}

template <class Kind>
void PotentialResetPopup<Kind>::LateInit(uint64_t gsn, ReturnedItems items) {
    targetGsn = gsn;
    returned = std::move(items);
    const auto* creature = creatures::TablesOf<Kind>::Owned(gsn);
    card.Init({.cardType = creatures::TablesOf<Kind>::cardType, .gsn = gsn});
    nameText.Set(NameOf<Kind>(creature));
    // A reset leads back to the first step: at LimitBreakLevel 3 this goes from step 4 to step 1.
    levelText.Set(StepsText(creature ? creature->LimitBreakLevel + 1 : 1, 1));
    returnItemList.SetActive(!returned.empty());
    returnItemList.Fill(int(returned.size()), [this](int at, InvenObject& cell) {
        cell.Explain(returned[size_t(at)]->Tid, returned[size_t(at)]->Cnt);
    });
}

template <class Kind>
void PotentialResetPopup<Kind>::Reset() {
    // What comes back must fit first; otherwise the popup refuses and closes without sending
    // anything.
    if (!NetData::CanGetItems(returned)) {
        UIMgr::Refuse(said::TooMuchToCarry);
        return Close();
    }
    asking.Run([this] { return (*creatures::ViewOf<Kind>::Reset)(targetGsn); }, [this](const auto&) { Close(); });
}

// ---- after a breakthrough

template <class Kind>
void PotentialLimitPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    limitTitleText.SetRole(Role::Heading);
    okBtn.OnClick(ui::Sound::Press, [this] { Close(); });
}

template <class Kind>
void PotentialLimitPopup<Kind>::LateInit(uint64_t gsn) {
    targetGsn = gsn;
    revealed = 0;
    // An earlier reveal may still be running when the popup is filled again, and it would go on
    // raising the revealed that was just set to 0.
    StopRoutine("Reveal");
    Run(Reveal(), "Reveal");
}

template <class Kind>
Routine PotentialLimitPopup<Kind>::Reveal() {
    constexpr uint32_t kSound = 50723;
    while (revealed < int(std::size(creatures::TablesOf<Kind>::caps))) {
        // The wait comes first, so the list begins with nothing uncovered, and each pass then adds
        // a row. With three limits the last would appear after about a second.
        co_await platform::Seconds(0.33);
        ++revealed;
        ui::PlaySound(kSound);
        Refresh();
    }
}

template <class Kind>
void PotentialLimitPopup<Kind>::Refresh() {
    using Tables = creatures::TablesOf<Kind>;
    const auto* creature = Tables::Owned(targetGsn);
    if (!creature) return;
    const uint32_t step = creature->LimitBreakLevel;  // the one that was broken; the next one holds now
    card.Init({.cardType = Tables::cardType, .gsn = targetGsn});
    nameText.Set(NameOf<Kind>(creature));
    stepText.Set(StepsText(step, step + 1));
    const auto before = CreaturePower<Kind>::GetMaxPotentialStatList(creature->Tid, step),
               now = CreaturePower<Kind>::GetMaxPotentialStatList(creature->Tid, step + 1);
    limitList.Fill(int(now.size()), [=, this](int at, UINameValuePairSlot& row) {
        // Rows not yet revealed are filled but transparent, so the list has its full length from
        // the start. With revealed at 1, row 0 alone is visible.
        row.SetAlpha(at < revealed);
        // A potential without an earlier limit is compared with itself, for a gain of 0; a limit
        // that went from 100 to 120 passes 20 to GainText.
        const int64_t most = now[size_t(at)].statValue,
                      last = size_t(at) < before.size() ? int64_t(before[size_t(at)].statValue) : most;
        row.SetData(Tables::potentialName(at), platform::Format("{0:N0}{1}", most, GainText(most - last)));
    });
}

template class PotentialResetPopup<creatures::Pets>;
template class PotentialResetPopup<creatures::Polymorphs>;
template class PotentialLimitPopup<creatures::Pets>;
template class PotentialLimitPopup<creatures::Polymorphs>;
