// What the client holds of a table such as proto::StoredEquipment: its records by id. Records never change; a newer one
// takes the place of the old, which lives on with whoever kept it.

#pragma once

#include <map>
#include <memory>
#include <type_traits>
#include <utility>

namespace app {

// Records of the schema that carry a table: the whole `list`, or what to `add` and `del`.
template <class T>
concept StoredContainer = requires(const T& t) {
  t.list(), t.add(), t.del();
};

template <StoredContainer T>
using StoredList = std::decay_t<decltype(std::declval<const T&>().list())>;

template <StoredContainer T>
using StoredTable =
    std::map<typename StoredList<T>::key_type, std::shared_ptr<const typename StoredList<T>::mapped_type>>;

}  // namespace app
