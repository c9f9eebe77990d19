#pragma once
#include <string>

/// A text that travels as text and is never printed: passwords, tokens, keys.
struct Secret {
    std::string text;
    bool operator==(const Secret&) const = default;
};
