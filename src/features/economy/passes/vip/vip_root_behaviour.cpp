#include "features/economy/passes/vip/vip_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/header_menu_view.h"
#include "features/economy/passes/rules/vip.h"
#include "features/economy/passes/vip/vip_bonus_view.h"
#include "master/look_up.h"
#include "pmaster/shop.pb.h"
#include "puser/player.pb.h"
#include "scene/navigation/transition.h"
#include "ui/images/asset_bundle_image.h"

namespace economy {
namespace {

// All VIP ranks of the master data, which may lack one, even the player's.
master::List<pmaster::Vip> AllRanks() {
  return master::SortedBy<&pmaster::Vip::rank>(master::MasterRepository::Get<pmaster::Vip>());
}

}  // namespace

VipRootBehaviour::VipRootBehaviour() = default;
VipRootBehaviour::~VipRootBehaviour() = default;

engine::Task<> VipRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr uint32_t kVipVoice = 20002;
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Shop/VIP_SystemPrivilegeLabel"),
                                        .type = common::ContentType::Vip,
                                        .help = proto::FunctionalTutorialID::Vip});
  vipBonusView->Setup(scene::SceneNavigator(scene));
  ShowProgress();
  // Purchases on this screen earn VIP points.
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe([this](auto) { ShowProgress(); });
  const auto ranks = AllRanks();
  const auto above = std::ranges::upper_bound(ranks, VipSystem::Player().rank(), {}, &pmaster::Vip::rank);
  ShowRank(above == ranks.begin() ? 0 : static_cast<size_t>(above - ranks.begin()) - 1);
  subscriptions << buttonPrevRank->ObserveClick().Subscribe([this](auto) { ShowRank(shownPlace - 1); });
  subscriptions << buttonNextRank->ObserveClick().Subscribe([this](auto) { ShowRank(shownPlace + 1); });
  subscriptions << buttonShop->ObserveClick().Subscribe([](auto) { scene::Transition::Jump("shop"); });
  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::Play(kVipVoice);
  co_return;
}

void VipRootBehaviour::ShowProgress() {
  const puser::Vip player = VipSystem::Player();
  const VipProgress progress = VipProgress::Of(player);
  textLv->SetText(app::Term("Shop/VIP_Rank", player.rank()));
  textNextLv->SetText(progress.isMaxRank
                          ? app::Term("LevelMax")
                          : app::Term("Shop/VIP_RequiredPoints", player.rank() + 1, progress.missingPoints));
  nextPointBar->SetFillAmount(progress.fill);
}

void VipRootBehaviour::ShowRank(size_t place) {
  shownPlace = place;
  const auto ranks = AllRanks();
  const pmaster::Vip& row = *ranks.at(place);
  if (row.resource_id() != 0) image->SetAssetPath(std::to_string(row.resource_id()));
  vipBonusView->Show(row);
  buttonPrevRank->Object().SetActive(place != 0);
  buttonNextRank->Object().SetActive(place + 1 < ranks.size());
}

}  // namespace economy
