/*
 * Builds the requests that develop the player's character, from jobs and decks to animas and
 * equipment achievements. Each method maps its arguments to the field names of one endpoint and
 * returns the typed call. No handlers or request options are attached and nothing is stored, so
 * any use of the reply is up to the caller. Most of the care needed lies in field names that
 * differ from the parameter names.
 */
#include "net/api/job_api.h"

#include "puser/job.pb.h"

namespace net {

Call<proto::Nocontent> JobApi::AddJob(uint32_t jobId) { return Post("/job/add", {{"job_id", jobId}}); }
Call<proto::Nocontent> JobApi::ChangeJob(uint32_t jobId) { return Post("/player/change/job", {{"job_id", jobId}}); }

Call<proto::Nocontent> JobApi::LearnSkill(uint32_t jobId, uint32_t jobSkillId) {
  return Post("/job/skill/learn", {{"job_id", jobId}, {"job_skill_id", jobSkillId}});
}

Call<proto::Nocontent> JobApi::EnhanceSkill(uint32_t jobId, uint32_t jobSkillId) {
  return Post("/job/skill/enhance", {{"job_id", jobId}, {"job_skill_id", jobSkillId}});
}

Call<proto::Nocontent> JobApi::ResetSkill(uint32_t jobId) { return Post("/job/skill/reset", {{"job_id", jobId}}); }

// PostRecord takes the whole deck message instead of a list of fields. The header only declares
// JobDeck; its definition comes from job.pb.h.
Call<proto::Nocontent> DeckApi::JobDeckSet(const puser::JobDeck& deck) { return PostRecord("/job/deck/set", deck); }

Call<proto::Nocontent> DeckApi::JobDeckDel(uint32_t jobId, uint32_t index) {
  // A deck is addressed by job and index together, so an index means nothing without its job.
  return Post("/job/deck/del", {{"job_id", jobId}, {"idx", index}});
}

Call<proto::Nocontent> DeckApi::JobDeckChange(uint32_t jobId, uint32_t index) {
  return Post("/job/deck/change", {{"job_id", jobId}, {"idx", index}});
}

Call<proto::Nocontent> DeckApi::JobDeckLabelChange(uint32_t jobId, uint32_t index, std::string_view label) {
  return Post("/job/deck/label/change", {{"job_id", jobId}, {"idx", index}, {"label", label}});
}

Call<proto::Nocontent> DeckApi::JobDeckGroupLabelChange(uint32_t jobId, uint32_t groupIndex, std::string_view label) {
  // Here "idx" carries the index of a group, while in the deck requests above the same field
  // carries the index of a deck.
  return Post("/job/group/label/change", {{"job_id", jobId}, {"idx", groupIndex}, {"label", label}});
}

Call<proto::Nocontent> DeckApi::JobDeckEquipmentRemoveAll(uint64_t equipmentId) {
  // No job or index is sent, since the request covers all decks.
  return Post("/job/deck/equipment/remove/all", {{"equipment_id", equipmentId}});
}

Call<proto::Nocontent> AwakeningApi::CharacterAwakening(uint64_t equipmentId) {
  return Post("/equipment/awakening", {{"equipment_id", equipmentId}});
}

Call<proto::EquipmentAwakeningResetResult> AwakeningApi::CharacterAwakeningResetLevel(uint64_t equipmentId) {
  return Post("/equipment/awakeningreset", {{"equipment_id", equipmentId}});
}

Call<proto::Nocontent> ElixirApi::ManufactureAsync(uint32_t elixirId, int32_t quantity) {
  // The quantity is signed here, unlike the item quantities in ItemApi.
  return Post("/elixir/manufacture", {{"elixir_id", elixirId}, {"quantity", quantity}});
}

Call<proto::Nocontent> AnimaApi::Put(std::span<const uint32_t> animaIds) {
  // The ids travel as "anima_page_id", not under the parameter's name.
  return Post("/anima/put", ApiParameter().AddEach("anima_page_id", animaIds));
}

Call<proto::Nocontent> AnimaApi::ReceiveAreaReward(uint32_t areaId, uint32_t percentage) {
  // The percentage is sent as "target".
  return Post("/anima/reward", {{"anima_area_id", areaId}, {"target", percentage}});
}

Call<proto::Nocontent> AchievementEquipmentApi::Receive(uint32_t achievementId, uint32_t sequence) {
  return Post("/achievement_equipment/receive", {{"id", achievementId}, {"seq", sequence}});
}

Call<proto::Nocontent> AchievementEquipmentApi::ReceiveStamp(uint32_t stampStepId) {
  // The "id" field holds a stamp step here but an achievement in Receive, so the two kinds of id
  // must not be mixed.
  return Post("/achievement_equipment/receive_stamp", {{"id", stampStepId}});
}

Call<proto::Nocontent> AchievementEquipmentApi::Updateall() { return Post("/achievement_equipment/updateall"); }

}  // namespace net
