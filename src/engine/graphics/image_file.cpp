/*
 * Turns the bytes of PNG, JPEG and SVG files into textures, and textures into pixels of a wanted
 * size. PNG and JPEG files are decoded at once, after their headers have shown an acceptable size.
 * An SVG is only measured, checked and stored as a document; Rasterize draws it later, at the size
 * that is needed. Content that can't be read raises a FormatError inside, which DecodeTexture and
 * Rasterize replace with a checkerboard, so that their callers still get a picture.
 */
#include "engine/graphics/image_file.h"

#include <SDL2/SDL_image.h>

#include <cmath>
#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <iterator>
#include <map>
#include <sstream>

#include "engine/drawing/font.h"
#include "engine/errors.h"
#include "engine/graphics/model_texture.h"
#include "engine/graphics/painted_texture.h"
#include "engine/graphics/svg_check.h"
#include "engine/io/resources.h"
#include "engine/log.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
// LoadTexture tries the types in this order in open bundles, so an SVG there wins over a PNG of
// the same name.
constexpr std::string_view kImageTypes[] = {"svg", "png", "jpg"};
// Limits each side in addition to the total: a strip of 20000 x 1 pixels is refused although it is
// small.
constexpr float kLargestImageSide = 16384;
// Rasterize shrinks both sides by the square root of the excess: 2e9 pixels to fill give
// sqrt(0.25) = 0.5, half the width and height and thus a quarter of the work.
constexpr double kMostWork = 5e8;  // pixels to fill; more take seconds
constexpr std::string_view kPng = "\x89PNG", kJpeg = "\xff\xd8", kJpegScan = "\xff\xda";
constexpr size_t kMostScans = 30;  // each draws the whole picture again, and may be a few bytes long

Bitmap Checkerboard(const std::string& name, std::string_view problem) {
  LogError("The picture " + name + " can't be shown: " + std::string(problem));
  constexpr int kSide = 64, kSquare = 16;
  Bitmap board(name, kSide, kSide, {40, 40, 40, 255});
  for (int y = 0; y < kSide; ++y) {
    for (int x = 0; x < kSide; ++x) {
      // Squares whose column and row numbers add up to an even number turn magenta; the others
      // keep the dark fill.
      if ((x / kSquare + y / kSquare) % 2 == 0) board.At(x, y) = {255, 0, 255, 255};
    }
  }
  return board;
}

// Takes ownership of the surface; null means that decoding has failed.
Bitmap FromSurface(const std::string& name, SDL_Surface* decoded) {
  // From here on the surface is freed on each way out. The conversion below reads `decoded` before
  // reset frees it.
  Surface rgba(decoded, SDL_FreeSurface);
  if (rgba && rgba->format->format != SDL_PIXELFORMAT_RGBA32)
    rgba.reset(SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0));
  // Also catches a failed conversion, which leaves `rgba` null.
  if (!rgba || rgba->w < 1 || rgba->h < 1) throw FormatError(IMG_GetError());
  Bitmap bitmap(name, rgba->w, rgba->h);
  for (int y = 0; y < rgba->h; ++y) {
    // SDL stores the top row first, a Bitmap the bottom row: with a height of 3, y = 0 reads row
    // 2. Rows are `pitch` bytes apart, which can be more than their pixels take.
    const auto* const row = static_cast<const uint8_t*>(rgba->pixels) + int64_t(rgba->h - 1 - y) * rgba->pitch;
    std::copy_n(reinterpret_cast<const Color32*>(row), rgba->w, &bitmap.At(0, y));
  }
  return bitmap;
}

// Counts matches that don't overlap. `part` must not be empty, or the search wouldn't advance.
size_t CountOf(std::string_view text, std::string_view part) {
  size_t count = 0;
  for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + part.size())) ++count;
  return count;
}

// Reads a big-endian number; zero behind the end.
uint32_t NumberAt(std::string_view bytes, size_t at, int size) {
  uint32_t value = 0;
  // The start is clamped because substr throws behind the end. The cast keeps bytes from 0x80 up
  // from being extended as negative numbers.
  for (const char byte : bytes.substr(std::min(at, bytes.size()), size)) value = value << 8 | uint8_t(byte);
  return value;
}

// Tells whether all chunks of a PNG file are there. The decoder would read up to 2 GB behind the end for each other
// one.
bool IsWholePng(std::string_view bytes) {
  // A chunk has 4 bytes of length, 4 of type and 4 of checksum around its content. A first chunk
  // with 13 bytes of content thus leads from 8 to 8 + 12 + 13 = 33.
  constexpr size_t kSignature = 8, kAroundContent = 12;
  for (size_t at = kSignature; at + kAroundContent <= bytes.size();) {
    if (bytes.substr(at + 4, 4) == "IEND") return true;
    at += kAroundContent + NumberAt(bytes, at, 4);
  }
  return false;
}

// Reads the size from the file's header, before a decoder allocates memory; zero if it is invalid.
glm::vec2 PixelsOf(std::string_view bytes) {
  const auto number = [bytes](size_t at, int size) { return NumberAt(bytes, at, size); };
  // The first chunk holds the size: its content starts after 8 bytes of signature, 4 of length and
  // 4 of type, at 16.
  if (bytes.starts_with(kPng)) return IsWholePng(bytes) ? glm::vec2(number(16, 4), number(20, 4)) : glm::vec2(0);
  if (!bytes.starts_with(kJpeg)) return {};  // the decoder knows other formats, too
  // Scans are counted before the size is read, so a file with too many is refused whatever its
  // size. Zero makes ReadTexture refuse it.
  if (CountOf(bytes, kJpegScan) > kMostScans) return {};
  // In a JPEG file, the frame header with the size follows other segments.
  for (size_t at = kJpeg.size(); number(at, 1) == 0xff;) {
    const uint32_t kind = number(at + 1, 1);
    // Markers from 0xd0 to 0xd9 stand alone, without a length. None of them belongs before the
    // frame header, so the search gives up there.
    const bool hasLength = kind >= 0xc0 && (kind < 0xd0 || kind > 0xd9);
    if (!hasLength) return {};
    // The three exceptions lie in the range of the frame headers but don't start a frame; 0xc4,
    // for example, holds Huffman tables.
    const bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    // Marker, length and precision take 5 bytes, then the height comes before the width.
    if (isFrame) return {number(at + 7, 2), number(at + 5, 2)};
    const bool isFiller = kind == 0xff;
    // The length includes its own 2 bytes but not the marker's: a length of 16 moves on by 18. The
    // minimum of 2 covers invalid lengths. Before a marker, 0xff may be repeated, so a filler
    // moves on by one byte only.
    at += isFiller ? 1 : 2 + std::max(number(at + 2, 2), 2u);
  }
  return {};
}

std::string AttributeValue(std::string_view tag, const std::string& attribute) {
  size_t at = tag.find(attribute + "=");
  // The name must follow white space, so that "width" doesn't match within "stroke-width". The tag
  // must not begin with the attribute itself, as the character before it is read.
  while (at != std::string_view::npos && !std::isspace(static_cast<unsigned char>(tag[at - 1])))
    at = tag.find(attribute + "=", at + 1);
  if (at == std::string_view::npos) return {};
  // Skips the equals sign and the opening quote; the value ends at the next quote of either kind.
  const auto rest = tag.substr(std::min(tag.size(), at + attribute.size() + 2));
  return std::string(rest.substr(0, rest.find_first_of("\"'")));
}

std::vector<float> AttributeNumbers(std::string_view tag, const std::string& attribute) {
  std::string value = AttributeValue(tag, attribute);
  // A percentage says nothing about pixels. Without numbers, SvgSize falls back to the viewBox.
  if (value.ends_with('%')) return {};
  std::ranges::replace(value, ',', ' ');
  std::istringstream stream(value);
  // Reading stops at the first thing that isn't a number.
  return {std::istream_iterator<float>(stream), {}};
}

// Reads the size from the root tag, so that loading a picture doesn't rasterise it.
glm::vec2 SvgSize(std::string_view fromRoot) {
  const auto tag = fromRoot.substr(0, fromRoot.find('>'));
  const auto width = AttributeNumbers(tag, "width"), height = AttributeNumbers(tag, "height");
  // Both are needed; otherwise a viewBox of "0 0 24 16" gives 24 x 16. If that is missing too,
  // zero makes ReadTexture refuse the picture.
  if (!width.empty() && !height.empty()) return {width[0], height[0]};
  const auto box = AttributeNumbers(tag, "viewBox");
  return box.size() == 4 ? glm::vec2(box[2], box[3]) : glm::vec2(0);
}

// Converts <text> elements to paths, as the rasteriser doesn't support text.
std::string WithOutlinedTexts(std::string_view svg) {
  constexpr std::string_view kEnd = "</text>";
  std::string outlined;
  // `svg` is what remains to be converted and shrinks from the front, while `outlined` grows, so
  // the two together cover the whole document at each turn.
  for (size_t start = svg.find("<text "); start != svg.npos; start = svg.find("<text ")) {
    const size_t body = svg.find('>', start), end = svg.find('<', body);
    // An unfinished tag ends up here as well, since a search from npos finds nothing. The rest is
    // then appended unchanged.
    if (end == svg.npos) break;
    if (!svg.substr(end).starts_with(kEnd)) {  // no plain text
      outlined.append(svg.substr(0, end));
      svg.remove_prefix(end);
      continue;
    }
    const auto tag = svg.substr(start, body - start);
    const auto number = [tag](const char* name) {
      const auto numbers = AttributeNumbers(tag, name);
      return std::to_string(numbers.empty() ? 0 : numbers[0]);
    };
    const std::string outline =
        TextOutline(AttributeValue(tag, "font-family"), std::string(svg.substr(body + 1, end - body - 1)));
    // The outline is scaled by the font size and by .001: at size 20, 1000 of its units become 20
    // units of the picture.
    outlined.append(svg.substr(0, start))
        .append("<path fill='" + AttributeValue(tag, "fill") + "' transform='translate(" + number("x") + " " +
                number("y") + ") scale(" + number("font-size") + ") scale(.001)' d='" + outline + "'/>");
    svg.remove_prefix(end + kEnd.size());
  }
  return outlined.append(svg);
}

// Each new pixel is the mean of the covered ones, weighted by alpha so that transparent pixels don't darken edges.
Bitmap Resample(const Bitmap& source, int width, int height) {
  if (source.width == width && source.height == height) return source;
  Bitmap result(source.name, width, height);
  if (source.pixels.empty()) return result;
  // Returns the source pixels under a new one, the end excluded. From 5 to 2 pixels, these are 0
  // to 1 and 2 to 4. When enlarging, the range could be empty, so it is at least one pixel and
  // pixels repeat.
  const auto covered = [](int at, int from, int to) {
    const int first = int(int64_t(at) * from / to);
    return std::pair(first, std::max(first + 1, int(int64_t(at + 1) * from / to)));
  };
  for (int y = 0; y < height; ++y) {
    const auto [bottom, top] = covered(y, source.height, height);
    for (int x = 0; x < width; ++x) {
      const auto [left, right] = covered(x, source.width, width);
      uint64_t r = 0, g = 0, b = 0, a = 0;
      for (int row = bottom; row < top; ++row) {
        for (int column = left; column < right; ++column) {
          const Color32 pixel = source.At(column, row);
          r += pixel.r * pixel.a;
          g += pixel.g * pixel.a;
          b += pixel.b * pixel.a;
          a += pixel.a;
        }
      }
      const auto count = uint64_t((top - bottom) * (right - left));
      // Colours are divided by the sum of alpha, alpha by the number of pixels: opaque red beside
      // a transparent pixel stays at 255 red, with alpha 255 / 2 = 127. Without any alpha there is
      // nothing to divide by, and the pixel keeps its initial value.
      if (a > 0) result.At(x, y) = {uint8_t(r / a), uint8_t(g / a), uint8_t(b / a), uint8_t(a / count)};
    }
  }
  return result;
}

// Returns the picture without a copy if it already has that size.
Bitmap Resample(Bitmap&& source, int width, int height) {
  // Passing a named constant selects the other overload instead of calling this one again.
  const Bitmap& kept = source;
  return source.width == width && source.height == height ? std::move(source) : Resample(kept, width, height);
}

}  // namespace

bool IsImageType(std::string_view extension) { return std::ranges::count(kImageTypes, extension) > 0; }

// Throws a FormatError if the content can't be used; DecodeTexture is the variant that shows a
// checkerboard instead.
TexturePtr ReadTexture(std::string name, std::string_view bytes) {
  const auto isShowable = [](glm::vec2 size) {
    return std::min(size.x, size.y) >= 1 && std::max(size.x, size.y) <= kLargestImageSide &&
           size.x * size.y <= kMostPixels;
  };
  // The signatures are checked first, so that "<svg" somewhere in the data of a PNG or JPEG
  // doesn't make it an SVG.
  const size_t root = bytes.starts_with(kPng) || bytes.starts_with(kJpeg) ? bytes.npos : bytes.find("<svg");
  if (root == bytes.npos) {
    if (!isShowable(PixelsOf(bytes))) throw FormatError("it is no whole PNG or JPEG of at most 16 million pixels.");
    SDL_RWops* const file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    // The 1 lets SDL_image close the file.
    return std::make_shared<Bitmap>(FromSurface(name, IMG_Load_RW(file, 1)));
  }
  // Rounds up, so that a width of 23.4 becomes 24 and one of 0.5 isn't lost.
  const glm::vec2 size = glm::ceil(SvgSize(bytes.substr(root)));
  if (!isShowable(size)) throw FormatError("an SVG needs a viewBox, or a width and a height.");
  const double layers = CheckSvg(bytes, std::min(size.x, size.y));
  // Outline the texts here: workers rasterise some documents, and can't use fonts.
  return std::make_shared<VectorTexture>(std::move(name), int(size.x), int(size.y), WithOutlinedTexts(bytes), layers);
}

TexturePtr DecodeTexture(const std::string& name, std::string_view bytes) {
  try {
    return ReadTexture(name, bytes);
  } catch (const FormatError& problem) {
    return std::make_shared<Bitmap>(Checkerboard(name, problem.what()));
  }
}

TexturePtr LoadTexture(const std::string& path) {
  for (const std::string_view type : kImageTypes) {
    // Pictures from open bundles go before shared ones and aren't shared: each call decodes them
    // again.
    if (const auto file = LoadFromOpenBundles(path + "." + std::string(type)))
      return DecodeTexture(path, file->content);
  }
  // Weak handles let a bitmap go with its last user; the next call then loads it again.
  static std::map<std::string, std::weak_ptr<const Texture>> shared;
  if (auto known = shared[path].lock()) return known;
  auto file = LoadResource(path, ".svg");
  if (!file) file = LoadResource(path);
  auto texture = file ? DecodeTexture(path, file->content)
                      : std::make_shared<Bitmap>(Checkerboard(path, "there is no such file."));
  // The checkerboard of a missing file is shared as well, so the problem isn't logged again while
  // it is in use.
  shared[path] = texture;
  // Keep vector pictures: they are small, and the next screen needs most of them again.
  static std::vector<TexturePtr> kept;
  if (dynamic_cast<const VectorTexture*>(texture.get())) kept.push_back(texture);
  return texture;
}

// Returns nothing for kinds of texture that aren't handled here.
std::optional<Bitmap> Rasterize(const Texture& texture, int width, int height) {
  const FileInUse mark(texture.file);
  if (const auto* const bitmap = dynamic_cast<const Bitmap*>(&texture)) return Resample(*bitmap, width, height);
  if (const auto* const painted = dynamic_cast<const PaintedTexture*>(&texture))
    return Resample(painted->TakePixels(), width, height);
  if (const auto* const model = dynamic_cast<const ModelTexture*>(&texture)) return model->Draw(width, height);
  const auto* const vector = dynamic_cast<const VectorTexture*>(&texture);
  if (!vector) return std::nullopt;
  const std::string& document = vector->document;
  // Many shapes, each of which may fill the picture, are drawn smaller and enlarged.
  const double share = std::min(1.0, std::sqrt(kMostWork / vector->PixelsToFill(width, height)));
  // SDL reads the document in place, so it has to outlive the file. SDL_image leaves this file
  // open, hence the call to close it.
  SDL_RWops* const file = SDL_RWFromConstMem(document.data(), int(document.size()));
  SDL_Surface* const surface =
      IMG_LoadSizedSVG_RW(file, std::max(1, int(width * share)), std::max(1, int(height * share)));
  if (file) SDL_RWclose(file);
  try {
    // Brings a picture that was drawn smaller back to the wanted size; one that already has it is
    // moved, not copied.
    return Resample(FromSurface(texture.name, surface), width, height);
  } catch (const FormatError& problem) {
    return Resample(Checkerboard(texture.name, problem.what()), width, height);
  }
}

}  // namespace engine
