// What somebody says or shows, over the head, and the marks of targets that a party or a raid shares.
#include "client/model/Model.h"
#include "hud/units/OverUnit.h"
#include "platform/time/Clock.h"
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"

namespace {

// Shows either words or an emoticon over one speaker, until its time is up. Say and ShowEmoticon
// fill their part and leave the rest to Begin, so a second call on the same bubble replaces what
// it showed.
class UnitBubble final : public OverUnit {
public:
    UnitBubble(ui::Node* parent, const char* name) : OverUnit(parent, name) {
        SetLayout({.flow = ui::Flow::Column, .across = ui::Align::Centre, .fitWidth = true, .fitHeight = true});
        words.SetLook(ui::look::kBubble);
        words.SetWish({.maxWidth = 240});
        emoticon.SetWish({.width = 56, .height = 56});
    }
    void Say(UnitBase& speaker, std::string_view text, float seconds) {
        // A player's words are set by SetPlain, those of all other speakers by Set.
        speaker.GetUnitType() == eUnitType::Player ? words.SetPlain(text) : words.Set(text);
        Begin(speaker, seconds, true);
    }
    void ShowEmoticon(UnitBase& speaker, std::string_view sprite, float seconds) {
        emoticon.SetSprite(sprite);
        Begin(speaker, seconds, false);
    }
    using OverUnit::End;

private:
    void Begin(UnitBase& speaker, float seconds, bool speaks) {
        constexpr float kOverName = 44;
        // Exactly one of the two is visible, which also hides what an earlier call left in the
        // other.
        words.SetActive(speaks);
        emoticon.SetActive(!speaks);
        // Sets the end anew and doesn't add to it: 3 seconds begun at 10 end at 13, and another 3
        // begun at 12 move the end to 15.
        ends = platform::Clock::Time() + double(seconds);
        Follow(speaker, NameHeight(speaker));
        SetOffset({0, kOverName});
    }
    void OnFollow() override {
        if (platform::Clock::Time() >= ends) End();
    }
    bool StepsAside() const override { return Unit()->isMainPlayer(); }  // one's own words are always seen

    ui::Text words{this, "words"};
    ui::Icon emoticon{this, "emoticon"};
    double ends = 0;
};

// The speaker's own, or a new one.
UnitBubble* BubbleOf(const UnitBase& speaker, bool makes) {
    ui::Node* frame = UIMgr::GetUIUnitChatListParent();
    if (!frame) return nullptr;
    // Bubbles are found by the unit they follow, so each speaker reuses its own and doesn't pile
    // up several.
    for (ui::Node* each : frame->Children())
        if (auto* bubble = dynamic_cast<UnitBubble*>(each); bubble && bubble->Unit() == &speaker) return bubble;
    // FallSilent passes false, for it would be pointless to make a bubble just to end it.
    return makes ? frame->Add<UnitBubble>("UnitChat") : nullptr;
}

// Marks the target that a party or a raid shares. The kind is what ShareMarkOf searches by, so a
// party's and a raid's mark can exist side by side.
class ShareMark final : public OverUnit {
public:
    ShareMark(ui::Node* parent, const char* name) : OverUnit(parent, name) {
        SetLayout({.flow = ui::Flow::Row, .fitWidth = true, .fitHeight = true});
        sign.SetLook(ui::look::kBigSymbol);
        sign.SetWish({.width = 34, .height = 34});
    }
    void Mark(UnitBase& target, bool forRaid) {
        // Stored for the later search: without it, HideShareMark couldn't tell the raid's mark
        // from the party's.
        isRaid = forRaid;
        sign.SetSprite(forRaid ? "icon_boss" : "icon_party");
        Follow(target, NameHeight(target));
        SetOffset({0, 34});
    }
    bool IsOfRaid() const { return isRaid; }
    using OverUnit::End;

private:
    void OnFollow() override {
        // Takes the mark away by itself once the target is no longer usable, without waiting for
        // HideShareMark.
        if (!Unit()->Usable()) End();
    }
    ui::Icon sign{this, "sign"};
    bool isRaid = false;
};

ShareMark* ShareMarkOf(bool isRaid) {
    if (const ui::Node* frame = UIMgr::GetUIUnitTargetShareParent())
        for (ui::Node* each : frame->Children())
            if (auto* mark = dynamic_cast<ShareMark*>(each); mark && mark->IsOfRaid() == isRaid) return mark;
    return nullptr;
}

platform::Bind bindings[] = {
    {ports::Say,
     [](UnitBase& speaker, std::string_view text, float seconds) {
         if (UnitBubble* bubble = BubbleOf(speaker, true)) bubble->Say(speaker, text, seconds);
     }},
    {ports::ShowEmoticon,
     [](UnitBase& speaker, std::string_view sprite, float seconds) {
         if (UnitBubble* bubble = BubbleOf(speaker, true)) bubble->ShowEmoticon(speaker, sprite, seconds);
     }},
    {ports::FallSilent,
     [](UnitBase& speaker) {
         if (UnitBubble* bubble = BubbleOf(speaker, false)) bubble->End();
     }},
    {ports::ShowShareMark,
     [](UnitBase& target, bool isRaid) {
         // An existing mark of this kind moves to the new target, and only the first call adds
         // one. Without a frame there is nothing to add to, and the call does nothing.
         ShareMark* mark = ShareMarkOf(isRaid);
         ui::Node* frame = UIMgr::GetUIUnitTargetShareParent();
         if (!mark && frame) mark = frame->Add<ShareMark>("UnitShareTarget");
         if (mark) mark->Mark(target, isRaid);
     }},
    {ports::HideShareMark,
     [](bool isRaid) {
         if (ShareMark* mark = ShareMarkOf(isRaid)) mark->End();
     }},
};

}  // namespace
