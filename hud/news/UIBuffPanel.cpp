/*
 * Lists the effects on the main player and opens a second window with the details of the one that
 * is clicked. The list gathers its buffs anew on each Refresh and hands them to slots as shared
 * pointers; a slot passes its own on to the details. Slots and details each run a countdown: at
 * its end a slot asks the list to refresh, while the details close. A buff-added event refreshes
 * either window, and closing the list closes the details too.
 */
#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "hud/news/BuffTexts.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/IconNames.h"
#include "ui/doors/Buffs.h"
#include "ui/kit/Countdown.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

namespace {

struct UIBuffListSlot : ui::View {
    UIBuffListSlot() {
        slotSelectBtn.SetRole(Role::WholeRow);
        // The buff is read at the click, so a slot that was given other data opens what it shows
        // now.
        slotSelectBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIBuffInfo>(buffData, BuffInfoPos::Left); });
    }

    ui::Icon buffIcon{this, "buffIcon"};
    ui::Text buffName{this, "buffName"}, buffStack{this, "buffStack"}, buffTime{this, "buffTime"};
    ui::Button slotSelectBtn{this, "slotSelectBtn"};

    // Has to cope with a slot that showed another effect before. The buff and the callback are
    // stored before the countdown runs, because its tick reads both.
    void SetData(std::shared_ptr<BuffData> buff, platform::Callback<void()> timeOut) {
        constexpr uint32_t kShowsNoTime = 7;
        buffData = std::move(buff);
        onTimeOut = std::move(timeOut);
        const Skill_AbilityTable& ability = *buffData->m_Skill_AbilityTable;
        buffIcon.SetSprite(ResourcesLoader::GetSkillAbilityIconSprite(ability.TID));
        buffName.Set(GetLocaleByTid(ability.BuffName));
        buffStack.Set(BuffTexts::Stacks(*buffData));
        // View type 7 only blanks the text. The countdown still runs, so the list still hears when
        // the effect ends.
        showsTime = ability.BuffViewType != kShowsNoTime;
        // A countdown left from the slot's last effect would write over this fixed text.
        if (ability.AbilityKind == BuffTexts::kPassive) {
            remain.Stop();
            buffTime.SetKey("CommonUI_0596");
        } else {
            remain.Run(buffData->m_StartDT, buffData->m_EndDT);
        }
    }

private:
    std::shared_ptr<BuffData> buffData;
    platform::Callback<void()> onTimeOut;
    bool showsTime = true;
    ui::Countdown remain{*this,
                         [this](float rest, const std::string& text) {
                             buffTime.Set(showsTime ? text : std::string());
                             const bool lasts = buffData->m_Skill_AbilityTable->AbilityKind != BuffTexts::kPassive;
                             if (rest <= 0 && lasts && onTimeOut) onTimeOut();
                         },
                         BuffTexts::TimeLeft};
};

}  // namespace

// The effects that work on the main player: those that help, those that last, or those that harm.
class UIBuffPanel : public UIBasePanel {
public:
    UIBuffPanel() : UIBasePanel({.form = Form::Window, .width = 440, .dock = ui::Dock::Left}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // Tab 0 is BUFF and tab 1 is PASSIVE. DEBUFF has no tab: it comes in through LateInit, and
        // Refresh then hides the tabs.
        buffTap.SetKeys({"Option_0638", "CommonUI_0596"}, [this](int tab) {
            currentTap = tab ? BuffTap::PASSIVE : BuffTap::BUFF;
            Refresh();
        });
        RefreshOn(events::BuffAddEventName);
    }
    void LateInit(BuffTap tap) { currentTap = tap == BuffTap::NONE ? BuffTap::BUFF : tap; }

    void Refresh() override {
        const bool isBad = currentTap == BuffTap::DEBUFF;
        title.SetKey(isBad ? "CommonUI_1576" : "Option_0638");
        buffTap.SetActive(!isBad);
        // A selection that ran the tab's callback would call Refresh again from inside Refresh.
        buffTap.SelectSilent(currentTap == BuffTap::PASSIVE ? 1 : 0);
        SkillTableHelper::BuffList shown = Shown();
        emptyText.SetActive(shown.empty());
        // Counted beforehand, because the list is moved into the callback below and C++ doesn't
        // fix the order in which arguments are evaluated.
        const int count = int(shown.size());
        buffScroll.SetScrollItems(
            count,
            [this, shown = std::move(shown)](int at, UIBuffListSlot& slot) {
                // The refresh is put off, as this runs inside the countdown of a slot that the
                // refresh would fill again.
                slot.SetData(shown[size_t(at)], [this] { RefreshLater(); });
            },
            false);
    }
    void Close(float delayTime = 0) override {
        UIMgr::Close<UIBuffInfo>();
        UIBasePanel::Close(delayTime);
    }

private:
    SkillTableHelper::BuffList Shown() const {
        SkillTableHelper::BuffList shown;
        for (const auto& buff : currentTap == BuffTap::DEBUFF
                                    ? SkillTableHelper::GetDebuffList()
                                    : SkillTableHelper::GetAbilityAffectsListByAbilityKind(
                                          currentTap == BuffTap::PASSIVE ? BuffTexts::kPassive : BuffTexts::kBuff)) {
            const uint32_t kind = buff->GetSkillKind();
            const auto isSameKind = [kind](const auto& other) { return other->GetSkillKind() == kind; };
            // View type 0 keeps an effect out of every tap.
            if (!buff->m_Skill_AbilityTable->BuffViewType) continue;
            // Helping and harming effects need time left. Passive ones need a skill row, and of a
            // bound kind only the first is kept: three of kind 21 and two of kind 5 make three
            // rows. That one row still tells of the whole kind, since BuffTexts::Effects takes
            // those stats by kind.
            if (currentTap != BuffTap::PASSIVE ? buff->HasRemainTime()
                                               : buff->m_Skill_InfoTable && (!BuffTexts::isBindSkillKind(kind) ||
                                                                             std::ranges::none_of(shown, isSameKind)))
                shown.push_back(buff);
        }
        return shown;
    }

    ui::Text title{this, "title"};
    ui::Tabs buffTap{this, "buffTap"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0748"};
    RondoVerticalRect<UIBuffListSlot> buffScroll{this, "buffScroll"};
    ui::Button closeBtn{this, "closeBtn"};
    BuffTap currentTap = BuffTap::BUFF;
};
static PanelFactory<UIBuffPanel> listFactory;

// What one effect does, and for how long.
class UIBuffInfo : public UIBasePanel {
public:
    UIBuffInfo() : UIBasePanel({.form = Form::Window, .width = 376}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closebtn.SetRole(Role::Close);
        closebtn.OnClick(ui::Sound::Close, [this] { Close(); });
        for (ui::Text* header : {&decText, &effectsText, &infoText}) header->SetRole(Role::Heading);
        // Follows the effect on show when it is added again. The instance must match, and 0 is
        // turned away first so that it can't match a buff whose own number is 0. The held pointer
        // is then swapped for the player's current entry of that ability; if there is none, the
        // old one stays.
        Listen(events::BuffAddEventName, [this](uint32_t abilityTid, uint64_t instance) {
            const Buffs* buffs = ports::MainPlayerBuffs();
            if (!buffData || !instance || instance != buffData->abilityOID || !buffs) return;
            for (const auto& [tid, buff] : *buffs)
                if (tid == abilityTid) buffData = buff;
            RefreshLater();
        });
    }
    void LateInit(std::shared_ptr<BuffData> buff, BuffInfoPos position) {
        buffData = std::move(buff);
        // Left tells where the caller stands, not where this window goes: the list is docked left,
        // so the details open in the centre beside it.
        SetDock(position == BuffInfoPos::Left ? ui::Dock::Centre : ui::Dock::Right);
    }

    void Refresh() override {
        if (!buffData || !buffData->m_Skill_AbilityTable) return Close();
        const Skill_AbilityTable& ability = *buffData->m_Skill_AbilityTable;
        buffIcon.SetSprite(ResourcesLoader::GetSkillAbilityIconSprite(ability.TID));
        buffName.Set(GetLocaleByTid(ability.BuffName));
        // The level needs both a number other than 0 and bit 16 of the view type: level 3 shows
        // with view type 17, but not with 1.
        buffLevel.SetActive(ability.Level && ability.BuffViewType & 16);
        buffLevel.Set("Lv." + std::to_string(ability.Level));
        const bool isPassive = ability.AbilityKind == BuffTexts::kPassive;
        ShowLine(typeText, buffType, BuffTexts::KindName(ability.AbilityKind));
        ShowLine(stackText, buffStack, BuffTexts::Stacks(*buffData));
        ShowLine(decText, buffDec, std::string(GetLocaleByTid(ability.BuffDes)));
        ShowLine(effectsText, buffEffects, BuffTexts::Effects(*buffData));
        ShowLine(infoText, buffInfo, BuffTexts::Notes(*buffData));
        // A passive effect has no end, so the countdown of an effect shown before is stopped and a
        // dash stands for the time.
        if (isPassive) {
            remain.Stop();
            buffTime.Set("-");
        } else {
            remain.Run(buffData->m_StartDT, buffData->m_EndDT);
        }
    }

private:
    // Caption and value go on and off together, so an empty text leaves no caption without a
    // value.
    static void ShowLine(ui::Text& caption, ui::Text& value, const std::string& text) {
        caption.SetActive(!text.empty());
        value.SetActive(!text.empty());
        value.Set(text);
    }

    ui::Text titleText{this, "titleText", "CommonUI_0197"};
    ui::Icon buffIcon{this, "buffIcon"};
    ui::Text buffName{this, "buffName"}, buffLevel{this, "buffLevel"};
    ui::Text typeText{this, "typeText", "CommonUI_1846"}, buffType{this, "buffType"};
    ui::Text durationTimeText{this, "durationTimeText", "CommonUI_1928"}, buffTime{this, "buffTime"};
    ui::Text stackText{this, "stackText", "CommonUI_1929"}, buffStack{this, "buffStack"};
    ui::Text decText{this, "decText", "CommonUI_1382"}, buffDec{this, "buffDec"};
    ui::Text effectsText{this, "effectsText", "CommonUI_1383"}, buffEffects{this, "buffEffects"};
    ui::Text infoText{this, "infoText", "CommonUI_1930"}, buffInfo{this, "buffInfo"};
    ui::Button closebtn{this, "closebtn"};

    std::shared_ptr<BuffData> buffData;
    // Declared after the text and the buff that its tick uses, and so destroyed before them.
    ui::Countdown remain{
        *this,
        [this](float rest, const std::string& text) {
            buffTime.Set(text);
            // Passive effects are left out, so a rest of zero can't close their window.
            if (rest <= 0 && buffData && buffData->m_Skill_AbilityTable->AbilityKind != BuffTexts::kPassive) Close();
        },
        BuffTexts::TimeLeft};
};
static PanelFactory<UIBuffInfo> infoFactory;
