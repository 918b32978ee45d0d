// The player's data as the server last sent it. Nearly every reply contains changes, which are merged here:
//
//   stored.Get<puser::Player>()->dodo()                          // throws before the login
//   for (const auto& [id, job] : stored.Get<proto::StoredJob>())
//   subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe([](const auto& player) { … });
//
// A merge updates and notifies field by field, in the order of proto::StoredData: an observer of an early field still
// sees the old values of later ones. Code that needs several fields uses ObserveStoredDataDelta(). An observer that
// throws is logged.

#pragma once

#include <google/protobuf/message.h>

#include "app/singleton.h"
#include "app/stored_data/stored_table.h"
#include "engine/loop/callback_list.h"
#include "engine/rx/subject.h"

namespace proto {
class StoredData;
}
namespace puser {
class Player;
}

namespace app {

class StoredContext : public Singleton<StoredContext> {
 public:
  using Record = std::shared_ptr<const google::protobuf::Message>;
  using Delta = std::shared_ptr<const proto::StoredData>;
  using Players = std::vector<std::shared_ptr<const puser::Player>>;

  StoredContext();
  // An empty context for code that mustn't use the player's data: each access is logged as an error.
  static StoredContext OutOfReach();
  // Completes all streams of stored data.
  void OnDestroy();

  // The server's count of changes to this data; 0 before the login.
  uint64_t Generation() const { return generation; }

  // The returned table object stays the same for the life of this context.
  template <StoredContainer T>
  const StoredTable<T>& Get() const {
    return *TableOf<T>();
  }
  template <class T>
  RecordPtr<T> Get() const {
    return std::static_pointer_cast<const T>(FieldOf<T>().record);
  }

  // Emits the stored table or record, at once if there is one, then after each merge that contained it.
  template <StoredContainer T>
  rx::Observable<std::shared_ptr<const StoredTable<T>>> ObserveStoredData() const {
    return Contained(FieldOf<T>().held.Observe().Select([table = TableOf<T>()](const Record&) { return table; }));
  }
  template <class T>
  rx::Observable<std::shared_ptr<const T>> ObserveStoredData() const {
    return Contained(FieldOf<T>().held.Observe().Select(
        [](const Record& record) { return std::static_pointer_cast<const T>(record); }));
  }
  // Emits the server's changes to T.
  template <class T>
  rx::Observable<std::shared_ptr<const T>> ObserveChangedStoredDataDelta() const {
    return Contained(FieldOf<T>().deltas.Observe().Select(
        [](const Record& delta) { return std::static_pointer_cast<const T>(delta); }));
  }
  // Emits the whole delta once it is merged.
  rx::Observable<Delta> ObserveStoredDataDelta() const { return Contained(merged.Observe()); }

  // Merges the changes in a reply, if there are any.
  void Merge(const Record& reply);
  void Merge(const Delta& delta);
  // Merges a single field, for code that held it back.
  template <class T>
  void MergeProperty(const Delta& delta) {
    MergeField(FieldOf<T>(), delta);
  }

  // All characters of this account.
  Players playerList;

 private:
  struct Field {
    const google::protobuf::FieldDescriptor* descriptor;
    Record record;                // for a field with one record
    std::shared_ptr<void> table;  // for a field with a table
    void (*mergeTable)(void* table, const Record& delta) = nullptr;
    rx::ReplaySubject<Record> held{1};  // null for a table, as its object never changes
    rx::Subject<Record> deltas;
  };

  Field& FieldOf(const google::protobuf::Descriptor& type) const;
  template <class T>
  Field& FieldOf() const {
    return FieldOf(*T::descriptor());
  }
  template <StoredContainer T>
  std::shared_ptr<const StoredTable<T>> TableOf() const {
    return std::static_pointer_cast<const StoredTable<T>>(FieldOf<T>().table);
  }

  void MergeField(Field& field, const Delta& delta);

  // Logs an observer's exception, so that the other observers are notified and the merge continues.
  template <class T>
  static rx::Observable<T> Contained(rx::Observable<T> source) {
    return rx::Observable<T>([source](rx::Observer<T> to) {
      to.next = [next = std::move(to.next)](const T& value) { engine::RunContained([&] { next(value); }); };
      return source.Subscribe(std::move(to));
    });
  }

  std::vector<std::unique_ptr<Field>> fields;  // ordered by field number
  std::unordered_map<const google::protobuf::Descriptor*, Field*> fieldsByType;
  rx::Subject<Delta> merged;
  uint64_t generation = 0;
  bool isOutOfReach = false;
};

}  // namespace app
