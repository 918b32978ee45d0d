// The master data tables of one load. They never change; the next load creates a new object.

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

// A row, or null if the look-up found none.
template <class Row>
using RowPtr = engine::Checked<const Row>;
// Rows in the order of their table. They are valid as long as the MasterData.
template <class Row>
using Rows = std::span<const Row* const>;
// Selected rows in a list that the caller owns.
template <class Row>
using List = std::vector<const Row*>;

// Rows without their type, as an index for each row type would take seconds to compile.
using AnyRows = std::span<const void* const>;
template <class Row>
Rows<Row> Typed(AnyRows rows) {
  return {reinterpret_cast<const Row* const*>(rows.data()), rows.size()};
}

class MasterData : public std::enable_shared_from_this<MasterData> {
 public:
  explicit MasterData(std::shared_ptr<const google::protobuf::Message> record);  // must be a pmaster::All

  // The table of that record type. Throws KeyNotFound if it has no rows.
  template <class Row>
  Rows<Row> Get() const {
    return Typed<Row>(Get(*Row::descriptor()));
  }
  AnyRows Get(const google::protobuf::Descriptor& type) const;
  // For tables that may be empty.
  template <class Row>
  Rows<Row> GetOrEmpty() const {
    return tables.contains(Row::descriptor()) ? Get<Row>() : Rows<Row>();
  }

  // Derived data, such as an index. It is constructed as T(const MasterData&) or T() at its first use, on any thread,
  // and kept as long as the tables. If construction throws, the next call tries again.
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
  // The names of all empty tables.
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
  mutable std::recursive_mutex making;    // recursive, as derived data may use other derived data
  mutable std::forward_list<Owned> made;  // the latest first, as it may depend on earlier ones
};

}  // namespace master
