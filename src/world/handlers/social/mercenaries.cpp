// The market for mercenaries. It offers the decks of registered players, and of bots below a certain level.

#include "world/handlers/social/mercenaries.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "features/character/stats/rules/deck_calculator.h"
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "net/api/lobby_api.h"
#include "pmaster/npc.pb.h"
#include "proto/lobby.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/player_summaries.h"
#include "world/mission_checks.h"
#include "world/people.h"
#include "world/referee/roster.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;

// The bound is inclusive, and IsForHire compares it with the bot's highest job level rather than
// that of the current job: a bot at 50 is offered, one at 51 isn't.
constexpr uint32_t kHighestLevel = 50;  // of bots for hire

using SkillCounts = google::protobuf::Map<uint32_t, uint32_t>;

// Adds to the counts that are already there instead of replacing them, so several tables can be
// summed into one map. An id that isn't in the map yet starts at 0, because operator[] inserts a
// default value.
void CountSkills(const character::PassiveSkillTable& table, SkillCounts& counts) {
  for (const auto& [id, count] : table) counts[id] += count;
}

// Lists the passive skills from which the client calculates the power of another player.
void ListPassiveSkills(Request& request, uint64_t playerId, proto::BattlePlayer& player) {
  const auto& data = request.DataOf(playerId);
  const app::StoredContext stored = ToStoredContext(data);
  // The same castle as in PowerOf.
  const auto castle = IsBot(request, playerId) ? proto::GuildFacilityList() : CastleOf(request, data);
  auto& ofDeck = *player.mutable_deck_passive_skills();
  CountSkills(character::CreateAccountPassiveSkillTable(stored, &castle), ofDeck);

  const auto& summary = player.player_summary();
  const auto& runes = stored.Get<proto::StoredRune>();
  // The lookup reads the pieces copied into the message, not everything the player owns. The
  // pointers lead into the message's own equipment map, so its entries must stay in place while
  // the lines are in use. Null stands for a slot whose piece isn't found.
  const auto lines = character::ResolveDeckLines(player.job_deck(), [&player](uint64_t id) {
    const auto piece = player.equipment().find(id);
    return piece == player.equipment().end() ? nullptr : &piece->second;
  });
  const character::DeckCalculator deck(stored, summary.job_id(), summary.job_level(), lines, /*isIncludeAll=*/false);
  // The race bonus results from the calculation over all lines, so it is counted with the deck's
  // skills and not under a single line.
  CountSkills(character::CountPassiveSkills({deck.Bonus().specialEffectRaceBonusPassiveSkillId}), ofDeck);
  for (uint32_t i = 0; i < lines.size(); ++i) {
    // Keys start at 1: lines[0] is stored under 1, lines[1] under 2.
    auto& skills = (*player.mutable_line_passive_skills())[i + 1];
    const auto count = [&runes](character::EquipmentSpan pieces, SkillCounts& counts) {
      CountSkills(character::EquipmentPassiveSkill::CreateTable(pieces), counts);
      CountSkills(character::RunePassiveSkill::CreateTable(pieces, runes), counts);
    };
    count(lines[i].main, *skills.mutable_main());
    count(lines[i].sub, *skills.mutable_sub());
    CountSkills(character::StylishPassiveSkill::CreateTable(lines[i].stylish, summary.job_level()),
                *skills.mutable_stylish());
  }
}

// Builds a self-contained copy of the current deck: summary, slots, the pieces in them and the
// passive skills that follow from these. Hire stores such a copy, so a mercenary stays as hired
// even if the owner changes equipment later.
proto::BattlePlayer DeckOf(Request& request, uint64_t playerId) {
  const auto& data = request.DataOf(playerId);
  const auto& deck = CurrentDeck(data);
  proto::BattlePlayer player;
  *player.mutable_player_summary() = SummaryOf(request, playerId);
  *player.mutable_job_deck() = deck;
  // Reflection goes through the fields of the deck, so no slot has to be named here. Each uint64
  // field is tried as an equipment id, and a value that isn't a key of the player's equipment adds
  // nothing.
  for (int i = 0; i < deck.descriptor()->field_count(); ++i) {
    const auto* const slot = deck.descriptor()->field(i);
    // Has to come before the lookup, because GetUInt64 aborts on a field of another type.
    if (slot->cpp_type() != slot->CPPTYPE_UINT64) continue;
    const auto piece = data.equipment().list().find(deck.GetReflection()->GetUInt64(deck, slot));
    if (piece != data.equipment().list().end()) (*player.mutable_equipment())[piece->first] = piece->second;
  }
  // Has to come last, because it reads the summary, the deck and the equipment set above.
  ListPassiveSkills(request, playerId, player);
  return player;
}

bool IsForHire(Request& request, uint64_t playerId) {
  const auto& data = request.DataOf(playerId);
  if (playerId == request.PlayerId()) return false;
  if (IsBot(request, playerId)) return HighestJobLevel(data) <= kHighestLevel;
  if (data.mercenary().removed()) return false;
  using Limit = net::MercenaryLimit;
  const auto limit = static_cast<Limit>(data.mercenary().limit());
  const uint64_t guildId = data.guild_info().guild_id();
  // Guild id 0 means no guild. Without the first check, two players without a guild would count as
  // members of the same one.
  const bool isInGuild = guildId != 0 && guildId == request.Data().guild_info().guild_id();
  const bool isFriend = RelationTo(request, playerId).is_friend() != 0;
  // Someone admits everybody, FriendOnly only friends, GuildMemberOnly only members of the same
  // guild, and another value admits both groups. For example, a friend from another guild can hire
  // under FriendOnly, but not under GuildMemberOnly, where both brackets are false.
  return limit == Limit::Someone || (limit != Limit::GuildMemberOnly && isFriend) ||
         (limit != Limit::FriendOnly && isInGuild);
}

// Expired hires are deleted whenever the list is asked for, so callers only see running ones. The
// reference leads to the stored list, and changes through it are changes to the player's data.
auto& RunningHires(Request& request) {
  auto& hires = *request.Data().mutable_mercenary_hire()->mutable_list();
  // The ids are collected first, since erasing an entry inside the loop over the map would
  // invalidate its iterator.
  std::vector<uint64_t> over;
  for (const auto& [id, hire] : hires)
    if (AppDateTime::ParseDateTime(hire.expired_at()) <= request.Now()) over.push_back(id);
  for (const uint64_t id : over) hires.erase(id);
  return hires;
}

// Receipts are numbered, and the last one is never deleted.
uint32_t TimesHired(Request& request, uint64_t owner) {
  const auto& receipts = request.RecordsOf(owner).Read<puser::MercenaryHistoryList>().list();
  // The last number is the count of hires even after old receipts were cut: with receipts 31 to 80
  // left, the player was hired 80 times.
  return receipts.empty() ? 0 : static_cast<uint32_t>(receipts.rbegin()->id());
}

// Sorted by level, the highest first. A mercenary's id is the player's id.
proto::MercenaryList ListMercenaries(Request& request) {
  const auto& hires = RunningHires(request);
  proto::MercenaryList reply;
  for (const uint64_t id : People(request)) {
    if (hires.contains(id) || !IsForHire(request, id)) continue;
    const auto& data = request.DataOf(id);
    auto& mercenary = *reply.add_list();
    *mercenary.mutable_battle_player() = DeckOf(request, id);
    *mercenary.mutable_other_player() = RelationTo(request, id);
    const auto& summary = mercenary.battle_player().player_summary();
    mercenary.set_id(id);
    mercenary.set_player_id(id);
    mercenary.set_job_id(summary.job_id());
    mercenary.set_level(summary.job_level());
    for (const auto& [jobId, job] : data.job().list())
      mercenary.set_total_job_level(mercenary.total_job_level() + job.level());
    // Hire writes no receipts for bots, so their count is made up from the job level: level 50
    // shows 12 hires.
    mercenary.set_hired(IsBot(request, id) ? summary.job_level() / 4 : TimesHired(request, id));
  }
  // Being stable, the sort keeps mercenaries of the same level in the order of People.
  std::ranges::stable_sort(*reply.mutable_list(), std::ranges::greater(), &proto::MercenaryDetail::level);
  return reply;
}

// Adds to the owner's earnings until they are received. The history only has the latest hires; the earnings are the sum
// of all.
void PayOwner(Request& request, uint64_t owner, uint64_t hirer, uint32_t dodo) {
  Records& records = request.RecordsOf(owner);
  auto& reward = *records.Get<proto::StoredData>().mutable_mercenary_reward();
  // Must be read before the history is cleared below. Otherwise the numbers would start at 1
  // again, and TimesHired would fall back with them.
  const uint32_t number = TimesHired(request, owner) + 1;
  auto& history = *records.Get<puser::MercenaryHistoryList>().mutable_list();
  // The first hire after the earnings were received starts a new sum and a new history. Clearing
  // the reward also resets its received flag.
  if (reward.received()) {
    reward.Clear();
    history.Clear();
  }
  reward.set_reward(reward.reward() + dodo);
  reward.set_day(Today(request));
  auto& entry = *history.Add();
  entry.set_id(number);
  entry.set_mercenary_player_id(hirer);
  entry.set_dodo(dodo);
  constexpr int kKept = 50;
  // New receipts are added at the end, so the oldest are at the front: with 51 entries, the first
  // one goes. Their dodo remain in the sum.
  if (history.size() > kKept) history.DeleteSubrange(0, history.size() - kKept);
}

void Hire(Request& request) {
  const uint64_t id = request.Id("mercenary_id");
  const uint32_t hours = request.Number("time");
  const auto rows = master::MercenaryMaster::FindAll();
  // The request gives hours, while the table has minutes: an offer of 480 is found by asking for
  // 8.
  const auto offer = std::ranges::find_if(rows, [=](const auto* row) { return row->hire_duration() / 60 == hours; });
  Require(offer != rows.end(), "nobody is for hire for so long");
  auto& hires = RunningHires(request);
  Require(hires.size() < master::MasterUtil::GetConstantValue<uint32_t>("mercenary_max_employ_count"),
          "the player can't hire more");
  // FindPlayer comes first, so that an unknown id gets this error code before IsForHire asks for
  // the data of a player who doesn't exist.
  if (!request.World().database.FindPlayer(id) || hires.contains(id) || !IsForHire(request, id))
    Refuse(net::ApiErrorCode::MercenaryNotFoundError);
  // Comes after all the checks, so a refused hire costs nothing.
  Pay(request, app::Currency::Dodo, (*offer)->hire_cost());
  auto& hire = hires[id];
  hire.set_mercenary_id(id);
  // Date takes seconds from now: 480 minutes become 28800. The cast makes the multiplication 64
  // bits wide.
  hire.set_expired_at(request.Date(int64_t{(*offer)->hire_duration()} * 60));
  *hire.mutable_battle_player() = DeckOf(request, id);
  // The owner earns the full price that the hirer paid.
  if (!IsBot(request, id)) PayOwner(request, id, request.PlayerId(), (*offer)->hire_cost());
}

// The number of erased entries tells whether there was such a hire. One that has just expired is
// already gone by then and is refused, too. Nothing is paid back.
void Fire(Request& request) {
  Require(RunningHires(request).erase(request.Id("mercenary_id")) > 0, "the player hasn't hired this mercenary");
}

// Notes the current job and level, but the market doesn't read them: DeckOf takes the deck that
// the player has when the list is made. The current job must be in the job list for at().
void Register(Request& request) {
  auto& own = *request.Data().mutable_mercenary();
  own.set_job_id(request.Player().job_id());
  own.set_level(request.Data().job().list().at(request.Player().job_id()).level());
  own.set_limit(request.Number("limit"));
  own.set_removed(0);
}

// Only ends the offer. Running hires keep their copy of the deck, and earnings can still be
// received.
void Cancel(Request& request) { request.Data().mutable_mercenary()->set_removed(1); }

// A player who hired twice is listed twice, once for each receipt. The sum remains visible after
// it was received, until the next hire clears it.
proto::MercenaryHistory ListHistory(Request& request) {
  proto::MercenaryHistory reply;
  reply.set_reward_dodo(request.Data().mercenary_reward().reward());
  for (const auto& entry : request.Private<puser::MercenaryHistoryList>().list())
    *reply.add_players() = RelationTo(request, entry.mercenary_player_id());
  return reply;
}

void ReceiveReward(Request& request) {
  auto& reward = *request.Data().mutable_mercenary_reward();
  // PayOwner sets the day at each hire, and HireWhileAway moves it at a login, so unreceived
  // earnings of earlier days pass this check after the next login.
  Require(reward.reward() != 0 && reward.received() == 0 && app::IsSameAppday(reward.day(), request.Now()),
          "nothing was earned today");
  reward.set_received(1);
  Grant(request, proto::RewardItemCategory::Dodo, reward.reward());
}

const Routes mercenaryRoutes = {
    {"/mercenary/list", ListMercenaries}, {"/mercenary/hire", Hire},     {"/mercenary/fire", Fire},
    {"/mercenary/register", Register},    {"/mercenary/cancel", Cancel}, {"/mercenary/history", ListHistory},
    {"/mercenary/reward", ReceiveReward}};

}  // namespace

void HireWhileAway(Request& request, engine::DateTime lastLogin) {
  // The client only offers earnings of today, so change the date of older ones.
  if (auto& reward = *request.Data().mutable_mercenary_reward(); !reward.received()) reward.set_day(Today(request));

  constexpr int kHoursPerHire = 8, kMostHires = 3;
  const auto& own = request.Data().mercenary();
  // Only full spans of eight hours count, and at most three: 20 hours away give 2 hires, 30 hours
  // give 3, and a week still gives 3.
  const int hires = std::min(static_cast<int>((request.Now() - lastLogin).TotalHours()) / kHoursPerHire, kMostHires);
  auto bots = People(request);
  std::erase_if(bots, [&](uint64_t id) { return !IsBot(request, id); });
  // Somebody who withdrew their deck isn't hired. There must also be at least one bot, as one is
  // drawn from the list below.
  if (own.removed() || bots.empty()) return;
  const auto offers = master::MercenaryMaster::FindAll();
  const auto* const cheapest = *std::ranges::min_element(offers, {}, &pmaster::Mercenary::hire_cost);
  for (int i = 0; i < hires; ++i) {
    // Each hire is drawn separately, so the same bot can come up more than once and then has
    // several receipts.
    const auto chosen = static_cast<size_t>(request.Random().Next(static_cast<int>(bots.size())));
    PayOwner(request, request.PlayerId(), bots[chosen], cheapest->hire_cost());
  }
}

}  // namespace world
