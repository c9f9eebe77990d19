#include "tools/engine-demo/Figure.h"

#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tools/engine-demo/Stock.h"

namespace demo {

static void join(const Ref<Skin>& skin, const std::string& own, const Ref<Node3D>& onto, const std::string& joint) {
    if (!skin->attach(own, onto, joint)) throw Error(skin->name + " finds no " + own + " or " + joint);
}

Ref<Skin> Figure::add(const std::string& modelName, const std::string& skin, const Ref<Material>& material) {
    for (const Ref<Node3D>& object : model(modelName, material))
        if (object->name == skin) {
            root->addChild(object);
            return object.as<Skin>();
        }
    throw Error("no " + skin + " in " + modelName);
}

void Figure::play(const Ref<Skin>& skin, const std::string& movements, const std::string& clip, double speed) {
    AnimationParser parser;
    parser.parse(Stock::instance().models[movements].bytes());
    Ref<ClipSwitch> clips = make<ClipSwitch>();
    clips->controller = make<AnimationController>(clips);
    clips->registerSkin(skin);
    for (const Ref<AnimationClip>& found : parser.clips()) {
        clips->add(found);
        if (found->name != clip) continue;
        found->loop = true, found->speed = speed;
        clips->activate(skin, found);
    }
    if (!clips->activeClip(skin)) throw Error("no " + clip + " in " + movements);
    clips->controller->markUpdated(skin);
    players_.push_back({skin, clips, skin->descendants()});
}

void Figure::fire() {
    Ref<Skin> fire = add("texiao1_tp", "texiao", {});
    for (int i = 0; i < 3; ++i) fire->surface(i).material = effectMaterial("buqiangtexiao" + toText(i + 1));
    join(fire, "Bone049", root->find("qiang"), "texiaodian");
}

void Figure::step() {
    for (const Player& player : players_) player.clips->controller->update(player.skin, player.joints);
}

void Figure::pose(double part) {
    for (const Player& player : players_) {
        Ref<AnimationClip> clip = player.clips->activeClip(player.skin);
        clip->setTime(player.skin, clip->length() * part);
    }
    step();
}

Ref<Figure> Figure::seenByOthers(const Ref<Material>& body, const Ref<Material>& weapon) {
    Ref<Figure> figure = make<Figure>();
    Ref<Skin> legs = figure->add("tp_low", "xiabanshen", body), trunk = figure->add("tp_up", "shangbanshen", body);
    Ref<Skin> head = figure->add("tp_up", "tou", body);
    join(trunk, "Bip001", legs, "Bip001");
    const char* neck = head->find("Bip001 Spine3") ? "Bip001 Spine3" : "Bip001 Neck"; // a beetle has no spine
    join(head, neck, trunk, neck);
    if (weapon) join(figure->add("weapon_tp", "qiang", weapon), "Bip001 R Hand", trunk, "Bip001 R Hand");
    return figure;
}

Ref<Figure> Figure::seenByHimself(const Ref<Material>& arms, const Ref<Material>& weapon) {
    Ref<Figure> figure = make<Figure>();
    Ref<Skin> right = figure->add("fp1", "youshou", arms), left = figure->add("fp2", "zuoshou", arms);
    join(figure->add("weapon_fp", "qiang", weapon), "lianjiedian", right, "Hand003");
    join(figure->add("weapon_fp", "texiao", effectMaterial("buqiangtexiao1_fp")), "lianjiedian", right, "Hand003");
    figure->play(right, "fpAnim1_bq", "daiji"), figure->play(left, "fpAnim2_bq", "daiji");
    return figure;
}

} // namespace demo
