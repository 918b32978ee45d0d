#include "engine/sound/synthesizer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string_view>

#include "engine/sound/cue_sheet.h"

namespace engine {
namespace {

constexpr double kLoudness = 6000, kTurn = 2 * std::numbers::pi;

// One period of a tone.
class Waveform {
 public:
  template <class Strength>
  Waveform(size_t harmonics, Strength strengthOf) {
    for (size_t i = 0; i < cycle.size(); ++i)
      for (size_t k = 1; k <= harmonics; ++k)
        cycle[i] += float(strengthOf(k) * std::sin(kTurn * double(k * i) / double(cycle.size())));
  }

  // `turns` counts periods since the start.
  float At(double turns) const { return cycle[size_t(turns * double(cycle.size())) % cycle.size()]; }

 private:
  std::array<float, 2048> cycle{};
};

struct Instrument {
  std::string_view name;
  std::vector<double> harmonics;
  double attack;       // seconds
  double decay;        // seconds in which the volume falls to a third; 0 holds it until the note ends
  double release;      // seconds for which it continues after the note
  double vibrato = 0;  // relative to the pitch
  double noise = 0;    // share of noise; 1 is noise only
  double drop = 0;     // a drum's fall in pitch at the start of a note
};

const std::vector<Instrument>& Instruments() {
  static const std::vector<Instrument> instruments = {
      {"harp", {1, 0.45, 0.2, 0.12, 0.05}, 0.004, 0.5, 0.5},
      {"bell", {1, 0, 0.1, 0.35, 0, 0, 0.12}, 0.002, 0.7, 0.8},
      {"flute", {1, 0.2, 0.08, 0.02}, 0.05, 0, 0.12, 0.004},
      {"horn", {1, 0.75, 0.5, 0.3, 0.18, 0.08}, 0.06, 0, 0.15, 0.002},
      {"strings", {1, 0.6, 0.42, 0.28, 0.2, 0.13, 0.08, 0.05}, 0.14, 0, 0.3, 0.003},
      {"bass", {1, 0.55, 0.25, 0.1}, 0.008, 0.6, 0.1},
      {"drum", {1, 0.3}, 0.002, 0.12, 0.1, 0, 0.08, 2},
      {"brush", {0}, 0.002, 0.04, 0.02, 0, 1}};
  return instruments;
}

Waveform WaveOf(const std::vector<double>& harmonics) {
  return Waveform(harmonics.size(), [&](size_t k) { return harmonics[k - 1]; });
}

// Harmonics near the vowel's formants are louder, whatever the pitch.
Waveform Vowel(char vowel, double frequency) {
  struct {
    char name;
    std::array<double, 3> resonances;
  } constexpr kVowels[] = {{'a', {800, 1200, 2600}}, {'e', {450, 1900, 2600}}, {'i', {300, 2300, 3000}},
                           {'o', {480, 850, 2500}},  {'u', {320, 700, 2400}},  {'m', {250, 900, 2200}}};
  const auto* const found = std::ranges::find(kVowels, vowel, &std::remove_cvref_t<decltype(*kVowels)>::name);
  return Waveform(size_t(std::clamp(4000 / frequency, 1.0, 30.0)), [&](size_t k) {
    double strength = 0.05;
    for (const double resonance : found->resonances)
      strength += std::exp(-std::pow((double(k) * frequency - resonance) / 160, 2)) * (resonance < 1000 ? 1 : 0.45);
    return strength / std::sqrt(double(k));
  });
}

bool IsVowel(const std::string& instrument) {
  return instrument.size() == 1 && std::string_view("aeioum").find(instrument[0]) != std::string_view::npos;
}

// Returns null for plucked notes.
const Instrument* FindInstrument(const std::string& name) {
  static const Instrument singer{.attack = 0.02, .decay = 0, .release = 0.04, .vibrato = 0.006};
  const auto known = std::ranges::find(Instruments(), name, &Instrument::name);
  if (known != Instruments().end()) return &*known;
  return IsVowel(name) ? &singer : nullptr;
}

class Mix {
 public:
  Mix(const std::vector<Note>& notes, double period) : isRound(period > 0) {
    constexpr double kMilliseconds = 1000;
    double length = period;
    if (!isRound) {
      for (const Note& note : notes) {
        const Instrument* const how = FindInstrument(note.instrument);
        length = std::max(length, note.start + note.length + (how ? how->release * kMilliseconds : 0));
      }
    }
    samples.resize(SamplesIn(length));
  }

  // A plucked note starts and ends softly to avoid clicks.
  void Pluck(const Note& note) {
    constexpr double kAttack = 0.005;
    static const Waveform wave = WaveOf({1, 0.3});
    const size_t count = SamplesIn(note.length);
    for (size_t i = 0; i < count; ++i) {
      const double time = double(i) / kSampleRate, left = 1 - double(i) / double(count);
      Add(note, i, wave.At(note.frequency * time) * std::min(1.0, time / kAttack) * left * left);
    }
  }

  void Play(const Note& note, const Instrument& how, const Waveform& wave) {
    const double held = note.length / 1000, all = held + how.release;
    const double bend = note.bend == 0 ? 0 : note.bend - note.frequency;
    double turns = 0, lastNoise = 0;
    uint32_t random = 1;
    for (size_t i = 0, count = size_t(all * kSampleRate); i < count; ++i) {
      const double time = double(i) / kSampleRate;
      const double vibrato = how.vibrato * std::sin(kTurn * 5.5 * time) * std::min(1.0, 2 * time);
      const double fall = how.drop * std::exp(-time / 0.03);
      turns += (note.frequency + bend * (time < held ? time / held : 1)) * (1 + vibrato + fall) / kSampleRate;
      double value = wave.At(turns) * (1 - how.noise);
      if (how.noise > 0) {
        random = random * 1664525 + 1013904223;
        const double noise = double(random >> 8) / (1 << 23) - 1;
        value += (noise - lastNoise) * how.noise;  // without low frequencies
        lastNoise = noise;
      }
      const double fade = how.decay == 0 ? 1 : std::exp(-time / how.decay);
      const double end = std::clamp((all - time) / how.release, 0.0, 1.0);
      Add(note, i, value * fade * end * std::min(1.0, time / how.attack));
    }
  }

  // Adds the stereo reverberation of a hall. The start is mixed twice: the second time with the finished end, whose
  // echo continues there. Otherwise the loop would click.
  void AddRoom() {
    constexpr double kDelays[] = {113, 131}, kStrength = 0.24;
    const Samples start(samples.begin(), samples.begin() + ptrdiff_t(std::min<size_t>(samples.size(), kSampleRate)));
    for (size_t i = 0; i < samples.size() + start.size(); ++i) {
      const size_t at = i % samples.size();
      const StereoSample dry = i == at ? samples[at] : start[at];
      for (size_t side = 0; side < 2; ++side) {
        const size_t earlier = (at + samples.size() - SamplesIn(kDelays[side]) % samples.size()) % samples.size();
        const double echo = samples[earlier][1 - side] * kStrength;
        samples[at][side] = int16_t(std::clamp(dry[side] + echo, -32767.0, 32767.0));
      }
    }
  }

  Samples samples;

 private:
  void Add(const Note& note, size_t i, double value) {
    size_t at = SamplesIn(note.start) + i;
    if (at >= samples.size()) {
      if (!isRound) return;
      at %= samples.size();
    }
    const double sides[] = {1 - std::max(0.0, note.pan), 1 + std::min(0.0, note.pan)};
    for (size_t side = 0; side < 2; ++side) {
      int16_t& sample = samples[at][side];
      sample = int16_t(std::clamp(sample + value * note.level * sides[side] * kLoudness, -32767.0, 32767.0));
    }
  }

  bool isRound;
};

}  // namespace

size_t SamplesIn(double milliseconds) {
  return size_t(std::clamp(milliseconds, 0.0, kLongestSound) * kSampleRate / 1000);
}

Samples Synthesize(const std::vector<Note>& notes, double period) {
  static const std::vector<Waveform> waves = [] {
    std::vector<Waveform> all;
    for (const Instrument& instrument : Instruments()) all.push_back(WaveOf(instrument.harmonics));
    return all;
  }();

  Mix mix(notes, period);
  for (const Note& note : notes) {
    const Instrument* const how = FindInstrument(note.instrument);
    if (!how)
      mix.Pluck(note);
    else if (how->harmonics.empty())
      mix.Play(note, *how, Vowel(note.instrument[0], note.frequency));
    else
      mix.Play(note, *how, waves[size_t(how - Instruments().data())]);
  }
  if (period > 0) mix.AddRoom();
  return std::move(mix.samples);
}

}  // namespace engine
