/*
 * Builds a node that follows its wearer and carries clones of the adornment's skins. A hidden,
 * empty node goes into the world first and is filled at once if the asset can be used, otherwise
 * by a later update. Each update copies the wearer's position and rotation to the node, while the
 * skins are attached to a joint of the third-person body, so they must be attached again when that
 * body changes.
 */
#include "battle/logic/model/adornment/QMBattleAdornment.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/QMThreadProxy.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

namespace qm {

QMBattleAdornment::QMBattleAdornment(const Ref<QMBattleCharacter>& holdBy) : holdBy(holdBy) {}
QMBattleAdornment::~QMBattleAdornment() = default;

void QMBattleAdornment::initModel(const Ref<AdornmentVO>& row) {
    QMWorld& world = *QMBattle::getInstance()->world;
    // A repeated call takes the old node out of the world, so an adornment has at most one there.
    if (model) world.removeObject(model);
    model = make<Node3D>();
    vo = row;
    // Set before the attempt, because only a successful build clears it.
    _fakeModel = true;
    tryRealModel();
    model->scaleX = model->scaleY = model->scaleZ = QMBattleCharacter::TP_SCALE;
    model->visible = false;
    world.addObject(model);
}

void QMBattleAdornment::tryRealModel() {
    try {
        if (buildRealModel()) _fakeModel = false;
    } catch (const std::exception& error) {
        // The build can fail after some skins were added. Emptying the node lets the next update
        // start afresh instead of adding them twice.
        model->removeChildren();
        QMThreadProxy::instance().logicThread()->createLogErrorMessage(
            QMBattle::s().EnterFrameStackInfo + ".adorment init real mode error." + error.what());
    }
}

bool QMBattleAdornment::buildRealModel() {
    const Ref<QMAsset> asset = QMAssetsManager::instance().adornmentAssets.getValue(toText(vo->id));
    // The body index below is 0 or 1, so both entries must exist.
    if (!asset || asset->modelList.size() < 2) return false;
    const bool female = holdBy.lock()->characterVO->name.find("nv") != std::string::npos;
    const Ref<Material> material = Material::textured(asset->materials.at(0)->textureResource);
    model->name = vo->name;
    for (const Ref<Mesh>& mesh : asset->modelList[female]->modelList) {
        const Ref<Skin> skin = mesh.as<Skin>();
        if (!skin) continue;
        // The asset keeps its own skin; material and attachment are set on the clone only.
        const Ref<Skin> part = skin->clone<Skin>();
        part->setMaterial(material);
        model->addChild(part);
    }
    resetAttachPoint();
    return true;
}

void QMBattleAdornment::resetAttachPoint() {
    const Ref<QMBattleCharacter> wearer = holdBy.lock();
    if (!model || !wearer || !wearer->tpModel) return;
    for (const Ref<Node3D>& child : model->children()) {
        const Ref<Skin> skin = child.as<Skin>();
        if (!skin) continue;
        // Drops the attachment to an earlier body before the new one is made.
        skin->clearAttach();
        skin->attach(vo->anchor, wearer->tpModel, vo->anchor);
    }
}

void QMBattleAdornment::update(double /*deltaTime*/) {
    if (_fakeModel) tryRealModel();
    const Ref<QMBattleCharacter> wearer = holdBy.lock();
    if (!model || !wearer || !wearer->tpModel) return;
    const Node3D& root = *wearer->model;
    model->setPosition(root.position());
    model->rotationX = root.rotationX;
    model->rotationY = root.rotationY;
    model->rotationZ = root.rotationZ;
    if (model->numChildren()) model->childAt(0)->visible = team == wearer->belongTo()->team();
}

} // namespace qm
