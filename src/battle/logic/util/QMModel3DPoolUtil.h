#pragma once
#include "platform/core/PerWorker.h"

#include <cstdint>
#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

class Material;
class Node3D;
class SkinCollider;

namespace qm {

class FigureVO;
class QMBattleAnimation;
class QMBattleBodyAnimation;
class QMBattleMonsterAnimation;

/// A third-person body. The model's children are lower body, upper body, head, then the colliders; its `userData.type`
/// is 3 for infected characters, else 1.
struct TpModelRecord : Object {
    Ref<Node3D> model; // named after its pool
    std::vector<Ref<SkinCollider>> colliders;
    Ref<Material> tpMaterial, wudiMaterial; // `wudiMaterial`: while the character is invincible
    std::vector<Ref<QMBattleBodyAnimation>> upperBodyAnimation, lowerBodyAnimation;
};

/// First-person arms.
struct FpModelRecord : Object {
    Ref<Node3D> model;
    Ref<Material> material;
    std::vector<Ref<QMBattleAnimation>> animations; // one for each skin
};

struct MonsterModelRecord : Object {
    Ref<Node3D> model;
    Ref<QMBattleMonsterAnimation> upperAnimation, lowerAnimation;
};

/// Builds the bodies of characters and monsters from the loaded models, and keeps returned bodies for the next
/// character or monster of the same kind.
class QMModel3DPoolUtil : public Object {
public:
    template <class Record>
    using Pool = std::deque<Ref<Record>>; // first in, first out

    static QMModel3DPoolUtil& instance() { return perWorker<QMModel3DPoolUtil>(); }

    // --- Taking; a body is built when none waits -----------------------------------------------------------------
    Ref<TpModelRecord> popFromTpChasPool(const std::string& roleId, int32_t team); // null if the body can't be built
    Ref<TpModelRecord> popFromTpEvilsPool(const std::string& evilRoleId);
    Ref<FpModelRecord> popFromFpChasPool(const std::string& roleId, int32_t team);
    Ref<FpModelRecord> popFromFpEvilsPool(const std::string& evilRoleId);
    Ref<MonsterModelRecord> popFromMonstersPool(const std::string& modelName, const std::string& animationName);

    // --- Giving back ---------------------------------------------------------------------------------------------
    void pushToTpChasPool(const Ref<TpModelRecord>& record);
    void pushToTpEvilsPool(const Ref<TpModelRecord>& record);
    void pushToFpChasPool(const Ref<FpModelRecord>& record);
    void pushToFpEvilsPool(const Ref<FpModelRecord>& record);
    void pushToMonstersPool(const Ref<MonsterModelRecord>& record);

    // --- Building ahead ------------------------------------------------------------------------------------------
    Pool<TpModelRecord>& addTpChasToPool(const std::string& roleId, int32_t team, int32_t count);
    Pool<TpModelRecord>& addTpEvilsToPool(const std::string& evilRoleId, int32_t count);
    Pool<MonsterModelRecord>& addMonstersToPool(const std::string& modelName, const std::string& animationName,
                                                int32_t count);
    Ref<FpModelRecord> FpChas(const std::string& roleId, int32_t team);
    Ref<FpModelRecord> FpEvil(const std::string& evilRoleId);

    void dispose(); // at the end of a battle

private:
    template <class Record>
    using Pools = std::unordered_map<std::string, Pool<Record>>;

    Pools<TpModelRecord> _tpChasPool, _tpEvilsPool;
    Pools<FpModelRecord> _fpChasPool, _fpEvilsPool;
    Pools<MonsterModelRecord> _monstersPool;
};

} // namespace qm
