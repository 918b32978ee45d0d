#include "engine/sound/sound_output.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>
#include <alsa/asoundlib.h>

#include <algorithm>
#include <atomic>
#include <cmath>

#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/sound/sound_device.h"
#include "engine/sound/sound_file.h"
#include "engine/sound/synthesizer.h"
#include "engine/task/waits.h"
#include "engine/task/workers.h"

namespace engine {
namespace {

constexpr int kBufferFrames = 1024, kChannels = 32, kFadeOutMilliseconds = 300;

using SamplesPtr = std::shared_ptr<const Samples>;

AssetPointer FindSound(const std::string& path) {
  for (const char* const type : {".ogg", ".wav"}) {
    if (auto file = LoadFromOpenBundles(path + type)) return file;
  }
  return LoadResource(path);
}

Samples Decode(const std::string& path, const AssetPointer& file) {
  try {
    if (!file) throw FormatError("there is no such file.");
    return DecodeSoundFile(file->content);
  } catch (const FormatError& problem) {
    LogError("The sound " + path + " can't be played: " + problem.what());
    return {};
  }
}

// Loads the samples on a worker, as a piece of music takes longer than a frame.
Task<SamplesPtr> LoadSamples(const Cue& cue) {
  if (cue.recording)
    return OnWorker([decode = cue.recording]() -> SamplesPtr { return std::make_shared<Samples>(decode()); });
  if (cue.sound.empty())
    return OnWorker([notes = cue.notes, period = cue.period]() -> SamplesPtr {
      return std::make_shared<Samples>(Synthesize(notes, period));
    });
  return OnWorker([path = cue.sound, file = FindSound(cue.sound)]() -> SamplesPtr {
    return std::make_shared<Samples>(Decode(path, file));
  });
}

Samples AtSpeed(const Samples& samples, double speed) {
  Samples result(size_t(double(samples.size()) / speed));
  for (size_t i = 0; i < result.size(); ++i)
    result[i] = samples[std::min(size_t(double(i) * speed), samples.size() - 1)];
  return result;
}

// Without a sound card, ALSA would write errors to the terminal, which read like a failure of the game.
void IgnoreDriverError(const char*, int, const char*, int, const char*, ...) {}

// SDL calls this on its own thread when the device was unplugged or the desktop's sound server has ended.
int HearLoss(void* isLost, SDL_Event* event) {
  if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0 && !event->adevice.iscapture)
    *static_cast<std::atomic<bool>*>(isLost) = true;
  return 0;
}

bool OpenDevice(std::atomic<bool>& isLost) {
  // No changes are allowed: SDL converts to whatever the device has.
  if (Mix_OpenAudioDevice(kSampleRate, AUDIO_S16SYS, 2, kBufferFrames, nullptr, 0) != 0) return false;
  Mix_AllocateChannels(kChannels);
  isLost = false;
  SDL_AddEventWatch(HearLoss, &isLost);
  return true;
}

void CloseDevice(std::atomic<bool>& isLost) {
  SDL_DelEventWatch(HearLoss, &isLost);
  Mix_CloseAudio();
  if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

}  // namespace

struct SoundOutput::State {
  struct Channel {
    uint32_t playback = 0;    // 0: free
    SamplesPtr samples = {};  // none until they are loaded
    Mix_Chunk chunk{};
    bool isLooping = false;
  };
  struct Loaded {
    std::weak_ptr<const Cue> cue;
    Task<SamplesPtr> samples;
  };

  // Returns null while the samples are loading.
  SamplesPtr SamplesOf(const Voice& voice) {
    Loaded& sound = loaded.try_emplace(voice.cue.get(), voice.cue).first->second;
    if (!sound.samples) sound.samples = LoadSamples(*voice.cue);
    if (!sound.samples.IsDone()) return nullptr;
    const SamplesPtr& samples = sound.samples.Get();
    return voice.speed == 1 || samples->empty()
               ? samples
               : std::make_shared<Samples>(AtSpeed(*samples, std::clamp(voice.speed, 0.25, 4.0)));
  }

  void Start(int index, const Voice& voice) {
    Channel& channel = channels[size_t(index)];
    channel.samples = SamplesOf(voice);
    if (!channel.samples || channel.samples->empty()) return;
    // The mixer doesn't change the samples, though it takes a pointer to writable ones.
    auto* const bytes = reinterpret_cast<Uint8*>(const_cast<StereoSample*>(channel.samples->data()));
    channel.chunk = {0, bytes, Uint32(channel.samples->size() * sizeof(StereoSample)), MIX_MAX_VOLUME};
    channel.isLooping = voice.cue->length < 0;
    Mix_PlayChannel(index, &channel.chunk, channel.isLooping ? -1 : 0);
  }

  void Follow(const Voice& voice) {
    auto channel = std::ranges::find(channels, voice.id, &Channel::playback);
    // A sound that found no free channel is never started.
    const bool isNew = voice.id > newest;
    if (isNew) channel = std::ranges::find(channels, 0u, &Channel::playback);
    newest = std::max(newest, voice.id);
    if (channel == channels.end()) return;
    channel->playback = voice.id;
    const int index = int(channel - channels.begin());
    Mix_Volume(index, int(std::lround(std::clamp(voice.volume, 0.f, 1.f) * MIX_MAX_VOLUME)));
    if (!channel->samples) Start(index, voice);
    if (voice.paused != bool(Mix_Paused(index))) voice.paused ? Mix_Pause(index) : Mix_Resume(index);
  }

  // Opens a lost device again as soon as there is one, and restarts what is playing.
  void Reopen() {
    constexpr double kRetrySeconds = 5;
    const double now = FrameLoop::Current().Time().unscaled;
    const auto isLoading = [](const auto& known) { return !known.second.samples.IsDone(); };
    // The mixer must stay open while workers decode sounds.
    if (now < nextTry || std::ranges::any_of(loaded, isLoading)) return;
    nextTry = now + kRetrySeconds;
    // Another driver might take the sound card from a server that is just restarting.
    if (const char* const driver = SDL_GetCurrentAudioDriver()) SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
    const int volume = Mix_MasterVolume(-1);
    CloseDevice(isLost);
    if (!OpenDevice(isLost)) return;
    Mix_MasterVolume(volume);
    channels = {};
    newest = 0;
  }

  void Follow() {
    if (isLost) return Reopen();
    const std::vector<Voice> voices = SoundDevice::Current().Voices();
    for (Channel& channel : channels) {
      if (channel.playback == 0 || std::ranges::count(voices, channel.playback, &Voice::id) > 0) continue;
      const int index = int(&channel - channels.data());
      // After a long frame, a sound's time may be over before the mixer has played all of it: fade it out.
      const bool isFading = !channel.isLooping && Mix_Playing(index) && !Mix_Paused(index);
      if (isFading && Mix_FadingChannel(index) == MIX_NO_FADING) Mix_FadeOutChannel(index, kFadeOutMilliseconds);
      if (isFading) continue;
      Mix_HaltChannel(index);
      channel = {};
    }
    // Effects are short and soon heard again. Music takes megabytes, and is released after its end.
    std::erase_if(loaded, [&voices](const auto& known) {
      const auto cue = known.second.cue.lock();
      return !cue || (cue->length < 0 && std::ranges::count(voices, cue, &Voice::cue) == 0);
    });
    for (const Voice& voice : voices) Follow(voice);
  }

  std::array<Channel, kChannels> channels;
  std::map<const Cue*, Loaded> loaded;
  uint32_t newest = 0;
  std::atomic<bool> isLost = false;
  double nextTry = 0;
  rx::CompositeDisposable frames;
};

SoundOutput::SoundOutput() {
  snd_lib_error_set_handler(IgnoreDriverError);
  state = std::make_unique<State>();
  if (!OpenDevice(state->isLost)) {
    LogInfo(std::string("The game runs without sound: ") + Mix_GetError());
    state.reset();
    return;
  }
  state->frames << FrameLoop::Current().Every(Phase::EndOfFrame, [this] { state->Follow(); })
                << AppServices().life.ObservePause().Subscribe(
                       [](bool isPaused) { Mix_MasterVolume(isPaused ? 0 : MIX_MAX_VOLUME); });
}

SoundOutput::~SoundOutput() {
  if (!state) return;
  WaitForWorkers();  // they may still decode sounds
  CloseDevice(state->isLost);
}

}  // namespace engine
