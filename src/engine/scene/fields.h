// Declared fields of components, each a member with a name and a default:
//
//   Ref<Button> close{this, "close"};                  // a component or object of the layout
//   Ref<Text> note{this, "note", Optional};            // may be missing
//   RefList<Toggle> tabs{this, "tabs", 3};             // three of them unless the layout says otherwise
//   Setting<float> duration{this, "duration", 0.5f};   // a number, text, colour, vector, enumeration or list of them
//   Template<BuffIcon> icon{this, "icon"};             // copied at run time, never shown itself
//   Nested<Frame> frame{this, "frame"};                // a record (struct Frame : Block) of such members
//   Blocks<Indicator> indicators{this, "indicators"};  // a list of records
//
// The declaration defines a screen's default tree, the keys of its layout file, the references to update in a copy, the
// paths for look-ups ("indicators/1/button") and the parts that must not be missing.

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

// A component or a block with declared fields.
class FieldOwner {
 public:
  FieldOwner() = default;
  virtual ~FieldOwner() = default;
  FieldOwner(const FieldOwner&) = delete;
  FieldOwner& operator=(const FieldOwner&) = delete;

  // Its first field, in the order of declaration with base classes first. Each field refers to the next.
  FieldBase* FirstField() const { return first; }
  FieldBase* FindField(std::string_view name) const;

  // Copies the values of another instance of the same class, while that is being cloned.
  void CopyFieldsFrom(const FieldOwner& original);
  // Keeps references valid after the owner was destroyed, until its parts are deleted with it.
  void KeepParts();

 private:
  friend class FieldBase;
  FieldBase* first = nullptr;
  FieldBase* last = nullptr;
};

// The base class for records of fields within a component.
struct Block : FieldOwner {};

// ---- Options of a field, in any order after its name.

enum FieldNeed { Required, Optional };

// Fields other than Made refer to an existing component: the first match.
enum FieldSource { Made, OnSelf, InChildren, InParents };

// Refers to another field's part: "tabs/0".
struct SameAs {
  const char* path;
};

// Creates the part under the object of another field instead of the view's own.
struct Under {
  const char* field;
};

// The default value in layout syntax: R"({ "min": 1, "max": 99 })".
struct LaidOut {
  const char* layout;
};

// The class to create if the field's type is an interface.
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
  // Creates the field's content from the layout or the default.
  virtual void Build(const PartBuilder& builder) = 0;
  virtual void KeepParts() {}
  // Adds the paths of missing required parts; `path` is the field's own.
  virtual void ListMissing(const std::string& path, std::vector<std::string>& missing) const = 0;
  // Returns the part at the remaining path; for an empty path, the field's own part.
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

// A reference field independent of the referenced type.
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

// A part that is copied at run time. It isn't in the visible tree, is built at its first use, and is shared by copies
// of its owner.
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

// Casts stored references to the declared type.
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

  // Returns null for destroyed parts, which keep their index.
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

// Returns the layout's value for a field.
Layout LayoutOf(const PartBuilder& builder, const FieldBase& field);

// A setting, which can be used like a plain value.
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

// A single record. A subclass of the view may select another record type in its constructor:
// `layout.Use<GridLayout>()`.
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
