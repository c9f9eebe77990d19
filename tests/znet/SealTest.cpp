/*
 * Checks that two ends which have shaken hands open each other's packets and nothing else. The
 * fixture runs greet, answer and finish in this order; finish returns the key that the relay
 * showed.
 */
#include "znet/Seal.h"

#include <gmock/gmock.h>

namespace {

struct Seals : testing::Test {
    Seals() { relayKey = client.finish(*relay.answer(client.greet(), key)); }
    const Seal::KeyPair key = Seal::KeyPair::fresh();
    Seal client, relay;
    std::optional<Seal::Key> relayKey;
    const Seal::Bytes packet{1, 2, 3};
};

TEST_F(Seals, OnlyWholeAndNewPacketsOfTheOtherEndOpen) {
    EXPECT_EQ(relayKey, key.open);
    const Seal::Bytes first = client.seal(packet, 0), second = client.seal(packet, 0);
    EXPECT_NE(first, second);

    // Failed attempts must not use up the packet: the genuine one still opens after them, but just
    // once.
    Seal::Bytes damaged = first;
    damaged.back() ^= 1;
    EXPECT_FALSE(relay.open(damaged, 0));
    EXPECT_FALSE(relay.open(first, 1)) << "moved to the other lane";
    EXPECT_FALSE(client.open(first, 0)) << "sent back";
    EXPECT_EQ(relay.open(first, 0), packet);
    EXPECT_FALSE(relay.open(first, 0)) << "sent again";
    EXPECT_EQ(relay.open(second, 0), packet);
    EXPECT_FALSE(relay.open(first, 0)) << "sent again, later";
    for (size_t length = 0; length < first.size(); ++length)
        EXPECT_FALSE(relay.open(std::span(first).first(length), 0));
}

TEST_F(Seals, WhoOnlyShowsTheKeyOfAnotherCanNotSpeak) {
    Seal impostor, victim;
    // The open half is the relay's and the secret half is not, so finish reports the expected key,
    // yet neither end can open the other's packets.
    const Seal::KeyPair stolen{key.open, Seal::KeyPair::fresh().secret};
    EXPECT_EQ(victim.finish(*impostor.answer(victim.greet(), stolen)), key.open);
    EXPECT_FALSE(victim.open(impostor.seal(packet, 0), 0));
    EXPECT_FALSE(impostor.open(victim.seal(packet, 0), 0));
}

} // namespace
