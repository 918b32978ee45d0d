#include "features/battle/flow/endings/result_transition.h"

#include <algorithm>

#include "engine/camera/camera.h"
#include "engine/drawing/screenshot.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/state/rules/stage/stage_data.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"

namespace battle {
namespace {

void ShowResult(scene::SceneArgPtr args) { scene::Transition::Next("battle_result", std::move(args)); }

class DefaultResultTransition : public IBattleResultTransition {
 public:
  void Win(scene::SceneArgPtr args) override { ShowResult(std::move(args)); }
  void WinSkip(const Done& done) override { done(); }
  void Lose(const Done& done, scene::SceneArgPtr) override { done(); }
};

// For contents that also show a result after a defeat.
class DefeatResultTransition final : public DefaultResultTransition {
 public:
  void Lose(const Done& done, scene::SceneArgPtr args) override { args ? ShowResult(std::move(args)) : done(); }
};

// The stages of a hero area and difficulty form a run: the result is shown after the last stage, and the next run
// starts at the first.
class HeroResultTransition final : public IBattleResultTransition {
 public:
  explicit HeroResultTransition(const StageData& stage) : firstStageId(stage.id) {
    const auto stages = master::StageMaster::FindByAreaIdAndDifficulty(stage.areaId, stage.difficulty);
    if (stages.empty()) return;
    firstStageId = stages.front()->id();
    const auto own = std::ranges::find(stages, stage.id, &pmaster::Stage::id);
    const auto next = own == stages.end() ? stages.begin() : own + 1;
    if (next != stages.end()) nextStageId = (*next)->id();
  }

  void Win(scene::SceneArgPtr args) override {
    WinSkip([&args] { ShowResult(args); });
  }
  void WinSkip(const Done& done) override {
    if (nextStageId != 0) return BattleParty::GoToHeroLobby(nextStageId);
    EndRun(done);
  }
  void Lose(const Done& done, scene::SceneArgPtr) override { EndRun(done); }

 private:
  void EndRun(const Done& done) const {
    BattleParty::SetStage(firstStageId);
    done();
  }

  uint32_t firstStageId;
  uint32_t nextStageId = 0;
};

}  // namespace

std::unique_ptr<IBattleResultTransition> CreateResultTransition(proto::ContentsType_Enum contents,
                                                                const StageData& stage) {
  if (contents == proto::ContentsType::Hero) return std::make_unique<HeroResultTransition>(stage);
  if (contents == proto::ContentsType::Arena || contents == proto::ContentsType::Treasure)
    return std::make_unique<DefeatResultTransition>();
  return std::make_unique<DefaultResultTransition>();
}

engine::RenderTexturePtr BattleResultTextureCreator::Create(const engine::RenderTexturePtr& source) {
  if (!source) return nullptr;
  auto copy = std::make_shared<engine::RenderTexture>("BattleCapture", source->width, source->height);
  copy->pixels = source->pixels;
  return copy;
}

engine::RenderTexturePtr BattleResultTextureCreator::Capture(engine::Camera& camera) {
  if (camera.target) return Create(camera.target);
  return engine::CameraDrawing() ? engine::TakePicture({&camera}) : nullptr;
}

}  // namespace battle
