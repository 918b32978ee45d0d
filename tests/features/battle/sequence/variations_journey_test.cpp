/*
 * Runs battles whose content type adds something to the screen or the rules, such as coins, a
 * ranking, an escort or a war between two sides. Most tests enter through a shared start that
 * changes the content type and may edit the entry response before the client reads it. They then
 * send scripted events or force an outcome, and compare the client's texts, views and models. The
 * referee is frozen from the fixture's constructor on, before any battle opens.
 */
#include <glm/geometric.hpp>

#include "engine/text/format.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/battle_arena_ui_view.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "support/battle_entry.h"
#include "support/battle_result.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"

namespace battle {
namespace {

using proto::ContentsType;
using realtime::EvCode;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

// Battles with additions by their content. Only the test's events change them.
struct BattleVariations : support::JourneyTest {
  static constexpr int32_t kTreasureStage = 3500011;  // it has one wave and can't be continued
  using Edit = std::function<void(messages::BattleEnterResponse&)>;
  // The type replaces that of the stage's content, and rows holds further master data in text form
  // for contents that need their own configuration.
  struct Content {
    ContentsType::Enum type;
    std::string rows = {};
  };

  BattleVariations() { world.Battles().isFrozen = true; }

  // A battle must already be running, so call this only after the start has returned or the battle
  // has been awaited.
  static BattleComposition& Battle() { return engine::Checked(support::RunningBattle())->Parts(); }
  // Changes the type of the stage's content, for the client only.
  void Start(int32_t stageId, const Content& content, const Edit& edit = [](auto&) {}) {
    Open("field_normal");
    support::TreatContentsAs(content.type, stageId == kTreasureStage ? 5 : 1, content.rows);
    support::OpenBattle(*this, stageId, [&edit](scene::BattleSceneArgs& args) {
      // The edit is made on a copy, which then takes the place of the response in the arguments,
      // so the response that arrived stays unchanged.
      const auto response = std::make_shared<messages::BattleEnterResponse>(*args.response);
      edit(*response);
      args.response = response;
    });
    support::WaitForWave(*this, 1);
  }
  // Scripts one event for the battle and returns once the client has received it and had time to
  // show it. Contents may be left out for events that carry none.
  void Receive(EvCode code, realtime::Content content = {}) {
    world.Battles().Script(0, code, std::move(content));
    Await(engine::FirstOf(realtime::RaiseEvent::ObserveEventWithCode(code)));
    player.Wait(1);  // labels count up
  }
};

TEST_F(BattleVariations, TreasureBattleCountsCoins) {
  Start(kTreasureStage, {ContentsType::Treasure});
  Receive(EvCode::TreasureBattleStatusSync, messages::TreasureBattleStatus{4000, 321, 56});
  // The first two numbers of the status are shown as one sum, 4000 + 321, with a thousands
  // separator. The third is shown on its own.
  EXPECT_THAT(Texts(), IsSupersetOf({"4,321", "56"}));
  world.Battles().ForceWin();
  WaitForScene("battle_result");
  WaitForText(" EXP");
}

TEST_F(BattleVariations, TreasureBattlePaysAfterADefeat) {
  Start(kTreasureStage, {ContentsType::Treasure});
  // The stage can't be continued, so the loss leads to a notice that has to be tapped away before
  // the result scene opens.
  world.Battles().ForceLoss();
  WaitForText("Your result still counts.");
  player.Touch("tapButton");
  WaitForScene("battle_result");
  WaitForText(" EXP");
}

TEST_F(BattleVariations, ArenaShowsTheOpponentAndAResultAfterADefeat) {
  Start(kTreasureStage, {ContentsType::Arena}, [](messages::BattleEnterResponse& entry) {
    // The opponent is a copy of the player's own deck under the enemy deck's id. That id is read
    // before the enemy team is overwritten, and each character gets it too, so that deck and
    // characters agree.
    messages::DeckResponse opponent = entry.teams[0].front();
    opponent.id = entry.teams[1].front().id;
    opponent.actorNr = 0;
    for (auto& character : opponent.characters) {
      character.id = opponent.id;
      character.name = "Ilse";
    }
    entry.teams[1] = {opponent};
  });
  EXPECT_TRUE(Battle().uiView.battleArenaUIView->EnemyStatusView().Object().IsActiveInHierarchy());
  EXPECT_THAT(Texts(), Contains("AI"));
  world.Battles().ForceLoss();
  WaitForScene("battle_result");
}

TEST_F(BattleVariations, RaidShowsItsRankingAndTheSharedBoss) {
  Start(sample::kBossStage, {ContentsType::Gods}, [](messages::BattleEnterResponse& entry) {
    for (auto& enemy : entry.teams[1]) enemy.characters.front().isRaid = true;
  });
  EXPECT_EQ(Battle().uiView.damageRankingView->GetActiveNum(), 0);
  Receive(EvCode::RaidBattleRankingSync, std::vector<messages::RankingRow>{{"Ilse", 1, 98765, false}});
  EXPECT_THAT(Texts(), Contains("Ilse"));
  // Seven rows with the player's own in last place check that it is shown even at the end of a
  // longer ranking.
  std::vector<messages::RankingRow> many(7, {"Ilse", 1, 98765, false});
  many.back() = {"Oneself", 7, 5, true};
  Receive(EvCode::RaidBattleRankingSync, many);
  EXPECT_THAT(Texts(), Contains("Oneself"));

  Life& hp = Battle().Enemies().front()->Data().hp;
  // For a raid boss, a value set locally doesn't show at once: the life stays above 1 until the
  // status event arrives, and only then drops to it.
  hp.SetCurrent(1);
  EXPECT_GT(hp.Current(), 1);
  Receive(EvCode::RaidBattleStatusSync);
  EXPECT_EQ(hp.Current(), 1);
}

// If the boss stayed alive on the screen, an error would be logged.
TEST_F(BattleVariations, RaidBossFelledElsewhereFallsHere) {
  Open("field_normal");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, sample::kRaidStage);
  support::WaitForWave(*this, 1);
  // Empties the stored raid's life directly, outside this battle, which gets no forced win. The
  // client has to learn of the boss's end and reach the result by itself.
  world.Edit(sample::kMira, [this](world::Request& request) {
    world.Battles().FindRaid(request, world::FindOpenRaid(request, sample::kRaidStage))->hp = 0;
  });
  WaitForScene("battle_result");
}

TEST_F(BattleVariations, PartyOfEightHasAPanelForEachMember) {
  Start(sample::kBossStage, {ContentsType::Gods2}, [](messages::BattleEnterResponse& entry) {
    auto& allies = entry.teams[0];
    // Ids continue from the team's size: with one ally present, the added decks get 2 to 8. This
    // relies on the existing allies being numbered from 1 without gaps.
    while (allies.size() < 8)
      allies.push_back(world::NpcDeck({3100001}, 10, static_cast<int16_t>(allies.size() + 1)).ToResponse());
  });
  for (const auto panel : Battle().uiView.playerOthersStatusViews)
    EXPECT_TRUE(panel->Object().IsActiveInHierarchy()) << panel->Object().Name();
  EXPECT_EQ(Battle().Allies().size(), 8);
}

// Three players and a building's monsters on each side.
TEST_F(BattleVariations, AllPlayersOfAWarBattleHaveDifferentPlaces) {
  constexpr int32_t kFortressWave = 2900094;
  Open("field_normal");
  // Enters by hand and not through the shared start, because the response must be edited before
  // the jump and the battle runs in a scene of its own.
  const auto entering = support::EnterBattleRoom(sample::kWarStage);
  player.WaitUntil([&] { return entering.IsDone(); }, "the entry");
  const auto args = entering.Get();
  const auto entry = std::make_shared<messages::BattleEnterResponse>(*args->response);
  entry->gvgBattleFieldId = 1;
  entry->gvgBuildingCategory = 5;
  entry->waves = {{kFortressWave, 1}};
  // Taken as a copy, since the loop below appends to the same team and could move its decks in
  // memory.
  messages::DeckResponse monster = entry->teams[1].front();
  for (const int16_t team : {0, 1}) {
    auto& decks = entry->teams[static_cast<size_t>(team)];
    while (decks.size() < 5) {
      // Each side is filled up to five decks, numbered from 1 for the allies and from 1001 for the
      // enemies. With one enemy present, the next one is 1002. The monsters follow as 6 and 1006.
      const auto id = static_cast<int16_t>(1000 * team + std::ssize(decks) + 1);
      decks.push_back(world::NpcDeck({3100001}, 10, id).ToResponse());
    }
    monster.id = static_cast<int16_t>(1000 * team + 6);
    for (auto& character : monster.characters) character.id = monster.id;
    decks.push_back(monster);
  }
  args->response = entry;
  scene::Transition::Jump("battle_gvg", args);
  player.WaitUntil([] { return support::RunningBattle() != nullptr; }, "the battle");
  support::WaitForWave(*this, 1);

  const auto place = [](const ControllerPtr& each) { return each->ModelParent().Transform().Position(); };
  for (const auto& side : {Battle().Allies(), Battle().Enemies()}) {
    ASSERT_EQ(side.size(), 6u);
    // Compares each pair within a side and skips a controller paired with itself. Places must lie
    // more than one unit apart, so near overlaps fail as well.
    for (const auto& one : side)
      for (const auto& other : side) EXPECT_TRUE(one == other || glm::distance(place(one), place(other)) > 1);
  }
  const auto allies = Battle().Allies();
  // Index 5 is the building's monster deck, which was added last. The five decks before it must
  // stand at a greater z.
  for (size_t i = 0; i < 5; ++i) EXPECT_GT(place(allies[i]).z, place(allies[5]).z) << "behind its defenders";
}

TEST_F(BattleVariations, HeroBattleSellsRightsToItsRewards) {
  // The player's data stores this time as a hexadecimal string, so 255 would be written as FF.
  // Using the present time marks the free use as just spent.
  const std::string now = engine::Format("{0:X}", world.UnixNow());
  ChangePlayer("contents_hero { list { key: 1 value { area_id: 1001 free_used_at: '" + now + "' } } }");
  Start(sample::kBossStage, {ContentsType::Hero});
  Press("chargeButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("2 more today")));
  world.Battles().WinWave();
  support::WaitForWave(*this, 2);
  // The offer belongs to the first wave and must be gone from the screen once the second has
  // begun.
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("2 more today"))));
}

TEST_F(BattleVariations, EscortCastsDuringTheWave) {
  Start(sample::kBossStage, {ContentsType::BattleField, "equipment_dungeon_config { round_time: 60 }"},
        [](messages::BattleEnterResponse& entry) {
          // The escorted character comes in as a third team, after allies and enemies, and the
          // client lists it among its gimick characters.
          entry.teams.resize(3);
          entry.teams[2] = {world::NpcDeck({3100001}, 10, 2001).ToResponse()};
        });
  const auto& panel = *Battle().uiView.battleFieldGimickStatusView;
  EXPECT_THAT(Texts(), Contains("Bram"));
  const ControllerPtr escorted = Battle().supplier.GetGimickCharacters().at(0);
  EXPECT_TRUE(escorted->IsState(CharacterState::Cast));
  Receive(EvCode::BattleFieldBattleStatusSync, 30.f);
  // 30 of the configured 60 give a ratio of one half. The tolerance leaves room for progress
  // during the wait that follows the event.
  EXPECT_NEAR(panel.Round(0).GetCastRatio(), 0.5f, 0.1f);

  world.Battles().WinWave();
  support::WaitForWave(*this, 2);
  // The same controller is checked again, so the escort must survive the change of wave and be
  // casting in the new one too.
  EXPECT_TRUE(escorted->IsState(CharacterState::Cast));
}

}  // namespace
}  // namespace battle
