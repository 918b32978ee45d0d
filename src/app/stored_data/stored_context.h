// The player's own data as the server knows it. Nearly every reply carries what changed, and the merge takes it in:
//
//   stored.Get<puser::Player>()->dodo()                          // throws before the login
//   for (const auto& [id, job] : stored.Get<proto::StoredJob>())
//   subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe([](const auto& player) { … });
//
// A merge goes field by field in the order of proto::StoredData: who hears of an early one sees the later ones as they
// were. What needs all of them listens to ObserveStoredDataDelta(). An observer that fails is logged.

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
  // Stands in where no player's data may be used: it is empty, and each question to it is logged as an error.
  static StoredContext OutOfReach();
  // Completes the streams of held data.
  void OnDestroy();

  // Counts the changes on the server; 0 before the login.
  uint64_t Generation() const { return generation; }

  // The table is the same for the life of this context.
  template <StoredContainer T>
  const StoredTable<T>& Get() const {
    return *TableOf<T>();
  }
  template <class T>
  RecordPtr<T> Get() const {
    return std::static_pointer_cast<const T>(FieldOf<T>().record);
  }

  // What is held of T (a table or a record), at once if it ever came, then after each merge that carried it.
  template <StoredContainer T>
  rx::Observable<std::shared_ptr<const StoredTable<T>>> ObserveStoredData() const {
    return Contained(FieldOf<T>().held.Observe().Select([table = TableOf<T>()](const Record&) { return table; }));
  }
  template <class T>
  rx::Observable<std::shared_ptr<const T>> ObserveStoredData() const {
    return Contained(FieldOf<T>().held.Observe().Select(
        [](const Record& record) { return std::static_pointer_cast<const T>(record); }));
  }
  // What the server sent of T.
  template <class T>
  rx::Observable<std::shared_ptr<const T>> ObserveChangedStoredDataDelta() const {
    return Contained(FieldOf<T>().deltas.Observe().Select(
        [](const Record& delta) { return std::static_pointer_cast<const T>(delta); }));
  }
  // The whole of it, once it is merged.
  rx::Observable<Delta> ObserveStoredDataDelta() const { return Contained(merged.Observe()); }

  // Takes in what a reply says about the player, if anything.
  void Merge(const Record& reply);
  void Merge(const Delta& delta);
  // One field of a delta that was kept for later.
  template <class T>
  void MergeProperty(const Delta& delta) {
    MergeField(FieldOf<T>(), delta);
  }

  // The characters of this account.
  Players playerList;

 private:
  struct Field {
    const google::protobuf::FieldDescriptor* descriptor;
    Record record;                // what is held of a single record
    std::shared_ptr<void> table;  // or of a table
    void (*mergeTable)(void* table, const Record& delta) = nullptr;
    rx::ReplaySubject<Record> held{1};  // tells the record, or nothing since the table is always the same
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

  // An observer that fails must not keep the others from hearing, nor end the merge.
  template <class T>
  static rx::Observable<T> Contained(rx::Observable<T> source) {
    return rx::Observable<T>([source](rx::Observer<T> to) {
      to.next = [next = std::move(to.next)](const T& value) { engine::RunContained([&] { next(value); }); };
      return source.Subscribe(std::move(to));
    });
  }

  std::vector<std::unique_ptr<Field>> fields;  // in the order of their numbers
  std::unordered_map<const google::protobuf::Descriptor*, Field*> fieldsByType;
  rx::Subject<Delta> merged;
  uint64_t generation = 0;
  bool isOutOfReach = false;
};

}  // namespace app
