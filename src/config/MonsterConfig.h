#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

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

    struct Statics {
        HashMap<Ref<AnimVO>> animations;     // by name
        HashMap<Ref<MonsterVO>> monsters;    // by type
        HashMap<Ref<MonsterSkillVO>> skills; // by id
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
    static void fillAnimations(const Xml& file);
};

} // namespace qm
