#pragma once
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/protocol/QMThreadProxy.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tools/models/Scenery.h"

namespace qm {

inline Ref<QMWorld> emptyWorld() {
    QMThreadProxy::instance().startLogicThread(); // takes its uploads
    return make<QMWorld>();
}

/// A world with a map of the sample content, as a battle gets it.
inline Ref<QMWorld> sampleWorld(const std::string& map = "gongdi") {
    const Scenery scenery("content/models");
    Ref<Node3D> model = make<Node3D>(map);
    for (const std::string& part : scenery.parts(map)) {
        ModelParser parser;
        parser.parse(make<ByteArray>(std::string_view(scenery.part(map, part))));
        for (const Ref<Node3D>& object : parser.objects()) model->addChild(object);
    }
    const Ref<QMWorld> world = emptyWorld();
    world->addMap(model, 5000, 3000);
    return world;
}

} // namespace qm
