#pragma once
#include "sample/battle/Battle.h"
#include "sample/battle/WalkedWays.h"

namespace qm {
class MonsterVO;
struct PveScore;
} // namespace qm

namespace qm::sample {

/// All players against waves of monsters, which the server plays: they walk up to whoever is nearest, and bite.
class SurvivalBattle : public Battle {
public:
    SurvivalBattle(World& world, const Ref<Occasion>& occasion);
    ~SurvivalBattle() override;

    void supply(const Ref<Player>& player, int32_t kind, int32_t ability);
    void buyLife(const Ref<Player>& player);

protected:
    void begun(Fighter& fighter) override;
    void reborn(Fighter& fighter) override;
    Vector3 bornPlace(const Fighter& fighter) const override;
    bool areFoes(const Fighter&, const Fighter&) const override { return false; }
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    bool hitMonster(Fighter& shooter, HitOne& hit) override;
    void left(Fighter&) override { checkDefeat(); }
    bool isWon() const override { return false; }
    std::string winner() const override;
    bool hasWon(const Fighter&) const override { return won_; }
    void complete(const Fighter& fighter, PlayerBattleResult& result) const override;
    void step() override {}

private:
    struct Beast {
        int32_t id = 0;
        Ref<MonsterVO> kind;
        int32_t hp = 0;
        Vector3 place;
        double nextBite = 0; // server time
    };

    void startWave();
    void endWave();
    void moveAll();
    void move(Beast& beast, const Vector3& prey);
    bool bite(Beast& beast, const Ref<Fighter>& prey);
    Ref<Fighter> nearest(const Vector3& place) const;
    void tellMoves(const std::vector<int32_t>& biting) const;
    void checkDefeat();
    void tellSupplied(const Fighter& fighter, int32_t kind, int32_t ability);
    List<Ref<PveScore>> scores() const;
    void tellState() const;

    std::vector<Beast> beasts_;
    WalkedWays ways_;
    int32_t wave_ = 0;
    bool won_ = false;
    CallId moves_ = 0;
    std::map<int32_t, std::map<int32_t, int32_t>> levels_; // bought abilities, by battle id
};

} // namespace qm::sample
