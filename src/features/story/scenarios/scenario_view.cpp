/*
 * Shows a scenario and plays its sounds. Created registers functions for the script's commands
 * with the ScenarioPlayer, which calls them row by row and waits for the task of each. Taps arrive
 * through `taps`, and texts and movies both wait in UntilTapOr, which ends at a tap or when its
 * condition holds. Auto mode, the window's visibility and the voice are looked at again during a
 * wait, so a change takes effect in the middle of a line.
 */
#include "features/story/scenarios/scenario_view.h"

#include <algorithm>

#include "assets/loading/async_loading_request.h"
#include "audio/bgm_helper.h"
#include "audio/movie.h"
#include "engine/scene/instantiate.h"
#include "engine/sound/movie_file.h"
#include "engine/sound/movie_surface.h"
#include "engine/task/waits.h"
#include "engine/text/characters.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "features/story/scenarios/adventure_message_display.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"

namespace story {
namespace {

using engine::Task;

constexpr double kCharactersPerSecond = 55;
constexpr double kBackgroundFadeSeconds = 0.35;
constexpr engine::Color kListenerTint{0.5f, 0.5f, 0.6f, 1};

// The time for which a complete line stays in auto mode.
double ReadingSeconds(size_t characters) { return 1.2 + 0.035 * static_cast<double>(characters); }

// Makes a command of an action that needs no wait. Its task is done at once, so the player goes
// straight on to the next row.
ScenarioPlayer::Command AtOnce(std::function<void(const ScenarioRow&)> action) {
  return [action = std::move(action)](const ScenarioRow& row) {
    action(row);
    return engine::Finished();
  };
}

// If the argument isn't a number, stod throws, and the player reports it with the row's line.
Task<> WaitCommand(ScenarioRow row) { co_await engine::Seconds(std::stod(row.Arg(1))); }

Task<> FadeBrightness(engine::RawImage& image, const engine::Color& to) {
  const auto paint = [&image](const engine::Color& color) { image.SetColor(color); };
  return engine::Tween::FromTo(image.Color(), to, kBackgroundFadeSeconds, paint).SetTarget(image).Play().Done();
}

}  // namespace

ScenarioView::ScenarioView() = default;
ScenarioView::~ScenarioView() = default;

void ScenarioView::Created() {
  // The names run parallel to the figures, and an empty name marks a free place. RemoveFigure uses
  // both lists, so the size has to be set before it is called.
  figureNames.resize(figures.size());
  RemoveFigure({});
  StopMovie();
  CloseMessage();
  if (tapArea) subscriptions << tapArea->ObserveClick().Subscribe([this](auto) { Input(); });
  BindWindow();

  player.SetChooser(std::bind_front(&ScenarioView::Choose, this));
  player.SetCommand("Text", std::bind_front(&ScenarioView::Say, this));
  player.SetCommand("Wait", WaitCommand);
  player.SetCommand("CharacterOff", AtOnce([this](const ScenarioRow& row) { RemoveFigure(row.Arg(1)); }));
  player.SetCommand("ScreenMovie", std::bind_front(&ScenarioView::PlayMovie, this));
  player.SetCommand("ScreenMovieStop", AtOnce([this](auto&) { StopMovie(); }));
  player.SetCommand("StopSound", AtOnce([this](const ScenarioRow& row) { sound.Stop(row.Arg(1), row.Arg(2)); }));
  for (const char* const group : {"Bgm", "Se", "Voice", "Ambience"})
    player.SetCommand(group, AtOnce([this](const ScenarioRow& row) { sound.Play(row.command, row.Arg(1)); }));
  // Without a background the command stays unregistered, and a script that uses Bg fails at that
  // row.
  if (background) player.SetCommand("Bg", std::bind_front(&ScenarioView::ShowBackground, this));
}

// The music plays on until the next screen starts its own.
void ScenarioView::Destroyed() {
  sound.Stop("Se");
  sound.Stop("Voice");
}

Task<> ScenarioView::StartScenario(std::shared_ptr<const Scenario> scenario, std::string label) {
  // The player returns at a pause as well as at the end, so the message closes in both cases.
  co_await player.Start(std::move(scenario), std::move(label));
  CloseMessage();
}

Task<> ScenarioView::ResumeScenario() {
  co_await player.Resume();
  CloseMessage();
}

// The window covers the figures' lower edge. While it is hidden, they move down to the edge of the screen.
void ScenarioView::BindWindow() {
  // Read once, before the subscription moves any figure. The first figure's height is used for all
  // of them.
  const float height = figures.empty() ? 0 : figures[0]->Rectangle().AnchoredPosition().y;
  subscriptions << isWindowVisible.Subscribe([this, height](bool isVisible) {
    // Hiding by scale leaves the active state to Say and CloseMessage, so a closed message doesn't
    // come back with the window.
    messageWindow->Object().Transform().SetLocalScale(glm::vec3(isVisible ? 1 : 0));
    for (const auto figure : figures) {
      auto& place = figure->Rectangle();
      place.SetAnchoredPosition({place.AnchoredPosition().x, isVisible ? height : 0});
    }
  });
}

void ScenarioView::Input() {
  // The tap that brings the window back is used up by that and doesn't move the text on.
  if (!isWindowVisible.Value()) return SetWindowVisible(true);
  taps.OnNext({});
}

void ScenarioView::CloseMessage() { messageWindow->Object().SetActive(false); }

// `isDone` gets the seconds since the call. The result is true if there was a tap, even if the
// condition holds at the same moment. Each wait listens anew, so a tap before it doesn't count.
Task<bool> ScenarioView::UntilTapOr(std::function<bool(double)> isDone) {
  // Unscaled time, so that the text runs on at its pace when the game's time is slowed or stopped.
  const auto now = [] { return engine::FrameLoop::Current().Time().unscaled; };
  const double start = now();
  bool isTapped = false;
  const rx::Guard listening(taps.Subscribe([&isTapped](auto) { isTapped = true; }));
  co_await engine::Until([&] { return isTapped || isDone(now() - start); });
  co_return isTapped;
}

// ---- Lines and choices

Task<> ScenarioView::Say(ScenarioRow row) {
  TalkerMessage message{.name = row.Arg(1), .body = row.Arg(2)};
  // The picture is awaited before anything changes, so the previous line stays until the new one
  // can appear whole.
  if (!row.Arg(3).empty()) message.graphic = co_await AdventureAssetLoader::LoadPicture(row.Arg(3));
  SpotlightFigure(message.name, message.graphic);
  messageWindow->Object().SetActive(true);
  messageWindow->Show(message);

  const size_t length = engine::CountCharacters(message.body);
  // After half a second 27 characters are shown, and a line of 110 is complete after 2 seconds. A
  // tap ends the wait early, and Complete then shows the rest; it takes another tap to move on.
  co_await UntilTapOr([this, length](double seconds) {
    const auto shown = static_cast<size_t>(seconds * kCharactersPerSecond);
    messageWindow->SetLengthOfView(shown);
    return shown >= length;
  });
  messageWindow->Complete();
  messageWindow->ShowWaitArrow(true);
  // In auto mode a line of 40 characters stays for 1.2 + 1.4 = 2.6 seconds, and longer while a
  // voice is playing. Time with the window hidden doesn't count: if it comes back after 5 seconds,
  // the line stays until 7.6.
  co_await UntilTapOr([this, length, hiddenUntil = 0.0](double seconds) mutable {
    if (!isWindowVisible.Value()) hiddenUntil = seconds;
    return isAuto && seconds - hiddenUntil >= ReadingSeconds(length) && !sound.IsPlaying("Voice");
  });
}

// The clicks of each button become its index, and all of them are merged into one stream, whose
// first value is the result. `offered` removes the buttons when the function is left, by a choice
// or by an exception.
Task<size_t> ScenarioView::Choose(std::vector<std::string> texts) {
  messageWindow->ShowWaitArrow(false);
  rx::CompositeDisposable offered;
  rx::Observable<size_t> chosen;
  for (size_t index = 0; index < texts.size(); ++index) {
    engine::Button& button = engine::InstantiateChild(*choice, *choices);
    button.Object().SetName("Choice" + std::to_string(index));
    button.Object().GetInChildren<engine::Text>()->SetText(texts[index]);
    chosen = chosen.Merge(button.ObserveClick().Select([index](auto) { return index; }));
    // The reference is weak because a button may already be gone when the cleanup runs.
    offered << [object = engine::Weak(button.Object())] {
      if (object) object->Destroy();
    };
  }
  co_return co_await engine::FirstOf(chosen);
}

// ---- Pictures

// Two figures are shown. A new speaker replaces the one who didn't speak last.
void ScenarioView::SpotlightFigure(const std::string& speaker, const engine::TexturePtr& picture) {
  if (figures.empty()) return;
  for (const auto figure : figures) figure->SetColor(kListenerTint);
  // Without a picture, as in narration, all figures stay dimmed, and the place of the last speaker
  // is kept.
  if (!picture) return;
  const auto standing = std::ranges::find(figureNames, speaker);
  // A speaker who is already there keeps the place. With two figures and the last speaker at 0, a
  // new one goes to 1, and the next new one to 0 again.
  lastSpeakerPlace = standing == figureNames.end() ? (lastSpeakerPlace + 1) % figures.size()
                                                   : static_cast<size_t>(standing - figureNames.begin());
  figureNames[lastSpeakerPlace] = speaker;
  const auto figure = figures[lastSpeakerPlace];
  figure->SetTexture(picture);
  figure->SetColor(engine::kWhite);
  figure->Object().SetActive(true);
}

// Removes all figures if the name is empty.
void ScenarioView::RemoveFigure(const std::string& speaker) {
  for (size_t place = 0; place < figures.size(); ++place) {
    if (!speaker.empty() && figureNames[place] != speaker) continue;
    figureNames[place].clear();
    figures[place]->Object().SetActive(false);
  }
}

// A new place begins with an empty stage.
Task<> ScenarioView::ShowBackground(ScenarioRow row) {
  // Loaded before the stage is cleared, so that the old place stays in view meanwhile.
  const auto picture = co_await AdventureAssetLoader::LoadPicture(player.Playing().textures.at(row.Arg(1)));
  CloseMessage();
  RemoveFigure({});
  // The first background has nothing to fade out, so it only fades in.
  if (background->Texture()) co_await FadeBrightness(*background, engine::kBlack);
  background->SetTexture(picture);
  co_await FadeBrightness(*background, engine::kWhite);
}

// ---- Movies

Task<> ScenarioView::PlayMovie(ScenarioRow row) {
  const uint32_t id = ParseResourceId(row.Arg(1));
  const bool loops = ParseFlag(row.Arg(3), false), isSkippable = ParseFlag(row.Arg(4), true);
  co_await AdventureAssetLoader::Request({row.Arg(1), true}, assets::Scope::Current);

  CloseMessage();
  engine::MoviePlayer& movie = movieController->player;
  movieController->Object().SetActive(true);
  movie.Stop();
  audio::Movie::Play(movie, id, loops);
  if (movie.Movie() && !movie.Movie()->sound.empty()) audio::BgmHelper::Stop();  // an earlier screen's would go on
  // The script runs on beside the movie, which stays until ScreenMovieStop or the next movie.
  if (row.Arg(5) == "NoWait") co_return;

  const auto hasEnded = [&movie](double) { return movie.Status() != engine::MovieStatus::Playing; };
  // A tap stops a skippable movie, and the next round then finds it no longer playing and ends the
  // loop. For other movies a tap only starts another wait. The movie's object stays active
  // afterwards, until StopMovie.
  while (co_await UntilTapOr(hasEnded)) {
    if (isSkippable) movie.Stop();
  }
}

void ScenarioView::StopMovie() {
  movieController->player.Stop();
  movieController->Object().SetActive(false);
}

}  // namespace story
