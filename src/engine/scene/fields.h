// What a component expects of its layout, declared once as members with a name and a default:
//
//   Ref<Button> close{this, "close"};                  // a component or object of the layout
//   Ref<Text> note{this, "note", Optional};            // may be missing
//   RefList<Toggle> tabs{this, "tabs", 3};             // three of them unless the layout says otherwise
//   Setting<float> duration{this, "duration", 0.5f};   // a number, text, colour, vector, enumeration or list of them
//   Template<BuffIcon> icon{this, "icon"};             // copied at run time, never shown itself
//   Nested<Frame> frame{this, "frame"};                // a record (struct Frame : Block) of such members
//   Blocks<Indicator> indicators{this, "indicators"};  // a list of records
//
// From this one declaration come the default tree of a screen without a layout file, the meaning of layout files,
// copies whose references stay inside the copy, look-up by name path ("indicators/1/button") and the check for what is
// missing.

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "engine/scene/layout.h"
#include "engine/scene/weak.h"

namespace engine {

class FieldBase;
class PartBuilder;

// A component or a block: something with declared fields.
class FieldOwner {
 public:
  FieldOwner() = default;
  virtual ~FieldOwner() = default;
  FieldOwner(const FieldOwner&) = delete;
  FieldOwner& operator=(const FieldOwner&) = delete;

  // The first of its fields, in the order of their declaration, base classes first; each knows the next.
  FieldBase* FirstField() const { return first; }
  FieldBase* FindField(std::string_view name) const;

  // Takes over the fields of another of the same class, which is being copied.
  void CopyFieldsFrom(const FieldOwner& original);
  // The owner was destroyed: parts destroyed with it stay reachable until they are deleted.
  void KeepParts();

 private:
  friend class FieldBase;
  FieldBase* first = nullptr;
  FieldBase* last = nullptr;
};

// A record of fields inside a component.
struct Block : FieldOwner {};

// ---- Options of a field, in any order after its name.

enum FieldNeed { Required, Optional };

// What is not made, but found: the first one there.
enum FieldSource { Made, OnSelf, InChildren, InParents };

// Another field's part: "tabs/0".
struct SameAs {
  const char* path;
};

// Parented to the object of another field instead of the view's own.
struct Under {
  const char* field;
};

// The default, in layout syntax: R"({ "min": 1, "max": 99 })".
struct LaidOut {
  const char* layout;
};

// The class to make where the field names an interface.
template <class T>
struct MadeAs {};

class FieldBase {
 public:
  FieldBase(FieldOwner* owner, const char* name);
  virtual ~FieldBase() = default;
  FieldBase(const FieldBase&) = delete;
  FieldBase& operator=(const FieldBase&) = delete;

  const char* Name() const { return name; }
  std::string FullName() const;  // "LevelView.close"
  FieldBase* Next() const { return next; }
  bool IsOptional() const { return need == Optional; }
  const char* DefaultLayout() const { return layout; }

  virtual void CopyFrom(const FieldBase& original) = 0;
  // Makes what the layout says, or the default.
  virtual void Build(const PartBuilder& builder) = 0;
  virtual void KeepParts() {}
  // Adds the paths of required parts that are missing; `path` is its own.
  virtual void ListMissing(const std::string& path, std::vector<std::string>& missing) const = 0;
  // What the rest of a path leads to; an empty one means what the field itself names.
  virtual Entity* Find(std::string_view rest) const = 0;

 protected:
  void Set(FieldNeed value) { need = value; }
  void Set(LaidOut value) { layout = value.layout; }

  FieldOwner& owner;

 private:
  const char* name;
  const char* layout = nullptr;
  FieldBase* next = nullptr;
  FieldNeed need = Required;
};

// References without their type.
class PartField : public FieldBase {
 protected:
  PartField(FieldOwner* owner, const char* name, Kind& kind) : FieldBase(owner, name), kind(&kind) {}

  using FieldBase::Set;
  void Set(FieldSource value) { from = value; }
  void Set(Under value) { under = value.field; }
  void Set(SameAs value) { same = value.path; }
  template <class T>
  void Set(MadeAs<T>) {
    kind = &kKind<T>;
  }

  Entity* Make(const PartBuilder& builder, const std::string& name, const Layout& layout) const;
  Entity* FindThere(const SceneObject& object) const;
  Entity* FindSame(const PartBuilder& builder) const;
  [[noreturn]] void ThrowNone() const;

  Kind* kind;
  const char* under = nullptr;
  const char* same = nullptr;
  FieldSource from = Made;
};

class RefField : public PartField {
 public:
  void CopyFrom(const FieldBase& original) override;
  void Build(const PartBuilder& builder) override;
  void KeepParts() override { target.KeepUntilGone(); }
  void ListMissing(const std::string& path, std::vector<std::string>& missing) const override;
  Entity* Find(std::string_view rest) const override;

  explicit operator bool() const { return target.Get() != nullptr; }

 protected:
  using PartField::PartField;

  Weak<Entity> target;

 private:
  Entity* FindDefault(const PartBuilder& builder) const;
  Entity* FindBelow(const SceneObject& object) const;
  Entity* FindAbove(const SceneObject& object) const;
};

class RefListField : public PartField {
 public:
  void CopyFrom(const FieldBase& original) override;
  void Build(const PartBuilder& builder) override;
  void KeepParts() override;
  void ListMissing(const std::string& path, std::vector<std::string>& missing) const override;
  Entity* Find(std::string_view rest) const override;

  size_t size() const { return targets.size(); }
  bool empty() const { return targets.empty(); }
  void Clear() { targets.clear(); }

 protected:
  RefListField(FieldOwner* owner, const char* name, Kind& kind) : PartField(owner, name, kind) {}
  using PartField::Set;
  void Set(int value) { count = value; }

  int count = 1;
  std::vector<Weak<Entity>> targets;

 private:
  void GatherBelow(const SceneObject& object);
};

// A part that is copied at run time. It is outside the visible tree, is built on first use, and copies of
// its owner share it.
class TemplateField : public PartField {
 public:
  void CopyFrom(const FieldBase& original) override;
  void Build(const PartBuilder& builder) override;
  void ListMissing(const std::string& path, std::vector<std::string>& missing) const override;
  Entity* Find(std::string_view rest) const override;

  explicit operator bool() const { return source != nullptr; }

 protected:
  using PartField::PartField;
  Entity* Original() const;
  void SetOriginal(Entity* value);

 private:
  struct Source;
  std::shared_ptr<Source> source;
};

namespace detail {

// Casts what a field stores to its declared type.
template <class T>
T* As(Entity* entity) {
  if constexpr (std::is_base_of_v<Entity, T>)
    return static_cast<T*>(entity);
  else
    return dynamic_cast<T*>(entity);
}

template <class T>
Entity* EntityOf(T* part) {
  if constexpr (std::is_base_of_v<Entity, T>)
    return part;
  else
    return dynamic_cast<Entity*>(part);
}

}  // namespace detail

template <class T>
class Ref : public RefField {
 public:
  template <class... Options>
  Ref(FieldOwner* owner, const char* name, Options... options) : RefField(owner, name, kKind<T>) {
    (Set(options), ...);
  }

  T* Get() const { return detail::As<T>(target.Get()); }
  T& operator*() const {
    T* const part = Get();
    if (!part) ThrowNone();
    return *part;
  }
  T* operator->() const { return &**this; }
  operator Weak<T>() const { return Get(); }
  Ref& operator=(T* part) {
    target = detail::EntityOf(part);
    return *this;
  }
  Ref& operator=(T& part) { return *this = &part; }
};

template <class T>
class RefList : public RefListField {
 public:
  template <class... Options>
  RefList(FieldOwner* owner, const char* name, Options... options) : RefListField(owner, name, kKind<T>) {
    (Set(options), ...);
  }

  // Destroyed ones keep their index and are null.
  Weak<T> operator[](size_t index) const { return Typed(targets.at(index)); }
  void Add(T& part) { targets.push_back(detail::EntityOf(&part)); }

  class Iterator {
   public:
    Weak<T> operator*() const { return Typed(*at); }
    Iterator& operator++() { return ++at, *this; }
    bool operator==(const Iterator&) const = default;

   private:
    friend class RefList;
    explicit Iterator(const Weak<Entity>* at) : at(at) {}
    const Weak<Entity>* at;
  };
  Iterator begin() const { return Iterator(targets.data()); }
  Iterator end() const { return Iterator(targets.data() + targets.size()); }

 private:
  static Weak<T> Typed(const Weak<Entity>& part) { return {detail::As<T>(part.Get()), part}; }
};

// Copy it with Instantiate(*icon, parent).
template <class T>
class Template : public TemplateField {
 public:
  template <class... Options>
  Template(FieldOwner* owner, const char* name, Options... options) : TemplateField(owner, name, kKind<T>) {
    (Set(options), ...);
  }

  T* Get() const { return detail::As<T>(Original()); }
  T& operator*() const {
    T* const part = Get();
    if (!part) ThrowNone();
    return *part;
  }
  T* operator->() const { return &**this; }
  Template& operator=(T& part) { return SetOriginal(detail::EntityOf(&part)), *this; }
};

// What the layout says about a field.
Layout LayoutOf(const PartBuilder& builder, const FieldBase& field);

// A value that reads and is assigned like a plain one.
template <class T>
class Setting : public FieldBase {
 public:
  Setting(FieldOwner* owner, const char* name, T value = T()) : FieldBase(owner, name), value(std::move(value)) {}

  operator const T&() const { return value; }
  const T& Get() const { return value; }
  const T* operator->() const { return &value; }
  friend bool operator==(const Setting& a, const T& b)
    requires std::is_class_v<T>
  {
    return a.value == b;
  }
  Setting& operator=(T next) { return value = std::move(next), *this; }

  void CopyFrom(const FieldBase& original) override { value = static_cast<const Setting&>(original).value; }
  void Build(const PartBuilder& builder) override {
    if (const Layout given = LayoutOf(builder, *this)) given.Read(value);
  }
  void ListMissing(const std::string&, std::vector<std::string>&) const override {}
  Entity* Find(std::string_view) const override { return nullptr; }

 private:
  T value;
};

class BlocksField : public FieldBase {
 public:
  void CopyFrom(const FieldBase& original) override;
  void Build(const PartBuilder& builder) override;
  void KeepParts() override;
  void ListMissing(const std::string& path, std::vector<std::string>& missing) const override;
  Entity* Find(std::string_view rest) const override;

 protected:
  using Maker = std::unique_ptr<Block> (*)();
  BlocksField(FieldOwner* owner, const char* name, Maker make, bool single)
      : FieldBase(owner, name), make(make), single(single) {}

  using FieldBase::Set;
  void Set(int value) { count = value; }

  Maker make;
  bool single;
  int count = 1;
  std::vector<std::unique_ptr<Block>> blocks;
};

template <class T>
class Blocks : public BlocksField {
 public:
  template <class... Options>
  Blocks(FieldOwner* owner, const char* name, Options... options)
      : BlocksField(owner, name, [] { return std::unique_ptr<Block>(new T()); }, false) {
    (Set(options), ...);
  }

  size_t size() const { return blocks.size(); }
  T& operator[](size_t index) const { return static_cast<T&>(*blocks.at(index)); }
  T& Add() { return static_cast<T&>(*blocks.emplace_back(make())); }
};

// One record. A subclass of the view may choose another kind of record in its constructor: `layout.Use<GridLayout>()`.
template <class T>
class Nested : public BlocksField {
 public:
  Nested(FieldOwner* owner, const char* name) : BlocksField(owner, name, nullptr, true) { Use<T>(); }

  template <class Chosen>
  Chosen& Use() {
    make = [] { return std::unique_ptr<Block>(new Chosen()); };
    blocks.clear();
    return static_cast<Chosen&>(*blocks.emplace_back(make()));
  }
  T& operator*() const { return static_cast<T&>(*blocks.front()); }
  T* operator->() const { return &**this; }
};

}  // namespace engine
