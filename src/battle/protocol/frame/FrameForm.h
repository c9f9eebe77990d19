#pragma once
#include "platform/data/ForEach.h"
#include "zgamenet/logicServerData/ByteForm.h"

#include <array>

namespace qm {

/// Reads or writes a record of a frame, as `ByteForm` does a message. Frames never leave the process, but they must
/// never go wrong either: what doesn't fit its count is left out, so that the next record is found.
class FrameForm : public ByteForm {
public:
    using Transform = std::array<double, 12>; // three rows of four

    FrameForm(ByteArray& bytes, Way way) : ByteForm(bytes, way), buffer_(bytes) {}

    FrameForm& utf(std::string& text);        // cut between characters at 65,535 bytes
    FrameForm& bytes(Ref<ByteArray>& data);   // a count of 16 bits, the bytes as they are; absent is empty
    FrameForm& digits(std::string& battleId); // a number that both sides hold as text; none is 0
    FrameForm& transform(Transform& trm);

    /// A count of one byte, read signed, and the entries: of more than 127 the latest.
    template <class T>
    FrameForm& entries(List<T>& list) {
        int32_t count = std::min(list.size(), 127);
        const int32_t first = list.size() - count;
        i8(count);
        if (reading()) list = List<T>::of();
        for (int32_t i = 0; i < count; ++i) {
            T coded = reading() ? T{} : list.at(first + i);
            entry(coded);
            if (reading()) list.push(std::move(coded));
        }
        return *this;
    }

private:
    void entry(std::string& battleId) { digits(battleId); }
    template <class T>
    void entry(Ref<T>& record) {
        some(record)->layout(*this);
    }

    ByteArray& buffer_;
};

/// What a section of a frame is made of: a code, then the fields that `layout` names for writer and reader alike.
struct FrameRecord : Object {
    static constexpr int32_t TYPE_UNDEFINED = 0;
    int32_t type = TYPE_UNDEFINED;

    void encode(ByteArray& ba);
    virtual void layout(FrameForm&) {}
};

/// The C++ types behind the widths.
struct FrameType {
    using flag = bool;
    using i8 = int32_t;
    using i16 = int32_t;
    using i32 = int32_t;
    using u32 = uint32_t;
    using f32 = double;
    using utf = std::string;
    using bytes = Ref<ByteArray>;
    using digits = std::string;
    using transform = FrameForm::Transform;
    struct End {}; // closes a list of parameters
};

/// The code of a record and its fields, each a width, a name and maybe a default:
///
///     struct ShowCountDownData : UIData {
///         FRAME_RECORD(ShowCountDownData, TYPE_SHOWCOUNTDOWN, (i8, status), (f32, time, 3))
///     };
///
/// gives the members, a constructor that takes them in this order, and the layout.
#define FRAME_RECORD(Class, Code, ...)                                                    \
    static constexpr int32_t code = Code;                                                 \
    explicit Class(PLATFORM_FOR_EACH(FRAME_PARAMETER, __VA_ARGS__) FrameType::End = {}) { \
        type = code;                                                                      \
        PLATFORM_FOR_EACH(FRAME_TAKE, __VA_ARGS__)                                        \
    }                                                                                     \
    PLATFORM_FOR_EACH(FRAME_MEMBER, __VA_ARGS__)                                          \
    void layout([[maybe_unused]] FrameForm& form) override { PLATFORM_FOR_EACH(FRAME_CODE, __VA_ARGS__) }

#define FRAME_PARAMETER(field) FRAME_PARAMETER_ field
#define FRAME_PARAMETER_(width, name, ...) FrameType::width name = FrameType::width(__VA_ARGS__),
#define FRAME_TAKE(field) FRAME_TAKE_ field
#define FRAME_TAKE_(width, name, ...) this->name = std::move(name);
#define FRAME_MEMBER(field) FRAME_MEMBER_ field
#define FRAME_MEMBER_(width, name, ...) FrameType::width name;
#define FRAME_CODE(field) FRAME_CODE_ field
#define FRAME_CODE_(width, name, ...) form.width(name);

/// The records of a section: those that its reader can make, and that a function may be named for.
template <class Base, class... Records>
struct FrameRecords {
    template <class Record>
    static constexpr bool has = (std::is_same_v<Record, Records> || ...);

    /// An empty record of the class that has the code; a bare one for a code without fields or without a class.
    static Ref<FrameRecord> ofCode(int32_t code) {
        Ref<FrameRecord> made;
        const bool known = ((code == Records::code && (made = make<Records>())) || ...);
        if (!known) {
            made = make<Base>();
            made->type = code;
        }
        return made;
    }
};

} // namespace qm
