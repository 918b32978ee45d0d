// The hub's banners. A tap follows a banner's link; taps and first showings are reported to the server.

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

  // Hidden without banners. Showings are only reported after the first play.
  void Setup(master::List<pmaster::Banner> shown, bool isTutorialDone);
  void SetAutoSettingCarousel(bool isAuto);

 private:
  void Fill(engine::SceneObject& node, const pmaster::Banner& banner);

  engine::Ref<ui::UICarousel> uiCarousel{this, "uiCarousel"};
  master::List<pmaster::Banner> banners;
  bool reportsShowings = false;
  std::set<uint32_t> hashBannerAppeared;  // resource ids
};

}  // namespace home
