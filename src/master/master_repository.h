// The door to the tables of game design. Main thread only.
//
//   for (const auto* gacha : MasterRepository::Get<pmaster::Gacha>()) …
//
// The usual questions are answered already: master_cache.h and queries/ have them, look_up.h helps to ask new ones.

#pragma once

#include "engine/rx/observable.h"
#include "master/master_data.h"

namespace master {

class MasterRepository {
 public:
  // The table of that record type. One that has no rows fails with KeyNotFound.
  template <class Row>
  static Rows<Row> Get() {
    return Data().Get<Row>();
  }

  // A T(const MasterData&) that is made once for each load: indexes, and what features work out from the tables.
  template <class T>
  static T& Derived() {
    return Data().Derived<T>();
  }

  // Without tables before the first load.
  static const MasterData& Data() { return current ? *current : None(); }
  // Rows of the data before stay valid until the first load after the next soft reset.
  static void Set(std::shared_ptr<const MasterData> data);
  static rx::Observable<rx::Unit> ObserveChanged();

  // While it exists, every look-up reads other data: the local world's, when it runs in the client's process.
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
