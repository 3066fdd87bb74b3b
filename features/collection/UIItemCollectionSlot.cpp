/*
 * Fills one row of the collection list: its texts, its two buttons and an icon for each place.
 * SetSlot draws on two sources, the collection's own data and CollectionPieces, which tells what
 * the player has for a place. Each icon turns that into a face, a grade label and a dot, and keeps
 * only what its Paint needs later. The buttons capture a tid or a place instead of the row, and
 * ask UIMgr for the panel at the moment they are pressed.
 */
#include "features/collection/UIItemCollectionSlot.h"

#include "client/settings/StoredSets.h"
#include "features/collection/CollectionPopups.h"
#include "features/collection/UIItemCollectionPanel.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "platform/draw/Canvas.h"
#include "platform/text/Format.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Colours.h"

using platform::Format;

static const ui::LayoutFile layout{"UIItemCollectionSlot", R"(
    size      0x100    plate
    topleft   16,12    slotNameText~text.name 284x22
    topleft   16,38    slotOptionText~text.paragraph 284x36
    bottomleft 16,8    slotDeadlineText~text.muted 284x18
    left      308,0    itemIcons~none 380x58
    topright  12,10    bookMarkButton~button.sign:bookmark @32
    topright  52,15    slotRegisterText~text.value 84x22
    bottomright 12,12  btnAllRegist~button.small 100x34
    bottomright 45,12  checkObject=check@34
)"};

void UIItemCollectionSlotItemIcon::SetData(const ItemCollectionItemIconData& place, const CollectionPieces& pieces,
                                           bool isSelected) {
    const auto fitting = pieces.For(place);
    // Lower pieces matter only when nothing fits, which leaves three cases: a piece fits, the
    // player's own are too low, or there is none.
    const bool hasLower = fitting.empty() && pieces.HasLower(place);
    // A condition of 0 gives an empty label, so neither the face nor Paint shows a grade.
    const std::string grade = place.enchantCondition ? Format("+{0}", place.enchantCondition) : std::string();
    isFilled = place.isRegiste;
    lackingGrade = hasLower ? grade : std::string();
    ui::ItemFace face = ui::FaceOfItem(place.conditionItemID);
    // The grade is shown in one place only. For a condition of 3, "+3" is the face's text, unless
    // there are only lower pieces: then the face has none and Paint draws it in red.
    face.text = hasLower ? std::string() : grade;
    face.chosen = isSelected;
    face.usedUp = fitting.empty() && !hasLower;  // darker
    Set(std::move(face));
    // A filled place with no spare piece is darkened by usedUp above but not greyed, so it still
    // differs from one that is empty.
    SetGrey(fitting.empty() && !hasLower && !isFilled);
    Repaint();
    std::vector<uint64_t> serials;
    for (const SpareItems::Piece& piece : fitting) serials.push_back(piece.gsn);
    // The dot hangs on the serials of the fitting pieces. Without any it must be cleared, or an
    // icon that is filled again would keep the dot of its former place.
    if (serials.empty())
        UIMgr::ClearReddotObject(this);
    else
        UIMgr::CreateReddotObject(this, {eReddotContentsType::ItemCollection}, std::move(serials));
}

void UIItemCollectionSlotItemIcon::Paint(platform::Canvas& canvas) const {
    using namespace ui::colour;
    // The item goes first, so that the label and the check lie on top of it.
    Item::Paint(canvas);
    const ui::Vector2 middle = LaidSize() * 0.5f;
    if (!lackingGrade.empty()) {
        canvas.Fill({2, 2, 26, 18}, Black(0.8f));
        canvas.Text({5, 16}, lackingGrade, {.face = platform::Face::SansBold, .size = 14, .color = kBad});
    }
    const float size = 30;
    // Centred by half its size: in a cell of 58 it runs from 29 - 15 = 14 to 44.
    if (isFilled)
        canvas.Sign({middle.x - size / 2, middle.y - size / 2, size, size}, "check", kGood, kGood, Black(0.9f));
}

// The amounts of a complete one are gold: they work.
static std::string OptionsOf(const ItemCollectionSlotData& collection) {
    if (!collection.IsComplete()) return SkillTableHelper::GetOptionsString(collection.collectionOptionList);
    std::string text;
    // The separator goes before each option but the first, which finds the text still empty.
    for (const auto* option : collection.collectionOptionList)
        text += Format("{0}{1} <color=#ffda5b>{2}</color>", text.empty() ? "" : " / ",
                       ItemHelper::ConvertStatTypeToStatName(option->StatType),
                       ItemHelper::GetStatPointTypeLocale(option->StatType, option->FixValue.Get(0)));
    return text;
}

UIItemCollectionSlot::UIItemCollectionSlot() {
    itemIcons.SetHorizontal(true);
    itemIcons.SetCell({58, 58});
    // Six places take 6 * 58 + 5 * 6 = 378 and just fit the 380 that the layout gives itemIcons.
    itemIcons.SetSpacing(6);
    slotRegisterText.SetAlign(ui::Along::Right);
    constexpr int kGreen = 2;
    checkObject.SetGrade(kGreen);
    checkObject.SetActive(false);
}

void UIItemCollectionSlot::SetSlot(const std::shared_ptr<ItemCollectionSlotData>& collection,
                                   const CollectionPieces& pieces) {
    // A null collection hides the row and leaves its old contents, so nothing below may run for
    // it.
    SetActive(bool(collection));
    if (!collection) return;
    // Copied, since the handlers below run long after this call.
    const uint32_t tid = collection->tid;
    const bool isComplete = collection->IsComplete();
    slotNameText.SetText(collection->collectionName);
    slotNameText.OnColorChangerByGrade(collection->collectionGrade);
    slotOptionText.Set(OptionsOf(*collection));
    slotDeadlineText.Set(collection->collectionDeadline);
    slotRegisterText.Set(Format("{0}/{1}", collection->registerAmount, collection->totalAmount));
    btnAllRegist.SetActive(!isComplete);
    btnAllRegist.SetGrey(pieces.StateOf(*collection) != eCollectionState::CanRegist);
    checkObject.SetActive(isComplete);
    btnAllRegist.OnClick(ui::Sound::Press, [tid] {
        if (const auto panel = UIMgr::GetPanel<UIItemCollectionPanel>()) panel->RegisterAll({tid});
    });
    bookMarkButton.SetSelected(InGameHelper::ItemCollectionBookmarkDataSet::CheckBookmarked(tid));
    bookMarkButton.OnClick(ui::Sound::Select, [tid] {
        if (const auto panel = UIMgr::GetPanel<UIItemCollectionPanel>()) panel->SelectedBookmark(tid);
    });
    // The filler shares ownership of the collection but holds the pieces by reference, so they
    // must outlive each run of it.
    itemIcons.Fill(int(collection->itemIconData.size()),
                   [collection, &pieces](int at, UIItemCollectionSlotItemIcon& icon) {
                       const auto place = collection->itemIconData[size_t(at)];
                       // Asks anew at each call: now for the selection, and again at the press,
                       // when the popup may have opened or closed meanwhile.
                       const auto isShown = [place] {
                           const auto info = UIMgr::GetPanel<UIItemCollectionItemInfo>();
                           return info && info->Shows(*place);
                       };
                       icon.SetData(*place, pieces, isShown());
                       icon.OnClick(ui::Sound::Item, [place, isShown] {
                           if (!isShown())
                               UIMgr::OpenPanel<UIItemCollectionItemInfo>(place->collectionId, place->slotId);
                       });
                   });
}
