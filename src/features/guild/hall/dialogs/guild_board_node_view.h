// One board: its title and message, and where the guild shows it.

#pragma once

#include <array>

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "pmisc/guild.pb.h"

namespace guild {

class GuildBoardNodeView : public engine::Component {
 public:
  enum class Text { Title, Message };
  enum class Place { GuildTop, GveTop, GuildAnnouncement };
  static constexpr std::array<size_t, 2> kMaxLength = {20, 320};  // by Text
  static constexpr std::string_view kMessageEnd =
      "\n\n\n";  // appended to each stored message, so that players can scroll its last lines above the buttons

  void Set(const pmisc::GuildBoard& board, bool canEdit);
  void EnableEdit(bool value);

  uint32_t Seq() const { return seq; }
  std::string TextOf(Text kind) const { return inputs[static_cast<size_t>(kind)]->String(); }
  // Shows a text that the server has accepted.
  void SetSaved(Text kind, const std::string& text);
  bool IsChanged() const { return IsChanged(Text::Title) || IsChanged(Text::Message); }

  bool IsShownAt(Place place) const { return placeMarks[static_cast<size_t>(place)]->IsActive(); }
  void ShowAt(Place place, bool isShown) { placeMarks[static_cast<size_t>(place)]->SetActive(isShown); }

  rx::Observable<Text> ObserveSave() const { return saves; }
  rx::Observable<Place> ObservePlaceTap() const { return placeTaps; }

 private:
  void Created() override;
  bool IsChanged(Text kind) const { return TextOf(kind) != saved[static_cast<size_t>(kind)]; }
  void RefreshButtons();

  engine::RefList<engine::InputField> inputs{this, "inputs", 2};  // by Text
  engine::RefList<engine::Button> saveButtons{this, "saveButtons", 2};
  engine::Ref<engine::SceneObject> places{this, "places"};                // contains the buttons and marks below
  engine::RefList<engine::Button> placeButtons{this, "placeButtons", 3};  // by Place
  engine::RefList<engine::SceneObject> placeMarks{this, "placeMarks", 3};
  std::array<std::string, 2> saved;
  uint32_t seq = 0;
  bool canEdit = false;
  rx::Subject<Text> saves;
  rx::Subject<Place> placeTaps;
};

}  // namespace guild
