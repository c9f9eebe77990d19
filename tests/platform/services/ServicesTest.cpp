/*
 * Checks calendar arithmetic, random numbers, browser launching, file saving, program output, the
 * simulated native extension and the app package. Settings is the state most of these tests share:
 * a test stores a value such as "browser", "extension.update" or "package.fault" first, and the
 * service called next acts on it. Results that come later are collected by listeners or read from
 * a file while the test turns the event loop or advances a StepClock. Several tests also check
 * that nothing was reported before that.
 */
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "platform/services/AppPackage.h"
#include "platform/services/Calendar.h"
#include "platform/services/Device.h"
#include "platform/services/NativeExtension.h"
#include "platform/services/outputOf.h"
#include "platform/services/Random.h"
#include "platform/services/Settings.h"
#include "platform/services/UrlRequest.h"
#include "TurnUntil.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <set>
#include <sstream>

namespace fs = std::filesystem;
using testing::ElementsAre;

namespace {

// A file that does not exist yet gives an empty string, because the unopened stream has nothing to
// copy. Callers can therefore poll a path before another program has written it.
std::string textOf(const fs::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

TEST(Calendar, FieldsOutOfRangeRollOver) {
    // The zone must differ from UTC, or a mix-up of the local and UTC functions would go
    // unnoticed. tzset() makes the C library read the changed variable.
    setenv("TZ", "Europe/Berlin", 1);
    tzset();
    // Year, month counted from 1, day, hour, minute, second. Day 0 of March 2016 means the day
    // before 1 March, which is 29 February in that leap year.
    struct Case {
        int given[6], expected[6];
    };
    for (const Case& c : std::vector<Case>{
             {{2014, 13, 1, 0, 0, 0}, {2015, 1, 1, 0, 0, 0}},
             {{2016, 3, 0, 0, 0, 0}, {2016, 2, 29, 0, 0, 0}},
             {{2014, 12, 31, 23, 59, 60}, {2015, 1, 1, 0, 0, 0}},
             {{2014, 1, 1, -1, 0, 0}, {2013, 12, 31, 23, 0, 0}},
             {{2014, 7, 1, 12, 0, 0}, {2014, 7, 1, 12, 0, 0}}, // summer time
             {{1969, 12, 31, 23, 59, 59}, {1969, 12, 31, 23, 59, 59}},
         }) {
        auto& [y, mo, d, h, mi, s] = c.given;
        // Both pairs must give the same fields, since converting there and back within one zone
        // cancels its offset.
        for (auto [from, to] :
             {std::pair(&Calendar::fromLocal, &Calendar::local), std::pair(&Calendar::fromUtc, &Calendar::utc)}) {
            Calendar is = to(from(y, mo, d, h, mi, s));
            EXPECT_THAT((std::vector<int>{is.year, is.month, is.day, is.hour, is.minute, is.second}),
                        testing::ElementsAreArray(c.expected));
        }
    }
    // Times before 1970 round down, not towards zero: -1 is second -1 plus 999 milliseconds.
    EXPECT_EQ(Calendar::utc(-1).millisecond, 999);
    // This moment falls on Tuesday, 13 May 2014.
    EXPECT_EQ(Calendar::utc(1'400'000'000'000).weekday, 2);
    EXPECT_EQ(Calendar::local(0).hour, 1);
    // The environment belongs to the whole process, so the zone must not stay set for the tests
    // that follow.
    unsetenv("TZ");
    tzset();
}

TEST(Random, SeedsAndScriptsRepeatAndTokensDoNot) {
    Random::seed(5);
    double first = Random::random();
    Random::seed(5);
    EXPECT_EQ(Random::random(), first);
    Random::script({0.25, 0.5});
    EXPECT_EQ(Random::random(), 0.25);
    EXPECT_EQ(Random::random(), 0.5);

    // The same seed goes before both tokens; if they were drawn from the seeded generator, they
    // would be equal.
    Random::seed(5);
    std::string token = Random::secureToken(20);
    Random::seed(5);
    EXPECT_NE(Random::secureToken(20), token);
    // With 62 possible characters, 20,000 draws give each about 320 appearances, so a lucky gap is
    // practically impossible.
    std::string many = Random::secureToken(20'000);
    EXPECT_EQ(std::set<char>(many.begin(), many.end()).size(), 62u);
}

TEST(Device, OnlyWebAddressesReachTheBrowserAndNoShellReadsThem) {
    fs::path script = Settings::folder() / "browser", seen = Settings::folder() / "seen";
    std::ofstream(script) << "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" >'" << seen.string() << "'\n";
    fs::permissions(script, fs::perms::owner_all);
    Settings::set("browser", script.string());
    for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "--help", "", "httpx://a"})
        EXPECT_FALSE(Device::openUrl(address)) << address;
    EXPECT_FALSE(fs::exists(seen));

    // Quotes, a space, a semicolon and two forms of command substitution would change or split
    // this text in a shell. The expected "1|" proves that it arrived as a single argument.
    std::string address = "https://a/?x=$(touch b);'\"&y=`z` w";
    EXPECT_TRUE(Device::openUrl(address));
    EXPECT_TRUE(turnUntil([&] { return textOf(seen) == "1|" + address + "|"; }));
}

// The same name is asked for twice, so the returned path is the one to use afterwards. A name that
// climbs out of the folder is refused with an exception.
TEST(Device, SavedFilesDoNotReplaceEachOther) {
    std::string first = Device::saveFile("newfile.xml", *make<ByteArray>(std::string_view("one")));
    std::string second = Device::saveFile("newfile.xml", *make<ByteArray>(std::string_view("two")));
    EXPECT_EQ(textOf(first), "one");
    EXPECT_EQ(textOf(second), "two");
    EXPECT_THROW(Device::saveFile("../settings", *make<ByteArray>()), ArgumentError);
}

// Runs both extension calls under the chosen setting and gives each status as "code level", or as
// the code alone when the level is empty. Nothing may arrive inside the calls; the answers come
// while the clock is advanced.
std::vector<std::string> extensionAnswers(std::string_view played) {
    Settings::set("extension.update", played);
    StepClock clock;
    std::vector<std::string> answers;
    Ref<NativeExtension> extension = NativeExtension::create("com.vd.mobile");
    extension->addEventListener(NativeExtension::STATUS, [&](Event& sent) {
        auto& event = dynamic_cast<StatusEvent&>(sent);
        answers.push_back(event.level.empty() ? event.code : event.code + " " + event.level);
    });
    extension->call("pushNoti", {true, "key"});
    extension->call("checkUpdate", {"http://localhost/version.json"});
    EXPECT_TRUE(answers.empty());
    clock.advance(10'000);
    return answers;
}

TEST(OutputOf, IsWhatASucceedingProgramWrites) {
    EXPECT_EQ(outputOf({"printf", "%s", "$HOME * 'x'"}), "$HOME * 'x'");
    // Exit code 3 discards the "half" already written and leaves an empty text, whereas a program
    // that cannot be started gives no value.
    EXPECT_EQ(outputOf({"sh", "-c", "echo half; exit 3"}), "");
    EXPECT_EQ(outputOf({"no-such-program"}), std::nullopt);
}

TEST(NativeExtension, SimulatesTheUpdateChosenInTheSettings) {
    EXPECT_THAT(extensionAnswers("none"), ElementsAre("getConfigVersion 2", "noUpdate"));
    EXPECT_THAT(extensionAnswers("fail"), ElementsAre("getConfigVersion 2", "updateFail"));
    EXPECT_THAT(extensionAnswers("silent"), ElementsAre());
    std::vector<std::string> update = extensionAnswers("start");
    // Stops here if the list is too short for the indexing below. At least five entries also means
    // that something is reported between progress 0 and 100.
    ASSERT_GT(update.size(), 4u);
    EXPECT_EQ(update[1], "startUpdate");
    EXPECT_EQ(update[2], "progressNum 0");
    EXPECT_EQ(update.back(), "progressNum 100");
    EXPECT_FALSE(NativeExtension::create("com.other"));
}

// The fault to simulate, with the event types and frame count it must lead to. With "missingFrame"
// loading still completes, but with one frame instead of two.
struct PackageCase {
    const char* fault;
    std::vector<std::string> events;
    int framesLoaded;
};
class Package : public testing::TestWithParam<PackageCase> {};

TEST_P(Package, LoadingIsReportedOnLaterTurns) {
    Settings::set("package.fault", GetParam().fault);
    AppPackage& package = AppPackage::instance();
    std::vector<std::string> events;
    // Listeners are added after instance() has returned and still hear everything, so loading must
    // not report from inside that call.
    for (std::string_view type : {AppPackage::PROGRESS, AppPackage::COMPLETE, AppPackage::IO_ERROR})
        package.addEventListener(type, [&](Event& event) { events.push_back(event.type); });
    for (int i = 0; i < 5; ++i) EventLoop::current().turn();
    EXPECT_EQ(events, GetParam().events);
    EXPECT_EQ(package.framesLoaded(), GetParam().framesLoaded);
    EXPECT_GT(package.bytes()->length(), 0u);
}
INSTANTIATE_TEST_SUITE_P(Faults, Package,
                         testing::Values(PackageCase{"", {"progress", "complete"}, 2},
                                         PackageCase{"missingFrame", {"progress", "complete"}, 1},
                                         PackageCase{"ioError", {"ioError"}, 1}));

// Keeps the first constructor argument so the test can compare it; at(0) throws if the list is
// empty.
struct Root : Object {
    explicit Root(const std::vector<Value>& arguments) : stage(arguments.at(0).object()) {}
    Ref<Object> stage;
};

TEST(AppPackage, MakesClassesByName) {
    AppPackage::instance().classes.add<Root>("Root");
    // Any Object serves as the stage here, as only its identity is compared.
    Ref<Object> stage = make<UrlRequest>();
    EXPECT_EQ(AppPackage::instance().make("Root", {stage}).as<Root>()->stage, stage);
    EXPECT_FALSE(AppPackage::instance().make("Other", {stage}));
}

} // namespace
