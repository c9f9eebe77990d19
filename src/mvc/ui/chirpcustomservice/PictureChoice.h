#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Ref.h"

class TextField;

namespace qm {

/// A picture file that the player attaches to a message. The text field `show` displays its name.
class PictureChoice : public Object {
public:
    void choose(const Ref<TextField>& show);               // a new choice replaces the old one; cancelling keeps it
    const Ref<ByteArray>& bytes() const { return bytes_; } // null until the file is loaded

private:
    Ref<ByteArray> bytes_;
};

} // namespace qm
