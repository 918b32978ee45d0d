// Sends random forms to all paths of the local world's API, as the sample player.

#include <regex>
#include <set>
#include <sstream>

#include "engine/io/files.h"
#include "engine/text/format.h"
#include "fuzz/world/check_save.h"
#include "fuzz/world/choice.h"
#include "master/master_repository.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "world/database.h"
#include "world/people.h"
#include "world/server/api.h"

namespace {

using fuzz::Choice;
using fuzz::Tables;

// A fixed time, so that an input doesn't depend on when it is run.
constexpr int64_t kNow = 1'800'000'000;

// Returns the numbers in a text. In that of the player's data these are the ids of what they own.
std::set<std::string> NumbersIn(const std::string& text) {
  // An underscore counts as part of a word, so "world_1" yields nothing, while "id: 71" yields 71.
  static const std::regex number(R"(\b[0-9]+\b)");
  const std::sregex_iterator first(text.begin(), text.end(), number);
  std::set<std::string> all;
  for (auto match = first; match != std::sregex_iterator(); ++match) all.insert(match->str());
  return all;
}

// Optional and repeated fields, which no refusal names as missing.
std::vector<std::string> ListFields() {
  // Matches calls such as Ids("names") in the handlers' source and captures the field's name. The
  // delimiter `re` is needed because the pattern itself contains a parenthesis followed by a
  // quote.
  static const std::regex reading(R"re(\b(?:Numbers|Ids|Texts|Has)\("(\w+)"\))re");
  std::set<std::string> names;
  // The path is relative, as are those of the data, so the fuzzer must be started in the folder
  // that holds both.
  for (const auto& file : std::filesystem::recursive_directory_iterator("src/world/handlers")) {
    const std::string source = file.is_regular_file() ? engine::ReadFile(file).value() : "";
    for (std::sregex_iterator match(source.begin(), source.end(), reading); match != std::sregex_iterator(); ++match)
      names.insert(match->str(1));
  }
  return {names.begin(), names.end()};
}

struct Server {
  Server() {
    const master::MasterRepository::Override worldsOwn(*Tables());
    world::AddBots(database, "data/world/people", kNow);
    proto::AccountAuthorize login;
    login.ParseFromString(Send("/account/authorize", "uuid=a").body);
    // Later requests carry this token and so act as the account that has just logged in.
    headers["X-Kelpa-App-Session"] = login.token();
    // These copies must be taken after the login, as Restore goes back to them and expects its
    // session to exist.
    player = *database.FindPlayer(world::Database::kFirstAccount);
    shared = database.Shared();
  }

  loopback::HttpAnswer Send(const std::string& path, const std::string& body) {
    return api.Answer({.method = "POST", .path = path, .headers = headers, .body = body}, kNow);
  }

  // Restores the player and the shared records. Changes of the bots stay.
  bool Restore() {
    // A request may have ended the session or removed the account. Copying records back can't undo
    // that, so Feed then builds a new server.
    const uint64_t id = database.AccountOfSession(headers["X-Kelpa-App-Session"], kNow);
    if (id != world::Database::kFirstAccount || !database.FindPlayer(id)) return false;
    *database.FindPlayer(id) = player;
    database.Shared() = shared;
    return true;
  }

  // The database has to be declared before the API, whose initializer uses it.
  world::Database database{"data/world", {}, kNow};
  world::Api api{{database, Tables(), {}, "data/world/answers", 1}};
  engine::HttpHeaders headers;
  world::Records player, shared;
};

std::string Value(Choice& choice, const world::Records& player) {
  // The large numbers lie at the ends of integer types: 2147483648 is one more than an int32
  // holds, 18446744073709551615 the most that a uint64 does.
  static std::istringstream words(
      "0 1 2 3 7 100 2147483647 2147483648 4294967295 9223372036854775808 18446744073709551615 59001 world_1 grp_1");
  static const std::vector<std::string> edges(std::istream_iterator<std::string>(words), {});
  // Gathered once, from the saved copy of the player, so ids that requests create later aren't
  // among them.
  static const auto known = NumbersIn(player.ToText());
  static const std::vector<std::string> ids(known.begin(), known.end());
  return choice.Of(choice.Below(2) == 0 ? edges : ids);
}

// Finds out a path's fields from its refusals, which name the missing ones.
std::string MissingField(const loopback::HttpAnswer& answer) {
  static const std::regex missing("'(\\w+)' is missing");
  pcommon::Error error;
  std::smatch match;
  // An answer that names no missing field gives an empty text, which ends the loop in Feed.
  if (answer.status != 400 || !error.ParseFromString(answer.body)) return {};
  const std::string why = error.detail();
  return std::regex_search(why, match, missing) ? match.str(1) : "";
}

}  // namespace

std::vector<std::string> fuzz::Seeds() { return {"1"}; }

void fuzz::Feed(std::string_view input) {
  static const std::vector<std::string> paths = world::Routes::Paths(), listFields = ListFields();
  static auto server = std::make_unique<Server>();
  if (!server->Restore()) server = std::make_unique<Server>();

  constexpr int kRequests = 30;
  Choice choice(input);
  for (int i = 0; i < kRequests; ++i) {
    const std::string& path = choice.Of(paths);
    std::string form;
    // Adds none to three of the fields that a refusal would never ask for.
    for (size_t lists = choice.Below(4); lists > 0; --lists)
      form += choice.Of(listFields) + "=" + Value(choice, server->player) + "&";
    // Each refusal adds one field and the form is sent again. A path that needs two fields is thus
    // sent three times: without them, with the first, and with both.
    for (std::string field; !(field = MissingField(server->Send(path, form))).empty();)
      form += field + "=" + Value(choice, server->player) + "&";
  }
  // The requests may have removed the player, and then only the shared records are left to check.
  if (auto* const player = server->database.FindPlayer(world::Database::kFirstAccount)) fuzz::CheckSave(*player);
  fuzz::CheckSave(server->database.Shared());
}
