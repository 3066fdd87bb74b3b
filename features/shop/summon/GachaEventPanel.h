#pragma once
#include "features/shop/summon/SummonLooks.h"
#include "hud/news/UIGachaToastMessage.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/video/FilmView.h"
#include "views/creatures/UIPortraitCard.h"

// A creature that came, face up when it is its turn.
struct SummonCard : ui::View {
    SummonCard(Node* parent, const char* name);
    void Turn(const SummonedCreature& creature);

    struct Glow : ui::Picture {  // of a fine one
        using Picture::Picture;
        void Paint(platform::Canvas& canvas) const override;
        uint32_t grade = 0;
    };
    Glow glow{this, "glow"};
    UIPortraitCard portrait{this, "portrait"};
    FontColor nameText{this, "nameText"};
};

// As many as came, in rows on a dark band. A single one stands beside its creature.
class SummonCards : public ui::Picture {
public:
    using Picture::Picture;
    void Lay(size_t count);  // face down
    void Paint(platform::Canvas& canvas) const override;
    SummonCard& operator[](size_t at) const { return static_cast<SummonCard&>(*Children()[at]); }

private:
    float height = 0;  // of the band
};

// What lies over the summon's stage: the film before it, the cards after it, and what the player can do meanwhile. All
// other windows stay open behind it, unseen.
class GachaEventPanel : public UIBasePanel {
public:
    GachaEventPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void Close(float delayTime = 0) override;  // by the player, once the cards show

    void Clear();  // only the stage is seen
    bool PlayFilm();
    void ShowHint(const char* textKey);
    void ShowStoneButtons(bool on, const char* hintKey = nullptr);
    // From both ends of the rows, two at a time.
    Routine ShowCards(std::vector<SummonedCreature> creatures);
    void ShowEnd(bool forPolymorphs);
    void Offer(uint32_t costItem, uint64_t count);  // to summon again

    ui::FilmView film{this, "film"};
    ui::Button touch{this, "touch"};  // the stage behind it
    UITopGoods topGoods{this, "topGoods"};
    SummonCards cards{this, "cards"};
    ui::Text hintText{this, "hintText"};
    UIGachaToastMessage noticeLine{this, "noticeLine"};
    UIGachaErrorMessage errorLine{this, "errorLine"};
    ui::Toggle skipToggle{this, "skipToggle", "GachaUI_001_01"};
    ui::Button skipBtn{this, "skipBtn", "CommonUI_1907"};
    ButtonComponent openAllBtn{this, "openAllBtn", "CommonUI_1906"}, retryBtn{this, "retryBtn", "CommonUI_0950"};
    ButtonComponent closeBtn{this, "closeBtn", "CommonUI_0174"};
};
