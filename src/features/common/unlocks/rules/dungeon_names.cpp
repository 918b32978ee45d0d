#include "features/common/unlocks/rules/dungeon_names.h"

#include <algorithm>

#include "app/collections/cache_data.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "master/queries/stages.h"
#include "master/summaries/player_summaries.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild.pb.h"
#include "schema/enumeration.h"

namespace common {
namespace {

using proto::ContentsType;

// {0} content, {1} area, {2} stage, {3} difficulty.
struct NameFormat {
  ContentsType::Enum type;
  const char *longName, *name;
};

constexpr NameFormat kNameFormats[] = {
    {ContentsType::Abyss, "[{0}]{1} - {2}", "[{0}]{1} - {2}"},
    {ContentsType::BattleField, "[{0}]({3})", "[{0}]"},
    {ContentsType::Hero, "[{0}]{1} ({3})", "[{0}]{1}"},
    {ContentsType::HolyBeast, "[{0}]{1} ({3})", "[{0}]{1}"},
    {ContentsType::King, "[{0}]{1} ({3})", "[{0}]{1} ({3})"},
    {ContentsType::GuildDungeon, "[{0}]{1} ({3})", "[{0}]{1}"},
    {ContentsType::Island, "[{0}]{2}", "[{0}]{2}"},
    {ContentsType::Gods, "[{0}]{2}", "[{0}]{2}"},
    {ContentsType::TriggerQuest, "[{0}]{2}", "[{0}]{2}"},
    {ContentsType::Gods2, "[{0}]{2} ({3})", "[{0}]{2}"},
    {ContentsType::GvE, "{2}", "{2}"},
    {ContentsType::RiskDungeon, "[{0}]{1}", "[{0}]{1}"},
};

constexpr ContentsType::Enum kTypesWithDifficulty[] = {
    ContentsType::BattleField, ContentsType::Hero,     ContentsType::King,  ContentsType::GuildDungeon,
    ContentsType::HolyBeast,   ContentsType::Fortress, ContentsType::Gods2,
};

ContentsType::Enum TypeOf(const DungeonNames& names) {
  return names.contents ? schema::Known<ContentsType::Enum>(names.contents->type()) : ContentsType::None;
}

void NameStoryStage(DungeonNames& names) {
  const auto quest = master::Find<pmaster::Quest>(names.stage->quest_id());
  if (const auto episode = quest ? master::Find<pmaster::Episode>(quest->episode_id()) : nullptr) {
    names.areaId = episode->id();
    names.areaName = master::MasterUtil::GetText(episode->text_name());
    names.chapterNo = episode->chapter_id();
    names.storyNo = static_cast<uint32_t>(
        std::ranges::count_if(master::AllWith<&pmaster::Episode::chapter_id>(names.chapterNo),
                              [&](const pmaster::Episode* other) { return other->id() <= episode->id(); }));
  }
  names.name = engine::Format("{0}-{1} {2}", names.chapterNo, names.storyNo, names.stageName);
  names.longName = names.name;
}

void NameDungeonStage(DungeonNames& names) {
  if (const auto area = master::FindArea(*names.stage)) {
    names.areaId = area->id();
    names.areaName = master::MasterUtil::GetText(area->text_name());
  }
  const auto type = TypeOf(names);
  const auto format = std::ranges::find(kNameFormats, type, &NameFormat::type);
  if (format == std::end(kNameFormats)) {
    engine::LogError(
        engine::Format("Undefined content type({0}). stage_id={1}", engine::EnumName(type), names.stageId));
    return;
  }
  const std::string content =
      type == ContentsType::GuildDungeon ? app::Term("Chat/GuilDun").ToString() : names.contentsName;
  const std::string difficulty = names.Difficulty();
  names.longName = engine::Format(format->longName, content, names.areaName, names.stageName, difficulty);
  names.name = engine::Format(format->name, content, names.areaName, names.stageName, difficulty);
}

// Names are looked up for other players' posts, which come at any time and mustn't lock the input.
engine::Task<std::string> GuildPrefix(bool isGuildContent, uint64_t playerId) {
  if (!isGuildContent) co_return "";
  try {
    const auto summary = co_await master::DatabasePlayerSummary::GetAsync(playerId, /*isForceUpdate=*/false,
                                                                          net::RequestOption::InBackground);
    co_return summary->guild->name().empty() ? "" : summary->guild->name() + " ";
  } catch (const engine::Cancelled&) {
    co_return "";  // the request failed
  }
}

struct NamesByStage {
  explicit NamesByStage(const master::MasterData&) {}
  mutable app::CacheData<uint32_t, DungeonNames> names{[](uint32_t stageId) { return DungeonNames(stageId); }};
};

}  // namespace

DungeonNames::DungeonNames(uint32_t id, bool isForceGetContent) : stage(master::Find<pmaster::Stage>(id)) {
  if (!stage) return;
  stageId = id;
  stageName = master::Name(*stage);

  const bool isStory = stage->quest_id() != 0;
  if (!isStory || isForceGetContent) contents = master::FindContents(*stage);
  if (contents) contentsName = master::Name(*contents);
  isStory ? NameStoryStage(*this) : NameDungeonStage(*this);
}

std::string DungeonNames::Difficulty() const {
  const auto type = TypeOf(*this);
  return std::ranges::count(kTypesWithDifficulty, type) > 0 ? GetDifficulty(*stage, type) : "";
}

std::string DungeonNames::GetDifficulty(const pmaster::Stage& stage, ContentsType::Enum contentType) {
  if (stage.difficulty() == 0 && contentType == ContentsType::King) return app::Term("Dungeon/Difficulty_Trial");
  return master::Localize(master::GetDifficulty(stage));
}

engine::Task<std::string> DungeonNames::Guild(uint64_t playerId) const {
  const auto type = TypeOf(*this);
  return GuildPrefix(type == ContentsType::GuildDungeon || type == ContentsType::HolyBeast, playerId);
}

const DungeonNames& DungeonNameRepository::Get(uint32_t stageId) {
  return master::MasterRepository::Derived<NamesByStage>().names.Get(stageId);
}

}  // namespace common
