#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/services/StorageRecord.h"
#include "sample/World.h"

#include <cstdio>

namespace qm::sample {

/// Keeps players and clans from one run of the server to the next. Each has an entry in the local storage, with the
/// members that `LASTS` names.
class Memory : public Object {
public:
    /// Throws `IoError` when the storage can't be used, `InUse` when another server uses it.
    explicit Memory(World& world);
    struct InUse : Error {
        using Error::Error;
    };
    ~Memory() override;

    /// Restores all players and clans; the world's clock must be set before. From then on they are written every two
    /// seconds while somebody plays.
    void recall();
    void write();
    bool keepsTime = true; // whether `write` stores the server's time, so that the next run can continue from it

private:
    void tick();

    World& world_;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> lock_;
    const Ref<StorageRecord> record_;
    CallId ticks_ = 0;
    /// `played_`: whether somebody played at the last `tick`. `failed_`: whether the last `write` failed.
    bool played_ = false, failed_ = false;
};

} // namespace qm::sample
