/*
 * Gives templates that are written once for pets and polymorphs the things in which the two
 * differ: window classes, content and badge types, requests, events, text keys and sounds. Such a
 * template takes ViewOf<Kind> and reads its members by name, so both specialisations have to offer
 * the same names, with types that fit the same use. Everything here is an alias, a constant or a
 * static function: no object of ViewOf is needed, and the kind is settled when compiling.
 */
#pragma once
#include "client/model/creatures/Evolutions.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Creatures.h"
#include "client/requests/Items.h"
#include "rules/creatures/Helpers.h"
#include "rules/creatures/KindTables.h"
#include "ui/doors/Creatures.h"
#include "views/models/WorldModelingHelper.h"

// Declared by name alone, which is enough for the aliases below and keeps the windows' own headers
// out of here. Code that opens one of them or calls into it needs the full class. The spelling
// must match the definition, as in UIPetSkillInoPopup.
class UIPetInfoPopup;
class UIPolymorphInfoPopup;
class UIPetSkillInoPopup;
class UIPolymorphSkillinfoPopup;
class UIPetEvolutionMaterial;
class UIPolymorphEvolutionMaterial;
class UIPetEvolutionOnceInfoPopup;
class UIPolymorphEvolutionOnceInfoPopup;
class UIPetEvolutionResultPanel;
class UIPolymorphEvolutionResultPanel;
class UIPetPotentialResetPopup;
class UIPolymorphPotentialResetPopup;
class UIPetPotentialDetailPopup;
class UIPolymorphPotentialDetailPopup;
class UIPetEvolutionInfoPopup;
class UIPolymorphEvolutionInfoPopup;
class UIPetBookPopup;
class UIPolymorphBookPopup;
class UIPetBookAllPopup;
class UIPolymorphBookAllPopup;
class UIPetBookDetailPopup;
class UIPolymorphBookDetailPopup;
class UIPetCollectionInfoPanel;
class UIPolymorphCollectionInfoPanel;

// What the views of pets and polymorphs need of a kind besides its tables: where it stands in the game, and its words.
namespace creatures {

// Has no general body, so using a kind without a specialisation fails to compile instead of
// falling back on some default.
template <class Kind>
struct ViewOf;

template <>
struct ViewOf<Pets> {
    using Helper = PetHelper;
    using Panel = UIPetNewPanel;
    using InfoPopup = UIPetInfoPopup;
    using SkillPopup = UIPetSkillInoPopup;
    using MaterialPopup = UIPetEvolutionMaterial;
    using BatchPopup = UIPetEvolutionOnceInfoPopup;
    using ResultPanel = UIPetEvolutionResultPanel;
    using ResetPopup = UIPetPotentialResetPopup;
    using LimitPopup = UIPetPotentialDetailPopup;
    using GradesPopup = UIPetEvolutionInfoPopup;
    using BookPopup = UIPetBookPopup;
    using BookSumPopup = UIPetBookAllPopup;
    using BookGradesPopup = UIPetBookDetailPopup;
    using CollectionsPopup = UIPetCollectionInfoPanel;

    // By CreatureContentType.
    static constexpr eContentsType contents[] = {
        eContentsType::None,          eContentsType::PetSoul, eContentsType::PetEvolution, eContentsType::PetPotential,
        eContentsType::PetCollection, eContentsType::PetBook, eContentsType::PetDismantle};
    // Runs parallel to contents but ends one earlier: six entries against seven, with none for
    // dismantling. An index that is good for contents has to be checked before it is used here.
    static constexpr eReddotContentsType badges[] = {
        eReddotContentsType::Pet,           eReddotContentsType::Pet_Soul,       eReddotContentsType::Pet_Evolution,
        eReddotContentsType::Pet_Potential, eReddotContentsType::Pet_Collection, eReddotContentsType::Pet_SummonBook};
    // The content of pets as a whole. It can't be taken from contents, whose entry 0 is None for
    // this kind.
    static constexpr eContentsType content = eContentsType::Pet;
    static constexpr eEventType evolved = eEventType::PetEvolution;

    static constexpr auto batchEvolved = eEventType::PetBatchEvolution;
    // Returned as a plain Event<>, so a template gets the same type for both kinds. The badge
    // events are kept as pointers of their own type instead, since they carry values.
    static const Event<>& Evolution() { return events::PetEvolution; }
    static constexpr auto evolutionBadge = &events::PetEvolutionByRedDot;
    // Requests are kept as function addresses, and auto takes over each signature. A template can
    // call them for either kind as long as both accept the same arguments. Giving one of these
    // functions an overload would break its line, as auto couldn't tell which is meant.
    static constexpr auto Evolve = &MClient::OnReqPetStarEnchant;
    static constexpr auto Dismantle = &MClient::OnReqPetDecomposition;
    static constexpr auto Enhance = &MClient::OnReqPetPotentialEnchant;
    static constexpr auto BreakLimit = &MClient::OnReqPetLimitBreakEnchant;
    static constexpr auto AskReset = &MClient::OnReqPetPotentialResetInfo;
    static constexpr auto Reset = &MClient::OnReqPetPotentialReset;
    // The address of the event, which can be a constant even though the event itself isn't one. It
    // is dereferenced to tell it, as Complete does with collectedBadge.
    static constexpr auto enhancedBadge = &events::PetPotentialByRedDot;
    static constexpr auto brokenBadge = &events::PetLimitBreakEnchantByRedDot;
    // A text with a place for the collection's name, which Complete fills in.
    static constexpr const char* collected = "CommonSMG_0025";
    // An address again, so that changes reach NetData's own list and not a copy.
    static constexpr auto searched = &NetData::petRecentSearchTidList;
    static constexpr auto collectedBadge = &events::PetCollectionAddByRedDot;
    static constexpr auto addCollection = &NetData::AddPetCollection;
    static constexpr auto add = &NetData::AddPetInfo;
    static constexpr auto remove = &NetData::DeletePetInfo;

    static constexpr int kinds = 4;  // all, and three
    static constexpr uint32_t mostOwned = 102105;
    static constexpr auto lock = projectvosk_enum::eLockType::eLockType_Pet;
    static constexpr auto model = WorldModelingHelper::ModelingType::Pet;
    // A pointer to a member, to be read from a row with ->*. It fits the rows of this kind's table
    // alone, so mixing up the kinds doesn't compile.
    static constexpr auto resource = &Pet_StarGradeTable::PetResource;

    static constexpr const char* tutorial = "Pet";  // begins the names of its widgets
    // Keys under names that both kinds share. Two of them are patterns to be formatted first: with
    // 3, milestone becomes "magicdoll_poten_3". Each name in this one declaration needs its own
    // star, or it would be a single char.
    static constexpr const char *title = "CommonUI_0227", *info = "CommonUI_0476", *none = "Pet_0002",
                                *inUse = "Pet_0010", *use = "CommonUI_0492", *stopUse = "CommonUI_0493",
                                *help = "CommonUI_0462", *infoTitle = "CommonUI_0582", *noneToEvolve = "Pet_0003",
                                *neverSpent = "Pet_0011", *noneToDismantle = "Pet_0014", *fallsBack = "Pet_0012",
                                *askDismantle = "Pet_0013", *isLocked = "CommonUI_1689",
                                *potentialHelp = "CommonUI_0467", *choose = "CommonUI_0511",
                                *milestone = "magicdoll_poten_{0}", *skipResults = "{0}_SkipPetEvolutionResult";
    static constexpr uint32_t useSound = 40035, stopSound = 40036;
    // Wraps a request whose name differs between the kinds, so callers need just the gsn. The
    // preset index is read at the moment of the call and follows the preset chosen then.
    static void Use(uint64_t gsn) { MClient::OnReqSummonPet(gsn, NetData::GetPresetIndex()); }
};

// Mirrors the pets member by member. One that is missing here goes unnoticed until a template
// reads it for polymorphs, so additions belong in both.
template <>
struct ViewOf<Polymorphs> {
    using Helper = PolymorphHelper;
    using Panel = UIPolymorphNewPanel;
    using InfoPopup = UIPolymorphInfoPopup;
    using SkillPopup = UIPolymorphSkillinfoPopup;
    using MaterialPopup = UIPolymorphEvolutionMaterial;
    using BatchPopup = UIPolymorphEvolutionOnceInfoPopup;
    using ResultPanel = UIPolymorphEvolutionResultPanel;
    using ResetPopup = UIPolymorphPotentialResetPopup;
    using LimitPopup = UIPolymorphPotentialDetailPopup;
    using GradesPopup = UIPolymorphEvolutionInfoPopup;
    using BookPopup = UIPolymorphBookPopup;
    using BookSumPopup = UIPolymorphBookAllPopup;
    using BookGradesPopup = UIPolymorphBookDetailPopup;
    using CollectionsPopup = UIPolymorphCollectionInfoPanel;

    // The same order as for pets, but entry 0 is the kind's own content where pets have None. The
    // book's badge rules pick their entry by CreatureContentType, so a shifted one would make them
    // test the wrong content.
    static constexpr eContentsType contents[] = {eContentsType::Polymorph,           eContentsType::PolymorphSoul,
                                                 eContentsType::PolymorphEvolution,  eContentsType::PolymorphPotential,
                                                 eContentsType::PolymorphCollection, eContentsType::PolymorphBook,
                                                 eContentsType::PolymorphDismantle};
    // Here too dismantling has no entry, so the last valid index is 5.
    static constexpr eReddotContentsType badges[] = {eReddotContentsType::Polymorph,
                                                     eReddotContentsType::Polymorph_Soul,
                                                     eReddotContentsType::Polymorph_Evolution,
                                                     eReddotContentsType::Polymorph_Potential,
                                                     eReddotContentsType::Polymorph_Collection,
                                                     eReddotContentsType::Polymorph_SummonBook};
    static constexpr eContentsType content = eContentsType::Polymorph;
    static constexpr eEventType evolved = eEventType::PolymorphEvolution;

    static constexpr auto batchEvolved = eEventType::PolymorphBatchEvolution;
    static const Event<>& Evolution() { return events::PolymorphEvolution; }
    static constexpr auto evolutionBadge = &events::PolymorphEvolutionByRedDot;
    static constexpr auto Evolve = &MClient::OnReqPolymorphStarEnchant;
    static constexpr auto Dismantle = &MClient::OnReqPolymorphDecomposition;
    static constexpr auto Enhance = &MClient::OnReqPolymorphPotentialEnchant;
    static constexpr auto BreakLimit = &MClient::OnReqPolymorphLimitBreakEnchant;
    static constexpr auto AskReset = &MClient::OnReqPolymorphPotentialResetInfo;
    static constexpr auto Reset = &MClient::OnReqPolymorphPotentialReset;
    static constexpr auto enhancedBadge = &events::PolymorphPotentialByRedDot;
    static constexpr auto brokenBadge = &events::PolymorphLimitBreakEnchantByRedDot;
    static constexpr const char* collected = "CommonSMG_0024";
    static constexpr auto searched = &NetData::polymorphRecentSearchTidList;
    static constexpr auto collectedBadge = &events::PolymorphCollectionAddByRedDot;
    static constexpr auto addCollection = &NetData::AddPolymorphCollection;
    static constexpr auto add = &NetData::AddPolymorphInfo;
    static constexpr auto remove = &NetData::DeletePolymorphInfo;

    // Counted as for pets, with one place for all of them.
    static constexpr int kinds = 5;
    static constexpr uint32_t mostOwned = 102006;
    static constexpr auto lock = projectvosk_enum::eLockType::eLockType_Polymorph;
    static constexpr auto model = WorldModelingHelper::ModelingType::Polymorph;
    // Belongs to another row type than the pets' member, which is why templates have to name it
    // through ViewOf.
    static constexpr auto resource = &Polymorph_StarGradeTable::PolymorphResource;

    static constexpr const char* tutorial = "Polymorph";
    // These can't be built from the tutorial name: milestone begins with "transform_poten_" and
    // not with "Polymorph".
    static constexpr const char *title = "CommonUI_0226", *info = "CommonUI_0470", *none = "Polymorph_0002",
                                *inUse = "Polymorph_0017", *use = "CommonUI_0490", *stopUse = "CommonUI_0491",
                                *help = "CommonUI_0461", *infoTitle = "CommonUI_0581", *noneToEvolve = "Polymorph_0003",
                                *neverSpent = "Polymorph_0020", *noneToDismantle = "Polymorph_0029",
                                *fallsBack = "Polymorph_0023", *askDismantle = "Polymorph_0027",
                                *isLocked = "CommonUI_1688", *potentialHelp = "CommonUI_0466",
                                *choose = "CommonUI_0510", *milestone = "transform_poten_{0}",
                                *skipResults = "{0}_SkipPolymorphEvolutionResult";
    static constexpr uint32_t useSound = 40033, stopSound = 40034;
    // Takes the same argument as the pets' Use, though another request is behind it.
    static void Use(uint64_t gsn) { MClient::OnReqPolymorph(gsn, NetData::GetPresetIndex()); }
};

}  // namespace creatures
