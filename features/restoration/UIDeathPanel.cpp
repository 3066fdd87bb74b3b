/*
 * Shows who killed the player and what it cost, and lets the character rise. LateInit stores the
 * death data first, since the three Show methods read it, and then calls Wait, which decides from
 * the current dungeon whether the button is plain or shows a countdown. A press goes through the
 * check in AwakeInit to PanelClose, which either asks the server or just closes the panel.
 */
#include "features/restoration/UIDeathPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/RestoreUse.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/items/ItemViews.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/time/Clock.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/CountTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Restoration.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIDeathPanel> factory;

static constexpr uint32_t kAtOnce = 1, kAfterAWhile = 2;  // ways of rising

// Goes from the current stage to its floor row and from there to the dungeon the floor belongs to.
// The result is null outside a dungeon, so callers have to check it or know from WayOfRising that
// it exists.
static const Stage_DungeonTable* Dungeon() {
    const auto* floor = GetStageDungeonSubInfoByDungeonStage(NetData::m_CurrentStageTid);
    return floor ? GetStageDungeonInfoByDungeonSubGruop(floor->DungeonSubGroup) : nullptr;
}
static uint32_t WayOfRising() {
    const Stage_DungeonTable* dungeon = Dungeon();
    return dungeon ? dungeon->RevivalType : kAtOnce;
}

void UIDeathPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isBlockPrevBtn = true;
    closeBtn.OnClick([this] {
        // Where one rises after a while, the press is swallowed before the sound and PanelClose
        // for as long as isDungeonResurrect is false.
        if (!NetData::isDungeonResurrect() && WayOfRising() == kAfterAWhile) return;
        ui::PlaySound(ui::Sound::Press);
        PanelClose();
    });
}

void UIDeathPanel::LateInit(DeathPanelData death) {
    ui::PlaySound(40027);
    data = std::move(death);
    ShowKiller();
    ShowLosses();
    ShowItems();
    Wait();
    notiText.SetKey(RestoreUse::Exp() || RestoreUse::Equipment() ? "Death_001" : "Death_002");
    const ports::MainPlayer player = ports::GetMainPlayer();
    constexpr uint32_t kTellsOfRestoring = 4;
    // The area's setting is a set of bits: 6 contains 4 and shows the notice, 3 does not and hides
    // it. An area without a row leaves the notice as it was.
    if (const Stage_AreaTable* area = GetStageAreaInfo(player.areaTid))
        notiText.SetActive(area->AreaFunctionFlagSetting & kTellsOfRestoring);
}

void UIDeathPanel::ShowKiller() {
    serverNameText.SetActive(data.killerServerTid);
    if (data.killerServerTid) serverNameText.Set(GetServerNameLocaleByTid(data.killerServerTid));
    guildMark.SetActive(data.isKillerGuild);
    guildMark.Show(data.killerGuildBackId, data.killerGuildIconId);
    murdererInfoText.SetActive(!data.killerNickName.empty());
    // The brackets and the space belong to the guild part, so a killer without a guild gets
    // neither: "Lanterns" becomes "[Lanterns] ", an empty name stays empty.
    const std::string guild = data.killerGuildName.empty() ? std::string() : "[" + data.killerGuildName + "] ";
    murdererInfoText.Set(GetLocaleFormatByTid("CommonUI_1324", StringHelper::WithoutTags(guild),
                                              StringHelper::WithoutTags(data.killerNickName)));
}

void UIDeathPanel::ShowLosses() {
    struct Loss {
        const char *key, *icon;
        std::string amount;
    };
    std::vector<Loss> losses;
    if (data.isCostKnown && RestoreUse::Exp()) {
        const LevelTable* level = GetLevelByLevel(NetData::GetCharInfoCurrentLevel());
        // The share is measured against the current level's need: 30 lost of 1200 gives 2.50%. A
        // missing row or a need of 0 gives 0 instead of a division by zero.
        const float share = level && level->NeedExp ? float(data.lostExp) / float(level->NeedExp) * 100 : 0;
        // Experience gets its line even when nothing was lost, with a text in place of the number.
        // The points below are left out at 0.
        losses.emplace_back(
            "CommonUI_1320", "icon_exp",
            data.lostExp ? platform::Format("{0} (-{1:N2}%)", StringHelper::GetCountToString(data.lostExp), share)
                         : std::string(GetLocaleByTid("CommonUI_1319")));
    }
    const auto add = [&](const char* key, uint64_t points, const char* icon = "") {
        if (points) losses.emplace_back(key, icon, StringHelper::GetCountToString(points));
    };
    // City points are signed. Without the clamp a negative value would turn into a huge unsigned
    // loss.
    add("CommonUI_1321", uint64_t(std::max(0, data.lostCityPoint)), "icon_deathcitizenship");
    add("CommonUI_1322", data.lostHunterPoint);
    add("CommonUI_1323", data.lostWarPoint);
    lossTitleText.SetActive(!losses.empty());
    // Read before the call because the lambda moves the vector away, and the order in which
    // arguments are evaluated is not fixed.
    const int count = int(losses.size());
    lostInfoSlot.Fill(count, [losses = std::move(losses)](int at, UIDeathPanelSlot& slot) {
        const Loss& loss = losses[size_t(at)];
        // Tests the first character, so an empty icon name hides the icon.
        slot.lostIcon.SetActive(*loss.icon);
        slot.lostIcon.SetSprite(loss.icon);
        slot.lostText.SetKey(loss.key);
        slot.lostNumberText.Set(loss.amount);
    });
}

void UIDeathPanel::ShowItems() {
    constexpr size_t kMost = 5;
    const int count = int(std::min(kMost, data.lostItemList.size()));
    // "Nothing lost" is only claimed when the cost is known; otherwise an empty list stays without
    // a text.
    lostItemZeroText.SetActive(!count && data.isCostKnown);
    lostItemList.SetActive(count);
    lostItemList.Fill(count, [this](int at, InvenObject& cell) {
        const auto lost = NetData::GetEquipmentInfoByInvenSlotData(data.lostItemList[size_t(at)]->Gsn);
        // The number of cells is already fixed, so an item that is no longer found leaves an empty
        // cell.
        if (!lost) return cell.Clear();
        cell.Init(*lost);
        // The item is copied into the handler, which runs long after the local variable is gone.
        cell.OnClick(ui::Sound::Item, [item = *lost] {
            UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::NONE));
        });
    });
}

// ---- rising

void UIDeathPanel::Wait() {
    // A countdown from an earlier death would go on writing to the button, so it is stopped before
    // the label is set back.
    StopRoutine("Revival");
    closeBtn.SetKey("CommonUI_0024");
    if (WayOfRising() != kAfterAWhile) return;
    // Dungeon() cannot be null here, as kAfterAWhile comes only from a dungeon row. A time of 0
    // falls back to the config value, and without that row to 10 seconds.
    double seconds = Dungeon()->RevivalFixityTime;
    if (!seconds) seconds = GetConfigByTid(config::SecondsToRise) ? GetConfigValue1_Tid(config::SecondsToRise) : 10;
    Run(CountDown(seconds), "Revival");
}
Routine UIDeathPanel::CountDown(double seconds) {
    // Counting towards a fixed end keeps late wake-ups from adding up. The routine only writes the
    // label, cut to whole seconds (9.9 shows as 9), and neither closes the panel nor asks the
    // server.
    const double end = platform::Clock::RealSeconds() + seconds;
    for (;;) {
        const double left = std::max(0., end - platform::Clock::RealSeconds());
        closeBtn.Set(GetLocaleFormatByTid("CommonUI_1707", int(left)));
        if (left <= 0) co_return;
        co_await platform::Seconds(0.1);
    }
}

void UIDeathPanel::PanelClose() {
    // The server is asked only when all three conditions hold, and then the panel stays open. In
    // any other case it closes without a request.
    if (!NetData::CheckInifinityDeathPenalty(true) && NetData::isDungeonResurrect() && WayOfRising() == kAtOnce)
        MClient::OnReqResurrect();
    else
        Close();
}
