#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

#include <string_view>
#include <vector>

class Xml;

namespace qm {

class AnimVO;
class MonsterSkillVO;
class MonsterVO;

/// The monsters of survival battles. The lobby's worker only has their animations.
struct MonsterConfig {
    static constexpr std::string_view ANIMATION_MUMMY = "NPCTpAnim_mummy", MODEL_MUMMY = "mummy_tp";
    static constexpr std::string_view ANIMATION_BEETLE = "NPCTpAnim_beetle", MODEL_BEETLE = "beetle_tp";
    static constexpr std::string_view ANIMATION_SKELETON = "NPCTpAnim_skeleton", MODEL_SKELETON = "skeleton_tp";

    /// What the looks of a kind share: joints, movements and battle character.
    struct Kind {
        std::string_view model, animation;
    };
    /// The kind that a model's name begins with: "mummy_hazmat_tp" is another look of "mummy_tp". Null if there is
    /// none.
    static const Kind* kindOf(std::string_view model);

    struct Statics {
        HashMap<Ref<AnimVO>> animations;     // by name
        HashMap<Ref<MonsterVO>> monsters;    // by type
        HashMap<Ref<MonsterSkillVO>> skills; // by id
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
    /// The monsters that appear on a map: its own ones, otherwise those that belong to no map.
    static std::vector<Ref<MonsterVO>> monstersOn(int32_t map);
    static void fillAnimations(const Xml& file);
};

} // namespace qm
