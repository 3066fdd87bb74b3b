/*
 * Checks the practice world's tables, stage plans and sources against each other, so that nothing
 * names a row, text, portrait or icon that does not exist, and no reward, hunt or box breaks the
 * rules of play. The fixture installs all tables from the source tree before each test and drops
 * them afterwards; the tests walk the rows and gather offenders in sets, so one failure shows them
 * all. Two tests read the program's own sources through ForEachSource() and look for text keys or
 * error codes in them. Paths are relative, so the program has to run from the top folder of the
 * sources.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <set>

#include "core/UILanguageSettingHelper.h"
#include "gamedata/Types.h"
#include "gamedata/loading/Loading.h"
#include "gamedata/loading/References.h"
#include "gamedata/loading/StatAmounts.h"
#include "gamedata/loading/TableFolder.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/LocaleTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Quest_DirectTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Cells.h"
#include "gamedata/table/Table.h"
#include "platform/draw/Canvas.h"
#include "platform/stages/StagePlan.h"
#include "platform/storage/File.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "protocol/Class.h"
#include "protocol/enum.h"
#include "protocol/enum_error.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/Melting.h"
#include "rules/shop/ShopDetailItem.h"
#include "ui/theme/Brush.h"

namespace files = std::filesystem;
using testing::IsEmpty;

namespace {

class WorldTest : public testing::Test {
protected:
    // What goes wrong while reading is kept in the list of problems, and a test of its own looks
    // at it. The tables go into shared slots, which is why the destructor has to drop them again.
    WorldTest() {
        auto tables = gamedata::ReadTableFolder("practice/world/tables", problems);
        for (auto& [table, rows] : tables) table->Install(table->Prepare(std::move(rows)));
        GameCoreSetting::Drop();
        UILanguageSettingHelper::InitLanguageSetting();
    }
    ~WorldTest() override { GameCoreGroupLowData::Drop(); }

    std::vector<std::string> problems;
};

bool EndsIn(std::string_view text, std::initializer_list<std::string_view> ends) {
    return std::ranges::any_of(ends, [=](std::string_view end) { return text.ends_with(end); });
}

// "CommonUI" of "CommonUI_0027"; empty for what has no number.
std::string_view FamilyOf(std::string_view key) {
    // In "CommonUI_0027" the last character that is no digit is the underscore at 8, so the first
    // 8 characters are the family. "CommonUI" ends without a number, "0027" has nothing before it,
    // and "Page12" lacks the underscore: all three give an empty family.
    const size_t number = key.find_last_not_of("0123456789");
    return number == key.npos || number + 1 == key.size() || key[number] != '_' ? "" : key.substr(0, number);
}

// The text keys in a source: what a widget is declared with or a look-up is given, and whatever is called like a text
// that exists.
std::vector<std::string> TextKeys(std::string_view source, const std::set<std::string_view>& families) {
    std::vector<std::string> keys;
    bool isWidget = false;  // its name came last
    // Jumps from one quote or slash to the next. The end of the last literal is remembered, so
    // that the code between two literals can tell what the second one is for.
    for (size_t at = 0, last = 0; (at = source.find_first_of("\"/", at)) != source.npos; ++at) {
        if (source[at] == '/') {
            // A line comment is skipped to its end, so quotes in it do not count. A single slash
            // is passed over.
            if (source.substr(at, 2) == "//") at = std::min(source.find('\n', at), source.size());
            continue;
        }
        const std::string_view before = platform::Trimmed(source.substr(last, at - last));
        // Moves past the opening quote. The loop below steps over a backslash together with the
        // character after it, so an escaped quote does not end the text; a line break does.
        const size_t begin = ++at;
        while (at < source.size() && source[at] != '"' && source[at] != '\n') at += source[at] == '\\' ? 2 : 1;
        const std::string_view text = source.substr(begin, at - begin);
        last = std::min(at + 1, source.size());
        // A literal followed by " +" is just the beginning of a key that is put together at run
        // time, and cannot be looked up as it stands.
        const bool isWhole = !source.substr(last).starts_with(" +") && !text.starts_with('=');
        // For {this, "Title", "CommonUI_0027"} the code before "Title" ends in "{this,", which
        // marks a widget. Before the second literal stands a lone comma, so that one is taken as
        // the key. Otherwise a known family or one of the look-up calls decides.
        if (isWhole && ((isWidget && before == ",") || families.contains(FamilyOf(text)) ||
                        EndsIn(before, {"LocaleByTid(", "LocaleFormatByTid(", "SetKey(", "SetKeys({"})))
            keys.emplace_back(text);
        // Set after the check, so the name of a widget does not count as a key by this path, and
        // valid for the very next literal alone.
        isWidget = EndsIn(before, {"{this,", "(this,"});
    }
    return keys;
}

// Those below the folder that are neither built nor tests; of the practice server only when it is asked for.
void ForEachSource(const char* folder, auto visit) {
    // The iterator begins with what lies below the folder, so "practice" is skipped inside "." but
    // not when the caller names a folder within it.
    for (auto file = files::recursive_directory_iterator(folder); file != files::recursive_directory_iterator();
         ++file) {
        const std::string name = file->path().filename();
        if (file->is_directory() && (name == "build" || name == "practice" || name.starts_with(".")))
            file.disable_recursion_pending();
        else if (EndsIn(name, {".cpp", ".h"}) && !EndsIn(name, {"Test.cpp", "Benchmark.cpp", "SamplePanels.h"}))
            visit(file->path().string(), *platform::ReadFile(file->path()));
    }
}

// The four lists come from different checks: reading the files, references between rows, stats and
// the game's own table check. Each has to be empty.
TEST_F(WorldTest, HasWhateverItsRowsName) {
    EXPECT_THAT(problems, IsEmpty());
    EXPECT_THAT(gamedata::BrokenReferences(), IsEmpty());
    EXPECT_THAT(gamedata::InvisibleStats(), IsEmpty());
    EXPECT_THAT(GameCoreGroupLowData::TableCheck(), IsEmpty());
}

// Compares the words that the player reads, not the keys, so two keys with the same text fail too.
// The highest level finds no next one and passes.
TEST_F(WorldTest, EachLevelOfASkillGivesMore) {
    for (const Skill_InfoTable* skill : gamedata::All<Skill_InfoTable>())
        for (const Skill_InfoTable* next :
             GameCoreGroupLowData::GetSkillInfoBySkillIdNSkillLevel(skill->SkillID, skill->SkillLevel + 1))
            EXPECT_NE(GameCoreGroupLowData::GetLocaleByTid(skill->SkillDes),
                      GameCoreGroupLowData::GetLocaleByTid(next->SkillDes))
                << next->TID;
}

// The server has no word for other finds.
TEST_F(WorldTest, MonstersLeaveWhatABagTakesAtOnce) {
    std::set<uint32_t> found;
    for (const MonsterTable* monster : gamedata::All<MonsterTable>())
        for (const auto* group : gamedata::Group<&Drop_GroupTable::DropGroupID>(monster->ItemDropID))
            for (const auto* drop : gamedata::Group<&Drop_GroupRewardTable::ResultGroupID>(group->ResultGroupID)) {
                // Follows a monster to its drop groups, their result groups and the single
                // rewards. The comparison relies on the order of the enum: whatever comes after
                // ItemCategory_Equip is reported. Rewards without an item row are passed over.
                const auto* item = GameCoreGroupLowData::GetItemInfoByTid(drop->DropRewardID);
                if (item && item->ItemCategory > projectvosk_enum::eItemCategory::ItemCategory_Equip)
                    found.insert(item->TID);
            }
    EXPECT_THAT(found, IsEmpty());
}

TEST_F(WorldTest, WhoeverTalksOrLeadsHasAFace) {
    std::set<std::string_view> strangers;
    const auto look = [&](std::string_view face) {
        // Both an empty name and "0" mean that there is no portrait.
        if (!face.empty() && face != "0" && !ui::paint::HasPortrait(face)) strangers.insert(face);
    };
    for (const Quest_DirectTable* page : gamedata::All<Quest_DirectTable>()) look(page->PortraitFile);
    for (const MonsterTable* monster : gamedata::All<MonsterTable>()) look(monster->BossPortrait);
    EXPECT_THAT(strangers, IsEmpty());
}

TEST_F(WorldTest, EachAchievementIsListed) {
    // Compared by group, since several quests can belong to one line of achievements. The sets
    // must be equal, so a group that is listed without being an achievement fails as well.
    std::set<uint32_t> lines, listed;
    for (const Quest_InfoTable* quest : gamedata::All<Quest_InfoTable>())
        if (quest->QuestType == uint8_t(eQuestType::Achivement)) lines.insert(quest->Group);
    for (const uint32_t tid : GameCoreGroupLowData::GetQuestTidListByQuestUI(uint8_t(eQuestType::Achivement)))
        listed.insert(GameCoreGroupLowData::GetQuestInfo(tid)->Group);
    EXPECT_EQ(listed, lines);
}

// Whoever arrives outside stands there idle.
bool IsAmong(uint32_t monster, const Teleport_PointTable& point) {
    constexpr uint8_t kSafe = 1;
    const std::string scene(GameCoreGroupLowData::GetStageInfoByTid(point.StageID)->SceneName);
    const auto plan = platform::StagePlan::Read(*platform::ReadFile("practice/world/stages/" + scene + ".stage"));
    bool isAmong = false;
    for (const auto& area : plan.areas) {
        const Stage_AreaTable* row = GameCoreGroupLowData::GetStageAreaInfo(area.id);
        // Distance on the ground: the first and third coordinates are x and z, and the height is
        // left out.
        const float away = std::hypot(float(point.TeleportPoint[0]) - area.x, float(point.TeleportPoint[2]) - area.z);
        const float reach = float(point.TeleportRadius);
        // Touching a safe area anywhere is enough to refuse the point. With radius 30 and reach 5,
        // a centre 34 away still overlaps it.
        if (row->AreaType == kSafe && away < area.radius + reach) return false;
        // Here the whole circle of arrival has to lie inside: with radius 30 and reach 5, a
        // distance of 20 passes and 27 does not. The loop goes on after a hit, because a later
        // safe area can still refuse.
        isAmong |= away + reach <= area.radius &&
                   std::ranges::find(row->AppearMonsterList, monster) != row->AppearMonsterList.end();
    }
    return isAmong;
}
TEST_F(WorldTest, HuntsBeginAmongWhatIsHunted) {
    int hunts = 0;
    for (const Quest_ObjectiveTable* step : gamedata::All<Quest_ObjectiveTable>()) {
        const auto* way = GameCoreGroupLowData::GetTeleportInfoByTid(step->Teleport);
        // Steps without a teleport, and those that ask for something other than kills, say nothing
        // about where a hunt begins.
        if (!way ||
            step->ObjectiveType != uint32_t(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_MonsterKill))
            continue;
        ++hunts;
        EXPECT_TRUE(IsAmong(step->Value1[0], *GameCoreGroupLowData::GetTeleportPointByTid(way->TeleportPoint)))
            << step->TID;
    }
    // Guards against a test that passes because it found nothing to check; the other counts in the
    // tests below serve the same end.
    EXPECT_GT(hunts, 10);
}

// Nothing of them is left to chance.
TEST_F(WorldTest, GiftBoxesSayThatAllOfItComes) {
    using enum projectvosk_enum::eItemFunctionType;
    for (const Item_NormalTable* box : gamedata::All<Item_NormalTable>()) {
        // Boxes with ComponentType 0 are left out; among the others 1 is the single value allowed,
        // and the shop must be able to list what is inside.
        if (box->ItemFunctionType != ItemFunctionType_GiftBox || !box->ComponentType) continue;
        EXPECT_EQ(box->ComponentType, 1) << box->TID;
        EXPECT_FALSE(UIShopHelper::ContentsOf(*box).items.empty()) << box->TID;
    }
}

TEST_F(WorldTest, BoxesAskForTheRoomThatTheirContentsNeed) {
    using namespace GameCoreGroupLowData;
    // The order is that of the four numbers in InventoryCountCheck, since these names index the
    // array that is compared with it.
    enum { Items, Runes, Polymorphs, Pets };
    constexpr uint32_t kEachKind = 2;
    int count = 0;
    for (const Item_NormalTable* box : gamedata::All<Item_NormalTable>()) {
        if (!box->OpenAtOnce || box->InventoryCountCheckType != kEachKind) continue;
        std::array<int, 4> room{};
        const auto add = [&](uint32_t tid) {
            ++room[GetItemInfoByTid(tid)->InventoryType == projectvosk_enum::eInvenType::ItemInvenType_Rune ? Runes
                                                                                                            : Items];
        };
        // The same group number is looked up among the shop goods and among the draw results, and
        // both add to the room. Two goods, one of them a rune, and one drawn polymorph make {1, 1,
        // 1, 0}.
        const uint32_t group = box->ItemFunctionValue.Get(0);
        for (const auto* goods : GetShopProductListTablesByGroup(group)) add(goods->ItemID);
        // Reward type 1 is an item and goes through the split into runes and others, 2 is a
        // polymorph, and the rest count as pets. The cast gives both branches of the conditional
        // the same type, void.
        for (const auto* drawn : GetGachaResultListByGroup(group))
            drawn->RewardType == 1 ? add(drawn->RewardID) : void(++room[drawn->RewardType == 2 ? Polymorphs : Pets]);
        EXPECT_THAT(box->InventoryCountCheck, testing::ElementsAreArray(room)) << box->TID;
        ++count;
    }
    EXPECT_GT(count, 3);
}

TEST_F(WorldTest, NobodyGrowsRichByTakingThingsApart) {
    constexpr uint32_t kHighest = 15;
    // What selling one thing brings at the given grade. The sums are kept in 64 bits, so that
    // counts times prices do not overflow on the way.
    const auto paid = [](uint32_t tid, uint32_t grade) {
        const auto category = ItemHelper::eItemCategory(GameCoreGroupLowData::GetItemInfoByTid(tid)->ItemCategory);
        return uint64_t(ItemHelper::ReturnSellpriceItemNCount(tid, category, grade).count);
    };
    int count = 0;
    for (const Item_InfoTable* item : gamedata::All<Item_InfoTable>())
        for (uint32_t grade = 0; grade <= kHighest; ++grade) {
            const Melting melting = ItemHelper::GetMelting(InvenSlotData(item->TID, 1, 0, grade));
            uint64_t gain = 0;
            for (const Melting::Part& part : melting.parts) gain += part.count * paid(part.tid, 0);
            // The parts, sold at grade 0, may bring no more than the whole thing sold plus the
            // price of melting it. If it sells for 100 and melting costs 20, three parts at 40 are
            // just allowed, and at 41 they are too dear.
            EXPECT_LE(gain, paid(item->TID, grade) + melting.costCount) << item->TID << " +" << grade;
            // Things that yield no parts gain 0 and pass anyway, so they are not counted as
            // checked.
            count += !melting.parts.empty();
        }
    EXPECT_GT(count, 100);
}

// No art exists for them, and a name without a sign becomes a letter.
TEST_F(WorldTest, HasASignForEachIcon) {
    const platform::Pattern icon(".*Icon.*|(Pet|Polymorph|Soul)Image");
    std::set<std::string> letters;
    // Names that are empty or "0" stand for no icon. Others are noted with their column, once for
    // each pair.
    const auto look = [&](const gamedata::Column& column, std::string_view name) {
        if (!name.empty() && name != "0" && platform::SignFor(name).empty())
            letters.insert(std::string(column.name) + ": " + std::string(name));
    };
    int columns = 0;
    for (const gamedata::TableSlot* table : gamedata::AllTables())
        for (const gamedata::Column& column : table->schema.Columns()) {
            // The first character decides: a column that names something else holds keys and not
            // pictures.
            const bool isKey = *column.names;  // of a text
            if (column.type != gamedata::ColumnType::Text || isKey || !icon.Matches(column.name)) continue;
            ++columns;
            for (size_t at = 0; at < table->Count(); ++at) {
                // Rows lie one after another, rowSize bytes apart. The type asked of Cell() has to
                // fit the column, hence the two cases for single names and lists.
                const std::byte* row = table->Begin() + at * table->schema.rowSize;
                if (!column.isList) look(column, gamedata::Cell<std::string_view>(row, column));
                if (column.isList)
                    for (std::string_view name : gamedata::Cell<gamedata::List<std::string_view>>(row, column))
                        look(column, name);
            }
        }
    EXPECT_GT(columns, 20);
    EXPECT_THAT(letters, IsEmpty());
}

TEST_F(WorldTest, HasEveryTextThatTheCodeShows) {
    std::set<std::string_view> families;
    for (const LocaleTable* row : gamedata::All<LocaleTable>()) families.insert(FamilyOf(row->TID));
    // Without this, each literal that has no number would count as a key, because FamilyOf() gives
    // an empty family for it.
    families.erase("");

    std::set<std::string> missing;
    int count = 0;
    ForEachSource(".", [&](const std::string& path, std::string_view source) {
        for (const std::string& key : TextKeys(source, families)) {
            ++count;
            // A look-up of an unknown key does not fail but returns a text that begins with
            // "(Error)".
            if (GameCoreGroupLowData::GetLocaleByTid(key).starts_with("(Error)")) missing.insert(key + " in " + path);
        }
    });
    EXPECT_GT(count, 200);
    EXPECT_THAT(missing, IsEmpty());
}

// A refusal without a text is never heard of.
TEST_F(WorldTest, SaysWhyItRefuses) {
    using enum projectvosk_enum::eServerErrorCode;
    const protocol::Enumeration& codes = protocol::EnumerationOf<projectvosk_enum::eServerErrorCode>::value;
    std::map<std::string_view, int32_t> byName;
    // Makes a map from the name of each error code to its number, so that words in the sources can
    // be looked up.
    for (int at = 0; at < codes.count; ++at) byName.emplace(codes.members[at].name, codes.members[at].value);
    // These three are taken out of the map, so their appearance in a source is neither counted nor
    // checked.
    for (const auto saidByClients : {CoolTime, WalkToUser_NotMatchStageId, SetAttackTarget_PvpLevelLimit})
        byName.erase(protocol::NameOf(saidByClients));

    std::set<std::string> silent;
    int count = 0;
    ForEachSource("practice/game", [&](const std::string& path, std::string_view source) {
        constexpr std::string_view kInWords = "_abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
        // Cuts the source into whole words, so a code's name inside a longer identifier does not
        // match. In a qualified name the colons separate the words, and the last one is found.
        // Words in comments and literals count too.
        for (size_t end = 0, at; (at = source.find_first_of(kInWords, end)) != source.npos;) {
            end = std::min(source.find_first_not_of(kInWords, at), source.size());
            const auto code = byName.find(source.substr(at, end - at));
            if (code == byName.end()) continue;
            ++count;
            // For server errors a missing text shows as an empty one, not as "(Error)".
            if (GameCoreGroupLowData::GetServerErrorLocaleByTid(code->second).empty())
                silent.insert(std::string(code->first) + " in " + path);
        }
    });
    EXPECT_GT(count, 200);
    EXPECT_THAT(silent, IsEmpty());
}

}  // namespace
