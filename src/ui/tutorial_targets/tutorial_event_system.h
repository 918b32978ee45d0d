// Joins screens and tutorials by event codes. Screens register their controls and report what happens; tutorials look
// the controls up and wait for the reports. See docs/tutorials.md.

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

// The code with this name; throws FormatError if there is none.
TutorialEvCode::Enum ParseTutorialEvCode(const std::string& name);

// A hint marker on a control.
class ITutorialGuide {
 public:
  virtual ~ITutorialGuide() = default;
  virtual void Play() = 0;
};

struct TutorialEventSystem {
  using Code = TutorialEvCode::Enum;

  // Registers the target until the handle is disposed. A code has one target at a time: a second throws
  // InvalidOperation.
  static rx::Disposable Add(Code code, std::shared_ptr<ITutorialEvent> event);
  static bool Contains(Code code);
  // Throws ArgumentError if the code has no target.
  static std::shared_ptr<ITutorialEvent> Get(Code code);

  // Reaches only those who are waiting now.
  static void Notify(Code code);
  // The next notification of the code, then completion; without a value if `owner` is destroyed first.
  static rx::Observable<rx::Unit> ObserveTakeOne(Code code);
  static rx::Observable<rx::Unit> ObserveTakeOne(Code code, engine::Entity& owner);

  // Like Add. Dispose the handle before the guide is destroyed.
  static rx::Disposable AddGuide(Code code, ITutorialGuide& guide);
  // One that does nothing if the code has none.
  static ITutorialGuide& GetGuide(Code code);
};

// For controls that are made at run time, such as list nodes and dialog buttons.
struct TutorialEventMaker {
  // Disposing the handle calls `unbound`, then removes the target.
  static rx::Disposable BindToButton(engine::Button& button, TutorialEvCode::Enum code,
                                     std::function<void()> unbound = {});
  // The tutorial highlights `rectangle` instead of the button's own.
  static rx::Disposable BindToButton(engine::RectTransform& rectangle, engine::Button& button,
                                     TutorialEvCode::Enum code, std::function<void()> unbound = {});
};

}  // namespace ui
