#include "world/art/voice_art.h"

#include <cmath>

#include "engine/text/format.h"
#include "world/art/art_catalogue.h"

namespace world {
namespace {

Json CueOf(int id, const std::string& name, const Json& speaker, const Json& mood) {
  constexpr double kPause = 160;  // for a syllable without a length
  const auto pitch = speaker["pitch"].get<double>(), pace = speaker.value("pace", 1.0);
  const auto vowels = speaker["vowels"].get<std::string>();
  double time = 0;
  Json notes = Json::array();
  for (const Json& syllable : mood) {
    const double length = syllable[0].get<double>() / pace;
    if (length == 0) {
      time += kPause / pace;
      continue;
    }
    notes.push_back({std::round(time), std::round(length), pitch * syllable[1].get<double>(),
                     std::string(1, vowels[notes.size() % vowels.size()]), pitch * syllable[2].get<double>()});
    time += length;
  }
  return {{"id", id}, {"name", name}, {"length", std::lround(time) + 40}, {"release", 60}, {"notes", notes}};
}

}  // namespace

std::string MakeVoiceSheet(const std::filesystem::path& folder) {
  ArtCatalogue art(folder);
  const Json& file = art.File("voices");
  Json cues = Json::array();
  for (const auto& [speaker, voice] : file["speakers"].items()) {
    for (const auto& [line, mood] : file["lines"].items()) {
      const auto name = engine::Format("V{0:000}_{1}", std::stoi(speaker), line);
      cues.push_back(CueOf(1000 + static_cast<int>(cues.size()), name, voice, file["moods"][mood.get<std::string>()]));
    }
  }
  for (const Json& cue : file["guide_lines"])
    cues.push_back(CueOf(cue["id"], cue["name"], file["guide"], file["moods"][cue["mood"].get<std::string>()]));
  return cues.dump();
}

}  // namespace world
