/*
 * Checks how byte counts are written for people: the unit and the number of decimals follow from
 * the size.
 */
#include "mvc/base/BaseMediator.h"

#include <gmock/gmock.h>

using qm::BaseMediator;

TEST(BaseMediator, WritesByteCounts) {
    // The rows sit on both sides of each limit. Decimals shrink from two to one to none at 10 and
    // 100 of a unit. With decimals the value is rounded, so 10239 gives "10.00kb"; without them it
    // is cut, so 1048575 gives "1023kb".
    const std::pair<uint32_t, const char*> cases[] = {{0, "0b"},
                                                      {1023, "1023b"},
                                                      {1024, "1.00kb"},
                                                      {1536, "1.50kb"},
                                                      {10239, "10.00kb"},
                                                      {10240, "10.0kb"},
                                                      {102399, "100.0kb"},
                                                      {102400, "100kb"},
                                                      {1048575, "1023kb"},
                                                      {1048576, "1.00mb"},
                                                      {10485759, "10.00mb"},
                                                      {10485760, "10.0mb"},
                                                      {104857600, "100mb"},
                                                      {4294967295u, "4095mb"}};
    for (auto [bytes, text] : cases) EXPECT_EQ(BaseMediator::bytesToString(bytes), text);
}
