// The buttons that lengthen a fever: for orbs, or for an advertisement.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_fever_extension.h"
#include "ui/buttons/buttons.h"

namespace dungeons {

class DungeonFeverExtensionButtonView : public engine::Component {
 public:
  void SetFeverExtension(std::shared_ptr<DungeonFeverExtension> value);

 private:
  void Created() override;
  void Refresh();
  engine::Task<> ExtendForOrbs();
  engine::Task<> ExtendForAdvertisement();

  engine::Ref<ui::CommonButtonCurrencyView> button{this, "button"}, watchAdsButton{this, "watchAdsButton"};
  engine::Ref<engine::SceneObject> emptyObject{this, "emptyObject"};

  std::shared_ptr<DungeonFeverExtension> extension;
  rx::SerialDisposable watch;
};

}  // namespace dungeons
