/*
 * Splits the loaded message into lists of row pointers by record type, and creates each index or
 * other derived object once, at its first use. A filled slot is read without the lock.
 */
#include "master/master_data.h"

#include <google/protobuf/message.h>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/index.h"
#include "schema/fields.h"

namespace master {

using google::protobuf::Descriptor;
using google::protobuf::Message;

// The number of slots is fixed here, so static initialization must have numbered all of them
// before.
MasterData::MasterData(std::shared_ptr<const Message> record) : all(std::move(record)), slots(slotCount) {
  const Descriptor& fields = *all->GetDescriptor();
  for (int i = 0; i < fields.field_count(); ++i) {
    const Descriptor* type = fields.field(i)->message_type();
    const auto rows = schema::Rows(*all, *type);
    // An empty table gets no entry; Get and EmptyTables rely on that.
    if (!rows.empty()) tables[type].assign(rows.begin(), rows.end());
  }
}

AnyRows MasterData::Get(const Descriptor& type) const {
  if (const auto table = tables.find(&type); table != tables.end()) return table->second;
  throw engine::KeyNotFound(
      engine::Format("Master `{0}` is not found. (count of hashtable: {1})", type.name(), tables.size()));
}

const Index& MasterData::IndexBy(const IndexKind& kind) const {
  void* index = Made(kind.slot);
  if (!index) {
    index = Make(kind.slot, [&] {
      return Owned(new Index(Get(*kind.type()), kind.keyOf), [](void* made) { delete static_cast<Index*>(made); });
    });
  }
  return *static_cast<const Index*>(index);
}

std::vector<std::string> MasterData::EmptyTables() const {
  std::vector<std::string> names;
  const Descriptor& fields = *all->GetDescriptor();
  for (int i = 0; i < fields.field_count(); ++i)
    if (!tables.contains(fields.field(i)->message_type())) names.push_back(fields.field(i)->name());
  return names;
}

void* MasterData::Make(size_t slot, const std::function<Owned()>& make) const {
  const std::lock_guard lock(making);
  // Another thread may have filled the slot during the wait for the lock.
  if (void* const object = Made(slot)) return object;
  // If `make` throws, nothing is stored and the slot stays null.
  made.push_front(make());
  // Comes last, as other threads may use the object from here on without the lock.
  slots[slot].store(made.front().get(), std::memory_order_release);
  return made.front().get();
}

}  // namespace master
