// Holds a player, facility, beast or battle in the war's model. A const War gives const access to its parts, so that
// only the model's rules can change them, and screens can't.

#pragma once

#include "engine/checked.h"

namespace gvg {

template <class T>
class Part {
 public:
  using Pointer = engine::CheckedShared<T>;
  using ConstPointer = engine::CheckedShared<const T>;

  Part() = default;
  Part(std::nullptr_t) {}
  template <class U>
  Part(std::shared_ptr<U> part) : part(std::move(part)) {}
  Part(Part&&) noexcept = default;  // a copy of a const Part would not be const
  Part& operator=(Part&&) noexcept = default;

  operator const Pointer&() { return part; }
  operator ConstPointer() const { return part; }
  explicit operator bool() const { return part != nullptr; }
  T* operator->() { return part.operator->(); }
  const T* operator->() const { return part.operator->(); }
  T& operator*() { return *part; }
  const T& operator*() const { return *part; }
  bool operator==(const std::shared_ptr<const T>& other) const { return part == other; }

 private:
  Pointer part;
};

}  // namespace gvg
