// Weak handles to scene objects and components. They become null when the target is destroyed, and cost as little as a
// pointer.

#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/rx/observable.h"
#include "engine/task/task_owner.h"

namespace engine {

namespace rx {
template <class T>
class ReplaySubject;
}

// The base class of scene objects and components, to which weak handles can point; main thread only.
class Entity : public TaskOwner {
 public:
  Entity();
  virtual ~Entity();
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  // True after Destroy(), even though the memory is only freed at the end of the frame.
  bool IsDestroyed() const { return destroyed; }
  // Emits once when the entity is destroyed, or at once if it already was.
  rx::Observable<rx::Unit> ObserveDestroyed();

 protected:
  void MarkDestroyed() {
    destroyed = true;
    generations[slot] = generation + 1;
  }
  // Notifies observers and disposes the entity's subscriptions; exceptions are logged.
  void TellDestroyed();

 private:
  template <class T>
  friend class Weak;
  friend class Cloning;

  // One number for each slot: even while its entity is alive, odd once it is destroyed.
  inline static std::vector<uint32_t> generations;

  uint32_t slot;
  uint32_t generation;
  bool destroyed = false;
  Entity* copy = nullptr;                             // set while the entity is being cloned
  std::unique_ptr<rx::ReplaySubject<rx::Unit>> gone;  // created on demand
};

[[noreturn]] void ThrowMissing(const char* what);

template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* target) : target(target) {
    if (target) Identify(*target);
  }
  Weak(T& target) : Weak(&target) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Weak(const Weak<U>& other) : Weak(static_cast<T*>(other.Get())) {}
  // Points to the same entity as `same` through another type.
  template <class U>
  Weak(T* target, const Weak<U>& same) : target(target), slot(same.slot), generation(same.generation) {}

  T* Get() const { return target && Entity::generations[slot] == generation ? target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  // Throws if the handle is null; test it first if the target may have been destroyed.
  T& operator*() const {
    T* const found = Get();
    if (!found) ThrowMissing("What this handle points to");
    return *found;
  }
  T* operator->() const { return &**this; }
  bool operator==(const Weak& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

  // Keeps the handle valid until the memory is freed: for parts that are destroyed together with their owner.
  void KeepUntilGone() {
    const bool kept = generation % 2 == 1;
    if (target && !kept && Entity::generations[slot] == generation + 1) ++generation;
  }

 private:
  template <class U>
  friend class Weak;

  void Identify(const T& entity) {
    if constexpr (std::is_base_of_v<Entity, T>)
      Remember(entity);
    else
      Remember(dynamic_cast<const Entity&>(entity));
  }
  void Remember(const Entity& entity) {
    slot = entity.slot;
    generation = entity.generation;
  }

  T* target = nullptr;
  uint32_t slot = 0;
  uint32_t generation = 0;
};

}  // namespace engine
