#pragma once
#include "hud/units/OverUnit.h"
#include "platform/ui/Text.h"

// What a blow did, as a number or a word that springs up over whom it hit.
class UIDamage : public OverUnit {
public:
    enum class Kind : uint8_t { Damage, OverTime, Health, Mana, ManaLost, CriticalMark, Judgement };
    struct Show {
        Kind kind = Kind::Damage;
        bool isCritical = false;
        bool isRaised = false;  // above another one that still shows
        std::string text;
    };

    UIDamage(ui::Node* parent, const char* name);
    void Init(UnitBase& unit, const Show& what);
    bool IsJudgementOf(uint64_t suid) const;
    using OverUnit::End;

private:
    void OnFollow() override;

    ui::Text number{this, "number"};
    Kind kind = Kind::Damage;
    bool isCritical = false;
    ui::Vector2 from;
    double elapsed = 0;
};
