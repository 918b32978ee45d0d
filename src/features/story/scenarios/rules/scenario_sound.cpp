/*
 * Starts a scenario's sounds and records each with its group and file, by which Stop and IsPlaying
 * find it again. Play first clears out the sounds that are over, so the list doesn't grow through
 * a long scenario. Stop forgets what it has stopped.
 */
#include "features/story/scenarios/rules/scenario_sound.h"

#include <algorithm>
#include <filesystem>

#include "audio/sound.h"
#include "engine/log.h"

namespace story {

void ScenarioSound::Play(const std::string& group, const std::string& file) {
  using audio::SoundType;
  static const std::map<std::string, SoundType> kTypes = {
      {"Bgm", SoundType::Bgm}, {"Se", SoundType::Se}, {"Voice", SoundType::Voice}};
  if (group == "Ambience") engine::LogWarning("Ambience is not supported.");
  const auto type = kTypes.find(group);
  // A group without a type, such as "Ambience", plays nothing and leaves no record.
  if (type == kTypes.end()) return;

  auto& sound = audio::Sound::Instance();
  // "voice/maren_01.wav" gives the cue "maren_01".
  const std::string cue = std::filesystem::path(file).stem();
  std::erase_if(started, std::mem_fn(&Started::IsOver));
  started.push_back({group, file, sound.GetPlayer(type->second, cue).Play(cue)});
}

void ScenarioSound::Stop(const std::string& group, const std::string& file) {
  const auto isMeant = [&](const Started& sound) {
    return (group.empty() || sound.group == group) && (file.empty() || sound.file == file);
  };
  for (const Started& sound : started) {
    if (isMeant(sound)) sound.playback.Stop();
  }
  std::erase_if(started, isMeant);
}

bool ScenarioSound::IsPlaying(const std::string& group) const {
  return std::ranges::any_of(started, [&](const Started& sound) { return sound.group == group && !sound.IsOver(); });
}

}  // namespace story
