#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Function.h"
#include "platform/data/HashMap.h"

namespace qm {

/// Posts forms to the customer service, an outside provider. Settings: "service.url" is the provider's address,
/// "service.marking" names this game server to the provider, and "service.key" signs the forms.
struct BeiqiaoUtil {
    static constexpr int32_t GAMEID = 54;
    static std::string address(std::string_view action); // "" without a provider
    static std::string SERVER_MARKING();
    static std::string sign(const std::string& time, const std::string& name);

    /// Posts the entries of `map` in their order, and `image` unless null. `onAnswer` gets whether that succeeded.
    static void beiqiaosend(const HashMap<std::string>& map, const std::string& url, const Ref<ByteArray>& image,
                            const Function<void(bool)>& onAnswer);
};

} // namespace qm
