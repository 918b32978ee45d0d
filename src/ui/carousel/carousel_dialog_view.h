// A dialog with explaining pictures, such as a tutorial. The player must see all of them before closing it; until then
// the back key shows the next one:
//
//   ClosableDialog<CarouselDialogView>::Builder(ResidentView<CarouselDialogView>(), [pages](CarouselDialogView& view) {
//     return view.Setup(pages);
//   }).BuildOnWindow();

#pragma once

#include <vector>

#include "assets/loaders/asset_loader.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
struct Texture;
}

namespace ui {

class UICarousel;

class CarouselDialogView : public ClosableDialogView<> {
 public:
  CarouselDialogView();
  ~CarouselDialogView() override;

  // Disposing the handle releases the pictures.
  rx::Disposable Setup(const std::vector<assets::AssetPath>& pages);

 protected:
  void Created() override;

 private:
  // Emits when the carousel moves from the last page to the first.
  rx::Observable<rx::Unit> ObserveRound(int count) const;
  void SetFinished(bool isFinished);

  engine::Ref<UICarousel> carousel{this, "carousel", engine::LaidOut{R"({ "loop": true })"}};
  engine::Ref<engine::Button> nextButton{this, "nextButton"};
  assets::AssetLoader<engine::Texture> assetLoader;
};

}  // namespace ui
