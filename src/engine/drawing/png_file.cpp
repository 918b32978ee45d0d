/*
 * Feeds rows from a callback to libpng, which appends the compressed bytes to a string.
 */
#include "engine/drawing/png_file.h"

#include <png.h>

#include "engine/errors.h"

namespace engine {
namespace {

// Owns both libpng structures, so they are freed when encoding or the row callback throws. `png`
// must be declared before `info`, which is created from it.
struct PngWriter {
  explicit PngWriter(std::string& file) { png_set_write_fn(png, &file, Append, nullptr); }
  ~PngWriter() { png_destroy_write_struct(&png, &info); }
  PngWriter(const PngWriter&) = delete;
  PngWriter& operator=(const PngWriter&) = delete;

  // libpng doesn't allow an error handler to return, so this one leaves by an exception.
  [[noreturn]] static void Fail(png_structp, png_const_charp problem) {
    throw Error(std::string("The picture can't be encoded: ") + problem);
  }
  static void Append(png_structp png, png_bytep bytes, size_t size) {
    static_cast<std::string*>(png_get_io_ptr(png))->append(reinterpret_cast<const char*>(bytes), size);
  }

  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, Fail, nullptr);
  png_infop info = png_create_info_struct(png);
};

}  // namespace

std::string EncodePng(int width, int height, const std::function<std::vector<Color32>(int y)>& row) {
  std::string file;
  const PngWriter writer(file);
  png_set_IHDR(writer.png, writer.info, png_uint_32(width), png_uint_32(height), 8, PNG_COLOR_TYPE_RGB_ALPHA,
               PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_write_info(writer.png, writer.info);
  // PNG begins with the top row. The temporary vector lives until png_write_row returns.
  for (int y = height - 1; y >= 0; --y) png_write_row(writer.png, reinterpret_cast<const png_byte*>(row(y).data()));
  png_write_end(writer.png, writer.info);
  return file;
}

}  // namespace engine
