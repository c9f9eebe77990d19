#pragma once
#include "uikit/component/BaseObject.h"

class Picture;

namespace qm {

/// One kill in one line: icons for a head shot and for several kills in a row, then killer, weapon, victim.
/// `setUserData` takes a kill record, or null for an empty line.
class KillInfoItem : public BaseObject {
public:
    KillInfoItem();
    void setUserData(const Value& kill) override;

private:
    void clear();
    void layOut();

    Ref<Picture> headShot_, streak_, weapon_;
    Ref<TextField> killer_, dead_;
};

/// A list of kills, one a line, aligned to the right: the lines end at the panel's x. `setUserData` takes the kill
/// records.
class KillInfoPanel : public BaseObject {
public:
    static constexpr int _maxItems = 5;
    KillInfoPanel() : BaseObject(nullptr, false) {}
    void setUserData(const Value& kills) override;

private:
    std::vector<Ref<KillInfoItem>> _items; // made when they are needed, and kept
};

} // namespace qm
