// A link on a page of the portal, which is open only for a certain period.

#pragma once

#include "engine/ui/button.h"
#include "engine/values/date_time.h"
#include "features/common/unlocks/rules/content_type.h"

namespace goals {

class EventPortalMenuButtonView : public engine::Component {
 public:
  // The button is locked together with this content.
  void SetContent(common::ContentType::Enum value) { content = value; }
  // The period as server dates. Without a period the button is closed.
  void Setup(const std::string& open, const std::string& close);
  void Clear() { range.reset(); }
  void UpdateButton(engine::DateTime now);
  // Emits only if the content is unlocked; otherwise a tap shows the condition.
  rx::Observable<rx::Unit> ObserveTap() const { return tapped; }

 private:
  void Created() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> rootLock{this, "rootLock"};

  struct Range {
    engine::DateTime open, close;
  };
  std::optional<Range> range;
  common::ContentType::Enum content = common::ContentType::Default;
  rx::Subject<rx::Unit> tapped;
};

}  // namespace goals
