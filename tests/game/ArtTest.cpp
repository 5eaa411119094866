#include "Command.h"

#include <gtest/gtest.h>

#if !__has_feature(address_sanitizer) // JavaScript alone, in which the sanitizers find nothing
TEST(ArtTest, TheArtKitPassesItsOwnTests)
{
    Command tests("node --test tools/art/test/*.test.js");
    EXPECT_EQ(tests.AwaitEnd(), 0) << tests.Output();
}
#endif
