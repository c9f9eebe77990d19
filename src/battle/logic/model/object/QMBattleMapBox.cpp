/*
 * Keeps the boxes on a battle map turning and asks the server for them when the local player may
 * pick them up. The base class owns the model's life: it is created hidden, added to the world
 * when shown, and taken out and released by dispose(). In its update(), isPickable() decides and
 * requestPickUp() sends, and each kind of box supplies both. QMBattleBox replaces that update()
 * with its own, which spaces the requests by a timer, and it needs init() before its model can be
 * used. No box removes itself after a request.
 */
#include "battle/logic/model/object/QMBattleMapBox.h"

#include "battle/logic/controller/QMBattleBoxController.h"
#include "battle/logic/controller/QMBattleEvilBoxController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattlePveBoxController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/object/effectModel.h"
#include "battle/logic/model/object/QMBattleBox.h"
#include "battle/logic/model/object/QMBattleEvilBox.h"
#include "battle/logic/model/object/QMBattlePersonalBox.h"
#include "battle/logic/model/object/QMBattlePveBox.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/box/BoxVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

namespace {

const Ref<QMBattleLocalPlayer>& localPlayer() { return QMBattle::getInstance()->playerController->localPlayer; }

} // namespace

// --- Common part of all boxes ------------------------------------------------------------------------------------

QMBattleMapBox::~QMBattleMapBox() = default;

void QMBattleMapBox::initModel(const std::string& name, bool last) {
    model = effectModel(name, last);
    model->visible = false;
}

void QMBattleMapBox::dispose() {
    // A box without a model, such as one disposed before, was never added to the world or has
    // already left it, so there is nothing to hide.
    if (model) hide();
    model = {};
}

void QMBattleMapBox::setPosition(int32_t x, int32_t y, int32_t z) {
    model->setPosition({double(x), double(y), double(z)});
    // show() is virtual, so a subclass's own preparations for appearing also run when the box is
    // placed through here.
    show();
}

void QMBattleMapBox::show() {
    model->visible = true;
    QMBattle::getInstance()->world->addProp(model);
}

void QMBattleMapBox::hide() {
    model->visible = false;
    QMBattle::getInstance()->world->removeProp(model);
}

void QMBattleMapBox::update(double deltaTime) {
    if (isPickable()) requestPickUp(); // repeated in each step until the server's answer removes the box
    // At 0.002 radians per millisecond, 50 ms turn the box by 0.1 radians, and a full turn takes
    // about 3.1 seconds.
    model->rotationZ += ROTATE_SPEED * QMBattle::deltaMilisecond(deltaTime);
}

bool QMBattleMapBox::localPlayerWithin(double distance) const {
    const Ref<QMBattleLocalCharacter>& character = localPlayer()->localCharacter();
    // The limit itself is outside: with a distance of 150, a player at 149.9 is near enough, one
    // at exactly 150 isn't.
    return GeometryUtil::distance(character->model->position(), model->position()) < distance;
}
bool QMBattleMapBox::localPlayerAlive() { return localPlayer()->localCharacter()->hp > 0; }

// --- Boxes in free-for-all battles -------------------------------------------------------------------------------

QMBattlePersonalBox::QMBattlePersonalBox(int32_t id, int32_t /*type*/) : QMBattleMapBox(id) { initModel("yiliaobao"); }
bool QMBattlePersonalBox::isPickable() const { return localPlayerAlive() && localPlayerWithin(PICK_DISTANCE); }

void QMBattlePersonalBox::requestPickUp() {
    Ref<PickUpBlood> request = make<PickUpBlood>();
    request->id = id;
    // This request goes straight to the network collector as an encoded message, while the other
    // kinds of boxes pass their id to a controller.
    QMNetDataCollector::instance().addNetData(make<PickUpBloodData>(request->encode()));
}

// --- Boxes in infection battles ----------------------------------------------------------------------------------

QMBattleEvilBox::QMBattleEvilBox(int32_t id, int32_t /*type*/) : QMBattleMapBox(id) {
    initModel("supplybox");
    model->scaleX = model->scaleY = model->scaleZ = 3;
}
bool QMBattleEvilBox::isPickable() const {
    // The role is tested first, so an infected player's client sends no requests however close the
    // character stands.
    return localPlayer()->characterType() == CharacterConstants::TYPE_HUMAN && localPlayerAlive() &&
           localPlayerWithin(PICK_DISTANCE);
}
void QMBattleEvilBox::requestPickUp() { QMBattle::getInstance()->evilBoxController->requestPickUpEvilBox(id); }

// --- Boxes in survival battles -----------------------------------------------------------------------------------

QMBattlePveBox::QMBattlePveBox(int32_t id, int32_t type) : QMBattleMapBox(id), _type(type) {
    static constexpr const char* names[] = {"gold", "boost", "shoot", "slow", "ammo"};
    // Type 1 gives names[0], "gold", and type 5 gives names[4], "ammo". The range check keeps
    // other types, such as 0 or 6, from reading outside the array.
    initModel(type >= 1 && type <= 5 ? names[type - 1] : "hp", true);
}
bool QMBattlePveBox::isPickable() const { return localPlayerWithin(PICK_DISTANCE); }
void QMBattlePveBox::requestPickUp() { QMBattle::getInstance()->pveBoxController->requestPickUpPveBox(id); }

// --- Boxes of the box table, in battles of any mode --------------------------------------------------------------

QMBattleBox::QMBattleBox(const Ref<BoxVO>& vo) : QMBattleMapBox(0), _vo(vo) {}
QMBattleBox::~QMBattleBox() = default;
void QMBattleBox::init() { initModel(_vo->name); }
int32_t QMBattleBox::type() const { return _vo->type; }

// Only moves the model, unlike the base's version, so show() has to be called as well.
void QMBattleBox::setPosition(double x, double y, double z) { model->setPosition({x, y, z}); }

void QMBattleBox::show() {
    // The timer starts full, so a player already standing at the box triggers a request in the
    // first update instead of after a whole period.
    _timer = REQUEST_PERIOD;
    QMBattleMapBox::show();
}

void QMBattleBox::update(double deltaTime) {
    const double milliseconds = QMBattle::deltaMilisecondFloat(deltaTime);
    model->rotationZ += ROTATE_SPEED * milliseconds;
    _timer += milliseconds;
    if (!isPickable()) return;
    // Reset only when a request goes out. While nobody is near, the timer keeps growing, so the
    // next approach is answered at once, and further requests are at least REQUEST_PERIOD apart.
    _timer = 0;
    requestPickUp();
}

bool QMBattleBox::isPickable() const {
    return localPlayerAlive() && _timer >= REQUEST_PERIOD && localPlayerWithin(_vo->range);
}
void QMBattleBox::requestPickUp() { QMBattle::getInstance()->boxController->requestPickUp(id); }

} // namespace qm
