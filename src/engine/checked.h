// Pointers that may be null, such as the result of a look-up in master data. Test them like any pointer. Dereferencing
// an empty one throws NullReference with the name of its type instead of crashing:
//
//   const auto item = master::Find<pmaster::Item>(id);
//   if (!item) return {};  // where it may be missing
//   return item->rank();   // where it must exist, no test is needed

#pragma once

#include <cstddef>
#include <iterator>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {
namespace detail {

// Takes the pointer's type instead of the target's, which may be incomplete.
[[noreturn]] void ThrowEmptyPointer(const std::type_info& pointer);
[[noreturn]] void ThrowBadIndex(const std::type_info& pointer, long long index, size_t size);

template <class T>
T* NotNull(T* pointer) {
  if (!pointer) ThrowEmptyPointer(typeid(std::remove_const_t<T>*));
  return pointer;
}

}  // namespace detail

// A non-owning pointer. It converts to and from a raw pointer.
template <class T>
class Checked {
 public:
  using element_type = T;

  Checked() = default;
  Checked(T* target) : target(target) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Checked(Checked<U> other) : target(other.get()) {}

  T* get() const { return target; }
  operator T*() const { return target; }
  T* operator->() const { return detail::NotNull(target); }
  T& operator*() const { return *detail::NotNull(target); }

 private:
  T* target = nullptr;
};

// A shared_ptr with the same check.
template <class T>
class CheckedShared : public std::shared_ptr<T> {
 public:
  CheckedShared() = default;
  CheckedShared(std::nullptr_t) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  CheckedShared(std::shared_ptr<U> other) : std::shared_ptr<T>(std::move(other)) {}

  T* operator->() const { return detail::NotNull(this->get()); }
  T& operator*() const { return *detail::NotNull(this->get()); }
};

// Returns `list[index]`, or throws ArgumentOutOfRange. Use it for indices from a server, a file or master data.
template <class List, class Index>
decltype(auto) At(List&& list, Index index) {
  const auto size = static_cast<size_t>(std::size(list));
  const auto place = static_cast<long long>(index);
  if (place < 0 || static_cast<size_t>(place) >= size) {
    detail::ThrowBadIndex(typeid(std::remove_cvref_t<decltype(*std::begin(list))>*), place, size);
  }
  return *std::next(std::begin(list), place);
}

}  // namespace engine
