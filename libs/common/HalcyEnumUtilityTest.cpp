/*
 * Checks order, lookups and failures of the enumeration helper on a small enumeration that brings
 * its own table of members.
 */
#include "libs/common/HalcyEnumUtility.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

enum class Fruit : int32_t { Apple = 0, Cherry = 2, Berry = 1, None = -1 };
template <>
const protocol::Enumeration protocol::EnumerationOf<Fruit>::value = [] {
    // Static because the Enumeration keeps a pointer to it after the lambda has returned. None
    // stands first here, so only the helper's sorting can put it last.
    static const Enumeration::Member members[] = {{-1, "None"}, {0, "Apple"}, {1, "Berry"}, {2, "Cherry"}};
    return Enumeration{"Fruit", 0, members, 4};
}();

TEST(HalcyEnumUtility, CountsMembersByTheirValuesWithoutASign) {
    using Fruits = HalcyEnumUtility<Fruit>;
    EXPECT_THAT(Fruits::GetEnumNamesToArray(), ElementsAre("Apple", "Berry", "Cherry", "None"));
    EXPECT_EQ(Fruits::GetEnumIndexByType(Fruit::Cherry), 2);
    // Four members have the places 0 to 3, so 4 is the first one outside.
    EXPECT_EQ(Fruits::GetEnumNameByIndex(4), "");
    EXPECT_EQ(Fruits::GetEnumIndexByName("berry"), -1);
    EXPECT_EQ(Fruits::GetEnumTypeByName("berry"), Fruit::Berry);
    EXPECT_EQ(Fruits::GetEnumTypeByName("2"), Fruit::Cherry);
    EXPECT_THROW(Fruits::GetEnumTypeByName("stone"), std::invalid_argument);
    EXPECT_THROW(Fruits::GetEnumTypeByIndex(-1), std::out_of_range);
}
