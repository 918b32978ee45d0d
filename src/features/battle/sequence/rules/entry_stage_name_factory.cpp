/*
 * Builds the title of a battle from the names in the master data. Create fetches the names of the
 * stage, content and area, and the content's type decides which of them form the first line and
 * which the second. The helpers supply the difficulty, the episode and a fallback without repeated
 * names.
 */
#include "features/battle/sequence/rules/entry_stage_name_factory.h"

#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

using proto::ContentsType;

std::string DifficultyName(const pmaster::Stage& stage, const pmaster::Contents& contents) {
  return common::DungeonNames::GetDifficulty(stage, schema::Known<ContentsType::Enum>(contents.type()));
}

// Uses the episode number of the story screen.
std::string EpisodeName(const pmaster::Stage& stage) {
  return app::Term("Battle/Episode", common::DungeonNameRepository::Get(stage.id()).storyNo);
}

// Skips repeated names, because contents with a single area and stage use one name for all.
std::string NamesBeside(const std::string& stage, const std::string& content, const std::string& area) {
  // With the stage "Cave", the content "Ruins" and the area "East" the result is "Ruins East". If
  // the content is "Cave" too, it is "East" without a leading space, and if all three are "Cave",
  // it is empty.
  std::string names = content == stage ? "" : content;
  if (area != content && area != stage) names += (names.empty() ? "" : " ") + area;
  return names;
}

}  // namespace

EntryStageName EntryStageNameFactory::Create(const pmaster::Stage& stage, const pmaster::Area& area,
                                             const pmaster::Contents& contents, uint32_t risk) {
  const std::string& stageName = master::Name(stage);
  const std::string& contentName = master::Name(contents);
  const std::string& areaName = master::MasterUtil::GetText(area.text_name());
  switch (contents.type()) {
    case ContentsType::Story:
      return {stageName, master::ChapterName(stage) + " " + EpisodeName(stage)};
    case ContentsType::WeekMonster:
    case ContentsType::Hero:
    case ContentsType::King:
    case ContentsType::GuildDungeon:
    case ContentsType::HolyBeast:
      return {contentName + " " + areaName, DifficultyName(stage, contents)};
    case ContentsType::BattleField:
    case ContentsType::Treasure:
      return {contentName, DifficultyName(stage, contents)};
    case ContentsType::Fortress:
    case ContentsType::Arena:
    case ContentsType::Demo:
      // These contents have no title, so both lines stay empty.
      return {};
    case ContentsType::Gods:
      return {contentName, areaName};
    case ContentsType::RiskDungeon:
      // The only case that uses `risk`; the localized format places it beside the stage's name.
      return {app::Term("Battle/RiskDungeonStageNameFormat", stageName, risk), contentName};
    case ContentsType::Abyss:
    case ContentsType::Tower:
    case ContentsType::Island:
    case ContentsType::TowerEx:
    case ContentsType::TowerExAnother:
    case ContentsType::TowerExTimeAttack:
      return {stageName, contentName};
    default:
      // A type without a case of its own still gets a usable title, with a second line that is
      // empty if it would only repeat the first.
      return {stageName, NamesBeside(stageName, contentName, areaName)};
  }
}

}  // namespace battle
