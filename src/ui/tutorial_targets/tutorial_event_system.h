// Connects screens and tutorials by event codes. Screens register their controls and report events; tutorials find the
// controls and wait for the events. See docs/tutorials.md.

#pragma once

#include <memory>
#include <string>

#include "client/navigation.pb.h"
#include "engine/rx/observable.h"

namespace engine {
class Button;
class Entity;
class RectTransform;
}  // namespace engine

namespace ui {

class ITutorialEvent;

using TutorialEvCode = client::TutorialEvCode;

// Returns the code with this name; throws FormatError if there is none.
TutorialEvCode::Enum ParseTutorialEvCode(const std::string& name);

// A hint marker on a control.
class ITutorialGuide {
 public:
  virtual ~ITutorialGuide() = default;
  virtual void Play() = 0;
};

struct TutorialEventSystem {
  using Code = TutorialEvCode::Enum;

  // Registers a target until the handle is disposed. Each code can have one target; adding a second throws
  // InvalidOperation.
  static rx::Disposable Add(Code code, std::shared_ptr<ITutorialEvent> event);
  static bool Contains(Code code);
  // Throws ArgumentError if the code has no target.
  static std::shared_ptr<ITutorialEvent> Get(Code code);

  // Notifies those who are currently waiting.
  static void Notify(Code code);
  // Emits the next notification and completes. Completes without a value if `owner` is destroyed first.
  static rx::Observable<rx::Unit> ObserveTakeOne(Code code);
  static rx::Observable<rx::Unit> ObserveTakeOne(Code code, engine::Entity& owner);

  // Registers a guide. Dispose the handle before the guide is destroyed.
  static rx::Disposable AddGuide(Code code, ITutorialGuide& guide);
  // Returns a guide without effect if the code has none.
  static ITutorialGuide& GetGuide(Code code);
};

// Registers controls that are created at run time, such as list items and dialog buttons.
struct TutorialEventMaker {
  // Disposing the handle calls `unbound`, then removes the target.
  static rx::Disposable BindToButton(engine::Button& button, TutorialEvCode::Enum code,
                                     std::function<void()> unbound = {});
  // The tutorial highlights `rectangle` instead of the button's rectangle.
  static rx::Disposable BindToButton(engine::RectTransform& rectangle, engine::Button& button,
                                     TutorialEvCode::Enum code, std::function<void()> unbound = {});
};

}  // namespace ui
