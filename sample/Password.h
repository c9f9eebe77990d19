#pragma once
#include "sample/Lasts.h"

#include <string>

namespace qm::sample {

/// A password, stored as a hash that can only be compared with a text.
class Password {
public:
    Password() = default; // matches no text
    explicit Password(const std::string& text);
    bool fits(const std::string& text) const;
    LASTS(hash_)

private:
    std::string hash_;
};

} // namespace qm::sample
