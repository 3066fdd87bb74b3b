// What the client keeps with the server for its character, in texts that only it reads.
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eClientSaveData;

// Stores the text as it came, in place of the former one. The request's type picks one of four
// fields, and a type outside these four changes none of them.
static On<ReqSaveClientData> save{[](Player& player, auto& request, auto&) {
    auto& state = player.State();
    // The pointers lead into the player's state, so an assignment through them below changes the
    // kept texts directly.
    const std::pair<eClientSaveData, protocol::Text*> texts[] = {
        {eClientSaveData::ClientSaveData_NpcShop, &state.strClientDataNPCShop},
        {eClientSaveData::ClientSaveData_SellShop, &state.strClientDataSellShop},
        {eClientSaveData::ClientSaveData_OptionShop, &state.strClientDataOption},
        {eClientSaveData::ClientSaveData_Storage, &state.strClientDataStorage}};
    for (const auto& [type, text] : texts)
        if (type == request.data_type) *text = request.save_data;
    player.Remember();
}};
