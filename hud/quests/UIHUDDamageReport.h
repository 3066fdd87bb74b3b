#pragma once
#include "hud/panel/HudPart.h"
#include "platform/tween/Tween.h"

struct UIHUDDamageReportSlot : ui::View {
    ui::Text txtNickname{this, "txtNickname"}, txtDamage{this, "txtDamage"};
    ui::Gauge imgDamageGauge{this, "imgDamageGauge"};

    void Show(const std::string& name, uint64_t damage, uint64_t total);

private:
    platform::Tween filling;
};

// In dungeons: how much of all damage each of the party did since the run began.
class UIHUDDamageReport : public HudPart {
public:
    UIHUDDamageReport(HudPart* group, const char* name) : HudPart(group, name) {}

    RondoVerticalRect<UIHUDDamageReportSlot> scrollRect{this, "scrollRect"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    struct Member {
        uint64_t cuid;
        std::string name;
        uint64_t damage = 0;
    };
    void InitData();
    void Show();
    void OnTakeDamage(uint64_t caster, uint64_t damage);

    std::vector<Member> members;  // the player, the leader, the others
    uint64_t total = 0;           // by anybody
    bool isInit = false;          // for this run
};
