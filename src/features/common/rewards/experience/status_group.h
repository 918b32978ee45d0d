// The stats that rose between two parameter blocks, one row each.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace proto {
class BaseParameter;
}

namespace common {

class StatusUp : public engine::Component {
 public:
  void Setup(const std::string& name, uint32_t before, uint32_t after, engine::SpritePtr sprite);
  void Hide();

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> statusName{this, "statusName"};
  engine::Ref<engine::Text> statusBefore{this, "statusBefore"};
  engine::Ref<engine::Text> statusAfter{this, "statusAfter"};
};

class StatusGroup : public engine::Component {
 public:
  // Stats beyond the last row aren't listed.
  void Setup(const proto::BaseParameter& before, const proto::BaseParameter& after);

 private:
  engine::RefList<StatusUp> statusUps{this, "statusUps", 11};
};

}  // namespace common
