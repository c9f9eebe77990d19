#pragma once
#include "sample/battle/Battle.h"

namespace qm {
class MonsterVO;
struct AttributeSync;
struct PveBox;
struct PveScore;
} // namespace qm

namespace qm::sample {

/// All players against waves of monsters. The server moves the monsters: they walk to the nearest player and bite.
class SurvivalBattle : public Battle {
public:
    SurvivalBattle(World& world, const Ref<Occasion>& occasion);
    ~SurvivalBattle() override;

    void takeDrop(const Ref<Player>& player, int32_t id);
    void supply(const Ref<Player>& player, int32_t kind, int32_t ability);
    void buyLife(const Ref<Player>& player);

protected:
    int32_t sideOf(const Player&) const override { return 1; } // everybody is on one side
    void begun(Fighter& fighter) override;
    void reborn(Fighter& fighter) override;
    Protection protectionOf(const Fighter&) const override { return {}; } // armour doesn't help against monsters
    bool areFoes(const Fighter&, const Fighter&) const override { return false; }
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    bool hitMonster(Fighter& shooter, HitOne& hit) override;
    std::vector<Target> targetsOf(const Fighter& fighter) const override;
    Area area() const override { return {1550, 750, 200}; }
    Vector3 bornPlace(const Fighter& fighter) const override;
    double distanceOf(const Fighter&) const override { return 400; } // how far bots stay from monsters, which bite
    void left(Fighter&) override { checkDefeat(); }
    bool isWon() const override { return false; }
    std::string winner() const override;
    bool hasWon(const Fighter&) const override { return won_; }
    void complete(const Fighter& fighter, PlayerBattleResult& result) const override;
    void step() override {}

private:
    static constexpr int32_t EFFECT_MS = 20'000; // how long the effect of a box lasts
    struct Beast {
        int32_t id = 0;
        Ref<MonsterVO> kind;
        int32_t hp = 0;
        Vector3 place, last; // position now and before the last move
        int32_t does = 0;    // `STAND`, `WALK` or `BITE`
        double side = 1;     // 1: passes other monsters on the left; -1: on the right
        int32_t held = 0;    // moves in a row in which it was blocked
        double nextBite = 0; // server time from which it can bite again
    };

    void startWave();
    Vector3 lair() const;
    void endWave();
    void moveAll();
    bool move(Beast& beast, const Vector3& prey) const;
    bool isCrowded(const Vector3& place, const Beast& beast, const Vector3& goal, bool isStraight) const;
    bool bite(Beast& beast, const Ref<Fighter>& prey);
    Ref<Fighter> nearest(const Vector3& place) const;
    void tellMoves() const;
    void checkDefeat();
    void dropFrom(const Beast& beast);
    void showDrops(const Fighter& fighter) const;
    void openDrop(Fighter& fighter, int32_t type);
    void heal(Fighter& fighter, AttributeSync& news);
    void tellSupplied(Fighter& fighter, int32_t kind, int32_t ability);
    void tellAttributes(const Fighter& fighter, AttributeSync& news);
    double speed() const; // world units that a monster walks in a second
    bool isRunning(double effect) const { return world_.time() - effect < EFFECT_MS; }
    List<Ref<PveScore>> scores() const;
    void tellState() const;

    std::vector<Beast> beasts_;
    std::vector<Ref<PveBox>> drops_;      // boxes that monsters left
    int32_t dead_ = 0;                    // monsters killed so far
    double doubledAt_ = 0, slowedAt_ = 0; // server times at which boxes last doubled gold and slowed monsters
    int32_t wave_ = 0;
    bool won_ = false;
    CallId moves_ = 0;
    struct Bought {
        std::map<int32_t, int32_t> levels; // levels of his abilities, by ability
        double healed = -INFINITY;         // server time of the last healing
        bool life = false;
    };
    std::map<int32_t, Bought> bought_; // what each player has bought, by his id in this battle
};

} // namespace qm::sample
