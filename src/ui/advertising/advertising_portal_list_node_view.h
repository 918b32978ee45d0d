// A row of the dialog that lists the videos to be watched for a reward.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "proto/enum_reward.pb.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace ui {

struct AdvertisingPortalData {
  std::string name, description;
  bool availableToWatch = false;
  proto::AdvertisingType::Enum type{};
};

class AdvertisingPortalListNodeView : public engine::Component {
 public:
  AdvertisingPortalListNodeView();
  ~AdvertisingPortalListNodeView() override;

  void Show(const AdvertisingPortalData& ads);
  // Where the player wants to watch one.
  rx::Observable<proto::AdvertisingType::Enum> ObserveJump() const;

 private:
  engine::Ref<engine::Text> titleText, descriptionText;
  engine::Ref<engine::Button> jumpButton;
  proto::AdvertisingType::Enum type{};
};

}  // namespace ui
