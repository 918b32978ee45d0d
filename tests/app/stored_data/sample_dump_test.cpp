#include "app/stored_data/sample_dump.h"

#include <gtest/gtest.h>

#include "proto/stored_character.pb.h"

namespace app {
namespace {

TEST(SampleDump, ListsEntriesById) {
  proto::StoredSample sample;
  for (const uint64_t id : {12, 3}) {
    auto& entry = (*sample.mutable_list())[id];
    entry.set_id(id);
    entry.set_name("name " + std::to_string(id));
  }
  sample.add_del(7);
  EXPECT_EQ(Dump(sample), "List\n    3 -> name 3\n    12 -> name 12\nAdd\nDel\n    7\n");
}

}  // namespace
}  // namespace app
