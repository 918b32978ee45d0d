#include "audio/sound.h"

#include <cmath>

#include "app/settings/sound_volumes.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/sound_values.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace audio {

struct SoundPlayer::Sheet {
  Sheet(std::string name, SoundType type, bool isInBuild, engine::CueSheetPtr cues)
      : name(std::move(name)), type(type), isInBuild(isInBuild), cues(cues), source(cues) {}

  std::string name;
  SoundType type;
  bool isInBuild;
  engine::CueSheetPtr cues;
  engine::SoundSource source;
};

namespace {

constexpr struct Kind {
  SoundType type;
  const char *name, *inBuildSheet, *bus;
  int app::SoundVolumes::* volume;
} kKinds[] = {{SoundType::Bgm, "Bgm", kInBuildBgmCueName, "Music", &app::SoundVolumes::bgm},
              {SoundType::Se, "Se", kInBuildSeCueName, "Se", &app::SoundVolumes::se},
              {SoundType::Voice, "Voice", kInBuildVoiceCueName, "Voice", &app::SoundVolumes::voices}};

const Kind& KindOf(SoundType type) { return *std::ranges::find(kKinds, type, &Kind::type); }

std::string NotFound(SoundType type, int cueId) {
  return engine::Format("CueId not found. type:{0} id:{1}.", KindOf(type).name, cueId);
}
std::string NotFound(SoundType type, std::string_view cue) {
  return engine::Format("CueName not found. type:{0} name:{1}.", KindOf(type).name, cue);
}

assets::AssetRequest FileRequest(uint32_t id) {
  using enum assets::Option;
  return {.dataPath = std::to_string(id),
          .cacheLevel = assets::CacheLevel::System,
          .option = OnlyGetServer | ReadFromShareFolder | AddLoadIndicator};
}

}  // namespace

// ---- Players.

template <class Cue>
SoundPlayer::Sheet* SoundPlayer::FindSheet(const Cue& cue) const {
  const auto found = std::ranges::find_if(sound.sheets, [&](const Sheet& sheet) {
    return sheet.type == type && sheet.isInBuild == isInBuild && sheet.cues->Find(cue);
  });
  return found == sound.sheets.end() ? nullptr : &*found;
}
template SoundPlayer::Sheet* SoundPlayer::FindSheet(const int&) const;
template SoundPlayer::Sheet* SoundPlayer::FindSheet(const std::string_view&) const;

template <class Cue>
engine::Playback SoundPlayer::Start(const Cue& cue, float speed) const {
  Sheet* const sheet = FindSheet(cue);
  if (!sheet) {
    // If no sheet is loaded yet, an unknown cue isn't the caller's fault: log a warning instead of an error.
    const auto isOwn = [&](const Sheet& other) { return other.type == type && other.isInBuild == isInBuild; };
    if (std::ranges::any_of(sound.sheets, isOwn))
      engine::LogError(NotFound(type, cue));
    else
      engine::LogWarning("No cue sheet is loaded. " + NotFound(type, cue));
    return {};
  }
  if (speed <= 0) return {};  // it would play for ever
  if (type == SoundType::Bgm) {
    const std::string& name = sheet->cues->Find(cue)->name;
    if (name == sound.musicName && sound.music.Status() != engine::PlaybackStatus::Removed) return sound.music;
    sound.Stop(type);
    sound.musicName = name;
  }
  if (type == SoundType::Se && isInBuild) ++sound.interfaceSounds;
  constexpr float kCentsInAnOctave = 1200;
  sheet->source.bus = KindOf(type).bus;
  sheet->source.pitch = kCentsInAnOctave * std::log2(speed);
  sheet->source.playbackRatio = speed;
  const engine::Playback playback = sheet->source.Start(cue);
  sound.Track(type, playback);
  return playback;
}

engine::Playback SoundPlayer::Play(int cueId) const { return Start(cueId, 1); }
engine::Playback SoundPlayer::PlayBySpeed(std::string_view cue, float speed) const { return Start(cue, speed); }
void SoundPlayer::Stop(bool ignoresReleaseTime) const { sound.Stop(type, ignoresReleaseTime); }

engine::TimeSpan SoundPlayer::GetLength(std::string_view cue) const {
  const Sheet* const sheet = FindSheet(cue);
  return engine::TimeSpan::FromMilliseconds(sheet ? static_cast<double>(sheet->cues->Find(cue)->length) : 0);
}

// ---- Sheets.

Sound::Sound() = default;
Sound::~Sound() = default;

void Sound::AddSheet(std::string name, SoundType type, bool isInBuild, engine::CueSheetPtr cues) {
  if (cues && !IsLoaded(name)) sheets.emplace_back(std::move(name), type, isInBuild, std::move(cues));
}

void Sound::LoadInBuild() {
  app::SoundVolumes::Restore();
  for (const Kind& kind : kKinds) {
    if (!IsLoaded(kind.inBuildSheet))
      AddSheet(kind.inBuildSheet, kind.type, true, engine::LoadCueSheet(kind.inBuildSheet));
  }
}

bool Sound::IsAcbFileName(uint32_t id) { return id >= 990'000'000 && id <= 999'999'999 && id / 100'000 % 10 == 1; }

engine::Task<> Sound::Preload() {
  for (const auto& [id, file] : assets::Storage::Instance().Files()) {
    if (IsAcbFileName(id) && !IsLoaded(std::to_string(id))) Load(id);
  }
  co_await assets::AsyncLoadingManager::Instance().IsFinishLoading();
}

void Sound::Load(uint32_t id) {
  auto& loader = assets::AsyncLoadingManager::Instance();
  const SoundType type = ToSoundType(id);
  // Not every sheet has a wave bank. Request it only if the resource list contains it, as a missing file restarts the
  // client.
  const uint32_t waveBank = ConvertAwbFromAcb(id);
  if (type != SoundType::Se && assets::Storage::Instance().IsExistResourceList(waveBank))
    loader.Request(FileRequest(waveBank));

  assets::AssetRequest request = FileRequest(id);
  request.complete = [id, type](const auto&) {
    Instance().AddSheet(std::to_string(id), type, false, engine::LoadCueSheet(assets::Storage::Instance().FileOf(id)));
  };
  loader.Request(std::move(request));
}

const engine::CueSheet* Sound::Cues(std::string_view sheet) const {
  const auto found = std::ranges::find(sheets, sheet, &Sheet::name);
  return found == sheets.end() ? nullptr : found->cues.get();
}

bool Sound::IsLoaded(std::string_view sheet) const { return Cues(sheet) != nullptr; }

void Sound::UnLoad(std::string_view name) {
  sheets.remove_if([name](const Sheet& sheet) { return sheet.name == name; });
}

void Sound::UnloadWithoutInBuild() {
  sheets.remove_if([](const Sheet& sheet) { return !sheet.isInBuild; });
}

// ---- Playing.

SoundPlayer Sound::GetPlayer(SoundType type, std::string_view cue) {
  return {*this, type, SoundPlayer(*this, type, true).IsExists(cue)};
}

engine::Playback Sound::Play(SoundType type, int cueId) {
  return SoundPlayer(*this, type, SoundPlayer(*this, type, true).IsExists(cueId)).Play(cueId);
}

void Sound::Track(SoundType type, const engine::Playback& playback) {
  std::erase_if(playbacks[type], [](const auto& old) { return old.Status() == engine::PlaybackStatus::Removed; });
  playbacks[type].push_back(playback);
  if (type == SoundType::Bgm) music = playback;
}

void Sound::Stop(SoundType type, bool ignoresReleaseTime) {
  if (type == SoundType::Bgm) musicName.clear();
  for (const engine::Playback& playback : playbacks[type]) playback.Stop(ignoresReleaseTime);
}

void Sound::PauseAll(bool pause) {
  for (const auto& [type, list] : playbacks) {
    for (const engine::Playback& playback : list) pause ? playback.Pause() : playback.Resume();
  }
}

// ---- Volumes.

float Sound::Volume(SoundType type) const {
  return SoundVolume(app::SoundVolumes::Saved().*KindOf(type).volume).ToRatio();
}

void Sound::SetVolume(SoundType type, float volume) {
  app::SoundVolumes volumes = app::SoundVolumes::Saved();
  volumes.*KindOf(type).volume = SoundVolume::FromFloat(volume).Percent();
  volumes.Apply();
}

rx::Disposable Sound::Mute() {
  for (const Kind& kind : kKinds) engine::SoundDevice::Current().SetBusVolume(kind.bus, 0);
  return rx::Disposable([] { app::SoundVolumes::Restore(); });
}

}  // namespace audio
