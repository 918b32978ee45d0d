/*
 * Starts the mission scene: it settles the arguments, plays the music, connects the header, and
 * hands a new Mission to the view, whose loading task it returns as its own.
 */
#include "features/goals/missions/screen/mission_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/goals/missions/screen/mission_view.h"
#include "net/cache_latest_api_result.h"
#include "proto/guild_contents.pb.h"

namespace goals {

MissionRootBehaviour::MissionRootBehaviour() = default;
MissionRootBehaviour::~MissionRootBehaviour() = default;

engine::Task<> MissionRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto arg = scene.GetOrMakeArg<scene::MissionArgs>();
  // The argument may just have been made, so it is stored in the scene; the view later writes its
  // tab and scroll position into it.
  scene.SetArg(arg);
  audio::Sound::Instance().PlayBGM(arg->bgmCueName.empty() ? audio::BgmHelper::kHometownCueName : arg->bgmCueName);
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Mission/LabelMission"),
                                        .type = common::ContentType::Mission,
                                        .help = proto::FunctionalTutorialID::Mission});
  // Makes each visit request the guild's facilities again.
  net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().ClearLastSceneName();
  // This pointer refers to the restore data but shares ownership of the whole argument, which
  // therefore lives as long as the view holds it.
  return missionView->LoadView(std::make_shared<Mission>(), {arg, &arg->missionRestoreData});
}

}  // namespace goals
