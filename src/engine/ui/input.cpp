#include "engine/ui/input.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/loop/callback_list.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/event_system.h"
#include "engine/ui/input_field.h"

namespace engine {
namespace {

Input* currentInput = nullptr;

InputField* SelectedField() {
  SceneObject* const selected = EventSystem::Current().Selected();
  return selected ? selected->Get<InputField>() : nullptr;
}

}  // namespace

Input& Input::Current() {
  if (!currentInput) FrameLoop::Current().Keep(std::make_shared<Input>());
  return *currentInput;
}

Input::Input() {
  currentInput = this;
  phase << FrameLoop::Current().Every(Phase::Input, [this] { TakeOver(); });
}
Input::~Input() { currentInput = nullptr; }

void Input::TakeOver() {
  keys.clear();
  pinch = 1;
  buttons.clear();
  for (const auto& happening : std::exchange(reported, {})) RunContained(happening);
}

void Input::PointerDown(int id, glm::vec2 position) {
  reported.push_back([this, id, position] {
    if (!multiTouch && !touches.empty()) return;
    touches.push_back({id, position});
    EventSystem::Current().PointerDown(id, position);
  });
}

void Input::PointerMove(int id, glm::vec2 position) {
  reported.push_back([this, id, position] {
    const auto touch = std::ranges::find(touches, id, &Touch::id);
    const float before = FingerDistance();
    if (touch != touches.end()) touch->position = position;
    if (before > 0 && FingerDistance() > 0) pinch *= FingerDistance() / before;
    if (touch != touches.end() || id == kMouse) EventSystem::Current().PointerMove(id, position);
  });
}

void Input::PointerUp(int id, glm::vec2 position) {
  reported.push_back([this, id, position] {
    if (std::erase_if(touches, [id](const Touch& touch) { return touch.id == id; }) == 0) return;
    EventSystem::Current().PointerUp(id, position);
  });
}

void Input::LosePointers() {
  reported.push_back([this] {
    for (const Touch& touch : std::exchange(touches, {})) EventSystem::Current().PointerLost(touch.id);
  });
}

void Input::MouseButtonDown(int button) {
  reported.push_back([this, button] { buttons.insert(button); });
}

float Input::FingerDistance() const {
  return touches.size() < 2 ? 0 : glm::distance(touches[0].position, touches[1].position);
}

void Input::Wheel(glm::vec2 position, glm::vec2 notches) {
  reported.push_back([this, position, notches] {
    constexpr float kPinchANotch = 1.1f;
    if (!EventSystem::Current().Wheel(position, notches)) pinch *= std::pow(kPinchANotch, notches.y);
  });
}

void Input::KeyDown(Key key, KeyModifiers modifiers) {
  reported.push_back([this, key, modifiers] {
    if (InputField* const field = SelectedField()) field->PressKey(key, modifiers);
    if (modifiers.isRepeated) return;
    keys.insert(key);
    EventSystem& events = EventSystem::Current();
    switch (key) {
      case Key::Back:
        return events.Cancel();
      case Key::Left:
        return events.Move(MoveDirection::Left);
      case Key::Up:
        return events.Move(MoveDirection::Up);
      case Key::Right:
        return events.Move(MoveDirection::Right);
      case Key::Down:
        return events.Move(MoveDirection::Down);
      default:
        return;
    }
  });
}

void Input::Type(std::string text) {
  reported.push_back([text = std::move(text)] {
    if (InputField* const field = SelectedField()) field->Type(text);
  });
}

}  // namespace engine
