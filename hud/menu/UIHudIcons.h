#pragma once
#include "hud/panel/HudPart.h"
#include "platform/base/Port.h"
#include "ui/kit/HudMenuButton.h"

// What features know about icons of theirs; 0 hides the icon.
namespace ports {
// The dungeon of a demon boss whose reward waits.
inline platform::Port<uint32_t()> GetDemonReward{"GetDemonReward"};
}  // namespace ports

// The way to what matters just here and now, beside the menu. UIHudIcons.cpp has a row for each.
class UIHudIcons : public HudPart {
public:
    UIHudIcons(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    HudMenuButton contentRewardBtn{this, "contentRewardBtn", eContentsType::None},
        recommendationBtn{this, "recommendationBtn", eContentsType::RecommendationRank},
        EventBtn{this, "EventBtn", eContentsType::Event},
        DailyCheckBtn{this, "DailyCheckBtn", eContentsType::Attendance},
        limitedGoodsIconBtn{this, "limitedGoodsIconBtn", eContentsType::None},
        shopIcon{this, "shopIcon", eContentsType::CashShop}, ChargeBtn{this, "ChargeBtn", eContentsType::None};
    HudMenuButton restoreBtn{this, "restoreBtn", eContentsType::None},
        devildomBossBtn{this, "devildomBossBtn", eContentsType::Verazidedoru},
        devildomBossRewardBtn{this, "devildomBossRewardBtn", eContentsType::Verazidedoru},
        guildRaidBtn{this, "guildRaidBtn", eContentsType::None}, partyBtn{this, "partyBtn", eContentsType::Party},
        registerBtn{this, "registerBtn", eContentsType::None};
    HudMenuButton skillIcon{this, "skillIcon", eContentsType::Skill}, exitIcon{this, "exitIcon", eContentsType::None};
    HudMenuButton chatBtn{this, "chatBtn", eContentsType::None},
        useNoticeBtn{this, "useNoticeBtn", eContentsType::None},
        sleepModeBtn{this, "sleepModeBtn", eContentsType::None};
    ui::Text limitedGoodsIconText{this, "limitedGoodsIconText"};

    // Who can be found in this part of the town; a tap leads there.
    struct NpcRow : ui::View {
        NpcRow();
        ui::Icon characterIcon{this, "characterIcon"};
        ui::Text npcNameText{this, "npcNameText"};
        ui::Button button{this, "button"};
        uint32_t npcTid = 0;
    };
    ui::List<NpcRow> registerList{this, "registerList"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void Stop() override;

private:
    void OnClickBtn_RegisterList();
    void ShowRegister(uint32_t areaTid);
    bool SetShoplimitedGoods();  // false when there is no offer
};
