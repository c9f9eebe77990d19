#include "sample/Password.h"

#include "platform/core/Errors.h"

#include <sodium.h>

namespace qm::sample {

// Bytes of memory for hashing. More would make the hash stronger, but hold up battles, which run on the same thread.
constexpr size_t MEMORY = 1 << 20;

Password::Password(const std::string& text) : hash_(crypto_pwhash_STRBYTES, '\0') {
    if (sodium_init() < 0 ||
        crypto_pwhash_str(hash_.data(), text.data(), text.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE, MEMORY) != 0)
        throw Error("a password can't be hashed");
    hash_.resize(hash_.find('\0'));
}

bool Password::fits(const std::string& text) const {
    return !hash_.empty() && crypto_pwhash_str_verify(hash_.c_str(), text.data(), text.size()) == 0;
}

} // namespace qm::sample
