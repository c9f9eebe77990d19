/*
 * Swaps the fonts named in a field's format for those registered under them in a table of the
 * current worker. The table is read when a field is prepared, so a font has to be registered
 * before that.
 */
#include "uikit/manager/FontsManager.h"

#include "platform/core/PerWorker.h"
#include "platform/display/tree/TextField.h"

namespace qm {

FontsManager::Statics& FontsManager::s() { return perWorker<Statics>(); }

void FontsManager::registerEmbedFont(const std::string& fontName, const std::string& alias) {
    s().embedFonts[fontName] = alias;
}

void FontsManager::setStrictSized(const Ref<TextField>& field) {
    field->setSelectable(false);
    field->pointer = false;
    auto alias = s().embedFonts.find(field->format().font);
    if (alias == s().embedFonts.end()) return;
    // The format is copied and set as a whole, so that everything but the font stays as it was.
    TextFormat format = field->format();
    format.font = alias->second;
    field->setFormat(format);
}

void FontsManager::setFixedWidth(const Ref<TextField>& field) {
    setStrictSized(field);
    switch (field->format().align) {
    case TextAlign::left: field->setAutoSize(AutoSize::left); break;
    case TextAlign::centre: field->setAutoSize(AutoSize::centre); break;
    case TextAlign::right: field->setAutoSize(AutoSize::right); break;
    // Justified text keeps the auto size that the field already has.
    case TextAlign::justify: break;
    }
    field->setMultiline(false);
    field->setWordWrap(false);
}

} // namespace qm
