#include "master/master_util.h"

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "app/singleton.h"
#include "engine/log.h"
#include "support/master.h"

namespace master {
namespace {

using app::AppDateTime;
using engine::DateTime;

class MasterUtilTest : public testing::Test {
 protected:
  MasterUtilTest() { AppDateTime::SyncServerTime(DateTime(2024, 1, 12, 12)); }
  ~MasterUtilTest() { app::Hanger::ResetProcessState(); }
};

TEST_F(MasterUtilTest, FindsTexts) {
  const support::MasterInTest master("text_lang { id: 1003 text: 'MP' } text_lang { id: 7 }");
  const engine::LogCapture log;
  EXPECT_EQ(MasterUtil::GetText(1003), "MP");
  EXPECT_EQ(MasterUtil::GetText(7), "");
  EXPECT_THAT(log.Entries(), testing::IsEmpty());
  const support::MasterInTest twice("text_lang { id: 1003 text: 'MP' } text_lang { id: 1003 text: 'Magic' }");
  EXPECT_EQ(MasterUtil::GetText(1003), "MP") << "the other texts must not be lost with it";
  EXPECT_EQ(MasterUtil::GetText(8), "");
  EXPECT_TRUE(log.Contains("Text(id=8) not found."));
}

TEST_F(MasterUtilTest, FindsTheValidConstant) {
  // 65A0AB30 is noon, the current time, and 65A0AB2F the second before.
  struct {
    const char* rows;  // rows with a value, valid from 1970 to 2100 unless set otherwise
    const char* value;
  } cases[] = {
      {"value: 'a' priority: 5 | value: 'b' priority: 3", "b"},
      {"value: 'a' priority: 5 | value: 'b' priority: 3 close_date: '65A0AB2F'", "a"},
      {"value: 'a' priority: 3 | value: 'b' priority: 3", "b"},
      {"value: 'a' open_date: '65A0AB30'", "none"},
      {"value: 'a' open_date: '65A0AB2F'", "a"},
      {"value: 'a' close_date: '65A0AB30'", "none"},
      {"value: 'a' open_time: '0' close_time: '0'", "a"},
      {"value: 'a' open_time: '11:00' close_time: '13:00'", "a"},
      {"value: 'a' open_time: '12:00' close_time: '13:00'", "none"},
      {"value: 'a' open_time: '22:00' close_time: '13:00'", "none"},
      {"value: 'a' open_date: 'soon'", "none"},
      {"value: 'a' priority: 1 | value: 'b' priority: 2 open_date: 'soon'", "a"},
  };
  for (const auto& c : cases) {
    std::string tables;
    std::istringstream rows(c.rows);
    for (std::string row; std::getline(rows, row, '|');) {
      if (row.find("open_date") == row.npos) row += " open_date: '0'";
      if (row.find("close_date") == row.npos) row += " close_date: 'F665BA70'";
      tables += "constant { key: 'k' " + row + "} ";
    }
    const support::MasterInTest master(tables);
    const engine::LogCapture log;
    EXPECT_EQ(MasterUtil::GetConstantValue<std::string>("k", "none"), c.value) << c.rows;
    EXPECT_EQ(log.Contains("k=not found"), c.value == std::string("none")) << c.rows;
  }
}

TEST_F(MasterUtilTest, ConvertsConstantsToTheRequestedType) {
  std::string tables;
  for (const auto* value : {"-12", "2.5", "0", "false", "12:30", "4294967296"})
    tables +=
        std::string("constant { open_date: '0' close_date: 'F665BA70' key: '") + value + "' value: '" + value + "' }";
  const support::MasterInTest master(tables);
  const engine::LogCapture log;
  EXPECT_EQ(MasterUtil::GetConstantValue<int32_t>("-12"), -12);
  EXPECT_EQ(MasterUtil::GetConstantValue<uint32_t>("-12", 7), 7);
  EXPECT_EQ(MasterUtil::GetConstantValue<float>("2.5"), 2.5f);
  EXPECT_EQ(MasterUtil::GetConstantValue<int64_t>("2.5"), 0);
  EXPECT_EQ(MasterUtil::GetConstantValue<uint64_t>("4294967296"), 4294967296);
  EXPECT_EQ(MasterUtil::TryGetConstantValue<uint32_t>("4294967296"), std::nullopt);
  EXPECT_FALSE(MasterUtil::GetConstantValue<bool>("0", true));
  EXPECT_TRUE(MasterUtil::GetConstantValue<bool>("false"));
  EXPECT_EQ(MasterUtil::GetConstantValue<engine::TimeSpan>("12:30"), engine::TimeSpan(12, 30, 0));
  EXPECT_TRUE(MasterUtil::GetConstantValue<bool>("missing", true));
  EXPECT_TRUE(log.Contains("missing=not found"));
}

}  // namespace
}  // namespace master
