#include "world/save_folder.h"

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/sync_folder.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "master/text_tables.h"

namespace world {
namespace {

// New files are written to the first folder. Once it is complete it is renamed to the second, whose files then replace
// the old ones, if necessary at the next start.
constexpr const char *kDraft = "draft", *kWritten = "written";
constexpr const char* kLock = "lock";  // the script `run` reads it, too

std::filesystem::path Made(std::filesystem::path folder) {
  std::filesystem::create_directories(folder);
  return folder;
}

}  // namespace

SaveFolder::SaveFolder(std::filesystem::path path) : folder(Made(std::move(path))), lock(folder / kLock) {
  if (!lock.IsHeld()) {
    const auto address = engine::ReadFile(folder / kLock).value_or("");
    throw engine::Error("A world is running already with the progress in '" + folder.string() + "'" +
                        (address.empty() ? "." : ", at " + address + ". ./run --join " + address + " leads into it."));
  }
  CleanUp();
}

SaveFolder::~SaveFolder() {
  engine::RunContained([this] { Replace(late); });
}

std::vector<std::filesystem::path> SaveFolder::Files() const { return master::TextFiles(folder); }

void SaveFolder::Replace(Texts texts) {
  if (texts.empty()) return;
  texts.insert(late.begin(), late.end());
  CleanUp();
  for (const auto& [name, text] : texts) engine::ReplaceFile(folder / kDraft / name, text);
  std::filesystem::rename(folder / kDraft, folder / kWritten);
  engine::SyncFolder(folder);
  late.clear();
  engine::RunContained([this] { CleanUp(); });
}

void SaveFolder::ReplaceWhenPossible(const Texts& texts) {
  try {
    Replace(texts);
  } catch (...) {
    engine::LogException(std::current_exception());
    for (const auto& [name, text] : texts) late[name] = text;
  }
}

void SaveFolder::CleanUp() const {
  std::filesystem::remove_all(folder / kDraft);
  const auto written = folder / kWritten;
  if (!std::filesystem::exists(written)) return;
  for (const auto& file : master::TextFiles(written)) std::filesystem::rename(file, folder / file.filename());
  engine::SyncFolder(folder);
  std::filesystem::remove_all(written);
}

}  // namespace world
