// Draws an icon from a glyph: outlined and shaded, on a backdrop that tells its category at a glance.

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
  const char* glyph;  // empty: the backdrop alone
  engine::Color color;
  Backdrop backdrop = Backdrop::Disc;
  engine::Color material = color;  // of the thing itself
};

std::string IconSvg(const IconLook& look);

engine::Color Darker(const engine::Color& color, float share);
engine::Color Lighter(const engine::Color& color, float share);

}  // namespace world
