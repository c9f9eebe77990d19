// What battles reckon with, held against the figures that players see.
#include "tests/battle/weapons/Yard.h"

#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"

namespace qm {
namespace {

/// Round a part of a body in its present pose, seen from its feet.
Bounds drawn(const Node3D& model, const Node3D& body, const std::string& part, const std::string& withoutJoint = {}) {
    // The box starts inside out, so that the first vertex added sets both corners. If no skin
    // bears the part's name it comes back that way, with low above high.
    Bounds all{{1e9, 1e9, 1e9}, {-1e9, -1e9, -1e9}};
    for (const Ref<Node3D>& child : body.children()) {
        const Ref<Skin> skin = child.as<Skin>();
        if (!skin || skin->name != part) continue;
        std::vector<Transform> posed;
        skin->posed(posed);
        const auto& joints = skin->geometry->stream(VertexInput3D::joints)->numbers;
        const auto& weights = skin->geometry->stream(VertexInput3D::weights)->numbers;
        for (uint32_t i = 0; i < skin->geometry->vertexCount(); ++i) {
            // Four joints share a vertex: its place is the sum of what each posed joint makes of
            // it, times that joint's weight. One joint with a weight above zero and the unwanted
            // name is enough to leave the vertex out.
            Vector3 place;
            bool counts = true;
            for (size_t k = i * 4; k < i * 4 + 4; ++k) {
                const auto joint = static_cast<size_t>(joints[k]);
                place += posed[joint].point(skin->geometry->position(i)) * weights[k];
                counts = counts && !(weights[k] > 0 && skin->joints()[joint].name == withoutJoint);
            }
            // Only the position of the feet is taken off, not the model's turn, so the box keeps
            // the axes of the world.
            if (counts) all.add(skin->localToGlobal(place) - model.position());
        }
    }
    return all;
}

/// Everybody whom the tables know, each a player of his own, on a wide floor.
struct Figures : Yard {
    static constexpr double NEAR_ENOUGH = 12;

    // A character has to be in the content before somebody joins with its id, and the ids are
    // given before play begins. The player himself is put at y -900, away from the origin where
    // the others are measured.
    void SetUp() override {
        for (const auto& row : PropConfig::instance().characters.getArray()) {
            battle.content.addCharacter(row->id);
            battle.join(2)->player->rid = row->id;
        }
        battle.playOnServer();
        build({});
        stand({0, -900, 0}, 180);
    }
    // Puts the one with this number at the origin and lets twenty steps pass, so that what is
    // measured is the pose after them.
    QMBattleCharacter& bear(int32_t bid) {
        battle.bear(bid, {0, 0, 0});
        battle.step(20);
        return *SampleBattle::player(bid)->character();
    }
    // The assertion leaves only this helper. A test that calls it goes on measuring even if the
    // squat failed.
    void squat(QMBattleCharacter& one) {
        one.turnAction(true, "squat");
        battle.step(20);
        ASSERT_TRUE(one.isSquatingDown());
    }

    /// The part of somebody that a pellet is said to hit.
    static std::string hitWhere(const std::string& name, const Vector3& from, const Vector3& way) {
        // A volley of one pellet, whose records are therefore in hits.at(0). The first record
        // under this name decides, and an empty text means that the ray missed him.
        std::vector<Vector3> directions{way};
        std::vector<HitRecords> hits;
        QMBattleWeaponShootCalculator::shotgunFireCalculate(
            from, directions, *SampleBattle::battle().world->getCollider(1, 1, 1), {}, hits);
        for (const auto& hit : hits.at(0))
            if (hit->name == name) return hit->hitWhere;
        return {};
    }
    /// Up to which height over the feet.
    static double topOf(const std::string& part, const std::string& name, const Node3D& model) {
        // Feels downwards in steps of 3 with level rays that begin 300 before the model and end
        // 300 behind it. If the part is first met at 150, the answer is 150 and the true edge lies
        // below 153. A part that is never met gives 0, which then fails the comparisons with a
        // drawn body.
        int height = 261;
        while (height > 0 && hitWhere(name, model.position() + Vector3{0, -300, 1.0 * height}, {0, 600, 0}) != part)
            height -= 3;
        return height;
    }
    // Vertices that hang on the neck joint are left out, because they would pull the lower edge of
    // the head down to the collar.
    static Bounds headOf(const Node3D& model, const Node3D& body) {
        return drawn(model, body, "tou",
                     body.name.starts_with("beetle") ? "" : "Bip001 Neck"); // a beetle's is all head
    }
    static void expectHitWhereSeen(const std::string& name, const Node3D& model, const Node3D& body) {
        const Bounds head = headOf(model, body);
        // Upper and lower body are drawn overlapping, so the waist may lie anywhere between the
        // two drawn edges, give or take 12. The top of the head box has only a lower limit: with a
        // crown at 170 it must be above 158.
        const double waist = topOf("xiabanshen", name, model);
        EXPECT_GT(waist, drawn(model, body, "shangbanshen").low.z - NEAR_ENOUGH);
        EXPECT_LT(waist, drawn(model, body, "xiabanshen").high.z + NEAR_ENOUGH);
        EXPECT_NEAR(topOf("shangbanshen", name, model), head.low.z, NEAR_ENOUGH);
        EXPECT_GT(topOf("tou", name, model), head.high.z - NEAR_ENOUGH);
    }
    static void expectHitWhereSeen(const QMBattleCharacter& one) {
        expectHitWhereSeen(one.belongTo()->xid(), *one.model, *one.tpModel);
    }
    // There is no allowance here: the eyes have to be strictly between the lower and upper edge of
    // the drawn head, standing as well as squatting.
    static void expectEyesInHead(const QMBattleCharacter& one) {
        const Bounds head = headOf(*one.model, *one.tpModel);
        EXPECT_GT(one.getEyeHeight(), head.low.z);
        EXPECT_LT(one.getEyeHeight(), head.high.z);
    }
    // The first child that holds the hand's joint decides. The height is that of the joint's
    // origin over the feet, and 0 if no child has it.
    static double handOf(const QMBattleCharacter& one) {
        for (const Ref<Node3D>& part : one.tpModel->children())
            if (const Ref<Node3D> hand = part->find("Bip001 R Hand")) return hand->localToGlobal({}).z - one.model->z;
        return 0;
    }
};

TEST_F(Figures, ofCharactersMatchTheirHitBoxesEyesAndHands) {
    // Counts on the numbers of the players running from ENEMY to the size of the list without a
    // gap.
    for (int32_t bid = ENEMY; bid <= battle.players.size(); ++bid) {
        QMBattleCharacter& one = bear(bid);
        SCOPED_TRACE(one.characterVO->name);
        expectHitWhereSeen(one);
        expectEyesInHead(one);
        // The height from which a grenade starts is held against the hand while he still stands,
        // so this has to come before the squat.
        one.changeWeapon(801);
        battle.step(20);
        EXPECT_NEAR(one.currentWeapon->vo()->grenadeInitialHeight, handOf(one), NEAR_ENOUGH);
        squat(one);
        expectHitWhereSeen(one);
        expectEyesInHead(one);
    }
}

TEST_F(Figures, ofTheInfectedMatchTheirHitBoxes) {
    for (const auto& row : PropConfig::instance().evils.getArray()) {
        SCOPED_TRACE(row->name);
        battle.content.addInfected(row->id);
        QMBattleCharacter& one = bear(ENEMY);
        // One and the same enemy takes each role in turn. The role's content has to be added
        // first, and the steps after the change let the new body take its pose.
        one.changeRole(row->id, CharacterConstants::TYPE_EVIL, 1000, 0);
        battle.step(20);
        expectHitWhereSeen(one);
        squat(one);
        expectHitWhereSeen(one);
    }
}

TEST_F(Figures, ofMonstersMatchTheirHitBoxes) {
    battle.content.addMonsters();
    QMBattle::setBattleType(QMBattle::BATTLE_SURVIVAL);
    QMBattleMonsterController& monsters = *SampleBattle::battle().monsterController;
    for (const Ref<MonsterVO>& row : MonsterConfig::s().monsters.getArray()) {
        SCOPED_TRACE(row->name);
        // The type is part of the number, so that each row has a monster of its own: type 7
        // becomes 57.
        const int32_t bid = 50 + row->type;
        auto state = make<PveMonsterState>();
        auto born = make<MonsterBattleState>();
        born->id = bid, born->type = row->type, born->hp = 80;
        state->mf = {born};
        // This has to come before getMonster(bid), whose result is used at once to set the
        // standing state.
        monsters.handlePveMonsterState(state);
        auto unit = make<MStatusUnit>();
        unit->bid = bid;
        unit->setExecutorStatus(MStatusUnit::STATE1, QMBattleMonsterCharacter::STATE_STAND);
        unit->positions = {{0, 0, 0}};
        monsters.getMonster(bid)->setGameStateClosure(unit);
        battle.step(20);
        const Node3D& model = *monsters.getMonster(bid)->character()->model;
        // A monster's one model serves both for its place and for its drawn parts, and its number
        // as text is the name that hits carry.
        expectHitWhereSeen(toText(bid), model, model);
        const Bounds whole = drawn(model, model, "tou"), body = drawn(model, model, "shangbanshen");
        // The farther of the two reaches along y counts: a body up to 40 and a head back to -55
        // need a radius above 55.
        EXPECT_LT(std::max(body.high.y, -whole.low.y), row->radius) << "beside it no ray meets anybody";
        // A pellet counts where it is over the feet, behind what it was aimed at.
        const Vector3 head = headOf(model, model).centre();
        // Both sides are tried, from far off and from just 10 outside the radius. The ray is 1000
        // long and so passes well beyond the head even from 400 away.
        for (const double distance : {-400.0, -100.0, -row->radius - 10, row->radius + 10, 100.0, 400.0}) {
            const Vector3 eye{0, distance, 157.7};
            EXPECT_EQ(hitWhere(toText(bid), eye, (head - eye).normalised() * 1000), "tou") << "from " << distance;
        }
    }
}

/// From each side: whoever runs against another looks at him, not into him.
TEST_F(Figures, keepTheCameraOutOfOtherHeads) {
    const QMBattleCharacter& other = bear(ENEMY);
    const Bounds head = drawn(*other.model, *other.tpModel, "tou");
    for (const int side : {0, 90, 180, 270}) {
        const double turn = side * std::numbers::pi / 180;
        // Each start lies 200 from the point (0, -25), on the side from which the turned player
        // runs towards it: side 0 begins at y 175, side 180 at y -225.
        stand({-200 * std::sin(turn), 200 * std::cos(turn) - 25, 0}, side);
        hold("forward", 40);
        release("forward", 5);
        const Vector3 eye = place();
        // The largest of four signed gaps, seen from above; it is negative while the eye is over
        // the head's box. With a head from -10 to 10 in x and -15 to 5 in y, an eye at (0, 40) is
        // 35 aside. Height plays no part.
        const double aside =
            std::max({head.low.x - eye.x, eye.x - head.high.x, head.low.y - eye.y, eye.y - head.high.y});
        EXPECT_GT(aside, 25) << side;
    }
}

} // namespace
} // namespace qm
