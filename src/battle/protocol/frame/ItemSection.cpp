/*
 * Queues records for a frame and writes them between two marks, then reads them back one by one.
 * `add` fills the queue and `encode` drains it, while `decode` is static and leaves the queue
 * alone.
 */
#include "battle/protocol/frame/ItemSection.h"

namespace qm {

static void mark(ByteArray& ba, char letter, char end) {
    ba.writeInt8(letter);
    ba.writeInt8(end);
}

void ItemSection::add(const Ref<FrameRecord>& record) {
    if (!record) throw ArgumentError("no record for the frame");
    records_.push_back(record);
}

void ItemSection::encode(ByteArray& ba) {
    // Both marks are written even for an empty queue: with the letter 'n' that gives n, s, n, e.
    mark(ba, letter_, 's');
    while (!records_.empty()) {
        const Ref<FrameRecord> record = records_.front();
        records_.pop_front(); // first, or one that can't be written would spoil every later frame too
        record->encode(ba);
    }
    mark(ba, letter_, 'e');
}

void ItemSection::decode(char letter, Make make, ByteArray& ba,
                         const std::function<void(const Ref<FrameRecord>&)>& apply) {
    auto skips = [&](char mark) {
        // Moves on only if both bytes match, so a failed try leaves the position for the next
        // read.
        if (ba.bytesAvailable() < 2 || ba.at(ba.position()) != letter || ba.at(ba.position() + 1) != mark) return false;
        ba.setPosition(ba.position() + 2);
        return true;
    };
    if (!skips('s')) return;
    while (!skips('e')) {
        Ref<FrameRecord> record = make(ba.readUint8());
        FrameForm form(ba, FrameForm::Way::read);
        // Must consume exactly what the writer's `layout` produced, or the next code is read from
        // the wrong byte.
        record->layout(form);
        apply(record);
    }
}

} // namespace qm
