#include "Command.h"

#include <gtest/gtest.h>

#if !__has_feature(address_sanitizer) // this test runs only JavaScript, which the sanitizer doesn't check
TEST(ArtTest, TheArtKitPassesItsOwnTests)
{
    Command tests("node --test tools/art/test/*.test.js");
    EXPECT_EQ(tests.AwaitEnd(), 0) << tests.Output();
}
#endif
