/*
 * Checks that records survive restarts, kills and damage on disk. A record is opened by name,
 * changed in memory and written by flush() or at the end of a run. restart() drops the worker's
 * statics, so the next open has to read from the file. Some tests spoil that file between two
 * runs, through a stream or a connection of their own.
 */
#include "platform/services/LocalStorage.h"

#include "platform/core/PerWorker.h"
#include "platform/services/Settings.h"

#include <gmock/gmock.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sqlite3.h>

namespace fs = std::filesystem;

namespace {

fs::path storageFile() { return Settings::folder() / "storage.db"; }

/// The next run of the application over the same folder.
void restart() { WorkerStatics::current()->clear(); }

TEST(LocalStorage, FlushedChangesOutliveAKillAndLaterOnesDoNotComeHalf) {
    Settings::folder(); // made before the fork, so that both ends use the same one
    // The block runs in a child process, and SIGKILL leaves it no chance to write anything on its
    // way out. The parent opens the record only afterwards, so it sees just what the child had
    // flushed.
    EXPECT_EXIT(
        {
            Ref<StorageRecord> record = LocalStorage::open("toolCfg_a");
            record->set(0, 87);
            record->set("ver", "7");
            record->flush();
            record->set(0, 99);
            record->remove("ver");
            std::raise(SIGKILL);
        },
        testing::KilledBySignal(SIGKILL), "");
    Ref<StorageRecord> record = LocalStorage::open("toolCfg_a");
    EXPECT_EQ(record->get(0), Value(87));
    EXPECT_EQ(record->get("ver"), Value("7"));
}

TEST(LocalStorage, AnyTextIsANameAndValuesKeepTheirType) {
    // "a" and the name with a zero byte after its "a" must stay apart: cut at that byte, the two
    // would share a record, and `place` would read 5 instead of 4.
    const std::vector<std::string> names = {"",       "a'; DROP TABLE entry; --", "../../a",
                                            "帐号-3", std::string("a\0b", 3),     "a"};
    for (size_t i = 0; i < names.size(); ++i) {
        Ref<StorageRecord> record = LocalStorage::open(names[i]);
        record->set("place", i);
        record->set("text", "0");
        record->set("flag", false);
        record->set("entry", Value::record({{"len", 12}, {"ver", "7"}}));
    }
    restart(); // the end of a run writes out what nobody flushed
    for (size_t i = 0; i < names.size(); ++i) {
        Ref<StorageRecord> record = LocalStorage::open(names[i]);
        EXPECT_EQ(record->get("place").toInt32(), static_cast<int>(i)) << names[i];
        EXPECT_TRUE(record->get("text").isText());
        EXPECT_EQ(record->get("flag").kind(), Value::Kind::flag);
        EXPECT_EQ(record->get("entry")["ver"], Value("7"));
        EXPECT_FALSE(record->has("other"));
    }
}

TEST(LocalStorage, HoldersOfOneNameShareOneRecord) {
    Ref<StorageRecord> writer = LocalStorage::open("a"), reader = LocalStorage::open("a");
    writer->set(33, "1");
    // Closing one holder must not take the record from the other.
    writer->close();
    EXPECT_EQ(reader->get(33), Value("1"));
    // The second argument separates records too: the same name under another one is empty.
    EXPECT_FALSE(LocalStorage::open("a", "/other")->has(33));

    reader->remove(33);
    restart();
    EXPECT_FALSE(LocalStorage::open("a")->has(33));
}

TEST(LocalStorage, EntriesChangedInPlaceAreWrittenToo) {
    LocalStorage::open("a")->set("list", Value::list({1}));
    // After this the list counts as written. The push below calls no set(), so the storage has to
    // notice the change by itself.
    LocalStorage::open("a")->flush();
    LocalStorage::open("a")->get("list").push(2);
    restart();
    EXPECT_EQ(LocalStorage::open("a")->get("list").size(), 2);
}

TEST(LocalStorage, OnlyTheUserMayReadTheFile) {
    LocalStorage::open("a")->flush();
    // SQLite keeps recent changes in the "-wal" file beside the database, so that one holds user
    // data as well.
    for (const fs::path& file : {storageFile(), fs::path(storageFile().string() + "-wal")})
        EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write) << file;
}

TEST(LocalStorage, AStorageThatCannotBeUsedThrows) {
    // A folder in place of the file makes it impossible to open.
    fs::create_directory(storageFile());
    EXPECT_THROW(LocalStorage::open("test")->flush(1), IoError);
}

TEST(LocalStorage, AnEmptyRecordStillTestsTheDisk) { EXPECT_EQ(LocalStorage::open("test")->flush(1), "flushed"); }

TEST(LocalStorage, ADamagedFileIsBegunAnew) {
    const fs::path aside = storageFile().string() + ".damaged";
    for (int place : {0, 4 * 4096}) { // its head, and a page of entries
        Ref<StorageRecord> record = LocalStorage::open("test");
        for (int i = 0; i < 50; ++i) record->set(i, std::string(500, 'x'));
        restart();
        // The 50 entries of 500 bytes must fill more than five pages, or the second place would
        // lie past the end of the file.
        ASSERT_GT(fs::file_size(storageFile()), 5 * 4096u);
        // Opening for reading as well keeps the rest of the file; writing alone would empty it.
        std::ofstream(storageFile(), std::ios::in | std::ios::out).seekp(place).write("no database any more", 20);
        // The first start meets the damage, the second must find a sound file.
        for (int start = 0; start < 2; ++start) {
            EXPECT_NO_THROW(LocalStorage::open("test")->flush(1)) << place;
            restart();
        }
        // True only if the damaged file had been put aside; removing it also clears the way for
        // the next round.
        EXPECT_TRUE(fs::remove(aside)) << place;
    }
}

TEST(LocalStorage, ADamagedEntryMakesWayForANewOneAndStays) {
    LocalStorage::open("a")->set("good", 1);
    LocalStorage::open("a")->set("bad", 2);
    restart();
    // Uses a fresh connection, so the count returned is that of this statement, and 0 if it
    // failed.
    const auto change = [](const char* sql) {
        sqlite3* file = nullptr;
        sqlite3_open(storageFile().c_str(), &file);
        sqlite3_exec(file, sql, nullptr, nullptr, nullptr);
        const int changed = sqlite3_changes(file);
        sqlite3_close(file);
        return changed;
    };
    ASSERT_EQ(change("UPDATE entry SET value = x'FF17' WHERE key = 'bad'"), 1);
    Ref<StorageRecord> record = LocalStorage::open("a");
    EXPECT_EQ(record->get("good"), Value(1));
    EXPECT_FALSE(record->has("bad"));
    record->set("bad", 3);
    record = nullptr;
    restart();
    EXPECT_EQ(LocalStorage::open("a")->get("bad"), Value(3));
    // The unreadable value is still in the table, although the key it had now holds 3.
    EXPECT_EQ(change("DELETE FROM entry WHERE value = x'FF17'"), 1);
}

} // namespace
