/*
 * Checks how resources are found by number when a frame is drawn: programs, index and vertex
 * streams, and textures. The first two tests build resources directly and look at what the
 * constructors refuse; the others draw a box into a view of 20 by 20 pixels and read its middle. A
 * red box is seen there as 0xFFFF0001 and the empty ground as 0xFF000000, so one pixel tells
 * whether the resources were found. Ids, registries and the stage are shared by the whole process,
 * which is why some tests set the ids themselves.
 */
#include "Studio.h"

#include "platform/core/Errors.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/scene/UploadQueues.h"

#include <gmock/gmock.h>

using namespace DrawData;

static Ref<ByteArray> numbered(uint32_t number) {
    Ref<ByteArray> bytes = make<ByteArray>();
    bytes->writeUint32(number);
    return bytes;
}

TEST(Registry, EveryProgramKeyHasShaders) {
    // The context comes only with a turn of the loop, and the uploads below need one.
    GpuStage::instance().requestContext("baseline");
    EventLoop::current().turn();
    for (Form form : {Form::mesh, Form::skin, Form::sprites, Form::strip})
        for (Coat coat : {Coat::texture, Coat::lightMap, Coat::vertexLit, Coat::fill})
            for (bool opacity : {false, true}) {
                // 32 combinations in turn use id 1; each resource is a temporary that is gone
                // before the next one is made.
                Ref<ByteArray> bytes = numbered(ProgramKey{form, coat, opacity}.number());
                EXPECT_NO_THROW(make<ProgramResource>(1, bytes, bytes)->upload(GpuStage::instance().context()));
            }
    // Refused are three numbers, an array without bytes and a null reference. The constructor
    // itself has to throw, and id 2 must stay unknown afterwards.
    for (const Ref<ByteArray>& broken : {numbered(4), numbered(0x400), numbered(1 << 17), make<ByteArray>(), {}})
        EXPECT_THROW(make<ProgramResource>(2, broken, broken), ArgumentError);
    EXPECT_FALSE(Registry<ProgramResource>::instance().get(2));
}

TEST(Registry, RefusesBrokenStreams) {
    // 16 bytes are four numbers of 32 bits: five indices do not fit, nor do two times three
    // floats, which need 24 bytes.
    Ref<ByteArray> four = make<ByteArray>(std::vector<uint8_t>(16));
    EXPECT_THROW(make<IndexStream>(1, four, 5), ArgumentError);
    EXPECT_THROW(make<IndexStream>(1, nullptr, 1), ArgumentError);
    EXPECT_THROW(make<VertexStream>(1, four, 2, 3), ArgumentError);
    EXPECT_THROW(make<VertexStream>(1, four, 1, 0), ArgumentError);
    EXPECT_FALSE(Registry<IndexStream>::instance().get(1));
    EXPECT_FALSE(Registry<VertexStream>::instance().get(1));
}

/// Both halves, with things of a battle's worker and of this one.
struct RegistryScenes : testing::Test {
    Studio battle{20, 20};
    SceneIds& ids = SceneIds::instance();
    // Writes a new frame and takes the waiting uploads, whereas the overload below draws a given
    // frame with the resources as they are.
    uint32_t middle() { return battle.shoot().pixel(10, 10); }
    uint32_t middle(ByteArray& frame) { return battle.draw(frame).pixel(10, 10); }
    Ref<Mesh> box(uint32_t colour) {
        Ref<Mesh> mesh = battle.add(make<Mesh>(boxOf(20)), 0, 0, 50);
        mesh->setMaterial(Material::textured(battle.plain(colour)));
        return mesh;
    }
};

TEST_F(RegistryScenes, WhatIsUnknownIsLeftOutUntilItComes) {
    box(0xFFFF0000);
    // Done by hand because write() would take the uploads too, and the first picture has to be
    // drawn without them.
    battle.camera->buildDrawUnits();
    ByteArray frame;
    battle.camera->writeDrawData(frame);
    EXPECT_EQ(middle(frame), 0xFF000000);
    takeUploads();
    EXPECT_EQ(middle(frame), 0xFFFF0001);
    battle.textures.clear(); // the last to hold it
    EXPECT_EQ(middle(frame), 0xFF000000);
}

TEST_F(RegistryScenes, TakesChangedStreams) {
    Ref<Mesh> mesh = box(0xFFFF0000);
    EXPECT_EQ(middle(), 0xFFFF0001);
    Ref<VertexData> positions = mesh->geometry->stream(VertexInput3D::position);
    // Moves the corners from -10..10 to 90..110 in x and y, so that the box leaves the middle. The
    // change is seen only once the stream is marked.
    for (float& number : positions->numbers) number += 100;
    mesh->geometry->markChanged(positions);
    EXPECT_EQ(middle(), 0xFF000000);
}

TEST_F(RegistryScenes, TwoBattlesWithTheSameIds) {
    // The preview takes its ids from another range than the battle, which begins at 1, so
    // releasing the battle's resources must leave it alone.
    ids.start(DrawData::PRIMORDIAL_IDS);
    Studio preview(20, 20);
    preview.add(make<Mesh>(boxOf(20)), 0, 0, 50)->setMaterial(Material::textured(preview.plain(0xFF00FF00)));
    Ref<ByteArray> previewed = preview.write();

    Ref<ByteArray> frame;
    for (int i = 0; i < 2; ++i) {
        ids.start(1); // as in a new worker
        make<ProgramResource>(1, numbered(0), numbered(0));
        Ref<Mesh> mesh = box(0xFFFF0000);
        EXPECT_EQ(mesh->geometry->id, 1);
        // The second round takes only the uploads and draws the first round's frame again. That
        // works because the ids start at 1 again and the new resources stand where the old ones
        // stood.
        if (frame) takeUploads();
        else frame = battle.write();
        EXPECT_EQ(middle(*frame), 0xFFFF0001);
        EXPECT_EQ(preview.draw(*previewed).pixel(10, 10), 0xFF00FF01);

        releaseBattleResources();
        EXPECT_EQ(middle(*frame), 0xFF000000);
        EXPECT_FALSE(Registry<ProgramResource>::instance().get(1));
        EXPECT_EQ(preview.draw(*previewed).pixel(10, 10), 0xFF00FF01);
    }
}

TEST_F(RegistryScenes, ComeBackWithANewContext) {
    box(0xFFFF0000);
    EXPECT_EQ(middle(), 0xFFFF0001);
    battle.stage.context()->dispose();
    EXPECT_EQ(middle(), 0u); // nothing is copied
    battle.stage.requestContext("baseline");
    EventLoop::current().turn();
    // The new context has none of the earlier uploads, so the four registries go through both
    // steps before the next picture.
    auto renew = [&](AnyRegistry& registry) { registry.refreshAll(), registry.uploadInUse(battle.stage.context()); };
    renew(Registry<IndexStream>::instance()), renew(Registry<VertexStream>::instance());
    renew(Registry<ProgramResource>::instance()), renew(Registry<TextureResource>::instance());
    EXPECT_EQ(middle(), 0xFFFF0001);
    Registry<TextureResource>::instance().disposeAll();
    EXPECT_EQ(middle(), 0xFF000000);
    // Adding the same object again is enough; the studio held it while the registry did not.
    Registry<TextureResource>::instance().add(battle.textures[0]);
    EXPECT_EQ(middle(), 0xFFFF0001);
}
