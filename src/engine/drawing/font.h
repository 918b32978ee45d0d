// The real fonts: their metrics, and their glyphs as pictures. Needs no GL.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/ui/text_metrics.h"

namespace engine {

// While it lives, all texts are measured with the real fonts.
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

// Sizes and positions of glyphs count in quarters of a pixel.
inline constexpr int kGlyphSteps = 4;

struct GlyphKey {
  uint16_t font, index;  // of a ShapedGlyph
  uint16_t size;
  uint8_t isSlanted;
  uint8_t shift;  // to the right of a whole pixel
};

struct GlyphPicture {
  Bitmap bitmap;           // white on clear, unless it has colours
  glm::vec2 offset;        // of its lower left corner from the pen
  bool hasColors = false;  // as emoji have
};
GlyphPicture RenderGlyph(GlyphKey key);

// One line as SVG path data, for a font size of 1000, from the origin on its baseline.
std::string TextOutline(std::string_view font, std::string_view line);

}  // namespace engine
