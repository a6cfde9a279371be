/*
 * Ties the parts of a solid to the names that data uses, and dresses a solid without materials in
 * a plain one when it awakes.
 */
#include "engine/render/Solid.h"

#include "lang/Statics.h"

// Values without a name follow this order, as in "Ball 0.25 0.29 0.26": form, width, height,
// depth.
void Solid::Part::Fields(FieldList& f) {
  f("form", form)("width", size.x)("height", size.y)("depth", size.z)("color", color);
  f("x", center.x)("y", center.y)("z", center.z)("pitch", turn.x)("yaw", turn.y)("roll", turn.z);
  f("glow", glow)("sides", sides)("profile", profile);
}

void Solid::Fields(FieldList& f) {
  Renderer::Fields(f);
  f("parts", parts, Optional);
}

namespace {

struct Plain {
  // Has to stay above the material, whose initializer takes it.
  Handle<Shader> shader = new Shader;  // assets go by themselves
  Handle<Material> material = new Material(shader);
  Plain() {
    shader->name = "Plain";
    shader->properties = {{"_Color", {1, 1, 1, 1}},  {"_Glow", {}},   {"_Grey", {}}, {"_Dissolve", {}}, {"_t", {}},
                          {"_DissolveProgress", {}}, {"_Appears", {}}};
    material->name = "Plain body";
  }
};

}  // namespace

void Solid::Awake() {
  // Materials that are already there, from data for instance, stay.
  if (sharedMaterials.empty()) sharedMaterials = {Global<Plain>().material};
}
