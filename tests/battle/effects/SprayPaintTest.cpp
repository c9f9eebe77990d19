/*
 * Takes a spray through its round trip: createLocalPaint sends a request, the test decodes it and
 * answers as the server would, and receivePaint puts the paint into the world. The two lambdas are
 * the halves of that trip, and the number of paints changes with the answer alone. Around it the
 * limit, a number used twice, removal and a view without a surface are tried.
 */
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePaintController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/scene/Camera.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <gtest/gtest.h>

using namespace qm;

/// A spray is a request; the broadcast paints, and only that counts.
TEST(SprayPaint, GoesThroughTheServer) {
    SampleBattle battle;
    battle.playOnServer();
    QMBattlePaintController& paints = *QMBattle::getInstance()->paintController;
    const Ref<Camera>& camera = QMBattle::getInstance()->cameraController->currentCamera->camera();
    const Vector3 eye{-520, 31, 100}; // before a container
    camera->setPosition(eye);
    camera->lookAt(-283, 197, 100);
    battle.forget();

    // Gives null if nothing was sent, which is how a refused spray shows.
    auto spray = [&](bool first) {
        battle.forget();
        paints.createLocalPaint(6101, 1, first);
        const auto sent = battle.told<PaintingData>();
        if (sent.empty()) return Ref<Painting>();
        sent[0]->data->setPosition(0);
        return Painting::decode(*sent[0]->data);
    };
    // The server chooses the number; place and direction return as they were asked.
    auto answer = [&](const Painting& request, int32_t id) {
        auto painted = make<PaintingRe>();
        painted->bID = 1, painted->id = id, painted->lId = request.lId;
        painted->x = request.x, painted->y = request.y, painted->z = request.z;
        painted->xx = request.xx, painted->yy = request.yy, painted->zz = request.zz;
        paints.receivePaint(painted);
    };

    paints.maxPaint = 2;
    for (int32_t id : {1, 2}) {
        const Ref<Painting> request = spray(false);
        ASSERT_TRUE(request);
        EXPECT_EQ(request->x, -520);
        answer(*request, id);
    }
    EXPECT_EQ(paints.paints().size(), 2u);
    EXPECT_EQ(QMBattle::getInstance()->world->scene->find("paints")->children().size(), 4u); // each with its mask
    EXPECT_FALSE(spray(false)) << "no more in this life";
    // The limit of 2 is reached, yet first lets the request through.
    const Ref<Painting> first = spray(true);
    ASSERT_TRUE(first) << "the first of a life is free";
    answer(*first, 2);
    EXPECT_EQ(paints.paints().size(), 2u) << "that number is taken";

    // The unknown 99 is passed over, and number 1 goes together with its mask.
    paints.deletePaint({99, 1});
    EXPECT_EQ(paints.paints().size(), 1u);
    EXPECT_EQ(QMBattle::getInstance()->world->scene->find("paints")->children().size(), 2u);

    camera->lookAt(eye.x, eye.y, 5000);
    EXPECT_FALSE(spray(true)) << "the sky takes no paint";
}
