#include "world/referee/referee.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/gvg/field/rules/battle_entry.h"
#include "features/social/party/rules/party_name.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pcommon/common.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/service/properties.h"
#include "world/arena/arena_battle.h"
#include "world/arena/arena_settlement.h"
#include "world/database.h"
#include "world/referee/battles.h"
#include "world/referee/event_monsters.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/player_orders.h"
#include "world/referee/raid_battle.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"
#include "world/referee/tutorial_battle.h"
#include "world/stage_tries.h"
#include "world/war/war_battle.h"
#include "world/war/war_fight.h"

namespace world {
namespace {

using realtime::EvCode;

constexpr float kWaveEndDelay = 1;    // while clients show the last enemy's fall
constexpr float kDefeatDelay = 3;     // while clients show the last ally's fall
constexpr uint8_t kHighestSpeed = 2;  // other clients can't show a higher one
constexpr float kLongestStep = 0.25f;
constexpr float kLongestDelay = 3;  // of a busy world, for which the fight makes up, as clients' clocks go on
// The first wave waits longer, for clients that load the battle. Not in a war, where opponents could hold up each
// other.
constexpr float kSlowestStart = 120, kSlowestFollower = 15;

std::vector<uint8_t> BytesOf(const google::protobuf::Message& record) {
  const auto text = record.SerializeAsString();
  return {text.begin(), text.end()};
}

std::unique_ptr<BattleKind> KindOf(Battle& battle, const realtime::Table& entry) {
  const auto& stage = battle.fight->stage;
  if (RaidBattle::HasBoss(*battle.fight)) return std::make_unique<RaidBattle>(battle);
  if (master::GetContentType(stage) == proto::ContentsType::Arena)
    return std::make_unique<ArenaBattle>(battle, static_cast<uint64_t>(EntryValue<int64_t>(entry, "opponent_id")));
  if (TutorialBattle::IsTaughtOn(stage)) return std::make_unique<TutorialBattle>(battle);
  return std::make_unique<BattleKind>(battle);
}

// What a client is told of an exception. Most refusals are for changed clients.
messages::MultiplayErrorCode CodeOf(const std::exception& problem) {
  constexpr auto kRaidClosed = messages::MultiplayErrorCode::RaidClosed;
  const auto* const refusal = dynamic_cast<const Refusal*>(&problem);
  const bool isRaidClosed = refusal && refusal->code == static_cast<int64_t>(kRaidClosed);
  return isRaidClosed ? kRaidClosed : messages::MultiplayErrorCode::System;
}

}  // namespace

void RaiseAppError(realtime::ServerRoom& room, int32_t actorNr, messages::MultiplayErrorCode code) {
  pcommon::Error error;
  error.set_code(static_cast<int64_t>(code));
  error.set_level(static_cast<int64_t>(Refusal::Level::NotifyOnly));
  room.Raise(EvCode::AppError, BytesOf(error), {actorNr});
}

// ---- events

bool Referee::OnEvent(int32_t actorNr, EvCode code, const realtime::Content& content) {
  if (battles.ignoresEvents) return true;
  try {
    return Handle(actorNr, code, content);
  } catch (const std::exception& problem) {
    engine::LogWarning(engine::Format("The referee refuses {0}: {1}", engine::EnumName(code), problem.what()));
    RaiseAppError(room, actorNr, CodeOf(problem));
    return true;
  }
}

// Returns whether the event is consumed. Others are confirmed to their sender, whose client waits for that echo.
bool Referee::Handle(int32_t actorNr, EvCode code, const realtime::Content& content) {
  const auto result = IsOn() ? kind->OnEvent(actorNr, code, content) : EventResult::Unknown;
  if (IsOn() && battle->verdict) End(*battle->verdict);
  if (result != EventResult::Unknown) return result == EventResult::Done;
  auto* const deck = DeckOf(actorNr);
  switch (code) {
    case EvCode::BattleEnter:
      Enter(actorNr, ContentAs<realtime::Table>(content));
      return true;
    case EvCode::GvgEntry:
      EnterWar(actorNr);
      return true;
    case EvCode::Kick: {
      const realtime::protocol::RemovePlayer kick{ContentAs<int32_t>(content)};
      if (room.Allows(actorNr, kick)) room.Remove(kick.actorNr);
      return true;
    }
    case EvCode::RaidStats: {
      const auto raidId = static_cast<uint32_t>(EntryValue<int32_t>(ContentAs<realtime::Table>(content), "raid_id"));
      room.Raise(code, battles.RaidStats(std::stoull(room.State().FindPlayer(actorNr)->userId), raidId), {actorNr});
      return true;
    }
    case EvCode::BattleRetire:
      // In the arena this is a defeat. Otherwise players would give up whenever they are about to lose.
      if (deck && battle->fight->opponentId != 0)
        battles.Settle(deck->playerId, [this](Request& request) { SettleArena(request, *battle->fight, false); });
      Retire(actorNr);
      room.Raise(code, {}, {actorNr}, actorNr);
      return true;
    case EvCode::GvgIntrudeEntry:
      // The player may be in the fight already: it waits for players who load slowly.
      if (battle && !deck) Intrude(actorNr);
      return true;
    case EvCode::IntrudeEntry:
      Intrude(actorNr);
      return true;
    default:
      if (deck) return HandleInput(*deck, code, content);
      // The battle ended while the player's connection was lost. They still see its result.
      if (code == EvCode::ResumeEntry && outcome && battle->fight->FindActor(actorNr))
        battle->Tell(EvCode::BattleExit, *outcome, actorNr);
      else if (code == EvCode::ResumeEntry || code == EvCode::MidwayReady)
        RaiseAppError(room, actorNr, messages::MultiplayErrorCode::BattleAlreadyClosed);
      return true;
  }
}

bool Referee::HandleInput(FightingDeck& deck, EvCode code, const realtime::Content& content) {
  if (code == EvCode::SpeedInput && deck.actorNr != room.State().masterClientId) return true;
  const auto result = FollowOrder(*battle, deck, code, content);
  if (result != EventResult::Unknown) return result == EventResult::Done;
  switch (code) {
    case EvCode::BattleContinue:
      deck.hasOrders = true;
      Continue(deck, ContentAs<bool>(content));
      return true;
    case EvCode::MidwayReady:
      lineup->CatchUp(deck, ContentAs<uint8_t>(content));
      if (deck.actorNr != room.State().masterClientId)  // the master has chosen the speed
        battle->Tell(EvCode::SpeedInput, pace.speedInput, deck.actorNr);
      return true;
    case EvCode::ResumeEntry:
      battle->followers.erase(deck.actorNr);
      lineup->Describe(deck, code);
      return true;
    case EvCode::IntrudeAccept:
      lineup->OnShown(ContentAs<int16_t>(content), deck.actorNr);
      return true;
    case EvCode::SpeedInput:
      pace.speedInput = std::min<uint8_t>(ContentAs<uint8_t>(content), kHighestSpeed);
      room.Raise(code, pace.speedInput);  // also to the master, who may still load the battle after a reconnect
      return true;
    default:
      return code != EvCode::Tutorial;  // some stages have tutorials without a TutorialBattle, which wait for the echo
  }
}

// Remembered, since the players may still be there when the war has ended their battle.
void Referee::OnEntered(int32_t) { isOfWar = isOfWar || battles.findWarFight(room.State().name) != nullptr; }

bool Referee::IsPartyLeader(int32_t actorNr) const {
  const auto party = battles.findParty(room.State().name);
  return party && party->leaderId == std::stoull(room.State().FindPlayer(actorNr)->userId);
}

// The leader of a party may not be its room's master, who was there first. A bot may lead, too.
bool Referee::Leads(int32_t actorNr) const {
  if (isOfWar) return false;
  if (!room.HasClient(actorNr) || IsPartyLeader(actorNr)) return true;
  return actorNr == room.State().masterClientId && !battles.findParty(room.State().name);
}

// The war knows the player's side. Clients begin no duel whose players name the same one.
void Referee::Correct(const std::string& userId, realtime::Table& properties) const {
  const auto* const fight = battles.findWarFight(room.State().name);
  const auto player = fight ? fight->Find(std::stoull(userId)) : nullptr;
  if (player) properties[realtime::PropertyDefinition::KeyTeam] = gvg::TeamNumber(player->team);
}

// ---- entry

void Referee::Enter(int32_t leaderNr, const realtime::Table& entry) {
  Require(Leads(leaderNr), "another player leads here");
  const auto stageId = static_cast<uint32_t>(EntryValue<int32_t>(entry, "stage_id"));
  const auto party = battles.findParty(room.State().name);
  Require(!party || party->stageId == stageId, "the party has chosen another stage");
  const auto& stage = Existing(master::Find<pmaster::Stage>(stageId));
  // A party's members may come along to stages that are new to them.
  if (room.HasClient(leaderNr))
    battles.Edit(std::stoull(room.State().FindPlayer(leaderNr)->userId),
                 [&stage](Request& request) { RequireReached(request, stage); });
  const uint32_t risk = RiskOfBattle(leaderNr, stage);
  auto next = NewBattle(stageId, OtherWaves(stage, risk));
  next->fight->risk = risk;
  next->terms.raidId = static_cast<uint32_t>(EntryValue<int32_t>(entry, "raid_id"));
  next->terms.partyId = EntryValue<std::string>(entry, "party_id");
  next->partyName = EntryValue<std::string>(entry, "party_name");
  Require(next->partyName.empty() || social::party::IsPartyName(next->partyName), "no party has such a name");
  auto kindOfNext = KindOf(*next, entry);
  Start(leaderNr, std::move(next), std::move(kindOfNext));
}

// The terms come from the war, since a changed client could send any. If the war has ended the battle meanwhile, it has
// told the client; it also ends one whose players don't come.
void Referee::EnterWar(int32_t leaderNr) {
  auto* const fight = battles.findWarFight(room.State().name);
  if (!fight || !fight->MayBegin(room.State())) return;
  const auto request = fight->Entry();
  auto next = NewBattle(request.stageId, {WarBattle::WaveOf(request)});
  next->terms.gvgBattleFieldId = request.gvgBattleFieldId;
  next->terms.gvgBuildingCategory = request.gvgBuildingCategory;
  auto kindOfNext = std::make_unique<WarBattle>(*next, *fight, request);
  Start(leaderNr, std::move(next), std::move(kindOfNext));
}

std::unique_ptr<Battle> Referee::NewBattle(uint32_t stageId, const std::vector<uint32_t>& waveIds) const {
  Require(!IsOn(), "the room's battle has begun already");
  // The players who still see its end would be in the next one instead. A party has another room for each battle.
  Require(!outcome, "the room's battle is over");
  return std::make_unique<Battle>(room, battles, battles.NewFight(stageId, waveIds));
}

// A party fights at its leader's risk, and matched players at the highest among them.
uint32_t Referee::RiskOfBattle(int32_t leaderNr, const pmaster::Stage& stage) const {
  if (!HasRisk(stage)) return 0;
  const auto& state = room.State();
  const auto party = battles.findParty(state.name);
  const bool isMatched = party && party->isMatched;
  uint32_t risk = 0;
  battles.Edit(0, [&](Request& request) {
    for (const auto& player : state.players)
      if (player.actorNr == leaderNr || (isMatched && request.World().database.FindPlayer(std::stoull(player.userId))))
        risk = std::max(risk, RiskOf(request.DataOf(std::stoull(player.userId)), stage));
  });
  return risk;
}

// In some dungeons the risk chooses the waves, or an event.
std::vector<uint32_t> Referee::OtherWaves(const pmaster::Stage& stage, uint32_t risk) const {
  if (!HasRisk(stage)) return WavesWithEventMonsters(stage, app::AppDateTime::FromUnixTime(battles.UnixNow()));
  std::vector<uint32_t> waveIds;
  for (const auto* round : master::AllWith<&pmaster::StageSequence::id>(StageSequenceByRisk(stage, risk)))
    waveIds.push_back(round->wave_id());
  return waveIds;
}

void Referee::Start(int32_t leaderNr, std::unique_ptr<Battle> next, std::unique_ptr<BattleKind> kindOfNext) {
  kind = std::move(kindOfNext);
  battle = std::move(next);
  lineup = std::make_unique<Lineup>(*battle, *kind);
  pace = {};
  try {
    lineup->Gather(leaderNr);
    kind->Begin();
    ShareSkills(battle->fight->decks);
  } catch (const std::exception&) {
    CloseForPlayers();  // otherwise their next login would offer to resume it
    lineup.reset();
    kind.reset();
    battle.reset();
    throw;
  }

  auto& fight = *battle->fight;
  fight.listener.raise = [&in = *battle](EvCode code, realtime::Content content, int32_t actorNr) {
    if (actorNr == 0 || in.followers.contains(actorNr)) in.Tell(code, std::move(content), actorNr);
  };
  auto& terms = battle->terms;
  terms.stageId = fight.stage.id();
  terms.closeTs = battles.UnixNow() + fight.TimeLimit();
  terms.seed = fight.seed;
  terms.risk = fight.risk;
  terms.waves = fight.waves;
  battle->phase = Phase::WaveWait;
  room.SetProperties({{realtime::PropertyDefinition::KeyStageId, static_cast<int32_t>(terms.stageId)}});
  for (const int32_t actorNr : battle->followers) lineup->Describe(*fight.FindActor(actorNr), EvCode::BattleEnter);
}

void Referee::CloseForPlayers() {
  for (const auto& deck : battle->fight->decks)
    if (deck.playerId != 0)
      battles.Settle(deck.playerId, [this](Request& request) { CloseBattle(request, room.State().name); });
}

void Referee::Intrude(int32_t actorNr) {
  if (!IsOn()) return RaiseAppError(room, actorNr, messages::MultiplayErrorCode::BattleAlreadyClosed);
  lineup->Join(actorNr);
  if (const auto* deck = DeckOf(actorNr)) lineup->Describe(*deck, EvCode::IntrudeEntry);
}

// ---- waves

// An exception ends only this battle: its players see an error and go home.
void Referee::OnStep(int64_t now) {
  RemoveStrangers(now);
  try {
    Advance(now);
  } catch (const std::exception& problem) {
    const auto code = CodeOf(problem);
    const auto log = code == messages::MultiplayErrorCode::System ? engine::LogError : engine::LogInfo;
    log(std::string("A battle ends early: ") + problem.what());
    CloseForPlayers();
    Close();
    for (const int32_t actorNr : battle->followers) RaiseAppError(room, actorNr, code);
  }
}

// A party can't begin its battle while somebody else is in the room. Clients of players who have left the party leave
// the room themselves, a moment later.
void Referee::RemoveStrangers(int64_t now) {
  constexpr int64_t kTimeToLeave = 3000;  // milliseconds
  if (battle || now < strangersSoughtAt + kTimeToLeave) return;
  strangersSoughtAt = now;
  const auto before = std::exchange(strangers, {});
  const auto party = battles.findParty(room.State().name);
  if (!party) return;
  for (const auto& player : room.State().players)
    if (std::ranges::count(party->memberIds, std::stoull(player.userId)) == 0) strangers.insert(player.actorNr);
  for (const int32_t actorNr : before)
    if (strangers.contains(actorNr)) room.Remove(actorNr);
}

void Referee::Advance(int64_t now) {
  const float seconds = std::min(static_cast<float>(now - std::exchange(lastStep, now)) / 1000, kLongestDelay);
  if (IsOn()) RetireLostPlayers();
  if (!IsOn() || battle->followers.empty()) return;
  lineup->AdmitNewcomers(seconds);
  if (battle->phase == Phase::WaveWait) return StartWaveIfReady(seconds);
  battles.FollowOrders(*battle, *lineup);
  if (kind->IsStopped()) return;
  auto& fight = *battle->fight;
  for (float left = seconds; left > 0 && !(fight.IsDefeated(true) && fight.IsQuiet()); left -= kLongestStep)
    fight.Advance(std::min(left, kLongestStep) * pace.Speed(), !battles.isFrozen && !kind->IsHeld());
  kind->Advance(seconds);
  battle->verdict ? End(*battle->verdict) : Judge(seconds);
}

// A client that isn't ready in time is disconnected, so that the others can go on. It catches up when it reconnects.
void Referee::StartWaveIfReady(float seconds) {
  const uint8_t wave = battle->fight->wave;
  std::vector<int32_t> late;
  for (const int32_t actorNr : battle->followers) {
    const auto& properties = room.State().FindPlayer(actorNr)->properties;
    if (EntryValue<uint8_t>(properties, realtime::PropertyDefinition::KeyBattleWave) != wave) late.push_back(actorNr);
  }
  const bool isHeldUp = !late.empty() && late.size() < battle->followers.size();
  pace.heldUpFor = isHeldUp ? pace.heldUpFor + seconds : 0;
  const bool isFirst = wave == 1 && battle->terms.gvgBattleFieldId == 0;
  if (pace.heldUpFor > (isFirst ? kSlowestStart : kSlowestFollower)) {
    for (const int32_t actorNr : std::exchange(late, {})) {
      battles.HangUp(battle->PlayerIdOf(actorNr));
      OnLeft(actorNr);
    }
  }
  if (!late.empty()) return;

  battle->phase = Phase::Fighting;
  pace.decidedFor = 0;
  lineup->ShowRaisedStats();
  kind->BeginWave();
  battle->Tell(EvCode::BattleWaveStart, wave);
}

void Referee::Judge(float seconds) {
  auto& fight = *battle->fight;
  const bool isLost = fight.IsDefeated(battle->attackers == 0);
  if (!isLost && !fight.IsDefeated(battle->attackers != 0)) {
    pace.decidedFor = 0;
    if (fight.IsTimeUp()) End(fight.treasure.IsCounting());
    return;
  }
  if (!fight.IsQuiet()) return;
  pace.decidedFor += seconds;
  if (isLost) {
    if (pace.decidedFor >= kDefeatDelay + TimeToContinue())
      End(fight.treasure.IsCounting());  // coins won so far are kept
    return;
  }
  if (pace.decidedFor * pace.Speed() < kWaveEndDelay) return;
  if (fight.IsLastWave()) return End(true);
  fight.NextWave();
  battle->phase = Phase::WaveWait;
  battle->Tell(EvCode::BattleWaveEnd, messages::NextWaveReponse{fight.wave, fight.Team(false)});
}

// ---- endings

bool Referee::MayContinue(const FightingDeck& deck) const {
  const auto& stage = battle->fight->stage;
  return deck.playerId != 0 && !deck.IsAlive() && stage.continue_flag() == 1 &&
         (stage.continue_count() == 0 || deck.continueCount < stage.continue_count());
}

// Shorter if no player has given an order: repeated battles often run unattended.
float Referee::TimeToContinue() const {
  constexpr float kUnattended = 60;
  float seconds = 0;
  for (const auto& deck : battle->fight->decks) {
    if (!MayContinue(deck)) continue;
    seconds = std::max(seconds, deck.hasOrders ? battles.continueOffer : std::min(battles.continueOffer, kUnattended));
  }
  return seconds;
}

void Referee::Continue(FightingDeck& deck, bool isFree) {
  if (!MayContinue(deck)) return;  // a second tap isn't charged
  proto::StoredData paid;
  battles.Edit(deck.playerId, [&](Request& request) { paid = PayForContinue(request, isFree); });
  ++deck.continueCount;
  battle->Tell(EvCode::BattleContinue, BytesOf(paid), deck.actorNr);
  battle->fight->Revive(deck);
}

void Referee::Retire(int32_t actorNr) {
  if (battle) battle->followers.erase(actorNr);
  const auto* deck = DeckOf(actorNr);
  if (!deck) return;
  const int16_t id = deck->id;
  const bool isAttacker = battle->Attacks(*deck);
  if (deck->playerId != 0)
    battles.Settle(deck->playerId, [this](Request& request) { CloseBattle(request, room.State().name); });
  lineup->Remove(id);
  battle->Tell(EvCode::BattleRetire, id);
  if (std::ranges::any_of(battle->fight->decks, &FightingDeck::actorNr)) return;
  Close();
  kind->End(!isAttacker);  // when the last player of a side leaves, the side has lost, even if bots fight on
}

// Otherwise their next login would offer to resume the battle.
void Referee::RetireLostPlayers() {
  std::vector<int32_t> lost;
  for (const auto& player : room.State().players)
    if (player.isInactive && !kind->MayReturn(std::stoull(player.userId))) lost.push_back(player.actorNr);
  for (const int32_t actorNr : lost) room.Remove(actorNr);
}

void Referee::OnLeft(int32_t actorNr) {
  if (!room.State().FindPlayer(actorNr)) return Retire(actorNr);
  if (battle) battle->followers.erase(actorNr);
  if (auto* deck = DeckOf(actorNr)) deck->isAway = true;
}

void Referee::Close() {
  battle->phase = Phase::Over;
  room.SetProperties({{realtime::PropertyDefinition::KeyStageId, {}}});
}

// Rewards are paid at once, so that a player who is cut off loses nothing. "/battle/clear" reports them.
void Referee::End(bool attackersWin) {
  const auto& fight = *battle->fight;
  Close();
  for (const auto& deck : fight.decks) {
    if (deck.playerId == 0) continue;
    const bool isVictor = attackersWin == battle->Attacks(deck);
    if (isVictor && !deck.hasOrders && deck.autoMode == messages::AutoMode::SemiAuto)
      battles.unattended[deck.playerId] = fight.stage.id();
    battles.Settle(deck.playerId, [&](Request& request) {
      auto result = SettleBattle(request, fight, isVictor);
      kind->Report(deck.playerId, result);
      CloseBattle(request, room.State().name, std::move(result));
    });
  }
  kind->End(attackersWin);
  using enum messages::BattleResultType;
  // A treasure battle is ranked by the boss's HP when the time is up, and pays even if the allies have fallen.
  const bool alliesWin = attackersWin == (battle->attackers == 0);
  const bool isRanked = fight.treasure.IsCounting() && !fight.IsDefeated(false);
  const bool hasFallen = fight.treasure.IsCounting() && fight.IsDefeated(true);
  const auto result = !alliesWin || hasFallen ? Lose : isRanked ? WinBossHpRate : Win;
  outcome = messages::BattleExitResponse{room.State().name, result};
  battle->Tell(EvCode::BattleExit, *outcome);
}

}  // namespace world
