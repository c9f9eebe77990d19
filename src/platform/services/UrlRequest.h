#pragma once
#include "platform/core/ByteArray.h"

#include <string>
#include <utility>
#include <vector>

/// What a `UrlLoader` asks for.
class UrlRequest : public Object {
public:
    explicit UrlRequest(std::string address = "") : url(std::move(address)) {}

    std::string url;
    std::string method = "GET";
    std::vector<std::pair<std::string, std::string>> headers;
    std::string contentType = "application/x-www-form-urlencoded"; // of the body
    Ref<ByteArray> body;                                           // not sent with GET
};
