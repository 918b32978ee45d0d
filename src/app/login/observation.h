// What follows from changes of the player's data for as long as somebody is logged in.

#pragma once

#include "engine/rx/disposable.h"
#include "scene/singleton.h"

namespace app {

class Observation : public scene::Singleton<Observation> {
 public:
  // The last step of a login; a second one starts anew.
  void Start();

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
