/*
 * Builds an icon as layered SVG text: a rounded tile with a radial gradient, a backdrop shape, a
 * border and the glyph on top. IconSvg mixes the shades it needs with Darker and Lighter, then
 * fills the template that the Backdrop value selects by position, so kBackdrops needs an entry for
 * each enumerator. ShadedGlyph paints its top layer with url(#body), a gradient that IconSvg
 * defines, so its output works only inside that SVG.
 */
#include "world/art/icon_svg.h"

#include "engine/text/format.h"
#include "engine/ui/theme.h"

namespace world {
namespace {

// In the order of Backdrop. {0} is the colour, {1} a light and {2} a dark shade of it.
constexpr const char* kBackdrops[] = {
    "<circle cx='64' cy='64' r='46' fill='{1}' opacity='.12'/>",
    "<path d='M64 64L54 5h20zM64 64l59-10v20zM64 64l10 59H54zM64 64L5 74V54zM64 64l38-58 20 20zM64 64l58 38-20 20z"
    "M64 64l-38 58-20-20zM64 64L6 26 26 6z' fill='{1}' opacity='.2'/>",
    "<path d='M64 10l46 13v42q0 36-46 55-46-19-46-55V23z' fill='{1}' fill-opacity='.14' stroke='{1}' "
    "stroke-opacity='.4' stroke-width='2'/>",
    "<path d='M64 8l56 56-56 56L8 64z' fill='{1}' opacity='.13'/>"
    "<path d='M22 34l2 8 8 2-8 2-2 8-2-8-8-2 8-2zM106 68l2 9 9 2-9 2-2 9-2-9-9-2 9-2zM90 14l1 6 6 1-6 1-1 6-1-6-6-1 "
    "6-1z' fill='#fff' opacity='.8'/>",
    "<path d='M64 10l43 24v50l-43 24-43-24V34z' fill='{0}' stroke='#0a0c21' stroke-width='3'/>"
    "<path d='M64 12l41 23-41 24-41-24z' fill='{1}'/><path d='M105 35v48l-41 23V59z' fill='{2}' opacity='.7'/>"
    "<path d='M64 22l33 18v38L64 96 31 78V40z' fill='{2}'/>",
    "<path d='M5 84L84 5h22L5 106zM34 123l89-89v12l-77 77zM5 52L52 5h7L5 59z' fill='{1}' opacity='.18'/>",
    "<circle cx='64' cy='64' r='51' fill='none' stroke='{1}' stroke-opacity='.45' stroke-width='2'/>"
    "<circle cx='64' cy='64' r='43' fill='{2}' fill-opacity='.5' stroke='{1}' stroke-opacity='.25' stroke-width='5'/>",
};

// Draws the glyph in black, then swaps the text of that colour for `paint`, which can thus be a
// gradient reference instead of a plain colour. This relies on GlyphShapes writing black just as
// SvgColor does.
std::string ShapesPaintedWith(const char* glyph, std::string_view paint) {
  std::string shapes = engine::GlyphShapes(glyph, engine::kBlack);
  const std::string black = engine::SvgColor(engine::kBlack);
  // The search resumes behind the inserted paint, so the loop ends even if the paint contains the
  // text for black.
  for (size_t at = 0; (at = shapes.find(black, at)) != std::string::npos; at += paint.size())
    shapes.replace(at, black.size(), paint);
  return shapes;
}

// A glyph's secondary shapes are translucent, so the colour below the top layer becomes their colour.
std::string ShadedGlyph(const IconLook& look) {
  if (!*look.glyph) return {};
  const std::string dark = engine::GlyphShapes(look.glyph, engine::ThemeColor("well"));
  std::string layers;
  // Four shifted copies in the dark colour form the outline. The lower two are moved further,
  // which makes it heavier at the bottom, like a shadow.
  for (const char* offset : {"-1.4 -1", "1.4 -1", "-1.4 1.6", "1.6 2.4"})
    layers += engine::Format("<g transform='translate({0})'>{1}</g>", offset, dark);
  // The trim is laid down twice because translucent shapes let the outline through: at an opacity
  // of .4, two layers cover 1 - .6 * .6 = .64.
  const std::string trim = engine::GlyphShapes(look.glyph, Darker(look.material, 0.25f));
  return layers + trim + trim + ShapesPaintedWith(look.glyph, "url(#body)");
}

}  // namespace

// `share` is the way to the other colour: 0 changes nothing, and 0.85 leaves 15% of `color`.
engine::Color Darker(const engine::Color& color, float share) { return Lerp(color, engine::ThemeColor("well"), share); }
engine::Color Lighter(const engine::Color& color, float share) { return Lerp(color, engine::kWhite, share); }

std::string IconSvg(const IconLook& look) {
  using engine::SvgColor;
  // Stone has a darker ground and a smaller glyph, which has to fit the dark inner face of the
  // block. The point (32, 32) of the glyph lands on (64, 59), the middle of that face, which
  // reaches from y 22 to 96.
  const bool isStone = look.backdrop == Backdrop::Stone;
  // Both gradients use userSpaceOnUse, so all shapes of a glyph share one run of light instead of
  // each starting its own.
  const std::string gradients = engine::Format(
      "<radialGradient id='ground' gradientUnits='userSpaceOnUse' cx='64' cy='54' r='84'>"
      "<stop offset='0' stop-color='{0}'/><stop offset='1' stop-color='{1}'/></radialGradient>"
      "<linearGradient id='body' gradientUnits='userSpaceOnUse' x1='14' y1='6' x2='46' y2='62'>"
      "<stop offset='0' stop-color='#fff'/><stop offset='.45' stop-color='{2}'/><stop offset='1' stop-color='{3}'/>"
      "</linearGradient>",
      SvgColor(Darker(look.color, isStone ? 0.55f : 0.2f)), SvgColor(Darker(look.color, 0.85f)),
      SvgColor(Lighter(look.material, 0.55f)), SvgColor(look.material));
  const std::string backdrop = engine::Format(kBackdrops[static_cast<size_t>(look.backdrop)], SvgColor(look.color),
                                              SvgColor(Lighter(look.color, 0.55f)), SvgColor(Darker(look.color, 0.5f)));
  return engine::Format(
      "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 128 128'><defs>{0}</defs>"
      "<rect x='3' y='3' width='122' height='122' rx='17' fill='url(#ground)'/>{1}"
      "<rect x='3' y='3' width='122' height='122' rx='17' fill='none' stroke='{2}' stroke-width='4'/>"
      "<g transform='{3}'>{4}</g></svg>",
      gradients, backdrop, SvgColor(look.color),
      isStone ? "translate(40 35) scale(.75)" : "translate(22 20) scale(1.3)", ShadedGlyph(look));
}

}  // namespace world
