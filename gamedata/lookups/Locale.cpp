/*
 * Turns text keys into texts of the current language. GetLocaleByTid asks the resource texts first
 * and then one of two tables; the functions for skills, potentials, grades and bots only choose a
 * key and pass it on. Server error texts go their own way, without resource texts or check mode.
 * Results are views, so messages made on the spot are put into a store that lives as long as the
 * program. Line breaks are mended when a table changes, not at each look-up.
 */
#include "gamedata/lookups/Locale.h"

#include <unordered_set>

#include "core/GameCoreSetting.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/rows/BotTable.h"
#include "gamedata/rows/LocaleTable.h"
#include "gamedata/rows/Locale_TWTable.h"
#include "gamedata/rows/ServerErrorLocaleTable.h"
#include "gamedata/rows/ServerErrorLocale_TWTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Text.h"

using namespace gamedata;

namespace {

// Tables write a line break as "/n".
template <class Row>
void MendLineBreaks(RowStore& rows) {
    for (size_t row = 0; row < rows.Count(); ++row) {
        // A reference, so the mended text replaces the one in the row. The new string has to be
        // kept by the store, as the row holds only a view. "/letters//n" becomes "/letters/" and a
        // line break.
        std::string_view& text = rows.As<Row>(row).Text;
        if (text.find("/n") != text.npos) text = rows.Keep(platform::Replaced(text, "/n", "\n"));
    }
}
// Only these two tables are mended; server error texts keep their "/n".
const TableChange mendKorean{LocaleTable::slot, MendLineBreaks<LocaleTable>};
const TableChange mendTaiwanese{Locale_TWTable::slot, MendLineBreaks<Locale_TWTable>};

bool IsTaiwanese() { return UILanguageSettingHelper::GetCurrentLocaleLanguage() == eLocaleLanguage::TW; }

// Texts that no table holds, kept because callers get them the same way.
std::string_view Kept(std::string text) {
    static std::unordered_set<std::string> texts;
    // Elements of an unordered_set don't move when it grows, so earlier views stay valid. A text
    // that is already there is not stored again.
    return *texts.insert(std::move(text)).first;
}

// The keys are two runs of five: first is 0 for StatName_5 to StatName_9 and 5 for StatName_10 to
// StatName_14. The limit of 5 keeps the index inside the array and one run from reaching into the
// other.
std::string_view PotentialName(uint32_t potential, uint32_t first) {
    static constexpr std::string_view keys[] = {"StatName_5",  "StatName_6",  "StatName_7",  "StatName_8",
                                                "StatName_9",  "StatName_10", "StatName_11", "StatName_12",
                                                "StatName_13", "StatName_14"};
    return potential < 5 ? GameCoreGroupLowData::GetLocaleByTid(keys[first + potential]) : std::string_view();
}

}  // namespace

namespace GameCoreGroupLowData {

std::string_view GetLocaleByTid(std::string_view tid) {
    // A resource text wins over the tables, even in check mode.
    if (std::string_view text = UILanguageSettingHelper::GetResourcesLocale(tid); !text.empty()) return text;
    // A pointer tells a missing row from a row whose text is empty; the latter is returned as it
    // is.
    const std::string_view* text = nullptr;
    if (IsTaiwanese()) {
        if (auto row = Find<Locale_TWTable>(tid)) text = &row->Text;
    } else if (auto row = Find<LocaleTable>(tid)) {
        text = &row->Text;
    }
    // Comes before the check mode, so that a missing key is still reported as missing there.
    if (!text) return Kept("(Error)Not Found Locale(" + std::string(tid) + ")");
    if (GameCoreSetting::instance()->IsLocaleCheckMode) return Kept("※ 로케일참조중(" + std::string(tid) + ") ※");
    return *text;
}

std::string_view GetStrLocaleByTid(uint64_t tid) { return GetLocaleByTid(std::to_string(tid)); }

std::string_view GetLocaleByTidByNickName(std::string_view botName) {
    // A name that is no bot's comes back as the caller's own view and lives only as long as the
    // caller's string.
    return GetBotByString(botName) ? GetLocaleByTid(botName) : botName;
}

const BotTable* GetBotByString(std::string_view botName) { return First<&BotTable::BotName>(botName); }

std::string_view GetServerErrorLocaleByTid(int32_t code) {
    if (IsTaiwanese()) {
        auto row = Find<ServerErrorLocale_TWTable>(code);
        return row ? row->Text : std::string_view();
    }
    auto row = Find<ServerErrorLocaleTable>(code);
    return row ? row->Text : std::string_view();
}

std::string_view GetLocaleBySkillType(Number eSkillType) {
    switch (eSkillType) {
        case 1:
            return GetLocaleByTid("CommonUI_0892");
        case 2:
        case 6:
            return GetLocaleByTid("CommonUI_0595");
        case 3:
            return GetLocaleByTid("CommonUI_0596");
        case 4:
            return GetLocaleByTid("CommonUI_0597");
        case 5:
            return GetLocaleByTid("CommonUI_0598");
        default:
            return {};
    }
}

std::string_view GetLocaleByPotentialType(Number ePotentialType) {
    // 0 to 4 use the first run and 10 to 14 the second: 12 becomes potential 2 from 5 on, which is
    // StatName_12. Values between, such as 7, and those above 14 give an empty text.
    return ePotentialType < 10 ? PotentialName(ePotentialType, 0) : PotentialName(ePotentialType - 10, 5);
}
std::string_view GetLocaleByPolymorphPotentialType(Number ePolymorphPotentialType) {
    return PotentialName(ePolymorphPotentialType, 0);
}
std::string_view GetLocaleByPetPotentialType(Number ePetPotentialType) { return PotentialName(ePetPotentialType, 5); }

std::string_view GetGradeLocale(Number eItemGrade) { return GetLocaleByTid("Grade_0" + std::to_string(eItemGrade)); }

}  // namespace GameCoreGroupLowData
