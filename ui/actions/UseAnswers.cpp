/*
 * Takes over what the server answers when an item was used, and tells the player about it. The
 * handlers are static objects that pass each answer to their lambda, and the one for stackable
 * items does most of the work. It books the spent item and the changed character values first,
 * then lets AddResultItems and TakeSummons store the gains, and only then opens windows, writes to
 * the chat and sends events. Two lists run through it: rewards for the window, gained for the
 * chat.
 */
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/character/Skills.h"
#include "client/model/character/Tendency.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "client/settings/KeyPorts.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/items/Gains.h"
#include "rules/items/ItemCoolTimes.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/RichNames.h"
#include "ui/actions/Dismantling.h"
#include "ui/actions/Ports.h"
#include "ui/actions/QuickSlotActions.h"
#include "ui/actions/Summons.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

// What using an item has changed.

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using projectvosk_enum::eItemCategory;
using RecvHandler::On;
using Slots = std::vector<InvenSlotData>;

namespace {

// The skill is stored at level 1 whether or not the tables know it, since the server has granted
// it. Without a row only the message and the quick slot are left out.
void LearnSkill(uint32_t skillId) {
    auto skill = protocol::New<NetData::CharacterSkillData>();
    skill->SkillTid = skillId;
    skill->SkillLevel = 1;
    NetData::AddSkillInfo(skill);
    const Skill_InfoTable* row = GetSkillInfoBySkillIdNSkillLevel(skillId, 1).First();
    if (!row) return;
    if (!row->QuickSlotUse) UILogic::PutSkillAtHand(skillId);
    UIMgr::ShowSystemMessage(GetLocaleFormatByTid(
        "CommonUI_0992", StringHelper::GetColorStringByColorHashCode(UILogic::GradeColor(row->SkillGrade),
                                                                     GetLocaleByTid(row->SkillName))));
}

// ---- what a summon brings besides other gains

template <class List, class Keep>
void KeepAll(Slots& gained, const List& records, Keep keep) {
    // Each record is one single thing with its own Gsn, hence the count of 1. WriteLine later gets
    // a count of 0 for such slots and leaves the number out.
    for (const auto& record : records) {
        keep(record);
        gained.emplace_back(record->Tid, 1, record->Gsn);
    }
}

// Stores what was drawn and adds it to gained, behind what is there already. The creatures are
// returned as well, because they get a show of their own.
std::vector<SummonedCreature> TakeSummons(ResUseStackableItem& answer, Slots& gained) {
    KeepAll(gained, answer.gacha_equipInfo, [](auto& item) { NetData::AddEquipmentInfo(item, true); });
    // Stacks are listed with the amount that AddItemData answers, not with the Cnt of the record.
    // If that isn't above 0, nothing is listed.
    for (const auto& item : answer.gacha_iteminfo)
        if (const int64_t more = NetData::AddItemData(item->Tid, item->Cnt, false); more > 0)
            gained.emplace_back(item->Tid, uint64_t(more));
    KeepAll(gained, answer.gacha_unique_iteminfo, NetData::AddUniqueItemInfo);

    std::vector<SummonedCreature> creatures;
    // One creature goes to three places: the model, the list for the chat and the list for the
    // show. The type decides which kind it is in the last two.
    const auto keepCreatures = [&](const auto& records, auto keep, eInvenItemType type) {
        for (const auto& creature : records) {
            keep(creature, true);
            gained.emplace_back(type, creature->Tid, 1, creature->Gsn);
            const bool isPolymorph = type == eInvenItemType::Polymorph;
            creatures.push_back({isPolymorph, creature->Gsn, creature->Tid, creature->Grade});
        }
    };
    keepCreatures(answer.gacha_petinfo, NetData::AddPetInfo, eInvenItemType::Pet);
    keepCreatures(answer.gacha_polymorphInfo, NetData::AddPolymorphInfo, eInvenItemType::Polymorph);
    // Told only when both pets and polymorphs are stored, so that a listener who reads the model
    // finds them all.
    Tell(events::GachaEventRefresh);

    KeepAll(gained, answer.gacha_runeinfo, NetData::AddRuneInfoData);
    KeepAll(gained, answer.gacha_accessoryinfo, NetData::AddAccessoryInfoData);
    KeepAll(gained, answer.gacha_crestinfo, NetData::AddCrestInfoData);
    return creatures;
}

// ---- telling the player

// Some results are told only by the row that was drawn.
void AddDrawn(Slots& rewards, const std::vector<uint32_t>& results) {
    // What stacks is added to a slot with the same item: 3 in the window and a draw of 2 more make
    // one slot of 5. Anything else gets a slot of its own with the grade of the drawn row, even
    // when the item is there already. Results without a row or item are passed over.
    for (const uint32_t tid : results) {
        const Gacha_ResultTable* drawn = GetGachaResultByTid(tid);
        const Item_InfoTable* item = drawn ? GetItemInfoByTid(drawn->RewardID) : nullptr;
        if (!item) continue;
        const bool stacks = item->ItemCategory == eItemCategory::ItemCategory_ServerStack ||
                            item->ItemCategory == eItemCategory::ItemCategory_NormalStack;
        const auto same = std::ranges::find(rewards, drawn->RewardID, &InvenSlotData::tid);
        if (stacks && same != rewards.end())
            same->cnt += drawn->RewardCount;
        else
            rewards.emplace_back(drawn->RewardID, drawn->RewardCount, 0, drawn->EnchantGrade);
    }
}

// For an item that is set to be used automatically neither the window nor the BoxOpened event
// comes. Otherwise the box windows are closed before the one with the rewards opens.
void ShowRewards(uint32_t itemTid, const Slots& rewards) {
    if (NetData::CheckAutoUseItemSettingByItemTID(itemTid)) return;  // a quick slot opens one after the other
    Tell(events::BoxOpened, itemTid);
    UIMgr::Close<UIItemPaymentBoxPopUp>();
    UIMgr::Close<UIItemPaymentBoxListPopUp>();
    UIMgr::OpenPanel<UIItemPaymentBoxRewardPopUp>(rewards, 3.f);
}

// A name, and behind it the count of what stacks.
void WriteLine(const char* withCount, const char* without, uint32_t itemTid, uint64_t count) {
    // A count of 0 means that there is no number to tell, and picks the text without one.
    const std::string name = UILogic::StrRichItemName(itemTid);
    UIMgr::AddSystemChatting(count ? GetLocaleFormatByTid(withCount, name, count) : GetLocaleFormatByTid(without, name),
                             true);
}

On<ResUseStackableItem> used{[](ResUseStackableItem& answer) {
    constexpr uint32_t kShownAtOnce = 2;
    const uint32_t tid = answer.Tid;
    // Negative when the stack has shrunk. The chat line below turns the sign round, so a change of
    // -3 is written as 3, and one of 0 or more is written without a number.
    const int64_t change = NetData::RemoveConsumeItem(tid, answer.Cnt, true);
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    if (item && item->ItemKind == projectvosk_enum::eItemKind::ItemKind_TeleportScrollReturn)
        UIMgr::Close<class UISettingSleepModePanel>();

    if (answer.UserSlotInfo) NetData::SetUserSlotInfo(answer.UserSlotInfo);
    // Only fields the server has set are taken over. One that was left out must not overwrite the
    // value in the model.
    if (answer.StatPoint.Specified()) {
        NetData::SetCharInfoStatPoint(answer.StatPoint);
        Tell(events::RefreshCharacterInfoPanel);
    }
    if (answer.SkillId.Specified()) {
        LearnSkill(answer.SkillId);
        ports::ShowItemEffect(ports::GetMainPlayer().actorId, tid);
    }
    ports::TellActivity();

    // Without a row in the table the item counts as not shown at once, and no reward window opens.
    const bool isShownAtOnce = row && row->RewardDirectType == kShownAtOnce;
    Slots rewards = RecvHandler::AddResultItems(answer.ResultGetItem, !isShownAtOnce);
    // Copied before either list grows: TakeSummons then adds only to gained, and AddDrawn only to
    // rewards. So summons stay out of the window, and merely drawn rows out of the chat.
    Slots gained = isShownAtOnce ? rewards : Slots();
    const std::vector<SummonedCreature> creatures = TakeSummons(answer, gained);
    // Comes before AddDrawn, while rewards holds only what AddResultItems has returned. Drawn rows
    // carry a Gsn of 0 and name no stored item that could be taken apart.
    if (row && row->ItemFunctionType == projectvosk_enum::eItemFunctionType::ItemFunctionType_GiftBox)
        UILogic::TakeApartUnwanted(rewards);
    if (isShownAtOnce) {
        AddDrawn(rewards, answer.gacha_result_tid_list);
        ShowRewards(tid, rewards);
    }
    RecvHandler::SetItemCoolTime(tid);
    // The item itself gets a line only if something was gained, as a heading for the lines that
    // follow.
    if (!gained.empty()) {
        WriteLine("CommonUI_0993", "CommonUI_0994", tid, change < 0 ? uint64_t(-change) : 0);
        for (const InvenSlotData& slot : gained)
            WriteLine("CommonUI_0995", "CommonUI_0996", slot.tid, slot.gsn ? 0 : slot.cnt);
    }

    if (answer.result_tendency.Specified()) {
        NetData::SetCharTendency(answer.result_tendency);
        Tell(events::UpdateTendency, answer.result_tendency);
    }
    for (const auto& left : answer.dungeon_limit_reward_info) NetData::AddDungeonLimitRewardInfo(left);
    if (answer.TotalExtraSkillTraitPoint) NetData::SetTotalExtraSkillTraitPoint(answer.TotalExtraSkillTraitPoint);
    ports::ShowHealing(tid);
    // A tutorial shows them by itself.
    if (!MClient::GetPieceComposeState() && !creatures.empty() && !ports::IsTutorialActive())
        Tell(events::GachaEventStart, tid, creatures);
    // Has to come after the check above. The state holds for one answer only; if it stayed set,
    // the next summon wouldn't be shown either.
    MClient::SetPieceComposeState(false);
}};

// Such an answer brings no gains, so only the healing, the remaining stack and the cool time are
// dealt with.
On<ResUseWorldStackableItem> usedInWorld{[](ResUseWorldStackableItem& answer) {
    ports::ShowHealing(answer.Tid);
    NetData::RemoveConsumeItem(answer.Tid, answer.Cnt, true);
    RecvHandler::SetItemCoolTime(answer.Tid);
}};
On<ResUseUniqueItem> uniqueUsed;

}  // namespace
