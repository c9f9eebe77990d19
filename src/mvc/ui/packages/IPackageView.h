#pragma once
#include "platform/core/List.h"
#include "platform/data/HashMap.h"

namespace qm {

class PackageVO;
class WeaponVO;

/// The strip of weapon packages. Its implementations are event dispatchers, too.
class IPackageView {
public:
    virtual ~IPackageView() = default;
    virtual void destroy() = 0;
    virtual void initData(const HashMap<Ref<PackageVO>>& packages) = 0; // keys: numbers of packages
    virtual void updateButton(bool enabled) = 0;
    virtual void updateDurable(const List<Ref<WeaponVO>>& weapons) = 0;
};

} // namespace qm
