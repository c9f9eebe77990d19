#pragma once
#include "platform/core/ByteArray.h"

class UrlRequest;

namespace qm {

/// Builds a "multipart/form-data" body and binds it to a request: fields and files, `close`, `bind`. Adding to a closed
/// body or binding an open one throws and changes nothing.
class HttpPostData : public Object {
public:
    static constexpr int32_t LINEBREAK_SHORT = 0x0D0A, DOUBLEDASH_SHORT = 0x2D2D;
    /// "--" and 32 random characters, the same for all bodies of a worker.
    static const std::string& BOUNDARY();

    void addParameter(std::string_view name, std::string_view value);
    void addFile(std::string_view name, const ByteArray& data, std::string_view filename = "",
                 std::string_view contentType = "application/octet-stream"); // without a file name: the field's name
    void close();
    bool closed() const { return closed_; }

    std::string contentType() const;
    Ref<ByteArray> getData(bool ensureClosed = false);
    void bind(UrlRequest& request) const;

private:
    void startPart(std::string_view disposition);
    void writeLine(std::string_view text = "");

    Ref<ByteArray> body_ = make<ByteArray>();
    bool closed_ = false;
};

} // namespace qm
