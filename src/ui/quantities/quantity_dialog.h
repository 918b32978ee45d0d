// Asks how many of one thing the player wants to use:
//
//   choosing = Owned(SelectItemQuantity({.name = item.name, …, .max = held}, [=](uint32_t count) { Use(item, count);
//   }));

#pragma once

#include <optional>

#include "assets/loaders/asset_loader.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class RawImage;
struct Texture;
class Text;
}  // namespace engine

namespace ui {

class QuantitySelectView;

struct QuantityQuestion {
  std::string name;
  assets::AssetPath icon;
  assets::AssetLoader<engine::Texture> loader;
  uint32_t max;
  uint32_t startQuantity = 0;    // chosen so far
  uint32_t defaultQuantity = 0;  // proposed if that is none
  uint32_t min = 0;              // 0 allows to take the choice back
  std::string description = {};  // of the thing
  // Builds a view in the place of the picture, as common/icons/quantity_dialogs.h does.
  std::function<engine::SceneObject*(engine::SceneObject& place)> buildIcon = {};
};

// Tells nothing when it is closed without a decision.
class QuantityDialogView : public ClosableDialogView<std::optional<uint32_t>> {
 public:
  QuantityDialogView();
  ~QuantityDialogView() override;
  // The picture is loaded until the handle ends.
  rx::Disposable Show(const QuantityQuestion& question);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"}, descriptionText{this, "descriptionText"};
  engine::Ref<engine::RawImage> icon{this, "icon"};
  engine::Ref<QuantitySelectView> quantitySelectView{this, "quantitySelectView"};
};

using QuantityDialog = ClosableDialog<QuantityDialogView>;

// Closing it chooses what was chosen before.
std::shared_ptr<QuantityDialog> SelectItemQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen);
// Closing it chooses nothing.
std::shared_ptr<QuantityDialog> SelectRuneQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen);

}  // namespace ui
