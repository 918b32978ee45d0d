// One row of the present box.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/economy/presents/rules/present.h"

namespace economy {

class PresentView : public engine::Component {
 public:
  // The remaining time follows `clock`.
  void SetPresent(const Present& present, const rx::Observable<engine::DateTime>& clock,
                  std::function<void()> onReceive);

 private:
  engine::Ref<common::BonusIconView> presentIcon{this, "presentIcon"};
  engine::Ref<engine::Text> titleLabel{this, "titleLabel"}, contentLabel{this, "contentLabel"};
  engine::Ref<engine::Text> descriptionLabel{this, "descriptionLabel"}, senderNameLabel{this, "senderNameLabel"};
  engine::Ref<engine::SceneObject> senderNameRoot{this, "senderNameRoot"};
  engine::Ref<engine::Text> timeLimitLabel{this, "timeLimitLabel"};
  engine::Ref<engine::Button> buttonToReceive{this, "buttonToReceive"};
  rx::CompositeDisposable shown;
};

}  // namespace economy
