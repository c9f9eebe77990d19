#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class KingWeaponBuyView;
class KingWeaponEvent;

/// Sells the season kings' weapons to those who may own them.
class KingWeaponBuyMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "KingWeaponBuyMediator";
    explicit KingWeaponBuyMediator(const Ref<KingWeaponBuyView>& view);
    void onRegister() override;
    void onRemove() override;

private:
    void onBuy(KingWeaponEvent& event);
    Ref<KingWeaponBuyView> _view;
};

} // namespace qm
