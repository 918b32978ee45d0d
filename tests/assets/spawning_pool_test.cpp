/*
 * Checks a pool that copies registered originals by key and hands returned copies out again before
 * it makes new ones. Copies move between use and cache through Spawn and ReturnToCache. The
 * scene's pool is emptied when the scene changes, while the resident one keeps its copies.
 */
#include "assets/spawning_pool.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/layers.h"
#include "engine/scene/scenes.h"

namespace assets {
namespace {

using engine::SceneObject;

class SpawningPoolTest : public ::testing::Test {
 protected:
  // Runs after the members below are set, so the pool and the original are already bound.
  SpawningPoolTest() { pool.AddPrefab("effect", original); }

  engine::FrameLoop loop;
  SceneObject& original = SceneObject::Make("effect");
  SceneObject& canvas = SceneObject::Make("canvas");
  SpawningPool& pool = SpawningPool::Scene();
};

TEST_F(SpawningPoolTest, ReusesTheLastReturnedCopy) {
  SceneObject* const first = pool.Spawn("effect", &canvas);
  SceneObject* const second = pool.Spawn("effect", &canvas);
  EXPECT_EQ(pool.ActiveCount(), 2);
  EXPECT_TRUE(pool.ReturnToCache(*first));
  EXPECT_TRUE(pool.ReturnToCache(*second));
  EXPECT_FALSE(pool.ReturnToCache(*second)) << "it came back before";
  EXPECT_FALSE(second->IsActive());
  EXPECT_EQ(second->Parent(), nullptr);

  // The copy returned last comes out first: second, then first. Both leave the cache, so its count
  // falls to 0.
  EXPECT_EQ(pool.Spawn("effect", &canvas), second);
  EXPECT_EQ(pool.Spawn("effect"), first);
  EXPECT_TRUE(second->IsActiveInHierarchy());
  EXPECT_EQ(second->Parent(), &canvas);
  EXPECT_EQ(pool.CacheCount(), 0);
}

TEST_F(SpawningPoolTest, ReturnedCopiesMayKeepTheirParent) {
  SceneObject* const object = pool.Spawn("effect", &canvas, false, 5);
  // With false the copy stays active under its parent and is only moved to the layer "Unused". The
  // next Spawn therefore has to set the layer again, here to 5.
  pool.ReturnToCache(*object, false);
  EXPECT_TRUE(object->IsActive());
  EXPECT_EQ(object->Layer(), engine::Layer("Unused"));
  EXPECT_EQ(pool.Spawn("effect", nullptr, false, 5), object);
  EXPECT_EQ(object->Layer(), 5);
  EXPECT_EQ(object->Parent(), &canvas);
}

TEST_F(SpawningPoolTest, LimitsUnusedCopies) {
  pool.CreateCache("effect", 3, &canvas);
  pool.ResetCacheNum("effect", 1);
  // Destroyed objects leave the scene with the frame, so the canvas still has to be given one step
  // before its children are counted.
  loop.Step();
  EXPECT_EQ(pool.CacheCount(), 1);
  EXPECT_EQ(canvas.Children().size(), 1u) << "the others are gone from the scene, too";
}

TEST_F(SpawningPoolTest, SkipsDestroyedCopies) {
  const engine::LogCapture log;
  SceneObject* const kept = pool.Spawn("effect");
  SceneObject* const destroyed = pool.Spawn("effect");
  pool.ReturnToCache(*kept);
  pool.ReturnToCache(*destroyed);
  // The destroyed copy is at index 1, on top of kept at index 0. Spawn meets it first, logs it and
  // goes on to the next.
  destroyed->Destroy();
  EXPECT_EQ(pool.Spawn("effect"), kept);
  EXPECT_TRUE(log.Contains("cached object is null. key:effect, index:1"));
}

TEST_F(SpawningPoolTest, UnknownKeysAreReported) {
  const engine::LogCapture log;
  // A key that is taken and an empty key are errors of the caller and throw, while an unknown key
  // only logs and gives null.
  EXPECT_THROW(pool.AddPrefab("effect", canvas), engine::ArgumentError);
  EXPECT_THROW(pool.Spawn(""), engine::ArgumentError);
  EXPECT_EQ(pool.Spawn("unknown"), nullptr);
  EXPECT_TRUE(log.Contains("prefab not found. key:unknown"));
}

TEST_F(SpawningPoolTest, CreateCacheSetsTheNumberOfCopies) {
  pool.CreateCache("effect", 5);
  pool.ResetCacheNum("effect", 2);
  // The lower number takes effect at once, without a step of the loop.
  EXPECT_EQ(pool.CacheCount(), 2);
  pool.ResetCacheNum("effect", 3);
  EXPECT_EQ(pool.GetCacheNum("effect"), 3);
}

TEST_F(SpawningPoolTest, RemovesCopiesWithoutAnOriginal) {
  SceneObject* const open = pool.Spawn("effect", &canvas);
  pool.CreateCache("effect", 1);
  pool.AddPrefab("kept", canvas);
  original.Destroy();
  loop.Step();
  // The original is gone, but its entry must stay while a copy is in use, so that the copy can
  // still be returned. Only the second call, after the return, removes the entry. "kept" stays
  // because the canvas is alive.
  pool.RemoveOrphans();
  EXPECT_EQ(pool.PrefabCount(), 2) << "one copy is in use";
  pool.ReturnToCache(*open);
  pool.RemoveOrphans();
  EXPECT_EQ(pool.PrefabCount(), 1);
  EXPECT_EQ(pool.CacheCount(), 0);
}

TEST_F(SpawningPoolTest, IsEmptiedWhenTheSceneChanges) {
  engine::Scenes::Register("shop", [] {});
  engine::Scenes::Register("field", [] {});
  engine::Scenes::Load("shop").Forget();
  while (engine::Scenes::Active() != "shop") loop.Step();

  SceneObject& layer = SceneObject::Make("layer");
  // The layer and everything under it outlive the scene. If the spawned copy is gone afterwards,
  // the pool has destroyed it and not the change of scene.
  layer.DontDestroyOnLoad();
  SceneObject& effect = SceneObject::Make("effect", &layer);
  bool isRemoved = false;
  pool.AddPrefab("shop effect", effect, [&] { isRemoved = true; });
  SpawningPool::Resident().AddPrefab("screen", effect);
  // Weak references turn empty when their object is destroyed, so they can be checked after the
  // change.
  const engine::Weak<SceneObject> passing = pool.Spawn("shop effect", &layer);
  const engine::Weak<SceneObject> staying = SpawningPool::Resident().Spawn("screen", &layer);
  SpawningPool::Resident().ReturnToCache(*staying);

  engine::Scenes::Load("field").Forget();
  while (engine::Scenes::Active() != "field") loop.Step();
  EXPECT_FALSE(passing);
  EXPECT_TRUE(isRemoved);
  // The "effect" entry added by the fixture is gone as well.
  EXPECT_EQ(pool.PrefabCount(), 0);
  EXPECT_EQ(SpawningPool::Resident().Spawn("screen"), staying.Get());
}

}  // namespace
}  // namespace assets
