/*
 * Fills an item cell with what is known of a pet or polymorph. Each Init keeps the card's data,
 * sets the soul mark from it and then builds a whole new face, with OfKind choosing the tables for
 * the creature's type. The setters for count and notice change the face that is there, so they
 * have to come after the Init that they add to.
 */
#include "views/creatures/UIPortraitCard.h"

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/creatures/KindTables.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

using creatures::OfKind;
using creatures::TablesOf;
using platform::Format;

namespace {

// The marks of an owned one: where it lends its powers now, and in which presets it does.
template <class Kind>
void AddSouls(ui::ItemFace& face, const PortraitCardData& card) {
    constexpr auto slot = TablesOf<Kind>::soulSlot;
    for (const auto& entry : NetData::GetSoulPresetInfosByGsn(slot, card.gsn)) {
        const auto* row = gamedata::Find<typename TablesOf<Kind>::Soul>(entry->soul_slot_tid);
        // Each preset is one bit of a byte, so an index of 8 or more has no place. Index 3 becomes
        // 1 << 3 = 8.
        if (!row || entry->soul_prest_index >= 8) continue;
        const auto preset = uint8_t(1u << entry->soul_prest_index);
        face.presets |= preset;
        // A side slot is marked in addition: each bit in subPresets is also set in presets.
        if (row->SlotType != 1) face.subPresets |= preset;
    }
}

// What the player owns goes before what the card says: with a gsn that is found, creature and
// stars come from the owned one. Otherwise the card's own tid and star grade count.
template <class Kind>
ui::ItemFace FaceOf(const PortraitCardData& card) {
    const auto* owned = card.gsn ? TablesOf<Kind>::Owned(card.gsn) : nullptr;
    const uint32_t tid = owned ? owned->Tid : card.tid, stars = owned ? owned->Grade : card.starGrade;
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    // The grade comes from the creature's table row; the card's own is used only when there is no
    // such row.
    ui::ItemFace face{.grade = info ? info->Grade : card.grade, .stars = stars};
    // Without a tid the card stands for any creature of its kind and shows the picture for that.
    // If there is no picture either way, the kind's icon takes its place.
    face.sprite = tid ? TablesOf<Kind>::thumbnail(tid, stars) : TablesOf<Kind>::anyOfKind(card.kind);
    if (info) face.kind = info->*TablesOf<Kind>::kindIcon;
    if (face.sprite.empty()) face.sprite = face.kind;
    face.locked = card.needLockImg && card.isLock();
    if (owned) AddSouls<Kind>(face, card);
    return face;
}

}  // namespace

UIPortraitCard::UIPortraitCard(Node* parent, const char* name) : Item(parent, name) {
    soulMark.SetAnchors({0, 1});
    soulMark.SetPivot({0, 1});
    soulMark.SetPosition({4, -16});
    soulMark.SetSizeDelta({28, 17});
    soulMark.SetActive(false);
}

// That of a main slot, else that of a side slot, which has a plate of its own.
void UIPortraitCard::ShowSoul() {
    static constexpr const char* kNumerals[] = {"", "I", "II", "III", "IV", "V"};
    // A main slot below 0 means none, and only then is the side slot asked. Slots 1 to 5 have a
    // numeral; anything else hides the mark, so slot 6 would show nothing.
    const int main = data.mainSoulSlotId(), slot = main >= 0 ? main : data.subSoulSlotId();
    const bool isSoul = slot > 0 && slot < int(std::size(kNumerals));
    soulMark.SetActive(isSoul);
    if (!isSoul) return;
    soulMark.Set(kNumerals[slot]);
    soulMark.SetLook(main >= 0 ? ui::look::kBadge : ui::look::kDarkBadge);
}

void UIPortraitCard::Init(const PortraitCardData& card) {
    // The data must be set before ShowSoul, which reads the slots from it and not from the
    // parameter.
    data = card;
    ShowSoul();
    ui::ItemFace face = OfKind(card.cardType, [&]<class Kind>(Kind) { return FaceOf<Kind>(card); });
    face.chosen = card.isSelected;
    face.usedUp = card.isDim;
    face.note = card.noticeText;
    Set(std::move(face));
}

// The picture is that of a certain creature if the card names one, else the icon of its kind. The
// face is drawn as used up in either case, and what the player owns isn't looked up.
void UIPortraitCard::InitEmptyMat(const PortraitCardData& card) {
    data = card;
    ShowSoul();
    const std::string_view wanted = OfKind(card.cardType, [&]<class Kind>(Kind) {
        return card.tid ? TablesOf<Kind>::thumbnail(card.tid, card.starGrade) : TablesOf<Kind>::iconOfKind(card.kind);
    });
    Set({.sprite = std::string(wanted), .chosen = card.isSelected, .stars = card.starGrade, .usedUp = true});
}

void UIPortraitCard::InitItemSlot(uint32_t itemTid) {
    // Cleared so that Data() doesn't go on telling of a creature that the card showed before.
    data = {};
    ShowSoul();
    Set(ui::FaceOfItem(itemTid));
}

// Only a row of material type 1 names an item. For another type, or an unknown matTid, the item is
// 0.
void UIPortraitCard::InitItemSlot(PortraitCardType type, uint32_t matTid) {
    constexpr uint8_t kItem = 1;
    InitItemSlot(OfKind(type, [=]<class Kind>(Kind) -> uint32_t {
        const auto* row = gamedata::Find<typename Kind::Material>(matTid);
        return row && row->MaterialType == kItem ? row->Item : 0;
    }));
}

void UIPortraitCard::SetSourceInfoMode(PortraitCardType type) {
    data = {.cardType = type};
    ShowSoul();
    Set({.sprite = "plus", .text = std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0179"))});
    // The click keeps only the type, and the panel's number is read from the config when it is
    // pressed.
    OnClick(ui::Sound::Select, [type] {
        const uint32_t config = type == PortraitCardType::Pet ? config::SourcesOfPets : config::SourcesOfPolymorphs;
        UIMgr::OpenPanel<SourceInfoPanel>(GameCoreGroupLowData::ConfigNumber(config));
    });
}

// Takes a copy of the present face, lets the change work on it and sets it again, so that picture,
// stars and marks stay as they were. The next Init replaces the face and with it the change.
template <class Change>
void UIPortraitCard::Alter(Change change) {
    ui::ItemFace face = Face();
    change(face);
    Set(std::move(face));
}

void UIPortraitCard::SetCountText(uint64_t count) {
    Alter([=](ui::ItemFace& face) { face.text = Format("x{0:N0}", count); });
}
void UIPortraitCard::SetNeedHaveCountText(uint64_t haveCnt, uint64_t needCnt) {
    Alter([=](ui::ItemFace& face) { face.text = Format("({0:N0} / {1:N0})", haveCnt, needCnt); });
}
void UIPortraitCard::SetNoticeText(std::string_view text) {
    // Kept in the data too, so that Data() agrees with what the face shows.
    data.noticeText = text;
    Alter([=](ui::ItemFace& face) { face.note = text; });
}
