// Random forms to all paths of the local world's API, one after another, as the sample player.

#include <regex>
#include <set>

#include "engine/io/files.h"
#include "engine/text/format.h"
#include "master/master_data.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "support/fuzzer.h"
#include "world/api.h"
#include "world/database.h"
#include "world/people.h"

namespace {

constexpr int64_t kNow = 1'800'000'000;

// The numbers that stand in a text: the ids of what the player has.
std::set<std::string> NumbersIn(const std::string& text) {
  static const std::regex number(R"(\b[0-9]+\b)");
  const std::sregex_iterator first(text.begin(), text.end(), number);
  std::set<std::string> all;
  for (auto match = first; match != std::sregex_iterator(); ++match) all.insert(match->str());
  return all;
}

// Fields that a request may have several times, or not at all: no refusal says that they are missing.
std::vector<std::string> ListFields() {
  static const std::regex reading(R"re(\b(?:Numbers|Ids|Texts|Has)\("(\w+)"\))re");
  std::set<std::string> names;
  for (const auto& file : std::filesystem::recursive_directory_iterator("src/world/handlers")) {
    const std::string source = file.is_regular_file() ? engine::ReadFile(file).value() : "";
    for (std::sregex_iterator match(source.begin(), source.end(), reading); match != std::sregex_iterator(); ++match)
      names.insert(match->str(1));
  }
  return {names.begin(), names.end()};
}

std::shared_ptr<const master::MasterData> Tables() {
  static const auto tables = std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
  return tables;
}

struct Server {
  Server() {
    const master::MasterRepository::Override worldsOwn(*Tables());
    world::AddBots(database, "data/world/people", kNow);
    proto::AccountAuthorize login;
    login.ParseFromString(Send("/account/authorize", "uuid=a").body);
    headers["X-Kelpa-App-Session"] = login.token();
    player = *database.FindPlayer(world::Database::kFirstAccount);
    shared = database.Shared();
  }

  loopback::HttpAnswer Send(const std::string& path, const std::string& body) {
    return api.Answer({.method = "POST", .path = path, .headers = headers, .body = body}, kNow);
  }

  // The player and what all share as at the beginning. What became of the bots stays.
  bool Restore() {
    const uint64_t id = database.AccountOfSession(headers["X-Kelpa-App-Session"], kNow);
    if (id != world::Database::kFirstAccount || !database.FindPlayer(id)) return false;
    *database.FindPlayer(id) = player;
    database.Shared() = shared;
    return true;
  }

  // Whatever was accepted can be saved and read again.
  void CheckSave(world::Records& records) const {
    world::Records again;
    again.Merge(records.ToText());
    fuzz::Require(again == records, "What was saved isn't what is read.");
  }

  world::Database database{"data/world", {}, kNow};
  world::Api api{{database, Tables(), {}, "data/world/answers", 1}};
  engine::HttpHeaders headers;
  world::Records player, shared;
};

// Turns the fuzzer's bytes into requests.
class Source {
 public:
  explicit Source(std::string_view bytes) : bytes(bytes) {}

  bool IsOver() const { return bytes.empty(); }
  size_t Next(size_t count) {
    size_t number = 0;
    for (size_t range = 1; range < count && !bytes.empty(); range *= 256) {
      number = number * 256 + static_cast<uint8_t>(bytes.front());
      bytes.remove_prefix(1);
    }
    return number % count;
  }
  const std::string& Pick(const std::vector<std::string>& choices) { return choices[Next(choices.size())]; }

 private:
  std::string_view bytes;
};

const std::vector<std::string>& Paths() {
  static const std::vector<std::string> paths = world::Routes::Paths();
  return paths;
}

std::string Value(Source& source, const world::Records& player) {
  static const std::vector<std::string> kEdges = {"0",
                                                  "1",
                                                  "2",
                                                  "3",
                                                  "7",
                                                  "100",
                                                  "2147483647",
                                                  "2147483648",
                                                  "4294967295",
                                                  "9223372036854775808",
                                                  "18446744073709551615",
                                                  "59001",
                                                  "world_1",
                                                  "dm_7_59001",
                                                  "grp_1",
                                                  ""};
  static const auto known = NumbersIn(player.ToText());
  static const std::vector<std::string> ids(known.begin(), known.end());
  return source.Next(2) == 0 ? source.Pick(kEdges) : source.Pick(ids);
}

// The refusals tell which fields the path wants.
std::string MissingField(const loopback::HttpAnswer& answer) {
  static const std::regex missing("'(\\w+)' is missing");
  pcommon::Error error;
  std::smatch match;
  if (answer.status != 400 || !error.ParseFromString(answer.body)) return {};
  const std::string why = error.detail();
  return std::regex_search(why, match, missing) ? match.str(1) : "";
}

}  // namespace

// Restoring the world takes longer than a request, so each has a few.
std::vector<std::string> fuzz::Seeds() {
  constexpr size_t kRequests = 8;
  std::vector<std::string> seeds;
  for (size_t path = 0; path < Paths().size(); ++path) {
    if (path % kRequests == 0) seeds.emplace_back();
    seeds.back() += {static_cast<char>(path / 256), static_cast<char>(path % 256), 0, 0, 1, 0, 1, 0, 1};
  }
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  static const std::vector<std::string> listFields = ListFields();
  static auto server = std::make_unique<Server>();
  if (!server->Restore()) server = std::make_unique<Server>();

  for (Source source(input); !source.IsOver();) {
    const std::string& path = source.Pick(Paths());
    std::string form;
    for (size_t lists = source.Next(4); lists > 0; --lists)
      form += source.Pick(listFields) + "=" + Value(source, server->player) + "&";
    for (std::string field; !(field = MissingField(server->Send(path, form))).empty();)
      form += field + "=" + Value(source, server->player) + "&";
  }
  if (auto* const player = server->database.FindPlayer(world::Database::kFirstAccount)) server->CheckSave(*player);
  server->CheckSave(server->database.Shared());
}
