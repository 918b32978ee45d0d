// Shows everything that is due when the player arrives at the hub, one after the other: news, login bonuses, offer
// walls, results, a request for a review, a tutorial, the visitors of the room, and reminders.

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

  // A refused request cancels the rest.
  static engine::Task<> Run(FieldRootBehaviour& hub, Arrival arrival);
};

}  // namespace home
