// Pictures that explain something, such as a tutorial, one after the other. Several must all have been turned before
// the dialog can be closed; until then the back key turns them too.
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

  // Until the handle ends.
  rx::Disposable Setup(const std::vector<assets::AssetPath>& pages);

 protected:
  void Created() override;

 private:
  // The last page was left for the first one.
  rx::Observable<rx::Unit> ObserveRound(int count) const;
  void SetFinished(bool isFinished);

  engine::Ref<UICarousel> carousel{this, "carousel", engine::LaidOut{R"({ "loop": true })"}};
  engine::Ref<engine::Button> nextButton{this, "nextButton"};
  assets::AssetLoader<engine::Texture> assetLoader;
};

}  // namespace ui
