#pragma once
#include "sample/Lasts.h"

#include <string>

namespace qm::sample {

/// What the server knows of a password: a hash to compare others with.
class Password {
public:
    Password() = default; // nothing fits
    explicit Password(const std::string& text);
    bool fits(const std::string& text) const;
    LASTS(hash_)

private:
    std::string hash_;
};

} // namespace qm::sample
