// Accounts and sessions, and the registration and login of their player.

#include <set>

#include "app/clock/app_date_time.h"
#include "app/text/alike_names.h"
#include "app/text/text_verifier.h"
#include "features/character/growth/rules/nickname.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/job.pb.h"
#include "proto/account.pb.h"
#include "proto/common.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/player.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/dungeons/missed_rewards.h"
#include "world/handlers/goals/achievements.h"
#include "world/handlers/goals/missions.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/chat_groups.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/mercenaries.h"
#include "world/handlers/social/player_summaries.h"
#include "world/handlers/social/rankings.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/referee/background_runs.h"
#include "world/routes.h"

namespace world {

namespace {

uint64_t FindAccount(Request& request) { return request.World().database.FindAccount(request.Text("uuid")); }

// Deletes a player, without whom their guild and friends go on.
void DeleteWithRelations(Request& request, uint64_t playerId, const std::string& heir = "") {
  if (!request.World().database.FindPlayer(playerId)) return;
  EndRelations(request, playerId);
  LeaveChats(request, playerId);
  ForgetRequestsOf(request, playerId);
  if (request.DataOf(playerId).guild_info().guild_id() != 0) LeaveGuild(request, playerId);
  request.DeletePlayer(playerId, heir);
}

// The only way to open an account.
proto::AccountAuthorize OpenAccount(Request& request) {
  auto& database = request.World().database;
  const auto installation = request.Text("uuid");
  Require(!installation.empty(), "'uuid' is empty");
  const uint64_t account = database.OpenAccount(installation);
  if (database.FindAccount(installation) != account) DeleteWithRelations(request, account, installation);
  proto::AccountAuthorize reply;
  reply.set_token(database.OpenSession(account, request.World().unixNow));
  return reply;
}

// A device whose account was moved to another one is told so at its title, before it begins a new game. Requests with
// other reasons may come from the background, where nobody would see the message.
proto::AccountAuthorize Authorize(Request& request) {
  const bool isAtTitle = request.Has("reason") && request.Text("reason") == "initial";
  if (isAtTitle && request.World().database.TakeTransferNotice(request.Text("uuid")))
    throw Refusal("the account was moved to another device", Refusal::kMovedAway);
  return OpenAccount(request);
}

proto::AccountAuthorize ResetAccount(Request& request) {
  request.World().database.TakeTransferNotice(request.Text("uuid"));  // the player begins anew on purpose
  DeleteWithRelations(request, FindAccount(request));
  return OpenAccount(request);
}

proto::AuthorizeInheritPassword OfferTransfer(Request& request) {
  auto& database = request.World().database;
  const uint64_t account = FindAccount(request);
  if (!database.FindPlayer(account)) Refuse(net::ApiErrorCode::AccountNotFound);
  proto::AuthorizeInheritPassword reply;
  reply.set_code(database.OfferTransfer(account, request.Text("password")));
  return reply;
}

proto::AccountAuthorize TakeOverAccount(Request& request) {
  const auto installation = request.Text("uuid");
  Require(!installation.empty(), "'uuid' is empty");
  if (request.World().database.TakeOver(request.Text("code"), request.Text("password"), installation) == 0)
    Refuse(net::ApiErrorCode::AccountNotFound);
  return OpenAccount(request);
}

proto::AccountCertificate Certify(Request& request) {
  const auto& world = request.World();
  if (world.database.AccountOfSession(request.Text("session"), world.unixNow) == 0)
    throw Refusal("the session is unknown or has expired", 401, Refusal::Level::Unauthorized);
  proto::AccountCertificate reply;
  *reply.mutable_version() = world.version;
  return reply;
}

proto::PlayerExist DescribeAccount(Request& request) {
  const uint64_t account = FindAccount(request);
  if (!request.World().database.FindPlayer(account)) RefuseInReply(net::ApiErrorCode::AccountNotFound);
  proto::PlayerExist reply;
  reply.set_worlddescription("The world on this machine.");
  *reply.mutable_player() = SummaryOf(request, account);
  return reply;
}

proto::PlayerSummaryList ListPlayerSummaries(Request& request) {
  proto::PlayerSummaryList reply;
  const auto ids = request.Ids("player_id");
  for (const uint64_t id : std::set(ids.begin(), ids.end()))
    if (request.World().database.FindPlayer(id)) *reply.add_players() = SummaryOf(request, id);
  return reply;
}

proto::PlayerList ListPlayers(Request& request) {
  proto::PlayerList reply;
  if (!request.World().database.FindPlayer(request.PlayerId())) return reply;
  *reply.mutable_background_status() = StatusOfBackgroundRun(request);
  *reply.add_players() = request.Player();
  reply.set_highest_job_lv(HighestJobLevel(request.Data()));
  return reply;
}

proto::PlayerCreate RegisterProvisionally(Request& request) {
  auto& database = request.World().database;
  if (database.FindPlayer(request.PlayerId())) Refuse(net::ApiErrorCode::PlayerLimitError);
  database.CreateNewPlayer(request.PlayerId());
  proto::PlayerCreate reply;
  reply.set_player_id(request.PlayerId());
  *reply.add_players() = request.Player();
  request.SendEverything();
  return reply;
}

void SetNickname(Request& request) {
  const auto nickname = request.Text("nickname");
  Require(character::HasNicknameLength(nickname) && app::TextVerifierWithCanNotUse::IsValidName(nickname),
          "'nickname' can't be a name");
  if (app::SoundsOfficial(nickname)) Refuse(net::ApiErrorCode::PlayerNickNameDupe);
  for (auto& [id, other] : request.World().database.Players()) {
    if (id != request.PlayerId() && app::AreAlike(other.Read<proto::StoredData>().player().nickname(), nickname))
      Refuse(net::ApiErrorCode::PlayerNickNameDupe);
  }
  request.Player().set_nickname(nickname);
}

// Somebody of that job takes the place of the provisional player's companion, looks and skills included.
void SetFirstCompanion(Request& request, uint32_t jobId) {
  using pmaster::Equipment;
  const auto& companion = Existing(master::FirstWith<&Equipment::job_id, &Equipment::release_flag>(jobId, 1));
  const uint64_t id = request.Player().favorite_equipment_id_1();
  Owned(*request.Data().mutable_equipment(), id).set_equipment_id(companion.id());
}

// The chosen job takes the place of the provisional player's, with its deck.
void SetFirstJob(Request& request, uint32_t jobId) {
  Require(Existing(master::Find<pmaster::Job>(jobId)).unlock_job_id_1() == 0, "a beginner can't have that job");
  auto& jobs = *request.Data().mutable_job()->mutable_list();
  puser::Job first = Owned(*request.Data().mutable_job(), request.Player().job_id());
  first.set_job_id(jobId);
  jobs.clear();
  jobs[jobId] = first;
  for (auto& [id, deck] : *request.Data().mutable_job_deck()->mutable_list()) deck.set_job_id(jobId);
  request.Player().set_job_id(jobId);
}

void RegisterDefinitively(Request& request) {
  Require(request.Player().tutorial_step() == proto::Tutorial::Init, "the player is registered already");
  SetNickname(request);
  SetFirstJob(request, request.Number("job_id"));
  SetFirstCompanion(request, request.Player().job_id());
  request.Player().set_tutorial_step(proto::Tutorial::PlayerCreate);
}

void ChangeNickname(Request& request) {
  constexpr uint32_t kRenameTicket = 29001;
  SetNickname(request);
  TakeItem(request, kRenameTicket, 1);
  request.Player().set_name_changed_at(request.Date());
}

void ChangeComment(Request& request) { request.Player().set_comment(request.Text("comment", 20)); }

proto::PlayerList DeletePlayer(Request& request) {
  Require(request.Id("player_id") == request.PlayerId(), "the player belongs to another account");
  DeleteWithRelations(request, request.PlayerId());
  return {};
}

// Players who were away for long get a dungeon, a shop and a greeting of their own for a while.
void WelcomeBack(Request& request, engine::DateTime lastLogin) {
  constexpr int64_t kWelcomeSeconds = 14 * 24 * 60 * 60;
  auto& end = *request.Player().mutable_come_back_expired_at();
  if ((request.Now() - lastLogin).TotalDays() >
      master::MasterUtil::GetConstantValue<int>(master::KeyLoginBonusComebackDay))
    end = request.Date(kWelcomeSeconds);
  LimitDate(request, end, kWelcomeSeconds);
}

void LoadPlayer(Request& request) {
  const auto lastLogin = app::AppDateTime::TryParseDateTime(request.Player().last_login_at()).value_or(request.Now());
  BeginNextImportantMissions(request);
  UpdateAchievementRank(request);
  UpdateVipRank(request);
  UpdateJobExp(request);
  WelcomeBack(request, lastLogin);
  SendMissedRewards(request);
  RaiseUnderratedPrizes(request);
  HireWhileAway(request, lastLogin);
  request.Player().set_last_login_at(request.Date());
  LimitDate(request, *request.Player().mutable_name_changed_at());  // the next change has to wait
  NotePlaces(request);
  request.SendEverything();
}

const Routes accountRoutes = {
    {"/account/authorize", Authorize, Needs::Nothing},
    {"/account/certificate", Certify, Needs::Nothing},
    {"/account/exist", DescribeAccount, Needs::Nothing},
    {"/account/inherit", TakeOverAccount, Needs::Nothing},
    {"/account/inherit/password", OfferTransfer, Needs::Nothing},
    {"/account/reset", ResetAccount, Needs::Nothing},
    {"/player/list", ListPlayers, Needs::Session},
    {"/player/provisional/registration", RegisterProvisionally, Needs::Session},
    {"/player/definitive/registration", RegisterDefinitively},
    {"/player/change/comment", ChangeComment},
    {"/player/change/nickname", ChangeNickname},
    {"/player/delete", DeletePlayer},
    {"/player/load", LoadPlayer},
    {"/player/summary/list", ListPlayerSummaries},
    {"/player/sync", Accept},
};

}  // namespace
}  // namespace world
