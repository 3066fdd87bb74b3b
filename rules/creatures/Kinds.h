#pragma once
#include "client/model/creatures/Creatures.h"
#include "client/model/creatures/Potentials.h"
#include "client/model/creatures/Souls.h"

struct Pet_AddPotentialTable;
struct Pet_InfoTable;
struct Pet_MaterialTable;
struct Pet_StarGradeTable;
struct Polymorph_AddPotentialTable;
struct Polymorph_InfoTable;
struct Polymorph_MaterialTable;
struct Polymorph_StarGradeTable;

// The two kinds of creatures. Their tables, records and rules are twins, so each rule is written once, for a kind.
namespace creatures {

struct Polymorphs {
    using Record = NetData::PolymorphData;
    using PotentialType = NetData::ePolymorphPotentialType;
    using Info = Polymorph_InfoTable;
    using StarGrade = Polymorph_StarGradeTable;
    using Material = Polymorph_MaterialTable;
    using AddPotential = Polymorph_AddPotentialTable;
    using StarEnchant = razevazurov_urediv::PolymorphStarEnchant;
};
struct Pets {
    using Record = NetData::PetData;
    using PotentialType = NetData::ePetPotentialType;
    using Info = Pet_InfoTable;
    using StarGrade = Pet_StarGradeTable;
    using Material = Pet_MaterialTable;
    using AddPotential = Pet_AddPotentialTable;
    using StarEnchant = razevazurov_urediv::PetStarEnchant;
};

}  // namespace creatures
