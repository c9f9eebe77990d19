/*
 * Turns named string values and an optional picture into one web request, and reduces its outcome
 * to a single bool. A caller gets the target from address, puts the result of sign among the
 * values, then hands both to beiqiaosend. Nothing is kept between calls: the settings are read
 * anew each time.
 */
#include "mvc/models/chirpservicce/BeiqiaoUtil.h"

#include "platform/services/Settings.h"
#include "platform/services/UrlLoader.h"
#include "util/HttpPostData.h"

namespace qm {

static std::string setting(std::string_view key) { return Settings::text(key).value_or(""); }

std::string BeiqiaoUtil::address(std::string_view action) {
    const std::string provider = setting("service.url");
    return provider.empty() ? "" : provider + "/admin.php?c=InterfaceWorkOrder&a=" + std::string(action);
}

std::string BeiqiaoUtil::SERVER_MARKING() { return setting("service.marking"); }

/// The provider hashes the low byte of each 16-bit unit, not UTF-8.
std::string BeiqiaoUtil::sign(const std::string& time, const std::string& name) {
    std::vector<uint8_t> bytes;
    // The order of time, game id, name and key is part of the signature. A character such as
    // U+4E2D contributes only 0x2D.
    for (char16_t unit : toUtf16(time + toText(GAMEID) + name + setting("service.key")))
        bytes.push_back(static_cast<uint8_t>(unit & 0xFF));
    return md5Hex(bytes);
}

void BeiqiaoUtil::beiqiaosend(const HashMap<std::string>& map, const std::string& url, const Ref<ByteArray>& image,
                              const Function<void(bool)>& onAnswer) {
    HttpPostData form;
    for (const std::string& key : map.keys()) form.addParameter(key, map.getValue(key));
    if (image) form.addFile("image", *image, "image.png", "image/png");
    form.close();
    Ref<UrlRequest> request = make<UrlRequest>(url);
    form.bind(*request);

    Ref<UrlLoader> loader = make<UrlLoader>();
    loader->addEventListener(UrlLoader::COMPLETE, [onAnswer](Event& event) {
        // A completed request can still carry an error status: 404 answers false, 204 true.
        const int status = event.target.as<UrlLoader>()->httpStatus();
        onAnswer(status >= 200 && status < 300);
    });
    for (std::string_view failure : {UrlLoader::IO_ERROR, UrlLoader::SECURITY_ERROR})
        loader->addEventListener(failure, [onAnswer] { onAnswer(false); });
    loader->load(request);
}

} // namespace qm
