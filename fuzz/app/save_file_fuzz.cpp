// Reads save files and preferences that a crash or another program may have damaged.

#include <fstream>

#include "app/save_data/file_storage.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/loop/frame_loop.h"
#include "support/fuzzer.h"
#include "support/temporary_folder.h"

namespace {

// Loads an input first as a save file and then as preferences, with one valid file of each kind as
// seeds. Load steps the frame loop until the asynchronous loading is done, since nothing else here
// drives that loop. Feed makes a loop and a folder for each input, so no file is left for the next
// one.
void Load(engine::FrameLoop& loop, app::FileStorage& save) {
  const auto loading = save.LoadAsync();
  while (!loading.IsDone()) loop.Step();
}

}  // namespace

std::vector<std::string> fuzz::Seeds() {
  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  app::FileStorage save(folder / "save");
  Load(loop, save);
  save.SetData(app::SaveDataKey::MasterVersion, "5");
  save.SetData(app::SaveDataKey::ResourceVersion, std::nullopt);
  save.SaveSync();
  engine::Preferences preferences(folder / "preferences");
  preferences.SetString("name", "Mira");
  preferences.SetFloat("volume", 0.5f);
  preferences.Save();
  // The contents are read before the folder's destructor runs, while the files still exist.
  return {*engine::ReadFile(folder / "save"), *engine::ReadFile(folder / "preferences")};
}

void fuzz::Feed(std::string_view input) {
  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  // The stream is a temporary, so it is closed at the end of this statement and the bytes are on
  // disk before they are read.
  std::ofstream(folder / "file", std::ios::binary) << input;
  app::FileStorage save(folder / "file");
  Load(loop, save);
  Require(save.IsLoaded(), "A damaged save file must count as an empty one.");
  engine::Preferences(folder / "file").GetString("name");
}
