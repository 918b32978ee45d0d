// One tab: a button with two looks, for when it is selected and for when it isn't.

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

namespace engine {
struct Color;
class Button;
class Image;
class Text;
}  // namespace engine

namespace ui {

class BadgeView;
class TweenInvokerForTabLabel;

class TabButtonView : public engine::Component {
 public:
  TabButtonView();
  ~TabButtonView() override;

  void SetTabName(const std::string& name);
  void SetTabIcon(const std::string& iconName);  // of the common resources; an empty one keeps what the layout has
  void SetTabIcon(const engine::SpritePtr& icon);
  void SetQuantity(uint32_t quantity);
  void SetShowBadge(bool isShown);
  void SetFrame(const engine::Color& color);
  void SetInteractable(bool isInteractable);
  void Select(bool isSelected);

  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  engine::Ref<engine::SceneObject> selectOff, selectOn;
  engine::Ref<engine::Text> textTabNameOff, textTabNameOn;
  engine::Ref<engine::Image> tabIconOff, tabIconOn;
  engine::Ref<engine::Text> quantityOff, quantityOn;
  engine::Ref<engine::Image> frame;  // to tell kinds of tabs apart
  engine::Ref<engine::Button> buttonTab;
  engine::Ref<BadgeView> badge;
  engine::Ref<TweenInvokerForTabLabel> invoker;
};

}  // namespace ui
