// The quantity of a building material: the guild's stock, or the quantity that is needed.

#pragma once

#include <cstdint>

#include "engine/ui/text.h"

namespace guild {

class GuildCastleMaterialView : public engine::Component {
 public:
  void SetQuantity(uint64_t quantity) const;
  void SetNeedLv(uint64_t need, uint64_t have) const;
  void HideQuantity() const;  // "-"

 private:
  void Show(bool isNeeded) const;

  engine::Ref<engine::Text> textQuantity{this, "textQuantity"};
  engine::Ref<engine::SceneObject> rootTextNeedLv{this, "rootTextNeedLv"};
  engine::Ref<engine::Text> textNeedQuantity{this, "textNeedQuantity"}, textHaveQuantity{this, "textHaveQuantity"};
};

}  // namespace guild
