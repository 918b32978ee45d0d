#include "features/home/loading/tips_view.h"

#include "engine/scene/scene_object.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"
#include "ui/carousel/carousel.h"
#include "ui/images/asset_bundle_image.h"

namespace home {

TipsView::TipsView() = default;
TipsView::~TipsView() = default;

void TipsView::Setup() {
  std::vector<std::string> pictures;
  for (const auto* tip : master::TipsMaster::FindAllByViewType(master::TipsMaster::ViewType::Download))
    pictures.push_back(std::to_string(tip->resource_id()));
  Object().SetActive(true);
  const int count = static_cast<int>(pictures.size());
  subscriptions << uiCarousel->ObserveIndexOfAppearedNode().Subscribe(
      [pictures = std::move(pictures)](const ui::CarouselAppearedEvent& page) {
        if (page.index >= 0 && page.node)
          page.node->GetOrAdd<ui::AssetBundleImage>().SetAssetPath(pictures[static_cast<size_t>(page.index)]);
      });
  uiCarousel->Setup(count, 0);
}

}  // namespace home
