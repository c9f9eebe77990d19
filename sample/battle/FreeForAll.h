#pragma once
#include "sample/battle/Battle.h"

namespace qm::sample {

/// Everyone for himself. The dead leave health packs.
class FreeForAll : public Battle {
public:
    using Battle::Battle;

    void dropPack(const Ref<Player>& player, const Vector3& place);
    void takePack(const Ref<Player>& player, int32_t packId);

protected:
    bool areFoes(const Fighter& one, const Fighter& other) const override { return &one != &other; }
    void begun(Fighter& fighter) override;
    Vector3 bornPlace(const Fighter& fighter) const override;
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    std::optional<Errand> errandOf(Fighter& fighter) override;
    bool isWon() const override;
    bool hasWon(const Fighter& fighter) const override;

private:
    bool isSeen(const Vector3& place, const Fighter& fighter) const;
    int32_t best() const;
    std::map<int32_t, Vector3> packs_; // positions of the health packs on the ground, by id
};

} // namespace qm::sample
