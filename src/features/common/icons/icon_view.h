// The common part of the icons of equipment, items and runes: a picture in a rarity frame, a button, and the marks that
// lists set. An icon takes whatever size its layout gives it (docs/menus.md).

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "engine/values/color.h"
#include "proto/enum_item.pb.h"

namespace engine {
class Button;
class Plate;
}  // namespace engine

namespace common {

class IconPicture;
class RarityMarkViewLight;
class ScaledFace;

class IconView : public engine::Component {
 public:
  IconView();

  // Needed only for pictures that aren't in the downloadable bundles.
  void SetAssetLoader(assets::AssetLoader<engine::Texture> loader);

  // These never emit when the layout leaves the button out.
  rx::Observable<rx::Unit> ObserveClicked() const;
  rx::Observable<rx::Unit> ObserveLongPressed() const;  // also while greyed out
  engine::Button* Button() const;
  void SetButtonInteractable(bool isInteractable);  // dims the icon while it is false
  void SetButtonEnabled(bool isEnabled);            // without dimming

  // New data deselects the icon, so select it afterwards.
  void SetSelected(bool isSelected);
  void ActivateSelectedAnimation() { SetSelected(true); }
  void DeactivateSelectedAnimation() { SetSelected(false); }

  void SetNew(bool isNew);
  void ActivateNewLabel() { SetNew(true); }
  void DeactivateNewLabel() { SetNew(false); }

  // Colours the outline around the rarity frame.
  void SetFrameColor(const engine::Color& color);
  static engine::Color DefaultFrameColor();
  void SetShowFrame(bool isShown);

  void SetActive(bool isActive);

 protected:
  void ShowPicture(const assets::AssetPath& path, proto::Rarity::Enum rarity, const engine::Color& background);

  engine::Ref<IconPicture> picture{this, "picture"};
  engine::Ref<RarityMarkViewLight> rarityMarkView{this, "rarityMarkView", engine::Optional};

 private:
  engine::Ref<ScaledFace> face{this, "face"};
  engine::Ref<engine::Plate> frameGraphic{this, "frameGraphic"};
  engine::Ref<engine::SceneObject> selectedAnimationRootObject{this, "selectedAnimationRootObject"};
  engine::Ref<engine::SceneObject> newLabelObject{this, "newLabelObject"};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};
};

}  // namespace common
