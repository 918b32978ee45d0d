/*
 * Runs the repair as one sequence: ask, delete, fetch the tables, then fetch the resource list.
 * Each step waits for the one before, and the closing message appears only if both downloads
 * report success.
 */
#include "assets/downloads/cache_clear.h"

#include "app/save_data/save_data.h"
#include "assets/downloads/storage.h"
#include "master/master_cacher.h"
#include "net/errors/error_dialogs.h"

namespace assets {

using app::SaveData;
using app::SaveDataKey;
using net::AlertButton;

engine::Task<> CacheClear::Async() {
  const auto asking = net::ErrorDialogs::Current().Show({.body = app::Term("Title/CacheClearConfirmBody"),
                                                         .positive = app::Term("OK"),
                                                         .negative = app::Term("Cancel"),
                                                         .backKey = AlertButton::Negative});
  const AlertButton answer = co_await asking;
  // Nothing has been deleted up to here, so declining leaves the files as they are.
  if (answer == AlertButton::Negative) co_return;

  Storage::Instance().RecreateDirectory();
  // The saved versions go together with the files they describe, and before the new download
  // starts.
  SaveData::Instance().DeleteData(SaveDataKey::MasterVersion);
  SaveData::Instance().DeleteData(SaveDataKey::ResourceVersion);
  const bool hasTables = co_await master::MasterCacher::DownloadMaster();
  // Ends without the closing message; the deleted files and versions aren't restored.
  if (!hasTables) co_return;
  const bool hasList = co_await Storage::Instance().RequestResourceList();
  if (!hasList) co_return;

  const auto telling = net::ErrorDialogs::Current().Show(
      {.body = app::Term("Title/CacheClearDoneBody"), .positive = app::Term("Close")});
  co_await telling;
}

}  // namespace assets
