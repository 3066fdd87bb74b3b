/*
 * Lets the player pick one of the abilities on offer or have them drawn anew. The offer and the
 * count of changes live in m_PlayerAbilityInfo; the panel keeps no copy and reads them again in
 * Refresh. Choosing, changing and leaving with a choice still open each ask first and act on yes.
 */
#include "features/character/PlayerAbilityPanel.h"

#include "client/model/character/Ability.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/TestPoint.h"
#include "gamedata/rows/TestPointOptionGachaTable.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

static PanelFactory<PlayerAbilityPanel> factory;
// Bound when the program starts, so others can open the panel through the port without knowing its
// class.
static platform::Bind open{ports::OpenPlayerAbility, [] { UIMgr::OpenPanel<PlayerAbilityPanel>(); }};

void PlayerAbilityPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseButton.OnClick(ui::Sound::Close, [this] { OnClose(); });
    ChangeBtn.OnClick(ui::Sound::Press, [this] { OnChange(); });
}

void PlayerAbilityPanel::Refresh() {
    ChangeBtn.Set(std::string(GetLocaleByTid("CommonUI_1103")) + NetData::m_PlayerAbilityInfo->GetChangeStr());
    std::vector<const TestPointOptionGachaTable*> offered;
    // Drawing passes false, and the confirmed change further down passes true. The two must not be
    // swapped, as Refresh may run at any time.
    for (const uint32_t tid : NetData::m_PlayerAbilityInfo->GetSelectReadyOptionTids(false))
        if (const auto* row = GetTestPointOptionGachaTable(tid)) offered.push_back(row);
    // Taken before offered is moved into the lambda.
    const int count = int(offered.size());
    ContentObjects.SetScrollItems(count, [this, offered = std::move(offered)](int at, Card& card) {
        const TestPointOptionGachaTable& row = *offered[size_t(at)];
        card.ContentIcon.Set({.sprite = "ability", .grade = row.Grade});
        card.TitleText.SetText(row.Name);
        card.TitleText.OnColorChangerByGrade(row.Grade);
        card.InfoText.Set(row.Des);
        // The handler keeps the TID and not the row, and OnSelect looks the row up again.
        card.SelectBtn.OnClick(ui::Sound::Press, [this, tid = row.TID] { OnSelect(tid); });
    });
}

void PlayerAbilityPanel::OnSelect(uint32_t tid) {
    const auto* row = GetTestPointOptionGachaTable(tid);
    UIPopUp::SetPopup(GetLocaleFormatByTid("CommonUI_1104", row->Name), PopUpBtnStyle::YESNO,
                      {this, [this, tid] {
                           NetData::m_PlayerAbilityInfo->AddOptionTid(tid);
                           // Close and not OnClose, which could ask whether to leave without
                           // choosing.
                           Close();
                           UIMgr::Say("CommonUI_1105");
                       }});
}

void PlayerAbilityPanel::OnClose() {
    // With nothing left to choose, leaving costs nothing and needs no question.
    if (!NetData::m_PlayerAbilityInfo->ispossibilitySelect()) return Close();
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1100"), PopUpBtnStyle::YESNO, {this, [this] { Close(); }});
}

void PlayerAbilityPanel::OnChange() {
    constexpr uint32_t kMost = 3;
    // Counts of 0, 1 and 2 go on to the question; at 3 the change is refused before anything is
    // asked.
    if (NetData::m_PlayerAbilityInfo->ChangeCnt >= kMost) return UIMgr::Refuse("CommonUI_1101");
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1102"), PopUpBtnStyle::YESNO,
                      {this, [this] {
                           NetData::m_PlayerAbilityInfo->GetSelectReadyOptionTids(true);
                           // The panel listens to no event for a new offer, so it has to redraw
                           // itself here.
                           Refresh();
                       }});
}
