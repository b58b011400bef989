/*
 * Checks that a seed fixes the numbers drawn and that ranges are kept and evenly filled. The seeds
 * are constants, so the statistical checks give the same result on every run.
 */
#include "engine/core/Random.h"

#include <array>
#include <gtest/gtest.h>
#include <limits>

using namespace engine;

TEST(Random, SameSeedGivesSameNumbers)
{
    Random a(42), b;
    b.Seed(42);
    Random other(43);
    int different = 0;
    for (int i = 0; i < 100; ++i)
    {
        const int draw = a.Range(0, 1000000);
        EXPECT_EQ(draw, b.Range(0, 1000000));
        different += draw != other.Range(0, 1000000);
    }
    EXPECT_GT(different, 90);

    // Recorded once: seeds must keep their meaning.
    EXPECT_EQ(Random(42).Range(0, 1000000), 867926);
}

TEST(Random, DrawsEvenlyWithinTheRange)
{
    Random random(1);
    std::array<int, 5> counts{};
    // The upper bound is left out: the draws are -2 to 2, which become the indices 0 to 4 with
    // about 10000 / 5 = 2000 draws each.
    for (int i = 0; i < 10000; ++i)
        ++counts.at(static_cast<std::size_t>(random.Range(-2, 3) + 2));
    for (const int count : counts)
        EXPECT_NEAR(count, 2000, 200);

    EXPECT_EQ(random.Range(3, 3), 3);
    EXPECT_EQ(random.Range(3, 1), 3);
    // The width of this range does not fit into an int, so computing it as one would overflow.
    EXPECT_LT(random.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()),
              std::numeric_limits<int>::max());

    double sum = 0;
    for (int i = 0; i < 10000; ++i)
    {
        const float value = random.Range(2.0f, 4.0f);
        ASSERT_TRUE(value >= 2 && value <= 4);
        sum += value;
    }
    EXPECT_NEAR(sum / 10000, 3, 0.05);
}
