/*
 * Changes the materials and the visibility of an outfit's parts as the status moves between 0 and
 * 3. BeginChange puts on a material for the transition and EndChange the lasting one, both working
 * from the old status, the new one and the style. Materials are numbered one higher than statuses,
 * so cloth_1 is for status 0. Hair and veil also switch their object on and off, and the cloth can
 * swap to a second renderer.
 */
#include "fx/avatar/OutfitParts.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

static void Show(Handle<SkinnedMeshRenderer> renderer, bool on) {
  if (renderer) renderer->object->SetActive(on);
}
// Lets both directions share a fade: 1 to 2 and 2 to 1 both give 2.
static int32 Higher(const StatusChange& change) { return std::max(std::get<0>(change), std::get<1>(change)); }

// --- clothes ---

void ClothAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("cloth_1", cloth_1, Optional)("cloth_2", cloth_2, Optional)("cloth_3", cloth_3, Optional);
  f("cloth_4", cloth_4, Optional)("cloth_1_2_fx", cloth_1_2_fx, Optional)("cloth_2_3_fx", cloth_2_3_fx, Optional);
  f("cloth_23_4_fx", cloth_23_4_fx, Optional)("cloth_base", cloth_base, Optional)("render1", render1, Optional);
  f("cloth1_1", cloth1_1, Optional)("cloth1_2_3", cloth1_2_3, Optional)("cloth1_1_23_fx", cloth1_1_23_fx, Optional);
  f("cloth1_4", cloth1_4, Optional)("cloth1_23_4_fx", cloth1_23_4_fx, Optional);
}

void ClothAnimCtrl::Wear(Handle<Material> material, int32 style) {
  auto& materials = render->sharedMaterials;
  // With a single material, or in style 1 or 2, the cloth has the first slot, otherwise the
  // second. A renderer without that slot is left alone.
  const size_t place = materials.size() == 1 || style == 1 || style == 2 ? 0 : 1;
  if (place < materials.size()) materials[place] = material;
}

void ClothAnimCtrl::BeginChange(const StatusChange& change) {
  const auto [from, to, style] = change;
  if (from == to) return;
  // On the way back from the other cut, the usual one has to show before it gets its fade, or the
  // fade would run unseen.
  if (style == 2 && from >= 2 && to == 1) {
    Show(render, true);
    Show(render1, false);
  }
  Handle<Material> fading;
  if (style == 2 && to >= 2) {
    // 0 to 2 and 1 to 2 have fades of their own; 3 to 2 and the changes to 3 share the last one.
    fading = to == 2 && from == 0 ? cloth1_1_23_fx : to == 2 && from == 1 ? cloth_2_3_fx : cloth1_23_4_fx;
    if (fading && !render->sharedMaterials.empty()) render->sharedMaterials[0] = fading;
    return;
  }
  // In style 1, going from 3 to 1 has 3 as the higher status and so takes cloth_23_4_fx. If that
  // material isn't set, the old look stays until EndChange.
  fading = Higher(change) == 1 ? cloth_1_2_fx : Higher(change) == 2 ? cloth_2_3_fx : cloth_23_4_fx;
  if (fading) Wear(fading, style);
}

void ClothAnimCtrl::EndChange(const StatusChange& change) {
  const auto [from, to, style] = change;
  // One of the two cuts shows at a time. Without render1, style 2 keeps to the usual looks.
  const bool isOtherCut = style == 2 && to >= 2 && render1;
  Show(render1, isOtherCut);
  Show(render, !isOtherCut);
  if (isOtherCut) {
    render1->SetMaterial(to == 2 ? cloth1_2_3 : cloth1_4);
    return;
  }
  const Handle<Material> looks[] = {cloth_1, cloth_2, cloth_3, cloth_4};
  // A status outside 0 to 3 has no look, and the material stays.
  if (to >= 0 && to < 4) Wear(looks[to], style);
}

// --- body ---

void BodyAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("body_1", body_1, Optional)("body_2", body_2, Optional)("body_3", body_3, Optional)("body_4", body_4, Optional);
  f("body_1_2_fx", body_1_2_fx, Optional)("body_2_3_fx", body_2_3_fx, Optional)("body_3_4_fx", body_3_4_fx, Optional);
  f("body_4_2_fx", body_4_2_fx, Optional);
}
void BodyAnimCtrl::BeginChange(const StatusChange& change) {
  const auto [from, to, style] = change;
  if (from == to) return;
  // A sum of 2 means 0 to 2 or 2 to 0, as 1 to 1 is ruled out. Such a jump wears no fade; its look
  // switches in EndChange.
  const bool isFirstToThird = from + to == 2 && from != to;
  // Status 3 is asked for first, so 3 to 0 takes body_4_2_fx as well.
  if (from == 3)
    WearIfAny(render, body_4_2_fx);
  else if (to == 3)
    WearIfAny(render, body_3_4_fx);
  else if (!isFirstToThird)
    WearIfAny(render, Higher(change) == 1 ? body_1_2_fx : body_2_3_fx);
}
void BodyAnimCtrl::EndChange(const StatusChange& change) {
  const Handle<Material> looks[] = {body_1, body_2, body_3, body_4};
  if (const int32 to = std::get<1>(change); to >= 0 && to < 4) Wear(render, looks[to]);
}

// --- legs ---

void HoseAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("hose_1", hose_1, Optional)("hose_2", hose_2, Optional)("hose_3", hose_3, Optional)("hose_4", hose_4, Optional);
  f("hose_1_2_fx", hose_1_2_fx, Optional)("hose_12_3_fx", hose_12_3_fx, Optional);
  f("hose_3_4_fx", hose_3_4_fx, Optional)("hose_4_2_fx", hose_4_2_fx, Optional);
}
void HoseAnimCtrl::BeginChange(const StatusChange& change) {
  const auto [from, to, style] = change;
  if (from == to) return;
  // Unlike the body, the legs do fade between 0 and 2: the higher status is 2, which gives
  // hose_12_3_fx.
  WearIfAny(render, from == 3 ? hose_4_2_fx : to == 3 ? hose_3_4_fx : Higher(change) == 1 ? hose_1_2_fx : hose_12_3_fx);
}
void HoseAnimCtrl::EndChange(const StatusChange& change) {
  const Handle<Material> looks[] = {hose_1, hose_2, hose_3, hose_4};
  if (const int32 to = std::get<1>(change); to >= 0 && to < 4) Wear(render, looks[to]);
}

// --- hair, ring and veil ---

void HairAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("hair_3", hair_3, Optional)("hair_12_3_fx", hair_12_3_fx, Optional)("hair_3_4_fx", hair_3_4_fx, Optional);
  f("hair_4_2_fx", hair_4_2_fx, Optional)("hair_base", hair_base, Optional);
}
void HairAnimCtrl::BeginChange(const StatusChange& change) {
  const auto [from, to, style] = change;
  // Hair shows from status 2 on. It is on if either end of the change has it, so that it can be
  // seen while it fades out. This stands before the return, so visibility is also set when the
  // status stays the same.
  object->SetActive(Higher(change) >= 2);
  if (from == to) return;
  // 2 to 3 and 2 to 0 wear no fade; in the second case the hair just goes in EndChange.
  if (from == 3)
    WearIfAny(render, hair_4_2_fx);
  else if ((from < 2 && to >= 2) || (from == 2 && to == 1))
    WearIfAny(render, hair_12_3_fx);
}
void HairAnimCtrl::EndChange(const StatusChange& change) {
  // One lasting look serves both statuses that show hair.
  Wear(render, hair_3);
  object->SetActive(std::get<1>(change) >= 2);
}

void RingAnimCtrl::Fields(FieldList& f) {
  PartsAnimCtrl::Fields(f);
  f("ring_1_2_3", ring_1_2_3, Optional)("ring_4", ring_4, Optional);
}
void RingAnimCtrl::EndChange(const StatusChange& change) {
  Wear(render, std::get<1>(change) == 3 ? ring_4 : ring_1_2_3);
}

// The reverse of the hair: worn below status 2. From 1 to 2 it stays until EndChange, while from 2
// to 3 it is off from the start.
void VeilAnimCtrl::BeginChange(const StatusChange& change) {
  object->SetActive(std::get<0>(change) < 2 || std::get<1>(change) < 2);
}
void VeilAnimCtrl::EndChange(const StatusChange& change) { object->SetActive(std::get<1>(change) < 2); }
