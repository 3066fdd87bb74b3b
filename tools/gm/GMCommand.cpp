/*
 * Turns command text into requests that create items on the server. The constructor registers the
 * handlers, and SetCommand wraps the text in two of them and has the provider interpret the whole.
 * An item command with a tid ends in CheatCreateItem, which looks the item up and picks the
 * request by its category.
 */
#include "tools/gm/GMCommand.h"

#include <algorithm>

#include "client/requests/GMCommands.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/base/Log.h"
#include "platform/text/Number.h"
#include "protocol/enum.h"

using namespace projectvosk_enum;
using platform::ReadNumber;

GMCommand::GMCommand() {
    // Lets the text through if it contains a known key anywhere, and otherwise gives an empty
    // string. keyList is read at each call, so keys registered later count too.
    commandProb.AddCommandHandler("check", "cheat", [this](const QVCommandSet& command) {
        const bool isKnown = std::ranges::any_of(
            keyList, [&](const std::string& key) { return command.textParam.find(key) != std::string_view::npos; });
        return isKnown ? std::string(command.textParam) : std::string();
    });
    commandProb.AddCommandHandler("string", "lower",
                                  [](const QVCommandSet& command) { return platform::LowerCase(command.textParam); });
    AddCommand("item", "tid", [](const QVCommandSet& command) {
        CheatCreateItem(command.textParam);
        return std::string(command.textParam);
    });
    AddCommand("item", "equip", [](const QVCommandSet&) { return std::string(); });  // known, but it does nothing yet
}

void GMCommand::AddCommand(const std::string& key, const std::string& option, QVCommandProvider::Handler handler) {
    // "item" is registered with two options but stands in keyList once. "check" and "string"
    // bypass this method, so they are no known keys.
    if (std::ranges::find(keyList, key) == keyList.end()) keyList.push_back(key);
    commandProb.AddCommandHandler(key, option, std::move(handler));
}

std::string GMCommand::SetCommand(std::string_view command) {
    return commandProb.Interpret("{string:lower}{check:cheat}" + std::string(command) + "{/check}{/string}",
                                 Type_Shell | Type_Replace);
}

void GMCommand::CheatCreateItem(std::string_view param) {
    const auto parts = platform::Split(param, " ");
    const auto tid = ReadNumber<uint32_t>(parts[0]);
    // "1001 5" gives tid 1001 and count 5; "1001" alone gives count 1. A part that is no number
    // leaves tid or count empty, and then nothing is requested.
    const auto count = parts.size() > 1 ? ReadNumber<uint64_t>(parts[1]) : 1;
    const Item_InfoTable* item = tid && count ? GameCoreGroupLowData::GetItemInfoByTid(*tid) : nullptr;
    if (!item) return;
    switch (item->ItemCategory) {
        case eItemCategory::ItemCategory_Equip: {
            const Item_EquipTable* equip = GameCoreGroupLowData::GetItemEquipByTid(*tid);
            if (!equip) return;
            // For equipment the second number is the enchant grade: "1001 7" asks for grade 7, not
            // for seven pieces. The bound is checked before the cast to 32 bits.
            if (*count > equip->MaxEnchantGrade)
                return platform::Log::Info("GM", "That is above the highest grade, {}", equip->MaxEnchantGrade);
            MClient::ReqGMCommandAddEquip(
                *tid, uint32_t(*count), GameCoreGroupLowData::GetItemEquipPowerMaxPowerByPowerGroup(equip->PowerGroup));
            return;
        }
        // The count is not used for accessories, crests or unique items.
        case eItemCategory::ItemCategory_Accessory:
            return void(MClient::OnReqGMCommandAddAccessory(*tid));
        case eItemCategory::ItemCategory_NormalStack:
        case eItemCategory::ItemCategory_ServerStack:
            return void(MClient::ReqGMCommandAddStackableItem(*tid, *count));
        case eItemCategory::ItemCategory_Crest:
            return void(MClient::OnReqGMCommandAddCrest(*tid, 0));
        case eItemCategory::ItemCategory_NormalUnique:
            return void(MClient::ReqGMCommandAddUniqueItem(*tid));
        default:
            return;
    }
}
