#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "master/queries/presentation.h"
#include "net/api/battle_api.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/lobby_api.h"
#include "pcommon/common.pb.h"
#include "pmaster/stage.pb.h"
#include "pmisc/raid.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/social.pb.h"
#include "realtime/events/data_packers.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/server/server_room.h"
#include "realtime/service/properties.h"
#include "realtime/service/room_operations.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/sample_war.h"
#include "support/world_clock.h"
#include "world/database.h"
#include "world/handlers/guild/guilds.h"
#include "world/people.h"
#include "world/referee/battle_guests.h"
#include "world/referee/battles.h"
#include "world/referee/fight.h"
#include "world/referee/referee.h"
#include "world/stage_tries.h"

namespace world {
namespace {

constexpr uint32_t kLongRaid = 3130014;  // its boss outlives these battles

using realtime::EvCode;
namespace protocol = realtime::protocol;

// A room with two players. The test sends their clients' events and advances the room's time.
struct PartyReferee : support::JourneyTest {
  struct Client final : realtime::Visitor {
    void Tell(const protocol::Notice& notice) override {
      const auto* const event = std::get_if<protocol::EventRaised>(&notice);
      if (!event) return;
      heard.push_back(static_cast<EvCode>(event->code));
      if (heard.back() == EvCode::BattleExit)
        result = realtime::RaiseEventResult{{}, event->content}.Cast<messages::BattleExitResponse>()->resultType;
      if (heard.back() == EvCode::AppError) error = CodeOf(event->content);
      if (heard.back() == EvCode::SpeedInput) speed = std::get<uint8_t>(event->content);
    }
    static messages::MultiplayErrorCode CodeOf(const realtime::Content& content) {
      const auto bytes = realtime::RaiseEventResult{{}, content}.Cast<std::vector<uint8_t>>();
      pcommon::Error error;
      error.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
      return static_cast<messages::MultiplayErrorCode>(error.code());
    }
    bool HasClient() const override { return !isBot; }
    int Count(EvCode code) const { return static_cast<int>(std::ranges::count(heard, code)); }

    bool isBot = false;
    std::vector<EvCode> heard;
    std::optional<messages::BattleResultType> result;  // of the last battle
    std::optional<messages::MultiplayErrorCode> error;
    uint8_t speed = 0;
  };

  PartyReferee() {
    LogIn();
    world.Battles().isFrozen = true;
    world.AddPlayer(kMember);
    leader.userId = std::to_string(Stored().player().id());
    member.userId = std::to_string(kMember);
    OpenRoom();
  }

  // Each battle that is fought to its end needs another room.
  void OpenRoom() {
    for (auto* const client : {&leader, &member})
      if (client->room) room.Leave(*client, false);
    world.Battles().findWarFight = [](auto&) { return nullptr; };  // that of the last battle may be gone
    room = realtime::ServerRoom{"party", realtime::RoomCreate::GetLobbyRoomOptions(4), 60'000};
    room.SetPlugin(std::make_unique<Referee>(room, world.Battles()));
    for (auto* const client : {&leader, &member}) room.Enter(*client, {}, client == &leader);
  }

  void Begin(int32_t stageId) {
    room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", stageId}}});
  }
  // Both attack a neutral building in a war, with the leader as player 0 or 1, and the member as 2 or 3.
  WarFight* AttackInWar(gvg::eTeam side = gvg::eTeam::Red) {
    const int leaderNo = side == gvg::eTeam::Red ? 0 : 1;
    std::vector<uint64_t> players{101, 102, 103, 104};
    players[leaderNo] = Stored().player().id();
    players[leaderNo + 2] = kMember;
    war.emplace(players);
    auto* const fight = war->Attack(war->Mill(), leaderNo);
    war->Change().JoinToBattle(fight->Battle().battleId, leaderNo + 2);
    return fight;
  }
  void BeginWarBattle(WarFight* fight) {
    world.Battles().findWarFight = [fight](auto&) { return fight; };
    room.Raise(leader, {static_cast<uint8_t>(EvCode::GvgEntry), {}});
  }
  void Show(const Client& client, uint8_t wave) {
    client.room->Change(
        client, protocol::SetProperties{false, realtime::PlayerProperty::Clear().SetBattleWave(wave).Properties()});
  }
  void Win() {
    Show(leader, 1);
    Show(member, 1);
    world.Battles().ForceWin();
    Pass(10);
  }
  void Pass(int seconds) {
    for (int step = 0; step < 10 * seconds; ++step) room.Step(now += 100);
  }

  // Founds a guild that opens its dungeon, and returns the raid.
  pmisc::GuildDungeon OpenGuildDungeon() {
    Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
    Await(net::DungeonGuildApi::Open(kGuildDungeon));
    const auto& dungeons = world.Shared().Get<pmisc::GuildDungeonList>().list();
    return *std::ranges::max_element(dungeons, {}, &pmisc::GuildDungeon::raid_id);
  }
  void BeginRaid(int32_t stageId, uint32_t raidId) {
    room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter),
                        realtime::Table{{"stage_id", stageId}, {"raid_id", static_cast<int32_t>(raidId)}}});
  }

  Raid& RaidOn(uint32_t stageId) {
    Raid* raid = nullptr;
    world.Edit(sample::kMira,
               [&](Request& request) { raid = world.Battles().FindRaid(request, FindOpenRaid(request, stageId)); });
    return *engine::Checked(raid);
  }

  static constexpr uint64_t kMember = 20;
  static constexpr uint32_t kGuildDungeon = 912;
  realtime::ServerRoom room{"party", {}, 60'000};
  Client leader, member;
  std::optional<support::SampleWar> war;
  int64_t now = 0;
};

TEST_F(PartyReferee, FrozenClientIsDisconnectedBeforeTheNextWave) {
  Begin(sample::kBossStage);
  Show(leader, 1);
  Pass(60);
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 0) << "the first wave waits for all who load";
  Show(member, 1);
  world.Battles().WinWave();
  Pass(5);
  ASSERT_EQ(leader.Count(EvCode::BattleWaveEnd), 1);

  Show(leader, 2);
  Pass(5);
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 1);
  Pass(20);
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 2);
  EXPECT_EQ(member.Count(EvCode::BattleWaveStart), 1) << "it catches up when it comes back";
}

// Clients' clocks go on while the world is busy, for example with a save.
TEST_F(PartyReferee, FightMakesUpForADelayOfTheWorld) {
  Begin(sample::kBossStage);
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  const float before = world.Battles().LastFight()->elapsed;
  room.Step(now += 2000);
  EXPECT_NEAR(world.Battles().LastFight()->elapsed, before + 2, 0.01);
}

TEST_F(PartyReferee, ClientThatNeverShowsADuelDoesNotHoldTheOpponentForever) {
  war.emplace(std::vector<uint64_t>{Stored().player().id(), kMember});
  war->rules.Meet(0, 1);
  BeginWarBattle(war->FightOf(0));
  Show(leader, 1);
  Pass(10);
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 0) << "it may be slow";
  Pass(10);
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 1);
}

// Otherwise the party couldn't begin: its leader waits until only members are in the room.
TEST_F(PartyReferee, PlayerWhoHasLeftThePartyLeavesItsRoomBeforeABattle) {
  const uint64_t leaderId = Stored().player().id();
  Battles::Party party{leaderId, sample::kOneWaveStage, false, {leaderId, kMember}};
  world.Battles().findParty = [&party](auto&) { return party; };
  Pass(10);
  EXPECT_EQ(room.State().players.size(), 2u);
  party.memberIds = {leaderId};
  Pass(2);
  EXPECT_EQ(room.State().players.size(), 2u) << "their client leaves by itself";
  Pass(8);
  EXPECT_EQ(room.State().players.size(), 1u);

  party.memberIds = {leaderId, kMember};
  room.Enter(member, {}, false);
  Begin(sample::kOneWaveStage);
  party.memberIds = {leaderId};
  Pass(10);
  EXPECT_EQ(room.State().players.size(), 2u) << "they have paid for the battle";
}

// The member is there first, and so the room's master.
TEST_F(PartyReferee, OnlyThePartyLeaderKicksMembersAndBegins) {
  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  party.CurrentRoom()->SetStageId(sample::kBossStage);
  Await(party.UpdateRoomPropertyAsync());
  const auto meetIn = [&](const std::string& name, const auto& then) {
    realtime::ServerRoom lobby{name, {}, 60'000};
    lobby.SetPlugin(std::make_unique<Referee>(lobby, world.Battles()));
    lobby.Enter(member, {}, true);
    lobby.Enter(leader, {}, false);
    then(lobby);
    for (auto* const client : {&leader, &member})
      if (client->room) lobby.Leave(*client, false);
  };
  const auto playersAfterKick = [&](const std::string& name, const Client& from, const Client& whom) {
    size_t left = 0;
    meetIn(name, [&](realtime::ServerRoom& lobby) {
      lobby.Raise(from, {static_cast<uint8_t>(EvCode::Kick), whom.actorNr});
      left = lobby.State().players.size();
    });
    return left;
  };
  const auto begins = [&](const Client& from, int32_t stageId) {
    bool hasBegun = false;
    meetIn(party.CurrentRoom()->BattleId(), [&](realtime::ServerRoom& lobby) {
      lobby.Raise(from, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", stageId}}});
      hasBegun = lobby.KeepsPlaces();
    });
    return hasBegun;
  };
  EXPECT_EQ(playersAfterKick("of others", leader, member), 2u);
  EXPECT_EQ(playersAfterKick(party.CurrentRoom()->BattleId(), leader, member), 1u);
  EXPECT_EQ(playersAfterKick(party.CurrentRoom()->BattleId(), member, leader), 2u);

  EXPECT_FALSE(begins(member, sample::kBossStage));
  EXPECT_FALSE(begins(leader, sample::kOneWaveStage)) << "the members are ready for another stage";
  EXPECT_TRUE(begins(leader, sample::kBossStage));
}

TEST_F(PartyReferee, StagesForOnePlayerRefuseParties) {
  support::SetTimeOfDay(world, {12, 0, 0});
  world.Player().Merge("proto.ArenaOpponentResponse { list { opponent { player_summary { player_id: 59001 } } } }");
  const realtime::Table entry{{"stage_id", sample::kArenaStage}, {"opponent_id", int64_t{sample::kThessaly}}};
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), entry});
  EXPECT_FALSE(room.KeepsPlaces());
  EXPECT_NE(world.Player(kMember).Get<proto::StoredData>().battle_member().status(), "open");

  room.Leave(member, false);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), entry});
  EXPECT_TRUE(room.KeepsPlaces());
  room.Enter(member, {}, false);
  room.Raise(member, {static_cast<uint8_t>(EvCode::IntrudeEntry), {}});
  EXPECT_EQ(world.Battles().LastFight()->Team(true).size(), 1u);
}

TEST_F(PartyReferee, AttackerCannotTakeADuelsOpponentIntoADungeon) {
  war.emplace(std::vector<uint64_t>{Stored().player().id(), kMember});
  war->rules.Meet(0, 1);
  world.Battles().findWarFight = [this](auto&) { return war->FightOf(0); };
  realtime::ServerRoom duel{"duel", {}, 60'000};
  duel.SetPlugin(std::make_unique<Referee>(duel, world.Battles()));
  duel.Enter(leader, {}, true);
  duel.Enter(member, {}, false);
  for (const bool isCalledOff : {false, true}) {
    if (isCalledOff) world.Battles().findWarFight = [](auto&) { return nullptr; };
    duel.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", sample::kBossStage}}});
    duel.Raise(leader, {static_cast<uint8_t>(EvCode::Kick), member.actorNr});
    EXPECT_FALSE(duel.KeepsPlaces());
    EXPECT_EQ(duel.State().players.size(), 2u);
  }
  for (auto* const client : {&leader, &member}) duel.Leave(*client, false);
}

TEST_F(PartyReferee, DefeatEndsSoonerWithoutOrders) {
  for (const bool hasOrders : {false, true}) {
    OpenRoom();
    Begin(sample::kBossStage);
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
    if (hasOrders) room.Raise(leader, {static_cast<uint8_t>(EvCode::TargetInput), int16_t{1011}});
    world.Battles().ForceLoss();
    Pass(70);
    EXPECT_EQ(leader.Count(EvCode::BattleExit), 1) << "only the first battle is over";
  }
}

TEST_F(PartyReferee, SkillsWaitForNobodyAfterAVictoryWithoutOrders) {
  using Mode = messages::AutoMode;
  const auto choose = [this](Mode mode) {
    room.Raise(leader, {static_cast<uint8_t>(EvCode::AutoModeInput), static_cast<uint8_t>(mode)});
  };
  const auto skillsAtFirst = [&](bool hasOrder, Mode modeAtEnd = Mode::SemiAuto) {
    OpenRoom();
    Begin(sample::kBossStage);
    choose(Mode::SemiAuto);
    Show(leader, 1);
    Show(member, 1);
    world.Battles().isFrozen = false;
    leader.heard.clear();
    Pass(10);
    const int skills = leader.Count(EvCode::SkillCool);
    if (hasOrder) room.Raise(leader, {static_cast<uint8_t>(EvCode::TargetInput), int16_t{1011}});
    choose(modeAtEnd);
    for (const uint8_t wave : {1, 2, 3}) {
      Show(leader, wave);
      Show(member, wave);
      world.Battles().WinWave();
      Pass(5);
    }
    EXPECT_EQ(leader.Count(EvCode::BattleExit), 1);
    return skills;
  };
  EXPECT_EQ(skillsAtFirst(false), 0);
  EXPECT_GT(skillsAtFirst(true), 0);
  EXPECT_EQ(skillsAtFirst(false, Mode::FullAutoSwitchOff), 0) << "the player is back";
  EXPECT_EQ(skillsAtFirst(false), 0) << "the player has left full auto to use the skills";
}

TEST_F(PartyReferee, OnlyTheLeaderPaysForARequest) {
  constexpr int32_t kRequest = 3170101;
  constexpr uint32_t kPoster = 17011;
  auto& items = *world.Player(kMember).Get<proto::StoredData>().mutable_item()->mutable_list();
  const uint32_t posters = Stored().item().list().at(kPoster).quantity();
  items.erase(kPoster);
  Begin(kRequest);
  Show(leader, 1);
  Show(member, 1);
  world.Battles().ForceWin();
  Pass(10);
  EXPECT_EQ(member.Count(EvCode::BattleExit), 1);
  EXPECT_EQ(Stored().item().list().at(kPoster).quantity(), posters - 1);
}

TEST_F(PartyReferee, HelpersWinARaidOfADissolvedGuild) {
  BeginRaid(sample::kGuildDungeonStage, OpenGuildDungeon().raid_id());
  Show(leader, 1);
  Show(member, 1);
  world.Edit(sample::kMira, [](Request& request) { LeaveGuild(request, sample::kMira); });
  world.Battles().ForceWin();
  Pass(10);
  EXPECT_EQ(member.Count(EvCode::BattleExit), 1);
}

TEST_F(PartyReferee, HelpersAreThoseWhoAttackedFromOutsideTheGuild) {
  constexpr int32_t kBeast = 3100012;
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Await(net::DungeonHolyBeastApi::Summon(kBeast));
  uint32_t raidId = 0;
  world.Edit(sample::kMira, [&](Request& request) { raidId = FindOpenRaid(request, kBeast); });
  BeginRaid(kBeast, raidId);
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  world.Edit(0, [](Request& request) {
    LeaveGuild(request, sample::kMira);
    EnterGuild(request, 1, kMember, proto::GuildMemberRole::Member);
  });
  world.Battles().ForceWin();
  Pass(10);
  for (const uint64_t id : {uint64_t{sample::kMira}, kMember}) {
    const auto& history = world.Player(id).Get<proto::RaidHistoryResponse>().list();
    ASSERT_EQ(history.size(), 1) << id;
    EXPECT_EQ(history.at(0).rewards().contains(proto::RewardType::Help), id == kMember);
  }
}

TEST_F(PartyReferee, DisconnectedPlayerKeepsPlaceAndRewards) {
  const auto coins = [this] { return world.Player(kMember).Get<proto::StoredData>().player().dodo(); };
  const auto before = coins();
  Begin(3170101);
  Show(leader, 1);
  room.Leave(member, true);
  Pass(10);
  EXPECT_FALSE(room.ReasonToRefuse(member.userId, true)) << "they may resume";
  world.Battles().ForceWin();
  Pass(10);
  EXPECT_GT(coins(), before);
  ASSERT_FALSE(room.ReasonToRefuse(member.userId, true)) << "they may return to see the result";
  room.Enter(member, {}, false);
  room.Raise(member, {static_cast<uint8_t>(EvCode::ResumeEntry), {}});
  EXPECT_EQ(member.result, messages::BattleResultType::Win);
}

// The leader's client is changed, and Mira is a member.
TEST_F(PartyReferee, NextBattleCannotTakeAwayTheResultOfTheLast) {
  static constexpr int32_t kStage = sample::kOneWaveStage;
  world.Battles().findParty = [](auto&) { return Battles::Party{kMember, kStage}; };
  const auto begin = [this] {
    room.Raise(member, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", kStage}}});
  };
  begin();
  Win();
  begin();
  EXPECT_EQ(leader.Count(EvCode::BattleEnter), 1);
  uint32_t cleared = 0;
  const rx::Guard listening(
      net::BattleApi::ObserveStageCleared().Subscribe([&](uint32_t stageId) { cleared = stageId; }));
  Await(net::BattleApi::Clear("party", false));
  EXPECT_EQ(cleared, uint32_t{kStage});
}

TEST_F(PartyReferee, MembersDontWaitForeverForAClientThatIsNeverReady) {
  Begin(sample::kBossStage);
  Show(member, 1);
  Pass(130);
  EXPECT_EQ(member.Count(EvCode::BattleWaveStart), 1);
}

TEST_F(PartyReferee, PlayerWhoMissedTheEndSeesTheResult) {
  Begin(3170101);
  Win();
  leader.result.reset();  // the connection hung, so the event was lost
  room.Leave(leader, true);
  room.Enter(leader, {}, false);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::ResumeEntry), {}});
  EXPECT_EQ(leader.result, messages::BattleResultType::Win);
  EXPECT_EQ(leader.Count(EvCode::AppError), 0);
}

TEST_F(PartyReferee, ResumeOffersTheLatestBattle) {
  Begin(sample::kBossStage);
  room.Leave(leader, true);
  realtime::ServerRoom next{"next", {}, 60'000};
  next.SetPlugin(std::make_unique<Referee>(next, world.Battles()));
  next.Enter(leader, {}, true);
  next.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", sample::kBossStage}}});
  Pass(61);  // the old room no longer keeps their place
  EXPECT_EQ(Stored().battle_member().room_id(), "next");
  EXPECT_EQ(Stored().battle_member().status(), "open");
  next.Leave(leader, false);
}

TEST_F(PartyReferee, LateEndKeepsTheNewerResult) {
  constexpr uint32_t kOld = sample::kBossStage, kNext = sample::kOneWaveStage;  // one wave
  Begin(kOld);
  Show(member, 1);
  room.Leave(leader, true);
  realtime::ServerRoom next{"next", {}, 60'000};
  next.SetPlugin(std::make_unique<Referee>(next, world.Battles()));
  next.Enter(leader, {}, true);
  next.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", int32_t{kNext}}}});
  next.Change(leader, protocol::SetProperties{false, realtime::PlayerProperty::Clear().SetBattleWave(1).Properties()});
  world.Battles().ForceWin();
  for (int64_t step = 0; step < 50; ++step) next.Step(100 * step);
  ASSERT_EQ(leader.Count(EvCode::BattleExit), 1);

  for (uint8_t wave = 1; wave <= 3; ++wave) {
    Show(member, wave);
    Pass(5);
  }
  ASSERT_EQ(member.Count(EvCode::BattleExit), 1);
  uint32_t cleared = 0;
  const rx::Guard listening(
      net::BattleApi::ObserveStageCleared().Subscribe([&](uint32_t stageId) { cleared = stageId; }));
  Await(net::BattleApi::Clear("next", false));
  EXPECT_EQ(cleared, kNext);
  next.Leave(leader, false);
}

TEST_F(PartyReferee, ArenaBattleEndsWithoutATryLeft) {
  support::SetTimeOfDay(world, {12, 0, 0});
  world.Player().Merge("proto.ArenaOpponentResponse { list { opponent { player_summary { player_id: 59001 } } } }");
  room.Leave(member, false);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter),
                      realtime::Table{{"stage_id", sample::kArenaStage}, {"opponent_id", int64_t{sample::kThessaly}}}});
  world.Edit(sample::kMira, [](Request& request) {
    const auto stage = master::Find<pmaster::Stage>(sample::kArenaStage);
    while (HasTry(request, *stage)) SpendTry(request, *stage);
  });
  Show(leader, 1);
  Pass(1);
  world.Battles().ForceWin();
  Pass(10);
  EXPECT_EQ(leader.Count(EvCode::BattleExit), 1);
}

TEST_F(PartyReferee, HeroTrialPaysAfterItsLastBattle) {
  const auto trials = [this] { return Stored().contents_hero().list(); };
  const auto exp = [this] { return Stored().job().list().at(1).exp(); };
  const uint64_t before = exp();
  Stored().mutable_vip()->set_rank(0);
  const auto win = [this](int32_t stageId) {
    Begin(stageId);
    Show(leader, 1);
    Show(member, 1);
    world.Battles().ForceWin();
    Pass(10);
  };
  win(3700111);
  EXPECT_EQ(exp(), before);
  OpenRoom();
  win(3700112);
  EXPECT_EQ(exp(), before + 660) << "for both battles, with a tenth more for a party of two";
  EXPECT_EQ(trials().size(), 1u);
  EXPECT_FALSE(trials().begin()->second.free_used_at().empty());
}

TEST_F(PartyReferee, WarSendsShotsAndEndsItsBattles) {
  for (const uint8_t team : {0, 1}) {
    const auto side = team == 0 ? gvg::eTeam::Red : gvg::eTeam::Blue;
    const auto fight = AttackInWar(side);
    OpenRoom();
    BeginWarBattle(fight);
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
    for (const bool isMadeUp : {true, false}) {
      if (!isMadeUp) fight->AddSupport(side, 10101);
      room.Raise(leader, {static_cast<uint8_t>(EvCode::SupportSkill),
                          realtime::Table{{"team", int32_t{team}}, {"skill_id", 10101}}});
      EXPECT_EQ(member.Count(EvCode::SupportSkill), isMadeUp ? team : team + 1);
    }
    EXPECT_LT(world.Battles().LastFight()->HpRate(team != 0), 1);
    war->rules.End(gvg::eWarEndReason::TimeUp, gvg::eTeam::None);
    room.Raise(leader, {static_cast<uint8_t>(EvCode::GvgSettle), {}});
    EXPECT_EQ(member.Count(EvCode::BattleExit), team + 1);
    // The result is for team 0.
    EXPECT_EQ(member.result, team == 0 ? messages::BattleResultType::Win : messages::BattleResultType::Lose);
  }
}

// Each has those of their castle, and the attacker one more.
TEST_F(PartyReferee, WarFightersHaveTheirSidesBonuses) {
  using character::Parameter;
  war.emplace(std::vector<uint64_t>{Stored().player().id(), kMember});
  war->rules.Meet(0, 1);
  BeginWarBattle(war->FightOf(0));
  const Fight& fight = *world.Battles().LastFight();
  for (const uint64_t id : {Stored().player().id(), kMember}) {
    const auto plain = world.Battles().DeckOf(id, 1, fight.stage).Front().stats;
    const auto raised = std::ranges::find(fight.decks, id, &FightingDeck::OwnerId)->Front().stats;
    EXPECT_EQ(raised.Get(Parameter::Hp), plain.Get(Parameter::Hp) + 300);
    EXPECT_EQ(raised.Get(Parameter::PhyAtk), plain.Get(Parameter::PhyAtk) + (id == kMember ? 0 : 100));
  }
}

TEST_F(PartyReferee, FailedPayoutDoesNotAffectOtherPlayers) {
  static constexpr uint32_t kReward = sample::kWhetstone;
  const support::ExpectedError error("parameter 'jobId'");
  const auto held = [this](uint64_t id) {
    return (*world.Player(id).Get<proto::StoredData>().mutable_item()->mutable_list())[kReward].quantity();
  };
  const uint32_t leadersBefore = held(7), membersBefore = held(kMember);
  Begin(sample::kOneWaveStage);
  Show(leader, 1);
  Show(member, 1);
  world.Player(7).Get<proto::StoredData>().mutable_player()->set_job_id(9999);
  world.Battles().ForceWin();
  Pass(10);
  EXPECT_EQ(member.result, messages::BattleResultType::Win);
  EXPECT_EQ(held(7), leadersBefore);
  EXPECT_GT(held(kMember), membersBefore);
}

TEST_F(PartyReferee, RiskIsTheLeadersOrTheHighestOfMatchedPlayers) {
  const auto riskOf = [this](uint64_t id) -> puser::ContentsRiskDungeon& {
    return world.Player(id).Get<proto::StoredData>().mutable_contents_risk_dungeon()->mutable_list()->at(21001);
  };
  riskOf(7).set_risk(1);
  riskOf(kMember).set_risk(3);
  Begin(sample::kRiskStage);
  Win();
  EXPECT_EQ(world.Player(kMember).Get<proto::BattleClear>().risk_dungeon_point().total(), 100u);
  EXPECT_EQ(riskOf(7).risk(), 2u);
  EXPECT_EQ(riskOf(kMember).risk(), 4u);

  world.Battles().findParty = [](auto&) { return Battles::Party{sample::kMira, sample::kRiskStage, true}; };
  OpenRoom();
  Begin(sample::kRiskStage);
  EXPECT_EQ(world.Battles().LastFight()->risk, 4u);
}

TEST_F(PartyReferee, NextBattleDoesNotWaitForAnEarlierNewcomer) {
  const auto begin = [this] {
    Begin(sample::kOneWaveStage);
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
  };
  world.Battles().AddGuest();
  begin();
  for (const auto* client : {&leader, &member}) room.Raise(*client, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  begin();
  Pass(11);  // longer than the room waits for a client
  EXPECT_EQ(leader.Count(EvCode::BattleWaveStart), 2);
}

TEST_F(PartyReferee, RaidPaysEarlierAttackers) {
  constexpr uint64_t kOnlooker = 8;
  world.AddPlayer(kOnlooker);
  Begin(sample::kRaidStage);
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  RaidOn(sample::kRaidStage).attackers.at(kMember).damage = 1;
  RaidOn(sample::kRaidStage).attackers[kOnlooker].damage = 0;
  room.Raise(member, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  world.Battles().ForceWin();
  Pass(10);
  for (const uint64_t id : {Stored().player().id(), kMember}) {
    const auto& history = world.Player(id).Get<proto::RaidHistoryResponse>().list();
    ASSERT_EQ(history.size(), 1) << id;
    EXPECT_TRUE(history.at(0).result());
    EXPECT_FALSE(history.at(0).rewards().empty());
  }
  EXPECT_EQ(world.Player(kOnlooker).Get<proto::RaidHistoryResponse>().list_size(), 0);
  EXPECT_FALSE(world.Player().Get<proto::BattleClear>().damage_ranking().empty());
}

TEST_F(PartyReferee, RaidAttackersAreToldOfItsEscape) {
  BeginRaid(sample::kGuildDungeonStage, OpenGuildDungeon().raid_id());
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  RaidOn(sample::kGuildDungeonStage).attackers.at(kMember).damage = 1;
  for (const auto* client : {&leader, &member}) room.Raise(*client, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  support::SetTimeOfDay(world, {12, 0, 0}, 8);
  const auto history = [this] { return world.Player(kMember).Get<proto::RaidHistoryResponse>(); };
  WaitUntil([&] { return history().list_size() > 0; });
  EXPECT_FALSE(history().list(0).result());
}

// A victory over a boss that has escaped would count for nothing.
TEST_F(PartyReferee, RaidThatIsOverEndsItsBattlesAndBeginsNone) {
  constexpr uint32_t kDungeon = 913;
  constexpr int32_t kBossOfDungeon = 3909131, kBeast = 3100012;
  support::GoToWeekday(world, engine::DayOfWeek::Wednesday);
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  const struct {
    const char* how;
    int32_t stageId;
    std::function<void()> open, end;
  } cases[] = {
      {"the guild gives up", kBossOfDungeon, [this] { Await(net::DungeonGuildApi::Open(kDungeon)); },
       [this] { Await(net::DungeonGuildApi::Retier(kDungeon)); }},
      {"the dungeon's time is up", kBossOfDungeon, [this] { Await(net::DungeonGuildApi::Open(kDungeon)); },
       [this] { world.SetUnixNow(world.UnixNow() + 86'400); }},
      {"the holy beast's time is up", kBeast, [this] { Await(net::DungeonHolyBeastApi::Summon(kBeast)); },
       [this] { world.SetUnixNow(world.UnixNow() + 86'400); }},
  };
  for (const auto& c : cases) {
    c.open();
    uint32_t raidId = 0;
    world.Edit(sample::kMira, [&](Request& request) { raidId = FindOpenRaid(request, c.stageId); });
    BeginRaid(c.stageId, raidId);
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
    ASSERT_TRUE(room.KeepsPlaces()) << c.how;
    c.end();
    world.SetUnixNow(world.UnixNow() + 1);
    world.Battles().EndEscapedRaids();
    const int victories = member.Count(EvCode::BattleExit);
    Pass(1);
    EXPECT_EQ(std::exchange(member.error, {}), messages::MultiplayErrorCode::RaidClosed) << c.how;
    EXPECT_EQ(member.Count(EvCode::BattleExit), victories);
    EXPECT_EQ(Stored().battle_member().status(), "close") << c.how << ": there is nothing to come back to";

    leader.error.reset();
    BeginRaid(c.stageId, raidId);
    EXPECT_EQ(leader.error, messages::MultiplayErrorCode::RaidClosed) << c.how << " before the battle";
  }
}

// The boss also counts as defeated if its guild gives up while its fall is shown.
TEST_F(PartyReferee, AllPartiesWinTheRaidWhoseBossOneOfThemFells) {
  const auto raid = OpenGuildDungeon();
  constexpr uint64_t kOther = 21;
  world.AddPlayer(kOther);
  world.Player(kOther).Get<proto::StoredData>().mutable_guild_info()->set_guild_id(raid.guild_id());
  realtime::ServerRoom elsewhere{"elsewhere", {}, 60'000};
  elsewhere.SetPlugin(std::make_unique<Referee>(elsewhere, world.Battles()));
  Client other;
  other.userId = std::to_string(kOther);
  elsewhere.Enter(other, {}, true);
  const auto stepBoth = [&](int seconds) {
    for (int step = 0; step < 10 * seconds; ++step) {
      now += 100;
      for (auto* const each : {&room, &elsewhere}) each->Step(now);
    }
  };

  const realtime::Table entry{{"stage_id", sample::kGuildDungeonStage},
                              {"raid_id", static_cast<int32_t>(raid.raid_id())}};
  room.Remove(member.actorNr);
  for (const auto* const client : {&leader, &other}) {
    client->room->Raise(*client, {static_cast<uint8_t>(EvCode::BattleEnter), entry});
    Show(*client, 1);
  }
  stepBoth(1);
  for (const uint64_t id : {Stored().player().id(), kOther})
    RaidOn(sample::kGuildDungeonStage).attackers.at(id).damage = 1;
  RaidOn(sample::kGuildDungeonStage).hp = 0;
  elsewhere.Step(now += 100);
  Await(net::DungeonGuildApi::Retier(kGuildDungeon));
  world.SetUnixNow(world.UnixNow() + 1);
  world.Battles().EndEscapedRaids();
  stepBoth(10);
  for (const auto* const client : {&leader, &other}) {
    EXPECT_EQ(client->result, messages::BattleResultType::Win);
    const auto& history = world.Player(std::stoull(client->userId)).Get<proto::RaidHistoryResponse>().list();
    ASSERT_EQ(history.size(), 1);
    EXPECT_TRUE(history.at(0).result());
  }
  elsewhere.Leave(other, false);
}

TEST_F(PartyReferee, NeighboursOfAPublicRaidHitAsHardAsItsPlayers) {
  world.Battles().isFrozen = false;
  Begin(kLongRaid);
  Show(leader, 1);
  Show(member, 1);
  const auto damage = [this](bool ofPlayers) {
    int64_t sum = 0;
    for (const auto& [id, attacker] : RaidOn(kLongRaid).attackers)
      if ((id == std::stoull(leader.userId) || id == kMember) == ofPlayers) sum += attacker.damage;
    return static_cast<double>(sum);
  };
  const double before = damage(false);
  Pass(15);
  EXPECT_NEAR((damage(false) - before) / (damage(true) / 2), kHelpOfNeighbours, 1.5);
  world.Battles().ForceLoss();
  Pass(2);
  const double afterDefeat = damage(false);
  Pass(5);
  EXPECT_EQ(damage(false), afterDefeat);
}

TEST_F(PartyReferee, RaidIsSavedDuringTheBattle) {
  Begin(sample::kRaidStage);
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  Raid& raid = RaidOn(sample::kRaidStage);
  raid.hp -= 1000;
  raid.attackers.at(kMember).damage = 1000;
  Pass(10);
  std::vector<Raid> saved;
  world.Edit(0, [&saved](Request& request) { saved = UnsettledRaids(request); });
  ASSERT_EQ(saved.size(), 1u);
  EXPECT_EQ(saved.front().hp, raid.hp);
  EXPECT_EQ(saved.front().attackers.at(kMember).damage, 1000);
}

TEST_F(PartyReferee, ResultRanksAllMembersAndPaysReliefPoints) {
  for (auto& [id, job] : *world.Player(kMember).Get<proto::StoredData>().mutable_job()->mutable_list())
    job.set_level(5);
  ChangePlayer("mercenary_hire { list { key: 59103 value { mercenary_id: 59103 expired_at: '7fffffff' } } }");
  Client bot;
  bot.isBot = true;
  bot.userId = "59101";
  room.Enter(bot, BattleGuests::Properties(), false);
  world.Battles().findParty = [](auto&) { return Battles::Party{kMember, sample::kOneWaveStage}; };
  room.Raise(member, {static_cast<uint8_t>(EvCode::BattleEnter), realtime::Table{{"stage_id", sample::kOneWaveStage}}});
  const uint32_t points = Stored().relief_point().point();
  Win();
  const auto& clear = world.Player().Get<proto::BattleClear>();
  EXPECT_EQ(clear.contribution_ranking_size(), 3);
  EXPECT_EQ(clear.member().size(), 2u) << "without the player, and no mercenary comes along with a party";
  EXPECT_TRUE(clear.relief().is_first_clear());
  EXPECT_EQ(clear.relief().beginner_count(), 1u);
  EXPECT_EQ(Stored().relief_point().point(), points + 11);
}

TEST_F(PartyReferee, MercenariesJoinSinglePlayersOnPartyStages) {
  room.Remove(member.actorNr);
  ChangePlayer(
      "mercenary_hire { list { key: 59103 value { mercenary_id: 59103 expired_at: '7fffffff' } }"
      " list { key: 59002 value { mercenary_id: 59002 expired_at: '1' } } }");
  const auto alliesOn = [this](int32_t stage) {
    Begin(stage);
    const size_t allies = world.Battles().LastFight()->Team(true).size();
    room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
    return allies;
  };
  EXPECT_EQ(alliesOn(sample::kBossStage), 2u);
  EXPECT_EQ(alliesOn(sample::kOneWaveStage), 1u);
}

TEST_F(PartyReferee, ArenaUsesTheRegisteredDeck) {
  support::SetTimeOfDay(world, {12, 0, 0});
  room.Remove(member.actorNr);
  const auto power = [this] {
    room.Raise(leader,
               {static_cast<uint8_t>(EvCode::BattleEnter),
                realtime::Table{{"stage_id", sample::kArenaStage}, {"opponent_id", int64_t{sample::kThessaly}}}});
    const auto ofTeam = world.Battles().LastFight()->Find(1)->power;
    room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
    return ofTeam;
  };
  const auto strong = power();
  const auto current = CurrentDeck(Stored());
  auto weaker = current;
  weaker.set_id(current.id() + 1'000'000);
  weaker.set_idx(current.idx() + 50);
  weaker.set_line1_main_rear(0);
  (*Stored().mutable_job_deck()->mutable_list())[weaker.id()] = weaker;
  Stored().mutable_arena()->set_job_deck_id(weaker.id());
  EXPECT_LT(power(), strong);
}

TEST_F(PartyReferee, MercenaryUsesTheHiredDeck) {
  room.Remove(member.actorNr);
  ChangePlayer("player { dodo: 100000 }");
  world.AddPlayer(21);
  Await(net::MercenaryApi::Hire(21, 12));
  const auto powerInBattle = [this] {
    Begin(sample::kBossStage);
    room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
    return world.Battles().LastFight()->Find(2)->power;
  };
  const auto hired = powerInBattle();
  auto& owner = world.Player(21).Get<proto::StoredData>();
  for (auto& [id, deck] : *owner.mutable_job_deck()->mutable_list()) deck.set_line1_main_rear(0);
  EXPECT_EQ(powerInBattle(), hired);
}

TEST_F(PartyReferee, MercenaryStaysWhenOwnerDeletesTheirData) {
  room.Remove(member.actorNr);
  ChangePlayer("player { dodo: 100000 }");
  uint64_t owner = 0;
  world.Edit(0, [&owner](Request& request) { owner = request.World().database.OpenAccount("elsewhere"); });
  Await(net::MercenaryApi::Hire(owner, 12));
  world.Edit(owner, [owner](Request& request) { request.DeletePlayer(owner); });
  Begin(sample::kBossStage);
  const Fight& fight = *world.Battles().LastFight();
  ASSERT_EQ(fight.Team(true).size(), 2u);
  EXPECT_EQ(fight.Find(2)->power, fight.Find(1)->power) << "a copy of the same player";
}

// Each time the boss falls, and the guild can fight the next one.
TEST_F(PartyReferee, PlayersWhoDeleteTheirDataStopNobody) {
  const uint64_t guildId = OpenGuildDungeon().guild_id();
  const auto dungeon = [this, guildId] {
    return *std::ranges::find_if(world.Shared().Get<pmisc::GuildDungeonList>().list(), [guildId](const auto& each) {
      return each.guild_id() == guildId && each.guild_dungeon_id() == kGuildDungeon;
    });
  };
  enum Moment { BeforeEntry, BeforeFirstWave, InBattle };
  int32_t stageId = sample::kGuildDungeonStage;
  const std::pair<Moment, std::vector<uint64_t>> cases[] = {
      {BeforeEntry, {kMember}}, {BeforeFirstWave, {kMember}}, {InBattle, {sample::kMira, kMember}}};
  const auto enter = [this, guildId](uint64_t id) {
    world.Edit(0, [=](Request& request) { EnterGuild(request, guildId, id, proto::GuildMemberRole::Member); });
  };
  enter(sample::kFenwick);  // keeps the guild when both players have left
  for (const auto& [moment, players] : cases) {
    SCOPED_TRACE(moment);
    const auto pass = [&, &leaving = players, last = moment](Moment now) {
      if (now != last) return;
      for (const uint64_t id : leaving) {
        world.Edit(0, [id](Request& request) {
          LeaveGuild(request, id);
          request.DeletePlayer(id, "elsewhere");
        });
      }
    };
    world.AddPlayer(kMember).Get<proto::StoredData>().clear_guild_info();
    enter(kMember);
    OpenRoom();
    pass(BeforeEntry);
    BeginRaid(stageId, dungeon().raid_id());
    pass(BeforeFirstWave);
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
    pass(InBattle);
    world.Battles().WinWave();
    Pass(10);
    EXPECT_EQ(dungeon().last_clear_stage_id(), static_cast<uint32_t>(stageId++));
  }
}

// A client that loads the battle again sets its speed, or goes on with its tutorial, before it follows the battle. It
// waits for the answer.
TEST_F(PartyReferee, MasterWhoReconnectsIsAnswered) {
  Begin(static_cast<int32_t>(master::TutorialStage::Battle1()));
  room.Leave(leader, true);
  room.Enter(leader, {}, false);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::ResumeEntry), {}});
  const std::pair<EvCode, realtime::Content> inputs[] = {
      {EvCode::SpeedInput, uint8_t{2}},
      {EvCode::TimeControlInput, true},
      {EvCode::Tutorial, std::vector<int32_t>{static_cast<int32_t>(messages::TutorialType::FreePlay), 1}}};
  for (const auto& [code, content] : inputs) {
    room.Raise(leader, {static_cast<uint8_t>(code), content});
    EXPECT_EQ(leader.Count(code), 1) << static_cast<int>(code);
  }
}

TEST_F(PartyReferee, JoiningPlayerGetsTheSpeed) {
  Begin(sample::kBossStage);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::SpeedInput), uint8_t{2}});
  const int before = member.Count(EvCode::SpeedInput);
  room.Raise(member, {static_cast<uint8_t>(EvCode::MidwayReady), uint8_t{1}});
  EXPECT_EQ(member.Count(EvCode::SpeedInput), before + 1);
}

TEST_F(PartyReferee, ClientThatLoadsTheBattleIsToldWhoJoinedAndLeftMeanwhile) {
  Begin(sample::kRaidStage);
  const auto rejoin = [this](const Client& client) {
    for (const auto code : {EvCode::BattleRetire, EvCode::IntrudeEntry})
      room.Raise(client, {static_cast<uint8_t>(code), {}});
  };
  rejoin(leader);
  leader.heard.clear();
  rejoin(member);
  const auto ask = [this] { room.Raise(leader, {static_cast<uint8_t>(EvCode::MidwayReady), uint8_t{1}}); };
  ask();
  for (const auto code : {EvCode::BattleRetire, EvCode::IntrudeRequest, EvCode::IntrudeJoin})
    EXPECT_EQ(leader.Count(code), 1) << static_cast<int>(code);
  EXPECT_EQ(leader.Count(EvCode::CharacterPropertySync), 0) << "it loads the newcomer first";
  ask();
  EXPECT_EQ(leader.Count(EvCode::IntrudeRequest), 1);
  EXPECT_GT(leader.Count(EvCode::CharacterPropertySync), 0);
}

TEST_F(PartyReferee, ExceptionEndsTheBattleWithAMessage) {
  const support::ExpectedError error("A battle ends early");
  BeginWarBattle(AttackInWar());
  Show(leader, 1);
  Show(member, 1);
  war->Change().RemovePlayer(0);  // the war's reports fail from now on
  Pass(10);
  EXPECT_EQ(member.Count(EvCode::AppError), 1);
}

TEST_F(PartyReferee, WarMonstersKeepTheirHpBetweenBattles) {
  const auto fight = AttackInWar();
  auto& mill = *war->Change().GetFacility(war->Mill());
  mill.hp = mill.maxHp / 2;
  BeginWarBattle(fight);
  Show(leader, 1);
  Show(member, 1);
  Pass(5);
  EXPECT_NEAR(world.Battles().LastFight()->HpRate(false), 0.5, 0.01);
  EXPECT_GE(std::ranges::count(war->sent, gvg::eCom::BattleInfo), 4);
}

TEST_F(PartyReferee, ThreePlayersDefendABuildingWithItsMonsters) {
  constexpr uint64_t kDefenders[] = {sample::kTamsin, sample::kGarrick, sample::kNoor};
  war.emplace(std::vector<uint64_t>{Stored().player().id(), kDefenders[0], 101, kDefenders[1], 102, kDefenders[2]});
  const int mill = war->Mill();
  war->Change().GetFacility(mill)->occupiedTeam = gvg::eTeam::Blue;
  const auto fight = war->Attack(mill);
  room.Remove(member.actorNr);
  BeginWarBattle(fight);
  const size_t monsters = world.Battles().LastFight()->Team(false).size();
  Client defenders[3];
  for (size_t i = 0; i < std::size(kDefenders); ++i) {
    war->Change().JoinToBattle(fight->Battle().battleId, static_cast<int>(2 * i + 1));
    Client& defender = defenders[i];
    defender.userId = std::to_string(kDefenders[i]);
    defender.isBot = true;
    room.Enter(defender, BattleGuests::Properties(0), false);  // the war decides the side, not the client
    for (const auto code : {EvCode::IntrudeEntry, EvCode::GvgIntrudeEntry})
      room.Raise(defender, {static_cast<uint8_t>(code), {}});
  }
  EXPECT_EQ(world.Battles().LastFight()->Team(false).size(), monsters + 3);
}

// The attacker's client should wait for the other, but a changed one doesn't.
TEST_F(PartyReferee, DuelBeginsOnceTheAttackedPlayerIsThere) {
  war.emplace(std::vector<uint64_t>{Stored().player().id(), kMember});
  war->rules.Meet(0, 1);
  const auto duel = war->FightOf(0);
  room.Remove(member.actorNr);  // still on the way
  world.Battles().ForceWin();
  for (const bool isThere : {false, true}) {
    if (isThere) room.Enter(member, {}, false);
    BeginWarBattle(duel);
    Show(leader, 1);
    if (isThere) Show(member, 1);
    Pass(10);
    EXPECT_EQ(war->Model().GetPlayer(1)->IsDead(), isThere);
  }
}

TEST_F(PartyReferee, WarFightersKeepTheirHpBetweenBattles) {
  const auto fight = AttackInWar();
  war->Change().GetPlayer(0)->deck.UpdateHpMpWithRate(0, {0.5f, 1});
  war->Change().GetPlayer(2)->deck.UpdateHpMpWithRate(0, {1000, 1000});  // their equipment was better
  BeginWarBattle(fight);
  const auto rateOf = [this](uint64_t playerId) {
    return std::ranges::find(world.Battles().LastFight()->decks, playerId, &FightingDeck::OwnerId)->Front().HpRate();
  };
  EXPECT_NEAR(rateOf(Stored().player().id()), 0.5, 0.01);
  EXPECT_EQ(rateOf(kMember), 1);
}

// The leader's companion shares 5 % of HP with everybody else on the leader's side.
TEST_F(PartyReferee, PartySkillsReachBothSidesOfAWarAndLatecomers) {
  const auto plain = Stored().equipment().list().at(502);
  const auto share = [&](bool isShared) {
    auto& companion = Stored().mutable_equipment()->mutable_list()->at(502) = plain;
    if (!isShared) return;
    companion.set_rarity(6);
    companion.set_limit_break(5);
  };
  const auto hpOf = [this](uint64_t playerId) {
    return std::ranges::find(world.Battles().LastFight()->decks, playerId, &FightingDeck::OwnerId)->Front().MaxHp();
  };
  for (const auto side : {gvg::eTeam::Red, gvg::eTeam::Blue}) {
    int32_t alone = 0;
    for (const bool isShared : {false, true}) {
      share(isShared);
      OpenRoom();
      BeginWarBattle(AttackInWar(side));
      if (!isShared) alone = hpOf(kMember);
      EXPECT_NEAR(hpOf(kMember), alone * (isShared ? 1.05 : 1), 2) << static_cast<int>(side);
      Show(leader, 1);
      Show(member, 1);
      Pass(1);
      war->rules.End(gvg::eWarEndReason::TimeUp, gvg::eTeam::None);
      room.Raise(leader, {static_cast<uint8_t>(EvCode::GvgSettle), {}});
    }
  }

  world.Battles().findWarFight = [](auto&) { return nullptr; };
  OpenRoom();
  room.Remove(member.actorNr);
  Begin(sample::kBossStage);
  Show(leader, 1);
  Pass(1);
  const int32_t before = hpOf(Stored().player().id());
  leader.heard.clear();
  world.Battles().AddGuest();  // with the same deck
  Pass(1);
  EXPECT_NEAR(hpOf(Stored().player().id()), before * 1.05, 2);
  EXPECT_EQ(world.Battles().LastFight()->decks.back().Front().MaxHp(), hpOf(Stored().player().id()));
  EXPECT_GT(leader.Count(EvCode::CharacterPropertySync), 0) << "the screen shows it";
}

// Clients that load the battle ignore all changes of its characters.
TEST_F(PartyReferee, HpRaisedWhileAClientLoadsAreShownWhenTheWaveStarts) {
  Begin(sample::kBossStage);
  auto& companion = Stored().mutable_equipment()->mutable_list()->at(502);
  companion.set_rarity(6);
  companion.set_limit_break(5);  // it shares HP now
  for (const auto code : {EvCode::BattleRetire, EvCode::IntrudeEntry})
    room.Raise(leader, {static_cast<uint8_t>(code), {}});
  member.heard.clear();
  Show(member, 1);
  Pass(1);
  EXPECT_EQ(member.Count(EvCode::BattleWaveStart), 1);
  EXPECT_GT(member.Count(EvCode::CharacterPropertySync), 0);
}

// Bots have no client, which would pass on a war's events.
TEST_F(PartyReferee, BotIsNotRoomMasterBesideAPlayer) {
  realtime::ServerRoom hall{"hall", {}, 60'000};
  Client bot, player;
  bot.isBot = true;
  bot.userId = "59101";
  player.userId = "21";
  hall.Enter(bot, BattleGuests::Properties(), true);
  hall.Enter(player, {}, false);
  EXPECT_EQ(hall.State().masterClientId, player.actorNr);
}

TEST_F(PartyReferee, RaidBossFelledElsewhereFallsHere) {
  Begin(sample::kRaidStage);
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  leader.heard.clear();
  RaidOn(sample::kRaidStage).hp = 0;
  Pass(10);
  const auto when = [this](EvCode code) { return std::ranges::find(leader.heard, code) - leader.heard.begin(); };
  EXPECT_LT(when(EvCode::CharacterPropertyChanged), when(EvCode::RaidBattleStatusSync))
      << "the clients jump to the health that they know";
  EXPECT_LT(when(EvCode::RaidBattleStatusSync), when(EvCode::BattleExit));
  EXPECT_EQ(leader.Count(EvCode::BattleExit), 1);
}

TEST_F(PartyReferee, RaidDamageIsKeptAfterAReconnect) {
  const uint64_t id = std::stoull(leader.userId);
  world.Battles().isFrozen = false;
  Begin(kLongRaid);
  Show(leader, 1);
  Show(member, 1);
  room.Raise(leader,
             {static_cast<uint8_t>(EvCode::AutoModeInput), static_cast<uint8_t>(messages::AutoMode::FullAutoSwitchOn)});
  Pass(8);
  const int64_t dealt = RaidOn(kLongRaid).attackers.at(id).damage;
  ASSERT_GT(dealt, 0);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  room.Raise(leader, {static_cast<uint8_t>(EvCode::IntrudeEntry), {}});
  Pass(1);
  EXPECT_GE(RaidOn(kLongRaid).attackers.at(id).damage, dealt);
}

TEST_F(PartyReferee, EntryIgnoresWavesAndRefusesLockedStages) {
  constexpr int32_t kStage = sample::kBossStage, kFrogs = 2900001;
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleEnter),
                      realtime::Table{{"stage_id", kStage}, {"wave_id", kFrogs}, {"opponent_id", int64_t{59001}}}});
  EXPECT_EQ(world.Battles().LastFight()->waves.size(), 3u);
  EXPECT_EQ(world.Battles().LastFight()->opponentId, 0u);
  for (const auto* client : {&leader, &member}) room.Raise(*client, {static_cast<uint8_t>(EvCode::BattleRetire), {}});

  world.Player(sample::kMira).Get<proto::StoredData>().mutable_contents()->clear_list();
  Begin(kStage);
  EXPECT_EQ(leader.Count(EvCode::BattleEnter), 1);
  EXPECT_EQ(leader.Count(EvCode::AppError), 1);
}

// Entries that only a changed client sends. None of them begins a battle.
TEST_F(PartyReferee, RefusesForgedEntries) {
  constexpr int32_t kStory = sample::kOneWaveStage, kBeast = 3910101;
  messages::GvgEntryRequest war{sample::kFirstBattle, 3, 1, messages::GvgBattleType::PvE};
  war.gvgWaveId = sample::kWarWave;
  const auto stage = [](int32_t id) { return realtime::Table{{"stage_id", id}}; };
  support::SetTimeOfDay(world, {12, 0, 0});
  const struct {
    const char* what;
    Client* from;
    EvCode code;
    realtime::Content content;
  } cases[] = {
      {"a member begins the party's battle", &member, EvCode::BattleEnter, stage(kStory)},
      {"a war's battle without a war", &leader, EvCode::GvgEntry, war},
      {"a holy beast that nobody has summoned", &leader, EvCode::BattleEnter, stage(kBeast)},
      {"a guild's dungeon that isn't open", &leader, EvCode::BattleEnter, stage(sample::kGuildDungeonStage)},
      {"no stage at all", &leader, EvCode::BattleEnter, stage(1)},
      {"an opponent whom the arena hasn't offered", &leader, EvCode::BattleEnter,
       realtime::Table{{"stage_id", sample::kArenaStage}, {"opponent_id", int64_t{sample::kThessaly}}}},
  };
  for (const auto& c : cases) {
    if (&c == std::end(cases) - 1) room.Leave(member, false);  // the arena is for one player
    room.Raise(*c.from, {static_cast<uint8_t>(c.code), c.content});
    EXPECT_FALSE(room.KeepsPlaces()) << c.what;
    EXPECT_NE(Stored().battle_member().status(), "open") << c.what << ": there is nothing to come back to";
  }
  EXPECT_EQ(leader.Count(EvCode::BattleEnter), 0);
}

TEST_F(PartyReferee, GuildRaidAdmitsHelpersAfterACall) {
  constexpr uint64_t kCaller = sample::kTamsin;
  const auto raid = OpenGuildDungeon();
  world.Player(kCaller).Get<proto::StoredData>().mutable_guild_info()->set_guild_id(raid.guild_id());
  Stored().clear_guild_info();
  for (const bool isCalled : {false, true}) {
    if (isCalled) {
      auto& call = *world.Shared().Get<proto::ChatMessageListResponse>().add_messages()->mutable_message();
      call.set_uid(kCaller);
      call.set_attachment("{\"RaidId\":" + std::to_string(raid.raid_id()) + "}");
    }
    BeginRaid(sample::kGuildDungeonStage, raid.raid_id());
    EXPECT_EQ(leader.Count(EvCode::BattleEnter), isCalled ? 1 : 0);
  }
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  for (const auto* client : {&leader, &member}) room.Raise(*client, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  world.Shared().Get<proto::ChatMessageListResponse>().Clear();  // there are newer posts
  BeginRaid(sample::kGuildDungeonStage, raid.raid_id());
  EXPECT_EQ(leader.Count(EvCode::BattleEnter), 2) << "helpers may return";
}

TEST_F(PartyReferee, WarBattleIsSettledOnlyWithTheWar) {
  BeginWarBattle(AttackInWar());
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  for (const bool isOn : {true, false}) {
    if (!isOn) war->rules.End(gvg::eWarEndReason::TimeUp, gvg::eTeam::None);
    room.Raise(leader, {static_cast<uint8_t>(EvCode::GvgSettle), {}});
    EXPECT_EQ(leader.Count(EvCode::BattleExit), isOn ? 0 : 1);
  }
}

TEST_F(PartyReferee, WarsBattleEndsWithTheWarThoughNoClientAsks) {
  BeginWarBattle(AttackInWar());
  Show(leader, 1);
  Show(member, 1);
  Pass(5);
  EXPECT_EQ(leader.Count(EvCode::BattleExit), 0);
  war->rules.End(gvg::eWarEndReason::TimeUp, gvg::eTeam::None);
  Pass(10);
  EXPECT_EQ(leader.Count(EvCode::BattleExit), 1);
}

TEST_F(PartyReferee, OnlyTheRoomMasterChangesTheSpeed) {
  Begin(sample::kOneWaveStage);
  for (const auto& [client, echoes] : {std::pair(&member, 0), std::pair(&leader, 2)}) {
    room.Raise(*client, {static_cast<uint8_t>(EvCode::SpeedInput), uint8_t{2}});
    EXPECT_EQ(leader.Count(EvCode::SpeedInput) + member.Count(EvCode::SpeedInput), echoes);
  }
  room.Raise(leader, {static_cast<uint8_t>(EvCode::SpeedInput), uint8_t{9}});
  EXPECT_EQ(member.speed, 2) << "other clients can't show a higher one";
}

// A changed client could report the end of its own moves at once, and so strike more often.
TEST_F(PartyReferee, OnlyTheRoomMasterEndsMovesAndNotTooSoon) {
  world.Battles().isFrozen = false;
  Begin(sample::kBossStage);
  Show(leader, 1);
  Show(member, 1);
  const auto& decks = world.Battles().LastFight()->decks;
  const auto runner = [&decks] {
    return std::ranges::find(decks, Turn::Step::Approach, [](const FightingDeck& deck) { return deck.turn.step; });
  };
  for (int step = 0; step < 300 && runner() == decks.end(); ++step) room.Step(now += 100);
  ASSERT_NE(runner(), decks.end());
  const float before = runner()->turn.left;
  for (const auto* const client : {&member, &leader}) {
    for (int report = 0; report < 2; ++report)
      room.Raise(*client, {static_cast<uint8_t>(EvCode::SkillMoveEndInput), runner()->id});
    EXPECT_EQ(runner()->turn.left < before, client == &leader);
  }
  EXPECT_GT(runner()->turn.left, 0);
}

TEST_F(PartyReferee, MemberCannotPauseTheBattle) {
  for (const auto stage : {uint32_t{sample::kOneWaveStage}, master::TutorialStage::Battle1()}) {
    OpenRoom();
    Begin(static_cast<int32_t>(stage));
    Show(leader, 1);
    Show(member, 1);
    Pass(1);
    room.Raise(member, {static_cast<uint8_t>(EvCode::TimeControlInput), true});
    room.Raise(member, {static_cast<uint8_t>(EvCode::Tutorial),
                        std::vector<int32_t>{static_cast<int32_t>(messages::TutorialType::FreePlay), 0}});
    EXPECT_EQ(leader.Count(EvCode::TimeControlInput), 0);
    world.Battles().ForceWin();
    for (uint8_t wave = 2; wave <= 4; ++wave) {
      Pass(5);
      Show(leader, wave);
      Show(member, wave);
    }
  }
  EXPECT_EQ(leader.Count(EvCode::BattleExit), 2);
}

TEST_F(PartyReferee, SwitchDropsATutorialsSkillOrder) {
  Begin(static_cast<int32_t>(master::TutorialStage::Battle1()));
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::SwitchInput), realtime::SkillDataPacker::Pack(1, 0)});
  room.Raise(leader, {static_cast<uint8_t>(EvCode::Tutorial),
                      std::vector<int32_t>{static_cast<int32_t>(messages::TutorialType::UseSkill), 1}});
  Pass(5);
  EXPECT_EQ(leader.Count(EvCode::Switch), 1);
}

TEST_F(PartyReferee, ForceHitTutorialPreventsMisses) {
  Begin(static_cast<int32_t>(master::TutorialStage::Battle1()));
  const auto teach = [this](messages::TutorialType type, int32_t value) {
    room.Raise(leader,
               {static_cast<uint8_t>(EvCode::Tutorial), std::vector<int32_t>{static_cast<int32_t>(type), value}});
  };
  teach(messages::TutorialType::FreePlay, 0);
  teach(messages::TutorialType::ForceHit, 1);  // no monsters are there yet
  Show(leader, 1);
  Show(member, 1);
  Pass(1);
  const Fight& fight = *world.Battles().LastFight();
  const int32_t monster = fight.Team(false).front().id;
  for (int blow = 0; blow < 24; ++blow) {  // about every tenth would miss
    const float before = fight.HpRate(true);
    teach(messages::TutorialType::UseSkill, monster);
    Pass(8);
    EXPECT_LT(fight.HpRate(true), before);
  }
}

TEST_F(PartyReferee, RetiringLosesAWarBattleDespiteBots) {
  Client bot;
  bot.isBot = true;
  bot.userId = "59101";
  room.Remove(member.actorNr);
  room.Enter(bot, BattleGuests::Properties(), false);
  BeginWarBattle(AttackInWar());
  ASSERT_EQ(world.Battles().LastFight()->Team(true).size(), 2u);
  room.Raise(leader, {static_cast<uint8_t>(EvCode::BattleRetire), {}});
  EXPECT_TRUE(war->Model().GetPlayer(0)->IsDead());
}

}  // namespace
}  // namespace world
