/*
 * Puts figures together from the models in Stock: the two factories add body parts, arms and
 * weapon and join them at named bones, and play() fetches the clip data by name. The models must
 * be in Stock under the names used here before a figure is built.
 */
#include "tools/engine-demo/Figure.h"

#include "tools/engine-demo/Stock.h"

namespace demo {

void Figure::play(const Ref<Skin>& skin, const std::string& movements, const std::string& clip, double speed) {
    Mannequin::play(skin, Stock::instance().models[movements].bytes(), clip, speed);
}

// Needs a weapon in hand, because the flash is joined to the node found as "qiang". Surfaces 0 to
// 2 take the pictures numbered 1 to 3.
void Figure::fire() {
    Ref<Skin> fire = add(model("texiao1_tp", {}), "texiao");
    for (int i = 0; i < 3; ++i) fire->surface(i).material = effectMaterial("buqiangtexiao" + toText(i + 1));
    join(fire, "Bone049", root->find("qiang"), "texiaodian");
}

Ref<Figure> Figure::seenByOthers(const Ref<Material>& body, const Ref<Material>& weapon) {
    Ref<Figure> figure = make<Figure>();
    figure->addBody(model("tp_low", body), model("tp_up", body));
    if (weapon) figure->hold(model("weapon_tp", weapon));
    return figure;
}

Ref<Figure> Figure::seenByHimself(const Ref<Material>& arms, const Ref<Material>& weapon) {
    Ref<Figure> figure = make<Figure>();
    Ref<Skin> right = figure->add(model("fp1", arms), "youshou"), left = figure->add(model("fp2", arms), "zuoshou");
    join(figure->add(model("weapon_fp", weapon), "qiang"), "lianjiedian", right, "Hand003");
    // The weapon's model once more with the flash's material, joined to the same bone so that both
    // move as one.
    join(figure->add(model("weapon_fp", effectMaterial("buqiangtexiao1_fp")), "texiao"), "lianjiedian", right,
         "Hand003");
    figure->play(right, "fpAnim1_bq", "daiji"), figure->play(left, "fpAnim2_bq", "daiji");
    return figure;
}

} // namespace demo
