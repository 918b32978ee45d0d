// The cue sheet of the voices in data/world/art/voices.json: wordless syllables for each line of each speaker.

#pragma once

#include <filesystem>
#include <string>

namespace world {

std::string MakeVoiceSheet(const std::filesystem::path& folder);

}  // namespace world
