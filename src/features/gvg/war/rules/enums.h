// The enumerations of the guild war. Their values come from frames and snapshots, so a variable may have a value
// without a name.

#pragma once

#include <cstdint>

namespace gvg {

enum class ePattern : int32_t { Speed, Paint, Fog };
enum class eTeam : int32_t { None, Red, Blue };
enum class ePosSync : int32_t { None = 0, Sync = 1, ForceSync = 9 };
enum class eDebugCommand : int32_t {
  ChangeSpeed,
  ChangeFog,
  ChangeSkill,
  ChangeLife,
  UseMP,
  ForceMove,
  ReduceRemainingTime,
  AddBuildingMaterials,
  DeathPenalty,
  StunPenalty
};
enum class eWarState : int32_t { Room, WaitingForStart, War, Battle, WarIsOver };
enum class ePlayerState : int32_t { Room, Field, Battle, Leave, Dead };
enum class eWarEndReason : int32_t { None, BreakFortress, TimeUp, Surrender, TimeUpDefault = 99 };
enum class eMapObjResult : int32_t { None, Occupy, DestroyFacility, KilledMonster, ReviveFortress, WarIsOver };

// Cell codes of the map, and categories of facilities. LB, LT, RB and RT name the blocked triangle of a half wall; the
// coloured blocks are gates, which only their own side passes.
enum class eMapObjType : int32_t {
  Sanctuary = 2,
  Field = 5,
  Forest,
  Mountain,
  Desert,
  Block = 20,
  Block_LB = 22,
  Block_LT,
  Block_RB,
  Block_RT,
  Block_RED,
  Block_LB_RED,
  Block_LT_RED,
  Block_RB_RED,
  Block_RT_RED,
  Block_BLUE,
  Block_LB_BLUE,
  Block_LT_BLUE,
  Block_RB_BLUE,
  Block_RT_BLUE,
  Impassable = 38,
  BuildingAround,
  Fortress,
  Shrine = 51,
  Lumber,
  BrokeStone,
  Ironworks,
  Wall,
  Castle,
  WatchTower,
  Artillery,
  BrokenWall,
  FieldBegin = Field,
  FieldEnd = Desert,
  BlockEnd = Block_RT_BLUE,
};
enum class MapCollisionType : uint8_t { None = 0, Wall = 20, RightUp = 22, RightDown, LeftUp, LeftDown };
enum class PropType : int32_t { Tree, Stairs, Cliff, Building, Grass, Debris, Rock };

enum class eBattleType : int32_t { Player, Facility, Monster };
enum class eActionTargetType : int32_t { None, Player, Facility, Beast, Battle, Construction };
enum class eActionMenu : int32_t {
  None,
  Battle_Menu,
  BreakInto_Cheer_Menu,
  Battery_Menu,
  Construction_Menu_Barrier,
  Construction_Menu,
  Dismantle_LongTap,
  BreakInto_Battle_Menu,
  Defense_Menu
};
enum class eBuildReason : int32_t {
  CanBuild,
  LessMaterials,
  SomeObstacles,
  InvalidMatrialId,
  SomePlayer,
  BuildLimit,
  OutOfFieldSize,
  OtherFacility,
  OtherWall
};
enum class eCheerResult : int32_t { CanCheer, BattleNotFound, StillCoolDown };
enum class eBeastType : int32_t { BeastA = 1, BeastB, BeastC };
enum class eBattleInfoType : uint8_t { Player, Monster, Facility };
enum class eJob : int32_t {
  Soldier = 1,
  Priest,
  Mage,
  Knight,
  Bishop,
  Wizard,
  Ranger,
  RuneKnight,
  Paladin,
  Hermit,
  DarkBlade,
  Sharman,
  Minstrel
};
enum class eJobSkillType : int32_t {
  None,
  SpeedUp,
  SpeedDown,
  HpHealQuick,
  MpHealQuick,
  HealCancel,
  SupportUp,
  FirstAttackCancel,
  FirstAttackBonus,
  IntrudeBonus
};
enum class eBuildType : int32_t { Neutral = 1, Build, Fortress };
enum class eGvgType : int32_t { Normal = 1, Free, Siege, Summit };
enum class eDropItem : int32_t { MaterialA = 1, MaterialB, MaterialC };
enum class eRespawnType : int32_t { None, Orb, Ticket, Penalty, Revive };
enum class eGvgEffectType : int32_t { Player, Facility, Monster, Battle, Camera };
enum class eShowMapType : int32_t { None, Edit, Translucent };

// The result of a player's attempt to join a battle.
enum class BattleErr : int32_t {
  None,
  Full,
  BattleNotFound,
  CantJoin,
  CantJoinToEnemyPvE,
  CantJoinToEnemyNeutralPvM,
  AlreadyJoined
};

// The codes of the server's error frame.
enum class RoomJoinResult : int64_t {
  NoError = -1,
  NoRoom = 100,
  GuildInfoIsNull = 1001,
  GuildIsNull,
  GuildNotFound,
  JoinToAnotherRoom = 1010,
  RoomFull,
  IllegalRoomId,
  WrongResponse,
  JoinPracticeRoomFull,
  PlayerFull = 1101,
};

constexpr eTeam Opponent(eTeam team) { return team == eTeam::Red ? eTeam::Blue : eTeam::Red; }

}  // namespace gvg
