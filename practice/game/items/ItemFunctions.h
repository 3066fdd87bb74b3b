#pragma once
#include "practice/game/Player.h"
#include "protocol/enum.h"
#include "protocol/message_item.h"

struct Gacha_ResultTable;
struct Item_InfoTable;
struct Item_NormalTable;

// What using an item does, by the function in its row. Each stands with its feature and registers itself:
//
//     ItemFunction rename{eItemFunctionType::ItemFunctionType_NickNameChange, [](ItemUse& use) {
//         use.player.character->Info().NickName = use.request.change_nickname;
//     }};
//
// By then the use is allowed, as far as that holds for all items. A refusal costs nothing; otherwise the items are
// taken afterwards.
namespace practice {

struct ItemUse {
    Player& player;
    const Item_InfoTable& item;
    const Item_NormalTable& row;
    uint64_t count;
    const projectvosk_messages::ReqUseStackableItem& request;
    projectvosk_messages::ResUseStackableItem& answer;
    uint64_t taken = count;  // more where several make one, less where one does it
};

// A pet or a polymorph that was drawn comes at once; false for any other result.
bool Hatch(ItemUse& use, const Gacha_ResultTable& result);

class ItemFunction {
public:
    using Type = projectvosk_enum::eItemFunctionType;
    using Function = void (*)(ItemUse& use);
    ItemFunction(Type type, Function function);
    static Function Find(Type type);  // or null
};

}  // namespace practice
