#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// Pictures of what the medal exchange gives, by its slot; "" for any other.
struct ExchangeConstants {
    static std::string getImage(int32_t index);
    static std::string getImage_backup(int32_t index);
};

} // namespace qm
