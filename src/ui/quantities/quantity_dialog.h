// Asks how many of an item the player wants to use:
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
  uint32_t startQuantity = 0;    // the previous selection
  uint32_t defaultQuantity = 0;  // suggested if there was no selection
  uint32_t min = 0;              // 0 lets the player clear the selection
  std::string description = {};  // the item's description
  // Creates a view in place of the icon, as in common/icons/quantity_dialogs.h.
  std::function<engine::SceneObject*(engine::SceneObject& place)> buildIcon = {};
};

// The result is empty if the player closes the dialog.
class QuantityDialogView : public ClosableDialogView<std::optional<uint32_t>> {
 public:
  QuantityDialogView();
  ~QuantityDialogView() override;
  // Disposing the handle releases the icon.
  rx::Disposable Show(const QuantityQuestion& question);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"}, descriptionText{this, "descriptionText"};
  engine::Ref<engine::RawImage> icon{this, "icon"};
  engine::Ref<QuantitySelectView> quantitySelectView{this, "quantitySelectView"};
};

using QuantityDialog = ClosableDialog<QuantityDialogView>;

// Closing the dialog returns the previous selection.
std::shared_ptr<QuantityDialog> SelectItemQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen);
// Closing the dialog returns nothing.
std::shared_ptr<QuantityDialog> SelectRuneQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen);

}  // namespace ui
