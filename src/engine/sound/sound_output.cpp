#include "engine/sound/sound_output.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <cmath>
#include <numbers>

#include "engine/io/resources.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/sound/sound_device.h"

namespace engine {
namespace {

constexpr int kSampleRate = 44100, kBufferFrames = 1024, kChannels = 32;

using StereoSample = std::array<int16_t, 2>;
using Samples = std::vector<StereoSample>;

size_t SamplesIn(double milliseconds) {
  constexpr double kLongest = 10 * 60 * 1000;
  return size_t(std::clamp(milliseconds, 0.0, kLongest) * kSampleRate / 1000);
}

// Each note is plucked: it begins and ends softly, so that nothing clicks.
Samples Synthesize(const std::vector<Note>& notes) {
  constexpr double kLoudness = 6000, kAttack = 0.005;
  Samples samples;
  for (const Note& note : notes) {
    const size_t first = SamplesIn(note.start), count = SamplesIn(note.length);
    samples.resize(std::max(samples.size(), first + count));
    for (size_t i = 0; i < count; ++i) {
      const double time = double(i) / kSampleRate, phase = 2 * std::numbers::pi * note.frequency * time;
      const double left = 1 - double(i) / double(count), envelope = std::min(1.0, time / kAttack) * left * left;
      const double wave = (std::sin(phase) + 0.3 * std::sin(2 * phase)) * envelope * kLoudness;
      samples[first + i].fill(int16_t(std::clamp(samples[first + i][0] + wave, -32767.0, 32767.0)));
    }
  }
  return samples;
}

Samples Decode(const std::string& path) {
  AssetPointer file;
  for (const char* const type : {".ogg", ".wav"}) {
    if (!file) file = LoadFromOpenBundles(path + type);
  }
  if (!file) file = LoadResource(path);
  const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
      file ? Mix_LoadWAV_RW(SDL_RWFromConstMem(file->content.data(), int(file->content.size())), 1) : nullptr,
      Mix_FreeChunk);
  if (!chunk) {
    LogError("The sound " + path + " can't be played: " + (file ? Mix_GetError() : "there is no such file."));
    return {};
  }
  const auto* const first = reinterpret_cast<const StereoSample*>(chunk->abuf);
  return {first, first + chunk->alen / sizeof(StereoSample)};
}

Samples AtSpeed(const Samples& samples, double speed) {
  Samples result(size_t(double(samples.size()) / speed));
  for (size_t i = 0; i < result.size(); ++i)
    result[i] = samples[std::min(size_t(double(i) * speed), samples.size() - 1)];
  return result;
}

}  // namespace

struct SoundOutput::State {
  struct Channel {
    uint32_t playback = 0;  // 0: free
    std::shared_ptr<const Samples> samples;
    Mix_Chunk chunk{};
  };
  struct Decoded {
    std::weak_ptr<const Cue> cue;
    std::shared_ptr<const Samples> samples;
  };

  std::shared_ptr<const Samples> SamplesOf(const Voice& voice) {
    std::erase_if(decoded, [](const auto& known) { return known.second.cue.expired(); });
    const Cue& cue = *voice.cue;
    auto& samples = decoded.try_emplace(&cue, voice.cue).first->second.samples;
    if (!samples) samples = std::make_shared<Samples>(cue.sound.empty() ? Synthesize(cue.notes) : Decode(cue.sound));
    return voice.speed == 1 ? samples
                            : std::make_shared<Samples>(AtSpeed(*samples, std::clamp(voice.speed, 0.25, 4.0)));
  }

  void Follow(const Voice& voice) {
    auto channel = std::ranges::find(channels, voice.id, &Channel::playback);
    // One that found no free channel isn't started late.
    const bool isNew = voice.id > newest;
    if (isNew) channel = std::ranges::find(channels, 0u, &Channel::playback);
    newest = std::max(newest, voice.id);
    if (channel == channels.end()) return;
    const int index = int(channel - channels.begin());
    Mix_Volume(index, int(std::lround(std::clamp(voice.volume, 0.f, 1.f) * MIX_MAX_VOLUME)));
    if (isNew) {
      auto samples = SamplesOf(voice);
      if (samples->empty()) return;
      // The mixer only reads them.
      auto* const bytes = reinterpret_cast<Uint8*>(const_cast<StereoSample*>(samples->data()));
      const Mix_Chunk chunk{0, bytes, Uint32(samples->size() * sizeof(StereoSample)), MIX_MAX_VOLUME};
      *channel = {voice.id, std::move(samples), chunk};
      Mix_PlayChannel(index, &channel->chunk, voice.cue->length < 0 ? -1 : 0);
    }
    if (voice.paused != bool(Mix_Paused(index))) voice.paused ? Mix_Pause(index) : Mix_Resume(index);
  }

  void Follow() {
    const std::vector<Voice> voices = SoundDevice::Current().Voices();
    for (Channel& channel : channels) {
      if (channel.playback == 0 || std::ranges::count(voices, channel.playback, &Voice::id) > 0) continue;
      Mix_HaltChannel(int(&channel - channels.data()));
      channel = {};
    }
    for (const Voice& voice : voices) Follow(voice);
  }

  std::array<Channel, kChannels> channels;
  std::map<const Cue*, Decoded> decoded;
  uint32_t newest = 0;
  rx::CompositeDisposable frames;
};

SoundOutput::SoundOutput() {
  // No changes are allowed: SDL converts to whatever the device has.
  if (Mix_OpenAudioDevice(kSampleRate, AUDIO_S16SYS, 2, kBufferFrames, nullptr, 0) != 0) {
    LogInfo(std::string("The game runs without sound: ") + Mix_GetError());
    return;
  }
  Mix_AllocateChannels(kChannels);
  state = std::make_unique<State>();
  state->frames << FrameLoop::Current().Every(Phase::EndOfFrame, [this] { state->Follow(); });
}

SoundOutput::~SoundOutput() {
  if (!state) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

}  // namespace engine
