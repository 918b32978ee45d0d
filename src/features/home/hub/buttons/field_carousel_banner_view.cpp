#include "features/home/hub/buttons/field_carousel_banner_view.h"

#include "engine/scene/scene_object.h"
#include "pmaster/advertising.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/links/transition_util.h"
#include "ui/carousel/carousel.h"
#include "ui/images/asset_bundle_image.h"

namespace home {
namespace {

proto::ActionLog BannerLog(const pmaster::Banner& banner, bool isClick) {
  return scene::ActionLog::CreateHomeBanner(banner.resource_id(), banner.display_priority(), isClick);
}

}  // namespace

FieldCarouselBannerView::FieldCarouselBannerView() = default;
FieldCarouselBannerView::~FieldCarouselBannerView() = default;

void FieldCarouselBannerView::Setup(master::List<pmaster::Banner> shown, bool isTutorialDone) {
  banners = std::move(shown);
  reportsShowings = isTutorialDone;
  Object().SetActive(!banners.empty());
  if (banners.empty()) return;

  subscriptions << uiCarousel->ObserveIndexOfAppearedNode().Subscribe([this](const ui::CarouselAppearedEvent& page) {
    if (page.index >= 0 && page.node) Fill(*page.node, *banners.at(page.index));
  });
  subscriptions << uiCarousel->ObserveIndexOfClickedNode().Subscribe([this](int index) {
    scene::ActionLog::Send(BannerLog(*banners.at(index), /*isClick=*/true));
    scene::TransitionUtil::JumpFromLinkFormat(banners.at(index)->target(), /*isSound=*/true);
  });
  uiCarousel->SetAutoSetting(false);
  uiCarousel->Setup(int(banners.size()), 0);
}

void FieldCarouselBannerView::Fill(engine::SceneObject& node, const pmaster::Banner& banner) {
  node.GetOrAdd<ui::AssetBundleImage>().SetAssetPath(std::to_string(banner.resource_id()));
  if (reportsShowings && hashBannerAppeared.insert(banner.resource_id()).second) {
    scene::ActionLog::Send(BannerLog(banner, /*isClick=*/false));
  }
}

void FieldCarouselBannerView::SetAutoSettingCarousel(bool isAuto) { uiCarousel->SetAutoSetting(isAuto); }

}  // namespace home
