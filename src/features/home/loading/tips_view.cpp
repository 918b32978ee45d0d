#include "features/home/loading/tips_view.h"

#include "assets/loading/async_loading_manager.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"
#include "ui/carousel/carousel.h"

namespace home {

TipsView::TipsView() = default;
TipsView::~TipsView() = default;

engine::Task<> TipsView::SetupAsync() {
  auto& assets = assets::AsyncLoadingManager::Instance();
  std::vector<assets::AsyncLoadingRequest> pictures;
  for (const auto* tip : master::TipsMaster::FindAllByViewType(master::TipsMaster::ViewType::Download)) {
    const auto path = std::to_string(tip->resource_id());
    pictures.push_back(assets.Request(
        {.dataPath = path, .names = {path}, .option = assets::Option::Async | assets::Option::Optional}));
  }
  co_await assets.IsFinishLoading();

  Object().SetActive(true);
  const int count = static_cast<int>(pictures.size());
  subscriptions << uiCarousel->ObserveIndexOfAppearedNode().Subscribe(
      [pictures](const ui::CarouselAppearedEvent& page) {
        if (page.index < 0) return;
        page.node->GetOrAdd<engine::RawImage>().SetTexture(
            pictures[static_cast<size_t>(page.index)].GetData<engine::Texture>());
      });
  uiCarousel->Setup(count, 0);
}

}  // namespace home
