#include "world/referee/event_monsters.h"

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_reward.pb.h"

namespace world {

std::vector<uint32_t> WavesWithEventMonsters(const pmaster::Stage& stage, engine::DateTime now) {
  const auto contents = master::FindContents(stage);
  const auto rounds = master::StageSequences(stage);
  if (!contents || rounds.size() < 2) return {};
  const auto event =
      master::First(master::MasterCache::GetEventByContentsId(contents->id()), [now](const pmaster::Event& each) {
        return each.target_type() == proto::EventType::Monster && master::IsInPeriod(each, now);
      });
  const auto visit = event ? master::FirstWith<&pmaster::Wave::event_id>(event->id()) : nullptr;
  if (!visit) return {};
  std::vector<uint32_t> waveIds;
  for (const auto* round : rounds) waveIds.push_back(round->wave_id());
  waveIds.front() = visit->id();
  return waveIds;
}

}  // namespace world
