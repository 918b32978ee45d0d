#include "world/save_folder.h"

#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "master/text_tables.h"

namespace world {
namespace {

// New files get ready in the first. Once they are all there, it is renamed to the second, and from then on they count.
constexpr const char *kDraft = "draft", *kWritten = "written";

}  // namespace

SaveFolder::SaveFolder(std::filesystem::path path) : folder(std::move(path)) { CleanUp(); }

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
  for (const auto& file : master::TextFiles(written)) std::filesystem::rename(file, folder / file.filename());
  std::filesystem::remove_all(written);
}

}  // namespace world
