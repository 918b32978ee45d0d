/*
 * Checks which world and API domain a client uses, and what it saves about them. The tests cover
 * the spreading of new players, the data that a change of world discards, the choice for players
 * without a saved number, and the addresses that the server's settings replace.
 */
#include "app/build_information/server_information.h"

#include <gmock/gmock.h>

#include "app/app_test.h"
#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/random/random.h"
#include "support/record.h"

namespace app {
namespace {

// The last text of a domain tells its age, and "5" is later than "3". Domains 1 and 3 are thus the
// latest and 2 and 4 the oldest; the first of each pair is the one chosen.
const World kTwo{.name = "two",
                 .apiDomains = {{1, "first", "5"}, {2, "second", "3"}, {3, "third", "5"}, {4, "fourth", "3"}},
                 .gvgAddress = "war{0}"};

class ServerInformationTest : public AppTest {
 protected:
  SaveData& saved = SaveData::Instance();
  ServerInformation servers{{kTwo, {.name = "one"}}};
  const engine::LogCapture log;
};

TEST(World, NewPlayersAreDistributedOverTwoDomains) {
  // A fixed seed makes the counts repeatable. With a share of 0.7, about 700 of 1000 players get
  // domain 1, and the others all get one other domain.
  engine::SharedRandom() = engine::Random(1);
  std::map<uint32_t, int> players;
  for (int i = 0; i < 1000; ++i) ++players[kTwo.GetRandomApiDomain(0.7f).number];
  EXPECT_EQ(players.size(), 2u);
  EXPECT_NEAR(players[1], 700, 50);
}

TEST_F(ServerInformationTest, SelectedWorldIsSaved) {
  servers.SetWorldToDefaultNumber("default");
  EXPECT_EQ(saved.GetData(SaveDataKey::ApiWorld), "default");
  EXPECT_EQ(saved.GetData(SaveDataKey::ApiWorldNumber, 0u), servers.CurrentApiDomain().number);
}

TEST_F(ServerInformationTest, ChangingTheWorldDiscardsItsData) {
  servers.SetWorld("two", 3);
  // Any saved value that belongs to a world would do here. It survives selecting the same name and
  // number again, but not a change of the number alone.
  saved.SetData(SaveDataKey::MasterVersion, 7);
  servers.SetWorld("two", 3);
  EXPECT_EQ(saved.GetData(SaveDataKey::MasterVersion, 1), 7) << "the same world";
  servers.SetWorld("two", 1);
  // The key still counts as existing though its value is gone, so IsExistData can't tell whether
  // there is a value.
  EXPECT_TRUE(saved.IsExistData(SaveDataKey::MasterVersion));
  EXPECT_EQ(saved.GetData(SaveDataKey::MasterVersion), std::nullopt);

  // A second SaveData loads what is stored, so it finds the new number only if SetWorld has saved
  // it without a further call.
  SaveData next;
  const auto loading = next.LoadAsync();
  support::StepInRealTime(loop, [&] { return loading.IsDone(); });
  EXPECT_EQ(next.GetData(SaveDataKey::ApiWorldNumber, 0), 1) << "saved at once";
}

TEST_F(ServerInformationTest, PlayersWithoutAWorldNumberUseTheOldestWorld) {
  saved.SetData(SaveDataKey::ApiWorld, "two");
  EXPECT_EQ(servers.World(), "two");
  EXPECT_EQ(servers.CurrentApiDomain().number, 2u) << "the first of the two oldest";
  EXPECT_EQ(kTwo.GetLatestApiDomain().number, 1u);
  EXPECT_THROW(World().GetLatestApiDomain(), engine::InvalidOperation);
}

TEST_F(ServerInformationTest, ServerReplacesAddresses) {
  EXPECT_THROW(servers.CurrentWorld(), engine::KeyNotFound);
  servers.SetWorld("two", 1);
  EXPECT_EQ(servers.FormatGvgUrl(6), "war6");
  servers.SetEtc({});
  EXPECT_EQ(servers.FormatGvgUrl(6), "war6") << "what the server leaves out stays";
  servers.SetEtc(Record<proto::Etc>("host { notify: 'n' gvg: 'host{0}' gvg_hosts: 4 } GMT: 1 Environment: 'review'"));
  EXPECT_EQ(servers.CurrentWorld().notifyAddress, "n");
  EXPECT_EQ(servers.CurrentWorld().apiDomains.size(), 4u);
  // With 4 hosts, the number 6 becomes 6 % 4 = 2. Before the server named a number of hosts, 6 was
  // used as it is.
  EXPECT_EQ(servers.FormatGvgUrl(6), "host2");
  EXPECT_EQ(AppDateTime::FromUnixTime(0), engine::DateTime(1970, 1, 1, 1));
  EXPECT_TRUE(servers.IsReview());
  EXPECT_EQ(services.crashes->keys.at("world"), "two");
}

TEST(BuildInformation, EachWorldHasADomain) {
  const auto& worlds = BuildInformation::Instance().worlds;
  ASSERT_FALSE(worlds.empty());
  std::set<std::string> names;
  for (const auto& world : worlds) {
    EXPECT_FALSE(world.apiDomains.empty()) << world.name;
    EXPECT_TRUE(names.insert(world.name).second) << world.name << " is there twice";
  }
}

}  // namespace
}  // namespace app
