/*
 * Keeps two lists once per worker: the fill functions replace them, and readers reach them through
 * s(), which hands out a changeable reference.
 */
#pragma once
#include "platform/core/PerWorker.h"

class Xml;

namespace qm {

class ActivityVO;
class CodeGiftVO;

/// The activities of the running edition.
struct ActConfig {
    struct Statics {
        std::vector<Ref<ActivityVO>> imgs;
        std::vector<Ref<CodeGiftVO>> codeGifts;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
    static void fillGifts(const Xml& file);
};

} // namespace qm
