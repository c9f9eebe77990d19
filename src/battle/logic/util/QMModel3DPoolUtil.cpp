/*
 * Builds the models of characters, infected characters and monsters from loaded assets and
 * recycles them through one queue per key. A `popFrom` method takes the record that has waited
 * longest and builds one if none is there; a `pushTo` method files a record under its model's node
 * name, so that name must equal the key that the matching pop computes. Third-person bodies go
 * through `BodyBuilder`, monsters through `buildMonster` and first-person arms through
 * `buildArms`. All of them clone the skins of an asset, which serves as the template, and give the
 * clones animation players.
 */
#include "battle/logic/util/QMModel3DPoolUtil.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/animation/character/QMBattleChaFPAnimation.h"
#include "battle/logic/model/animation/character/QMBattleChaTPLowerBodyAnimation.h"
#include "battle/logic/model/animation/character/QMBattleChaTPUpperBodyAnimation.h"
#include "battle/logic/model/animation/evil/QMBattleEvilFPAnimation.h"
#include "battle/logic/model/animation/evil/QMBattleEvilTPLowerAnimation.h"
#include "battle/logic/model/animation/evil/QMBattleEvilTPUpperAnimation.h"
#include "battle/logic/model/animation/monster/QMBattleBeetleAnimation.h"
#include "battle/logic/model/animation/monster/QMBattleMummyAnimation.h"
#include "battle/logic/model/animation/monster/QMBattleSkeletonAnimation.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "config/MonsterConfig.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "platform/scene/collider/SkinCollider.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

namespace qm {

// Body parts are found by comparing skin names with these exactly. A skin named otherwise still
// joins the model, but is neither put in order nor chained to another part.
static constexpr const char *LOWER = "xiabanshen", *UPPER = "shangbanshen", *HEAD = "tou";

// --- What all bodies are made of ---------------------------------------------------------------------------------

static std::vector<Ref<Skin>> skinsOf(const QMAsset& asset) {
    std::vector<Ref<Skin>> skins;
    for (const Ref<Mesh>& mesh : asset.modelList.at(0)->modelList)
        if (Ref<Skin> skin = mesh.as<Skin>()) skins.push_back(skin);
    return skins;
}

static Ref<TextureRef> textureOf(const QMAsset& asset) { return asset.materials.at(0)->textureResource; }

/// Copies a skin. All copies share the `material` of the first call.
static Ref<Skin> copyOf(const Ref<Skin>& skin, const Ref<Material>& material) {
    // The material goes on the template skin, not on the clone, so that later clones start out
    // with it. Once surface 0 has a material, the `material` argument is ignored.
    if (!skin->surfaces.empty() && !skin->surface(0).material) skin->setMaterial(material);
    return skin->clone<Skin>();
}

static Ref<Skin> childOf(const Node3D& body, std::string_view name) {
    for (const Ref<Node3D>& child : body.children())
        if (child->name == name) return child.as<Skin>();
    return {};
}

/// Puts lower body, upper body and head first among the children.
static void orderParts(const Ref<Node3D>& body) {
    int place = 0;
    for (const char* part : {LOWER, UPPER, HEAD})
        if (const Ref<Skin> skin = childOf(*body, part)) body->swapChildren(body->childAt(place++), skin);
}

/// Makes one part follow another by a joint that both have.
static void chain(const Node3D& body, const char* part, const char* leader, const char* joint) {
    const Ref<Skin> follower = childOf(body, part), led = childOf(body, leader);
    // A missing part or a follower that is already attached is left as it is, so bodies without a
    // head pass through unharmed.
    if (follower && led && !follower->attached()) follower->attach(joint, led, joint);
}

/// Lets shots hit the skins of a body that has no colliders.
static void registerForHits(const Ref<Node3D>& body) {
    const auto is = [&](int place, const char* part) { return body->childAt(place)->name == part; };
    // Needs `orderParts` first, since the parts are checked by index. The count is tested before
    // the indices, so `childAt(2)` is never asked of a smaller body. A fourth child, such as the
    // "Colliders" node, keeps the body from being registered.
    if (body->numChildren() == 3 && is(0, LOWER) && is(1, UPPER) && is(2, HEAD))
        QMBattle::getInstance()->world->getCollider(1, 1, 1)->registerBody(body);
}

// --- Third-person bodies -----------------------------------------------------------------------------------------

namespace {

// What one batch of bodies has in common. `row` is a plain reference, so whoever makes a plan must
// hold the row until the last body is built. `key` becomes the model's node name and thereby the
// queue that it returns to.
struct BodyPlan {
    std::string key;
    const FigureVO& row;
    Ref<QMAsset> upper, lower;
    bool evil;
};

/// The models for hit tests on upper and lower body, shared by all characters of the same sex.
struct Dolls {
    explicit Dolls(const FigureVO& row) {
        // The letters "nv" anywhere in the row's name select "dollnv", which leads to the assets
        // "dollnv_tp_up" and "dollnv_tp_low".
        const std::string kind = row.name.find("nv") == std::string::npos ? "dollnan" : "dollnv";
        const QMAssetsManager::Assets& assets = QMAssetsManager::instance().characterDollAssets;
        upper = assets.getValue(kind + "_tp_up");
        lower = assets.getValue(kind + "_tp_low");
        if (!upper || !lower) debugLine("doll is null!");
    }
    Ref<QMAsset> upper, lower;
};

// Builds a single body per instance: `record_` and `colliders_` are created once and filled step
// by step, so a second `build` would add to the same record. It keeps only references to the plan
// and the dolls, which must outlive it.
class BodyBuilder {
public:
    BodyBuilder(const BodyPlan& plan, const Dolls& dolls) : plan_(plan), dolls_(dolls) {}

    Ref<TpModelRecord> build() {
        record_->model = make<Node3D>(plan_.key);
        makeMaterials();
        stage(2);
        addUpper();
        stage(3);
        addLower();
        stage(4);
        // Both halves must be in the model by now, because `jointOf` searches their skins for the
        // joints that the colliders follow.
        addColliders();
        stage(5);
        orderParts(record_->model);
        stage(6);
        chain(*record_->model, UPPER, LOWER, "Bip001");
        stage(7);
        chain(*record_->model, HEAD, UPPER, "Bip001 Spine3");
        stage(8);
        // Comes after `orderParts`, whose order it checks, and after `addColliders`, because a
        // body that got colliders must not be registered as well.
        if (plan_.evil) registerForHits(record_->model);
        // Type 3 marks infected characters and 1 the others; `buildArms` is given the same
        // numbers, with "fp" in place of "tp".
        record_->model->userData = Value::record({{"type", plan_.evil ? 3 : 1}, {"modelType", "tp"}});
        return record_;
    }

private:
    /// Names the stage of the work for error reports; only for infected characters.
    void stage(int number) const {
        // `addTpEvilsToPool` writes 0 and 1 itself, so the builder counts on from 2, and starts at
        // 2 again for each further body of the batch.
        if (plan_.evil)
            QMBattle::s().EnterFrameStackInfo = "QMModel3DPoolUtil.addTpEvilsToPool" + toText(int32_t{number});
    }

    void makeMaterials() {
        // The upper asset supplies the texture for the lower body too. `wudiMaterial` has the same
        // texture with 0.3 added to its first component; it is only stored in the record, and no
        // skin receives it here.
        const Ref<TextureRef> texture = textureOf(*plan_.upper);
        record_->tpMaterial = Material::vertexLit(texture, Material::BODY);
        record_->wudiMaterial = Material::textured(texture);
        record_->wudiMaterial->add = {0.3, 0, 0, 0};
    }

    std::vector<Ref<Skin>> partsOf(const QMAsset& asset) const {
        std::vector<Ref<Skin>> skins = skinsOf(asset);
        // Left in, these skins would become parts of the model, and in `addLower` each would get
        // an animation player of its own. Infected characters keep them.
        if (!plan_.evil)
            std::erase_if(skins,
                          [](const Ref<Skin>& skin) { return skin->name.find("collider_") != std::string::npos; });
        return skins;
    }

    void addUpper() {
        // One player serves the whole upper half: it is initialised with the skin named `UPPER`,
        // and the other skins are attached to it. It enters the record only if that skin exists.
        Ref<QMBattleBodyAnimation> player;
        if (plan_.evil) player = make<QMBattleEvilTPUpperAnimation>();
        else player = make<QMBattleChaTPUpperBodyAnimation>();
        for (const Ref<Skin>& skin : partsOf(*plan_.upper)) {
            const Ref<Skin> part = copyOf(skin, record_->tpMaterial);
            if (part->name == UPPER) {
                player->init(plan_.row.tpUpAnim, part);
                record_->upperBodyAnimation.push_back(player);
            } else {
                // Skins arrive in the asset's order, so this can run before `init`.
                player->setSkinAttached2(part);
            }
            record_->model->addChild(part);
        }
    }

    void addLower() {
        for (const Ref<Skin>& skin : partsOf(*plan_.lower)) {
            const Ref<Skin> part = copyOf(skin, record_->tpMaterial);
            // Unlike the upper half, each lower skin gets its own player, so `lowerBodyAnimation`
            // can hold several, all with the same animation.
            Ref<QMBattleBodyAnimation> player;
            if (plan_.evil) player = make<QMBattleEvilTPLowerAnimation>();
            else player = make<QMBattleChaTPLowerBodyAnimation>();
            player->init(plan_.row.tpLowAnim, part);
            record_->lowerBodyAnimation.push_back(player);
            record_->model->addChild(part);
        }
    }

    void addColliders() {
        for (const Ref<QMAsset>& doll : {dolls_.upper, dolls_.lower})
            for (const Ref<Skin>& piece : skinsOf(*doll)) {
                // A doll piece belongs to the body joint that has the same name as the piece's
                // first joint. If neither half of the body has such a joint, the piece gets no
                // collider; this is logged only for the upper doll of infected characters.
                const Ref<Node3D> joint = jointOf(piece->firstJoint());
                if (!joint && plan_.evil && doll == dolls_.upper)
                    debugLine(plan_.key + " invalid doll name: " + piece->firstJoint());
                if (joint) addCollider(piece, joint);
            }
    }

    Ref<Node3D> jointOf(const std::string& name) const {
        // The upper body is searched first, so a joint that both halves have, such as the "Bip001"
        // they are chained by, resolves to the upper one.
        for (const char* part : {UPPER, LOWER})
            if (const Ref<Skin> skin = childOf(*record_->model, part))
                if (const Ref<Node3D> joint = skin->find(name)) return joint;
        return {};
    }

    void addCollider(const Ref<Skin>& piece, const Ref<Node3D>& joint) {
        auto collider = make<SkinCollider>(piece);
        collider->bind(joint);
        record_->colliders.push_back(collider);
        // The node is made with the first collider, not in advance: an empty one would be a fourth
        // child, and `registerForHits` would then pass over a body that has no colliders.
        if (!colliders_) record_->model->addChild(colliders_ = make<Node3D>("Colliders"));
        colliders_->addChild(collider);
    }

    const BodyPlan& plan_;
    const Dolls& dolls_;
    Ref<TpModelRecord> record_ = make<TpModelRecord>();
    Ref<Node3D> colliders_;
};

} // namespace

template <class Row>
static Ref<Row> rowOf(const HashMap<Ref<Row>>& table, const std::string& id) {
    const Ref<Row> row = table.getValue(id);
    // Throws instead of returning null, because the callers dereference the row at once.
    if (!row) throw Error("no role " + id);
    return row;
}

QMModel3DPoolUtil::Pool<TpModelRecord>& QMModel3DPoolUtil::addTpChasToPool(const std::string& roleId, int32_t team,
                                                                           int32_t count) {
    // Role id and team joined, for instance "a" and 1 to "a1". `popFromTpChasPool` forms the same
    // key, and the builder gives it to the model as its name, which `pushToTpChasPool` reads.
    const std::string key = roleId + toText(team);
    Pool<TpModelRecord>& pool = _tpChasPool[key];
    // An exception is logged and goes no further. Bodies finished before it stay in the pool, and
    // the one in progress never enters it. The pool may thus come back empty, in which case
    // `popFromTpChasPool` returns a null record.
    try {
        const Ref<CharacterVO> row = rowOf(PropConfig::instance().characters, roleId);
        const QMAssetsManager::Assets& assets = QMAssetsManager::instance().characterAssets;
        const BodyPlan plan{key, *row, assets.getValue(row->name + row->getTpUpModelName(team)),
                            assets.getValue(row->name + row->getTpLowModelName(team)), false};
        if (!plan.upper || !plan.lower) debugLine("obj null!");
        const Dolls dolls(*row);
        for (int32_t i = 0; i < count; ++i) pool.push_back(BodyBuilder(plan, dolls).build());
    } catch (const std::exception& error) { debugLine(error.what()); }
    return pool;
}

QMModel3DPoolUtil::Pool<TpModelRecord>& QMModel3DPoolUtil::addTpEvilsToPool(const std::string& evilRoleId,
                                                                            int32_t count) {
    QMBattle::s().EnterFrameStackInfo = "QMModel3DPoolUtil.addTpEvilsToPool0";
    // Nothing is caught in this method, unlike in `addTpChasToPool`: an unknown role ends the call
    // with an exception, and callers have to expect that.
    const Ref<EvilVO> row = rowOf(PropConfig::instance().evils, evilRoleId);
    const QMAssetsManager::Assets& assets = QMAssetsManager::instance().evilAssets;
    const BodyPlan plan{evilRoleId, *row, assets.getValue(row->name + row->getTpUpModelName()),
                        assets.getValue(row->name + row->getTpLowModelName()), true};
    QMBattle::s().EnterFrameStackInfo = "QMModel3DPoolUtil.addTpEvilsToPool1";
    const Dolls dolls(*row);
    // The role id alone is the key, since infected characters have no team here.
    Pool<TpModelRecord>& pool = _tpEvilsPool[evilRoleId];
    for (int32_t i = 0; i < count; ++i) pool.push_back(BodyBuilder(plan, dolls).build());
    return pool;
}

// --- Monsters ----------------------------------------------------------------------------------------------------

static Ref<QMBattleMonsterAnimation> newMonsterPlayer(const std::string& animationName) {
    if (animationName == MonsterConfig::ANIMATION_BEETLE) return make<QMBattleBeetleAnimation>();
    if (animationName == MonsterConfig::ANIMATION_MUMMY) return make<QMBattleMummyAnimation>();
    if (animationName == MonsterConfig::ANIMATION_SKELETON) return make<QMBattleSkeletonAnimation>();
    throw Error("no monster moves by " + animationName);
}

static Ref<MonsterModelRecord> buildMonster(const std::string& modelName, const std::string& animationName) {
    const Ref<QMAsset> asset = QMAssetsManager::instance().monsterAssets.getValue(modelName);
    auto record = make<MonsterModelRecord>();
    record->model = make<Node3D>(modelName);
    record->upperAnimation = newMonsterPlayer(animationName);
    // Upper and lower body are animated separately, so each needs a player of its own, though both
    // get the same animation name.
    record->lowerAnimation = newMonsterPlayer(animationName);
    const Ref<Material> material = Material::textured(textureOf(*asset));
    for (const Ref<Skin>& skin : skinsOf(*asset)) {
        const Ref<Skin> part = skin->clone<Skin>();
        // Unlike `copyOf`, this sets the material on the clone, so the skins of one monster share
        // a material made for this record alone.
        part->setMaterial(material);
        if (part->name == UPPER) record->upperAnimation->init(animationName, part);
        else if (part->name == LOWER) record->lowerAnimation->init(animationName, part);
        else record->upperAnimation->setSkinAttached2(part);
        record->model->addChild(part);
    }
    orderParts(record->model);
    chain(*record->model, UPPER, LOWER, "Bip001");
    chain(*record->model, HEAD, UPPER, "Bip001 Neck");
    // Monsters get no colliders, so this is how shots reach them. It takes effect only if the
    // asset yields exactly the three named parts; one more skin and the monster is not registered.
    registerForHits(record->model);
    return record;
}

QMModel3DPoolUtil::Pool<MonsterModelRecord>&
QMModel3DPoolUtil::addMonstersToPool(const std::string& modelName, const std::string& animationName, int32_t count) {
    // The key leaves out `animationName`. A waiting monster keeps the animation it was built with,
    // so a model name must always be used with the same animation name.
    Pool<MonsterModelRecord>& pool = _monstersPool[modelName];
    for (int32_t i = 0; i < count; ++i) pool.push_back(buildMonster(modelName, animationName));
    return pool;
}

// --- First-person arms -------------------------------------------------------------------------------------------

template <class Player>
static void addArm(FpModelRecord& record, const QMAsset& asset, const std::string& animation) {
    for (const Ref<Skin>& skin : skinsOf(asset)) {
        const Ref<Skin> arm = copyOf(skin, record.material);
        record.model->addChild(arm);
        auto player = make<Player>();
        player->init(animation, arm);
        record.animations.push_back(player);
    }
}

template <class Player>
static Ref<FpModelRecord> buildArms(const std::string& key, int32_t type, const FigureVO& row,
                                    const Ref<QMAsset>& first, const Ref<QMAsset>& second) {
    auto record = make<FpModelRecord>();
    record->model = make<Node3D>(key);
    record->model->userData = Value::record({{"type", type}, {"modelType", "fp"}});
    // If either asset is missing, the result is a record with an empty but named model, without
    // material or players, rather than null. It can still be pushed and popped like any other.
    if (!first || !second) return record;
    // The first asset's texture covers both arms. The players are appended in the same order,
    // those of the first asset before those of the second.
    record->material = Material::vertexLit(textureOf(*first), Material::ARMS);
    addArm<Player>(*record, *first, row.fpAnim1);
    addArm<Player>(*record, *second, row.fpAnim2);
    return record;
}

// Builds arms without touching the pool; they enter it only when `pushToFpChasPool` returns them.
// The node name must match the key in `popFromFpChasPool`.
Ref<FpModelRecord> QMModel3DPoolUtil::FpChas(const std::string& roleId, int32_t team) {
    const Ref<CharacterVO> row = rowOf(PropConfig::instance().characters, roleId);
    const QMAssetsManager::Assets& assets = QMAssetsManager::instance().characterAssets;
    return buildArms<QMBattleChaFPAnimation>(roleId + toText(team), 1, *row,
                                             assets.getValue(row->name + row->getFp1ModelName(team)),
                                             assets.getValue(row->name + row->getFp2ModelName(team)));
}

Ref<FpModelRecord> QMModel3DPoolUtil::FpEvil(const std::string& evilRoleId) {
    QMBattle::s().EnterFrameStackInfo = "QMModel3DPoolUtil.FpEvil0";
    const Ref<EvilVO> row = rowOf(PropConfig::instance().evils, evilRoleId);
    const QMAssetsManager::Assets& assets = QMAssetsManager::instance().evilAssets;
    return buildArms<QMBattleEvilFPAnimation>(evilRoleId, 3, *row, assets.getValue(row->name + row->getFp1ModelName()),
                                              assets.getValue(row->name + row->getFp2ModelName()));
}

// --- Taking and giving back --------------------------------------------------------------------------------------

template <class Record>
static Ref<Record> takeFirst(std::deque<Ref<Record>>& pool) {
    if (pool.empty()) return {};
    // The reference has to be copied before `pop_front` destroys the queue's element.
    Ref<Record> record = pool.front();
    pool.pop_front();
    return record;
}

Ref<TpModelRecord> QMModel3DPoolUtil::popFromTpChasPool(const std::string& roleId, int32_t team) {
    Pool<TpModelRecord>& pool = _tpChasPool[roleId + toText(team)];
    // `addTpChasToPool` returns the queue itself by reference, so the new body is taken out of it
    // at once. If it returned a copy, the body would stay queued and be handed out a second time.
    // The infected and monster versions rely on the same thing.
    return takeFirst(pool.empty() ? addTpChasToPool(roleId, team, 1) : pool);
}

Ref<TpModelRecord> QMModel3DPoolUtil::popFromTpEvilsPool(const std::string& evilRoleId) {
    Pool<TpModelRecord>& pool = _tpEvilsPool[evilRoleId];
    return takeFirst(pool.empty() ? addTpEvilsToPool(evilRoleId, 1) : pool);
}

Ref<MonsterModelRecord> QMModel3DPoolUtil::popFromMonstersPool(const std::string& modelName,
                                                               const std::string& animationName) {
    Pool<MonsterModelRecord>& pool = _monstersPool[modelName];
    return takeFirst(pool.empty() ? addMonstersToPool(modelName, animationName, 1) : pool);
}

Ref<FpModelRecord> QMModel3DPoolUtil::popFromFpChasPool(const std::string& roleId, int32_t team) {
    const Ref<FpModelRecord> waiting = takeFirst(_fpChasPool[roleId + toText(team)]);
    // A null from `takeFirst` means that nothing was waiting. Here the new arms go straight to the
    // caller instead of passing through the queue.
    return waiting ? waiting : FpChas(roleId, team);
}

Ref<FpModelRecord> QMModel3DPoolUtil::popFromFpEvilsPool(const std::string& evilRoleId) {
    const Ref<FpModelRecord> waiting = takeFirst(_fpEvilsPool[evilRoleId]);
    return waiting ? waiting : FpEvil(evilRoleId);
}

// `record` must not be null here or in `pushToTpEvilsPool`; the other three ignore null. The
// model's name must be unchanged since it was built. Nothing is reset on the way in or out, so the
// next user gets the body in the state it was left in.
void QMModel3DPoolUtil::pushToTpChasPool(const Ref<TpModelRecord>& record) {
    _tpChasPool[record->model->name].push_back(record);
}
void QMModel3DPoolUtil::pushToTpEvilsPool(const Ref<TpModelRecord>& record) {
    _tpEvilsPool[record->model->name].push_back(record);
}
void QMModel3DPoolUtil::pushToFpChasPool(const Ref<FpModelRecord>& record) {
    if (record) _fpChasPool[record->model->name].push_back(record);
}
void QMModel3DPoolUtil::pushToFpEvilsPool(const Ref<FpModelRecord>& record) {
    if (record) _fpEvilsPool[record->model->name].push_back(record);
}
void QMModel3DPoolUtil::pushToMonstersPool(const Ref<MonsterModelRecord>& record) {
    if (record) _monstersPool[record->model->name].push_back(record);
}

// Drops only the queues' references. Records in use are not in a queue and remain with their
// holders; pushed later, they start a queue again.
void QMModel3DPoolUtil::dispose() {
    _tpChasPool.clear();
    _tpEvilsPool.clear();
    _fpChasPool.clear();
    _fpEvilsPool.clear();
    _monstersPool.clear();
}

} // namespace qm
