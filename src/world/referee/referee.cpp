#include "world/referee/referee.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "master/queries/stages.h"
#include "pcommon/common.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "realtime/events/data_packers.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/service/properties.h"
#include "world/arena/arena_league.h"
#include "world/referee/battle_guests.h"
#include "world/referee/battles.h"
#include "world/referee/event_monsters.h"
#include "world/referee/mercenaries.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"
#include "world/stage_tries.h"
#include "world/war/war_battle.h"

namespace world {
namespace {

using realtime::EvCode;

constexpr int kMaxAllies = 4;
constexpr int kMaxInWar = 6;        // three players, and a building's monsters
constexpr float kWaveEndDelay = 1;  // for the last enemy's fall
constexpr float kDefeatDelay = 3;   // for the last ally's
constexpr float kLongestStep = 0.25f;
constexpr float kSlowestFollower = 15;

std::vector<uint8_t> BytesOf(const google::protobuf::Message& record) {
  const auto text = record.SerializeAsString();
  return {text.begin(), text.end()};
}

template <class T>
auto ContentAs(const realtime::Content& content) {
  return realtime::RaiseEventResult{{}, content}.Cast<T>();
}

// Only these show that somebody is there: clients send their modes by themselves as a battle starts.
bool IsOrder(EvCode code) {
  using enum EvCode;
  return code == SkillInput || code == SwitchInput || code == PotionInput || code == TargetInput ||
         code == BattleContinue;
}

void ChangePotionSetting(messages::PotionSetting& setting, const messages::PotionSettingInput& input) {
  if (input.type == messages::PotionSettingType::HpAuto) setting.isAuto = input.value != 0;
  if (input.type == messages::PotionSettingType::HpRank) setting.rank = input.value;
}

FightingDeck DemoDeck(int16_t id) {
  const auto constant = [](const char* key) { return master::MasterUtil::GetConstantValue<uint32_t>(key); };
  return NpcDeck({constant("player_npc_id1"), constant("player_npc_id2"), constant("player_npc_id3")},
                 constant("player_npc_level"), id);
}

// The first battle's tutorial needs three lines, and a new player has one.
void LendCompanions(FightingDeck& deck) {
  for (auto& companion : DemoDeck(deck.id).fighters) {
    if (deck.fighters.size() == 3) break;
    companion.look.index = static_cast<uint8_t>(deck.fighters.size());
    deck.fighters.push_back(std::move(companion));
  }
  deck.potions.clear();
}

}  // namespace

void RaiseAppError(realtime::ServerRoom& room, int32_t actorNr, messages::MultiplayErrorCode code) {
  pcommon::Error error;
  error.set_code(static_cast<int64_t>(code));
  error.set_level(static_cast<int64_t>(Refusal::Level::NotifyOnly));
  room.Raise(EvCode::AppError, BytesOf(error), {actorNr});
}

bool Referee::OnEvent(int32_t actorNr, EvCode code, const realtime::Content& content) {
  if (battles.ignoresEvents) return true;
  try {
    return Handle(actorNr, code, content);
  } catch (const std::exception& problem) {
    engine::LogWarning(engine::Format("The referee refuses {0}: {1}", engine::EnumName(code), problem.what()));
    RaiseAppError(room, actorNr, messages::MultiplayErrorCode::System);
    return true;
  }
}

// Events that it doesn't consume go on to the players, which is the echo that a client waits for.
bool Referee::Handle(int32_t actorNr, EvCode code, const realtime::Content& content) {
  if (code == EvCode::BattleEnter) {
    const auto entry = ContentAs<realtime::Table>(content);
    worn.clear();
    Start(actorNr, entry,
          {.raidId = static_cast<uint32_t>(EntryValue<int32_t>(entry, "raid_id")),
           .partyId = EntryValue<std::string>(entry, "party_id")});
  } else if (code == EvCode::GvgEntry) {
    const auto request = ContentAs<messages::GvgEntryRequest>(content);
    worn = request->players;
    Start(actorNr,
          {{"stage_id", static_cast<int32_t>(request->stageId)}, {"wave_id", static_cast<int32_t>(WaveOf(*request))}},
          {.gvgBattleFieldId = request->gvgBattleFieldId, .gvgBuildingCategory = request->gvgBuildingCategory});
    battles.onWarBattle(room.State().name, {}, *fight);
  } else if (code == EvCode::SupportSkill) {
    Support(ContentAs<realtime::Table>(content));
  } else if (code == EvCode::GvgSettle) {
    SettleWar();
  } else if (code == EvCode::Kick) {
    Kick(actorNr, ContentAs<int32_t>(content));
  } else if (code == EvCode::RaidStats) {
    AnswerRaidStats(actorNr, ContentAs<realtime::Table>(content));
  } else if (code == EvCode::BattleRetire) {
    Retire(actorNr);
    room.Raise(code, {}, {actorNr}, actorNr);
  } else if (code == EvCode::IntrudeEntry || code == EvCode::GvgIntrudeEntry) {
    if (code == EvCode::GvgIntrudeEntry) {
      // A battle that was waiting for this player begins with them, perhaps just now.
      if (!fight || (phase != Phase::Lobby && fight->FindActor(actorNr))) return true;
      // First: who was here before has less left by now.
      worn.insert(worn.begin(), ContentAs<messages::GvgIntrudeRequest>(content)->player);
    }
    Intrude(actorNr);
  } else if (auto* deck = phase == Phase::Lobby ? nullptr : fight->FindActor(actorNr)) {
    return HandleInput(*deck, code, content);
  } else if (code == EvCode::ResumeEntry || code == EvCode::MidwayReady) {
    RaiseAppError(room, actorNr, messages::MultiplayErrorCode::BattleAlreadyClosed);
  }
  return true;
}

bool Referee::HandleInput(FightingDeck& deck, EvCode code, const realtime::Content& content) {
  using Packer = realtime::SkillDataPacker;
  const bool isFighting = phase == Phase::Fighting;
  if (IsOrder(code)) deck.hasOrders = true;
  switch (code) {
    case EvCode::SkillInput:
    case EvCode::SwitchInput: {
      const auto packed = ContentAs<int64_t>(content);
      messages::SkillInputResponse answer{Packer::UnpackIndex(packed), Packer::UnpackSkillId(packed),
                                          messages::SkillInputResult::Failed};
      const auto order = code == EvCode::SkillInput ? &Fight::OrderSkill : &Fight::OrderSwitch;
      if (isFighting) answer.result = (*fight.*order)(deck, answer.index, answer.skillId);
      Tell(code, answer, deck.actorNr);
      return true;
    }
    case EvCode::PotionInput:
      if (!isFighting || !fight->DrinkPotion(deck)) Tell(code, false, deck.actorNr);
      return true;
    case EvCode::SkillMoveEndInput:
      fight->EndStep(ContentAs<int16_t>(content), Turn::Step::Approach);
      return true;
    case EvCode::SkillReturnEndInput:
      fight->EndStep(ContentAs<int16_t>(content), Turn::Step::Return);
      return true;
    case EvCode::BattleContinue:
      Continue(deck, ContentAs<bool>(content));
      return true;
    case EvCode::MidwayReady:
      AnswerMidwayReady(deck, ContentAs<uint8_t>(content));
      return true;
    case EvCode::ResumeEntry:
      followers.erase(deck.actorNr);
      Tell(code, Describe(deck.actorNr), deck.actorNr);
      return true;
    case EvCode::IntrudeAccept:
      if (const auto found = newcomers.find(ContentAs<int16_t>(content)); found != newcomers.end()) {
        found->second.awaitedActors.erase(deck.actorNr);
      }
      return true;
    case EvCode::BattleProfile:
      if (const auto* asked = fight->Find(ContentAs<int16_t>(content))) Tell(code, ProfileOf(*asked), deck.actorNr);
      return true;
    case EvCode::TargetInput: {
      const auto* target = fight->Find(ContentAs<int16_t>(content));
      if (!target) return true;
      auto& chosen = target->IsAlly() == deck.IsAlly() ? deck.allyTarget : deck.enemyTarget;
      chosen = chosen == target->id ? int16_t{0} : target->id;
      return false;
    }
    case EvCode::AutoModeInput:
      deck.autoMode = ContentAs<messages::AutoMode>(content);
      return false;
    case EvCode::SpeedInput:
      speed = 1 + 0.5f * std::min<float>(ContentAs<uint8_t>(content), 2);
      return false;
    case EvCode::TimeControlInput:
      isStopped = ContentAs<bool>(content);
      return false;
    case EvCode::PotionSettingInput:
      ChangePotionSetting(deck.potionSetting, *ContentAs<messages::PotionSettingInput>(content));
      return false;
    case EvCode::Tutorial:
      FollowTutorial(ContentAs<std::vector<int32_t>>(content));
      return false;
    default:
      return true;
  }
}

void Referee::Start(int32_t leaderNr, const realtime::Table& entry, messages::BattleEnterResponse echoed) {
  Require(phase == Phase::Lobby, "the room's battle has begun already");
  terms = std::move(echoed);
  attackers = TeamOf(leaderNr);
  const auto stageId = EntryValue<int32_t>(entry, "stage_id");
  fight = battles.NewFight(static_cast<uint32_t>(stageId), OtherWaves(entry, static_cast<uint32_t>(stageId)));
  fight->leaderId = std::stoull(room.State().FindPlayer(leaderNr)->userId);
  if (const auto opponent = static_cast<uint64_t>(EntryValue<int64_t>(entry, "opponent_id"))) SetOpponent(opponent);
  if (attackers != 0) MoveMonsters(*fight);
  followers.clear();
  newcomers.clear();  // some may not have been shown yet when the last battle was given up
  isHeld = false;
  std::vector<int32_t> guests;
  for (const auto& player : room.State().players) {
    if (player.isInactive) continue;
    if (BattleGuests::IsGuest(player)) {
      guests.push_back(player.actorNr);
      continue;
    }
    AddPlayer(player.actorNr, FreeId(TeamOf(player.actorNr), false),
              player.actorNr == leaderNr || !IsPaidByLeader(fight->stage));
    followers.insert(player.actorNr);
  }
  Require(!followers.empty(), "no player is connected");  // a bot may lead
  for (const int32_t guest : guests) AddPartyGuest(guest, false);
  AddStageNpcs();
  if (terms.partyId.empty()) AddMercenaries(*fight, battles);
  ShareSkills(fight->decks);

  fight->listener.raise = [this](EvCode code, realtime::Content content, int32_t actorNr) {
    if (actorNr == 0 || followers.contains(actorNr)) Tell(code, std::move(content), actorNr);
  };
  JoinRaid(terms.raidId);
  terms.stageId = fight->stage.id();
  terms.closeTs = battles.UnixNow() + fight->TimeLimit();
  terms.seed = fight->seed;
  terms.waves = fight->waves;
  phase = Phase::WaveWait;
  speed = 1;
  isStopped = false;
  room.SetProperties({{realtime::PropertyDefinition::KeyStageId, stageId}});
  for (const int32_t actorNr : followers) Tell(EvCode::BattleEnter, Describe(actorNr), actorNr);
}

// In the arena another player's team takes the place of the monsters.
void Referee::SetOpponent(uint64_t playerId) {
  fight->opponentId = playerId;
  std::erase_if(fight->decks, [](const auto& deck) { return !deck.IsAlly(); });
  battles.Edit(std::stoull(room.State().players.front().userId), [&](Request& request) {
    Require(ArenaSeasons(request).has_current_season(), "no arena season is running");
    fight->decks.push_back(ArenaDeck(request, playerId, 1011));
  });
}

// A guild war's entry names the wave; in some dungeons the first player's risk chooses them, or an event.
std::vector<uint32_t> Referee::OtherWaves(const realtime::Table& entry, uint32_t stageId) {
  if (const auto waveId = EntryValue<int32_t>(entry, "wave_id"); waveId != 0) return {static_cast<uint32_t>(waveId)};
  const auto& stage = Existing(master::Find<pmaster::Stage>(stageId));
  if (!HasRisk(stage)) return WavesWithEventMonsters(stage, app::AppDateTime::FromUnixTime(battles.UnixNow()));
  std::vector<uint32_t> waveIds;
  uint32_t sequenceId = 0;
  battles.Edit(std::stoull(room.State().players.front().userId),
               [&](Request& request) { sequenceId = StageSequenceByRisk(request, stage); });
  for (const auto* round : master::AllWith<&pmaster::StageSequence::id>(sequenceId))
    waveIds.push_back(round->wave_id());
  return waveIds;
}

void Referee::AddPlayer(int32_t actorNr, int16_t deckId, bool paysEntry) {
  if (master::GetContentType(fight->stage) == proto::ContentsType::Demo) {
    fight->decks.emplace_back(DemoDeck(deckId)).actorNr = actorNr;
    isHeld = true;
    return;
  }
  const uint64_t playerId = std::stoull(room.State().FindPlayer(actorNr)->userId);
  bool isFirstBattle = false;
  battles.Edit(playerId, [&](Request& request) {
    Require(!paysEntry || HasTry(request, fight->stage), "no try is left");
    OpenBattle(request, room.State().name);
    isFirstBattle = fight->stage.id() == master::TutorialStage::Battle1() && !app::IsTutorialDone(request.Player());
    // Not to be resumed: after a restart it begins anew, with its tutorial.
    if (isFirstBattle) CloseBattle(request, room.State().name);
  });
  auto& deck = fight->decks.emplace_back(battles.DeckOf(playerId, deckId, fight->stage));
  if (isFirstBattle) LendCompanions(deck);
  deck.actorNr = actorNr;
  deck.playerId = playerId;
  deck.paysEntry = paysEntry;
  isHeld |= isFirstBattle;
  Wear(deck, playerId);
}

void Referee::Wear(FightingDeck& deck, uint64_t playerId) const {
  const auto found = std::ranges::find(worn, playerId, &messages::GvgPlayer::playerId);
  if (found != worn.end()) BeginWorn(deck, *found);
}

// Bots bring the team that they have in the arena, and the referee plays for them.
bool Referee::AddPartyGuest(int32_t actorNr, bool isMidway) {
  const int team = TeamOf(actorNr);
  if (std::ssize(fight->Team(team == 0)) >= Places()) return false;
  const uint64_t playerId = std::stoull(room.State().FindPlayer(actorNr)->userId);
  battles.Edit(FirstPlayer().playerId, [&](Request& request) {
    FightingDeck& deck = fight->decks.emplace_back(ArenaDeck(request, playerId, FreeId(team, isMidway)));
    deck.botId = playerId;
    Wear(deck, playerId);
  });
  return true;
}

// Level 0 stands for the first player's.
void Referee::AddStageNpcs() {
  const auto& stage = fight->stage;
  const auto playersLevel = static_cast<uint32_t>(FirstPlayer().Front().look.level);
  for (const auto& [npcId, level] :
       {std::pair(stage.npc_id_1(), stage.npc_lv1()), std::pair(stage.npc_id_2(), stage.npc_lv2()),
        std::pair(stage.npc_id_3(), stage.npc_lv3())}) {
    if (npcId == 0 || std::ssize(fight->Team(true)) >= kMaxAllies) continue;
    fight->decks.push_back(NpcDeck({npcId}, level != 0 ? level : playersLevel, FreeAllyId(false)));
  }
}

// An id's last digit is its place. Who takes over a place gets a new id: the clients may still show the old deck.
int16_t Referee::FreeId(int team, bool isMidway) {
  for (int place = 1; place <= Places(); ++place) {
    const auto standsThere = [=](const FightingDeck& deck) { return deck.id / 1000 == team && deck.id % 10 == place; };
    if (std::ranges::none_of(fight->decks, standsThere))
      return static_cast<int16_t>(1000 * team + (isMidway ? 10 * (++midwayJoins % 100) : 0) + place);
  }
  throw Refusal("the battle is full");
}

int Referee::Places() const { return terms.gvgBattleFieldId == 0 ? kMaxAllies : kMaxInWar; }

int Referee::TeamOf(int32_t actorNr) const {
  const auto* const player = terms.gvgBattleFieldId == 0 ? nullptr : room.State().FindPlayer(actorNr);
  return player ? realtime::PlayerProperty::GetTeam(player->properties) : 0;
}

bool Referee::Attacks(const FightingDeck& deck) const { return deck.IsAlly() == (attackers == 0); }

FightingDeck& Referee::FirstPlayer() {
  return *std::ranges::find_if(fight->decks, [](const auto& deck) { return deck.actorNr != 0; });
}

messages::BattleEnterResponse Referee::Describe(int32_t actorNr) const {
  const auto& deck = *fight->FindActor(actorNr);
  auto response = terms;
  response.startWave = fight->wave;
  response.continueCount = deck.continueCount;
  response.teams = {fight->Team(true), fight->Team(false), {}};
  if (const auto* escort = fight->Find(kEscortId)) response.teams.back().push_back(escort->ToResponse());
  response.resume.targetResume = {deck.allyTarget, deck.enemyTarget};
  if (deck.potionCoolLeft > 0) response.resume.potionCommandResumes = {{1, deck.potionCoolLeft}};
  response.resume.skillCommandResume.sealNumbers = deck.Front().SealedSlots();
  if (deck.reservedSwitch) response.resume.switchCommandResume = {true, deck.fighters[*deck.reservedSwitch].look.index};
  return response;
}

void Referee::Intrude(int32_t actorNr) {
  if (phase == Phase::Lobby) return RaiseAppError(room, actorNr, messages::MultiplayErrorCode::BattleAlreadyClosed);
  const auto& player = *room.State().FindPlayer(actorNr);
  if (BattleGuests::IsGuest(player)) {
    const bool isHere = std::ranges::count(fight->decks, std::stoull(player.userId), &FightingDeck::botId) > 0;
    if (!isHere && AddPartyGuest(actorNr, true)) Introduce(fight->decks.back());
    return;
  }
  Require(!fight->FindActor(actorNr), "the player is in the battle already");
  AddPlayer(actorNr, FreeId(TeamOf(actorNr), true), true);
  Introduce(fight->decks.back());
  Tell(EvCode::IntrudeEntry, Describe(actorNr), actorNr);
}

void Referee::Introduce(FightingDeck& deck) {
  deck.hasJoined = false;
  newcomers[deck.id] = {followers};
  Tell(EvCode::IntrudeRequest, deck.ToResponse());
}

void Referee::AdmitNewcomers(float seconds) {
  for (auto entry = newcomers.begin(); entry != newcomers.end();) {
    auto& [id, newcomer] = *entry;
    auto& deck = *fight->Find(id);
    newcomer.patience -= seconds;
    const bool isShown = newcomer.awaitedActors.empty() || newcomer.patience <= 0;
    if (!isShown || (deck.actorNr != 0 && !followers.contains(deck.actorNr))) {
      ++entry;
      continue;
    }
    deck.hasJoined = true;
    for (const int32_t actorNr : followers) {
      if (actorNr == deck.actorNr) {
        Tell(EvCode::MidwayStart, {}, actorNr);
      } else {
        Tell(EvCode::IntrudeJoin, deck.id, actorNr);
      }
    }
    entry = newcomers.erase(entry);
  }
}

// A client that has built an earlier wave is sent the current one, and asks again.
void Referee::AnswerMidwayReady(FightingDeck& deck, uint8_t wave) {
  messages::MidwayReadyResponse answer{.success = wave == fight->wave,
                                       .state = static_cast<uint8_t>(phase == Phase::Fighting ? 2 : 1),
                                       .elapsedTime = fight->elapsed,
                                       .nextWave = {fight->wave, {}}};
  if (!answer.success) answer.nextWave.enemies = fight->Team(false);
  Tell(EvCode::MidwayReady, answer, deck.actorNr);
  if (!answer.success) return;

  followers.insert(deck.actorNr);
  deck.isAway = false;
  deck.reservedSkills.clear();
  for (const auto& each : fight->decks) {
    for (const auto& fighter : each.fighters) {
      Tell(EvCode::CharacterPropertySync, fighter.Properties(), deck.actorNr);
      Tell(EvCode::CharacterAccumPropertySync, fighter.StackProperties(), deck.actorNr);
    }
  }
  if (fight->Find(kEscortId)) Tell(EvCode::BattleFieldBattleStatusSync, fight->escortSpell.ElapsedTime(), deck.actorNr);
  if (fight->treasure.IsCounting()) Tell(EvCode::TreasureBattleStatusSync, fight->treasure.Status(), deck.actorNr);
  if (deck.hasJoined) Tell(EvCode::MidwayStart, {}, deck.actorNr);
}

bool Referee::MayContinue(const FightingDeck& deck) const {
  const auto& stage = fight->stage;
  return deck.playerId != 0 && !deck.IsAlive() && stage.continue_flag() == 1 &&
         (stage.continue_count() == 0 || deck.continueCount < stage.continue_count());
}

// In a run of repeated battles nobody may be there to answer.
float Referee::TimeToContinue() const {
  constexpr float kUnattended = 60;
  float seconds = 0;
  for (const auto& deck : fight->decks) {
    if (!MayContinue(deck)) continue;
    seconds = std::max(seconds, deck.hasOrders ? battles.continueOffer : std::min(battles.continueOffer, kUnattended));
  }
  return seconds;
}

void Referee::Continue(FightingDeck& deck, bool isFree) {
  if (!MayContinue(deck)) return;  // a second tap must not be charged
  proto::StoredData paid;
  battles.Edit(deck.playerId, [&](Request& request) { paid = PayForContinue(request, isFree); });
  ++deck.continueCount;
  Tell(EvCode::BattleContinue, BytesOf(paid), deck.actorNr);
  fight->Revive(deck);
}

void Referee::Retire(int32_t actorNr) {
  followers.erase(actorNr);
  const auto* deck = phase == Phase::Lobby ? nullptr : fight->FindActor(actorNr);
  if (!deck) return;
  const int16_t id = deck->id;
  const bool isAttacker = Attacks(*deck);
  if (deck->playerId != 0)
    battles.Settle(deck->playerId, [this](Request& request) { CloseBattle(request, room.State().name); });
  newcomers.erase(id);
  std::erase_if(fight->decks, [id](const auto& each) { return each.id == id; });
  Tell(EvCode::BattleRetire, id);
  if (std::ranges::any_of(fight->decks, &FightingDeck::actorNr)) return;
  phase = Phase::Lobby;
  TellWar(!isAttacker);  // the last player to leave gives up for their side, whoever fights on it
}

void Referee::OnLeft(int32_t actorNr) {
  if (!room.State().FindPlayer(actorNr)) return Retire(actorNr);
  followers.erase(actorNr);
  if (auto* deck = phase == Phase::Lobby ? nullptr : fight->FindActor(actorNr)) deck->isAway = true;
}

// A fault ends the battle, not the world. Its players are told, and go home.
void Referee::OnStep(int64_t now) {
  try {
    Advance(now);
  } catch (const std::exception& problem) {
    engine::LogError(std::string("A battle ends early: ") + problem.what());
    phase = Phase::Lobby;
    for (const int32_t actorNr : followers) RaiseAppError(room, actorNr, messages::MultiplayErrorCode::System);
  }
}

void Referee::Advance(int64_t now) {
  const float seconds = std::min(static_cast<float>(now - std::exchange(lastStep, now)) / 1000, kLongestStep);
  if (phase == Phase::Lobby || followers.empty()) return;
  AdmitNewcomers(seconds);
  if (phase == Phase::WaveWait) return StartWaveIfReady(seconds);
  FollowOrders();
  if (isStopped) return;
  const float elapsed = fight->elapsed;
  if (!fight->IsDefeated(true) || !fight->IsQuiet()) fight->Advance(seconds * speed, !battles.isFrozen && !isHeld);
  if (raid) ShareRaid(seconds);
  if (isHeld) fight->elapsed = elapsed;  // reading a tutorial costs neither the time limit nor the rank
  Judge(seconds);
}

// ---- raids

// A party brings its raid along; who comes alone joins the one that others have begun.
void Referee::JoinRaid(uint32_t raidId) {
  raid.reset();
  if (!IsRaid(*fight)) return;
  battles.Edit(FirstPlayer().playerId, [&](Request& request) {
    if (raidId == 0) raidId = FindOpenRaid(request, fight->stage.id());
    if (raidId == 0) raidId = OpenRaid(request, fight->stage.id());
    Raid* const standing = battles.FindRaid(request, raidId);
    Require(standing && standing->stageId == fight->stage.id(), "the raid is over");
    raid.emplace(*standing, *fight);
  });
  terms.raidId = raidId;
}

void Referee::ShareRaid(float seconds) {
  if (raid->Share()) Tell(EvCode::RaidBattleStatusSync, {});
  sinceRanking += seconds;
  if (sinceRanking < 1) return;
  sinceRanking = 0;
  for (const int32_t actorNr : followers)
    Tell(EvCode::RaidBattleRankingSync, raid->Standing().Ranking(fight->FindActor(actorNr)->playerId), actorNr);
}

void Referee::AnswerRaidStats(int32_t actorNr, const realtime::Table& question) {
  const auto playerId = std::stoull(room.State().FindPlayer(actorNr)->userId);
  battles.Edit(playerId, [&](Request& request) {
    const Raid* const standing =
        battles.FindRaid(request, static_cast<uint32_t>(EntryValue<int32_t>(question, "raid_id")));
    Tell(EvCode::RaidStats, standing ? standing->Stats(playerId) : messages::RaidStatsResponse(), actorNr);
  });
}

// ---- guild wars

// A cheer or a shot, forwarded by one client of the room.
void Referee::Support(const realtime::Table& shot) {
  if (phase != Phase::Fighting || terms.gvgBattleFieldId == 0) return;
  fight->Support(EntryValue<int32_t>(shot, "team") == 0, static_cast<uint32_t>(EntryValue<int32_t>(shot, "skill_id")));
}

// The war is over, and its battles with it: who is better off has won.
void Referee::SettleWar() {
  if (phase != Phase::Lobby && terms.gvgBattleFieldId != 0)
    End(fight->HpRate(attackers == 0) > fight->HpRate(attackers != 0));
}

// In a lobby the room's master and the party's leader may send away who keeps the others waiting. A party that was
// matched has its leader and its room's master from two services.
void Referee::Kick(int32_t actorNr, int32_t memberNr) {
  if (phase != Phase::Lobby) return;
  const auto& state = room.State();
  const auto playerId = std::stoull(state.FindPlayer(actorNr)->userId);
  if (actorNr == state.masterClientId || battles.isPartyLeader(playerId, state.name)) room.Remove(memberNr);
}

// Pairs of a TutorialType and its value. Only these two types matter here.
void Referee::FollowTutorial(const std::vector<int32_t>& parameters) {
  for (size_t i = 0; i + 1 < parameters.size(); i += 2) {
    const auto type = static_cast<messages::TutorialType>(parameters[i]);
    if (type == messages::TutorialType::FreePlay) Hold(parameters[i + 1] == 0);
    if (type != messages::TutorialType::UseSkill) continue;
    if (auto* const deck = fight->Find(static_cast<int16_t>(parameters[i + 1]))) {
      deck->Front().ailments.clear();  // the skill that the lesson had used may stun it or send it to sleep
      deck->reservedSkills.push_back(deck->Front().skills.back().Id());
    }
  }
}

void Referee::Hold(bool value) {
  isHeld = value;
  for (auto& deck : fight->decks) {
    for (auto& fighter : deck.fighters) fighter.isSpared = value;
  }
}

// A client that stays behind must not hold up the others for ever: it is cut off, and catches up when it comes back.
void Referee::StartWaveIfReady(float seconds) {
  std::vector<int32_t> late;
  for (const int32_t actorNr : followers) {
    const auto& properties = room.State().FindPlayer(actorNr)->properties;
    if (EntryValue<uint8_t>(properties, realtime::PropertyDefinition::KeyBattleWave) != fight->wave)
      late.push_back(actorNr);
  }
  const bool isHeldUp = fight->wave > 1 && !late.empty() && late.size() < followers.size();
  heldUpFor = isHeldUp ? heldUpFor + seconds : 0;
  if (heldUpFor > kSlowestFollower) {
    for (const int32_t actorNr : std::exchange(late, {})) {
      battles.HangUp(std::stoull(room.State().FindPlayer(actorNr)->userId));
      OnLeft(actorNr);
    }
  }
  if (!late.empty()) return;

  phase = Phase::Fighting;
  decidedFor = 0;
  Hold(isHeld);  // for the new wave's enemies
  Tell(EvCode::BattleWaveStart, fight->wave);
}

void Referee::FollowOrders() {
  auto& orders = battles.orders;
  while (!orders.script.empty() && orders.script.begin()->first <= fight->elapsed) {
    auto [code, content] = std::move(orders.script.extract(orders.script.begin()).mapped());
    Tell(code, std::move(content));
  }
  if (std::exchange(orders.addsGuest, false)) {
    const uint64_t model = fight->FindActor(*followers.begin())->playerId;
    Introduce(fight->decks.emplace_back(battles.DeckOf(model, FreeAllyId(true), fight->stage)));
  }
  const bool playersAttack =
      std::ranges::any_of(fight->decks, [this](const auto& deck) { return deck.actorNr != 0 && Attacks(deck); });
  const bool playersAreAllies = playersAttack == (attackers == 0);
  if (std::exchange(orders.loses, false)) fight->KnockOut(playersAreAllies);
  if (fight->IsDefeated(true) || fight->IsDefeated(false)) return;
  if (std::exchange(orders.winsWave, false) || orders.winsEveryWave) fight->KnockOut(!playersAreAllies);
}

void Referee::Judge(float seconds) {
  const bool isLost = fight->IsDefeated(attackers == 0);
  if (!isLost && !fight->IsDefeated(attackers != 0)) {
    decidedFor = 0;
    if (fight->IsTimeUp()) End(fight->treasure.IsCounting());
    return;
  }
  if (!fight->IsQuiet()) return;
  decidedFor += seconds;
  if (isLost) {
    if (decidedFor >= kDefeatDelay + TimeToContinue()) End(false);
    return;
  }
  if (decidedFor * speed < kWaveEndDelay) return;
  if (fight->IsLastWave()) return End(true);
  fight->NextWave();
  phase = Phase::WaveWait;
  Tell(EvCode::BattleWaveEnd, messages::NextWaveReponse{fight->wave, fight->Team(false)});
}

// Paid at once, so that a player who is cut off now loses nothing. "/battle/clear" reports it.
void Referee::End(bool isWon) {
  phase = Phase::Lobby;
  newcomers.clear();
  if (raid && isWon) EndRaid(battles, terms.raidId, raid->Standing(), FirstPlayer().playerId);
  for (const auto& deck : fight->decks) {
    if (deck.playerId == 0) continue;
    const bool isVictor = isWon == Attacks(deck);
    battles.Settle(deck.playerId, [&](Request& request) {
      CloseBattle(request, room.State().name, SettleBattle(request, *fight, isVictor));
    });
  }
  TellWar(isWon);
  using enum messages::BattleResultType;
  // The result is the allies'. A treasure's boss may still stand when the time is up, and is ranked by what is left.
  const bool alliesWin = isWon == (attackers == 0);
  const bool isRanked = fight->treasure.IsCounting() && !fight->IsDefeated(false);
  const auto result = !alliesWin ? Lose : isRanked ? WinBossHpRate : Win;
  Tell(EvCode::BattleExit, messages::BattleExitResponse{room.State().name, result});
}

void Referee::TellWar(bool isWon) {
  if (terms.gvgBattleFieldId != 0) battles.onWarBattle(room.State().name, isWon, *fight);
}

void Referee::Tell(EvCode code, realtime::Content content, int32_t actorNr) {
  const auto to = actorNr != 0 ? std::vector{actorNr} : std::vector(followers.begin(), followers.end());
  if (!to.empty()) room.Raise(code, std::move(content), to);
}

}  // namespace world
