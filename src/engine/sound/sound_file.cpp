#include "engine/sound/sound_file.h"

#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <memory>
#include <mutex>

#include "engine/errors.h"

namespace engine {
namespace {

constexpr uint32_t kLowestRate = 8000;  // a lower one would stretch a small file to gigabytes

// Reads a little-endian number; zero behind the end.
uint32_t NumberAt(std::string_view bytes, size_t at, size_t size) {
  uint32_t value = 0;
  for (size_t i = 0; i < size && at + i < bytes.size(); ++i) value |= uint32_t(uint8_t(bytes[at + i])) << (8 * i);
  return value;
}

void CheckRate(uint32_t rate) {
  if (rate < kLowestRate) throw FormatError("its sample rate is too low.");
}

void CheckWav(std::string_view bytes) {
  constexpr size_t kHeader = 12, kChunkHeader = 8, kRate = 4;
  for (size_t at = kHeader; at + kChunkHeader <= bytes.size();) {
    const size_t size = NumberAt(bytes, at + 4, 4), content = at + kChunkHeader;
    if (size > bytes.size() - content) throw FormatError("it is cut off.");
    if (bytes.substr(at, 4) == "fmt ") CheckRate(NumberAt(bytes, content + kRate, 4));
    at = content + size + size % 2;
  }
}

// A packet of few bytes can stand for thousands of samples.
void CheckVorbis(std::string_view bytes) {
  constexpr std::string_view kStart = "\x01vorbis", kPage = "OggS";
  constexpr size_t kRate = 12, kBlocks = 28, kLaces = 26, kWhole = 255;
  const size_t header = bytes.find(kStart);
  if (header == bytes.npos || bytes.find(kStart, header + 1) != bytes.npos)
    throw FormatError("it must have one Vorbis stream.");
  const uint32_t rate = NumberAt(bytes, header + kRate, 4), blocks = NumberAt(bytes, header + kBlocks, 1);
  CheckRate(rate);
  size_t packets = 0;
  for (size_t page = bytes.find(kPage); page != bytes.npos; page = bytes.find(kPage, page + 1)) {
    const size_t laces = NumberAt(bytes, page + kLaces, 1);
    for (size_t i = 0; i < laces; ++i) packets += NumberAt(bytes, page + kLaces + 1 + i, 1) < kWhole;
  }
  const double samplesInPacket = double(1u << (blocks >> 4)) / 2;
  if (double(packets) * samplesInPacket / rate * 1000 > kLongestSound) throw FormatError("it is too long.");
}

}  // namespace

Samples DecodeSoundFile(std::string_view bytes) {
  if (bytes.starts_with("RIFF"))
    CheckWav(bytes);
  else if (bytes.starts_with("OggS"))
    CheckVorbis(bytes);
  else
    throw FormatError("it is no WAV or Ogg file.");  // the mixer knows other formats, too

  static std::mutex mutex;  // the library opens its decoders without a lock
  const std::scoped_lock lock(mutex);
  const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
      Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), Mix_FreeChunk);
  if (!chunk) throw FormatError(Mix_GetError());
  const auto* const first = reinterpret_cast<const StereoSample*>(chunk->abuf);
  return {first, first + chunk->alen / sizeof(StereoSample)};
}

}  // namespace engine
