#include "ui/carousel/carousel_dialog_view.h"

#include <map>

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "ui/carousel/carousel.h"

namespace ui {
namespace {

// Loads the picture of each node's page and releases the previous one.
class NodePictures {
 public:
  void Show(engine::SceneObject& node, const rx::Observable<engine::TexturePtr>& loading) {
    auto& image = node.GetOrAdd<engine::RawImage>();
    image.SetFit(engine::ImageFit::Contain);
    image.SetTexture(nullptr);
    const auto show = [image = engine::Weak<engine::RawImage>(image)](const engine::TexturePtr& texture) {
      if (image) image->SetTexture(texture);
    };
    pictures[&node] = loading.Subscribe(show, engine::LogException);
  }

 private:
  std::map<const engine::SceneObject*, rx::SerialDisposable> pictures;
};

}  // namespace

CarouselDialogView::CarouselDialogView() = default;
CarouselDialogView::~CarouselDialogView() = default;

void CarouselDialogView::Created() {
  subscriptions << nextButton->ObserveClick().Subscribe([this](auto) {
    if (!carousel->IsMoving()) carousel->MoveNext();  // otherwise the movement would restart
  }) << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

void CarouselDialogView::SetFinished(bool isFinished) {
  nextButton->Object().SetActive(!isFinished);
  SetActiveCloseButton(isFinished);
}

rx::Observable<rx::Unit> CarouselDialogView::ObserveRound(int count) const {
  return carousel->ObserveIndexOfAppearedNode()
      .Select([](const CarouselAppearedEvent& page) { return page.index; })
      .Pairwise()
      .First([count](const std::pair<int, int>& turn) { return turn == std::pair(count - 1, 0); })
      .AsUnit();
}

rx::Disposable CarouselDialogView::Setup(const std::vector<assets::AssetPath>& pages) {
  const int count = static_cast<int>(pages.size());
  const auto running = std::make_shared<rx::CompositeDisposable>();
  const auto show = [this, pages, pictures = std::make_shared<NodePictures>()](const CarouselAppearedEvent& page) {
    if (page.index >= 0) pictures->Show(*page.node, assetLoader.Load(pages[static_cast<size_t>(page.index)]));
  };
  *running << carousel->ObserveIndexOfAppearedNode().Subscribe(show);
  SetFinished(count < 2);
  if (count > 1) {
    const auto backKey = PressByBackKey(*nextButton);
    *running << backKey << ObserveRound(count).Subscribe([this, backKey](auto) {
      backKey.Dispose();
      SetFinished(true);
    });
  }
  carousel->Setup(count, 0);
  return rx::Disposable([running] { running->Dispose(); });
}

}  // namespace ui
