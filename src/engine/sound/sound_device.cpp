#include "engine/sound/sound_device.h"

#include <cmath>
#include <limits>

#include "engine/loop/per_loop.h"

namespace engine {

// Sounds use unscaled time, not the game's clock.
struct Playback::State {
  uint32_t id;
  double rate;  // milliseconds of sound in a second
  double release;
  double end;  // in milliseconds of sound
  std::shared_ptr<const Cue> cue;
  std::string bus;
  float volume;
  double speed;  // playback speed of the samples, which changes the pitch
  bool released = false;
  double played = 0;
  double since = Now();  // when playback started or continued
  bool paused = false;

  static double Now() { return FrameLoop::Current().Time().unscaled; }
  double Time() const { return std::min(end, paused ? played : played + (Now() - since) * rate); }
};

uint32_t Playback::Id() const { return state ? state->id : 0; }

PlaybackStatus Playback::Status() const {
  return state && state->Time() < state->end ? PlaybackStatus::Playing : PlaybackStatus::Removed;
}

int64_t Playback::Time() const { return state ? std::llround(state->Time()) : 0; }

void Playback::Stop(bool ignoresReleaseTime) const {
  if (!state) return;
  state->end = std::min(state->end, state->Time() + (ignoresReleaseTime ? 0 : state->release));
  state->released = true;
}

void Playback::SetVolume(float volume) const {
  if (state) state->volume = volume;
}

void Playback::Pause() const {
  if (!state || state->paused) return;
  state->played = state->Time();
  state->paused = true;
}

void Playback::Resume() const {
  if (!state || !state->paused) return;
  state->since = State::Now();
  state->paused = false;
}

SoundSource::~SoundSource() {
  for (const auto& playback : playing) playback.Stop(true);
}

Playback SoundSource::Start(const Cue* cue) {
  if (!cue) return {};
  static uint32_t lastId = 0;
  const double length = cue->length < 0 ? std::numeric_limits<double>::infinity() : static_cast<double>(cue->length);
  const Playback playback(std::make_shared<Playback::State>(Playback::State{++lastId,
                                                                            1000.0 * playbackRatio,
                                                                            static_cast<double>(cue->release),
                                                                            length,
                                                                            {sheet, cue},
                                                                            bus,
                                                                            volume,
                                                                            std::exp2(pitch / 1200)}));
  for (auto* const list : {&playing, &SoundDevice::Current().playing}) {
    std::erase_if(*list, [](const Playback& old) { return old.Status() == PlaybackStatus::Removed; });
    list->push_back(playback);
  }
  SoundDevice::Current().started.OnNext(cue->name);
  return playback;
}

SoundDevice& SoundDevice::Current() { return PerLoop<SoundDevice>(); }

float SoundDevice::BusVolume(std::string_view bus) const {
  const auto found = volumes.find(bus);
  return found == volumes.end() ? 1 : found->second;
}

std::vector<Voice> SoundDevice::Voices() const {
  std::vector<Voice> voices;
  for (const Playback& playback : playing) {
    if (playback.Status() == PlaybackStatus::Removed) continue;
    const Playback::State& state = *playback.state;
    const double fade = state.released && state.release > 0 ? (state.end - state.Time()) / state.release : 1;
    const float volume = state.volume * BusVolume(state.bus) * static_cast<float>(fade);
    voices.push_back({state.id, state.cue, volume, state.speed, state.paused});
  }
  return voices;
}

}  // namespace engine
