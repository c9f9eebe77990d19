/*
 * Gives the shared popup handling its own opening step for the ranking view.
 */
#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class UIMobileRankMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMobileRankMediator";
    UIMobileRankMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
