#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/services/StorageRecord.h"
#include "sample/World.h"

#include <cstdio>

namespace qm::sample {

/// Keeps what players have from one run of the server to the next: an entry of the local storage for each account and
/// each clan, of the members that `LASTS` names.
class Memory : public Object {
public:
    /// Throws `IoError` when the storage can't be used, or another server uses it.
    explicit Memory(World& world);
    ~Memory() override;

    /// Brings everybody back, once the world's clock is set. From now on all is written while somebody plays.
    void recall();
    void write();
    bool keepsTime = true; // the next run goes on from there

private:
    void tick();

    World& world_;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> lock_;
    const Ref<StorageRecord> record_;
    CallId ticks_ = 0;
    bool played_ = false, failed_ = false; // since the last time
};

} // namespace qm::sample
