// The main function of every test program. Each test gets a worker of its own, made before its fixture and ended after
// it: a fresh event loop and fresh statics. Below the loop's folder there are only the statics.
#include <gmock/gmock.h>

#include <iostream>
#include <memory>

#ifdef WITH_LOOP
#include "platform/loop/EventLoop.h"
using TestWorker = EventLoop;
#else
#include "platform/core/PerWorker.h"
using TestWorker = WorkerStatics;
#endif

class FreshWorkers : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { worker_ = std::make_unique<TestWorker>(); }
    void OnTestEnd(const testing::TestInfo&) override { worker_.reset(); }
    std::unique_ptr<TestWorker> worker_;
};

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshWorkers);
    const int result = RUN_ALL_TESTS();
    if (testing::UnitTest::GetInstance()->test_to_run_count() > 0) return result;
    std::cout << "No test is called " << GTEST_FLAG_GET(filter) << "\n";
    return 77; // skipped, for ctest
}
