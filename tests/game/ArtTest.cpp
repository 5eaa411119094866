#include "Command.h"

#include <gtest/gtest.h>

TEST(ArtTest, TheArtKitPassesItsOwnTests)
{
    Command tests("node --test tools/art/test/*.test.js");
    EXPECT_EQ(tests.AwaitEnd(), 0) << tests.Output();
}
