// Access to the current master data; main thread only.
//
//   for (const auto* gacha : MasterRepository::Get<pmaster::Gacha>()) …
//
// See master_cache.h and queries/ for existing queries, and look_up.h to write new ones.

#pragma once

#include "engine/rx/observable.h"
#include "master/master_data.h"

namespace master {

class MasterRepository {
 public:
  // The table of that record type. Throws KeyNotFound if it has no rows.
  template <class Row>
  static Rows<Row> Get() {
    return Data().Get<Row>();
  }

  // Derived data that is constructed once for each load from the tables, such as an index: a T(const MasterData&).
  template <class T>
  static T& Derived() {
    return Data().Derived<T>();
  }

  // Empty before the first load.
  static const MasterData& Data() { return current ? *current : None(); }
  // Replaces the current tables. Rows of the previous ones stay valid until the first load after the next soft reset.
  static void Set(std::shared_ptr<const MasterData> data);
  static rx::Observable<rx::Unit> ObserveChanged();

  // Redirects all look-ups to other tables while it exists. The local world needs it if it runs in the client's
  // process.
  class Override {
   public:
    explicit Override(const MasterData& data) : before(current) { current = &data; }
    ~Override() { current = before; }
    Override(const Override&) = delete;
    Override& operator=(const Override&) = delete;

   private:
    const MasterData* before;
  };

 private:
  struct Loads;
  static const MasterData& None();

  static inline const MasterData* current = nullptr;
};

}  // namespace master
