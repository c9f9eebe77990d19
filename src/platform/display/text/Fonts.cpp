/*
 * Builds a private Fontconfig configuration from XML held in memory, and from it a Pango font map
 * and a context that lay out text without hinting and with grey smoothing. The constructor gives
 * the configuration to the map before it creates the context. Looking up a family needs none of
 * this, as it only searches a table compiled in from a list.
 */
#include "platform/display/text/Fonts.h"

#include "platform/core/Errors.h"
#include "platform/core/PerWorker.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <array>

namespace {

constexpr std::array names{
#define FONT(name, family) std::pair<std::string_view, const char*>{name, family},
#include "content/fonts/names"
#undef FONT
};

// The second rule slants upright faces when a slanted one was asked for: its matrix moves a point
// 10 units above the baseline 2 units to the right.
constexpr const char* setup = R"(<?xml version="1.0"?>
<fontconfig>
  <dir>/usr/share/fonts/opentype/noto</dir>
  <cachedir>/var/cache/fontconfig</cachedir>
  <cachedir prefix="xdg">fontconfig</cachedir>
  <match target="pattern">
    <edit name="antialias" mode="assign"><bool>true</bool></edit>
    <edit name="hinting" mode="assign"><bool>false</bool></edit>
    <edit name="autohint" mode="assign"><bool>false</bool></edit>
    <edit name="hintstyle" mode="assign"><const>hintnone</const></edit>
    <edit name="rgba" mode="assign"><const>none</const></edit>
  </match>
  <match target="font">
    <test name="slant"><const>roman</const></test>
    <test target="pattern" name="slant" compare="not_eq"><const>roman</const></test>
    <edit name="matrix" mode="assign">
      <times><name>matrix</name><matrix><double>1</double><double>0.2</double><double>0</double><double>1</double></matrix></times>
    </edit>
    <edit name="slant" mode="assign"><const>oblique</const></edit>
  </match>
</fontconfig>)";

// The caller owns the returned reference and must destroy it.
FcConfig* readSetup() {
    FcConfig* config = FcConfigCreate();
    if (!FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(setup), FcTrue) ||
        !FcConfigBuildFonts(config))
        throw Error("the fonts can't be set up");
    return config;
}

} // namespace

Fonts& Fonts::instance() { return perWorker<Fonts>(); }

Fonts::Fonts() {
    FcConfig* config = readSetup();
    map_ = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);
    pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map_), config);
    FcConfigDestroy(config); // the map holds its own reference
    // At 72 dots per inch a point is one pixel, so font sizes count in pixels.
    pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(map_), 72);
    context_ = pango_font_map_create_context(map_);

    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context_, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context_, FALSE);
    pango_context_set_language(context_, pango_language_from_string("zh-cn"));
}

Fonts::~Fonts() {
    g_object_unref(context_);
    g_object_unref(map_);
}

// An unknown name gets the first family of the list, so the order of the list matters.
const char* Fonts::family(std::string_view name) {
    for (auto& [known, family] : names)
        if (known == name) return family;
    return names.front().second;
}
