// The local world's icons, banners and backgrounds: a glyph of the client's, tinted and framed as an SVG.

#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>

namespace pmaster {
class All;
}

namespace world {

// Bundles by resource id, for the icons of equipment, items, runes, skills and monsters. The row decides the glyph and
// the colour; an item has that of its rarity.
std::map<uint32_t, std::string> IconBundles(const pmaster::All& tables);

// Banners, offer walls and tutorial pages with words on them, from posters.json in the folder.
std::map<uint32_t, std::string> PosterBundles(const std::filesystem::path& artFolder);

// For any other id, from its number alone; none unless the number is that of a picture.
std::optional<std::string> PictureBundle(uint32_t id);

}  // namespace world
