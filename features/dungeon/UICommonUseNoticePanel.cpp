/*
 * Suggests dungeon steps in a window of cards and remembers, for each character, whether the
 * player wants it to stay away. TryOpenPanel() decides from the tutorial, the open contents, the
 * stored choice and the suggestions whether to open at all. LateInit then asks for the suggestions
 * again and fills one card for each. The choice is written when the window goes away, together
 * with the server's time, and that time is what later ends it.
 */
#include "features/dungeon/UICommonUseNoticePanel.h"

#include <nlohmann/json.hpp>

#include "client/model/character/CharInfo.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "features/dungeon/Doors.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/base/Log.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/texts/TimeTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Colours.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;
using platform::Format;

static PanelFactory<UICommonUseNoticePanel> factory;

namespace {

const ui::LayoutFile layout{"UICommonUseNoticeSlot", R"(
    size         300x380  plate
    top          0,14     txtTopTitle~text.card 276x32
    top          0,52     txtPower~text.muted.centre 276x26
    topleft      16,88    txtRewardTitle~text.caption 200x24
    top          0,116    listItemIcons~none 268x76
    top          0,206    txtInfo1~text.muted.centre 268x26
    top          0,234    txtInfo2~text.muted.centre 268x52
    bottom       0,16     btnClick~button.gold 268x44
)"};

// ---- whether it is to stay away, for each character

constexpr const char* kDungeon = "Dungeon";

// The defaults stand for a character without a stored choice: the window may be shown.
struct Choice {
    DateTime lastShown;
    bool staysAway = false;
};
// The character's id is part of the key, so a choice made with one character leaves the others
// alone; id 42 gives "42_CommonUseNotice".
std::string Key() { return Format("{0}_CommonUseNotice", NetData::GetCharInfoCuid()); }

// Parses without exceptions: broken or empty text gives a value that is no object, and the
// defaults are returned. Each field is checked for its type as well, and a date that cannot be
// read falls back to the default one. The stored flag counts until the daily reset worked out from
// lastShown; from that moment on it reads as false, though the stored text itself stays as it is.
Choice Read() {
    const auto all = nlohmann::json::parse(platform::StoredSettings::GetText(Key()), nullptr, false);
    Choice choice;
    if (!all.is_object() || !all.contains(kDungeon) || !all[kDungeon].is_object()) return choice;
    const auto& saved = all[kDungeon];
    if (const auto shown = saved.find("lastShowDt"); shown != saved.end() && shown->is_string())
        choice.lastShown = DateTime::Parse(shown->get<std::string>()).value_or(DateTime());
    if (const auto flag = saved.find("todayIgnoreFlag"); flag != saved.end() && flag->is_boolean())
        choice.staysAway = flag->get<bool>();
    // A reset ends it.
    if (TimeEventAlarm::instance()->GetResetDay(eResetTimeType::Day, choice.lastShown) <= ServerTime::Now())
        choice.staysAway = false;
    return choice;
}
// Replaces the whole text under the key, so a value added to it elsewhere would be lost here. The
// time is written anew at each call, which moves the reset that ends the choice along with it.
void Keep(bool staysAway) {
    const nlohmann::json all = {{kDungeon,
                                 {{"lastShowDt", Format("{0:yyyy-MM-ddTHH:mm:ss}", ServerTime::Now())},
                                  {"todayIgnoreFlag", staysAway},
                                  {"NeedShow", !staysAway}}}};
    platform::StoredSettings::SetText(Key(), all.dump());
    platform::StoredSettings::Save();
}

std::vector<InvenSlotData> RewardsOf(const Stage_DungeonSubTable& step) {
    std::vector<InvenSlotData> rewards;
    // Rewards for clearing come before those for joining, and an item found in both shows twice.
    // The count of 1 just makes an icon; it is not the amount dropped.
    for (const uint32_t group : {step.ClearReward, step.JoinReward})
        for (const auto* reward : GetRewardsOfDropGroup(group)) rewards.emplace_back(reward->DropRewardID, 1);
    return rewards;
}

}  // namespace

// ---- a card

UICommonUseNoticeSlot::UICommonUseNoticeSlot() {
    txtInfo2.SetWrap(true);
    listItemIcons.SetCell({56, 56});
    listItemIcons.SetColumns(0);
    listItemIcons.SetSpacing(6, 6);
}

void UICommonUseNoticeSlot::Init(const DungeonStep& of) {
    // Dereferenced unchecked: the steps come from DungeonSteps, which leaves out those without a
    // stage. A step built by other means has to keep to that.
    const Stage_InfoTable& stage = *GetStageInfoByTid(of.step->DungeonStage);
    txtTopTitle.Set(GetLocaleByTid(stage.Name));
    txtPower.Set(Format("{0} {1:N0}", GetLocaleByTid("CommonUI_1908"), stage.EncourageFightingPower));
    const bool isStrong = NetData::GetTotalComBatPower() >= stage.EncourageFightingPower;
    txtPower.SetColor(isStrong ? ui::colour::kText : ui::colour::kWarn);

    const bool hasLimit = UILogic::HasTimeLimit(*of.dungeon);
    // Dungeons with a time limit show no rewards, and the heading goes away with the empty list.
    std::vector<InvenSlotData> rewards = hasLimit ? std::vector<InvenSlotData>() : RewardsOf(*of.step);
    txtRewardTitle.SetActive(!rewards.empty());
    // Read before the move below. The order in which arguments are evaluated is not fixed, so
    // asking for the size in the same call could find the list already emptied.
    const int count = int(rewards.size());
    listItemIcons.SetScrollItems(
        count, [rewards = std::move(rewards)](int at, InvenObject& cell) { cell.Explain(rewards[size_t(at)]); });

    txtInfo1.Set(of.IsInReach() ? "" : GetLocaleByTid("CommonUI_1519"));
    const auto tell = [this](std::string_view text, bool isGood) {
        txtInfo2.Set(text);
        txtInfo2.SetColor(isGood ? ui::colour::kText : ui::colour::kBad);
    };
    const int64_t seconds = hasLimit ? UILogic::TimeLeftIn(of.dungeon->DungeonGroup).Total() : 0;
    // Serves the last case below, for dungeons without a time limit. With 3 of 5 left it reads
    // 3/5; with none left both numbers are 0.
    const auto left = UILogic::GetDungeonLimitRewardCntInfo(of.dungeon->TID, of.step->TID);
    // The order sets what matters first: a step beyond the player's level names that level even if
    // time or rewards are left. Then a timed dungeon tells its time or that it has run out, and
    // the others count their rewards.
    if (!of.IsInReach())
        tell(GetLocaleFormatByTid("CommonUI_0244", of.level), false);
    else if (hasLimit && seconds > 0)
        tell(GetLocaleFormatByTid("CommonUI_1520",
                                  UILogic::SetLeftTimerTextLocale(platform::TimeSpan::FromSeconds(double(seconds)))),
             true);
    else if (hasLimit)
        tell(GetLocaleByTid("CommonUI_0685"), false);
    else
        tell(Format("{0}\n{1}/{2}", GetLocaleByTid(left.isClearReward ? "CommonUI_0653" : "CommonUI_0652"),
                    left.remaining, left.remaining ? left.allowance : 0),
             left.remaining > 0);

    btnClick.OnClick(ui::Sound::Press, [of, hasLimit] {
        // Time may have run out since the card was filled, so it is asked for again at the press.
        if (hasLimit && UILogic::TimeLeftIn(of.dungeon->DungeonGroup).Total() <= 0)
            return UIMgr::Refuse("CommonSMG_0076");
        // Opens the entry before closing. What this function holds belongs to a button of the
        // window being closed, so closing comes last.
        OpenDungeonEntry(*of.dungeon, of.step->TID);
        UIMgr::Close<UICommonUseNoticePanel>();
    });
}

// ---- the window

void UICommonUseNoticePanel::TryOpenPanel() {
    if (ports::IsTutorialActive() || !GetContentsIsOpenByContentsType(eContentsType::ImportantContentsAlarm)) return;
    if (!Read().staysAway && !DungeonSteps::Suggested().empty()) UIMgr::OpenPanel<UICommonUseNoticePanel>();
}

void UICommonUseNoticePanel::LateInit() {
    // Starts from the stored choice, so closing the window without touching the toggle writes the
    // same choice back.
    todayIgnoreToggle.SetOnSilent(Read().staysAway);
    // The list is copied into the function below, as the cards are filled from it by index and the
    // local one ends with LateInit.
    const auto steps = DungeonSteps::Suggested();
    scrollRect.SetScrollItems(int(steps.size()),
                              [steps](int at, UICommonUseNoticeSlot& slot) { slot.Init(steps[size_t(at)]); });
}
void UICommonUseNoticePanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // Saving here and not at the toggle covers the ways of leaving alike, be it the close button
    // or a card that leads to a dungeon.
    Keep(todayIgnoreToggle.IsOn());
}
