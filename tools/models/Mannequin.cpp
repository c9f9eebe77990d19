/*
 * Assembles a figure by putting skins under one root and attaching them to each other's joints,
 * then animates each skin with a clip switch of its own. `addBody` has to come before `hold`,
 * which looks up the trunk under the root. `step` and `pose` affect only skins that `play` has
 * registered.
 */
#include "tools/models/Mannequin.h"

#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/parsers/ModelParser.h"

void Mannequin::join(const Ref<Skin>& skin, const std::string& own, const Ref<Node3D>& onto, const std::string& joint) {
    if (!skin->attach(own, onto, joint)) throw Error(skin->name + " finds no " + own + " or " + joint);
}

Ref<Skin> Mannequin::add(const Model& model, const std::string& skin) {
    for (const Ref<Node3D>& object : model)
        if (object->name == skin) {
            root->addChild(object);
            return object.as<Skin>();
        }
    throw Error("a model has no " + skin);
}

void Mannequin::addBody(const Model& lower, const Model& upper) {
    Ref<Skin> legs = add(lower, "xiabanshen"), trunk = add(upper, "shangbanshen"), head = add(upper, "tou");
    // The legs carry the trunk and the trunk carries the head, so each skin must be added before
    // another is joined to it.
    join(trunk, "Bip001", legs, "Bip001");
    // The joint that connects the head with the trunk. Beetle monsters have no `Spine3`.
    const char* neck = head->find("Bip001 Spine3") ? "Bip001 Spine3" : "Bip001 Neck";
    join(head, neck, trunk, neck);
}

void Mannequin::hold(const Model& things) {
    const Ref<Node3D> trunk = root->find("shangbanshen");
    // The right-hand weapon is required, and `add` throws without it; the left-hand one is
    // optional.
    join(add(things, "qiang"), "Bip001 R Hand", trunk, "Bip001 R Hand");
    for (const Ref<Node3D>& thing : things)
        if (thing->name == "qiang_l") join(add(things, thing->name), "Bip001 L Hand", trunk, "Bip001 L Hand");
}

void Mannequin::play(const Ref<Skin>& skin, const Ref<ByteArray>& movements, const std::string& clip, double speed) {
    AnimationParser parser;
    parser.parse(movements);
    Ref<ClipSwitch> clips = make<ClipSwitch>();
    clips->controller = make<AnimationController>(clips);
    clips->registerSkin(skin);
    for (const Ref<AnimationClip>& found : parser.clips()) {
        clips->add(found);
        if (found->name != clip) continue;
        found->loop = true, found->speed = speed;
        clips->activate(skin, found);
    }
    // Throws before the skin is registered, so a wrong clip name leaves `players_` unchanged.
    if (!clips->activeClip(skin)) throw Error("there is no movement " + clip + " for " + skin->name);
    clips->controller->markUpdated(skin);
    // The list of joints is taken once, here; nodes added below the skin later aren't in it.
    players_.push_back({skin, clips, skin->descendants()});
}

void Mannequin::step() {
    for (const Player& player : players_) player.clips->controller->update(player.skin, player.joints);
}

void Mannequin::pose(double part) {
    for (const Player& player : players_) {
        Ref<AnimationClip> clip = player.clips->activeClip(player.skin);
        // For example, a length of 2 and a `part` of 0.25 set the time to 0.5.
        clip->setTime(player.skin, clip->length() * part);
        player.clips->controller->update(player.skin, player.joints, 0);
    }
}
