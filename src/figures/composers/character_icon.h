// The portrait of a character, loading or loaded.

#pragma once

#include "engine/graphics/texture.h"
#include "engine/task/task.h"

namespace figures {

class CharacterIcon {
 public:
  explicit CharacterIcon(uint32_t iconId);  // starts loading

  bool IsLoaded() const { return loading.IsDone(); }
  // Null, and a warning in the log, if it is missing.
  engine::Task<engine::TexturePtr> WaitLoad() const { return loading; }
  engine::TexturePtr Content() const { return IsLoaded() ? loading.Get() : nullptr; }

 private:
  engine::Task<engine::TexturePtr> loading;
};

}  // namespace figures
