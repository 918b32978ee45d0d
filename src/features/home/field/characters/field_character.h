// Connects a character's model with its name plate and its tap action. Both end with the model.

#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace home {

class FieldCharacterInfo;

class FieldCharacter : public engine::Component {
 public:
  void SetFieldCharacterInfo(FieldCharacterInfo& plate);
  FieldCharacterInfo* GetFieldCharacterInfo() const { return characterInfo.Get(); }

  // Replaces the previous action. Taps need a collider on the model or below it, and are ignored while input is locked.
  void OnTap(std::function<void()> action);
  void OpenProfileOnTap(uint64_t playerId);

 private:
  void Destroyed() override;

  engine::Weak<FieldCharacterInfo> characterInfo;
  rx::SerialDisposable taps;
};

}  // namespace home
