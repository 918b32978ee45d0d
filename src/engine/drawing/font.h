// The real font of the screen: how wide its characters are, and lines of it as pictures.

#pragma once

#include <SDL2/SDL_ttf.h>

#include <map>
#include <memory>

#include "engine/ui/text_metrics.h"

namespace engine {

struct SdlEnds {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
  void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
template <class T>
using SdlPtr = std::unique_ptr<T, SdlEnds>;

// While it lives, all texts are measured with it.
class ScreenFont : public FontMetrics {
 public:
  ScreenFont();
  ~ScreenFont() override;

  float Advance(char32_t character, const TextStyle& style) const override;
  float LineHeight(const TextStyle& style) const override;
  // White on clear; none for an empty line.
  SdlPtr<SDL_Surface> Draw(const std::string& line, const TextStyle& style) const;

 private:
  TTF_Font& Open(std::string_view file, const TextStyle& style) const;
  // One that has all letters of the text.
  TTF_Font& Face(const TextStyle& style, std::string_view text = {}) const;

  const FontMetrics& before = CurrentFontMetrics();
  mutable std::map<std::tuple<std::string_view, int, bool>, SdlPtr<TTF_Font>> faces;  // by file, size, italic
};

}  // namespace engine
