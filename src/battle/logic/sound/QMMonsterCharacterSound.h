#pragma once
#include "battle/logic/sound/QMCharacterSound.h"

namespace qm {

/// What a monster of the survival battles sounds like. `soundType`: the folder of its kind, such as "mummy/".
class QMMonsterCharacterSound : public QMCharacterSound {
public:
    explicit QMMonsterCharacterSound(const std::string& soundType);
    void stopAll() override;
    void dispose() override;

    void playStep(const Vector3& place, const Model& model) override;
    void playAttack(const Vector3& place, const Model& model) override;
    void playDie(const Vector3& place, const Model& model) override;

private:
    Ref<Sound3D> _attack, _die;
};

} // namespace qm
