#include "engine/scene/weak.h"

#include "engine/errors.h"
#include "engine/loop/callback_list.h"
#include "engine/rx/subject.h"

namespace engine {
namespace {

std::vector<uint32_t> freeSlots;

}  // namespace

Entity::Entity() {
  if (freeSlots.empty()) {
    slot = static_cast<uint32_t>(generations.size());
    generations.push_back(0);
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
  }
  generation = generations[slot];
}

Entity::~Entity() {
  generations[slot] = generation + 2;
  freeSlots.push_back(slot);
}

rx::Observable<rx::Unit> Entity::ObserveDestroyed() {
  if (!gone) gone = std::make_unique<rx::ReplaySubject<rx::Unit>>(1);
  return gone->Observe();
}

void Entity::TellDestroyed() {
  if (gone) {
    RunContained([this] { gone->OnNext({}); });
    RunContained([this] { gone->OnCompleted(); });
  }
  subscriptions.Dispose();
}

void ThrowMissing(const char* what) {
  throw NullReference(std::string(what) + " is missing or destroyed; test it before use.");
}

}  // namespace engine
