/*
 * Copies a fixed list of files from the package to the persistent folder, one after the other on a
 * worker. The build number is stored once all are done, and a start that finds its own number
 * there skips the work. If the data path has no ".obb", nothing is copied, but the number is
 * stored all the same.
 */
#include "scene/boot/expansion_files.h"

#include "app/build_information/build_information.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/io/preferences.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/task/waits.h"

namespace scene {
namespace {

// If the package's cue sheets contain their sounds, global sound settings and separate streams aren't needed.
constexpr struct {
  const char* name;
  bool isOptional;
} kFiles[] = {{"sound.acf", true},
              {"in_build_bgm.acb", false},
              {"in_build_bgm.awb", true},
              {"in_build_se.acb", false},
              {"opening.usm", false}};
constexpr const char* kDoneFor = "ObbVersion";

// Tries twice, as reading or writing may fail once.
bool Copy(const std::string& file, bool isOptional) {
  const auto target = engine::AppFolders().persistent / file;
  for (int attempt = 0; attempt < 2; ++attempt) {
    try {
      const auto content = engine::ReadFile(engine::AppFolders().Package() / file);
      // A missing optional file counts as success. A missing required one throws into the catch
      // below, so it is logged and tried once more before the result is false.
      if (!content && isOptional) return true;
      if (!content) throw engine::Error("The package has no " + file + ".");
      engine::ReplaceFile(target, *content);
      engine::LogInfo("File successfully saved at: " + target.string());
      return true;
    } catch (...) {
      engine::LogException(std::current_exception());
    }
  }
  return false;
}

}  // namespace

engine::Task<bool> CopyExpansionFiles() {
  const std::string& build = app::BuildInformation::Instance().number;
  engine::Preferences& preferences = engine::AppPreferences();
  if (preferences.GetString(kDoneFor) == build) co_return true;
  if (engine::AppFolders().data.string().find(".obb") != std::string::npos) {
    bool isComplete = true;
    for (const auto& [name, isOptional] : kFiles) {
      const auto copying = engine::OnWorker([file = std::string(name), isOptional] { return Copy(file, isOptional); });
      // The wait stands left of &&, so the other files are still copied after a failure. Results
      // of true, false, true end as false.
      isComplete = co_await copying && isComplete;
    }
    // Returns before the build number is stored, so the next start goes through the whole list
    // again.
    if (!isComplete) co_return false;
  }
  preferences.SetString(kDoneFor, build);
  engine::RunContained([&preferences] { preferences.Save(); });  // otherwise the next start copies them again
  co_return true;
}

}  // namespace scene
