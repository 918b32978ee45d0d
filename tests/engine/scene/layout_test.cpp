/*
 * Checks how JSON layouts change what Build creates. A layout can come from a file named after the
 * namespace and class, from LaidOut at the field, or from the options of Build; keys with an @
 * describe objects, while the others name fields. The fixture points the resources at a temporary
 * folder, where Write puts such files before a test builds anything.
 */
#include "engine/scene/layout.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/settings.h"
#include "support/temporary_folder.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace layout_test {

enum class Tier { Common, Rare };

class Volume : public Component {
 public:
  Setting<float> max{this, "max", 1};
  Setting<Tier> tier{this, "tier"};
  Setting<std::vector<int>> steps{this, "steps"};
};

class Light : public Component {};

struct Preset : Block {
  Setting<glm::vec2> size{this, "size", {1, 1}};
};

class Sound : public Component {
 public:
  Ref<Volume> music{this, "music", LaidOut{R"({ "max": 10, "tier": "Rare" })"}};
  Ref<Volume> voice{this, "voice"};
  RefList<Volume> effects{this, "effects", 2};
  Setting<Shared<Preset>> preset{this, "preset"};
};

// A fixture whose resources are in a temporary folder.
class Layouts : public testing::Test {
 protected:
  Layouts() { AppFolders().data = folder.path; }
  // Runs before the members end, so the resources no longer point into the temporary folder when
  // that goes away.
  ~Layouts() override { AppFolders().data = data; }
  void Write(const std::string& path, std::string_view text) {
    const auto file = AppFolders().Resources() / path;
    std::filesystem::create_directories(file.parent_path());
    ReplaceFile(file, text);
  }

  // Initialized before the constructor's body changes the setting, so it keeps the original
  // folder.
  const std::filesystem::path data = AppFolders().data;
  const support::TemporaryFolder folder;
  FrameLoop loop;
};

TEST_F(Layouts, OverrideTheDefaultsOfClasses) {
  Write("Layouts/layout_test/Volume.json", R"({ "steps": [1, 2], "max": 5 })");
  Write("Layouts/layout_test/Sound.json", R"({
    "voice": null,
    "effects": [{}, { "@name": "Bang", "@position": [0, 2, 0], "@active": false, "steps": [] }, {}],
    "preset": "Graphics/Small"
  })");
  Write("Graphics/Small.json", R"({ "size": [0.5, 2] })");

  const Sound& sound = Build<Sound>();
  // Three sources meet here: the class says 1, Volume.json 5 and LaidOut at the field 10. The
  // field wins, while steps, which it doesn't mention, still come from the file.
  EXPECT_EQ(sound.music->max, 10);
  EXPECT_EQ(sound.music->tier, Tier::Rare);
  EXPECT_THAT(sound.music->steps.Get(), ElementsAre(1, 2));
  EXPECT_FALSE(sound.voice);
  ASSERT_EQ(sound.effects.size(), 3u);
  EXPECT_EQ(sound.effects[0]->max, 5);
  const SceneObject& bang = sound.effects[1]->Object();
  EXPECT_EQ(bang.Name(), "Bang");
  EXPECT_EQ(bang.Transform().Position(), glm::vec3(0, 2, 0));
  EXPECT_FALSE(bang.IsActive());
  // An empty list replaces the 1 and 2 of the file instead of leaving them.
  EXPECT_TRUE(sound.effects[1]->steps->empty());
  EXPECT_EQ(sound.preset.Get()->size, glm::vec2(0.5f, 2));
  EXPECT_EQ(sound.preset.Get(), LoadSettings<Preset>("Graphics/Small"));
}

TEST_F(Layouts, AddComponentsAndObjectsByName) {
  RegisterComponents<Volume, Sound>();
  const auto& object = Build<SceneObject>({.layout = Layout::Parse(R"({
    "@components": [{ "@type": "Volume", "max": 3 }],
    "@children": [{ "@name": "more", "@type": "Sound" }]
  })")});
  EXPECT_EQ(object.Get<Volume>()->max, 3);
  EXPECT_EQ(object.Child("more")->Get<Sound>()->effects.size(), 2u);
}

TEST_F(Layouts, PlacedListItemsHaveSettings) {
  AppFolders().data = data;  // rows need the theme
  const Sound& sound = Build<Sound>({.layout = Layout::Parse(R"({
    "@row": [{ "@part": "effects/1", "steps": [3] }, { "@part": "effects/0", "max": 8 }]
  })")});
  ASSERT_EQ(sound.effects.size(), 2u);
  EXPECT_EQ(sound.effects[0]->max, 8);
  EXPECT_THAT(sound.effects[1]->steps.Get(), ElementsAre(3));
  // The row names effects/1 first, so it comes first among the siblings, but the indices of
  // effects stay the same.
  EXPECT_EQ(sound.effects[1]->Object().SiblingIndex(), 0u);
}

TEST_F(Layouts, ErrorsContainTheirLocation) {
  RegisterComponents<Light>();
  // Each layout has one mistake, paired with the part of the message that leads to it: a misspelt
  // field, a wrong type, an unknown name, a fraction among integers, a path without a valid index,
  // or a component of another class.
  const std::pair<const char*, const char*> cases[] = {
      {R"({ "musik": {} })", "'musik'"},
      {R"({ "music": { "max": "loud" } })", "Volume.max: A layout says \"loud\""},
      {R"({ "music": { "tier": "Epic" } })", "Volume.tier"},
      {R"({ "effects": [{ "steps": [1, 0.5] }] })", "Volume.steps"},
      {R"({ "@components": [{ "@type": "Nothing" }] })", "Nothing"},
      {R"({ "@row": [{ "@part": "effects/0", "max": 1 }, { "@part": "effects/a", "max": 1 }] })", "leads nowhere"},
      {R"({ "voice": { "@type": "Light" } })", "a Light where a Volume belongs"},
  };
  for (const auto& [layout, message] : cases) {
    // Parse is inside the function too, so an error counts no matter whether reading or building
    // finds it.
    const auto build = [text = layout] { Build<Sound>({.layout = Layout::Parse(text)}); };
    EXPECT_THAT(build, ThrowsMessage<FormatError>(HasSubstr(message)));
  }
}

}  // namespace layout_test
