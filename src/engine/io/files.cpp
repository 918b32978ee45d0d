#include "engine/io/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <system_error>

#include "engine/io/sync_folder.h"

namespace engine {
namespace {

template <class TError = WriteError>
[[noreturn]] void Fail(std::string_view action, const std::filesystem::path& file, int code = errno) {
  throw TError("Cannot " + std::string(action) + " '" + file.string() + "': " + std::generic_category().message(code));
}

class Descriptor {
 public:
  Descriptor(const std::filesystem::path& file, int flags) : number(open(file.c_str(), flags | O_CLOEXEC, 0600)) {}
  ~Descriptor() {
    if (number >= 0) close(number);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  operator int() const { return number; }

 private:
  int number;
};

void Write(const std::filesystem::path& file, std::string_view content) {
  const Descriptor target(file, O_WRONLY | O_CREAT | O_TRUNC);
  if (target < 0) Fail("write", file);
  while (!content.empty()) {
    const auto written = write(target, content.data(), content.size());
    if (written < 0 && errno != EINTR) Fail("write", file);
    if (written > 0) content.remove_prefix(static_cast<std::size_t>(written));
  }
  if (fsync(target) != 0) Fail("write", file);
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
  const Descriptor source(file, O_RDONLY);
  if (source < 0) {
    if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
    Fail<Error>("read", file);
  }
  std::string content;
  std::error_code unknown;
  const auto expected = std::filesystem::file_size(file, unknown);
  std::size_t size = 0;
  while (true) {
    // Reserve one byte more than expected, to detect the end of the file without growing.
    if (size == content.size()) content.resize(std::max(size * 2, unknown ? 4096 : expected + 1));
    const auto count = read(source, content.data() + size, content.size() - size);
    if (count < 0 && errno != EINTR) Fail<Error>("read", file);
    if (count == 0) break;
    if (count > 0) size += static_cast<std::size_t>(count);
  }
  content.resize(size);
  return content;
}

void ReplaceFile(const std::filesystem::path& file, std::string_view content) {
  const auto folder = file.has_parent_path() ? file.parent_path() : ".";
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) Fail("make the folder", folder, error.value());

  auto beside = file;
  beside += ".new";
  static std::mutex inUse;  // threads that replace the same file would both write the one beside it
  const std::lock_guard lock(inUse);
  try {
    Write(beside, content);
    if (rename(beside.c_str(), file.c_str()) != 0) Fail("replace", file);
  } catch (...) {
    std::filesystem::remove(beside, error);
    throw;
  }
  SyncFolder(folder);
}

std::filesystem::path SetAside(const std::filesystem::path& file) {
  auto aside = file;
  aside += ".damaged";
  for (int i = 2; std::filesystem::exists(aside); ++i) {
    aside = file;
    aside += ".damaged" + std::to_string(i);
  }
  std::filesystem::rename(file, aside);
  return aside;
}

}  // namespace engine
