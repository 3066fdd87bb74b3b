/*
 * Changes quick slots through the server and touches the local model only after a good answer,
 * then tells listeners. PutSkillAtHand looks for a free position and sends it through
 * SetQuickSlot, reserving it in beingFilled until the answer comes.
 */
#include "ui/actions/QuickSlotActions.h"

#include <algorithm>
#include <set>

#include "client/model/Model.h"
#include "client/requests/Growth.h"
#include "client/time/TimeEventAlarm.h"
#include "core/EventListner.h"

using NetData::QuickSlotData;
using enum NetData::eQuickSlotItemType;
using enum NetData::eQuickSlotPosType;

void UILogic::SetQuickSlot(const QuickSlotData& wanted, platform::Bound<void()> answered) {
    auto slot = protocol::New<QuickSlotData>();
    *slot = wanted;
    // The HUD goes with the stage, and what the server took stays.
    MClient::OnReqQuickSlot(*slot,
                            {TimeEventAlarm::instance(), [slot, answered = std::move(answered)](const auto& reply) {
                                 // Comes before the check for failure, so PutSkillAtHand's
                                 // reservation is released after a refusal too.
                                 answered();
                                 if (!reply) return;
                                 if (slot->ItemType == QuickSlotType_None)
                                     NetData::RemoveQuickSlotData(*slot);
                                 else
                                     NetData::AddQuickSlotData(slot);
                                 EventListner::TriggerEvent(events::QuickSlotRegistUpdate);
                             }});
}

static ModelValue<std::set<uint32_t>> beingFilled;  // two books may be read before the server has answered

void UILogic::PutSkillAtHand(uint32_t skillId) {
    constexpr uint32_t kOnAPage = 5, kPages = 3;
    const auto skills = NetData::GetQuickSlotListExceptAutoPotionSlotByType(QuickSlotType_Skill);
    if (std::ranges::any_of(skills, [=](const auto& slot) { return slot->IDData == skillId; })) return;
    uint32_t next = 0;
    for (const auto& slot : skills)
        if (slot->SlotPosType == QuickSlotPosType_Right && slot->Slot < kOnAPage) next = std::max(next, slot->Slot + 1);
    for (uint32_t tried = 0; tried < kOnAPage * kPages; ++tried) {
        // The first page is searched in a ring from behind its last skill, the other pages
        // straight on. With next at 3 the order is 3, 4, 0, 1, 2, then 5 to 14.
        const uint32_t at = tried < kOnAPage ? (next + tried) % kOnAPage : tried;
        const QuickSlotData* there = NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Right, at);
        // The insert runs only for an empty position and fails if another skill is awaiting its
        // answer there. When no position is left, nothing is sent.
        if ((there && there->IDData) || !beingFilled->insert(at).second) continue;
        QuickSlotData slot;
        slot.SlotPosType = QuickSlotPosType_Right;
        slot.Slot = at;
        slot.ItemType = QuickSlotType_Skill;
        slot.IDData = skillId;
        slot.AutoType = false;
        return SetQuickSlot(slot, {TimeEventAlarm::instance(), [at] { beingFilled->erase(at); }});
    }
}
