// Reads and decodes movies: WebM files with VP9 pictures and an optional Opus sound track.

#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/bitmap.h"
#include "engine/sound/synthesizer.h"

struct vpx_codec_ctx;

namespace engine {

struct MovieFile {
  struct Picture {
    std::string data;
    bool isKey = false;  // a key frame, which is decoded without the pictures before it
  };

  // Throws FormatError.
  static std::shared_ptr<const MovieFile> Parse(std::string_view content);

  int width = 0, height = 0;
  double frameRate = 0;  // pictures per second
  std::vector<Picture> pictures;
  std::vector<std::string> sound;  // Opus packets; empty for a silent movie
  std::filesystem::path file;      // which is marked while it is decoded; empty if it isn't in one
};

// Decodes the whole sound track, which takes a while: call it on a worker.
Samples DecodeSound(const MovieFile& movie);

class FrameMemory;

// Not thread-safe, but any thread may use it.
class MovieDecoder {
 public:
  explicit MovieDecoder(std::shared_ptr<const MovieFile> movie);

  // Writes a frame into a bitmap, which must have the movie's size. Throws FormatError.
  void Decode(int64_t frame, Bitmap& picture);

 private:
  std::shared_ptr<const MovieFile> movie;
  std::shared_ptr<FrameMemory> memory;
  std::unique_ptr<vpx_codec_ctx, void (*)(vpx_codec_ctx*)> decoder;
  int64_t decoded = -1;  // the last frame
};

}  // namespace engine
