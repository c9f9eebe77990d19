#pragma once
#include "platform/core/PerWorker.h"

#include <string>

class Xml;

namespace qm {

/// Hints that show while a battle loads.
class LoadContentsConfig {
public:
    static LoadContentsConfig& instance() { return perWorker<LoadContentsConfig>(); }
    static void fill(const Xml& file);

    std::vector<std::string> contents;
};

} // namespace qm
