#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// Keeps the packets of one connection secret and whole. Both ends give a fresh key; the answering end also proves its
/// lasting one, without which it can't read or write a single packet.
class Seal {
public:
    using Bytes = std::vector<uint8_t>;
    using Key = std::array<uint8_t, 32>;
    struct KeyPair {
        Key open, secret;
        static KeyPair fresh();
    };
    static std::string toHex(const Key& key);
    static std::optional<Key> fromHex(std::string_view text);

    // --- How it begins: one packet there, one back ---------------------------------------------------------------
    Bytes greet();
    std::optional<Bytes> answer(std::span<const uint8_t> greeting, const KeyPair& lasting);
    /// The lasting key of the other end, which the caller compares; none when the answer is broken.
    std::optional<Key> finish(std::span<const uint8_t> answer);

    // --- Then; each lane counts for itself, so that one may lose packets -----------------------------------------
    Bytes seal(std::span<const uint8_t> packet, uint8_t lane);
    /// None for what was tampered with or is there again.
    std::optional<Bytes> open(std::span<const uint8_t> sealed, uint8_t lane);

private:
    static constexpr size_t LANES = 2;
    KeyPair own_{};
    Key sendKey_{}, receiveKey_{};
    std::array<uint64_t, LANES> sent_{}, received_{};
};
