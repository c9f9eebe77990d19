/*
 * Drives a bulk loader against a local HTTP server and checks its queue, limits, events and the
 * content it hands out. The first tests cover static helpers for addresses, types and progress
 * figures. The rest share a fixture that owns the server and a loader and records the events
 * heard. Work advances as the event loop turns, so a test adds items, starts the loader, turns the
 * loop until an event has arrived and then looks at the state. Later tests go through LoadManager,
 * which keeps loaders by name.
 */
#include "loading/BulkLoader.h"

#include "hub/PreLoader.h"
#include "loading/BulkProgressEvent.h"
#include "loading/loadingtypes/BundleItems.h"
#include "loading/LoadManager.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/UrlRequest.h"
#include "ResourceServer.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

namespace {

TEST(BulkLoaderTexts, TypesAreGuessedFromAddresses) {
    // Case and the query are ignored, so the first address is an image despite the ending of its
    // query. A dot counts only in the last part of the path: neither config.1 nor the host a.xml
    // yields an extension. Without one the type is text.
    for (auto [address, type] :
         std::initializer_list<std::pair<const char*, const char*>>{{"http://a/b/pic.JPG?v=2.reel", "image"},
                                                                    {"config.1/room.qmdt", "custom"},
                                                                    {"common.reel", "timeclip"},
                                                                    {"y.json", "text"},
                                                                    {"http://a.xml/page", "text"},
                                                                    {"a/b.sound", "sound"},
                                                                    {"a/b.xml", "xml"},
                                                                    {"film.mp4", "video"}})
        EXPECT_EQ(BulkLoader::guessType(address), type) << address;

    // A type that is not known yet needs a maker, or nothing could create its items.
    EXPECT_THROW(BulkLoader::registerNewType(".pack", "packs"), ArgumentError);
    auto maker = [](const Ref<UrlRequest>& url, const std::string& type, const std::string& uid, bool unloadable) {
        return Ref<LoadingItem>(make<CacheBinaryItem>(url, type, uid, unloadable));
    };
    // The leading dot is optional and the type name is stored in lower case. An extension for a
    // known type needs no maker, and registering it twice returns false.
    EXPECT_TRUE(BulkLoader::registerNewType(".pack", "Packs", maker));
    EXPECT_EQ(BulkLoader::guessType("a/b.pack"), "packs");
    EXPECT_TRUE(BulkLoader::registerNewType("webp", "image"));
    EXPECT_FALSE(BulkLoader::registerNewType("webp", "image"));
    EXPECT_EQ(BulkLoader::guessType("a.webp"), "image");
}

TEST(BulkLoaderTexts, AddressesAreFilledInAndTakenApart) {
    // Blanks inside the braces are ignored, a name without a value becomes empty, and a brace that
    // is not closed stays as typed.
    EXPECT_EQ(BulkLoader::substituteURLString("{ root }/a/{none}{b", {{"root", "http://x"}}), "http://x/a/{b");
    // The name ends at its first dot, not the last.
    EXPECT_EQ(BulkLoader::getFileName("http://x/a.b.reel"), "a");
    EXPECT_EQ(BulkLoader::getFileName("http://x/a.reel", true), "a.reel");
    EXPECT_EQ(BulkLoader::getFileName("http://x/page?n=1"), "page");

    SmartURL url("ftp://h:21/a?x=1&y");
    EXPECT_EQ(url.protocol + "|" + url.host + "|" + toText(url.port) + "|" + url.path, "ftp|h|21|/a");
    // A parameter without an equals sign is kept with an empty value and counts towards the
    // length.
    EXPECT_EQ(url.queryObject["x"] + "|" + url.queryObject["y"] + "|" + toText(url.queryLength), "1||2");
    EXPECT_EQ(SmartURL("file:///data/x.reel").host, "");
    EXPECT_EQ(SmartURL("a/b.png").path, "a/b.png");
}

TEST(BulkLoaderTexts, ProgressIsRoundedAndStaysInRange) {
    // Halves round upwards, not away from zero: 12.5 becomes 13 and -12.5 becomes -12. The number
    // 0.125 is exact in binary, so the result does not hang on representation error.
    EXPECT_EQ(BulkLoader::truncateNumber(0.125), 0.13);
    EXPECT_EQ(BulkLoader::truncateNumber(-0.125), -0.12);

    auto event = make<BulkProgressEvent>("progress");
    // Impossible figures on purpose: 30 of 10 bytes is capped at 1, while one of zero items and a
    // weight that is not a number both read as 0. The raw byte count is kept, as the clone shows.
    event->setInfo(30, 10, 10, 1, 0, NAN);
    EXPECT_EQ(event->percentLoaded(), 1);
    EXPECT_EQ(event->weightPercent(), 0);
    EXPECT_EQ(event->ratioLoaded(), 0);
    event->setWeightPercent(-0.2);
    EXPECT_EQ(event->clone().as<BulkProgressEvent>()->bytesLoaded, 30);
    EXPECT_EQ(event->weightPercent(), 0);
}

// Tests can add files and start at once, because the listeners are attached in the constructor,
// after the members exist.
struct BulkLoading : testing::Test {
    BulkLoading() {
        for (std::string_view type : {BulkLoader::PROGRESS, BulkLoader::COMPLETE, BulkLoader::ERROR})
            loader->addEventListener(type, [this](Event& event) {
                // A run of progress events is recorded once, since their number depends on how the
                // data arrives.
                if (event.type != "progress" || heard.empty() || heard.back() != "progress")
                    heard.push_back(event.type);
                // Holds the weighted share from the latest event that carries one; -1 means that
                // none has come.
                if (auto progress = Ref<Event>(&event).as<BulkProgressEvent>()) share = progress->weightPercent();
            });
    }
    static Value options(const std::string& id, const std::string& type = "binary", int weight = 1) {
        return Value::record({{"id", id}, {"type", type}, {"weight", weight}, {"maxTries", 3}});
    }
    int count(const std::string& type) const { return static_cast<int>(std::count(heard.begin(), heard.end(), type)); }
    // An empty text stands for a missing item as well as for empty content. With clear set, the
    // item leaves the loader once its bytes are taken.
    std::string text(const std::string& id, bool clear = false) {
        Ref<ByteArray> bytes = loader->getBinary(id, clear);
        return bytes ? bytes->toString() : "";
    }

    ResourceServer server;
    Ref<BulkLoader> loader = make<BulkLoader>("files");
    std::vector<std::string> heard;
    double share = -1;
};

TEST_F(BulkLoading, LoadsASetAndSaysSoOnce) {
    server.put("/a", "first");
    server.put("/b", "second");
    loader->add(server.at("/a"), options("a"));
    loader->add(server.at("/b"), options("b"));
    loader->start();
    // Starting raises no event by itself, so listeners may still be attached after it.
    EXPECT_TRUE(heard.empty());
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    EXPECT_EQ(share, 1);
    EXPECT_EQ(text("a", true), "first");
    // An item can be asked for by its address as well as by its id.
    EXPECT_EQ(text(server.at("/b")), "second");
    EXPECT_EQ(text("a"), "");
    EXPECT_EQ(loader->itemsTotal(), 1);
    // Taking out a loaded item must not announce the end a second time.
    EXPECT_EQ(count("complete"), 1);
    EXPECT_EQ(count("error"), 0);
}

TEST_F(BulkLoading, AFailedFileBlocksTheEndUntilItIsTakenOut) {
    server.put("/a", "first");
    loader->add(server.at("/a"), options("a"));
    loader->add(server.at("/missing"), options("missing"));
    loader->start();
    // Waits for both outcomes, as the good file may arrive before or after the last failed try.
    ASSERT_TRUE(turnUntil([&] { return count("error") > 0 && loader->itemsLoaded() == 1; }));
    // Three requests, as maxTries says, but a single error event after the last.
    EXPECT_EQ(server.asked("/missing"), 3);
    EXPECT_EQ(count("error"), 1);
    EXPECT_EQ(count("complete"), 0);
    WeakRef<LoadingItem> failed = loader->get("missing");
    EXPECT_EQ(loader->removeFailedItems(), 1);
    EXPECT_FALSE(failed.alive()) << "its error must not keep it";
    // What remains is loaded, so the removal itself raises the event, without another turn of the
    // loop.
    EXPECT_EQ(count("complete"), 1);

    // An address that may not be loaded is not tried again.
    loader->add("file:///etc/passwd", options("refused"));
    // The loader is still running, so the added item is taken up without another start. The count
    // includes the earlier error, hence 2.
    ASSERT_TRUE(turnUntil([&] { return count("error") == 2; }));
    EXPECT_EQ(loader->get("refused")->numTries, 0);
}

TEST_F(BulkLoading, TwoTransfersAHostAndTwelveInAll) {
    // The delay keeps transfers open long enough to be counted.
    server.setDelay(30);
    for (int i = 0; i < 14; ++i) server.put("/" + toText(i), "x");
    auto openNow = [&] {
        int open = 0;
        for (const auto& item : loader->items()) open += item->isLoading && !item->isLoaded;
        return open;
    };
    for (int i = 0; i < 13; ++i) loader->add(server.at("/" + toText(i)), options(toText(i)));
    loader->start();
    // Thirteen files wait on one host, and two is the limit for a host.
    EXPECT_EQ(openNow(), 2);
    // A full host is passed over.
    loader->add(server.at("/13", "other.localhost"), options("13"));
    EXPECT_EQ(openNow(), 3);
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    EXPECT_LE(server.mostAtOnce(), 3);

    loader->removeAll();
    // Without this the completion of the first round would satisfy the wait below at once.
    heard.clear();
    // Seven hosts with two files each would allow 14 transfers, so here the overall limit of 12 is
    // what holds.
    for (int i = 0; i < 14; ++i)
        loader->add(server.at("/" + toText(i), "h" + toText(i / 2) + ".localhost"), options(toText(i)));
    EXPECT_EQ(openNow(), 12);
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
}

TEST_F(BulkLoading, QueuesByPriorityThenByOrder) {
    // A higher priority goes first and equal ones keep the order of adding. The ids keep the three
    // items apart although they share an address.
    for (auto [id, priority] : {std::pair("a", 0), std::pair("b", 0), std::pair("c", 5)})
        loader->add(server.at("/"), Value::record({{"id", id}, {"priority", priority}}));
    std::string order;
    for (const auto& item : loader->items()) order += item->id;
    EXPECT_EQ(order, "cab");
}

TEST_F(BulkLoading, ProgressGoesByWeight) {
    server.put("/a", std::string(100, 'x'));
    loader->add(server.at("/a"), options("a", "binary", 2));
    loader->start();
    ASSERT_TRUE(turnUntil([&] { return count("complete") == 1; }));
    auto second = loader->add(server.at("/late"), options("b", "binary", 15));
    EXPECT_EQ(loader->getProgressForItems({"a", "b"})->bytesTotal, 0) << "sizes count once all are known";
    // Sets by hand the state of a transfer whose size the server has not told. The loop does not
    // turn before the checks, so nothing overwrites it.
    second->status = LoadingItem::STATUS_STARTED;
    second->bytesTotal = LoadingItem::UNKNOWN_SIZE;
    auto event = loader->getProgressForItems({"a", "b", "nobody"});
    // The loaded item weighs 2 and the started one 15, so the share is 2 of 17. An unknown size
    // makes the byte total the largest integer, and the id without an item is not counted.
    EXPECT_DOUBLE_EQ(event->weightPercent(), 2.0 / 17);
    EXPECT_EQ(event->bytesTotal, INT32_MAX);
    EXPECT_EQ(event->itemsTotal, 2);
}

TEST_F(BulkLoading, AKnownIdIsAnnouncedAgain) {
    server.put("/a", "first");
    auto item = loader->add(server.at("/a"), options("a"));
    loader->start();
    // The id decides: the existing item comes back and the new address is ignored.
    EXPECT_EQ(loader->add(server.at("/other"), options("a")), item) << "while it is loading";
    loader->start();
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    EXPECT_EQ(count("complete"), 1);
    loader->add(server.at("/other"), options("a"));
    loader->start();
    // With nothing left to load, start announces the end at once. The request count below shows
    // that the file was not fetched again.
    EXPECT_EQ(count("complete"), 2);
    EXPECT_EQ(server.askedInAll(), 1);
}

TEST_F(BulkLoading, PausesAndGoesOn) {
    server.put("/a", "first");
    loader->add(server.at("/a"), options("a"));
    loader->start();
    loader->pauseAll();
    // Gives a transfer that was not really paused time to make itself heard.
    for (int i = 0; i < 5; ++i) EventLoop::current().turn(10);
    EXPECT_TRUE(heard.empty());
    EXPECT_TRUE(loader->resumeAll());
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    EXPECT_TRUE(loader->reload("a"));
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 1; }));
    // A lower bound, since the first request may or may not have reached the server before the
    // pause.
    EXPECT_GE(server.asked("/a"), 2);
}

TEST_F(BulkLoading, NamesAreTakenOnce) {
    EXPECT_THROW(make<BulkLoader>("files"), Error);
    EXPECT_EQ(BulkLoader::getLoader("files"), loader);
    // Clearing gives the name back and ends the loader: later additions throw, and the name can be
    // taken by a new one.
    loader->clear();
    EXPECT_THROW(loader->add("http://x/a"), Error);
    EXPECT_NO_THROW(make<BulkLoader>("files"));
    EXPECT_EQ(make<BulkLoader>()->name(), "BulkLoader-2");
}

TEST_F(BulkLoading, MayEndInEachOfItsEvents) {
    server.put("/a", "first");
    for (std::string type : {"open", "progress", "complete", "error"}) {
        LoadManager::createLoader(type);
        // A weak reference, so that the test does not itself keep the loader alive and the last
        // check means something.
        WeakRef<BulkLoader> held = LoadManager::getLoader(type);
        int calls = 0;
        // Removes the loader from within its own event. The count goes up first because the
        // removal may destroy this closure.
        held.lock()->addEventListener(type, [&] { ++calls, LoadManager::removeLoader(type); });
        for (const char* id : {"1", "2", "3"})
            held.lock()->add(server.at(type == "error" ? "/missing" : "/a"), options(id));
        held.lock()->start();
        ASSERT_TRUE(turnUntil([&] { return calls > 0; })) << type;
        // Three files were queued, so events of the other two would show up in these turns.
        for (int i = 0; i < 5; ++i) EventLoop::current().turn(10);
        EXPECT_EQ(calls, 1) << type;
        EXPECT_FALSE(held.alive()) << type;
    }
}

// --- Kinds -------------------------------------------------------------------------------------------------------

Ref<ByteArray> skinBundle() {
    // One entry whose bytes describe a symbol of 40 by 20.
    return Bundle::write({{"ui.Test", make<ByteArray>(std::string_view("symbol ui.Test 40x20\n"))}});
}

TEST_F(BulkLoading, BundlesEnterTheRegisterOrArePartedIntoBytes) {
    server.put("/skin.reel", skinBundle());
    // The second argument makes a loader that keeps bundle entries as bytes. Asking for an
    // existing name returns the same loader, even without that argument.
    auto registered = LoadManager::createLoader("ui"), parted = LoadManager::createLoader("assets", true);
    EXPECT_EQ(LoadManager::createLoader("assets"), parted);
    bool done[2] = {};
    parted->add(server.at("/skin.reel"), options("skin", "cache"));
    parted->addEventListener("complete", [&] { done[0] = true; });
    parted->start();
    ASSERT_TRUE(turnUntil([&] { return done[0]; }));
    auto item = parted->get("skin").as<CacheBinaryItem>();
    EXPECT_TRUE(item->getBinaryDataByName("ui.Test"));
    EXPECT_FALSE(item->getDefinitionByName("ui.Test"));
    // The parted bundle is loaded first, so the symbol cannot have come from the other loader. Its
    // bytes are there, but no definition has been registered.
    EXPECT_FALSE(LoadManager::getMC("ui.Test"));
    EXPECT_TRUE(item->content.none());

    registered->add(server.at("/skin.reel"), options("resUI", "cache"));
    registered->addEventListener("complete", [&] { done[1] = true; });
    registered->start();
    ASSERT_TRUE(turnUntil([&] { return done[1]; }));
    EXPECT_TRUE(registered->get("resUI").as<CacheBinaryItem>()->getDefinitionByName("ui.Test"));
    EXPECT_TRUE(LoadManager::getMC("ui.Test"));
    EXPECT_TRUE(LoadManager::getObject("ui", "ui.Test", "resUI"));
    // An unknown class gives an empty bitmap instead of null, so callers can read its size.
    EXPECT_EQ(LoadManager::getBitmapByClass("ui", "ui.Nothing", "resUI")->width(), 0);
    LoadManager::removeLoader("ui");
    // Definitions leave the register along with their loader.
    EXPECT_FALSE(LoadManager::getMC("ui.Test"));
}

TEST_F(BulkLoading, MakesTextsDocumentsAndPictures) {
    // Starts with a UTF-8 byte order mark, which must not upset the parser. No type is given
    // below, so each kind comes from the address.
    server.put("/a.xml", "\xEF\xBB\xBF<a b='1'/>");
    server.put("/broken.xml", "<a");
    server.put("/a.txt", "text");
    server.put("/skin.reel", skinBundle());
    for (const char* path : {"/a.xml", "/a.txt", "/skin.reel"})
        loader->add(server.at(path), Value::record({{"id", path}}));
    loader->start();
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    EXPECT_EQ(loader->getXML("/a.xml").attr("b"), "1");
    EXPECT_EQ(loader->getText("/a.txt"), "text");
    EXPECT_TRUE(loader->getTimeclip("/skin.reel"));
    EXPECT_FALSE(loader->getBinary("/a.txt")) << "another kind";

    loader->add(server.at("/broken.xml"), Value::record({{"id", "broken"}}));
    // A document that arrives but cannot be parsed raises an error and still lets the set
    // complete, unlike a file that could not be fetched.
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 1; }));
    EXPECT_EQ(count("error"), 1);
    EXPECT_FALSE(loader->getXML("broken").exists());
}

TEST_F(BulkLoading, OneEditionsTextsComeUnpacked) {
    // Set before loading: for this edition the texts are served as plain JSON. They can be read
    // whether the item has the type config or the one guessed from the address.
    PreLoader::s().PLATFORM = 12;
    server.put("/zh.json", R"({"ok":"好"})");
    // The type from the main root, and none from the backup root.
    loader->add(server.at("/zh.json"), options("main", "config"));
    loader->add(server.at("/zh.json"), Value::record({{"id", "backup"}}));
    loader->start();
    ASSERT_TRUE(turnUntil([&] { return count("complete") > 0; }));
    for (const char* id : {"main", "backup"}) EXPECT_EQ(LoadManager::getJSON(loader, id)["ok"].toText(), "好") << id;
}

TEST_F(BulkLoading, ComplainsAboutUnknownOptionsAndLoadsAllTheSame) {
    server.put("/a", "first");
    std::vector<std::string> lines;
    loader->logLevel = BulkLoader::LOG_WARNINGS;
    loader->logFunction = [&](const std::string& line) { lines.push_back(line); };
    auto item = loader->add(server.at("/a"), Value::record({{"colour", "red"}, {"type", "Nonsense"}, {"weight", 0}}));
    // The type is looked at before the remaining options, so its line comes first although colour
    // leads the record.
    EXPECT_THAT(lines, ElementsAre(testing::HasSubstr("unknown type: nonsense"),
                                   testing::EndsWith("got a wrong property name: colour, with value:red")));
    // A weight of 0 is raised to 1, so the item still counts in the weighted progress.
    EXPECT_EQ(item->weight, 1);
    EXPECT_EQ(item->maxTries, 3);
}

} // namespace
