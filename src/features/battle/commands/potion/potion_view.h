// The potion button. A tap uses a potion, and a long press opens the potion menu.

#pragma once

#include <string>

#include "engine/rx/observable.h"
#include "engine/scene/component.h"
#include "engine/ui/layout_values.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace battle {

class PotionModel;

std::string PotionCountText(int count);  // at most "999+"

class PotionIconDisplay : public engine::Component {
 public:
  PotionIconDisplay();
  ~PotionIconDisplay() override;

  void SetRank(int value);  // the lowest rank is 1
  void SetEnable(bool enable);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Setting<std::vector<engine::SpritePtr>> iconSprites{this, "iconSprites"};
  engine::Setting<engine::Color> enableColor{this, "enableColor"}, disableColor{this, "disableColor"};
  int rank = 0;
};

class PotionView : public engine::Component {
 public:
  PotionView();
  ~PotionView() override;

  void BindTo(const PotionModel& model, rx::CompositeDisposable& bindings);

  rx::Observable<rx::Unit> ObserveClick() const;  // emits only if a potion can be used
  rx::Observable<rx::Unit> ObserveLongPress() const;

 private:
  void SetUsable(bool usable);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> countLabel{this, "countLabel"};
  engine::Ref<engine::Image> coolTimeGauge{this, "coolTimeGauge"};
  engine::Ref<PotionIconDisplay> icon{this, "icon"};
  engine::Ref<engine::SceneObject> autoGlow{this, "autoGlow"};
  bool isUsable = false;
};

}  // namespace battle
