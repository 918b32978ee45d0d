/*
 * Splits a WebM file into compressed packets and decodes them on demand. MovieFile::Parse lets
 * Collector fill the movie, then checks the declared size and frame rate, on which the later steps
 * rely. DecodeSound converts the sound track in one go, while MovieDecoder keeps its state between
 * calls, because a VP9 picture can build on earlier ones. The decoder takes its frame buffers from
 * FrameMemory, which limits them by the declared size.
 */
#include "engine/sound/movie_file.h"

#include <SDL2/SDL_audio.h>
#include <opus/opus.h>
#include <vpx/vp8dx.h>
#include <vpx/vpx_decoder.h>
#include <webm/buffer_reader.h>
#include <webm/callback.h>
#include <webm/webm_parser.h>

#include <algorithm>
#include <list>
#include <optional>

#include "engine/errors.h"
#include "engine/io/file_in_use.h"

namespace engine {
namespace {

constexpr int kLargestSide = 4096;
// 5760 samples are 120 ms at 48 kHz, the longest that an Opus packet can last.
constexpr int kOpusRate = 48000, kLongestPacket = 5760;  // in samples

// Keeps the packets of the first VP9 track and the first Opus track. The parser announces a block
// before its frames, so `track` and `isKey` describe the block that OnFrame is reading.
class Collector : public webm::Callback {
 public:
  Collector(MovieFile& movie, size_t fileSize) : movie(movie), fileSize(fileSize) {}

  webm::Status OnTrackEntry(const webm::ElementMetadata&, const webm::TrackEntry& track) override {
    const std::string& codec = track.codec_id.value();
    if (codec == "V_VP9" && !pictures) {
      pictures = track.track_number.value();
      // Capped just above the limit, so that a huge side still fails the check in Parse. Without
      // the cap, 2^32 + 16 would shrink to 16 as an int and pass; here it becomes 4097.
      movie.width = int(std::min<uint64_t>(track.video.value().pixel_width.value(), kLargestSide + 1));
      movie.height = int(std::min<uint64_t>(track.video.value().pixel_height.value(), kLargestSide + 1));
      constexpr double kNanoseconds = 1e9;
      // The duration is in nanoseconds: 40,000,000 gives 25 pictures per second. Zero counts as 1,
      // and the resulting rate is refused by Parse.
      movie.frameRate = kNanoseconds / double(std::max<uint64_t>(track.default_duration.value(), 1));
    } else if (codec == "A_OPUS" && !sound) {
      sound = track.track_number.value();
    }
    return Ok();
  }

  webm::Status OnSimpleBlockBegin(const webm::ElementMetadata&, const webm::SimpleBlock& block,
                                  webm::Action* action) override {
    *action = webm::Action::kRead;
    track = block.track_number;
    isKey = block.is_key_frame;
    return Ok();
  }
  // The last cluster may contain block groups instead of simple blocks.
  webm::Status OnBlockBegin(const webm::ElementMetadata&, const webm::Block& block, webm::Action* action) override {
    *action = webm::Action::kRead;
    track = block.track_number;
    // This kind of block has no key flag. Treating its pictures as dependent only makes Decode
    // start further back.
    isKey = false;
    return Ok();
  }

  webm::Status OnFrame(const webm::FrameMetadata&, webm::Reader* reader, uint64_t* remaining) override {
    // No frame can be larger than its file. This stops a damaged length from allocating huge
    // memory below.
    if (*remaining > fileSize) return webm::Status(webm::Status::kInvalidElementSize);
    std::string data(*remaining, '\0');
    // The reader may deliver less than requested. If 60 of 100 bytes arrive, 40 remain and the
    // next read writes at offset 60.
    while (*remaining > 0) {
      uint64_t read = 0;
      const auto status =
          reader->Read(*remaining, reinterpret_cast<uint8_t*>(data.data()) + (data.size() - *remaining), &read);
      *remaining -= read;
      if (!status.completed_ok() && status.code != webm::Status::kOkPartial) return status;
    }
    // An empty optional equals no number, so blocks of other tracks are dropped. The first picture
    // counts as a key frame, since nothing precedes it.
    if (track == pictures) movie.pictures.push_back({std::move(data), isKey || movie.pictures.empty()});
    if (track == sound) movie.sound.push_back(std::move(data));
    return Ok();
  }

 private:
  static webm::Status Ok() { return webm::Status(webm::Status::kOkCompleted); }

  MovieFile& movie;
  const size_t fileSize;
  std::optional<uint64_t> pictures, sound;  // the tracks' numbers
  uint64_t track = 0;
  bool isKey = false;
};

uint8_t ToByte(int scaled) { return uint8_t(std::clamp(scaled >> 8, 0, 255)); }

// Converts from BT.709, the colour space of high-definition video. The factors are in 256ths.
void ToColors(const vpx_image& image, Bitmap& picture) {
  for (int y = 0; y < picture.height; ++y) {
    const uint8_t* const light = image.planes[VPX_PLANE_Y] + ptrdiff_t(image.stride[VPX_PLANE_Y]) * y;
    // Colour has half the resolution in both directions, so four pixels share one value.
    const uint8_t* const blue = image.planes[VPX_PLANE_U] + ptrdiff_t(image.stride[VPX_PLANE_U]) * (y / 2);
    const uint8_t* const red = image.planes[VPX_PLANE_V] + ptrdiff_t(image.stride[VPX_PLANE_V]) * (y / 2);
    // The video's top row goes into the bitmap's last row.
    Color32* const row = &picture.At(0, picture.height - 1 - y);
    for (int x = 0; x < picture.width; ++x) {
      // Stretches video levels 16 to 235 to the full range, with 128 added for rounding: 235 gives
      // 298 * 219 + 128 = 65390, which ToByte shifts down to 255.
      const int l = 298 * (light[x] - 16) + 128, u = blue[x / 2] - 128, v = red[x / 2] - 128;
      row[x] = {ToByte(l + 459 * v), ToByte(l - 55 * u - 136 * v), ToByte(l + 541 * u), 255};
    }
  }
}

}  // namespace

std::shared_ptr<const MovieFile> MovieFile::Parse(std::string_view content) {
  const auto movie = std::make_shared<MovieFile>();
  // Remembered so that DecodeSound and MovieDecoder can mark the same file later.
  movie->file = FileInUse::Current();
  Collector collector(*movie, content.size());
  webm::BufferReader reader(std::vector<uint8_t>(content.begin(), content.end()));
  const webm::Status status = webm::WebmParser().Feed(&collector, &reader);
  const auto isSize = [](int side) { return side > 0 && side <= kLargestSide; };
  if (!status.completed_ok()) throw FormatError("it is no WebM file, or a damaged one.");
  const bool isFrameRate = movie->frameRate >= 1 && movie->frameRate <= 1000;
  if (movie->pictures.empty() || !isSize(movie->width) || !isSize(movie->height) || !isFrameRate)
    throw FormatError("it has no VP9 pictures with a size and a frame rate.");
  return movie;
}

Samples DecodeSound(const MovieFile& movie) {
  const FileInUse mark(movie.file);
  const std::unique_ptr<OpusDecoder, decltype(&opus_decoder_destroy)> decoder(
      opus_decoder_create(kOpusRate, 2, nullptr), opus_decoder_destroy);
  const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
      SDL_NewAudioStream(AUDIO_S16SYS, 2, kOpusRate, AUDIO_S16SYS, 2, kSampleRate), SDL_FreeAudioStream);
  if (!decoder || !converter) return {};
  std::vector<StereoSample> packet(kLongestPacket);
  // Bounds the memory for the output: decoding stops once this many converted bytes are waiting.
  const size_t longest = SamplesIn(kLongestSound) * sizeof(StereoSample);  // a packet of one byte can be this long
  for (const std::string& data : movie.sound) {
    if (size_t(SDL_AudioStreamAvailable(converter.get())) >= longest) break;
    const int count = opus_decode(decoder.get(), reinterpret_cast<const uint8_t*>(data.data()), int(data.size()),
                                  packet.front().data(), kLongestPacket, 0);
    // A damaged packet gives a negative count and is left out; the rest still plays. The count is
    // per channel, hence the size of a stereo sample.
    if (count > 0) SDL_AudioStreamPut(converter.get(), packet.data(), count * int(sizeof(StereoSample)));
  }
  // The converter holds back some samples until it is flushed, so this must come before measuring
  // the output.
  SDL_AudioStreamFlush(converter.get());
  Samples samples(size_t(SDL_AudioStreamAvailable(converter.get())) / sizeof(StereoSample));
  SDL_AudioStreamGet(converter.get(), samples.data(), int(samples.size() * sizeof(StereoSample)));
  return samples;
}

// The decoder's memory for frames. They can be much larger than the movie, and are refused then. After a damaged frame
// the decoder doesn't return all of it.
class FrameMemory {
 public:
  explicit FrameMemory(const MovieFile& movie) {
    constexpr size_t kBorders = 512, kBytesOfPixel = 2;
    // A movie of 1280 x 720 may take 1792 * 1232 * 2 = 4,415,488 bytes per frame.
    largest = (size_t(movie.width) + kBorders) * (size_t(movie.height) + kBorders) * kBytesOfPixel;
  }

  // Called by libvpx for each frame buffer it needs. A negative result refuses the buffer, which
  // makes the decoding fail.
  static int Take(void* self, size_t size, vpx_codec_frame_buffer_t* given) {
    auto& [largest, pieces] = *static_cast<FrameMemory*>(self);
    if (size > largest) return -1;
    auto piece = std::ranges::find(pieces, false, &Piece::isUsed);
    if (piece == pieces.end()) piece = pieces.emplace(piece);
    piece->bytes.resize(size);
    piece->isUsed = true;
    *given = {piece->bytes.data(), size, &*piece};
    return 0;
  }
  static int Return(void*, vpx_codec_frame_buffer_t* given) {
    if (given->priv) static_cast<Piece*>(given->priv)->isUsed = false;
    return 0;
  }

 private:
  struct Piece {
    std::vector<uint8_t> bytes;
    bool isUsed = false;
  };

  size_t largest = 0;
  std::list<Piece> pieces;
};

// `memory` is declared before `decoder` and thus destroyed after it, as the decoder uses these
// buffers until it is gone.
MovieDecoder::MovieDecoder(std::shared_ptr<const MovieFile> movie)
    : movie(std::move(movie)),
      memory(std::make_shared<FrameMemory>(*this->movie)),
      decoder(new vpx_codec_ctx{}, [](vpx_codec_ctx* context) {
        vpx_codec_destroy(context);
        delete context;
      }) {
  if (vpx_codec_dec_init(decoder.get(), vpx_codec_vp9_dx(), nullptr, 0) != VPX_CODEC_OK ||
      vpx_codec_set_frame_buffer_functions(decoder.get(), FrameMemory::Take, FrameMemory::Return, memory.get()) !=
          VPX_CODEC_OK)
    throw FormatError("its decoder doesn't start.");
}

void MovieDecoder::Decode(int64_t frame, Bitmap& picture) {
  const FileInUse mark(movie->file);
  const auto& pictures = movie->pictures;
  frame = std::clamp<int64_t>(frame, 0, int64_t(pictures.size()) - 1);
  // Nothing is written for a repeated frame: `picture` keeps its content.
  if (frame == decoded) return;
  // Late pictures are skipped up to the last key frame before the wanted one.
  int64_t first = frame;
  while (first > 0 && first != decoded + 1 && !pictures[size_t(first)].isKey) --first;
  // With key frames at 0 and 60 and `decoded` at 10, frame 12 needs 11 and 12, while frame 70
  // needs 60 to 70. Going back to 5 starts again at 0.
  for (decoded = first - 1; decoded < frame;) {
    const std::string& data = pictures[size_t(++decoded)].data;
    if (vpx_codec_decode(decoder.get(), reinterpret_cast<const uint8_t*>(data.data()), unsigned(data.size()), nullptr,
                         0) != VPX_CODEC_OK)
      throw FormatError("frame " + std::to_string(decoded) + " is damaged.");
  }
  vpx_codec_iter_t next = nullptr;
  const vpx_image* const image = vpx_codec_get_frame(decoder.get(), &next);
  const bool isAsDeclared =
      image && image->fmt == VPX_IMG_FMT_I420 && int(image->d_w) == picture.width && int(image->d_h) == picture.height;
  // ToColors reads the planes by the bitmap's size, so a frame of another size or format must not
  // get there. A packet may also yield no image at all.
  if (!isAsDeclared) throw FormatError("frame " + std::to_string(decoded) + " isn't what the file declares.");
  ToColors(*image, picture);
}

}  // namespace engine
