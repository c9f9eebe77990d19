/*
 * Reads the pages of the activity screen from XML, and code gifts likewise. A page parses its
 * tabs, buttons and tips through parseAll, and a tab parses its own buttons the same way, so the
 * objects form a tree like that of the elements.
 */
#include "mvc/vo/act/ActivityVO.h"

#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "platform/core/Text.h"

namespace qm {

namespace {
// T needs a default constructor and a parserXml; the records keep the order of the elements.
template <class T>
std::vector<Ref<T>> parseAll(const std::vector<Xml>& elements) {
    std::vector<Ref<T>> records;
    for (const Xml& element : elements) {
        records.push_back(make<T>());
        records.back()->parserXml(element);
    }
    return records;
}
AssetFolder pictures() { return AssetFolder::of("assets/act", "actassetsPic"); }
} // namespace

void ActButtonVo::parserXml(const Xml& element) {
    read(element, "name", name, "normal", normal, "over", over, "down", down, "x", x, "y", y, "type", type, "propId",
         propId, "url", url, "page", page);
}

void ActTabVo::parserXml(const Xml& element) {
    // The button's parserXml is not called, so type, propId and page keep their defaults in a tab.
    read(element, "name", name, "normal", normal, "over", over, "down", down, "x", x, "y", y, "url", url, "bgX", bgX,
         "bgY", bgY);
    btns = parseAll<ActButtonVo>(element.children("button"));
}
std::string ActTabVo::getUrl() const { return pictures().url(url); }
std::string ActTabVo::getUrl_backup() const { return pictures().backup(url); }

void ActTipVo::parserXml(const Xml& element) {
    read(element, "name", name, "x", x, "y", y, "url", url);
    // Carriage returns go first so that each line end is a single "\n": "\r\nHello\r\nBye" ends up
    // as "Hello\nBye".
    tip = replaceAll(element.text(), "\r", "");
    // The text begins on the line after the tag.
    if (const size_t lineEnd = tip.find('\n'); lineEnd != std::string::npos) tip.erase(lineEnd, 1);
}

void ActivityVO::parserXml(const Xml& element) {
    read(element, "p", platform, "name", name, "url", url, "isNew", isNew);
    tabs = parseAll<ActTabVo>(element.children("tab"));
    btns = parseAll<ActButtonVo>(element.children("button"));
    tips = parseAll<ActTipVo>(element.children("tip"));
}

// The id attribute is a list parted by blanks.
void CodeGiftVO::parserXml(const Xml& element) { read(element, "p", platform, "name", name, "type", type, "id", id); }

} // namespace qm
