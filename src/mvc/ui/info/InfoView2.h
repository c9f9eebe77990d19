#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The desktop view of a player. It isn't drawn yet.
class InfoView2 : public BaseObject {
public:
    void showBuff() {}
    std::string current_title; // the chosen one, a language key
};

} // namespace qm
