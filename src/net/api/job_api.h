// The growth of the player's character: jobs, decks, awakening, elixirs, animas, equipment achievements.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class EquipmentAwakeningResetResult;
class Nocontent;
}  // namespace proto
namespace puser {
class JobDeck;
}

namespace net {

struct JobApi {
  static Call<proto::Nocontent> AddJob(uint32_t jobId);
  static Call<proto::Nocontent> ChangeJob(uint32_t jobId);
  static Call<proto::Nocontent> LearnSkill(uint32_t jobId, uint32_t jobSkillId);
  static Call<proto::Nocontent> EnhanceSkill(uint32_t jobId, uint32_t jobSkillId);
  static Call<proto::Nocontent> ResetSkill(uint32_t jobId);
};

// A job has several decks, identified by their index.
struct DeckApi {
  static Call<proto::Nocontent> JobDeckSet(const puser::JobDeck& deck);
  static Call<proto::Nocontent> JobDeckDel(uint32_t jobId, uint32_t index);
  // Makes the deck the job's current one.
  static Call<proto::Nocontent> JobDeckChange(uint32_t jobId, uint32_t index);
  static Call<proto::Nocontent> JobDeckLabelChange(uint32_t jobId, uint32_t index, std::string_view label);
  static Call<proto::Nocontent> JobDeckGroupLabelChange(uint32_t jobId, uint32_t groupIndex, std::string_view label);
  // Removes a piece of equipment from all decks.
  static Call<proto::Nocontent> JobDeckEquipmentRemoveAll(uint64_t equipmentId);
};

struct AwakeningApi {
  static Call<proto::Nocontent> CharacterAwakening(uint64_t equipmentId);
  static Call<proto::EquipmentAwakeningResetResult> CharacterAwakeningResetLevel(uint64_t equipmentId);
};

struct ElixirApi {
  static Call<proto::Nocontent> ManufactureAsync(uint32_t elixirId, int32_t quantity);
};

struct AnimaApi {
  // The server decides how many tokens each anima gets.
  static Call<proto::Nocontent> Put(std::span<const uint32_t> animaIds);
  static Call<proto::Nocontent> ReceiveAreaReward(uint32_t areaId, uint32_t percentage);
};

struct AchievementEquipmentApi {
  static Call<proto::Nocontent> Receive(uint32_t achievementId, uint32_t sequence);
  static Call<proto::Nocontent> ReceiveStamp(uint32_t stampStepId);
  static Call<proto::Nocontent> Updateall();
};

}  // namespace net
