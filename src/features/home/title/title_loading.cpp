/*
 * Brings the client from the server's settings to loaded tables and a resource list. Where the
 * player can't go on, the tasks wait forever instead of returning, so the caller's next steps
 * don't run. LoadTimeWatch follows the loading and logs only if it is slow.
 */
#include "features/home/title/title_loading.h"

#include "app/accounts/owner.h"
#include "app/build_information/server_information.h"
#include "app/collections/log_util.h"
#include "app/save_data/save_data.h"
#include "assets/downloads/download_setting.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "master/master_cacher.h"
#include "net/api/app_api.h"
#include "net/auth/ban_status.h"
#include "net/web_config.h"
#include "proto/account.pb.h"
#include "realtime/service/multiplay_manager.h"

namespace home {
namespace {

using engine::Task;

double Now() { return engine::FrameLoop::Current().Time().unscaled; }

Task<> TakeSettings() {
  const auto settings = co_await net::EtcApi::Etc().With(net::RequestOption::ThrowOnError);
  auto& servers = app::ServerInformation::Instance();
  servers.SetEtc(*settings);
  // Asked only after SetEtc has taken over the new settings.
  if (!servers.IsReview()) co_return;
  assets::DownloadSetting::Review(true);
  realtime::MultiplayManager::UseTcpProtocol();
}

}  // namespace

LoadTimeWatch::LoadTimeWatch() : start(Now()) {
  // A load of 12 seconds logs at 5 and 10 seconds, and once more at its end.
  ticking << rx::Interval(5).Subscribe([this](auto) {
    ++count;
    Tell();
  });
}

LoadTimeWatch::~LoadTimeWatch() {
  // This also runs when an exception ends the loading, so a slow failure is logged too.
  if (count > 0) Tell();
}

void LoadTimeWatch::Tell() const {
  app::LogForCollection(engine::Format("Master and resource load is too long. state:{0} count:{1} elapsed:{2}", state,
                                       count, Now() - start));
}

Task<> AuthorizeInstallation(net::AuthorizationSequence::OpenSupport openSupport) {
  co_await TakeSettings();
  auto& crashes = *engine::AppServices().crashes;
  // Set before the authorization, so that reports of a crash during it already carry the digest.
  crashes.SetUserId(app::Owner::GetDigest());
  co_await net::AuthorizationSequence::Authorize("initial", openSupport);
  if (net::BanStatus::Instance().BanType() == proto::BanType::All) co_await engine::Never();
}

Task<> LoadTablesAndResourceList() {
  LoadTimeWatch watch;
  const bool hasTables = co_await master::MasterCacher::DownloadMaster();
  if (!hasTables) co_await engine::Never();
  // The logged state tells what was being waited for: 0 is the tables, 1 the resource list, 2 the
  // loads still running, and 3 means done.
  watch.Advance();
  const bool hasList = co_await assets::Storage::Instance().RequestResourceList();
  if (!hasList) co_await engine::Never();
  watch.Advance();
  co_await assets::AsyncLoadingManager::Instance().IsFinishLoading();
  watch.Advance();
}

}  // namespace home
