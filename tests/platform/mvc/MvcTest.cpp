/*
 * Checks how a facade passes notifications to mediators and commands. The mediators write their
 * name and what they received into one shared log, and a hook may act in the middle of a delivery,
 * so the order of the log lines is the order of control. The fixture registers a mediator and
 * clears the log; a test then sends notifications and compares the log with what it expects.
 */
#include "platform/mvc/Mvc.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using Lines = std::vector<std::string>;

struct Screen : Mediator {
    Screen(std::string name, Lines& log, std::vector<std::string> interests = {"OPEN"})
        : Mediator(std::move(name)), log(log), interests(std::move(interests)) {}

    std::vector<std::string> listNotificationInterests() override { return interests; }
    void handleNotification(const Notification& notification) override {
        log.push_back(mediatorName + " " + notification.name + " " + notification.body.toText());
        // The hook runs between the two log lines, so whatever it causes is logged before this
        // mediator's "done".
        if (then) then();
        log.push_back(mediatorName + " done");
    }
    void onRegister() override { log.push_back(mediatorName + " in"); }
    void onRemove() override {
        // By the time this is called the facade must already have let go of the name.
        EXPECT_FALSE(Facade::current().hasMediator(mediatorName));
        log.push_back(mediatorName + " out");
    }

    Lines& log;
    std::vector<std::string> interests;
    std::function<void()> then;
};

class FacadeTest : public testing::Test {
protected:
    Ref<Screen> screen(const std::string& name, std::vector<std::string> interests = {"OPEN"}) {
        auto made = make<Screen>(name, log, std::move(interests));
        facade->registerMediator(made);
        // Drops the "in" line of the registration, so that a test's log starts with what the test
        // does itself.
        log.clear();
        return made;
    }
    Ref<Facade> facade = make<Facade>();
    Lines log;
};

} // namespace

TEST_F(FacadeTest, DeliversInOrderWithNestedSendsFirst) {
    // An interest given twice must still bring one delivery: the expected log has "a OPEN x" once.
    auto a = screen("a", {"OPEN", "OPEN"});
    auto b = screen("b", {"OPEN", "CLOSE"});
    a->then = [&] { a->sendNotification("CLOSE", 2); };
    facade->sendNotification("OPEN", "x");
    facade->sendNotification("NOBODY LISTENS");
    EXPECT_THAT(log, ElementsAre("a OPEN x", "b CLOSE 2", "b done", "a done", "b OPEN x", "b done"));
}

TEST_F(FacadeTest, ReachesExactlyThoseSubscribedAtTheSend) {
    auto a = screen("a");
    auto room = screen("room");
    WeakRef<Screen> watched = room;
    room->then = [&] { facade->sendNotification("WARN"); };
    // After this the test holds the room only weakly. Removed in the middle of the send, it must
    // still live long enough to take its turn, and be gone once the send is over.
    room = nullptr;
    a->then = [&] {
        facade->removeMediator("room");
        facade->registerMediator(make<Screen>("late", log));
    };
    facade->sendNotification("OPEN");
    EXPECT_THAT(log, ElementsAre("a OPEN ", "room out", "late in", "a done", "room OPEN ", "room done"));
    EXPECT_FALSE(watched.alive());

    log.clear();
    a->then = nullptr;
    facade->sendNotification("OPEN");
    EXPECT_THAT(log, ElementsAre("a OPEN ", "a done", "late OPEN ", "late done"));
}

TEST_F(FacadeTest, RefusesATakenNameAndForgetsARemovedOne) {
    auto first = screen("hall");
    // The refused mediator must neither log "in" nor be sent "OTHER"; the log staying empty shows
    // both.
    facade->registerMediator(make<Screen>("hall", log, std::vector<std::string>{"OTHER"}));
    EXPECT_EQ(facade->retrieveMediator("hall"), first);
    facade->sendNotification("OTHER");
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(facade->removeMediator("hall"), first);
    EXPECT_FALSE(facade->removeMediator("hall"));
    EXPECT_FALSE(facade->retrieveProxy("hall"));
    facade->sendNotification("OPEN");
    EXPECT_THAT(log, ElementsAre("hall out"));
}

TEST_F(FacadeTest, CommandsRunAfterTheMediatorsEachTimeAnew) {
    struct Start : Command {
        explicit Start(Lines& log) : log(log) {}
        void execute(const Notification& notification) override {
            log.push_back("command " + std::to_string(++runs) + " " + notification.body.toText());
            Facade::current().registerProxy(make<Proxy>("LoginProxy", 5));
        }
        Lines& log;
        // Counted on the object, so "command 1" after both sends shows that each send made a new
        // command.
        int runs = 0;
    };
    screen("a");
    facade->registerCommand("OPEN", [&]() -> Ref<Command> { return make<Start>(log); });
    facade->sendNotification("OPEN", 1);
    facade->sendNotification("OPEN", 2);
    EXPECT_THAT(log, ElementsAre("a OPEN 1", "a done", "command 1 1", "a OPEN 2", "a done", "command 1 2"));
    EXPECT_EQ(facade->retrieveProxy("LoginProxy")->data.toInt32(), 5);
}

TEST_F(FacadeTest, AnErrorGoesToTheSender) {
    screen("a")->then = [] { throw Error("broken"); };
    EXPECT_THROW(facade->sendNotification("OPEN"), Error);
}
