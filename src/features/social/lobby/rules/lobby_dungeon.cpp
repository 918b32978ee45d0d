#include "features/social/lobby/rules/lobby_dungeon.h"

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/dungeons/modes/rules/dungeon_data_creator.h"
#include "features/social/party/rules/party_size.h"
#include "features/story/chapters/rules/dungeon_story.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_system.pb.h"

namespace social {

using app::Term;
using proto::ContentsType;

namespace {

bool IsOneOf(ContentsType::Enum type, std::initializer_list<ContentsType::Enum> types) {
  return std::ranges::find(types, type) != types.end();
}

// In a series of hero stages only the first is checked.
bool IsLaterHeroStage(const pmaster::Stage& stage) {
  const auto run = master::StageMaster::FindByAreaIdAndDifficulty(stage.area_id(), stage.difficulty());
  return !run.empty() && run.front()->id() != stage.id();
}

}  // namespace

LobbyDungeon::LobbyDungeon(uint32_t stageId) : stageId(stageId), name(Term("Party/NoSpecific")) {
  const auto& names = common::DungeonNameRepository::Get(stageId);
  if (!names.stage) return;
  type = master::GetContentType(*names.stage);
  name = names.longName;
  difficulty = names.stage->difficulty();
  type == ContentsType::Story ? SetUpStory() : SetUpDungeon();
}

void LobbyDungeon::SetUpStory() {
  const auto story = story::DungeonStoryFinder::Find();
  const auto* stage = story->GetStoryStageData(stageId);
  isOpen = stage && stage->IsChallenge();
  isClear = stage && stage->IsClear();
}

void LobbyDungeon::SetUpDungeon() {
  const auto& stage = *common::DungeonNameRepository::Get(stageId).stage;
  isOpen = type == ContentsType::Hero && IsLaterHeroStage(stage);
  if (isOpen) return;
  try {
    const dungeons::DungeonDataCreator data(stageId);
    startCheck = data.battleStartCheck;
    if (data.area) timer = data.area->Timer();
    isClear = type != ContentsType::Abyss || data.area->FindStage(stageId)->IsClear();
    rights = startCheck->ChallengeRights();
  } catch (const engine::ArgumentError& problem) {
    engine::LogWarning(problem.what());  // the leader's client may have a stage that isn't open for this player
  }
}

bool LobbyDungeon::IsRaid() const {
  return IsOneOf(type, {ContentsType::GuildDungeon, ContentsType::HolyBeast, ContentsType::Gods});
}

uint32_t LobbyDungeon::RiskAreaId() const {
  return type == ContentsType::RiskDungeon ? common::DungeonNameRepository::Get(stageId).stage->area_id() : 0;
}

bool LobbyDungeon::IsChallengeRightsRequired() const {
  return rights && IsOneOf(type, {ContentsType::BattleField, ContentsType::Gods});
}

bool LobbyDungeon::IsRepeatable() const {
  return isClear &&
         IsOneOf(type, {ContentsType::Story, ContentsType::Abyss, ContentsType::TriggerQuest, ContentsType::GvE});
}

std::optional<int32_t> LobbyDungeon::RepeatLimit() const {
  return rights && !rights->IsCostFree() ? std::optional(rights->CurrentCount()) : std::nullopt;
}

LobbyDungeon::Result LobbyDungeon::GetResult() const {
  if (startCheck) return startCheck->GetStartCheckResult();
  return isOpen ? Result::Success : Result::LockedFailure;
}

std::string LobbyDungeon::FailureText() const {
  if (startCheck) return startCheck->GetConditionText();
  return stageId == 0 ? Term("Lobby/StageNotSelectButtonLabel") : Term("Dungeon/NotYetReleased");
}

bool LobbyDungeon::Validate(ContentsType::Enum type, Result result, bool isLeader) {
  if (result == Result::Success) return true;
  return !isLeader && result == Result::AllChallengeRightsLackFailure &&
         IsOneOf(type, {ContentsType::King, ContentsType::Island, ContentsType::TriggerQuest, ContentsType::GvE});
}

ErrorMemberCount LobbyDungeon::ValidateMemberCount(ContentsType::Enum type, int count, int maxPlayers) {
  constexpr int kUsualPlayers = 4;
  const bool isFor8 = party::IsForEight(type);
  if (isFor8 != (maxPlayers > kUsualPlayers)) return ErrorMemberCount::MaxPlayer;
  if (isFor8) return ErrorMemberCount::None;
  if (count > kUsualPlayers) return ErrorMemberCount::Over;
  const bool isForSeveral = IsOneOf(type, {ContentsType::BattleField, ContentsType::Hero, ContentsType::RiskDungeon});
  return isForSeveral && count < 2 ? ErrorMemberCount::Less : ErrorMemberCount::None;
}

}  // namespace social
