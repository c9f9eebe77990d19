#pragma once
#include "uikit/component/BaseObject.h"

class Picture;

namespace qm {

/// One kill in one line: marks, killer, weapon, victim. Its data are a kill record; without data it is empty.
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

/// Kills below one another, their right ends at the panel's place. Its data are the list of kill records.
class KillInfoPanel : public BaseObject {
public:
    static constexpr int _maxItems = 5;
    KillInfoPanel() : BaseObject(nullptr, false) {}
    void setUserData(const Value& kills) override;

private:
    std::vector<Ref<KillInfoItem>> _items; // made when they are needed, and kept
};

} // namespace qm
