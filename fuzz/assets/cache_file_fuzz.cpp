// Reads damaged files of saved master data and resource lists.

#include <fstream>

#include "assets/downloads/resource_list.h"
#include "engine/io/files.h"
#include "master/cache_file.h"
#include "support/fuzzer.h"
#include "support/master.h"
#include "support/temporary_folder.h"

namespace {

// Writes a file of master data and two kinds of resource list as seeds, and passes each input to
// the readers of these files. Seeds and Feed use the same fixed cipher, because a file can be read
// only with the key and vector it was written with.
app::CacheCipher Cipher() {
  app::CacheCipher cipher;
  cipher.iv = std::string(16, 'i');
  cipher.key = std::string(32, 'k');
  return cipher;
}

}  // namespace

std::vector<std::string> fuzz::Seeds() {
  const support::TemporaryFolder folder;
  const assets::ResourceList list{{100, {std::string(32, 'a'), 12}}};
  master::CacheFile{folder / "master", Cipher()}.Write(*support::MasterTables("item { id: 1 }"));
  assets::ResourceListFile{folder / "resources", Cipher()}.Write(list);
  assets::WriteDownloadedList(folder / "downloaded", list);
  return {*engine::ReadFile(folder / "master"), *engine::ReadFile(folder / "resources"),
          *engine::ReadFile(folder / "downloaded")};
}

void fuzz::Feed(std::string_view input) {
  const support::TemporaryFolder folder;
  const auto file = folder / "file";
  std::ofstream(file, std::ios::binary) << input;
  // Stands outside the try block, so an error thrown here isn't caught.
  assets::ReadDownloadedList(file);
  try {
    assets::ResourceListFile{file, Cipher()}.Read();
  } catch (const engine::Error&) {
    // Reached only when the list reader throws. An error from this second reader leaves Feed.
    master::CacheFile{file, Cipher()}.Read();
  }
}
