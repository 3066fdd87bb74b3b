#pragma once
#include "rules/creatures/PortraitCards.h"
#include "ui/kit/Item.h"

// The card that shows a pet or a polymorph, wherever the game lists them. It is a button and shows what the player's
// state says when it is filled.
//
//     ui::List<UIPortraitCard> cards{this, "cards"};
//     cards.Fill(int(pets.size()), [this](int at, UIPortraitCard& card) { card.Init(pets[size_t(at)]); });
class UIPortraitCard : public ui::Item {
public:
    UIPortraitCard() : UIPortraitCard(nullptr, "card") {}
    UIPortraitCard(Node* parent, const char* name);
    UIPortraitCard(Node& parent, const char* name) : UIPortraitCard(&parent, name) {}

    void Init(const PortraitCardData& card);
    // A place that takes a creature of the card's kind and star grade.
    void InitEmptyMat(const PortraitCardData& card);
    // What else stands in a list of cards: an item, perhaps one that a row of materials asks for.
    void InitItemSlot(uint32_t itemTid);
    void InitItemSlot(PortraitCardType type, uint32_t matTid);
    // The last place of a list, which leads to where more of them come from.
    void SetSourceInfoMode(PortraitCardType type);

    // Until it is filled again.
    void SetCountText(uint64_t count);
    void SetNeedHaveCountText(uint64_t haveCnt, uint64_t needCnt);
    void SetNoticeText(std::string_view text);

    const PortraitCardData& Data() const { return data; }

private:
    void ShowSoul();
    template <class Change>
    void Alter(Change change);

    PortraitCardData data;
    ui::Text soulMark{this, "soulMark"};  // in which slot it lends its powers
};
