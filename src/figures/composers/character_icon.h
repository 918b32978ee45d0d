// The portrait of a character, which may still be loading.

#pragma once

#include "engine/graphics/texture.h"
#include "engine/task/task.h"

namespace figures {

class CharacterIcon {
 public:
  explicit CharacterIcon(uint32_t iconId);  // starts loading

  bool IsLoaded() const { return loading.IsDone(); }
  // Returns null, with a logged warning, if the picture is missing.
  engine::Task<engine::TexturePtr> WaitLoad() const { return loading; }
  engine::TexturePtr Content() const { return IsLoaded() ? loading.Get() : nullptr; }

 private:
  engine::Task<engine::TexturePtr> loading;
};

}  // namespace figures
