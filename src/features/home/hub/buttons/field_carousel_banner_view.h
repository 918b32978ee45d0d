// The hub's banners. A tap opens a banner's link. Taps and first displays are reported to the server.

#pragma once

#include <set>

#include "engine/scene/component.h"
#include "master/master_data.h"

namespace pmaster {
class Banner;
}
namespace ui {
class UICarousel;
}

namespace home {

class FieldCarouselBannerView : public engine::Component {
 public:
  FieldCarouselBannerView();
  ~FieldCarouselBannerView() override;

  // Hides the view if there are no banners. Displays are reported only after the first play.
  void Setup(master::List<pmaster::Banner> shown, bool isTutorialDone);
  void SetAutoSettingCarousel(bool isAuto);

 private:
  void Fill(engine::SceneObject& node, const pmaster::Banner& banner);

  engine::Ref<ui::UICarousel> uiCarousel{this, "uiCarousel"};
  master::List<pmaster::Banner> banners;
  bool reportsShowings = false;
  std::set<uint32_t> hashBannerAppeared;  // resource ids of the banners that were displayed
};

}  // namespace home
