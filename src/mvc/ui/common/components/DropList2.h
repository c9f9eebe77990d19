#pragma once
#include "uikit/component/DropListCustom.h"

namespace qm {

/// A drop-down list of texts, which may be shown in a pattern: "#天" shows 7 as "7天". A label can be set with or without
/// the pattern; an unknown label leaves the choice unchanged.
class DropList2 : public DropListCustom {
public:
    explicit DropList2(const Skin& skin = {}) : DropListCustom(skin) {}

    /// Add this control to its parent first: the menu opens in the same parent.
    void setDataProvider(const List<std::string>& texts);
    void setPrefixAndSuffix(std::string pattern) { _prefix = std::move(pattern); }
    void indexDontShowPrefix(int index) { _dontIndex = index; }
    std::string text() const { return label(); }

protected:
    std::string textOf(int index) const override;
    int entryOf(std::string_view label) const override;

private:
    std::string _prefix;
    int _dontIndex = -1;
};

} // namespace qm
