/*
 * Brings a full set of master tables into the repository before the client goes on. DownloadMaster
 * lets Load choose between the kept file and the server, then repeats full downloads until no
 * table is empty or the player gives up. Reading, merging, validating and writing tables run on
 * workers; Use then switches the version and the tables together.
 */
#include "master/master_cacher.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/errors.h"
#include "engine/io/file_in_use.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "master/cache_file.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "net/call.h"
#include "net/data_versions.h"
#include "net/errors/error_dialogs.h"
#include "net/proto_parser.h"
#include "net/web_config.h"

namespace pmaster {
class All;
}

namespace master {
namespace {

using app::SaveData;
using app::SaveDataKey;
using engine::Task;
using google::protobuf::Message;
using Tables = std::shared_ptr<const Message>;

constexpr int64_t noVersion = 1;  // makes the server send all tables

CacheFile File() {
  return {engine::AppFolders().persistent / "Assets" / "master.cache", app::BuildInformation::Instance().cacheCipher};
}

void Use(std::shared_ptr<const MasterData> data, int64_t version) {
  net::ProtoHttpConfig::SetMasterVersion(version);
  MasterRepository::Set(std::move(data));
}

// Keeps the previous rows of tables that arrived without any.
Tables WithEarlierRows(Tables tables, const Message& earlier) {
  // Both messages must have the same type, since one's reflection reads the other. If the reply
  // holds 5 items and no runes, the result has those 5 items and the earlier runes.
  const auto& access = *tables->GetReflection();
  std::shared_ptr<Message> merged;
  for (int i = 0; i < tables->GetDescriptor()->field_count(); ++i) {
    const auto* table = tables->GetDescriptor()->field(i);
    const int rows = access.FieldSize(earlier, table);
    // A table that is empty on both sides stays empty, and EmptyTables reports it later.
    if (access.FieldSize(*tables, table) != 0 || rows == 0) continue;
    if (!merged) {
      merged.reset(tables->New());
      merged->CopyFrom(*tables);
    }
    for (int row = 0; row < rows; ++row)
      access.AddMessage(merged.get(), table)->CopyFrom(access.GetRepeatedMessage(earlier, table, row));
  }
  return merged ? merged : tables;
}

// Creates the first indexes, which throws for damaged tables. Missing tables are detected later.
std::shared_ptr<const MasterData> Validated(Tables tables) {
  const auto data = std::make_shared<const MasterData>(std::move(tables));
  // Creating an index on an empty table would throw and make a missing table look like a damaged
  // one.
  if (data->EmptyTables().empty()) MasterCache::Build(*data);
  return data;
}

struct Downloaded {
  Tables tables;
  std::optional<int64_t> version;  // if the reply contains it
};

Task<Downloaded> Request(int64_t known) {
  Downloaded result;
  const net::Call<pmaster::All> request =
      net::Get("/master/all", {{"master", known}, {"__ts", app::AppDateTime::GetNowForURL()}})
          .Parallel()
          .Within(std::chrono::seconds(300))
          .With(net::RequestOption::ThrowOnError)
          .Do([&result](const net::ProtoReply& reply) {
            // Without the header, the version stays empty and Download uses the one it read before
            // the request.
            result = {reply.record, net::ReadNumber(reply.headers, "X-Kelpa-App-Version-Master")};
          });
  co_await request;
  co_return result;
}

// Downloads and saves newer tables. Returns false if they are damaged; they are neither used nor saved then.
Task<bool> Download(int64_t known) {
  // The server may announce a newer version during the download. Save the requested one, so that the next check
  // downloads again.
  int64_t version = net::DataVersions::Instance().master.wanted;
  Tables tables;
  try {
    const auto reply = co_await Request(known);
    tables = reply.tables;
    version = reply.version.value_or(version);
  } catch (const engine::Cancelled&) {
    co_return true;  // the client is restarting
  } catch (const std::exception& problem) {
    // True doesn't mean that there are tables. At a first start they are still missing, so
    // DownloadMaster offers a retry; with a full earlier set it goes on.
    engine::LogError(engine::Format("The master data could not be downloaded: {0}", problem.what()));
    co_return true;  // keep the previous tables, if there are any
  }

  // The shared pointer keeps the previous tables alive while the worker copies rows from them.
  const auto merging = engine::OnWorker([tables, earlier = MasterRepository::Data().shared_from_this()] {
    return Validated(WithEarlierRows(tables, earlier->All()));
  });
  std::shared_ptr<const MasterData> data;
  try {
    data = co_await merging;
  } catch (const std::exception& problem) {
    engine::LogError(engine::Format("The downloaded master data is damaged: {0}", problem.what()));
    co_return false;
  }
  Use(data, version);

  // Writes the merged tables, not the bare reply, so that the file holds the earlier rows, too.
  // The tables are in use already, even if the write fails.
  const auto writing = engine::OnWorker([file = File(), data] { file.Write(data->All()); });
  try {
    co_await writing;
  } catch (const std::exception& problem) {
    engine::LogError(engine::Format("The master data will be downloaded again next time: {0}", problem.what()));
    co_return true;
  }
  // Must follow the write: if the client stops in between, the older version is still saved and
  // the next start downloads again. In the other order, an old file could pass as the new version.
  SaveData::Instance().SetData(SaveDataKey::MasterVersion, version);
  co_await SaveData::Instance().SaveAsync();
  co_return true;
}

Task<bool> Load() {
  const auto file = File();
  engine::DeleteFilesLeftInUse(file.path.parent_path());
  const auto& saved = SaveData::Instance();
  // A file without a version can't be compared, and a version without a file has nothing to read;
  // both lead to a full download.
  const bool isKept = saved.IsExistData(SaveDataKey::MasterVersion) && std::filesystem::exists(file.path);
  int64_t known = isKept ? saved.GetData<int64_t>(SaveDataKey::MasterVersion, 0) : noVersion;

  // With 120 both saved and wanted, the file is used; with 121 wanted, Download gets 120 as the
  // known version.
  if (isKept && known == net::DataVersions::Instance().master.wanted) {
    if (MasterCacher::Initialized()) {
      net::ProtoHttpConfig::SetMasterVersion(known);  // requests to a newly selected world need the version, too
      co_return true;
    }
    const auto reading = engine::OnWorker([file] {
      const engine::FileInUse mark(file.path);
      return Validated(file.Read());
    });
    try {
      Use(co_await reading, known);
      co_return true;
    } catch (const std::exception& problem) {
      engine::LogWarning(engine::Format("The kept master data can't be used: {0}", problem.what()));
    }
    known = noVersion;
  }
  co_return co_await Download(known);
}

Task<net::AlertButton> OfferRetry(const std::vector<std::string>& missing) {
  std::string names;
  for (const auto& name : missing) names += "\n" + name;
  if (!missing.empty()) engine::LogError("These master tables are missing:" + names);
  return net::ErrorDialogs::Current().Show({.body = app::Term("Dialog/ErrorMasterValidityCheckMessage"),
                                            .positive = app::Term("Retry"),
                                            .negative = app::Term("ErrorBackToAuth"),
                                            .backKey = std::nullopt});
}

}  // namespace

bool MasterCacher::Initialized() { return MasterRepository::Data().HasTables(); }

Task<bool> MasterCacher::DownloadMaster() {
  // Cleared before the load, so that a flag set meanwhile survives.
  net::DataVersions::Instance().master.isNews = false;
  bool isSound = co_await Load();
  while (true) {
    const auto missing = MasterRepository::Data().EmptyTables();
    // Both checks are needed, as Download returns true after a failed request, too.
    if (isSound && missing.empty()) co_return true;
    const auto pressed = co_await OfferRetry(missing);
    if (pressed == net::AlertButton::Negative) {
      net::ErrorDialogs::Current().SoftReset();
      co_return false;
    }
    // Requests all tables, whatever version was known before.
    isSound = co_await Download(noVersion);
  }
}

}  // namespace master
