/*
 * Builds one AnimVO from each child element of a file. The main set is looked up by the
 * animation's own name, the other two are lists in file order.
 */
#include "config/AnimConfig.h"

#include "mvc/vo/player/AnimVO.h"

namespace qm {

void AnimConfig::fill(const Xml& file) {
    for (const Xml& element : file.children()) {
        auto animation = make<AnimVO>(element);
        s().anims.push(animation->name, animation);
    }
}
void AnimConfig::fillEvil(const Xml& file) {
    for (const Xml& element : file.children()) s().evilAnims.push_back(make<AnimVO>(element));
}
void AnimConfig::fillShow(const Xml& file) {
    for (const Xml& element : file.children()) s().showAnims.push_back(make<AnimVO>(element));
}

} // namespace qm
