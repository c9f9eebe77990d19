#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/data/HashMap.h"

namespace qm {

class CommodityVO;
class EquipmentVO;
class FunctionObject;
class PackageVO;
class PropsVO;
class WeaponVO;
struct CInvLRe;
struct ChBTNaRe;
struct ChNaRe;
struct EquipmentInfo;
struct InvL;
struct OpenBoxRe;
struct PropsInfo;
struct RequestInventoryRe;
struct VRevRe;
struct WeaponInfo;

/// The player's goods: what lies in which slot, the weapon packages, what is worn, and the password that locks it all.
/// Loaded once per login; afterwards updated by whatever the server grants or takes.
class WarehouseProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "WarehouseProxy";
    WarehouseProxy() : BaseProxy(NAME) {}

    using Callback = Function<void()>;
    void requestInventory(const Callback& callback); // if no answer comes, a popup offers to try again

    // --- Four areas, each with slots of its own; the keys are slot numbers ---------------------------------------
    int32_t weaponSize = 0, propSize = 0, materiaSize = 0, equipmentSize = 0; // slots
    HashMap<Ref<WeaponVO>> weapons;
    HashMap<Ref<PropsVO>> props, materials;
    HashMap<Ref<CommodityVO>> equipments; // characters, infected characters, what they wear
    Ref<CommodityVO> getCommodityBySlot(int32_t type, int32_t slot) const; // null for equipment
    int32_t getCurrWeaponSize() const { return weapons.size(); }
    int32_t getCurrPropsSize() const { return props.size(); }
    bool hasNewItem() const;
    void removeNewTag();

    // --- Adding what the server puts into a slot; null for goods that the catalogue lacks ------------------------
    Ref<WeaponVO> grantWeapon(const Ref<WeaponInfo>& info, int32_t slot, bool isNew);
    Ref<CommodityVO> grantEquipment(const Ref<EquipmentInfo>& info, int32_t slot, bool isNew);
    /// Adds goods that are counted in stacks. Returns the catalogue's entry, not the player's stack.
    Ref<CommodityVO> grantCounted(const Ref<PropsInfo>& info, int32_t slot, bool isNew);
    void pushCommodity(const Ref<CommodityVO>& item);
    /// Fills up the player's stacks of an item. Returns what is left of `totalNum`, for a new stack.
    int32_t setPropsMaxNum(int32_t totalNum, int32_t id, int32_t type);

    // --- Packages "1" to "5" -------------------------------------------------------------------------------------
    HashMap<Ref<PackageVO>> packages;
    using Displaced = Function<void(const Ref<WeaponVO>&)>;
    void setWeaponToPackage(const Ref<WeaponVO>& weapon, int32_t package, const Displaced& callback);
    void releaseWeapon(const Ref<WeaponVO>& weapon, const Callback& callback);
    std::string getCurWeaponId() const;                               // weapon that previews show in the player's hand
    std::vector<std::vector<Ref<WeaponVO>>> getBrokenWeapons() const; // by package
    bool hasBrokenWeapon() const;
    void checkTimeoutBag(); // empties packages whose time is over

    // --- Worn things ---------------------------------------------------------------------------------------------
    using TakenOff = Function<void(const Ref<CommodityVO>&)>;
    void setEquip(const Ref<CommodityVO>& item, const TakenOff& callback);
    void uneuqip(const Ref<EquipmentVO>& item, const Callback& callback);
    void setCurAdornments();
    int32_t getEquipedPaint() const;
    bool isBombPackageValid() const;
    void checkBombPackage(); // leaves one throwable in each package if the player wears no bag for them

    // --- Using, repairing and destroying -------------------------------------------------------------------------
    // The callback is called only on success
    void useDaoju(const Ref<PropsVO>& item, const Callback& callback); // opens boxes too
    void openBox(const Ref<PropsVO>& box, const Callback& callback);
    void fixWeapon(const Ref<WeaponVO>& weapon, const Callback& callback);
    void fixAll(const Callback& callback);
    void destroyProp(const Ref<CommodityVO>& item, const Callback& callback);
    void destroyAll(const Callback& callback);                      // all that has expired
    void kcWarehouseOrPack(const Callback& callback, int32_t type); // `type`: 0 buys slots, 3 to 5 open that package

    // --- The callback gets every reply, refusals too -------------------------------------------------------------
    void changeName(const std::string& name, int32_t slot, const Function<void(ChNaRe&)>& callback);
    void changeTeamName(const std::string& name, int32_t slot, const Function<void(ChBTNaRe&)>& callback);
    void getAmberAward(int32_t type, const Function<void(VRevRe&)>& callback);

    // --- The lock: a password that guards spending, entered once per login ---------------------------------------
    Ref<InvL> warehouseLock;         // null until the server has sent it
    Ref<CInvLRe> warehouseLockCount; // the last refusal of a password, with the failed attempts
    bool unlocked = false;
    void requestWorehousePasswors();
    /// Runs `operation`: at once if the player has entered the password since the login, or has removed it; otherwise
    /// after he has entered it. Drops the operation while the lock's state is unknown. Also drops it if no password has
    /// ever been set, and asks the player to choose one.
    void checkWarehouseLock(const FunctionObject& operation);
    /// Fields of `body`: the password `psd`, two questions `q1` and `q2`, and their answers `a1` and `a2`.
    void setWorehousePassword(const Value& body, const Callback& callback);
    void unlockWarehouse(const std::string& password);
    void changepassword(const std::string& oldPassword, const std::string& password);
    void deletepassword(const std::string& password, const std::string& answer1, const std::string& answer2);

private:
    void load(const RequestInventoryRe& reply);
    void loadPackages(const RequestInventoryRe& reply);
    void askAgain(const Callback& callback);
    int32_t inventoryRequest_ = 0; // number of the request whose answer counts

    void putIntoPackage(const Ref<WeaponVO>& weapon, int32_t number, const Displaced& callback);
    Ref<WeaponVO> displaced(PackageVO& package, const WeaponVO& weapon) const;
    void takeOut(const Ref<WeaponVO>& weapon);
    void worn(const Ref<CommodityVO>& item, int32_t takenOff, const TakenOff& callback);
    Ref<CommodityVO> wornOf(int32_t type) const;

    void takeOne(const Ref<PropsVO>& item);
    void takeKeys(const PropsVO& box);
    void unpack(const PropsVO& box, const OpenBoxRe& reply);
    void used(const Ref<PropsVO>& item);
    void startBuff(const PropsVO& item);
    void addSlots();
    void openPackage(int32_t number, double minutes);
    double repair(const Ref<WeaponVO>& weapon); // returns the cost
    void destroy(const Ref<CommodityVO>& item);

    void askLock(int32_t operation, const std::string& password, const std::string& answers,
                 const Function<void(CInvLRe&)>& onReply);
    void refuseLock(CInvLRe& reply, std::string_view key);
};

} // namespace qm
