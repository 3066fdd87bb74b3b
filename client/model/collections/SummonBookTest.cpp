/*
 * Fills the book with a polymorph of two grades and a pet, then checks that entries and summons
 * are counted separately.
 */
#include "client/model/collections/SummonBook.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"

TEST(SummonBook, CountsWhatReachedAGradeOnce) {
    using enum projectvosk_enum::eSummonBookType;
    auto enter = [](auto type, uint32_t id, uint32_t grade) {
        auto entry = protocol::New<NetData::SummonBookInfoData>();
        entry->summon_type = type;
        entry->summon_id = id;
        entry->star_grade = grade;
        NetData::AddSummonBookInfo(entry);
    };
    enter(SummonBookDbType_Polymorph, 1, 5);
    enter(SummonBookDbType_Polymorph, 1, 3);
    // Repeats the entry above, so three remain: grades 5 and 3 of summon 1, and grade 6 of summon
    // 2.
    enter(SummonBookDbType_Polymorph, 1, 3);
    enter(SummonBookDbType_Pet, 2, 6);
    EXPECT_EQ(NetData::GetHighestStarGradeSummonBookInfo(1)->star_grade, 5u);
    EXPECT_EQ(NetData::GetHighestStarGradeSummonBookInfo(9), nullptr);
    EXPECT_EQ(NetData::GetSummonBookInfoCnt(), 3);
    EXPECT_EQ(NetData::GetSummonBookInfosType(SummonBookDbType_Polymorph).size(), 2u);
    // Summon 1 counts once at 0 and at 5. At 6 there is none, as the only entry that high is a
    // pet.
    for (auto [grade, count] : {std::pair{0, 1}, {5, 1}, {6, 0}})
        EXPECT_EQ(NetData::GetSummonBookFromGradeOverCnt(SummonBookDbType_Polymorph, grade), count) << grade;
    NetData::DestroyGameObject();
}
