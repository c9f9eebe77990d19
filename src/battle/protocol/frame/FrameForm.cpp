/*
 * Codes the kinds of field that frames add to `ByteForm`. Each method asks `reading()` for its
 * direction, so one `layout` serves writer and reader alike.
 */
#include "battle/protocol/frame/FrameForm.h"

#include "platform/core/Text.h"

namespace qm {

FrameForm& FrameForm::utf(std::string& text) {
    if (reading()) text = buffer_.readUTF();
    else buffer_.writeUTF(cutUtf8(text, 65535));
    return *this;
}

FrameForm& FrameForm::bytes(Ref<ByteArray>& data) {
    if (reading()) {
        data = buffer_.readBytes(buffer_.readUint16());
    } else {
        const uint32_t length = data ? data->length() : 0;
        // Thrown before the count is written, since 16 bits can't hold more.
        if (length > 65535) throw RangeError("a message of " + std::to_string(length) + " bytes in a frame");
        buffer_.writeInt16(static_cast<int32_t>(length));
        if (length > 0) buffer_.writeBytes(data->view());
    }
    return *this;
}

FrameForm& FrameForm::digits(std::string& battleId) {
    // Text passes through a number, so its spelling may change: "007" comes back as "7".
    int32_t number = reading() ? 0 : Value(battleId).toInt32();
    i32(number);
    if (reading()) battleId = std::to_string(number);
    return *this;
}

FrameForm& FrameForm::transform(Transform& trm) {
    for (double& component : trm) f32(component);
    return *this;
}

void FrameRecord::encode(ByteArray& ba) {
    // The code stands outside `layout`, because a reader needs it to choose the record before
    // reading fields.
    ba.writeInt8(type);
    FrameForm form(ba, FrameForm::Way::write);
    layout(form);
}

} // namespace qm
