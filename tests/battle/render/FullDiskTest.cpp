/*
 * Starts a battle while no file can grow and expects it to begin all the same, so settings that
 * cannot be stored must not stop play.
 */
#include "platform/services/LocalStorage.h"
#include "tests/battle/render/PlayedBattle.h"

#include <csignal>
#include <sys/resource.h>

using namespace qm;

using FullDisk = PlayedBattle;

TEST_F(FullDisk, KeepsNobodyFromABattle) {
    PreLoader::s().sharedState = true; // there was room at the start
    LocalStorage::open("qmbattleset");
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit none{0, usual.rlim_max};
    // Without this the signal raised at the limit would end the process before the write could
    // fail.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &none);
    // Shows that the limit really takes effect; otherwise the next check would prove nothing.
    EXPECT_ANY_THROW(LocalStorage::open("other")->flush());
    EXPECT_NO_THROW(begin());
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_TRUE(render().inBattle);
}
