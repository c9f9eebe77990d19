/*
 * Moves single fields between a record and a ByteArray, in the direction fixed when the form is
 * built. Each method reads into or writes from the field it is given and returns the form, so the
 * chain of calls in a layout is itself the order of the bytes.
 */
#include "zgamenet/logicServerData/ByteForm.h"

#include "zgamenet/logicServerData/CompressUtil.h"

namespace qm {

ByteForm& ByteForm::flag(bool& field) {
    if (reading_) field = bytes_.readBoolean();
    else bytes_.writeBoolean(field);
    return *this;
}
ByteForm& ByteForm::i8(int32_t& field) {
    if (reading_) field = bytes_.readInt8();
    else bytes_.writeInt8(field);
    return *this;
}
// Reads 0 to 255 but writes through the signed call: just the low eight bits go out, so 200 leaves
// as 0xC8 and comes back as 200.
ByteForm& ByteForm::u8(double& field) {
    if (reading_) field = bytes_.readUint8();
    else bytes_.writeInt8(toInt32(field));
    return *this;
}
ByteForm& ByteForm::i16(int32_t& field) {
    if (reading_) field = bytes_.readInt16();
    else bytes_.writeInt16(field);
    return *this;
}
ByteForm& ByteForm::i16(double& field) {
    if (reading_) field = bytes_.readInt16();
    else bytes_.writeInt16(toInt32(field));
    return *this;
}
ByteForm& ByteForm::i32(int32_t& field) {
    if (reading_) field = bytes_.readInt32();
    else bytes_.writeInt32(field);
    return *this;
}
ByteForm& ByteForm::u32(uint32_t& field) {
    if (reading_) field = bytes_.readUint32();
    else bytes_.writeUint32(field);
    return *this;
}
ByteForm& ByteForm::u24(int32_t& field) {
    if (reading_) field = CompressUtil::decompressInt3(bytes_);
    else CompressUtil::compressInt3(bytes_, field);
    return *this;
}
ByteForm& ByteForm::f32(double& field) {
    if (reading_) field = bytes_.readFloat();
    else bytes_.writeFloat(field);
    return *this;
}
ByteForm& ByteForm::f64(double& field) {
    if (reading_) field = bytes_.readDouble();
    else bytes_.writeDouble(field);
    return *this;
}
ByteForm& ByteForm::cnum(double& field) {
    if (reading_) field = CompressUtil::decompressNumber(bytes_);
    else CompressUtil::compressNumber(bytes_, field);
    return *this;
}
ByteForm& ByteForm::utf(std::string& field) {
    if (reading_) field = bytes_.readUTF();
    else bytes_.writeUTF(field);
    return *this;
}
ByteForm& ByteForm::held8(int32_t& field) {
    // Clamped in a copy, so writing leaves the record's own sum alone: 200 goes out as 127, where
    // its low byte would be read back as -56.
    int32_t coded = std::clamp(field, -128, 127);
    i8(coded);
    if (reading_) field = coded;
    return *this;
}
ByteForm& ByteForm::held16(int32_t& field) {
    // As in held8: 40000 goes out as 32767 instead of coming back as -25536.
    int32_t coded = std::clamp(field, -32768, 32767);
    i16(coded);
    if (reading_) field = coded;
    return *this;
}

} // namespace qm
