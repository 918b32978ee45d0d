// On the model of a character in a field: its name plate and what a tap on it does. Both end with the model.

#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace home {

class FieldCharacterInfo;

class FieldCharacter : public engine::Component {
 public:
  void SetFieldCharacterInfo(FieldCharacterInfo& plate);
  FieldCharacterInfo* GetFieldCharacterInfo() const { return characterInfo.Get(); }

  // The latest of these holds. Taps count while input isn't locked, and need a collider on or below the model.
  void OnTap(std::function<void()> action);
  void OpenProfileOnTap(uint64_t playerId);

 private:
  void Destroyed() override;

  engine::Weak<FieldCharacterInfo> characterInfo;
  rx::SerialDisposable taps;
};

}  // namespace home
