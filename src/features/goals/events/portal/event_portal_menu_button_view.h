// A way from a page of the portal, open for a while of its own.

#pragma once

#include "engine/ui/button.h"
#include "engine/values/date_time.h"
#include "features/common/unlocks/rules/content_type.h"

namespace goals {

class EventPortalMenuButtonView : public engine::Component {
 public:
  // Whose lock closes it.
  void SetContent(common::ContentType::Enum value) { content = value; }
  // Server dates. Without them it is closed.
  void Setup(const std::string& open, const std::string& close);
  void Clear() { range.reset(); }
  void UpdateButton(engine::DateTime now);
  // A tap while the content is locked says what opens it instead.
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
