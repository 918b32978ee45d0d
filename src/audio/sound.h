// The client's sound service: plays music, sound effects and voices by the name or number of their cue. Three cue
// sheets ship with the client; the others are downloaded. An unknown cue is logged and returns an empty playback:
//
//   const engine::Playback steps = Sound::Instance().GetSePlayer(cue).Play(cue);

#pragma once

#include <list>
#include <map>
#include <set>

#include "app/singleton.h"
#include "engine/sound/sound_device.h"
#include "engine/task/task.h"
#include "engine/values/time_span.h"

namespace audio {

// The numbers are also the first three digits of a downloaded sheet's resource id.
enum class SoundType : uint16_t { Bgm = 991, Se = 992, Voice = 993 };

inline constexpr char kInBuildBgmCueName[] = "in_build_bgm.acb";
inline constexpr char kInBuildSeCueName[] = "in_build_se.acb";
inline constexpr char kInBuildVoiceCueName[] = "in_build_voice.acb";

class Sound;

// Plays one type of sound, either from the built-in sheet or from the downloaded ones.
class SoundPlayer {
 public:
  engine::Playback Play(std::string_view cue) const { return PlayBySpeed(cue, 1); }
  engine::Playback Play(int cueId) const;
  engine::Playback PlayBySpeed(std::string_view cue, float speed) const;  // a higher speed raises the pitch
  // Stops all sounds of this type, including those of the other player.
  void Stop(bool ignoresReleaseTime = false) const;

  bool IsExists(std::string_view cue) const { return FindSheet(cue) != nullptr; }
  bool IsExists(int cueId) const { return FindSheet(cueId) != nullptr; }
  // Returns zero for an unknown cue, and a negative value for a loop.
  engine::TimeSpan GetLength(std::string_view cue) const;

 private:
  friend class Sound;
  struct Sheet;

  SoundPlayer(Sound& sound, SoundType type, bool isInBuild) : sound(sound), type(type), isInBuild(isInBuild) {}
  template <class Cue>
  Sheet* FindSheet(const Cue& cue) const;
  template <class Cue>
  engine::Playback Start(const Cue& cue, float speed) const;

  Sound& sound;
  SoundType type;
  bool isInBuild;
};

class Sound : public app::Singleton<Sound, app::Lifetime::Process> {
 public:
  Sound();
  ~Sound();

  // ---- Sheets.
  // Applies the volumes and loads the built-in sheets; at boot, once the save data is loaded.
  void LoadInBuild();
  // Loads all sheets in the resource list, after the downloads.
  engine::Task<> Preload();
  // Tells whether a downloaded sheet is loaded; `sheet` is its resource id as text.
  bool IsLoaded(std::string_view sheet) const;
  void UnLoad(std::string_view sheet);
  void UnloadWithoutInBuild();  // at a soft reset
  // Returns the cues of a loaded sheet, or null.
  const engine::CueSheet* Cues(std::string_view sheet) const;

  // ---- Playing.
  SoundPlayer InBuildBgmPlayer() { return {*this, SoundType::Bgm, true}; }
  SoundPlayer InBuildSePlayer() { return {*this, SoundType::Se, true}; }
  SoundPlayer InBuildVoicePlayer() { return {*this, SoundType::Voice, true}; }
  SoundPlayer BgmPlayer() { return {*this, SoundType::Bgm, false}; }
  SoundPlayer SePlayer() { return {*this, SoundType::Se, false}; }
  SoundPlayer VoicePlayer() { return {*this, SoundType::Voice, false}; }
  // Returns the built-in player if it has the cue, otherwise the one for downloaded sheets.
  SoundPlayer GetPlayer(SoundType type, std::string_view cue);
  SoundPlayer GetBgmPlayer(std::string_view cue) { return GetPlayer(SoundType::Bgm, cue); }
  SoundPlayer GetSePlayer(std::string_view cue) { return GetPlayer(SoundType::Se, cue); }
  SoundPlayer GetVoicePlayer(std::string_view cue) { return GetPlayer(SoundType::Voice, cue); }

  // Plays a cue from the built-in sheet, or otherwise from a downloaded one.
  engine::Playback Play(SoundType type, int cueId);
  engine::Playback PlayBGM(std::string_view cue) { return GetBgmPlayer(cue).Play(cue); }
  engine::Playback PlaySE(std::string_view cue) { return SePlayer().Play(cue); }  // from downloaded sheets only
  engine::Playback PlaySE(int cueId) { return SePlayer().Play(cueId); }
  engine::Playback PlayInBuildSE(int cueId) { return InBuildSePlayer().Play(cueId); }

  // Counts the started effects of the built-in sheet, which are those of the user interface.
  uint64_t InterfaceSoundCount() const { return interfaceSounds; }

  void Stop(SoundType type, bool ignoresReleaseTime = false);
  void PauseAll(bool pause);

  // ---- Volumes from 0 to 1. They are saved and take effect at once.
  float Volume(SoundType type) const;
  void SetVolume(SoundType type, float volume);
  // Mutes all sounds until disposed. Mutes aren't counted: the first one to end restores the volumes.
  rx::Disposable Mute();

  // ---- Resource ids: the type, 1 for a cue sheet or 2 for its wave bank, and five digits.
  static bool IsAcbFileName(uint32_t id);
  static SoundType ToSoundType(uint32_t id) { return static_cast<SoundType>(id / 1'000'000); }
  static uint32_t ConvertAwbFromAcb(uint32_t id) { return id + 100'000; }

 private:
  friend class SoundPlayer;
  using Sheet = SoundPlayer::Sheet;

  void AddSheet(std::string name, SoundType type, bool isInBuild, engine::CueSheetPtr cues);
  void Load(uint32_t id);
  void Track(SoundType type, const engine::Playback& playback);

  std::list<Sheet> sheets;  // in the order of loading; the first one with a cue plays it
  std::map<SoundType, std::vector<engine::Playback>> playbacks;
  engine::Playback music;  // the current music; playing the same cue again doesn't restart it
  std::string musicName;
  uint64_t interfaceSounds = 0;
};

}  // namespace audio
