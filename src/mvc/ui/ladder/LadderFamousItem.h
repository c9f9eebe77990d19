#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// A row of a season's ranking; the first three have a medal and a background of their own.
class LadderFamousItem : public BaseObject {
public:
    explicit LadderFamousItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& place) override; // a `GSnRkIf`: a player's rank, name and score

    Ref<TextField> txtRank, txtName, txtScore;
    Ref<Clip> uiRank;
    Ref<BaseObject> uiBkgd;
    RECORD(LadderFamousItem, (BaseObject), (txtRank, txtName, txtScore, uiRank, uiBkgd))
};

} // namespace qm
