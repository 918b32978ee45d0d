// For tests of rules over master data and stored data, both written as text:
//
//   Master("item { id: 1 max_stack: 99 }" + Constant("rune_stack_limit", "99"));
//   Merge(Add("item", 1, "item_id: 1 quantity: 100"));

#pragma once

#include <gmock/gmock.h>

#include "app/app_test.h"
#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "proto/stored_data.pb.h"
#include "support/master.h"

namespace support {

inline std::string Constant(const std::string& key, const std::string& value) {
  return engine::Format(" constant {{ key: '{0}' value: '{1}' }} ", key, value);
}

// Parts of a delta. Several may be joined with +.
struct Delta {
  std::map<std::string, std::string> tables;

  Delta operator+(Delta other) const {
    for (const auto& [table, text] : tables) other.tables[table] += text;
    return other;
  }
};
inline Delta Set(const std::string& field, const std::string& record) { return {{{field, record}}}; }
inline Delta Add(const std::string& table, uint64_t key, const std::string& record) {
  return Set(table, engine::Format(" add {{ key: {0} value {{ {1} }} }} ", key, record));
}
inline Delta Del(const std::string& table, uint64_t key) { return Set(table, engine::Format(" del: {0} ", key)); }
// For tables whose records repeat their key as `id`.
inline Delta AddOwned(const std::string& table, uint64_t id, const std::string& record) {
  return Add(table, id, engine::Format("id: {0} {1}", id, record));
}

inline void Merge(const Delta& delta) {
  auto& stored = app::StoredContext::Instance();
  std::string text = engine::Format("generation: {0} ", stored.Generation() + 1);
  for (const auto& [field, content] : delta.tables) text += field + " { " + content + " } ";
  stored.Merge(app::StoredContext::Delta(std::make_shared<proto::StoredData>(Record<proto::StoredData>(text))));
}

class PlayerDataTest : public app::AppTest {
 protected:
  void Master(const std::string& text) { tables.emplace(text + " text_lang { id: 0 }"); }

  // Loads the player's save file on the device, as a login does.
  void LoadSaveData(uint64_t playerId = 1) {
    app::SaveData::Instance().SetPlayerId(playerId);
    const auto loading = app::SaveData::Instance().LoadAsyncPlayer();
    EXPECT_TRUE(StepInRealTime(loop, [&] { return loading.IsDone(); }));
  }

  // Returns a list of all values that the stream emits until the end of the test.
  template <class T>
  const std::vector<T>& Collect(const rx::Observable<T>& stream) {
    const auto values = std::make_shared<std::vector<T>>();
    subscriptions << stream.Subscribe([values](const T& value) { values->push_back(value); });
    collected.push_back(values);
    return *values;
  }

  app::StoredContext& stored = app::StoredContext::Instance();

 private:
  std::optional<MasterInTest> tables;
  std::vector<std::shared_ptr<void>> collected;
  rx::CompositeDisposable subscriptions;
};

}  // namespace support
