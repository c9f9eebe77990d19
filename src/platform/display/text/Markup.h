#pragma once
#include "platform/display/text/TextLayout.h"

/// Reads paragraphs (<p> or <textformat>, both with align and leading), line breaks (<br> or a line feed), <b>, <i>,
/// <u>, <font face size color>, <a href> and entities. Ignores other tags, such as <img>, but keeps the text in them.
/// Returns at least one paragraph.
std::vector<TextParagraph> readMarkup(std::string_view markup, const TextFormat& plain);

/// Splits text without markup into paragraphs at its line ends.
std::vector<TextParagraph> readPlain(std::string_view text, const TextFormat& format);
