#pragma once
#include "platform/core/Value.h"

namespace qm {

/// The battle messages' byte coding: the first byte names the message, and two number codings save bytes.
struct CompressUtil {
    /// The message that the bytes hold. Anything else, and bytes with an unknown id, come back as they are.
    static Value decode(const Value& message);
    /// The bytes of a battle message that the server may send as an object. Anything else comes back as it is.
    static Value encode(const Value& message);

    /// Two bytes: sign and 7-bit mantissa, then a decimal exponent. Carries two significant digits of a magnitude below
    /// 127.5; what is no number becomes 0.
    static void compressNumber(ByteArray& bytes, double number);
    static double decompressNumber(ByteArray& bytes);

    /// The low 24 bits; read back as 0 to 16,777,215.
    static void compressInt3(ByteArray& bytes, int32_t number);
    static int32_t decompressInt3(ByteArray& bytes);
};

} // namespace qm
