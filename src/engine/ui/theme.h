// The client's look by name: the colours, sizes and styles of data/resources/Theme.json, and the glyphs beside it.
// Layouts use the same names (docs/layouts.md). An unknown name is a FormatError that lists the known ones.

#pragma once

#include <string_view>

#include "engine/graphics/sprite.h"
#include "engine/scene/layout.h"
#include "engine/values/color.h"

namespace engine {

class Component;

Color ThemeColor(std::string_view name);
float ThemeSize(std::string_view name);

// data/resources/Glyphs/NAME.svg. Glyphs are white, so an Image's colour tints them.
SpritePtr Glyph(std::string_view name);
// With the colour built in, for pictures that are shown untinted: { "glyph": "coin", "color": "warning" } in a bundle.
TexturePtr TintedGlyph(std::string_view name, const Color& color);
// Its SVG elements, 64 units square, for composing larger pictures.
std::string GlyphShapes(std::string_view name, const Color& color);
std::string SvgColor(const Color& color);

const Layout& ThemeStyle(std::string_view name);
// The layout over the styles that its "@style" names, without that key.
Layout Styled(const Layout& layout);
// What a text, picture or control looks like where no layout says otherwise; nothing for other components.
const Layout& DefaultStyle(Component& component);

}  // namespace engine
