/*
 * Turns the server's entry response into a BattleSetup and hands it to the root, which builds the
 * battle. TopBase does the common work: its constructor creates the objects that must exist during
 * the loading, and PrepareAsync gathers them with the field. Subclasses supply the field through
 * CreateBattleField and may add event streams in ListenToWar. The war variant takes its map and
 * music from the guild war master data and listens to the war's socket.
 */
#include "features/battle/sequence/scenes/battle_scenes.h"

#include "engine/errors.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "features/battle/sequence/scenes/battle_root_behaviour.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/service/auto_reconnect.h"

namespace battle {

using engine::ArgumentError;
using engine::Format;

TopBase::TopBase(Visit visit) : Scene(std::move(visit)) {
  // A scene opened without a battle keeps both pointers null. BattleTopBase relies on this to
  // recognise such a scene.
  if (!GetAnyArg<scene::BattleSceneArgs>()) return;
  autoReconnect = std::make_shared<realtime::AutoReconnect>();
  brokerHolder = std::make_shared<BrokerHolder>();
}

// Can prepare a battle once per scene, because the broker holder and the reconnection are moved
// out of the members.
engine::Task<> TopBase::PrepareAsync(scene::RootBehaviour& root) {
  auto* const battleRoot = dynamic_cast<BattleRootBehaviour*>(&root);
  if (!battleRoot) return engine::Finished();  // a test may have replaced the root
  const auto args = GetAnyArg<scene::BattleSceneArgs>();
  if (!args || !args->response) throw engine::ArgumentNull("arg");
  BattleSetup setup{.args = args,
                    .field = CreateBattleField(*args),
                    .brokerHolder = std::move(brokerHolder),
                    .tutorialEvent = tutorialEvent,
                    .done = [this] { Done(); }};
  // Must come before the move below, since an override fills in fields of the setup. The default
  // does nothing.
  ListenToWar(setup);
  return battleRoot->PrepareAsync(*this, std::move(setup), std::move(autoReconnect));
}

std::unique_ptr<BattleFieldData> Top::CreateBattleField(const scene::BattleSceneArgs& args) const {
  const auto& entry = *args.response;
  return BattleFieldData::Create(entry, StageData::Create(entry.stageId, entry.risk), args.player.teamNumber);
}

// Checks the battle field, the map and the number of waves before it builds anything, and throws
// an ArgumentError that names the bad value.
std::unique_ptr<BattleFieldData> TopGvG::CreateBattleField(const scene::BattleSceneArgs& args) const {
  const auto& entry = *args.response;
  const auto battleField = master::GvgMaster::FindBattleFieldByPk(entry.gvgBattleFieldId);
  if (!battleField) throw ArgumentError(Format("gvg battle field not found. id:{0}.", entry.gvgBattleFieldId), "arg");
  const auto map = master::GvgMaster::FindBattleMapByPk(entry.gvgBattleFieldId, entry.gvgBuildingCategory);
  if (!map) {
    throw ArgumentError(Format("gvg battle map not found. gvg_battle_fileld_id:{0} gvg_building_category:{1}.",
                               entry.gvgBattleFieldId, entry.gvgBuildingCategory),
                        "arg");
  }
  // The code below reads just the first wave, so a response with none or with several is refused.
  if (entry.waves.size() != 1) throw ArgumentError(Format("Invalid wave length {0}.", entry.waves.size()), "arg");

  // A war's stage has no sequences, so this one defines the battle area of the wave.
  pmaster::StageSequence place;
  place.set_position_no(map->position_no());
  StageData stage = StageData::CreateGvG(entry.stageId, map->battle_map_id(), battleField->battle_bgm_id());
  const auto& wave = entry.waves.front();
  std::vector waves{WaveData::Create({.sequences = {&place}}, 0, static_cast<uint32_t>(wave.waveId),
                                     static_cast<uint32_t>(wave.subId))};
  return std::make_unique<BattleFieldData>(TeamData::Create(), std::move(stage), std::move(waves), entry.startWave,
                                           args.player.teamNumber);
}

void TopGvG::ListenToWar(BattleSetup& setup) const {
  const auto& war = gvg::WebuSocketManager::Instance();
  // The content of the message is dropped so that this stream has the same type as the immediate
  // value below. Defer decides between the two when the battle subscribes, not when this method
  // runs. If the result is already there, the subscriber gets its signal at once.
  const auto end = war.On<gvg::from_server::WarEnd>().Select([](const auto&) { return rx::Unit(); });
  // The war may have ended while the battle was loading.
  setup.warEnd =
      rx::Defer<rx::Unit>([end] { return gvg::WarSgl::Instance().resultInfo ? rx::Return(rx::Unit()) : end; });
  // Translates the message of the war into the battle's own type, in which the skill id is signed.
  setup.supportSkills = war.On<gvg::SupportSkillData>().Select([](const gvg::SupportSkillData& support) {
    return SupportSkillData{support.team, static_cast<int32_t>(support.skillId)};
  });
}

}  // namespace battle
