// Declares a plain member as a field, so that layouts can set it and Instantiate copies it:
//
//   MeshPtr mesh;
//   Exposed<MeshPtr> meshField{this, "mesh", mesh};

#pragma once

#include "engine/scene/fields.h"

namespace engine {

template <class T>
class Exposed : public FieldBase {
 public:
  Exposed(FieldOwner* owner, const char* name, T& member) : FieldBase(owner, name), member(member) {}

  void CopyFrom(const FieldBase& original) override { member = static_cast<const Exposed&>(original).member; }
  void Build(const PartBuilder& builder) override {
    if (const Layout given = LayoutOf(builder, *this)) given.Read(member);
  }
  void ListMissing(const std::string&, std::vector<std::string>&) const override {}
  Entity* Find(std::string_view) const override { return nullptr; }

 private:
  T& member;
};

}  // namespace engine
