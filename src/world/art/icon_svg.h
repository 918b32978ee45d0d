// Draws an icon from a glyph: outlined and shaded, on a backdrop for each category.

#pragma once

#include <string>

#include "engine/values/color.h"

namespace world {

enum class Backdrop {
  Disc,      // items
  Rays,      // weapons
  Crest,     // armour
  Sparkles,  // accessories and skins
  Stone,     // runes: the glyph is carved into it
  Streaks,   // active skills
  Rings,     // passive skills
};

struct IconLook {
  const char* glyph;  // if empty, only the backdrop is drawn
  engine::Color color;
  Backdrop backdrop = Backdrop::Disc;
  engine::Color material = color;  // of the glyph
};

std::string IconSvg(const IconLook& look);

engine::Color Darker(const engine::Color& color, float share);
engine::Color Lighter(const engine::Color& color, float share);

}  // namespace world
