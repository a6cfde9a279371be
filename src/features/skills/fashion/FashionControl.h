#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Lang.h"

class Material;
class Renderer;
class SceneObject;
struct FashionTryOnInfo;

// Dresses the model that it stands on. Its static operations serve the wardrobe, which loads pieces before anybody
// wears them.
//
// Jobs are given by their own ids: a style of a job counts as one. Each has two states with weapons of their own.
class FashionControl final : public Component {
 public:
  using Rows = Map<int32, Ptr<Data::FashionInfo>>;  // by fashion type, or for weapons by state
  using Pieces = std::vector<Shared<FashionTryOnInfo>>;

  // ---- Of the model
  std::vector<Handle<Renderer>> renderBlinderList;  // what covers the eyes
  Handle<Renderer> renderHair, renderVeil, renderFace;
  Handle<SceneObject> defaultSheath, defaultWeapon;
  void Fields(FieldList& f) override;
  static void HideDefaultWeapon(Handle<SceneObject> model);  // for who gives it one

  Shared<FashionTryOnInfo> clothFashion;  // the clothes that the model is
  Pieces fashionList;                     // what has been put on it
  Rows fashionDic;
  bool isInSence = false;   // otherwise in a screen
  bool isHideHead = false;  // under a helmet

  void InitFashionList(const Rows& fashions, bool isInScene);
  void WhenDressed(Action<> then);  // once all of that has come; at once when nothing is on its way
  void ReActive() { ShowModelHead(!isHideHead, object); }
  void UpdateDefaultWeapon(int32 onlyJobId, const Rows& weapons);
  static void ShowModelHead(bool isShow, Handle<SceneObject> model);

  // ---- Pieces to try on. What can't be loaded is left out of a list, and absent where one was asked for. Nothing is
  // made for a caller that is gone.
  static void LoadDefaultWeaponList(Action<const Pieces&> loaded, int32 jobId, int32 skillType);
  static void LoadFashionWeaponList(Action<const Pieces&> loaded, int32 onlyJobId, const Rows& weapons);
  static void LoadTryOnFashion(int32 jobId, int32 skillType, Ptr<Data::FashionInfo> fashion,
                               Action<Shared<FashionTryOnInfo>> loaded);

  // To its place on a model. Without such a place it stays where it is.
  static void SetPartPos(const FashionTryOnInfo& piece, Handle<SceneObject> model, int32 onlyJobId, int32 status,
                         bool isDefault);
  // Index 0 is the place of a single object, 1 and 2 are those of two. Empty: there is none.
  static std::string GetFashionSlotName(int32 onlyJobId, int32 status, int32 fashionType, size_t index,
                                        bool isHaveHelmet);
  static int32 GetFashionWeaponIndexByJobStatusAndSlotName(int32 onlyJobId, int32 status, const std::string& slotName);

  // The look of a job's state.
  static std::vector<Handle<Material>>& GetMaterialArryList(std::vector<Handle<Material>>& originalMaterial,
                                                            Handle<Material> newMaterial, size_t index);
  static void ModelStateChange(Handle<SceneObject> playerModel, int32 jobId, int32 targetStatus);

 private:
  void LoadPart(Ptr<Data::FashionInfo> row);
  void PlaceParts();
  int32 loadCount = 0;  // still on their way
  Event<> onDressed_;
};
