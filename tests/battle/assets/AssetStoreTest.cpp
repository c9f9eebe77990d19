/*
 * Feeds raw models, animations and maps to the asset manager and checks what becomes usable, when,
 * and what is queued for upload. While the logic thread has a battle, characters and weapons wait
 * and parseOneMesh3DModel works them off in turns; the tests without a battle use a weapon right
 * after it was added. Manager, thread proxy and upload queue are singletons, so the tests have to
 * take out the battle and drain the queue themselves.
 */
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/UploadQueues.h"
#include "tests/battle/logic/LogicWorker.h"
#include "tests/battle/SampleContent.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace qm {
namespace {

struct AssetStore : testing::Test {
    // Runs after a failed ASSERT too, so the battle doesn't stay in the thread proxy and change
    // how the next test loads.
    ~AssetStore() override { endBattle(); }

    static QMAssetsManager& assets() { return QMAssetsManager::instance(); }
    static void beginBattle() { QMThreadProxy::instance().logicThread()->battle = make<QMBattle>(); }
    static void endBattle() { QMThreadProxy::instance().logicThread()->battle = nullptr; }
    // Counting empties the queue, so each call tells what was queued since the call before.
    static int uploads() {
        int count = 0;
        while (UploadQueues::instance().nextGeometry()) ++count;
        return count;
    }

    LogicWorker worker;
    SampleContent content;
};

TEST_F(AssetStore, ACharacterIsUsableOnceAllItsPartsAreParsed) {
    beginBattle();
    content.addCharacter(2501);
    const std::string name = PropConfig::instance().characters.getValue("2501")->name;
    // The parts are registered under name plus part before they are parsed; until then their list
    // of models is empty.
    const std::string last = name + "t_tp_low";
    ASSERT_TRUE(assets().characterAssets.containsKey(last));
    EXPECT_TRUE(assets().characterAssets.getValue(last)->modelList.empty());

    int turns = 0;
    // The key of the whole character appears when all parts are done. The limit of 1000 turns
    // makes a load that never ends a failure instead of a hang.
    for (; !assets().characterAssets.containsKey("2501") && turns < 1000; ++turns) assets().parseOneMesh3DModel();
    EXPECT_GE(turns, 9) << "eight parts, and the end";
    for (const char* part : {"ct_fp1", "ct_fp2", "ct_tp_up", "ct_tp_low", "t_fp1", "t_fp2", "t_tp_up", "t_tp_low"})
        EXPECT_EQ(assets().characterAssets.getValue(name + part)->modelList.size(), 1U) << part;
    assets().parseOneMesh3DModel(); // nothing waits

    endBattle();
    // Called for its effect: it throws away what the first load queued, so the count below belongs
    // to the second one.
    uploads();
    content.addCharacter(2501);
    EXPECT_EQ(uploads(), 0) << "once is enough";
}

TEST_F(AssetStore, ABrokenModelDoesNotBlockTheOthers) {
    beginBattle();
    const auto add = [](int32_t id, const Ref<ByteArray>& model) {
        WeaponModelData data;
        data.weaponID = id;
        data.textureID = 1;
        // One model serves for both views, so a broken one fails twice, which is where the two
        // faults below come from.
        data.fpModel = data.tpModel = model;
        assets().initWeapon(data);
    };
    add(1, make<ByteArray>("no model"));
    content.addWeapon(305);
    int faults = 0;
    // The loop goes on after an error. If a broken model stayed at the head of the queue, nearly
    // all of the 100 turns would fail and weapon 305 would never be reached.
    for (int i = 0; i < 100; ++i) try {
            assets().parseOneMesh3DModel();
        } catch (const Error&) { ++faults; }
    EXPECT_EQ(faults, 2);
    EXPECT_TRUE(assets().weaponAssets.containsKey("305"));
}

TEST_F(AssetStore, WeaponsOfOneShapeShareItsModel) {
    content.addWeapon(4101);
    EXPECT_GT(uploads(), 0);
    WeaponModelData other; // the render side leaves out what it has sent
    // This weapon brings no model data, just an id and a texture, so its two models can come from
    // nowhere but weapon 4101.
    other.weaponID = 4102;
    other.textureID = 7;
    assets().initWeapon(other);
    EXPECT_EQ(uploads(), 0);
    const Ref<QMAsset> first = assets().weaponAssets.getValue("4101"), second = assets().weaponAssets.getValue("4102");
    ASSERT_EQ(second->modelList.size(), 2U);
    EXPECT_EQ(first->modelList, second->modelList);
    EXPECT_EQ(second->model("tt_feng1_tp"), second->modelList[1]);
    // Sharing ends at the shape: the texture is still the weapon's own.
    EXPECT_EQ(second->materials.front()->textureResource->id, 7);
}

TEST_F(AssetStore, AnimationsAreCutIntoTheClipsOfTheTable) {
    // The rows differ where it matters: a clip of one frame, a clip named twice, a switcher named
    // by two rows, and a shared list with a name that has no row, which must not make the load
    // fail.
    for (const char* entry : {"<a value='own' switcher='both' shared='other,missing'><daiji>12,12</daiji></a>",
                              "<a value='other'><daiji>0,30</daiji><daiji>1,2</daiji></a>",
                              "<a value='third' switcher='both'><daiji>0,30</daiji></a>"}) {
        auto row = make<AnimVO>(Xml::parse(entry));
        AnimConfig::s().anims.push(row->name, row);
    }
    // The same movement is given under each name, so differences between the clips come from the
    // table alone.
    const auto add = [movement = Models("content/models").model("bq", "tpUpAnim1_bq")](const char* name) {
        AnimationData data;
        data.name = name;
        data.animation = make<ByteArray>(std::string_view(movement));
        assets().initAnimation(data);
    };
    add("own"), add("third");

    const auto clip = [](const char* animation) {
        return QMAsset::s().animationDictioanry.getValue(animation).getValue("daiji");
    };
    EXPECT_TRUE(clip("own")->single);
    // The table counts frames, the clip counts seconds, at 30 frames a second: 12 / 30 = 0.4, and
    // 30 / 30 = 1 for the end of the third.
    EXPECT_DOUBLE_EQ(clip("own")->startTime, 0.4);
    EXPECT_DOUBLE_EQ(clip("third")->endTime, 1);
    EXPECT_FALSE(clip("third")->single);
    // No data was added under this name; it is here because the first row lists it as shared.
    EXPECT_TRUE(QMAsset::s().animationDictioanry.holdsValue("other"));
    EXPECT_FALSE(clip("other")) << "named twice: nobody knows which";
    // Rows with the same switcher must get one common switch, since the switch knows which of its
    // clips is active on a skin.
    EXPECT_EQ(clip("own")->anim->clipSwitch(), clip("third")->anim->clipSwitch());
    EXPECT_TRUE(clip("own")->anim->clipSwitch()->controller);
    // Data without a row in the table is refused.
    EXPECT_THROW(add("nowhere"), Error);
}

TEST_F(AssetStore, ALoadedMapIsReportedAndThenUploaded) {
    content.addMap("gongdi");
    worker.clock.advance(0);
    // A command without a type still gives the worker a turn, in which it sends what has gathered.
    worker.send(LogicCtrlCmd::TYPE_UNDEFINED);
    ASSERT_GE(worker.heard.size(), 2U);
    EXPECT_EQ(worker.heard[0]->type, RenderCtrlCmd::TYPE_ANIMATION_READY_DATA);
    ASSERT_EQ(worker.heard[1]->type, RenderCtrlCmd::TYPE_MAP_UPLOAD_DATA);
    const auto upload = worker.heard[1]->data.as<MapUploadData>();
    const QMAsset& map = *assets().mapAssets.getValue("gongdi");
    EXPECT_EQ(upload->texturesIDs.size(), static_cast<int>(map.materials.size()));
    EXPECT_GE(upload->indicesIDs.size(), static_cast<int>(map.modelList.size()));
    // A geometry has a single index buffer but several vertex buffers, so there are more ids of
    // the latter.
    EXPECT_GT(upload->verticesIDs.size(), upload->indicesIDs.size());

    worker.heard.clear();
    make<Geometry>()->requestUpload(); // has nothing to draw
    assets().uploadGeometry();
    worker.send(LogicCtrlCmd::TYPE_UNDEFINED);
    // One message goes out per index buffer of the map. The empty geometry, though requested, adds
    // none.
    EXPECT_EQ(worker.heard.size(), static_cast<size_t>(upload->indicesIDs.size()));
    const auto geometry = worker.heard.front()->data.as<GeometryUploadData>();
    EXPECT_EQ(geometry->verticesIDs.size(), geometry->verticesBuffers.size());
    EXPECT_EQ(geometry->verticesIDs.size(), geometry->verticesNumMappings.size());
    // Indices take 4 bytes each, so 300 of them would fill 1200 bytes.
    EXPECT_EQ(geometry->indicesBuffer->length(), static_cast<uint32_t>(geometry->indicesNum) * 4);

    worker.heard.clear();
    // Three calls lead to two messages, as the map is already gone at the second call.
    assets().disposeMap("gongdi"), assets().disposeMap("gongdi"), assets().disposeEvil();
    worker.send(LogicCtrlCmd::TYPE_UNDEFINED);
    EXPECT_THAT(worker.said(), ElementsAre("5", "3"));
}

} // namespace
} // namespace qm
