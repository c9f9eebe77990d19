/*
 * Agrees on two keys, one for each direction, and then encrypts and checks packets with libsodium.
 * The client calls `greet`, the relay `answer` and the client `finish`; `seal` and `open` need the
 * keys these leave behind. Each key mixes an exchange with the relay's fresh pair and one with its
 * lasting pair. A sealed packet is an 8-byte count, the encrypted bytes and a tag; the count makes
 * the nonce and lets `open` refuse repeats.
 */
#include "znet/Seal.h"

#include "platform/core/Errors.h"

#include <algorithm>
#include <cstring>
#include <sodium.h>

namespace {

constexpr size_t COUNT_BYTES = sizeof(uint64_t);
constexpr size_t TAG_BYTES = crypto_aead_chacha20poly1305_ietf_ABYTES;
using Nonce = std::array<uint8_t, crypto_aead_chacha20poly1305_ietf_NPUBBYTES>;

static_assert(crypto_kx_PUBLICKEYBYTES == 32 && crypto_kx_SECRETKEYBYTES == 32 && crypto_kx_SESSIONKEYBYTES == 32);

/// Never the same twice for one key: a key serves one direction, the count only grows.
Nonce nonce(uint8_t lane, const uint8_t* count) {
    Nonce nonce{};
    nonce[0] = lane;
    // The lane fills byte 0 and the count the last 8 of 12, so count 5 in lane 0 and in lane 1
    // give different nonces.
    std::memcpy(nonce.data() + nonce.size() - COUNT_BYTES, count, COUNT_BYTES);
    return nonce;
}

/// One key out of the fresh and the lasting exchange: who lacks either secret can't make it.
Seal::Key joined(const Seal::Key& fresh, const Seal::Key& lasting) {
    Seal::Key key;
    // The two inputs play different parts, the lasting one as hash key, so both ends must pass
    // them in the same order.
    crypto_generichash(key.data(), key.size(), fresh.data(), fresh.size(), lasting.data(), lasting.size());
    return key;
}

Seal::Key keyAt(std::span<const uint8_t> bytes, size_t offset) {
    Seal::Key key;
    std::copy_n(bytes.begin() + static_cast<std::ptrdiff_t>(offset), key.size(), key.begin());
    return key;
}

} // namespace

Seal::KeyPair Seal::KeyPair::fresh() {
    // Gives 1, not an error, when the library is already set up, so repeated calls are fine.
    if (sodium_init() < 0) throw Error("no source of secure keys");
    KeyPair pair;
    crypto_kx_keypair(pair.open.data(), pair.secret.data());
    return pair;
}

std::string Seal::toHex(const Key& key) {
    // One more character for the zero that `sodium_bin2hex` writes at the end.
    std::string text(key.size() * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), key.data(), key.size());
    text.pop_back();
    return text;
}

std::optional<Seal::Key> Seal::fromHex(std::string_view text) {
    Key key;
    size_t length = 0;
    const char* end = nullptr;
    const bool read = sodium_hex2bin(key.data(), key.size(), text.data(), text.size(), nullptr, &length, &end) == 0;
    // Takes exactly 64 hex digits: "ab" would read well but gives 1 byte, and trailing text leaves
    // `end` short.
    if (!read || length != key.size() || end != text.data() + text.size()) return {};
    return key;
}

Seal::Bytes Seal::greet() {
    own_ = KeyPair::fresh();
    return Bytes(own_.open.begin(), own_.open.end());
}

std::optional<Seal::Bytes> Seal::answer(std::span<const uint8_t> greeting, const KeyPair& lasting) {
    if (greeting.size() != sizeof(Key)) return {};
    own_ = KeyPair::fresh();
    const Key theirs = keyAt(greeting, 0);
    Key receive[2], send[2];
    const KeyPair* pairs[] = {&own_, &lasting};
    // Both pairs meet the same client key. What the server's side calls receive is the client's
    // send, so the keys match crosswise.
    for (int i = 0; i < 2; ++i)
        if (crypto_kx_server_session_keys(receive[i].data(), send[i].data(), pairs[i]->open.data(),
                                          pairs[i]->secret.data(), theirs.data()) != 0)
            return {};
    receiveKey_ = joined(receive[0], receive[1]);
    sendKey_ = joined(send[0], send[1]);

    // Fresh key at 0, lasting at 32, which is how `finish` reads them.
    Bytes answer(own_.open.begin(), own_.open.end());
    answer.insert(answer.end(), lasting.open.begin(), lasting.open.end());
    return answer;
}

std::optional<Seal::Key> Seal::finish(std::span<const uint8_t> answer) {
    if (answer.size() != 2 * sizeof(Key)) return {};
    const Key theirs[] = {keyAt(answer, 0), keyAt(answer, sizeof(Key))};
    Key receive[2], send[2];
    for (int i = 0; i < 2; ++i)
        if (crypto_kx_client_session_keys(receive[i].data(), send[i].data(), own_.open.data(), own_.secret.data(),
                                          theirs[i].data()) != 0)
            return {};
    receiveKey_ = joined(receive[0], receive[1]);
    sendKey_ = joined(send[0], send[1]);
    // The keys are set by now, but whose they are is known only once the caller has compared this
    // one.
    return theirs[1];
}

Seal::Bytes Seal::seal(std::span<const uint8_t> packet, uint8_t lane) {
    // The first count is 1, since `open` refuses 0. A lane beyond the second throws.
    const uint64_t count = ++sent_.at(lane);
    // 10 bytes become 8 + 10 + 16 = 34.
    Bytes sealed(COUNT_BYTES + packet.size() + TAG_BYTES);
    // Lowest byte first on any machine: 258 begins with 2, 1.
    for (size_t i = 0; i < COUNT_BYTES; ++i) sealed[i] = static_cast<uint8_t>(count >> (8 * i));
    crypto_aead_chacha20poly1305_ietf_encrypt(sealed.data() + COUNT_BYTES, nullptr, packet.data(), packet.size(),
                                              nullptr, 0, nullptr, nonce(lane, sealed.data()).data(), sendKey_.data());
    return sealed;
}

std::optional<Seal::Bytes> Seal::open(std::span<const uint8_t> sealed, uint8_t lane) {
    // The size check also keeps the subtraction below from wrapping.
    if (sealed.size() < COUNT_BYTES + TAG_BYTES || lane >= LANES) return {};
    uint64_t count = 0;
    for (size_t i = 0; i < COUNT_BYTES; ++i) count |= static_cast<uint64_t>(sealed[i]) << (8 * i);
    // After 5, 8 is taken and the gap counts as loss; a late 6 or 7 is then refused.
    if (count <= received_[lane]) return {};

    Bytes packet(sealed.size() - COUNT_BYTES - TAG_BYTES);
    if (crypto_aead_chacha20poly1305_ietf_decrypt(packet.data(), nullptr, nullptr, sealed.data() + COUNT_BYTES,
                                                  sealed.size() - COUNT_BYTES, nullptr, 0,
                                                  nonce(lane, sealed.data()).data(), receiveKey_.data()) != 0)
        return {};
    // Set only after the tag has held, so a damaged count can't shut out the genuine packets that
    // follow.
    received_[lane] = count;
    return packet;
}
