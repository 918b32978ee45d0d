/*
 * Holds the tables that look-ups read: Set switches `current` to the new load, keeps it in the
 * singleton and notifies observers, while destroying the singleton only moves its loads aside.
 */
#include "master/master_repository.h"

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "schema/record.h"

namespace pmaster {
class All;
}

namespace master {
namespace {

using Kept = std::vector<std::shared_ptr<const MasterData>>;

rx::Subject<rx::Unit>& Changed() {
  static rx::Subject<rx::Unit> changed;
  return changed;
}

Kept& BeforeSoftReset() {
  static Kept loads;
  return loads;
}

}  // namespace

// Keeps all loads until a soft reset, as screens and caches refer to their rows.
struct MasterRepository::Loads : app::Singleton<Loads> {
  void OnDestroy() {
    current = nullptr;
    // Rows stay valid here after the singleton has gone, until the next Set clears the list.
    BeforeSoftReset() = std::move(kept);
  }
  Kept kept;
};

void MasterRepository::Set(std::shared_ptr<const MasterData> data) {
  current = data.get();
  Loads::Instance().kept.push_back(std::move(data));
  BeforeSoftReset().clear();
  // Comes last, so that observers already read the new tables.
  Changed().OnNext({});
}

const MasterData& MasterRepository::None() {
  static const auto none = std::make_shared<const MasterData>(schema::Decode(schema::TypeOf<pmaster::All>(), ""));
  return *none;
}

rx::Observable<rx::Unit> MasterRepository::ObserveChanged() { return Changed().Observe(); }

}  // namespace master
