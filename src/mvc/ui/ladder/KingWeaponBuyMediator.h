#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class KingWeaponBuyView;
class KingWeaponEvent;

/// Sells the king weapons, which only the best players of a ladder season may buy.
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
