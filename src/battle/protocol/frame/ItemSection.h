#pragma once
#include "battle/protocol/frame/FrameForm.h"

#include <deque>
#include <functional>

namespace qm {

/// The records that wait for the next frame, in the order added. In the frame they stand between two marks: the
/// section's letter with an "s", and with an "e". No code is as high as a letter, so no record looks like a mark.
class ItemSection {
public:
    explicit ItemSection(char letter) : letter_(letter) {}
    void encode(ByteArray& ba); // and forgets them

protected:
    void add(const Ref<FrameRecord>& record);
    void clear() { records_.clear(); }

    using Make = Ref<FrameRecord> (*)(int32_t code);
    /// Hands on each record as soon as it is read. Without the section at the buffer's position nothing is read.
    static void decode(char letter, Make make, ByteArray& ba,
                       const std::function<void(const Ref<FrameRecord>&)>& apply);

private:
    char letter_;
    std::deque<Ref<FrameRecord>> records_;
};

} // namespace qm
