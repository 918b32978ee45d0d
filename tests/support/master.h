// Master data for a test, written as text. All other tables are empty:
//
//   const support::MasterInTest master("item { id: 1 type: 3 } item { id: 2 } text_lang { id: 7 text: 'Sword' }");

#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include "master/master_repository.h"
#include "support/record.h"

namespace support {

// Constants without dates are always valid.
inline void FillDatesOfConstants(google::protobuf::Message& tables) {
  const auto* constants = tables.GetDescriptor()->FindFieldByName("constant");
  for (int i = 0; i < tables.GetReflection()->FieldSize(tables, constants); ++i) {
    auto* row = tables.GetReflection()->MutableRepeatedMessage(&tables, constants, i);
    for (const auto& [name, date] : {std::pair("open_date", "1"), std::pair("close_date", "7fffffff")}) {
      const auto* field = row->GetDescriptor()->FindFieldByName(name);
      if (!row->GetReflection()->HasField(*row, field)) row->GetReflection()->SetString(row, field, date);
    }
  }
}

inline std::shared_ptr<const google::protobuf::Message> MasterTables(const std::string& text) {
  const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("pmaster.All");
  std::shared_ptr<google::protobuf::Message> tables(
      google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
  ReadRecord(text, *tables);
  FillDatesOfConstants(*tables);
  return tables;
}

class MasterInTest {
 public:
  explicit MasterInTest(const std::string& tables) {
    master::MasterRepository::Set(std::make_shared<master::MasterData>(MasterTables(tables)));
  }
  ~MasterInTest() { master::MasterRepository::Set(std::make_shared<master::MasterData>(MasterTables(""))); }
  MasterInTest(const MasterInTest&) = delete;
  MasterInTest& operator=(const MasterInTest&) = delete;
};

// Adds rows to the tables of a running client, before the existing ones.
inline void AddMasterRows(const std::string& text) {
  const std::shared_ptr<google::protobuf::Message> tables(master::MasterRepository::Data().All().New());
  ReadRecord(text, *tables);
  tables->MergeFrom(master::MasterRepository::Data().All());
  master::MasterRepository::Set(std::make_shared<master::MasterData>(tables));
}

}  // namespace support
