/*
 * Chooses a sign for the name of a picture, and holds the outlines of the signs that no font
 * supplies. SignFor first looks for the whole name in kNames; if it isn't there, it cuts the name
 * into lower-case words and tries them from left to right in kSigns. What it returns is a sign's
 * name as DrawSign takes it: "p:" for an outline in kOutlines, "u:" for a character code, or the
 * bare name of an icon. The lookup tables are built at first use and point into the constant rows,
 * so their views stay valid for the whole run.
 */
#include "platform/draw/SignTable.h"

#include <string>
#include <unordered_map>

#include "platform/draw/Canvas.h"

namespace platform {

namespace {

// Words, and the sign that stands for them. Names say first what a thing is, then what happens to it, so the first word
// with a sign decides.
constexpr struct {
    // Lower-case letters only, with one space between words, since that is what TakeWord produces.
    // A word that stands in two rows belongs to the upper one: "chest" means the armour and
    // "competition" the trophy, so the order of the rows matters. Two words of a name may be
    // written here as one, and then they win over the first alone: "equiphelmet" gives the helm
    // where "equip" would give the bag, and "materialclaw" the claw where "material" would give
    // the cube.
    const char* words;
    // A "p:" sign needs a row of that name in kOutlines; without one, the letter p is drawn.
    const char* sign;
} kSigns[] = {
    {"sword blade weapon attack atk melee greatsword longsword equipweapon", "sword"},
    {"dagger knife rogue assassin scout nightblade", "u:1F5E1"},
    {"bow arrow ranged archer hunter", "p:bow"},
    {"axe hammer making craft make forge smith", "u:2692"},
    {"staff wand magic wizard mdef", "auto-fix"},
    {"shield defence defense def guard guild knight lord", "shield"},
    {"characteristic trait", "u:2726"},
    {"helm helmet hood equiphelmet", "p:helm"},
    {"armor armour plate robe chest equiparmor", "p:armour"},
    {"gloves glove gauntlet gauntlets equipgloves", "p:glove"},
    {"boots boot shoes greaves equipboots", "p:boot"},
    {"tshirt shirt equiptshirt", "tshirt-crew"},
    {"ring", "u:1F48D"},
    {"earing earring earrings", "water"},
    {"bracelet", "checkbox-blank-circle-outline"},
    {"brooch", "star-circle"},
    {"epaulet", "chevron-double-up"},
    {"halidom", "candle"},
    {"necklace amulet pendant accessory", "p:amulet"},
    {"belt equipbelt", "ribbon"},
    {"cloak cape equipcape", "hanger"},
    {"potion hp elixir flask heal recovery", "p:potion"},
    {"mp mana", "water"},
    {"scroll teleport", "u:1F4DC"},
    {"gem jewel dia diamond crystal", "diamond"},
    {"materialtail materialtusk materialclaw", "p:claw"},
    {"ore ingot stone material materials ingredient", "cube"},
    {"rune invenrune", "p:rune"},
    {"crest artefact relic", "u:269C"},
    {"piece pieces fragment", "puzzle"},
    {"meat food", "u:1F356"},
    {"pad keypad", "dialpad"},
    {"dice random", "dice-5"},
    {"key", "key"},
    {"book collection skillbook codex", "book-open"},
    {"skill characteristic", "flash"},
    {"gold money coin cost wealth price cp", "p:coin"},
    {"avatarticket", "ticket-account"},
    {"ticket", "ticket"},
    {"feather", "p:feather"},
    {"bone skull boss death dead raid", "u:1F480"},
    {"dragon polymorph", "u:1F409"},
    {"pet paw", "paw"},
    {"wolf", "u:1F43A"},
    {"bear", "u:1F43B"},
    {"egg", "u:1F423"},
    {"castle dungeon", "castle"},
    {"tower", "p:tower"},
    {"treasure chest box reward rewards", "gift"},
    {"benefit", "star-circle"},
    {"shop store cash", "store"},
    {"buy purchase", "basket"},
    {"bag inventory inven equip equipment", "p:bag"},
    {"mail message", "email"},
    {"chat whisper", "comment-text-outline"},
    {"friend recommend recommendation", "account-plus"},
    {"delegate", "p:crown"},
    {"appoint", "account-star"},
    {"release", "account-minus"},
    {"kick", "account-remove"},
    {"block", "account-off"},
    {"party member members character account", "account-multiple"},
    {"attendance daily check", "calendar-check"},
    {"setting settings option", "settings"},
    {"map place memory", "map-marker"},
    {"player here", "p:pointer"},
    {"person resident", "account"},
    {"portal gate", "p:gate"},
    {"monster beast cat lizard fawn", "paw"},
    {"king", "p:crown"},
    {"warden", "p:helm"},
    {"bookmark", "bookmark"},
    {"previous", "chevron-left"},
    {"next", "chevron-right"},
    {"ranking rank competition trophy", "trophy"},
    {"banner flag", "flag-variant"},
    {"exchange market trade", "scale-balance"},
    {"quest", "script"},
    {"mission", "clipboard-check"},
    {"event", "star-circle"},
    {"lock", "lock"},
    {"unlock", "lock-open"},
    {"info help detail explanation notice source", "information-outline"},
    {"delete trash", "delete"},
    {"decomposition dismantle disassemble", "recycle"},
    {"range sort", "sort-variant"},
    {"enhance enchant upgrade", "arrow-up-bold-hexagon-outline"},
    {"comparison compare", "compare"},
    {"link", "link-variant"},
    {"search scan find", "magnify"},
    {"auto", "autorenew"},
    {"camera", "camera"},
    {"sleep quick", "sleep"},
    {"exit quit leave", "exit-to-app"},
    {"menu", "menu"},
    {"plus add charge", "plus"},
    {"minus", "minus"},
    {"close", "close"},
    {"back", "chevron-left"},
    {"time timer remain refresh", "timer-sand"},
    {"weight", "weight-kilogram"},
    {"power combat battle pvp pv competition", "u:2694"},
    {"exp", "chart-line"},
    {"level", "chevron-double-up"},
    {"buff", "arrow-up-bold"},
    {"debuff", "arrow-down-bold"},
    {"sound volume mute", "volume-high"},
    {"god hall", "u:2600"},
    {"compose combine", "call-merge"},
    {"change rename", "pencil"},
    {"class", "account-card-details"},
    {"all", "view-grid"},
    {"etc other", "dots-horizontal"},
    {"restore restoration", "backup-restore"},
    {"fire ember", "fire"},
    {"ice frost", "u:2744"},
    {"storm lightning thunder", "flash"},
    {"leaf nature", "leaf"},
    {"wind", "weather-windy"},
    {"holy light", "u:2726"},
    {"dark night moon", "weather-night"},
    {"move", "run"},
    {"gift", "gift"},
    {"horn", "bullhorn"},
    {"contract donation heart", "heart"},
    {"star", "star"},
    {"laugh", "emoticon-happy"},
    {"cool", "emoticon-cool"},
    {"tease", "emoticon-tongue"},
    {"cry", "emoticon-sad"},
    {"rage", "emoticon-devil"},
    {"praise", "thumb-up"},
    {"tendency", "scale-balance"},
    {"preset", "layers"},
    {"rest", "sleep"},
    {"server", "server"},
    {"abyss cave mine", "p:cave"},
    {"temple shrine", "p:temple"},
    {"forest grove", "pine-tree"},
    {"grave tomb crypt", "u:1F480"},
};

// Pictures whose words don't tell what they show.
constexpr struct {
    // Compared as a whole, with its capitals, digits and underscores. A row here overrules the
    // words: "Attack_Cry" would find "attack" and show a sword, and "icon_guild_master" would find
    // "guild" and show a shield. Names such as "Anvil", which have no known word, need a row to
    // get any sign.
    std::string_view name;
    // Written in the same three forms as the signs above.
    const char* sign;
} kNames[] = {
    {"tendency_lawful", "white-balance-sunny"},
    {"tendency_neutral", "scale-balance"},
    {"tendency_chaotic", "emoticon-devil"},
    {"ability_01", "view-grid"},  // forms, by the weapons that they use
    {"ability_02_01", "sword"},
    {"ability_02_02", "p:bow"},
    {"ability_02_03", "auto-fix"},
    {"ability_02_04", "u:1F5E1"},
    {"ability_04_01", "u:2694"},  // crests
    {"ability_04_02", "shield-outline"},
    {"ability_04_03", "star-circle"},
    {"crest_item_slot_bg_01", "octagon-outline"},
    {"crest_item_slot_bg_02", "hexagon-outline"},
    {"crest_item_slot_bg_03", "star-outline"},
    {"crest_slot_bg_2", "checkbox-blank-circle-outline"},
    {"crest_item_slot_bg_01_add", "plus"},
    {"crest_item_slot_bg_02_add", "plus"},
    {"crest_item_slot_bg_03_add", "plus"},
    {"crest_slot_bg_2_add", "plus"},
    {"crest_lock_01", "lock"},
    {"crest_lock_02", "lock"},
    {"crest_lock_03", "lock"},
    {"icon_inventory_crest_main", "u:269C"},
    {"icon_inventory_crest_sub", "star-outline"},
    {"icon_weapon_type_01", "sword"},  // one hand, then two
    {"icon_weapon_type_02", "gavel"},
    {"icon_weapon_type_03", "u:2694"},
    {"icon_weapon_type_04", "u:2692"},
    {"icon_weapon_type_05", "p:bow"},
    {"icon_weapon_type_06", "u:1F5E1"},
    {"icon_weapon_type_07", "auto-fix"},
    {"icon_weapon_type_08", "blur-radial"},
    {"Arrow_Hail", "weather-pouring"},  // skills that one has beside others of the same weapon
    {"Arrow_Long", "target"},
    {"Bow_Eye", "eye"},
    {"Attack_Cry", "bullhorn"},
    {"Sword_Second", "u:2694"},
    {"Hammer_Vow", "gavel"},
    {"Mana_Mind", "lightbulb"},
    {"icon_quest_type_main", "script"},
    {"icon_quest_type_class", "account-card-details"},
    {"icon_quest_type_sub", "note-outline"},
    {"icon_guild_master", "p:crown"},
    {"icon_guild_submaster", "star"},
    {"icon_guild_member", "account"},
    {"icon_attack_party_empty", "account-outline"},
    {"icon_attack_party_master", "p:crown"},
    {"icon_attack_party_member", "account"},
    {"guild_icon_bg_none", "shield-outline"},
    {"icon_deathcitizenship", "city"},
    {"icon_timereward_dwarf", "timer-sand"},
    {"ability", "flash"},
    {"Stat_Reset", "backup-restore"},
    {"Anvil", "u:2692"},  // where things come from
    {"Merchant", "store"},
    {"Label_New", "new-box"},  // on products
    {"Label_Hot", "fire"},
    {"keepBtn", "playlist-plus"},   // fills a shopping list
    {"markBtn", "shield-outline"},  // changes a guild's emblem
    {"paryt_bg_01", "account-multiple"},
    {"paryt_bg_02", "flag-variant"},
    {"rank_01", "trophy"},
    {"rank_02", "trophy-variant"},
    {"rank_03", "trophy-award"},
    {"star_01", "star"},
    {"star_02", "star"},
    {"star_03", "star"},
    {"kind_lord", "p:crown"},  // of forms and pets
    {"kind_knight", "shield"},
    {"kind_mage", "auto-fix"},
    {"kind_utility", "star-circle"},
    {"kind_any", "view-grid"},
};

// The shapes for the "p:" signs, on a square of 64 with y growing downwards. M begins a contour, L
// draws lines, Q and C draw curves with one and two control points, and Z closes the contour and
// must end it. Coordinates are absolute, and a space stands between the numbers.
constexpr struct {
    // Without the "p:", which callers cut off before they ask.
    std::string_view name;
    // Filling is even-odd, so a contour inside another makes a hole, and one inside that is solid
    // again. The coin has circles of radius 29, 23 and 20.5 around a star: the rim is filled, the
    // narrow band empty, the disc filled and the star cut out. For the same reason, two parts that
    // overlap leave a hole where they do; parts meant to join must be drawn as one contour.
    const char* outline;
} kOutlines[] = {
    {"bow",
     "M19 3 C42 10 49 21 49 32 C49 43 42 54 19 61 L19 55 C36 48 42 40 42 32 C42 24 36 16 19 9 Z M14 4 L17.5 4 L17.5 "
     "60 L14 60 Z M19.5 30 L40 30 L40 34 L19.5 34 Z M51 25 L63 32 L51 39 Z M1 25 L7 25 L12 30 L12 34 L7 39 L1 39 L6 32 "
     "Z"},
    {"crown", "M6 16 L19 28 L32 8 L45 28 L58 16 L53 46 L11 46 Z M11 50 L53 50 L53 57 L11 57 Z"},
    {"helm",
     "M32 4 C48 5 56 16 56 32 L56 50 L44 60 L40 58 L40 40 L50 36 L50 31 L36 36 L36 60 L28 60 L28 36 L14 31 L14 36 "
     "L24 40 L24 58 L20 60 L8 50 L8 32 C8 16 16 5 32 4 Z"},
    {"armour",
     "M18 6 L26 12 Q32 15 38 12 L46 6 L60 16 L56 32 L48 29 L49 44 L46 58 L32 62 L18 58 L15 44 L16 29 L8 32 L4 16 Z "
     "M32 20 L29 26 L30 52 L32 54 L34 52 L35 26 Z"},
    {"glove",
     "M20 60 L18 40 L8 30 Q6 24 12 24 L20 30 L20 10 Q22 5 26 10 L28 24 L30 6 Q34 2 37 7 L37 24 L41 9 Q46 6 47 12 "
     "L46 27 L50 17 Q55 15 55 20 L52 38 L46 46 L46 60 Z M20 51 L20 54 L46 54 L46 51 Z"},
    {"boot",
     "M22 4 L44 4 L43 36 Q46 42 54 44 Q61 47 60 58 L40 58 L36 54 L33 58 L20 58 L20 40 Z M22 12 L22 15 L43.6 15 "
     "L43.7 12 Z"},
    {"amulet",
     "M8 4 L13 4 Q16 26 32 32 Q48 26 51 4 L56 4 Q54 30 36 37 L44 47 L32 62 L20 47 L28 37 Q10 30 8 4 Z M32 41 L26 "
     "47 L32 55 L38 47 Z"},
    {"potion",
     "M24 4 L40 4 L40 10 L38 11 L38 24 C50 29 56 37 56 45 C56 56 46 61 32 61 C18 61 8 56 8 45 C8 37 14 29 26 24 "
     "L26 11 L24 10 Z M15 42 Q24 38 32 42 Q41 46 49 42 Q48 36 40 31 L24 31 Q16 36 15 42 Z"},
    {"rune",
     "M32 3 L54 16 L56 46 L34 61 L12 50 L8 18 Z M29 14 L29 50 L34 50 L34 36 L46 26 L42 22 L34 29 L34 25 L44 15 L40 "
     "12 L34 18 L34 14 Z"},
    {"feather", "M58 4 C34 4 14 20 14 44 L6 58 L10 60 L18 48 C44 48 58 30 58 4 Z M44 16 L22 42 L20 40 L42 14 Z"},
    {"tower",
     "M14 4 L22 4 L22 10 L28 10 L28 4 L36 4 L36 10 L42 10 L42 4 L50 4 L50 20 L45 24 L48 60 L38 60 L38 48 Q32 40 26 "
     "48 L26 60 L16 60 L19 24 L14 20 Z M30 28 L30 36 L34 36 L34 28 Z"},
    {"castle",
     "M2 62 L2 38 L4 38 L4 41 L6 41 L6 38 L8 38 L8 41 L10 41 L10 38 L12 38 L12 46 L15 46 L15 30 L13 30 L19 14 L25 30 "
     "L23 30 L23 40 L26 40 L26 21 L25 21 L25 17 L27.5 17 L27.5 19 L30 19 L30 17 L32 17 L32 5 L40 8 L33 11 L33 17 L35 "
     "17 L35 19 L37.5 19 L37.5 17 L40 17 L40 21 L39 21 L39 44 L42 44 L42 27 L40 27 L46 12 L52 27 L50 27 L50 48 L54 48 "
     "L54 36 L56 36 L56 39 L58 39 L58 36 L60 36 L60 39 L62 39 L62 62 Z M28 62 L37 62 L37 52 Q32.5 46 28 52 Z M18 34 "
     "L18 38 L20 38 L20 34 Z M31 24 L31 30 L34 30 L34 24 Z M45 31 L45 35 L47 35 L47 31 Z"},
    {"cave", "M2 60 L10 34 L20 22 L26 8 L36 4 L46 16 L54 30 L62 60 L46 60 L44 44 Q32 28 20 44 L18 60 Z"},
    {"claw",
     "M10 60 C6 32 24 8 58 4 C42 18 38 36 40 60 C32 54 18 54 10 60 Z M15 50 Q25 46 35 50 L35 46 Q25 42 15 46 Z"},
    {"pointer", "M32 4 L54 58 L32 46 L10 58 Z"},
    {"gate", "M8 60 L8 28 C8 12 18 4 32 4 C46 4 56 12 56 28 L56 60 L46 60 L46 30 Q46 14 32 14 Q18 14 18 30 L18 60 Z"},
    {"temple",
     "M32 4 L60 20 L60 26 L4 26 L4 20 Z M8 30 L16 30 L16 50 L8 50 Z M22 30 L29 30 L29 50 L22 50 Z M35 30 L42 30 "
     "L42 50 L35 50 Z M48 30 L56 30 L56 50 L48 50 Z M4 53 L60 53 L60 60 L4 60 Z"},
    {"bag",
     "M20 4 L26 8 L32 4 L38 8 L44 4 L40 16 L24 16 Z M23 19 L41 19 C54 28 60 40 58 50 C56 59 50 61 32 61 C14 61 8 "
     "59 6 50 C4 40 10 28 23 19 Z M32 30 L26 40 L32 50 L38 40 Z"},
    {"coin",
     "M32 3 C48.0 3 61 16.0 61 32 C61 48.0 48.0 61 32 61 C16.0 61 3 48.0 3 32 C3 16.0 16.0 3 32 3 Z M32 9 C44.7 9 "
     "55 19.3 55 32 C55 44.7 44.7 55 32 55 C19.3 55 9 44.7 9 32 C9 19.3 19.3 9 32 9 Z M32 11.5 C43.3 11.5 52.5 "
     "20.7 52.5 32 C52.5 43.3 43.3 52.5 32 52.5 C20.7 52.5 11.5 43.3 11.5 32 C11.5 20.7 20.7 11.5 32 11.5 Z M32.0 "
     "19.0 L35.9 28.1 L45.0 32.0 L35.9 35.9 L32.0 45.0 L28.1 35.9 L19.0 32.0 L28.1 28.1 Z"},

};

// Spreads the rows of kSigns into one entry per word. It is built once, at the first call, and the
// reference stays valid afterwards.
const std::unordered_map<std::string_view, const char*>& SignsByWord() {
    static const auto table = [] {
        std::unordered_map<std::string_view, const char*> made;
        for (const auto& row : kSigns)
            for (std::string_view left = row.words; !left.empty();) {
                // At the last word find returns npos, which is cut to the length of what is left.
                // "bow arrow" gives an end of 3; four characters are then dropped, and "arrow"
                // remains with an end of 5.
                size_t end = std::min(left.find(' '), left.size());
                // Keeps an entry that is already there, which is what lets the upper of two rows
                // win. Assigning with [] would turn that round.
                made.try_emplace(left.substr(0, end), row.sign);
                // Skips the space too, but not beyond the end: after the last word there is none,
                // and removing more than is left is undefined.
                left.remove_prefix(std::min(end + 1, left.size()));
            }
        return made;
    }();
    return table;
}

// Plain comparisons, so the result depends on no locale. The bytes of characters outside ASCII are
// no letters here, and they part words just as digits and underscores do.
bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsLetter(char c) { return IsUpper(c) || (c >= 'a' && c <= 'z'); }

// Takes the next word off a name, in lower case: "runeEnchantBtn" and "Rune Enchant" both begin with "rune".
std::string TakeWord(std::string_view& name) {
    while (!name.empty() && !IsLetter(name[0])) name.remove_prefix(1);
    // Stays empty when the name holds no more letters, which tells SignFor to stop.
    std::string word;
    for (bool afterCapital = true; !name.empty() && IsLetter(name[0]); name.remove_prefix(1)) {
        // `beforeSmall` looks one letter ahead: a capital followed by a small letter begins a word
        // even within a run of capitals.
        bool capital = IsUpper(name[0]), beforeSmall = name.size() > 1 && IsLetter(name[1]) && !IsUpper(name[1]);
        // Splits before a capital in two cases. After a small letter: "runeEnchantBtn" stops at E
        // and gives "rune". At the end of a run of capitals: "HPPotion" passes the first P, whose
        // next letter is a capital, and stops at the second, giving "hp" and later "potion". The
        // letter stays in the name for the next call. A word that is still empty never stops, or
        // the call would take nothing.
        if (!word.empty() && capital && (!afterCapital || beforeSmall)) break;
        word += capital ? char(name[0] - 'A' + 'a') : name[0];
        afterCapital = capital;
    }
    return word;
}

}  // namespace

// Expects the name without its prefix. The text lives as long as the program, so callers may keep
// the pointer.
const char* SignOutline(std::string_view name) {
    for (const auto& row : kOutlines)
        if (row.name == name) return row.outline;
    // Not an error: DrawSign then tries the fonts, and HasSign answers no.
    return nullptr;
}

// Lists the signs that SignFor can answer with, in the order of the tables. Signs used by several
// rows appear several times, such as "water" for both earrings and mana, so a caller that wants
// each one once must sort that out. Outlines appear only where a row names them.
std::vector<std::string_view> AllSigns() {
    std::vector<std::string_view> all;
    for (const auto& row : kSigns) all.push_back(row.sign);
    for (const auto& row : kNames) all.push_back(row.sign);
    return all;
}

// Returns an empty view when neither the whole name nor one of its words is known. Otherwise the
// view points to constant text and may be kept.
std::string_view SignFor(std::string_view name) {
    static const auto names = [] {
        std::unordered_map<std::string_view, const char*> made;
        for (const auto& row : kNames) made.emplace(row.name, row.sign);
        return made;
    }();
    // Must come before the words are taken, because TakeWord shortens `name` itself.
    if (const auto found = names.find(name); found != names.end()) return found->second;
    const auto& signs = SignsByWord();
    std::string_view menu;  // names a thing on a menu as often as the menu itself
    // Holds two neighbouring words at a time. For "Equip_Helmet" these are "equip" and "helmet";
    // joined they are found at once. For "Red_Dragon" neither "reddragon" nor "red" is known, so
    // "dragon" moves up and decides.
    for (std::string word = TakeWord(name); !word.empty();) {
        std::string next = TakeWord(name);
        // The pair goes first, because its first word often has a sign of its own: "skillbook" is
        // a book, "skill" a flash. At the last word `next` is empty, and this looks up the word
        // alone.
        auto found = signs.find(word + next);
        if (found == signs.end()) found = signs.find(word);
        if (found != signs.end()) {
            // "menu" is only remembered, and the search goes on. "menu_shop" thus gives the store,
            // while "menu_main", where nothing else is known, ends with the sign for the menu
            // itself.
            if (word != "menu") return found->second;
            menu = found->second;
        }
        // The second word becomes the first, so it is also tried alone and together with the one
        // after it.
        word = std::move(next);
    }
    // Empty unless "menu" was among the words.
    return menu;
}

}  // namespace platform
