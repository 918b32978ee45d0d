/*
 * Translates a scenario's "Tutorial" rows into calls on the tutorial screen. ParseArguments turns
 * a row's text cells into typed arguments, which Validate discards and PlayAsync uses to pick the
 * action. The returned task decides when the script goes on: a waiting command finishes with the
 * player's action, a plain switch at once. Only reserved waits are kept from one row to a later
 * one.
 */
#include "features/story/tutorials/adventure/tutorial_command_player.h"

#include <ranges>

#include "engine/task/waits.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "ui/carousel/carousel_dialog_view.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace story {
namespace {

using engine::Task;
using ui::TutorialEventSystem;

struct CommandArguments {
  ui::TutorialEvCode::Enum code = {};
  ScreenMask::Shape shape = {};
  engine::Anchor anchor = {};
  bool flag = false;
  std::vector<uint32_t> pictures = {};
};

// The quotes make the bare cell a string in the layout format, whose reader then converts it to
// the enum.
template <class Enum>
Enum ParseEnumCell(const std::string& cell) {
  Enum value{};
  engine::Layout::Parse('"' + cell + '"').Read(value);
  return value;
}

// Argument 1 is the command's name, and the rest depend on it. `flag` has a different meaning and
// default for each: PointTo also waits for the event unless argument 5 says otherwise, while
// WaitEvent reserves only if argument 3 asks for it.
CommandArguments ParseArguments(const ScenarioRow& row) {
  const std::string name = row.Arg(1), first = row.Arg(2);
  CommandArguments args;
  const bool masks = name == "PointTo" || name == "MaskTo";
  if (masks || name == "InputEvent" || name == "WaitEvent") args.code = ui::ParseTutorialEvCode(first);
  if (masks) args.shape = ParseEnumCell<ScreenMask::Shape>(row.Arg(3));
  if (name == "PointTo") {
    args.anchor = ParseEnumCell<engine::Anchor>(row.Arg(4));
    args.flag = ParseFlag(row.Arg(5), true);
  }
  if (name == "WaitEvent") args.flag = ParseFlag(row.Arg(3), false);
  if ((name == "BgActive" || name == "DialogCarousel") && first.empty())
    throw engine::FormatError(name + " needs an argument.");
  if (name == "BgActive") args.flag = ParseFlag(first, false);
  if (name == "DialogCarousel") {
    // The cell "12_34" gives the two pictures 12 and 34.
    for (const auto id : std::views::split(first, '_'))
      args.pictures.push_back(ParseResourceId({id.begin(), id.end()}));
  }
  return args;
}

}  // namespace

// Checks the cells only. Whether a custom function is set shows up in PlayAsync.
void TutorialCommandPlayer::Validate(const ScenarioRow& row) { ParseArguments(row); }

Task<> TutorialCommandPlayer::PlayAsync(ScenarioRow row) {
  const std::string name = row.Arg(1);
  const CommandArguments args = ParseArguments(row);
  // Looked up only by the commands that need a target on the screen. WaitEvent works with the code
  // alone, so its target needn't exist yet.
  const auto target = [&args] { return TutorialEventSystem::Get(args.code); };

  if (name == "BgFadeIn") return screen.Background().FadeIn();
  if (name == "BgFadeOut") return screen.Background().FadeOut();
  if (name == "PointTo" && args.flag) return screen.PointToAndWaitEvent(target(), args.shape, args.anchor);
  // Without the wait, the mask and pointer stay until a later row hides them.
  if (name == "PointTo") return screen.PointTo(target(), args.shape, args.anchor);
  if (name == "MaskTo") return screen.MaskTo(target(), args.shape);
  if (name == "InputEvent") return screen.WaitEvent(target());
  if (name == "WaitEvent") return WaitEvent(args.code, args.flag);
  if (name == "DialogCarousel") return ShowCarousel(args.pictures);
  if (name == "Custom" && !customFunc) throw engine::InvalidOperation("Custom function is not set.");
  if (name == "Custom") return customFunc(std::move(row));
  if (name == "BgActive") screen.Background().Active(args.flag);
  if (name == "HideAll") screen.HideAll();
  if (name == "HidePoint") screen.HidePoint();
  // Reached by the switches above, and also by a name that matches no command, which therefore
  // does nothing.
  return engine::Finished();
}

// A reserved wait listens from now on, so that a notification during the next rows isn't missed.
Task<> TutorialCommandPlayer::WaitEvent(ui::TutorialEvCode::Enum code, bool reserves) {
  const bool isReserved = reservedWaitEvents.contains(code);
  if (reserves && isReserved)
    throw engine::InvalidOperation(engine::Format("Already reserved {0}.", engine::EnumName(code)));
  // "WaitEvent X true" stores a listening task and returns at once. A later "WaitEvent X" finds
  // that task, takes it out of the map and waits for it, so X can then be reserved again. Without
  // a reservation, the task is stored and taken out in the same call.
  if (!isReserved) reservedWaitEvents[code] = engine::EndOf(TutorialEventSystem::ObserveTakeOne(code));
  return reserves ? engine::Finished() : screen.WaitForNotification(reservedWaitEvents.extract(code).mapped());
}

Task<> TutorialCommandPlayer::ShowCarousel(std::vector<uint32_t> pictures) {
  std::vector<assets::AssetPath> pages;
  for (const uint32_t id : pictures) pages.emplace_back(std::to_string(id));
  const auto setup = [pages](ui::CarouselDialogView& view) { return view.Setup(pages); };
  const auto dialog =
      ui::ClosableDialog<ui::CarouselDialogView>::Builder(ui::ResidentView<ui::CarouselDialogView>(), setup)
          .BuildOnWindow();

  // Remembered because an earlier "BgActive" row may have turned the background off, and closing
  // the dialog must not turn it on.
  const bool wasActive = screen.Background().IsActive();
  screen.Background().Active(false);
  co_await ui::UntilClosed(dialog);
  screen.Background().Active(wasActive);
}

}  // namespace story
