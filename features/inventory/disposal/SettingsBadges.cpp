// Automatic dismantling that is switched on without saying of what: a dot asks for the settings, once a day.
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/settings/StoredSets.h"
#include "features/inventory/disposal/Doors.h"

using namespace InGameHelper;
using enum eEventType;

// Items and runes are remembered apart, so looking at one set of settings doesn't silence the
// other's dot.
static SeenToday seen{"DisassembleRedDotInfo_"}, runesSeen{"DisassembleRuneRedDotInfo_"};

// The value 1 is the dot itself; SettingsSeen removes the same value. An empty result means no
// dot.
static ReddotMgr::Values Ask(SeenToday& today, bool isUnset) {
    return isUnset && !today.IsSeen() ? ReddotMgr::Values{.main = {1}} : ReddotMgr::Values();
}

static ReddotMgr::Rule items{
    eReddotContentsType::DecompositionSetting, {TimeUpdate}, [] {
        const DisassembleSettintData& data = DisassembleSettintDataSet::GetData();
        // Only when both lists are empty; one filled list is enough to keep the dot away.
        return Ask(seen, data.isAutoDisassemble && data.listIdxItemType.empty() && data.listIdxGrade.empty());
    }};
static ReddotMgr::Rule runes{eReddotContentsType::RuneDecompositionSetting, {TimeUpdate}, [] {
                                 const RuneDisassembleSettintData& data = RuneDisassembleSettintDataSet::GetData();
                                 // Runes have no kinds, so the grades decide alone.
                                 return Ask(runesSeen, data.isAutoDisassemble && data.listIdxGrade.empty());
                             }};

void SettingsSeen(bool ofRunes) {
    (ofRunes ? runesSeen : seen).Look();
    // Takes the dot away at once instead of waiting for the next TimeUpdate.
    ReddotMgr::RemoveReddotContentsValue(
        ofRunes ? eReddotContentsType::RuneDecompositionSetting : eReddotContentsType::DecompositionSetting, 1);
}
