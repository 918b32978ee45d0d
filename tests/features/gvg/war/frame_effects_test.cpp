/*
 * Checks what frames from the server change in the war model: movement, respawn, disconnection and
 * failed battles, and finally how a nearby minstrel changes the artillery skill. The frame tests
 * build a message, wrap it with ToFrame and pass it to ApplyFrame, whose last argument says which
 * player the receiving client owns.
 */
#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

TEST_F(WarTest, StickFrameMovesOthersButIgnoresOwnEcho) {
  enum class Effect { Ignored, Walks, Jumps };
  const struct {
    bool isOwn, isSteering;
    ePosSync sync;
    int angle;
    float distance;
    Effect effect;
  } cases[] = {
      {true, true, ePosSync::Sync, 4, 100, Effect::Ignored},
      {true, false, ePosSync::None, 4, 100, Effect::Ignored},
      {true, true, ePosSync::None, 4, 100, Effect::Walks},
      {true, false, ePosSync::ForceSync, 4, 100, Effect::Jumps},
      {false, false, ePosSync::Sync, 4, 100, Effect::Walks},
      {false, false, ePosSync::None, kVirtualStickOff, 29.5f, Effect::Walks},
      {false, false, ePosSync::None, kVirtualStickOff, 30, Effect::Jumps},
  };
  Player& player = Add(eTeam::Red);
  const Pos start = GetPosFromCellId(kOpenGround);
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    // One player serves all rows, so position and target must go back to the start, or an ignored
    // frame would show the target of the row before.
    Place(player, start);
    player.isVirtualStick = c.isSteering;
    const Pos target = start + Pos{c.distance, 0};
    // The message moves player 0. Received as player 0 it is an own echo, received as player 1 it
    // concerns someone else.
    ApplyFrame(war, ToFrame(from_server::VirtualStick{{{0, c.angle, target, c.sync}}}), c.isOwn ? 0 : 1);
    EXPECT_EQ(player.targetPos, c.effect == Effect::Ignored ? start : target);
    EXPECT_EQ(player.nowPos, c.effect == Effect::Jumps ? target : start);
  }
}

TEST_F(WarTest, RespawnHealsByType) {
  const struct {
    eRespawnType type;
    int cell;
    ePlayerState state;
    int hp;
  } cases[] = {
      {eRespawnType::None, kOpenGround, ePlayerState::Field, 0},
      {eRespawnType::Orb, kOpenGround, ePlayerState::Field, 1000},
      {eRespawnType::Ticket, kOpenGround, ePlayerState::Field, 1000},
      {eRespawnType::Penalty, war.SanctuaryCell(eTeam::Red), ePlayerState::Dead, 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(int(c.type));
    Player& player = Add(eTeam::Red);
    // Empties the first character, so 1000 hp afterwards can only come from the respawn.
    player.deck.UpdateHpMp(0, {});
    player.Dead();
    // The frame names open ground in all rows, yet a penalty respawn puts the player in the
    // sanctuary, still dead.
    ApplyFrame(war, ToFrame(from_server::Respawn{player.playerNo, kOpenGround, now, c.type}));
    EXPECT_EQ(player.nowPos, GetPosFromCellId(c.cell));
    EXPECT_EQ(player.state, c.state);
    EXPECT_EQ(player.deck.GetBasicStatus(0).hp.current, c.hp);
  }
}

TEST_F(WarTest, DisconnectBeforeJoinChangesNothing) {
  EXPECT_NO_THROW(ApplyFrame(war, ToFrame(from_server::CmdDisconnected{.playerNo = 7})));
}

TEST_F(WarTest, BattleFailsForOnePlayerOrForAll) {
  Player &first = Add(eTeam::Red), &second = Add(eTeam::Red);
  Facility& shrine = Find(eMapObjType::Shrine);
  war.AddFacilityBattle(1, room, shrine.facilityId, 0);
  war.JoinToBattle(1, 1);

  // Names player 0, so the second player stays in the battle.
  ApplyFrame(war, ToFrame(from_server::BattleFailed{1, 0}));
  EXPECT_EQ(first.state, ePlayerState::Field);
  EXPECT_EQ(war.GetBattle(1)->inPlayers.size(), 1u);

  // Without a player number the failure holds for the whole battle, which is removed and also
  // taken off the shrine's list.
  ApplyFrame(war, ToFrame(from_server::BattleFailed{1}));
  EXPECT_EQ(second.state, ePlayerState::Field);
  EXPECT_FALSE(war.FindBattle(1));
  EXPECT_THAT(shrine.battleIds, testing::IsEmpty());
}

TEST_F(WarTest, MinstrelInViewRaisesArtillerySkillUpToMaximum) {
  const Pos battle = GetPosFromCellId(kOpenGround);
  Player& minstrel = Add(eTeam::Red, eJobSkillType::SupportUp, 1.9f);
  Place(minstrel, battle + Pos{50, 0});
  // A distance of 50 is already out of view, 49 is inside. There the value 1.9 raises the id by
  // one, not two, and a value of 9 still stops at 40203.
  EXPECT_EQ(war.GetArtillerySkillId(eTeam::Red, battle), 40201u);
  Place(minstrel, battle + Pos{49, 0});
  EXPECT_EQ(war.GetArtillerySkillId(eTeam::Red, battle), 40202u);
  EXPECT_EQ(war.GetArtillerySkillId(eTeam::Blue, battle), 40201u);
  minstrel.skillValue = 9;
  EXPECT_EQ(war.GetArtillerySkillId(eTeam::Red, battle), 40203u);
}

}  // namespace
}  // namespace gvg
