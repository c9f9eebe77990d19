/*
 * Builds a multipart form body from a field and two files and compares it byte for byte. Parts can
 * be added only until close writes the end mark, and only a closed body can be bound to a request.
 */
#include "util/HttpPostData.h"

#include "platform/services/UrlRequest.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(HttpPostData, BodyOfFieldsAndFiles) {
    HttpPostData::BOUNDARY();
    auto data = make<HttpPostData>();
    data->addParameter("a", "1 中");
    // The length is given because the data holds a zero byte, at which a plain literal would end.
    data->addFile("image", ByteArray(std::string_view("\xFF\0\r\n", 4)), "image.png", "image/png");
    data->addFile("log", ByteArray(std::string_view("x")));

    UrlRequest request("http://localhost/");
    EXPECT_THROW(data->bind(request), Error);
    data->close();
    // A second close must not write the end mark again.
    data->close();
    EXPECT_THROW(data->addParameter("b", "2"), Error);
    data->bind(request);

    const std::string& b = HttpPostData::BOUNDARY();
    EXPECT_EQ(b.size(), 34u);
    std::string image("\xFF\0\r\n", 4);
    EXPECT_EQ(request.body->toString(),
              b + "\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\n1 中\r\n" + b +
                  "\r\nContent-Disposition: form-data; name=\"image\"; filename=\"image.png\"\r\n"
                  "Content-Type: image/png\r\n\r\n" +
                  image + "\r\n" + b +
                  "\r\nContent-Disposition: form-data; name=\"log\"; filename=\"log\"\r\n"
                  "Content-Type: application/octet-stream\r\n\r\nx\r\n" +
                  b + "--\r\n");
    EXPECT_EQ(request.method, "POST");
    // The header names the boundary without the two dashes that lead each delimiter in the body.
    EXPECT_EQ(request.contentType, "multipart/form-data; boundary=" + b.substr(2));
}
