/*
 * Turns the running edition's entries of two XML files into lists of objects; each call replaces
 * its own list and leaves the other alone.
 */
#include "config/ActConfig.h"

#include "config/EditionEntries.h"
#include "mvc/vo/act/ActivityVO.h"

namespace qm {

namespace {
// T needs a default constructor and a parserXml that takes the entry.
template <class T>
std::vector<Ref<T>> read(const Xml& file) {
    std::vector<Ref<T>> list;
    for (const Xml& entry : editionEntries(file)) {
        list.push_back(make<T>());
        list.back()->parserXml(entry);
    }
    return list;
}
} // namespace

void ActConfig::fill(const Xml& file) { s().imgs = read<ActivityVO>(file); }
void ActConfig::fillGifts(const Xml& file) { s().codeGifts = read<CodeGiftVO>(file); }

} // namespace qm
