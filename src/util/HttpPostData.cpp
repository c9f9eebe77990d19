/*
 * Writes a multipart form body piece by piece into one buffer. Each parameter or file opens with
 * startPart, which writes the boundary line and the part's first header, and ends with a line
 * break, so that the next boundary starts a line. close writes the end mark, and only then does
 * bind hand the body to a request.
 */
#include "util/HttpPostData.h"

#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/services/Random.h"
#include "platform/services/UrlRequest.h"

namespace qm {

namespace {
struct Boundary {
    // The random token makes it very unlikely that a part's content contains the boundary.
    std::string text = "--" + Random::secureToken(32);
};

std::string quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

/// One byte a character, as the headers of a part want it.
std::string singleBytes(std::string_view text) {
    std::string bytes;
    // U+00E9 becomes the single byte E9; of a character above 255 only the low byte stays.
    for (char16_t c : toUtf16(text)) bytes += static_cast<char>(c & 0xFF);
    return bytes;
}
} // namespace

const std::string& HttpPostData::BOUNDARY() { return perWorker<Boundary>().text; }

void HttpPostData::writeLine(std::string_view text) {
    body_->writeUTFBytes(text);
    body_->writeInt16(LINEBREAK_SHORT);
}

void HttpPostData::startPart(std::string_view disposition) {
    // Tested before anything is written, so a refused part leaves the body as it was.
    if (closed_) throw Error("Post data has already been closed.");
    writeLine(BOUNDARY());
    writeLine(singleBytes("Content-Disposition: form-data; " + std::string(disposition)));
}

void HttpPostData::addParameter(std::string_view name, std::string_view value) {
    startPart("name=" + quoted(name));
    writeLine();
    writeLine(value);
}

void HttpPostData::addFile(std::string_view name, const ByteArray& data, std::string_view filename,
                           std::string_view contentType) {
    startPart("name=" + quoted(name) + "; filename=" + quoted(filename.empty() ? name : filename));
    writeLine(singleBytes("Content-Type: " + std::string(contentType)));
    // The empty line ends the part's headers; what follows is content.
    writeLine();
    body_->writeBytes(data.view());
    writeLine();
}

void HttpPostData::close() {
    // A second call must not write a second end mark.
    if (closed_) return;
    body_->writeUTFBytes(BOUNDARY());
    body_->writeInt16(DOUBLEDASH_SHORT);
    writeLine();
    closed_ = true;
}

// The header names the boundary without the two dashes that precede it in the body.
std::string HttpPostData::contentType() const { return "multipart/form-data; boundary=" + BOUNDARY().substr(2); }

Ref<ByteArray> HttpPostData::getData(bool ensureClosed) {
    if (ensureClosed) close();
    // The caller shares this buffer: parts added later show up in it too.
    return body_;
}

void HttpPostData::bind(UrlRequest& request) const {
    if (!closed_) throw Error("Post data has not been closed yet.");
    request.headers.emplace_back("Cache-Control", "no-cache");
    request.contentType = contentType();
    request.method = "POST";
    request.body = body_;
}

} // namespace qm
