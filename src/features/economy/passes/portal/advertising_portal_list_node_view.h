// A row of the advertising portal.

#pragma once

#include "engine/rx/observable.h"
#include "engine/scene/component.h"
#include "features/economy/passes/rules/advertising_portal.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace economy {

class AdvertisingPortalListNodeView : public engine::Component {
 public:
  AdvertisingPortalListNodeView();
  ~AdvertisingPortalListNodeView() override;

  void Show(const AdvertisingPortalData& ads);
  // Emits the advertisement type of the row when its button is pressed.
  rx::Observable<proto::AdvertisingType::Enum> ObserveJump() const;

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"}, descriptionText{this, "descriptionText"};
  engine::Ref<engine::Button> jumpButton{this, "jumpButton"};
  proto::AdvertisingType::Enum type{};
};

}  // namespace economy
