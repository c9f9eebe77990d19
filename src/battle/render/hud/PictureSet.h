#pragma once
#include "platform/core/Ref.h"

#include <map>
#include <string>
#include <string_view>

class Image2D;

namespace qm {

/// Pictures that are chosen by name while the battle runs.
class PictureSet {
public:
    /// Loads the pictures of an atlas whose names begin with `prefix`. Their pivot is the upper left corner, or with
    /// `isCentred` the middle.
    void load(const char* atlas, std::string_view prefix, bool isCentred = false);
    Ref<Image2D> find(const std::string& name) const; // empty when there is none

    auto begin() const { return images_.begin(); }
    auto end() const { return images_.end(); }

private:
    std::map<std::string, Ref<Image2D>> images_;
};

} // namespace qm
