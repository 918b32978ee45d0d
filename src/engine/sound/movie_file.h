// A movie as it is stored, and its decoder: a WebM file with VP9 pictures and, if it is to be heard, an Opus track.

#pragma once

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
    bool isKey = false;  // it needs no picture before it
  };

  // Throws FormatError.
  static std::shared_ptr<const MovieFile> Parse(std::string_view content);

  int width = 0, height = 0;
  double frameRate = 0;  // a second
  std::vector<Picture> pictures;
  std::vector<std::string> sound;  // packets; none for a silent movie
};

// Takes a while: call it on a worker.
Samples DecodeSound(const MovieFile& movie);

// Used by one thread at a time.
class MovieDecoder {
 public:
  explicit MovieDecoder(std::shared_ptr<const MovieFile> movie);

  // Writes that frame into a bitmap of the movie's size. Throws FormatError.
  void Decode(int64_t frame, Bitmap& picture);

 private:
  std::shared_ptr<const MovieFile> movie;
  std::unique_ptr<vpx_codec_ctx, void (*)(vpx_codec_ctx*)> decoder;
  int64_t decoded = -1;  // the last frame
};

}  // namespace engine
