/*
 * Builds the tutorial of a lesson during preparation and hands it to the window one frame after
 * the start.
 */
#include "scene/tutorials/lesson_scene.h"

#include "engine/task/waits.h"
#include "scene/surroundings.h"
#include "scene/window/elements.h"
#include "scene/window/window.h"

namespace scene {

engine::Task<> LessonScene::PrepareAsync(RootBehaviour&) {
  if (const Lesson lesson = MakeLesson()) tutorial = ClientSurroundings().buildTutorial(lesson, *this);
  if (tutorial) Subscriptions() << [tutorial = tutorial] { tutorial->Dispose(); };
  return engine::Finished();
}

engine::Task<> LessonScene::PostAsync(RootBehaviour&) {
  co_await engine::NextFrame();
  Play();
}

void LessonScene::Play() {
  // The exchange empties the member, so a second call requests nothing. The subscription keeps its
  // own reference for Dispose().
  if (tutorial) Window::Instance().RequestTutorial(std::exchange(tutorial, nullptr));
}

}  // namespace scene
