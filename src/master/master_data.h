// One load of the tables of game design. It never changes: the next load makes another.

#pragma once

#include <atomic>
#include <forward_list>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/checked.h"

namespace google::protobuf {
class Descriptor;
class Message;
}  // namespace google::protobuf

namespace master {

class Index;
struct IndexKind;

// The result of a look-up: empty if there is no such row.
template <class Row>
using RowPtr = engine::Checked<const Row>;
// Rows in the order of their table. They stay where they are as long as their data.
template <class Row>
using Rows = std::span<const Row* const>;
// A selection of them, the caller's own.
template <class Row>
using List = std::vector<const Row*>;

// The same without their type: it would cost seconds to compile an index for each.
using AnyRows = std::span<const void* const>;
template <class Row>
Rows<Row> Typed(AnyRows rows) {
  return {reinterpret_cast<const Row* const*>(rows.data()), rows.size()};
}

class MasterData : public std::enable_shared_from_this<MasterData> {
 public:
  explicit MasterData(std::shared_ptr<const google::protobuf::Message> record);  // a pmaster::All

  // The table of that record type. One without rows fails with KeyNotFound.
  template <class Row>
  Rows<Row> Get() const {
    return Typed<Row>(Get(*Row::descriptor()));
  }
  AnyRows Get(const google::protobuf::Descriptor& type) const;
  // For a table that may have no rows.
  template <class Row>
  Rows<Row> GetOrEmpty() const {
    return tables.contains(Row::descriptor()) ? Get<Row>() : Rows<Row>();
  }

  // Whatever is worked out from the tables: a T(const MasterData&) or a T(), made for the first who asks, on any
  // thread, and kept as long as the data. A failure goes to who asked, and the next one tries again.
  template <class T>
  T& Derived() const {
    void* object = Made(slotOf<T>);
    if (!object) {
      object = Make(slotOf<T>, [this] { return Owned(New<T>(), [](void* made) { delete static_cast<T*>(made); }); });
    }
    return *static_cast<T*>(object);
  }
  const Index& IndexBy(const IndexKind& kind) const;

  const google::protobuf::Message& All() const { return *all; }
  bool HasTables() const { return !tables.empty(); }
  // The names of those without rows.
  std::vector<std::string> EmptyTables() const;

 private:
  friend IndexKind;
  using Owned = std::unique_ptr<void, void (*)(void*)>;

  template <class T>
  T* New() const {
    if constexpr (std::is_constructible_v<T, const MasterData&>)
      return new T(*this);
    else
      return new T();
  }
  void* Made(size_t slot) const { return slots[slot].load(std::memory_order_acquire); }
  void* Make(size_t slot, const std::function<Owned()>& make) const;

  static inline size_t slotCount = 0;
  template <class T>
  static inline const size_t slotOf = slotCount++;

  std::shared_ptr<const google::protobuf::Message> all;
  std::unordered_map<const google::protobuf::Descriptor*, std::vector<const void*>> tables;
  mutable std::vector<std::atomic<void*>> slots;
  mutable std::recursive_mutex making;    // what is made may ask for others
  mutable std::forward_list<Owned> made;  // the latest first: it may need the ones before
};

}  // namespace master
