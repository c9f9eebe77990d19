#pragma once
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class CharacterVO;
class CommodityVO;
class EquipmentVO;
class EvilVO;
class PropsVO;
class WeaponVO;

/// The catalogue of all goods, by id. Both workers have one.
class PropConfig {
public:
    // Results of `getTypeById`.
    static constexpr int32_t TYPE_WEAPON = 0, TYPE_PROP = 1, TYPE_EQUIPMENT = 2, TYPE_MATERIAL = 3;

    static PropConfig& instance();
    /// Reads the goods file. The tables of offers come first: each entry takes its offers from them.
    static void fill(const Xml& file);
    static void fillHotProps(const Xml& file);

    // --- Finding goods; none, or -1, for an unknown id -----------------------------------------------------------
    Ref<CommodityVO> getCommodity(int32_t id) const;
    int32_t getTypeById(int32_t id) const;
    Ref<WeaponVO> getWeapon(int32_t id) const;
    std::vector<Ref<WeaponVO>> getKingWeapons() const;

    // --- Anything that can be won: goods, currencies, experience ...; "" for an unknown id -----------------------
    std::string getAwardName(int32_t id) const;
    std::string getAwardPic(int32_t id) const, getAwardPic_backup(int32_t id) const;

    // --- Goods that the store features in turn -------------------------------------------------------------------
    struct HotProp {
        std::string type, id;
    };
    std::vector<HotProp> hotProps;
    Ref<CommodityVO> nextHotProps(), prevHotProps();

    // --- The goods by kind; weapons, characters and props in the order of their priority -------------------------
    HashMap<Ref<WeaponVO>> weapons;
    HashMap<Ref<CharacterVO>> characters;
    HashMap<Ref<EvilVO>> evils;
    HashMap<Ref<EquipmentVO>> equipments; // adornments too
    HashMap<Ref<PropsVO>> props, materials;
    std::vector<Ref<WeaponVO>> weaponList; // the weapons once more

    double FIX_COINS = 1; // game coins that a point of durability costs to repair

private:
    struct Found {
        Ref<CommodityVO> goods;
        int32_t type = -1;
    };
    Found find(int32_t id) const;
    Ref<CommodityVO> hotPropAt(int32_t index);
    int32_t hotIndex_ = -1;
};

} // namespace qm
