// Measures text with the system's fonts, and draws glyphs to bitmaps. It doesn't need OpenGL.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/ui/text_metrics.h"

namespace engine {

// While it exists, all texts are measured with the system's fonts.
class ScreenFont : public FontMetrics {
 public:
  ScreenFont() { SetFontMetrics(this); }
  ~ScreenFont() override { SetFontMetrics(&before); }
  ScreenFont(const ScreenFont&) = delete;
  ScreenFont& operator=(const ScreenFont&) = delete;

  void Shape(std::string_view font, std::span<const Letter> word, std::vector<ShapedGlyph>& glyphs) const override;
  float LineHeight(std::string_view font) const override;
  float Descent(std::string_view font) const override;

 private:
  const FontMetrics& before = CurrentFontMetrics();
};

// Glyph sizes and positions are rounded to quarters of a pixel.
inline constexpr int kGlyphSteps = 4;

struct GlyphKey {
  uint16_t font, index;  // font and glyph as in ShapedGlyph
  uint16_t size;
  uint8_t isSlanted;
  uint8_t shift;  // offset to the right of a whole pixel
};

struct GlyphPicture {
  Bitmap bitmap;           // white on transparent, unless the glyph has colours
  glm::vec2 offset;        // from the pen to the bitmap's lower left corner
  bool hasColors = false;  // true for emoji
};
GlyphPicture RenderGlyph(GlyphKey key);

// Converts a line of text to SVG path data, with the font size 1000 and the baseline starting at the origin.
std::string TextOutline(std::string_view font, std::string_view line);

}  // namespace engine
