#include "world/server/world_tables.h"

#include "master/text_tables.h"
#include "schema/record.h"
#include "world/server/api.h"
#include "world/server/resources.h"

namespace world {
namespace {

auto ReadTables(const GameWorld::Settings& settings, int64_t unixNow) {
  const auto rows = settings.folder / "master";
  const auto additions = settings.additions.empty() ? std::filesystem::path() : settings.additions / "master";
  return settings.followsCalendar ? master::ReadTextTables(rows, additions, unixNow)
                                  : master::ReadTextTables(rows, additions);
}

}  // namespace

WorldTables::WorldTables(GameWorld::Settings given, int64_t unixNow)
    : settings(std::move(given)), gameDay(master::BeginOfGameDay(unixNow)) {
  const auto rows = ReadTables(settings, unixNow);
  encoded = schema::Encode(*rows);
  loads.push_back(std::make_shared<master::MasterData>(rows));
}

uint32_t WorldTables::Version() const { return NumberOf(encoded); }

loopback::HttpAnswer WorldTables::Answer(int64_t unixNow) const {
  loopback::HttpAnswer answer = RecordAnswer(encoded, unixNow);
  answer.headers[kTablesHeader] = std::to_string(Version());
  return answer;
}

bool WorldTables::Renew(int64_t unixNow) {
  if (!settings.followsCalendar || master::BeginOfGameDay(unixNow) == gameDay) return false;
  gameDay = master::BeginOfGameDay(unixNow);
  const auto rows = ReadTables(settings, unixNow);
  auto read = schema::Encode(*rows);
  if (read == encoded) return false;
  encoded = std::move(read);
  loads.push_back(std::make_shared<master::MasterData>(rows));
  return true;
}

}  // namespace world
