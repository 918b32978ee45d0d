#include "features/gvg/field/rules/field_actions.h"

#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

using enum eActionMenu;
using Message = ActionOffer::Message;

struct FieldActionsTest : WarTest {
  FieldActionsTest() : own(Add(eTeam::Red)) { Place(own, GetPosFromCellId(kOpenGround)); }

  // Adds a player close enough for an action of the own player.
  Player& AddNear(eTeam team) {
    Player& player = Add(team);
    Place(player, own.nowPos + Pos{20, 0});
    return player;
  }
  ActionOffer Offer(eActionTargetType type, int id) { return OfferFor(war, own, {type, id}); }
  eActionMenu Menu(eActionTargetType type, int id) { return Offer(type, id).menu; }

  Player& own;
};

TEST_F(FieldActionsTest, EnemiesCanBeAttackedAndTheirBattlesJoinedOrCheered) {
  Player& enemy = AddNear(eTeam::Blue);
  Player& friendly = AddNear(eTeam::Red);
  EXPECT_EQ(Menu(eActionTargetType::Player, enemy.playerNo), Battle_Menu);
  EXPECT_EQ(Menu(eActionTargetType::Player, friendly.playerNo), None);

  war.AddPlayerBattle(1, room, friendly.playerNo, friendly.nowPos, enemy.playerNo, enemy.nowPos);
  for (const ActionTarget target :
       {ActionTarget{eActionTargetType::Player, enemy.playerNo}, ActionTarget{eActionTargetType::Battle, 1}}) {
    const auto offer = OfferFor(war, own, target);
    EXPECT_EQ(offer.menu, BreakInto_Cheer_Menu);
    EXPECT_EQ(offer.battleId, 1);
    EXPECT_EQ(offer.freePlaces, 2);
  }
  war.BattleCheer(1, eTeam::Red);
  EXPECT_EQ(Offer(eActionTargetType::Battle, 1).cheerCoolDownSeconds, 10);

  Place(enemy, own.nowPos + Pos{static_cast<float>(own.CurrentViewLength() + 1), 0});
  EXPECT_EQ(Menu(eActionTargetType::Player, enemy.playerNo), None) << "out of reach";
  EXPECT_EQ(Menu(eActionTargetType::Battle, 99), None) << "over already";
}

TEST_F(FieldActionsTest, BeastCanBeFoughtByOneSide) {
  Player& enemy = AddNear(eTeam::Blue);
  war.AddBeast(2, kOpenGround + 2, 10, eBeastType::BeastB);
  EXPECT_EQ(Menu(eActionTargetType::Beast, 2), Battle_Menu);
  war.AddBeastBattle(1, room, 2, enemy.playerNo);
  EXPECT_EQ(Menu(eActionTargetType::Beast, 2), None);
}

TEST_F(FieldActionsTest, FacilityActionsDependOnHolderAndBattles) {
  const int cell = kOpenGround + 3;
  const auto add = [&](eMapObjType type, eTeam team, double invincible) {
    return war.AddFacility(
        {.facilityId = ++lastId, .cellId = cell, .type = type, .team = team, .invincibleSec = invincible});
  };
  const struct {
    eMapObjType type;
    eTeam holder;
    double invincibleSeconds;
    int battles;
    eActionMenu menu;
    std::optional<Message::Enum> refusal;
  } cases[] = {
      {eMapObjType::Shrine, eTeam::None, 0, 0, Battle_Menu, {}},
      {eMapObjType::Shrine, eTeam::None, 0, 1, BreakInto_Battle_Menu, {}},
      {eMapObjType::Shrine, eTeam::Red, 0, 0, None, {}},
      {eMapObjType::Castle, eTeam::Red, 0, 0, Dismantle_LongTap, {}},
      {eMapObjType::Castle, eTeam::Blue, 0, 0, Battle_Menu, {}},
      {eMapObjType::Castle, eTeam::Blue, 9, 0, None, Message::InvincibleFacilityNotAttack},
      {eMapObjType::Castle, eTeam::Blue, 0, 1, BreakInto_Battle_Menu, {}},
      {eMapObjType::Castle, eTeam::Blue, 0, 4, BreakInto_Battle_Menu, {}},
  };
  int battleId = 0;
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    const auto facility = add(c.type, c.holder, c.invincibleSeconds);
    for (int i = 0; i < c.battles; ++i)
      war.AddFacilityBattle(++battleId, room, facility->facilityId, Add(eTeam::Red).playerNo);
    const auto offer = Offer(eActionTargetType::Facility, facility->facilityId);
    EXPECT_EQ(offer.menu, c.menu);
    EXPECT_EQ(offer.refusal, c.refusal);
    war.facilities.erase(facility->facilityId);
  }
}

TEST_F(FieldActionsTest, BrokenWallHasNoActions) {
  const Facility& wall = Construct(eMapObjType::Wall, eTeam::Blue, kOpenGround + 3);
  Pass(1000);  // until its invincibility ends
  EXPECT_EQ(Menu(eActionTargetType::Facility, wall.facilityId), Battle_Menu);
  war.RemoveFacility(wall.facilityId);
  EXPECT_EQ(Menu(eActionTargetType::Facility, wall.facilityId), None);
}

TEST_F(FieldActionsTest, OwnFacilityCanBeDefendedWhilePlacesAreFree) {
  const auto castle = war.AddFacility(
      {.facilityId = ++lastId, .cellId = kOpenGround + 3, .type = eMapObjType::Castle, .team = eTeam::Red});
  war.AddFacilityBattle(1, room, castle->facilityId, AddNear(eTeam::Blue).playerNo);
  EXPECT_EQ(Menu(eActionTargetType::Facility, castle->facilityId), Defense_Menu);
  for (int i = 0; i < kBattleJoinMax; ++i) war.JoinToBattle(1, AddNear(eTeam::Red).playerNo);
  EXPECT_EQ(Offer(eActionTargetType::Facility, castle->facilityId).refusal, Message::FacilityDefenseLimitMember);
}

}  // namespace
}  // namespace gvg
