/*
 * Covers how settings are gathered from the command line, a config file, the user's settings file
 * and defaults, and how workers see them. Settings::start() takes the words, reads the files and
 * returns what it did not use; addDefaults() then fills in only what is still unset.
 */
#include "platform/services/Settings.h"

#include "platform/core/Errors.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Worker.h"
#include "platform/services/Files.h"
#include "platform/services/LocalStorage.h"

#include "TurnUntil.h"

#include <gmock/gmock.h>

#include <fstream>

namespace fs = std::filesystem;

namespace {

TEST(Settings, TheCommandLineGoesBeforeFilesAndDefaults) {
    fs::path folder = Settings::folder() / "run";
    fs::path config = Settings::folder() / "config";
    fs::create_directory(folder);
    // Windows line ends and blank lines are tolerated. The key loses its surrounding space, but
    // the value keeps its own, and a # inside it starts no comment.
    std::ofstream(config) << "# comment\r\nb=config\r\nc = spaces kept #too\r\n\r\n";
    std::ofstream(folder / "settings") << "b=user\nd=user\n";
    // Deliberately wide, so the last check shows that start() narrows the file to its owner.
    fs::permissions(folder / "settings", fs::perms::all);
    auto held = WorkerStatics::current()->inheritance; // keeps the temporary folder

    // "a=x=y" splits at the first equals sign, giving "x=y". An empty value counts as set, unlike
    // a key that was not given.
    std::vector<std::string> words = {"--set",  "a=x=y", "--check", "--config",    config,
                                      "--data", folder,  "--set",   "loader.isIT="};
    EXPECT_THAT(Settings::start(words), testing::ElementsAre("--check"));
    Settings::addDefaults("d=default\ne=2.5\n");

    EXPECT_EQ(Settings::text("a"), "x=y");
    EXPECT_EQ(Settings::text("b"), "config");
    EXPECT_EQ(Settings::text("c"), " spaces kept #too");
    EXPECT_EQ(Settings::text("d"), "user");
    EXPECT_EQ(Settings::number("e"), 2.5);
    // Text that is no number yields the fallback.
    EXPECT_EQ(Settings::number("a", 7), 7);
    EXPECT_EQ(Settings::text("loader.isIT"), "");
    EXPECT_EQ(Settings::text("loader.sc"), std::nullopt);
    EXPECT_EQ(Settings::folder(), folder);
    EXPECT_EQ(fs::status(folder / "settings").permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Settings, BrokenWordsAreRefused) {
    std::string folder = Settings::folder();
    for (std::vector<std::string> words :
         std::vector<std::vector<std::string>>{{"--set"}, {"--set", "a"}, {"--set", "=b"}, {"--data"}}) {
        // A valid folder goes first, so the refusal can come only from the words behind it.
        words.insert(words.begin(), {"--data", folder});
        EXPECT_THROW(Settings::start(words), ArgumentError) << words.back();
    }
    EXPECT_THROW(Settings::start({"--data", folder, "--config", folder + "/none"}), IoError);
}

TEST(Settings, WorkersShareThemAndTheStorage) {
    Settings::set("a", "from the first");
    // Runs in the worker. "done" is written after the flush, so once it exists the shared storage
    // can be read.
    Worker::setStart([] {
        LocalStorage::open("shared")->set("a", *Settings::text("a"));
        LocalStorage::open("shared")->flush();
        Files::write("done", *make<ByteArray>());
    });
    Ref<Worker> worker = Worker::create({});
    worker->start();
    ASSERT_TRUE(turnUntil([] { return Files::exists("done"); }));
    EXPECT_EQ(LocalStorage::open("shared")->get("a"), Value("from the first"));
    worker->terminate();
}

} // namespace
