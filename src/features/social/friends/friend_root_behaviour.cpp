#include "features/social/friends/friend_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/social/friends/friend_view.h"

namespace social {

FriendRootBehaviour::FriendRootBehaviour() = default;
FriendRootBehaviour::~FriendRootBehaviour() = default;

engine::Task<> FriendRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr uint32_t kFriendsVoice = 20006;
  audio::BgmHelper::PlayHometown();
  const auto arg = scene.GetOrMakeArg<scene::FriendArgs>();
  scene.SetArg(arg);
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Friend/Friend"),
                                        .type = common::ContentType::Friend,
                                        .help = proto::FunctionalTutorialID::Friend});
  friendView->Start(arg);
  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::Play(kFriendsVoice);
  co_return;
}

}  // namespace social
