#include "scene/links/content_scene_transition.h"

#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/user_data.pb.h"
#include "scene/args/dungeon_args.h"
#include "schema/enumeration.h"

namespace scene {

using Kind = proto::ContentsType;

engine::Task<> ContentSceneTransition::Jump(const pmaster::Stage& stage) {
  const auto content = master::FindContents(stage);
  if (!content) throw engine::ArgumentError(engine::Format("Stage {0} belongs to no content.", stage.id()), "stage");
  const std::string scene = SceneNameOf(schema::Known<Kind::Enum>(content->type()));
  if (content->type() == Kind::Story) {
    Transition::Jump(scene, std::make_shared<DungeonStorySceneParameter>(stage.id()));
    co_return;
  }
  if (content->type() == Kind::Arena) {
    Transition::Jump(scene);  // the scene finds the stage itself
    co_return;
  }
  if (content->type() == Kind::GuildDungeon) {
    const auto guild = co_await engine::FirstOf(app::StoredContext::Instance().ObserveStoredData<proto::GuildInfo>());
    if (guild->guild_id() == 0) throw GuildMissingError();
  }
  const auto arg = std::make_shared<DungeonSceneParameter>(content->id());
  arg->viewAreaId = stage.area_id();
  arg->viewStageId = stage.id();
  Transition::Jump(scene, arg);
}

std::string SceneNameOf(Kind::Enum content) {
  switch (content) {
    case Kind::Story:
      return "dungeon_story";
    case Kind::Abyss:
      return "dungeon_abyss";
    case Kind::WeekMonster:
      return "dungeon_weekmonster";
    case Kind::BattleField:
      return "dungeon_battlefield";
    case Kind::Treasure:
      return "dungeon_treasure";
    case Kind::Tower:
      return "dungeon_tower";
    case Kind::Hero:
      return "dungeon_hero";
    case Kind::King:
      return "dungeon_king_resurrection";
    case Kind::GuildDungeon:
      return "dungeon_guild";
    case Kind::HolyBeast:
      return "dungeon_holybeast";
    case Kind::Gods:
    case Kind::Gods2:
      return "dungeon_gods";
    case Kind::Arena:
      return "arena_top";
    case Kind::TriggerQuest:
      return "dungeon_trigger_quest";
    case Kind::TowerEx:
    case Kind::TowerExAnother:
    case Kind::TowerExTimeAttack:
      return "dungeon_tower_extra";
    case Kind::GvE:
      return "dungeon_gve";
    case Kind::ComeBack:
      return "dungeon_comeback";
    case Kind::RiskDungeon:
      return "dungeon_risk_dungeon";
    case Kind::RiskDungeonSoloEvent:
    case Kind::RiskDungeonRankingEvent:
      return "dungeon_risk_solo";
    default:
      throw engine::ArgumentError("Unexpected content-type: " + engine::EnumName(content), "content");
  }
}

bool IsRaid(Kind::Enum content) {
  return content == Kind::GuildDungeon || content == Kind::HolyBeast || content == Kind::Gods;
}

}  // namespace scene
