/*
 * Gives the bundle addresses and versions of box weapons. The material goes by the row's own name
 * and the model by modelName(), both for the folder and for the version, so each has to be looked
 * up under the same name that builds its address.
 */
#include "mvc/vo/commodity/BoxWeaponVO.h"

#include "mvc/vo/AssetFolder.h"

namespace qm {

RECORD_TABLE(IWeaponVO)
RECORD_TABLE(BoxWeaponVO)

namespace {
AssetFolder folder(const std::string& name) {
    return AssetFolder::of<BoxWeaponVersionConfig>("assets/boxweapon/" + name, name);
}
} // namespace

std::string BoxWeaponVO::modelVersion() const { return BoxWeaponVersionConfig::version(modelName()); }
std::string BoxWeaponVO::materialVersion() const { return BoxWeaponVersionConfig::version(name); }
std::string BoxWeaponVO::modelUrl() const { return folder(modelName()).url(modelName() + ".reel"); }
std::string BoxWeaponVO::backupModelUrl() const { return folder(modelName()).backup(modelName() + ".reel"); }
std::string BoxWeaponVO::materialUrl() const { return folder(name).url("material.reel"); }
std::string BoxWeaponVO::backupMaterialUrl() const { return folder(name).backup("material.reel"); }

} // namespace qm
