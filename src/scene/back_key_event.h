// The device's back key. A press goes to whoever asked for it last, and to nobody else; the next in line gets it when
// that one's handle ends. With nobody there it does nothing.
//
//   scene.Subscriptions() << BackKeyEvent::RedirectTo(*back);

#pragma once

#include <functional>

#include "engine/rx/disposable.h"

namespace engine {
class Button;
}

namespace scene {

struct BackKeyEvent {
  using Action = std::function<void()>;

  static rx::Disposable PushEventListenerOnBackKeyClicked(Action action);
  // Clicks the button, but only while the player could do so too. Ends with the button.
  static rx::Disposable RedirectTo(engine::Button& button);
  // For moments in which nothing may happen.
  static rx::Guard IgnoreClick() { return rx::Guard(PushEventListenerOnBackKeyClicked({})); }

  // Takes the key away from all who asked as above, such as for a tutorial that the player must not leave by accident.
  static rx::Guard DisableUntilDisposed(Action instead = {});

  // How many ask for it now. It rises whenever something opens over the screen, such as a dialog or a popup.
  static size_t Count();

  static void Press();
  // For a click beside what is on top, such as a dialog: the same, but it does nothing while the key is taken away.
  static void PressBeside();
};

// Presses when the key goes down, at the end of that frame.
rx::Disposable WatchBackKey();

}  // namespace scene
