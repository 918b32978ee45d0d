// Pointers and keys as they are in this frame. The window or a test reports what happens; the next input phase takes it
// over and tells what was hit.

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <set>
#include <vector>

#include "engine/rx/disposable.h"

namespace engine {

enum class Key {
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Back = 27,
  A = 'a',
  C = 'c',
  X = 'x',
  Delete = 127,
  Up = 273,
  Down = 274,
  Right = 275,
  Left = 276,
  Home = 278,
  End = 279,
};

struct KeyModifiers {
  bool shift = false, control = false;
  bool isRepeated = false;  // the key is held: only input fields take it
};

struct Touch {
  int id;
  glm::vec2 position;
};

class Input {
 public:
  static Input& Current();
  Input();
  ~Input();

  // ---- what happened. Fingers count from 0.
  static constexpr int kMouse = -1;
  void PointerDown(int id, glm::vec2 position);
  void PointerMove(int id, glm::vec2 position);
  void PointerUp(int id, glm::vec2 position);
  void LosePointers();                                // what is down will be lifted unseen: releases it without a click
  void MouseButtonDown(int button);                   // the first one is a pointer
  void Wheel(glm::vec2 position, glm::vec2 notches);  // scrolls what is there, or else pinches
  void KeyDown(Key key, KeyModifiers modifiers = {});
  void Type(std::string text);  // for the input field that is being edited

  // ---- how it is
  const std::vector<Touch>& Touches() const { return touches; }  // what is down, in the order it came
  bool IsKeyDown(Key key) const { return keys.contains(key); }   // went down in this frame
  // By which factor two fingers moved apart in this frame; 1 if they didn't.
  float Pinch() const { return pinch; }
  bool IsMouseButtonDown(int button) const { return buttons.contains(button); }

  // Without it, further fingers are ignored while one is down.
  void SetMultiTouch(bool value) { multiTouch = value; }

 private:
  void TakeOver();
  float FingerDistance() const;  // 0 without two fingers

  std::vector<std::function<void()>> reported;
  std::vector<Touch> touches;
  std::set<Key> keys;
  float pinch = 1;
  std::set<int> buttons;
  bool multiTouch = true;
  rx::CompositeDisposable phase;
};

}  // namespace engine
