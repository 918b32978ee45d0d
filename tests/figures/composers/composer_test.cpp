/*
 * Takes characters from a master id to a moving model, using the sample assets of the fixture. A
 * composer supplies a loader, the loader creates the model, and a spawned character adds the state
 * machine and a provider that counts hits. The tests follow that path: the merged avatar mesh
 * first, then the sharing of loaders, the playing of states, and finally the creator that places a
 * character in a scene and decides how long its model stays cached.
 */
#include "engine/graphics/image_file.h"
#include "figures/avatars/avatar_creator.h"
#include "figures/composers/character_creator.h"
#include "figures/effects/effect.h"
#include "figures/models/face_controller.h"
#include "figures/sample_figures.h"
#include "proto/battle_enter.pb.h"

namespace figures {
namespace {

using engine::SceneObject;
using engine::SkinnedMeshRenderer;
using testing::IsEmpty;

struct ComposerTest : SampleFigures {
  static ComposerPtr Avatar(uint32_t equipmentId) {
    return CharacterComposerFactory::Create(CharacterType::Avatar, equipmentId);
  }
  static const SkinnedMeshRenderer& BodyOf(const SceneObject& model) {
    return *model.GetInChildren<SkinnedMeshRenderer>();
  }

  // Gathers whatever was logged above the plain level, so a test can demand that a whole run
  // passes without warnings or errors.
  std::vector<std::string> Complaints() const {
    std::vector<std::string> texts;
    for (const auto& entry : log.Entries()) {
      if (entry.type != engine::LogType::Log) texts.push_back(entry.text);
    }
    return texts;
  }
};

TEST_F(ComposerTest, AvatarHasASingleMesh) {
  AvatarCreateData data = AvatarEquipment::CreateFromMasterEquipment({.front = 1});
  data.shouldUseDefaultSkinColor = true;
  // Pure green makes the skin easy to tell from the rest of the atlas when its pixels are compared
  // below.
  data.defaultSkinColor = {0, 1, 0};
  const SceneObject& model = Loaded(AvatarComposer(data).LoadModel()).Create();

  ASSERT_EQ(model.GetAllInChildren<engine::Renderer>().size(), 1u);
  const SkinnedMeshRenderer& body = BodyOf(model);
  // Skinning needs one weight entry per vertex and one bind pose per bone, so merging the parts
  // must keep these lists equally long. The bones have to be the model's own, or the mesh would
  // not follow its skeleton.
  EXPECT_EQ(body.mesh->boneWeights.size(), body.mesh->vertices.size());
  ASSERT_EQ(body.bones.size(), body.mesh->bindPoses.size());
  for (const auto& bone : body.bones) EXPECT_TRUE(bone->IsInside(model));

  const auto texture = body.SharedMaterials().at(0)->Get<engine::TexturePtr>("_BaseTexture");
  const auto atlas = engine::Rasterize(*texture, texture->width, texture->height);
  const auto isSkin = [&](glm::vec2 uv) {
    // A coordinate of 1 would land one past the last pixel, so it is capped: in an atlas 256 wide,
    // 256 becomes 255. The width serves both axes because the atlas is square.
    const glm::ivec2 pixel = glm::min(uv * float(atlas->width), float(atlas->width - 1));
    return atlas->At(pixel.x, pixel.y) == data.defaultSkinColor.ToBytes();
  };
  // Some vertices must lie on skin and others on clothes. If the coordinates were not moved into
  // the areas of their parts, this mixture could be lost.
  EXPECT_TRUE(std::ranges::any_of(body.mesh->uv[0], isSkin));
  EXPECT_FALSE(std::ranges::all_of(body.mesh->uv[0], isSkin));
  EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ComposerTest, PartWithoutTextureCoordinatesDoesntShiftTheNext) {
  const auto triangle = [](std::vector<glm::vec2> uv) {
    const auto mesh = std::make_shared<engine::Mesh>();
    mesh->vertices.resize(3);
    mesh->uv[0] = std::move(uv);
    return mesh;
  };
  const auto model = AvatarCreator::Build(
      {{EquipmentType::Weapon, {triangle({})}}, {EquipmentType::UpperBody, {triangle({{1, 1}, {1, 1}, {1, 1}})}}}, {});
  // The weapon has three vertices without coordinates and needs three filler entries, so that the
  // body's begin at index 3. They stay (1, 1) because the upper body's area reaches the far corner
  // of the atlas.
  const std::vector<glm::vec2>& uv = BodyOf(*model).mesh->uv[0];
  EXPECT_EQ(std::vector(uv.begin() + 3, uv.end()), std::vector(3, glm::vec2(1, 1)));
}

TEST_F(ComposerTest, EqualAvatarsShareAModel) {
  const ModelLoaderPtr knight = Avatar(1)->LoadModel();
  EXPECT_EQ(Avatar(1)->LoadModel(), knight);
  // The flag 4 is what makes the costume count; without it the outfit would look like the knight.
  const AvatarComposer dressedUp(
      AvatarEquipment::CreateFromMasterEquipment({.front = 1, .costume = 2, .stylishFlag = 4}));
  EXPECT_NE(BodyOf(Loaded(dressedUp.LoadModel()).Create()).mesh->vertices,
            BodyOf(Loaded(knight).Create()).mesh->vertices);
  EXPECT_EQ(Loaded(Avatar(1)->LoadIcon()).Content()->width, 8);
}

TEST_F(ComposerTest, AvatarPlaysItsActions) {
  Effect::Instance().LoadRequestBattleCommon();
  const auto mage = Spawn(*Avatar(2), {"281070020"});
  const auto headHeight = [&] { return mage->model.FindRecursively("head")->Transform().Position().y; };
  const auto play = [&](const std::string& state) {
    mage->machine->ChangeStateForce(state);
    // A state is over either when it has led back to Idle or when it is done and has nowhere to
    // go. A false result means that neither happened, as with Cast, which goes on until another
    // state replaces it.
    return loop.StepUntil(
        [&] { return mage->machine->CurrentState()->name == "Idle" || mage->machine->IsDoneCurrentState(); });
  };

  EXPECT_TRUE(play("250700130"));
  EXPECT_EQ(mage->provider->hits, 1);
  EXPECT_FALSE(play("Cast"));
  EXPECT_EQ(Effect::Instance().ActiveCount("400000003"), 1);
  EXPECT_TRUE(play("281070020"));
  EXPECT_EQ(mage->provider->hits, 2);
  // The effect started by Cast must not survive the skill that follows it.
  EXPECT_EQ(Effect::Instance().ActiveCount("400000003"), 0);
  EXPECT_TRUE(play("Damage1"));
  EXPECT_TRUE(play("DownStart"));
  // The head's height shows that the animation really moves the bones: low when lying down, above
  // 1 when standing again.
  EXPECT_LT(headHeight(), 0.5);
  EXPECT_TRUE(play("WakeUp"));
  EXPECT_GT(headHeight(), 1);
  EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ComposerTest, EveryKindOfCharacterPlaysAllItsStates) {
  Effect::Instance().LoadRequestBattleCommon();
  for (const ComposerPtr& composer :
       {Avatar(1), Avatar(3), CharacterComposerFactory::CreateFromMonsterId(1),
        CharacterComposerFactory::CreateFromMonsterId(2), CharacterComposerFactory::CreateFromNpcId(1)}) {
    const auto character = Spawn(*composer);
    EXPECT_EQ(character->machine->StateList().size(), AllCharacterStates().size());
    for (const std::string& state : character->machine->StateList()) {
      character->machine->ChangeStateForce(state);
      // 15 steps of 0.1 give each state 1.5 to play.
      for (int frame = 0; frame < 15; ++frame) loop.Step(0.1);
      // The exchange sets the counter back to 0, so hits are counted per state. Names that start
      // with a digit must hit at least once and the others, such as Idle, not at all.
      EXPECT_EQ(std::exchange(character->provider->hits, 0) > 0, std::isdigit(state[0]) != 0) << state;
    }
  }
  EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ComposerTest, MonsterWithoutItsBundleStillEndsItsActions) {
  const auto ghost = Spawn(MonsterComposer(1399990, 1, 1));
  EXPECT_TRUE(log.Contains("139999/139999000 can't be loaded"));
  ghost->machine->ChangeStateForce("269999131");
  loop.Step();
  // The hit is still reported and the state still ends within one step, so code waiting for either
  // isn't held up by the absent assets.
  EXPECT_EQ(ghost->provider->hits, 1);
  EXPECT_EQ(ghost->machine->CurrentState()->name, "Idle");
}

TEST_F(ComposerTest, UnknownKindsThrow) {
  EXPECT_THROW(CharacterComposerFactory::Create(CharacterType{}, 1), engine::ArgumentError);
  EXPECT_THROW(MonsterComposer(1300010, 9, 1).LoadModel(), engine::ArgumentOutOfRange);
  // The same call succeeds for avatar 1, so it is the equipment that decides whether there is an
  // icon.
  EXPECT_THROW(Avatar(2)->LoadIcon(), engine::InvalidOperation);
}

TEST_F(ComposerTest, CreatedCharacterKeepsItsModelCached) {
  SceneObject& stage = SceneObject::Make("stage");
  const CharacterCreator creator;
  for (const bool unlocks : {true, false}) {
    CreateCharacterData data = CreateCharacterData::ForNpc(1);
    data.immediateUnlockCache = unlocks;
    // Held weakly so that the test itself doesn't keep the loader alive. The loader returned here
    // is a temporary, so it is the cache that has to hold it until the creator asks for it.
    const std::weak_ptr<CharacterModelLoader> cached = NpcComposer(data.npcModelId).LoadModel();
    const auto creating = creator.CreateAsync(data, stage);
    ASSERT_TRUE(Succeeds(creating));
    EXPECT_TRUE(creating.Get()->IsActiveInHierarchy());
    EXPECT_TRUE(creating.Get()->Get<FaceController>());
    EXPECT_FALSE(creating.Get()->Get<engine::SphereCollider>()->IsEnabled());
    ReleaseUnusedCharacterAssets();
    // With immediateUnlockCache the release drops the loader even though the character still
    // stands in the scene; without it the character keeps the loader alive.
    EXPECT_EQ(cached.expired(), unlocks);
  }
}

TEST_F(ComposerTest, DestroyedCreatorCreatesNothing) {
  SceneObject& stage = SceneObject::Make("stage");
  const auto detail = Record<proto::FieldPlayerDetail>(R"(
    player { favorite_equipment_id_1: 8 } current_job_deck { line1_main_front: 7 }
    equipments { id: 7 equipment_id: 1 } equipments { id: 8 equipment_id: 2 })");
  const auto favourite = CreateCharacterData::ForOtherPlayer(detail, true);
  // The favourite, id 8, wins over the deck's front, id 7, so the avatar wears equipment 2.
  EXPECT_EQ(favourite.avatarData, AvatarEquipment::CreateFromMasterEquipment({.front = 2}));
  // The creator is a temporary and dies at the end of this statement, before the loading is
  // finished. Its task then counts as cancelled, and Get throws instead of returning a character.
  const auto creating = CharacterCreator().CreateAsync(favourite, stage);
  EXPECT_FALSE(Succeeds(creating));
  EXPECT_THROW(creating.Get(), engine::Cancelled);
  EXPECT_EQ(stage.ChildCount(), 0u);
}

}  // namespace
}  // namespace figures
