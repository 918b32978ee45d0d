#include <gmock/gmock.h>

#include "features/battle/sample_field.h"
#include "features/battle/state/rules/server/property_resolver.h"
#include "master/battle_property_indices.h"
#include "realtime/events/data_packers.h"
#include "support/expected_error.h"

namespace battle {
namespace {

using testing::ElementsAre;
using Is = proto::StatusAilment;

TEST(Life, DisplayedValueNeverPassesTheServers) {
  LifeHp hp(100, 100);
  hp.SetCurrent(40);
  hp.DisplaySubtract(30);
  EXPECT_EQ(hp.ToString(), "40(70)/100");
  hp.DisplaySubtract(100);
  hp.DisplayAdd(10);
  EXPECT_EQ(hp.Current(), 40);
  hp.SetCurrent(80);
  hp.DisplayAdd(INT32_MAX);
  EXPECT_EQ(hp.Current(), 80);
  hp.SetMax(30);
  EXPECT_EQ(hp.ToString(), "30(30)/30");
}

struct LifeHpTest : testing::Test {
  LifeHpTest() {
    subscriptions << hp.ObserveDeath().Subscribe([this](rx::Unit) { ++deaths; });
    hp.SetCurrent(0);
  }
  LifeHp hp{20, 100};
  int deaths = 0;
  rx::CompositeDisposable subscriptions;
};

TEST_F(LifeHpTest, EachDeathOnTheServerIsShownOnce) {
  EXPECT_EQ(deaths, 0);
  hp.DisplaySubtract(20);
  hp.DisplaySync();
  EXPECT_EQ(deaths, 1);

  hp.SetCurrent(50);  // revived and killed again before anything was shown
  hp.SetCurrent(0);
  hp.DisplaySync();
  hp.DisplaySync();
  EXPECT_EQ(deaths, 2);
}

TEST_F(LifeHpTest, AHeldDeathIsShownOnRelease) {
  hp.SetDisapprovalDeath(true);
  hp.DisplaySubtract(20);
  EXPECT_EQ(deaths, 0);
  hp.SetDisapprovalDeath(false);
  hp.SetDisapprovalDeath(true);  // too late, because the death has been shown
  hp.SetDisapprovalDeath(false);
  EXPECT_EQ(deaths, 1);
}

TEST(BreakPoint, ReportsStepsBreakAndRecovery) {
  BreakPoint gauge(10, 10, 5, 0);
  std::vector<std::string> seen;
  rx::CompositeDisposable subscriptions;
  subscriptions << gauge.ObserveSubtruct().Subscribe([&](float ratio) { seen.push_back(ratio > 0 ? "less" : "none"); });
  subscriptions << gauge.ObserveAdd().Subscribe([&](float) { seen.push_back("more"); });
  subscriptions << gauge.ObserveBreak().Subscribe([&](rx::Unit) { seen.push_back("break"); });
  subscriptions << gauge.ObserveReturnBreak().Subscribe([&](rx::Unit) { seen.push_back("back"); });
  gauge.SetCurrent(0);
  gauge.DisplaySubtract(5);
  gauge.DisplaySubtract(5);
  gauge.SetCurrent(10);
  gauge.DisplaySync();
  EXPECT_THAT(seen, ElementsAre("less", "break", "none", "back", "more"));
}

TEST(BuffStatus, ACountOfZeroEndsTheBuff) {
  BuffStatus buffs;
  std::string seen;
  rx::CompositeDisposable subscriptions;
  subscriptions << buffs.ObserveAdd().Subscribe([&](const auto& entry) { seen += "+" + std::to_string(entry.count); });
  subscriptions << buffs.ObserveChanged().Subscribe(
      [&](const auto& entry) { seen += "=" + std::to_string(entry.count); });
  subscriptions << buffs.ObserveRemove().Subscribe([&](DependencyParam) { seen += "-"; });
  for (const int count : {0, 3, 3, 0, 0, 2}) buffs.Update(proto::TargetParam::PhyAtk, count);
  EXPECT_EQ(seen, "+3=3-+2");
  seen.clear();

  const auto report = [&](const std::map<DependencyParam, int>& counts) {
    buffs.BeginSync();
    for (const auto& [kind, count] : counts) buffs.Update(kind, count);
    buffs.Sync();
    return std::exchange(seen, "");
  };
  EXPECT_EQ(report({{proto::TargetParam::PhyAtk, 2}}), "") << "it is known";
  EXPECT_EQ(report({{proto::TargetParam::PhyAtk, 3}}), "=3");
  EXPECT_EQ(report({}), "-");
}

struct PropertyResolverTest : testing::Test, SampleField {
  PropertyResolverTest() {
    subscriptions << hero.ailment.ObserveHighestAilmentChanged().Subscribe(
        [this](const auto& notice) { highest = notice; });
  }
  static uint8_t IndexOf(Ailment ailment) {
    return static_cast<uint8_t>(master::BattlePropertyIndices().ResolveAilmentIndex(static_cast<uint8_t>(ailment)));
  }

  const AilmentDataPtr poison = SampleAilment(Is::Poison, 1), stone = SampleAilment(Is::Stone, 9);
  const PropertyResolver resolver{{poison, stone}};
  AlimentNoticeData highest;
  rx::CompositeDisposable subscriptions;
};

TEST_F(PropertyResolverTest, ChangesTheServersValuesAndSkipsInvalidEntries) {
  const realtime::ByteChanges changes{{0, 1},  {1, 0},   {2, 0},   {7, 1},   {10, 2},    {11, 1002},
                                      {13, 2}, {182, 4}, {184, 1}, {250, 2}, {251, 256}, {253, 1}};
  const support::ExpectedError noGroup("AilmentData is not find. ailment:Fate");
  const support::ExpectedError noIndex("Index out of range");
  resolver.Apply(hero, changes);

  EXPECT_EQ(resolver.ResolveId(changes), 1);
  EXPECT_TRUE(hero.IsInactivityOnServer());
  EXPECT_FALSE(hero.IsDead());
  EXPECT_TRUE(hero.isSwitchBlock.Value());
  EXPECT_FALSE(hero.ailment.IsInactivity());
  EXPECT_EQ(hero.hateTarget.Value(), 1002);
  EXPECT_EQ(hero.buff.Count(proto::TargetParam::AllStatus), 2);
  EXPECT_EQ(hero.debuff.Count(proto::TargetParam::DotParalysisResist), 4);

  hero.possession.Add(0, PossessionType::PossessionA);  // the server has another one in this slot
  EXPECT_EQ(hero.possession.Clients()[0], PossessionType::None);
  hero.possession.Add(0, PossessionType::PossessionB);
  EXPECT_EQ(hero.possession.Clients()[0], PossessionType::PossessionB);
}

TEST_F(PropertyResolverTest, AilmentIsDisplayedWithItsHit) {
  resolver.Apply(hero, {{IndexOf(Is::Poison), 3}, {IndexOf(Is::Stone), 1}});
  EXPECT_TRUE(hero.ailment.IsStone());
  EXPECT_EQ(highest.ailment, nullptr);

  hero.ailment.AddSwitched({Is::Stone, Is::Sleep});
  hero.ailment.Add(Is::Poison);
  EXPECT_EQ(highest.ailment, stone);
  EXPECT_TRUE(highest.isMigrated);

  resolver.Apply(hero, {{IndexOf(Is::Stone), -1}});
  EXPECT_EQ(highest.ailment, poison);
}

TEST_F(PropertyResolverTest, SyncRemovesUnreportedStatuses) {
  resolver.Sync(hero, {{13, 2}, {IndexOf(Is::Poison), 3}, {IndexOf(Is::Stone), 1}});
  EXPECT_EQ(highest.ailment, stone);
  hero.ailment.Remove(*stone);
  resolver.Apply(hero, {{IndexOf(Is::Stone), 2}});  // its hit is lost with the connection

  resolver.Sync(hero, {{2, 60}, {12, 5}, {IndexOf(Is::Poison), 2}});
  EXPECT_EQ(highest.ailment, poison);
  EXPECT_FALSE(hero.ailment.IsStone());
  EXPECT_EQ(hero.buff.Count(proto::TargetParam::AllStatus), 0);
  EXPECT_EQ(hero.hp.Current(), 60);
  EXPECT_EQ(hero.breakPoint.Current(), 5);
}

TEST_F(PropertyResolverTest, SyncEmptiesUnreportedSlots) {
  resolver.Apply(hero, {{250, 2}, {IndexOf(Is::Poison), 1}});
  hero.possession.Sync();
  int changes = 0;
  subscriptions << hero.ailment.ObserveChanged().Subscribe([&](const auto&) { ++changes; });
  resolver.Sync(hero, {{IndexOf(Is::Poison), 1}});
  EXPECT_EQ(hero.possession.Clients()[0], PossessionType::None);
  EXPECT_EQ(changes, 0) << "its icon would blink as in the last second";
}

TEST_F(PropertyResolverTest, AccumulatedIndexHasAParameterAndAStep) {
  const AccumPropertyResolver accum;
  accum.Apply(hero, {{0, 1}, {1, 0}, {3, 7}, {851, 4}});
  EXPECT_EQ(hero.accumBuff.Count({proto::TargetParam::AllStatus, 2}), 7);
  EXPECT_EQ(hero.accumDebuff.Count({proto::TargetParam::DotParalysisResist, 5}), 4);
  accum.Sync(hero, {});
  EXPECT_EQ(hero.accumBuff.Count({proto::TargetParam::AllStatus, 2}), 0);
}

}  // namespace

}  // namespace battle
