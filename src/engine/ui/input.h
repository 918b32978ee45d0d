// Pointers and keys in the current frame. The window or a test reports events, and the next input phase processes them
// and calls the handlers of the objects that were hit.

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
  bool isRepeated = false;  // the key is being held; only input fields react to it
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

  // ---- Reporting of events. Fingers are numbered from 0.
  static constexpr int kMouse = -1;
  void PointerDown(int id, glm::vec2 position);
  void PointerMove(int id, glm::vec2 position);
  void PointerUp(int id, glm::vec2 position);
  void LosePointers();               // releases all pointers without a click, as their release won't be reported
  void MouseButtonDown(int button);  // the first mouse button is reported as a pointer
  void Wheel(glm::vec2 position, glm::vec2 notches);  // scrolls, or zooms if there is nothing to scroll
  void KeyDown(Key key, KeyModifiers modifiers = {});
  void Type(std::string text);  // types into the active input field

  // ---- The current state.
  const std::vector<Touch>& Touches() const { return touches; }  // all pressed pointers in the order of pressing
  bool IsKeyDown(Key key) const { return keys.contains(key); }   // true only in the frame of the press
  // The factor by which the distance of two fingers has changed in this frame; 1 if it hasn't.
  float Pinch() const { return pinch; }
  bool IsMouseButtonDown(int button) const { return buttons.contains(button); }

  // If turned off, further fingers are ignored while one is pressed.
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
