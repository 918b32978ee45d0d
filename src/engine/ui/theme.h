// The client's theme: the named colours, sizes and styles in data/resources/Theme.json, and the glyphs beside it.
// Layouts use the same names (docs/layouts.md). An unknown name throws a FormatError that lists the known ones.

#pragma once

#include <string_view>

#include "engine/graphics/sprite.h"
#include "engine/scene/layout.h"
#include "engine/values/color.h"

namespace engine {

class Component;

Color ThemeColor(std::string_view name);
float ThemeSize(std::string_view name);

// Loads data/resources/Glyphs/NAME.svg. Glyphs are white, so that an Image's colour tints them.
SpritePtr Glyph(std::string_view name);
// Returns a coloured glyph, for pictures that are shown untinted: { "glyph": "coin", "color": "warning" } in a bundle.
TexturePtr TintedGlyph(std::string_view name, const Color& color);
// Returns the glyph's SVG elements in a 64 × 64 square, to compose larger pictures.
std::string GlyphShapes(std::string_view name, const Color& color);
std::string SvgColor(const Color& color);

const Layout& ThemeStyle(std::string_view name);
// Merges the styles that "@style" names into a layout, and removes that key.
Layout Styled(const Layout& layout);
// The default style of a text, picture or control; empty for other components.
const Layout& DefaultStyle(Component& component);

}  // namespace engine
