/*
 * Checks counted references, shared lists and the objects that each worker keeps for itself. The
 * Ref tests deal with the edges of an object's life: a reference through an interface, weak keys
 * that outlast their object, and constructors that throw. The PerWorker tests let small types
 * write into a journal, so that the order in which they are told of the end and destroyed can be
 * read from its lines.
 */
#include "platform/core/Function.h"
#include "platform/core/List.h"
#include "platform/core/PerWorker.h"

#include <gmock/gmock.h>

#include <thread>
#include <unordered_map>

using testing::ElementsAre;

namespace {

// It does not derive from Object, so a Ref to it has to keep the whole Thing alive through the
// object behind the interface.
struct Named {
    virtual ~Named() = default;
    virtual std::string name() const = 0;
};
struct Thing : Object, Named {
    std::string name() const override { return "thing"; }
};
struct Other : Object {};

TEST(Ref, AccessAndCastsOfNullAndInterfaces) {
    Ref<Thing> thing = make<Thing>(), none;
    Ref<Named> named = thing; // an interface without counts of its own
    // From here on the interface reference alone keeps the object, so the call below would reach
    // freed memory if it did not count.
    thing = nullptr;
    EXPECT_EQ(named->name(), "thing");
    EXPECT_EQ(named.as<Thing>(), named);
    EXPECT_FALSE(named.as<Other>());
    EXPECT_THROW(castTo<Other>(named), TypeError);
    // A null reference passes any cast and stays null; the type error is for an object of the
    // wrong type.
    EXPECT_FALSE(castTo<Other>(none));
    EXPECT_THROW(none->name(), NullReference);
}

TEST(Ref, WeakOneIsAKeyAfterTheEnd) {
    std::unordered_map<WeakRef<Other>, int> ages;
    // The new object ends with this statement and its weak key stays. Were its address handed out
    // again, two keys would be equal and fewer than 100 entries would remain.
    for (int i = 0; i < 100; ++i) ages[make<Other>()] = i; // no memory is used twice while a key stands for it
    EXPECT_EQ(ages.size(), 100u);
    EXPECT_FALSE(ages.begin()->first.lock());
}

struct Half : Object {
    explicit Half(std::vector<Function<void()>>& handlers) : payload(1000, 'x') {
        // Both handlers leave the constructor through the caller's vector before the throw, so
        // they outlive the object they point to.
        handlers = {bind(this, &Half::call), hold(this, &Half::call)};
        throw Error("half made");
    }
    void call() { FAIL(); }
    std::string payload;
};
TEST(Ref, NothingReachesAnObjectWhoseConstructorThrew) {
    std::vector<Function<void()>> handlers;
    EXPECT_THROW(make<Half>(handlers), Error);
    ASSERT_EQ(handlers.size(), 2u);
    for (auto& handler : handlers) {
        EXPECT_FALSE(handler);
        // An ended target makes the handler false and calling it does nothing; reaching call()
        // would fail the test.
        handler();
    }
}

struct Numbered : Object {
    explicit Numbered(int number) : number(number) {}
    int number;
};
struct Indexed : Numbered {
    // The argument is worked out before the base is constructed. Index 1 lies outside the one-item
    // vector, so the exception comes when not even the Object part exists.
    explicit Indexed(int index) : Numbered(std::vector{7}.at(static_cast<size_t>(index))) {}
};
TEST(Ref, AnArgumentMayThrowBeforeThereIsAnObject) {
    for (int i = 0; i < 3; ++i) { // the memory holds what was there before
        EXPECT_EQ(make<Indexed>(0)->number, 7);
        EXPECT_THROW(make<Indexed>(1), std::out_of_range);
    }
}

TEST(List, CopiesShareItemsAndNullIsNotEmpty) {
    List<int> none, list = {1, 2}, same = list;
    same.push(3);
    EXPECT_EQ(list.size(), 3);
    // Lists are equal when they share their items, so a clone with the same numbers is a different
    // list.
    EXPECT_TRUE(list == same && !(list == list.clone()));
    EXPECT_TRUE(none.none() && !List<int>::of().none());
    EXPECT_EQ(list.get(3), 0);
    EXPECT_EQ(list.get(-1), 0);
    EXPECT_THROW(list.at(3), RangeError);
    // The handler empties the list that is being walked, so each() must cope with items that
    // vanish under it.
    list.each([&](int) { list.clear(); });
    EXPECT_TRUE(same.empty());
    // Setting on a null list creates it, and the places before the index are filled with 0.
    none.set(2, 5);
    EXPECT_THAT(none.items(), ElementsAre(0, 0, 5));
}

// --- Statics of a worker -----------------------------------------------------------------------------------------

struct Journal {
    std::vector<std::string> lines;
};
struct First {
    ~First() { journal->push_back("~first"); }
    void dispose() { journal->push_back("first"); }
    std::vector<std::string>* journal = &perWorker<Journal>().lines;
};
struct Second : Object {
    ~Second() override { journal->push_back("~second"); }
    // The size is read before the line is added, hence "second of 0". Asking for First here shows
    // that it is still alive while others are being disposed.
    void dispose() { journal->push_back("second of " + std::to_string(perWorker<First>().journal->size())); }
    std::vector<std::string>* journal = &perWorker<Journal>().lines;
};
struct Circular {
    // Asks for the object that is just being made, which has to end in an Error and not in endless
    // recursion.
    Circular() { perWorker<Circular>(); }
};

TEST(PerWorker, TellsAllBeforeItEndsThemInReverse) {
    std::vector<std::string> lines;
    {
        WorkerStatics statics;
        // Both journals are turned to the local vector, which outlives the statics and can
        // therefore take the lines of the destructors. Second was made last, so it comes first in
        // both rounds, and the destructors start after every dispose() is done.
        perWorker<First>().journal = &lines;
        perWorker<Second>().journal = &lines;
        EXPECT_EQ(&perWorker<First>(), &perWorker<First>());
    }
    EXPECT_THAT(lines, ElementsAre("second of 0", "first", "~second", "~first"));
}
TEST(PerWorker, RefusesASecondOneAndOtherThreads) {
    EXPECT_THROW(perWorker<Circular>(), Error);
    // A thread without WorkerStatics has no place for such objects and gets an Error; the thread
    // below brings its own and receives another Journal.
    std::thread([] { EXPECT_THROW(perWorker<Journal>(), Error); }).join();
    Journal* mine = &perWorker<Journal>();
    std::thread([&] {
        WorkerStatics statics;
        EXPECT_NE(&perWorker<Journal>(), mine);
    }).join();
}

} // namespace
