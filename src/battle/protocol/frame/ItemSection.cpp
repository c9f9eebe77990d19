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
    mark(ba, letter_, 's');
    for (size_t i = 0; i < records_.size(); ++i) Ref(records_[i])->encode(ba);
    records_.clear();
    mark(ba, letter_, 'e');
}

void ItemSection::decode(char letter, Make make, ByteArray& ba,
                         const std::function<void(const Ref<FrameRecord>&)>& apply) {
    auto skips = [&](char mark) {
        if (ba.bytesAvailable() < 2 || ba.at(ba.position()) != letter || ba.at(ba.position() + 1) != mark) return false;
        ba.setPosition(ba.position() + 2);
        return true;
    };
    if (!skips('s')) return;
    while (!skips('e')) {
        Ref<FrameRecord> record = make(ba.readUint8());
        FrameForm form(ba, FrameForm::Way::read);
        record->layout(form);
        apply(record);
    }
}

} // namespace qm
