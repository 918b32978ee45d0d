// Pointers to what may be missing, such as a row of master data. Test them like any pointer; using an empty one throws
// NullReference with the name of its type instead of crashing.
//
//   const auto item = master::Find<pmaster::Item>(id);
//   if (!item) return {};  // where it may be missing
//   return item->rank();   // where it must be there, just use it

#pragma once

#include <cstddef>
#include <iterator>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {
namespace detail {

// Takes the type of the pointer, so that its target may be an incomplete type.
[[noreturn]] void ThrowEmptyPointer(const std::type_info& pointer);
[[noreturn]] void ThrowBadIndex(const std::type_info& pointer, long long index, size_t size);

template <class T>
T* NotNull(T* pointer) {
  if (!pointer) ThrowEmptyPointer(typeid(std::remove_const_t<T>*));
  return pointer;
}

}  // namespace detail

// Owns nothing. Converts to and from a raw pointer.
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

// The same for shared ownership.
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

// `list[index]` for an index that comes from a server, a file or master data. Throws ArgumentOutOfRange.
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
