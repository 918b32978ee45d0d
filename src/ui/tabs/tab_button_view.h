// The button of a tab, with one look if it is selected and another if it isn't.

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
  void SetTabIcon(const std::string& iconName);  // an icon of ResourceContext; an empty name keeps the layout's icon
  void SetTabIcon(const engine::SpritePtr& icon);
  void SetQuantity(uint32_t quantity);
  void SetShowBadge(bool isShown);
  void SetFrame(const engine::Color& color);
  void SetInteractable(bool isInteractable);
  void Select(bool isSelected);

  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  engine::Ref<engine::SceneObject> selectOff{this, "selectOff"}, selectOn{this, "selectOn"};
  engine::Ref<engine::Text> textTabNameOff{this, "textTabNameOff", engine::Under{"selectOff"}};
  engine::Ref<engine::Text> textTabNameOn{this, "textTabNameOn", engine::Under{"selectOn"}};
  engine::Ref<engine::Image> tabIconOff{this, "tabIconOff", engine::Under{"selectOff"}, engine::Optional};
  engine::Ref<engine::Image> tabIconOn{this, "tabIconOn", engine::Under{"selectOn"}, engine::Optional};
  engine::Ref<engine::Text> quantityOff{this, "quantityOff", engine::Under{"selectOff"}, engine::Optional};
  engine::Ref<engine::Text> quantityOn{this, "quantityOn", engine::Under{"selectOn"}, engine::Optional};
  engine::Ref<engine::Image> frame{this, "frame", engine::Optional};  // distinguishes kinds of tabs
  engine::Ref<engine::Button> buttonTab{this, "buttonTab"};
  engine::Ref<BadgeView> badge{this, "badge", engine::Optional};
  engine::Ref<TweenInvokerForTabLabel> invoker{this, "invoker", engine::OnSelf, engine::Optional};
};

}  // namespace ui
