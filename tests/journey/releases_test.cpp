// Players update the client between two visits. Their saves from earlier releases must work with this build.

#include <chrono>
#include <map>
#include <regex>
#include <set>

#include "app/build_information/build_information.h"
#include "app/stored_data/stored_context.h"
#include "engine/io/files.h"
#include "engine/values/system_time.h"
#include "journey/day.h"
#include "master/cache_file.h"
#include "master/text_tables.h"
#include "proto/enum_system.pb.h"
#include "puser/player.pb.h"
#include "support/journey_test.h"
#include "support/kept_journey.h"
#include "world/referee/battles.h"

namespace {

namespace fs = std::filesystem;

const fs::path kSaves = "tests/journey/releases";

std::set<std::string> Releases() {
  std::set<std::string> versions;
  for (const auto& saves : fs::directory_iterator(kSaves)) versions.insert(saves.path().filename());
  return versions;
}

std::shared_ptr<const puser::Player> Me() { return app::StoredContext::Instance().Get<puser::Player>(); }

// Sets the world's clock to some days after the saves were made.
world::GameWorld::Settings After(int days) {
  using namespace std::chrono;
  const sys_seconds made = sys_days(2027y / January / 6) + 12h;
  return {.secondsLater = (made + hours(24 * days) - floor<seconds>(engine::SystemNow())).count(),
          .followsCalendar = true};
}

// Adds a resource that this build doesn't have, since each release drops some files of the one before.
world::GameWorld::Settings WithFilesToDrop(const fs::path& folder) {
  fs::copy("data/world", folder, fs::copy_options::recursive);
  engine::ReplaceFile(folder / "resources/719999999.json", R"({ "719999999.texture": { "size": [8, 8] } })");
  auto settings = After(0);
  settings.folder = folder;
  return settings;
}

// Copies the saves without the downloads, which are large and can be loaded again.
void Keep(const fs::path& played, const fs::path& saves) {
  constexpr size_t kHashLength = 32;
  fs::remove_all(saves);
  for (const auto& file : fs::recursive_directory_iterator(played)) {
    const auto name = file.path().filename().string();
    if (!file.is_regular_file() || name.size() == kHashLength || name == "lock" || name == "downloaded.list") continue;
    const auto copy = saves / fs::relative(file, played);
    fs::create_directories(copy.parent_path());
    fs::copy_file(file, copy);
  }
}

// Run by scripts/renew-saves.
TEST(NewRelease, DISABLED_IsThisBuild) {
  const support::TemporaryFolder folder;
  const auto settings = WithFilesToDrop(folder / "data");
  {
    support::KeptJourney beginner(folder / "beginner", settings);
    beginner.world.StartWithoutPlayers();
    beginner.world.Battles().ForceWin();
    game::Start();
    beginner.player.GoOnUntil([] { return Me() && Me()->tutorial_step() == proto::Tutorial::Gacha; });
    beginner.player.Settle();
  }
  {
    support::KeptJourney seasoned(folder / "seasoned", settings);
    seasoned.player.WalkHome();
    journey::PlayDay(seasoned.player);
  }
  for (const char* player : {"beginner", "seasoned"})
    Keep(folder / player, kSaves / app::BuildInformation::Instance().version / player);
}

struct Release : testing::TestWithParam<std::string> {
  fs::path CopyOf(const std::string& player) const {
    fs::copy(kSaves / GetParam() / player, folder / player, fs::copy_options::recursive);
    return folder / player;
  }
  const support::TemporaryFolder folder;
};
INSTANTIATE_TEST_SUITE_P(Saves, Release, testing::ValuesIn(Releases()),
                         [](const auto& info) { return std::regex_replace(info.param, std::regex("\\W"), "_"); });

TEST_P(Release, SavedBeginnerFinishesTheFirstPlay) {
  support::KeptJourney visit(CopyOf("beginner"), After(7));
  visit.world.Battles().ForceWin();
  visit.player.WalkHome();
  EXPECT_EQ(Me()->nickname(), "Robin");
  EXPECT_EQ(Me()->tutorial_step(), proto::Tutorial::BlacksmithEnhancement);
}

TEST_P(Release, SavedSeasonedPlayerFindsTheirEquipmentAfterHalfAYear) {
  support::KeptJourney visit(CopyOf("seasoned"), After(180));
  const auto owned = visit.world.Player().Get<proto::StoredData>().equipment().list();
  visit.player.WalkHome();
  for (const auto& [id, piece] : owned)
    EXPECT_TRUE(app::StoredContext::Instance().Get<proto::StoredEquipment>().contains(id)) << id;
  EXPECT_TRUE(journey::FindTouchable("hubQuest/button")) << "The guests of that time were skipped.";
  journey::PlayDay(visit.player);
}

// The missions and achievements of master data, by table and id, with what they ask for.
struct Goal {
  uint32_t condition, amount;
};
std::map<std::pair<std::string, uint32_t>, Goal> GoalsOf(const google::protobuf::Message& tables) {
  std::map<std::pair<std::string, uint32_t>, Goal> goals;
  for (int i = 0; i < tables.GetDescriptor()->field_count(); ++i) {
    const auto* const table = tables.GetDescriptor()->field(i);
    const auto* const columns = table->message_type();
    const bool hasMissions = table->name().ends_with("mission") || table->name() == "achievement";
    if (!hasMissions || !columns->FindFieldByName("type_value")) continue;
    for (int row = 0; row < tables.GetReflection()->FieldSize(tables, table); ++row) {
      const auto& mission = tables.GetReflection()->GetRepeatedMessage(tables, table, row);
      const auto read = [&](const char* column) {
        return mission.GetReflection()->GetUInt32(mission, columns->FindFieldByName(column));
      };
      goals[{table->name(), read("id")}] = {read("condition_category_id"), read("type_value")};
    }
  }
  return goals;
}

TEST_P(Release, ReachedMissionsStayReached) {
  const master::CacheFile released{kSaves / GetParam() / "seasoned/client/Assets/master.cache",
                                   app::BuildInformation::Instance().cacheCipher};
  const auto before = GoalsOf(*released.Read()), now = GoalsOf(*master::ReadTextTables("data/world/master"));
  EXPECT_FALSE(before.empty());
  for (const auto& [mission, goal] : before) {
    const auto found = now.find(mission);
    const bool isAsEasy =
        found != now.end() && found->second.condition == goal.condition && found->second.amount <= goal.amount;
    EXPECT_TRUE(isAsEasy) << mission.first << ' ' << mission.second;
  }
}

}  // namespace
