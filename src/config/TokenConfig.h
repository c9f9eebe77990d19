#pragma once
#include "platform/core/ByteArray.h"
#include "platform/data/Xml.h"

namespace qm {

/// What installing a desktop shortcut needs, from the resource server. The token is a credential: never log it.
struct TokenConfig {
    static TokenConfig& instance();

    Ref<ByteArray> token;
    Xml strings; // texts of the installer
    Ref<ByteArray> icon;
};

} // namespace qm
