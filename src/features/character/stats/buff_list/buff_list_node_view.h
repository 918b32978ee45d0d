// One buff in the list, with its remaining time counting down.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/stats/rules/buff_list.h"

namespace character {

// A list row that owns a copy of its buff, because the timer and the click handler read it long
// after Setup has returned. The buff is empty until the first Setup, and calling Setup again
// replaces it along with the icon load.
class BuffListNodeView : public engine::Component {
 public:
  void Setup(const Buff& shown);

 private:
  void Created() override;
  void UpdateBuffTime();

  std::optional<Buff> buff;
  rx::SerialDisposable iconLoad;
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::RawImage> icon{this, "icon"};
  engine::Ref<engine::Text> buffName{this, "buffName"};
  engine::Ref<engine::Text> buffLv{this, "buffLv"};
  engine::Ref<engine::Text> buffTime{this, "buffTime"};
};

}  // namespace character
