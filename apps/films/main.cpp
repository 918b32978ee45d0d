// Makes the films: draws the shots of apps/films/films.json with the client's own stages, characters and effects, and
// has them encoded. Run it by scripts/films.

#include <cstdio>
#include <filesystem>
#include <glm/common.hpp>
#include <glm/gtc/constants.hpp>
#include <iostream>
#include <nlohmann/json.hpp>

#include "app/settings/game_graphics.h"
#include "app/settings/graphics_settings.h"
#include "engine/camera/camera.h"
#include "engine/camera/virtual_camera.h"
#include "engine/device/services.h"
#include "engine/drawing/font.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/screenshot.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "engine/sound/cue_sheet.h"
#include "engine/sound/score.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "features/battle/stage/battle_stage.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "figures/composers/character_composer.h"
#include "figures/data/motion.h"
#include "figures/effects/effect.h"
#include "figures/models/character_model_utility.h"
#include "game/game.h"
#include "journey/walker.h"
#include "master/look_up.h"
#include "pmaster/monster.pb.h"
#include "world/game_world.h"

namespace {

using engine::SceneObject;
using Json = nlohmann::json;

// Pictures are drawn at twice the film's size, for smooth edges.
constexpr int kWidth = 1920, kHeight = 1080, kFrameRate = 24;
constexpr int kArea = 1;       // the area of the stage in which films play, with scenery on both sides
constexpr float kFade = 0.4f;  // seconds

glm::vec3 ToVector(const Json& json) { return {json.at(0), json.at(1), json.at(2)}; }

// A running client at the home field, whose screen is hidden for the shots.
struct Studio {
  Studio() {
    world.WakeBots();
    frames << loop.Every(engine::Phase::EndOfFrame, [this] { world.Step(int64_t(loop.Time().unscaled * 1000)); });
    game::UseLocalWorld(world.Address());
    engine::AppServices().screen.SetDisplay({kWidth, kHeight});
    game::StartAt(loop, "settings");
    // Without a GPU, the default quality would shrink the pictures and leave out shadows and bloom.
    app::GraphicsSettings::ChangeTier(int(app::GraphicsTiers().size()) - 1);
    engine::SamplesPerPixel() = 1;  // they are shrunk anyway
    player.Settle();
    for (const auto& root : engine::SceneWorld::Current().roots) root->SetActive(false);
    figures::Effect::Instance().Object().SetActive(true);
    figures::Effect::Instance().LoadRequestBattleCommon();
  }
  ~Studio() { loop.Release(&engine::SceneWorld::Current()); }

  const engine::ScreenFont font;
  engine::FrameLoop loop;
  world::GameWorld world{{}};
  rx::CompositeDisposable frames;
  journey::Walker player{loop};
};

// An actor: { "monster": 14 } or { "equipment": 10013 }. It stands "at" a place or moves from there "to" another, faces
// an "angle", and plays "motions" by seconds: [[0, "Humanoid/idle"], [1.5, "Humanoid/slash"]].
class Actor {
 public:
  Actor(Studio& studio, const Json& json, glm::vec3 origin)
      : from(origin + ToVector(json.at("at"))), to(json.contains("to") ? origin + ToVector(json["to"]) : from) {
    const auto monster = master::Find<pmaster::Monster>(json.value("monster", 0u));
    const auto composer = monster ? figures::CharacterComposerFactory::Create(*monster)
                                  : figures::CharacterComposerFactory::Create(figures::CharacterType::Avatar,
                                                                              json.at("equipment").get<uint32_t>());
    const auto loader = composer->LoadModel();
    studio.player.WaitUntil([&] { return loader->IsLoaded(); }, "a model");
    model = &loader->Create();
    figures::CharacterModelUtility::Setup(*model, {0, json.value("angle", 0.f), 0},
                                          figures::DamageTargetPositionType::Human, false);
    figures::CharacterModelUtility::AddFacialAnimation(*model);
    model->Transform().SetLocalScale(glm::vec3(monster ? monster->model_scale() : 1));
    for (const Json& motion : json.at("motions"))
      motions.emplace_back(motion.at(0), figures::LoadMotion("Motions/" + motion.at(1).get<std::string>()));
  }
  ~Actor() { model->Destroy(); }
  Actor(const Actor&) = delete;
  Actor& operator=(const Actor&) = delete;

  void Show(double time, float share) const {
    model->Transform().SetPosition(glm::mix(from, to, share));
    const auto* current = &motions.front();
    for (const auto& motion : motions)
      if (motion.first <= time) current = &motion;
    const double since = time - current->first, length = current->second->length;
    current->second->Show(*model, current->second->loops ? std::fmod(since, length) : std::min(since, length));
  }

 private:
  glm::vec3 from, to;
  SceneObject* model = nullptr;
  std::vector<std::pair<double, engine::AnimationClipPtr>> motions;  // by the second in which they begin
};

// Encodes the pictures, and the music if the film has any, with ffmpeg.
class Encoder {
 public:
  Encoder(const Json& film, const std::string& output) {
    std::string sound;
    if (film.contains("score")) {
      const auto score = engine::ReadScore(film["score"]);
      const engine::Samples samples = engine::Synthesize(score.notes);
      engine::ReplaceFile("out/films/sound.raw",
                          {reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(samples[0])});
      double length = 0;
      for (const Json& shot : film.at("shots")) length += shot.at("seconds").get<double>();
      sound = engine::Format(
          " -f s16le -ar {0} -ac 2 -i out/films/sound.raw -c:a libopus -b:a 64k -af afade=out:st={1}:d=1.5 -t {2}",
          engine::kSampleRate, length - 1.5, length);
    }
    const std::string command = engine::Format(
        "ffmpeg -loglevel error -y -f rawvideo -pix_fmt rgba -s {0}x{1} -r {2} -i -{3} -vf "
        "vflip,scale=iw/2:ih/2:flags=area:out_color_matrix=bt709:out_range=tv,format=yuv420p -colorspace bt709 -c:v "
        "libvpx-vp9 -crf {4} -b:v 0 "
        "-g 240 -row-mt 1 -tile-columns 1 -cpu-used 2 -f webm {5}",
        kWidth, kHeight, kFrameRate, sound, film.value("quality", 36), output);
    pipe = popen(command.c_str(), "w");
    if (!pipe) throw engine::Error("ffmpeg doesn't start.");
  }
  ~Encoder() { pclose(pipe); }
  Encoder(const Encoder&) = delete;
  Encoder& operator=(const Encoder&) = delete;

  void Add(const engine::Bitmap& picture) {
    if (picture.width != kWidth || picture.height != kHeight)
      throw engine::Error("The pictures don't have the film's size.");
    if (std::fwrite(picture.pixels.data(), sizeof(engine::Color32), picture.pixels.size(), pipe) !=
        picture.pixels.size())
      throw engine::Error("ffmpeg has ended.");
  }

 private:
  FILE* pipe = nullptr;
};

// A shot on a stage. The camera moves "from" one place "to" another, each with a position and the point at which it
// looks. A shot may fade in or out, and have a "caption" or show the game's name.
class Shot {
 public:
  Shot(Studio& studio, const Json& json) : studio(studio), json(json), seconds(json.at("seconds")) {
    lens.Add<engine::Camera>().depth = -1;
    lens.Get<engine::Camera>()->fieldOfView = json.value("fieldOfView", 35.f);
    const auto loading = battle::BattleStage::Load(json.at("map"));
    studio.player.WaitUntil([&] { return loading.IsDone(); }, "the stage");
    stage = loading.Get();
    lens.Add<app::GameGraphics>().Configure(*stage.background, true, lens.Get<engine::Camera>());
    ambience = stage.effectView->Initalize(lens);
    stage.effectView->Play();
    stage.mapView->UpdateBattleAreaTransform(kArea);
    origin = {0, 0, 24.f * kArea};
    for (const Json& actor : json.value("actors", Json::array()))
      actors.push_back(std::make_unique<Actor>(studio, actor, origin));
    blind = Build(
        R"({ "@at": "Fill", "@components": [ { "@type": "Image", "color": "black" }, { "@type": "CanvasGroup" } ] })");
    const std::string text = json.value("caption", "");
    if (!text.empty())
      caption = Build(
          R"({ "@at": "LowerCenter", "@margin": [0, 64], "@components": [ { "@type": "CanvasGroup" } ], "@column": [
        { "@type": "Text", "@style": ["title", "outlined", "centered"], "color": "white", "text": ")" +
          text + R"(" } ] })");
    if (json.value("showsName", false))
      caption =
          Build(R"({ "@at": "Top", "@margin": [0, 110], "@components": [ { "@type": "CanvasGroup" } ], "@column": [
        { "@type": "Text", "term": "Title/GameName", "@style": ["display", "outlined", "centered"] } ] })");
  }
  ~Shot() {
    figures::Effect::Instance().StopAll();
    ambience.Dispose();
    for (SceneObject* const object : {&lens, caption, blind, stage.background.Get()})
      if (object) object->Destroy();
  }
  Shot(const Shot&) = delete;
  Shot& operator=(const Shot&) = delete;

  void Film(Encoder* encoder, const std::optional<double>& still) {
    size_t effect = 0;
    const int count = int(std::lround(seconds * kFrameRate));
    for (int frame = 0; frame < count; ++frame) {
      const double time = double(frame) / kFrameRate;
      Pose(time);
      for (const Json& effects = json.value("effects", Json::array());
           effect < effects.size() && effects[effect].at(0) <= time; ++effect)
        PlayEffect(effects[effect]);
      studio.loop.Step(1.0 / kFrameRate);
      if (encoder) encoder->Add(*engine::CaptureScreen());
      if (still && frame == int(*still * count)) return engine::SavePicture("out/films/still.png");
    }
  }

 private:
  static SceneObject* Build(const std::string& layout) {
    return &engine::Build<SceneObject>({.name = "caption", .layout = engine::Layout::Parse(layout)});
  }

  void Pose(double time) {
    const auto share = float(time / seconds);
    const float eased = json.value("eases", false) ? share * share * (3 - 2 * share) : share;
    const Json &from = json.at("from"), &to = json.contains("to") ? json["to"] : from;
    lens.Transform().SetPosition(origin + glm::mix(ToVector(from[0]), ToVector(to[0]), eased));
    lens.Transform().LookAt(origin + glm::mix(ToVector(from[1]), ToVector(to[1]), eased));
    for (const auto& actor : actors) actor->Show(time, share);
    const auto fade = [&](const char* which, double since) {
      return json.value(which, false) ? std::clamp(1 - float(since) / kFade, 0.f, 1.f) : 0.f;
    };
    blind->Get<engine::CanvasGroup>()->SetAlpha(std::max(fade("fadesIn", time), fade("fadesOut", seconds - time)));
    if (auto* const group = caption ? caption->Get<engine::CanvasGroup>() : nullptr)
      group->SetAlpha(std::clamp(float(std::min(time - 0.4, seconds - time)) / kFade, 0.f, 1.f));
  }

  // [seconds, name, trigger, place, speed]
  void PlayEffect(const Json& effect) const {
    auto* const played = figures::Effect::Instance().Play(effect.at(1), {.trigger = effect.at(2)});
    if (!played) return;
    played->Object().Transform().SetPosition(origin + ToVector(effect.at(3)));
    played->playSpeed = effect.size() > 4 ? effect.at(4).get<float>() : 1;
  }

  Studio& studio;
  const Json& json;
  const double seconds;
  SceneObject& lens = SceneObject::Make("lens");
  glm::vec3 origin{0};
  battle::BattleStage stage;
  rx::Guard ambience;
  std::vector<std::unique_ptr<Actor>> actors;
  SceneObject *caption = nullptr, *blind = nullptr;
};

}  // namespace

// Usage: films NAME [SHOT SHARE]. Makes the whole film, or only a picture of one shot after that share of its length.
int main(int argc, char** argv) try {
  if (argc != 2 && argc != 4) throw engine::Error("usage: films NAME [SHOT SHARE]");
  const Json films = Json::parse(engine::ReadFile("apps/films/films.json").value(), nullptr, true, true);
  if (!films.contains(argv[1])) throw engine::Error(std::string("apps/films/films.json has no film ") + argv[1] + ".");
  const Json& film = films.at(argv[1]);
  std::filesystem::create_directories("out/films");
  engine::AppFolders().persistent = std::filesystem::absolute("out/films/client");
  engine::CameraDrawing() = engine::DrawIntoTarget;
  Studio studio;
  if (argc == 4) {
    Shot(studio, film.at("shots").at(std::stoul(argv[2]))).Film(nullptr, std::stod(argv[3]));
    return 0;
  }
  Encoder encoder(film, film.at("file"));
  for (const Json& shot : film.at("shots")) Shot(studio, shot).Film(&encoder, {});
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
