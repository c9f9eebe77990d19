/*
 * Checks which paths the file service accepts, when an asynchronous write takes its bytes and
 * reports, and what listing and walking return. The tests count on a storage folder that is empty
 * at their start.
 */
#include "platform/services/Files.h"

#include "platform/services/Settings.h"
#include "TurnUntil.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

Ref<ByteArray> bytes(std::string_view text) { return make<ByteArray>(text); }

TEST(Files, NoPathLeavesTheStorageFolder) {
    // The explicit length keeps the zero byte inside the last path; as a plain C string it would
    // end at "a", a valid name.
    for (std::string_view path :
         std::vector<std::string_view>{"", "/etc/passwd", "..", "../settings", "a/../../settings", "a/./b", "a//b",
                                       "a/", "a/..", std::string_view("a\0b", 3)}) {
        EXPECT_THROW(Files::read(path), ArgumentError) << path;
        EXPECT_THROW(Files::write(path, *bytes("x")), ArgumentError) << path;
        // A bad path throws at the call itself and is not left to the callback.
        EXPECT_THROW(Files::writeAsync(path, bytes("x")), ArgumentError) << path;
    }
    EXPECT_TRUE(Files::walk().empty());
}

TEST(Files, WritesTakeTheBytesAtOnceAndTheLastOneStays) {
    Ref<ByteArray> buffer = bytes("first");
    std::vector<bool> results;
    auto note = [&](bool written) { results.push_back(written); };
    Files::writeAsync("vd/map/a..b.reel", buffer, note);
    // Clearing the buffer at once would spoil the first write if it still read from it later.
    buffer->clear();
    Files::writeAsync("vd/map/a..b.reel", bytes("second, longer"), note);
    // Fails because its parent is a file; the two dots within that name are allowed.
    Files::writeAsync("vd/map/a..b.reel/below a file", bytes("x"), note);
    // No callback runs inside writeAsync(); they come with later turns of the loop, in the order
    // of the calls.
    EXPECT_TRUE(results.empty());
    ASSERT_TRUE(turnUntil([&] { return results.size() == 3; }));
    EXPECT_THAT(results, ElementsAre(true, true, false));
    EXPECT_EQ(Files::read("vd/map/a..b.reel")->toString(), "second, longer");
}

TEST(Files, ListsAndWalks) {
    for (const char* name : {"p/b.PNG", "p/a.jpg", "p/c.txt", "p/q/d.png", "p/half.png.part"})
        Files::write(name, *bytes("12"));
    std::vector<std::string> listed, walked;
    for (auto& entry : Files::list("p", "*.jpg;*.png")) listed.push_back(entry.name);
    for (auto& entry : Files::walk("p")) walked.push_back(entry.name);
    // The pattern ignores case and stays in the one folder; walk() goes deeper, with names
    // relative to where it began. Neither shows the ".part" file.
    EXPECT_THAT(listed, ElementsAre("a.jpg", "b.PNG"));
    EXPECT_THAT(walked, ElementsAre("a.jpg", "b.PNG", "c.txt", "q/d.png"));
    EXPECT_EQ(Files::walk()[0].name, "p/a.jpg");
    EXPECT_EQ(Files::size("p/c.txt"), 2);
    // A missing file has size 0, and reading a folder gives null rather than an error.
    EXPECT_EQ(Files::size("p/none"), 0);
    EXPECT_FALSE(Files::read("p"));
    EXPECT_TRUE(Files::list("none").empty());
}

} // namespace
