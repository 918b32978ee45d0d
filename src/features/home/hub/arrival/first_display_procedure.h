// The pop-ups that are due when the player arrives at the hub, one after the other: news, login bonuses, offer walls,
// results that came in meanwhile, the review prompt, a tutorial, the room's visitors, and reminders.

#pragma once

#include "engine/task/task.h"
#include "scene/args/field_args.h"

namespace proto {
class FieldTopResponse;
}

namespace home {

class FieldRootBehaviour;

struct FirstDisplayProcedure {
  struct Arrival {
    std::shared_ptr<const proto::FieldTopResponse> response;
    scene::FieldNormalArgs::Mode uiMode;
    scene::FieldNormalArgs::View viewMode;
    uint32_t surveyId;
  };

  // A refused request cancels what is left of it.
  static engine::Task<> Run(FieldRootBehaviour& hub, Arrival arrival);
};

}  // namespace home
