/*
 * Checks the list, conversion, creation and scene helpers, mostly at the point where they refuse:
 * a range past the end, a text that is no number, a constructor that throws, a hidden object.
 */
#include "libs/common/QVCommon.h"

#include <gmock/gmock.h>

#include "platform/scene/TestWorld.h"

using testing::ElementsAre;

TEST(QVCommon, FindsWhatIsThere) {
    const std::vector list{1, 2, 3};
    EXPECT_THAT(*QVCommon::GetValuesFromList(list, 1, 2), ElementsAre(2, 3));
    // Index 2 is valid, but two values from there would need a fourth element; no shorter range is
    // given.
    EXPECT_FALSE(QVCommon::GetValuesFromList(list, 2, 2));
    EXPECT_EQ(QVCommon::GetValueFromList(list, 3), nullptr);

    EXPECT_EQ(QVCommon::ConvertClass<int>("12"), 12);
    EXPECT_EQ(QVCommon::ConvertClass<std::string>(12), "12");
    EXPECT_THROW(QVCommon::ConvertClass<int>("a dozen"), std::bad_cast);
    // A uint8_t ends at 255, and the number isn't wrapped to 44.
    EXPECT_THROW(QVCommon::ConvertClass<uint8_t>(300), std::bad_cast);
    struct Even {
        explicit Even(int number) {
            if (number % 2) throw std::invalid_argument("odd");
        }
    };
    EXPECT_TRUE(QVCommon::CreateInstance<Even>(2));
    EXPECT_FALSE(QVCommon::CreateInstance<Even>(3));

    const platform::TestWorld world;
    using platform::Object;
    Object *house = Object::Create("house"), *shut = Object::Create("room", house),
           *open = Object::Create("room", house);
    Object* lamp = Object::Create("lamp", open);
    shut->SetActive(false);
    // The inactive room comes first among the children and is passed over with all below it.
    EXPECT_EQ(QVCommon::FindNode(house, "room"), open);
    EXPECT_EQ(QVCommon::FindNode(house, "lamp"), lamp);
    // The search goes down from the given object, never up to its parents.
    EXPECT_EQ(QVCommon::FindNode(lamp, "house"), nullptr);
}
