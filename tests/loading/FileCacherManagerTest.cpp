/*
 * Checks how the file cache turns a resource address into a folder, a file name and a version, and
 * how it keeps files on disk and gives them to loaders in place of the server's. Writing ends some
 * turns of the event loop after `save`, so the tests turn the loop until `hasBackUp` says yes, or
 * for a fixed while if nothing may appear. A manager made with `make` plays the next start of the
 * program.
 */
#include "loading/FileCacherManager.h"

#include "loading/loadingtypes/BundleItems.h"
#include "loading/LoadManager.h"
#include "platform/services/Files.h"
#include "platform/services/LocalStorage.h"
#include "ResourceServer.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

TEST(FileCacheNames, ComeFromTheAddress) {
    struct Row {
        const char *address, *folder, *name, *version;
    };
    const std::string root = "http://res.quillmere.test/res/";
    // The folder is the last part of the path without version and ending; the name joins parts of
    // the path with underscores. In "assets/map/desert.12/material.reel" the 12 is cut from
    // "desert" and becomes the version, the folder is "material" and the name
    // "map_desert_material.reel". Weapons leave their common folder out: "301_material.reel".
    for (const Row& row : {
             Row{"config.version/mapVersion.7.qmdt", "mapVersion", "mapVersion.qmdt", "7"},
             Row{"config.version/achi_init/achiInitConfig.4.qmdt", "achiInitConfig", "achiInitConfig.qmdt", "4"},
             Row{"assets/res_zh.9.qmdt", "res_zh", "res_zh.qmdt", "9"},
             Row{"assets/map/desert.12/desert.reel", "desert", "map_desert_desert.reel", "12"},
             Row{"assets/map/desert.12/material.reel", "material", "map_desert_material.reel", "12"},
             Row{"assets/character/2501.3/model.reel", "model", "character_2501_model.reel", "3"},
             Row{"assets/weapon/301.6/301.reel", "301", "301_301.reel", "6"},
             Row{"assets/weapon/301.6/material.reel", "material", "301_material.reel", "6"},
             Row{"assets/animation/tpLowAnim.5.reel", "tpLowAnim", "tpLowAnim.reel", "5"},
             Row{"assets/NPC.4/NPC.reel", "NPC", "NPC_NPC.reel", "4"},
         }) {
        EXPECT_EQ(FileCacherManager::getPath(root + row.address), row.folder) << row.address;
        EXPECT_EQ(FileCacherManager::getName(root + row.address), row.name) << row.address;
        EXPECT_EQ(FileCacherManager::instance().getVersion(root + row.address), row.version) << row.address;
    }
    // An address of another shape stays whole as the folder; only the name gets its slash
    // replaced.
    EXPECT_EQ(FileCacherManager::getPath("b/x"), "b/x");
    EXPECT_EQ(FileCacherManager::getName("b/x"), "b_x");
}

struct FileCache : testing::Test {
    FileCacherManager& cache = FileCacherManager::instance();
    std::string address = "http://host/assets/map/desert.12/material.reel";
    // The path holds no version, so 12 and 13 of a file share one place and the version has to be
    // noted elsewhere.
    std::string file = "vd_mobile/material/map_desert_material.reel";

    static Ref<ByteArray> bytes(std::string_view text) { return make<ByteArray>(text); }
    // For things that must not happen: there is no condition to wait for, so a late write gets
    // twenty turns to show itself.
    void settle() {
        for (int i = 0; i < 20; ++i) EventLoop::current().turn(5);
    }
};

TEST_F(FileCache, KeepsAFileWithItsVersion) {
    Ref<ByteArray> content = bytes("content");
    cache.save(address, content);
    content->clear(); // callers reuse their buffers
    EXPECT_FALSE(cache.hasBackUp(address)) << "not before it is written";
    ASSERT_TRUE(turnUntil([&] { return cache.hasBackUp(address); }));
    EXPECT_EQ(Files::read(file)->toString(), "content");
    // Another version is a miss, but another scheme and host are a hit: a file kept from one root
    // serves for the other.
    EXPECT_FALSE(cache.hasBackUp("http://host/assets/map/desert.13/material.reel"));
    EXPECT_TRUE(cache.hasBackUp("https://backup/assets/map/desert.12/material.reel"));
    EXPECT_TRUE(make<FileCacherManager>()->hasBackUp(address)) << "at the next start";
    EXPECT_EQ(cache.getVersion(Files::address(file)), "12");

    // A file whose length is not the one that was noted.
    Files::write(file, *bytes("content, cut off"));
    EXPECT_FALSE(make<FileCacherManager>()->hasBackUp(address));
}

TEST_F(FileCache, RefusesEmptyFilesErrorsAndPathsOutside) {
    cache.save("material", "a", "error", bytes("x"), 1);
    cache.save("material", "b", "1", bytes(""), 0);
    cache.save("..", "c", "1", bytes("x"), 1);
    cache.save(".", "../../d", "1", bytes("x"), 1);
    cache.save("file:///x/../evil", bytes("x"));
    // Without these turns the check would pass even with a write still on its way.
    settle();
    EXPECT_TRUE(Files::walk("").empty());
}

TEST_F(FileCache, ForgetsADamagedFileEvenWhileItIsWritten) {
    cache.save(address, bytes("damaged"));
    cache.forget(address);
    settle();
    EXPECT_FALSE(cache.hasBackUp(address));
    EXPECT_FALSE(Files::exists(file));

    cache.save(address, bytes("damaged"));
    cache.forget(address);
    // The forgetting may hit only the first write: this one must neither be dropped with it nor be
    // overwritten by it.
    cache.save(address, bytes("whole"));
    ASSERT_TRUE(turnUntil([&] { return cache.hasBackUp(address); }));
    EXPECT_EQ(Files::read(file)->toString(), "whole");
}

TEST_F(FileCache, LoadersGetTheKeptFile) {
    ResourceServer server;
    server.put("/assets/props.3.qmdt", "table");
    std::string remote = server.at("/assets/props.3.qmdt");
    int ends = 0;
    auto load = [&](const char* name) {
        auto loader = LoadManager::createLoader(name);
        Value options = Value::record({{"id", "props"}, {"type", "config"}});
        cache.addTaskToLoader(loader, remote, options);
        cache.startLoader(loader, {}, [&] { ++ends; }, {});
        // Read after the start, so the end has to come from a later turn of the loop, also when
        // the file is on the disk.
        int before = ends;
        EXPECT_TRUE(turnUntil([&] { return ends > before; }));
        return loader->getBinary("props")->toString();
    };
    EXPECT_EQ(load("first"), "table");
    // Before the write has ended, the second load could go to the server again and spoil the count
    // of requests below.
    ASSERT_TRUE(turnUntil([&] { return cache.hasBackUp(remote); }));
    EXPECT_EQ(load("second"), "table");
    EXPECT_EQ(server.asked("/assets/props.3.qmdt"), 1);

    cache.startLoader(LoadManager::createLoader("empty"), {}, [&] { ++ends; }, {});
    EXPECT_EQ(ends, 3) << "nothing to load: at once";
    // Without a type the task gets "cache", written into the caller's own record.
    Value options = Value::record({{"id", "a"}});
    cache.addTaskToLoader(LoadManager::createLoader("empty"), remote, options);
    EXPECT_EQ(options["type"].toText(), "cache");
}

TEST_F(FileCache, AnUnreadableBundleIsToldAndNeverKept) {
    ResourceServer server;
    server.put("/assets/skin.2.reel", "no bundle at all");
    std::string remote = server.at("/assets/skin.2.reel");
    for (bool unloadable : {false, true}) {
        auto loader = LoadManager::createLoader(unloadable ? "parted" : "registered", unloadable);
        bool complete = false, failed = false;
        cache.addTaskToLoader(loader, remote, Value::record({{"id", "skin"}}));
        cache.startLoader(loader, {}, [&] { complete = true; }, [&] { failed = true; });
        ASSERT_TRUE(turnUntil([&] { return failed || complete; }));
        EXPECT_TRUE(failed);
        settle();
        EXPECT_FALSE(cache.hasBackUp(remote));
    }
    // One that was damaged after it was kept.
    cache.save(remote, bytes("damaged on the disk"));
    // `save` takes any bytes; that they are no bundle shows only when a loader opens them. After
    // that, both the running manager and a new one must have lost the file.
    ASSERT_TRUE(turnUntil([&] { return cache.hasBackUp(remote); }));
    auto loader = LoadManager::createLoader("later");
    bool failed = false;
    cache.addTaskToLoader(loader, remote, Value::record({{"id", "skin"}}));
    cache.startLoader(loader, {}, [] {}, [&] { failed = true; });
    ASSERT_TRUE(turnUntil([&] { return failed; }));
    EXPECT_FALSE(cache.hasBackUp(remote));
    EXPECT_FALSE(make<FileCacherManager>()->hasBackUp(remote));
}

TEST_F(FileCache, AsksForRoomOnce) {
    cache.flushSpace();
    EXPECT_EQ(LocalStorage::open("VD_CONFIG")->get("VD_res_version").toText(), "VD");
    // A second writing would put "VD" back, so the changed value shows that an existing mark is
    // left alone.
    LocalStorage::open("VD_CONFIG")->set("VD_res_version", "changed");
    cache.flushSpace();
    EXPECT_EQ(LocalStorage::open("VD_CONFIG")->get("VD_res_version").toText(), "changed");
}

} // namespace
