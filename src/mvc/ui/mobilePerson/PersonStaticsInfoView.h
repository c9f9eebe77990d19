#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The statistics of a player's career.
class PersonStaticsInfoView : public BaseObject {
public:
    explicit PersonStaticsInfoView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& player) override;

    Ref<TextField> jisha, siwang, jsswbi;      // kills, deaths, their ratio
    Ref<TextField> leisha, baotou, daosha;     // kills by bombs, by head shots, by knives
    Ref<TextField> shengli, shibai, shengfubi; // wins, losses, their ratio

    RECORD(PersonStaticsInfoView, (BaseObject),
           (jisha, siwang, jsswbi, leisha, baotou, daosha, shengli, shibai, shengfubi))
};

} // namespace qm
