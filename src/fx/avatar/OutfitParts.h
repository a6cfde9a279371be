/*
 * Six kinds of outfit parts that answer a change of status through the methods of PartsAnimCtrl,
 * which also gives them the renderer they dress. They differ in which changes have a fade and in
 * whether the part is seen at all.
 */
#pragma once
#include <array>

#include "fx/avatar/PartsControl.h"

// The kinds of parts. Each has a material for each status, and others that it wears while it fades.

class ClothAnimCtrl final : public PartsAnimCtrl {
 public:
  // cloth_1 to cloth_4 are the lasting looks for statuses 0 to 3.
  Handle<Material> cloth_1, cloth_2, cloth_3, cloth_4, cloth_1_2_fx, cloth_2_3_fx, cloth_23_4_fx, cloth_base;
  Handle<SkinnedMeshRenderer> render1;  // another cut, for the later statuses of one style
  // With the other cut, cloth1_2_3 is worn at status 2 and cloth1_4 at status 3.
  Handle<Material> cloth1_1, cloth1_2_3, cloth1_1_23_fx, cloth1_4, cloth1_23_4_fx;
  void BeginChange(const StatusChange& change) override;
  void EndChange(const StatusChange& change) override;
  void Fields(FieldList& f) override;

 private:
  // The style helps to decide which material slot is replaced.
  void Wear(Handle<Material> material, int32 style);
};

// Fades between neighbouring statuses and on leaving the last one, but not between 0 and 2.
class BodyAnimCtrl final : public PartsAnimCtrl {
 public:
  Handle<Material> body_1, body_1_2_fx, body_2, body_2_3_fx, body_3, body_3_4_fx, body_4, body_4_2_fx;
  void BeginChange(const StatusChange& change) override;
  void EndChange(const StatusChange& change) override;
  void Fields(FieldList& f) override;
};

// Picks a fade for each change of status, jumps between 0 and 2 included.
class HoseAnimCtrl final : public PartsAnimCtrl {
 public:
  Handle<Material> hose_1, hose_2, hose_1_2_fx, hose_3, hose_12_3_fx, hose_4, hose_3_4_fx, hose_4_2_fx;
  void BeginChange(const StatusChange& change) override;
  void EndChange(const StatusChange& change) override;
  void Fields(FieldList& f) override;
};

// Hidden below status 2, so one lasting material is enough.
class HairAnimCtrl final : public PartsAnimCtrl {
 public:
  Handle<Material> hair_3, hair_12_3_fx, hair_3_4_fx, hair_4_2_fx, hair_base;
  void BeginChange(const StatusChange& change) override;
  void EndChange(const StatusChange& change) override;
  void Fields(FieldList& f) override;
};

// Adds no fade: the material is set at the end of a change and differs just for status 3.
class RingAnimCtrl final : public PartsAnimCtrl {
 public:
  Handle<Material> ring_1_2_3, ring_4;
  void EndChange(const StatusChange& change) override;
  void Fields(FieldList& f) override;
};

// Needs no materials, as it is just shown or hidden.
class VeilAnimCtrl final : public PartsAnimCtrl {
 public:
  void BeginChange(const StatusChange& change) override;
  void EndChange(const StatusChange& change) override;
};
