// One kind of building in the menu: its picture, its cost and how many more the side may build.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "features/gvg/war/rules/war.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

class BuildButton : public engine::Component {
 public:
  void Show(const War& war, const Team& team, eMapObjType type);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  void ShowPicture(eMapObjType type);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::CanvasGroup> pictureGroup{this, "pictureGroup"};
  engine::Ref<ui::AssetBundleImage> picture{this, "picture"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, remainCount{this, "remainCount"};
  engine::RefList<engine::Text> costs{this, "costs", 6};  // each beside the icon of its material
  std::optional<eMapObjType> shownType;
};

}  // namespace gvg
