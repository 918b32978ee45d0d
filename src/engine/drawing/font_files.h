// Finds the system's fonts with fontconfig.

#pragma once

#include <string>
#include <vector>

typedef struct _FcCharSet FcCharSet;

namespace engine {

struct FontFile {
  std::string path;
  int face = 0;  // FreeType's index of the face in the file
  const FcCharSet* characters = nullptr;

  bool Has(std::u32string_view text) const;
};

// Returns the family's file, then fallbacks for missing characters, the most similar first. Never empty.
const std::vector<FontFile>& FindFontFiles(const std::string& family, bool bold);

}  // namespace engine
