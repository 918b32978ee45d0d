// How the war's model holds its players, facilities, beasts and battles: in a constant war they are constant, too. So
// only the model's own rules write to them, and a screen that is given a const War can't.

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
  Part(Part&&) noexcept = default;  // a copy of a constant one would not be constant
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
